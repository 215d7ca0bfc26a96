/*
 * Times frames of crowded fights, and checks whether casting skills over and over leaves
 * behaviours behind. The first two benchmarks share Surround, which fills a walled square with
 * foes and lets the fight get going before single frames are timed. The third gives each hero and
 * skill a fresh ground and compares two counts taken in the same settled state; its result is the
 * growth, not the time.
 */
#include <benchmark/benchmark.h>

#include "../tests/game/characters/training_ground.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"
#include "game/companions/summons/battery_controller.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/talents_and_factors.h"

namespace {

// Fills up the energy, so that no cast fails for want of it. The cooldown is left alone while a
// skill is still being cast.
void Refresh(TrainingGround& ground) {
    ground.MadeOf().SetEnergy(ground.MadeOf().max_energy);
    if (!ground.hero->skillCasting) ground.MadeOf().ReflashSkillCd();
}

// A hero who can't fall, amid a hundred foes of all kinds that think, walk and shoot, and can't fall either.
void Surround(TrainingGround& ground) {
    constexpr float reach = 20;
    for (const float side : {-reach, reach}) {
        AddWall({side, 0}, {1, 2 * reach});
        AddWall({0, side}, {2 * reach, 1});
    }
    ground.MadeOf().hp = ground.MadeOf().max_hp = 1'000'000'000;
    std::vector<Template> kinds;
    for (const std::string& name : Content::Templates())
        if (name.starts_with("enemy_")) kinds.push_back(ResourcesUtil::Load(name));
    const Ref<Object> room = Object::Make("room")->Add<EnemyMaker>()->object();
    for (std::size_t i = 0; i < 100; ++i) {
        // From -18 to 18, two units inside the middle of the walls.
        const Vec2 at{Random::Range(2 - reach, reach - 2), Random::Range(2 - reach, reach - 2)};
        // The kinds take turns: with 40 of them, foe 40 is of the first kind again. At least one
        // enemy template must exist, or the remainder would divide by zero.
        const Ref<RGEController> foe = Clone(kinds[i % kinds.size()], at, {}, room)->Get<RGEController>();
        // Each foe has its own seed, the same in each run, so that runs can be compared.
        foe->SetRGRandomSeed(int(i));
        foe->start_awake = true;
        foe->role_attribute->hp = foe->role_attribute->max_hp = 1'000'000'000;
    }
    ground.scene->OnGameStateChange(RGGameSceneManager::fight);
    // Four seconds before anything is timed, so that the measured frames start in the midst of the
    // fight.
    TrainingGround::Run(4);
}

void AHundredFoesAndFifteenGhostHands(benchmark::State& state) {
    TrainingGround ground({.hero = emHero::Necromancer, .trained = 7});
    Surround(ground);
    std::array<Ref<Object>, 15> hands;
    for (auto _ : state) {
        state.PauseTiming();
        // A hand's reference is empty before the first round and again once its object is gone. So
        // the first round makes all fifteen and later ones only replace losses, outside the
        // measured time.
        for (Ref<Object>& hand : hands)
            if (!hand) {
                hand = Clone(ResourcesUtil::Load("necromancer_hand"), Vec2{Random::Range(-8.f, 8.f), Random::Range(-8.f, 8.f)});
                hand->Get<RGPetController>()->SetMaster(ground.hero->object());
            }
        state.ResumeTiming();
        World::Frame(Time::step);
    }
}
BENCHMARK(AHundredFoesAndFifteenGhostHands)->Iterations(1500)->Unit(benchmark::kMillisecond);

void AHundredFoesAndASplitShotgun(benchmark::State& state) {
    TrainingGround ground({.hero = emHero::Viking, .skill = 1, .trained = 7, .weapon = "weapon_020"}, {emBuff::MasterShotgun});
    Surround(ground);
    ground.hero->BtnAtkClick(true);
    int split = 0;
    for (auto _ : state) {
        Refresh(ground);
        if (!ground.hero->skillCasting) ground.hero->RoleSkill();
        // Counts the frames with the skill at work. Divided by the rounds, 1200 of 1500 would show
        // as 0.8, which tells whether the timed frames were really the costly ones.
        split += ground.hero->skillCasting;
        World::Frame(Time::step);
    }
    state.counters["split"] = benchmark::Counter(split, benchmark::Counter::kAvgIterations);
}
BENCHMARK(AHundredFoesAndASplitShotgun)->Iterations(1500)->Unit(benchmark::kMillisecond);

// Every skill in turn. "growth" is how many more behaviours there are after its last cast than after its tenth, at worst.
void AThousandCasts(benchmark::State& state) {
    // Brings the ground to a state in which two counts can be compared: no foe, 40 seconds for
    // leftovers to end, wrecks removed. Only then does it count, before the new foe comes that the
    // next casts need.
    const auto settled = [](TrainingGround& ground) {
        // Arrows stay in whom they hit, and go with him. Phantoms that have nobody to fight strike nothing, which would count.
        DestroyNow(ground.foes[0]->object());
        ground.foes.clear();
        TrainingGround::Run(40);
        // Outside the defence a broken turret or mech lies there until the level ends, as a fallen foe does.
        for (const Ref<RGBatteryController>& turret : FindAllOfType<RGBatteryController>())
            if (turret->dead) DestroyNow(turret->object());
        for (const Ref<RGMountController>& mech : FindAllOfType<RGMountController>())
            if (mech->dead) DestroyNow(mech->object());
        const int behaviours = int(FindAllOfType<Behaviour>().size());
        ground.AddFoe({3, 0});
        return behaviours;
    };
    int growth = 0;
    for (auto _ : state)
        for (int hero = 0; hero < 15; ++hero)
            for (const int skill : {0, 1}) {
                TrainingGround ground({.hero = emHero(hero), .skill = skill, .trained = 7});
                ground.AddFoe({3, 0});
                int early = 0;
                // The argument must be at least 10. Below that early would stay 0, and all
                // behaviours would pass for growth.
                for (int cast = 1; cast <= state.range(0); ++cast) {
                    Refresh(ground);
                    // Health and place are put back before each cast, so that the foe outlasts
                    // them all and the casts start alike.
                    ground.foes[0]->role_attribute->hp = TrainingGround::foe_health;
                    ground.hero->SetPosition({});
                    ground.PressSkill(.5);
                    TrainingGround::Run(2);
                    if (cast == 10) early = settled(ground);
                }
                // Only the worst pair of hero and skill is kept, and the label names it: 50 early
                // and 53 at the end make 3. Fewer at the end leaves growth as it was.
                if (const int more = settled(ground) - early; more > growth) {
                    growth = more;
                    state.SetLabel(Player{.hero = emHero(hero), .skill = skill, .trained = 7}.Name());
                }
            }
    state.counters["growth"] = growth;
}
BENCHMARK(AThousandCasts)->Arg(100)->Arg(1000)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
