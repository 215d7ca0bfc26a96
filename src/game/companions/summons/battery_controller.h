// The engineer's turret: it fires bursts at whom it sees, in a fight or not, until it falls apart.
#pragma once

#include "game/companions/pet_controller.h"

class PetHand;

class RGBatteryController : public RGPetController {
public:
    bool intensify = false;          // a rocket for every second of a burst
    std::vector<Template> missiles;  // by the engineer's skin
    int additionLevel = 0;
    Ref<Object> hand_tf;
    Ref<PetHand> hand;
    float shoot_time = 2;  // seconds of a burst
    Ref<SpriteRenderer> shadow_lock;
    bool shooting = false;
    Sound audio_clip;  // of a rocket

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    void Scout() override;
    void RunReflection() override;
    void EndCycle() override;
    void FixedRotation() override;
    void GetHurt(int damage) override;
    bool Recovers() const override { return false; }

    Template skin_missile();
    void ShootReflection();
    void StopShooting();
    void CreateRocket();
    void Dead();
};
