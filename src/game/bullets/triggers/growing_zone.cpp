/*
 * Hands a zone's damage and size to allied things that can grow. TriggerEnter serves what comes
 * in, and picks the way to enlarge it by its kind. At finds the zones around something that was
 * inside from the start, so that its caller can apply Modify itself.
 */
#include "game/bullets/triggers/growing_zone.h"

#include "game/effects/blasts/hammer_blast.h"

std::vector<Ref<RGBulletModTrigger>> RGBulletModTrigger::At(Vec2 centre, Vec2 size) {
    std::vector<Ref<RGBulletModTrigger>> zones;
    // Spares the physics query while no zone is enabled.
    if (!Any()) return zones;
    // Room for eight colliders, and those that aren't zones take up places too.
    std::array<Ref<Collider>, 8> found;
    const int count = Physics::OverlapBoxAll(centre, size, 0, found, MaskOf(layer_bullet, layer_default));
    for (int i = 0; i < count; ++i)
        if (const Ref<RGBulletModTrigger> zone = found[i]->Get<RGBulletModTrigger>(); zone && zone->Tag() == "BulletMod")
            zones.push_back(zone);
    return zones;
}

void RGBulletModTrigger::TriggerEnter(Ref<Collider> other) {
    const Ref<DamageCarrier> own = carrier();
    if (!own) return;
    // An ally that can't grow ends the search here. One of another side is still tried as a
    // trigger or a hammer below.
    if (const Ref<ICustomBulletModifier> thing = other->Get<ICustomBulletModifier>(); thing && own->IsAlliance(thing->camp())) {
        if (thing->largable()) thing->Modify(own->damageInfo.damage, own->bulletInfo.size);
    } else if (const Ref<DamageTrigger> trigger = other->Get<DamageTrigger>())
        Modify(trigger);
    else if (const Ref<ExplodeHammer> hammer = other->Get<ExplodeHammer>())
        Modify(hammer);
}

void RGBulletModTrigger::Modify(const Ref<DamageTrigger>& damageTrigger) {
    const Ref<DamageCarrier> own = carrier();
    if (own && damageTrigger->carrier() && damageTrigger->Largable() && own->IsAlliance(damageTrigger->camp))
        damageTrigger->Enlarge(float(own->damageInfo.damage), own->bulletInfo.size);
}

void RGBulletModTrigger::Modify(const Ref<ExplodeHammer>& hammer) {
    const Ref<DamageCarrier> own = carrier();
    if (own && hammer->Largable() && own->IsAlliance(hammer->camp)) hammer->Enlarge(own->damageInfo.damage, own->bulletInfo.size);
}

CLASS(RGBulletModTrigger, DamageTrigger) {}
