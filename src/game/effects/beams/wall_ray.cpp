#include "game/effects/beams/wall_ray.h"

static constexpr float clearance = .02f;  // units along a beam after which it has left the wall that it starts on

Hit CastBeam(Vec2 from, Vec2 direction, float distance, LayerMask walls, bool reflected) {
    if (!reflected) return Physics::Ray(from, direction, distance, walls);
    if (Hit next = Physics::Ray(from + direction * clearance, direction, distance, walls)) {
        if (next.distance <= 0) return {next.collider, from, {}};
        next.distance += clearance;
        return next;
    }
    return {Physics::OverlapCircle(from, clearance, walls), from, {}};
}

Vec2 ReflectBeam(const Hit& wall, Vec2 direction, LayerMask walls) {
    if (wall.distance <= 0) return direction;
    // Where two tiles join, the ray may have met the hidden side of one: the wall's face is then at right angles to that.
    for (const Vec2 normal : {wall.normal, Vec2{-wall.normal.y, wall.normal.x}}) {
        const Vec2 mirrored = Reflect(direction, normal);
        if (!Physics::OverlapPoint(wall.point + mirrored * clearance, walls)) return mirrored;
    }
    return -direction;
}
