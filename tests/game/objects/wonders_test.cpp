/*
 * Deals with statues, furnaces, a wishing well and eggs as a player would, and judges them by what
 * is left: coins, the speech bubble, the weapon in hand and what lies about. A test places a
 * template, deals with it and lets its working time run before it looks. Coins and the run's data
 * last through a test, so later expectations build on earlier purchases and the steps can't be
 * reordered. Where chance matters it is pinned by a seed, which has to be set before the first
 * draw.
 */
#include <set>

#include "game/companions/pet_controller.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/objects/coin.h"
#include "game/objects/item_pickable.h"
#include "game/objects/pots.h"
#include "game/objects/trade/paid_talk.h"
#include "game/weapons/materials.h"
#include "side_room.h"

// A statue bought twice in a row is refused. Without the factor, 7 replaces 1 and one sign
// remains; with it, 8 joins 7, which stays in statueIndex while 8 goes to additionStatues. The
// three purchases cost 45 together, so the two refusals took nothing.
TEST_F(SideRoom, AStatueTakesThePlaceOfTheLastUnlessTheRunKeepsAll) {
    // Answers whether the deal was done, which shows in the light going out. That must be read
    // before the statue is destroyed, and the short run clears the place for the next one.
    const auto buy = [&](const char* name) {
        const Ref<Object> statue = Place(name);
        Deal();
        const bool dark = !statue->Find("light")->Get<SpriteRenderer>()->Enabled();
        Destroy(statue);
        Run(.1);
        return dark;
    };
    // Counts the signs that the hero carries as children, one for each statue in force.
    const auto signs = [&] {
        int count = 0;
        for (int i = 0; i < hero->object()->ChildCount(); ++i) count += hero->object()->Child(i)->name == "buff_statue";
        return count;
    };
    coins() = 100;
    EXPECT_TRUE(buy("statue_1"));
    EXPECT_FALSE(buy("statue_1"));
    EXPECT_TRUE(buy("statue_7"));
    EXPECT_EQ(signs(), 1);
    run().factors = {emBattleFactor::MultiStatue};
    EXPECT_TRUE(buy("statue_8"));
    EXPECT_FALSE(buy("statue_8"));
    EXPECT_EQ(signs(), 2);
    EXPECT_EQ(run().statueIndex, 7);
    EXPECT_EQ(run().additionStatues, std::vector{8});
    EXPECT_EQ(coins(), 55);
}

TEST_F(SideRoom, TheFurnaceCastsAWeaponOfTheSameKindAtDoublingPrices) {
    Arm("weapon_019");
    const emWeaponType kind = hero->hand->front_weapon->weapon_type;
    Place("furnace");
    // Pays for the first two casts and leaves 31, one coin short of the third price, 32.
    coins() = 8 + 16 + 31;
    for (int i = 0; i < 2; ++i) {
        Deal();
        Run(2.2);
        Press();  // the furnace offers what it has cast
        ASSERT_TRUE(hero->hand->front_weapon);
        EXPECT_EQ(hero->hand->front_weapon->weapon_type, kind);
        EXPECT_EQ(hero->hand->front_weapon->object()->LocalScale(), (Vec2{1, 1}));
    }
    Deal();
    EXPECT_TRUE(Said("I_no_money"));
    EXPECT_EQ(coins(), 31);
    // The 31 coins are still too few, yet the furnace now complains about the empty hand: it asks
    // for a weapon before it asks for money.
    Destroy(hero->DropWeapon()->object());
    Deal();
    EXPECT_TRUE(Said("I_no_weapon"));
}

TEST_F(SideRoom, TheFurnaceOfTheLessonServesOnce) {
    // This level makes the furnace refuse a second cast. The first costs 8 of the 100 coins, and
    // the 92 at the end show that the refused press was free.
    RGGameProcess::Inst()->this_index = -3;
    Place("furnace");
    coins() = 100;
    Deal();
    Run(2.2);
    Press();
    Approach();
    Press();
    EXPECT_TRUE(Said("item/use_max"));
    EXPECT_EQ(coins(), 92);
}

namespace {
// Gives a weapon whatever materials a test wants; until they are set it is made of nothing.
class MadeOf : public Behaviour, public IMaterialProvider {
public:
    Materials materials;
    Materials GetMaterials() override { return materials; }
};
CLASS(MadeOf, Behaviour) {}
}  // namespace

