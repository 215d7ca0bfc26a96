// The ways from the hero room into other modes.
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/game_modes.h"
#include "game/lobby/lobby_exit.h"
#include "game/modes/defence_mode_data.h"
#include "game/modes/mode_gate.h"
#include "game/screens/home/hero_choice.h"
#include "stage.h"

namespace {

// Takes a hero from the title through the choice in the hero room and then tries the ways into the
// defence and the boss rush. SetUp writes the event counts before the room loads and confirms the
// hero afterwards, so each test starts with somebody who can walk up to a gate. The tests then set
// gems, tickets, room level or runs, use the gate and compare what it says with what it has taken.
class Gates : public Stage {
protected:
    void SetUp() override {
        errors = ErrorsLogged();
        Open("Title");
        StatisticData::data().SetEventCount("evt_bossrush", 3, false);
        StatisticData::data().SetEventCount("pass", 1, false);
        Scene::Load("HeroRoom");
        Run(.4);
        const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
        choice->GetChoice(0, false);
        // Two confirmations, each with half a second before it.
        for (int k = 0; k < 2; ++k) Run(.5), choice->BtnConfirm();
        Run(1);
        hero = RGGameSceneManager::GetInstance()->controller;
        middle = hero->Position();
    }
    // Gives an empty reference if no gate leads to this mode.
    static Ref<Object> Gate(emGameMode mode) {
        for (const Ref<ModeGate>& gate : FindAllOfType<ModeGate>())
            if (gate->mode == mode) return gate->object();
        return {};
    }
    static int gems() { return RGSaveManager::Inst()->GetGem(); }
    // Adds first and then takes what is too much, so it works from any amount: with 30 owned and
    // 100 wanted it goes to 130 and consumes 30.
    static void Own(int wanted) { RGSaveManager::Inst()->AddGem(wanted), RGSaveManager::Inst()->ConsumeGem(gems() - wanted); }
};

}  // namespace

TEST_F(Gates, TheDefenceWantsRoomLevelEightAndItsWholePriceOnce) {
    const Ref<Object> gate = Gate(emGameMode::Defence);
    Own(100);
    PlayerSaveData::room_level = 7;
    Use(gate, 1);
    EXPECT_EQ(Label(), "");
    EXPECT_TRUE(Reads("Reach 3-1 on a run"));
    EXPECT_EQ(gate->Get<ModeGate>()->triggerState, 0);

    PlayerSaveData::room_level = 8;
    Use(gate, 1);
    Use(gate, 1);  // who walks away begins again
    EXPECT_EQ(Label(), "Gems to enter: <color=#4FC2FBFF>100</color>");
    EXPECT_FALSE(LobbyExit::Taken());

    // Kept from before the entry, because the gate adds its five to whatever is there.
    const int talents = run().buffCount;
    // Presses twice in a row; the second press must neither charge again nor add another five.
    for (int press = 0; press < 2; ++press) gate->Get<ModeGate>()->ItemTrigger(hero);
    ASSERT_TRUE(Eventually([] { return Scene::Name() == "Scene_Plot_Defence"; }, 5));
    BattleData::Load();
    EXPECT_EQ(gems(), 0);
    EXPECT_TRUE(run().IsDefenceMode() && run().defenceMode && run().defenceMode->baseHp == 30);
    EXPECT_EQ(run().buffCount, talents + 5);
}

TEST_F(Gates, OneGemTooFewEntersNothing) {
    PlayerSaveData::room_level = 8;
    Own(99);
    // One gem below the price of 100, at a room level that suffices, so nothing but the gems can
    // be the reason.
    Use(Gate(emGameMode::Defence), 2);
    EXPECT_FALSE(LobbyExit::Taken());
    EXPECT_EQ(gems(), 99);
}

TEST_F(Gates, TheHeraldAnswersByTicketsAndByTheDaysRuns) {
    const Ref<Object> herald = FindObject("/room/objects/npc_bossrush_mgr"), door = herald->Find("bossrush_door");
    ItemData& items = ItemData::data();
    const struct {
        int tickets_more, runs;
        const char* answer;
    } cases[] = {{0, 0, "item/br_no_item"}, {1, 3, "item/br_times_limit"}, {0, 2, "item/br_quest"}};
    // The cases build on each other: the ticket added in the second one is still there in the
    // third, where only the number of runs has changed from 3 to 2.
    for (const auto& [tickets_more, runs, answer] : cases) {
        if (tickets_more) items.AddMaterial("material_ticket_bossrush", tickets_more);
        items.bossrush_time = runs;
        Use(herald, 1);
        EXPECT_TRUE(Says(answer)) << answer;
        EXPECT_FALSE(door->Active());
    }
    Press(attack);
    // Two runs are used up and this one is the third, which leaves none.
    EXPECT_TRUE(Reads("The door is open! Left for today: 0"));
    Use(herald, 1);
    EXPECT_TRUE(Says("item/br_talk_1") || Says("item/br_talk_2"));
    // Opening the door and talking again cost nothing. The ticket goes and the run counts when he
    // passes the door.
    EXPECT_EQ(items.GetMaterialCount("material_ticket_bossrush"), 1);

    Use(door, 1);
    EXPECT_TRUE(run().IsBossRushMode());
    EXPECT_EQ(items.GetMaterialCount("material_ticket_bossrush"), 0);
    EXPECT_EQ(items.bossrush_time, 3);
}
