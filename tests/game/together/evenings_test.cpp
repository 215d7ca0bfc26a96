// Evenings that go wrong. At a drawn moment of a game somebody quits, is killed or loses the line: whoever stays plays on, or stands at
// the title and reads why.
#include "game/data/saves/player_save_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/multiplayer/game_hub.h"
#include "game/multiplayer/network_manager.h"
#include "game/screens/title/title.h"
#include "in_a_level.h"
#include "relay.h"

namespace {

// --- In a device ---

bool ReadsWhy() {
    return std::ranges::any_of(FindAllOfType<Text>(), [&](const Ref<Text>& text) {
        return text->text.starts_with(Words(WhyHere::host_left)) || text->text.starts_with(Words(WhyHere::line_broke));
    });
}

bool Fights() {
    return MapManager::Instance() && std::ranges::any_of(MapManager::Instance()->all_room, [](auto& room) { return room->FightIsOn(); });
}

// False if the object is missing, has no Selectable or can't be used just now, so a test presses
// only what a player could press.
bool Press(std::string path) {
    const Ref<Object> button = FindObject(path);
    const Ref<Selectable> usable = button ? button->Get<Selectable>() : nullptr;
    if (!usable || !usable->Usable()) return false;
    usable->Submit();
    return true;
}

int GameId() { return BattleData::data().gameId; }

// --- The table ---

const std::string moments[] = {"the waiting room", "a talent's choice", "a load", "a fight", "a shop", "the statement"};
// The order is shared with the words in `ways`, and Draw picks a number from 0 to 2: a new way
// needs a change in both.
enum Way { quits, is_killed, loses_the_line };

class Evening : public InALevel {
protected:
    std::mt19937 dice;
    std::deque<Relay> relays;
    // `leaver` is an index into company, where 0 is the host. Only guests have a relay, so guest
    // number k hangs on relays[k - 1]. `game_id` stays 0 if the evening ends in the waiting room.
    int players = 0, leaver = 0, game_id = 0;
    std::string moment;
    Way way = quits;

    int Draw(int from, int to) { return std::uniform_int_distribution(from, to)(dice); }
    double Seconds(double most) { return std::uniform_real_distribution(0., most)(dice); }
    Device& Leaver() { return company[leaver]; }

    // Later steps go on drawing from the same dice, so an added or moved draw changes what a seed
    // stands for. The line is flushed at once, to be there even if the evening hangs.
    void Draw(int seed) {
        dice.seed(seed);
        players = Draw(2, 4), leaver = Draw(0, players - 1);
        moment = moments[Draw(0, std::size(moments) - 1)];
        way = Way(Draw(0, 2));
        static const char* const ways[] = {"quits", "is killed", "loses the line"};
        std::printf("Evening %d: of %d, number %d %s in %s.\n", seed, players, leaver + 1, ways[way], moment.c_str());
        std::fflush(stdout);
    }

    void Meet() {
        // The host's script rests until all guests have joined, so that it can't go on without
        // them.
        company.Host(players, "--sturdy --until 17").Script(false);
        // Kept apart because company.port is overwritten below with the port of each guest's
        // relay, while the relays themselves must lead to the host.
        const int port = company.port;
        company.after_turns = [this] {
            for (Relay& relay : relays) relay.Turn(company.Now());
        };
        for (int count = 2; count <= players; ++count) {
            company.port = relays.emplace_back(port, 1, Line{0, 0, .01, .04}).Port();
            company.Join("--sturdy --until 17");
            // The next guest starts only when everybody counts this one. So the order of joining
            // is fixed, and company[1] is surely the one behind relays[0].
            ASSERT_TRUE(company.UntilAll([](int count) { return PlayerCount() == count; }, count));
        }
        host().Script(true);
    }

    void Pass(const std::string& to) {
        LeaveLevel();
        ASSERT_TRUE(company.AllReach("Loading"));
        if (to != "Loading") ChooseTalent();
    }

    // A run before this one has left its things behind in every device.
    void LoseARun() {
        company.TakeOver();
        company.AskAll([] { Fall(); });
        ASSERT_TRUE(company.AllReach("Statements"));
        for (Device* each : company.Running()) each->Script(true);
        ASSERT_TRUE(company.AllReach("Scene_Game", 300));
    }

    void ReachTheMoment() {
        // An ASSERT in a called method leaves only that method; the wrapper makes this one stop as
        // well.
        ASSERT_NO_FATAL_FAILURE(Meet());
        if (moment == "the waiting room") {
            ASSERT_TRUE(company.AllReach("Multi_Room"));
            return company.Run(Seconds(3));
        }
        ASSERT_TRUE(company.AllReach("Scene_Game"));
        if (Draw(0, 2) == 0) { ASSERT_NO_FATAL_FAILURE(LoseARun()); }
        company.TakeOver();
        company.Run(2);
        // Asked after the run that may have been lost, so it is the id of the run in which
        // somebody will leave.
        game_id = Agreed([] { return GameId(); });
        if (moment == "a talent's choice") {
            ASSERT_NO_FATAL_FAILURE(Pass("Loading"));
            return company.Run(Seconds(8));
        }
        if (moment == "a load") {
            ASSERT_NO_FATAL_FAILURE(Pass("Loading"));
            host().Script(true);
            // Only the host is scripted here. Once its bundle is loaded, the pause of less than .4
            // seconds lets the leaving fall close behind that step of the load.
            ASSERT_TRUE(company.Until([&] { return host().Ask([] { return RGGameInfo::Inst()->bundleLoaded; }); }));
            return company.Run(Seconds(.4));
        }
        if (Draw(0, 1)) { ASSERT_NO_FATAL_FAILURE(Pass("Scene_Game")); }
        if (moment == "a fight") {
            for (Device* each : company.Running()) each->Script(true);
            ASSERT_TRUE(company.UntilAll([] { return Fights(); }));
            company.Run(Seconds(4));
        } else if (moment == "a shop") {
            Put("vending_machine", "machine");
            company.AskAll([] { Coins() = 500, Use("/machine"); });
            company.Run(Seconds(.5));
        } else {
            company.AskAll([] { Fall(); });
            ASSERT_TRUE(company.AllReach("Statements"));
            const int reader = Draw(0, players);  // who has read it already; nobody, if there is no such player
            if (reader < players) company[reader].Script(true);
            company.Run(Seconds(6));
        }
    }

