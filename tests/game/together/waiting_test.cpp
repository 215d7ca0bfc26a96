// Somebody has come back into a running level. He has no hero there, and goes along with the others whichever way they take.
#include "game/companions/mercenary_controller.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/dungeon/map_manager_level.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/buff_bar.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/discovery.h"
#include "game/multiplayer/multiplayer_window.h"
#include "game/multiplayer/network_manager.h"
#include "game/objects/magic_stone.h"
#include "game/run/game_util.h"
#include "game/screens/run/statement_owed.h"
#include "game/screens/title/title.h"
#include "in_a_level.h"

namespace {

// --- In a device ---

std::string Label() { return MapManager::Instance()->level; }
// Empty if nobody has hired one or it hasn't arrived yet; callers check that before they ask
// whether it is awake.
Ref<NpcMercenaryController> Badger() {
    for (const Ref<NpcMercenaryController>& each : FindAllOfType<NpcMercenaryController>())
        if (each->Name() == "npc_1") return each;
    return {};
}
// The talents on offer as text, in the order of the bar, such as " 21 25 30". If the bar isn't
// shown the text begins with "hidden", so two devices disagree when only one of them shows it.
std::string Cards() {
    const Ref<UIBuffBar> bar = FindOfType<UIBuffBar>();
    std::string talents = bar->anim->GetBool("show") ? "" : "hidden";
    for (const int talent : bar->buff_index) talents += " " + std::to_string(talent);
    return talents;
}
// Rises with a run that has been paid, so a test reads from it both a missing payment and a double
// one.
int RunsPaid() { return StatisticData::data().GetEventCount("game_total"); }
// Continues his saved run, finds another room in the list, and presses it.
void PressAnothersRoom(int port) {
    // The room is announced by hand, so the test need not wait for a broadcast. OurProtocol() puts
    // this program's own protocol into the text, and the port must be set before the button is
    // pressed.
    const Ref<UITitle> title = FindOfType<UITitle>();
    RGNetWorkManager::Inst()->networkPort = port;
    title->BtnContinueClick();
    MyDiscovery::Inst()->OnValidHost("127.0.0.1", 0, "Den-False-V 2.2.1-" + RoomText::OurProtocol() + "-True-7-0");
    title->GetInChildren<UIBtnRoomList>(true)->OnBtnClick();
}

// --- In the test ---

class Waiting : public InALevel {
protected:
    // The player whose saves these are, the second one if nothing is said.
    Device& ComeBack(int saves_of = 1) {
        // The new device is added behind the others: after Begin(2) it is company[2], and the one
        // that has quit keeps its place as guest(). EXPECT is used since ASSERT can't leave a
        // function that returns a value.
        Device& back = company.Join("--until 17", saves_of);
        EXPECT_TRUE(company.Until([&] { return back.Scene() == "Scene_Game"; }));
        company.TakeOver();
        company.Run(3);
        return back;
    }
    // Only where somebody stands who can use it.
    void PutForHeroes(const std::string& kind, const std::string& name) {
        // Each device puts its own copy, under the same name. One that waits has no hero and skips
        // it, as it has no use for it.
        const auto put = [](std::string kind, std::string name) {
            if (OwnHero()) Clone(ResourcesUtil::Load(kind), MapManager::Instance()->centerPoint + Vec2{0, 4})->name = name;
        };
        company.AskAll(put, kind, name);
        company.Run(.3);
    }
    void ExpectAllPaid() {
        // A failed ASSERT leaves only this function, so the tests call it as their last step.
        ASSERT_TRUE(company.AllReach("Statements", 20));
        company.Run(1);
        // Agreed() compares the devices and returns the common value: here each must have counted
        // exactly one run.
        EXPECT_EQ(Agreed([] { return RunsPaid(); }), 1);
    }
};

TEST_F(Waiting, WhoWaitsForTheNextLevelContinuesWhereTheOthersDo) {
    // The guest leaves in the first level and comes back in the second. There he only waits, yet
    // his save must follow the others: once the host is gone, his title offers "1-2".
    Begin(2);
    guest().Quit();
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    Device& back = ComeBack();
    host().Quit();
    ASSERT_TRUE(company.AllReach("Title"));
    company.Run(.5);
    const auto caption = [] { return FindObject("/Canvas/title_scene/button_bar/btn_continue/btn_info/level_info")->Get<Text>()->text; };
    EXPECT_EQ(back.Ask(caption), "1-2");
}

TEST_F(Waiting, WhoComesBackIntoARunningLevelGoesAlongFromTheNextOne) {
    Begin(2);
    // 77 is what he carries out of the first level. The 0 set in the second one marks what must be
    // forgotten, so the 77 at the end can only come from the state in which that level began.
    guest().Ask([] { Coins() = 77; });
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    guest().Ask([] { Coins() = 0; });  // what this level has given is lost with it
    const std::string hero = guest().Ask([] { return OwnHero()->Class().name; });
    guest().Quit();
    Device& back = ComeBack();
    // Both sides know that he waits: he has a button to leave by, and the host sees a sign at the
    // second player's place.
    EXPECT_TRUE(back.Ask([] { return FindObject("/Canvas/next_level_wait")->Find("btn_leave")->Get<Selectable>()->Usable(); }));
    EXPECT_TRUE(host().Ask([] { return UICanvas::GetInstance()->teaminfos[1]->Find("waits")->Active(); }));

    // Created by the host alone. The pauses that follow let the mercenary appear on the other
    // device before it is hired, and the hiring arrive before the gate is used.
    host().Ask([] {
        Clone(ResourcesUtil::Load("npc_1"), OwnHero()->Position() + Vec2{3, 0})->name = "npc_1";
        Clone(ResourcesUtil::Load("transfer_gate"))->name = "gate";
    });
    company.Run(.1);
    host().Ask([] { Badger()->SetMaster(OwnHero()->object()), Badger()->GetMercenary(); });
    company.Run(.1);
    host().Ask([] { Use("/gate"); });
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    EXPECT_EQ(Agreed([] { return Level(); }), 3);
    company.Run(3);  // companions come after their heroes
    EXPECT_TRUE(Agreed([] { return Badger() && Badger()->awake; })) << "one was hired while he waited";
    // He returns under a new number: the host is 1, the guest who quit was 2, and now he is 3. His
    // hero must still be the one he had.
    EXPECT_EQ(Agreed([] { return HeroOf(3)->Class().name; }), hero);
    EXPECT_EQ(back.Ask([] { return Coins(); }), 77);
    // The value is of no interest here; Agreed() itself fails if the devices differ.
    Agreed([] { return int(BattleData::data().buffs.size()); });
    Agreed([] { return Layout(); });
}

TEST_F(Waiting, AHostWhoLooksAwayIsSafeWhileNobodyPlaysWithHim) {
    Begin(2);
    // How far the host's game time moves while one second passes for the company: about 1 when he
    // plays, 0 when he is really paused.
    const auto seconds_pass = [&] {
        const auto now = [] { return float(Time::Now()); };
        const float before = host().Ask(now);
        company.Run(1);
        return host().Ask(now) - before;
    };
    // The same request to pause has two outcomes. It is ignored as long as somebody else has a
    // hero in the level, and obeyed when the host is alone or the other one only waits.
    host().Ask([] { World::Pause(true); });
    EXPECT_NEAR(seconds_pass(), 1, .1) << "his friend plays on";
    guest().Quit();
    company.Run(1);
    EXPECT_EQ(seconds_pass(), 0);
    Device& back = ComeBack();
    EXPECT_EQ(seconds_pass(), 0) << "his friend waits for the next level";
    host().Ask([] { World::Pause(false); });
    EXPECT_NEAR(seconds_pass(), 1, .1);
    PutForHeroes("transfer_gate", "gate");
    host().Ask([] { Use("/gate"); });
    ASSERT_TRUE(company.AllReach("Loading"));
    // Asked for in the loading scene, where his friend has no hero yet. The pause must not outlast
    // the start of the level in which both play.
    host().Ask([] { World::Pause(true); });
    ChooseTalent();
    EXPECT_NEAR(seconds_pass(), 1, .1) << "they play together again";
    EXPECT_TRUE(back.Ask([] { return bool(OwnHero()); }));
}

TEST_F(Waiting, ALostRunEndsThoughTheHostLooksAway) {
    Begin(2);
    guest().Quit();
    ComeBack();
    // Both in one call and in this order, so the host is already paused when the end of the run is
    // due. The statement must come all the same, and reach the one who waits.
    host().Ask([] { Fall(), World::Pause(true); });
    ExpectAllPaid();
}

// The guest has come back into the last level, and waits while the host ends the run there.
class LastLevel : public Waiting, public testing::WithParamInterface<std::string> {
protected:
    // Ends with the host's use of the thing under test. It is cloned under the name "end" whatever
    // its kind, so the last step is the same for each parameter.
    void EndItWhileTheGuestWaits() {
        Begin(2);
        LeaveLevel();
        ASSERT_TRUE(company.AllReach("Loading"));
        ChooseTalent();
        guest().Quit();
        // Set on the host only, while he is alone. The guest has left from level 2 and must learn
        // of level 16 when he comes back.
        host().Ask([] { RGGameProcess::Inst()->this_index = 16; });
        ComeBack();
        host().Ask([](std::string way) { Clone(ResourcesUtil::Load(way))->name = "end"; }, GetParam());
        company.Run(.1);
        host().Ask([] { Use("/end"); });
    }
};

TEST_P(LastLevel, WhoComesBackIntoItReadsTheStatementWithTheOthers) {
    // An ASSERT that fails in the helper leaves only the helper; this wrapper stops the test as
    // well.
    ASSERT_NO_FATAL_FAILURE(EndItWhileTheGuestWaits());
    EXPECT_TRUE(company.AllReach("Statements", 20));
    EXPECT_EQ(Agreed([] { return Level(); }), 16);
    for (Device* each : company.Running()) each->Script(true);
    EXPECT_TRUE(company.AllReach("HeroRoom"));
}
TEST_P(LastLevel, WhoComesBackIntoItIsPaidThoughTheHostClosesTheGameAtOnce) {
    ASSERT_NO_FATAL_FAILURE(EndItWhileTheGuestWaits());
    // Time enough for the end to be announced, but not for the guest to go through it with a host.
    // He has to get to his payment on his own.
    company.Run(.3);
    host().Quit();
    company.Run(4);  // the title leads to the statement
    // company[2] is the device that came back; 0 was the host and 1 the guest's first one.
    EXPECT_EQ(company[2].Ask([] { return RunsPaid(); }), 1);
    EXPECT_FALSE(company[2].Ask([] { return bool(PlayerSaveData::has_save_date); })) << "it could be played, and paid, once more";
}
// The parameter itself becomes the name of the test, so a new one may consist only of letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(By, LastLevel, testing::Values("transfer_gate", "magic_stone_green", "rush_tombstone"),
                         [](const auto& way) { return way.param; });

