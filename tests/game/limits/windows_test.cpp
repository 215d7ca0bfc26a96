/*
 * Plays through the windows of the play limits as a player would, with taps, keys and simulated
 * seconds, and judges them by their words, the time scale and whether the game quits. A test
 * launches a scene, switches the limits on and calls Be, then lets CheckTime, the running clock or
 * a button bring up a window. An open window holds the time scale at 0, and closing the last one
 * has to give it back. Warnings already given are remembered between calls to Be, so the order of
 * steps within a test matters.
 */
#include "game/account/limits/information_panels.h"
#include "game/account/limits/privacy.h"
#include "game/account/real_name.h"
#include "game/characters/controller.h"
#include "game/cloud/config_documents.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/joystick.h"
#include "game/modes/defence_mode_data.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/run/statement_owed.h"
#include "game/windows/dialog.h"
#include "limits.h"

namespace {

// Steps the game until the splash scene has given way to the title, for at most three minutes of
// real time. A failed ASSERT leaves only this function, so the caller still runs on. The half
// second at the end gives the title time to open its windows.
void AwaitTitle() {
    for (const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(3); Scene::Name() != "Title"; Application::Step())
        ASSERT_LT(std::chrono::steady_clock::now(), end);
    Application::Run(.5);
}

// Three launches share one folder: the first refuses, so the second asks again; the second agrees,
// so the third doesn't.
TEST_F(UnderLimits, NobodyPlaysBeforeTheyAgreeAndNobodyIsAskedTwice) {
    const std::string consent = UIWindowShowPrivacyPolicy::m_name;
    Launch("Scene_Splash");
    AwaitTitle();
    ASSERT_TRUE(OnTop(consent));
    ExpectTextsToFit(OnTop(consent));
    EXPECT_TRUE(Says(OnTop(consent + "/panel/content"), ">Privacy Terms</color>"));
    // Neither a tap nor the pad may reach the title's buttons behind the consent window.
    Tap(FindObject("/Canvas/title_scene/button_bar/btn_new_game"));
    Pad("BtnL");
    EXPECT_TRUE(FindOfType<UITitle>()->awake);
    LimitEverything();
    // Even with every limit on, neither the form nor a warning may open before consent is given.
    UICanvasRoot::Inst()->ShowRealnameWindow(false);
    EXPECT_FALSE(OnTop("window_realname"));
    EXPECT_FALSE(UICanvasRoot::Inst()->ShowAntiAdditionWindow("Rest"));
    Tap(OnTop(consent + "/panel/links/second"));
    EXPECT_TRUE(Says(OnTop(consent)->GetInChildren<UIWindowTips>()->Find("content"), "A server keeps"));
    Tap(OnTop(consent)->GetInChildren<UIWindowTips>()->Find("btn_confirm"));
    Tap(OnTop(consent + "/panel/btn_disagree"));
    EXPECT_TRUE(World::Quitting());

    Launch("Scene_Splash");
    AwaitTitle();
    ASSERT_TRUE(OnTop(consent));
    // The return key counts as agreeing here; the next launch shows that the answer was saved.
    Press("return");
    EXPECT_FALSE(OnTop(consent));
    EXPECT_TRUE(FindOfType<UITitle>()->awake);

    Launch("Scene_Splash");
    AwaitTitle();
    EXPECT_FALSE(OnTop(consent));
    // Consent is tied to this tag, so a new one makes the old agreement void.
    PrivatePrivacyConfig::config()->showTag = "NewTerms";
    EXPECT_FALSE(PrivacyPolicyUtil::HasAgreePrivacyPolicy());
}

// Each refused row has one fault: month 13, day 32, only fifteen digits, a leading 0, the year
// 1799, then names with a space, a Latin letter or an underscore, and an empty name. The last
// letter of a number may be X in either case.
TEST(RealNameForm, TakesOnlyChineseNamesAndNumbersOfEighteenLetters) {
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"王小明", "11010120100307123X", true},  {"王小明", "11010118991231123x", true}, {"王小明", "110101201013071234", false},
        {"王小明", "110101201003321234", false}, {"王小明", "110101100307123", false},   {"王小明", "010101201003071234", false},
        {"王小明", "110101179903071234", false}, {"王 明", "110101201003071234", false}, {"王a", "110101201003071234", false},
        {"王_", "110101201003071234", false},    {"", "110101201003071234", false}};
    for (const auto& [name, number, good] : cases) EXPECT_EQ(UIWindowRealName::IsWellFormed(name, number), good) << name << " " << number;
}

