/*
 * Plays what the hero meets in side rooms: portals, sellers, guests, givers, trainers and
 * captives. A typical test places somebody, walks the hero up, presses once to hear the terms and
 * again to agree, lets time pass, and then checks coins, words, the hero's body and the run's
 * data. Coins and run() are shared by everything in a test, so they are set before the deal that
 * depends on them. Several tests that go through a list call TearDown and SetUp for each entry,
 * which replaces the hero and the scene; whatever is taken from them must be fetched again
 * afterwards.
 */
#include <nlohmann/json.hpp>
#include <set>

#include "game/companions/mercenary_controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/tables/pickable_distribution.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/cage.h"
#include "game/objects/drinks.h"
#include "game/objects/item_pickable.h"
#include "game/objects/people/hiring.h"
#include "game/objects/pots.h"
#include "game/objects/talk_trigger.h"
#include "game/objects/trade/paid_talk.h"
#include "game/weapons/weapon_item_base.h"
#include "side_room.h"

TEST_F(SideRoom, ThePortalSaysWhatItsFirstPressAsks) {
    const Ref<Object> room = Object::Make("room");
    Place("transfer_gate")->SetParent(room);
    // The wood shares the portal's parent and lies out of the hero's reach, so something is still
    // left in the room when he presses.
    Put("material_wood", far_away)->SetParent(room);
    Approach();
    Press();
    EXPECT_EQ(Label(), Talk::Words("object/gate_asks"));
}

TEST_F(SideRoom, ThePortalAnswersWhoeverTouchesItsPicture) {
    const Ref<Object> portal = Place("transfer_gate");
    const Rect picture = portal->Find("img")->Get<SpriteRenderer>()->Bounds(), body = hero->Get<Collider>()->Bounds();
    // Half the sum of both sizes is the distance between centres at which two boxes just meet; .1
    // less makes them overlap. A picture 3 wide and a body 1 wide give 2 - .1 = 1.9. The hero is
    // moved by his position and not by the centre of his body, so feet carries the difference.
    const Vec2 apart = (picture.Size() + body.Size()) / 2 - Vec2{.1f, .1f}, feet = hero->Position() - body.Centre();
    for (const Vec2 side : {Vec2{-1, -1}, Vec2{0, -1}, Vec2{1, -1}, Vec2{-1, 0}, Vec2{1, 0}, Vec2{0, 1}}) {
        // He leaves before each side, so that a touch left over from the last one can't count for
        // the next.
        WalkTo(far_away);
        WalkTo(picture.Centre() + apart * side + feet);
        EXPECT_TRUE(hero->CompareItem(portal)) << side.x << ", " << side.y;
    }
}

// Where a boss leaves the first of what he carried.
TEST_F(SideRoom, ThePortalLeavesTheKeyToAFindBesideIt) {
    Place("transfer_gate");
    const Ref<Object> find = Put("material_gear", spot + Vec2{2.6f, 0});
    find->Get<BoxCollider>()->SetSize({1.5f, 1.5f});
    // He comes from the far side and stops 1.8 from the portal but .8 from the middle of the find,
    // where both may claim the key. The find has to win.
    for (const float aside : {5.f, 3.4f, 1.8f}) WalkTo(spot + Vec2{aside, 0});
    EXPECT_TRUE(hero->CompareItem(find));
}

