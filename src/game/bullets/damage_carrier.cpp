/*
 * Keeps the records of a projectile, strike or blast on its root, and lets the triggers on its
 * children find that root through their parent. When a trigger is taken into use, it looks once
 * for modifier zones that it already overlaps and lets them change it. A separate checker follows
 * the same path backwards, from a touching trigger over its root to whoever fired it.
 */
#include "game/bullets/damage_carrier.h"

#include "game/bullets/hits.h"
#include "game/bullets/triggers/growing_zone.h"
#include "game/dungeon/map_manager.h"
#include "game/effects/triggers/create_trigger.h"

void DamageCarrier::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    bulletInfo = std::move(bullet);
    damageInfo = hit;
    // Only the stored copy gets the map's bonus. Passing damageInfo back in would add it a second
    // time; UpdateInfoWithMotion takes a record as it is.
    if (const Ref<MapManager> map = SceneService(MapManager::Instance)) damageInfo.damage += map->GetAdditionDamage(hit.camp);
    camp = hit.camp;
}

void DamageCarrier::UpdateInfoWithMotion(BulletInfo bullet, DamageInfo hit) {
    bulletInfo = std::move(bullet);
    damageInfo = hit;
    camp = hit.camp;
}

Ref<Object> DamageCarrier::GetBullet() {
    const Ref<BulletUpgradeEffector> upgrade = Get<BulletUpgradeEffector>();
    return upgrade && HasDamageType(emDamageType::Upgradable) ? upgrade->GetBullet() : object();
}

Ref<DamageCarrier> DamageTrigger::carrier() {
    // Only the direct parent is asked. A find is kept, while a miss is tried again at the next
    // call.
    if (!_carrier)
        if (const Ref<Object> parent = object()->Parent()) _carrier = parent->Get<DamageCarrier>();
    return _carrier;
}

void DamageTrigger::OnTaken() { CastModTrigger(); }

bool DamageTrigger::Largable() {
    const Ref<DamageCarrier> own = carrier();
    return own && std::abs(object()->LocalScale().y) <= own->bulletInfo.size;
}

void DamageTrigger::Enlarge(float deltaDmg, float deltaSize) {
    // The limit is checked before growing, so the last step may pass it: at a limit of 2, a scale
    // of 1.9 still grows by .5 to 2.4, and then no more.
    if (!Largable()) return;
    // Grows the magnitude and keeps the sign, so a mirrored side of -1 becomes -1.5 and stays
    // mirrored.
    const auto grown = [=](float side) { return (std::abs(side) + deltaSize) * (side < 0 ? -1.f : 1.f); };
    const Vec2 scale = object()->LocalScale();
    object()->SetLocalScale({grown(scale.x), grown(scale.y)});
    damage += int(deltaDmg);
}

void DamageTrigger::CastModTrigger() {
    // Zones are rare, and bullets many.
    if (!RGBulletModTrigger::Any()) return;
    const Ref<Collider> own = Get<Collider>();
    if (!own || !own->GetBody()) return;
    // Room for eight overlaps; zones beyond these are not considered.
    std::array<Ref<Collider>, 8> found;
    const int count = own->Overlapping(found);
    for (int i = 0; i < count; ++i)
        if (found[i]->Tag() == "BulletMod")
            if (const Ref<RGBulletModTrigger> zone = found[i]->Get<RGBulletModTrigger>()) zone->Modify(Ref<DamageTrigger>(this));
}

void DamageTriggerHitChecker::TriggerEnter(Ref<Collider> other) {
    const Ref<DamageTrigger> trigger = other->Get<DamageTrigger>();
    const Ref<DamageCarrier> carrier = trigger ? trigger->carrier() : Ref<DamageCarrier>();
    const Ref<Object> source = carrier ? carrier->bulletInfo.sourceObject : Ref<Object>();
    // The distance that counts is the shooter's, not that of the bullet which touches.
    if (!source || !source->Get(sourceScriptType) || Distance(source->Position(), Position() + positionOffset) > checkRadius) return;
    if (OnSourceAttackHit.Empty()) return;
    // Read before the listeners run, as they may do away with what touched.
    const Vec2 place = other->Position();
    OnSourceAttackHit(source);
    Hits::Spark(hitEffect, place);
}

CLASS(DamageCarrier, Behaviour) { FIELDS(damageType, camp, bulletInfo, damageInfo); }
CLASS(DamageTrigger, Behaviour) { FIELDS(damage, critical, hit_object, repel, camp); }
CLASS(DamageTriggerHitChecker, Behaviour) { FIELDS(checkRadius, positionOffset, sourceScriptType, hitEffect); }
