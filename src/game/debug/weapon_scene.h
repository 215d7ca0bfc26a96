// The scene "WeaponEventTest": a dummy fires one weapon after the other, and labels tell which of its events each has raised.
#pragma once

#include "game/weapons/weapon.h"

class MockEventAdder : public Behaviour {
public:
    bool createBullet = false, afterBulletCreate = false, afterAttack = false;

    void WhenStarted() override;
};

class WeaponScene : public Behaviour {
public:
    std::vector<Template> weapon_list;  // none: the whole table
    Ref<Object> enemy_root_proto;       // switched off; its clone is shot at
    Ref<Object> hand;                   // where the weapon is held

    Ref<RGWeapon> temp_weapon;
    int temp_index = -1;
    Ref<MockEventAdder> temp_eventAdder;
    Ref<Object> the_enemy_root;
    bool auto_mode = false;
    bool can_attack = true;  // no attack test runs

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;

    void WeaponSwitch(int index);
    void NextWeapon() { WeaponSwitch((temp_index + 1) % Count()); }
    void PreviousWeapon() { WeaponSwitch((Count() + std::max(temp_index, 0) - 1) % Count()); }
    void ChangeTargetWeapon();
    void Attack();
    void SwitchAutoMode();
    void AutoStep();
    void RefreshEnemies();

private:
    int Count() const { return int(weapon_list.size()); }
    Routine Prepare();
    void Hold(const Template& weapon);
    float AttackDuration() const;
    Routine TestAttack(Ref<RGWeapon> weapon);
    void ShowState() const;

    Ref<RGBaseController> controller;
    Ref<Text> weapon_name, create_bullet, after_create_bullet, after_attack, auto_switch_mode_text;
    Ref<InputField> weapon_name_input;
    RoutineHandle attacking;
};