TEST_F(Waiting, WhoWaitsAndHearsLateOfTheLastFallIsPaidOnce) {
    Begin(2);
    guest().Quit();
    Device& back = ComeBack();
    back.stalled = true;  // the fall and the statement reach it together
    host().Ask([] { Fall(); });
    company.Run(4);
    back.stalled = false;
    ASSERT_TRUE(company.AllReach("Statements", 20));
    company.Run(3);
    // Paid once means also that nothing is left over: a remembered end of the run would be shown
    // again at the title.
    EXPECT_FALSE(back.Ask([] { return bool(EndedRun::Last()); })) << "the title would lead to a second statement";
}

TEST_F(Waiting, WhoComesBackJustAsTheOthersGoOnKeepsHisCoins) {
    Begin(2);
    guest().Ask([] { Coins() = 77; });
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    guest().Quit();
    host().Ask([] { Clone(ResourcesUtil::Load("transfer_gate"))->name = "gate"; });
    const auto players = [](int count) { return PlayerCount() == count; };
    // The host must have noticed that the guest is gone. Otherwise the count of 2 awaited below
    // would be reached before anybody has come back.
    ASSERT_TRUE(company.UntilAll(players, 1));
    Device& back = company.Join("--until 17", 1);
    // ComeBack() would wait until the level is entered. Here the device is caught earlier, when
    // the host counts it but its scene is not there yet.
    ASSERT_TRUE(company.Until([&] { return host().Ask(players, 2); }));
    back.stalled = true;  // it reads the level's scene while the others leave it
    host().Ask([] { Use("/gate"); });
    company.Run(1);
    back.stalled = false;
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    EXPECT_EQ(Agreed([] { return Level(); }), 3);
    EXPECT_EQ(back.Ask([] { return Coins(); }), 77);
}

