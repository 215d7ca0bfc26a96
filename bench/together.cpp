// What a host spends on three guests while forty foes are about.
#include <benchmark/benchmark.h>

#include <chrono>

#include "../tests/game/start_game.h"
#include "../tests/game/together/bare_peer.h"
#include "engine/core/frame_parts.h"
#include "game/characters/role_attribute_player.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/game_messages.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/multiplayer/network_manager.h"
#include "game/run/game_process.h"

namespace {

// Forty foes stand in five rows of eight. plenty is the health that everybody gets, so that hits
// of one point kill nobody while frames are counted.
constexpr int foe_count = 40, frames_a_second = 60, plenty = 900'000;
constexpr int movement_input = 1, player_position = 6, set_hero_energy = 10;  // commands

// Adds up stretches of time. Start doesn't clear the sum, and Stop counts from the latest Start,
// so stretches must not overlap.
struct Stopwatch {
    double milliseconds = 0;
    std::chrono::steady_clock::time_point since;
    void Start() { since = std::chrono::steady_clock::now(); }
    void Stop() { milliseconds += std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - since).count(); }
};
// Shared by the wrapped frame part, which stays in place once it is put there, and by the
// benchmark, which clears and reads it.
Stopwatch in_network;

// Replaces the part's function by one that calls the old one between Start and Stop. The old one
// is copied into the lambda before the assignment. Wrapping twice would add the same stretch
// twice, so Meet does it through a static.
bool TimeTheNetwork() {
    for (FramePart& part : FrameParts())
        if (part.name == std::string("the network"))
            part.run = [run = part.run](float seconds) {
                in_network.Start();
                run(seconds);
                in_network.Stop();
            };
    return true;
}

struct Game {
    std::vector<BarePeer> guests;
    std::vector<int> foes;

    // A begun frame counts as a whole one: .05 seconds are three frames, and .01 is still one,
    // because 0 < .6.
    void Run(double seconds) {
        for (int i = 0; i < seconds * frames_a_second; ++i) {
            for (BarePeer& guest : guests) guest.Turn();
            Application::Step(1. / frames_a_second);
        }
    }
    // Plays until it is so. False if that takes more than a minute of the game's time.
    bool Comes(const std::function<bool()>& there) {
        // Asks before each tenth, so what is already so costs no frame. 600 tenths of six frames
        // are the minute.
        for (int tenths = 0; tenths < 600 && !there(); ++tenths) Run(.1);
        return there();
    }
    // The guests report that they are ready first, then the host is played until its scene has
    // that name. The two seconds after it pass in either case.
    bool ComeTo(const std::string& scene) {
        for (BarePeer& guest : guests) guest.Send(MsgReadyNextScene, ToWire(scene));
        const bool came = Comes([&] { return Scene::Name() == scene; });
        Run(2);
        return came;
    }

    // Leads all four into a first level.
    bool Meet() {
        RGNetWorkManager::Inst()->networkPort = 0;
        RGNetWorkManager::Inst()->onlineScene.clear();
        [[maybe_unused]] static const bool timed = TimeTheNetwork();
        RGNetWorkManager::Inst()->StartHost();
        // One guest after the other, each with a player before the next one connects. The
        // reference lasts only for its own round, since the next emplace_back may move the guests.
        while (guests.size() < 3) {
            BarePeer& guest = guests.emplace_back(BarePeer::Guest(NetworkServer::Port()));
            if (!Comes([&] { return guest.connected; })) return false;
            guest.AskForPlayer();
            if (!Comes([&] { return guest.net_id != 0; })) return false;
        }
        for (const Ref<NetPlayerController>& player : NetControllerManager::Inst()->controllers) {
            player->ConfirmChoice(0, -1, 0, 0);
            player->battleData->enter_multi_room = true;
        }
        // Before any later level the host's loading screen waits for somebody to choose a talent.
        RGGameProcess::Inst()->this_index = 0;
        RGGameProcess::Inst()->NextScene();
        // Stops at the first step that fails. The scene's name then tells the benchmark's error
        // message how far they came.
        return ComeTo("Loading") && ComeTo("Scene_Game") && Comes([] { return RGGameInfo::Inst()->isSetUp(); });
    }

