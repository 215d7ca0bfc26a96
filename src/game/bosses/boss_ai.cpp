/*
 * Runs the cycle that the bosses share: a leg of walking schedules a decision, and the decision
 * draws a percentage and commands an attack. The cycle ends with that attack or, for bosses that
 * walk on, with the decision itself. Delayed steps are kept by name, which is how DropDecision
 * cancels them and LookAhead asks for them. FixedRotation keeps the aim in `fixed_angle`, relative
 * to the side the boss faces; shots mirror it into the world, and those meant to hit the target
 * add the Parallax of their muzzle.
 */
#include "game/bosses/boss_ai.h"

#include <algorithm>

#include "game/bosses/boss_presence.h"
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/flight/parabola.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/dungeon/room.h"
#include "game/effects/blasts/clouds.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/enemy_maker.h"

int AttackOf(int draw, std::initializer_list<AttackBand> bands) {
    // The first band that fits wins, so bands must ascend, and the last must reach the highest
    // draw, as the result is read without a check. With {30, 1} and {99, 2}, a draw of 30 gives
    // attack 1 and 31 gives attack 2.
    return std::ranges::find_if(bands, [=](AttackBand band) { return draw <= band.last; })->attack;
}

void Minions::Add(const Ref<RGEController>& minion) {
    if (minion && std::ranges::find(all, minion) == all.end()) all.push_back(minion);
}
// Count includes the dead until this has run.
void Minions::ForgetTheDead() {
    std::erase_if(all, [](const Ref<RGEController>& minion) { return !minion || minion->dead; });
}

void BossAI::WhenCreated() {
    RGEBossController::WhenCreated();
    if (hand_tf) hands = {hand_tf};
}

void BossAI::EveryStep() {
    if (!habits.drifts || dead) return RGEBossController::EveryStep();
    if (!awake) return;
    if (!shooting) Walk(true, false);
    FixedRotation();
}

Vec2 BossAI::ChooseLeg() {
    if (!target_obj) {
        const Vec2 way = RandomWay();
        CallLater("EndCycle", PartOfCycle());
        return way;
    }
    target_point = target_obj->Position();
    const int comfortable = rg_random.Range(5, 10), mood = rg_random.Range(0, 10);
    const float until_choice = PartOfCycle();
    CallLater("ShootReflection", until_choice);
    // Comes `notice` before the decision, or at once if that is nearer: 2 seconds give 1.5, and
    // 0.3 gives 0.
    if (habits.looks_ahead) CallLater("LookAhead", std::max(0.f, until_choice - notice));
    // Manoeuvre goes left on 6 and 7, and right on 8 and 9.
    const int seldom = mood == 9 ? 9 : mood == 8 ? 7 : 0;
    // With `strafes_seldom` just 8 and 9 still strafe, 8 to the left because it becomes 7, while 6
    // and 7 become 0.
    return Manoeuvre(habits.strafes_seldom ? seldom : mood, float(comfortable));
}

void BossAI::RunReflection() { SetOff(ChooseLeg()); }

void BossAI::ShootReflection() {
    if (!MayAttack()) return EndCycle();
    const int attack = ChooseAttack(DrawPercent());
    if (habits.rests_from_choice) can_shoot = false;
    AttackCommand(attack);
    if (habits.walks_on) EndCycle();
}

void BossAI::LookAhead() {
    // A cool-down that ends before the decision counts as rested: with .4 seconds left it does,
    // with .6 it doesn't.
    const bool rested = can_shoot || (IsCallPending("TurnCanShoot") && rested_at <= Time::Now() + notice);
    if (rested && CanAct()) Foresee(ComingDraws());
}

// Drawing from the copy leaves the real stream where it is. The forecast holds as long as nothing
// else draws from `rg_random` before the decision.
RGRandom BossAI::ComingDraws() const {
    RGRandom copy;
    copy.seed_state = rg_random.seed_state;
    copy.this_state = rg_random.this_state;
    return copy;
}

void BossAI::Foretell(const std::string& pose, float seconds) { Get<BossPresence>()->Foretell(pose, seconds); }