TEST_F(SideRoom, AKeyThatStaysDownUsesOneThingOnceAndFiresNothing) {
    int shots = 0;
    hero->hand->front_weapon->onBulletCreate.Add([&](Ref<Object>) { ++shots; });
    Place("statue_3");
    coins() = 100;
    Approach();
    hero->BtnAtkClick(true);
    Run(2);
    // The key has been down for a while, yet this counts as one press: the statue has named its
    // price and taken nothing. Letting go and pressing again is what buys.
    EXPECT_EQ(coins(), 100) << "he has told the price, and waits for a press of its own";
    hero->BtnAtkClick(false);
    hero->BtnAtkClick(true);
    Run(2);
    EXPECT_EQ(run().statueIndex, 3);
    hero->BtnAtkClick(false);

    const Ref<Object> chest = Place("chest01");
    Approach();
    ASSERT_TRUE(hero->CompareItem(chest));
    hero->BtnAtkClick(true);
    Run(3);
    // Holding on after the chest has opened must not go over to the weapon that now lies in reach,
    // nor fire the one in hand.
    EXPECT_TRUE(hero->in_item() && hero->item_tf->Get<RGWeapon>()) << "the chest is open, and what it held still lies there";
    EXPECT_EQ(shots, 0);
    hero->BtnAtkClick(false);

    // Pressed on the way, the key passes things by.
    WalkTo(far_away);
    hero->BtnAtkClick(true);
    const Ref<Object> lying = Put("weapon_009", spot + Vec2{8, 0});
    WalkTo(lying->Position() - Vec2{0, .7f});
    hero->BtnSwitchWeaponClick();
    Run(1);
    // Here the key went down with nothing in reach, so it belongs to the weapon: it fires, and the
    // weapon lying underfoot is left there.
    EXPECT_GT(shots, 0);
    EXPECT_FALSE(hero->HasWeapon("weapon_009"));
    hero->BtnAtkClick(false);
}

TEST_F(SideRoom, WhatIsTakenLetsGoOfTheButtonAndOfItsName) {
    // A thing can vanish in two ways: the gem is taken when the hero comes close, or it is
    // destroyed while he merely touches it. Both must empty the label and give the button back to
    // attacking.
    for (const bool destroyed : {false, true}) {
        const Ref<Object> gem = Place("material_gem");
        WalkTo(spot - Vec2{0, destroyed ? .7f : .2f});
        // Made the touched thing by hand first, so that what is destroyed is surely the one the
        // hero refers to.
        if (destroyed) hero->SetItemtf(gem), Destroy(gem);
        Run(2);
        EXPECT_FALSE(gem);
        EXPECT_EQ(Label(), "");
        EXPECT_TRUE(UICanvas::GetInstance()->anim->GetBool("btn_atk"));
        WalkTo(far_away);
    }
}

TEST_F(SideRoom, SellersTellThePriceRefuseACoinTooFewAndArePaidOnce) {
    const auto drunk = [] { return run().GetMark(ItemDrink::Mark) == 1; };
    // Each entry holds a name, a price and a proof of delivery. A price of -1 means that it is
    // asked of the glass the seller carries. The proofs look up the hero when they are called, so
    // they see the one of the latest SetUp.
    const std::tuple<const char*, int, std::function<bool()>> sellers[] = {
        {"statue_3", 15, [&] { return run().statueIndex == 3 && hero->Find("buff_statue"); }},
        {"furnace", 8, [&] { return !hero->hand->front_weapon && Lying<RGWeapon>().size() == 1; }},
        {"wishing_well", 1, [&] { return coins() == 0; }},
        {"bar", 12, [] { return Lying<ItemDrink>().size() == 1; }},
        {"waiter", -1, drunk},
        {"mount_seller", 22, [] { return Lying<RGMountController>().size() == 1; }},
        {"npc_2", 14, [] { return run().mercenary.mercenaryName == "npc_2"; }},
        {"giver_of_equipment", 8, [] { return Lying<WeaponItemBase>().size() == 1; }},
        {"buff_remover", 10, [] { return run().buffs.empty(); }},
        {"coin_game", 5, [&] { return coins() == 0; }},
    };
    for (const auto& [name, listed, delivered] : sellers) {
        SCOPED_TRACE(name);
        TearDown(), SetUp();
        // Gives the forgetter something to take. It has to follow SetUp, which starts a fresh run.
        run().LearnBuff(emBuff::MasterHold, false);
        const Ref<Object> seller = Place(name);
        const int price = listed < 0 ? seller->GetInChildren<ItemDrink>()->GetItemValue() : listed;
        // One coin short, the first press must still tell the price and the second must leave the
        // purse as it was.
        coins() = price - 1;
        Approach();
        Press();
        EXPECT_TRUE(Label().ends_with(Coins::Golden(price))) << Label();
        Press();
        Run(2.5);
        EXPECT_EQ(coins(), price - 1);
        // The well costs 1, so one coin too few is none at all, and its proof, an empty purse,
        // would hold without any deal.
        if (price > 1) { EXPECT_FALSE(delivered()); }

        coins() = price;
        Approach();
        Press();
        // After a refusal the talk starts from the beginning: the first press again costs nothing,
        // and the second one pays.
        EXPECT_EQ(coins(), price);
        Press();
        Run(2.5);
        EXPECT_EQ(coins(), 0);
        EXPECT_TRUE(delivered());
    }
}