    void CallFoes() {
        const Ref<Object> group = MapManager::Instance()->all_room.at(0)->Find("enemy_group");
        for (int i = 0; i < foe_count; ++i) {
            // Eight columns and five rows around the centre: foe 0 stands at (-4, -2) from it, foe
            // 39 at (3, 2).
            const Vec2 at = MapManager::Instance()->centerPoint + Vec2(i % 8 - 4, i / 8 - 2);
            const Ref<RGEController> foe = Clone(ResourcesUtil::Load<RGEController>("enemy_snail"), at, {}, group);
            foe->start_awake = true;
            Run(.05);
            foes.push_back(RGGetPath::GetNetId(foe->object()));
            // Done again after every foe, so that the newest has the health too and the earlier
            // ones are filled up.
            for (const Ref<RoleAttribute>& made_of : FindAllOfType<RoleAttribute>()) made_of->hp = made_of->max_hp = plenty;
        }
    }

    // Each guest tells its place twenty times a second, hits ten times and turns twice.
    void PlayGuests(int frame) {
        for (BarePeer& guest : guests) {
            const auto command = [&](int id, auto value) { guest.Send(msg_command, ToWire(id, guest.net_id, value)); };
            if (frame % 3 == 0)
                guest.Send(msg_command, ToWire(player_position, guest.net_id, frame, MapManager::Instance()->centerPoint),
                           NetChannel::newest);
            // The hits wander: frame 36 strikes foe 36 and frame 42 foe 2, so in time the twenty
            // with even numbers are struck.
            if (frame % 6 == 0) command(set_hero_energy, 100), guest.Send(MsgHurtEnemy, ToWire(foes[frame % foe_count], 1));
            // Left at frame 0, right at frame 30, left again at 60.
            if (frame % 30 == 0) command(movement_input, Vec2(frame % 60 ? 1 : -1, 0));
            guest.Turn();
        }
    }
};

// The time is a whole frame's. "network ms" is the part of it that goes into receiving, acting on messages, writing and sending.
void AHostsFrameWithThreeGuests(benchmark::State& state) {
    StartGame("Scene_Game");
    Game game;
    game.Run(2);
    if (!game.Meet()) {
        state.SkipWithError(("the company never came further than " + Scene::Name()).c_str());
        return Application::Stop();
    }
    game.CallFoes();

    // Taken after all are met and the foes are made, so that only the traffic of the measured
    // frames counts. The same goes for clearing heard and the stopwatch.
    const std::uint32_t bytes_before = NetworkServer::BytesSent();
    game.guests[0].heard.clear();
    in_network = {};
    int frames = 0;
    for (auto _ : state) {
        // What the guests do is no cost of the host's, so it stays out of the frame's time.
        state.PauseTiming();
        game.PlayGuests(frames++);
        state.ResumeTiming();
        World::Frame(1. / frames_a_second);
    }
    // Seconds of the game, not of the clock: 1800 frames are 30, however long they took.
    const double seconds = double(frames) / frames_a_second;
    const int motions = game.guests[0].heard[MsgEnemyPosition];
    state.counters["bytes/s"] = (NetworkServer::BytesSent() - bytes_before) / seconds;
    state.counters["motions/s"] = motions / seconds;

    // Foes write their messages in the middle of their own work: as many are written once more, to be timed.
    for (int written = 0; written < motions; written += foe_count) {
        // A round writes one message for each foe: for 1200 motions heard by one guest there are
        // 30 rounds, for 1210 there are 31.
        in_network.Start();
        for (const int foe : game.foes) RGGameInfo::Inst()->SendEnemyPositionMessage(foe, {1, 2}, {0, 1}, {1, 0}, 0);
        in_network.Stop();
        // Run plays a frame that sends what was just written, and the wrapped part would count
        // that too. The copy takes the stopwatch back to before it.
        const Stopwatch so_far = in_network;
        game.Run(.01);
        in_network = so_far;
    }
    state.counters["network ms"] = in_network.milliseconds / frames;
    // The host and three guests. With fewer, the counters would tell of a smaller company, so the
    // result is marked as an error.
    if (NetControllerManager::Inst()->playerCount != 4) state.SkipWithError("a guest was lost");
    RGNetWorkManager::LeaveGame();
    Application::Stop();
}
BENCHMARK(AHostsFrameWithThreeGuests)->Unit(benchmark::kMillisecond)->Iterations(1800);

}  // namespace