// Launch sets the countdown to 6, and it belongs to the launch, not to the window: whoever goes
// back to the form and returns finds it at 4, not at 6 again.
TEST_F(UnderLimits, AGuestReadsSixSecondsOnceAndThenMeetsTheWarningThatIsDue) {
    Launch("Title");
    LimitEverything();
    Rules().forceQuit = false;
    Be(guest, 3600);
    UICanvasRoot::Inst()->ShowRealnameWindow(false);
    ExpectTextsToFit(OnTop("window_realname"));
    Tap(OnTop("window_realname/panel/btn_confirm"));
    EXPECT_TRUE(Says(OnTop("temp_message"), "No server is set"));
    Tap(OnTop("window_realname/panel/btn_guest"));
    const std::string as_guest = "window_anti_addiction/panel/btn_close";
    EXPECT_EQ(Words(OnTop(as_guest)), "PLAY AS GUEST (6)");
    EXPECT_EQ(Time::Scale(), 0);
    // Too early: the window has to stay, as the register button tapped below is in it.
    Tap(OnTop(as_guest));
    // The countdown moves although the time scale is 0, so it can't depend on scaled time.
    Application::Run(1.6);
    Tap(OnTop("window_anti_addiction/panel/btn_register"));
    EXPECT_EQ(Time::Scale(), 1);

    Tap(OnTop("window_realname/panel/btn_guest"));
    EXPECT_EQ(Words(OnTop(as_guest)), "PLAY AS GUEST (4)");
    Application::Run(4);
    EXPECT_EQ(Words(OnTop(as_guest)), "PLAY AS GUEST");
    Tap(OnTop(as_guest));
    // Closing the guest's notice leads straight to the warning, because 3600 s have used up a
    // guest's hour.
    EXPECT_TRUE(Says(OnTop("window_anti_addiction/panel/desc"), "is over"));
    // A warning takes no answer in its first moments, so the test waits before it taps.
    Application::Run(1);
    Tap(OnTop(as_guest));
    EXPECT_FALSE(OnTop("window_anti_addiction"));
    EXPECT_TRUE(UIWindowAntiAddiction::CheckTime()) << "a guest is told again";
}

// Going from the warning to the form must not let the fight run on in between, so the scale has to
// stay 0 when one window replaces the other.
TEST_F(UnderLimits, NobodyFightsWhileHeTypesHisName) {
    Launch("Scene_Game");
    LimitEverything();
    Be(guest, 3600);
    EXPECT_TRUE(UIWindowAntiAddiction::CheckTime());
    Application::Run(1.1);
    Tap(OnTop("window_anti_addiction/panel/btn_register"));
    ASSERT_TRUE(OnTop("window_realname"));
    EXPECT_EQ(Time::Scale(), 0);
    // As an adult he has no warning due, so nothing new can hold the game once the windows are
    // closed.
    Be(30);
    CloseWindows();
    EXPECT_EQ(Time::Scale(), 1);
}

// Be doesn't forget which warning was given, so the rows build on each other. 3700 s is still the
// limit told at 3601. Night is a new one and ranks highest, so the two-hour limit at 7201 s stays
// silent the next time.
TEST_F(UnderLimits, AMinorIsWarnedOnceOfEachLimitAndNeverOfALowerOne) {
    Launch("Title");
    LimitEverything();
    Rules().forceQuit = false, Rules().halfHour = 1, Rules().zeroHour = 2;
    const std::tuple<int, const char*, bool> day[] = {
        {3601, wednesday, true}, {3700, wednesday, false}, {3700, "2026-03-11 22:00:00", true}, {7201, wednesday, false}};
    for (const auto& [played, now, warns] : day) {
        Be(12, played, now);
        EXPECT_EQ(UIWindowAntiAddiction::CheckTime(), warns) << played << " " << now;
        CloseWindows();
    }
    // Unlike CheckTime, this shows the warning again although it has been given.
    RealNameUtil::RefreshAndCheck();
    EXPECT_TRUE(OnTop("window_anti_addiction"));
}

