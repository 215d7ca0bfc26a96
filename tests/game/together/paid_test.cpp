// Somebody closes the game between the end of a run and home. Everybody has been paid for it, once.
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
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    run->coin_value = 100, run->kill_count = 20;
    run->got_pickable.push_back({emItemType::Material, "material_iron", 3});
}

std::string Owns() {
    return std::to_string(RGSaveManager::Inst()->GetGem()) + " gems, " +
           std::to_string(ItemData::data().GetMaterialCount("material_iron")) + " iron, " +
           std::to_string(StatisticData::data().GetEventCount("game_total")) + " runs";
}

void Tap() { FindOfType<UIStatement>()->OnBtnClick(); }

// --- The table ---

const std::string moments[] = {"LastFall", "SecondAfterIt", "Tombstone", "MagicStone", "UpAfterIt",
                               "Portal",   "Statement",     "Counting",  "Waiting"};
const std::string leavings[] = {"GuestQuits", "GuestIsKilled", "HostQuits", "HostIsKilled"};
using Case = std::tuple<std::string, std::string>;

class Paid : public InALevel, public testing::WithParamInterface<Case> {
protected:
    const std::string moment = std::get<0>(GetParam()), how = std::get<1>(GetParam());

    // The guest presses, as the one who has more to lose.
    void PressAt(const std::string& kind, double seconds) {
        Put(kind, "stone");
        guest().Ask([] { Use("/stone"); });
        company.Run(seconds);
    }

    void ReachTheMoment() {
        Begin(2);
        company.AskAll([] { Earn(); });
        if (moment == "Tombstone") return PressAt("rush_tombstone", .5);
        if (moment == "MagicStone") return PressAt("magic_stone_green", 3);
        if (moment == "UpAfterIt") {  // a friend helps him while the stone lights up
            guest().Ask([] { Fall(); });
            company.Run(.5);
            Put("magic_stone_green", "stone");
            host().Ask([] { Use("/stone"); });
            company.Run(1);
            company.AskAll([] { HeroOf(2)->DoReborn(false); });
            return company.Run(.5);
        }
        if (moment == "Portal") {
            company.AskAll([] { RGGameProcess::Inst()->this_index = 16; });
            LeaveLevel();
            return company.Run(.05);
        }
        guest().Ask([] { Fall(); });
        company.Run(1);
        host().Ask([] { Fall(); });
        if (moment == "LastFall") return company.Run(.1);
        if (moment == "SecondAfterIt") return company.Run(1);
        ASSERT_TRUE(company.AllReach("Statements"));
        company.Run(.5);
        const int taps = moment == "Counting" ? 1 : moment == "Waiting" ? 2 : 0;
        for (int tap = 0; tap < taps; ++tap) guest().Ask([] { Tap(); }), company.Run(.3);
    }

    // Started again, it stands at the title, and reads the statement to which that may lead.
    std::string OwnsInTheEnd(int saves) {
        Device& device = company.Start("", saves);
        device.Script(false);
        EXPECT_TRUE(company.Until([&] { return device.Scene() == "Title" || device.Scene() == "Statements"; }));
        company.Run(2);
        if (device.Scene() == "Statements") device.Ask([] { Tap(); }), company.Run(.5);
        EXPECT_FALSE(device.Ask([] { return bool(PlayerSaveData::has_save_date); })) << "it could be played, and paid, once more";
        const std::string owns = device.Ask([] { return Owns(); });
        device.Quit();
        return owns;
    }
};

TEST_P(Paid, EverybodyOnce) {
    ASSERT_NO_FATAL_FAILURE(ReachTheMoment());
    Device& leaver = how.starts_with("Host") ? host() : guest();
    how.ends_with("Killed") ? leaver.Kill() : leaver.Quit();
    company.Run(12);  // the other hears of it, and may come to his statement
    for (Device* each : company.Running()) each->Quit();
    const std::string expected = std::string(moment == "Portal" ? "810" : "60") + " gems, 3 iron, 1 runs";
    for (const int player : {0, 1}) {
        EXPECT_EQ(OwnsInTheEnd(player), expected) << "player " << player + 1;
        EXPECT_EQ(OwnsInTheEnd(player == 0 ? 2 : 4), expected) << "player " << player + 1 << ", one start later";
    }
}

std::string NameOfCase(const testing::TestParamInfo<Case>& each) { return std::get<0>(each.param) + "_" + std::get<1>(each.param); }

INSTANTIATE_TEST_SUITE_P(Some, Paid,
                         testing::Values(Case{"LastFall", "HostIsKilled"}, Case{"SecondAfterIt", "HostQuits"},
                                         Case{"Tombstone", "GuestQuits"}, Case{"UpAfterIt", "HostQuits"}, Case{"Waiting", "HostQuits"}),
                         NameOfCase);
INSTANTIATE_TEST_SUITE_P(DISABLED_All, Paid, testing::Combine(testing::ValuesIn(moments), testing::ValuesIn(leavings)), NameOfCase);

}  // namespace