void BossAI::DropDecision() {
    CancelCalls("ShootReflection");
    CancelCalls("EndCycle");
    StopRoutine("DizzyScout");
}

int BossAI::Crowd() const { return object()->Parent() ? object()->Parent()->ChildCount() : 1; }

void BossAI::FixedRotation() {
    const bool at_hero = habits.aims_at_hit_point && target_obj;
    const Ref<RGController> hero = at_hero ? target_obj->Get<RGController>() : Ref<RGController>();
    const Vec2 aim = hero ? hero->GetHitPosition() - Position() : AimAt();
    const bool held_right = habits.turns_left_if_locked && !weapon_lock_target && aim.x < 0;
    if ((!shooting || habits.turns_while_shooting) && !held_right) Face(aim.x);
    fixed_angle = AngleTo(aim);
    if (weapon_lock_target) HandLockTarget();
}

void BossAI::HandLockTarget() {
    for (const Ref<Object>& each : hands) each->SetLocalRotation(fixed_angle);
}
void BossAI::StraightenHands() {
    for (const Ref<Object>& each : hands) each->SetLocalRotation({});
}
void BossAI::ReleaseHands() {
    weapon_lock_target = false;
    StraightenHands();
}
void BossAI::TrunWeaponLock() {
    ReleaseHands();
    can_shoot = true;
}

float BossAI::AimFrom(const Ref<Object>& part) const {
    return target_obj ? Mirrored(AngleTo(target_obj->Position() - part->Position()), facing) : Aim();
}

float BossAI::Parallax(Vec2 muzzle) const {
    const Ref<BoxCollider> body = PartOf<BoxCollider>(target_obj);
    if (!body) return 0;
    const Vec2 way = AimAt().Normalized(), across = Rotated(way, 90), to_body = target_obj->ToWorld(body->offset) - muzzle;
    const float half_width = (std::abs(across.x) * body->size.x + std::abs(across.y) * body->size.y) / 2;
    // `off` is how far the body's centre lies beside the line of flight, and `miss` is what
    // remains beyond its half width. For a level aim at a box 2 tall, centred 1.5 below the line,
    // `off` is -1.5, `half_width` 1 and `miss` -0.5; 6 ahead, that is a turn of about -4.8
    // degrees. At 1 ahead the distance counts as 3, which gives -9.5 instead of -26.6.
    const float off = Dot(to_body, across), miss = off - std::clamp(off, -half_width, half_width);
    constexpr float nearest = 3;  // a target right under the muzzle doesn't turn a whole volley to the floor
    return Vec2{std::max(Dot(to_body, way), nearest), miss}.Angle();
}

Volley BossAI::Sighted(Vec2 from, Volley volley) const {
    volley.angle += Parallax(from);
    return volley;
}

void BossAI::ShootAgainLater() {
    CallLater("TurnCanShoot", shoot_cd);
    // Kept for LookAhead, which has to know when the pending TurnCanShoot comes due.
    rested_at = Time::Now() + shoot_cd;
}

void BossAI::FinishAttack() {
    can_shoot = true;
    EndCycle();
}

// Heads for `target_point`, which ChooseLeg notes, not for where the target is now.
void BossAI::Lunge() { rigibody->SetVelocity((target_point - Position()).Normalized() * 10); }

void BossAI::BeginCharge(float speed) {
    Halt();
    // Slowing counts but haste doesn't: a `speed_rate` of -0.3 gives 0.7 of the speed, and 0.5
    // gives all of it and no more.
    GetForce((target_point - Position()).Normalized(), speed * std::min(1.f, 1 + role_attribute->speed_rate));
    friction = 1;
}
void BossAI::EndCharge() {
    anim->SetBool("atk_3", false);
    friction = 0;
    Stand();
    EndCycle();
}

void BossAI::StunInPlace(float duration) {
    if (dead) return;
    dizzy = true;
    anim->SetBool("run", false);
    Stand();
    inertial_vel = 0;
    Halt();
    CallLater("EndDizzy", duration);
}

void BossAI::PlayClip(int index) { PlaySound(boss_clip.at(std::size_t(index))); }

