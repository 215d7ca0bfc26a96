// Revolvers that the special button throws.
#include <cmath>

#include "game/bullets/bullet_factory.h"
#include "game/bullets/damage_carrier.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/weapons/weapon.h"

// One throw's numbers, copied into the revolver by Init. With .4 s of flight, .2 of delay, .6 of
// shooting and .3 afterwards, it arrives at .4, orders its ring just after .6, has its shots leave
// until about .9 and vanishes at 1.5.
struct RevolverConfig {
    float throwTime = 0;       // seconds of the flight ...
    float shootTime = 0;       // ... in the first half of which its shots leave ...
    float shootDelayTime = 0;  // ... between arriving and shooting ...
    float afterShootTime = 0;  // ... and that it stays afterwards
    // A float, so that the ring divides evenly: seven bullets stand 51.43 degrees apart, not 51.
    float bulletCount = 0;
    float radius = 0;
    float positionOffset = 0;
    float angleVelocity = 0;  // degrees a second
    Vec2 initPosition, targetPosition;
    Ref<Object> sourceObject;
    Ref<RGWeapon> sourceWeapon;
    int camp = 0;
    float triggerInterval = 0;  // seconds between two hits on one foe that touches it
};

// A thrown revolver: it flies to a point, spins there, hurts whom it touches, fires all around and vanishes.
class Revolver : public DamageCarrier {
public:
    RevolverConfig revolverConfig;
    double startTime = 0;
    bool shoot = false;                                 // its ring has been ordered
    OrderedMap<Ref<RGEController>, double> triggerDic;  // when it hit each last

    void Init(RevolverConfig config);
    bool inThrowMode() const { return Age() < revolverConfig.throwTime; }
    // True from the end of the delay until the ring is ordered. Between flight and this moment
    // neither mode holds, and the revolver only spins and hurts.
    bool inShootMode() const { return !shoot && Age() > revolverConfig.throwTime + revolverConfig.shootDelayTime; }
    float shootInterval() const { return revolverConfig.shootTime / revolverConfig.bulletCount; }
    float shootAngle() const { return 360 / revolverConfig.bulletCount; }
    void EveryFrame() override;
    void TriggerStay(Ref<Collider> other) override;

private:
    float Age() const { return float(Time::Now() - startTime); }
    // Asked anew for each draw, because the gun may disappear while its revolver is still out.
    RGRandom& Stream() { return revolverConfig.sourceWeapon ? revolverConfig.sourceWeapon->rg_random : own_random; }
    Routine Fire(float angle, float delay);
    RGRandom own_random;  // once the gun is gone
};

// Has to run right after cloning: every phase is measured from startTime, and the object's end is
// fixed here as the sum of all four times.
void Revolver::Init(RevolverConfig config) {
    revolverConfig = config;
    startTime = Time::Now();
    camp = config.camp;
    own_random.SetRandomSeed(0);
    Destroy(object(), config.throwTime + config.shootDelayTime + config.shootTime + config.afterShootTime);
}

void Revolver::EveryFrame() {
    object()->SetAngle(object()->Angle() + revolverConfig.angleVelocity * Time::Delta());
    // A throw over no distance has a throwTime of 0. Then this test fails at once, and the
    // division by it is never reached.
    if (inThrowMode())
        return SetPosition(Lerp(revolverConfig.initPosition, revolverConfig.targetPosition, Age() / revolverConfig.throwTime));
    if (!inShootMode()) return;
    // Set before the shots are ordered, so that later frames do not order a second ring.
    shoot = true;
    for (int i = 0; i < revolverConfig.bulletCount; ++i)
        StartRoutine(Fire((float(i) - .5f) * shootAngle(), Stream().Range(0.f, revolverConfig.shootTime / 2)));
}

Routine Revolver::Fire(float angle, float delay) {
    co_await Seconds{delay};
    // Built after the wait, on copies: the shot starts from where the revolver is by then, and the
    // stored infos stay as they are for the other shots.
    const BulletInfo flight =
        BulletInfo(bulletInfo).SetAngle(angle).SetPosition(Position()).SetSourceObject(revolverConfig.sourceObject).SetCamp(camp);
    BulletFactory::TakeBullet(flight, DamageInfo(damageInfo).SetCamp(camp), true, Hits::TempObjects());
}

