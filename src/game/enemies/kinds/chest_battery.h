#pragma once

#include "game/enemies/enemy_controller.h"

class RGEWeapon;

// The turret in a battery chest that wasn't chosen: single shots from its head, and bursts from a second gun beside it.
// Its room counts it as a guard. It lies switched off in its chest, or the fight would wake the chosen chest's turret too.
class EnemyAIChestBattery : public RGEController {
public:
    bool need_tap = true;  // it winds up before its head shoots
    Ref<RGEWeapon> smg;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override { WalkOrLieStill(!kinematic); }
    void RunReflection() override { Chase({.winds_up = need_tap}); }
    void ShootReflection() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void FixedRotation() override;
    void Dead(Ref<Object> source_object, bool sync) override;
    void ChildDead() override;
    void Activate(int index);

private:
    Routine ShottingSMG();
};
