#include <cstdio>

#include "engine/net/threads.h"
#include "game/account/login_api.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/debug/character_debug.h"
#include "game/dungeon/map_manager_level.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/lobby/room_door.h"
#include "game/modes/boss_rush/tickets.h"
#include "game/modes/mode_gate.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/multiplayer/network_manager.h"
#include "game/objects/item_interface.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/bridge/bridge_window.h"
#include "game/windows/window.h"
#include "game/workshop/offer_windows.h"
#include "player/monkey.h"
#include "player/paperwork.h"
#include "player/player.h"

namespace {

constexpr int longest_stay = 300;    // seconds in one scene; then it looks for the way out, by fingers alone ...
constexpr int longest_search = 600;  // ... and must have found it so much later
constexpr int rich_room = 8;         // the hero room's level in a rich game, at least
constexpr std::int64_t day = 24 * 60 * 60 * 1000;

// Somebody who has played for months. Where little is left to buy, few prices are tried: some own less, and some are short of gems.
void MakeRichGame(Monkey& monkey) {
    std::vector<int> skins;
    for (const RGCharacterInfo& hero : RGSaveManager::Inst()->char_list) skins.push_back(int(hero.skin_list.size()));
    CharacterDebug tool(skins, int(RGSaveManager::Inst()->pet_list.size()));
    if (monkey.OneIn(3))
        tool.UnlockRoom();
    else
        tool.UnlockAllHeroPet();
    RGSaveManager::Inst()->Init();  // they have wiped its version, too
    if (monkey.OneIn(2)) tool.UnlockAllSkin(), tool.HeroMaxLevel(), tool.UnlockHeroSecondSkill();
    PlayerSaveData::room_level = rich_room + monkey.Below(3);
    if (monkey.OneIn(3)) ItemData::data().roomDecorateDic.clear();
    StatisticData::data().SetEventCount("pass", 1, true);
    tool.GetAllWeapon();
    tool.GetAllBlueprints();
    tool.GetAllMaterials(40);
    for (const ItemInfoRow& seed : ItemInfo::info().seeds) ItemData::data().AddSeed(seed.name, 2);
    RGSaveManager::Inst()->AddGem((monkey.OneIn(3) ? 700 : 100000) - RGSaveManager::Inst()->GetGem());
    ItemData::Save();
    PlayerSaveData::Save();
}

// It stands in the scene, and goes with it: also where one of the same name follows.
class MonkeyPerch : public Behaviour {
public:
    std::function<void()> on_quit;
    void WhenQuit() override { on_quit(); }
};

// Random hands alone would never leave the first room: between their fits come errands, spells of the scripted player, and calm spells
// in which it tries what it knows least.
// --until counts minutes. It ends with 1 after a logged error, a debt, or a screen without a way out.
class MonkeyBusiness : public PlayedMode {
public:
    MonkeyBusiness() { HeldAnswers::Begin(); }
    ~MonkeyBusiness() override { OffLog(listener); }
    bool UsesSavedGames() const override { return true; }  // without a screen there are none but those that --files names
    bool Aimless() const override { return true; }
    int Reached() const override { return 0; }
    bool Screen(CodePlayer& player) override;
    void Enter(CodePlayer& player, const Ref<RGController>& hero) override { RunErrand(player, hero); }
    void Play(CodePlayer& player, const Ref<RGController>& hero) override;

private:
    enum Mood { wild, on_errand, sane, curious };

    void Begin();
    void Arrive(CodePlayer& player);
    void HearServer();
    bool ByItself() const { return mood == wild || mood == curious; }  // the scripted player's hands rest
    void KeepGoing();
    void ChangeMood(CodePlayer& player);
    void ChooseErrand(const Ref<RGController>& hero);
    void RunErrand(CodePlayer& player, const Ref<RGController>& hero);
    void Spoil();
    bool StayInside();
    std::string Fault() const;
    void Report(CodePlayer& player, const std::string& fault);

