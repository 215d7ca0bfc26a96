// The necromancer's spider: it hops out of his fireball, fights as a pet does, and collapses.
#pragma once

#include "game/companions/pet_controller.h"

class NecSpiderController : public RGPetController {
public:
    float lifeTime = 0;         // seconds from when it has landed
    float bornInitDealy = .2f;  // seconds before the hop
    float bornTime = .2f;       // seconds until it lands, that wait included
    float bornYHeight = .9f, bornXOffset = 3.5f;
    Event<void(Vec2 position)> onDead;
    double startTime = NAN;
    Ref<SpriteRenderer> shadowLockSprite;
    Ref<Collider> boxCollider;

    void WhenStarted() override;
    void EveryFrame() override;
    void Escape() override;

    void StartRun();
    void DestroySelf() { Destroy(object()); }

private:
    Routine Hop();
};