void Revolver::TriggerStay(Ref<Collider> other) {
    if (!PhysicsUtil::CollideWithEnemy(other, camp)) return;
    const Ref<RGEController> foe = other->GetInParents<RGEController>();
    // Contact is reported again and again, so each foe has its own clock. With an interval of .25,
    // a foe hit at 1.0 is spared until 1.25. Several colliders of one foe lead to the same
    // controller and share that clock. The lookup comes after contains, since a foe not yet hit
    // has no entry.
    if (!foe || (triggerDic.contains(foe) && Time::Now() - triggerDic.at(foe) < revolverConfig.triggerInterval)) return;
    triggerDic[foe] = Time::Now();
    DamageUtil::HurtDamage(foe, damageInfo, Stream(), object()->Right(), revolverConfig.sourceObject);
}

// The part of a gun that throws a spinning copy of it, which fires the gun's second kind of bullet.
class WeaponSpecialRevolver : public Behaviour, public IWeaponSpecial {
public:
    Template revolverPrefab;
    // Also the divisor that scales the flight time in RevolverThrow, so it must not be 0.
    float positionOffset = 0;  // units that it is thrown without a target
    float revolverRadius = 0;
    float throwTime = 0;  // seconds for that distance
    float shootDelayTime = 0, shootTime = 0, afterShootTime = 0;
    float shootAngleVelocity = 0;
    float triggerInterval = 0;
    int shootCount = 0;
    emBuff extraShootBuff = emBuff::None;  // the talent that adds bullets
    int extraShootCount = 0;
    float coldDown = 0;  // seconds
    int consumeFactor = 2;
    double castTime = NAN;  // of the last throw; no number while it is ready

    Ref<RGWeapon> weapon() const { return Get<RGWeapon>(); }
    bool isSpecial() override { return std::isnan(castTime); }
    // A gun that costs 3 a shot asks 6 for a throw with the factor at 2.
    int consume() const { return weapon() ? weapon()->consume * consumeFactor : 0; }
    Vec2 initPosition() const { return weapon()->controller ? weapon()->controller->Position() + Vec2{0, .5f} : Position(); }
    void EveryFrame() override;
    void WeaponSpecial(bool isDown) override;
    Vec2 GetTargetPosition() const;
    void RevolverThrow();

private:
    Ref<RGController> Hero() const { return PartOf<RGController>(weapon()->controller); }
};

void WeaponSpecialRevolver::EveryFrame() {
    // The first test must stay: a comparison with NAN is false, so a ready gun would get past the
    // second one and flush its icon every frame.
    if (isSpecial() || Time::Now() - castTime <= coldDown) return;
    castTime = NAN;
    weapon()->FlushIcon();
}

void WeaponSpecialRevolver::WeaponSpecial(bool isDown) {
    if (!isDown || !isSpecial()) return;
    if (const Ref<RGBaseController> holder = weapon()->controller) {
        // Energy equal to the price is enough. A refusal leaves castTime alone, so no cooldown
        // begins, and a gun without a holder throws for free.
        if (holder->attribute()->energy() < consume()) return weapon()->EnergyWarn();
        holder->attribute()->RestoreEnergy(-consume(), false, false);
    }
    RevolverThrow();
}

Vec2 WeaponSpecialRevolver::GetTargetPosition() const {
    const Ref<RGController> hero = Hero();
    if (!hero) return Position() + Vec2{positionOffset, 0};
    const Vec2 start = initPosition(), direction = hero->move_dir.Normalized();
    // A target is aimed at however far away it is. Without one, an offset of 6 and a radius of .5
    // give a point 5.5 units along the hero's direction.
    const Vec2 target =
        hero->target_obj ? hero->target_obj->Position() + Vec2{0, .5f} : start + direction * (positionOffset - revolverRadius);
    const Hit wall = Physics::Line(start, target, PhysicsUtil::AllObstacleMask);
    // Stops one radius short of the obstacle, so the revolver's body does not end up inside it: a
    // wall 4 units ahead with a radius of .5 gives 3.5.
    return wall ? start + direction * (wall.distance - revolverRadius) : target;
}

