/*
 * Checks what becomes of a run when it ends: what it pays, how the hero room grows, what goes into
 * the statistics, and that none of this is lost or doubled when the game is killed on the way. A
 * test calls Begin, sets up a run with Run, may change it further, and calls Open for the
 * statement. There a first tap counts and pays, and a second leaves for the hero room. Restart
 * carries nothing over but the saved files.
 */
#include "game/screens/run/statement.h"
#include "game/bosses/kinds/eclipse_moons.h"

#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/item_info.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/modes/defence_mode_data.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/run/statement_owed.h"
#include "game/windows/achievement_tips.h"
#include "game/workshop/certificate.h"
#include "game/workshop/gain_windows.h"
#include "screen.h"

class AtTheStatement : public AtTheScreen {
protected:
    // Tests call this themselves, several times where they try several cases. An earlier game is
    // stopped and its files deleted, then what is left in memory is dropped, so no case inherits
    // gems or records from the one before.
    void Begin(Vec2 shape = {1280, 720}, const std::string& scene = "Title") {
        if (began) TearDown();
        began = true;
        Forget();
        Start(scene, shape);
    }
    // Makes a run that has come to the given level and saves it. The reference is to the live
    // data: what a test changes through it is saved because Open saves again.
    BattleData& Run(int level, int coins = 0, int kills = 0) {
        const Ref<RGGameProcess> process = RGGameProcess::Inst();
        process->ReSetInfo(true);
        process->this_index = level;
        process->coin_value = coins, process->kill_count = kills;
        BattleData& run = BattleData::data();
        run.isNewGame = false;
        run.levelIndex = level - 1;
        BattleData::Save();
        PlayerSaveData::has_save_date = true;
        return run;
    }
    void Open() {
        BattleData::Save();
        Scene::Load("Statements");
        Application::Run(1.1);  // it may come in mid-fight, and takes its time
        screen = FindOfType<UIStatement>();
        ASSERT_TRUE(screen);
    }
    void CloseWindows() {
        // Escape also taps the statement when no window is open, so it is pressed only while there
        // is one. The limit of 8 keeps a window that won't close from hanging the test.
        for (int i = 0; i < 8 && RGUIWindow::AnyOpen(); ++i) Press("escape");
        Application::Run(.7);
    }
    // Only what lies on the disk counts.
    static void Forget() {
        StatisticData::ResetData(), ItemData::ResetData(), BattleData::ResetData();
        Preferences::Reload();
    }
    // The game is killed, and started again.
    void Restart() {
        const std::string kept = Application::Given().files + "-kept", files = Application::Given().files;
        Preferences::Save();
        // Copied while the game still runs; the copy takes the folder's place after Stop. Whatever
        // the game writes on its way out is thrown away, as a killed game wouldn't have written
        // it.
        std::filesystem::copy(files, kept, std::filesystem::copy_options::recursive);
        Application::Stop();
        // The old folder has to go first, since a rename can't replace one that still has files in
        // it.
        std::filesystem::remove_all(files);
        std::filesystem::rename(kept, files);
        Forget();
        Start("Title");
    }
    // Inside this fixture the plain name Text means this method, so the component has to be called
    // engine::Text.
    std::string Text(const char* path) const { return screen->Find(path)->Get<engine::Text>()->text; }
    static int Gems() { return RGSaveManager::Inst()->GetGem(); }
    static int Count(const char* event) { return StatisticData::data().GetEventCount(event); }

    Ref<UIStatement> screen;
    bool began = false;
};

// --- What a run is worth ---

TEST_F(AtTheStatement, EnoughKillsOfItsKinUnlockACreatureToRide) {
    Begin();
    // The statistics last over all four rounds, so the kills of e_spider03 must not help mspider,
    // which still has to be locked when its turn comes.
    const std::pair<const char*, const char*> kin[] = {
        {"e_boar02", "mboar2"}, {"e_spider03", "mcristal"}, {"e_spider01", "mspider"}, {"e_worm01", "mvaken"}};
    for (const auto& [foe, creature] : kin) {
        const auto unlocked = [&] { return ResourcesUtil::Load<RGMountController>(creature)->unlocked(); };
        EXPECT_FALSE(unlocked()) << creature;
        Run(3);
        RGGameProcess::Inst()->StatisticObtainObject(foe, 40);
        RGGameProcess::Inst()->AddPickableAndStatistic();
        Open();
        Press("return");
        EXPECT_TRUE(unlocked()) << creature;
    }
}

