// Somebody quits or is killed, at every moment of a game; and somebody comes for whom there is no room.
#include <numeric>

#include "bare_peer.h"
#include "game/companions/joining.h"
#include "game/data/saves/item_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/lobby/garden/plant.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/lobby/paid_ahead.h"
#include "game/multiplayer/teammate_hp.h"
#include "game/multiplayer/why_here.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"
#include "in_a_level.h"

namespace {

// --- In a device ---

bool Fights() {
    // Outside a level there is no map manager, so its presence is checked before its rooms are
    // walked.
    return MapManager::Instance() && std::ranges::any_of(MapManager::Instance()->all_room, [](auto& room) { return room->FightIsOn(); });
}

// The start of a text is enough, so a line that goes on after the known words counts as well.
bool Reads(WhyHere why) {
    return std::ranges::any_of(FindAllOfType<Text>(), [&](const Ref<Text>& text) { return text->text.starts_with(Words(why)); });
}

// --- The table ---

const std::string moments[] = {"HeroRoom", "WaitingRoom", "Loading", "Building", "Fight", "Helping", "BeingHelped", "Statement"};
// The test takes these names apart: "Host" in front decides who leaves, "Killed" at the end
// decides how. They also become part of the test's name, where only letters, digits and
// underscores may stand.
const std::string leavings[] = {"GuestQuits", "GuestIsKilled", "HostQuits", "HostIsKilled"};
using Case = std::tuple<std::string, std::string>;

// Three play. The guest who leaves is the last one.
class Leaving : public InALevel, public testing::WithParamInterface<Case> {
protected:
    const std::string moment = std::get<0>(GetParam()), how = std::get<1>(GetParam());

    // Ends while the help is still under way and visible on all devices, since that is the moment
    // wanted. Revive(3, 2) lets company[1] fall and the script of company[2] help it, so the guest
    // who leaves is the helper. Revive(2, 3) puts that guest on the ground instead.
    void Revive(int helper, int fallen) {
        company.TakeOver();
        company[fallen - 1].Ask([] { Fall(); });
        company[helper - 1].Script(true);
        const auto under_way = [](int fallen) { return HeroOf(fallen)->GetInChildren<NetTeammateHp>()->reborning; };
        ASSERT_TRUE(company.UntilAll(under_way, fallen));
    }

    // The host has built the level for three. The second player will hear of that and of the leaving at once.
    void BuildWithoutTheSecond() {
        // With its time stopped, the third device holds the host up. Otherwise the host might
        // build the level before the second device has been stalled, and that one would follow in
        // the usual way.
        company[2].Ask([] { Time::SetScale(0); });
        // An entry here shows that the host has heard from a client that is ready, while the third
        // is still held. From then on the second can be stalled without the host having to wait
        // for it.
        ASSERT_TRUE(company.Until([&] { return host().Ask([] { return !NetControllerManager::Inst()->readyClient.empty(); }); }));
        guest().stalled = true;
        company[2].Ask([] { Time::SetScale(1); });
        ASSERT_TRUE(company.Until([&] { return host().Scene() == "Scene_Game"; }));
        // The host is now well inside the level, and what it sends to the second device piles up
        // until the test ends the stall.
        company.Run(1);
    }

    // Walks through a game and returns at the moment asked for, leaving scripts, stalls and scene
    // as that moment needs them. The tests of the name stand in the order in which the scenes
    // come. "Statement" has no test of its own: it is what remains at the end.
    void ReachTheMoment() {
        company.Host(2, "--sturdy --until 17").Script(false);
        // One joins at a time, and the next starts only when all devices count the one before.
        // This is what makes company[2] player 3, on which the paths "/p3" and "/p3_controller"
        // rely later.
        for (int count = 2; count <= 3; ++count) {
            company.Join("--sturdy --until 17");
            ASSERT_TRUE(company.UntilAll([](int count) { return PlayerCount() == count && Scene::Name() == "HeroRoom"; }, count));
        }
        if (moment == "HeroRoom") return;
        host().Script(true);
        ASSERT_TRUE(company.AllReach("Multi_Room"));
        if (moment == "WaitingRoom") return;
        ASSERT_TRUE(company.AllReach("Loading"));
        if (moment == "Loading") return;
        if (moment == "Building") return BuildWithoutTheSecond();
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        if (moment == "Helping") return Revive(3, 2);
        if (moment == "BeingHelped") return Revive(2, 3);
        // One second after the fight has begun on all devices, so that the leaving falls into the
        // middle of it.
        if (moment == "Fight") {
            ASSERT_TRUE(company.UntilAll([] { return Fights(); }));
            return company.Run(1);
        }
        company.TakeOver();
        // Each device fells its own hero, which takes the company to the statements with nobody
        // left standing.
        company.AskAll([] { Fall(); });
        ASSERT_TRUE(company.AllReach("Statements"));
        company[2].stalled = true;  // it has not confirmed, and the others wait for that
    }

