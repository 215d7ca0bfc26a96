/*
 * Starts its own beat as soon as it lives, with no source, and on each beat hurts heroes in reach
 * and attaches the buff; a hero who is immune to gas gets neither.
 */
#include "game/bullets/areas/curse_gas.h"

#include "game/characters/controller.h"
#include "game/effects/buffs/buff.h"
#include "game/foundation/util/sight.h"

void BulletCurse::WhenStarted() {
    BeatingArea::WhenStarted();
    SetSourceObject({});
}

void BulletCurse::Beat() {
    for (const Ref<RGController>& hero : BodiesAround<RGController, 8>(Position(), damage_radius, layer_body_p)) {
        if (hero->ImmunGas()) continue;
        hero->GetHurt(damage, source_object);
        AttachBuff(buff, hero->object(), false, source_object, true);
    }
}

CLASS(BulletCurse, Behaviour) {
    FIELDS(buff, damage_radius, damage, duration, hit_invert);
    METHODS(TurnCanHit, GasEnd);
}
