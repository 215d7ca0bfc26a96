// How an enemy thinks: it looks for somebody, decides, acts or waits, and begins again.
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/enemies/enemy_weapon.h"
#include "game/foundation/util/sight.h"
#include "game/multiplayer/game_info.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_scene_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

static constexpr float sight = 20;

// On false the caller has to stop. A living enemy gets its next Scout from DizzyScout, while for a
// dead one the cycle ends here.
bool RGEController::MayScout() {
    if (CanAct()) return true;
    if (!dead) StartRoutine(DizzyScout());
    return false;
}

void RGEController::Scout() {
    if (!MayScout()) return;
    target_obj = nullptr;
    // With an ai_level of 3 the draws 0, 1 and 2 idle. The target is cleared before, so while
    // idling it aims at target_point.
    if (rg_random.Range(0, 10) < ai_level) {
        SetMoveDirection({});
        CallLater("EndCycle", PartOfCycle());
        return;
    }
    target_obj = FindNearestTarget(sight, MaskOf(layer_body_p));
    // With a default target, obstacles within 5 units count as targets too, but only when no hero
    // is seen.
    if (!target_obj && defaultTarget()) target_obj = FindNearestTarget(5, MaskOf(layer_obstacle));
    // RunReflection also runs without a target if there is no default one, so a kind has to cope
    // with an empty target_obj, as Chase does by wandering.
    if (target_obj || !defaultTarget())
        RunReflection();
    else
        FollowDefault();
}

Routine RGEController::DizzyScout() {
    while (!dead && !CanAct()) co_await NextFrame{};
    if (!dead) Scout();
}

// The nearest of what lies on `layers` within `radius` and nearer than `min_distance`, unless `hiding` is in between.
Ref<Object> RGEController::NearestSeen(float radius, LayerMask layers, LayerMask hiding) {
    const Vec2 here = Position();
    // The array has eight places, so no more than eight finds are compared. The caller has to set
    // min_distance beforehand, since the loop only lowers it.
    const int count = Physics::CircleCastAll(here, radius, {}, 0, detect_list, layers);
    Ref<Object> best;
    for (int i = 0; i < count; ++i) {
        const Ref<Object> seen = detect_list[i].object();
        if (!seen) continue;
        const float distance = Distance(seen->Position(), here);
        // Stands before the sight test, so that only something nearer than the best so far needs a
        // line of sight.
        if (distance >= min_distance) continue;
        if (!InSight(seen->Position(), here, hiding)) continue;
        best = seen;
        min_distance = distance;
    }
    return best;
}

Ref<Object> RGEController::FindNearestTarget(float radius, LayerMask layers) {
    // A circle can touch somebody whose middle lies outside it. With a radius of 20 a middle at
    // 20.6 still counts, one at 21 doesn't.
    min_distance = radius + 1;
    return NearestSeen(radius, layers, hides_heroes);
}

void RGEController::FindNearestHero(float radius, LayerMask hiding) {
    min_distance = 100;
    target_obj = NearestSeen(radius, MaskOf(layer_body_p), hiding);
}

void RGEController::Chase(const ChaseRule& rule) {
    if (!target_obj) {
        Wander();
        // Even a blind attack follows the wandering draws, so the order of draws stays fixed for
        // this path.
        if (rule.attacks_blindly)
            DecideAttack(rule);
        else
            CallLater("EndCycle", rule.without_target == ChaseRule::drawn ? PartOfCycle() : scout_rate);
        return;
    }
    // Drawn before the way is chosen and handed on. Drawing it later would change the order of the
    // stream and so the enemy's behaviour.
    const float drawn_first = rule.before_attack == ChaseRule::drawn_first ? PartOfCycle() : 0;
    SetOff(ChooseWay(rule));
    DecideAttack(rule, drawn_first);
}

void RGEController::Charge() {
    // With no attack tenths DecideAttack draws nothing for the attack, and EndCycle follows after
    // a drawn part of the cycle.
    Chase({.path = ChaseRule::closes_in,
           .presses_on = true,
           .attack_tenths = 0,
           .without_attack = ChaseRule::drawn,
           .without_target = ChaseRule::whole_cycle});
}

// Needs a target. A straight path returns before the mood is drawn and so takes nothing from the
// stream.
Vec2 RGEController::ChooseWay(const ChaseRule& rule) {
    target_point = target_obj->Position();
    const Vec2 way = (target_point - Position()).Normalized();
    if (rule.path == ChaseRule::straight) return way;
    const int mood = rg_random.Range(0, 10);
    const bool presses_on = rule.presses_on && defaultTarget();
    // The mood is also the distance to keep: a 3 keeps 8 units away, or just 3 when it presses on
    // towards a default target.
    if (rule.path == ChaseRule::circles) return Manoeuvre(mood, float(presses_on ? mood : mood + 5));
    // Moods 0 and 1 step aside at a right angle, to opposite sides; the other eight go straight at
    // the target.
    if (mood > 1 || presses_on) return way;
    return mood == 0 ? Vec2{way.y, -way.x} : Vec2{-way.y, way.x};
}

