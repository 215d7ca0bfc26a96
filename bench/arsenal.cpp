#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>

#include "../tests/game/weapon_catalogue/trial.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"

namespace {

struct Strength {
    double damage = 0, energy = 0;  // a second
};

// How a weapon is used: pressed for so long, again and again, so far from the foe (0: as Trial places it).
struct Way {
    double held = 0, rest = 0;
    float distance = 0;
};

Strength Measure(Trial& trial, const std::string& name, const Way& way) {
    constexpr double seconds = 12;
    trial.Arm(name);
    if (way.distance > 0) trial.MoveFoe(way.distance);
    double passed = 0;
    for (; passed < seconds; passed += way.held + way.rest) trial.Press(way.held, way.rest);
    trial.Run(.6);  // what is on its way still counts
    return {trial.Dealt() / passed, trial.Spent() / passed};
}

// Held, tapped and charged: whichever deals most.
std::pair<Way, Strength> BestUse(Trial& trial, const WeaponInfoRow& row) {
    const float charge = ResourcesUtil::Load(row.name)->Get<RGWeapon>()->ChargeTime();
    const Way held = charge > 0 ? Way{charge + .08, .14} : Way{3, .02};
    std::pair<Way, Strength> best;
    const auto attempt = [&](const Way& way) {
        const Strength seen = Measure(trial, row.name, way);
        if (best.first.held == 0 || seen.damage > best.second.damage) best = {way, seen};
    };
    attempt(held);
    attempt({.1, .14});
    // Mortars, and what circles its holder, have a distance of their own.
    for (const float distance : {2.1f, 6.f})
        if (best.second.damage < 8 * (row.level + 1)) attempt({held.held, held.rest, distance});
    return best;
}

// Those that may make a weapon stronger. "You attack faster" does the same for all of them.
constexpr emBuff masteries[] = {emBuff::MasterLaser, emBuff::MasterShotgun,    emBuff::MasterHold,       emBuff::ShieldGas,
                                emBuff::ShieldFire,  emBuff::MasterAccurate,   emBuff::MasterReflection, emBuff::MasterElementCritic,
                                emBuff::MasterStaff, emBuff::MasterSwordRange, emBuff::MasterContinuous};

// What each of them adds, in percent.
std::map<emBuff, int> Gains(Trial& trial, const std::string& name, const Way& way, double damage) {
    std::map<emBuff, int> gains;
    for (const emBuff talent : masteries) {
        BattleData::data().DebugSetBuff(talent, true);
        double with = Measure(trial, name, way).damage;
        if (talent == emBuff::MasterHold) with = std::max(with, Measure(trial, name, {way.held / 2, way.rest, way.distance}).damage);
        BattleData::data().DebugSetBuff(talent, false);
        if (const int gain = int(std::lround(100 * (with / damage - 1))); gain >= 10) gains[talent] = gain;
    }
    return gains;
}

// No time is measured here: it prints the table of bench/weapon_strengths.md, and how many weapons no talent makes a quarter stronger.
// WEAPON=weapon_01 takes only those whose names begin so.
void StrengthOfEveryWeapon(benchmark::State& state) {
    const char* wanted = std::getenv("WEAPON");
    Trial trial;
    std::vector<WeaponInfoRow> rows = WeaponInfo::info().weapons;
    std::ranges::sort(rows, {}, &WeaponInfoRow::name);
    std::puts("| weapon | | type | level | damage | energy | stronger with |\n|---|---|---|---|---|---|---|");
    int hurt = 0, without = 0;
    for (auto _ : state)
        for (const WeaponInfoRow& row : rows) {
            if (wanted && !row.name.starts_with(wanted)) continue;
            const auto [way, best] = BestUse(trial, row);
            const std::map<emBuff, int> gains = best.damage < 1 ? std::map<emBuff, int>() : Gains(trial, row.name, way, best.damage);
            std::string told;
            for (const auto& [talent, gain] : gains) told += (told.empty() ? "" : ", ") + NameOf(talent) + ' ' + std::to_string(gain) + '%';
            std::printf("| %s | %s | %s | %d | %.0f | %.1f | %s |\n", row.name.substr(7).c_str(),
                        ScriptLocalization::Get("weapon/" + row.name).c_str(), NameOf(row.type).c_str(), row.level, best.damage,
                        best.energy, told.c_str());
            if (row.dropLevel < 2 || best.damage < 1) continue;
            ++hurt;
            without += std::ranges::none_of(gains, [](const auto& gain) { return gain.second >= 25; });
        }
    std::printf("\nOf the %d weapons in chests above the first level, %d gain a quarter from no talent.\n", hurt, without);
}
BENCHMARK(StrengthOfEveryWeapon)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
