/*
 * Tests whether shapes meet, mostly by the side of a line on which a point lies.
 * EvaluatePointToLine is positive to the right of the way from a to b, negative to the left and 0
 * on it. Touching counts as meeting throughout.
 */
#include "game/foundation/util/shapes.h"

bool Shapes::IsPointInTriangle(Vec2 p, Vec2 a, Vec2 b, Vec2 c) {
    const float beyond = EvaluatePointToLine(p, b, c);
    // Inside, all three signs agree, whichever way round the corners are given. Comparing products
    // spares asking for that direction.
    return beyond * EvaluatePointToLine(p, a, b) >= 0 && beyond * EvaluatePointToLine(p, c, a) >= 0;
}

bool Shapes::IsCircleIntersectLineSeg(Vec2 centre, float radius, Vec2 a, Vec2 b) {
    const Vec2 way = b - a, from = centre - a;
    const float length = way.x * way.x + way.y * way.y;
    // length is squared here. For a segment from (0, 0) to (4, 0) and a centre at (6, 1) the share
    // is 24 / 16, cut to 1, so the end b is measured. A segment without length is treated as the
    // point a.
    const float share = length > 0 ? std::clamp((from.x * way.x + from.y * way.y) / length, 0.f, 1.f) : 0;
    return Distance(centre, a + way * share) <= radius;
}

bool Shapes::IsCircleIntersectFan(Vec2 centre, float radius, Vec2 apex, Vec2 arc, float theta) {
    const Vec2 middle = arc - apex;
    if (Distance(centre, apex) > Distance(arc, apex) + radius) return false;
    const auto edge = [&](float by) {
        const float c = std::cos(by), s = std::sin(by);
        return apex + Vec2{middle.x * c - middle.y * s, middle.x * s + middle.y * c};
    };
    const Vec2 left = edge(theta / 2), right = edge(-theta / 2);
    // Right of the left edge and left of the right one: this describes fans of up to half a turn.
    // Circles with their centre outside can still touch an edge, which the segments below find
    // out.
    if (EvaluatePointToLine(centre, apex, left) >= 0 && EvaluatePointToLine(centre, right, apex) >= 0) return true;
    return IsCircleIntersectLineSeg(centre, radius, apex, left) || IsCircleIntersectLineSeg(centre, radius, apex, right);
}

bool Shapes::IsCircleIntersectRectangle(Vec2 centre, float radius, Vec2 middle, Vec2 side1, Vec2 side2) {
    // How far the centre lies outside each pair of sides, negative within. The sides must be at
    // right angles and apart from the middle, as the distance to a line divides by its length.
    const float across = DistanceFromPointToLine(centre, middle, side1) - Distance(middle, side2),
                along = DistanceFromPointToLine(centre, middle, side2) - Distance(middle, side1);
    if (across > radius || along > radius) return false;
    // Beyond a corner both count: 1 across and 1 along is about 1.41 away, so a radius of 1
    // doesn't reach.
    return across <= 0 || along <= 0 || across * across + along * along <= radius * radius;
}
