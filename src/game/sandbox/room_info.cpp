/*
 * Forces a room's settings into their ranges and derives from them the name of a level template.
 */
#include "game/sandbox/room_info.h"

#include <algorithm>

void SBRoomInfo::KeepWithinLimits() {
    if (roomType < emSBRoom::None || roomType >= emSBRoom::Count) roomType = emSBRoom::None;
    if (std::ranges::find(looks, levelScene) == looks.end()) levelScene = looks.front();
    // Keep also drops fractions: 15.8 gives 15, 3 gives 5 and 200 gives 100.
    size = Vec2(sides.Keep(size.x), sides.Keep(size.y));
    // Clears bits outside the four directions: 19 becomes 3.
    doorDir &= emDirection::Up | emDirection::Down | emDirection::Right | emDirection::Left;

    SBEnemeyRoomInfo& foes = enemyRoomInfo;
    foes.levelIndex = foes.levels.Keep(foes.levelIndex);
    foes.enemyPoint = foes.points.Keep(foes.enemyPoint);
    foes.hpFactor = foes.healths.Keep(foes.hpFactor);
    foes.enemyDensity = foes.densities.Keep(foes.enemyDensity);
}

std::string SBRoomInfo::LevelTemplate() const {
    // A levelScene of 21 with level 3 gives B and (2 - 1) * 5 + 3, so "map_B8". A level above 5
    // would run into the next area's numbers.
    const int area = int(levelScene) / 10, branch = int(levelScene) % 10;
    return std::string("map_") + char('A' + branch) + std::to_string((area - 1) * 5 + enemyRoomInfo.levelIndex);
}

ENUM(emSBRoom) { VALUES(None, Enemy, Chest, Special, Transfergate, Count); }
ENUM(emDirection) { FLAG_VALUES(None, Up, Down, Right, Left); }
RECORD(SBEnemeyRoomInfo) { FIELDS(levelIndex, enemyPoint, hpFactor, enemyDensity, atkOffset, exEnemy); }
RECORD(SBRoomInfo) { FIELDS(roomType, levelScene, size, doorDir, enemyRoomInfo); }
