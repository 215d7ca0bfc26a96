/*
 * Brings the player's yes or no to whoever asked. SetQuestionText keeps the asker and opens the
 * window; both buttons end in Answer, which closes it and then calls the asker's method.
 */
#include "game/windows/question.h"

#include "game/characters/controller.h"
#include "game/hud/input_manager.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/windows/window.h"

CLASS(UISwitch, RGUIWindow) {
    METHODS(BtnYesClick, CloseBtnClick);
    PATHS("Text");
}
CLASS(UITap, Behaviour) { METHODS(BtnClick); }

void UISwitch::WhenCreated() { the_text = Find("Text")->Get<Text>(); }

void UISwitch::SetQuestionText(Ref<Behaviour> value1, const std::string& value2) {
    the_text->SetText(value2);
    the_mission = value1;
    Open();
}
void UISwitch::BtnYesClick() { Answer(&UIBtnInterface::BtnClick1); }
void UISwitch::CloseBtnClick() { Answer(&UIBtnInterface::BtnClick2); }
void UISwitch::Answer(void (UIBtnInterface::*answer)()) {
    // A window already closed answers nothing, so a second tap isn't heard twice. Closing comes
    // first, so the asker may open it again from its answer.
    if (!CloseQuietly()) return;
    if (UIBtnInterface* asking = the_mission ? dynamic_cast<UIBtnInterface*>(the_mission.Get()) : nullptr) (asking->*answer)();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

void UITap::BtnClick() {
    if (const Ref<RGController> hero = Focus::OwnHero()) hero->TriggerItem();
}
