// What a developer may do to the saved game and to the hero. The developer window has a button for each operation.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

class ItemData;
class RGController;

enum class emlevelBranch { A = 1, B, C };

class CharacterDebug {
public:
    CharacterDebug(std::vector<int> skinCounts, int petCount) : unlockSkinCount(std::move(skinCounts)), unlockPetCount(petCount) {}

    std::vector<int> unlockSkinCount;  // by hero
    int unlockPetCount;
    Template weapon, weaponItem, checkWeapon, item;
    int itemCount = 1;
    int levelIndex = 1;  // from 1; in the defence, the wave
    emlevelBranch branch = emlevelBranch::A;
    emGameMode gameMode = emGameMode::Normal;
    int gemCount = 100000;
    int hp = 1, armor = 1, energy = 0, coin = 0;

    static Ref<RGController> Hero();  // of this device; none before one is chosen
    std::string branch_char() const { return {char(64 + int(branch))}; }

    // These three wipe all progress first.
    void InitData();
    void UnlockRoom();
    void UnlockAllHeroPet();

    void UnlockAllSkin();
    void HeroMaxLevel();
    void GetAllWeapon();
    void ResetTutorial();
    void ResetBossRushTimes();
    void GetGem();
    void GetAllMaterials(int num);
    void GetAllBlueprints();
    void UnlockHeroSecondSkill();

    bool CanGetWeapon() const;
    void GetWeapon();
    bool CanGetWeaponItem() const;
    void GetWeaponItem();
    bool CanGetWeaponSupportedItem() const;
    void GetWeaponSupportedItem();
    void SetHp();
    void SetEnergy();
    void SetArmor();
    void SetCoin();
    bool CanGetItem() const;
    void GetItem();

    bool CanSetLevel() const;
    bool IsBranchSuitable() const;
    void SetLevel();
    void BackHeroRoom();

private:
    int HeroCount() const { return int(unlockSkinCount.size()); }
    void ClearData();
};

struct NpcSummon {
    std::string npcPath, npcName;
};
struct InstantiatorDebug {
    static Ref<Object> NpcSummonProcess(const NpcSummon& npc);  // where the hero stands; none if either is missing
};

// Names that tests of the saved game and the garden count on.
struct TestConf {
    static constexpr const char *data_related_scene = "PreLoader", *plant_pot_scene = "PlantPot", *plant_pot_prefix = "plant_pot",
                                *pot_lock = "lock", *pot_water = "water", *pot_fertilize = "fertilize";
    static constexpr int plant_pot_count = 6, init_unlock_pot_max = 3;
    static std::string data_store_key();
};
struct TestPathConf {
    static std::string data_path();
    static std::string backup_path();
    static std::string item_data_path();
    static std::string item_data_backup_path();
    static std::string statistic_path();
    static std::string battle_path();
    static std::string purchase_path();
    static std::shared_ptr<ItemData> local_item_data();  // as the file has it
};
