#pragma once

#include "game/game.h"

// The title's window in which the player moves the stick and the four buttons to where the thumbs want them.
class UIWindowKeyboard : public Behaviour {
public:
    enum class ChangeKeyType { Attack, Skill, Weapon, Special };

    Ref<Object> keyMap;  // stays hidden: keys can't be bound yet
    ChangeKeyType changeKeyType{};
    bool isWaitKeyPress = false;

    void WhenCreated() override { keyMap->SetActive(false); }
    void WhenEnabled() override;
    void LoadPosition();
    void SavePostion();
    void DefaultPosition();
    bool ValueChanged() const;
    void OnClick_Reset() { LoadPosition(); }
    void OnClick_Default() { DefaultPosition(); }
    void OnClick_Save();
    void OnClick_Close();
    void CloseWindow();

    void OnButtonClickAttack() { WaitFor(ChangeKeyType::Attack); }
    void OnButtonClickSkill() { WaitFor(ChangeKeyType::Skill); }
    void OnButtonClickSwitch() { WaitFor(ChangeKeyType::Weapon); }
    void OnButtonClickSpecial() { WaitFor(ChangeKeyType::Special); }
    Routine SetWaittingkey();

private:
    void WaitFor(ChangeKeyType key);
    Ref<Place> Control(const char* name) const { return Find("control")->Find(name)->Get<Place>(); }
};
