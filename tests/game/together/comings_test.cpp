// Evenings as they are at home: four play on a bad line, devices stand still for some seconds, and in nearly every level somebody leaves
// and comes back. The others play on, and whoever is there sees what they see.
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "ledger.h"
#include "relay.h"
#include "restless.h"

namespace {

// --- In a device ---

int LevelOfHero() { return Scene::Name() == "Scene_Game" && RGGameInfo::Inst()->isSetUp() && OwnHero() ? Level() : 0; }

// Runs inside a device and so sees that process's own players. On the host readyClient also tells
// for which scene each connection has reported.
std::string State() {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    std::string text = Format("level {0} of {1}", {std::to_string(Level()), std::to_string(PlayerCount())});
    if (NetControllerManager::netContinue) text += ", waits";
    for (const Ref<NetPlayerController>& player : players->controllers)
        text += Format(", player {0} {1}", {std::to_string(player->netId), !player->controller        ? "isn't there"
                                                                           : player->controller->dead ? "lies"
                                                                                                      : "stands"});
    for (const auto& [connection, scene] : players->readyClient)
        text += Format(", connection {0} is ready for {1}", {std::to_string(connection), scene});
    return text;
}

// --- The evening ---

class Evening : public testing::TestWithParam<int> {
protected:
    static constexpr int players = 4;
    static constexpr const char* options = "--sturdy --until 99";
    // A player's device, and after it has gone the one with the same saves.
    struct Seat {
        // The index of the process in company, which changes with each return, and the port at
        // which this player joins, which stays. Players other than the host have a relay of their
        // own behind that port.
        int device = 0, port = 0;
        double awake_at = 0, back_at = 0;
        std::set<int> levels = {};  // that this device has played
    };

    Company company;
    // Every draw of the evening comes from here, so the test's parameter settles who stands still,
    // who leaves and when. An extra draw anywhere shifts all that follow.
    std::mt19937 dice{std::uint32_t(GetParam())};
    std::deque<Relay> relays;
    std::vector<Seat> seats;
    LedgerCheck ledgers{8};
    // Makes Levels() cut each digest before " waves", so that only the part in front of it is
    // compared.
    bool in_passing = false;  // nobody fights
    bool restless = false;    // everybody presses at what lies about, and changes weapons

    double Seconds(double least, double most) { return std::uniform_real_distribution(least, most)(dice); }
    int Draw(int from, int to) { return std::uniform_int_distribution(from, to)(dice); }
    // The reference outlives later starts, because company keeps its devices in a deque that grows
    // at its end.
    Device& DeviceOf(const Seat& seat) { return company[seat.device]; }
    void Tell(int player, const std::string& what) {
        std::printf("%6.1f s: player %d %s\n", company.Now(), player + 1, what.c_str());
        std::fflush(stdout);
    }

    void Meet() {
        company.Host(players, options + Format(" --seed {0}", {std::to_string(GetParam())}));
        seats.push_back({});
        // The relays have to be turned in every round, since what the guests send and receive
        // passes through them. Both calls see the clock after the round has been counted.
        company.after_turns = [this] {
            for (Relay& relay : relays) relay.Turn(company.Now());
            ledgers.Look(company);
        };
        // Kept aside because the loop overwrites company.port with the port of each relay, while
        // all relays must lead to the host. The relays get distinct numbers: in evening 7 they are
        // 71, 72 and 73.
        const int port = company.port;
        for (int player = 1; player < players; ++player) {
            company.port = relays.emplace_back(port, 10 * GetParam() + player, Line{.05, .02, .03, .12}).Port();
            seats.push_back({.device = player, .port = company.port});
            company.Join(options);
        }
        ASSERT_TRUE(company.AllReach("Scene_Game", 300));
    }