// The guest's warning must not use up the minor's. At 3600 s a twelve-year-old still has time
// left, so nothing is shown until 5401 s.
TEST_F(UnderLimits, AGuestWhoTurnsOutToBeAMinorIsWarnedLikeAnyOther) {
    Launch("Title");
    LimitEverything();
    Be(guest, 3600);
    EXPECT_TRUE(UIWindowAntiAddiction::CheckTime());
    CloseWindows();
    RealNameUtil::SetBirthdayTicks(Ticks({NetTime::Time().year - 12, 1, 1}));
    EXPECT_FALSE(UIWindowAntiAddiction::CheckTime());
    RealNameUtil::SetThisDayTime(5401);
    EXPECT_TRUE(UIWindowAntiAddiction::CheckTime());
    EXPECT_TRUE(Says(OnTop("window_anti_addiction/panel/desc"), "1.5 hours today"));
}

TEST_F(UnderLimits, WhoeverEarnsNothingMoreReadsWhyAThingStaysWhereItLies) {
    Launch("Scene_Game");
    Application::Run(1);
    LimitEverything();
    Rules().forceQuit = false;
    Be(12, 7200);
    // Laid at the hero's own position, so that the key below is sure to reach it.
    const Ref<Object> wood = Clone(ResourcesUtil::Load("material_wood"), RGGameSceneManager::GetInstance()->controller->Position());
    Application::Run(.3);
    Press("j");
    EXPECT_TRUE(wood);
    EXPECT_TRUE(Says(UICanvas::Inst()->Find("temp_message"), "no more rewards"));

    BattleData::data().defenceMode = std::make_shared<DefenceModeData>();
    BattleData::data().defenceMode->lyingFinds = {{emItemType::Material, "material_wood", 1}};
    // Saved once and loaded twice: the first load, with nothing more to earn, leaves the find out,
    // and the second, with no seconds played, brings it.
    BattleData::Save();
    RGGameProcess::Inst()->LoadSavedGame();
    EXPECT_TRUE(RGGameProcess::Inst()->finds.got_pickable.empty()) << "nor does it come to him when he leaves a defence";
    Be(12);
    RGGameProcess::Inst()->LoadSavedGame();
    EXPECT_EQ(RGGameProcess::Inst()->finds.got_pickable.size(), 1u) << "but on the next day";
}

// 305 s are left at the start. That is 5 min 5 s, which the clock rounds up to 6 min, while the 84
// full minutes played are rounded down to 1 h 24 min.
TEST_F(UnderLimits, TheHudCountsDownWarnsOnceAndTheEndKeepsTheRun) {
    Launch("Scene_Game");
    EXPECT_FALSE(UICanvas::Inst()->Find("state_bar/btn_anti_info")->Active());
    LimitEverything();
    Be(12, 5400 - 305);
    // The scene opened before the limits were on, with the clock hidden, so the HUD has to look at
    // the rules again.
    UICanvas::Inst()->HandleExtra();
    Application::Run(1);
    const Ref<Object> clock = UICanvas::Inst()->Find("state_bar/btn_anti_info");
    EXPECT_EQ(Words(clock), "Left today: 6 min");

    const Ref<RGJoyStick> stick = FindOfType<RGJoyStick>();
    // In free mode the stick goes where a finger lands, so a tap on the clock could have moved it.
    stick->free_mode = true;
    const Vec2 stick_at = stick->bg_recttransform->Position();
    Tap(clock);
    EXPECT_EQ(stick->bg_recttransform->Position(), stick_at);
    const Ref<Object> rows = UICanvas::Inst()->Find("window_anti_info/panel/text_root");
    ASSERT_TRUE(rows);
    EXPECT_EQ(Words(rows->Find("tx_played_time/tx_value")), "1 h 24 min");
    EXPECT_FALSE(rows->Find("tx_income_factor")->Active());
    ExpectTextsToFit(rows);
    // The open panel has stopped the game, but play time runs on and passes the mark of 300 s
    // left, which raises the notice.
    Application::Run(5);
    const Ref<UIWindowDialog> notice = UICanvas::Inst()->GetInChildren<UIWindowDialog>();
    ASSERT_TRUE(notice);
    EXPECT_EQ(notice->content->text, "The game will close in 5 min.");
    Tap(notice->Find("btn_confirm"));
    EXPECT_EQ(Time::Scale(), 0) << "the panel is still open";
    Tap(UICanvas::Inst()->Find("window_anti_info/panel/btn_close"));
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(UICanvas::Inst()->GetInChildren<UIWindowDialog>());

    RGGameProcess::Inst()->this_index = 3;
    // Marks the run as alive, so that closing the game keeps it to be continued. The next test
    // calls Remember instead, for a run that is over.
    EndedRun::GoesOn();
    // More than the 305 s that were left at the start, so the day's time is over whatever has been
    // counted since.
    Count(306);
    Application::Run(1.1);  // it came in mid-fight
    Tap(OnTop("window_anti_addiction/panel/btn_close"));
    EXPECT_TRUE(World::Quitting());
    EXPECT_TRUE(PlayerSaveData::has_save_date && !EndedRun::Last()) << "the next launch offers to continue it";
}

