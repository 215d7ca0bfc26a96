/*
 * Checks what a hero can take, buy, open or break: which thing counts as the one he stands at,
 * what it costs or gives, and how chests, drops and cages come to their contents. A test puts
 * things on the floor of Hall, walks the hero to them, lets frames pass and presses with
 * TriggerItem. Buffs, mode and level are set before a thing is made, since it may read them as it
 * starts. Wares counts sales and refusals, and Inside tells a chest's contents by name.
 */
#include "game/data/saves/item_data.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/dungeon/chests.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/box.h"
#include "game/objects/cage.h"
#include "game/objects/coin.h"
#include "game/objects/dropper.h"
#include "game/objects/item_pickable.h"
#include "game/objects/pots.h"
#include "game/weapons/weapon.h"
#include "hall.h"

namespace {

// Sells itself, if the hero may have it.
class Wares : public RGItem {
public:
    // The answer Triggerable gives, so a test can decide whether the next press ends in a sale or
    // a refusal.
    bool willing = true;
    int sold = 0, refused = 0;

    static Ref<Wares> At(Vec2 place);

protected:
    bool Triggerable(Ref<RGController>) override { return willing; }
    // The base's own handling of a success runs first, so the item behaves as a real one and is
    // counted besides.
    void OnItemTriggerSuccess(Ref<RGController> controller) override { RGItem::OnItemTriggerSuccess(controller), ++sold; }
    void OnItemTriggerFail(Ref<RGController>) override { ++refused; }
};
CLASS(Wares, RGItem) {}

Ref<Wares> Wares::At(Vec2 place) {
    const Ref<Object> made = Object::Make("wares");
    made->SetPosition(place);
    made->layer = layer_drop;
    // A trigger, so the hero can walk into it. With centres at 5 and 6.5, two such boxes span 4 to
    // 6 and 5.5 to 7.5 and overlap between 5.5 and 6.
    const Ref<BoxCollider> reach = made->Add<BoxCollider>();
    reach->SetSize({2, 2});
    reach->SetTrigger(true);
    return made->Add<Wares>();
}

// Empty when nothing lies in the chest's place, which tests use to tell an unopened chest or a
// spray of coins from a real find.
std::string Inside(const Ref<Object>& chest) {
    const Ref<Object> place = chest->Find("box05/item");
    return place->ChildCount() ? place->Child(0)->name : "";
}

}  // namespace

TEST_F(Hall, WhatAHeroStandsAtIsUsed) {
    const Ref<Wares> one = Wares::At({5, 0}), other = Wares::At({6.5f, 0});
    Run(.1);
    WalkTo({4.2f, 0});
    EXPECT_TRUE(hero->CompareItem(one->object()));
    // A mark to see when the state is reset: it must still be 2 after the hero has gone over to
    // the other one, and 0 once he comes back to this one.
    one->triggerState = 2;
    WalkTo({5.75f, 0});  // in reach of both: the last one counts
    EXPECT_TRUE(hero->CompareItem(other->object()));
    WalkTo({7.6f, 0});  // leaving the first doesn't take the second away
    EXPECT_TRUE(hero->CompareItem(other->object()));
    EXPECT_EQ(one->triggerState, 2);

    other->willing = false;
    // A refusal leaves the hero at the item, so he can try again; the sale that follows takes it
    // from him.
    hero->TriggerItem();
    EXPECT_EQ(other->refused, 1);
    EXPECT_TRUE(hero->in_item());
    other->willing = true;
    hero->TriggerItem();
    EXPECT_EQ(other->sold, 1);
    EXPECT_FALSE(hero->in_item());

    WalkTo({4.2f, 0});
    EXPECT_EQ(one->triggerState, 0);
    WalkTo({0, 0});
    EXPECT_FALSE(hero->in_item());

    // Of two who ask the host, the first one has it.
    EXPECT_TRUE(one->CanUse());
    EXPECT_FALSE(one->CanUse());
    // The item was given out a moment ago and would be denied to the next who asks; repeat lifts
    // that.
    one->repeat = true;
    EXPECT_TRUE(one->CanUse());
    EXPECT_EQ(RGItem::GetStringWithColor("x", 4), "<color=#FF8F01FF>x</color>");
    EXPECT_EQ(RGItem::GetStringWithColor("x", 6), "<color=#ffff00ff>x</color>");
}

