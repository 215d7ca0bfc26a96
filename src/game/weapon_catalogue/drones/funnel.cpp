/*
 * Flies a drone that holds a weapon the way a controller does. StartRunning takes it off its dock
 * and scouts; from then on EveryStep turns it, picks one kind of movement, and on arrival lets
 * GetToTarget attack and plan the next search. The flags awake, find_parent and this_turn,
 * together with home and target, decide which branch runs. One subclass flies straight at its
 * target, the other follows a Bezier curve first.
 */
#include "game/weapon_catalogue/drones/funnel.h"

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/run/game_util.h"

// The parent at this moment becomes the dock, so the clone must already hang below it. The
// container is found before SetWeapon, which puts the weapon into it.
void Funnel::WhenCreated() {
    awake = false;
    rigibody = Get<Body>();
    parent_point = object()->Parent();
    weaponContainer = Find("weapon_container");
    SetAttribute(Get<RoleAttribute>());
    SetWeapon(GetInChildren<RGWeapon>(true));
}

void Funnel::SetSourceObject(Ref<Object> owner) {
    sourceObject = owner;
    const Ref<RGController> hero = PartOf<RGController>(owner);
    c13_ctrl = hero && hero->GetHeroType() == emHero::Robot ? hero : Ref<RGController>();
}

void Funnel::SetWeapon(Ref<RGWeapon> carried) {
    weapon = carried;
    if (!weapon) return;
    weapon->SetController(Ref<RGBaseController>(this));
    weapon->object()->SetParent(weaponContainer, false);
    weapon->object()->SetLocalPosition({});
}

void Funnel::StartRunning(bool showEffect) {
    if (awake || LostDock()) return;
    LeaveDock(showEffect);
    // Set before Scout, which does nothing for a drone that isn't awake.
    awake = true;
    Scout();
}

void Funnel::StopRunning() {
    if (!awake) return;
    EnterDock();
    awake = false;
}

void Funnel::BackHome(Ref<Object> place, std::function<void()> onBackHome) {
    home = place;
    StartRoutine(Recalled(std::move(onBackHome)));
}

// Waits frame by frame until EveryStep has brought it within half a unit. If the home vanishes on
// the way, the callback isn't run and the drone isn't destroyed here; it goes back to fighting.
Routine Funnel::Recalled(std::function<void()> onBackHome) {
    do co_await NextFrame();
    while (home && Distance(Position(), home->Position()) >= .5f);
    if (!home) co_return;
    if (onBackHome) onBackHome();
    home = {};
    Destroy(object());
}

void Funnel::EveryStep() {
    if (!awake) return;
    // This comes before DistanceLeft, because without a target LookDirection moves target_point to
    // where the dock is now.
    TurnTo(home ? DirectionTo(home->Position()) : LookDirection());
    const float left = DistanceLeft();
    // Being called home outranks a push, and a push outranks the drone's own flight. With a step
    // of 0.02 seconds, speed 40 covers 0.8 units; at 0.6 from home the cap gives 0.6 / 0.02 = 30,
    // which just reaches it.
    if (home) {
        // A fast one would leap over its home for ever.
        FlyTo(home->Position(), std::min(speed, Distance(Position(), home->Position()) / Time::step));
    } else if (inertial_vel > 1) {
        rigibody->SetVelocity(force_direction.Normalized() * inertial_vel);
        inertial_vel *= friction;
    } else if (find_parent)
        Return();
    else if (left > 2)
        Approach();
    else if (WalledOff())
        FlyTo(target_point, speed);
    else if (left < .5f || target) {
        // Within 2 units of its point, with no wall in the way, is near enough for a drone with a
        // target. The exchange allows one attack per turn, until EnableAttack gives the next.
        Halt();
        if (std::exchange(this_turn, false)) GetToTarget();
    }
}

// Close to the dock the velocity is averaged with the way that is left: 10 with 0.4 to go becomes
// 5.2, so it slows down over the dock. Meanwhile it looks for enemies every quarter second.
void Funnel::Return() {
    if (DistanceLeft() > .5f)
        FlyTo(target_point, speed);
    else
        rigibody->SetVelocity((rigibody->Velocity() + target_point - Position()) / 2);
    if (SearchIsDue(Time::step, .25f)) Scout();
}

