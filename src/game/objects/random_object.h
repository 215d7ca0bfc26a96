// A place where something turns up: mostly a weapon of the level's worth, else an entry of its own list.
#pragma once

#include "game/objects/object_distribution.h"

enum class emRandomObject { Weapon, Consume, Equipment, BuffBall, Drink, Pickable, Boss, Enemy };

struct RandomObjectData {
    emRandomObject objectType{};
    int level = 0;  // of a weapon; 6 stays 6
    int maxLevel = 0;
    float distributeProbability = 0;  // of an entry of the list in place of a weapon
    std::vector<ObjectDistributionSerializable> objectDistribution;
};
struct RandomObjectResult {
    emRandomObject objectType{};
    Template gameObject;  // may be none
};

struct RandomObjectFactory {
    static RandomObjectResult GetObject(const RandomObjectData& data, RGRandom& stream);
    static int GetWeaponLevel(const RandomObjectData& data);
};
