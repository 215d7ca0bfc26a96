// How an enemy thinks: it looks for somebody, decides, acts or waits, and begins again.
#include "game/characters/controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/run/game_scene_manager.h"
#include "game/foundation/run/prefab_pool.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"

static constexpr float sight = 20;

void RGEController::Scout() {
    if (dead) return;
    if (dizzy) {
        StartRoutine(DizzyScout());
        return;
    }
    target_obj = nullptr;
    if (rg_random.Range(0, 10) < ai_level) {
        SetMoveDirection({});
        CallLater("EndCycle", PartOfCycle());
        return;
    }
    target_obj = FindNearestTarget(sight, MaskOf(layer_body_p));
    if (!target_obj && defaultTarget()) target_obj = FindNearestTarget(5, MaskOf(layer_obstacle));
    if (target_obj || !defaultTarget())
        RunReflection();
    else
        FollowDefault();
}

Routine RGEController::DizzyScout() {
    while (!dead && dizzy) co_await NextFrame{};
    if (!dead) Scout();
}

Ref<Object> RGEController::FindNearestTarget(float radius, LayerMask layers) {
    const int count = Physics::CircleCastAll(Position(), radius, {}, 0, detect_list, layers);
    min_distance = radius + 1;
    Ref<Object> best;
    constexpr Vec2 eyes{0, .5f};
    for (int i = 0; i < count; ++i) {
        const Ref<Object> seen = detect_list[i].object();
        if (!seen) continue;
        const float distance = Distance(seen->Position(), Position());
        if (distance >= min_distance) continue;
        if (Physics::Line(seen->Position() + eyes, Position() + eyes, MaskOf(layer_wall, layer_edge))) continue;
        best = seen;
        min_distance = distance;
    }
    return best;
}

void RGEController::SetOff(Vec2 direction) {
    SetMoveDirection(direction);
    if (anim) anim->SetBool("run", true);
    CreateSmoke();
}
void RGEController::Wander() {
    const float x = rg_random.Range(-1.f, 1.f), y = rg_random.Range(-1.f, 1.f);
    SetOff(Vec2{x, y}.Normalized());
}

Vec2 RGEController::Manoeuvre(int mood, float near) const {
    const Vec2 to = target_point - Position(), way = to.Normalized();
    if (mood > 7) return {way.y, -way.x};
    if (mood > 5) return {-way.y, way.x};
    return to.Length() < near ? -way : way;
}

void RGEController::FollowDefault() {
    if (!defaultTarget()) return;
    target_point = defaultTarget()->Position();
    SetOff((target_point - Position()).Normalized());
    CallLater("EndCycle", PartOfCycle());
}

// A strike that is already on its way stays so.
void RGEController::EndCycle() {
    if (dead) return;
    CancelCalls("EndCycle");
    SetMoveDirection({});
    if (anim) anim->SetBool("run", false);
    Scout();
}

void RGEController::CreateSmoke() {
    const Template smoke = PrefabManager::GetPrefab(PrefabName::smoke);
    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    if (!smoke || !scene) return;
    const Ref<Object> puff = PrefabPool::Inst()->Take(smoke, Position());
    puff->SetParent(scene->temp_objects_parent);
    puff->SetLocalScale({move_direction().x > 0 ? 1.f : -1.f, 1});
}

void RGEController::AttackCommand(int index) {
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    if (players->playerCount == 0)
        StartAttack(index);
    else if (players->isServer)
        RGGameInfo::Inst()->SendEnemyAttack(netId, index);
}
void RGEController::InAttack(int) { shooting = true; }
void RGEController::EndAttack(int) { shooting = weapon_lock_target = false; }

void RGEController::EnemyUpdate() {
    if (!awake || dead) return;
    seach_time += Time::Delta();
    if (seach_time < .05f) return;
    FixedRotation();
    seach_time = 0;
}

Vec2 RGEController::AimAt() const { return (target_obj ? target_obj->Position() : target_point) - Position(); }

bool RGEController::Face(float x, bool turn_body) {
    if (x * float(facing) >= 0) return false;
    facing = -facing;
    if (turn_body) object()->SetLocalFlip(facing < 0);
    return true;
}

float RGEController::AngleTo(Vec2 aim) const {
    const float angle = std::abs(SignedAngle(aim, {float(facing), 0}));
    return aim.y < 0 ? -angle : angle;
}

void RGEController::FixedRotation() {
    Vec2 aim = AimAt();
    if (const Ref<RGController> hero = target_obj && target_obj->tag == "Body_P" ? target_obj->Get<RGController>() : Ref<RGController>())
        aim = hero->GetHitPosition() - Position();
    if (!shooting) Face(aim.x);
    fixed_angle = AngleTo(aim);
    if (hand_tf && weapon_lock_target) HandLockTarget();
}
void RGEController::HandLockTarget() { hand_tf->SetLocalRotation(fixed_angle); }
