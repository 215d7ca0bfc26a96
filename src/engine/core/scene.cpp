/*
 * Drives one frame at a time through World::Frame and swaps scenes at its end. Scene::Load and
 * World::Quit raise flags that Frame reads once its hooks, physics steps, routines, tweens and
 * drawing are through, so nothing is torn down under a running hook. Other parts of the engine
 * hang callbacks in by stage with World::At, and Run calls them when that stage comes. Frame also
 * moves the shared Clocks that Time reads.
 */
#include "engine/core/scene.h"

#include <nlohmann/json.hpp>

#include "engine/core/frame_parts.h"
#include "engine/core/life.h"
#include "engine/core/log.h"
#include "engine/core/time.h"

namespace engine {

namespace {

std::function<const Data*(const std::string&)> scene_source;
std::string scene_name, next_scene;
bool loading = false;
bool quitting = false, quit_told = false, paused = false;
double step_debt = 0;  // game time that no physics step has covered yet

void Run(World::Stage stage, float seconds) {
    const auto& parts = FrameParts();
    for (std::size_t i = 0; i < parts.size(); ++i)
        if (const FramePart& part = parts[i]; part.stage == stage) Guarded(nullptr, part.name, [&] { part.run(seconds); });
}

// The application's news go to whoever is active and enabled.
template <class F> void Tell(std::string_view hook, F tell) {
    // Gathered first and called afterwards, since a hook may destroy or make components. The Ref
    // is tested again before its call, so one destroyed by an earlier hook is passed over.
    std::vector<Ref<Behaviour>> all;
    details::WalkScene(false, [&](Component* c) {
        if (c->Class().hooks & hook_application && c->ActiveAndEnabled()) all.push_back(static_cast<Behaviour*>(c));
        return false;
    });
    for (const Ref<Behaviour>& b : all)
        if (b) Guarded(b.Get(), hook, [&] { tell(*b); });
}

void ChangeScene() {
    // Cleared before any hook runs: a Load made by a hook in here raises it again and is met at
    // the end of the next frame.
    loading = false;
    Life::DestroyScene(false);
    Calls::EndScene();  // also what its last hooks have begun
    scene_name = next_scene;
    // Set before the objects are made, so their creation hooks already read SceneNow as 0.
    Clocks::scene_began = Clocks::now;
    const Data* scene = scene_source ? scene_source(scene_name) : nullptr;
    if (scene && scene->contains("children"))
        for (const Data& root : (*scene)["children"]) MakeObject(root);
    const std::string name = scene_name;
    Scene::OnLoaded()(name);
}

}  // namespace

void SetSceneSource(std::function<const Data*(const std::string&)> source) { scene_source = std::move(source); }

void Scene::Load(std::string_view name) {
    // Only noted here; of several calls in one frame the last name wins.
    next_scene = name;
    loading = true;
}
const std::string& Scene::Name() { return scene_name; }
bool Scene::Loading() { return loading; }
Event<void(std::string)>& Scene::OnLoaded() {
    static Event<void(std::string)> event;
    return event;
}

void World::At(Stage stage, std::function<void(float seconds)> run) {
    FrameParts().push_back({stage, "a part of the frame", std::move(run)});
}

void World::Frame(double real_seconds) {
    ++Clocks::frame;
    Clocks::real += real_seconds;
    Clocks::real_delta = float(real_seconds);
    const double seconds = real_seconds * Clocks::scale;
    Clocks::delta = float(seconds);
    Clocks::now += seconds;

    Life::RunStarts();
    Run(input, Clocks::real_delta);

    // A frame of .05 s pays for two steps of .02 and leaves .01; another .05 makes .06, enough for
    // three. The small allowance in the loop keeps rounding from putting a due step off to the
    // next frame.
    step_debt += seconds;
    while (step_debt >= Time::step - 1e-6) {
        step_debt -= Time::step;
        Clocks::stepping = true;
        // Each step has its own time, counted back from the frame's: with now at 1.05 and .05
        // owed, the two steps read 1.02 and 1.04.
        Clocks::step_now = Clocks::now - std::max(step_debt, 0.);
        RememberPlaces();
        Life::RunStarts();
        Life::RunStage(Life::step_stage);
        Life::RunStarts();
        Run(physics, Time::step);
        RoutineRunner::Run(Wait::step);
        Clocks::stepping = false;
    }
    Life::RunStarts();
    Life::RunStage(Life::frame_stage);
    Life::RunStarts();
    Calls::Run();
    Life::RunStarts();
    RoutineRunner::Run(Wait::frame);
    Life::RunStarts();
    RunTweens();
    Life::RunStarts();
    Run(animation, Clocks::delta);
    Life::RunStarts();
    Life::RunStage(Life::late_stage);
    Life::RunStarts();
    Run(layout, Clocks::real_delta);
    Run(draw, Clocks::real_delta);
    RoutineRunner::Run(Wait::end_of_frame);
    Life::DestroyDue();
    if (loading) ChangeScene();
    // WhenQuit goes out once, even if frames go on after it, and after a scene change, so the new
    // scene's behaviours hear it.
    if (quitting && !quit_told) {
        quit_told = true;
        Tell("WhenQuit", [](Behaviour& b) { b.WhenQuit(); });
    }
    Run(frame_end, Clocks::real_delta);
    Life::Bury();
    if (Life::after_frame) Life::after_frame();
}

void World::Quit() { quitting = true; }
bool World::Quitting() { return quitting; }
void World::Pause(bool value) {
    // Set before the hooks, which may ask Paused(). Frame itself does not look at it.
    paused = value;
    Tell("WhenPaused", [=](Behaviour& b) { b.WhenPaused(paused); });
}
bool World::Paused() { return paused; }
void World::Focus(bool focused) {
    Tell("WhenFocused", [=](Behaviour& b) { b.WhenFocused(focused); });
}

// The scene source, the frame parts and the running clocks stay; only the scene's beginning moves
// up to now.
void World::Clear() {
    Life::DestroyScene(true);
    Life::DestroyDue();
    Calls::EndScene();
    RoutineRunner::Clear();
    ClearTweens();
    Life::Bury();
    scene_name.clear();
    loading = quitting = quit_told = paused = false;
    step_debt = 0;
    Clocks::scale = 1;
    Clocks::scene_began = Clocks::now;
}

}  // namespace engine