// They go home without him. What he has saved can't be continued by anybody.
TEST_F(Waiting, WhoWasAwayWhenTheOthersEndedTheRunIsPaidWhenHeKnocksAgain) {
    // The guest quits in level 2 and the host falls there alone, then goes home. The save that the
    // guest still has belongs to a run that is over, so his knock must bring him to the statement
    // instead of a level.
    Begin(2);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    guest().Quit();
    company.Run(.5);
    host().Ask([] { Fall(); });
    ASSERT_TRUE(company.AllReach("Statements"));
    host().Script(true);
    ASSERT_TRUE(company.AllReach("HeroRoom"));
    host().Script(false);
    Device& back = company.Join("--until 17", 1);
    ASSERT_TRUE(company.Until([&] { return back.Scene() == "Statements"; }));
    // Otherwise the device could go on from the statement by itself before it is asked.
    back.Script(false);
    company.Run(1);
    EXPECT_EQ(back.Ask([] { return RunsPaid(); }), 1);
    // The statement is about the level in which he left the run, not about the room he has knocked
    // at.
    EXPECT_EQ(back.Ask([] { return Level(); }), 2);
    EXPECT_FALSE(back.Ask([] { return bool(PlayerSaveData::has_save_date); })) << "it could be paid once more";
}

// Other evenings, each with the saved games of an earlier device.
class OtherEvening : public Waiting {
protected:
    Device& AtTheTitle(int saves_of) {
        Device& device = company.Start("--port 0", saves_of);
        device.Script(false);
        EXPECT_TRUE(company.Until([&] { return device.Scene() == "Title"; }));
        company.Run(1);
        return device;
    }
    // Takes two devices: the first gives up the run at the title and quits, the second opens a
    // room with the saves that the first has left. Started() - 1 is worked out before Host()
    // starts anything, so it still means the first.
    void GiveUpAndOpenARoom(int saves_of) {
        AtTheTitle(saves_of).Ask([] { RGGameProcess::Inst()->ReSetInfo(true); });
        company.Running().back()->Quit();
        company.Host(2, "", company.Started() - 1).Script(false);
        ASSERT_TRUE(company.Until([&] { return company.Running().back()->Scene() == "HeroRoom"; }));
    }
    // Returns after four seconds wherever the device has got to; the caller checks whether that is
    // the statement or still the title.
    Device& KnockWith(int saves_of) {
        Device& back = AtTheTitle(saves_of);
        back.Ask([](int port) { PressAnothersRoom(port); }, company.port);
        company.Run(4);
        return back;
    }
    void QuitAll() {
        for (Device* each : company.Running()) each->Quit();
    }
};