TEST_F(SideRoom, PricesFollowLevelHagglingAndInflation) {
    const struct {
        const char* seller;
        int level;
        bool haggles, inflation;
        // The rows for health show the bottom of the range: haggling brings the price down to 0,
        // while with inflation as well it is 1.
        int price;
    } cases[] = {{"statue_1", 7, false, false, 22},       {"statue_1", 14, false, false, 30},     {"statue_1", 7, true, false, 15},
                 {"statue_1", 1, false, true, 30},        {"statue_1", 0, false, true, 15},       {"buff_remover", 4, false, false, 12},
                 {"buff_remover", 2, true, false, 5},     {"coin_game", 10, false, false, 9},     {"npc_0", 1, false, true, 28},
                 {"giver_for_health", 1, true, false, 0}, {"giver_for_health", 1, true, true, 1}, {"giver_for_health", 1, false, true, 2}};
    for (const auto& one : cases) {
        RGGameProcess::Inst()->this_index = one.level;
        run().DebugSetBuff(emBuff::ExpertShop, one.haggles);
        // The flag serves as a count: true leaves exactly one Inflation in the list, and false
        // empties it, which also clears what the row before had set.
        run().factors.assign(one.inflation, emBattleFactor::Inflation);
        const Ref<Object> seller = Place(one.seller);
        // Some sellers keep their trade on a child named "talk", others on themselves; the price
        // is asked of whichever has it.
        const Ref<Object> talk = seller->Find("talk") ? seller->Find("talk") : seller;
        EXPECT_EQ(talk->Get<ItemInterface>()->GetItemValue(), one.price) << one.seller << " on level " << one.level;
        Destroy(seller);
    }
}

TEST_F(SideRoom, ABarsDrinkIsDrunkAndThenThereIsNoMore) {
    Place("bar");
    coins() = 100;
    Deal();
    Approach();
    Press();
    Run(2.5);
    EXPECT_EQ(run().drinks.size(), 1u);
    Approach();
    Press();
    EXPECT_TRUE(Said("item/drink_seller_talk1"));
    Press(3);
    // One drink at 12 from 100 leaves 88, so none of the presses after the first deal has cost
    // anything.
    EXPECT_EQ(coins(), 88);
}

TEST_F(SideRoom, ABarsDrinkIsInReachFromWhereverItWasPaid) {
    Place("bar");
    coins() = 100;
    Approach(spot - Vec2{2, 0}), Press(2);
    Run(.1);
    // The hero hasn't moved since he paid, two units to the left of the bar. The next press must
    // therefore reach the drink from there.
    Press();
    Run(1);
    EXPECT_EQ(run().drinks.size(), 1u);
}

TEST_F(SideRoom, AWaiterWearsOneLookAndSellsNoGlassTwice) {
    const Ref<Object> waiter = Place("waiter");
    // Each Active() counts as 0 or 1, so a sum of 1 means that exactly one of the three looks is
    // shown.
    EXPECT_EQ(waiter->Find("penguin")->Active() + waiter->Find("ghost")->Active() + waiter->Find("candle")->Active(), 1);
    coins() = 100;
    Deal();
    const int left = coins();
    Deal();  // while it is being drunk
    EXPECT_EQ(coins(), left);
    EXPECT_TRUE(Said("object/waiter_talk_done"));
}

