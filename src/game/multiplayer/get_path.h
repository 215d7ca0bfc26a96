// Names scene objects for other devices: the hash of an object's path, equal wherever the same dungeon was built.
#pragma once

#include "game/game.h"

struct RGGetPath {
    static void RegisterTransform(Ref<Object> transform);  // nothing to do for a player alone
    static int GetNetId(Ref<Object> transform);            // 0 for none
    static Ref<Object> GetTransform(int id);
    static Ref<Object> GetEnemy(int id);
    static void ResetDic();
};
