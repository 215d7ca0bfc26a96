// The state of the run that is being played.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

enum class emBattleFactor;

enum class emBuff;

enum class emRoleAttribute;
struct DefenceModeData;

struct WeaponInBattle {
    std::string weaponName;
    std::vector<std::string> weaponItems;
    int additionLevel = 0;
    bool operator==(const WeaponInBattle&) const = default;
};

struct MercenaryInBattle {
    std::string mercenaryName;
    WeaponInBattle weapon;
    int level = 0;
};

// It outlives scenes, and with "battle.data" the application, so that a run can go on. Each player of a networked game has
// a copy; data() is that of this device.
class BattleData {
public:
    using WeaponInBattle = ::WeaponInBattle;
    using MercenaryInBattle = ::MercenaryInBattle;

    static BattleData& data();
    static void SetData(std::shared_ptr<BattleData> record);
    static std::shared_ptr<BattleData>& localData();  // this device's own, also in a networked game; none until it is loaded
    static void Load();
    static void Save();
    static void Reset();
    static void ResetData() { localData() = nullptr; }  // the next use loads the file again
    static OrderedMap<int, int> GetFurnitureLevel();    // as the hero room has it, by emRoomObject
    static Event<void(BattleData&)>& OnBattleDataLoad();
    static Event<void()>& OnBattleDataReset();

    void Init();                 // a new run
    void UpdateData(bool save);  // at a change of level
    void RefreshWeapon();
    void RefreshMount();
    void AddKilledBRBoss(const std::string& name);
    void AddKilledBoss(const std::string& name) { pass_boss.push_back(name); }
    bool CompareFactor(emBattleFactor factor) const;
    void SetHp(int value) { hp = value; }
    void SetEnergy(int value) { energy = value; }
    void SetPlayerIndex(int value) { playerIndex = value; }
    void SetSkinIndex(int value) { skinIndex = value; }
    void SetPlayerJson(const std::string& value) { playerJson = value; }
    void SetStatus(int statueIndex);
    void AddPetAddition(const std::string& name) { petAdditions.push_back(name); }
    void SetMercenary(const MercenaryInBattle& record) { mercenary = record; }
    void SetMercenary(const std::string& name, const std::string& weaponName, const std::vector<std::string>& weaponItems,
                      int additionLevel, int level) {
        mercenary = {name, {weaponName, weaponItems, additionLevel}, level};
    }
    void UpgradeMercenaryLevel() { ++mercenary.level; }
    void InitWeapons(const std::string& name) { weapons = {{name, {}, 0}}; }
    void AddPickables(const std::vector<PickableInfo>& list);

    bool HasBuff(emBuff buff) const;
    bool CanLearn(emBuff buff) const;  // the hero lacks it, and this run's rules leave it some use
    std::vector<emBuff> TalentsToLearn() const;
    void LearnBuff(emBuff buff, bool updateInfo);          // from the defence's books, or for practice: its hero stands there already
    void LearnBuffAddition(emBuff buff, bool updateInfo);  // from plants, books and drinks
    void LearnBuffCharctor(emBuff buff, bool updateInfo);  // the hero's own
    void ForgetBuff();
    void ForgetBuffCharactor(emBuff buff);
    void DebugSetBuff(emBuff buff, bool value);
    void ResetBuffCount() { buffCount = 5; }

    void ChangeAttribute(emRoleAttribute attribute, int delta) { attributeAddition[attribute] += delta; }
    int GetAdditionAttribute(emRoleAttribute attribute) const;
    void AddBossPassTime(float seconds) { boss_pass_time_list.push_back(seconds); }
    void ResetFactorsEffect();
    void AddMark(const std::string& name, int count = 1) { marks[name] += count; }
    int GetMark(const std::string& name) const;
    void ResetMark(const std::string& name) { marks[name] = 0; }
    void ResetMarks() { marks.clear(); }

    bool isBadass() const { return (int(gameProperties) & int(emGameProperties::Badass)) != 0; }  // hard mode
    void SetBadass(bool on);
    bool isMultiGame() const { return (int(gameProperties) & int(emGameProperties::MultiGame)) != 0; }
    bool IsNormalMode() const { return gameMode == emGameMode::Normal; }
    bool IsBossRushMode() const { return gameMode == emGameMode::BossRush; }
    bool IsDefenceMode() const { return gameMode == emGameMode::Defence; }
    bool remainsDestroy() const { return IsDefenceMode(); }
    bool IsSandbox() const { return gameMode == emGameMode::Sandbox; }
    bool IsSandboxEditing() const { return IsSandbox() && sandboxEditing; }
    void SetSandboxEditing(bool on) { sandboxEditing = on; }
    bool IsCostBossrushTicket() const { return is_cost_bossrush_ticket; }
    void SetCostBossrushTicket(bool on) { is_cost_bossrush_ticket = on; }
    bool dropCoin() const { return true; }
    bool IsPassGame() const;

    emGameMode gameMode = emGameMode::Normal;
    emGameProperties gameProperties{};
    int levelIndex = 0;                   // counter of the run
    std::string branchIndex;              // "A" to "C"
    float criticRate = 2;                 // what a critical hit multiplies with
    std::vector<WeaponInBattle> weapons;  // the one in the hand first
    int hp = 0, energy = 0;               // below 0: full
    float hpPercentage = 1, energyPercentage = 1;
    int playerIndex = 0;  // emHero; -1: none chosen yet
    int skinIndex = 0, heroLevel = 0, skillIndex = 0;
    std::optional<std::string> playerJson;
    int buffCount = 0;  // most that loading screens may grant
    int coinValue = 0;
    std::vector<emBuff> buffs, buffsAddtion, buffsCharactor;
    std::vector<PickableInfo> gotPickables;
    MercenaryInBattle mercenary;
    std::string mountName;
    int mountHp = 0;
    int statueIndex = 0;
    std::vector<int> additionStatues;
    std::vector<std::string> petAdditions;
    std::string petAdditionSkin;
    std::string patternMap;  // of the next level, once
    OrderedMap<std::string, int> marks;
    std::vector<emBattleFactor> factors;
    OrderedMap<int, int> furnitureLevel;
    OrderedMap<emRoleAttribute, int> attributeAddition;
    std::vector<std::string> drinks;
    bool isNewGame = true;
    bool isHost = false;
    bool factorsInited = false;
    int gameId = 0;
    std::string serverAddress;
    int gameSeed = 0;
    int c08_skill_def_times = 0, c13_hurt_hp_count = 0;
    float boss_begin_time = 0, boss_end_time = 0;
    std::vector<float> boss_pass_time_list;
    bool boss12_dead = false, player_dead = false;
    std::vector<std::string> pass_boss, killed_br_boss;
    bool has_weapon = false, enter_multi_room = false;
    std::vector<int> passLevelIndexList;
    std::vector<std::string> customFactors;
    std::shared_ptr<DefenceModeData> defenceMode;
    bool is_cost_bossrush_ticket = true;

    // Not stored.
    bool isGameOver = false, victoryFlag = false, sandboxEditing = true;
    Event<void()> OnBuffChanged;

private:
    void OnBuffChange(emBuff buff, bool isGet, bool updateInfo);
    void CheckRandomCharactor();
};