    void Leave() {
        if (way == quits) return Leaver().Quit();
        if (way == is_killed) return Leaver().Kill();
        // If the host loses the line, all relays are cut; otherwise one. With leaver 2 that is
        // relays[1]. A relay that is cut already stays so.
        for (int k = 0; k < int(relays.size()); ++k) relays[k].cut = relays[k].cut || leaver == 0 || k == leaver - 1;
    }

    // Its saved run, if there is one, is the one of this evening.
    void ExpectAtTheTitle(Device& device) {
        EXPECT_TRUE(company.Until([&] { return device.Scene() == "Title"; }, 13)) << device.Scene();
        device.Script(false);
        company.Run(.5);
        EXPECT_TRUE(device.Ask([] { return ReadsWhy(); }));
        // The sum is 0 only if nobody is counted and the client is inactive too.
        EXPECT_EQ(device.Ask([] { return PlayerCount() + NetworkClient::active(); }), 0);
        company.Run(3);
        EXPECT_EQ(device.Scene(), "Title") << "something of the game was still to come";
        // Without a saved run the answer is 0, which is accepted. Any other id must be this
        // evening's; one left by the lost run before it would fail.
        const auto saved = [] { return PlayerSaveData::has_save_date ? GameId() : 0; };
        const int id = device.Ask(saved);
        EXPECT_TRUE(id == 0 || id == game_id) << id;
    }

    void ExpectTheOthersToPlayOn() {
        const auto stays = [&](Device* each) { return each != &Leaver(); };
        for (Device* each : company.Running()) each->Script(stays(each));
        // All conditions must hold in the same look at the devices. One who lost the line still
        // runs and is passed over. Of two players one remains, so the host must then count 1 and
        // play on alone.
        const auto together = [&] {
            return std::ranges::all_of(company.Running(), [&](Device* each) {
                return !stays(each) || (each->Ask([] { return PlayerCount(); }) == players - 1 && each->Scene() == "Scene_Game" &&
                                        each->Ask([] { return OwnHero() && OwnHero()->awake; }));
            });
        };
        EXPECT_TRUE(company.Until(together, 300));
    }

    void ComeBack() {
        Device& late = Leaver();
        const bool saved = late.Ask([] { return bool(PlayerSaveData::has_save_date); });
        // With no saved run there is nothing to continue, and the evening ends here without a
        // failure.
        if (!saved) return;
        relays[leaver - 1].cut = false;
        // The host must stand in a level with no change of scene under way before the other
        // knocks.
        const auto plays = [] { return Scene::Name() == "Scene_Game" && !RGGameInfo::Inst()->hub().ChangingScene(); };
        ASSERT_TRUE(company.Until([&] { return host().Ask(plays); }));
        company.TakeOver();
        EXPECT_TRUE(late.Ask([] { return Press("/Canvas/title_scene/button_bar/btn_continue"); }));
        company.Run(.5);
        EXPECT_TRUE(late.Ask([] { return Press("/Canvas/title_scene/window_multiplayer/tab2/btn_last_host"); }));
        EXPECT_TRUE(company.Until([&] { return late.Scene() == "Scene_Game"; }, 10)) << late.Scene();
        EXPECT_EQ(late.Ask([] { return PlayerCount(); }), players);

        LeaveLevel();
        ASSERT_TRUE(company.AllReach("Loading"));
        host().Script(true);
        EXPECT_TRUE(company.AllReach("Scene_Game"));
        std::printf("It came back.\n");
    }

    void Play(int seed) {
        SCOPED_TRACE("evening " + std::to_string(seed));
        Draw(seed);
        ASSERT_NO_FATAL_FAILURE(ReachTheMoment());
        // Taken before anybody leaves, as a device that quits or is killed may no longer be among
        // the running ones.
        const std::vector<Device*> before = company.Running();
        for (Device* each : before)
            if (leaver == 0 || each == &Leaver()) each->Script(false);  // it would end the game that has broken up
        Leave();
        if (leaver == 0) {
            for (Device* each : before)
                if (each != &host()) ExpectAtTheTitle(*each);
            return;
        }
        // The title is checked first, while the line is still cut; ComeBack mends it only after
        // the others have shown that they play on.
        if (way == loses_the_line) ExpectAtTheTitle(Leaver());
        ExpectTheOthersToPlayOn();
        if (way == loses_the_line) ComeBack();
    }
};

class Drawn : public Evening, public testing::WithParamInterface<int> {};
TEST_P(Drawn, EndsWellForAll) { Play(GetParam()); }
// Range leaves out its end: seeds 1 to 6 are played at each run, and 7 to 306 wait until disabled
// tests are asked for.
INSTANTIATE_TEST_SUITE_P(Few, Drawn, testing::Range(1, 7));
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, Drawn, testing::Range(7, 307));

}  // namespace