TEST_F(Hall, WhatComesToLieBesideAStunnedHeroIsTakenAfterwards) {
    hero->Dizzy(.3f);
    for (const char* what : {"weapon_001", "material_wood"}) {
        const Ref<Object> thing = Put(what, hero->Position());
        // Longer than the .3 of the stun, so the check comes after the hero has recovered, without
        // his having moved.
        Run(.5);
        EXPECT_TRUE(hero->CompareItem(thing)) << what;
        // Removed at once, so the material of the second round doesn't compete with the weapon of
        // the first.
        DestroyNow(thing);
        hero->Dizzy(.3f);
    }
}

TEST_F(Hall, WhoLeavesOneThingStillStandsAtTheOther) {
    const Ref<Wares> one = Wares::At({5, 0}), other = Wares::At({6.5f, 0});
    one->item_name = "one", other->item_name = "other";
    WalkTo({4.2f, 0});
    // Lies where the hero already stands within reach of the first ware. Being the newer it comes
    // first, and once it is taken the ware must count again without a step.
    const Ref<Object> wood = Put("material_wood", {4.2f, 0});
    Run(.06);
    ASSERT_TRUE(hero->CompareItem(wood));
    hero->TriggerItem();
    Run(.1);
    EXPECT_TRUE(hero->CompareItem(one->object())) << "what is taken is gone";

    AddHud();
    const auto label = [] { return UICanvas::GetInstance()->object_tap->Find("Text")->Get<Text>()->text; };
    WalkTo({5.75f, 0});
    EXPECT_EQ(label(), "other");
    WalkTo({4.2f, 0});
    EXPECT_TRUE(hero->CompareItem(one->object()));
    EXPECT_EQ(label(), "one");

    // A gem wants no press, and takes none.
    const Ref<Object> gem = Put("material_gem", {4.2f, 1});
    Run(.06);
    EXPECT_TRUE(hero->CompareItem(one->object()));
    // Time enough for the gem to fly to the hero and be gone, while the label goes on naming the
    // ware he stands at.
    Run(1);
    EXPECT_FALSE(gem);
    EXPECT_EQ(label(), "one");

    // A second press must not buy what lies beside the first.
    WalkTo({5.75f, 0});
    // Both wares are in reach here. After the sale the hero stands at nothing, though the first is
    // still beside him; he has to move before it counts again.
    hero->TriggerItem();
    Run(.2);
    EXPECT_EQ(other->sold, 1);
    EXPECT_FALSE(hero->in_item());
    WalkTo({4.2f, 0});
    EXPECT_TRUE(hero->CompareItem(one->object()));

    // From one weapon straight to the next.
    Put("weapon_001", {15, 0});
    const Ref<Object> sword = Put("weapon_026", {16, 0});
    WalkTo({15, 0});
    // The weapons lie one unit apart and the steps are a tenth, so there must be no gap between
    // them where the hero stands at nothing. The label has to change together with the item, and
    // the walk ends at the sword.
    for (float x = 15; x < 16.5f; x += .1f) {
        WalkTo({x, 0});
        EXPECT_TRUE(hero->in_item()) << x;
        EXPECT_EQ(label(), ScriptLocalization::Get("weapon/" + hero->item_tf->name)) << x;
    }
    EXPECT_TRUE(hero->CompareItem(sword));
}

TEST_F(Hall, PricesRiseOnTheWayDown) {
    struct Case {
        int value, level;
        bool expert, defence;
        int price;
    };
    // A value of 30 costs the same on level 3, 37 on level 4 and 80 on level 16. ExpertShop on
    // level 5 makes it 25, which is 15 below the usual 40, not half of it. A value of 1 doesn't
    // sink to 0, 1000 stays as it is where 999 still rises to 2677, and Defence leaves the value
    // alone.
    for (const Case& c : {Case{30, 3, false, false, 30},
                          {30, 4, false, false, 37},
                          {30, 5, false, false, 40},
                          {30, 16, false, false, 80},
                          {30, 1, true, false, 15},
                          {30, 5, true, false, 25},
                          {1, 1, true, false, 1},
                          {999, 16, false, false, 2677},
                          {1000, 16, false, false, 1000},
                          {0, 16, false, false, 0},
                          {30, 16, false, true, 30}}) {
        SCOPED_TRACE(std::to_string(c.value) + " at " + std::to_string(c.level));
        run().buffs = c.expert ? std::vector{emBuff::ExpertShop} : std::vector<emBuff>();
        run().gameMode = c.defence ? emGameMode::Defence : emGameMode::Normal;
        RGGameProcess::Inst()->this_index = c.level;
        const Ref<Wares> item = Object::Make("wares")->Add<Wares>();
        item->item_value = c.value;
        // The price is worked out in the item's first frame, not when it is added, so there is
        // time to set the value before.
        World::Frame(.02);
        EXPECT_EQ(item->item_value, c.price);
    }
}