    // The two who remain must be able to finish a whole level, not merely stay connected. They
    // reach a level, play it to its end under their scripts and load the next, hence the long
    // limit of 900 and the level number 2 afterwards. From "Loading" or "Fight" that is the level
    // already begun; from "HeroRoom" it is one still to come.
    void ExpectTheOthersToGoOn() {
        for (Device* each : company.Running()) each->Script(true);
        ASSERT_TRUE(company.UntilAll([] { return PlayerCount() == 2; }));
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        ASSERT_TRUE(company.AllReach("Loading", 900));
        company.Run(.2);
        EXPECT_EQ(company.Running().size(), 2u);
        // Neither the hero of the one who left nor its controller may remain. Agreed compares the
        // devices, so one look at its answer speaks for both.
        EXPECT_FALSE(Agreed([] { return bool(FindObject("/p3")) || bool(FindObject("/p3_controller")); }));
        EXPECT_EQ(Agreed([] { return Level(); }), 2);
        // Without this, two devices that had both written no digest would pass the comparison
        // below.
        EXPECT_FALSE(host().Lines("digest").empty());
        EXPECT_EQ(guest().Lines("digest"), host().Lines("digest"));
    }

    // A host who quits says so, and the guests are at the title within 2. One who is killed says
    // nothing, so they can tell only from the silence, which takes longer: the limit is then 13.
    // The words they read differ accordingly.
    void ExpectTheGuestsAtTheTitle(bool after_silence) {
        ASSERT_TRUE(company.AllReach("Title", after_silence ? 13 : 2));
        company.Run(.5);
        // Both guests are still running, so neither has crashed on its way to the title.
        EXPECT_EQ(company.Running().size(), 2u);
        EXPECT_TRUE(Agreed([](bool broke) { return Reads(broke ? WhyHere::line_broke : WhyHere::host_left); }, after_silence));
        // Neither part can be negative, so a sum of 0 means that no player is left and that the
        // client is no longer active.
        EXPECT_EQ(Agreed([] { return PlayerCount() + NetworkClient::active(); }), 0);
        // A scene change or message that was already on its way would show itself in this time and
        // take a guest away from the title.
        company.Run(3);
        EXPECT_EQ(Agreed([] { return Scene::Name(); }), "Title") << "something of the game was still to come";
    }
};

TEST_P(Leaving, TheOthersGoOnOrReachTheTitle) {
    // An ASSERT that fails in a helper ends only the helper. This carries the failure up, so that
    // nobody leaves at a moment that was never reached.
    ASSERT_NO_FATAL_FAILURE(ReachTheMoment());
    const bool hosts = how.starts_with("Host"), killed = how.ends_with("Killed");
    // The guests should stay where the host's leaving puts them. A script that went on would press
    // buttons at the title, too.
    if (hosts) guest().Script(false), company[2].Script(false);
    // "HostIsKilled" gives company[0] and Kill(); "GuestQuits" gives company[2] and Quit().
    Device& leaver = company[hosts ? 0 : 2];
    killed ? leaver.Kill() : leaver.Quit();
    // The leaving happens while a stalled device is still held, so its messages wait behind the
    // earlier ones. The next line lets it take them all in together. For the moments without a
    // stall, that line changes nothing.
    company.Run(.2);
    guest().stalled = company[2].stalled = false;
    hosts ? ExpectTheGuestsAtTheTitle(killed) : ExpectTheOthersToGoOn();
}

// Gives names such as "Fight_HostQuits", by which a single case can be picked on the command line.
std::string NameOfCase(const testing::TestParamInfo<Case>& each) { return std::get<0>(each.param) + "_" + std::get<1>(each.param); }

// Three cases that between them cover a silent host, a level half built and a farewell in the
// middle of a fight.
INSTANTIATE_TEST_SUITE_P(Some, Leaving,
                         testing::Values(Case{"WaitingRoom", "HostIsKilled"}, Case{"Building", "GuestQuits"}, Case{"Fight", "HostQuits"}),
                         NameOfCase);
// All 8 moments with all 4 leavings make 32 cases. The prefix keeps them out of a normal run;
// --gtest_also_run_disabled_tests brings them in.
INSTANTIATE_TEST_SUITE_P(DISABLED_All, Leaving, testing::Combine(testing::ValuesIn(moments), testing::ValuesIn(leavings)), NameOfCase);

using Farewell = InALevel;

TEST_F(Farewell, WhoLeavesDuringATalentsChoiceIsNamedInTheNextLevel) {
    Begin(3);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    // The third player goes while the choice is still open, so the others can't be told in a level
    // until the next one has begun.
    company[2].Quit();
    ChooseTalent();
    const auto named = [] {
        return std::ranges::any_of(FindAllOfType<Text>(),
                                   [](const Ref<Text>& text) { return text->text == "The Assassin has left the game."; });
    };
    // Both must show the line at the same look. It would not do if one had it only after it had
    // vanished from the other.
    EXPECT_TRUE(company.Until([&] { return host().Ask(named) && guest().Ask(named); }, 6));
}

// --- Coming ---

class Coming : public InALevel {
protected:
    // It has asked, and stands at the title again without ever having had a player.
    void ExpectTurnedAway(Device& late) {
        // First the client must have become active. Before that it is inactive as well, and the
        // wait below would end before anything had been asked.
        ASSERT_TRUE(company.Until([&] { return late.Ask([] { return NetworkClient::active(); }); }));
        // With its script off it does not try again after the refusal.
        late.Script(false);
        // The count is checked at each look and not just at the end, so a player who was let in
        // for a moment and then removed fails the test too.
        const auto gave_up = [] {
            EXPECT_EQ(PlayerCount(), 0);
            return !NetworkClient::active();
        };
        EXPECT_TRUE(company.Until([&] { return late.Ask(gave_up); }, 2));
        company.Run(.5);
        EXPECT_EQ(late.Scene(), "Title");
        // It leaves the company, so that later questions to all running devices concern the
        // players alone.
        late.Quit();
    }
};

// A build in which a call has other arguments would take this one's messages for broken ones, in the middle of a level.
TEST(Builds, MeetOnlyIfEachOfTheirCallsCarriesTheSame) {
    // Both calls bear the number 999 and the same name, and differ in the function whose arguments
    // they carry. Protocol() has to be read between the two, since creating the second is what
    // must change it.
    static const ClientCall one{999, "Call", &NetPlayerController::RpcSetHeroHp};
    const std::uint32_t before = NetworkManager::Protocol();
    static const ClientCall another{999, "Call", &NetPlayerController::RpcSetHeroStand};
    EXPECT_NE(NetworkManager::Protocol(), before);
}

TEST_F(Coming, AFifthIsTurnedAwayUntilAPlaceIsFree) {
    // Four places: the host and three who join fill them, so the next one finds none.
    company.Host(4).Script(false);
    for (int k = 0; k < 3; ++k) company.Join();
    ASSERT_TRUE(company.UntilAll([] { return PlayerCount() == 4; }));
    company.TakeOver();
    ExpectTurnedAway(company.Join());
    EXPECT_EQ(Agreed([] { return PlayerCount(); }), 4);

    // This frees one place of the four, and the next to join must get it without the host doing
    // anything.
    guest().Quit();
    company.Join();
    EXPECT_TRUE(company.UntilAll([] { return PlayerCount() == 4; }));
}

// The host has one seat to give. Three peers connect and stay silent about a player, and a real
// guest must still find room once they have been dropped.
TEST_F(Coming, WhoConnectsAndNeverAsksForAPlayerLosesTheSeat) {
    company.Host(2).Script(false);
    // The bare peers live in the test and not in a device, so the test's own transport needs the
    // company's time before the first of them is made.
    Transport::SetClock(company.Now());
    std::deque<BarePeer> silent;
    for (int k = 0; k < 3; ++k) silent.push_back(BarePeer::Guest(company.port));
    // The company does not know these peers. They get their turn here after each round, and so
    // keep the line alive: what ends them is that they never ask, not that they fell silent.
    company.after_turns = [&] {
        Transport::SetClock(company.Now());
        for (BarePeer& each : silent) each.Turn();
    };
    company.Run(5);
    // After 5 seconds they are still connected, and after 11 they are gone, so the host's patience
    // must end between the two.
    EXPECT_TRUE(std::ranges::all_of(silent, [](const BarePeer& each) { return each.connected; }));
    company.Run(6);
    EXPECT_FALSE(std::ranges::any_of(silent, [](const BarePeer& each) { return each.connected; }));
    company.Join();
    EXPECT_TRUE(company.UntilAll([] { return PlayerCount() == 2; }));
}

// Friends may never go down together. Until they do, what each has with him still belongs at home.
TEST_F(Coming, WhatIsCarriedToFriendsWhoNeverGoDownIsAtHomeAgain) {
    // Exactly one such weapon on the rack: none would mean that it was lost, two that it was
    // doubled.
    const auto at_home = [] {
        const auto& rack = ItemData::data().forgeWeapons;
        return std::ranges::count(rack, std::optional<std::string>("weapon_008")) == 1 && PaidAhead::Waits();
    };
    // Not simply the opposite of at_home, which would already hold if one of the two had gone.
    // Here both must have left.
    const auto gone = [] {
        const auto& rack = ItemData::data().forgeWeapons;
        return std::ranges::count(rack, std::optional<std::string>("weapon_008")) == 0 && !PaidAhead::Waits();
    };
    company.Host(2, "--until 17").Script(false);
    company.Join("--until 17");
    // The hero must stand awake in the room before it can take a weapon or a blessing.
    ASSERT_TRUE(company.Until(
        [&] { return guest().Ask([] { return Scene::Name() == "HeroRoom" && Focus::OwnHero() && Focus::OwnHero()->awake; }); }));
    guest().Ask([] {
        GameUtil::PlayerPickUpWeapon("weapon_008");
        BattleData::data().SetStatus(3);
        PaidAhead::Note();
    });
    host().Script(true);
    ASSERT_TRUE(company.AllReach("Multi_Room"));
    // The company waits in "Multi_Room" and no level has begun, so the weapon and the blessing
    // must still be on record at home.
    EXPECT_TRUE(guest().Ask(at_home));

    // The guest has closed the game there, and goes on alone.
    Device& alone = company.Start("--until 17", 1);
    EXPECT_TRUE(
        company.Until([&] { return alone.Ask([] { return Scene::Name() == "HeroRoom" && BattleData::data().statueIndex == 3; }); }));
    EXPECT_TRUE(alone.Ask(at_home));
    // It has to be gone before the next wait, for it would never reach the level with the others.
    alone.Quit();

    ASSERT_TRUE(company.AllReach("Scene_Game"));
    // Now that the level has begun, the weapon has left the rack and is found in the hand of
    // player 2. It is in one of the two places at each step.
    EXPECT_TRUE(guest().Ask(gone));
    EXPECT_NE(guest().Ask([] { return WeaponsOf(2); }).find("weapon_008"), std::string::npos);
}

// Nor is anything lost because an older blessing still waits at home.
TEST_F(Coming, WhatIsPaidForAmongFriendsWaitsBesideWhatHasWaitedBefore) {
    const auto pay = [](int blessing) { BattleData::data().SetStatus(blessing), PaidAhead::Note(); };
    const auto stands = [] { return Scene::Name() == "HeroRoom" && Focus::OwnHero() && Focus::OwnHero()->awake; };
    int saves = -1;
    // Notes the number of the device that was started last, so that the next one can continue from
    // its saves. It must therefore be called for that device before another is started. While
    // saves is -1 there are none to continue from.
    const auto visit = [&](Device& he) {
        saves = company.Started() - 1;
        EXPECT_TRUE(company.Until([&] { return he.Ask(stands); }));
        he.Script(false);
    };
    Device& alone = company.Start("--until 17");
    visit(alone);
    alone.Ask(pay, 3), alone.Quit();
    Device& again = company.Start("--until 17", saves);  // which has it in the run's record, too
    visit(again);
    again.Quit();
    // Each round has a fresh host without saves, while the guest brings along everything from the
    // rounds before. The host is started first, so that the guest is the last one when visit()
    // notes its number.
    for (const int blessing : {4, 5}) {
        Device& host = company.Host(2, "--until 17");
        host.Script(false);
        Device& guest = company.Join("--until 17", saves);
        visit(guest);
        guest.Ask(pay, blessing), guest.Quit(), host.Quit();
    }
    // The three blessings come back one at a time, in the order in which they were paid for.
    // RunBegins() uses up the one that stands, so the next start shows the following one: 3, then
    // 4, then 5.
    for (const int blessing : {3, 4, 5}) {
        Device& later = company.Start("--until 17", saves);
        visit(later);
        EXPECT_EQ(later.Ask([] { return BattleData::data().statueIndex; }), blessing);
        later.Ask([] { PaidAhead::RunBegins(); }), later.Quit();
    }
}

TEST_F(Coming, WhatTheHostsRulesForbidStaysInEachOnesHouse) {
    company.Host(2, "--until 17").Script(false);
    // Set on the host alone and before anybody joins, so the guest can know of these rules only
    // through the host.
    host().Ask([] { BattleData::data().factors = {emBattleFactor::MelleOnly, emBattleFactor::AllAlone}; });
    company.Join("--until 17");
    ASSERT_TRUE(company.Until(
        [&] { return guest().Ask([] { return Scene::Name() == "HeroRoom" && Focus::OwnHero() && Focus::OwnHero()->awake; }); }));
    guest().Ask([] {
        GameUtil::PlayerPickUpWeapon("weapon_008");
        BattleData::data().SetStatus(Joining::blessing);
        PaidAhead::Note();
    });
    host().Script(true);
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    // Unlike in a run without such rules, the weapon is still on the rack when the level has
    // begun, and the hand of player 2 lacks it.
    EXPECT_EQ(guest().Ask([] { return int(std::ranges::count(ItemData::data().forgeWeapons, std::optional<std::string>("weapon_008"))); }),
              1);
    // The blessing does not work in this run, hence the 0, but it still waits for a later one.
    EXPECT_TRUE(guest().Ask([] { return PaidAhead::Waits() && BattleData::data().statueIndex == 0; }));
    EXPECT_EQ(guest().Ask([] { return WeaponsOf(2); }).find("weapon_008"), std::string::npos);
}

// All have their host's talents.
TEST_F(Coming, AGuestsTalentsStayOnTheirPlants) {
    const auto stands = [] { return Scene::Name() == "HeroRoom" && Focus::OwnHero() && Focus::OwnHero()->awake; };
    // Puts a ripe plant into each of the pots 0 to 2, lets the own hero pick it and counts the
    // plants that still stand. 3 means that nothing could be picked, 0 that everything was.
    const auto left_of_the_harvest = [] {
        const std::pair<const char*, int> ripe[] = {{"plant_ember_pepper", 2}, {"plant_star_fruit", 4}, {"plant_page_lily", 3}};
        int left = 0;
        for (int pot = 0; pot < 3; ++pot) {
            const Ref<ItemPlantPot> place = ItemPlantPot::GetPotById(pot);
            place->SetInfo(std::make_shared<PlantInfo>(PlantInfo{ripe[pot].first, ripe[pot].second, false, false}));
            place->plant->ItemTrigger(Focus::OwnHero());
            left += bool(place->plant);
        }
        return left;
    };
    company.Host(2, "--until 17").Script(false);
    company.Join("--until 17");
    // The guest takes its turn first, with the host's script off, so that the host can't lead the
    // company away in the meantime.
    for (Device* each : {&guest(), &host()}) {
        each->Script(true);
        ASSERT_TRUE(company.Until([&] { return each->Ask(stands); }));
        each->Script(false);
        EXPECT_EQ(each->Ask(left_of_the_harvest), each == &guest() ? 3 : 0);
    }
}

TEST_F(Coming, NobodyGetsInWhileALevelLoads) {
    company.Meet(2);
    ASSERT_TRUE(company.AllReach("Multi_Room"));
    // This one has knocked just before the host started the run, and asks for its player just after.
    Transport::SetClock(company.Now());
    // One of two ways to come at the wrong time: this peer is connected before the loading begins.
    // The one who joins further down knocks during it.
    BarePeer slow = BarePeer::Guest(company.port);
    company.after_turns = [&] { Transport::SetClock(company.Now()), slow.Turn(); };
    ASSERT_TRUE(company.AllReach("Loading"));
    ASSERT_TRUE(slow.connected);
    // Connecting was still allowed, so the refusal has to come at this request, and with Busy as
    // its reason.
    slow.AskForPlayer();
    host().Ask([] { Time::SetScale(0); });  // the loading screen stays
    ExpectTurnedAway(company.Join());
    EXPECT_EQ(slow.ended, NetworkError::Busy);

    // Time was stopped for the whole refusal, so the level can't have begun during it. Now the two
    // who belong to the run go on, and must still be two.
    host().Ask([] { Time::SetScale(1); });
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    EXPECT_EQ(Agreed([] { return PlayerCount(); }), 2);
}

TEST_F(Coming, ATypedAddressLeadsNoNewcomerIntoASavedRunAndNoSavedHeroIntoANewOne) {
    Begin(2);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    guest().Quit(), host().Quit();
    // The first company left saves of a run with devices 0 and 1, and -1 stands for none. So first
    // a newcomer meets a saved run, and then the guest with a saved hero meets a new one.
    for (const auto& [hosts_saves, guests_saves] : {std::pair{0, -1}, {-1, 1}}) {
        Device& opener = company.Host(2, "", hosts_saves);
        Device& late = company.Join("", guests_saves);
        ASSERT_TRUE(company.Until([&] { return late.Ask([] { return NetworkClient::active(); }); }));
        late.Script(false);
        // The newcomer must read that the run has begun, and the one with a saved hero that this
        // is another run.
        const auto reads = [](bool saved) { return Reads(saved ? WhyHere::another_run : WhyHere::run_begun); };
        EXPECT_TRUE(company.Until([&] { return late.Ask(reads, guests_saves >= 0); }, 5)) << guests_saves;
        EXPECT_EQ(late.Scene(), "Title");
        // A refusal must leave the late one's own record as it was: a saved run is still there,
        // and a newcomer still has a new game.
        EXPECT_EQ(late.Ask([] { return !BattleData::data().isNewGame; }), guests_saves >= 0);
        // The host may count the late one for a moment, but must come back to itself alone.
        EXPECT_TRUE(company.Until([&] { return opener.Ask([] { return PlayerCount(); }) == 1; }));
        late.Quit(), opener.Quit();
    }
}

TEST_F(Coming, ASavedRunIsNeitherMixedWithAnothersNorOverwritten) {
    Begin(2);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    guest().Quit(), host().Quit();

    Device& opener = company.Host(2, "", 0);
    Device& stranger = company.Join("", 1);
    company.Run(.2);
    // Turns the saved run into a different one, before it connects. It is loaded first, so that
    // saving changes nothing but the number.
    stranger.Ask([] {
        BattleData::Load();
        BattleData::data().gameId = 7;
        BattleData::Save();
    });
    ASSERT_TRUE(company.Until([&] { return stranger.Ask([] { return NetworkClient::active(); }); }));
    stranger.Script(false);
    EXPECT_TRUE(company.Until([&] { return stranger.Ask([] { return Reads(WhyHere::another_run); }); }, 5));
    EXPECT_EQ(stranger.Scene(), "Title");
    // Time for a late write, which the next checks would reveal.
    company.Run(2);
    EXPECT_EQ(stranger.Ask([] { return BattleData::data().gameId; }), 7) << "with this he would be let in the next time";
    // The number in memory was looked at above. Loading again shows whether the file has kept it
    // as well.
    stranger.Ask([] { BattleData::Load(); });
    EXPECT_EQ(stranger.Ask([] { return BattleData::data().gameId; }), 7);
    EXPECT_EQ(opener.Ask([] { return PlayerCount(); }), 1);
}

TEST_F(Coming, ARunWhoseHostWasKilledIsContinuedByAll) {
    Begin(3);
    LeaveLevel();
    ASSERT_TRUE(company.AllReach("Loading"));
    ChooseTalent();
    // Level, run number and each hero with its weapons, sorted and joined. Player numbers are left
    // out, so the text stays the same when the guests come back in another order.
    const auto heroes = [] {
        std::multiset<std::string> all{std::to_string(Level()), std::to_string(BattleData::data().gameId)};
        for (const auto& [id, player] : NetControllerManager::Inst()->id2Controllers) all.insert(HeroOf(id)->Class().name + WeaponsOf(id));
        return std::accumulate(all.begin(), all.end(), std::string());
    };
    const std::string before = Agreed(heroes);
    // Two vanish without a word, and the guest has to find out from the silence, hence the limit
    // of 13.
    host().Kill(), company[2].Kill();
    ASSERT_TRUE(company.AllReach("Title", 13));
    guest().Quit();

    company.Host(3, "--until 17", 0);
    // The former third player joins before the former second, so their numbers are exchanged. The
    // run must know its heroes by something other than the order of joining.
    for (const int earlier : {2, 1}) company.Join("--until 17", earlier);
    ASSERT_TRUE(company.UntilAll([] { return PlayerCount() == 3; }));
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    EXPECT_EQ(Agreed(heroes), before);
}

}  // namespace
