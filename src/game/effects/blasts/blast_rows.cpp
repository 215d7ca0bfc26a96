/*
 * Decides by tag and component whom a blast has met, pushes and hurts him, and tells the caller
 * who it was and whether he was protected. Something that fits no case, or a box that doesn't
 * accept the hit, comes back as nothing, so Caught can be tested like a bool.
 */
#include "game/effects/blasts/blast_rows.h"

#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/box.h"

using enum BlastElement;

bool Blast::HitsEnemy(const Ref<Collider>& other) const { return hit_enemy && other->Tag() == "Body_E" && other->Get<RGEController>(); }

static Caught CatchHero(const Blast& blast, RGController& hero) {
    const bool immune = (blast.element == fire && hero.ImmunFire()) || (blast.element == ice && hero.ImmunIce());
    // Whole-number division, step by step: 15 of fire become 7, and 3 with protection, while 15 of
    // ice stay 15, or 7.
    hero.GetHurt(blast.damage / (blast.element == ice ? 1 : 2) / (immune ? 2 : 1), blast.source);
    return {Struck::hero, immune};
}

static Caught CatchPet(const Blast& blast, RGPetController& pet) {
    // Pets have no immunity of their own here and rely on the run's buffs. Nothing protects them
    // from energy.
    const bool immune =
        blast.element != energy && BattleData::data().HasBuff(blast.element == fire ? emBuff::ShieldFire : emBuff::ShieldIce);
    // Under 4 points, a protected pet loses nothing.
    pet.GetHurt(blast.damage / (immune ? 4 : 2));
    return {Struck::pet, immune};
}

Caught StrikeWithBlast(const Blast& blast, const Ref<Collider>& other) {
    const std::string& tag = other->Tag();
    const Vec2 away = other->Position() - blast.centre;
    const float push = blast.repel * float(blast.damage);
    if (blast.HitsEnemy(other)) {
        const Ref<RGEController> enemy = other->Get<RGEController>();
        // The push grows with the damage, so for enemies it is capped. Heroes and pets get it in
        // full.
        enemy->GetForce(away, blast.pushes_enemies ? std::min(push, Hits::most_push) : 0);
        enemy->GetHurt(blast.damage, blast.source);
        return {Struck::enemy};
    }
    if (tag == "Body_P" && blast.hit_player)
        if (const Ref<RGController> hero = other->Get<RGController>()) {
            hero->GetForce(away, push);
            return CatchHero(blast, *hero);
        }
    if (tag == "Pet" && blast.hit_player)
        if (const Ref<RGPetController> pet = other->Get<RGPetController>()) {
            pet->GetForce(away, push);
            return CatchPet(blast, *pet);
        }
    if (tag == "Box")
        if (const Ref<RGBox> box = other->GetInParents<RGBox>(); box && box->Hit(blast.damage, blast.source, blast.camp))
            return {Struck::box};
    return {};
}
