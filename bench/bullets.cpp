/*
 * Times frames crowded with shots, and watches the memory that many rounds of shooting leave
 * behind. Three of the four benchmarks start from Open, which fills a walled hall with a hundred
 * moving targets; the one along a wall builds a bare row of blocks instead. Where shots must stay
 * numerous, the ended ones are replaced with the timer paused, so that only the frame counts. Each
 * benchmark clears the world at its end, as the next one shares it.
 */
#include <benchmark/benchmark.h>

#include "../tests/game/open_game.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/prefab_pool.h"
#include "game/effects/beams/laser.h"
#include "game/effects/blasts/clouds.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/net_controller_manager.h"
#include "held_memory.h"
#include "shooting_hall.h"

namespace {

using namespace shooting_hall;

// A target that walks about, is hit, and thinks nothing.
class BenchTarget : public RGEController {
public:
    // Becomes the velocity anew on every physics step, so no push lasts. A contact mirrors it: (4,
    // 0) against a normal of (-1, 0) turns into (-4, 0).
    Vec2 heading;
    void WhenStarted() override {}
    void WhenDestroyed() override {}
    void EveryFrame() override {}
    void EveryStep() override { rigibody->SetVelocity(heading); }
    void ContactEnter(const Contact& contact) override { heading = Reflect(heading, contact.normal); }
    void GetHurt(int, Ref<Object>) override {}
    void GetForce(Vec2, float) override {}
};
CLASS(BenchTarget, RGEController) {}

// The seed is set before anything is placed, so that places and headings come out alike on each
// run. The hundred targets walk at a speed of 4 in random directions.
void Open() {
    OpenGame();
    World::Clear();
    NetControllerManager::Inst();  // it is there in every game, and asked for by every hit
    Random::Seed(1);
    AddWalls();
    for (int i = 0; i < 100; ++i) {
        const Ref<Object> enemy = Object::Make("Body_E");
        enemy->tag = "Body_E";
        enemy->layer = layer_body_e;
        enemy->SetPosition(Somewhere());
        enemy->Add<CircleCollider>()->SetRadius(.4f);
        enemy->Add<Body>();
        enemy->Add<RoleAttribute>();
        enemy->Add<BenchTarget>()->heading = Direction(Random::Range(0.f, 360.f)) * 4;
    }
}

// A whole frame of a fight.
void FightWithRealBullets(benchmark::State& state) {
    Open();
    MeasureFramesUnderFire(state);
    World::Clear();
}
BENCHMARK(FightWithRealBullets)->Arg(0)->Arg(2000)->Unit(benchmark::kMillisecond);

// Large shots that graze a wall all along their way.
void ShotsAlongAWall(benchmark::State& state) {
    OpenGame();
    World::Clear();
    for (int i = 0; i < 40; ++i) AddWall({float(i), 0}, {1, 1});
    const Template kind = ResourcesUtil::Load("bullet_bolt");
    std::vector<Ref<Object>> shots(300);
    for (auto _ : state) {
        state.PauseTiming();
        // Runs with the timer stopped. The blocks stand at x = 0 to 39, so a shot beyond 38 is
        // about to leave the wall and is replaced, as is one that has ended. The new one starts
        // anywhere from 1 to 38, which keeps the shots spread out.
        for (Ref<Object>& shot : shots)
            if (!Flies(shot) || shot->Position().x > 38) {
                if (Flies(shot)) Destroy(shot);
                const BulletInfo bullet = BulletInfo().SetUp(kind, {}, 9, {Random::Range(1.f, 38.f), .7f}, 0, 1).SetBulletSize(3);
                shot = BulletFactory::TakeBullet(bullet, DamageInfo().SetDamage(3).SetCamp(1));
            }
        state.ResumeTiming();
        World::Frame(Time::step);
    }
    state.counters["flying"] = double(std::ranges::count_if(shots, Flies));
    World::Clear();
}
BENCHMARK(ShotsAlongAWall)->Unit(benchmark::kMillisecond);

// 500 homing shots, 21 clouds and a beam with four reflections.
void FightWithHomingCloudsAndBeam(benchmark::State& state) {
    Open();
    const Template homing = ResourcesUtil::Load("bullet_moth"), gas = ResourcesUtil::Load("gas"), beam = ResourcesUtil::Load("beam");
    BulletFactory::TakeBullet(BulletInfo().SetUp(beam, {}, 0, {5, 8}, 37, 1).SetReflectCount(4), DamageInfo().SetDamage(1).SetCamp(1));
    std::vector<Ref<Object>> shots(500);
    std::vector<Ref<BulletGas>> clouds(21);
    for (auto _ : state) {
        state.PauseTiming();
        FireAnew(shots, homing);
        // A cloud that is gone or has ended is replaced from the pool, so each timed frame begins
        // with 21 of them.
        for (Ref<BulletGas>& cloud : clouds)
            if (!cloud || cloud->is_end) (cloud = PrefabPool::Inst()->Take(gas, Somewhere())->Get<BulletGas>())->SetSourceObject({});
        state.ResumeTiming();
        World::Frame(Time::step);
    }
    state.counters["beams"] = double(FindAllOfType<RGLaser>().size());
    World::Clear();
}
BENCHMARK(FightWithHomingCloudsAndBeam)->Unit(benchmark::kMillisecond);

// Each round fires 10,000 and lets them end; "MB more" is what the last round left more than the one before.
void TenThousandMixedShots(benchmark::State& state) {
    Open();
    std::vector<Template> kinds;
    for (const char* name : {"bullet_bolt", "bullet_moth", "bullet_pod", "bullet_heart", "bullet_saw", "bullet_fan", "bullet_glancing",
                             "bullet_missile", "bullet_bottle", "bullet_black_hole", "bullet_arcs", "bullet_beetle", "foe_dividing"})
        kinds.push_back(ResourcesUtil::Load(name));
    // Starts at zero, so the first round's difference is the whole memory in use. That does no
    // harm, as later rounds overwrite the counter.
    double held = 0;
    for (auto _ : state) {
        for (std::size_t shot = 0; shot < 10'000; ++shot) {
            Fire(kinds[shot % kinds.size()]);
            // A frame follows every second shot, so the 10,000 are spread over 5,000 frames rather
            // than fired at once.
            if (shot % 2) World::Frame(Time::step);
        }
        for (int frame = 0; frame < 600; ++frame) World::Frame(Time::step);
        // Scorch marks stay until the level ends.
        for (const Ref<SpriteRenderer>& picture : FindAllOfType<SpriteRenderer>())
            if (picture->Name().starts_with("scorch")) Destroy(picture->object());
        // Lets the destroyed marks go before memory is read; otherwise they would count as held.
        World::Frame(Time::step);
        const double now = Megabytes();
        // The exchange hands back the former reading and keeps the new one: after 100 and then 103
        // the counter shows 3.
        state.counters["MB more"] = now - std::exchange(held, now);
    }
    World::Clear();
}
BENCHMARK(TenThousandMixedShots)->Iterations(4)->Unit(benchmark::kSecond);

}  // namespace
