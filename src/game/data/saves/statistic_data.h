// What the player has done so far: runs won and with what, things found, foes killed, achievements.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

struct AchievementInfo;
struct BaseEmail;

struct AchieveInfo {
    int id = 0;
    bool unlock = false;
    bool got_award = false;
    bool has_show = false;      // in the museum
    std::set<std::size_t> met;  // which of its conditions, since the application began
};

struct PassInfo {  // a run that was won
    emGameMode game_mode{};
    int character = 0, skin = 0;
    std::vector<std::string> weapon_list;
    bool badass = false;
    std::string pass_time;  // "26-12-31"
    std::string cost_time;
    int magic_stone_idx = 0;
};

struct PassCertificateData {  // hangs beside its magic stone
    emMagicStone magicStone{};
    emPassGameLevel passLevel{};
    std::string heroName;
    std::vector<std::string> weapons;  // at most three
    std::string complete_time;
};

// Objects go by name: "weapon_012", "Knight0" (a hero in a skin), "pet3", "ring_2", a plant's, an enemy's.
class StatisticData {
public:
    static StatisticData& data();                    // loaded at its first use
    static std::shared_ptr<StatisticData> Shared();  // the same, for whoever keeps it
    static void SetData(std::shared_ptr<StatisticData> record);
    static void ResetData() { SetData(nullptr); }  // the next use loads the file again
    static void NewData();
    static void Save();

    emPassGameLevel GetPassLevel(const std::string& name) const;
    int GetPassTime(const std::string& name) const;
    void SavePassObjects(emPassGameLevel level, const std::vector<std::string>& names);
    void WeaponPassCheck(const std::string& name);
    int GetObtainTime(const std::string& name) const;

    // These four count nothing in a sandbox.
    void AddObtainTimes(const std::string& name, int count, bool save);
    void AddEventCount(const std::string& name, int count, bool save);
    void SetEventCount(const std::string& name, int count, bool save);
    void RecordEvent(const std::string& name, bool save);

    int GetEventCount(const std::string& name) const;
    bool IsEventRecord(const std::string& name) const;
    void UpdatePassInfoStr(const std::string& key, const std::string& text, bool save);
    std::string GetPassInfoStr(const std::string& key) const;
    int purchaseCount() const { return GetEventCount("purchase"); }
    void SetPurchaseCount(int count) { SetEventCount("purchase", count, true); }
    int maxLevelIndex() const { return GetEventCount("maxLevelIndex"); }
    void SetMaxLevelIndex(int index) { SetEventCount("maxLevelIndex", std::max(index, maxLevelIndex()), false); }
    const std::vector<PassInfo>& pass_history_list() const { return _pass_history_list; }
    const OrderedMap<int, int>& hero_init_weapons() const { return _hero_init_weapons; }
    void AddNewPassHistory(const PassInfo& run);

    AchieveInfo& UpdateAchievementRecord(int id, const AchievementInfo* row);
    AchieveInfo& GetAchievementRecordById(int id);
    void AchievementGotAward(int id, bool save);

    void Merge(const StatisticData* other);  // the larger number counts

    // Once, for data of older versions.
    void CopyFromGame();
    void CopyAddtionFromGame();
    void CopyAddtionFromGame2();
    void RestoreWeaponTimes();
    void ResetPassTimes();

    OrderedMap<std::string, emPassGameLevel> object2PassLevel;
    OrderedMap<std::string, int> object2PassTime, object2ObtainTime;  // runs won with it; how often it was found, or killed
    OrderedMap<std::string, int> event2Count;
    std::vector<std::string> recordedEvents;
    OrderedMap<std::string, std::string> passInfo;  // of the best runs
    int c02_skill_times = 0, explode_kill_enemy = 0, one_pounch_kill_boss_count = 0;
    OrderedMap<int, AchieveInfo> achieve_record;
    std::vector<std::shared_ptr<BaseEmail>> alreadyGetEmails, alreadyGetRemoteEmails;
    std::vector<PassInfo> _pass_history_list;  // the last three, the oldest first
    OrderedMap<int, int> _hero_init_weapons;
    int maxDefenceWave = 0;
};
