/*
 * Drives the developer window the way a tester would, by filling fields and tapping buttons, and
 * then checks the game state behind it. Most tests begin with Restart, which writes the stores in
 * memory to their files, drops them, turns debug on and opens the window with f1. What is checked
 * after a second Restart has therefore been through the files. The tests cover unlocking and
 * wiping, wrong entries, the login server switch and the jump into each game mode.
 */
#include "game/account/login_api.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/debug/character_debug.h"
#include "game/debug/debug_form.h"
#include "game/dungeon/map_manager.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/buff_bar.h"
#include "game/modes/defence_mode_data.h"
#include "game/run/game_process.h"
#include "tester.h"

namespace {

class Developer : public AsATester {
protected:
    // Whatever lives in memory goes to the files, as it would some time or other, and is read again.
    void Restart(const std::string& scene) {
        // On the first call of a test there may be no save manager yet, and then there is nothing
        // to write. Saving has to come before the resets below, which discard what is in memory.
        if (RGSaveManager::Exists()) {
            RGSaveManager::Inst()->Save();
            ItemData::Save();
            StatisticData::Save();
        }
        ItemData::ResetData();
        StatisticData::ResetData();
        debug = true;
        Start(scene);
        Application::Run(1);
        Press("f1");
    }
    // Taps a button and, if it asks for confirmation, confirms. Buttons that act at once work
    // through it too.
    void Do(const std::string& button) {
        Tap(FindObject(button));
        if (const Ref<Object> yes = FindObject("btn_confirm")) Tap(yes);
    }
    static std::string Message() { return FindOfType<DebugForm>()->message->text; }
};

// Does not call Restart, so debug is not switched on here and f1 must find no window to open.
TEST_F(Developer, APlayersBuildHasNoWindow) {
    Start("Title");
    Press("f1");
    EXPECT_FALSE(FindOfType<DebugForm>(true));
}

TEST_F(Developer, UnlockingAndWipingOutlastARestart) {
    Restart("Title");
    // A copy of the heroes as shipped, taken before anything is unlocked, to measure the wipe
    // against later.
    const std::vector<RGCharacterInfo> shipped = RGSaveManager::ShippedHeroes();
    Tap(FindObject("UnlockAllHeroPet"));
    // Backing out of the confirmation must leave the heroes as they were.
    Tap(FindObject("btn_cancel"));
    EXPECT_FALSE(RGSaveManager::Inst()->UnlockAllHero());

    for (const char* button : {"UnlockAllHeroPet", "UnlockAllSkin", "HeroMaxLevel", "GetGem", "GetAllMaterials", "GetAllWeapon"})
        Do(button);
    Restart("Title");
    const Ref<RGSaveManager> rich = RGSaveManager::Inst();
    for (int hero = 0; hero < hero_count; ++hero) {
        const RGCharacterInfo& info = rich->char_list[hero];
        EXPECT_TRUE(info.unlock && info.level == 7) << hero;
        // A skin is owned exactly when it has a picture. Unlocking all must not hand out skins
        // that cannot be shown.
        for (int skin = 0; skin < int(info.skin_list.size()); ++skin)
            EXPECT_EQ(info.skin_list[skin] == 1, bool(rich->GetHeroUISprite(hero, skin))) << hero << " " << skin;
    }
    for (const RGPetInfo& pet : rich->pet_list) EXPECT_TRUE(pet.unlock);
    EXPECT_GE(rich->GetGem(), 100000);
    EXPECT_GE(TestPathConf::local_item_data()->GetMaterialCount(ItemData::WoodName), 100);
    EXPECT_EQ(StatisticData::data().GetObtainTime("weapon_012"), 1);

    Do("InitData");
    // Restart saves what is in memory first, so a wipe that cleared only the files would be undone
    // here and show up in the checks below.
    Restart("Title");
    const Ref<RGSaveManager> fresh = RGSaveManager::Inst();
    for (int hero = 0; hero < hero_count; ++hero) {
        const RGCharacterInfo& info = fresh->char_list[hero];
        EXPECT_TRUE(info.unlock == shipped[hero].unlock && info.level == 0) << hero;
        EXPECT_EQ(std::ranges::count(info.skin_list, 1), std::ranges::count(shipped[hero].skin_list, 1)) << hero;
    }
    EXPECT_EQ(fresh->GetGem(), 0);
    // The amount is compared with that of a newly made ItemData and not with zero, as new players
    // may start with some wood.
    EXPECT_EQ(ItemData::data().GetMaterialCount(ItemData::WoodName), ItemData().GetMaterialCount(ItemData::WoodName));
    EXPECT_EQ(StatisticData::data().GetObtainTime("weapon_012"), 0);
}

TEST_F(Developer, AWrongEntryChangesNothing) {
    Restart("Scene_Game");
    const Ref<RGController> hero = CharacterDebug::Hero();
    Fill("gemCount", "many");
    // The button can still be tapped, but text that is no number must leave the gems alone and be
    // quoted in the message.
    Do("GetGem");
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), 0);
    EXPECT_EQ(Message(), "\"many\" is not a number.");

    Fill("weapon", "weapon_of_dreams");
    // The name is checked as soon as it is filled in, before any button is pressed, and the button
    // stays locked until the field holds a real template.
    EXPECT_EQ(Message(), "There is no template \"weapon_of_dreams\".");
    EXPECT_FALSE(FindObject("GetWeapon")->Get<Button>()->interactable);
    Fill("weapon", "weapon_012");
    Do("GetWeapon");
    EXPECT_TRUE(hero->HoldingWeapon("weapon_012"));
    Fill("hp", "42");
    Do("SetHp");
    EXPECT_EQ(hero->role_attribute->hp, 42);
}

