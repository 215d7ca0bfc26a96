// Chests that fight back, met as a player meets them.
#include <gtest/gtest.h>

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/dungeon/battery_chest.h"
#include "game/enemies/enemy_maker.h"
#include "game/enemies/enemy_weapon.h"
#include "game/enemies/kinds/chest_battery.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/drinks.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/hand.h"
#include "level.h"

namespace {

// Each test calls Enter itself with the chest room it needs, before anything else. TearDown then
// compares the error count with the one Enter took, so any error logged during the test fails it.
class GuardedChests : public testing::Test {
protected:
    // Level 7, with this as its chest room.
    void Enter(const std::string& chest_room) {
        OpenDungeon(true);
        Content::LoadNow("scene_game");
        BattleData::Reset();
        RGGameProcess::Inst()->this_index = BattleData::data().levelIndex = 7;
        BattleData::data().branchIndex = "A";
        RGGameInfo::Inst()->SetMapRandomSeed(12);
        // This is the loaded template's own list, shared with whoever loads the map later. It is
        // cut down to the wanted room only while the level is built and then put back.
        auto& rooms = ResourcesUtil::Load<MapManagerLevel>("map_A7")->room_chest_distributions;
        const auto usual = rooms;
        std::erase_if(rooms, [&](const ObjectDistribution& entry) { return entry.gameObject->name != chest_room; });
        Scene::Load("Scene_Game");
        Application::Run(4);
        rooms = usual;
        hero = RGGameSceneManager::GetInstance()->controller;
        // Enough health to outlast the attacks; whether he was hit is read from his armour
        // instead.
        hero->role_attribute->hp = hero->role_attribute->max_hp = 1000;
        for (const Ref<RGRoomX>& each : MapManagerLevel::GetInstance()->all_room)
            if (each->room_type == 3 && !room) room = each;  // special rooms come after it
        // Taken after loading, so only errors from the test itself count.
        errors = ErrorsLogged();
    }
    void TearDown() override {
        EXPECT_EQ(ErrorsLogged(), errors);
        World::Clear();
    }

    void Open(const Ref<Object>& chest) {
        // Close enough below the chest for it to become his current item, which the attack button
        // then uses.
        hero->SetPosition(chest->Position() - Vec2{0, .9f});
        Application::Run(.2);
        ASSERT_TRUE(hero->CompareItem(chest));
        hero->RoleAtk(true);
        hero->RoleAtk(false);
    }
    int LooseWeapons() const { return int(RGGameSceneManager::GetInstance()->temp_objects_parent->GetAllInChildren<RGWeapon>().size()); }

