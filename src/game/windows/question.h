#pragma once

#include "game/windows/window.h"

// Whoever asks the player something hears the answer here.
class UIBtnInterface {
public:
    virtual ~UIBtnInterface() = default;
    virtual void BtnClick1() = 0;  // yes
    virtual void BtnClick2() = 0;  // no, or the window was closed
};

// Yes or no, for things that stand in a room. It lies in the HUD's layer for temporary screens, which whoever asked closes.
class UISwitch : public RGUIWindow {
public:
    Ref<Text> the_text;
    Ref<Behaviour> the_mission;

    UISwitch() { pauses = curtain = sounds = false; }  // its layer sees to that
    void WhenCreated() override;
    void SetQuestionText(Ref<Behaviour> value1, const std::string& value2);  // value1 is a UIBtnInterface
    void BtnYesClick();
    void Confirm() override { BtnYesClick(); }
    void CloseBtnClick() override;

private:
    void Answer(void (UIBtnInterface::*answer)());
};

// A tap on it does what the attack button does beside a thing that can be used.
class UITap : public Behaviour {
public:
    void BtnClick();
};
