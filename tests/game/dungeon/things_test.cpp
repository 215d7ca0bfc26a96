/*
 * Tries out things found in a dungeon: an item that sells after several askings, a transfer gate
 * that wants confirming while loot lies in its room, and fog that drifts through a room. Every
 * test opens the dungeon and clears the world, then builds by hand just the objects it needs.
 * Items are driven by calling ItemTrigger as a hero would, and the fog by stepping World::Frame.
 * BattleData is shared by whoever asks for it, so what a test changes there has to be put back.
 */
#include <gtest/gtest.h>

#include "game/characters/controller.h"
#include "game/dungeon/room_fog.h"
#include "game/dungeon/transfer_gate.h"
#include "game/foundation/lists/game_modes.h"
#include "game/objects/item_pickable.h"
#include "game/objects/state_item.h"
#include "level.h"

namespace {

// A seller who wants to be asked three times.
class Hesitant : public RGStateItem {
public:
    std::vector<int> states;
    bool willing = true;
    int sold = 0, refused = 0;
    bool Triggerable(Ref<RGController>) override { return willing; }
    void OnItemTriggerSuccess(Ref<RGController>) override { ++sold; }
    void OnItemTriggerFail(Ref<RGController>) override { ++refused; }
    void OnItemTriggerState(int state) override { states.push_back(state); }
};
CLASS(Hesitant, RGStateItem) {}

class Worthwhile : public ItemPickable {
public:
    // An empty start lets the component sit on a bare object that has nothing else on it.
    void WhenStarted() override {}
};
CLASS(Worthwhile, ItemPickable) {}

}  // namespace

TEST(Things, SomeWantToBeAskedSeveralTimes) {
    OpenDungeon();
    World::Clear();
    const Ref<RGController> hero = Clone(ResourcesUtil::Load("c00"))->Get<RGController>();
    const Ref<Hesitant> item = Object::Make("seller")->Add<Hesitant>();
    item->totalState = 3;
    item->talkStates = {"one hint"};
    for (int k = 0; k < 3; ++k) item->ItemTrigger(hero);
    // With totalState 3 the first two askings report states 1 and 2, and the third sells instead
    // of reporting a 3.
    EXPECT_EQ(item->states, (std::vector{1, 2}));
    EXPECT_EQ(item->sold, 1);

    item->willing = false;
    hero->item_tf = item->object();
    item->ItemTrigger(hero);
    EXPECT_EQ(item->refused, 1);
    EXPECT_TRUE(hero->in_item());  // asked again, it answers at once
    item->willing = true;
    item->ItemTrigger(hero);
    EXPECT_EQ(item->sold, 2);
    EXPECT_FALSE(hero->in_item());
}

TEST(Things, ThePortalAsksTwiceWhileSomethingLiesAround) {
    OpenDungeon();
    World::Clear();
    const Ref<RGController> hero = Clone(ResourcesUtil::Load("c00"))->Get<RGController>();
    const Ref<Object> room = Object::Make("room"), pile = Object::Make("pile", room);
    pile->Add<Worthwhile>();
    const Ref<Object> made = Object::Make("gate", room);
    made->Add<CircleCollider>()->SetTrigger(true);
    const Ref<RGTransferGate> gate = made->Add<RGTransferGate>();
    gate->ItemTrigger(hero);
    EXPECT_TRUE(gate->secondConfirm);
    EXPECT_TRUE(made->Get<CircleCollider>()->Enabled());
    // CanUse answers differently the second time, so the order and number of these calls matter.
    EXPECT_TRUE(gate->CanUse());
    EXPECT_FALSE(gate->CanUse());

    // Whoever has picked it up is asked no more.
    gate->secondConfirm = false;
    pile->SetActive(false);
    BattleData& run = BattleData::data();
    run.gameMode = emGameMode::RacingCar;  // where levels passed aren't counted
    run.passLevelIndexList.clear();
    gate->SetCreator("boss_koi");
    gate->ItemTrigger(hero);
    EXPECT_FALSE(made->Get<CircleCollider>()->Enabled());
    EXPECT_EQ(run.pass_boss.back(), "boss_koi");
    EXPECT_TRUE(run.passLevelIndexList.empty());
    // The checks above are EXPECT and not ASSERT, so this line is reached even if one of them
    // fails.
    run.gameMode = emGameMode::Normal;
}

TEST(Things, FogComesSlowlyAndGoes) {
    OpenDungeon();
    World::Clear();
    const Ref<RoomFog> fog = Clone(ResourcesUtil::Load("obj_fog_1"))->Get<RoomFog>();
    fog->FadeIn();
    fog->FadeOut(3);
    const auto run = [](float seconds) {
        // Steps of a fiftieth of a second, so two seconds are about a hundred frames.
        for (float t = 0; t < seconds; t += .02f) World::Frame(.02);
    };
    run(2);
    EXPECT_NEAR(fog->img->colour.a, .5f, .02f);
    EXPECT_NEAR(fog->Position().x, 1, .05f);
    run(3);
    EXPECT_FALSE(fog);

    // A guest's generated room has no size before the host's seed has come.
    const Ref<Object> place = Object::Make("room");
    const Ref<RGRoomX> room = place->Add<RGRoomX>();
    // The room's fields are filled in by hand below, so its own behaviour is kept out of the way.
    room->SetEnabled(false);
    room->room_type = 1;
    room->room_width = room->room_height = 0;
    place->Add<RoomFogCreator>();
    run(1);
    EXPECT_EQ(place->ChildCount(), 0);
    // The size comes a second late, and the creator must still notice it then.
    room->room_width = room->room_height = 15;
    run(5);
    EXPECT_EQ(place->ChildCount(), 1);
}
