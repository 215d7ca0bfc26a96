// Whole games, played by the scripted player on every device.
#include "company.h"

namespace {

void ExpectOneWorld(Company& company, int players, int levels) {
    const std::vector<std::string> hosts = company[0].Lines("digest");
    EXPECT_GE(int(hosts.size()), levels);
    for (int k = 0; k < players; ++k) {
        EXPECT_EQ(company[k].ExitCode(), 0) << "device " << k;
        EXPECT_EQ(company[k].Lines("digest"), hosts) << "device " << k;
    }
}

class Players : public testing::TestWithParam<int> {};

TEST_P(Players, SeeOneWorldFromTheTitleThroughTheFirstBoss) {
    Company company;
    company.Meet(GetParam(), "--sturdy --until 6");
    ASSERT_TRUE(company.AllEnd(3600));
    ExpectOneWorld(company, GetParam(), 5);
}

INSTANTIATE_TEST_SUITE_P(Together, Players, testing::Values(2, 4), testing::PrintToStringParamName());

// Too long for every check: --gtest_also_run_disabled_tests. SEED, PLAYERS and MODE in the environment choose the game.
TEST(Together, DISABLED_AWholeRunAndIntoASecondOne) {
    const auto chosen = [](const char* name, const char* usual) { return std::string(std::getenv(name) ? std::getenv(name) : usual); };
    const int players = std::stoi(chosen("PLAYERS", "4"));
    const std::string mode = chosen("MODE", "normal"), options = "--sturdy --verbose --until 99 --mode " + mode;
    Company company;
    Device& host = company.Host(players, options + " --seed " + chosen("SEED", "1"));
    for (int k = 1; k < players; ++k) company.Join(options);
    const auto broke_up = [&] { return int(company.Running().size()) < players; };
    ASSERT_TRUE(company.Until([&] { return host.Scene() == "Statements" || broke_up(); }, 20000));
    ASSERT_TRUE(company.AllReach("Statements"));
    ASSERT_TRUE(company.AllReach("Scene_Game", 300));
    ASSERT_TRUE(company.AllReach("Loading", 600));
    company.Run(.2);
    ExpectOneWorld(company, players, mode == "normal" ? 17 : 14);
}

}  // namespace