TEST_F(Hall, WhatPotionsGive) {
    struct Case {
        const char* pot;
        bool expert;
        int health, energy;
    };
    for (const Case& c : {Case{"health_pot", false, 2, 0},
                          {"health_pot", true, 4, 0},
                          {"energy_pot", false, 0, 50},
                          {"energy_pot", true, 0, 90},
                          {"restore_pot", false, 1, 40},
                          {"restore_pot", true, 2, 80},
                          {"health_pot_box", false, 2, 0}}) {
        SCOPED_TRACE(c.pot);
        // Written in both cases, so the buff of one pot doesn't last into the next.
        run().buffs = c.expert ? std::vector{emBuff::ExpertPot} : std::vector<emBuff>();
        // Health starts far enough below the maximum for the whole gain to show: the largest, 4,
        // leads from 5 to 9 of 20.
        hero->role_attribute->max_hp = 20;
        hero->role_attribute->hp = 5;
        hero->role_attribute->SetEnergy(10);
        const Ref<Object> pot = Put(c.pot, {3, 0});
        WalkTo({3, 0});
        EXPECT_TRUE(hero->CompareItem(pot));
        hero->TriggerItem();
        // For restore_pot with the buff that is 5 + 2 = 7 health, and 10 + 80 = 90 energy below.
        EXPECT_EQ(hero->role_attribute->hp, 5 + c.health);
        EXPECT_EQ(hero->role_attribute->energy(), 10 + c.energy);
        EXPECT_FALSE(hero->in_item());
        Run(.04);
        EXPECT_FALSE(pot);
        // Back out of reach, since the next pot is put on the same spot and should be walked up to
        // like the first.
        WalkTo({0, 0});
    }
    // Nobody rides: another pot takes the oil's place, under its name.
    const Ref<Object> oil = Put("armor_pot", {8, 0});
    Run(.04);
    EXPECT_FALSE(oil);
    ASSERT_TRUE(FindObject("/armor_pot"));
    EXPECT_TRUE(FindObject("/armor_pot")->Get<RGHealthPot>());
}

TEST_F(Hall, ABoxBreaksOnce) {
    const Ref<RGBox> box = Put("crate_castle", {6, 0})->Get<RGBox>();
    // The box has three points, so this blow would break it if it counted. Without a source it
    // takes nothing; two blows of 1 then leave 1 and the third breaks it. The fourth falls before
    // the box is removed and must be refused.
    EXPECT_FALSE(box->Hit(3, {}, 1));  // nobody did it
    EXPECT_TRUE(box->Hit(1, hero->object(), 1));
    EXPECT_TRUE(box->Hit(1, hero->object(), 1));
    EXPECT_EQ(box->hp, 1);
    EXPECT_TRUE(box->Hit(1, hero->object(), 1));
    EXPECT_FALSE(box->Hit(1, hero->object(), 1));
    Run(.1);
    EXPECT_FALSE(box);
}

// An orb that was collected goes back to the pool: its bonus must not go with it.
TEST_F(Hall, OrbsDontGrowWithUse) {
    run().ChangeAttribute(emRoleAttribute::ExtAddEnergy, 3);
    hero->role_attribute->SetEnergy(0);
    const Ref<RGEnergy> orb = Put("energy", {3, 0})->Get<RGEnergy>();
    const int value = orb->value;
    for (int use = 1; use <= 3; ++use) {
        // Does by hand what a flight to the hero would end in, three times with the same orb.
        orb->target = hero->object();
        orb->GetItem();
        // The bonus of 3 belongs to the hero and is added at each use. Were it kept in the orb,
        // the second use would already give value + 6.
        EXPECT_EQ(hero->role_attribute->energy(), use * (value + 3));
        EXPECT_EQ(orb->value, value);
    }
}

