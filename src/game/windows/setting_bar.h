#pragma once

#include "game/game.h"

// Music, sounds, the stick, shaking, the language: a strip of switches, on the HUD and on the title.
class UISettingBar : public Behaviour {
public:
    Ref<Animator> anim;
    bool awake = false;  // shown
    Ref<Image> icon_bgm, icon_effect, icon_axis, icon_control, icon_shake, icon_arrow;
    Ref<Text> text_shake;
    Sprite control_mode1, control_mode2, control_mode3;
    std::vector<Ref<Object>> butttons;

    void WhenCreated() override;
    void WhenStarted() override { ShowStates(); }
    void ShowBar(bool show);
    void Close() { ShowBar(false); }
    void SetupNavigation();
    void ShowStates();  // as they are now

    void BtnBgmClick();
    void BtnEffectClick();
    void BtnControlClick();
    void BtnAxisClick();
    void BtnShakeClick();
    void BtnLanguageClick();
    void BtnShareClick();  // a picture of the game
    void BtnArrowClick() {}

private:
    Routine Navigate();
    Routine Share();
    void Say(const std::string& message, bool localize) const;
};
