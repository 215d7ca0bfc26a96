/*
 * Checks the items that can be fixed to weapons: which fit, what they change, and that taking one
 * off leaves no trace. The central pattern takes a snapshot with Numbers, attaches an item with
 * AddWeaponItem, removes it with Drop and compares again. Further tests cover items that replace
 * the weapon, items that work only in front, and changes made by talents while an item is on. The
 * end deals with two weapons becoming one and with the smith, who takes coins and forges a fitting
 * item after a delay.
 */
#include <set>

#include "game/data/tables/weapon_info.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_process.h"
#include "game/weapons/charge.h"
#include "game/weapons/fusion.h"
#include "game/weapons/weapon_item_kinds.h"
#include "game/weapons/weapon_item_store.h"
#include "range.h"

namespace {

class ItemsTest : public Range {
protected:
    static Ref<WeaponItemBase> Item(const std::string& name, Vec2 at = {}) {
        const Ref<Object> item = Clone(ResourcesUtil::Load(name), at);
        item->name = name;
        return item->Get<WeaponItemBase>();
    }
    // A snapshot of the numbers an item may change, as text so that one comparison covers them
    // all. std::to_string keeps six decimals, so tiny rounding left over from adding and taking
    // away a fraction does not count as a difference. A new number that items can change has to be
    // added here to be watched.
    static std::string Numbers(const Ref<RGWeapon>& weapon) {
        std::string all;
        for (const float number : {float(weapon->atk()), float(weapon->critical()), float(weapon->deviation), weapon->weapon_speed,
                                   weapon->bullet_speed(), float(weapon->consume), float(weapon->throughCount())})
            all += std::to_string(number) + " ";
        return all;
    }
    // Goes through SetUpWeapon, so the weapon arrives as it would at the start of a level.
    static Ref<RGHand> HandWith(const std::string& weapon) {
        const Ref<RGHand> hand = MakeHand();
        hand->SetUpWeapon({{weapon, {}, 0}});
        return hand;
    }
};

// Whatever an item does to a weapon goes with it.
TEST_F(ItemsTest, AllCanBeFixedAndTakenOff) {
    // Errors are counted before and after, so a mistake that is only logged still fails the test.
    const int errors = ErrorsLogged();
    // An empty table would let the loops below pass without checking a single item.
    ASSERT_GT(WeaponItem::info().weaponItemInfos.size(), 10u);
    for (const WeaponItemInfo& info : WeaponItem::info().weaponItemInfos) {
        int fits = 0;
        std::set<std::string> tried;  // classes of weapon
        for (const WeaponInfoRow& row : WeaponInfo::info().weapons) {
            const std::string& name = row.name;
            World::Clear();
            AddStake({4, 0});
            const Ref<RGWeapon> weapon = Hold(name);
            Run(.04);
            // One fitting weapon of each class is enough. A class is noted only after a fit, so if
            // its first weapon refuses the item, the next of that class is still asked.
            if (tried.contains(weapon->Class().name) || WeaponItem::IsSupport(info, weapon) != emWeaponItemSuit::fit) continue;
            ++fits;
            tried.insert(weapon->Class().name);
            // Counts as fitting, but is left out of the steps below, which expect an item that can
            // be taken off again.
            if (info.processName == "UpgradeKit") continue;
            const std::string before = Numbers(weapon);
            const Ref<WeaponItemBase> item = Item(info.name);
            weapon->AddWeaponItem(item);
            EXPECT_EQ(weapon->GetWeaponItems(), std::vector{info.name});
            item->Drop({2, 2});
            EXPECT_EQ(Numbers(weapon), before) << info.name << " on " << name;  // before it fires: some change their own numbers
            // The item needs this time to land before it can be fixed a second time.
            Run(.6);
            weapon->AddWeaponItem(item);
            // Fires for a second with the item on and then waits another, so that whatever the
            // item does during and after an attack has happened before it is taken off.
            weapon->SetAttack(true, true);
            Run(1);
            weapon->SetAttack(false, true);
            Run(1);
            // A bomb on the floor would stop the item's fall.
            for (const Ref<Collider>& shape : FindAllOfType<Collider>())
                if (shape->object()->layer == layer_obstacle) shape->SetEnabled(false);
            item->Drop({2, 2});
            EXPECT_TRUE(weapon->GetWeaponItems().empty());
            // The collider stays off during the fall and comes on once the item lies still, so
            // nobody can take it in flight.
            EXPECT_FALSE(item->col->Enabled()) << "it is still in the air";
            Run(.6);
            EXPECT_TRUE(item->col->Enabled());
            EXPECT_LT(Distance(item->Position(), {2, 2}), .01f) << info.name << " on " << name;
        }
        // An item that fits no weapon at all could never be used.
        EXPECT_GT(fits, 0) << info.name;
    }
    EXPECT_EQ(ErrorsLogged(), errors);
}

TEST_F(ItemsTest, EachTypeHasItemsOfItsOwnAndSpeedIsFeltWhereverItFits) {
    std::map<emWeaponType, std::set<std::string>> fitting;
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons) {
        World::Clear();
        const Ref<RGWeapon> weapon = Hold(row.name);
        for (const WeaponItemInfo& info : WeaponItem::info().GetSupportItem(weapon)) {
            fitting[row.type].insert(info.name);
            if (info.name == "wi_wick_scissors") { EXPECT_GT(weapon->consume, 0) << row.name << " costs nothing as it is"; }
            // The remaining checks concern only these three, which are meant to make a weapon
            // faster.
            if (info.name != "wi_spring" && info.name != "wi_hair_trigger" && info.name != "wi_counterweight") continue;
            const float before = weapon->weapon_speed;
            const Ref<WeaponItemBase> item = Item(info.name);
            weapon->AddWeaponItem(item);
            // At least a tenth faster, so that the gain can be felt and not merely measured.
            EXPECT_GE(weapon->weapon_speed / before, 1.1f) << info.name << " on " << row.name;
            // Taken off before the next item of the list, whose effect would otherwise be measured
            // on a weapon already changed.
            item->Drop({});
        }
    }
    // A type that no item fits gets an empty set from the map here, and so fails with size 0.
    for (const auto& [type, rows] : WeaponInfo::info().type2Weapon) EXPECT_GE(fitting[type].size(), 3u) << NameOf(type);
}

