// A level over a network that loses, delays, reorders and doubles.
#include "game/enemies/enemy_controller.h"
#include "game/hud/hud_canvas.h"
#include "ledger.h"
#include "relay.h"
#include "restless.h"

namespace {

// Plays whole levels with the guests joined through relays that spoil the line, and checks that
// the devices still end with the same record. During play the ledgers are compared after each
// turn, and at the end so are the digests that the devices have printed. A second fixture cuts the
// line of a guest and looks at what both sides show until it is mended. The host has to be up
// before a relay can be set on its port, and the relay before the guest joins.
float longest_silence = 0;  // in a device: seconds between two of the host's heartbeats

// The order of the fields matters: they are unpacked by place below, and the long tests fill them
// in by place.
struct Evening {
    int players, levels, seed;
    Line line = {};
    bool restless = false;
};

void PlayOverABadLine(const Evening& evening) {
    const auto& [players, levels, seed, line, restless] = evening;
    Company company;
    const std::string options = "--sturdy --until " + std::to_string(levels + 1);
    company.Host(players, options + " --seed " + std::to_string(seed));
    std::deque<Relay> relays;
    // The host's port is kept from the start, so each relay leads to the host and not to the relay
    // before it. Three players make two relays, seeded 10 and 11 for seed 1.
    for (const int port = company.port; int(relays.size()) < players - 1;) {
        company.port = relays.emplace_back(port, 10 * seed + relays.size(), line).Port();
        company.Join(options);
    }
    LedgerCheck ledgers(line.lost > 0 ? 8 : 1);
    company.after_turns = [&] {
        // The relays go by the company's clock, so delays are measured in the same time as the
        // game.
        for (Relay& relay : relays) relay.Turn(company.Now());
        ledgers.Look(company);
    };

    // The last one is slow: its loading screen stands longer than the others wait for its record, and so does the level's first frame.
    Device& slow = company[players - 1];
    for (const auto& [scene, seconds] : {std::pair{"Loading", 7}, {"Scene_Game", 3}}) {
        ASSERT_TRUE(company.Until([&] { return slow.Scene() == scene; }, 120));
        slow.stalled = true;
        company.Run(seconds);
        slow.stalled = false;
    }
    ASSERT_TRUE(company.AllReach("Scene_Game"));
    // Each player fidgets by dice of his own: seed 2 gives 20, 21 and so on.
    for (int k = 0; restless && k < players; ++k) company[k].Ask([](int dice) { Fidget(dice); }, seed * 10 + k);
    company[1].Ask([] {
        // The timer is read at the end of each frame and its peak kept in the device. Between
        // levels there may be no player to read it from.
        World::At(World::frame_end, [](float) {
            if (OwnPlayer()) longest_silence = std::max(longest_silence, OwnPlayer()->heartBeatTimer);
        });
    });
    ASSERT_TRUE(company.AllReach("Loading", 900));
    const float silence = company[1].Ask([] { return longest_silence; });
    std::printf("The host was silent for %.1f s at most, in %.0f s.\n", silence, company.Now());
    EXPECT_LT(silence, 6) << "the hero was stopped";

    ASSERT_TRUE(company.AllEnd(900 * levels));
    const std::vector<std::string> digests = company[0].Lines("digest");
    // Two empty lists would be equal too, so the host must have printed at least one digest for
    // each level.
    EXPECT_GE(int(digests.size()), levels);
    for (int k = 0; k < players; ++k) {
        EXPECT_EQ(company[k].ExitCode(), 0) << "device " << k;
        EXPECT_EQ(company[k].Lines("digest"), digests) << "device " << k;
    }
    // That nothing differs means something only if enough was compared.
    EXPECT_GT(ledgers.compared, 100);
    EXPECT_EQ(ledgers.differs, std::set<std::string>());
    // On a line that loses, each of the three troubles must have come more than 20 times on every
    // relay.
    for (const Relay& relay : relays) EXPECT_TRUE(line.lost == 0 || std::min({relay.lost, relay.doubled, relay.overtaken}) > 20);
}

// --- Silence ---

class Silence : public InALevel {
protected:
    // Stays empty until the host has a port for it to lead to.
    std::optional<Relay> line;

    void SetUp() override {
        company.Host(2, "--sturdy --until 17");
        line.emplace(company.port, 1, Line{0, 0, .01, .04});
        company.port = line->Port();
        company.after_turns = [this] { line->Turn(company.Now()); };
        company.Join("--sturdy --until 17");
        ASSERT_TRUE(company.AllReach("Scene_Game"));
    }
};

TEST_F(Silence, AfterASecondASignHangsOverTheFriendAndTheHostsFoesStandStill) {
    const auto chases = [] {
        return std::ranges::any_of(FindAllOfType<RGEController>(), [](const Ref<RGEController>& foe) {
            return foe->awake && !foe->dead && !foe->temp_enemy && foe->move_direction() != Vec2();
        });
    };
    // A foe must be on the move first, or its standing still later would show nothing.
    ASSERT_TRUE(company.Until([&] { return guest().Ask(chases); }, 300));
    const auto signs = [] {
        // Players are 1 and 2, so 3 less one's own number is the other. His place in the team list
        // counts from 0.
        const Ref<RGController> other = HeroOf(3 - NetControllerManager::Inst()->localNetId);
        const int place = NetControllerManager::Inst()->localNetId == 1 ? 1 : 0;
        return int(other->Find("hp_bar/silent")->Active()) + int(UICanvas::GetInstance()->teaminfos[place]->Find("silent")->Active());
    };
    const auto foes = [] {
        Vec2 sum;
        for (const Ref<RGEController>& foe : FindAllOfType<RGEController>())
            if (foe->awake && !foe->temp_enemy) sum += foe->Position();
        return sum;
    };
    EXPECT_EQ(Agreed(signs), 0);
    line->cut = true;
    company.Run(1.3);
    // Two on each device: the sign over the friend's hero and the one beside his name in the team
    // list.
    EXPECT_EQ(Agreed(signs), 2);
    const Vec2 stand = guest().Ask(foes);
    company.Run(.3);
    EXPECT_LT(Distance(guest().Ask(foes), stand), .1f);
    line->cut = false;
    company.Run(1);
    EXPECT_EQ(Agreed(signs), 0);
}

// --- Whole levels ---

TEST(BadLine, ThreeSeeOneLevelThoughOneLoadsSlowly) { PlayOverABadLine({.players = 3, .levels = 1, .seed = 1}); }

// Long ones. SEED=3 plays another evening.
constexpr Line good{.lost = 0, .doubled = 0, .quickest = .01, .slowest = .02}, bad{.quickest = .1, .slowest = .2};

class TwoAreas : public testing::TestWithParam<std::tuple<std::string, int, Line>> {};
TEST_P(TwoAreas, RestlessHandsFindOneWorld) {
    const auto& [name, players, line] = GetParam();
    // Ten levels with restless hands, on seed 2 unless the environment names another.
    PlayOverABadLine({players, 10, std::getenv("SEED") ? std::atoi(std::getenv("SEED")) : 2, line, true});
}
// GoogleTest skips what begins with DISABLED_ unless it is told to run it too. Each case is named
// by the first part of its tuple.
INSTANTIATE_TEST_SUITE_P(DISABLED_All, TwoAreas,
                         testing::Values(std::tuple("Two", 2, good), std::tuple("Four", 4, good), std::tuple("FourOnABadLine", 4, bad)),
                         [](const auto& each) { return std::get<0>(each.param); });

}  // namespace