// The second run was given up by its host, who has begun a third one.
TEST_F(OtherEvening, HoweverManySomebodyHasMissedHeIsPaidForTheRunThatHeWasIn) {
    // Devices are numbered as they start: 0 to 2 play the first run, 3 and 4 the second with the
    // saves of 0 and 1. Giving up takes 5 and 6, and those who knock are 7 and 8.
    Begin(3);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    company[2].Quit();
    company.Run(.5);
    company.AskAll([] { Fall(); });
    ASSERT_TRUE(company.AllReach("Statements"));
    QuitAll();

    company.Host(2, "--until 17", 0);
    company.Join("--until 17", 1);
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    QuitAll();

    ASSERT_NO_FATAL_FAILURE(GiveUpAndOpenARoom(3));
    // Device 2 missed the end of the first run and has been paid for nothing yet, so it comes to
    // 1. Device 4 carries on the saves of 1, who was paid for the first run, and now adds the
    // second: 2.
    for (const int earlier : {2, 4}) {
        Device& back = KnockWith(earlier);
        EXPECT_EQ(back.Scene(), "Statements") << earlier;
        EXPECT_EQ(back.Ask([] { return RunsPaid(); }), earlier == 2 ? 1 : 2);
        back.Quit();
    }
}

TEST_F(OtherEvening, WhoseRunCanStillBeOpenedByItsHostKeepsItWhereverHeKnocks) {
    // The counterpart: nobody has ended this run, and the host's own save still holds it. That a
    // guest has given up his copy doesn't end it for the third player, who must stay at the title
    // with his save and without payment.
    Begin(3);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    QuitAll();
    ASSERT_NO_FATAL_FAILURE(GiveUpAndOpenARoom(1));  // a guest's, for himself alone
    Device& back = KnockWith(2);
    EXPECT_EQ(back.Scene(), "Title");
    EXPECT_TRUE(back.Ask([] { return bool(PlayerSaveData::has_save_date); }));
}