TEST_F(SideRoom, TheMountSellerKnowsOnlyResearchedMountsAndImprovesMechs) {
    // The mount is drawn, so one seller could pass by luck; twelve make it likely that a mount
    // which needs research would show up.
    for (int i = 0; i < 12; ++i) {
        const Ref<Object> seller = Place("mount_seller");
        EXPECT_EQ(seller->GetInChildren<RGMountController>()->unlock_key, "");
        Destroy(seller);
    }
    const Ref<Object> seller = Place("mount_seller");
    Put("m_mech_0", far_away)->Get<RGMountController>()->ItemTrigger(hero);
    Run(.6);
    EXPECT_FALSE(seller->Find("mark")->Get<SpriteRenderer>()->Enabled());
    // Exactly the price of the improvement, which must bring the purse to 0. The mark over the
    // seller shows only when the hero, riding a mech, comes near.
    coins() = 11;
    Approach(spot + Vec2{0, .7f});
    EXPECT_TRUE(seller->Find("mark")->Get<SpriteRenderer>()->Enabled());
    Press(2);
    Run(1);
    EXPECT_EQ(coins(), 0);
    ASSERT_TRUE(hero->mount);
    EXPECT_EQ(hero->mount->Name(), "m_mech_0_update");
    // Improving the hero's mech is a separate trade: the seller's own mount must still be there.
    EXPECT_EQ(seller->Find("item")->ChildCount(), 1);
}

TEST_F(SideRoom, ASellerWithoutAMountIsSoldOut) {
    const Ref<Object> seller = Clone(ResourcesUtil::Load("mount_seller"), spot);
    const Ref<Component> trade = seller->Get("ItemMountSeller");
    // The component is reached by its class name, and its list is emptied through Read straight
    // after cloning, before any time passes.
    trade->Class().Read(Data{{"distributions", Data::array()}}, trade->Class().from_component(trade.Get()));
    coins() = 50;
    Deal();
    EXPECT_TRUE(Said("npc/ostler_sold"));
    EXPECT_EQ(coins(), 50);
}

TEST_F(SideRoom, ATrainerDoublesHisPriceAndClosesAtTheFifthLevel) {
    coins() = 1000;
    const Ref<Object> trainer = Put("mercenary_trainer", spot + Vec2{10, 0});
    // Looks up the trainer's place each time and leaves a moment after the presses for the level
    // to rise.
    const auto train = [&] { Approach(trainer->Position()), Press(2), Run(1); };
    train();
    EXPECT_TRUE(Said("object/trainer_no_target"));
    const Ref<NpcMercenaryController> pupil = Place("npc_1")->Get<NpcMercenaryController>();
    Deal();
    EXPECT_FALSE(pupil->Find("talk") && !pupil->Find("talk")->Destroyed());
    for (int i = 0; i < 6; ++i) train();
    EXPECT_EQ(pupil->level, 5);
    // The hire costs 14. Five lessons double from 10 to 160 and make 310, so 676 coins are left.
    // The sixth attempt, and the one before there was a pupil, must have cost nothing.
    EXPECT_EQ(coins(), 1000 - 14 - (10 + 20 + 40 + 80 + 160));
    EXPECT_FALSE(hero->in_item());
}

TEST_F(SideRoom, NobodyJoinsAHeroWhoMustGoAlone) {
    run().factors = {emBattleFactor::AllAlone};
    // The two guests must be owned, or they would have a different reason to refuse than the
    // factor under test.
    for (const int guest : {11, 13}) DataUtil::SetHeroUnlock(guest, true);
    coins() = 50;
    for (const char* name : {"npc_0", "statue_2", "hero_guest_11", "hero_guest_13"}) {
        const Ref<Object> refused = Place(name);
        Deal();
        EXPECT_TRUE(Said("I_allalone")) << name;
        EXPECT_EQ(coins(), 50);
        Destroy(refused);
        Run(2);
    }
}