TEST_F(Hall, PushedOrbsGlideAndThenFlyToTheHero) {
    hero->role_attribute->SetEnergy(0);
    const Ref<Object> orb = Put("energy", {3, 0});
    orb->Get<RGEnergy>()->GetForce(1, 0, 14);
    Run(.4);
    EXPECT_GT(orb->Position().x, 4);
    // Three units to its left, so whatever energy he gains has come from the orb flying over.
    hero->SetPosition({orb->Position().x - 3, 0});
    Run(1.5);
    EXPECT_GT(hero->role_attribute->energy(), 0);
}

// While a wave is on, only energy comes from the other end of the field.
TEST_F(Hall, DefendersNeedNotFetchTheirEnergy) {
    run().gameMode = emGameMode::Defence;
    for (const bool fight : {true, false}) {
        scene->game_state = fight ? RGGameSceneManager::fight : RGGameSceneManager::idle;
        const Ref<Object> orb = Put("energy", {40, 0}), coin = Put("coin_1", {40, 3});
        Run(.5);
        // Half a second must bring the orb more than one unit nearer from 40 away, fighting or
        // not. The coin may do so only when no fight is on.
        EXPECT_LT(orb->Position().x, 39);
        EXPECT_EQ(coin->Position().x < 39, !fight);
        Destroy(orb);
        Destroy(coin);
    }
}

TEST_F(Hall, ChestsHoldTheSameForAll) {
    for (const char* kind : {"chest01", "chest_boss", "chest_company"}) {
        SCOPED_TRACE(kind);
        std::set<std::string> found;
        for (int seed = 1; seed <= 12; ++seed) {
            std::string first;
            // Two chests with one seed play two peers. Each takes a further number from the common
            // generator in between, so a chest that drew its contents there would differ.
            for (int peer = 0; peer < 2; ++peer) {
                const Ref<Chest> chest = Clone(ResourcesUtil::Load(kind))->Get<Chest>();
                chest->SetRGRandomSeed(seed);
                World::Frame(.02);
                Random::Range(0, 10);  // peers don't share this one
                chest->OpenChest();
                const std::string inside = Inside(chest->object());
                EXPECT_NE(inside, "");
                if (peer == 0)
                    first = inside;
                else
                    EXPECT_EQ(inside, first);
                found.insert(inside);
                Destroy(chest->object());
            }
        }
        // Without this, a kind that gave the same thing for each of the twelve seeds would pass as
        // well.
        EXPECT_GT(found.size(), 1u);
    }
}

TEST_F(Hall, AChestOpensOnceAndItsWeaponCanBeTaken) {
    const Ref<Object> chest = Put("chest01", {6, 0});
    bool told = false;
    chest->Get<RGChest>()->onOpen.Add([&] { told = true; });
    WalkTo({6, -.6f});
    ASSERT_TRUE(hero->CompareItem(chest));
    hero->TriggerItem();
    EXPECT_TRUE(told);
    // With its collider off, the opened chest can't be stood at again and doesn't hide the weapon
    // in front of it.
    EXPECT_FALSE(chest->Get<BoxCollider>()->Enabled());
    // Read now, while the weapon still lies in the chest; taking it moves it to the hero.
    const std::string weapon = Inside(chest);
    Run(1.5);
    ASSERT_TRUE(hero->in_item());  // it has come down to where the hero stands
    EXPECT_EQ(hero->item_tf->name, weapon);
    hero->TriggerItem();
    EXPECT_TRUE(hero->HasWeapon(weapon));
}

