// Heroes, pets and gems that the player owns, and the file that holds all lasting progress.
#pragma once

#include "game/foundation/util/singleton.h"

struct SkillInfo;
struct UlvoGameData;

// What stands in the place of a skin's price in gems, or of a pet's. Content and saved games hold these numbers.
enum SkinState {
    owned_skin = 1,
    product_skin = 0,  // sold for money
    skin_to_come = -1,
    skin_for_sharing = -2,
    hidden_skin = -3,
    earned_skin = -4,
    researched_skin = -5
};

struct RGCharacterInfo {
    std::string char_name;
    bool unlock = false;  // owned
    int level = 0;
    int unlock_gem = 0;
    int skillCount = 0;
    std::vector<int> skin_list;  // a price in gems, or a SkinState
};
struct RGPetInfo {
    bool unlock = false;
    int unlock_gem = 0;
    Sprite icon;
    std::vector<int> skin_list;
};
struct RGSpriteList {
    std::vector<Sprite> sprite_list;
};

class RGSaveManager : public Singleton<RGSaveManager> {
public:
    static constexpr bool made_on_demand = false;  // its tables come with "singleton_group"

    std::vector<RGCharacterInfo> char_list;  // by emHero
    std::vector<RGPetInfo> pet_list;         // by emPet
    std::vector<RGSpriteList> hero_skin_list;
    std::shared_ptr<UlvoGameData> game_data;
    Sprite gems_icon;
    std::vector<int> c_levelup_gems = {500, 1000, 1500, 2000, 2500, 3000};  // by the hero's level
    std::string store_key;

    RGSaveManager();
    void WhenCreated() override;                          // the tables that its template doesn't hold come from content/tables
    static std::vector<RGCharacterInfo> ShippedHeroes();  // as they are before anybody has played
    void Init();
    void EveryFrame() override;
    void LoadGameData();
    void SaveGameData();
    void InitSave();
    void UpdateVersion();
    void Load();
    void Reload();  // with fresh tables: Load alone never takes a skin away
    void Save();

    void AddGem(int value);
    bool ConsumeGem(int value);  // false, and nothing paid, if there are too few
    int GetGem();
    bool HeroUnLock(int id);
    bool HeroSkinUnlock(int hero, int skin);
    bool IsHeroSkinUnlock(int hero, int skin);
    bool PetUnLock(int id);
    bool HeroLevelUp(int id);
    void GetReBornCard();
    int LoadLastPetIndex();
    void SaveLastPetIndex(int index);
    Sprite GetHeroUISprite(int hero, int skin);
    Sprite GetPetUISprite(int pet);
    void SetCurrentSkin(int hero, int skin);
    int GetCurrentSkin(int hero);
    int GetSkillIndex(int hero);
    void SetSkillIndex(int hero, int skill);
    bool GetSkillUnlock(int hero, int skill);
    void SetSkillUnlock(int hero, int skill, bool unlock);
    std::shared_ptr<SkillInfo> GetSkillInfo(int hero, int skill);
    bool UnlockAllHero();

    static std::string Path();
    static std::string OldPath();
};

inline RGSaveManager& Progress() { return *RGSaveManager::Inst(); }  // what the player of this device owns
