// A hand that the necromancer's curse raises from the ground. It fights as a pet does, and sinks back.
#pragma once

#include "game/companions/pet_controller.h"

class C15Controller;

class GhostHandController : public RGPetController {
public:
    Vec2 deadParticlePosition;
    std::vector<Template> deadParticles;  // by the necromancer's skin
    float lifeTime = 0;                   // seconds from when it has risen
    Ref<Collider> boxCollider;
    double startTime = NAN;
    Ref<SpriteRenderer> shadowLockSprite;

    void WhenStarted() override;
    void EveryFrame() override;
    void WhenDestroyed() override;
    void AtkProcess() override { StartAttack(); }
    void Escape() override;

    void StartRun();
    void OnAtk() { Bite(); }
    void DestroySelf() { Destroy(object()); }

private:
    Ref<C15Controller> Necromancer() const;  // its master, if that is one
};