// The gun announces the shot that grows at its muzzle, and then fires others.
TEST_F(ItemsTest, OnAChargeGunTheRollReachesTheFirstShotThatFlies) {
    // Each letter is one shot that was released: x for one that burns, - for a plain one. Of the
    // four shots of weapon_112 only the first may burn.
    for (const auto& [name, shots] : {std::pair{"weapon_112", "x---"}, {"weapon_113", "x"}}) {
        const Ref<RGWeapon> gun = Hold(name);
        const Ref<WeaponItemBase> ember = Item("wi_ember");
        // Certain to succeed, so the outcome does not hang on chance.
        ember->Get<WIBulletModify>()->probability = 1;
        gun->AddWeaponItem(ember);
        std::string burning;
        gun->Get<IDelayReleaseWeapon>()->onDelayedBulletRelease.Add([&](Ref<Object> shot) {
            // A sprite still in plain white was not touched by the item; any other colour means
            // that it burns.
            burning += shot->GetInChildren<SpriteRenderer>()->colour == Colour{1, 1, 1, 1} ? '-' : 'x';
        });
        gun->SetAttack(true, true);
        Run(1.3);
        gun->SetAttack(false, true);
        Run(.5);
        EXPECT_EQ(burning, shots) << name;
    }
}

TEST_F(ItemsTest, ANewOneTakesTheOldOnesPlace) {
    const Ref<RGWeapon> weapon = Hold("weapon_026");
    const int damage = weapon->atk();
    // They lie in different places so that the exchange shows: the moth has to land at (0, 3),
    // where the stone was taken from.
    const Ref<WeaponItemBase> moth = Item("wi_lucky_moth", {1, 0}), stone = Item("wi_whetstone", {0, 3});
    weapon->AddWeaponItem(moth);
    weapon->AddWeaponItem(stone);
    Run(.6);
    // Exactly the whetstone's 3; nothing of the moth remains in the damage.
    EXPECT_EQ(weapon->atk(), damage + 3);
    EXPECT_LT(Distance(moth->Position(), {0, 3}), .01f);
    EXPECT_FALSE(moth->owner);
}