// Whoever could open it stands near enough to what it gives, all the time and on every side.
TEST_F(Hall, WhatAChestGivesIsInReachWhereverItOpens) {
    for (const char* kind : {"chest01", "chest_boss", "chest_company", "chest_material", "chest_gold_single_big", "daily_package"}) {
        SCOPED_TRACE(kind);
        const Ref<Object> chest = Put(kind, {6, 0});
        // Gathers the spots from which this chest can be used, on a grid around it with steps of
        // .5 and .3. What comes out of it must later be in reach from each of them.
        std::vector<Vec2> places;
        for (float x = 2; x <= 10; x += .5f)
            for (float y = -3; y <= 3; y += .3f) {
                WalkTo({x, y});
                if (hero->CompareItem(chest)) places.push_back(hero->Position());
            }
        // With few or no spots found, the checks below would pass without testing much.
        ASSERT_GT(places.size(), 20u);
        WalkTo(places.front());
        ASSERT_TRUE(hero->CompareItem(chest));
        // A chest that is still the hero's item after one press gets another, up to three.
        for (int press = 0; press < 3 && hero->CompareItem(chest); ++press) hero->TriggerItem();
        Run(.5);
        EXPECT_FALSE(hero->in_item());  // nobody takes by mistake what is still in the air
        // By now, a second after opening, the thing has landed and must be takeable.
        Run(.5);
        for (const Vec2 place : places) {
            WalkTo(place);
            EXPECT_TRUE(hero->in_item() && hero->item_tf->IsChildOf(chest)) << place.x - 6 << "/" << place.y;
        }
        WalkTo(places.front());
        // For 2.4 seconds the hero stands still and looks each tenth, so an item that moves while
        // it lies there must not slip out of reach.
        for (int tenth = 0; tenth < 24; ++tenth, Run(.1)) EXPECT_TRUE(hero->in_item());
        Destroy(chest);
        Run(.1);
    }
}

TEST_F(Hall, AWeaponFromAChestIsLaterAsNearAsAnyOther) {
    const Ref<Object> chest = Put("chest01", {6, 0});
    chest->Get<RGChest>()->OpenChest();
    const Ref<RGWeapon> weapon = chest->Find("box05/item")->Child(0)->Get<RGWeapon>();
    // The collider's own size, noted before the weapon has landed. Lying at the chest it has
    // another, so that it can be reached from wherever the chest was opened.
    const Vec2 own = weapon->Get<BoxCollider>()->size;
    Run(1.2);
    EXPECT_NE(weapon->Get<BoxCollider>()->size, own);
    WalkTo({6, -1.8f});
    hero->TriggerItem();
    ASSERT_TRUE(hero->HasWeapon(weapon->Name()));
    Run(.1);
    // Taking the weapon gives the old size back; with the other one it would keep the chest's
    // reach wherever it lay later.
    EXPECT_EQ(weapon->Get<BoxCollider>()->size, own);
}

TEST_F(Hall, ABigChestWantsToBeSteppedOn) {
    const Ref<Object> made = Put("chest_big", {8, 0});
    const Ref<RGChestBig> chest = made->Get<RGChestBig>();
    // Counts over the three places together, so a second helping would show as more than 3.
    const auto weapons = [&] {
        int count = 0;
        for (const Ref<Object>& place : chest->items) count += place->ChildCount();
        return count;
    };
    ASSERT_EQ(chest->items.size(), 3u);
    WalkTo({8, -.8f});
    ASSERT_TRUE(hero->CompareItem(made));
    hero->TriggerItem();  // the button does nothing
    EXPECT_TRUE(hero->in_item());
    EXPECT_EQ(weapons(), 0);
    WalkTo(chest->buttons[0]->Position());  // alone, one plate will do
    EXPECT_EQ(weapons(), 3);
    // Off the first plate, so that stepping on the second is a new event; it must bring nothing
    // more.
    WalkTo({0, 0});
    WalkTo(chest->buttons[1]->Position());
    EXPECT_EQ(weapons(), 3);
}

TEST_F(Hall, WhatWonFightsPay) {
    struct Case {
        int visits, weapons_low, weapons_high;  // of 300
    };
    // Between 7 and 8 visits weapons become rarer: 40 to 80 of 300 chests before, 5 to 33 after.
    // The bounds for pots are the same in both cases.
    for (const Case& c : {Case{7, 40, 80}, {8, 5, 33}}) {
        PlayerSaveData::first_in_room = c.visits;
        int pots = 0, weapons = 0, sprays = 0;
        for (int seed = 0; seed < 300; ++seed) {
            const Ref<RGChestRoomReward> chest = Clone(ResourcesUtil::Load("chest_room_reward"), {50, 50})->Get<RGChestRoomReward>();
            // Opening before the seed is known gives nothing and must not use the chest up, as the
            // same call has to work once the seed is set.
            chest->OpenChest();
            EXPECT_EQ(Inside(chest->object()), "");  // its contents aren't known yet
            chest->SetRGRandomSeed(seed * 7919);
            chest->OpenChest();
            const std::string inside = Inside(chest->object());
            // An empty chest has sprayed coins and orbs instead, a name ending in _pot is a
            // potion, and the rest count as weapons.
            ++(inside.empty() ? sprays : inside.ends_with("_pot") ? pots : weapons);
            // Counted at the first spray alone, because what later ones throw would be added to
            // what still lies there.
            if (inside.empty() && sprays == 1) {
                int coins = 0, orbs = 0;
                // Orbs are found as coins too, so they are told apart by their RGEnergy.
                for (const Ref<RGCoin>& coin : FindAllOfType<RGCoin>()) ++(coin->Get<RGEnergy>() ? orbs : coins);
                EXPECT_EQ(coins, 2);
                EXPECT_EQ(orbs, 2);
            }
            DestroyNow(chest->object());
        }
        EXPECT_GT(pots, 15);
        EXPECT_LT(pots, 50);
        EXPECT_GE(weapons, c.weapons_low);
        EXPECT_LE(weapons, c.weapons_high);
        // Cleared for the next case, whose first spray must again find two of each.
        for (const Ref<RGCoin>& coin : FindAllOfType<RGCoin>()) DestroyNow(coin->object());
    }
    // The number outlives this test, so it is put back for those that follow.
    PlayerSaveData::first_in_room = 0;
}

