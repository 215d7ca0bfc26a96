/*
 * Shows a line of text and ends it after a time, or when told to. SetMessage may be called again
 * on a line still shown.
 */
#include "game/windows/temp_message.h"

#include "game/foundation/language/script_localization.h"
#include "game/run/music_manager.h"

CLASS(UITempMessage, Behaviour) { PATHS("temp_message"); }

void UITempMessage::SetMessage(const std::string& msg, float dutation, bool neddLocalize) {
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    Find("temp_message")->Get<Text>()->SetText(neddLocalize ? ScriptLocalization::Get(msg) : msg);
    passes = dutation > 0;
    // The countdown of an earlier text would end this one too soon.
    StopRoutine("EndLater");
    if (passes) StartRoutine(EndLater(dutation));
}
Routine UITempMessage::EndLater(float seconds) {
    co_await RealSeconds{seconds};  // also while the game is paused
    EndMessage();
}
void UITempMessage::LieBelow(const Ref<Object>& window) {
    if (object()->Parent() != window->Parent()) object()->SetParent(window->Parent(), false);
    // Expects the line to lie above the window: with the window at 3 and the line at 5, the line
    // becomes 3 and the window moves up to 4.
    object()->SetSiblingIndex(window->SiblingIndex());
}
void UITempMessage::EndMessage() {
    if (const Ref<Animator> anim = Get<Animator>()) anim->SetBool("show", false);
    object()->name = "Destorying_temp_message";  // the next message is a new one
    Destroy(object(), 1);
}
