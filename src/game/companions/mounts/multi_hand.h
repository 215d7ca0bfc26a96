// A hand of a mount: each of its children holds one weapon.
#pragma once

#include "game/weapons/hand.h"

class MultiHand : public RGBaseHand {
public:
    int max_angle = 90;  // degrees that it aims up or down
    Ref<RGController> controller;
    bool allShoot = false;    // a shot fires all its weapons, not one in turn
    bool playAni = false;     // a weapon fires through its own attack clip
    bool needLock = false;    // it turns with the aim
    bool continuous = false;  // the weapons hear the button themselves; otherwise the hand's clip calls Attack
    bool autoUse = false;     // of the special attack: aimed and seen while that runs, and never switched to
    bool autoSwitch = false;  // never switched to
    float weaponSpeed = 1;    // of its clip
    std::vector<Ref<RGWeapon>> weapons;
    int shootIndex = 0;
    Ref<Animator> ani;
    std::vector<Ref<SpriteRenderer>> spriteRenderers;
    int stateListenerCount = 0, attackStartCount = 0, attackFinishedCount = 0;
    Event<void()> onWeaponAttackStart, onWeaponAttackFinished;  // of all its weapons that tell
    bool IsAttacking = false;

    void WhenCreated() override;
    void OnEnergyRunout() override;
    virtual void Activate() {}  // somebody gets on
    virtual void InActivate() {}

    void SetController(Ref<RGController> holder);
    void SetAttack(bool isAttack);
    bool AwaitsPress();  // as RGHand's
    void Attack();
    void StopWeapons();  // in the middle of an attack, too
    void SetAngle(float angle);
    int GetConsume();
    bool CheckEnergyEnough();
    void SetSpriteRenderer(bool shown);

private:
    bool PaysOrSaysNo();
    void Fire(RGWeapon& weapon);
    void OnWeaponAttackStart();
    void OnWeaponAttackFinished();

    int _consume = -1;
};

// Its weapons work by themselves while somebody rides.
class MultiHandPassive : public MultiHand {
public:
    void Activate() override;
    void InActivate() override;
};
