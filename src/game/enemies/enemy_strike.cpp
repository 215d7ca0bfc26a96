/*
 * Turns the touch of a blow's area into harm. Whatever enters is tried as a hero, then as a pet,
 * then as a box, and the first that can be struck takes the damage; only then is the hit effect
 * left where the area stands.
 */
#include "game/enemies/enemy_strike.h"

#include "game/bullets/hits.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/victim.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/box.h"

CLASS(EnemyAtkTrigger, Behaviour) { FIELDS(destroy_time, damage, hit_object, source_object); }

void EnemyAtkTrigger::WhenStarted() {
    if (destroy_time != 0) Destroy(object(), destroy_time);
}

void EnemyAtkTrigger::TriggerEnter(Ref<Collider> other) {
    const Ref<RGEController> source = PartOf<RGEController>(source_object);
    const bool dizzy = source && source->dizzy;
    // Heroes and pets are pushed by three times the damage: a blow of 4 pushes with 12.
    const float push = float(damage * 3);
    const auto [hero, pet] = VictimOf(other);
    if (hero && !dizzy && !hero->ImmunSting()) {
        hero->GetForce(object()->Right(), push);
        hero->GetHurt(damage, source_object);
    } else if (pet && !dizzy && !BattleData::data().HasBuff(emBuff::ShieldSting)) {
        pet->GetForce(object()->Right(), push);
        pet->GetHurt(damage);
    } else {
        const Ref<RGBox> box = other->Tag() == "Box" ? other->Get<RGBox>() : Ref<RGBox>();
        // Dizziness spares heroes and pets, not boxes.
        if (!box || !box->Hit(damage, source_object, 1)) return;
    }
    if (hit_object) Clone(hit_object, Position(), {}, Hits::TempObjects());
}
