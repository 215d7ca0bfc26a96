/*
 * Waits later_time seconds after a death before DeadEvent leaves dead_obj behind.
 */
#include "game/enemies/kinds/remains.h"

void EnemyWithRemains::ChildDead() {
    if (dead_obj) CallLater("DeadEvent", later_time);
}

CLASS(EnemyWithRemains, RGEController) {
    FIELDS(dead_obj, later_time);
    METHODS(DeadEvent);
}
