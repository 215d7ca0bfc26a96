// Buying, as a player does it: by walking up and pressing.
#include "game/dungeon/item_chests.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/buff_book.h"
#include "game/objects/drinks.h"
#include "game/objects/item_pickable.h"
#include "game/objects/shops/closable_chests.h"
#include "game/objects/shops/containers.h"
#include "game/objects/shops/gem_shop.h"
#include "game/objects/shops/health_stand.h"
#include "game/objects/shops/stands.h"
#include "game/objects/small_things.h"
#include "game/objects/trade/price.h"
#include "game/weapons/weapon.h"
#include "side_room.h"

namespace {

// Common ground for the tests of sellers. Everything is set up around `spot`, and the run's state
// is changed directly through run(), so a test that needs a certain level, talent or factor sets
// it itself before the prices are read.
class Shops : public SideRoom {
protected:
    // Stands side by side from `spot` on; the grocer behind them, if he is wanted.
    static Ref<ItemSellPlaceGroup> Group(const std::vector<std::string>& stands, bool keeper, int seed = 1) {
        const Ref<Object> shop = Object::Make("shop");
        // The shop stays inactive until its stands, its keeper and the group component are all in
        // place, so the group starts with everything it has to manage.
        shop->SetActive(false);
        for (std::size_t i = 0; i < stands.size(); ++i) Clone(ResourcesUtil::Load(stands[i]), spot + Vec2(4.f * float(i), 0), {}, shop);
        if (keeper) Clone(ResourcesUtil::Load("grocer"), spot + Vec2{0, 5}, {}, shop);
        const Ref<ItemSellPlaceGroup> group = shop->Add<ItemSellPlaceGroup>();
        shop->SetActive(true);
        // Must come before the first frames: the stock has to be drawn from this seed, or two
        // groups of one seed would not match.
        group->SetRGRandomSeed(seed);
        Run(.1);
        return group;
    }
    // A weapon that was bought hangs somewhere beneath the hero's own object; one lying about or
    // still on a stand does not.
    bool Carries(const Ref<Object>& weapon) const { return weapon->IsChildOf(hero->object()); }
    // The closing tag marks where the number ends, so 44 is not found in a label that says 440.
    static bool LabelShows(int price) { return Label().find(std::to_string(price) + "</color>") != std::string::npos; }
    // The level is kept in two places, the game process and the run, and both have to agree
    // whichever of them a price is worked out from.
    static void Level(int index) { RGGameProcess::Inst()->this_index = run().levelIndex = index; }
};

// Pins the price rules by example. The rules differ in how they grow with the level and how they
// round: for 30 listed, items cost 37 at level 4, stands 44 at level 6. Containers raise 198 to
// 388 at level 10 but leave 199 as it is, and a haggler still pays only 100 of it.
TEST_F(Shops, PricesFollowTheLevelAndTheTalent) {
    const struct {
        const PriceRule& rule;
        int listed, level;
        bool haggles;
        int price;
    } cases[] = {
        {Price::of_items, 30, 3, false, 30},
        {Price::of_items, 30, 4, false, 37},
        {Price::of_items, 30, 16, false, 80},
        {Price::of_items, 30, 5, true, 25},
        {Price::of_items, 1, 1, true, 1},
        {Price::of_items, 999, 16, false, 2677},
        {Price::of_stands, 30, 6, false, 44},
        {Price::of_stands, 30, 6, true, 29},
        {Price::of_stands, 1000, 9, true, 1000},
        {Price::of_stands, 0, 9, false, 0},
        {Price::of_surprises, 20, 3, true, 10},
        {Price::of_surprises, 1, 1, true, 0},
        {Price::of_containers, 30, 5, false, 40},
        {Price::of_containers, 198, 10, false, 388},
        {Price::of_containers, 199, 10, false, 199},
        {Price::of_containers, 199, 10, true, 100},
        {Price::of_containers, 3, 1, true, 2},
        {Price::of_services, 10, 7, false, 15},
        {Price::of_services, 10, 15, false, 20},
        {Price::of_services, 10, 7, true, 10},
    };
    for (const auto& c : cases) {
        Level(c.level);
        // The bool serves as a count: one ExpertShop talent if the hero haggles, none if he
        // doesn't, which also clears the talent of the case before.
        run().buffs.assign(c.haggles, emBuff::ExpertShop);
        EXPECT_EQ(Price::Here(c.listed, c.rule), c.price) << c.listed << " at level " << c.level;
    }
    run().buffs.clear();
    run().factors = {emBattleFactor::Inflation};
    EXPECT_EQ(Price::InflatedInDungeon(44), 88);
    // Level 0 lies outside the dungeon, so the factor that doubles 44 to 88 leaves it alone here.
    Level(0);
    EXPECT_EQ(Price::InflatedInDungeon(44), 44);
    Level(9);
    // Inflation is still on and the level is 9, yet a defence sells items and stands at the listed
    // 30.
    run().gameMode = emGameMode::Defence;
    EXPECT_EQ(Price::Here(30, Price::of_items), 30);
    EXPECT_EQ(Price::Here(30, Price::of_stands), 30);
}

// Takes each kind of seller through three visits: one coin short, the exact price, and plenty of
// coins after the ware is gone. Stands come as part of a group and the others stand alone, but all
// of them are asked for their price through ItemInterface.
TEST_F(Shops, EverySellerShowsItsPriceRefusesACoinLessAndIsPaidOnce) {
    Level(6);
    // Potions are refused to a hero who doesn't need them, so he has to be both hurt and tired for
    // the sale to go through.
    hero->role_attribute->hp = 1, hero->role_attribute->SetEnergy(0);
    for (const std::string seller : {"stand_of_weapons", "stand_of_potions", "stand_of_books", "showcase_of_weapons",
                                     "showcase_of_the_best", "showcase_of_drinks", "vending_machine", "vending_machine_of_potions"}) {
        SCOPED_TRACE(seller);
        const bool stand = seller.starts_with("stand"), machine = seller.starts_with("vending");
        const Ref<Object> thing = stand ? Group({seller}, false)->sellPlaces[0]->object() : Place(seller);
        const Ref<Object> place = thing->Find(stand ? "item_root" : "item");
        // Stands and showcases display their ware, so the place has one child before the sale and
        // none after. A machine is the other way round: none before, and one once it has put its
        // ware out. That is why `1 - before` holds for both.
        const int price = thing->Get<ItemInterface>()->GetItemValue(), before = place->ChildCount();
        ASSERT_GT(price, 0);
        ASSERT_EQ(before, machine ? 0 : 1);

        coins() = price - 1;
        Approach();
        // A machine names its price only after a first press, while the others do so when he walks
        // up; for them this is Press(0), which does nothing.
        Press(machine);
        EXPECT_TRUE(LabelShows(price)) << Label();
        Press();
        Run(.1);
        EXPECT_TRUE(Said("I_no_money"));
        EXPECT_EQ(coins(), price - 1);
        EXPECT_EQ(place->ChildCount(), before);

        coins() = price;
        Approach();
        Press(1 + machine);
        Run(1.2);
        EXPECT_EQ(coins(), 0);
        EXPECT_EQ(place->ChildCount(), 1 - before);

        coins() = 500;
        Approach();
        // A seller that has sold its ware must give up the hero's focus, so even two presses,
        // enough to buy from a machine, cost nothing.
        EXPECT_FALSE(hero->CompareItem(thing));
        Press(2);
        EXPECT_EQ(coins(), 500);
        Destroy(thing->Root());
        // A newly bought weapon can push an old one out of the hero's hands, and it would compete
        // for the button at the next seller.
        for (const Ref<RGWeapon>& dropped : Lying<RGWeapon>()) Destroy(dropped->object());
        // Said accepts any bubble that is still up, so the refusal heard here has to fade before
        // the next seller is tried.
        Run(2);
    }
}

// Goes through sellers whose ware the hero can't accept: a book he already knows, and drinks once
// he has had his three. The 100 coins are given once and checked after all of them, so a single
// payment anywhere would show.
TEST_F(Shops, AWareThatRefusesIsNotPaidFor) {
    coins() = 100;
    const Ref<ItemSellPlace> stand = Group({"stand_of_books"}, false)->sellPlaces[0];
    stand->SetCommodity(ResourcesUtil::Load("buff_book"));
    Run(.1);
    // The talent can be read only after the book has run for a moment; making it the run's own
    // talent turns the book into a repeat.
    run().buffs = {stand->commodity->Get<ItemBuffBook>()->buff};
    Approach(), Press();
    EXPECT_TRUE(Said("I_buff_repeat"));
    EXPECT_TRUE(stand->Stocked());
    Destroy(stand->object());

    run().AddMark(ItemDrink::Mark, 3);
    // The delayed Destroy lets the showcase stand while the hero tries it, and the Run further
    // down takes it away before the next seller is placed.
    Destroy(Place("showcase_of_drinks"), 1);
    Approach(), Press();
    EXPECT_TRUE(Said("item/drink_limit"));
    Run(1);
    for (const char* seller : {"waiter", "bar"}) {
        Destroy(Place(seller), .5f);
        Deal();
        EXPECT_TRUE(Said("item/drink_limit")) << seller;
        Run(2);
    }
    EXPECT_EQ(coins(), 100);

    // An altar is paid in maximum health instead of coins, so the refusal is checked on max_hp.
    const int health = hero->role_attribute->max_hp;
    const Ref<Object> altar = Clone(ResourcesUtil::Load("altar_of_books"), spot);
    // Set before any frame runs, so the altar can draw nothing but a drink, which the limit
    // forbids.
    altar->Get<ItemSellPlaceAttrbute>()->object_distribution = {{"drink_tea", 1}};
    Approach(), Press();
    EXPECT_EQ(hero->role_attribute->max_hp, health);
}

// Each potion is tried twice, bought from a stand and found on the floor. `hurt` and `tired` are
// how far health and energy lie below their maximum. An energy_pot for a hero who lacks one health
// but no energy doesn't help: it stays, the coins stay at 100, and only the sold one makes him say
// so.
TEST_F(Shops, APotionThatWouldDoNothingIsNeitherSoldNorDrunk) {
    RoleAttributePlayer& made_of = *hero->role_attribute;
    const struct {
        const char* pot;
        int hurt, tired;
        bool helps;
    } cases[] = {{"health_pot", 0, 9, false}, {"health_pot", 1, 0, true},      {"energy_pot", 1, 0, false},
                 {"energy_pot", 0, 9, true},  {"restore_pot", 0, 0, false},    {"restore_pot", 0, 9, true},
                 {"restore_pot", 1, 0, true}, {"health_pot_box", 0, 9, false}, {"health_pot_box", 1, 0, true}};
    for (const bool sold : {true, false})
        for (const auto& c : cases) {
            SCOPED_TRACE(std::string(c.pot) + (sold ? ", sold" : ", found"));
            made_of.hp = made_of.max_hp - c.hurt;
            made_of.SetEnergy(made_of.max_energy - c.tired);
            coins() = 100;
            Ref<Object> pot, place;
            if (sold) {
                const Ref<ItemSellPlace> stand = Group({"stand_of_potions"}, false)->sellPlaces[0];
                stand->SetCommodity(ResourcesUtil::Load(c.pot));
                // The root is the whole shop, so destroying `place` removes the stand along with
                // its group; a found potion is its own place.
                pot = stand->commodity, place = stand->object()->Root();
            } else
                pot = place = Place(c.pot);
            // Gives the bubble of the case before time to vanish, since half of the cases expect
            // silence.
            Run(2);
            Approach(), Press();
            Run(.1);
            // A Ref to a destroyed object counts as empty, so !pot means that the potion was
            // drunk.
            EXPECT_EQ(!pot, c.helps);
            EXPECT_EQ(coins() < 100, sold && c.helps);
            EXPECT_EQ(Said("item/no_use"), sold && !c.helps);  // what lies about leaves his button alone
            Destroy(place);
        }
}

// Two things lie on one spot and share one button. The potion wins it over the gear while health
// is missing and loses it at full health, and the hero doesn't have to step away for the choice to
// be made anew.
TEST_F(Shops, APotionTakesTheButtonOnlyWhileItHelps) {
    const Ref<Object> gear = Place("material_gear"), pot = Place("health_pot");
    Approach();
    EXPECT_TRUE(hero->CompareItem(gear));
    const int healthy = hero->role_attribute->max_hp;
    for (const int health : {healthy - 1, healthy, 1}) {  // while he stands there
        hero->role_attribute->hp = health;
        Run(.2);
        EXPECT_TRUE(hero->CompareItem(health < healthy ? pot : gear)) << health;
    }
    // Health is 1 at this point, so the press goes to the potion; once that is gone the gear gets
    // the button back.
    Press(), Run(.2);
    EXPECT_FALSE(pot);
    EXPECT_TRUE(hero->CompareItem(gear));
}

// Two thresholds apply. While the hero stands beside the pot, his energy must have dropped by the
// full 50 before it is offered, so 49 is not enough. If he walks up to it already tired, a single
// missing point will do.
TEST_F(Shops, NobodysOwnShotsOfferHimAPotion) {
    const Ref<Object> pot = Place("energy_pot");
    const int all = hero->role_attribute->max_energy;
    hero->role_attribute->SetEnergy(all);
    Approach();
    for (const int shots : {1, 49, 50}) {
        hero->role_attribute->SetEnergy(all - shots);
        Run(.2);
        EXPECT_EQ(hero->CompareItem(pot), shots == 50) << "only for all that it gives";
    }
    hero->role_attribute->SetEnergy(all - 1);
    Approach();
    EXPECT_TRUE(hero->CompareItem(pot)) << "who comes tired may drink";
}

// Under LackHp these two drinks would give nothing. Being refused must not count towards the limit
// of drinks, so the mark stays at 0.
TEST_F(Shops, ADrinkThatTheRunMakesUselessIsRefused) {
    run().factors = {emBattleFactor::LackHp};
    for (const char* drink : {"drink_juice", "drink_night_syrup"}) {
        const Ref<Object> glass = Place(drink);
        Approach(), Press();
        EXPECT_TRUE(Said("item/no_use")) << drink;
        EXPECT_EQ(run().GetMark(ItemDrink::Mark), 0);
        Destroy(glass);
        Run(2);
    }
    for (int seed = 1; seed <= 30; ++seed) {  // what the bar has left nobody sees before he has paid
        const Ref<Object> bar = Place("bar");
        // A different seed in each pass varies what the bar pours, and a useless drink must not
        // turn up in any of the thirty.
        bar->Get<RGItem>()->SetRGRandomSeed(seed);
        coins() = 100;
        Deal();
        // The assertion guards the [0] below. It also relies on each drink going away with its
        // bar, or the second pass would find two.
        ASSERT_EQ(Lying<ItemDrink>().size(), 1u);
        EXPECT_TRUE(Lying<ItemDrink>()[0]->Works()) << Lying<ItemDrink>()[0]->Name();
        Destroy(bar);
        Run(.1);
    }
}

TEST_F(Shops, ACordialTeachesWhatNobodyHasTaughtMeanwhile) {
    const Ref<ItemDrinkBuff> glass = Place("drink_glow")->Get<ItemDrinkBuff>();
    // The glass has settled on its talent when placed, and just that talent is learnt before he
    // drinks. Two entries show that he got another one instead of nothing.
    run().LearnBuffAddition(glass->buff, true);
    Approach(), Press();
    EXPECT_EQ(run().buffsAddtion.size(), 2u);
}

// Three sellers stand on the same spot, so in_item() is false only if none of them asks for the
// button.
TEST_F(Shops, WhatHasNothingToSellTakesNoFocus) {
    // Cloned without running a frame, unlike Place, so that the lists can be emptied before
    // anything is drawn from them. Group then runs the frames.
    const Ref<Object> altar = Clone(ResourcesUtil::Load("altar_of_books"), spot),
                      showcase = Clone(ResourcesUtil::Load("showcase_of_drinks"), spot);
    altar->Get<ItemSellPlaceAttrbute>()->object_distribution.clear();
    showcase->Get<RGContainer>()->object_distribution.clear();
    Group({"stand_of_books"}, false)->RefreshCommodityWithDistribute({.objectType = emRandomObject::Consume, .objectDistribution = {}});
    Approach();
    EXPECT_FALSE(hero->in_item());
}

// At item_value 30 the altar asks for two points of maximum health. With 2 that would leave 0 and
// is refused; with 3 it leaves 1. The cost grows much more slowly than the value: 200 asks for
// three points, and inflation doubles that to six.
TEST_F(Shops, AnAltarTakesHealthForTheWholeRunButNeverTheLast) {
    const Ref<ItemSellPlaceAttrbute> altar = Place("altar_of_weapons")->Get<ItemSellPlaceAttrbute>();
    const Ref<Object> weapon = altar->sell_obj;
    altar->item_value = 30;
    hero->role_attribute->max_hp = 2;
    Approach(), Press();
    EXPECT_TRUE(Said("item/seller_no_hp"));
    EXPECT_FALSE(Carries(weapon));

    hero->role_attribute->max_hp = 3;
    Approach(), Press();
    EXPECT_TRUE(Carries(weapon));
    EXPECT_EQ(hero->role_attribute->max_hp, 1);
    // The loss is also written into the run, where it is kept beyond this one hero object.
    EXPECT_EQ(run().GetAdditionAttribute(emRoleAttribute::MaxHp), -2);

    altar->item_value = 200;
    EXPECT_EQ(altar->GetItemValue(), 3);
    run().factors = {emBattleFactor::Inflation};
    EXPECT_EQ(altar->GetItemValue(), 6);
}

// Within a group the two potion stands must not offer the same ware, and building the group again
// with its seed must give the same names in the same order. More than five different results from
// ten seeds show that the seed matters at all.
TEST_F(Shops, StandsDifferAndOneSeedStocksThemAlike) {
    const auto wares = [](int seed) {
        const Ref<ItemSellPlaceGroup> group = Group({"stand_of_potions", "stand_of_potions", "stand_of_weapons"}, false, seed);
        std::vector<std::string> names;
        for (const Ref<ItemSellPlace>& stand : group->sellPlaces) names.push_back(stand->commodity->name);
        Destroy(group->object());
        return names;
    };
    std::set<std::vector<std::string>> seen;
    for (int seed = 1; seed <= 10; ++seed) {
        const std::vector<std::string> names = wares(seed);
        EXPECT_NE(names[0], names[1]);
        EXPECT_EQ(wares(seed), names);
        seen.insert(names);
    }
    EXPECT_GT(seen.size(), 5u);
}

// Three potions are sold in turn: the grocer replaces the first two and has nothing left for the
// third. The hero never moves, so a refilled stand has to claim his button while he is already
// standing there.
TEST_F(Shops, TheGrocerFillsAStandAgainAsLongAsHeHasStock) {
    const Ref<ItemSellPlaceGroup> group = Group({"stand_of_potions", "stand_of_weapons"}, true);
    const Vec2 home = group->sellman->Position();
    coins() = 500;
    hero->role_attribute->hp = 1, hero->role_attribute->SetEnergy(0);
    Approach();
    for (const bool again : {true, true, false}) {
        Press();
        Run(.5);
        EXPECT_FALSE(group->sellPlaces[0]->Stocked());
        // Five seconds cover the grocer's whole errand, to the stand and back to where he started.
        Run(5);
        EXPECT_EQ(group->sellPlaces[0]->Stocked(), again);
        EXPECT_EQ(hero->in_item(), again) << "whoever has waited";
        EXPECT_LT(Distance(group->sellman->Position(), home), .1f);
    }
    const Ref<Object> weapon = group->sellPlaces[1]->commodity;
    // A full refresh goes further than a refill: it stocks the stand that had run dry and also
    // replaces the weapon that nobody bought.
    group->RefreshAllWithSellman();
    Run(7);
    EXPECT_TRUE(group->sellPlaces[0]->Stocked());
    EXPECT_FALSE(weapon);
}

// The chests offer one choice between them: taking a ware shuts both, and paying the conjurer
// opens them with new wares. The test follows that cycle through a refused ware, a taken one, a
// payment that is a coin short, and two payments in a row.
TEST_F(Shops, TakingFromOneChestShutsAllUntilTheConjurerIsPaid) {
    const Ref<Object> conjurer = Clone(ResourcesUtil::Load("conjurer"), spot);
    const Ref<ChestClosableSeller> seller = conjurer->Get<ChestClosableSeller>();
    for (const float x : {4.f, 8.f}) {
        const Ref<Object> chest = Clone(ResourcesUtil::Load("closable_chest"), spot + Vec2{x, 0}, {}, conjurer);
        // A chest draws from its own list, so it is handed the conjurer's before he sets them up.
        chest->Get<ItemChestClosable>()->ranData = seller->buffRanData;
    }
    // Called by hand once both chests hang beneath the conjurer; a second later they are open and
    // filled.
    seller->WhenCreated();
    Run(1);
    const Ref<ItemChestClosable> first = seller->chests[0], second = seller->chests[1];
    EXPECT_NE(first->itemName(), second->itemName());
    const emBuff talent = first->itemObject->Get<ItemBuffBook>()->buff;
    // Makes the second chest's book a repeat, so that taking it fails.
    run().buffs = {second->itemObject->Get<ItemBuffBook>()->buff};
    Approach(second->Position()), Press();
    EXPECT_TRUE(Said("I_buff_repeat"));
    EXPECT_TRUE(first->isOpen() && second->isOpen()) << "The choice isn't lost to a talent that is known";
    run().buffs.clear();
    EXPECT_TRUE(first->CanUse());
    Approach(first->Position()), Press();
    EXPECT_TRUE(run().HasBuff(talent));
    Run(1);
    Approach(second->Position());
    EXPECT_FALSE(hero->in_item());

    const int price = seller->GetItemValue();
    coins() = price - 1;
    Approach(), Press();
    EXPECT_TRUE(LabelShows(price)) << Label();
    Press();
    EXPECT_FALSE(first->isOpen());
    // Exactly two payments, so the loop leaves one price over after the first and 0 after the
    // second.
    coins() = 2 * price;
    for (const int left : {price, 0}) {  // the second time the lids are up, and have to fall first
        const Ref<Object> old = second->itemObject;
        Deal();
        EXPECT_EQ(coins(), left);
        Approach();
        EXPECT_FALSE(hero->in_item()) << "while lids move";
        // Long enough for the lids to fall, the wares to be swapped and the lids to rise again.
        Run(1.5);
        EXPECT_FALSE(old);
        EXPECT_TRUE(first->isOpen() && first->itemObject && second->isOpen() && second->itemObject);
    }
    EXPECT_TRUE(first->CanUse()) << "a new ware can be taken in a networked game, too";
}

// As in a defence's wave of talents.
TEST_F(Shops, AnOpenChestIsFilledAgainFromTheListThatItWasGiven) {
    const Ref<Object> conjurer = Clone(ResourcesUtil::Load("conjurer"), spot);
    const Ref<ChestClosableSeller> seller = conjurer->Get<ChestClosableSeller>();
    const Ref<ItemChestClosable> chest =
        Clone(ResourcesUtil::Load("closable_chest"), spot + Vec2{4, 0}, {}, conjurer)->Get<ItemChestClosable>();
    chest->ranData.distributeProbability = 0;  // weapons only
    seller->WhenCreated();
    Run(1);
    const Ref<Object> weapon = chest->itemObject;
    ASSERT_TRUE(chest->isOpen() && weapon->Get<RGWeapon>());
    // The old ware has to stay until the lid hides it: it is still there after .1 seconds and gone
    // a second later.
    chest->ResetItemWithAnim(seller->buffRanData, seller->rg_random);
    Run(.1);
    EXPECT_TRUE(weapon) << "until the lid is down";
    Run(1);
    EXPECT_FALSE(weapon);
    EXPECT_TRUE(chest->isOpen() && chest->itemObject->Active() && chest->itemObject->Get<ItemBuffBook>());
}

// Builds a case from bare components, with a trigger box on the drop layer for the hero to walk
// into. The weapon waits nine units from where Approach begins, so it can be got only through the
// case.
TEST_F(Shops, ACaseThatIsGivenItsWareSellsItAtItsOwnersPrice) {
    const Ref<Object> showcase = Object::Make("case"), weapon = Put("weapon_016", far_away + Vec2{0, 9});
    showcase->SetPosition(spot);
    showcase->layer = layer_drop;
    const Ref<BoxCollider> reach = showcase->Add<BoxCollider>();
    reach->trigger = true;
    reach->SetSize({2, 2});
    showcase->Add<UlvoContainer>()->SetCommodity(weapon, 7);
    coins() = 6;
    Approach(), Press();
    EXPECT_FALSE(Carries(weapon));
    coins() = 7;
    Approach(), Press();
    EXPECT_TRUE(Carries(weapon));
    EXPECT_EQ(coins(), 0);
}

// The table pins what comes out for each list of boss_objs. An empty list gives two weapons, and
// so does a list of four pots. Empty templates are passed over without a substitute, so two of
// them leave just one weapon.
TEST_F(Shops, AGreatChestSkipsWhatIsMissingAndAParcelHoldsAWeapon) {
    const Template pot = ResourcesUtil::Load("health_pot");
    const struct {
        std::vector<Template> boss_objs;
        int weapons, pots;
    } cases[] = {{{}, 2, 0}, {{{}, pot}, 1, 1}, {{{}, {}}, 1, 0}, {{{}, pot, pot}, 1, 1}, {{pot, pot, pot, pot}, 2, 0}};
    for (const auto& c : cases) {
        const Ref<Object> chest = Place("chest_gold_single_big");
        chest->Get<ItemChestBig>()->boss_objs = c.boss_objs;
        Approach(), Press();
        const int weapons = int(chest->GetAllInChildren<RGWeapon>().size());
        EXPECT_EQ(weapons, c.weapons);
        // The chest and its weapons are ItemInterfaces too, so they are taken off the count: for
        // an empty template and a pot, 3 - 1 - 1 leaves one pot.
        EXPECT_EQ(int(chest->GetAllInChildren<ItemInterface>().size()) - 1 - weapons, c.pots);
        Destroy(chest);
    }
    const Ref<Object> parcel = Place("daily_package");
    Approach(), Press();
    EXPECT_TRUE(parcel->GetInChildren<RGWeapon>());
}

// Between them the three drinks leave one more maximum health, one learnt talent and one more
// place for talents. All of that must outlast a save, while the fourth drink is refused and stays.
TEST_F(Shops, ThreeDrinksLastTheRunAndAFourthStaysWhereItIs) {
    const int health = hero->role_attribute->max_hp, places = run().buffCount;
    for (const char* drink : {"drink_juice", "drink_glow", "drink_potion"}) {
        const Ref<Object> glass = Place(drink);
        Approach(), Press();
        Run(1.2);
        EXPECT_FALSE(glass) << drink;
    }
    const Ref<Object> fourth = Place("drink_milk");
    Approach(), Press();
    EXPECT_TRUE(Said("item/drink_limit"));
    Run(1.2);
    EXPECT_TRUE(fourth);

    // As after the portal, a quit and "continue".
    BattleData::Save();
    // Drops the live run, so the checks below see what was stored.
    BattleData::ResetData();
    EXPECT_EQ(run().drinks.size(), 3u);
    EXPECT_EQ(run().GetMark(ItemDrink::Mark), 3);
    EXPECT_EQ(run().buffsAddtion.size(), 1u);
    EXPECT_EQ(run().buffCount, places + 1);
    const int drawn = run().HasBuff(emBuff::MaxHp) ? 4 : 0;  // the talent may be that of health
    // A hero made afresh has to get his health from the run. The extra talent is drawn at random,
    // and if it is MaxHp it adds four more.
    EXPECT_EQ(Put("c00", {-9, 0})->Get<RGController>()->role_attribute->max_hp, health + 1 + drawn);
}

TEST_F(Shops, BooksTeachWhatIsUnknownAndThenMakeRoom) {
    const int last = int(emBuff::Count) - 1;
    // Learns all talents but the last, so the first book can teach only that one. The second book
    // finds nothing left to teach and adds a place instead, hence places + 0 and then places + 1.
    for (int talent = 1; talent < last; ++talent) run().buffsAddtion.push_back(emBuff(talent));
    const int places = run().buffCount;
    for (int book = 0; book < 2; ++book) {
        Place("buff_book");
        Approach(), Press();
        EXPECT_TRUE(run().HasBuff(emBuff(last)));
        EXPECT_EQ(run().buffCount, places + book);
    }
}

// Destroying the shop and resetting ItemData stands for a restart. The test saves nothing itself,
// so the same ware comes back only if the shop stored what it drew.
TEST_F(Shops, TheGemShopsStockSurvivesARestartAndRunsOut) {
    Level(0);
    const auto open = [] {
        const Ref<Object> shop = Place("gem_shop");
        Run(.6);
        return shop;
    };
    const auto stand = [](const Ref<Object>& shop) { return shop->Find("weapons")->Get<ItemSellPlaceGem>(); };
    Ref<Object> shop = open();
    const std::string first = stand(shop)->the_item->name;
    DestroyNow(shop);
    ItemData::ResetData();
    shop = open();
    EXPECT_EQ(stand(shop)->the_item->name, first);

    ItemData::data().sellerRefreshTime = 5;
    // The first sale is followed by a new weapon, the second by an empty stand.
    for (const bool again : {true, false}) {
        const Ref<Object> weapon = stand(shop)->the_item;
        const int gems = RGSaveManager::Inst()->GetGem();
        // Adds exactly the price, 15 gems for each point of item_value, so the balance must return
        // to `gems`; a weapon valued at 4 would cost 60.
        RGSaveManager::Inst()->AddGem(15 * weapon->Get<RGWeapon>()->item_value);
        Approach(stand(shop)->Position() - Vec2{0, 1.1f}), Press();
        EXPECT_TRUE(Carries(weapon));
        EXPECT_EQ(RGSaveManager::Inst()->GetGem(), gems);
        Run(5);
        EXPECT_EQ(bool(stand(shop)->the_item), again);
    }
    DestroyNow(shop);
    ItemData::ResetData();
    shop = open();
    // An empty stand has to survive the restart as well, or restarting would restock the shop.
    EXPECT_FALSE(stand(shop)->the_item);
    EXPECT_TRUE(shop->Find("keeper/talk")->Active());
}

TEST_F(Shops, ABlueprintThatIsOwnedIsNotSoldAgain) {
    // Both entries must be there before the shop is placed: it finds a blueprint in its stored
    // stock that has been researched since, and has to put out something else.
    ItemData::data().commodities[1] = std::make_shared<RoomComodityData>(RoomComodityData{"blueprint_weapon_021", 1});
    ItemData::data().blueprints["blueprint_weapon_021"] = emBluePrintStatus::Researched;
    const Ref<Object> shop = Place("gem_shop");
    Run(.6);
    EXPECT_NE(shop->Find("materials")->Get<ItemSellPlaceGem>()->the_item->name, "blueprint_weapon_021");
}

TEST_F(Shops, ARestHealsAtHomeOnly) {
    Put("restore_area", far_away);
    // Health is put back to 1 in each pass, so the healing seen at level 0 can't come from the
    // pass before.
    for (const int level : {1, 0}) {
        Level(level);
        hero->role_attribute->hp = 1;
        Run(2.1);
        EXPECT_EQ(hero->role_attribute->hp > 1, level == 0);
    }
}

// Asks the stand for its random draws instead of buying. The blueprint drops out once it is owned;
// the scraps drop out at eight, or with none in hand once the skin's blueprint is researched.
TEST_F(Shops, TheGemShopOffersABlueprintAndScrapsOnlyWhileTheyAreOfUse) {
    Level(0);
    PlayerSaveData::room_level = 3;
    const Ref<ItemSellPlaceGem> stand = Place("gem_shop")->GetAllInChildren<ItemSellPlaceGem>().at(1);
    Run(.6);
    const auto offers = [&](const std::string& ware) {
        // A hit ends the search at once, while false means only that 500 draws didn't turn the
        // ware up.
        for (int draw = 0; draw < 500; ++draw)
            if (stand->GetRandomComodity() == ware) return true;
        return false;
    };
    const std::string blueprint = "blueprint_weapon_016", scrap = "material_skin_fragment_shop";
    ItemData& own = ItemData::data();
    EXPECT_TRUE(offers(blueprint) && offers(scrap));
    own.GetBlueprint(blueprint);
    own.materials[scrap] = 8;
    EXPECT_FALSE(offers(blueprint) || offers(scrap));
    // Back to none, so that only the researched blueprint can keep the scraps away.
    own.materials[scrap] = 0;
    own.ResearchBlueprint("blueprint_skin_ranger_6");
    EXPECT_FALSE(offers(scrap));
}

// The hero neither walks nor presses; the gem must reach him by itself within a second and be
// listed among the finds.
TEST_F(Shops, AGemThatDropsFliesToTheHero) {
    const Ref<Object> gem = Put("material_gem", {3, 0});
    Run(1);
    EXPECT_FALSE(gem);
    ASSERT_EQ(RGGameProcess::Inst()->finds.got_pickable.size(), 1u);
}

}  // namespace
