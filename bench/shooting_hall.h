// A square of walls in which the heroes' shots fly about.
#pragma once

#include <benchmark/benchmark.h>

#include "../tests/game/open_game.h"
#include "game/bullets/bullet_factory.h"

namespace shooting_hall {

inline constexpr float hall = 40;  // units wide and high

inline void AddWalls() {
    for (int i = 0; i <= int(hall); ++i)
        for (const Vec2 at : {Vec2{float(i), 0}, Vec2{float(i), hall}, Vec2{0, float(i)}, Vec2{hall, float(i)}}) AddWall(at, {1, 1});
}

inline Vec2 Somewhere() { return {Random::Range(1.f, hall - 1), Random::Range(1.f, hall - 1)}; }

inline Ref<Object> Fire(const Template& kind) {
    BulletInfo bullet;
    bullet.SetUp(kind, {}, 9, Somewhere(), Random::Range(0.f, 360.f), 1);
    return BulletFactory::TakeBullet(bullet, DamageInfo().SetDamage(3).SetCritic(10).SetRepel(3).SetCamp(1));
}

inline bool Flies(const Ref<Object>& shot) { return shot && shot->Active(); }

inline void FireAnew(std::vector<Ref<Object>>& shots, const Template& kind) {
    for (Ref<Object>& shot : shots)
        if (!Flies(shot)) shot = Fire(kind);
}

// Frames with as many shots in the air as the benchmark's argument says. What has hit something is fired anew, outside the measured time.
inline void MeasureFramesUnderFire(benchmark::State& state) {
    const Template kind = ResourcesUtil::Load("bullet_bolt");
    std::vector<Ref<Object>> shots(state.range(0));
    for (auto _ : state) {
        state.PauseTiming();
        FireAnew(shots, kind);
        state.ResumeTiming();
        World::Frame(Time::step);
    }
    state.counters["flying"] = double(std::ranges::count_if(shots, Flies));
}

}  // namespace shooting_hall
