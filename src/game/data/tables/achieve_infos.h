// Feats with a name: what each asks for, and what the player gets for it.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

struct BaseEmail;

enum class emAchievementType {
    None,
    KillCount,
    PassCount,
    PassCount1,
    PassCount2,
    RewardTaskCount,
    ArrowCount,
    OneGameCoinCount,
    SpecialWeaponKillCount,
    TimePass,
    SkillUseCount,
    BoomKillCount,
    SpecialWeaponPass,
    GetSpecialWeapon,
    WatchTV5Min,
    BeHitCountLess,
    KillCountWithSpecialEnemy,
    UnlockMountPig,
    UnlockMountWorm,
    UnlockMountSpider,
    UnlockMountWakeen,
    TimePass1,
    TimePass2,
    TimePass3,
    UnlockC08MasterSkin,
    UnlockC14MasterSkin,
    UnlockC13MasterSkin,
    SpecialWeaponNamePass,
    SpecialWeaponNamePassDZT,
    PassCountBossrush,
    PassCountBossrushDZT,
    TimePassBossrush,
    TimePassBossrushDZT,
    CCleaner,
    UnlockC08Skin8 = 35,
    DefencePassLevel,
};

struct AwardInfo {
    std::string award_obj;  // the item's template
    int num = 1;
};

struct UnlockCondition {
    emAchievementType achievement_type{};
    int target_int = 0;
    std::string target_str;
    emHero target_hero{};
};

struct AchievementInfo {
    int id = 0;
    std::string name;  // for the makers
    Sprite icon;
    bool is_hide = false;  // players read what it asks for only afterwards
    bool unlock = false, got_award = false;
    std::vector<AwardInfo> awards;
    int unlock_time = 0;
    std::string condition_str;
    std::vector<UnlockCondition> unlock_condis;  // all of them
    bool series = false;                         // the one after it may be reached in the same moment
    std::vector<emGameMode> unlock_gamemode = {emGameMode::Normal, emGameMode::BossRush, emGameMode::Defence};  // none: every mode

    std::string GetLocalizedName() const;
    std::string GetLocalizedDesc() const;
};

struct AchieveInfos {
    std::vector<AchievementInfo> achievement_Infos;
    OrderedMap<int, AchievementInfo*> achieve_dic;
    OrderedMap<emAchievementType, std::vector<AchievementInfo*>> achieve_type_dic;

    static AchieveInfos& info();
    static void SetInfo(std::vector<AchievementInfo> rows);
    void OnLoad();
    AchievementInfo* GetAchievementInfoById(int id);  // none if there is none
    const std::vector<AchievementInfo*>* GetAchievementsByType(emAchievementType type);

    // Something has happened that a feat may ask for. Answers the one that ended the search, or none.
    AchievementInfo* CheckUnlock(emAchievementType ach_type, std::int64_t param_int, const std::string& param_str = {},
                                 emHero heroType = emHero(-1), bool fort = false);
    static void CheckUnlockEagleLover();
    void StatisticAchievement(const AchievementInfo& row);
    void OnEmailGetAward(const BaseEmail& mail);
};
