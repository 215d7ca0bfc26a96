/*
 * Lets a rider's shots pass a wall at his back. One form measures from the shooter's feet to the
 * wall's lower edge; the other tries the bodies around a muzzle, and one match is enough.
 */
#include "game/companions/mounts/high_seat.h"

#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"

static constexpr float reach = 3;  // units from a rider's feet that no muzzle passes

bool PassesBeforeWall(const Ref<Object>& shooter, const Ref<Collider>& wall, Vec2 way) {
    const Ref<RGController> hero = shooter ? shooter->Get<RGController>() : Ref<RGController>();
    if (!hero || !hero->mount || way.Normalized().y > .01f) return false;
    const float behind = wall->Bounds().Min().y - FeetOf(shooter).y;
    // Feet at y 5 and an edge at 6.5 give 1.5, which passes; edges at 5 or 8 don't.
    return behind > 0 && behind < reach;
}

bool PassesBeforeWall(Vec2 muzzle, const Ref<Collider>& wall, Vec2 way) {
    for (const Ref<Collider>& body : Physics::OverlapCircleList(muzzle, reach, MaskOf(layer_body_p)))
        if (PassesBeforeWall(body->object(), wall, way)) return true;
    return false;
}