    // Anybody may stand still, the host too. If the one drawn is gone or stalled already, nothing
    // happens and nobody else is drawn in his place.
    void StandStill() {
        const int player = Draw(0, players - 1);
        Seat& seat = seats[player];
        if (!DeviceOf(seat).Runs() || DeviceOf(seat).stalled) return;
        const double seconds = Seconds(.5, 5);
        Tell(player, Format("stands still for {0} s in {1}", {std::to_string(seconds).substr(0, 3), DeviceOf(seat).Scene()}));
        // From now on Company::Running() passes the device over, so it gets no turns. Its process
        // still answers Ask, which plays no frame.
        DeviceOf(seat).stalled = true;
        seat.awake_at = company.Now() + seconds;
    }

    // Draws from 1, since the game lives in the host's device and the evening would end with it.
    void Leave() {
        const int player = Draw(1, players - 1);
        Seat& seat = seats[player];
        if (!DeviceOf(seat).Runs() || DeviceOf(seat).stalled) return;
        const bool quits = dice() % 2;
        Tell(player, Format("{0} in {1}", {quits ? "quits" : "is killed", DeviceOf(seat).Scene()}));
        quits ? DeviceOf(seat).Quit() : DeviceOf(seat).Kill();
        // The output file outlives the process, so the digests can still be read. It has to happen
        // before ComeBack(), which replaces the seat and with it the set of levels.
        CompareLevels(seat);
        seat.back_at = company.Now() + Seconds(.1, 40);
    }

    // Joins with a copy of the old device's saves. The new process is the last one started: if
    // device 1 of four leaves first, its player returns as device 4, with an empty set of levels.
    void ComeBack(int player) {
        Seat& seat = seats[player];
        Tell(player, "comes back");
        // Join() connects to company.port, which still holds the port of whoever joined last.
        company.port = seat.port;
        company.Join(options, seat.device);
        seat = {.device = company.Started() - 1, .port = seat.port};
    }

    void WakeAndComeBack() {
        for (int player = 0; player < players; ++player) {
            Seat& seat = seats[player];
            if (DeviceOf(seat).stalled && company.Now() >= seat.awake_at) DeviceOf(seat).stalled = false;
            if (!DeviceOf(seat).Runs() && company.Now() >= seat.back_at) ComeBack(player);
            // A stalled device counts as being in no level, and one that has ended answers 0 by
            // itself.
            const int level = DeviceOf(seat).stalled ? 0 : DeviceOf(seat).Ask([] { return LevelOfHero(); });
            // Happens once for each device, when it is first seen in a level, because the next
            // line fills the set. It must therefore stay in front of that line.
            if (level && restless && seat.levels.empty()) DeviceOf(seat).Ask([](int dice) { Fidget(dice); }, int(dice()));
            if (level) seat.levels.insert(level);
        }
    }

    // A level that somebody has played was the same as the host's. In passing he may not have heard yet who would fight there.
    std::map<int, std::string> Levels(const Device& device) const {
        std::map<int, std::string> levels;
        // "digest level " has 13 characters, so atoi starts at the number: "digest level 3 ..."
        // goes under 3. A later digest of the same level replaces the earlier one. Without "
        // waves" find gives npos, and the whole line is kept.
        for (const std::string& line : device.Lines("digest level "))
            levels[std::atoi(line.c_str() + 13)] = line.substr(0, in_passing ? line.find(" waves") : line.npos);
        return levels;
    }
    void CompareLevels(const Seat& seat) {
        // Device 0 is the host throughout, as Leave() spares it. A level is compared if the seat
        // was seen in it and both have printed a digest.
        std::map<int, std::string> own = Levels(DeviceOf(seat)), hosts = Levels(company[0]);
        for (const int level : seat.levels)
            if (own.contains(level) && hosts.contains(level)) { EXPECT_EQ(own[level], hosts[level]) << "device " << seat.device; }
    }

