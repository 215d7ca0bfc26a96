// What one device can show by itself: how objects are numbered, and which lists peers may share.
#include "../open_game.h"
#include "../pretend_players.h"
#include "engine/content/checks.h"
#include "game/dungeon/conditions.h"
#include "game/dungeon/map_manager_level.h"
#include "game/multiplayer/get_path.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/item_interface.h"

namespace {

// Checks two things that need no second device: the ids by which peers name objects, and the lists
// of contents they have in common. The Numbers tests start from an empty world with one pretended
// player, send uses by id and read in this string which of them ran. The last test opens the real
// game, swaps conditions in a map's template and collects what the content check complains about.
std::string used;

// A use that gets through leaves the object's name behind, so the string tells the order of the
// uses as well.
class Lever : public Behaviour, public ItemInterface {
public:
    void ItemTrigger(Ref<RGController>) override {}
    void SyncItemTrigger(Ref<RGController>, std::string) override { used += Name(); }
    bool CanUse() override { return true; }
};
CLASS(Lever, Behaviour) {}

class Numbers : public testing::Test {
protected:
    void SetUp() override {
        OpenEmptyWorld();
        PretendPlayers(1);
        // The numbering lives outside the test's world, so it is emptied before each test;
        // otherwise the ids expected below would depend on what ran earlier.
        RGGetPath::ResetDic();
    }
    void TearDown() override { Application::Stop(); }
};

TEST_F(Numbers, ObjectsOfOnePathAreToldApartByTheirOrderUntilTheLevelEnds) {
    const Ref<Object> parent = Object::Make("a"), first = Object::Make("b", parent), second = Object::Make("b", parent);
    // Both children have the same path, a/b, and still get different ids; asking by the second id
    // must lead to the second child, not to the first.
    EXPECT_EQ(RGGetPath::GetNetId(first), 124563);
    EXPECT_EQ(RGGetPath::GetNetId(second), 3861453);
    EXPECT_EQ(RGGetPath::GetTransform(3861453), second);
    EXPECT_FALSE(RGGetPath::GetEnemy(124563));
    RGGetPath::ResetDic();
    EXPECT_FALSE(RGGetPath::GetTransform(124563));
}

TEST_F(Numbers, UsesWaitForTheirObjectsInOrderAndNotWithoutBound) {
    const Ref<NetPlayerController> player = Object::Make("player")->Add<NetPlayerController>();
    player->controller = Content::FindTemplate("c00")->Get<RGController>();
    NetControllerManager::Inst()->id2Controllers[1] = player;
    // Both uses are sent before their objects are registered, A's first.
    for (const std::string name : {"A", "B"}) RGGetPath::Trigger({RGGetPath::GetNetId(name), 1});
    // B is registered first but has to wait, since A's use came earlier: nothing has run after the
    // first round. Once A is there both go through, A before B, which gives "AB".
    for (const auto& [name, then] : {std::pair{"B", ""}, {"A", "AB"}}) {
        RGGetPath::RegisterTransform(Object::Make(name)->Add<Lever>()->object());
        RGGetPath::ProcessUnhandleEvents();
        EXPECT_EQ(used, then);
    }
    player->controller = nullptr;

    // Ten thousand ids each leave a use, a kill and a seed for objects that never appear. The
    // bound allows one most_waiting for each of these three kinds.
    for (int id = 5000; id < 15000; ++id) RGGetPath::Trigger({id, 1}), RGGetPath::Kill({id, 0}), RGGetPath::KeepEarlySeed(id, 1);
    EXPECT_LE(RGGetPath::Waiting(), 3 * RGGetPath::most_waiting);
}

struct Complaints : ContentReport {
    std::string about;
    void Wrong(const std::string& asset, const std::string&) override { about += asset; }
    void Wrong(const std::string& table, int, const std::string&) override { about += table; }
};

TEST(SharedLists, AskForOwnProgressOnlyBesideSingleCondition) {
    OpenGame();
    for (const char* bundle : {"levelcommon", "levelobjects"})
        if (Content::HasBundle(bundle)) Content::LoadNow(bundle);
    auto& conditions = Content::FindTemplate("map_A1")->Get<MapManagerLevel>()->room_chest_distributions.at(0).conditions;
    const auto complaints = [&](std::vector<std::shared_ptr<ConditionBase>> tried) {
        // The template is shared, so its usual conditions are put back before the answer is
        // returned.
        const auto usual = std::exchange(conditions, tried);
        Complaints report;
        std::ranges::find(ContentChecks(), "shared lists", &ContentCheck::name)->run(report);
        conditions = usual;
        return report.about;
    };
    const auto alone = std::make_shared<SingleCondition>();
    EXPECT_EQ(complaints({std::make_shared<IndexCondition>()}), "");
    EXPECT_EQ(complaints({std::make_shared<RoomLevelCondition>()}), "map_A1");
    EXPECT_EQ(complaints({std::make_shared<MaterialCountCondition>(), alone}), "");
    alone->inverse = true;
    // The inverted SingleCondition no longer excuses its neighbour, as the plain one did just
    // above.
    EXPECT_EQ(complaints({std::make_shared<UnlockHeroCondition>(), alone}), "map_A1");
}

}  // namespace
