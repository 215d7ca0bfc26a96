// What is in the way of eyes, shots and feet, who is near a place, and who of them can be seen from it.
#pragma once

#include <array>

#include "game/game.h"

// Wall: what stands inside a room. Edge: the wall around it. Door: the bar of a shut door. Obstacle: crates and their like.
struct PhysicsUtil {
    static constexpr LayerMask AllObstacleMask = 1 << layer_wall | 1 << layer_obstacle | 1 << layer_door | 1 << layer_edge,
                               StaticWallMask = 1 << layer_wall | 1 << layer_edge | 1 << layer_door,
                               WallEdgeMask = 1 << layer_wall | 1 << layer_edge, DoorEdgeMask = 1 << layer_door | 1 << layer_edge,
                               MonsterMask = 1 << layer_body_e;
    static bool HitObstacle(Vec2 from, Vec2 to) { return bool(Physics::Line(from, to, AllObstacleMask)); }
    static bool CollideWithEnemy(const Ref<Collider>& collider, int camp) { return camp != 0 && collider->Tag() == "Body_E"; }
};

// Whoever casts a ray asks one of these questions.
inline constexpr LayerMask hides_foes = PhysicsUtil::AllObstacleMask,  // from heroes
    hides_heroes = PhysicsUtil::WallEdgeMask,                          // from foes
    hides_all = MaskOf(layer_wall),                                    // also from pets, turrets and most shots that seek
    ends_room = PhysicsUtil::DoorEdgeMask,                             // mercenaries see, and throws fly, over everything before it
    stops_shots = PhysicsUtil::StaticWallMask,                         // and beams
    stops_foes_beams = stops_shots | MaskOf(layer_bunker),             // heroes take cover behind bunkers, and shoot over them
    stops_turning_beams = MaskOf(layer_wall, layer_door),              // these go on over the wall around the room
    stops_lightning = MaskOf(layer_wall, layer_door, layer_obstacle),  // on its way from one to the next
    stops_dashes = MaskOf(layer_wall);                                 // besides a shut door, to which they keep a distance

// What of somebody stands on the floor, and is stopped by walls: the child "collider". Heroes pass each other and all companions, or
// four players and their pets would shove each other about; everybody else holds each other off, companions too.
inline constexpr LayerMask all_feet = MaskOf(layer_body, layer_feet_p, layer_feet_pet);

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

// Whether two see each other. Who stands close below a wall has his eyes inside its picture: he looks out from under it.
bool InSight(Vec2 one, Vec2 other, LayerMask walls);

// Where something comes to rest that goes from one place to another: there, or so far before the wall in its way.
Vec2 BeforeWall(Vec2 from, Vec2 to, float clearance, LayerMask walls = stops_shots);

struct Lookout {
    float radius = 12;
    LayerMask prey = MaskOf(layer_body_e);
    LayerMask walls = hides_all;
    int considered = 0;  // only so many of the bodies in the radius; 0: all
};

Ref<Object> NearestInSight(Vec2 from, const Lookout& lookout);
std::vector<Ref<Object>> NearestInSight(Vec2 from, const Lookout& lookout, int count);  // nearest first

// Finds the nearest target that can be seen from a place.
class CircleRayCaster {
public:
    CircleRayCaster(int bufferSize, LayerMask targets, LayerMask obstacles)
        : TargetLayerMask(targets), ObstacleLayerMask(obstacles), bufferSize(bufferSize) {}
    const LayerMask TargetLayerMask, ObstacleLayerMask;
    Ref<Object> Cast(const Ref<Object>& source, float radius) const {
        return NearestInSight(source->Position(), {radius, TargetLayerMask, ObstacleLayerMask, bufferSize});
    }

private:
    const int bufferSize;  // of the bodies around, only so many count
};
