// What the life of objects costs.
#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "engine/core/behaviour.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"

namespace engine {

namespace {

// As many values as a usual weapon or bullet has.
class CoreShot : public Behaviour {
public:
    int damage = 3, pierce = 0, camp = 0, kind = 0, count = 1;
    float speed = 20, size = 1, destroy_time = 3, angle = 0, crit = .1f, back = 1, spread = 4, cost = 2, heat = 0, recoil = .1f;
    bool bounces = false, burns = false, follows = false;
    std::string hit_sound = "hit", shot_sound = "a shot with a name too long to be stored inside";
    Colour colour;
    Vec2 offset;
    Ref<Object> picture, effect, source;
    std::vector<int> buffs{1, 2, 3};
    std::vector<Ref<Object>> parts;

    void WhenCreated() override { ++count; }
    void Store() { object()->SetActive(false); }
};
CLASS(CoreShot, Behaviour) {
    FIELDS(damage, pierce, camp, kind, count, speed, size, destroy_time, angle, crit, back, spread, cost, heat, recoil, bounces, burns,
           follows, hit_sound, shot_sound, colour, offset, picture, effect, source, buffs, parts);
    METHODS(Store);
}
class CorePicture : public Component {
public:
    std::string layer = "Default";
    int order = 0;
    Colour colour;
    float depth = 0;
};
CLASS(CorePicture, Component) { FIELDS(layer, order, colour, depth); }
class CoreWalker : public Behaviour {
public:
    void EveryFrame() override { object()->SetPosition(Position() + Vec2{Time::Delta(), 0}); }
};
CLASS(CoreWalker, Behaviour) {}

// A shot with two children, three objects in all, which the counts in the benchmarks below rely
// on. The picture and parts refer to the template's own children, so a clone has references within
// its tree to deal with as well.
Template ShotTemplate() {
    const Template shot = MakeTemplate({{"name", "shot"}, {"children", {{{"name", "img"}}, {{"name", "trail"}}}}});
    shot->Add<CoreShot>()->picture = shot->Child(0);
    shot->Get<CoreShot>()->parts = {shot->Child(0), shot->Child(1)};
    shot->Child(0)->Add<CorePicture>();
    shot->Child(1)->Add<CorePicture>();
    return shot;
}

// To be under 10 microseconds. Those that were made go at the end of a frame, which is measured beside it.
void CloneThreeObjects(benchmark::State& state) {
    World::Clear();
    const Template shot = ShotTemplate();
    const Ref<Object> pool = Object::Make("pool");
    for (auto _ : state) {
        Clone(shot, {1, 2}, Rotation(30), pool);
        // Clones pile up under the pool, and only at 2,000 is the timer stopped to remove them.
        // Pausing on each pass would cost more than the cloning that is to be measured.
        if (pool->ChildCount() < 2000) continue;
        state.PauseTiming();
        while (pool->ChildCount()) DestroyNow(pool->Child(pool->ChildCount() - 1));
        // Ends the frame without letting any time pass.
        World::Frame(0);
        state.ResumeTiming();
    }
}
BENCHMARK(CloneThreeObjects);

// Here the removal is timed too: each pass clones and destroys a hundred shots, then runs the
// frame in which they go. The item count turns this into a rate per shot, not per pass.
void CloneAndDestroyThreeObjects(benchmark::State& state) {
    World::Clear();
    const Template shot = ShotTemplate();
    for (auto _ : state) {
        for (int i = 0; i < 100; ++i) Destroy(Clone(shot, {1, 2}, Rotation(30)));
        World::Frame(0);
    }
    state.SetItemsProcessed(state.iterations() * 100);
}
BENCHMARK(CloneAndDestroyThreeObjects);

// Out of the pool, on its way with a delayed call, and back.
void ShowAndStoreShot(benchmark::State& state) {
    World::Clear();
    const Template shot = ShotTemplate();
    std::vector<Ref<Object>> pool;
    for (int i = 0; i < 2000; ++i) {
        pool.push_back(Clone(shot));
        pool.back()->SetActive(false);
    }
    std::size_t next = 0;
    for (auto _ : state) {
        // Goes round the 2,000 shots in turn, so each rests for 1,999 passes before it is shown
        // again.
        Object& o = *pool[next++ % pool.size()];
        o.SetActive(true);
        o.SetPosition({1, float(next % 100)});
        o.Get<CoreShot>()->CallLater("Store", 3);
        // Takes back the call to Store long before its 3 seconds are over; the shot is switched
        // off directly in the next step. Without this, calls would still be waiting for shots
        // already put away.
        o.Get<CoreShot>()->CancelCalls();
        o.SetActive(false);
        // One pass in a hundred also pays for a frame, so the reported time holds a hundredth of a
        // frame.
        if (next % 100 == 0) World::Frame(1. / 60);
    }
}
BENCHMARK(ShowAndStoreShot);

// A finished level that nobody fights in: to be under half a millisecond.
void FrameOfAnIdleLevel(benchmark::State& state) {
    World::Clear();
    const Template shot = ShotTemplate();
    const Ref<Object> level = Object::Make("level");
    // 7000 / 3 is 2,333 in whole numbers, and with three objects to a shot that makes 6,999. They
    // lie in rows of a hundred: number 250 is at (50, 2).
    for (int i = 0; i < 7000 / 3; ++i) Clone(shot, {float(i % 100), float(i / 100)}, {}, level);
    for (auto _ : state) World::Frame(1. / 60);
}
BENCHMARK(FrameOfAnIdleLevel)->Unit(benchmark::kMicrosecond);

void FrameOfWalkers(benchmark::State& state) {
    World::Clear();
    std::vector<Ref<CoreWalker>> walkers;
    for (int i = 0; i < 2000; ++i) {
        const Ref<Object> o = Object::Make("walker");
        // Different angles give each child a turned parent to work its place out from.
        o->SetAngle(float(i));
        walkers.push_back(o->Add<CoreWalker>());
        Object::Make("img", o);
    }
    for (auto _ : state) {
        World::Frame(1. / 60);
        // The parent has just moved, so the child's place in the world must reflect that when
        // asked for. DoNotOptimize keeps the compiler from dropping a result that nobody uses.
        for (const Ref<CoreWalker>& walker : walkers) benchmark::DoNotOptimize(walker->object()->Child(0)->World());
    }
}
BENCHMARK(FrameOfWalkers)->Unit(benchmark::kMicrosecond);

}  // namespace

}  // namespace engine
