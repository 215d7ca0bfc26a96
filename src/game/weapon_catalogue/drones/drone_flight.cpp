/*
 * Picks a drone's target: bodies are gathered within 14 units of the dock, but ranked by their
 * distance from the drone.
 */
#include "game/weapon_catalogue/drones/drone_flight.h"

Ref<Object> FindDroneTarget(Vec2 dock, Vec2 drone, DroneTaste taste, std::span<Hit> buffer) {
    constexpr float reach = 14;
    const bool near = taste == DroneTaste::nearest;
    Ref<Object> best;
    float best_distance = near ? 100 : 0;
    for (const Hit& hit : buffer.first(Physics::CircleCastAll(dock, reach, {}, 0, buffer, MaskOf(layer_body_e)))) {
        const float distance = Distance(drone, hit.object()->Position());
        // On a tie the first hit stays. With distances 3 and 9, nearest takes the 3 and farthest
        // the 9.
        if (near ? distance >= best_distance : distance <= best_distance) continue;
        best = hit.object();
        best_distance = distance;
    }
    return best;
}