TEST_F(Developer, ItSwitchesBetweenTheLoginServers) {
    Restart("Title");
    const auto local = [] { return LoginApi::Inst()->GetNetState() == LoginApi::NetState::LocalNet; };
    const Ref<Text> words = FindObject("CloudSaveChanger")->GetInChildren<Text>();
    // Two presses go to the other server and back. The label has to change with each one, so it
    // never shows the state before the press.
    for (int press = 0; press < 2; ++press) {
        const bool before = local();
        const std::string shown = words->text;
        Do("CloudSaveChanger");
        EXPECT_NE(local(), before);
        EXPECT_NE(words->text, shown);
    }
}

TEST_F(Developer, ItJumpsToALevelOfEachMode) {
    const struct {
        emGameMode mode;
        int level;
        const char* map;
    } cases[] = {{emGameMode::Normal, 8, "MapManagerLevel"},    {emGameMode::BossRush, 6, "MapManagerBR"},
                 {emGameMode::Defence, 4, "MapManagerDefence"}, {emGameMode::Endless, 1, "MapManagerEndless"},
                 {emGameMode::Soccer, 1, "MapManagerSoccer"},   {emGameMode::RacingCar, 1, "MapManagerRace"},
                 {emGameMode::Sandbox, 1, "MapManagerSandbox"}};
    for (const auto& [mode, level, map] : cases) {
        SCOPED_TRACE(NameOf(mode));
        Restart("Scene_Game");
        // Errors are counted from here, so only those logged during this jump can fail the case.
        const int errors = ErrorsLogged();
        const Ref<MapManager> first = MapManager::Instance();
        // A map name left over from a race must not carry into the Normal run, which is still
        // expected to build MapManagerLevel.
        BattleData::data().patternMap = mode == emGameMode::Normal ? "map_race" : "";  // as a race leaves it
        // The entry is picked by the value of the mode, so the dropdown has to list the modes in
        // the order of the enum.
        FindObject("gameMode")->GetInChildren<Dropdown>()->Set(int(mode));
        FindObject("branch")->GetInChildren<Dropdown>()->Set(1);
        Fill("levelIndex", std::to_string(level));
        Do("SetLevel");
        Press("f1");
        // Asked again and again while the scene loads, and it also clears the way: it picks a
        // middle talent when a choice is offered and closes the help panel. The old map manager
        // must be gone as well, or the hero of the previous scene would pass for the new one.
        const auto arrived = [&] {
            if (const Ref<UIBuffBar> talents = FindOfType<UIBuffBar>(); talents && talents->can_click)
                Tap(talents->buff_grid->Child(UIBuffBar::slots / 2));
            if (const Ref<Object> help = FindObject("guild_panel/panel/btn_cancel")) Tap(help);
            return !first && CharacterDebug::Hero();
        };
        ASSERT_TRUE(RunUntil(arrived, 30)) << Scene::Name();
        const BattleData& run = BattleData::data();
        EXPECT_EQ(run.gameMode, mode);
        // The defence goes on with the wave after the given one.
        EXPECT_EQ(run.IsDefenceMode() ? run.defenceMode->waveIndex - 1 : RGGameProcess::Inst()->this_index, level);
        EXPECT_EQ(MapManager::Instance()->Class().name, map);
        EXPECT_EQ(ErrorsLogged(), errors);
    }
}

}  // namespace
