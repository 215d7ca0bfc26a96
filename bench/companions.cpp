/*
 * Times a fight of twenty foes against a hero who has no companions or twelve, so that the
 * difference is what the party costs. The world is walled in, fighters are put at random places
 * inside it, and the scene is switched to its fighting state after a first frame. Another 200
 * frames pass before the timing starts.
 */
#include <benchmark/benchmark.h>

#include "../tests/game/open_game.h"
#include "game/companions/summons/npc_summon.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_scene_manager.h"

namespace {

// A frame with a physics step, in which twenty foes fight somebody who has so many companions. Nobody falls.
void AFightWithCompanions(benchmark::State& state) {
    OpenEmptyWorld();
    NetControllerManager::Inst();
    const Ref<RGGameSceneManager> scene = AddSceneManager();
    AddHud();
    Random::Seed(1);
    // The side picks both place and shape: {1, 0} gives a wall of 1 by 25 at (12, 0), {0, 1} one
    // of 25 by 1 at (0, 12).
    for (const Vec2 side : {Vec2{1, 0}, Vec2{-1, 0}, Vec2{0, 1}, Vec2{0, -1}}) AddWall(side * 12, side.x ? Vec2{1, 25} : Vec2{25, 1});
    const Ref<Object> hero = Object::Make("hero");
    hero->layer = layer_body_p;
    hero->Add<BoxCollider>()->SetTrigger(true);

    // Places lie within 10 of the middle, short of the walls at 12.
    const auto put = [](const char* kind) {
        const Ref<Object> made = Clone(ResourcesUtil::Load(kind), Random::InsideUnitCircle() * 10);
        made->Get<RoleAttribute>()->hp = made->Get<RoleAttribute>()->max_hp = 1'000'000'000;
        return made;
    };
    for (int i = 0; i < 20; ++i) {
        const Ref<RGEController> foe = put(i % 2 ? "enemy_bogling" : "enemy_snuffer")->Get<RGEController>();
        foe->SetRGRandomSeed(i);
        foe->start_awake = true;
    }
    const char* party[] = {"wild_pet_battle", "npc_0",        "npc_2",         "npc_1",         "npc_4",          "npc_5",
                           "captive_fox",     "captive_lamp", "summon_wolf_0", "summon_wolf_1", "summon_warrior", "summon_archer"};
    // Takes the first names of the party, so the argument must not exceed the twelve listed there.
    for (int i = 0; i < state.range(0); ++i) {
        const Ref<RGPetController> companion = put(party[i])->Get<RGPetController>();
        companion->SetMaster(hero);
        companion->awake = true;
        if (const Ref<NpcSummon01> warrior = companion->Get<NpcSummon01>()) warrior->life_time = 0;
    }
    World::Frame(Time::step);
    scene->OnGameStateChange(RGGameSceneManager::fight);
    for (int i = 0; i < 200; ++i) World::Frame(Time::step);
    for (auto _ : state) World::Frame(Time::step);
    World::Clear();
}
// A minute of game time.
BENCHMARK(AFightWithCompanions)->Arg(0)->Arg(12)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
