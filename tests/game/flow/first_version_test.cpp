// The files in first_version/ were written by the first playable version (commit 3543c65): somebody who had bought a little of
// everything, and was stopped in level 14. Never write them anew.
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/debug/character_debug.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/run/game_process.h"
#include "game/screens/title/title.h"
#include "game/start_game.h"
#include "scratch.h"
#include "testing.h"

namespace {

// Each thing with its count; one that no template stands for any more is as good as lost.
template <class Things> std::string Listed(const Things& things) {
    std::string list;
    for (const auto& [name, count] : things) list += (Content::HasTemplate(name) ? name : "LOST") + " " + std::to_string(int(count)) + ", ";
    return list;
}

void ExpectAllThatItOwned() {
    const Ref<RGSaveManager> saves = RGSaveManager::Inst();
    EXPECT_EQ(saves->GetGem(), 500);
    std::string heroes, pets;
    for (const RGCharacterInfo& hero : saves->char_list) {
        if (hero.unlock) heroes += hero.char_name + " of level " + std::to_string(hero.level) + ", ";
        for (std::size_t skin = 1; skin < hero.skin_list.size(); ++skin)
            if (hero.skin_list[skin] == 1) heroes += "skin " + std::to_string(skin) + ", ";
    }
    EXPECT_EQ(heroes, "Knight of level 2, skin 1, Ranger of level 0, skin 1, Elves of level 0, skin 2, ");
    for (std::size_t pet = 0; pet < saves->pet_list.size(); ++pet)
        if (saves->pet_list[pet].unlock) pets += std::to_string(pet) + " ";
    EXPECT_EQ(pets, "0 5 ");

    const ItemData& items = ItemData::data();
    EXPECT_EQ(Listed(items.materials), "material_magic_blue 3, material_battery 3, material_wood 40, material_iron 3, ");
    EXPECT_EQ(Listed(items.seeds), "plant_eator_seed 2, plant_shallot_seed 10, ");
    EXPECT_EQ(items.GetBluePrintStatus("blueprint_weapon_016"), emBluePrintStatus::Got);
    EXPECT_EQ(items.GetBluePrintStatus("blueprint_weapon_021"), emBluePrintStatus::Researched);
    EXPECT_EQ(items.forgeWeapons.at(3), "weapon_034");
    EXPECT_EQ(items.plants.at(1)->plantName, "plant_gem_flower");
    EXPECT_EQ(StatisticData::data().GetObtainTime("weapon_029"), 1);
    EXPECT_EQ(StatisticData::data().GetObtainTime("enemy_heron"), 121);
}

// A forked test prints nothing by itself.
[[noreturn]] void EndWithTheFailures() {
    const testing::TestResult& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
    for (int i = 0; i < result.total_part_count(); ++i) std::cerr << result.GetTestPartResult(i);
    _exit(result.Failed());
}

TEST(FirstVersion, ItsSavedGameLoadsWithAllThatItOwnedAndItsRunGoesOn) {
    const std::filesystem::path folder = OwnPath("first-version");
    const auto play = [&] {
        StartGame("Title", folder);
        Application::Run(1);
        ExpectAllThatItOwned();

        FindOfType<UITitle>()->BtnContinueClick();
        while (!CharacterDebug::Hero() && Time::Real() < 30) Application::Step();
        Application::Run(1);
        ASSERT_TRUE(CharacterDebug::Hero());
        EXPECT_EQ(CharacterDebug::Hero()->GetHoldingWeaponName(), "weapon_005");
        EXPECT_EQ(BattleData::data().weapons.at(1).weaponName, "weapon_018");
        EXPECT_EQ(BattleData::data().buffs.size(), 5u);
        EXPECT_EQ(RGGameProcess::Inst()->this_index, 14);
        EXPECT_EQ(RGGameProcess::Inst()->coin_value, 1360);
        EXPECT_EQ(ErrorsLogged(), 0);
    };
    std::filesystem::remove_all(folder);
    std::filesystem::copy(SourceFile("tests/game/flow/first_version"), folder);
    // In a process of its own: the tests beside it fork from one in which no game has begun.
    EXPECT_EXIT((play(), EndWithTheFailures()), testing::ExitedWithCode(0), "");
    std::filesystem::remove_all(folder);
}

}  // namespace
