// Whatever the game shows, a player without a server can get or meet: the real content, read as those who hand things out read it.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "../open_game.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/hero_skill_info.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/skin_fragment_infos.h"
#include "game/data/tables/weapon_info.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/objects/item_pickable.h"
#include "game/weapons/weapon.h"
#include "game/weapons/weapon_items.h"
#include "game/workshop/blueprint_name.h"

namespace {

using Names = std::set<std::string>;

// A template is written "$name" as a value, and plainly as the key of a weight or a chance.
void Collect(const Data& data, Names& names) {
    // Values and keys end up in one set under the same plain name: {"coin": 3, "extra": "$gem"}
    // gives coin, extra and gem. The set therefore holds more than templates, which does no harm
    // as long as it is only asked whether it contains a name.
    if (data.is_string()) {
        const std::string text = data.get<std::string>();
        names.insert(text.starts_with('$') ? text.substr(1) : text);
    }
    // Numbers, truth values and null name nothing and end the descent.
    if (!data.is_structured()) return;
    for (const auto& entry : data.items()) {
        // What stands under this key is left out completely, the key as well as all below it.
        if (entry.key() == "conditions") continue;
        // The entries of a list have keys too, "0", "1" and so on, which must not get in among the
        // names.
        if (data.is_object()) names.insert(entry.key());
        Collect(entry.value(), names);
    }
}

// All that these templates name in fields of these names.
Names NamedBy(const Names& templates, const Names& fields) {
    Names names;
    for (const std::string& name : templates) {
        // The names often come from an earlier Collect and needn't be templates, so the others are
        // passed over. A bundle that isn't loaded would make the result smaller here without an
        // error.
        if (!Content::HasTemplate(name)) continue;
        // Inactive children are searched too, since a part that is switched off at first can still
        // hand something out.
        for (const Ref<Behaviour>& part : Content::FindTemplate(name)->GetAllInChildren<Behaviour>(true))
            part->Class().EachField(part->Class().from_component(&*part), [&](const Field& field, void* value) {
                if (!fields.contains(field.name)) return;
                // Each field is written out as data first, so that lists, weights and nested
                // records can all be searched by the one Collect.
                Data written;
                field.type->write(value, written);
                Collect(written, names);
            });
    }
    return names;
}

// Takes the first set by value and returns it with the second added, so neither operand changes
// and sums can be chained.
Names operator+(Names some, const Names& more) {
    some.insert(more.begin(), more.end());
    return some;
}

class WithinReach : public testing::Test {
protected:
    // The world has to be open before bundles can be loaded, and the sets below are read from the
    // templates in these two.
    void SetUp() override {
        OpenEmptyWorld();
        for (const char* bundle : {"level-common", "level-objects"}) ASSERT_TRUE(Content::LoadNow(bundle));
    }

    static Names Everything() {
        const std::vector<std::string> all = Content::Templates();
        return {all.begin(), all.end()};
    }
    // Turns the rows of the map table into template names: an id of "x" becomes "map_x". From
    // these maps the search for foes starts.
    static Names Levels() {
        Names maps;
        for (const Data& row : *Content::Document("table/maps")) maps.insert("map_" + row.at("id").get<std::string>());
        return maps;
    }
    // Those whom a level's last room makes, and the twins; each has a chest of its own, which the rider's horse hasn't.
    static Names BossesWithAChest() {
        // Two steps: the maps name their last rooms, and those rooms name the bosses. The twins
        // are added by hand because neither step needs to find them.
        return NamedBy(NamedBy(Levels(), {"room_end_list"}), {"boss", "subspecies_boss_list"}) + Names{"boss_flue", "boss_damper"};
    }
    static Names Foes() {
        const Names bosses = BossesWithAChest();
        // The ordinary foes, the bosses and what the bosses ride. The horses are added here and
        // not to the bosses, as the chest's contents are looked up through that other set.
        return NamedBy(Levels(), {"enemy_infos"}) + bosses + NamedBy(bosses, {"horsePrefab"});
    }
    // The fields are matched letter by letter, so the names must stay spelled as the classes
    // declare them.
    static Names LeftByFoes() { return NamedBy(Foes(), {"drops", "goDrops", "dropsCondtion"}); }
};

TEST_F(WithinReach, EveryFoeOfTheMuseumIsMetInSomeLevel) {
    const Names met = Foes();
    // A foe that another one summons is let off, as no level has to name it.
    for (const auto& [place, foes] : EnemyInfos::info().scene2Enemy)
        for (const EnemyInfo& foe : foes) EXPECT_TRUE(foe.summonEnemy || met.contains(foe.enemyId)) << foe.enemyId;
}

TEST_F(WithinReach, EveryWeaponHasASource) {
    // These pass whatever the content says. A weapon that no longer has its source in code must
    // leave this list, or the test can't notice that it has become out of reach.
    const Names by_code = {"weapon_shower", "weapon_fertilizer", "weapon_shelf_stick", "weapon_135x", "weapon_070x"};
    const Names given = by_code + LeftByFoes() + NamedBy(BossesWithAChest(), {"boss_weapon"}) +
                        NamedBy(Everything(), {"targetWeapon", "weaponSupports", "object_list", "drop_objects", "weapon"});
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons) {
        // Weapons a hero starts with need no source, nor do those whose names continue
        // "weapon_000".
        const bool first_weapon = row.name.starts_with("weapon_init_") || row.name.starts_with("weapon_000");
        EXPECT_TRUE(row.dropLevel > 0 || first_weapon || given.contains(row.name)) << row.name;
    }
}

