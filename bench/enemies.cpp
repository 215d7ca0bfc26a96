/*
 * Times frames of a hall with a hundred foes gathered around a motionless hero: alone, under fire,
 * while single bullets are taken and stored, and with four weapons that never stop. Each benchmark
 * first calls FillHallWithFoes, which opens the game afresh, seeds the random numbers and lets 200
 * frames pass, so all of them start from a fight already going on. The hall, the walls and the
 * firing come from shooting_hall.
 */
#include <benchmark/benchmark.h>

#include "../tests/game/open_game.h"
#include "game/bullets/prefab_pool.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_infos.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/weapons/weapon.h"
#include "shooting_hall.h"

namespace {

using namespace shooting_hall;

void FillHallWithFoes() {
    OpenGame();
    World::Clear();
    NetControllerManager::Inst();
    AddSceneManager();
    AddHud();  // hits are told there
    Random::Seed(1);
    AddWalls();
    const Ref<Object> hero = Object::Make("hero");
    hero->layer = layer_body_p;
    hero->SetPosition({hall / 2, hall / 2});
    hero->Add<BoxCollider>()->SetTrigger(true);
    std::vector<Template> kinds;
    // Collects every kind but bosses and those marked as summoned. A kind listed in several places
    // is taken as often as it is listed, and so appears more often among the hundred.
    for (const auto& [place, enemies] : EnemyInfos::info().scene2Enemy)
        for (const EnemyInfo& info : enemies)
            if (!info.summonEnemy && !ResourcesUtil::Load<RGEController>(info.enemyId)->isBoss())
                kinds.push_back(ResourcesUtil::Load(info.enemyId));
    // Adds the exEnemy of each kind after the plain ones: 10 kinds become 20, with number 13
    // belonging to number 3. The count is taken beforehand, as the list grows inside the loop and
    // comparing with its current size would never end.
    for (std::size_t i = 0, plain = kinds.size(); i < plain; ++i) kinds.push_back(kinds[i]->Get<RGEController>()->exEnemy);
    const Ref<Object> room = Object::Make("room")->Add<EnemyMaker>()->object();
    for (int i = 0; i < 100; ++i) {
        const Vec2 at{Random::Range(2.f, hall - 2), Random::Range(2.f, hall - 2)};
        const Ref<RGEController> enemy = Clone(kinds[i % kinds.size()], at, {}, room)->Get<RGEController>();
        // A fixed seed for each foe, beside the common one, so that its choices repeat from run to
        // run.
        enemy->SetRGRandomSeed(i);
        enemy->start_awake = true;
        enemy->role_attribute->hp = enemy->role_attribute->max_hp = 1'000'000'000;  // they last the whole measurement
    }
    for (int i = 0; i < 200; ++i) World::Frame(Time::step);
}

// A frame in which a hundred foes of all kinds think, walk, aim and shoot at somebody in their middle, while so many shots fly
// at them.
void AHundredFoes(benchmark::State& state) {
    FillHallWithFoes();
    MeasureFramesUnderFire(state);
    World::Clear();
}
BENCHMARK(AHundredFoes)->Arg(0)->Arg(2000)->Unit(benchmark::kMillisecond);

// Among the same foes and 2,000 shots.
void TakeABulletAndStoreIt(benchmark::State& state) {
    FillHallWithFoes();
    const Template kind = ResourcesUtil::Load("bullet_bolt");
    std::vector<Ref<Object>> others(2000);
    for (int taken = 0; auto _ : state) {
        // True on the very first pass and on every thousandth after it. The other shots are then
        // renewed and the world moves on a frame, untimed, so the crowd does not thin out over a
        // long measurement.
        if (taken++ % 1000 == 0) {
            state.PauseTiming();
            FireAnew(others, kind);
            World::Frame(Time::step);
            state.ResumeTiming();
        }
        // The bullet goes straight back without a frame in between, so this times the taking and
        // storing but not the flight.
        PrefabPool::Inst()->Store(Fire(kind));
    }
    World::Clear();
}
BENCHMARK(TakeABulletAndStoreIt)->Unit(benchmark::kMicrosecond);

// The same foes, while four holders in their middle turn around and never let go of the busiest weapons.
void FourBusyWeapons(benchmark::State& state) {
    FillHallWithFoes();
    std::vector<Ref<RGBaseController>> holders;
    for (const char* name : {"weapon_079", "weapon_096", "weapon_103", "weapon_132"}) {
        const Ref<Object> body = Object::Make("holder");
        // The list has not yet grown at this point, so the four stand 0, 1, 2 and 3 to the right
        // of the middle.
        body->SetPosition({hall / 2 + float(holders.size()), hall / 2});
        const Ref<RGBaseController> holder = holders.emplace_back(body->Add<RGBaseController>());
        holder->SetAttribute(body->Add<RoleAttribute>());
        holder->attribute()->camp = 1;
        const Ref<RGWeapon> weapon = Clone(ResourcesUtil::Load(name))->Get<RGWeapon>();
        weapon->SetController(holder);
        weapon->SetWeaponFront(body, 7);
        // Pressed once and not let go, so the loop below only has to turn the holders.
        weapon->SetAttack(true, true);
    }
    for (auto _ : state) {
        for (const Ref<RGBaseController>& holder : holders) holder->fixed_angle += 1;
        World::Frame(Time::step);
    }
    World::Clear();
}
BENCHMARK(FourBusyWeapons)->Iterations(1500)->Unit(benchmark::kMillisecond);

}  // namespace
