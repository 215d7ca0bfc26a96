/*
 * Decides who can be seen from a place and where a movement ends before a wall. EachInSight
 * collects the bodies in a circle, sorts them by distance and offers the visible ones to a
 * callback until that returns true. The two NearestInSight differ only in their callback. The
 * lists are static and shared by all searches, so a callback must not begin another one.
 */
#include "game/foundation/util/sight.h"

#include <algorithm>

// A pet's eyes are inside the wall at every upper wall, and a rider's a unit higher still.
static Vec2 EyesOf(Vec2 somebody, LayerMask walls) {
    constexpr float step = .25f, lowest = -.75f;
    // Tries .5, .25, 0 and so on down to -.75, and takes the first height that is outside the
    // walls. If none is, the usual height stands.
    for (float height = eye_height.y; height >= lowest; height -= step)
        if (!Physics::OverlapPoint(somebody + Vec2{0, height}, walls)) return somebody + Vec2{0, height};
    return somebody + eye_height;
}

bool InSight(Vec2 one, Vec2 other, LayerMask walls) {
    // Without walls to ask about, everybody is visible.
    if (!walls || !Physics::Line(one + eye_height, other + eye_height, walls)) return true;
    const Vec2 from = EyesOf(one, walls), to = EyesOf(other, walls);
    // If neither pair of eyes has moved, the second line would be the one that was blocked just
    // now.
    const bool raised = from == one + eye_height && to == other + eye_height;
    return !raised && !Physics::Line(from, to, walls);
}

Vec2 BeforeWall(Vec2 from, Vec2 to, float clearance, LayerMask walls) {
    const Vec2 way = (to - from).Normalized();
    // The line reaches past the goal by the clearance, so a wall close behind it counts too. Going
    // from 0 to 10 with a clearance of 1, a wall at 10.5 ends the way at 9.5.
    const Hit wall = Physics::Line(from, to + way * clearance, walls);
    return wall ? from + way * std::max(0.f, wall.distance - clearance) : to;
}

// Lines of sight are what costs: they are drawn to the nearest first, and only until `enough` says so.
template <class Enough> static void EachInSight(Vec2 from, const Lookout& lookout, const Enough& enough) {
    static std::vector<Ref<Collider>> found;
    static std::vector<std::pair<float, int>> by_distance;
    if (lookout.considered > 0) {
        found.resize(std::size_t(lookout.considered));
        // First made as long as the search may fill, then cut to what it found.
        found.resize(std::size_t(Physics::OverlapCircleAll(from, lookout.radius, found, lookout.prey)));
    } else
        found = Physics::OverlapCircleList(from, lookout.radius, lookout.prey);
    by_distance.clear();
    // Squared distances sort the same way and need no root. The index settles ties in the order
    // found.
    for (int i = 0; i < int(found.size()); ++i) by_distance.emplace_back((found[i]->Position() - from).LengthSquared(), i);
    std::sort(by_distance.begin(), by_distance.end());
    for (const auto& [distance, i] : by_distance)
        if (InSight(found[i]->Position(), from, lookout.walls) && enough(found[i]->object())) return;
}

Ref<Object> NearestInSight(Vec2 from, const Lookout& lookout) {
    Ref<Object> nearest;
    // The comma keeps the body and returns true, so the first one seen ends the search.
    EachInSight(from, lookout, [&](const Ref<Object>& seen) { return nearest = seen, true; });
    return nearest;
}

std::vector<Ref<Object>> NearestInSight(Vec2 from, const Lookout& lookout, int count) {
    std::vector<Ref<Object>> nearest;
    if (count > 0)
        EachInSight(from, lookout, [&](const Ref<Object>& seen) {
            // An object with several colliders can turn up more than once, but takes only one of
            // the places.
            if (std::find(nearest.begin(), nearest.end(), seen) == nearest.end()) nearest.push_back(seen);
            return int(nearest.size()) == count;
        });
    return nearest;
}
