// Figures of a save by which the server may judge whether it was played for. It follows each upload; nobody answers it.
#pragma once

#include <span>

#include "engine/core/ordered_map.h"
#include "game/cloud/save_counts.h"

struct CloudSaveGameData;

struct CloudSaveSundry {
    using Counts = engine::OrderedMap<std::string, int>;
    static constexpr int removeMaxMinThresholds = 5, removeCount = 1;  // of so many values, so many go at each end

    int Gem = 0, BossRushTicket = 0, RoomLevel = 0, FishChip = 0;
    std::string GameVersion;
    int LastPlayTime = 0, TotalIndex = 0, TotalGameTime = 0, PassAllCount = 0, DeadCount = 0;
    std::vector<std::string> UnKnownMaterial;  // in the store, where the game never puts them
    std::int64_t ItemTotal = 0;
    int BlueMapTotal = 0, TokenTicketCount = 0;
    Counts Seeds, Materials, TokenTickets;
    double ItemVariance = 0, SeedItemVariance = 0, MaterialsItemVariance = 0, TokenTicketsVariance = 0;
    int HeroTotal = 0, SkinTotal = 0, SkillTotal = 0, PetTotal = 0;
    std::int64_t EnemyTotal = 0, BossTotal = 0;  // the server's form has them; they stay 0, like BossRushTicket
    std::int64_t WeaponCount = 0, WeaponGetCountMoreThan8Count = 0;

    static CloudSaveSundry CreateCloudSaveSundry(const CloudSaveGameData& record);  // as far as the record can be counted
    std::string ToJson() const;
    void CheckIllegalMaterial(const CloudSaveGameData& record);

    static std::int64_t GetMaterialTotalCount(const ItemData& items);  // raises an error if one kind's sum passes 32 bits
    static std::vector<int> RemoveMaxMin(std::vector<int> values);     // sorted
    static double GetVariance(std::span<const int> values);            // around their whole mean; no number for fewer than two
    static double GetVarianceRemoveMaxMin(std::vector<int> values) { return GetVariance(RemoveMaxMin(std::move(values))); }

    static int GetWeaponCount(const StatisticData& statistics) { return WeaponsFound(statistics); }
    static int GetCanForgeWeaponCount(const StatisticData& statistics) { return WeaponsFoundOften(statistics); }
    static std::int64_t GetEnenmyTotal(const StatisticData& statistics) { return EnemiesKilled(statistics); }
    static std::int64_t GetBossTotal(const StatisticData& statistics) { return BossesKilled(statistics); }

private:
    void Count(const CloudSaveGameData& record);
    void CountItems(const ItemData& items);
};