TEST_F(WithinReach, EveryAttachmentFitsAWeaponThatIsFoundOrBroughtAlong) {
    Names fitting;
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons) {
        // An attachment counts only if it fits a weapon one can really hold: one that drops, or
        // weapon_000, which needs no drop.
        if (row.dropLevel < 1 && row.name != "weapon_000") continue;
        // GetSupportItem asks a weapon, not a row, so one is made for each row and removed at once
        // before the next.
        const Ref<Object> weapon = Clone(Content::FindTemplate(row.name));
        for (const WeaponItemInfo& item : WeaponItem::info().GetSupportItem(weapon->Get<RGWeapon>())) fitting.insert(item.name);
        DestroyNow(weapon);
    }
    for (const WeaponItemInfo& item : WeaponItem::info().weaponItemInfos) EXPECT_TRUE(fitting.contains(item.name)) << item.name;
}

TEST_F(WithinReach, EveryItemComesAgainAndAgain) {
    const Names bought = {"material_rebornCard", "material_plantpot_1", "material_plantpot_2", "material_plantpot_3",
                          "material_plantpot_4"};
    const Names given = bought + LeftByFoes() + NamedBy({"gem_shop"}, {"additionObjects"});
    for (const ItemRow& row : ItemRow::All()) {
        // Most kinds have no such component, so the Ref may be empty and is tested before use. The
        // template itself must exist for each row.
        const Ref<ItemBluePrint> blueprint = Content::FindTemplate(row.name)->Get<ItemBluePrint>();
        // Pool 0 is a pool like the others, only negative numbers mean that the item isn't drawn.
        const bool drawn = row.pool >= 0 && row.kind != emItemType::TokenTicket;  // nothing draws from the tickets of a pool
        EXPECT_TRUE(drawn || given.contains(row.name) || (blueprint && blueprint->noBlueprint)) << row.name;
    }
}

TEST_F(WithinReach, EveryScrapMakesASkin) {
    Names needed = NamedBy(Everything(), {"researchMaterial"});
    // The materials are the keys of this table. Together with the fields named researchMaterial
    // they make up all that scraps are needed for.
    for (const auto& [material, skins] : SkinFragmentInfos::info().skin_material_dic2) needed.insert(material);
    for (const ItemInfoRow& row : ItemInfo::info().materials)
        EXPECT_TRUE(!row.name.starts_with("material_skin_fragment") || needed.contains(row.name)) << row.name;
}

TEST_F(WithinReach, NoSkinOrSkillIsShownThatNobodyCanUnlock) {
    // The first and the last share a value but belong to different things: one is the state of a
    // skin, the other the price of a skill.
    constexpr int not_yet = -1, made = -5, by_blueprint = -1;
    std::set<std::pair<emHero, int>> skins_made, skills_made;
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) {
        const BlueprintName name(row.name);
        if (name.kind == BlueprintName::skin) skins_made.insert({name.hero, name.index});
        if (name.kind == BlueprintName::skill) skills_made.insert({name.hero, name.index});
    }
    // Skins are made in two ways, by blueprint or from fragments, and either is enough.
    for (const auto& [hero, skins] : SkinFragmentInfos::info().skin_material_dic)
        for (const SkinMaterialRelation& skin : skins) skins_made.insert({hero, skin.skin_idx});

    // The place in the list is the hero's number, and the place within skin_list the skin's. Both
    // counters go up at the end of their round, so a step that skips a round would shift all that
    // follow.
    for (int hero = 0; const RGCharacterInfo& info : RGSaveManager::ShippedHeroes()) {
        for (int skin = 0; const int state : info.skin_list) {
            SCOPED_TRACE(NameOf(emHero(hero)) + ", skin " + std::to_string(skin));
            EXPECT_NE(state, not_yet);
            // Compared both ways: a skin marked as made needs a recipe, and a recipe needs a skin
            // that is marked as made.
            EXPECT_EQ(state == made, skins_made.contains({emHero(hero), skin}));
            ++skin;
        }
        ++hero;
    }
    // The same both ways for skills: the price for blueprints without a blueprint fails, and so
    // does a blueprint for a skill with another price.
    for (const auto& [hero, skills] : HeroSkillInfo::info().skillInfo)
        for (const auto& [skill, one] : skills) EXPECT_EQ(one.price == by_blueprint, skills_made.contains({hero, skill})) << NameOf(hero);
}

TEST_F(WithinReach, WhatAnAchievementNamesCanBeMet) {
    // Targets that no table can confirm. The empty one stands for conditions without a target.
    const Names foes = Foes(), told_by_code = {"", "weapon_null", "eagle_lover", "AdvToturial", "Bug"};
    for (const AchievementInfo& row : AchieveInfos::info().achievement_Infos)
        for (const UnlockCondition& asks : row.unlock_condis) {
            const std::string& target = asks.target_str;
            EXPECT_TRUE(told_by_code.contains(target) || foes.contains(target) || WeaponDropInfo::GetWeaponLevel(target) > 0) << row.name;
        }
}

}  // namespace