// The counterpart of the test before: the run has already ended when 5399 + 10 s passes the limit,
// so quitting must leave no save to continue.
TEST_F(UnderLimits, TheEndOfTheDayRaisesNobodyWhoHasFallen) {
    Launch("Scene_Game");
    LimitEverything();
    Be(12, 5399);
    RGGameProcess::Inst()->this_index = 3;
    EndedRun::Remember();
    Count(10);
    // A key pressed just as the window appears doesn't close it; after a second the same window
    // takes the tap.
    Press("return");
    EXPECT_FALSE(World::Quitting()) << "that was meant for the fight";
    Application::Run(1);
    Tap(OnTop("window_anti_addiction/panel/btn_close"));
    EXPECT_TRUE(World::Quitting());
    EXPECT_TRUE(!PlayerSaveData::has_save_date && EndedRun::Last()) << "the next launch shows his statement";
}

TEST_F(UnderLimits, TheTitlesPanelShowsOnlyRowsThatHaveSomethingToSay) {
    // Not as a tester, because testers read more in some texts.
    Launch("Title", "common", false);
    const Ref<Object> title = FindObject("/Canvas/title_scene"), rows = title->Find("window_broadcast/panel/text_root");
    Tap(title->Find("button_information"));
    EXPECT_TRUE(Seen(rows));
    EXPECT_EQ(Words(rows->Find("tx_device_id/input")), CloudSaveUtil::mac());
    EXPECT_EQ(Words(rows->Find("tx_realname/tx_value")), "Not registered");
    for (const char* empty : {"tx_uid", "tx_played_time", "tx_phone", "tx_privacy_agreement"})
        EXPECT_FALSE(Seen(rows->Find(empty))) << empty;
    // With the limits off, the row is no way into the form.
    Tap(rows->Find("tx_realname/tx_value"));
    EXPECT_FALSE(OnTop("window_realname"));
    Tap(title->Find("window_broadcast/panel/btn_close"));
    EXPECT_FALSE(Seen(rows));

    LimitEverything();
    Rules().openRealNameChange = true;
    // 3725 s is 1 h 2 min 5 s, and the seconds are dropped.
    Be(12, 3725);
    RealNameUtil::SetPersonName("王小明");
    UiUtil::SwitchLanguage("Chinese");
    Tap(title->Find("button_information"));
    EXPECT_EQ(Words(rows->Find("tx_played_time/tx_value")), "1时2分");
    // The row gives the age group, not the name that was just set.
    EXPECT_EQ(Words(rows->Find("tx_realname/tx_value")), "未成年");
    Tap(rows->Find("tx_realname/tx_value"));
    ASSERT_TRUE(OnTop("window_realname"));
    // He is registered already, so the form opens for a change and promises no gift.
    EXPECT_FALSE(OnTop("window_realname/panel/reward")->Active());
}

