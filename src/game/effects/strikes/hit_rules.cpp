/*
 * Finds the modifying zones that overlap a box, and picks the critical factor for blows that leave
 * an element.
 */
#include "game/effects/strikes/hit_rules.h"

#include "game/data/saves/battle_data.h"

std::vector<Ref<RGBulletModTrigger>> ZonesAt(Vec2 centre, Vec2 size) {
    std::vector<Ref<RGBulletModTrigger>> zones;
    if (!RGBulletModTrigger::Any()) return zones;
    std::array<Ref<Collider>, 8> found;
    // There is room for eight colliders, and those that turn out not to be zones take up places
    // too.
    const int count = Physics::OverlapBoxAll(centre, size, 0, found, MaskOf(layer_bullet, layer_default));
    for (int i = 0; i < count; ++i)
        if (const Ref<RGBulletModTrigger> zone = found[i]->Get<RGBulletModTrigger>(); zone && zone->Tag() == "BulletMod")
            zones.push_back(zone);
    return zones;
}

float ElementalCriticFactor() {
    const BattleData& run = BattleData::data();
    return run.HasBuff(emBuff::MasterElementCritic) ? run.criticRate : 1;
}
