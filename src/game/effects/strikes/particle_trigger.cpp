/*
 * Pushes, hurts and perhaps ignites an enemy, or hits a box, and then switches the spark off so
 * that it strikes once. Other tags leave it on.
 */
#include "game/effects/strikes/particle_trigger.h"

#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/objects/box.h"

void RGParticleTrigger::TriggerEnter(Ref<Collider> other) {
    if (other->Tag() == "Body_E") {
        const Ref<RGEController> enemy = other->Get<RGEController>();
        const float x = Random::Range(0.f, 1.f), y = Random::Range(0.f, 1.f);
        enemy->GetForce({x, y}, repel * float(damage));
        enemy->GetHurt(damage, source_object);
        // The roll runs from 0 to 99: a probability of 30 burns on 0 to 29, 0 never does and 100
        // always does.
        if (fire_probability > float(Random::Range(0, 100))) AttachBuff(buff_fire, enemy->object(), true, source_object);
    } else if (other->Tag() == "Box")
        other->GetInParents<RGBox>()->Hit(damage, source_object, 0);
    else
        return;
    object()->SetActive(false);
}

CLASS(RGParticleTrigger, Behaviour) { FIELDS(fire_probability, buff_fire, source_object, damage, repel); }