TEST_F(SideRoom, AFalseMercenaryTakesNoCoinsAndFights) {
    const Ref<RGEController> foe = Place("false_mercenary")->Get<RGEController>();
    Approach();
    Run(2);
    // Standing beside him for a while must neither wake him nor make him a target; only the deal
    // does.
    EXPECT_FALSE(foe->awake || hero->target_obj);
    coins() = 3;
    Deal();
    const int before = hero->role_attribute->armor + hero->role_attribute->hp;
    bool hurt = false;
    // Armour and health are added up because a blow may land on either. The loop waits at most 80
    // times .2, that is 16, and ends with the first harm.
    for (int i = 0; i < 80 && !hurt; ++i) Run(.2), hurt = hero->role_attribute->armor + hero->role_attribute->hp < before;
    EXPECT_TRUE(hurt);
    EXPECT_EQ(hero->target_obj, foe->object());
    EXPECT_EQ(coins(), 3);
}

TEST_F(SideRoom, WhoeverLeavesACageSpeaksFirstAndIsThenOfUse) {
    const Ref<CageItem> kind = ResourcesUtil::Load<CageItem>("cage_obj");
    for (const auto* list :
         {&kind->mercenary_distributions, &kind->trainer_distributions, &kind->mount_distributions, &kind->other_npc_distributions})
        for (const ObjectDistribution& captive : *list) {
            if (captive.gameObject->name.starts_with("captive_")) continue;  // pets simply come along
            SCOPED_TRACE(captive.gameObject->name);
            const Ref<CageItem> cage = Place("cage_obj")->Get<CageItem>();
            // Sets the captive by hand and then makes and shows him, in that order, without
            // opening the cage. The captive is fetched before the cage is destroyed, and the cage
            // goes so that the hero can't touch it instead.
            cage->npc_proto = captive.gameObject;
            cage->MakeNpc();
            cage->ShowNpc();
            const Ref<Object> freed = cage->the_npc;
            Destroy(cage->object());
            Approach(freed->Position());
            Run(2.5);
            // While he still speaks he can't be used; .6 later he must be.
            EXPECT_FALSE(hero->in_item());
            Run(.6);
            ASSERT_TRUE(hero->in_item());
            const int price = hero->item_tf->Get<ItemInterface>()->GetItemValue();
            if (list == &kind->mercenary_distributions) { EXPECT_EQ(price, 0); }
            // A trainer out of a cage asks 5, half of the 10 with which the one in the test above
            // begins.
            if (list == &kind->trainer_distributions) { EXPECT_EQ(price, 5); }
            Destroy(freed);
        }
}

TEST_F(SideRoom, GiversGiveOnce) {
    Place("giver_of_potion");
    Deal();
    Put("giver_of_weapon", spot + Vec2{10, 0});
    WalkTo(spot + Vec2{10, 1.2f});
    Press(2);
    // Going away and coming back gives a new touch, so an unused key here means that the giver is
    // done, not merely that the hero hasn't moved.
    WalkTo(far_away), WalkTo(spot + Vec2{10, 1.2f});
    EXPECT_FALSE(hero->in_item());
    EXPECT_EQ(Lying<Pot>().size(), 1u);
    EXPECT_EQ(Lying<RGWeapon>().size(), 1u);
}

TEST_F(SideRoom, ThePaleGentlemanTakesHealthButNeverTheLast) {
    Place("giver_for_health");
    // Health and its maximum are set together. With 1 he is refused; with 2 he pays one and keeps
    // the last.
    hero->role_attribute->max_hp = hero->role_attribute->hp = 1;
    Deal();
    EXPECT_TRUE(Said("item/seller_no_hp"));
    hero->role_attribute->max_hp = hero->role_attribute->hp = 2;
    const int loose = scene->temp_objects_parent->ChildCount();
    Deal();
    EXPECT_EQ(hero->role_attribute->max_hp, 1);
    // The loss is also noted in the run as -1, not just on the body of this scene.
    EXPECT_EQ(run().GetAdditionAttribute(emRoleAttribute::MaxHp), -1);
    EXPECT_EQ(scene->temp_objects_parent->ChildCount(), loose + 1);
}

