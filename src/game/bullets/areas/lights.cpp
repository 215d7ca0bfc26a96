// Circles of light that do heroes good.
#include <algorithm>

#include "game/bullets/areas/healing_circle.h"
#include "game/bullets/damage_carrier.h"
#include "game/bullets/hits.h"
#include "game/characters/heroes/priest.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/sight.h"

static void HurtEnemiesAround(Vec2 centre, float radius, int damage, const Ref<Object>& source) {
    for (const Ref<RGEController>& enemy : BodiesAround<RGEController>(centre, radius, layer_body_e)) enemy->GetHurt(damage, source);
}

// Lists the living heroes and pets in the circle by their colliders, so a character counts as
// inside when its body or its feet touch it.
std::vector<Ref<RGBaseController>> HeroesAndPets(Vec2 centre, float radius) {
    // Who was just hit has no hit box for a moment, but feet.
    constexpr LayerMask parts = MaskOf(layer_body_p, layer_feet_p, layer_body_pet, layer_feet_pet);
    std::vector<Ref<RGBaseController>> all;
    for (const Ref<Collider>& part : Physics::OverlapCircleList(centre, radius, parts)) {
        const Ref<RGBaseController> one = part->GetInParents<RGBaseController>();
        // A pet that was knocked out gets up when it has recovered by itself.
        if (!one || one->dead || (one->Get<RGPetController>() && one->anim && one->anim->GetBool("dead"))) continue;
        // Body and feet of one character can both be found; without this it would be blessed twice
        // in one beat.
        if (std::ranges::find(all, one) == all.end()) all.push_back(one);
    }
    return all;
}

void BulletGreenLight::Beat() {
    // A pet gets at least 5: with hpValue 1 it is healed by 5, with 3 by 6. A hero gets hpValue
    // itself, and so does a mount that is a creature.
    for (const Ref<RGBaseController>& body : HeroesAndPets(Position(), radius)) {
        if (const Ref<RGController> hero = body->Get<RGController>()) {
            hero->attribute()->RestoreHealth(hpValue, false);
            if (hero->mount && hero->mount->isCreature) hero->mount->RestoreHealth(hpValue);
            // The clone takes the prefab's name because Find looks for that name; otherwise each
            // beat would add another armour.
            if (strengthen && armor_buff && !hero->Find(armor_buff->name)) Clone(armor_buff, hero->object())->name = armor_buff->name;
        } else if (body->Get<RGPetController>())
            body->attribute()->RestoreHealth(std::max(5, 2 * hpValue), false);
    }
}

void BulletGreenLight::GasEnd() {
    // Sets is_end first, so no beat follows the blast.
    BeatingArea::GasEnd();
    Hits::Play(audio_clip);
    HurtEnemiesAround(Position(), radius, 20, source_object);
    // The source may be gone or be someone other than the priest, so both are tested.
    if (const Ref<C11Controller> priest = source_object ? source_object->Get<C11Controller>() : nullptr) priest->EndSkillEffect();
}

// Burns the enemies in it, and heals its caster twice at most.
class BulletHolyLight : public BeatingArea<DamageCarrier> {
public:
    int holy_count = 0;  // heals so far

protected:
    AreaTimes Times() const override { return {.beat = .5f, .end = 2, .gone = 4.5f}; }
    void Beat() override {
        constexpr float radius = 3;
        HurtEnemiesAround(Position(), radius, damageInfo.Grown(1), source_object);
        const Ref<RGController> caster = PartOf<RGController>(source_object);
        // Enemies have been burnt by now, so leaving here costs only the heal. holy_count is 0 and
        // then 1 at the two heals, and 2 shuts the caster out.
        if (!caster || Distance(caster->Position(), Position()) >= radius || holy_count > 1) return;
        caster->role_attribute->RestoreHealth(1, false);
        Clone(PrefabManager::GetPrefab(PrefabName::effect_health), source_object);
        ++holy_count;
    }
};

// Gives the heroes in it energy.
class BulletBuleLight : public BeatingArea<> {
protected:
    // Beats fall at 0, .8 and 1.6 seconds, before the end at 1.8, so a hero who stays gets 30
    // energy.
    AreaTimes Times() const override { return {.beat = .8f, .end = 1.8f, .gone = 4.5f}; }
    void Beat() override {
        for (const Ref<RGController>& hero : BodiesAround<RGController>(Position(), 3, layer_body_p))
            hero->role_attribute->RestoreEnergy(10, false, false);
    }
};

CLASS(BulletGreenLight, Behaviour) {
    FIELDS(strengthen, armor_buff, audio_clip, duration, hpValue);
    METHODS(TurnCanHit, GasEnd);
}
CLASS(BulletHolyLight, DamageCarrier) { METHODS(TurnCanHit, GasEnd); }
CLASS(BulletBuleLight, Behaviour) { METHODS(TurnCanHit, GasEnd); }
