#pragma once

#include "game/game.h"

// Itself, and all below it.
inline int ObjectsIn(const Ref<Object>& tree) {
    int count = 1;
    for (int i = 0; i < tree->ChildCount(); ++i) count += ObjectsIn(tree->Child(i));
    return count;
}