    // For whoever reads why an evening has come to a halt.
    std::string Where() {
        std::string text;
        for (Seat& seat : seats)
            text += Format("\ndevice {0}: {1} {2}",
                           {std::to_string(seat.device), DeviceOf(seat).Scene(), DeviceOf(seat).Ask([] { return State(); })});
        return text;
    }
};

// --- Whole levels, played by the scripted players ---

using AtHome = Evening;

TEST_P(AtHome, NobodyLosesAnythingByAHiccupOrByLeavingForAMoment) {
    ASSERT_NO_FATAL_FAILURE(Meet());
    restless = GetParam() % 2;
    double next_hiccup = company.Now() + Seconds(5, 30), next_leaving = company.Now() + Seconds(5, 30);
    const int levels = std::getenv("LEVELS") ? std::atoi(std::getenv("LEVELS")) : 5;
    for (int level = 1; level <= levels; ++level) {
        // While the host changes scenes LevelOfHero() gives 0, so this turns true when he stands
        // in the next level, not when he leaves the old one.
        const auto further = [&] { return company[0].Ask([] { return LevelOfHero(); }) > level; };
        // The 900 seconds are counted in frames and start anew with each level.
        for (const double most = company.Now() + 900; !further() && company[0].Runs() && company.Now() < most;) {
            company.Run(.2);
            WakeAndComeBack();
            // The next time is drawn even if StandStill() found nobody to stall, so a failed try
            // isn't repeated at once.
            if (company.Now() >= next_hiccup) StandStill(), next_hiccup = company.Now() + Seconds(5, 40);
            if (company.Now() >= next_leaving) Leave(), next_leaving = company.Now() + Seconds(10, 70);
        }
        ASSERT_TRUE(further()) << Where();
        Tell(0, Format("reaches level {0}", {std::to_string(level + 1)}));
    }
    for (const Seat& seat : seats) CompareLevels(seat);
    // Without this an evening in which hardly anything was compared would pass, since differs
    // would be empty then too.
    EXPECT_GT(ledgers.compared, 100);
    EXPECT_EQ(ledgers.differs, std::set<std::string>());
}
// GoogleTest passes over suites with this prefix unless it is told to run disabled tests. The
// parameters go from 0 to 199.
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, AtHome, testing::Range(0, 200));

// --- One way on after the other, without a fight between ---

class WaysOn : public Evening {
protected:
    // Scripts bring the devices into a level, and let go there.
    void HandOver() {
        for (int player = 0; player < players; ++player) {
            Device& device = DeviceOf(seats[player]);
            if (!device.Runs() || device.stalled) continue;
            const bool stands = device.Ask([] { return LevelOfHero() > 0; });
            // Called again and again, so a device is back in the script's hands whenever its hero
            // is in no level, and a returned one is brought along like the others.
            device.Script(!stands);
            if (!stands) continue;
            const int coins = 100 + player;
            // Level 1 sets the purse, later levels just read it: player 2 gets 101 there and must
            // still have 101 after every way, hiccup and return. The amount is an argument because
            // a question can't capture.
            const auto purse = [](int coins) {
                // Whoever leaves the first level again has what he came with.
                if (Level() == 1 && std::exchange(Coins(), coins) != coins) RGGameProcess::Inst()->SetUpPlayerInfo();
                return Coins();
            };
            EXPECT_EQ(device.Ask(purse, coins), coins) << "player " << player + 1 << " at " << company.Now();
        }
    }

    bool AllStand() {
        // An ended device answers false, so this waits for its return. One that is in no game, or
        // waits to continue, doesn't hold the others up.
        return std::ranges::all_of(seats, [&](const Seat& seat) {
            return DeviceOf(seat).Ask([] { return PlayerCount() == 0 || LevelOfHero() || NetControllerManager::netContinue; });
        });
    }