    std::optional<Monkey> monkey;
    Mood mood = wild;
    double mood_ends = 0, stay_ends = 0, silence_ends = 0;
    Ref<Object> errand;
    Ref<MonkeyPerch> perch;
    std::map<std::string, int> visits;
    std::set<std::string> errors;
    int listener = 0;
    bool stays = false;  // in this scene: it gets no pause
    bool reported = false;
};

// It begins with nothing: the consent, the story and the tutorial are before it.
class PoorMonkey : public MonkeyBusiness {
public:
    bool Newcomer() const override { return true; }
};

bool MonkeyBusiness::Screen(CodePlayer& player) {
    if (!Application::Headless() || RGNetWorkManager::lanWithoutScreen)
        return player.End(2, "The monkey plays only with --headless, and never with --lan."), true;
    if (!monkey) Begin();
    if (!perch) Arrive(player);
    if (const std::string fault = Fault(); !fault.empty() || Time::Real() >= player.until * 60.) return Report(player, fault), true;

    HearServer();
    monkey->Frame();
    if (!StayInside()) return player.hands.LetGo(), true;
    if (Time::Real() > stay_ends) return player.hands.LetGo(), monkey->TapAbout(), true;
    KeepGoing();
    // What an errand has opened is there to be played with.
    if (!ByItself() && RGUIWindow::AnyOpen() && (mood == on_errand || monkey->OneIn(20))) {
        player.hands.LetGo();
        mood = monkey->OneIn(2) ? wild : curious;
        mood_ends = Time::Real() + 2 + monkey->Below(12);
    }
    if (Time::Real() >= mood_ends) ChangeMood(player);
    if (mood == wild) monkey->Fidget();
    if (mood == curious) monkey->Explore(LoginApi::HasServer() ? "button_cloud_save" : "");
    return ByItself();
}

// Answers take a third of a second or so, and now and then longer than any window waits.
void MonkeyBusiness::HearServer() {
    AwaitWorkAside();
    if (!LoginApi::HasServer() || Time::Real() < silence_ends || !monkey->OneIn(20)) return;
    if (monkey->OneIn(600)) silence_ends = Time::Real() + 20, monkey->Note("hears nothing of the server for a while");
    if (monkey->OneIn(100)) Paperwork::OpenLetter(*monkey);
    HeldAnswers::Deliver();
}

void MonkeyBusiness::Begin() {
    monkey.emplace(std::uint32_t(Application::ClockSeed()));
    listener = OnLog([this](LogKind kind, std::string_view text) {
        if (kind != LogKind::error || !errors.emplace(text).second) return;
        std::printf("%sIn %s: %s\n", monkey->Trail().c_str(), Scene::Name().c_str(), std::string(text).c_str());
        std::fflush(stdout);
    });
}

void MonkeyBusiness::Arrive(CodePlayer& player) {
    perch = Object::Make("monkey")->Add<MonkeyPerch>();
    perch->on_quit = [this, &player] { Report(player, ""); };
    const bool at_title = Scene::Name() == "Title", first_time = !visits.contains("Title");
    if (at_title && first_time && !Newcomer() && PlayerSaveData::room_level < rich_room) MakeRichGame(*monkey);
    stay_ends = Time::Real() + 20 + monkey->Below(at_title ? 1 : longest_stay - 20);
    stays = !monkey->OneIn(4);
    mood = at_title || monkey->OneIn(3) ? wild : sane;
    mood_ends = Time::Real() + monkey->Below(15);
    if (Scene::Name() == "HeroRoom" && monkey->OneIn(5)) mood = curious, mood_ends = Time::Real() + 25;  // of heroes and skins
    // The way to an account is long.
    if (at_title && LoginApi::HasServer() && monkey->OneIn(first_time ? 2 : 12)) mood = curious, mood_ends = stay_ends = Time::Real() + 150;
    if (mood != wild) monkey->LetGo();
    const std::string place = Scene::Name() == "Scene_Game" ? NameOf(BattleData::data().gameMode) : Scene::Name();
    ++visits[place];
    monkey->Note("comes to " + place);
    if (at_title && monkey->OneIn(4)) Time::FixClock(Time::Clock() + day);
}

// Without this it would spend its time on the way to the title, two presses from any pause, or before a hero that it can't pay for.
void MonkeyBusiness::KeepGoing() {
    if (const Ref<UICanvas> hud = UICanvas::GetInstance(); hud && hud->IsWindowPauseAwake())
        if (stays || !ByItself() || hud->ui_window_pause->btn_bar2->Active()) hud->HideWindowPause();
    if (ByItself() || Scene::Name() != "HeroRoom" || Time::Frame() % 150) return;
    if (const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>(); choice && choice->awake)
        if (const Ref<Object> first = choice->Find("choices/c1")) first->Get<Selectable>()->Submit();
}

void MonkeyBusiness::ChangeMood(CodePlayer& player) {
    player.hands.LetGo();
    const bool was_there = errand && CharacterDebug::Hero() && Distance(errand->Position(), CharacterDebug::Hero()->Position()) < 3;
    errand = nullptr;
    if (was_there)
        mood = monkey->OneIn(2) ? wild : curious;
    else if (Scene::Name() == "HeroRoom" && !monkey->OneIn(4))
        mood = on_errand;
    else
        mood = !ByItself() ? Mood(monkey->Below(4)) : monkey->OneIn(2) ? on_errand : sane;
    mood_ends = Time::Real() + 1 + monkey->Below(ByItself() ? 6 : 25);
    if (mood != wild) monkey->LetGo();
    if (mood == sane && monkey->OneIn(4)) Spoil();
}

// What only a long run, or a certain week, would bring.
void MonkeyBusiness::Spoil() {
    const Ref<RGController> hero = CharacterDebug::Hero();
    if (Scene::Name() == "HeroRoom" && hero && hero->awake && !RGUIWindow::AnyOpen() && monkey->OneIn(2))
        return monkey->Note("is shown the limited offer"), void(UIWindowShopLimit::ShowWindow());
    if (Scene::Name() != "Scene_Game" || !BattleData::data().IsNormalMode() || !GameUtil::IsSingleGame()) return;
    if (!hero || !hero->awake || hero->dead || hero->mount || Time::Scale() == 0) return;
    CharacterDebug tool({}, 0);
    if (RGGameProcess::Inst()->this_index == 1 && monkey->OneIn(2)) {
        tool.levelIndex = 2 + monkey->Below(15);
        tool.branch = monkey->OneIn(2) ? emlevelBranch::A : emlevelBranch::B;
        monkey->Note("jumps to level " + std::to_string(tool.levelIndex));
        return tool.SetLevel();
    }
    tool.coin = 300;
    tool.SetCoin();
    tool.weapon = ResourcesUtil::Load(monkey->Any(WeaponInfo::info().weapons).name);
    if (tool.CanGetWeapon()) monkey->Note("is given " + tool.weapon->name), tool.GetWeapon();
}

void MonkeyBusiness::Play(CodePlayer& player, const Ref<RGController>& hero) {
    if (mood == on_errand) return RunErrand(player, hero);
    if (MapManagerLevel::GetInstance())
        player.Dungeon(hero);
    else
        player.fighter.Fight(hero);
}

void MonkeyBusiness::ChooseErrand(const Ref<RGController>& hero) {
    const bool at_home = Scene::Name() == "HeroRoom", goes_out = at_home && monkey->OneIn(12);
    std::vector<Ref<Object>> things;
    for (const Ref<Behaviour>& each : FindAllOfType<Behaviour>()) {
        const Ref<Object> thing = each->object();
        const bool way_out = thing->Get<ModeGate>() || thing->Get<RoomDoorEnter>() || thing->Get<ObjectBossRushManager>();
        const bool usable = dynamic_cast<ItemInterface*>(&*each) && thing->Get<Collider>() && !thing->IsChildOf(hero->object());
        if (goes_out ? way_out : usable && !way_out && (at_home || Distance(thing->Position(), hero->Position()) < 20))
            things.push_back(thing);
    }
    if (things.empty()) return;
    errand = monkey->LeastKnown(things);
    if (const Ref<RoomDoorEnter> portal = FindOfType<RoomDoorEnter>(); portal && goes_out && monkey->OneIn(3)) errand = portal->object();
    if (const Ref<BossrushDoorEnter> granted = FindOfType<BossrushDoorEnter>(); granted && monkey->OneIn(2)) errand = granted->object();
    monkey->Note("goes to " + errand->Path());
    // The house is wide, and walking finds few faults.
    if (!at_home || errand->Get<RoomDoorEnter>() || monkey->OneIn(6)) return;
    const Ref<Collider> area = errand->Get<Collider>();
    const bool lies_apart = area && Distance(area->Centre(), errand->Position()) > 4;  // as the forge's does
    const Vec2 before = lies_apart ? area->Centre() : errand->Position() - Vec2{0, 2};
    if (lies_apart || Ways::Free(before)) hero->SetPosition(before);
}

void MonkeyBusiness::RunErrand(CodePlayer& player, const Ref<RGController>& hero) {
    if (!errand) player.ways.Look(), ChooseErrand(hero);
    if (!errand || !player.Use(hero, errand))
        mood_ends = 0;
    else if (hero->item_tf == errand)
        mood_ends = std::min(mood_ends, Time::Real() + 1.5);
}

// Nothing may leave this machine or meet another game on it, and the hour isn't over when somebody asks whether to quit.
// False while it is busy saying no.
bool MonkeyBusiness::StayInside() {
    if (Scene::Name() != "Title") return true;
    RGNetWorkManager::Inst()->networkPort = 0;
    FindOfType<UITitle>()->GetInChildren<UIWindowMultiplayer>(true)->Find("tab2/ip_dialog/input")->Get<InputField>()->text = "127.0.0.1";
    bool asked = false;
    for (const Ref<BridgeWindow>& window : FindAllOfType<BridgeWindow>())
        if (window->awake && window->Name() == "bridge_exit") monkey->LetGo(), window->Answer(-1), asked = true;
    return !asked;
}

std::string MonkeyBusiness::Fault() const {
    if (Time::Real() > stay_ends + longest_search) return "No finger finds a way out of " + Scene::Name();
    if (!visits.contains("Title")) return {};  // the saved game has not been read yet
    if (const int gems = RGSaveManager::Inst()->GetGem(); gems < 0) return "It has " + std::to_string(gems) + " gems";
    if (const int coins = RGGameProcess::Inst()->coin_value; coins < 0) return "It has " + std::to_string(coins) + " coins";
    const ItemData& items = ItemData::data();
    if (Time::Frame() % 60 == 0)
        for (const auto* store : {&items.materials, &items.seeds, &items.tokenTickets})
            for (const auto& [name, count] : *store)
                if (count < 0) return "It has " + std::to_string(count) + " " + name;
    return {};
}

void MonkeyBusiness::Report(CodePlayer& player, const std::string& fault) {
    if (std::exchange(reported, true)) return;
    std::printf("Visits:");
    for (const auto& [place, count] : visits) std::printf(" %s %d", place.c_str(), count);
    std::printf("\nWindows:");
    for (const std::string& window : monkey->windows) std::printf(" %s", window.c_str());
    std::printf("\n");
    if (!fault.empty()) return player.End(1, monkey->Trail() + fault + " (--at " + std::to_string(int(Time::Real())) + ").");
    const std::string how = World::Quitting() ? ", and has quit." : ".";
    player.End(ErrorsLogged() > 0, "The monkey has played for " + std::to_string(int(Time::Real())) + " seconds" + how);
}

const bool known = PlayedMode::Add<MonkeyBusiness>("monkey") && PlayedMode::Add<PoorMonkey>("poor-monkey");

}  // namespace

CLASS(MonkeyPerch, Behaviour) {}