void WeaponSpecialRevolver::RevolverThrow() {
    const Ref<RGWeapon> gun = weapon();
    const Vec2 from = initPosition(), to = GetTargetPosition();
    const Ref<Revolver> thrown = Clone(revolverPrefab, from, {}, Hits::TempObjects())->Get<Revolver>();
    // The second entry must exist, which AT_LEAST below demands.
    const BulletInfoInspector& shot = gun->bulletsInfo.at(1);
    thrown->UpdateInfo(shot.GetBulletInfo(), gun->DecorateAdditionLevel(shot.GetDamageInfo()));
    // Keeps the speed of flight the same for every distance: with .3 seconds for 6 units, a target
    // 3 units away is reached in .15 and one 12 away in .6. The initializers must follow the order
    // of the fields in RevolverConfig.
    thrown->Init({.throwTime = throwTime * Distance(from, to) / positionOffset,
                  .shootTime = shootTime,
                  .shootDelayTime = shootDelayTime,
                  .afterShootTime = afterShootTime,
                  .bulletCount = float(shootCount + (BattleData::data().HasBuff(extraShootBuff) ? extraShootCount : 0)),
                  .radius = revolverRadius,
                  .positionOffset = positionOffset,
                  .angleVelocity = shootAngleVelocity,
                  .initPosition = from,
                  .targetPosition = to,
                  .sourceObject = gun->controller ? gun->controller->object() : Ref<Object>(),
                  .sourceWeapon = gun,
                  .camp = gun->controller ? gun->controller->camp() : 0,
                  .triggerInterval = triggerInterval});
    // Ends readiness: isSpecial() is false from here until EveryFrame finds the cooldown over.
    castTime = Time::Now();
    // On a mount the icon is not flushed now, but EveryFrame still does so when the cooldown ends.
    if (!Hero() || !Hero()->mount) gun->FlushIcon();
}

// Tells a revolver's numbers for both ways to use it.
class RevolverWeaponText : public Behaviour, public IWeaponCustomText {
public:
    std::string defaultDamage, defaultConsume, defaultCritical, defaultDeviation;

    // A range needs both the gun and its throwing part; if either is absent, the default text
    // stands. Critical and deviation need the gun alone.
    std::string damage() override { return Gun() && Throw() ? Span(Gun()->damageFinal(), Gun()->damageFinal2()) : defaultDamage; }
    std::string consume() override { return Gun() && Throw() ? Span(Gun()->consume, Throw()->consume()) : defaultConsume; }
    std::string critical() override { return Gun() ? std::to_string(Gun()->critical()) : defaultCritical; }
    std::string deviation() override { return Gun() ? std::to_string(Gun()->deviation) : defaultDeviation; }

private:
    // A cost of 3 with a factor of 2 reads "3~6", the shot first and the throw second.
    static std::string Span(int shot, int thrown) { return Format("{0}~{1}", {std::to_string(shot), std::to_string(thrown)}); }
    Ref<RGWeapon> Gun() const { return Get<RGWeapon>(); }
    Ref<WeaponSpecialRevolver> Throw() const { return Get<WeaponSpecialRevolver>(); }
};

CLASS(Revolver, DamageCarrier) {}
CLASS(WeaponSpecialRevolver, Behaviour) {
    FIELDS(revolverPrefab, positionOffset, revolverRadius, throwTime, shootDelayTime, shootTime, afterShootTime, shootAngleVelocity);
    FIELDS(triggerInterval, shootCount, extraShootBuff, extraShootCount, coldDown, consumeFactor);
    AT_LEAST(bulletsInfo, 2);
}
CLASS(RevolverWeaponText, Behaviour) { FIELDS(defaultDamage, defaultConsume, defaultCritical, defaultDeviation); }
