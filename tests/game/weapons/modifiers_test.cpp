/*
 * Checks how talents change a weapon while it is held, and what happens once they are taken away
 * again. A test holds one or two weapons, lets the world run a moment, notes the weapon's own
 * values and then swaps the list of talents in the shared BattleData, telling it about the change.
 * Two further tests set fields of the weapon by hand and ask what forging gives and which items
 * fit.
 */
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/materials.h"
#include "game/weapons/weapon_items.h"
#include "range.h"

namespace {

// Talents that come and go while a weapon is held, and what its shots are like then.
class ModifiersTest : public Range {
protected:
    // Replaces the whole list instead of adding to it, so Learn({}) takes everything away. The
    // list has to be in place before the change is announced, or the weapons would reckon with the
    // old one.
    static void Learn(std::vector<emBuff> talents) {
        BattleData::data().buffs = std::move(talents);
        BattleData::data().OnBuffChanged();
    }
    // Reads a field by its name through the class description. The result of FindField is used
    // unchecked and read as an int, so the name must exist and belong to an int.
    static int Number(const Ref<RGWeapon>& weapon, const char* name) {
        void* self = weapon->Class().from_component(&*weapon);
        return *static_cast<int*>(weapon->Class().FindField(name, self)->at(self));
    }
};

TEST_F(ModifiersTest, AShotgunFiresMoreWhileThatIsKnown) {
    const Ref<RGWeapon> weapon = Hold("weapon_020");
    Run(.04);
    const int consume = weapon->consume;
    // The order of the rows matters: the second learns the same talent again and must stay at 7
    // instead of adding twice, and the third must come back to 5.
    for (const auto& [talents, count] : {std::pair<std::vector<emBuff>, int>{{emBuff::MasterShotgun}, 7},
                                         {{emBuff::MasterShotgun, emBuff::MaxHp}, 7},
                                         {{}, 5},
                                         {{emBuff::MaxHp}, 5}}) {
        Learn(talents);
        EXPECT_EQ(Number(weapon, "multiCount"), count);
        EXPECT_EQ(weapon->consume, consume);
    }
}

TEST_F(ModifiersTest, TheTalentForAKindMakesItHitHarder) {
    for (const auto& [name, talent] : {std::pair{"weapon_002", emBuff::MasterAccurate},
                                       {"weapon_003", emBuff::MasterAccurate},
                                       {"weapon_028", emBuff::MasterSwordRange},
                                       {"weapon_302", emBuff::MasterStaff},
                                       {"weapon_090", emBuff::MasterLaser}}) {
        const Ref<RGWeapon> weapon = Hold(name);
        Run(.04);
        const int alone = weapon->atk();
        Learn({talent});
        // With 10 alone the share is 10 / 4 = 2, so at least 12 is asked for; with 3 the share is
        // 0 and the least gain of one makes it 4.
        EXPECT_GE(weapon->atk(), alone + std::max(1, alone / 4)) << name << ": a share of what it deals by itself, or at least one";
        Learn({});
        EXPECT_EQ(weapon->atk(), alone) << name;
    }
}

// The fan closes first, then the aim gets better, then weak spots are found.
TEST_F(ModifiersTest, BetterAim) {
    const Ref<RGWeapon> shotgun = Hold("weapon_020"), pistol = Hold("weapon_000");
    Run(.04);
    // Set by hand, so that the results are known: the shotgun's 4 ends at 0 and it gains one
    // critical, while the pistol's 12 ends at 2 and it gains none.
    shotgun->deviation = 4, pistol->deviation = 12;
    const int critic = shotgun->critical(), pistols = pistol->critical();
    Learn({emBuff::MasterAccurate});
    EXPECT_EQ(Number(shotgun, "angle"), 3);
    EXPECT_EQ(shotgun->deviation, 0);
    EXPECT_EQ(shotgun->critical(), critic + 1);
    EXPECT_EQ(pistol->deviation, 2);
    EXPECT_EQ(pistol->critical(), pistols);
    Learn({});
    EXPECT_EQ(Number(shotgun, "angle"), 13);
    EXPECT_EQ(pistol->deviation, 2) << "what was learnt about aiming stays";
}

TEST_F(ModifiersTest, LongerBlades) {
    // Set without announcing a change: the weapons are held with the talent already known, and
    // have to take it into account as they start running.
    BattleData::data().buffs = {emBuff::MasterSwordRange};
    const Ref<RGWeapon> sword = Hold("weapon_025"), spear = Hold("weapon_029");
    const float length = spear->bulletSize();
    Run(.04);
    EXPECT_FLOAT_EQ(spear->bulletSize(), length * 1.2f);
    EXPECT_FLOAT_EQ(sword->bulletSize(), 1.2f);
    Learn({});
    EXPECT_FLOAT_EQ(sword->bulletSize(), 1);
}

TEST_F(ModifiersTest, WhatForgingTakes) {
    const Ref<RGWeapon> weapon = Hold("weapon_028");
    const std::vector<std::string>& materials = DefaultWeaponMaterial::data().defaultMaterial.at(emWeaponType::Sword);
    ASSERT_EQ(materials.size(), 1u);
    // Ten more value at the same level cost two more pieces, and a weapon with neither level nor
    // value still gives two.
    for (const auto& [level, value, count] : {std::tuple{3, 25, 12}, {3, 35, 14}, {0, 0, 2}}) {
        weapon->item_level = level;
        weapon->item_value = value;
        EXPECT_EQ(weapon->GetMaterials(), (Materials{{materials[0], count}}));
    }
    weapon->item_level = 6;
    EXPECT_TRUE(weapon->GetMaterials().empty());
}

TEST_F(ModifiersTest, WhatFits) {
    const Ref<RGWeapon> weapon = Hold("weapon_000");
    const SupportWeapon pistols{0, emWeaponType::Pistol, {}}, lasers{1, emWeaponType::Pistol, {"Gun011"}};
    struct Case {
        const char* what;
        WeaponItemInfo item;
        std::vector<std::string> own;  // that the weapon names
        bool only_own;
        bool fits;
    };
    const Case cases[] = {
        {"anything", {"a", 0, {}, false, ""}, {}, false, true},
        {"its kind", {"a", 0, {pistols}, false, ""}, {}, false, true},
        {"another class of its kind", {"a", 0, {lasers}, false, ""}, {}, false, false},
        {"another class, or any", {"a", 0, {lasers, pistols}, false, ""}, {}, false, true},
        {"named only", {"a", 0, {}, true, ""}, {}, false, false},
        {"named", {"a", 0, {lasers}, true, ""}, {"a"}, true, true},
        {"another one is named", {"a", 0, {}, false, ""}, {"b"}, true, false},
        {"another one is named, too", {"a", 0, {}, false, ""}, {"b"}, false, true},
    };
    for (const Case& c : cases) {
        // Without this the names of the case before would still count. A case without names leaves
        // the list unset, which is not the same as an empty one.
        weapon->supported_items.reset();
        if (!c.own.empty()) weapon->supported_items.emplace(c.own.begin(), c.own.end());
        weapon->itemDecidedByWeaponConfig = c.only_own;
        EXPECT_EQ(WeaponItem::IsSupport(c.item, weapon) == emWeaponItemSuit::fit, c.fits) << c.what;
    }
    // The settings of the last case still hold, and the same item fitted under them, so the level
    // alone makes the difference.
    weapon->item_level = 5;
    EXPECT_EQ(WeaponItem::IsSupport(cases[0].item, weapon), emWeaponItemSuit::notFit) << "the best weapons take nothing";
}

}  // namespace