// Both launches are compared with the count taken before the age was set. A gift at every launch
// would show as 4000 gems the second time.
TEST_F(UnderLimits, TheGiftForARealNameComesOnce) {
    Launch("Title");
    const int gems = Gems(), tickets = ItemData::data().GetMaterialCount(ItemData::TryTicketName);
    Be(30);
    for (int launch = 0; launch < 2; ++launch) {
        Launch("Title");
        EXPECT_EQ(Gems(), gems + 2000);
        EXPECT_EQ(ItemData::data().GetMaterialCount(ItemData::TryTicketName), tickets + 3);
        EXPECT_EQ(ItemData::data().GetSeedCount("plant_fantastic_flower_seed"), 3);
    }
}

TEST_F(UnderLimits, AChannelsPlayersLogInBeforeTheyPlayAndItTellsTheirAge) {
    Launch("Title", "pellmar");
    CloseWindows();
    const Ref<UITitle> title = FindOfType<UITitle>();
    // Cleared so that only the two clicks below count. Together they may ask for one login, not
    // two.
    calls.clear();
    title->BtnNewGameClick();
    title->BtnMultiplayerClick();
    Application::Run(2.2);
    EXPECT_TRUE(title->awake);
    EXPECT_EQ(Calls("login"), 1);
    CloseWindows();

    Bridge::Deliver("setUid", "ann");
    Bridge::Deliver("onLogin", "{}");
    Application::Run(1);
    EXPECT_EQ(Calls("realNameVerify"), 1) << "the desktop's store knows no age yet";
    EXPECT_TRUE(OnTop(UIWindowGuideRealName::m_name));
    EXPECT_FALSE(RealNameUtil::IsRegistered());

    SetNow(wednesday);
    // An age depends on the current date, so the clock is fixed before the statuses are read.
    NetTime::networkTime = true;
    // The status is a code, not an age: 1 comes out as 55. A word or an unknown number gives -1,
    // the same as for somebody unregistered.
    for (const auto& [status, age] : {std::pair{"many", -1}, {"7", -1}, {"2", 2}, {"1", 55}}) {
        RealNameUtil::OnRealNameData(status, "", "", "", "");
        EXPECT_EQ(RealNameUtil::Age(), age) << status;
    }
    // A second login must not start a second clock, which would count 20 s in these ten.
    Bridge::Deliver("onLogin", "{}");
    Application::Run(10);
    EXPECT_EQ(GameTimeCounter::thisTime, 10) << "one clock";
    EXPECT_TRUE(RealNameUtil::IsChannelLogined());
}

TEST_F(UnderLimits, TheTestersPanelOpensInTheCornerAndSetsNothingFromBadInput) {
    Launch("Title");
    Be(12, 50);
    const Ref<Object> panel = Clone(Content::FindTemplate("DebugCanvas"))->Child(0);
    // The first touch is in the corner but not allowed, the second is allowed but one unit too far
    // right. The third lies at x = 100 and y = 620 and opens the panel.
    for (const auto& [allowed, at, opens] :
         {std::tuple{false, Vec2{50, 670}, false}, {true, {101, 670}, false}, {true, {100, 620}, true}}) {
        Rules().showDWin = allowed;
        for (const bool down : {true, false}) Input::PutFinger(1, at, down), Application::Run(.05);
        EXPECT_EQ(panel->Active(), opens);
    }
    const auto type = [&](const char* field, const char* text) { panel->Find(field)->Get<InputField>()->Set(text); };
    type("in_today", "4000");
    Tap(panel->Find("set_today"));
    EXPECT_EQ(GameTimeCounter::thisDayTime, 4000);
    EXPECT_EQ(Words(panel->Find("today")), "Played (s): 4000");
    const int errors = ErrorsLogged();
    type("hour", "22"), type("minute", "5"), type("second", "x");
    Tap(panel->Find("set_clock"));
    // One unreadable field rejects the whole time, so hour and minute stay as they were too.
    EXPECT_EQ(Words(panel->Find("clock")), "15:0:0");
    EXPECT_EQ(ErrorsLogged(), errors) << "a slip of the finger is no fault of the game";
    type("second", "7");
    Tap(panel->Find("set_clock"));
    EXPECT_EQ(NetTime::Time(), DateTime::Parse("2026-03-11 22:05:07"));
    // Forgets who is playing but not how long, so it brings no new hours.
    Tap(panel->Find("clear_names"));
    EXPECT_FALSE(RealNameUtil::IsRegistered());
    EXPECT_EQ(RealNameUtil::ThisDayTime(), 4000);
}

}  // namespace