TEST_F(Hall, WhateverIsPickedUpSaysWhatItIsAndReadingThatChangesNothing) {
    // A copy from before, to compare at the end: asking for a name must not add a blueprint to
    // what the player has.
    const auto known = ItemData::data().blueprints;
    for (const std::string& name : Content::Templates())
        if (const Ref<ItemPickable> item = Content::FindTemplate(name)->Get<ItemPickable>(); item && name != "token_ticket") {
            const std::string told = PickableInfo(item->itemType, name, 1).GetPickableName(false);
            // Empty brackets, or a tag that closes right after it opens, show that a part of the
            // name was not found.
            EXPECT_FALSE(told.empty() || told.find("[]") != told.npos || told.find("></") != told.npos) << name << ": " << told;
        }
    EXPECT_EQ(ItemData::data().blueprints, known);
}

TEST_F(Hall, ThingsToCarryHome) {
    const Ref<ItemPickable> wood = Put("material_wood", {3, 0})->Get<ItemPickable>();
    wood->count = 3;
    WalkTo({3, 0});
    ASSERT_TRUE(hero->CompareItem(wood->object()));
    hero->TriggerItem();
    const PickableInfo expected{emItemType::Material, "material_wood", 3};
    // Three pieces from one object make one entry with a count of 3, not three entries.
    EXPECT_EQ(RGGameProcess::Inst()->finds.got_pickable, std::vector{expected});
    Run(.04);
    EXPECT_FALSE(wood);

    // A push ends before the wall.
    const Ref<ItemPickable> iron = Put("material_iron", {10, 0})->Get<ItemPickable>();
    const Ref<Object> wall = Object::Make("wall");
    wall->layer = layer_wall;
    wall->SetPosition({11.5f, 0});
    wall->Add<BoxCollider>()->SetSize({1, 4});
    World::Frame(.02);
    iron->GetForce(1, 0, 10);
    Run(1.4);
    // The wall is 1 wide around 11.5, so its near side is at 11; the iron stops half a unit before
    // it.
    EXPECT_NEAR(iron->Position().x, 10.5f, .02f);

    run().gameMode = emGameMode::Sandbox;
    const Ref<Object> none = Put("material_wood", {20, 0});
    EXPECT_FALSE(none && none->Active());
}

TEST_F(Hall, WhatFliesToItsHeroCountsOnceHoweverSlowTheFramesAre) {
    for (int i = 0; i < 20; ++i)
        for (const char* each : {"material_gem", "coin_0"}) Clone(ResourcesUtil::Load(each), Vec2{1.5f + .1f * float(i), 0});
    for (int frame = 0; frame < 60; ++frame) World::Frame(.05);
    // Twenty gems and twenty coins fly in during 60 slow frames, three seconds in all. A gem that
    // arrived in one frame and was taken again in the next would make more than 20 entries, and a
    // coin likewise more than 20 coins.
    EXPECT_EQ(RGGameProcess::Inst()->finds.got_pickable.size(), 20u);
    EXPECT_EQ(RGGameProcess::Inst()->coin_value, 20);
}

