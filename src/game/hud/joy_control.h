// Between the player's hands and whoever is played: buttons on the screen, keys and pads.
#pragma once

#include "game/characters/controller.h"
#include "game/hud/mashing.h"

class NetPlayerController;
class UIWindowPause;

class RGJoyControl : public Behaviour {
public:
    enum JoyState { NotSetup, Simple, Multiplayer };

    JoyState joy_state = NotSetup;
    Ref<RGController> controller;                   // of a player alone
    Ref<NetPlayerController> net_controller;        // of a networked game
    bool is_3rdAxisR = false, is_3rdAxisL = false;  // some pads' triggers share an axis; each is pressed once until it comes back
    Ref<UIWindowPause> window_pause;
    bool in_using = false;  // keys or a pad move the hero
    inline static emSpecialBtnType SpecialBtnType = emSpecialBtnType::None;

    void EveryFrame() override;

    void SetupControl();
    void SetupControl(Ref<NetPlayerController> value);
    void UnUseController();
    void SwitchControllMode(int) {}

    void OnAtkBtnClick(bool isDown);
    void OnSkillBtnClick(bool isDown);
    void OnSpecialBtnClick(bool isDown);
    void OnWeaponBtnClick();

    static MovementInput GetKeyboardMovementInput();
    static MovementInput GetJoystickMovementInput();

    void UpdateBtnAtkClick();
    void UpdateBtnSwitchWeaponClick();
    void UpdateBtnSkillClick();
    void UpdateBtnSpecialClick();

private:
    void Move(MovementInput input);
    void UpdateMovement();
    void UpdateMenu();
    void LeaveHeroRoom();
    bool ChoosingHero() const;
    static bool Pressed(const char* button);
    bool HoldsAttack() const;  // by any of its buttons

    bool behind_window = false;  // keys and the pad work a window, and not the hero too
    Mashing mashing;
};

// The buttons under the right thumb.
class JoyButton : public Selectable {
public:
    Ref<RGJoyControl> joy_controller;
    JoyButton() { sound.clear(), navigation = "none"; }
    void WhenStarted() override { joy_controller = GetInParents<RGJoyControl>(true); }
};
// Foes hide behind the controls. Whoever plays with keys or a pad doesn't touch them: for him this one, the largest, makes all faint.
class RGJoyBtn : public JoyButton {
public:
    void Press() override;
    void Release(bool inside) override;
    void EveryFrame() override;
    bool Held() const { return Pressed() || (early != nobody && Usable()); }

private:
    void HearEarlyFinger();

    static constexpr int nobody = -1;
    int early = nobody;                     // a finger that has come down here before the button
    double touched = -1e9, steered = -1e9;  // when a finger was on the screen last, and when keys moved the hero
};
class RGJoyBtnSkill : public JoyButton {
public:
    void Press() override;
    void Release(bool inside) override;
};
class RGJoyBtnSpecial : public JoyButton {
public:
    void Press() override;
    void Release(bool inside) override;
};
class RGJoyBtnWeapon : public JoyButton {
public:
    void Press() override;
};
