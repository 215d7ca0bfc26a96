// Who is near a place, and who of them can be seen from it.
#pragma once

#include <array>

#include "game/game.h"

// Whoever stands in a circle and carries a T, in the order of the physics. Bodies beyond the first `most` aren't looked at.
template <class T, int most = 0> std::vector<Ref<T>> BodiesAround(Vec2 centre, float radius, Layer layer) {
    std::vector<Ref<T>> bodies;
    const auto take = [&](std::span<const Ref<Collider>> found) {
        for (const Ref<Collider>& collider : found)
            if (const Ref<T> body = collider->template Get<T>()) bodies.push_back(body);
    };
    if constexpr (most > 0) {
        std::array<Ref<Collider>, most> found;
        take({found.data(), std::size_t(Physics::OverlapCircleAll(centre, radius, found, MaskOf(layer)))});
    } else
        take(Physics::OverlapCircleList(centre, radius, MaskOf(layer)));
    return bodies;
}

// Characters stand on their position; they see and are aimed at this much above it.
inline constexpr Vec2 eye_height{0, .5f};

bool InSight(Vec2 one, Vec2 other, LayerMask walls);

struct Lookout {
    float radius = 12;
    LayerMask prey = MaskOf(layer_body_e);
    LayerMask walls = MaskOf(layer_wall);
    int considered = 0;  // only so many of the bodies in the radius; 0: all
};

Ref<Object> NearestInSight(Vec2 from, const Lookout& lookout);
std::vector<Ref<Object>> NearestInSight(Vec2 from, const Lookout& lookout, int count);  // nearest first
