// Somebody closes the game between the end of a run and home. Everybody has been paid for it, once.
#include <random>

#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/screens/run/statement.h"
#include "in_a_level.h"

namespace {

// --- In a device ---

void Earn() {
    // This goes into the run, while Owns() reads the saved totals, so the iron shows up there only
    // once the run has been paid out.
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    run->coin_value = 100, run->kill_count = 20;
    run->finds.got_pickable.push_back({emItemType::Material, "material_iron", 3});
}

// Gems, iron and runs are joined in one string, so a single comparison catches a payment that is
// missing or made twice, as 6 iron or 2 runs would be.
std::string Owns() {
    return std::to_string(RGSaveManager::Inst()->GetGem()) + " gems, " +
           std::to_string(ItemData::data().GetMaterialCount("material_iron")) + " iron, " +
           std::to_string(StatisticData::data().GetEventCount("game_total")) + " runs";
}

// There must be a statement on the screen, for the result of the search isn't checked here.
// Callers make sure of it first.
void Tap() { FindOfType<UIStatement>()->OnBtnClick(); }

// --- The table ---

const std::string moments[] = {"LastFall", "SecondAfterIt", "Tombstone", "MagicStone", "UpAfterIt",
                               "Portal",   "Statement",     "Counting",  "Waiting"};
// The test takes these names apart: the beginning "Host" picks who leaves, the ending "Killed"
// picks how.
const std::string leavings[] = {"GuestQuits", "GuestIsKilled", "HostQuits", "HostIsKilled"};
using Case = std::tuple<std::string, std::string>;

class EndOfARun : public InALevel {
protected:
    // Started again, it stands at the title, and reads the statement to which that may lead.
    std::string OwnsInTheEnd(int saves) {
        Device& device = company.Start("", saves);
        device.Script(false);
        // The title may still lead on to a statement, so both scenes will do here, and which of
        // them it is gets decided two seconds later.
        EXPECT_TRUE(company.Until([&] { return device.Scene() == "Title" || device.Scene() == "Statements"; }));
        company.Run(2);
        if (device.Scene() == "Statements") device.Ask([] { Tap(); }), company.Run(.5);
        EXPECT_FALSE(device.Ask([] { return bool(PlayerSaveData::has_save_date); })) << "it could be played, and paid, once more";
        const std::string owns = device.Ask([] { return Owns(); });
        device.Quit();
        return owns;
    }

    // `devices`: that were started so far.
    void ExpectAllPaidOnce(int devices, const std::string& expected) {
        // Whoever still runs has to be closed before his saves are opened by another start.
        for (Device* each : company.Running()) each->Quit();
        // Each call of OwnsInTheEnd() starts one more device, and they are numbered on. With two
        // devices, 0 and 1, player 0 is started again as device 2, whose saves are then read by
        // device 3. Player 1 becomes device 4, so `next` goes 2, 4. A call more or less in this
        // loop would shift these numbers.
        for (int player = 0, next = devices; player < devices; ++player, next += 2) {
            EXPECT_EQ(OwnsInTheEnd(player), expected) << "player " << player + 1;
            EXPECT_EQ(OwnsInTheEnd(next), expected) << "player " << player + 1 << ", one start later";
        }
    }
};

class Paid : public EndOfARun, public testing::WithParamInterface<Case> {
protected:
    const std::string moment = std::get<0>(GetParam()), how = std::get<1>(GetParam());

    // The guest presses, as the one who has more to lose.
    void PressAt(const std::string& kind, double seconds) {
        Put(kind, "stone");
        guest().Ask([] { Use("/stone"); });
        company.Run(seconds);
    }

