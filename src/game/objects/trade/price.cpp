/*
 * Works out what a listed price becomes at this point of the run. Here adds the surcharge for
 * level or wave and the haggler's discount into one fraction, then applies it once. Inflation is
 * separate, and Here doesn't include it.
 */
#include "game/objects/trade/price.h"

#include "game/data/saves/battle_data.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_process.h"

static float Surcharge(int listed, const PriceRule& rule) {
    constexpr float per_wave = .06f;
    if (rule.defence == PriceRule::by_wave && BattleData::data().IsDefenceMode()) {
        const Ref<MapManager> map = MapManager::Instance();
        return map ? per_wave * float(map->CurrentWave()) : 0;
    }
    const int level = RGGameProcess::Inst()->this_index;
    // By default level 4 adds .12 * 2 = .24 and level 5 adds .36, up to rule.most.
    return level >= 4 && listed <= rule.raised_up_to ? std::min(rule.per_level * float(level - 2), rule.most) : 0;
}

int Price::Here(int listed, const PriceRule& rule) {
    const BattleData& run = BattleData::data();
    if (rule.defence == PriceRule::as_listed && run.IsDefenceMode()) return listed;
    if (rule.spares_extremes && (listed < 1 || listed > 999)) return listed;
    const float change = Surcharge(listed, rule) - (run.HasBuff(emBuff::ExpertShop) ? .5f : 0);
    // At half price a listed 25 becomes 25 + int(-12.5) = 13 with rounds_change, and int(12.5) =
    // 12 without.
    const int price = rule.rounds_change ? listed + int(change * float(listed)) : int((1 + change) * float(listed));
    return rule.spares_extremes ? std::max(1, price) : price;
}

int Price::Inflated(int price) { return BattleData::data().CompareFactor(emBattleFactor::Inflation) ? 2 * price : price; }
int Price::InflatedInDungeon(int price) { return RGGameProcess::Inst()->this_index < 1 ? price : Inflated(price); }
