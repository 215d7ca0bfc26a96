/*
 * Declares a behaviour that reports the colliders around it through an event, sixteen at most.
 */
#pragma once

#include "game/game.h"

// Tells every frame who is near.
class OverlapCircleCastBehavior : public Behaviour {
public:
    std::string layerName;
    float castRadius = 1;
    // The span looks into _colliderCache, which the next search fills again: copy what has to last
    // longer.
    Event<void(int, std::span<const Ref<Collider>>)> onColliderUpdate;
    void EveryFrame() override;

private:
    std::array<Ref<Collider>, 16> _colliderCache;
};