void RGEController::DecideAttack(const ChaseRule& rule, float drawn_first) {
    // The draw stands before can_shoot, so it is taken even while the attack cools down, and the
    // stream doesn't depend on the cooldown. Zero tenths skip it.
    const bool attacks = rule.attack_tenths > 0 && rg_random.Range(0, 10) < rule.attack_tenths && can_shoot;
    // Starts the clip ahead of the strike, so a rule that winds up needs an Animator.
    if (attacks && rule.winds_up) SetTapAtk();
    const char* next = attacks ? "ShootReflection" : "EndCycle";
    // One set of timings serves both outcomes: before_attack delays the strike, without_attack the
    // end of the cycle.
    switch (attacks ? rule.before_attack : rule.without_attack) {
        case ChaseRule::at_once:
            if (attacks)
                ShootReflection();
            else
                EndCycle();
            break;
        case ChaseRule::half_cycle: CallLater(next, scout_rate * .5f); break;
        case ChaseRule::whole_cycle: CallLater(next, scout_rate); break;
        case ChaseRule::drawn: CallLater(next, PartOfCycle()); break;
        // Uses the time that Chase drew earlier. A blind attack hands none over, so it waits 0
        // seconds.
        case ChaseRule::drawn_first: CallLater(next, drawn_first); break;
    }
}

void RGEController::SetOff(Vec2 direction) {
    // Set first, because CreateSmoke flips the puff by this direction.
    SetMoveDirection(direction);
    if (anim) anim->SetBool("run", true);
    CreateSmoke();
}
Vec2 RGEController::RandomWay() {
    // Two declarations in a row fix the order of the draws: x, then y.
    const float x = rg_random.Range(-1.f, 1.f), y = rg_random.Range(-1.f, 1.f);
    return Vec2{x, y}.Normalized();
}

Vec2 RGEController::Manoeuvre(int mood, float near) const {
    const Vec2 to = target_point - Position(), way = to.Normalized();
    // For a target to the right, moods 8 and 9 go down, 6 and 7 go up. Lower moods walk at it, or
    // back off when it is nearer than `near`: at a distance of 5 with 8 to keep, it retreats.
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
    // An attack may end the cycle before the delayed call comes. Without this the old call would
    // start a second cycle beside the new one.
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
    // Among several players nothing starts here: the host sends the command and SyncAttack starts
    // the attack. A client's call does nothing.
    if (GameUtil::IsSingleGame())
        StartAttack(index);
    else if (NetControllerManager::Inst()->isServer)
        RGGameInfo::Inst()->SendEnemyAttack(netId, index);
}
void RGEController::InAttack(int) { shooting = true; }
// Also lets go of the aim: the hand keeps its angle until weapon_lock_target is set again.
void RGEController::EndAttack(int) { shooting = weapon_lock_target = false; }

// DecideAttack only reads can_shoot, so an attack has to call this itself.
void RGEController::StartCooldown() {
    can_shoot = false;
    CallLater("TurnCanShoot", shoot_cd);
}

void RGEController::PlaySound(const Sound& sound) {
    if (sound) RGMusicManager::GetInstance()->PlayEffect(sound);
}

Ref<Object> RGEController::LeaveBehind(const Template& kind, const Ref<Object>& parent) {
    if (!kind) return {};
    const Ref<Object> left = Clone(kind, Position(), {}, parent);
    Hits::Credit(left, object());
    return left;
}

void RGEController::EnemyUpdate() {
    if (!awake || dead) return;
    seach_time += Time::Delta();
    if (seach_time < .05f) return;
    FixedRotation();
    // What exceeds .05 is dropped: with frames of .02 seconds it turns on every third one.
    seach_time = 0;
}

Vec2 RGEController::AimAt() const { return (target_obj ? target_obj->Position() : target_point) - Position(); }

bool RGEController::Face(float x, bool turn_body) {
    // An aim straight up or down gives 0 and keeps the side, so the body doesn't flicker.
    if (x * float(facing) >= 0) return false;
    facing = -facing;
    if (turn_body) object()->SetLocalFlip(facing < 0);
    return true;
}

float RGEController::AngleTo(Vec2 aim) const {
    // Measured from the side it faces, so both sides mirror each other: facing left, an aim of
    // (-1, 1) gives 45 and (-1, -1) gives -45.
    const float angle = std::abs(SignedAngle(aim, {float(facing), 0}));
    return aim.y < 0 ? -angle : angle;
}

void RGEController::TurnAndAim(Vec2 aim, bool may_turn) {
    // Face runs only if it may turn, and the weapon follows only if it did. The angle comes after
    // this, because it depends on `facing`.
    if (may_turn && Face(aim.x) && hand && hand->weapon) hand->SetWeaponFacing(facing);
    fixed_angle = AngleTo(aim);
    if (hand_tf && weapon_lock_target) HandLockTarget();
}

void RGEController::FixedRotation() {
    Vec2 aim = AimAt();
    if (const Ref<RGController> hero = target_obj && target_obj->tag == "Body_P" ? target_obj->Get<RGController>() : Ref<RGController>())
        aim = hero->GetHitPosition() - Position();
    // While an attack runs the body keeps its side but the angle still follows, so it can exceed
    // 90 degrees when the target gets behind it.
    if (!shooting) Face(aim.x);
    fixed_angle = AngleTo(aim);
    if (hand_tf && weapon_lock_target) HandLockTarget();
}
void RGEController::HandLockTarget() { hand_tf->SetLocalRotation(fixed_angle); }
