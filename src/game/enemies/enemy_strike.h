#pragma once

#include "game/game.h"

// The area of a blow: whom it touches is hurt and pushed away.
class EnemyAtkTrigger : public Behaviour {
public:
    float destroy_time = 0;  // seconds; 0: it stays
    int damage = 0;
    Template hit_object;
    Ref<Object> source_object;

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
};
