// The few words that are exchanged with Chipmunk.
#pragma once

#include <chipmunk/chipmunk.h>

#include "engine/core/math.h"

namespace engine {

inline constexpr float slop = .01f;  // how deep solid things rest in each other, so that they keep touching

inline cpVect ToHard(Vec2 v) { return cpv(v.x, v.y); }
inline Vec2 FromHard(cpVect v) { return {float(v.x), float(v.y)}; }

}  // namespace engine
