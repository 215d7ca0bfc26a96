// The three games that have no end of their own: arena, race and soccer.
#include <algorithm>

#include "game/characters/role_attribute_player.h"
#include "game/data/saves/save_manager.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/game_modes.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/arena.h"
#include "game/modes/race/racer.h"
#include "game/modes/race/track.h"
#include "game/modes/soccer.h"
#include "player/player.h"

namespace {

// Pays at its gate with the hundred gems that it brings along.
class GatedGame : public PlayedMode {
public:
    explicit GatedGame(emGameMode mode) : mode(mode) {}
    // The difference sets the balance instead of topping it up: 30 gems call for 70 more, 250 for
    // -150, and both come to 100.
    void Prepare() override { RGSaveManager::Inst()->AddGem(100 - RGSaveManager::Inst()->GetGem()); }
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override { UseGate(player, hero, mode); }
    int Reached() const override { return count; }

protected:
    // The count only rises. A sum or lap that falls back is ignored, so each new figure is told
    // once and Reached() never goes down.
    void Count(CodePlayer& player, int now) {
        if (now > count) count = now, player.Tell(Counts() + " " + std::to_string(count));
    }
    int count = 0;

private:
    emGameMode mode;
};

class Arena : public GatedGame {
public:
    Arena() : GatedGame(emGameMode::Endless) {}
    std::string Counts() const override { return "Wave"; }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        int waves = 0;
        // The wave is the sum over all makers: two of them at parts 3 and 2 make wave 5.
        for (const Ref<EnemyMaker>& maker : FindOfType<MapManagerEndless>()->enemyMakers) waves += maker->part;
        Count(player, waves);
        if (hero->target_obj) return player.fighter.Fight(hero);
        // A fight may have left the attack held, so it's released before the walk to the next foe.
        player.hands.Hold(Hands::attack, false);
        Approach(player, hero);
    }
    // It walks into them with its hands down.
    void Finish(CodePlayer& player, const Ref<RGController>& hero) override {
        // The minimum only takes away: 7 points become 5, while 3 stay 3.
        hero->role_attribute->hp = std::min(hero->role_attribute->hp, 5);
        player.hands.Hold(Hands::attack, false);
        if (hero->target_obj) return player.hands.Stick({});
        Approach(player, hero);
    }

private:
    static void Approach(CodePlayer& player, const Ref<RGController>& hero) {
        std::vector<Ref<RGEController>> foes = FindAllOfType<RGEController>();
        std::erase_if(foes, [](const Ref<RGEController>& foe) { return foe->dead; });
        std::ranges::sort(foes, {}, [&](const Ref<RGEController>& foe) { return Distance(foe->Position(), hero->Position()); });
        // The test for an empty list comes first, because front() needs an element. Without a foe
        // or a way to the nearest, the stick is centred, or the last direction would stay on it.
        if (foes.empty() || !player.GoTo(hero, foes.front()->Position(), 2)) player.hands.Stick({});
    }
};

// Nothing kills it there for sure: it leaves through the pause menu.
class LeftGame : public GatedGame {
public:
    using GatedGame::GatedGame;
    void Finish(CodePlayer& player, const Ref<RGController>&) override {
        leaving = true;
        player.hands.LetGo();
        if (Hands::kind == Hands::fingers)
            player.TapNamed("/Canvas/btn_pause");
        else
            player.hands.Back();
    }
    bool Screen(CodePlayer& player) override {
        const Ref<UICanvas> canvas = UICanvas::GetInstance();
        // Only a pause window that opens after Finish() counts as the way out. The canvas is
        // tested before it's asked about its window.
        if (!leaving || !canvas || !canvas->IsWindowPauseAwake()) return false;
        player.TapNamed("/Canvas/window_pause/btn_bar1/btn_home");
        return true;
    }

private:
    bool leaving = false;
};

class Race : public LeftGame {
public:
    Race() : LeftGame(emGameMode::RacingCar) {}
    std::string Counts() const override { return "Lap"; }
    std::string Progress() const override { return std::to_string(int(driven / 20)); }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        const Ref<RaceTrack> track = FindOfType<RaceTrack>();
        const float at = track->DistanceOf(hero->Position());
        // The remainder takes the shorter way round, so crossing the line doesn't undo a lap. On a
        // track of 100, going from 98 to 3 gives -95, which becomes 5; rolling back from 3 to 98
        // gives -5. It holds as long as the car moves less than half a lap between calls.
        driven += std::remainder(at - std::exchange(before, at), track->Length());
        Count(player, int(driven / track->Length()));
        player.hands.Stick(track->At(at + 7) - hero->Position());
        // It lets the car roll between bursts, which saves energy.
        const float speed = hero->rigibody->Velocity().Length();
        // Between the two speeds the last decision stands: at 13 the car still speeds up if it
        // came from 12, and still rolls if it came from 15.
        if (speed < 12.5f || speed > 14.9f) bursts = speed < 12.5f;
        player.hands.Hold(Hands::attack, bursts && Time::Frame() % 45 < 35);
    }

private:
    float driven = 0, before = 0;
    bool bursts = false;
};

class Soccer : public LeftGame {
public:
    Soccer() : LeftGame(emGameMode::Soccer) {}
    std::string Counts() const override { return "Goal"; }
    // It gets behind the ball and shoots; after each goal it plays towards the other one.
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        const Vec2 ball = FindOfType<EnemySoccer>()->Position(), here = hero->Position();
        // An even count plays at the first gate found, an odd one at the second. Once a goal is
        // counted the next call tests the other gate, so a ball still lying in the net isn't
        // counted again.
        const Ref<ItemFootballGate> goal = FindAllOfType<ItemFootballGate>().at(std::size_t(count % 2));
        if (goal->Get<Collider>()->Contains(ball)) Count(player, count + 1);
        const Vec2 way = (goal->Position() - ball).Normalized(), to_ball = (ball - here).Normalized();
        Vec2 behind = ball - way * 3;
        // A dot product above .95 means that hero, ball and goal are within about 18 degrees of
        // one line.
        const bool room = Ways::Free(behind), lined_up = Dot(to_ball, way) > .95f;
        if (!room) behind = ball + way * 3;  // off the boards
        // Here the hero is on the goal's side of the ball, and the straight way would run into it.
        // He goes round on the side where he already is: with the ball at (0, 0), the goal towards
        // +x and him at (3, 1), he heads for (-1, 2.5).
        if (room && Dot(to_ball, way) < 0)
            behind = ball - way + Vec2{-way.y, way.x} * std::copysign(2.5f, way.y * to_ball.x - way.x * to_ball.y);
        player.hands.Stick(Distance(behind, here) > .3f ? behind - here : Vec2{});
        // The button is down for 10 frames of every 20, so that shots come as separate presses.
        // Off the boards he needn't be lined up.
        player.hands.Hold(Hands::attack, hero->target_obj && (lined_up || !room) && Time::Frame() % 20 < 10);
    }
};

const bool known = PlayedMode::Add<Arena>("endless") && PlayedMode::Add<Race>("racing") && PlayedMode::Add<Soccer>("soccer");

}  // namespace
