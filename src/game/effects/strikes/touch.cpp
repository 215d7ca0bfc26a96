/*
 * Decides from the collider's tag and the touch's camp who is hurt, deals damage and push, and
 * reports what was struck. An empty Landed means that nothing was, which callers use to leave out
 * the spark. Only enemies can take a critical hit, and boxes are tried whatever the camp.
 */
#include "game/effects/strikes/touch.h"

#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/objects/box.h"

static Landed TouchEnemy(const Graze& touch, RGEController& enemy) {
    // Without a percentage no roll is made at all.
    const bool critical = touch.critical && Hits::RollCritical(*touch.critical);
    const int damage = critical ? 2 * touch.damage : touch.damage;
    // The push grows with the doubled damage: 3 damage and a repel of 2 make 6 and 12 on a
    // critical hit, unless most_push is lower.
    enemy.GetForce(touch.direction, std::min(touch.repel * float(damage), Hits::most_push));
    enemy.GetHurt(damage, touch.source);
    if (critical) Hits::SayCritical(enemy.Position());
    return {Struck::enemy, critical};
}

Landed StrikeByTouch(const Graze& touch, const Ref<Collider>& other) {
    const std::string& tag = other->Tag();
    const bool hurts_players = touch.camp != 0 && !touch.spares_players;
    // For heroes and pets, whose push has no upper limit here, unlike that of enemies.
    const float push = touch.repel * float(touch.damage);
    if (tag == "Body_E" && touch.camp != 1) {
        if (const Ref<RGEController> enemy = other->Get<RGEController>()) return TouchEnemy(touch, *enemy);
    } else if (tag == "Body_P" && hurts_players) {
        if (const Ref<RGController> hero = other->Get<RGController>()) {
            hero->GetHurt(touch.damage, touch.source);
            hero->GetForce(touch.direction, push);
            return {Struck::hero};
        }
    } else if (tag == "Pet" && hurts_players) {
        if (const Ref<RGPetController> pet = other->Get<RGPetController>()) {
            pet->GetHurt(touch.damage);
            pet->GetForce(touch.direction, push);
            return {Struck::pet};
        }
    } else if (tag == "Box")
        if (const Ref<RGBox> box = other->GetInParents<RGBox>(); box && box->Hit(touch.damage, touch.source, touch.camp))
            return {Struck::box};
    return {};
}
