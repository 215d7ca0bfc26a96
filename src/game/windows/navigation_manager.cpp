/*
 * Switches the console's input module off at the start, if there is one, and offers two ways to
 * move an object without its children, in world or in local coordinates.
 */
#include "game/windows/navigation_manager.h"

CLASS(SwitchInputModule, Behaviour) { FIELDS(m_InputActionsPerSecond, m_RepeatDelay); }
CLASS(HighlightSelect, Behaviour) {}
CLASS(UiNavigationManager, Behaviour) { FIELDS(switchInputModule, highlightSelectCompoment); }

void UiNavigationManager::WhenCreated() {
    if (switchInputModule) switchInputModule->SetEnabled(false);
}

void UiNavigationManager::MoveSelf(const Ref<Object>& object, Vec2 position) {
    const Vec2 offset = position - object->Position();
    object->Translate(offset);
    // The children went along with the object, so each goes back by as much: after a move by (5,
    // 0) they get (-5, 0).
    for (int i = 0; i < object->ChildCount(); ++i) object->Child(i)->Translate(-offset);
}
void UiNavigationManager::MoveSelfLocal(const Ref<Object>& object, Vec2 localPosition) {
    const Vec2 offset = localPosition - object->LocalPosition();
    object->SetLocalPosition(localPosition);
    for (int i = 0; i < object->ChildCount(); ++i) object->Child(i)->SetLocalPosition(object->Child(i)->LocalPosition() - offset);
}
