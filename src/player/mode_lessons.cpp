// The two tutorials.
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/dungeon/chests.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/foundation/lists/game_constants.h"
#include "game/modes/training/lessons.h"
#include "game/modes/training/trainer_at_home.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/story/pointers.h"
#include "game/weapons/weapon.h"
#include "player/player.h"

namespace {

// Does what every pointer asks for.
class Pupil : public PlayedMode {
public:
    bool Screen(CodePlayer& player) override {
        const Ref<Pointer> pointer = FindOfType<Pointer>();
        // Without a pointer the time starts again at zero, so the next one gets its full second.
        if (!pointer) return read = 0, false;
        player.hands.LetGo();
        read += Time::RealDelta();
        // A tap that fails leaves the time as it is, and the next call tries again at once. After
        // one that succeeds, a pointer that is still there is followed again a second later.
        if (read > 1 && Follow(player.hands, *pointer)) player.Tell("pointer"), ++followed, read = 0;
        return true;
    }
    int Reached() const override { return -1; }  // it ends when the lessons do

protected:
    // With fingers the result is that of the tap, which can fail; with keys it's always true.
    static bool Follow(Hands& hands, const Pointer& pointer) {
        if (Hands::kind == Hands::fingers) return hands.Tap(pointer.the_button->Get<Selectable>());
        // Keys do what it points at.
        const auto* lesson = dynamic_cast<const UITeaching*>(&pointer);
        if (!lesson) return hands.Special(), true;
        // The choice of a hero is tested first, whatever the index: it takes attack. Otherwise
        // index 0 takes skill, and every other index weapon.
        hands.Press(lesson->ui_chose_hero ? Hands::attack : lesson->index == 0 ? Hands::skill : Hands::weapon);
        return true;
    }

    int followed = 0;
    float read = 0;  // seconds for which it has looked at this pointer
};

// A new player: the story, the first steps, the choice of a hero.
class FirstSteps : public Pupil {
public:
    bool Newcomer() const override { return true; }
    // Coming home is the end of this mode, so it has no errands there.
    void Enter(CodePlayer& player, const Ref<RGController>&) override {
        player.End(0, "At home for the first time, after " + std::to_string(followed) + " pointers.");
    }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        const Ref<RGRoomX> first = MapManager::Instance()->GetRoomByName("room2_2");
        // The spot is counted from the room's own position: with the room at (100, 50) it is (128,
        // 70). As long as it isn't free, he steers straight at it and attacks from less than 4
        // away; afterwards the usual dungeon play takes over.
        const Vec2 crates = first->Position() + Vec2{28, 20};
        if (Ways::Free(crates)) return player.Dungeon(hero);
        player.hands.Stick(crates - hero->Position());
        player.hands.Hold(Hands::attack, Distance(crates, hero->Position()) < 4);
        // Breaking crates changes where one can walk, so the ways are looked at again on each call
        // until the spot is free.
        player.ways.Look();
    }
};

// The same player goes on through the portal.
class FirstRun : public FirstSteps {
public:
    // This goes past the -1 of Pupil to the base's own figure, since here there is a run to
    // measure. Finish() puts it into its closing words.
    int Reached() const override { return PlayedMode::Reached(); }
    // The mode is made afresh on every call, so nothing that it stores in itself lasts until the
    // next one.
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override { PlayedMode::Make("normal")->Enter(player, hero); }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override {
        // FirstSteps::Play() counts on room2_2 being there, so it's called in the tutorial's scene
        // alone.
        if (Scene::Name() == "Scene_Tutorial")
            FirstSteps::Play(player, hero);
        else
            player.Dungeon(hero);
    }
    void Finish(CodePlayer& player, const Ref<RGController>&) override {
        player.End(0, "From the first start to level " + std::to_string(Reached()) + ".");
    }
};

// Goes to the trainer, and does what the step of the moment waits for.
class Training : public Pupil {
public:
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override {
        // The saved record tells the way out from the way back: without it he uses the trainer,
        // with it the mode ends.
        if (!StatisticData::data().IsEventRecord(RGGameConst::ADV_TOTURIAL))
            return void(player.Use(hero, FindOfType<AdvanceToturialManager>()->object()));
        player.End(0, "The training is done, after " + std::to_string(step) + " steps and " + std::to_string(followed) + " pointers.");
    }
    std::string Progress() const override { return std::to_string(step); }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override;

private:
    int step = 0;
};

// A chest among its parents tells the weapon on offer from those that are carried. The first such
// one is taken; the result is empty while there is none.
Ref<Object> LyingWeapon() {
    for (const Ref<RGWeapon>& weapon : FindAllOfType<RGWeapon>())
        if (weapon->GetInParents<Chest>()) return weapon->object();
    return {};
}

void Training::Play(CodePlayer& player, const Ref<RGController>& hero) {
    const Ref<AdvToturialTrainer> course = FindOfType<AdvToturialTrainer>();
    if (std::exchange(step, course->toturial_idx) != step) player.ways.Look(), player.Tell("step " + std::to_string(step));
    // This comes before the list is read, so no step is looked up once the course is complete.
    if (course->all_complete) return player.Dungeon(hero);
    const ToturialInfo& next = course->toturial_list[std::size_t(step)];
    // These steps are done by ordinary play. They return before param_list is touched, as back()
    // needs at least one entry.
    if (next.eventType.ends_with("RoomEvent") || next.eventType.ends_with("DeadEvent")) return player.Dungeon(hero);
    // A step about weapons is done at the one that has come out of the room's chest.
    const bool of_weapon = next.param_list.back().starts_with("weapon_");
    // The last parameter is either a weapon's name, of which only the prefix matters here, or the
    // name by which the object is found. If nothing is found, this call does nothing and the next
    // one looks again.
    const Ref<Object> thing = of_weapon ? LyingWeapon() : FindObject(next.param_list.back());
    if (thing) player.Use(hero, thing);
}

// FirstEvening makes its inner mode by the name "first", so the two must change together.
const bool known = PlayedMode::Add<FirstSteps>("tutorial") && PlayedMode::Add<FirstRun>("first") && PlayedMode::Add<Training>("training");

}  // namespace
