/*
 * Adds up what the talents of a run give to a hero's greatest health, armour and energy.
 * AddedByTalents goes through the emBuff values below Count, and AddedBy answers zeros for talents
 * that raise none of the three.
 */
#include "game/characters/maxima.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"

Maxima AddedBy(emBuff talent) {
    switch (talent) {
        case emBuff::MaxHp: return {.hp = 4};
        case emBuff::MaxArmor: return {.armor = 1};
        case emBuff::MaxEnergy: return {.energy = 100};
        default: return {};
    }
}

Maxima AddedByTalents(const BattleData& run) {
    Maxima sum;
    for (int talent = 0; talent < int(emBuff::Count); ++talent) {
        if (!run.HasBuff(emBuff(talent))) continue;
        const Maxima added = AddedBy(emBuff(talent));
        sum.hp += added.hp, sum.armor += added.armor, sum.energy += added.energy;
    }
    return sum;
}