    Ref<RGController> hero;
    Ref<RGRoomX> room;
    int errors = 0;
};

TEST_F(GuardedChests, AMimicThatIsKilledGivesUpAWeaponAndCountsOnce) {
    Enter("room_mimic");
    const Ref<RGEController> mimic = room->GetInChildren<RGEController>();
    EXPECT_EQ(mimic->role_attribute->max_hp, 30 + 25);
    mimic->GetHurt(1000, hero->object());
    EXPECT_FALSE(mimic->dead) << "Asleep, it is a chest";
    Open(mimic->object());
    Application::Run(6);
    EXPECT_EQ(mimic->object()->tag, "Body_E");
    EXPECT_LT(hero->role_attribute->armor, hero->role_attribute->max_armor);
    // Read before the kill, as the count may not start at zero; only the difference matters.
    const int kills = RGGameProcess::Inst()->finds.object2Objtain["enemy_mimic"];
    mimic->GetHurt(1000, hero->object());
    Application::Run(8);
    EXPECT_EQ(LooseWeapons(), 1);
    EXPECT_EQ(RGGameProcess::Inst()->finds.object2Objtain["enemy_mimic"], kills + 1);
    // A killed mimic stays in the scene as a body, while one left alone is removed altogether.
    EXPECT_TRUE(mimic);
}

TEST_F(GuardedChests, AMimicThatIsLeftAloneIsGoneWithItsWeapon) {
    Enter("room_mimic");
    const Ref<RGEController> mimic = room->GetInChildren<RGEController>();
    Open(mimic->object());
    // The two waits add up to 11.2 seconds: it is still there at 9.8 and must be gone by the end.
    Application::Run(9.8);
    EXPECT_FALSE(mimic->dead);
    Application::Run(1.4);
    EXPECT_FALSE(mimic);
    EXPECT_EQ(LooseWeapons(), 0);
    EXPECT_TRUE(room->door_open);
}

TEST_F(GuardedChests, ChoosingABatteryChestShutsTheDoorsUntilTheOthersAreBeaten) {
    Enter("room_battery");
    const std::vector<Ref<ItemChestBattery>> chests = room->object()->GetAllInChildren<ItemChestBattery>();
    ASSERT_EQ(chests.size(), 3u);
    // Kept before opening, because the treasure then passes from the chest to the hero.
    const Ref<Object> prize = chests[1]->treasure;
    const Ref<Animator> labels = UICanvas::GetInstance()->anim;
    hero->SetPosition(chests[1]->Position() - Vec2{0, .9f});
    Application::Run(.2);
    EXPECT_TRUE(labels->GetBool("show_item_info")) << "Who chooses among weapons knows what they do";
    hero->SetPosition(chests[1]->Position() - Vec2{0, 4});
    Application::Run(.2);
    EXPECT_FALSE(labels->GetBool("show_item_info"));
    Open(chests[1]->object());
    EXPECT_FALSE(labels->GetBool("show_item_info"));
    Application::Run(12);
    EXPECT_EQ(prize->GetInParents<RGController>(true), hero);
    EXPECT_FALSE(room->door_open);
    EXPECT_LT(hero->role_attribute->armor, hero->role_attribute->max_armor);
    EXPECT_FALSE(chests[0]->treasure->Active() || chests[0]->Get<Collider>()->Enabled());

    const std::vector<Ref<EnemyAIChestBattery>> guards = room->object()->GetAllInChildren<EnemyAIChestBattery>();
    ASSERT_EQ(guards.size(), 2u);
    // The guards take the places of the two chests not chosen, the first guard at the first chest.
    EXPECT_LT(Distance(guards[0]->Position(), chests[0]->Position()), .1f);
    EXPECT_EQ(guards[0]->role_attribute->max_hp, 24 + 15);
    // The speed rises by .05 with each step of difficulty: .55 at index 0 and .7 at index 3.
    EXPECT_NEAR(guards[0]->smg->anim->speed, .8f - .1f - .05f * float(3 - PlayerSaveData::index_difficalty()), 1e-4f);
    guards[0]->GetHurt(1000, hero->object());
    // Hitting the fallen guard again must not count as beating the second one; the doors stay shut
    // until guards[1] falls too.
    guards[0]->GetHurt(1000, hero->object());
    Application::Run(1);
    EXPECT_FALSE(room->door_open);
    guards[1]->GetHurt(1000, hero->object());
    Application::Run(1);
    EXPECT_TRUE(room->door_open && room->IsClear());
    EXPECT_TRUE(chests[2]->Get<Animator>()->IsState("wrecked"));
}

TEST_F(GuardedChests, ATreasureThatIsRefusedStaysAndWakesNoGuard) {
    Enter("room_battery");
    const Ref<ItemChestBattery> chest = room->object()->GetAllInChildren<ItemChestBattery>()[1];
    Destroy(chest->treasure);
    const Ref<Object> drink = chest->treasure = Ware::Display(ResourcesUtil::Load("drink_milk"), chest->item);
    // At the limit of drinks he can't take another, so the chest must keep its treasure and leave
    // the doors open. Once the marks are cleared, the same chest works.
    BattleData::data().marks[ItemDrink::Mark] = ItemDrink::most_drinks;
    Open(chest->object());
    Application::Run(2);
    EXPECT_TRUE(drink && drink->Active() && room->door_open);
    BattleData::data().marks.clear();
    Open(chest->object());
    Application::Run(2);
    EXPECT_FALSE(drink || room->door_open);
}

TEST_F(GuardedChests, ALongRowOfBatteriesStillShowsTreasuresAndHasOneUse) {
    Enter("room_battery");
    const Ref<Object> row = Object::Make("row");
    // Nine chests instead of the room's three, to show that a chest far along the row still gets a
    // treasure name.
    for (int i = 0; i < 9; ++i) Clone(ResourcesUtil::Load("chest_battery"), row)->Get<ItemChestBattery>()->isPickable = true;
    Application::Run(.1);
    const std::vector<Ref<ItemChestBattery>> chests = row->GetAllInChildren<ItemChestBattery>();
    // Must come before the loop: this first yes uses up the row's single use, and each chest asked
    // afterwards, this one included, says no.
    EXPECT_TRUE(chests[4]->CanUse());
    for (const Ref<ItemChestBattery>& chest : chests) {
        EXPECT_NE(chest->GetTreasureName(), "");
        EXPECT_FALSE(chest->CanUse());
    }
}

}  // namespace
