/*
 * Keeps a push as a direction and a speed: one call replaces it, the other adds to it.
 */
#include "game/characters/base_controller.h"

#include "game/effects/buffs/buff.h"

void RGBaseController::GetForce(Vec2 dir, float force) {
    constexpr float fastest = 30;
    // A negative force turns the push round; the speed itself stays between 0 and 30.
    force_direction = force < 0 ? -dir : dir;
    inertial_vel = std::min(std::abs(force), fastest);
}

void RGBaseController::AddForce(Vec2 dir, float force, int maxForce) {
    // Pushes add as arrows: 6 to the right and 8 upwards make 10, and equal opposite ones cancel.
    const Vec2 sum = force_direction.Normalized() * inertial_vel + dir.Normalized() * force;
    force_direction = sum.Normalized();
    inertial_vel = std::min(sum.Length(), float(maxForce));
}

void RGBaseController::BuffDestroy() { DestroyBuffs(object()); }

void DestroyBuffs(const Ref<Object>& character) {
    for (const char* name : buffs_ended_by_death) Destroy(character->Find(name));
}

Material RGBaseController::sample_material() {
    static const Material material = Material::Named("normal");
    return material;
}
Material RGBaseController::hit_material() {
    static const Material material = Material::Named("hit");
    return material;
}

CLASS(RGBaseController, Behaviour) { FIELDS(awake, friction); }