void BossAI::Lob(const Template& kind, Vec2 from, Volley volley) {
    // Without a target no landing place is set, and the fan goes out as it is.
    if (target_obj) volley.prepare = [this](Ref<RGBullet> shot) { shot->Get<BulletParabola>()->SetTargetPosition(target_obj->Position()); };
    Fan(kind, from, volley);
}

void BossAI::SprayShot(const Template& kind, Vec2 from) {
    const float off = float(rg_random.Range(-60, 60));
    Shot(kind, from, {.angle = Mirrored(fixed_angle + off, facing), .damage = 3, .speed = angry ? 12.f : 8.f});
}

void BossAI::WakeCluster(const Ref<Object>& cluster, const Volley& volley) {
    if (!cluster) return;
    for (const Ref<RGBullet>& shot : cluster->GetAllInChildren<RGBullet>()) {
        // The attributes come before the waking, so that no shot sets off with old ones.
        shot->UpdateAttribute(object(), volley.damage, volley.speed, volley.through, volley.repel);
        shot->SetAwakeTrue();
    }
}

Ref<Object> BossAI::StrikeAt(const Template& kind, Vec2 place, const Strike& strike) {
    return BulletFactory::TakeBullet(BulletInfo().SetUp(kind, object(), 0, place, strike.angle, camp()),
                                     DamageInfo().SetUp(kind, strike.damage, 0, strike.repel, camp()));
}

Vec2 BossAI::Near(Vec2 place, float reach) {
    // The corners of the square lie farther off than `reach`: 2 allows up to about 2.8.
    const float x = rg_random.Range(-reach, reach), y = rg_random.Range(-reach, reach);
    return place + Vec2{x, y};
}

Ref<Object> BossAI::StartBeam(const Template& kind, const Ref<Object>& muzzle, int damage) {
    const Ref<Object> beam = Clone(kind, muzzle);
    beam->SetLocalPosition({});
    // Parallax is a turn in the world, but this rotation is local to a muzzle that is mirrored
    // when `facing` is -1, so the sign has to change with it.
    beam->SetLocalRotation(float(facing) * Parallax(muzzle->Position()));
    beam->SetLocalScale(1);
    beam->Get<RGELaser>()->UpdateAttribute(object(), damage, .05f, 3);
    return beam;
}

void BossAI::EndBeams(const Ref<Object>& muzzle) {
    // Goes backwards because SetParent takes a beam out of the muzzle's children and moves later
    // ones down; going up would skip the next one.
    for (int i = muzzle->ChildCount() - 1; i >= 0; --i)
        if (const Ref<RGELaser> beam = muzzle->Child(i)->Get<RGELaser>()) {
            beam->EndLaser();
            beam->object()->SetParent(Hits::TempObjects());
        }
}

Ref<Object> BossAI::Leave(const Template& kind, Vec2 place) { return Hits::Leave(kind, place, object()); }

void BossAI::LeaveGas(const Template& kind, Vec2 place) { Leave(kind, place)->Get<BulletGas>()->hit_enemy = false; }

Vec2 BossAI::FloorCell() {
    const Ref<RGRoomX> room = the_maker ? the_maker->the_room : Ref<RGRoomX>();
    if (!room || room->floor_list.empty()) return Position();
    const Vec2 cell = RandomUtil::GetRandomObject(room->floor_list, rg_random);
    return object()->Parent()->ToWorld(room->CellPosition(cell));
}

Ref<Object> BossAI::Mark(const Template& payload, Vec2 place, const Ref<Object>& parent) {
    const Ref<Object> mark = Clone(PrefabManager::GetPrefab(PrefabName::target), place, {}, parent);
    mark->Get<TargetEffect>()->SetTarget(payload, object());
    return mark;
}
// The mark hangs below the boss's own parent, so Crowd counts it while it lasts.
Ref<Object> BossAI::MarkFloorCell(const Template& payload) { return Mark(payload, FloorCell(), object()->Parent()); }

CLASS(BossAI, RGEBossController) {
    PATHS("img/body", "shadow_lock", "collider");
    METHODS(LookAhead, TrunWeaponLock);
    CLIP_EVENTS("EndAttack");
}
