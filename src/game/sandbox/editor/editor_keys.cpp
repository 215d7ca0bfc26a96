/*
 * Decides each frame whether keys and pads belong to the builder or to the editor's bar and
 * panels. EveryFrame handles the presses by the state that the last frame ended with; AfterFrames
 * then works out the new state, switches the stick and keeps a fitting button selected. Both stand
 * back while a window is open, except that BtnB closes the editor's own.
 */
#include "engine/interface/fingers.h"
#include "game/characters/controller.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/input_manager.h"
#include "game/hud/joy_control.h"
#include "game/objects/focus.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/windows/window.h"

// Keys and pads steer either the builder or the editor's buttons, never both. BtnL changes over; Cancel and BtnB go one step back.
class SBEditorKeys : public Behaviour {
public:
    void WhenCreated() override;
    void EveryFrame() override;
    void AfterFrames() override;

private:
    void GoToBar();
    void KeepSelection();

    Ref<UIWindowSandbox> editor;
    Ref<Selectable> on_the_bar;  // where the selection was last
    Ref<Object> panel;           // the one that the selection has been led into
    bool at_bar = false;
    bool steers_editor = false;  // when the last frame ended: one press is to close one thing
};

void SBEditorKeys::WhenCreated() {
    editor = Get<UIWindowSandbox>();
    // With a tool in hand the builder wants to walk and build, so the bar lets go of the keys.
    editor->onToolHanded.Add(this, [this] { at_bar = false; });
}

void SBEditorKeys::EveryFrame() {
    // An open dropdown lies over its window and goes first: its button is pressed again, and only
    // the next BtnB closes the window.
    if (editor->AnyWindowOpen() && Input::ButtonDown("BtnB") && !Interface::Typing())
        return Dropdown::opened ? Dropdown::opened->Get<Button>()->Submit() : RGUIWindow::Uppermost()->CloseBtnClick();
    if (RGUIWindow::AnyOpen()) return;
    if (Input::PointerDown()) at_bar = false;
    const bool back = InputManager::IsPassCancelKey() || Input::ButtonDown("BtnB"), change = Input::ButtonDown("BtnL");
    if (steers_editor && (back || change)) {
        // Going back with a panel open closes the panel and stays at the bar; a second press
        // leaves the bar. BtnL leaves both at once.
        if (change || !editor->currentSubPanel) at_bar = false;
        editor->HideSubPanel();
    } else if (change)
        GoToBar();
}

void SBEditorKeys::GoToBar() {
    at_bar = true;
    // The icon is active while the bar is hidden, so it is brought in only then.
    if (editor->btnShow->Find("icon_show")->ActiveSelf()) editor->OnClick_ShowButtonBar();
}

void SBEditorKeys::AfterFrames() {
    if (RGUIWindow::AnyOpen()) return;
    const bool before = std::exchange(steers_editor, at_bar || editor->currentSubPanel);
    if (const Ref<RGJoyControl> keys = UICanvas::GetInstance()->joy_control; steers_editor != before) {
        keys->SetEnabled(!steers_editor);
        // Done once, at the change: the hero is given an empty move and a released attack, or a
        // held key could keep him going.
        if (const Ref<RGController> hero = Focus::OwnHero(); hero && steers_editor) hero->RoleMove({{}, 0}), hero->BtnAtkClick(false);
    }
    KeepSelection();
}

void SBEditorKeys::KeepSelection() {
    const Ref<Selectable> current = Selectable::Current();
    if (current && current->object()->IsChildOf(editor->topBars)) on_the_bar = current;
    // While the builder has the keys, a button left selected could be pressed along with his
    // actions. One being pressed is spared until it is let go.
    if (!steers_editor && current && !current->Pressed() && current->object()->IsChildOf(object())) Selectable::Deselect();
    // True only in the frame in which another panel appears. It is worked out before the return,
    // so that a panel opened by pointer isn't taken for new later.
    const bool opened = std::exchange(panel, editor->currentSubPanel) != editor->currentSubPanel && panel;
    if (!at_bar) return;
    if (opened)
        Fingers::Choose(panel->GetInChildren<Selectable>().Get(), Fingers::by_keys);
    else if (!current || !current->object()->IsChildOf(object()))
        Fingers::Choose((on_the_bar ? on_the_bar : editor->topBars->GetInChildren<Selectable>()).Get(), Fingers::by_keys);
}

CLASS(SBEditorKeys, Behaviour) {}
