// What kind of enemy one is, and what has happened to it.
#pragma once

#include "game/foundation/lists/flags.h"

enum class emEnemyTag {
    None = 0,
    Hit = 1,
    Melle = 2,
    Remote = 4,
    Static = 8,
    Boss = 16,
    Friendly = 32,
    Reptile = 64,
    Copy = 128,
    CannotCopy = 256
};
FLAGS_OF(emEnemyTag)
enum class emEnemyTagRunTime { None = 0, ChangeShape = 2, ChangeShapeTarget = 4, TempEnemy = 8 };
FLAGS_OF(emEnemyTagRunTime)
