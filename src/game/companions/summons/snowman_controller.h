// A snowman that waddles up to enemies and bursts with cold, until it melts.
#pragma once

#include "game/companions/pet_controller.h"

class SnowmanController : public RGPetController {
public:
    Template bullet01;  // its burst, an ExplodeEnergy
    float atk_range = 2;
    int life_time = 20;  // seconds; 0 or less: until it falls
    Ref<SpriteRenderer> shadow_lock;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    void Scout() override;
    void RunReflection() override;
    void FixedRotation() override;
    void GetHurt(int damage) override;
    bool Recovers() const override { return false; }
    void OnGameStateChange(int game_state) override;

    void ShootReflection();
    void OnAtk();
    void TurnCanShoot() { can_atk = true; }
    void Dead();
};
