// Evenings as they are at home: four play on a bad line, devices stand still for some seconds, and in nearly every level somebody leaves
// and comes back. The others play on, and whoever is there sees what they see.
#include "ledger.h"
#include "relay.h"

namespace {

// --- In a device ---

int LevelOfHero() { return Scene::Name() == "Scene_Game" && RGGameInfo::Inst()->isSetUp() && OwnHero() ? Level() : 0; }

// --- The evening ---

class AtHome : public testing::TestWithParam<int> {
protected:
    static constexpr int players = 4;
    static constexpr const char* options = "--sturdy --until 99";
    // A player's device, and after it has gone the one with the same saves.
    struct Seat {
        int device = 0, port = 0;
        double awake_at = 0, back_at = 0;
        std::set<int> levels = {};  // that this device has played
    };

    Company company;
    std::mt19937 dice{std::uint32_t(GetParam())};
    std::deque<Relay> relays;
    std::vector<Seat> seats;
    LedgerCheck ledgers{8};
    double next_hiccup = 0, next_leaving = 0;

    double Seconds(double least, double most) { return std::uniform_real_distribution(least, most)(dice); }
    int AnyGuest() { return std::uniform_int_distribution(1, players - 1)(dice); }
    Device& DeviceOf(const Seat& seat) { return company[seat.device]; }
    void Tell(int player, const std::string& what) {
        std::printf("%6.1f s: player %d %s\n", company.Now(), player + 1, what.c_str());
        std::fflush(stdout);
    }

    void Meet() {
        company.Host(players, options + Format(" --seed {0}", {std::to_string(GetParam())}));
        seats.push_back({});
        company.after_turns = [this] {
            for (Relay& relay : relays) relay.Turn(company.Now());
            ledgers.Look(company);
        };
        const int port = company.port;
        for (int player = 1; player < players; ++player) {
            company.port = relays.emplace_back(port, 10 * GetParam() + player, Line{.05, .02, .03, .12}).Port();
            seats.push_back({.device = player, .port = company.port});
            company.Join(options);
        }
        ASSERT_TRUE(company.AllReach("Scene_Game", 300));
        next_hiccup = company.Now() + Seconds(5, 30), next_leaving = company.Now() + Seconds(5, 30);
    }

    void StandStill() {
        const int player = std::uniform_int_distribution(0, players - 1)(dice);
        Seat& seat = seats[player];
        next_hiccup = company.Now() + Seconds(5, 40);
        if (!DeviceOf(seat).Runs() || DeviceOf(seat).stalled) return;
        const double seconds = Seconds(.5, 5);
        Tell(player, Format("stands still for {0} s in {1}", {std::to_string(seconds).substr(0, 3), DeviceOf(seat).Scene()}));
        DeviceOf(seat).stalled = true;
        seat.awake_at = company.Now() + seconds;
    }

    void Leave() {
        const int player = AnyGuest();
        Seat& seat = seats[player];
        next_leaving = company.Now() + Seconds(10, 70);
        if (!DeviceOf(seat).Runs() || DeviceOf(seat).stalled) return;
        const bool quits = dice() % 2;
        Tell(player, Format("{0} in {1}", {quits ? "quits" : "is killed", DeviceOf(seat).Scene()}));
        quits ? DeviceOf(seat).Quit() : DeviceOf(seat).Kill();
        CompareLevels(seat);
        seat.back_at = company.Now() + Seconds(.1, 40);
    }

    void ComeBack(int player) {
        Seat& seat = seats[player];
        Tell(player, "comes back");
        company.port = seat.port;
        company.Join(options, seat.device);
        seat = {.device = company.Started() - 1, .port = seat.port};
    }

    void Happen() {
        for (int player = 0; player < players; ++player) {
            Seat& seat = seats[player];
            if (DeviceOf(seat).stalled && company.Now() >= seat.awake_at) DeviceOf(seat).stalled = false;
            if (!DeviceOf(seat).Runs() && company.Now() >= seat.back_at) ComeBack(player);
            if (!DeviceOf(seat).stalled)
                if (const int level = DeviceOf(seat).Ask([] { return LevelOfHero(); })) seat.levels.insert(level);
        }
        if (company.Now() >= next_hiccup) StandStill();
        if (company.Now() >= next_leaving) Leave();
    }

    // A level that somebody has played was the same as the host's.
    static std::map<int, std::string> Levels(const Device& device) {
        std::map<int, std::string> levels;
        for (const std::string& line : device.Lines("digest level ")) levels[std::atoi(line.c_str() + 13)] = line;
        return levels;
    }
    void CompareLevels(const Seat& seat) {
        std::map<int, std::string> own = Levels(DeviceOf(seat)), hosts = Levels(company[0]);
        for (const int level : seat.levels)
            if (own.contains(level) && hosts.contains(level)) { EXPECT_EQ(own[level], hosts[level]) << "device " << seat.device; }
    }

    std::string Where() {
        std::string text;
        for (Seat& seat : seats) text += Format("device {0}: {1}; ", {std::to_string(seat.device), DeviceOf(seat).Scene()});
        return text;
    }
};

TEST_P(AtHome, NobodyLosesAnythingByAHiccupOrByLeavingForAMoment) {
    ASSERT_NO_FATAL_FAILURE(Meet());
    const int levels = std::getenv("LEVELS") ? std::atoi(std::getenv("LEVELS")) : 5;
    for (int level = 1; level <= levels; ++level) {
        const auto further = [&] { return company[0].Ask([] { return LevelOfHero(); }) > level; };
        const double most = company.Now() + 900;
        while (!further() && company[0].Runs() && company.Now() < most) company.Run(.2), Happen();
        ASSERT_TRUE(further()) << Where();
        Tell(0, Format("reaches level {0}", {std::to_string(level + 1)}));
    }
    for (const Seat& seat : seats) CompareLevels(seat);
    EXPECT_GT(ledgers.compared, 100);
    EXPECT_EQ(ledgers.differs, std::set<std::string>());
}
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, AtHome, testing::Range(0, 200));

}  // namespace
