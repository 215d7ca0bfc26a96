// Builds a small map by touches, saves it, plays it to the portal, and ends in the editor again.
#include "game/data/saves/battle_data.h"
#include "game/dungeon/transfer_gate.h"
#include "game/objects/focus.h"
#include "game/sandbox/editor/editor_window.h"
#include "game/sandbox/editor/room_settings.h"
#include "game/sandbox/placed_object.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/sandbox/sandbox_room.h"
#include "player/player.h"

namespace {

// Where the hero stands to put each room down; he also goes to battle_room to start the fight.
constexpr Vec2 battle_room{102, 118}, portal_room{102, 135};

int Things() { return int(FindAllOfType<SandboxObject>().size()); }

// A script of steps, queued by the constructor and worked through by Play while the map is being
// edited. A step is called again and again until it returns true. While the map is being played,
// TryItOut takes over, and Finish compares the editor with what was saved.
class Sandbox : public PlayedMode {
public:
    Sandbox();
    std::string Counts() const override { return "Visit"; }
    // played turns true as soon as the fight is over, so the second visit counts only once the
    // editor is back as well.
    int Reached() const override { return played && BattleData::data().IsSandboxEditing() ? 2 : 1; }
    std::string Progress() const override { return std::to_string(next); }

    bool Screen(CodePlayer& player) override {
        // He fills in a room's settings himself; other windows are answered as anywhere.
        if (const Ref<RGController> hero = Focus::OwnHero(); hero && FindOfType<UIWindowSettingSBRoom>()) return Play(player, hero), true;
        const Ref<UIWindowSandbox> editor = FindOfType<UIWindowSandbox>();
        // Claims the screen only while the editor's help is showing, and then taps the first
        // control inside it.
        if (!editor || !editor->trHelp->ActiveSelf()) return false;
        player.hands.Tap(editor->trHelp->GetInChildren<Selectable>());
        return true;
    }
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override {
        for (const Ref<ItemInterface>& item : FindObject("/room")->GetAllInChildren<ItemInterface>())
            if (const auto* gate = dynamic_cast<Component*>(&*item); gate->Class().name == "SBEnterGate") player.Use(hero, gate->object());
    }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override;
    void Finish(CodePlayer& player, const Ref<RGController>&) override {
        const int saved = int(SandboxMaps::data().currentMap().objectDatas.size());
        // The two counts are compared: 7 saved and 6 shown would end with 1.
        if (saved != Things()) return player.End(1, "The editor shows other things than were saved.");
        player.End(0, "Back in the editor, with all " + std::to_string(saved) + " things that were saved.");
    }

private:
    using Step = std::function<bool(CodePlayer&, const Ref<RGController>&)>;  // true when it is done

    void Tap(const std::string& path);  // in the editor's window
    void WalkTo(Vec2 place);
    void Press(std::function<bool()> until);
    void Place();
    void BuildRoom(Vec2 place, emSBRoom kind, const std::vector<std::string>& doors);
    void TryItOut(CodePlayer& player, const Ref<RGController>& hero);

