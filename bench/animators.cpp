/*
 * Times a frame of a world with no foes and with 200, each playing a looping clip. They are given
 * one controller, parsed once from JSON, but each has its own animator. The run without foes shows
 * the cost of the bare frame.
 */
#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "engine/animation/animator.h"
#include "engine/core/scene.h"
#include "engine/graphics/renderers.h"

namespace {

using namespace engine;

// A frame of a room full of foes: each runs, bobs and calls a step now and then.
void AnimatorsOfARoom(benchmark::State& state) {
    World::Clear();
    const Controller controller = Controller::Make("bench", Data::parse(R"({
        "parameters": {"run": false, "dead": false, "hurt": "trigger"},
        "states": {"idle": null, "run": {"loop": true, "clip": {"line": "0.4s 0.1 Step 0.3 Step", "img": {"position": "0 0/0 0.2 0/0.1 0.4 0/0", "angle": "0 0 0.2 5 0.4 0"}}}},
        "moves": ["idle > run: run", "run > idle: !run", "* > idle: dead", "* > idle: hurt"]})"));
    for (int i = 0; i < state.range(0); ++i) {
        const Ref<Object> foe = Object::Make("foe");
        // The name must match the clip, whose position and angle tracks are listed under img.
        Object::Make("img", foe)->Add<SpriteRenderer>();
        const Ref<Animator> animator = foe->Add<Animator>();
        animator->SetController(controller);
        animator->SetBool("run", true);
    }
    for (auto _ : state) World::Frame(1. / 60);
    World::Clear();
}
BENCHMARK(AnimatorsOfARoom)->Arg(0)->Arg(200)->Unit(benchmark::kMicrosecond);

}  // namespace