    void GoOn(const std::string& way) {
        const auto put = [](std::string way) {
            if (!LevelOfHero()) return;
            if (way == "fall") return Fall();
            const Ref<Object> kind =
                way == "rift" ? ResourcesUtil::Load("room_rift_1")->Find("enemy_group/rift") : ResourcesUtil::Load(way);
            Clone(kind, MapManager::Instance()->centerPoint + Vec2{0, 4})->name = "way";
        };
        // Goes over the seats and not over Running(), so a stalled device has the way too when it
        // wakes.
        for (const Seat& seat : seats) DeviceOf(seat).Ask(put, way);
        company.Run(.1);
        // Starts with a random player and goes on to the next who stands in a level, from 3 round
        // to 0. Somebody has to stand in one, or the search doesn't end.
        int presser = Draw(0, players - 1);
        while (!DeviceOf(seats[presser]).Ask([] { return LevelOfHero(); })) presser = (presser + 1) % players;
        if (way != "fall") DeviceOf(seats[presser]).Ask([] { Use("/way"); });
        Tell(presser, "goes on by " + way);
    }
};

TEST_P(WaysOn, TakeEverybodyAlongAndPayAll) {
    in_passing = true;
    ASSERT_NO_FATAL_FAILURE(Meet());
    // Each process has its own BattleData, so every device must be told.
    company.AskAll([] { BattleData::data().factors.push_back(emBattleFactor::RebornTwice); });
    HandOver();
    bool last = false;  // whoever leaves now would miss it
    const auto until = [&](const std::function<bool()>& there, double most_seconds) {
        for (const double most = company.Now() + most_seconds; !there() && company.Now() < most;) {
            company.Run(.1);
            // Once the host has left the level in a last phase, nobody is brought back any more.
            if (!last || company[0].Scene() == "Scene_Game") WakeAndComeBack(), HandOver();
            // One step in 51, at about a tenth of a second each, makes a try roughly every five
            // seconds.
            if (Draw(0, 50) == 0) StandStill();
            if (!last && Draw(0, 70) == 0) Leave();
        }
        return there();
    };
    // The level is asked first, as there may be no own hero to look at without one.
    const auto stands = [&] { return company[0].Ask([] { return LevelOfHero() > 0 && OwnHero()->awake; }); };
    const int all_fall = Draw(0, 11);
    for (int turn = 0; turn < 12; ++turn) {
        if (turn == all_fall) {
            last = true;
            // All have to be there before the fall, or somebody would be left standing.
            ASSERT_TRUE(until([&] { return AllStand(); }, 40)) << Where();
            GoOn("fall");
            if (Draw(0, 1)) Leave();
            ASSERT_TRUE(until(stands, 20)) << Where();
            last = false;
        }
        const double at = company.Now() + Seconds(0, 6);
        until([&] { return company.Now() >= at; }, 10);
        GoOn(Draw(0, 2) ? "rift" : "transfer_gate");
        // The host has to be seen leaving first. Otherwise the next wait would be over at once, in
        // the old level.
        ASSERT_TRUE(until([&] { return !stands(); }, 40)) << Where();
        ASSERT_TRUE(until(stands, 120)) << Where();
    }
    last = true;
    ASSERT_TRUE(until([&] { return AllStand(); }, 40)) << Where();
    const std::string ends[] = {"fall", "magic_stone_green", "rush_tombstone"};
    GoOn(ends[Draw(0, 2)]);
    ASSERT_TRUE(until([&] { return company[0].Scene() == "Statements"; }, 40)) << Where();
    // Nobody wakes the stalled ones after the host has left the level, and Running() would leave
    // them out of the check below.
    for (Seat& seat : seats) DeviceOf(seat).stalled = false;
    company.Run(3);
    for (Device* each : company.Running())
        if (each->Ask([] { return PlayerCount(); }) > 0) {
            // The game must have been counted exactly once on each device still in it, neither
            // missed nor doubled by a hiccup.
            EXPECT_EQ(each->Ask([] { return StatisticData::data().GetEventCount("game_total"); }), 1) << Where();
        }
    EXPECT_EQ(ledgers.differs, std::set<std::string>());
}
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, WaysOn, testing::Range(0, 200));

}  // namespace
