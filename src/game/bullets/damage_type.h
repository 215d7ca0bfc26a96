// What kind of thing carries damage.
#pragma once

#include "game/foundation/lists/flags.h"

enum class emDamageType : int {
    None = 0,
    Physics = 2,
    Magic = 4,
    Laser = 8,
    Fire = 16,
    Explode = 32,
    Ice = 64,
    Gas = 128,
    Energy = 256,
    Metal = 512,
    Arrow = 1024,
    Electric = 2048,
    Throw = 4096,
    Create = 8192,
    Divide = 16384,
    MultiTrigger = 32768,
    Upgradable = 65536,  // the bullet of its upgrade effector flies instead
    Melle = 131072,      // aims with the shooter's facing, as MelleAngle does
    Dart = 262144,
    MelleAngle = 524288,
    IgnoreBox = 1048576,  // passes breakable boxes
};
FLAGS_OF(emDamageType)

// What a hit trigger has decided about its bullet.
enum class emDestroyState { None, Destroy, ForceAlive, ForceDestroy };
