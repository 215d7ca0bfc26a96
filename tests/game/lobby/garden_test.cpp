/*
 * Sows, waters, fertilises, harvests and digs up plants, and opens the locked pots for gems,
 * through the store or by a gain. ItemData holds one entry for each pot, and ComeHome builds the
 * garden from the saved files, so a test can set up a plant by writing its entry, saving and
 * coming home. Days pass through ComeHomeTomorrow. Gains are measured as the difference in Goods
 * before and after, and what a harvest gives for the dungeon is looked for after entering a level.
 */
#include "at_home.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/labels.h"
#include "game/lobby/garden/garden_windows.h"
#include "game/lobby/garden/harvests.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/lobby/paid_ahead.h"
#include "game/objects/item_pickable.h"
#include "game/sdk/purchases.h"
#include "game/with_store.h"

namespace {

class Garden : public AtHome {
protected:
    void AtPot(int index) { StandBefore("static/garden/land_root/pot_" + std::to_string(index)); }
    static Ref<ItemPlant> PlantIn(int index) { return ItemPlantPot::GetPotById(index)->plant; }
    // Adds up gems, the number of blueprints, materials and seeds, so a gain of any of these shows
    // in one number: 5 gems, 2 blueprints and 3 wood make 10. Spending between two calls would
    // hide a gain of the same size.
    static int Goods() {
        int sum = Gems() + int(ItemData::data().blueprints.size());
        for (const auto& [name, count] : ItemData::data().materials) sum += count;
        for (const auto& [name, count] : ItemData::data().seeds) sum += count;
        return sum;
    }
    // The seed is added before the pot is used, so that the window which opens there can list it.
    // The hero must be home and the pot open and empty.
    void Sow(int pot, const std::string& seed) {
        ItemData::data().AddSeed(seed, 1);
        AtPot(pot);
        Use();
        const Ref<UIPlant> window = FindOfType<UIPlant>();
        Tap(window->seedList->Find(seed));
        Tap(window->Find("btn_plant"));
        Application::Run(.4);
    }
    void Tend(int pots) {
        for (int pot = 0; pot < pots; ++pot) {
            // Using a ripe plant would harvest it, so it is passed over.
            if (PlantIn(pot)->Ripe()) continue;
            if (!hero->HoldingWeapon("weapon_shower")) Hold("weapon_shower");
            AtPot(pot);
            Use(2);
            EXPECT_TRUE(PlantIn(pot)->info()->watered);
            // Watering leaves him dizzy. The pending call is cancelled before EndDizzy is made by
            // hand, or it would come a second time while he tends the next pot.
            hero->CancelCalls("EndDizzy");
            hero->EndDizzy();
        }
    }
};

// Every visit begins from the files alone.
TEST_F(Garden, EveryPlantGrowsFromItsSeedAndItsHarvestReachesTheDungeon) {
    const std::vector<ItemInfoRow> seeds = ItemInfo::info().seeds;
    ASSERT_FALSE(seeds.empty());
    ItemData::data().UnlockItem("plant_pot3");
    // Four seeds at a time, the last batch taking what is left: ten seeds make batches of 4, 4 and
    // 2. The pots are emptied for each batch.
    for (std::size_t first = 0; first < seeds.size(); first += 4) {
        const int pots = int(std::min<std::size_t>(4, seeds.size() - first));
        ItemData::data().plants.assign(8, nullptr);
        ItemData::data().seeds.clear();
        ItemData::Save();
        ComeHome();
        for (int pot = 0; pot < pots; ++pot) Sow(pot, seeds[first + pot].name);
        EXPECT_TRUE(ItemData::data().seeds.empty());
        // Watering comes first and then the new day, four times over, after which each plant of
        // the batch must be ripe.
        for (int day = 0; day < 4; ++day) Tend(pots), ComeHomeTomorrow();

        std::vector<std::string> weapons, pets;
        std::vector<emBuff> buffs;
        for (int pot = 0; pot < pots; ++pot) {
            const Ref<ItemPlant> plant = PlantIn(pot);
            SCOPED_TRACE(plant->Name());
            ASSERT_EQ(plant->Name(), seeds[first + pot].targetObject);
            ASSERT_TRUE(plant->Ripe());
            // Taken before the press, because the harvest changes both at once.
            const int goods = Goods(), choices = BattleData::data().buffCount;
            const bool stays = plant->permanent;
            AtPot(pot);
            hero->TriggerItem();
            // Assigned, not appended: of several weapons in one batch only the last is looked for
            // in the dungeon, whereas pets and buffs are collected.
            if (const Ref<PlantWeapon> kind = plant->Get<PlantWeapon>()) weapons = {kind->weapon->name};
            if (const Ref<PlantPet> kind = plant->Get<PlantPet>()) pets.push_back(kind->petName);
            if (const Ref<PlantGrowItem> kind = plant->Get<PlantGrowItem>()) { EXPECT_TRUE(FindObject("/" + kind->targetItem->name)); }
            if (const Ref<PlantMaterial> kind = plant->Get<PlantMaterial>()) {
                EXPECT_EQ(Goods(), goods + kind->count);
                EXPECT_EQ(ItemInfo::IsBlueprintGot(kind->material->name), kind->item->itemType == emItemType::BluePrint);
            }
            if (const Ref<PlantBuff> kind = plant->Get<PlantBuff>()) {
                // A plant without a buff of its own gives one more choice, so the count rises by
                // 1. One with a buff leaves the count alone, and the buff must be there in the
                // dungeon.
                EXPECT_EQ(BattleData::data().buffCount, choices + (kind->buff == emBuff::None));
                if (kind->buff != emBuff::None) buffs.push_back(kind->buff);
            }
            // A permanent plant stays in its pot but has to ripen again; others leave the pot
            // empty.
            EXPECT_EQ(bool(PlantIn(pot)), stays);
            EXPECT_FALSE(stays && PlantIn(pot)->Ripe());
            CloseWindows();
        }
        EnterALevel();
        for (const std::string& weapon : weapons) EXPECT_TRUE(hero->HasWeapon(weapon)) << weapon;
        for (const std::string& pet : pets) EXPECT_TRUE(FindObject("/" + pet)) << pet;
        for (const emBuff buff : buffs) EXPECT_TRUE(BattleData::data().HasBuff(buff));
    }
}

TEST_F(Garden, TheGoldenButtonSowsTheFirstSeedUnasked) {
    // Unlike in Sow, no seed is tapped before the button. A return pressed just after the window
    // has opened must not sow anything, and the button must still work after it.
    for (const int presses : {0, 1}) {  // the one that has opened the window may have been one of two
        ItemData::data().plants.assign(8, nullptr);
        ItemData::data().seeds = {{"plant_shallot_seed", 1}};
        ItemData::Save();
        ComeHome();
        AtPot(0);
        Use();
        if (presses) Press("return");
        EXPECT_FALSE(PlantIn(0));
        Tap(FindOfType<UIPlant>()->Find("btn_plant"));
        EXPECT_TRUE(PlantIn(0)) << presses;
        CloseWindows();
    }
}

// The game is closed right after each harvest.
TEST_F(Garden, AHarvestCountsOnceHoweverSoonTheGameIsClosed) {
    for (const ItemInfoRow& seed : ItemInfo::info().seeds) {
        SCOPED_TRACE(seed.targetObject);
        ItemData::data().plants.assign(8, nullptr);
        ItemData::data().plants[0] = std::make_shared<PlantInfo>(PlantInfo{seed.targetObject, 9});
        ItemData::data().forgeWeapons.clear();
        ItemData::Save();
        // What the previous plant has paid ahead must not count for this one.
        PaidAhead::Forget();
        ComeHome();
        const Ref<ItemPlant> plant = PlantIn(0);
        ASSERT_TRUE(plant->Ripe());
        // A plant may teach a certain talent or give a free choice, so both are added together.
        const auto talents = [] { return BattleData::data().buffsAddtion.size() + std::size_t(BattleData::data().buffCount); };
        const int goods = Goods();
        const std::size_t learnt = talents();
        AtPot(0);
        // What the plant gives is noted before the harvest, because the plant may be gone after
        // the next ComeHome.
        const std::string weapon = plant->Get<PlantWeapon>() ? plant->Get<PlantWeapon>()->weapon->name : "";
        const std::string pet = plant->Get<PlantPet>() ? plant->Get<PlantPet>()->petName : "";
        const std::string thing = plant->Get<PlantGrowItem>() ? plant->Get<PlantGrowItem>()->targetItem->name : "";
        const bool teaches = bool(plant->Get<PlantBuff>()), pays = bool(plant->Get<PlantMaterial>());
        hero->TriggerItem();

        // No frame runs between the press and this new start, so what the harvest gives must have
        // been kept at the press itself.
        ComeHome();
        EXPECT_FALSE(PlantIn(0) && PlantIn(0)->Ripe()) << "a second harvest";
        EXPECT_EQ(Goods() > goods, pays);
        EXPECT_EQ(talents() > learnt, teaches);
        // The comparison gives 1 for a plant with a pet and 0 for others, so a pet that was lost
        // and one that was given twice both fail. The weapons below are counted the same way.
        EXPECT_EQ(std::ranges::count(BattleData::data().petAdditions, pet), !pet.empty());
        EXPECT_EQ(std::ranges::count(ItemData::data().forgeWeapons, std::optional(weapon)), !weapon.empty());
        // The rest concerns plants that lay a thing in the room. It must still lie there after the
        // new start, work once when it is taken, and be gone at the visit after that.
        if (thing.empty()) continue;
        const Ref<Object> lies = FindObject("/" + thing);
        ASSERT_TRUE(lies);
        StandAt(lies->Position());
        hero->TriggerItem();
        Application::Run(.1);
        EXPECT_GT(talents(), learnt);
        ComeHome();
        EXPECT_GT(talents(), learnt);
        EXPECT_FALSE(FindObject("/" + thing));
    }
}

TEST_F(Garden, NoSeedThatTheGemShopSellsBringsMoreGemsThanItCosts) {
    // The gems that a seed brings in the end. A harvest of gems counts as it is, a harvest of
    // seeds counts by what those seeds bring in turn, and anything else is 0: three seeds worth 20
    // gems each make 3 * 20 = 60. The recursion ends only as long as no seed leads back to itself.
    const std::function<int(const std::string&)> gems_from = [&](const std::string& seed) {
        const Ref<PlantMaterial> plant = ResourcesUtil::Load<PlantMaterial>(ItemPlant::NameOfSeed(seed));
        if (!plant || !plant->material) return 0;
        const std::string harvest = plant->material->name;
        return plant->count * (harvest == ItemData::GemName                             ? 1
                               : ItemInfo::GetPickableType(harvest) == emItemType::Seed ? gems_from(harvest)
                                                                                        : 0);
    };
    // Fails if the count came out as 0 for both, in which case the comparison with the prices
    // would prove nothing.
    EXPECT_GT(gems_from("plant_sunflower_seed"), gems_from("plant_gem_flower_seed"));
    // Only seeds with a pool of 0 or more are compared with their price.
    for (const ItemRow& row : ItemRow::All())
        if (row.kind == emItemType::Seed && row.pool >= 0) { EXPECT_LE(gems_from(row.name), row.price) << row.name; }
}

TEST_F(Garden, ABlueprintThatIsKnownGivesWayToSomethingElse) {
    ItemData::data().plants.assign(8, nullptr);
    for (const int pot : {0, 1})
        ItemData::data().plants[pot] = std::make_shared<PlantInfo>(PlantInfo{"plant_scroll_reed", 4, false, false});
    ItemData::Save();
    ComeHome();
    // Both reeds are harvested in one visit, so the second must add to the goods even if the first
    // has already given the blueprint.
    for (const int pot : {0, 1}) {
        const int before = Goods();
        PlantIn(pot)->ItemTrigger(hero);
        EXPECT_GT(Goods(), before);
    }
}

TEST_F(Garden, FertiliserIsPaidWhenItIsUsedAndWorksAtTheNextVisit) {
    ItemData::data().AddMaterial(ItemData::FertilizeName, 2);
    ComeHome();
    StandBefore("static/garden/sack");
    Use();
    // Nothing is sown first: after the reset pot 2 already holds a plant, and the next test relies
    // on it too.
    AtPot(2);
    Use();
    EXPECT_EQ(ItemData::data().GetMaterialCount(ItemData::FertilizeName), 2) << "the first press only asks";
    Use();
    EXPECT_FALSE(hero->HasWeapon("weapon_fertilizer"));
    ComeHome();
    // One of the two is gone although two presses were made at the pot, and the plant's state
    // shows the effect only now.
    EXPECT_EQ(ItemData::data().GetMaterialCount(ItemData::FertilizeName), 1);
    EXPECT_EQ(PlantIn(2)->state(), 1);

    Hold("weapon_shovel");
    AtPot(2);
    // The plant is dug up with two presses, and the new start proves that the empty pot was saved.
    Use(2);
    ComeHome();
    EXPECT_FALSE(PlantIn(2));
}

TEST_F(Garden, APlantThatIsNotRipeSaysWhatItNeeds) {
    ComeHome();
    AtPot(2);
    Use();
    const auto bubbles = FindAllOfType<UITextInfo>();
    EXPECT_TRUE(std::ranges::any_of(
        bubbles, [](const Ref<UITextInfo>& bubble) { return bubble->the_text->text == ScriptLocalization::Get("object/plant_grows"); }));
}

TEST_F(Garden, ASeedThatGrowsNothingIsKept) {
    ItemData::data().plants[0] = nullptr;
    ItemData::Save();
    ComeHome();
    Sow(0, "material_wood");
    // Sowing wood logs one error, which TearDown would otherwise count against the test. The wood
    // must not be used up and the window must stay open.
    ++errors;
    EXPECT_EQ(ItemData::data().GetSeedCount("material_wood"), 1);
    EXPECT_TRUE(FindOfType<UIPlant>()->awake);
}

TEST_F(Garden, APotOpensForItsPriceOrWhenOneIsGained) {
    ComeHome();
    // A store would sell the second one.
    for (const auto& [pot, price] : {std::pair(6, 3000), std::pair(5, SDKManager::PriceInGems("plantpot_2"))}) {
        // One gem short leads to the shop and buys nothing; the exact price opens the pot and
        // leaves 0.
        SetGems(price - 1);
        AtPot(pot);
        Use();
        const Ref<UIWindowPlantPot> window = FindOfType<UIWindowPlantPot>();
        Tap(window->Find("btn_confirm"));
        EXPECT_FALSE(window->awake) << "the shop lies over it";
        Press("escape");
        SetGems(price);
        Tap(window->Find("btn_confirm"));
        EXPECT_TRUE(ItemPlantPot::GetPotById(pot)->isUnlock());
        EXPECT_EQ(Gems(), 0);
        Application::Run(1);
        CloseWindows();
    }

    // A pot that is gained while the hero is at home must lose its lock at once, without a new
    // visit.
    ItemData::data().AddMaterial(ItemData::Plantpot_1, 1);
    EXPECT_FALSE(ItemPlantPot::GetPotById(4)->lockSprite->Active());
}

TEST_F(Garden, APotIsBoughtInTheStoreAlsoIfItsWindowIsGoneByThen) {
    // Lives until the end of the test, so both purchases go through the store and not through the
    // purse.
    const WithStore there;
    ComeHome();
    for (const int pot : {4, 5}) {
        AtPot(pot);
        Use();
        const Ref<UIWindowPlantPot> window = FindOfType<UIWindowPlantPot>();
        Tap(window->Find("btn_confirm"));
        // For pot 5 the window is destroyed between the order and the store's answer, so opening
        // the pot and removing its lock must not depend on the window.
        if (pot == 5) window->Close(), DestroyNow(window->object());
        Tap(FindObject("bridge_checkout")->Find("give"));
        Application::Run(1);
        CloseWindows();
        EXPECT_TRUE(ItemPlantPot::GetPotById(pot)->isUnlock()) << pot;
        EXPECT_FALSE(ItemPlantPot::GetPotById(pot)->lockSprite->Active()) << pot;
    }
}

}  // namespace
