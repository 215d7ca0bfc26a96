// Places where foes never stop coming.
#pragma once

#include "game/dungeon/map_manager_level.h"

class EnemyMaker;

// The arena: three by three fields inside one wall. Every ten seconds one of them gets a wave; only death ends it.
class MapManagerEndless : public MapManagerLevel {
public:
    static constexpr int field = 21;  // units
    std::vector<Ref<EnemyMaker>> enemyMakers;

    void CreateMap() override;
    Routine CreateRoom(int vx, int vy, int wallDirection) override;
    Routine CreatingEnemy();
    void CreateEnemy();
    void OnEnemyClear() {}
};

class EndlessMapManager : public MapManagerLevel {
public:
    static Ref<EndlessMapManager> GetInstance();
};

// An ordinary level with a rift in it, out of which foes pour.
class MapManagerSurvive : public MapManagerLevel {
public:
    void CreateMap() override;
};