TEST_F(AtTheStatement, CountsGems) {
    Begin();
    // The first two rows differ only in the talent, which adds a quarter there: 528 x 1.25 = 660.
    // Level 0 and the endless mode pay nothing.
    const struct {
        emGameMode mode;
        int level, coins, kills, waves;
        bool talent;
        int gems;
    } runs[] = {
        {emGameMode::Normal, 10, 121, 37, 0, false, 528}, {emGameMode::Normal, 10, 121, 37, 0, true, 660},
        {emGameMode::Normal, 0, 121, 37, 0, false, 0},    {emGameMode::Defence, 1, 55, 13, 20, false, 207},
        {emGameMode::Defence, 1, 55, 13, 20, true, 208},  {emGameMode::Endless, 3, 500, 50, 0, false, 0},
    };
    for (const auto& each : runs) {
        const int before = Gems();
        BattleData& run = Run(each.level, each.coins, each.kills);
        run.gameMode = each.mode;
        if (each.talent) run.buffs = {emBuff::ExpertGem};
        if (each.waves) run.defenceMode = std::make_shared<DefenceModeData>(), run.defenceMode->waveIndex = each.waves;
        // At 10 the room can't grow any further, as RaisesTheRoom shows, so it brings no gains in
        // the middle of the count.
        PlayerSaveData::room_level = 10;
        Open();
        EXPECT_EQ(Gems(), before) << "nothing before the tap";
        Press("return");
        // The purse is paid in full at the tap. Only the figures on the screen take their time,
        // which is what the wait below is for.
        EXPECT_EQ(Gems(), before + each.gems);
        // A step of .4 seconds for each level and each three waves, and two to spare. Level 10
        // makes 12 steps or 4.8 seconds; level 1 with 20 waves makes 1 + 6 + 2 = 9 steps or 3.6
        // seconds.
        Application::Run(.4f * float(each.level + each.waves / 3 + 2));
        EXPECT_EQ(Text("gem/Text"), "+" + std::to_string(each.gems));
        EXPECT_EQ(Text("text_gems/Text"), std::to_string(Gems()));
    }
}

TEST_F(AtTheStatement, EveryFindShowsItsPictureAndItsSign) {
    Begin();
    std::vector<PickableInfo>& found = Run(3).gotPickables;
    const ItemInfo& all = ItemInfo::info();
    for (const auto& [kind, rows] : {std::pair(emItemType::Material, &all.materials), std::pair(emItemType::Seed, &all.seeds),
                                     std::pair(emItemType::BluePrint, &all.blueprints)})
        for (const ItemInfoRow& row : *rows) found.emplace_back(kind, row.name, 1);
    Open();
    Press("return");
    Application::Run(.25 * double(found.size()));
    const Ref<Object> list = screen->Find("info/detial/scrollview/viewport/pickables");
    // The list begins with 3 patterns, so the find at index i is the child at i + 3.
    constexpr int patterns = 3;
    ASSERT_EQ(list->ChildCount(), int(found.size()) + patterns);
    for (std::size_t i = 0; i < found.size(); ++i)
        for (const Ref<Image>& part : list->Child(int(i) + patterns)->Child(0)->GetAllInChildren<Image>())
            EXPECT_TRUE(part->sprite) << found[i].name << ": a white square";
}

TEST_F(AtTheStatement, LetsWhoeverDragsTheFindsSeeTheFirstAgain) {
    Begin();
    Run(3).gotPickables.assign(30, {emItemType::Material, "material_iron", 1});
    Open();
    Press("return");
    Application::Run(9);
    const Ref<ScrollView> finds = screen->Find("info/detial/scrollview")->Get<ScrollView>();
    const Vec2 middle = finds->Get<Place>()->ScreenArea().Centre();
    EXPECT_GT(finds->Position().x, .9f);
    // The finger goes 19 x 15 = 285 pixels to the right, a step a frame. The list had scrolled to
    // its end by itself and must not be pulled back there once somebody drags it.
    for (int step = 0; step < 20; ++step) {
        Input::PutFinger(1, middle + Vec2{float(step) * 15, 0}, true);
        Application::Step();
    }
    Input::PutFinger(1, middle, false);
    EXPECT_LT(finds->Position().x, .9f);
}

