// Who comes through the gates of a defence, and how they are sent on their way.
#pragma once

#include "game/foundation/lists/game_modes.h"
#include "game/modes/defence/defence_map.h"
#include "game/run/random_behaviour.h"

// The foes of each scene. It stands beside the map manager.
class DFEnemyDistribute : public Behaviour {
public:
    using Table = std::vector<MapManagerDefence::EnemyCreateInfo>;

    Table forestEnemys, iceEnemys, ruinsEnemys, castleEnemys, graveEnemys, halloweenEnemys, alienEnemys, volcanoEnemys;

    OrderedMap<emLevelScene, const Table*> scene2Enemies() const;
    std::vector<Template> GetEnemiesList(RGRandom& random) const;  // of one gate, for the run's wave

    static bool Comes(const MapManagerDefence::EnemyCreateInfo& entry, Wave wave);
    static bool IsFoe(const Template& kind);  // or a pair of twins
};

// A gate.
class EnemyCreator : public RandomBehaviour {
public:
    enum class emDirection { None = 0, Up = 1, Down = 2, Right = 4, Left = 8 };

    Ref<Object> defaultTarget;  // the first of its way points
    emDirection direction{};    // the side of the field on which it lies
    bool isCreating = false;

    // Both are ignored while it is at work.
    void StartCreateEnemy(std::vector<Template> enemies, float interval);
    void StartCreateEnemy(const Template& enemyProto, int totalCount, float interval);
    void OnEnemyCreate(const Ref<RGEController>& enemy);

private:
    Routine Creating(std::vector<Template> enemies, float interval, Vec2 scatter);
};