TEST_F(SideRoom, TheMillSavesAThirdAndRefusesWhatIsMadeOfNothing) {
    const Ref<MadeOf> made_of = hero->hand->front_weapon->object()->Add<MadeOf>();
    Place("inverse_furnace");
    Deal();
    // The refused weapon must still be in hand, as the second deal needs it.
    ASSERT_TRUE(hero->hand->front_weapon);
    // A third of 6 gears is 2 and a third of 3 iron is 1.
    made_of->materials = {{"material_gear", 6}, {"material_iron", 3}};
    Deal();
    Run(3.5);
    std::map<std::string, int> saved;
    for (const Ref<ItemPickable>& material : Lying<ItemPickable>()) {
        saved[material->Name()] = material->count;
        EXPECT_NEAR(std::abs(material->Position().x - spot.x), 1, .01f);
    }
    EXPECT_EQ(saved, (std::map<std::string, int>{{"material_gear", 2}, {"material_iron", 1}}));
    // The component sat on the weapon, so its empty reference shows that the mill has used the
    // weapon up.
    EXPECT_FALSE(made_of);
}

// Each maker is paid and then interrupted after .3 seconds, before it is done. SetUpPlayerInfo,
// which keeps the run at a level's end, has to hand over the unfinished work: the weapon, the
// weapon with its fitting, or the ticket.
TEST_F(SideRoom, WhatIsStillBeingMadeComesAlongWithWhoeverHasPaidForIt) {
    const auto tickets = [] { return ItemData::data().GetMaterialCount(RGGameConst::MAT_TICKET_BOSSRUSH); };
    const auto fitted = [&] { return hero->hand->front_weapon->GetWeaponItems().size(); };
    for (const char* maker : {"furnace", "smith", "rush_engineer"}) {
        SCOPED_TRACE(maker);
        Arm("weapon_019");
        const Ref<Object> placed = Place(maker);
        coins() = 100;
        Deal();
        Run(.3);
        EXPECT_LT(coins(), 100);
        RGGameProcess::Inst()->SetUpPlayerInfo();
        ASSERT_TRUE(hero->hand->front_weapon);
        // True compares as 1, so this wants one fitting from the smith and none from the others.
        // The string is needed because two char pointers would be compared by address.
        EXPECT_EQ(fitted(), maker == std::string("smith"));
        // Tickets outlast a round, so the engineer has to come last for the others to find none.
        EXPECT_EQ(tickets(), maker == std::string("rush_engineer"));
        Destroy(placed);
        // Time enough for a second delivery of the same work, which would then lie on the floor
        // below.
        Run(1);
    }
    EXPECT_TRUE(Lying<ItemPickable>().empty());
}

TEST_F(SideRoom, TheWellHearsFiftyWishesAndItsPrizesCanBeReached) {
    const Ref<Object> well = Place("wishing_well"), prizes = well->Find("created_weapons");
    well->Get<RandomBehaviour>()->rg_random.SetRandomSeed(1);
    hero->role_attribute->hp = 1, hero->role_attribute->SetEnergy(0);  // so that he has a use for its potions
    coins() = 60;
    int won = 0, weapons = 0;
    Approach();
    Press();
    for (int wish = 0; wish < 50; ++wish) {
        Press();
        // The fiftieth wish also leaves here and isn't counted in won; the lines after the loop
        // wait for its prize.
        if (hero->in_item() || wish == 49) continue;  // in vain: the next press wishes again
        Run(1.5);
        ++won;
        ASSERT_EQ(prizes->ChildCount(), 1);
        Approach();
        const Ref<Object> prize = prizes->Child(0);
        EXPECT_TRUE(hero->CompareItem(prize));
        if (prize->Get<RGWeapon>()) {
            ++weapons;
            Press();
            hero->DropWeapon();
            // Taking the weapon and dropping it again must leave its box as large as in its
            // template, whatever size it had in the well.
            EXPECT_EQ(prize->Get<BoxCollider>()->size, ResourcesUtil::Load(prize->name)->Get<BoxCollider>()->size) << prize->name;
        }
        // The prize has to go before the next one comes, since exactly one child is expected; the
        // approach and the press then open the well again.
        Destroy(prize);
        Approach();
        Press();
    }
    Run(1.5);
    Destroy(prizes->Child(0));
    EXPECT_TRUE(won >= 1 && won <= 14) << won;
    EXPECT_GE(weapons, 1);
    Deal();
    EXPECT_TRUE(Said("item/wishing_well_done"));
    EXPECT_EQ(coins(), 10);
    EXPECT_TRUE(well->Find("img/light")->Get<Animator>()->IsState("fade"));
}

