// What a save holds, counted: for the question before a download, the report to the server, and the panels that compare two saves.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct UlvoGameData;
class ItemData;
class StatisticData;

// Each by its number; skins and skills as "7-2", the hero and the index.
struct Unlocks {
    std::vector<std::string> heroes, skins, skills, pets;

    static Unlocks Of(const UlvoGameData& game);
};

int RunsWon(const StatisticData& statistics);
int BlueprintsOwned(const ItemData& items);
int WeaponsFound(const StatisticData& statistics);                             // different ones
bool IsForgeable(const StatisticData& statistics, const std::string& weapon);  // found so often that the forge knows it
int WeaponsFoundOften(const StatisticData& statistics);                        // for the report, whatever the forge asks
std::int64_t EnemiesKilled(const StatisticData& statistics);
std::int64_t BossesKilled(const StatisticData& statistics);
