// One player of a networked game, on every device.
#pragma once

#include "game/characters/controller.h"

class NetTeammateHp;

class NetPlayerController : public Behaviour {
public:
    int netId = 0;
    std::shared_ptr<BattleData> battleData;
    bool battleDataReady = false;
    Ref<RGController> controller;
    bool isServerController = false;
    int mount_hp = 0;  // of what this player rides, as the others are told

    bool IsDead();
    void SetUpControler();
    void InitBattleData();
    void ReSetInfo();
    void LoadNetData();
    void UploadData(bool fromMenu);
    void RequestAllData();
    void ConfirmChoice(int hero_index, int ring_index, int skin_index, int skill_index);

    void ChangeMovementInput(float x, float y, float weight);
    void ChangeMovementInput(MovementInput value);
    void RoleAtk(bool value);
    void RoleSkill(bool value);
    void SwitchWeapon();
    void WeaponSpecial(bool isDown, emSpecialBtnType type);
    void SyncTarget(Ref<Object> target);
    void SetHeroHp(int value);
    void SetHeroStatue(int statue);
    void SetHeroEnergy(int value);
    void SetMountHp(int value);
    void SetTeammateBar(Ref<NetTeammateHp> value);
};
