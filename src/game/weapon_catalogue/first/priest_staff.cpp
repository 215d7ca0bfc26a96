/*
 * Strikes foes where they stand instead of firing at them. Attack gathers its targets through
 * GetAttackTarget, takes the damage bonus from their number, and has CreateBullet lay one strike
 * on each; with no target a single strike lands before the holder. Events, cost and sound then
 * follow once per attack, however many strikes there were.
 */
#include "game/weapon_catalogue/first/priest_staff.h"

#include <algorithm>

#include "game/bullets/bullet_factory.h"
#include "game/foundation/util/sight.h"
#include "game/weapon_catalogue/staffs/priest_set_parent.h"

void GunInitPriest::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    Trigger("start");
}

std::vector<Ref<Object>> GunInitPriest::GetAttackTarget() {
    std::vector<Ref<Object>> targets;
    // The locked target goes in first, without the search's test of distance and walls. The search
    // may find it again, hence the check for duplicates. With multiCount 3 it leaves room for two
    // more.
    if (const Ref<Object> locked = GetControllerTarget()) targets.push_back(locked);
    for (const Ref<Object>& seen : NearestInSight(Position(), {.radius = 20, .prey = target_layer, .walls = obstacle_layer}, multiCount))
        if (int(targets.size()) < multiCount && std::ranges::find(targets, seen) == targets.end()) targets.push_back(seen);
    return targets;
}

void GunInitPriest::Attack() {
    const std::vector<Ref<Object>> targets = GetAttackTarget();
    const int more = targets.size() > 1 ? 0 : atk_single_add;
    for (const Ref<Object>& target : targets) CreateBullet(target, target->Position(), more);
    if (targets.empty()) CreateBullet({}, controller->Position() + Direction(fixedAngle()) * null_offset, more);
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

void GunInitPriest::CreateBullet(const Ref<Object>& target, Vec2 position, int more) {
    const BulletInfo light = GetBulletInfo().SetPosition(position).SetAngle(0);
    const Ref<Object> strike = BulletFactory::TakeBullet(light, GetDamageInfo().AddDamage(more), true, target);
    strike->Get<Animator>()->speed = weapon_speed;
    strike->Get<PriestSetParent>()->Follow(bool(target));
    // The ring under a foe is as large as the foe.
    const Ref<Object> ring = target ? target->Find("shadow_lock") : Ref<Object>();
    // Without a foe or a ring the size is plain 1, and bulletSize plays no part.
    strike->SetLocalScale(ring ? ring->LocalScale() * bulletSize() : Vec2{1, 1});
    BulletCreateEvent(strike);
}

std::array<std::string, 4> GunInitPriest::texts() {
    std::array<std::string, 4> lines = RGWeapon::texts();
    lines[0] += "/" + std::to_string(damageFinal() + atk_single_add);
    return lines;
}

CLASS(GunInitPriest, RGWeapon) {
    FIELDS(multiCount, atk_single_add, null_offset);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
