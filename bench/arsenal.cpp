#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>

#include "../tests/game/weapon_catalogue/trial.h"
#include "game/foundation/language/script_localization.h"

namespace {

struct Strength {
    double damage = 0, energy = 0;  // a second
};

Strength Measure(Trial& trial, const std::string& name, double held, double rest, float distance = 0) {
    constexpr double seconds = 12;
    trial.Arm(name);
    if (distance > 0) trial.MoveFoe(distance);
    double passed = 0;
    for (; passed < seconds; passed += held + rest) trial.Press(held, rest);
    trial.Run(.6);  // what is on its way still counts
    return {trial.Dealt() / passed, trial.Spent() / passed};
}

// No time is measured here: it prints the table of docs/weapon_strengths.md. Each weapon is held, tapped and charged, and the best
// of these counts. WEAPON=weapon_01 takes only those whose names begin so.
void StrengthOfEveryWeapon(benchmark::State& state) {
    const char* wanted = std::getenv("WEAPON");
    Trial trial;
    std::vector<WeaponInfoRow> rows = WeaponInfo::info().weapons;
    std::ranges::sort(rows, {}, &WeaponInfoRow::name);
    std::puts("| weapon | | type | level | damage | energy |\n|---|---|---|---|---|---|");
    for (auto _ : state)
        for (const WeaponInfoRow& row : rows) {
            if (wanted && !row.name.starts_with(wanted)) continue;
            const float charge = ResourcesUtil::Load(row.name)->Get<RGWeapon>()->ChargeTime();
            const double held = charge > 0 ? charge + .08 : 3, rest = charge > 0 ? .14 : .02;
            Strength best =
                std::ranges::max(Measure(trial, row.name, held, rest), Measure(trial, row.name, .1, .14), {}, &Strength::damage);
            // Mortars, and what circles its holder, have a distance of their own.
            for (const float distance : {2.1f, 6.f})
                if (best.damage < 8 * (row.level + 1))
                    best = std::ranges::max(best, Measure(trial, row.name, held, rest, distance), {}, &Strength::damage);
            std::printf("| %s | %s | %s | %d | %.0f | %.1f |\n", row.name.substr(7).c_str(),
                        ScriptLocalization::Get("weapon/" + row.name).c_str(), NameOf(row.type).c_str(), row.level, best.damage,
                        best.energy);
        }
}
BENCHMARK(StrengthOfEveryWeapon)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