TEST_F(SideRoom, WhoNeedsNoPotionWishesOn) {
    // A health pot already lies among the prizes and the hero has no use for it, so it mustn't
    // keep the well from taking his coin.
    Clone(ResourcesUtil::Load("health_pot"), Place("wishing_well")->Find("created_weapons"));
    coins() = 1;
    Deal();
    EXPECT_EQ(coins(), 0);
}

TEST_F(SideRoom, QuickWishesAddUpInTheBubble) {
    const Ref<Object> well = Place("wishing_well");
    well->Get<RandomBehaviour>()->rg_random.SetRandomSeed(1);
    coins() = 10;
    Deal();
    Press(2);
    // One wish from Deal and two more presses make three coins in one bubble. After .9 seconds the
    // sum has lapsed and the next wish starts again at -1.
    EXPECT_TRUE(Said(Coins::Golden("-3")));
    Run(.9);
    Press();
    EXPECT_TRUE(Said(Coins::Golden("-1")));
}

// An egg whose first draw after its start is this one.
static void Rig(const Ref<Object>& egg, int percent) {
    // Tries seeds from 1 upwards until the first draw is the wanted one, then sets that seed
    // again, because the trial itself has used up the draw. A percent that Range(0, 100) can't
    // give would never end the loop.
    RGRandom& stream = egg->Get<RandomBehaviour>()->rg_random;
    int seed = 0;
    do stream.SetRandomSeed(++seed);
    while (stream.Range(0, 100) != percent);
    stream.SetRandomSeed(seed);
}

TEST_F(SideRoom, EggsHoldWhatTheirDrawSays) {
    const auto gems = [](std::size_t count) { return [count] { return FindAllOfType<ItemGem>().size() == count; }; };
    const auto weapon = [] { return Lying<RGWeapon>().size() == 1; };
    // The draws lie at the edges of the shares: a nest_egg gives a pet at 24 but no longer at 25,
    // and a weapon at 74 but coins at 75.
    const std::tuple<const char*, int, std::function<bool()>> cases[] = {
        {"nest_egg", 24, [&] { return FindOfType<RGPetController>()->master_tf == hero->object(); }},
        {"nest_egg", 25, [] { return Lying<Pot>().size() + Lying<RGWeapon>().size() == 1; }},
        {"nest_egg", 74, weapon},
        {"nest_egg", 75, [] { return FindAllOfType<RGCoin>().size() >= 5; }},
        {"room_egg", 15, gems(10)},
        {"room_egg", 16, gems(20)},
        {"room_egg", 25, gems(50)},
        {"room_egg", 26, gems(100)},
        {"room_egg", 27, [] { return bool(FindObject("floor_bomb")); }},
        {"room_egg", 51, [] { return Lying<Pot>().size() == 1; }},
        {"room_egg", 64, [] { return Lying<ItemPickable>().size() == 1; }},
        {"room_egg", 65, weapon},
    };
    for (const auto& [name, percent, hatched] : cases) {
        SCOPED_TRACE(name + std::to_string(percent));
        // A new room for each case, so that nothing from the last egg is counted.
        TearDown(), SetUp();
        const Ref<Object> egg = Place(name);
        egg->Get<Collider>()->SetEnabled(true);
        Rig(egg, percent);
        Deal();
        // Keeps the hero from collecting what hatches before it has been counted.
        WalkTo(far_away);
        Run(.7);
        EXPECT_TRUE(hatched());
        Run(2);
        Approach();
        EXPECT_FALSE(hero->CompareItem(egg));
    }
}

TEST_F(SideRoom, TheEggMachineKeepsMoreGemsThanItsEggsHold) {
    // Goes through each percent once, so the sum is the exact yield of a hundred eggs and not a
    // sample.
    constexpr int draws = 100;
    int found = 0;
    for (int percent = 0; percent < draws; ++percent) {
        const Ref<Object> egg = Place("room_egg");
        egg->Get<Collider>()->SetEnabled(true);
        Rig(egg, percent);
        Deal();
        WalkTo(far_away);
        Run(.7);
        // Adds the gems' values, not their number, and removes them at once so that the next egg
        // doesn't count them again.
        for (const Ref<ItemGem>& gem : FindAllOfType<ItemGem>()) found += gem->value, DestroyNow(gem->object());
        DestroyNow(egg);
    }
    EXPECT_GT(found, 0);
    EXPECT_LT(found, draws * Content::FindTemplate("room_decorate_egg_machine")->Get<RGItem>()->item_value);
}