TEST_F(ItemsTest, WhatATalentTookInTheMeantimeIsNotGivenBack) {
    const Ref<RGWeapon> pistol = Hold("weapon_002");  // strays by 4, and costs 1
    const Ref<WeaponItemBase> lens = Item("wi_lens"), powder = Item("wi_powder");
    pistol->AddWeaponItem(lens);
    BattleData::data().buffs = {emBuff::MasterAccurate};
    // The talent brings the deviation down to 0 while the lens is on. If the lens simply gave back
    // what it had taken, the pistol would stray again after the drop.
    pistol->ResetBuffEffect();
    lens->Drop({2, 2});
    EXPECT_EQ(pistol->deviation, 0);
    pistol->AddWeaponItem(powder);
    // The price was 1 and rises by 2 for another reason. Taking the powder off must undo only the
    // powder's share and leave 1 + 2 = 3; going back to a remembered 1 would lose the rise.
    pistol->consume += 2;
    powder->Drop({2, 2});
    EXPECT_EQ(pistol->consume, 3);
}

// The run's factors and talents change a weapon only when it already carries what it brings along.
TEST_F(ItemsTest, WhatComesFromTheLastLevelIsTakenOffAsCleanly) {
    struct Case {
        std::string item;
        std::vector<emBattleFactor> factors;
        std::vector<emBuff> talents;
    };
    const Case cases[] = {{"wi_powder", {emBattleFactor::FastShooter}, {}},
                          {"wi_powder", {emBattleFactor::SlowShooter}, {}},
                          {"wi_lens", {}, {emBuff::MasterAccurate}}};
    for (const Case& c : cases) {
        BattleData::data().factors = c.factors;
        BattleData::data().buffs = c.talents;
        // Builds the same pistol anew each time, with or without an item from the saved list, lets
        // the factors and talents take effect, and only then removes the item. The run without an
        // item gives the numbers to compare with.
        const auto numbers = [&](const std::vector<std::string>& brought) {
            World::Clear();
            const Ref<RGHand> hand = MakeHand();
            hand->SetUpWeapon({{"weapon_002", brought, 0}});
            Run(.04);
            if (const Ref<WeaponItemBase> item = hand->front_weapon->weapon_item) item->Drop({2, 2});
            return Numbers(hand->front_weapon);
        };
        EXPECT_EQ(numbers({c.item}), numbers({})) << c.item;
    }
}

TEST_F(ItemsTest, AWeaponMayRefuseWhatWouldHarmIt) {
    const auto takes = [](const char* name) {
        // The second value shows that the list is not short in general: weapon_219 refuses the
        // feather but still accepts more than five items.
        const std::vector<WeaponItemInfo> items = WeaponItem::info().GetSupportItem(Hold(name));
        return std::pair(std::ranges::count(items, "wi_feather", &WeaponItemInfo::name), items.size() > 5);
    };
    EXPECT_EQ(takes("weapon_002"), std::pair(1l, true));
    EXPECT_EQ(takes("weapon_219"), std::pair(0l, true));
}

