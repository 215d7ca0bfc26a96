// Whom one meets where: the museum and the statistics read it.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

struct EnemyInfo {
    std::string enemyId;  // also its name's term
    Sprite sprite;
    bool summonEnemy = false;  // only another enemy brings it
    int rank = 1;              // 3: a boss
    emLevelScene levelScene = emLevelScene::None;

    bool IsBoss() const { return rank == 3; }
    bool Counts() const { return !summonEnemy; }  // as beaten; and it has a booth in the museum
};

struct EnemyInfos {
    OrderedMap<emLevelScene, std::vector<EnemyInfo>> scene2Enemy;

    static const EnemyInfos& info();
    const EnemyInfo* GetEnemyById(const std::string& id) const;
};