    // Moments with a way of their own return early, the others share the two falls at the end. A
    // failed ASSERT leaves only this method, so the caller has to check for it.
    void ReachTheMoment() {
        Begin(2);
        company.AskAll([] { Earn(); });
        if (moment == "Tombstone") return PressAt("rush_tombstone", .5);
        if (moment == "MagicStone") return PressAt("magic_stone_green", 3);
        if (moment == "UpAfterIt") {  // a friend helps him while the stone lights up
            // Every device has its own copy of the guest's hero, so all are told to raise him.
            // When somebody leaves, the stone was pressed 1.5 seconds ago.
            guest().Ask([] { Fall(); });
            company.Run(.5);
            Put("magic_stone_green", "stone");
            host().Ask([] { Use("/stone"); });
            company.Run(1);
            company.AskAll([] { HeroOf(2)->DoReborn(false); });
            return company.Run(.5);
        }
        if (moment == "Portal") {
            // The index is set on all devices before they leave the level. This moment is expected
            // to pay 810 gems instead of 60.
            company.AskAll([] { RGGameProcess::Inst()->this_index = 16; });
            LeaveLevel();
            return company.Run(.05);
        }
        // The host falls a second after the guest, so his is the last fall, from which the next
        // two moments are counted.
        guest().Ask([] { Fall(); });
        company.Run(1);
        host().Ask([] { Fall(); });
        if (moment == "LastFall") return company.Run(.1);
        if (moment == "SecondAfterIt") return company.Run(1);
        ASSERT_TRUE(company.AllReach("Statements"));
        company.Run(.5);
        // "Statement" has no branch of its own and comes out here with no tap.
        const int taps = moment == "Counting" ? 1 : moment == "Waiting" ? 2 : 0;
        for (int tap = 0; tap < taps; ++tap) guest().Ask([] { Tap(); }), company.Run(.3);
    }
};

TEST_P(Paid, EverybodyOnce) {
    ASSERT_NO_FATAL_FAILURE(ReachTheMoment());
    Device& leaver = how.starts_with("Host") ? host() : guest();
    how.ends_with("Killed") ? leaver.Kill() : leaver.Quit();
    company.Run(12);  // the other hears of it, and may come to his statement
    ExpectAllPaidOnce(2, std::string(moment == "Portal" ? "810" : "60") + " gems, 3 iron, 1 runs");
}

// GoogleTest takes only letters, digits and underscores in such a name, as in
// "LastFall_HostIsKilled".
std::string NameOfCase(const testing::TestParamInfo<Case>& each) { return std::get<0>(each.param) + "_" + std::get<1>(each.param); }

INSTANTIATE_TEST_SUITE_P(Some, Paid,
                         testing::Values(Case{"LastFall", "HostIsKilled"}, Case{"SecondAfterIt", "HostQuits"},
                                         Case{"Tombstone", "GuestQuits"}, Case{"UpAfterIt", "HostQuits"}, Case{"Waiting", "HostQuits"}),
                         NameOfCase);
// All 9 x 4 = 36 pairs. GoogleTest skips what begins with DISABLED_ unless it is asked to run that
// too.
INSTANTIATE_TEST_SUITE_P(DISABLED_All, Paid, testing::Combine(testing::ValuesIn(moments), testing::ValuesIn(leavings)), NameOfCase);

// --- Drawn ones ---

// Two to four end a run somehow, and read their statements or don't. Meanwhile one after the other closes the game.
class PaidAnyway : public EndOfARun, public testing::WithParamInterface<int> {
protected:
    // The parameter is the seed, so a failed case can be played again. One more Draw() anywhere
    // changes all that are drawn after it.
    std::mt19937 dice{std::uint32_t(GetParam())};
    int players = 0;
    std::vector<bool> reads;

    // Both ends can be drawn.
    int Draw(int from, int to) { return std::uniform_int_distribution(from, to)(dice); }

    // Lets up to `most_seconds` go by in steps of a tenth: 12 gives 0 to 120 steps. Those who read
    // tap at every fourth step, if their device still runs.
    void Pass(double most_seconds) {
        for (int steps = Draw(0, int(most_seconds * 10)); steps > 0; --steps) {
            company.Run(.1);
            for (int k = 0; k < players; ++k)
                if (reads[k] && steps % 4 == 0 && company[k].Runs())
                    company[k].Ask([] {
                        // The statement may not have come yet, or be gone already.
                        if (FindOfType<UIStatement>()) Tap();
                    });
        }
    }

    void EndTheRun(const std::string& kind) {
        if (kind != "fall") {
            Put(kind, "end");
            company[Draw(0, players - 1)].Ask([] { Use("/end"); });
            // In two of three cases the stone alone ends the run. Otherwise whoever still has a
            // hero falls .1 to 7 seconds later.
            if (Draw(0, 2) > 0) return;
            company.Run(Draw(1, 70) * .1);  // a last shot was still on its way
            return company.AskAll([] {
                if (OwnHero()) Fall();
            });
        }
        // They fall in order, 0 to .9 seconds apart, with no wait after the last.
        for (int k = 0; k < players; ++k) {
            company[k].Ask([] { Fall(); });
            if (k + 1 < players) company.Run(Draw(0, 3) * .3);
        }
    }
};

TEST_P(PaidAnyway, EverybodyOnce) {
    players = Draw(2, 4);
    // Three of four read their statement. This has to be filled before Pass() looks into it.
    for (int k = 0; k < players; ++k) reads.push_back(Draw(0, 3) > 0);
    Begin(players);
    company.AskAll([] { Earn(); });
    // "fall" stands here twice, so it is drawn half of the time.
    const std::string kinds[] = {"fall", "fall", "magic_stone_green", "rush_tombstone"}, kind = kinds[Draw(0, 3)];
    EndTheRun(kind);
    std::string story = Format("{0} end with {1}", {std::to_string(players), kind});
    company.Run(.1);
    for (int leavers = Draw(1, players); leavers > 0; --leavers) {
        Pass(12);
        Device& leaver = company[Draw(0, players - 1)];
        story += Format(", at {0} s one leaves {1}", {std::to_string(company.Now()), leaver.Scene()});
        Draw(0, 1) ? leaver.Kill() : leaver.Quit();
    }
    // GoogleTest prints the story only with a failure.
    SCOPED_TRACE(story);
    Pass(12);
    ExpectAllPaidOnce(players, "60 gems, 3 iron, 1 runs");
}
// Counting from 0 makes the number in a test's name its seed as well.
INSTANTIATE_TEST_SUITE_P(DISABLED_Many, PaidAnyway, testing::Range(0, 200));

}  // namespace