TEST_F(SideRoom, ThePaleGentlemanTakesNothingForADrinkTooMany) {
    // The hero starts at the limit, so a drink offered to him is one too many, while other goods
    // can still be sold.
    run().AddMark(ItemDrink::Mark, ItemDrink::most_drinks);
    int refused = 0, sold = 0;
    for (int seed = 1; seed <= 200; ++seed) {
        RGGameInfo::Inst()->SetSampleRandomSeed(seed);
        const Ref<Object> gentleman = Place("giver_for_health");
        // Set anew for each gentleman, so earlier payments can't wear the hero down to a refusal
        // of another kind.
        const int health = hero->role_attribute->max_hp = 9;
        Deal();
        const bool paid = hero->role_attribute->max_hp < health;
        // The refusal must be spoken exactly when no health was taken: neither a silent refusal
        // nor a payment with a refusal passes.
        EXPECT_EQ(Said("item/drink_limit"), !paid);
        EXPECT_TRUE(Lying<ItemDrink>().empty());
        ++(paid ? sold : refused);
        for (int i = 0; i < scene->temp_objects_parent->ChildCount(); ++i) Destroy(scene->temp_objects_parent->Child(i));
        Destroy(gentleman);
        Run(1.5);
    }
    // Both outcomes must have come up among the 200 seeds, or one half of the check above would
    // have tested nothing.
    EXPECT_GT(refused, 2);
    EXPECT_GT(sold, 15);
}

TEST_F(SideRoom, EveryHeroGuestHasAGift) {
    const auto lies = [](const char* name) { return [name] { return bool(FindObject(name)); }; };
    const auto joined = [&] { return FindOfType<RGPetController>()->master_tf == hero->object(); };
    const auto pickable = [] { return Lying<ItemPickable>().size() == 1; };
    const auto weapon = [] { return FindOfType<RGGameSceneManager>()->temp_objects_parent->GetInChildren<RGWeapon>() != nullptr; };
    // The place in this list is the guest's number, so the order matters: entry 2 proves the gift
    // of "hero_guest_2".
    const std::function<bool()> gifts[] = {
        joined,
        weapon,
        [&] { return hero->role_attribute->energy() > 100; },
        weapon,
        [&] { return hero->role_attribute->hp > 1 || hero->Find("buff_posion"); },
        lies("m_mech_0"),
        [] { return FindOfType<RGTransferGate>()->object()->LocalPosition() == RGRoomX::middle; },
        [&] { return hero->role_attribute->hp == 5; },
        pickable,
        [] { return Lying<ItemDrink>().size() == 1; },
        [] { return coins() == 0; },
        joined,
        pickable,
        joined,
        lies("buff_book"),
    };
    for (int guest = 0; guest < 15; ++guest) {
        SCOPED_TRACE(guest);
        TearDown(), SetUp();
        // Low health, no energy and a few coins leave room for each gift to show, such as the
        // guest at 10, who is proved by the purse going from 3 to 0.
        hero->role_attribute->hp = 1, hero->role_attribute->SetEnergy(0), coins() = 3;
        Place("hero_guest_" + std::to_string(guest))->SetParent(Object::Make("guests"));
        Approach();
        if (guest != 0) {  // everybody owns the Knight
            // With the hero locked, even two presses must not bring the second line of talk; once
            // he is unlocked, the talk begins with the first.
            DataUtil::SetHeroUnlock(guest, false);
            Press(2);
            EXPECT_FALSE(Said("Character" + std::to_string(guest) + "_talk2"));
            DataUtil::SetHeroUnlock(guest, true);
        }
        Press();
        EXPECT_EQ(Label(), Talk::Words("Character" + std::to_string(guest) + "_talk1"));
        Press();
        Run(1.4);
        EXPECT_TRUE(gifts[guest]());
    }
}

TEST_F(SideRoom, WhatWouldDoNothingWaitsUntilItHelps) {
    for (const char* free : {"dinner_table", "water_dispenser", "hero_guest_2", "hero_guest_7"}) {
        SCOPED_TRACE(free);
        TearDown(), SetUp();
        DataUtil::SetHeroUnlock(2, true), DataUtil::SetHeroUnlock(7, true);
        // Bound after SetUp, since the hero is a new one for each entry.
        RoleAttributePlayer& body = *hero->role_attribute;
        body.hp = body.max_hp, body.SetEnergy(body.max_energy);
        Place(free)->SetParent(Object::Make("place"));
        Deal();
        EXPECT_TRUE(Said("item/no_use"));
        // The same thing is tried again with the hero in need, which shows that the refusal hasn't
        // used it up. Some of the four restore health and others energy, so either will do.
        body.hp = 1, body.SetEnergy(0);
        Deal();
        EXPECT_TRUE(body.hp > 1 || body.energy() > 0);
    }
}

