/*
 * Holds the steps that tame and wild companions share; the state they change, such as velocity,
 * facing, health and the recovery clock, belongs to the caller.
 */
#include "game/companions/companion_ways.h"

#include "game/characters/base_controller.h"
#include "game/foundation/util/sight.h"
#include "game/hud/hud_canvas.h"

void WalkOrBePushed(RGBaseController& walker, Vec2 direction) {
    // A push beats walking until it has faded to 1 or less: at friction .5, a push of 4 lasts two
    // steps.
    if (walker.inertial_vel > 1) {
        walker.rigibody->SetVelocity(walker.force_direction.Normalized() * walker.inertial_vel);
        walker.inertial_vel *= walker.friction;
        return;
    }
    const RoleAttribute& legs = *walker.attribute();
    walker.rigibody->SetVelocity(direction.Normalized() * (legs.speed * (1 + legs.speed_rate)));
}

void MirrorTowardsTarget(RGBaseController& walker) {
    if (!walker.target_obj) return;
    const float to = walker.target_obj->Position().x - walker.Position().x;
    if (to * float(walker.facing()) >= 0) return;
    walker.SetFacing(-walker.facing());
    walker.object()->SetLocalScale({float(walker.facing()), 1});
}

bool Recover(RoleAttribute& health, float& clock, float rest, float interval) {
    if (health.hp >= health.max_hp) return false;
    clock += Time::Delta();
    if (clock < rest + interval) return false;
    health.hp = std::min(health.hp + health.max_hp / 5, health.max_hp);
    // Going back to rest, not to 0, spares the long wait: with rest 3 and interval 1, health comes
    // at 4, then a second later each time.
    clock = rest;
    return health.hp == health.max_hp;
}

void SayAbove(const Ref<Object>& speaker, const std::string& text, float seconds, int level) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowTextTalk(speaker, text, 2.5f, seconds, level);
}
