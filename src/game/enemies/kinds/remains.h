#pragma once

#include "game/enemies/enemy_controller.h"

// An enemy that may leave something where it fell, a while after its death: a blast, a cloud, a puddle.
class EnemyWithRemains : public RGEController {
public:
    Template dead_obj;        // none: it leaves nothing
    float later_time = 1.5f;  // seconds after its death

    void ChildDead() override;
    void DeadEvent() { LeaveBehind(dead_obj); }
};
