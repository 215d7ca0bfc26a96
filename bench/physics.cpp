/*
 * Times the physics in a square hall: a whole frame with and without shots, switching one shot off
 * and on, and casting a ray. Each benchmark first calls Fight, which empties the world and fills
 * it from a fixed seed, and clears the world when it is done. Shots are triggers, so nothing stops
 * them; enemies are solid and turn round at what they touch.
 */
#include "engine/physics/physics.h"

#include <benchmark/benchmark.h>

#include "engine/core/behaviour.h"
#include "engine/core/random.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "game/foundation/layers.h"

using namespace engine;

namespace {

constexpr float hall = 40;  // its width and height

// Flies through the hall for ever.
class BenchShot : public Behaviour {
public:
    int hits = 0;
    void TriggerEnter(Ref<Collider>) override { ++hits; }
};
CLASS(BenchShot, Behaviour) {}

// Walks about and is hit.
class BenchEnemy : public Behaviour {
public:
    int hits = 0;
    Vec2 heading;
    // Set anew at each step, so that collisions can't slow an enemy down for good. ContactEnter
    // only changes the heading, which takes effect here.
    void EveryStep() override { Get<Body>()->SetVelocity(heading); }
    void TriggerEnter(Ref<Collider>) override { ++hits; }
    void ContactEnter(const Contact& contact) override { heading = Reflect(heading, contact.normal); }
};
CLASS(BenchEnemy, Behaviour) {}

Ref<Object> Thing(int layer, Vec2 at) {
    const auto made = Object::Make("thing");
    made->layer = layer;
    made->SetPosition(at);
    return made;
}
// At least one unit away from the lines on which the walls stand.
Vec2 Somewhere() { return {Random::Range(1.f, hall - 1), Random::Range(1.f, hall - 1)}; }

std::vector<Ref<Object>> Fight(int shots, int enemies) {
    World::Clear();
    Random::Seed(1);
    // From 0 to 40 inclusive: 41 boxes a side, 164 in all, with two on each corner.
    for (int i = 0; i <= int(hall); ++i)
        for (const Vec2 at : {Vec2{float(i), 0}, Vec2{float(i), hall}, Vec2{0, float(i)}, Vec2{hall, float(i)}})
            Thing(layer_wall, at)->Add<BoxCollider>();
    for (int i = 0; i < enemies; ++i) {
        const auto enemy = Thing(layer_body_e, Somewhere());
        enemy->Add<CircleCollider>()->SetRadius(.4f);
        enemy->Add<Body>();
        enemy->Add<BenchEnemy>()->heading = Direction(Random::Range(0.f, 360.f)) * 4;
    }
    std::vector<Ref<Object>> all;
    for (int i = 0; i < shots; ++i) {
        // As bullets are made: a body that carries its picture with a box around it.
        const auto shot = Thing(layer_bullet, Somewhere()), picture = Thing(layer_bullet, {});
        picture->SetParent(shot, false);
        const auto box = picture->Add<BoxCollider>();
        box->SetSize({.5f, .25f});
        box->SetTrigger(true);
        picture->Add<BenchShot>();
        const auto body = shot->Add<Body>();
        // One angle for both picture and flight, so that the long side of the box points the way
        // it flies.
        const float angle = Random::Range(0.f, 360.f);
        shot->SetAngle(angle);
        body->SetVelocity(Direction(angle) * 9);
        all.push_back(shot);
    }
    return all;
}

void PhysicsStep(benchmark::State& state) {
    const auto shots = Fight(int(state.range(0)), 100);
    int step = 0;
    for (auto _ : state) {
        // At a speed of 9 the shots cross the 40 units in under five seconds and fly on through
        // the walls. Without this the hall would empty and the steps grow cheaper.
        if (++step % 50 == 0) {  // back into the hall
            state.PauseTiming();
            for (const auto& shot : shots) shot->SetPosition(Somewhere());
            state.ResumeTiming();
        }
        World::Frame(Time::step);
    }
    World::Clear();
}
BENCHMARK(PhysicsStep)->Arg(0)->Arg(2000)->Unit(benchmark::kMillisecond);

// Off when it hits, on again when it is fired.
void SwitchShotOffAndOn(benchmark::State& state) {
    const auto shots = Fight(2000, 100);
    // A frame first, so that the newly made objects have been through a step before anything is
    // timed.
    World::Frame(Time::step);
    std::size_t next = 0;
    for (auto _ : state) {
        // Goes round all the shots, so that the same one isn't switched twice in a row.
        const auto& shot = shots[next++ % shots.size()];
        shot->SetActive(false);
        // Moved while it is off, as a pooled bullet is when it is fired from a new place.
        shot->SetPosition({20, 20});
        shot->SetActive(true);
    }
    World::Clear();
}
BENCHMARK(SwitchShotOffAndOn)->Unit(benchmark::kMicrosecond);

void LookAlongARay(benchmark::State& state) {
    Fight(2000, 100);
    World::Frame(Time::step);
    // The mask leaves out the bullets' layer, so the 2000 shots are there but can't be hit.
    // Drawing the random start and direction is part of the measured time.
    for (auto _ : state)
        benchmark::DoNotOptimize(Physics::Ray(Somewhere(), Direction(Random::Range(0.f, 360.f)), 15, MaskOf(layer_wall, layer_body_e)));
    World::Clear();
}
BENCHMARK(LookAlongARay)->Unit(benchmark::kMicrosecond);

}  // namespace