// The left side is reached by mirroring, so the tilt stays between -90 and 90 degrees: (-0.6, 0.8)
// gives facing -1 and about 53. An x of 0 keeps the old facing.
void Funnel::TurnTo(Vec2 direction) {
    if (direction.x != 0) SetFacing(direction.x > 0 ? 1 : -1);
    fixed_angle = Atan2(direction.y, std::abs(direction.x));
    const bool level = c13_ctrl && StaysLevel(c13_ctrl->GetSkinIndex());
    weaponContainer->SetLocalRotation({level ? 0 : fixed_angle, facing() < 0});
    // What hangs level fires from the side that faces its foe, or its shots would pass beside him.
    if (const Ref<Object> muzzle = level && weapon ? weapon->gun_point : nullptr)
        muzzle->SetLocalPosition(Direction(fixed_angle) * muzzle->LocalPosition().Length());
}

// A delayed call may come after the drone has docked, and must not give it a new heading there.
void Funnel::Scout() {
    if (!awake) return;
    FindTarget();
    ChooseHeading([&] { return DrawOffset(); });
}

// Both calls are planned even without a target, or a drone that stopped at nothing would not
// search again.
void Funnel::GetToTarget() {
    if (target) Attack();
    CallLater("EnableAttack", atk_cd);
    CallLater("Scout", scout_time);
}

void Funnel::Attack() {
    if (!weapon) return;
    if (weapon->IsHold())
        weapon->SetAutoAttack(1, focusTime, "funnel");
    else
        weapon->SetPetAttackTrigger(true);
}

// Whole units, x first.
static Vec2 DrawWithin(int reach) {
    const int x = Random::Range(-reach, reach);
    return {float(x), float(Random::Range(-reach, reach))};
}

Vec2 FunnelWeaponContainer::DrawOffset() { return DrawWithin(2); }

void FunnelWeaponContainer::ChangeAtk(float value, emChangeValueType changeType) {
    if (weapon) weapon->ChangeAtk(value, changeType);
}

Vec2 FunnelWeaponCurveContainer::DrawOffset() { return DrawWithin(1); }

void FunnelWeaponCurveContainer::BackHome(Ref<Object> place, std::function<void()> onBackHome) {
    // The way home is flown at speed, so the slower value for close range is replaced first.
    speed = flySpeed;
    Funnel::BackHome(place, std::move(onBackHome));
}

void FunnelWeaponCurveContainer::FindTarget() {
    Search(DroneTaste::farthest);
    // Each search drops the old path. Without a target it stays empty, and Approach then flies
    // straight.
    targetWay.clear();
    wayIndex = 0;
    if (target) GetTargetBezier(Position(), target->Position());
}

Vec2 FunnelWeaponCurveContainer::CalculateCubicBezierPoint2(float t, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3) {
    return GameUtil::CalculateCubicBezierPoint2(t, p0, p1, p2, p3);
}

// From (0, 0) to (8, 0) the handles lie near x = 2 and x = 6, each pushed at least 10 units up or
// down. The sides are drawn separately, so the curve may bulge one way or wind like an S.
void FunnelWeaponCurveContainer::GetTargetBezier(Vec2 from, Vec2 to) {
    const Vec2 way = to - from, across = Vec2{way.y, -way.x}.Normalized();
    Vec2 first = from + way * (.25f + Random::Range(-.05f, .05f));
    Vec2 second = from + way * (.75f + Random::Range(-.05f, .05f));
    for (Vec2* handle : {&first, &second}) {
        const int side = Random::Range(0, 2) == 1 ? -1 : 1;
        *handle += across * float(side * Random::Range(10, 30));
    }
    // With 20 points t runs from 0 to 0.95, so the path ends short of the target.
    for (int i = 0; i < maxPointCount; ++i)
        targetWay.push_back(CalculateCubicBezierPoint2(float(i) / float(maxPointCount), from, first, second, to));
}

// Points within half a unit are skipped, and the drone faces along the curve instead of at its
// target. Once the last point is the current one, the next step goes straight to target_point at
// the normal speed.
void FunnelWeaponCurveContainer::Approach() {
    const int last = int(targetWay.size()) - 1;
    if (wayIndex >= last) return Funnel::Approach();
    while (wayIndex < last && Distance(Position(), targetWay[wayIndex]) <= .5f) ++wayIndex;
    FlyTo(targetWay[wayIndex], flySpeed);
    TurnTo(DirectionTo(targetWay[wayIndex]));
}

CLASS(Funnel, RGBaseController) {
    FIELDS(speed, scout_time, effect, atk_cd, focusTime);
    // GetToTarget calls these two by name.
    METHODS(Scout, EnableAttack);
    PATHS("weapon_container");
}
CLASS(FunnelWeaponContainer, Funnel) {}
CLASS(FunnelWeaponCurveContainer, Funnel) { FIELDS(flySpeed, maxPointCount); }