TEST_F(ItemsTest, AHandOfClockworkWorksWhileItIsInFront) {
    const Ref<RGHand> hand = HandWith("weapon_000");
    const Ref<RGWeapon> pistol = hand->front_weapon;
    pistol->AddWeaponItem(Item("wi_clockwork_hand"));
    Run(.1);
    // Nobody pressed anything: the item alone keeps the attack going.
    EXPECT_TRUE(pistol->atk_b());
    // The new weapon goes in front and sends the pistol to the back, where the item has to pause
    // without being lost.
    hand->PickUpItem(Clone(ResourcesUtil::Load("weapon_026")), false);
    Run(.1);
    EXPECT_FALSE(pistol->atk_b());
    hand->SwitchWeapon();
    Run(.1);
    EXPECT_TRUE(pistol->atk_b());
}

TEST_F(ItemsTest, OilMakesABetterPistol) {
    const Ref<RGHand> hand = HandWith("weapon_000");
    for (const char* better : {"weapon_000x", "weapon_000xx"}) {
        // Ask for front_weapon anew each time, because the oil puts another weapon in the old
        // one's place.
        hand->front_weapon->AddWeaponItem(Item("wi_lamp_oil"));
        EXPECT_EQ(hand->GetWeaponKey(), better);
        // The better pistol replaces the old one and does not take a second place.
        EXPECT_EQ(hand->GetAllWeapons().size(), 1u);
        Run(.1);
    }
    EXPECT_EQ(FindAllOfType<WeaponItemBase>().size(), 0u) << "the oil is used up";
}