// The others have felled the last boss, and know another stone than he does.
TEST_F(Waiting, TheMagicStonesColourKeepsNobodyInTheLastHall) {
    Begin(2);
    guest().Quit();
    // One before the last, so the gate leads to 16. It is set before the guest comes back, who
    // learns it from the host.
    host().Ask([] { RGGameProcess::Inst()->this_index = 15; });
    ComeBack();
    // After he has come back, and on the host alone, so the two devices know different stones when
    // they leave.
    host().Ask([] { PlayerSaveData::magic_stone_index = 3; });
    PutForHeroes("transfer_gate", "gate");
    host().Ask([] { Use("/gate"); });
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    company.Run(1);
    EXPECT_EQ(Agreed([] { return Level(); }), 16);
    EXPECT_EQ(Agreed([] { return int(PlayerSaveData::magic_stone_index); }), 3) << "each reads of his own stone in the statement";
    // Not only must each device have a stone: it must be the same object in the network, or the
    // host's use of it would mean nothing to the other.
    Agreed([] { return RGGetPath::GetNetId(FindOfType<ObjectMagicStone>()->object()); });
    host().Ask([] { Use(FindOfType<ObjectMagicStone>()->object()->Path()); });
    ExpectAllPaid();
}

TEST_F(Waiting, ARiftLeadsAllToOneLevelAndSoDoesContinue) {
    Begin(3);
    company[2].Quit();
    ComeBack(2);
    company.AskAll([] {
        if (!OwnHero()) return;
        // The rift is taken out of its room and put near the middle of the level, so the test
        // doesn't depend on whether the map has such a room. The device that waits has no hero and
        // gets none.
        Clone(ResourcesUtil::Load("room_rift_1")->Find("enemy_group/rift"), MapManager::Instance()->centerPoint + Vec2{0, 4})->name =
            "rift";
    });
    company.Run(.3);
    guest().Ask([] { Use("/rift"); });
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    const std::string label = Agreed([] { return Label(); });
    // Which level the rift leads to is drawn, so the label shows none. The layouts are compared to
    // see that all have drawn the same.
    EXPECT_EQ(label, "1-?");
    Agreed([] { return Layout(); });

    // The host goes last, so the others leave a game that is still running.
    for (Device* each : {&company[3], &guest(), &host()}) each->Quit();
    company.Host(3, "--until 17", 0);
    // The third player's latest saves are those of device 3, with which he came back, not of
    // device 2.
    for (const int earlier : {1, 3}) company.Join("--until 17", earlier);
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    EXPECT_EQ(Agreed([] { return Label(); }), label);
    Agreed([] { return Layout(); });
}

