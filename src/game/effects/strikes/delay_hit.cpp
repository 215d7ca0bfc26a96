/*
 * Stores a blow's source, target and amount, and deals it through a delayed call; without a target
 * when the delay ends, nothing happens.
 */
#include "game/effects/strikes/delay_hit.h"

#include "game/enemies/enemy_controller.h"

void DelayHit::UpdateAttribute(Ref<Object> source, Ref<RGEController> enemy, int amount) {
    sourceObject = source;
    target = enemy;
    damage = amount;
    // The call names its method by string, so a renamed MakeDamage must be renamed here too.
    CallLater("MakeDamage", delayTime);
}

void DelayHit::MakeDamage() {
    if (target) target->GetHurt(damage, sourceObject);
}

CLASS(DelayHit, Behaviour) {
    FIELDS(hitEffect, delayTime, startClip, hitClip);
    METHODS(MakeDamage);
}