// Whenever the game is killed, a run is written down once and paid once.
TEST_F(AtTheStatement, IsPaidAndRecordedOnce) {
    enum Moment { fallen, on_the_way, opened, counted, left };
    // The moments stand in the order of time, which the comparisons below rely on. Up to
    // on_the_way the run is only remembered, so the next start leads to the statement, where a tap
    // pays. From opened on it is already written down: the next start goes to the title, and what
    // was still owed is paid without a tap.
    for (const Moment killed : {fallen, on_the_way, opened, counted, left}) {
        Begin();
        Run(6, 100, 20);
        RGGameProcess::Inst()->finds.got_pickable = {{emItemType::Material, "material_iron", 3}};
        if (killed <= on_the_way) {
            PlayerSaveData::has_save_date = false;
            EndedRun::Remember();
        }
        if (killed == on_the_way) RGGameProcess::Inst()->StateMents();
        if (killed >= opened) RGGameProcess::Inst()->AddPickableAndStatistic(), Open();
        if (killed >= counted) Press("return");
        if (killed == left) CloseWindows(), Press("return"), CloseWindows(), Application::Run(1);
        Restart();
        Application::Run(1);
        if (killed <= on_the_way) {
            ASSERT_EQ(Scene::Name(), "Statements") << "it leads to the statement";
            ASSERT_EQ(BattleData::data().gotPickables.size(), 1u) << "which shows what the last level brought";
            Press("return");
        } else
            EXPECT_EQ(Scene::Name(), "Title");
        // The second pass comes after one more restart. The same 310 gems, 3 iron and 1 run show
        // that nothing was paid or counted again.
        for (int again = 0; again < 2; ++again) {
            EXPECT_EQ(Gems(), 310) << killed;
            EXPECT_EQ(Count("game_total"), 1) << killed;
            EXPECT_EQ(ItemData::data().GetMaterialCount("material_iron"), 3) << killed;
            EXPECT_FALSE(PlayerSaveData::has_save_date);
            Restart();
            Application::Run(1);
            EXPECT_EQ(Scene::Name(), "Title");
            EXPECT_EQ(PlayerSaveData::room_level, 2) << killed;
        }
    }
}

TEST_F(AtTheStatement, ReadsHowAnEarlierVersionHadNotedARun) {
    for (const bool only_left : {false, true}) {
        Begin();
        Run(6, 100, 20);
        PlayerSaveData::has_save_date = false;
        // Notes the run by hand instead of through EndedRun. With only_left it was merely left, so
        // it can go on and brings nothing yet. Without it the run is over: its 3 iron reach the
        // items, and the 2 of paid_engineer turn up in the count asked for below.
        Preferences::SetText("ended_run", R"({"level": 6, "coins": 100, "kills": 20, "time": 60, "ended_by": "", "paid_engineer": 2,
            "found": [{"itemType": "Material", "name": "material_iron", "count": 3}], "only_left": )" +
                                              std::string(only_left ? "true}" : "false}"));
        Restart();
        Application::Run(2);
        EXPECT_EQ(Scene::Name(), only_left ? "Title" : "Statements");
        EXPECT_EQ(PlayerSaveData::has_save_date, only_left);
        EXPECT_EQ(ItemData::data().GetMaterialCount("material_iron"), only_left ? 0 : 3);
        EXPECT_EQ(Count(RGGameConst::STATIC_DATA_BOSSRUSH), only_left ? 0 : 2);
        // The statement has no such button, so a missing one counts as not shown.
        const Ref<Object> goes_on = FindObject("/Canvas/title_scene/button_bar/btn_continue");
        EXPECT_EQ(goes_on && goes_on->ActiveSelf(), only_left);
    }
}

// Through a portal the last level is saved: quitting before the statement comes leaves the run where it can go on.
TEST_F(AtTheStatement, AWinOutlivesTheWayToIt) {
    Begin();
    // Run sets levelIndex one below the level, here to 15; 16 says that the last level is behind
    // the hero.
    Run(16).levelIndex = 16;
    BattleData::Save();
    Restart();
    EXPECT_EQ(Scene::Name(), "Title");
    Press("return"), Press("e");
    Application::Run(1);
    EXPECT_EQ(Scene::Name(), "Statements");
    EXPECT_EQ(Count("pass"), 1);
    Restart();
    EXPECT_FALSE(PlayerSaveData::has_save_date);
    EXPECT_EQ(Count("pass"), 1);
    // Nobody tapped the statement before the restart, so these gems were paid without it.
    EXPECT_EQ(Gems(), 750);
}

