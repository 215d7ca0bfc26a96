// All progress that lasts between runs in one record: what "game.data" holds, and what travels to another device.
#pragma once

#include "game/data/saves/item_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"

struct UlvoGameData {
    OrderedMap<emHero, OrderedMap<int, int>> skinLock;  // 1: owned
    OrderedMap<emHero, int> currentSkinDatas;           // kept only here, like the room's decoration
    OrderedMap<emHero, bool> heroUnlock;
    OrderedMap<emHero, int> heroLevel, heroSkill;
    OrderedMap<emHero, OrderedMap<int, bool>> heroSkillUnlock;
    OrderedMap<emPet, bool> petUnlock;
    OrderedMap<emRoomObject, int> roomObjectLevel;
    std::vector<std::string> usedPromotions;  // other games whose reward was taken: their ids and "promoted"
    std::vector<emRoomDecorate> unlockRoomDecorate;
    std::vector<PassCertificateData> certificates;  // by magic stone
    emRoomDecorate currentRoomDecorate{};
    std::shared_ptr<ItemData> itemData;  // none: it has its own file
    int gems = 0, lastGems = 0, varGems = 0;
    bool rebornCard = false;
    int hasTutorial = 0, firstInRoom = 0, roomLevel = 0, fishChip = 0, gameVersion = 0, lastPlayTime = 0, totalIndex = 0, totalGameTime = 0,
        generalSeed = 0;
    std::string lastPlayed;  // PlayerSaveData::last_played

    static std::shared_ptr<UlvoGameData> CreateFromPlayerPref();  // the save manager's own record, brought up to date
    bool Complete() const;                                        // no whole table is missing
    void CoverPlayerPref();                                       // the device gets this progress in place of its own
    void CoverPlayerPrefSafely();                                 // the same, but nothing is taken away
    void Merge(const UlvoGameData* other);                        // likewise, in memory
    int GetProgressScope() const;
    static void RefreshUI();

private:
    void CoverSkins() const;
    void CoverHeroes() const;
    void CoverSkills() const;
    void CoverPets() const;
    void CoverCertificates() const;
};

// Gathers records, and brings the device up to the best of them.
struct BackupGameData {
    std::shared_ptr<UlvoGameData> gameData;

    void Merge(const std::shared_ptr<UlvoGameData>& otherGameData, const StatisticData* otherStatisticData);
    void CoverGameSafely();
};

struct OtherGameData {
    bool HasClearCloudSaveId = false;
};

// Stands before keys that each user has for himself.
struct PrefixUID {
    static std::string uid() { return {}; }
};