TEST_F(Hall, WhatIsDrawnAsASceneEndsIsSingleInTheNext) {
    const Template gear = ResourcesUtil::Load("material_gear");
    After(0, [gear] {
        // Asks for three gears, and the scene ends within the same call, before anything is done
        // with them.
        PickableDistribution::GetRandomComodity({{gear, 3, 3, 1}}, {});
        Scene::Load("Scene_Nowhere");
    });
    Run(.1);
    // Looks at the template itself: a 3 left there would pass to whatever is cloned from it in the
    // next scene.
    EXPECT_EQ(gear->Get<ItemPickable>()->count, 1);
}

TEST_F(Hall, DropsFollowTheStream) {
    const auto drop = [&](int seed, float by = 1) {
        const Ref<Object> foe = Object::Make("foe", Object::Make("room"));
        foe->SetPosition({30, 30});
        const Ref<RGDropper> dropper = foe->Add<RGDropper>();
        // The chances are one half for wood and for the pot, while the 3 for gears is more than
        // certain, so they must turn up for each seed.
        dropper->drops[ResourcesUtil::Load("material_wood")] = .5f;
        dropper->drops[ResourcesUtil::Load("material_gear")] = 3;
        dropper->goDrops[ResourcesUtil::Load("health_pot")] = .5f;
        // by is a switch, not a factor: anything above 1 doubles the chances once.
        if (by > 1) dropper->DoublePosibility();
        RGRandom stream;
        stream.SetRandomSeed(seed);
        // A chest's draw of three wood just before must not carry over: what the foe drops is
        // single, as the check on count demands.
        PickableDistribution::GetRandomComodity({{ResourcesUtil::Load("material_wood"), 3, 3, 1}}, {});  // for a chest
        dropper->DropItem(stream);
        std::string found;
        const Ref<Object> room = foe->Parent();
        // Starts at 1, because the foe itself is the room's first child.
        for (int i = 1; i < room->ChildCount(); ++i) {
            const Ref<Object> made = room->Child(i);
            found += made->name + " ";
            EXPECT_EQ(made->Get<BoxCollider>()->size, Vec2(1.5f, 1.5f)) << "easy to reach";
            const Ref<ItemPickable> item = made->Get<ItemPickable>();
            EXPECT_TRUE(!item || item->count == 1);
        }
        DestroyNow(room);
        return found;
    };
    std::set<std::string> all;
    int wood = 0, more_wood = 0;
    for (int seed = 1; seed <= 40; ++seed) {
        const std::string found = drop(seed);
        // The same seed once more, with a new foe and a new stream, must give the same things in
        // the same order.
        EXPECT_EQ(found, drop(seed));
        EXPECT_NE(found.find("material_gear"), found.npos);
        all.insert(found);
        wood += found.find("material_wood") != found.npos;
        more_wood += drop(seed, 2).find("material_wood") != found.npos;
    }
    // Wood or not and pot or not make four outcomes, so more than four means that something else
    // varies too, such as the number of gears.
    EXPECT_GT(all.size(), 4u);
    // One half of 40 would be 20; the bounds leave room for chance on both sides.
    EXPECT_GT(wood, 8);
    EXPECT_LT(wood, 32);
    EXPECT_EQ(more_wood, 40);  // an elite's one half has become a whole
    run().gameMode = emGameMode::Sandbox;
    EXPECT_EQ(drop(1), "");
}

TEST_F(Hall, ACageOpensWhenItsRoomIsWon) {
    const Ref<Object> cage = Put("cage_obj", {6, 0});
    cage->Get<CageItem>()->target_room_name = "room1_2";
    const auto won = [](const char* room) {
        ClearRoomEvent cleared;
        cleared.roomName = room;
        SimpleEventManager::Raise(cleared);
    };
    // Another room's victory must leave the cage shut, so the hero finds nothing to use beside it.
    won("room2_2");
    WalkTo({6, -.8f});
    EXPECT_FALSE(hero->in_item());
    won("room1_2");
    // The hero hasn't moved: the cage has to become usable for one who is already standing there.
    Run(.06);
    ASSERT_TRUE(hero->CompareItem(cage));
    hero->TriggerItem();  // asks first
    EXPECT_TRUE(hero->in_item());
    EXPECT_TRUE(cage->Find("img/intact")->Active());
    // The second press confirms; a second later the broken picture has replaced the intact one and
    // the cage has its the_npc.
    hero->TriggerItem();
    Run(1);
    EXPECT_TRUE(cage->Find("img/broken")->Active());
    EXPECT_TRUE(cage->Get<CageItem>()->the_npc);
}