TEST_F(AtTheStatement, TellsWhoEndedIt) {
    Begin({1280, 720}, "Scene_Game");
    Application::Run(1);
    const Ref<RGController> hero = RGGameSceneManager::Inst()->controller;
    ASSERT_TRUE(hero);
    RGGameProcess::Inst()->this_index = 3;
    const Ref<Object> moth = Clone(Content::FindTemplate("enemy_moth"));
    hero->Dead(moth);
    EXPECT_EQ(EndedRun::Last()->ended_by, "enemy_moth");
    hero->Reborn();
    EXPECT_FALSE(EndedRun::Last()) << "the run goes on";
    const Ref<Object> eclipse = Clone(Content::FindTemplate("boss_eclipse")), moon = Clone(Content::FindTemplate("eclipse_moon"));
    // Binds the moon to the eclipse, so that a fall by the moon can be put down to the boss and
    // not to the moon's own name.
    moon->Get<BossAI06Child>()->SetParentPoint(eclipse, eclipse->Get<RGEController>());
    hero->Dead(moon);
    EXPECT_EQ(EndedRun::Last()->ended_by, "boss_eclipse") << "its moons fight for it";
    hero->Reborn();
    hero->Dead(moth);
    RGGameProcess::Inst()->GameFail();
    Application::Run(1);
    // This statement came through GameFail and not through Open, so screen has to be set here
    // before Text can use it.
    screen = FindOfType<UIStatement>();
    ASSERT_TRUE(screen);
    EXPECT_NE(Text("mask_up/story").find("Lamp moth"), std::string::npos) << Text("mask_up/story");
    EXPECT_NE(Text("mask_up/story").find("1-3"), std::string::npos);
}

// --- What the hero room gains ---

TEST_F(AtTheStatement, RaisesTheRoom) {
    // The patient wait for the rows and close what comes up; the others tap again at once. From
    // room 0 both reach 2, but from 2 a run to level 5 leads to 4 only with patience. Level 4
    // gives a room of 3 nothing new, and 10 is never passed.
    const struct {
        int room, level;
        bool patient;
        int after;
    } cases[] = {{0, 5, true, 2},   {0, 5, false, 2}, {2, 5, true, 4},   {2, 5, false, 2},
                 {9, 16, true, 10}, {3, 4, true, 3},  {10, 16, true, 10}};
    for (const auto& each : cases) {
        Begin();
        Run(each.level);
        PlayerSaveData::room_level = each.room;
        Open();
        CloseWindows();  // the certificate
        Press("return");
        if (each.patient)
            for (int i = 0; i < each.level; ++i) Application::Run(.35), CloseWindows();
        screen->OnBtnClick();
        EXPECT_EQ(PlayerSaveData::room_level, each.after) << each.room << " " << each.level << each.patient;
        CloseWindows();
        Application::Run(1);
        EXPECT_EQ(Scene::Name(), "HeroRoom");
    }
}

TEST_F(AtTheStatement, ShowsGainsInTheOrderInWhichTheyWereEarned) {
    Begin();
    Run(5);
    Open();
    Press("return");
    screen->OnBtnClick();
    // A later sibling lies on top, so walking down from the last child gives the windows in the
    // order in which the player closes them.
    std::vector<std::string> from_the_top;
    for (int i = screen->object()->ChildCount() - 1; i >= 0; --i)
        if (const Ref<Object> child = screen->object()->Child(i); child->Get<UIWinodwShowObject>())
            from_the_top.push_back(child->Find("Text")->Get<engine::Text>()->text);
    const auto name = [](const char* term) { return ScriptLocalization::Get(term); };
    EXPECT_EQ(from_the_top, (std::vector{name("room/cellar"), name("room/museum"), name("room/garden")}));
}

// --- What is written down ---

TEST_F(AtTheStatement, ACountOfLostRunsLasts) {
    Begin();
    BattleData& run = Run(9, 10, 10);
    run.SetBadass(true);
    run.factors = {emBattleFactor::HardShield};
    PlayerSaveData::show_post_man = -1, PlayerSaveData::last_day_index = -1;
    Open();
    EXPECT_EQ(PlayerSaveData::total_indexes, 34);
    EXPECT_EQ(PlayerSaveData::show_post_man, 0);
    EXPECT_EQ(PlayerSaveData::last_day_index, -9);
    // What follows is read back from the saved files. A lost run counts among the games played and
    // keeps its furthest level, but has no place in the history of wins.
    Restart();
    EXPECT_EQ(Count("game_normal_total"), 1);
    EXPECT_EQ(StatisticData::data().maxLevelIndex(), 34);
    EXPECT_TRUE(StatisticData::data().pass_history_list().empty());
}

