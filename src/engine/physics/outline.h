// What shapes are made of, and how two of them meet. Plain arithmetic, so that every machine answers the same.
#pragma once

#include "engine/core/math.h"

namespace engine {

// Corners counter-clockwise, rounded by a radius: one makes a circle, two a capsule, four a box.
template <int most> struct Corners {
    int count = 0;
    float radius = 0;
    Vec2 at[most];

    void Add(Vec2 corner) { at[count++] = corner; }
    bool operator==(const Corners& o) const {
        for (int i = 0; i < count; ++i)
            if (!(at[i] == o.at[i])) return false;
        return count == o.count && radius == o.radius;
    }
};
struct Outline : Corners<4> {};

Outline CircleOutline(float radius);
Outline BoxOutline(Vec2 size, float angle = 0);
void Extent(const Outline& outline, Vec2& low, Vec2& high);

// Every place of b, seen from a, at which the two touch: whether, where and when they meet is a question about one point.
using Meeting = Corners<8>;
Meeting Meet(const Outline& a, const Outline& b);

inline Vec2 Lower(Vec2 a, Vec2 b) { return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y}; }
inline Vec2 Higher(Vec2 a, Vec2 b) { return {a.x < b.x ? b.x : a.x, a.y < b.y ? b.y : a.y}; }

struct Gap {
    float distance;  // below zero inside
    Vec2 normal;     // away from the outline
};
Gap GapTo(const Meeting& meeting, Vec2 point);
inline bool Inside(const Meeting& meeting, Vec2 point) { return GapTo(meeting, point).distance <= 0; }

// Whether a point on its way gets inside, after which share of the way (0 only if it begins there), and through which side.
bool Cross(const Meeting& meeting, Vec2 from, Vec2 way, float& fraction, Vec2& normal);

}  // namespace engine