TEST_F(Waiting, ContinueRenewsNeitherTheSecondLifeNorTheTalentsOffer) {
    Begin(2);
    company.AskAll([] {
        // On both devices, since each keeps its own copy of the run. The first fall uses up the
        // second life, and this is what the save has to remember.
        BattleData::data().factors.push_back(emBattleFactor::RebornTwice);
        BattleData::data().buffCount = 8;  // two of them early
    });
    company.AskAll([] { Fall(); });
    company.Run(4);
    EXPECT_FALSE(Agreed([] { return HeroOf(1)->dead || HeroOf(2)->dead; }));
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    for (Device* each : {&guest(), &host()}) each->Quit();

    Device& again = company.Host(2, "--until 17", 0);
    company.Join("--until 17", 1);
    ASSERT_TRUE(company.AllReach("Loading"));
    // The choice was made before they quit, so the loading scene must go by without a new offer.
    EXPECT_FALSE(Agreed([] { return UIBuffBar::NeedAddBuff(); })) << "it has been chosen";
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    company.TakeOver();
    // The factor itself is still there; only its use is spent. That is why the next fall must lead
    // to the statement and not to another rise.
    EXPECT_TRUE(again.Ask([] { return GameUtil::HasFactor(emBattleFactor::RebornTwice); }));
    company.AskAll([] { Fall(); });
    EXPECT_TRUE(company.AllReach("Statements", 10));
}

TEST_F(Waiting, ContinueOffersTheTalentsThatWereOffered) {
    Begin(2);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    company.Run(.5);
    const std::string offered = Agreed([] { return Cards(); });
    // Killed while the offer is open, without the chance to close in an orderly way. The offer
    // must therefore have been saved before anybody chose.
    for (Device* each : {&guest(), &host()}) each->Kill();

    company.Host(2, "--until 17", 0);
    company.Join("--until 17", 1);
    ASSERT_TRUE(company.AllReach("Loading"));
    company.TakeOver();
    company.Run(.5);
    EXPECT_EQ(Agreed([] { return Cards(); }), offered);
}

TEST_F(Waiting, WhoHasMissedATalentReadsTheHostsCardsAllTheSame) {
    Begin(2);
    guest().Quit();
    // The host learns talents 1 to 20 while the guest is away. If the returned device made up its
    // own offer, it could hold some of these; the host's cards can't, so each must be above 20.
    host().Ask([] {
        for (int talent = 1; talent <= 20; ++talent) BattleData::data().LearnBuffAddition(emBuff(talent), true);
    });
    ComeBack();
    PutForHeroes("transfer_gate", "gate");
    host().Ask([] { Use("/gate"); });
    ASSERT_TRUE(company.AllReach("Loading"));
    company.Run(.5);
    std::istringstream offered(Agreed([] { return Cards(); }));
    // Reads numbers until the text ends. A bar that isn't shown begins with "hidden", which is no
    // number, so the count stays 0 and the test fails as it should.
    int talent = 0, count = 0;
    while (offered >> talent) count += talent > 20;
    EXPECT_EQ(count, 3) << offered.str();
}

TEST_F(Waiting, WhoeverWaitsIsPaidThoughTheOthersMayRiseTwice) {
    Begin(3);
    company.AskAll([] { BattleData::data().factors.push_back(emBattleFactor::RebornTwice); });
    company[2].Quit();
    ComeBack(2);
    const auto fall = [&] {
        // Only those who have heroes can fall. The third device waits and must learn of the end
        // from them.
        for (Device* each : {&host(), &guest()}) each->Ask([] { Fall(); });
        company.Run(4);
    };
    // After the first fall both stand again, and the one who waits must not be sent to the
    // statement yet. The second fall ends the run, and then he is paid once like the others.
    fall();
    for (Device* each : {&host(), &guest()}) EXPECT_FALSE(each->Ask([] { return HeroOf(1)->dead || HeroOf(2)->dead; }));
    fall();
    ExpectAllPaid();
}

}  // namespace
