// How a hero walks, where it looks, and whom it aims at.
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/util/sight.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/game_scene_manager.h"
#include "game/weapons/hand.h"

int RGController::facing() { return transform_img->LocalRotation().flip ? -1 : 1; }
void RGController::SetFacing(int value) { transform_img->SetLocalRotation({0, value != 1}); }

void RGController::SetVelocity() {
    if (!awake) return rigibody->SetVelocity({});
    // A push above 1 overrides walking and fades with each call: with a friction of .5 it drives
    // him at 10, 5, 2.5 and 1.25, and at .625 his own steps count again. The cap of 1 keeps
    // friction from making it grow.
    if (inertial_vel > 1) {
        rigibody->SetVelocity(force_direction.Normalized() * inertial_vel);
        inertial_vel *= std::min(1.f, friction);
        return;
    }
    // The changes are added up before they multiply: a speed of 5 with .2 from a timed change and
    // -.5 in a fight gives 5 * .7 = 3.5 at full weight.
    const float rate = 1 + role_attribute->speed_rate + processSpeedFactor;
    rigibody->SetVelocity(move_dir.Normalized() * (role_attribute->speed * rate * movementInput.weight));
}

void RGController::RoleMove(MovementInput m) {
    if (!awake) return SetCameraFocus();
    const bool carried = mount && mount->runAnim;  // the mount runs, the hero sits
    if (m.dir.LengthSquared() > 1e-10f) {
        // Turned round before it is stored, so that the mount, the smoke and the aim without a
        // target follow the same direction.
        if (move_invers) m = m.Invers();
        movementInput = m;
        move_dir = m.dir;
        if (!carried && !anim->GetBool("run")) {
            anim->SetBool("run", true);
            CreateSmoke();
        }
    } else {
        // Only the weight drops to 0, which is enough to stop SetVelocity. The direction stays, so
        // Aim without a target keeps looking where he last walked.
        movementInput.weight = 0;
        if (!carried && anim->GetBool("run")) anim->SetBool("run", false);
    }
    if (carried) mount->RoleMove(m.dir, m.weight);
    SetCameraFocus();
}

void RGController::CreateSmoke() {
    if (!anim->GetBool("run")) return;
    if (const Template smoke = PrefabManager::GetPrefab(PrefabName::smoke))
        PrefabPool::Inst()->Take(smoke, Position())->SetLocalScale({move_dir.x > 0 ? 1.f : -1.f, 1});
    // This plans its own next call for as long as he runs. RoleMove may start it while an older
    // call is pending, and without the cancel two chains would go on side by side.
    CancelCalls("CreateSmoke");
    CallLater("CreateSmoke", Random::Range(.3f, 1.f));
}

// Lies 4 units ahead at full weight, along the line to which Aim has turned camera_focus.
void RGController::SetCameraFocus() { camera_focus->Child(0)->SetLocalPosition({4 * movementInput.weight, 0}); }

void RGController::OnGameStateChange(int game_state) {
    if (game_state == RGGameSceneManager::fight) processSpeedFactor = -.5f;
    if (game_state == RGGameSceneManager::idle) processSpeedFactor = 0;
}

void RGController::PausePlayer() {
    move_dir = {};
    awake = false;
    rigibody->SetVelocity({});
    anim->SetBool("run", false);
}

void RGController::SeachUpdate() {
    seach_time += Time::Delta();
    // The search looks at every foe around, so it is done at most 20 times a second.
    if (seach_time < .05f) return;
    AutoLock();
    ForgetVanishedThing();
    TurnBackToThing();
    seach_time = 0;
}

Ref<Object> RGController::FindTarget(LayerMask blocking, bool stakes) {
    constexpr float reach = 14, stake_reach = 8.5f;
    const Vec2 here = Position(), feet = FeetOf(object());  // a rider's own eyes may be inside a block above him
    // A cast over no distance finds what lies within the circle. Only the first count entries of
    // hit_cache belong to this call.
    const int count = Physics::CircleCastAll(here, reach, {}, 0, hit_cache, MaskOf(layer_body_e));
    Ref<Object> best;
    float nearest = 1e9f;
    for (int i = 0; i < count; ++i) {
        const Ref<Object> enemy = hit_cache[std::size_t(i)].object();
        if (!enemy) continue;
        const float distance = Distance(enemy->Position(), here);
        // Distance is compared first, so the line of sight is checked only for foes nearer than
        // the best so far.
        if (distance >= nearest || !InSight(enemy->Position(), feet, blocking)) continue;
        // From 8.5 units on a stake is passed over, which leaves the choice to a foe farther away.
        if (stakes && distance >= stake_reach && enemy->name == RGGameConst::stake_name) continue;
        best = enemy;
        nearest = distance;
    }
    return best;
}
Ref<Object> RGController::FindTarget() { return FindTarget(hides_foes, true); }
Ref<Object> RGController::FindTargetThroughBox() { return FindTarget(stops_shots, false); }

void RGController::ForgetTarget() {
    if (!target_obj) return;
    if (const Ref<RGEController> enemy = target_obj->Get<RGEController>()) enemy->OffLock();
    target_obj = nullptr;
}

// Turns him to the side of the direction and returns the angle from the horizontal there, positive
// upwards: (-1, 1) faces left and gives 45, (-1, -1) gives -45. Straight up or down keeps the side
// he had.
float RGController::Face(Vec2 direction) {
    if (direction.x != 0) SetFacing(direction.x > 0 ? 1 : -1);
    return std::abs(SignedAngle({float(facing()), 0}, direction)) * (direction.y < 0 ? -1.f : 1.f);
}

void RGController::AutoLock() {
    if (!awake) return;
    temp_lock_dir = 0;
    if (IsLocalPlayer()) {
        const Ref<Object> before = target_obj, found = FindTarget();
        if (found) {
            const Ref<RGEController> enemy = found->Get<RGEController>();
            if (!enemy || !enemy->is_lock) {
                // The old target has to be released before target_obj is overwritten, or it would
                // stay locked.
                ForgetTarget();
                target_obj = found;
                if (enemy) enemy->BeLock();
            }
        } else
            ForgetTarget();
        const Ref<NetPlayerController> local = NetControllerManager::Inst()->localController;
        if (local && !IsSinglePlayer() && target_obj != before) local->SyncTarget(target_obj);
    }
    Aim();
}

void RGController::Aim() {
    // The hand's own target goes before the one AutoLock found.
    const Ref<Object> aim = hand->handTarget ? hand->handTarget : target_obj;
    const Vec2 from = mount ? mount->GetSourcePosition() : Position();
    const Vec2 v = aim ? (aim->Position() - from).Normalized() : movementInput.dir;
    fixed_angle = Face(v);
    if (mount) mount->UpdateHpBarTransform();

    if (!hand->Point(fixed_angle)) hand->LockedWeaponProcess(fixed_angle);
    camera_focus->SetLocalRotation({fixed_angle});
    temp_lock_dir = fixed_angle;
}