    std::vector<Step> steps;
    std::size_t next = 0;
    // The frame before which no step is tried.
    std::int64_t rested = 0;
    int things = 0;  // before the present step
    bool played = false;
};

// Only queues the steps, in the order in which they must happen: a thing is chosen before it is
// placed, and the map is saved before it is played.
Sandbox::Sandbox() {
    WalkTo({99, 94});
    steps.push_back([](CodePlayer& player, const Ref<RGController>& hero) {
        // Attacks until x reaches 104, then walks on without attacking until he is past 106. Play
        // lets go of the stick afterwards.
        player.hands.Hold(Hands::attack, hero->Position().x < 104);
        player.hands.Stick({1, 0});
        return hero->Position().x > 106;
    });
    Tap("panel/button_bar_top/thing_button");
    Tap("panel/sub_panels/thing_sub_panel/weapon_box_crates");
    WalkTo({108, 93});
    Place();
    BuildRoom(battle_room, emSBRoom::Enemy, {"tg_S", "tg_N"});
    BuildRoom(portal_room, emSBRoom::Transfergate, {"tg_S"});
    Tap("panel/button_bar_top/save_button");
    Tap("panel/button_bar_top/play_button");
}

void Sandbox::Tap(const std::string& path) {
    // The step is repeated for as long as TapNamed returns false.
    steps.push_back(
        [path](CodePlayer& player, const Ref<RGController>&) { return player.TapNamed(("/Canvas/window_sandbox/" + path).c_str()); });
}

void Sandbox::WalkTo(Vec2 place) {
    steps.push_back([place](CodePlayer& player, const Ref<RGController>& hero) {
        if (Time::Frame() % 30 == 0) player.ways.Look();
        player.GoTo(hero, place, .3f);
        // A little wider than the .3 given to GoTo, so that a hero who stops at about that
        // distance still ends the step.
        return Distance(hero->Position(), place) < .35f;
    });
}

void Sandbox::Press(std::function<bool()> until) {
    steps.push_back([until](CodePlayer& player, const Ref<RGController>&) {
        // Down for ten frames and up for ten, so a press that had no effect is followed by a fresh
        // one.
        player.hands.Hold(Hands::attack, Time::Frame() % 20 < 10);
        return until();
    });
}
void Sandbox::Place() {
    // Play counts the things after each finished step, so a higher number means that this press
    // has placed one. The step keeps this, so the object must stay where it is once the steps are
    // queued.
    Press([this] { return Things() > things; });
}

// Puts a room down where the hero stands, then opens its settings with the staff, picks its type,
// taps its doors and confirms.
void Sandbox::BuildRoom(Vec2 place, emSBRoom kind, const std::vector<std::string>& doors) {
    const std::string panel = "setting_panel_room/panel/general_panel/";
    Tap("panel/button_bar_top/room_button");
    WalkTo(place);
    Place();
    Tap("panel/button_bar_top/staff_button");
    // Once this window is open, Screen passes control to Play, which is how the remaining steps
    // get their turn.
    Press([] { return bool(FindOfType<UIWindowSettingSBRoom>()); });
    Tap(panel + "content/item_room_type/value/dropdown");
    // The options are found by the number of the kind: a kind of value 3 would look for
    // ".../content/3".
    const std::string option = "/Canvas/list/panel/scroll/view/content/" + std::to_string(int(kind));
    steps.push_back([option](CodePlayer& player, const Ref<RGController>&) { return player.TapNamed(option.c_str()); });
    for (const std::string& door : doors) Tap(panel + "content/item_door_dir/value/" + door);
    Tap(panel + "btn_confirm");
}

void Sandbox::Play(CodePlayer& player, const Ref<RGController>& hero) {
    if (!BattleData::data().IsSandboxEditing()) return TryItOut(player, hero);
    // The end of the list is checked before steps[next] is read; after the last step nothing more
    // is done here.
    if (Time::Frame() < rested || next == steps.size() || !steps[next](player, hero)) return;
    ++next;
    rested = Time::Frame() + 10;  // until a tap has been answered
    // Counted between two steps, as the starting value for Place.
    things = Things();
    // Steps leave the stick or the attack button held, and the next one must not inherit them.
    player.hands.LetGo();
}

void Sandbox::TryItOut(CodePlayer& player, const Ref<RGController>& hero) {
    const std::vector<Ref<RGRoomX>>& rooms = MapManagerSandbox::Instance()->all_room;
    if (rooms.empty()) return;  // the editor's scene, in its last moments
    // The first room in the list is taken for the one with the fight.
    const Ref<RGRoomX> battle = rooms.front();
    if (Time::Frame() % 30 == 0) player.ways.Look();
    if (battle->process == RoomState::not_entered) return void(player.GoTo(hero, battle_room, 2));
    if (battle->FightIsOn()) return player.fighter.Fight(hero);
    // The exchange lets this be told once, though the lines are reached again on the way to the
    // gate.
    if (!std::exchange(played, true)) player.Tell("cleared");
    player.Use(hero, FindOfType<RGTransferGate>()->object());
}

const bool known = PlayedMode::Add<Sandbox>("sandbox");

}  // namespace