TEST_F(SideRoom, SupperSeatsThreeOtherHeroesAndHealsOnce) {
    run().mercenary.mercenaryName = "npc_5";
    for (int i = 0; i < 20; ++i) {
        const Ref<Object> table = Place("dinner_table");
        // The set begins with the Knight's own name. Four names in the end mean that the three
        // seats differ from each other and that none of them repeats him.
        std::set<std::string> guests{"Character0_name_skin0"};
        for (const char* seat : {"c0/talk", "c1/talk", "c2/talk"}) guests.insert(table->Find(seat)->Get<TalkTrigger>()->npc_name);
        EXPECT_EQ(guests.size(), 4u);
        // With "npc_5" already hired by the run, the fourth chair must not show the cook. The
        // guests are drawn, hence the twenty tables.
        EXPECT_FALSE(table->Find("c3/img/body")->Get<SpriteRenderer>()->sprite->name.starts_with("cook"));
        Destroy(table);
    }
    Place("dinner_table");
    hero->role_attribute->hp = 1;
    Deal();
    EXPECT_TRUE(Said("dinner/cheers"));
    Deal();
    // Supper heals 3, from 1 to 4; the second deal must not bring it to 7.
    EXPECT_EQ(hero->role_attribute->hp, 4);
}

TEST_F(SideRoom, TheDispenserGivesOneCup) {
    Place("water_dispenser");
    hero->role_attribute->hp = 1;
    Deal();
    const int healed = hero->role_attribute->hp;
    // The cup's worth is drawn, and from 1 health it has to end between 2 and 5, a gain of 1 to 4.
    EXPECT_TRUE(healed >= 2 && healed <= 5);
    Approach();
    EXPECT_FALSE(hero->in_item());
}

TEST_F(SideRoom, TheForgetterTakesTheLatestTalentsAtDoublingPrices) {
    for (const emBuff buff : {emBuff::MasterHold, emBuff::MasterLaser}) run().LearnBuff(buff, false);
    run().LearnBuffAddition(emBuff::ShieldGas, false);  // out of a book: it stays
    Place("buff_remover");
    coins() = 100;
    Approach(), Press();
    // The first press must name what would be lost, and that is the talent learnt last.
    EXPECT_NE(Label().find(NameUtil::GetTalentName(emBuff::MasterLaser)), std::string::npos) << Label();
    Press();
    EXPECT_EQ(run().buffs, std::vector{emBuff::MasterHold});
    EXPECT_TRUE(run().HasBuff(emBuff::ShieldGas));
    Deal(), Deal();
    EXPECT_TRUE(Said("npc/forgetter_nothing"));
    // The two talents cost 10 and then 20, which leaves 70. The third deal finds nothing to take
    // and is free.
    EXPECT_EQ(coins(), 70);
}

TEST_F(SideRoom, WhoHasSpentWhatTheForgetterTakesOwesNothing) {
    RoleAttributePlayer& body = *hero->role_attribute;
    Place("buff_remover");
    coins() = 100;
    for (const emBuff buff : {emBuff::MaxEnergy, emBuff::MaxArmor}) {
        run().LearnBuff(buff, true);
        // Energy is partly spent and armour is gone when the talent that raised their limits is
        // taken. What is left may shrink, but must not fall below zero.
        body.SetEnergy(40), body.armor = 0;
        Deal();
        EXPECT_TRUE(run().buffs.empty());
        EXPECT_GE(body.energy(), 0);
        EXPECT_EQ(body.armor, 0);
    }
}

