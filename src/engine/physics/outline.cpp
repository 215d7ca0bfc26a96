/*
 * Works on convex outlines: corners counterclockwise around an origin, with a radius that rounds
 * them. Meet adds one outline to the mirror image of another, which turns a question about two
 * shapes into one about a point, the place of b as seen from a. GapTo then gives the distance of
 * that point, and Cross the moment at which it arrives when it travels.
 */
#include "engine/physics/outline.h"

#include <algorithm>
#include <limits>

namespace engine {

namespace {

// With sign -1 this finds the lowest corner of the mirrored outline. Among equals the leftmost
// wins, so both walks in Meet start at the same direction.
int Lowest(const Outline& o, float sign) {
    int lowest = 0;
    for (int i = 1; i < o.count; ++i) {
        const Vec2 a = o.at[i] * sign, b = o.at[lowest] * sign;
        if (a.y < b.y || (a.y == b.y && a.x < b.x)) lowest = i;
    }
    return lowest;
}

// The right-hand side of an edge, which is outside for counterclockwise corners: (2, 0), along the
// bottom, gives (0, -1). The edge must have a length.
Vec2 Outward(Vec2 edge) { return Vec2{edge.y, -edge.x} / edge.Length(); }

}  // namespace

Outline CircleOutline(float radius) {
    Outline o;
    o.radius = radius;
    o.Add({});
    return o;
}

Outline BoxOutline(Vec2 size, float angle) {
    // Corners that fall together have no side between them to measure from.
    const Vec2 half{std::max(std::abs(size.x), .001f) / 2, std::max(std::abs(size.y), .001f) / 2};
    Outline o;
    for (const Vec2 corner : {Vec2{-half.x, -half.y}, Vec2{half.x, -half.y}, half, Vec2{-half.x, half.y}})
        o.Add(angle == 0 ? corner : Rotated(corner, angle));
    return o;
}

void Extent(const Outline& o, Vec2& low, Vec2& high) {
    low = high = o.at[0];
    for (int i = 1; i < o.count; ++i) low = Lower(low, o.at[i]), high = Higher(high, o.at[i]);
    low -= {o.radius, o.radius};
    high += {o.radius, o.radius};
}

Meeting Meet(const Outline& a, const Outline& b) {
    Meeting m;
    m.radius = a.radius + b.radius;
    // A single corner has no edges; two corners have two, there and back.
    const int a_edges = a.count > 1 ? a.count : 0, b_edges = b.count > 1 ? b.count : 0;
    const int a_first = Lowest(a, 1), b_first = Lowest(b, -1);
    const auto of_a = [&](int i) { return a.at[(a_first + i) % a.count]; };
    const auto of_b = [&](int i) { return -b.at[(b_first + i) % b.count]; };
    // The edges of both, sorted by direction, go once round the sum.
    int i = 0, j = 0;
    // Two boxes with four edges each give at most eight corners. If they stand parallel, turn is
    // 0, both go on together and four remain.
    do {
        m.Add(of_a(i) + of_b(j));
        // Once one outline has used up its edges, the other supplies the rest.
        const float turn = i == a_edges ? -1 : j == b_edges ? 1 : Cross(of_a(i + 1) - of_a(i), of_b(j + 1) - of_b(j));
        if (turn >= 0 && i < a_edges) ++i;
        if (turn <= 0 && j < b_edges) ++j;
    } while ((i < a_edges || j < b_edges) && m.count < 8);
    return m;
}

Gap GapTo(const Meeting& m, Vec2 point) {
    // Two measures are kept: the nearest point on any side, for a point outside, and the side it
    // lies least deep behind, for one inside.
    float nearest = std::numeric_limits<float>::max(), face = -nearest;
    Vec2 from_nearest, face_normal{1, 0};
    for (int i = 0; i < m.count; ++i) {
        const Vec2 a = m.at[i], edge = m.at[i + 1 == m.count ? 0 : i + 1] - a, to = point - a;
        const float length = edge.LengthSquared();
        const Vec2 away = length == 0 ? to : to - edge * Clamp01(Dot(to, edge) / length);
        if (const float d = away.LengthSquared(); d < nearest) nearest = d, from_nearest = away;
        if (length == 0) continue;
        const Vec2 normal = Outward(edge);
        if (const float d = Dot(to, normal); d > face) face = d, face_normal = normal;
    }
    // In a box of 2 by 2, the point (.7, 0) gives -.3 with normal (1, 0). Fewer than three corners
    // enclose nothing and are measured by the nearest point.
    if (m.count > 2 && face <= 0) return {face - m.radius, face_normal};
    const float distance = std::sqrt(nearest);
    return {distance - m.radius, distance > 0 ? from_nearest / distance : face_normal};
}

// Finds the first touch on the way, as a fraction from 0 to 1, with the normal there. A start
// inside gives 0 and a normal against the way. On a miss the fraction is 1 and the normal is left
// as it was.
bool Cross(const Meeting& m, Vec2 from, Vec2 way, float& fraction, Vec2& normal) {
    if (Inside(m, from)) {
        fraction = 0;
        normal = -way.Normalized();
        return true;
    }
    const float tolerance = 1e-4f, outside = 1e-7f;
    bool hit = false;
    fraction = 1;
    for (int i = 0; i < m.count && m.count > 1; ++i) {
        const Vec2 a = m.at[i], edge = m.at[i + 1 == m.count ? 0 : i + 1] - a;
        if (edge == Vec2()) continue;
        // The side is moved out by the radius. From (0, 5) with a way of (0, -8), a side at height
        // 1 facing up has gap -4 and speed -8, so t is .5.
        const Vec2 out = Outward(edge), to = a + out * m.radius - from;
        const float speed = Dot(way, out);
        if (speed >= 0) continue;
        const float gap = Dot(to, out);
        if (gap > tolerance) continue;  // it comes from behind this side
        // Stays above 0, which is kept for a start inside.
        const float t = std::max(outside, gap / speed);
        if (t > fraction) continue;
        const float along = Dot(way * t - to, edge) / edge.LengthSquared();
        // Two sides that meet leave no crack between them.
        if (along < -tolerance || along > 1 + tolerance) continue;
        hit = true, fraction = t, normal = out;
    }
    // The rounded corners: a circle around each, solved for where the way first enters it. A way
    // that leads off a corner is skipped, so length isn't 0 at the division.
    if (m.radius > 0) {
        const float length = way.LengthSquared();
        for (int i = 0; i < m.count; ++i) {
            const Vec2 to = from - m.at[i];
            const float along = Dot(to, way);
            if (along >= 0) continue;
            const float root = along * along - length * (to.LengthSquared() - m.radius * m.radius);
            if (root < 0) continue;
            const float t = std::max(outside, (-along - std::sqrt(root)) / length);
            if (t > fraction) continue;
            hit = true, fraction = t, normal = (to + way * t).Normalized();
        }
    }
    return hit;
}

}  // namespace engine
