// The settings of a room that the player has placed, as maps hold them.
#pragma once

#include <climits>

#include "game/foundation/lists/flags.h"
#include "game/foundation/lists/game_modes.h"
#include "game/sandbox/stored_values.h"

enum class emSBRoom { None, Enemy, Chest, Special, Transfergate, Count };

enum class emDirection { None = 0, Up = 1, Down = 2, Right = 4, Left = 8 };
FLAGS_OF(emDirection)

// The least and the most that a setting may be.
struct Limits {
    int low = INT_MIN, high = INT_MAX;

    int Keep(double value) const { return value >= high ? high : value > low ? int(value) : low; }  // what is no number is the least
};

struct SBEnemeyRoomInfo {
    static constexpr Limits levels{1, 5}, points{0}, healths{1}, densities{1, 1000};

    int levelIndex = 1;      // within its area
    int enemyPoint = 0;      // 0: drawn from the room's size
    int hpFactor = 100;      // percent
    int enemyDensity = 100;  // percent
    int atkOffset = 0;
    bool exEnemy = false;  // all are elites
};

struct SBRoomInfo {
    static constexpr Limits sides{5, 100};
    static constexpr std::array<emLevelScene, 8> looks = {emLevelScene::Forest, emLevelScene::Ice,       emLevelScene::Ruins,
                                                          emLevelScene::Castle, emLevelScene::Graveyard, emLevelScene::Halloween,
                                                          emLevelScene::Alien,  emLevelScene::Volcano};

    emSBRoom roomType = emSBRoom::None;
    emLevelScene levelScene = emLevelScene::Forest;
    StoredVec2 size{15, 15};  // cells
    emDirection doorDir = emDirection::None;
    SBEnemeyRoomInfo enemyRoomInfo;

    void KeepWithinLimits();            // for what comes from a file
    std::string LevelTemplate() const;  // whose stone and foes it borrows: "map_B3"
};