TEST_F(SideRoom, TheBoyPlaysTheSameGameForTheSameSeedAndThenLeaves) {
    const auto play = [&] {
        TearDown(), SetUp();
        // The general generator starts from the clock, so two plays can agree only if the game
        // draws from the sample seed set next.
        Random::Seed(Application::ClockSeed());
        RGGameInfo::Inst()->SetSampleRandomSeed(26);
        const Ref<Object> boy = Place("coin_game");
        coins() = 100;
        // More deals than the boy has games; he must be gone after them, which the reference
        // turning false shows.
        for (int i = 0; i < 12; ++i) Deal();
        Run(2.1);
        EXPECT_FALSE(boy);
        // The remaining coins come first and then the names of the prizes in the order they lie,
        // so both the winnings and their sequence are compared.
        std::vector<std::string> prizes{std::to_string(coins())};
        for (int i = 0; i < scene->temp_objects_parent->ChildCount(); ++i)
            if (const Ref<ItemInterface> prize = scene->temp_objects_parent->Child(i)->Get<ItemInterface>())
                prizes.push_back(prize->GetItemName());
        return prizes;
    };
    const std::vector<std::string> first = play();
    EXPECT_TRUE(coins() >= 45 && coins() <= 65);
    EXPECT_GT(first.size(), 1u);
    // A draw by something else between the two plays must leave the second one as it was.
    PickableDistribution::GetRandomComodity({{ResourcesUtil::Load("material_gear"), 3, 3, 1}}, {});  // for a chest
    Run(.04);
    EXPECT_EQ(play(), first);
}

TEST_F(SideRoom, TheCampHoldsWhomTheRunsMercenaryNeeds) {
    const auto found = [&](const char* hired, int level) {
        run().mercenary = {hired, {}, level};
        const Ref<Object> camp = Place("mercenary_camp");
        // Whoever lives in the camp is known by the name of the first collider found in it.
        const std::string name = camp->GetInChildren<Collider>()->Name();
        Destroy(camp);
        return name;
    };
    const std::string first = found("", 0);
    EXPECT_TRUE(first.starts_with("npc_") || first == "false_mercenary") << first;
    // Level 4 still has a lesson to come, so the trainer is there. At level 5 he would have
    // nothing to teach, and the camp holds ore instead.
    EXPECT_EQ(found("npc_1", 4), "mercenary_trainer");
    EXPECT_TRUE(found("npc_1", 5).ends_with("_ore"));
}

TEST_F(SideRoom, AnotherPlayersPurchaseCostsThisDeviceNothingButARoundDoes) {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    const std::tuple<const char*, int, std::function<bool(RGController&)>> sellers[] = {
        {"mount_seller", 0, [](RGController&) { return Lying<RGMountController>().size() == 1; }},
        {"statue_1", 0, [](RGController& buyer) { return buyer.Find("buff_statue") && run().statueIndex == 0; }},
        {"npc_3", 0, [](RGController& buyer) { return FindOfType<NpcMercenaryController>()->master_tf == buyer.object(); }},
        {"giver_of_equipment", 0, [](RGController&) { return Lying<WeaponItemBase>().size() == 1; }},
        {"furnace", 0, [](RGController&) { return Lying<RGWeapon>().size() == 1; }},
        {"bar", 12, [](RGController&) { return Lying<ItemDrink>().size() == 1; }},
    };
    for (const auto& [name, share, delivered] : sellers) {
        SCOPED_TRACE(name);
        TearDown(), SetUp();
        const Ref<Object> seller = Place(name), talk = seller->Find("talk");
        players->localController = Object::Make("player")->Add<NetPlayerController>();
        // The player is there just to lend its netId, so it is switched off before time runs. A
        // p_index that differs from that id makes the hero somebody else's.
        players->localController->SetEnabled(false);
        hero->p_index = players->localController->netId + 1;  // now it is somebody else's
        coins() = 40;
        (talk ? talk : seller)->Get<ItemInterface>()->SyncItemTrigger(hero, "");
        Run(2.5);
        EXPECT_EQ(coins(), 40 - share);
        EXPECT_TRUE(delivered(*hero));
        // The manager is shared beyond this entry, so the made-up player is taken out before the
        // next TearDown and SetUp.
        players->localController = {};
    }
}