TEST_F(AtTheStatement, NoPressClosesItsCertificateInTheFirstSecond) {
    Begin();
    Run(16);
    BattleData::Save();
    // Loaded without Open, whose wait of 1.1 seconds would skip the very second this is about.
    Scene::Load("Statements");
    for (const char* key : {"escape", "return"}) Press(key);
    EXPECT_TRUE(FindOfType<UIWindowCertificate>()->awake) << "the press was meant for the way there";
    Application::Run(.5);
    Press("escape");
    EXPECT_FALSE(RGUIWindow::AnyOpen());
}

TEST_F(AtTheStatement, WinsAreRemembered) {
    Begin();
    const auto note = [](const char* key) { return StatisticData::data().GetPassInfoStr(key); };
    const auto rush = [&](float seconds, bool hard) {
        Run(13).gameMode = emGameMode::BossRush;
        BattleData::data().SetBadass(hard);
        PlayerSaveData::game_time = seconds;
        Open();
        EXPECT_TRUE(FindOfType<UIWindowCertificate>()->awake);
        Press("escape");
        EXPECT_FALSE(RGUIWindow::AnyOpen());
        EXPECT_EQ(Scene::Name(), "Statements") << "the key was for the certificate";
    };
    // The best is kept apart from the latest. The easy 900 seconds replace neither the time of 800
    // nor level 2, and only set the current level to 1; the 700 seconds after that are a new best
    // time.
    rush(800, true), rush(900, false);
    EXPECT_EQ(note("pass_bossrush_fast_time"), "800");
    EXPECT_EQ(note("pass_bossrush_level"), "2");
    EXPECT_EQ(note("pass_bossrush_cur_level"), "1");
    rush(700, false);
    EXPECT_EQ(note("pass_bossrush_fast_time"), "700");

    Run(16).weapons = {{"", {}, 0}};
    PlayerSaveData::magic_stone_index = 2;
    BattleData::data().SetBadass(true);
    Open();
    EXPECT_EQ(PlayerSaveData::GetInt("complete_game_level_2"), 2);
    EXPECT_EQ(StatisticData::data().GetPassTime("weapon_null"), 1);
    EXPECT_EQ(StatisticData::data().pass_history_list().back().magic_stone_idx, 2);
    EXPECT_EQ(StatisticData::data().pass_history_list().size(), 3u);
}

TEST_F(AtTheStatement, AnAchievementLeavesTheHeadingAndTheButtonFree) {
    for (const Vec2 shape : {Vec2(1280, 720), Vec2(960, 720)}) {
        Begin(shape);
        Run(16).levelIndex = 16;
        Open();
        Application::Run(1);
        const Ref<UIWindowAchievementTips> tip = FindOfType<UIWindowAchievementTips>();
        ASSERT_TRUE(tip && tip->awake);
        const Rect ribbon = tip->Get<Place>()->ScreenArea();
        EXPECT_GE(ribbon.y, 0);
        // The ribbon may lie neither on the heading and the story nor on the button and the gems,
        // on the wide screen as on the narrow one.
        for (const char* part : {"mask_up/banner", "mask_up/story", "mask_down/btn_ok", "text_gems"})
            EXPECT_FALSE(ribbon.Overlaps(screen->Find(part)->Get<Place>()->ScreenArea())) << part;
    }
}

// --- By any hand, on any screen ---

TEST_F(AtTheStatement, ByTouchKeysOrPadAlone) {
    for (const Vec2 shape : {Vec2(1280, 720), Vec2(1600, 720), Vec2(960, 720)}) {
        // The ways look up screen only when they are called, since Open sets a new one for each
        // game.
        const std::function<void()> ways[] = {[&] { Tap(screen->Find("mask_down/btn_ok")); }, [&] { Press("return"); },
                                              [&] { Press("escape"); }, [&] { Pad("Submit"); },
                                              [&, mouse = false]() mutable {  // and then Enter
                                                  // The flag lasts from one tap to the next within a
                                                  // game: it turns true first, so a finger counts the
                                                  // gems and then Enter leaves.
                                                  mouse = !mouse;
                                                  mouse ? Tap(screen->Find("mask_down/btn_ok")) : Press("return");
                                              }};
        for (const auto& tap : ways) {
            Begin(shape);
            Run(3, 10, 10);
            Open();
            ExpectTextsToFit(screen->object());
            tap();
            EXPECT_EQ(Gems(), 110);
            EXPECT_EQ(Scene::Name(), "Statements") << "one press is one tap";
            Application::Run(1);
            ExpectTextsToFit(screen->object());
            tap();
            Application::Run(1);
            EXPECT_EQ(Scene::Name(), "HeroRoom");
        }
    }
}
