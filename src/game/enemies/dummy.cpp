/*
 * Builds a practice target that is hidden as soon as it dies and destroyed two seconds later.
 */
#include "game/enemies/dummy.h"

CLASS(EnemyDummy, RGEController) {}

void EnemyDummy::WhenCreated() {
    RGEController::WhenCreated();
    object()->name = "dummy_" + std::to_string(dummyIndex++);
}
void EnemyDummy::SetUpAttribution() {
    RGEController::SetUpAttribution();
    // The base has just started this routine, so the stop has to come after its set-up.
    StopRoutine("SendingPosition");
}
void EnemyDummy::Dead(Ref<Object>, bool) {
    if (dead) return;
    SetHittable(false);
    dead = true;
    BuffDestroy();
    PlaySound(clip_dead);
    object()->SetActive(false);
    Destroy(object(), 2);
}
