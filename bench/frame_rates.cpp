// What the number of frames a second changes, though it mustn't: no time is measured here, it prints a table.
#include <benchmark/benchmark.h>

#include <cstdio>
#include <cstdlib>
#include <set>

#include "../tests/game/characters/training_ground.h"
#include "../tests/game/enemies/bare_floor.h"
#include "../tests/game/weapon_catalogue/trial.h"
#include "game/bosses/boss_ai.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"

namespace {

// Compare takes the middle rate as the measure for the other two, so the order matters. The arrays
// seen, energy and shots have one place for each rate.
constexpr int rates[] = {30, 60, 144};  // frames a second

// Prints what a third of a second, or a tenth of the whole, can't explain.
void Compare(const std::string& what, const char* unit, const std::function<double(int rate)>& measure) {
    // ONLY holds part of a name. What doesn't contain it isn't even run, and what does is printed
    // also when the three rates agree.
    const char* wanted = std::getenv("ONLY");
    if (wanted && what.find(wanted) == what.npos) return;
    double seen[3];
    for (int i = 0; i < 3; ++i) seen[i] = measure(rates[i]);
    // With 100 at 60 frames a second, a row is printed once another rate is more than 10.01 away.
    // The .01 keeps out rows in which all three are zero.
    const double off = std::max(std::abs(seen[0] - seen[1]), std::abs(seen[2] - seen[1]));
    if (wanted || off > .1 * std::abs(seen[1]) + .01)
        std::printf("| %s | %s | %.2f | %.2f | %.2f |\n", what.c_str(), unit, seen[0], seen[1], seen[2]);
    // The whole run is long, and rows written to a file or pipe would otherwise wait in the
    // buffer.
    std::fflush(stdout);
}

// Objects that appear below these, also those that the pool lends again.
class Appearances {
public:
    // Look only adds to it. A caller that wants to leave out what was there before sets it back to
    // zero after a first Look.
    int count = 0;
    // Counts the active direct children that weren't active at the last Look: after ids 1 and 2,
    // finding 2 and 3 adds one. What goes and comes back between two Looks goes unnoticed, so it
    // has to be called after each frame. Empty parents are skipped.
    void Look(const std::vector<Ref<Object>>& parents) {
        // A set, so that a child counts once even if two of the parents are the same object.
        std::set<std::uint64_t> now;
        for (const Ref<Object>& parent : parents)
            for (int i = 0; parent && i < parent->ChildCount(); ++i)
                if (parent->Child(i)->ActiveSelf()) now.insert(parent->Child(i)->Id());
        for (const std::uint64_t each : now) count += !there.contains(each);
        // Only the latest Look is remembered. That is why an object that was switched off for one
        // Look counts again when it returns.
        there = std::move(now);
    }

private:
    std::set<std::uint64_t> there;
};

// One damage run for each rate also gathers the energy spent and the bullets made, so those two
// rows need no runs of their own.
void EveryWeapon() {
    Trial trial;
    std::vector<WeaponInfoRow> rows = WeaponInfo::info().weapons;
    std::ranges::sort(rows, {}, &WeaponInfoRow::name);
    for (const WeaponInfoRow& row : rows) {
        const float charge = ResourcesUtil::Load(row.name)->Get<RGWeapon>()->ChargeTime();
        for (const bool held : {true, false}) {
            if (!held && charge > 0) continue;
            // Counts the rates that have been run. It is still 0 if ONLY left the damage row out,
            // and then energy and shots hold nothing to compare.
            int energy[3], shots[3], at = 0;
            Compare(row.name + (held ? " held" : " tapped"), "damage", [&](int rate) {
                trial.frame = 1. / rate;
                const Ref<RGWeapon> weapon = trial.Arm(row.name);
                int made = 0;
                // The handler stays on the weapon after this run, while made is gone when the
                // lambda returns. So both share a pointer that is emptied after the last press,
                // and later bullets neither count nor write to a dead variable.
                const auto count = std::make_shared<int*>(&made);
                weapon->onBulletCreate.Add([count](Ref<Object>) {
                    if (*count) ++**count;
                });
                double passed = 0;
                constexpr double sixth = 1 / 6.;  // of a second: whole frames at each rate
                // Charging is held for whole sixths, at least half a sixth beyond the charge time:
                // for 1 second that is ceil(6 + .5) = 7 sixths, about 1.17 seconds. Without a
                // charge it is 3 seconds held, or one sixth tapped.
                const double press = held ? charge > 0 ? std::ceil(charge / sixth + .5) * sixth : 3 : sixth;
                // Whole presses run past the nine seconds: three of 3 seconds with their pauses
                // make 9.5. The damage is therefore divided by what has really passed.
                for (; passed < 9; passed += press + sixth) trial.Press(press, sixth);
                *count = nullptr;
                // Read before the extra second below, so that both belong to the presses alone.
                energy[at] = trial.Spent(), shots[at++] = made;
                // Lets shots in flight still land. Their damage counts, but this second isn't part
                // of passed.
                trial.Run(1);
                return trial.Dealt() / passed;
            });
            if (at == 3) {
                at = 0;
                // The rate is ignored: Compare asks in the order of rates, the same in which the
                // values were stored. Hence at must be back at 0 before each of the two calls.
                Compare(row.name + (held ? " held" : " tapped"), "energy", [&](int) { return energy[at++]; });
                at = 0;
                Compare(row.name + (held ? " held" : " tapped"), "bullets", [&](int) { return shots[at++]; });
            }
        }
        // How far it carries its holder.
        Compare(row.name, "way", [&](int rate) {
            trial.frame = 1. / rate;
            trial.Arm(row.name);
            const Vec2 from = trial.hero->Position();
            trial.hero->BtnAtkClick(true);
            trial.foe->SetPosition(from + Vec2{0, 5});
            // Long enough for a charged weapon to be ready: 1.1 seconds for a charge of 1, and
            // half a second for one without.
            RunWorld(std::max(.5f, charge + .1f), rate);
            trial.hero->BtnAtkClick(false);
            RunWorld(.3, rate);
            return Distance(from, trial.hero->Position());
        });
    }
    World::Clear();
}

// Starts each attack by number on a fresh floor and counts what appears in the four seconds after
// it.
void EveryBoss() {
    for (const std::string& name : Content::Templates()) {
        if (!name.starts_with("boss_") || !ResourcesUtil::Load(name)->Get<BossAI>()) continue;
        for (const bool angry : {false, true})
            for (int attack = 1; attack <= 6; ++attack)
                Compare(name + (angry ? " angry" : "") + " " + std::to_string(attack), "shots", [&](int rate) {
                    const Ref<RGGameSceneManager> scene = OpenBareFloor();
                    const Ref<Dummy> hero = AddHero({7, 0});
                    const Ref<BossAI> boss = Clone(ResourcesUtil::Load(name), Object::Make("creator"))->Get<BossAI>();
                    // The same seed at each rate, so that chance doesn't pass for a difference
                    // between frame rates.
                    boss->SetRGRandomSeed(3);
                    boss->scout_rate = 1000;
                    boss->role_attribute->speed = 0;
                    // Lets the boss get through its start first. What that set going is then
                    // cancelled and its state set by hand, so that the count belongs to the attack
                    // asked for.
                    RunWorld(.1, rate);
                    boss->CancelCalls();
                    boss->awake = true;
                    boss->angry = angry;
                    boss->target_obj = hero->object();
                    boss->target_point = {7, 0};
                    Appearances shots;
                    // What is there already, the boss among it, becomes known here; the count is
                    // then cleared so that only newcomers remain in it.
                    shots.Look({scene->temp_objects_parent, boss->object()->Parent()});
                    shots.count = 0;
                    boss->StartAttack(attack);
                    // The same four seconds at each rate: 120 frames at 30, 576 at 144.
                    for (int i = 0; i < 4 * rate; ++i) {
                        World::Frame(1. / rate);
                        // A boss that is gone has no parent to ask for, and counting ends with it.
                        if (boss) shots.Look({scene->temp_objects_parent, boss->object()->Parent()});
                    }
                    return shots.count;
                });
    }
    World::Clear();
}

void EveryFoe() {
    for (const std::string& name : Content::Templates()) {
        if (!name.starts_with("enemy_") || !ResourcesUtil::Load(name)->Get<RGEController>()) continue;
        for (const char* what : {"shots", "hurt"})
            Compare(name, what, [&](int rate) {
                int sum = 0;
                // Foes act by chance, so six seeded fights are added up, the same six at each
                // rate.
                for (int seed = 1; seed <= 6; ++seed) {
                    const Ref<RGGameSceneManager> scene = OpenBareFloor();
                    // Walls one thick and nine from the middle leave a room 17 wide and high,
                    // which keeps both fighters near each other.
                    for (const float side : {-9.f, 9.f}) AddWall({side, 0}, {1, 19}), AddWall({0, side}, {19, 1});
                    const Ref<Dummy> hero = AddHero({3, 0});
                    AddEnemy(name, {-3, 0}, seed);
                    Appearances shots;
                    for (int i = 0; i < 20 * rate; ++i) {
                        World::Frame(1. / rate);
                        shots.Look({scene->temp_objects_parent});
                    }
                    // The first letter tells the two measures apart; each has its own set of
                    // fights.
                    sum += *what == 's' ? shots.count : std::accumulate(hero->hurts.begin(), hero->hurts.end(), 0);
                }
                return sum;
            });
    }
    World::Clear();
}

// Each figure is the sum of two runs, one without attacking after the skill and one with the
// attack button held.
void EverySkill() {
    for (int hero = 0; hero < int(emHero::Count); ++hero)
        for (const int skill : {0, 1})
            for (const char* what : {"damage", "way"})
                Compare(NameOf(emHero(hero)) + " " + std::to_string(skill), what, [&](int rate) {
                    double sum = 0;
                    for (const bool attacks : {false, true}) {
                        TrainingGround ground({.hero = emHero(hero), .skill = skill, .trained = 7});
                        ground.hero->awake = true;
                        // Foes are there for the damage only. In the runs for the way nobody
                        // stands where he could be stopped.
                        if (*what == 'd') ground.AddFoe({3, 0}), ground.AddFoe({0, 4});
                        const Vec2 from = ground.hero->Position();
                        ground.hero->RoleMove({{1, 0}, 1});
                        ground.hero->BtnSkillDown();
                        // A sixth of a second is 5, 10 or 24 whole frames, so the button is down
                        // equally long at each rate.
                        RunWorld(1 / 6., rate);
                        ground.hero->BtnSkillUp();
                        ground.hero->RoleMove({});
                        ground.hero->BtnAtkClick(attacks);
                        if (*what == 'w') {
                            RunWorld(.6, rate);
                            sum += Distance(from, ground.hero->Position());
                            continue;
                        }
                        RunWorld(8, rate);
                        sum += ground.Dealt();
                    }
                    return sum;
                });
}

void EveryMount() {
    for (const std::string& name : Content::Templates()) {
        const Template kind = ResourcesUtil::Load(name);
        if (!kind || !kind->Get<RGMountController>()) continue;
        for (const bool special : {false, true})
            for (const char* what : {"damage", "way"})
                Compare(name + (special ? " special" : ""), what, [&](int rate) {
                    TrainingGround ground({.hero = emHero::Knight});
                    ground.hero->awake = true;
                    Clone(kind, Vec2{0, 0})->Get<RGMountController>()->Mount(ground.hero);
                    RunWorld(.5, rate);
                    // The foe comes only after half a second in the saddle, so that mounting isn't
                    // part of the fight.
                    ground.AddFoe({3, 0});
                    const Vec2 from = ground.hero->Position();
                    if (special)
                        ground.hero->BtnSpecialClick(true, {});
                    else
                        ground.hero->BtnAtkClick(true);
                    // To the left, away from the foe on the right.
                    if (*what == 'w') ground.hero->RoleMove({{-1, 0}, 1});
                    RunWorld(*what == 'w' ? 1 : 8, rate);
                    return *what == 'w' ? Distance(from, ground.hero->Position()) : ground.Dealt();
                });
    }
}

void EveryCompanion() {
    for (const std::string& name : Content::Templates()) {
        const Template kind = ResourcesUtil::Load(name);
        if (!kind || !kind->Get<RGPetController>()) continue;
        Compare(name, "damage", [&](int rate) {
            int sum = 0;
            for (int seed = 0; seed < 3; ++seed) {
                TrainingGround ground({.hero = emHero::Knight});
                // Seeded after the ground is built and just before the companion is made, so that
                // what the ground may have drawn doesn't shift the companion's chances.
                Random::Seed(seed);
                ground.hero->awake = true;
                const Ref<RGPetController> pet = Clone(kind, Vec2{1, 0})->Get<RGPetController>();
                pet->SetMaster(ground.hero->object());
                ground.AddFoe({3, 0});
                RunWorld(20, rate);
                sum += ground.Dealt();
            }
            return sum;
        });
    }
}

void WhatFramesChange(benchmark::State& state) {
    // PART picks the parts by letter and in the order given: "fb" runs the foes, then the bosses.
    // Unknown letters do nothing, and without PART all six run.
    const char* part = std::getenv("PART");
    const std::string parts = part ? part : "wbfsmc";
    OpenGame(true);
    std::puts("| | | 30 | 60 | 144 |\n|---|---|---|---|---|");
    for (auto _ : state)
        for (const char each : parts) {
            if (each == 'w') EveryWeapon();
            if (each == 'b') EveryBoss();
            if (each == 'f') EveryFoe();
            if (each == 's') EverySkill();
            if (each == 'm') EveryMount();
            if (each == 'c') EveryCompanion();
        }
}
// One round, as each further one would print the whole table again.
BENCHMARK(WhatFramesChange)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
