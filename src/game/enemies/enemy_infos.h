// Whom one meets where: the museum and the statistics read it.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/game.h"

struct EnemyInfo {
    std::string enemyId;  // also its name's term
    Sprite sprite;
    bool summonEnemy = false;  // only another enemy brings it
    int rank = 1;
    emLevelScene levelScene = emLevelScene::None;
};

struct EnemyInfos {
    OrderedMap<emLevelScene, std::vector<EnemyInfo>> scene2Enemy;

    static const EnemyInfos& info();
    const EnemyInfo* GetEnemyById(const std::string& id) const;
};