// Two weapons that belong together are one, and what was fixed to them falls off.
TEST_F(ItemsTest, WeaponsBecomeOne) {
    struct Case {
        const char* what;
        std::vector<std::string> carried;
        const char* found;
        std::vector<emBattleFactor> factors;
        std::string after;
    };
    // The weapon that results goes in front, even when its half was on the back. In the fourth
    // case the found weapon_001 could join a twin, but none is carried, and it may not count for
    // both halves itself.
    const Case cases[] = {
        {"with the one in front", {"weapon_004", "weapon_026"}, "weapon_002", {}, "weapon_006 weapon_026"},
        {"with one on the back", {"weapon_026", "weapon_002"}, "weapon_004", {}, "weapon_006 weapon_026"},
        {"with its twin", {"weapon_001", "weapon_026"}, "weapon_001", {}, "weapon_006 weapon_026"},
        {"not with itself", {"weapon_004", "weapon_026"}, "weapon_001", {}, "weapon_001 weapon_026"},
        {"not where only blades count", {"weapon_004", "weapon_026"}, "weapon_002", {emBattleFactor::MelleOnly}, "weapon_002 weapon_026"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        World::Clear();
        BattleData::data().factors = {};
        RGGameProcess::Inst()->this_index = 3;
        const Ref<RGHand> hand = MakeHand();
        std::vector<BattleData::WeaponInBattle> carried;
        for (const std::string& name : c.carried) carried.push_back({name, {}, 0});
        hand->SetUpWeapon(carried);
        // Set only after the hand is filled. With this factor on, SetUpWeapon would refuse the
        // guns and hand out a shovel, and there would be nothing to join.
        BattleData::data().factors = c.factors;
        hand->front_weapon->AddWeaponItem(Item("wi_lucky_moth"));
        const Ref<Object> found = Clone(ResourcesUtil::Load(c.found), {1, 0});
        found->name = c.found;
        if (found->name == "weapon_001") {
            // Gives the found weapon a recipe that needs two of its own kind.
            const Ref<WeaponFusion> twins = found->Add<WeaponFusion>();
            twins->sourceWeapons = {ResourcesUtil::Load("weapon_001"), ResourcesUtil::Load("weapon_001")};
            twins->targetWeapon = ResourcesUtil::Load("weapon_006");
        }
        const bool fuses = c.after.starts_with("weapon_006");
        // Must be asked before the pickup, which destroys the found weapon if the two are joined.
        EXPECT_EQ(found->Get<RGWeapon>()->CanFusionWhenEnter(hand->controller), fuses);
        hand->PickUpItem(found, true);
        Run(.04);
        std::string after;
        for (const Ref<RGWeapon>& weapon : hand->GetAllWeapons()) after += (after.empty() ? "" : " ") + weapon->Name();
        EXPECT_EQ(after, c.after);
        // A reference to a destroyed object tests false, so this tells whether the found weapon
        // was used up.
        EXPECT_EQ(bool(found), !fuses);
        EXPECT_TRUE(FindOfType<WeaponItemBase>()) << "what was fixed to them is left";
    }
}

// Asks first; then iron and coins become something that fits.
TEST_F(ItemsTest, TheSmith) {
    const Ref<RGHand> hand = HandWith("weapon_026");
    const Ref<WeaponItemStore> smith = Clone(ResourcesUtil::Load("smith"), {10, 0})->Get<WeaponItemStore>();
    smith->rg_random.SetRandomSeed(4);
    Run(.04);
    // A reference, so the checks below see what the smith takes.
    int& coins = RGGameProcess::Inst()->coin_value;
    const int price = smith->GetItemValue();
    coins = price - 1;
    smith->ItemTrigger(hand->controller);
    // The first call only asks and the second tries to buy. One coin short, it takes nothing, but
    // the question stays open, so a single further call is enough once there are coins.
    smith->ItemTrigger(hand->controller);
    EXPECT_EQ(coins, price - 1);
    coins = price + 5;
    smith->ItemTrigger(hand->controller);
    // He takes exactly the price: price + 5 less price leaves 5.
    EXPECT_EQ(coins, 5);
    EXPECT_FALSE(smith->collider->Enabled()) << "once is enough";
    EXPECT_FALSE(FindOfType<WeaponItemBase>());
    // Forging takes time, so the item appears only now, although the coins were taken at once.
    Run(1.6);
    const Ref<WeaponItemBase> made = FindOfType<WeaponItemBase>();
    ASSERT_TRUE(made);
    emWeaponItemSuit suit{};
    EXPECT_TRUE(made->IsSupport(hand->front_weapon, suit)) << made->Name();
}

TEST_F(ItemsTest, NobodyForgesWhatTheWeaponHasAlready) {
    const Ref<RGWeapon> weapon = Hold("weapon_026");
    RGRandom dice;
    dice.SetRandomSeed(1);
    std::set<std::string> forged[2];
    for (auto& names : forged) {
        // Many draws, so that in practice every item that can be forged turns up at least once.
        // The whetstone is fixed after the first round, and so only the second round is drawn with
        // it on.
        for (int i = 0; i < 300; ++i) names.insert(WeaponItemFactory::GetWeaponItem(weapon, dice, true)->name);
        weapon->AddWeaponItem(Item("wi_whetstone"));
    }
    // The whetstone is the one name that drops out; having it must not bar any other item.
    EXPECT_EQ(forged[0].size(), forged[1].size() + 1);
    EXPECT_TRUE(forged[0].contains("wi_whetstone") && !forged[1].contains("wi_whetstone"));
}

TEST_F(ItemsTest, TheSmithForgesForAnotherPlayerWhateverThisOneHas) {
    const Ref<RGHand> hand = HandWith("weapon_026");
    const Ref<WeaponItemStore> smith = Clone(ResourcesUtil::Load("smith"), {10, 0})->Get<WeaponItemStore>();
    Run(.04);
    // Makes somebody else the local player, so the hero with the weapon counts as a remote one.
    NetControllerManager::Inst()->localController = Object::Make("player")->Add<NetPlayerController>();
    hand->controller->p_index = 2;
    ASSERT_FALSE(hand->controller->IsLocalPlayer());
    RGGameProcess::Inst()->coin_value = 1;
    // The message from another player starts the forging at once: no question is asked, and the
    // coins here are neither checked nor spent.
    smith->SyncItemTrigger(hand->controller, "");
    Run(1.6);
    EXPECT_TRUE(FindOfType<WeaponItemBase>());
    EXPECT_EQ(RGGameProcess::Inst()->coin_value, 1);
}

}  // namespace
