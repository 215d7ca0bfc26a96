// What fires beams without being a weapon.
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/bullet_trigger.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/laser.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/random_behaviour.h"

namespace {

enum class emBoostType { ReflectCount, LaserCount, Damage, Scale };

// What a talent adds to a burst of beams.
struct BuffBoost {
    emBoostType boostType = emBoostType::ReflectCount;
    emBuff buffType = emBuff::None;
    // The three whole-number boosts round it down, so 1.9 adds one beam, while Scale takes all of
    // it.
    float value = 0;
};

}  // namespace

// Makes a star of beams flash up wherever its bullet hits an enemy.
class LaserEffector : public RGBulletEffectTrigger {
public:
    static constexpr float attackTime = .2f;  // seconds for the whole star
    static constexpr float positionOffset = .5f;

    int multiCount = 0;
    BulletInfoInspector laserBullet;
    std::vector<BuffBoost> buffBoosts;
    int reflectCount = 0;
    float scale = 1;

    // The boosts are added onto the fields themselves, so BoostByBuff must run once for each
    // effector; a second run would add them again.
    void WhenStarted() override {
        RGBulletEffectTrigger::WhenStarted();
        BoostByBuff();
    }
    void TriggerWith(Ref<Collider> other, bool, bool) override {
        // The check for a positive count also protects CreateLaser, which divides by it.
        if (other->Tag() == "Body_E" && multiCount > 0) StartRoutine(CreateLaser(multiCount));
    }
    void BoostByBuff();
    Vec2 bulletPosition();  // a little towards whoever shot

private:
    Routine CreateLaser(int count);
};

void LaserEffector::BoostByBuff() {
    for (const BuffBoost& boost : buffBoosts) {
        if (!BattleData::data().HasBuff(boost.buffType)) continue;
        const int whole = int(std::floor(boost.value));
        switch (boost.boostType) {
            case emBoostType::ReflectCount: reflectCount += whole; break;
            case emBoostType::LaserCount: multiCount += whole; break;
            // This raises the damage of the bullet itself. CreateLaser reads it from there, so the
            // beams gain as much.
            case emBoostType::Damage: bulletTrigger()->damage += whole; break;
            case emBoostType::Scale: scale += boost.value; break;
        }
    }
}

Vec2 LaserEffector::bulletPosition() {
    const Ref<Object> source = GetBulletSourceObject();
    return source ? Position() + (source->Position() - Position()).Normalized() * positionOffset : Position();
}

Routine LaserEffector::CreateLaser(int count) {
    // An even star is turned by half a step: 4 beams point to 45, 135, 225 and 315 degrees, 3
    // beams to 0, 120 and 240. The step is a whole number, so with 7 beams it is 51 and the last
    // gap is 54 degrees wide.
    const int step = 360 / count, first = count % 2 == 0 ? step / 2 : 0;
    const DamageInfo hit = laserBullet.GetDamageInfo().SetDamage(bulletTrigger()->damage).SetCamp(bullet()->camp);
    for (int i = 0; i < count; ++i) {
        BulletInfo beam = laserBullet.GetBulletInfo();
        beam.directionAngle = float(first + i * step);
        beam.createPosition = Position();
        beam.sourceObject = GetBulletSourceObject();
        // The effector's own count and scale replace those of the inspector's record, since these
        // are the ones that the talents have raised.
        beam.reflectCount = reflectCount;
        beam.size = scale;
        BulletFactory::TakeBullet(beam, hit)->Get<IPrefabPoolObject>()->OnTaken();
        // The pauses share out attackTime: with 4 beams, one appears every .05 seconds.
        co_await Seconds{attackTime / float(count)};
    }
}

// Answers whoever keeps hitting its owner from close by with beams that sweep over him.
class HitTriggerLaser : public SerializedRandomBahaviour {
public:
    float laserTimeMin = 0, laserTimeMax = 0;    // seconds of a sweep
    float laserAngleMin = 0, laserAngleMax = 0;  // degrees that it covers
    BulletInfoInspector laserBullet;
    Vec2 laserPositionOffset;
    float characterHeight = .5f;  // it aims so far above the feet
    int laserCount = 0;
    float maxLaserDelayTime = 0;  // seconds between two of them, at most
    int laserTriggerCount = 10;   // hits that it puts up with
    // Sweeps under way. One that still waits for its delay isn't counted yet.
    int _currentLaserCount = 0;
    int triggerCount = 0;

    void WhenStarted() override {
        Get<DamageTriggerHitChecker>()->OnSourceAttackHit.Add(this, &HitTriggerLaser::LaserRelease);
        SetUpRGRandom();
    }
    void WhenDisabled() override;
    void LaserRelease(Ref<Object> targetObject);
    bool IsReleasing() const { return _currentLaserCount > 0; }

private:
    Routine Sweep(Ref<Object> targetTransform, int laserIndex);
};

void HitTriggerLaser::LaserRelease(Ref<Object> targetObject) {
    // Hits during a sweep don't count, because the first test ends the condition before the
    // counter is raised. With a trigger count of 10, the tenth counted hit sets off the beams.
    if (IsReleasing() || ++triggerCount < laserTriggerCount) return;
    triggerCount = 0;
    for (int i = 0; i < laserCount; ++i) StartRoutine(Sweep(targetObject, i));
}

// Its sweeps have ended with it, and nobody else would put out their beams.
void HitTriggerLaser::WhenDisabled() {
    // The sweeps were cut off before they could count themselves down. Left as it was, the number
    // would make IsReleasing true for good, and no hit would be answered again.
    _currentLaserCount = 0;
    for (const Ref<RGLaser>& laser : object()->GetAllInChildren<RGLaser>(true)) Destroy(laser->object());
}

Routine HitTriggerLaser::Sweep(Ref<Object> targetTransform, int laserIndex) {
    // The wait grows with the index. With a maximum of .5 the first beam has no delay, and the
    // third waits up to 1 second.
    co_await Seconds{rg_random.Range(0.f, maxLaserDelayTime) * float(laserIndex)};
    // The target may have gone during the wait. Leaving before the count is raised means that
    // there is nothing to take back.
    if (!targetTransform) co_return;
    ++_currentLaserCount;
    const double began = Time::Now();
    const Vec2 origin = Position() + laserPositionOffset;
    // The aim is taken once. The beam sweeps across the place where the target stood and doesn't
    // follow him.
    const float aim = (targetTransform->Position() + Vec2{0, characterHeight} - origin).Angle();
    // Gives -1 or 1, the side from which the sweep begins.
    const int side = rg_random.Range(0, 2) * 2 - 1;
    // Half of the arc, with its sign: 60 degrees run from 30 on one side of the aim to 30 on the
    // other.
    const float half = rg_random.Range(laserAngleMin, laserAngleMax) * float(side) / 2;
    const float time = rg_random.Range(laserTimeMin, laserTimeMax);

    const BulletInfo beam = laserBullet.GetBulletInfo().SetSourceObject(object()).SetAngle(aim + half).SetPosition(origin);
    // The beam becomes a child of this object, which is how WhenDisabled finds it.
    const Ref<RGLaser> laser = BulletFactory::CreateBullet(beam, laserBullet.GetDamageInfo(), true, object())->Get<RGLaser>();
    while (laser && Time::Now() - began < time) {
        // Turns are blended as the directions of their halves.
        const Vec2 blend = Lerp(Direction(half / 2), Direction(-half / 2), float(Time::Now() - began) / time);
        laser->object()->SetAngle(aim + 2 * blend.Angle());
        co_await NextFrame{};
    }
    if (laser) laser->EndLaser();
    // This also runs when the beam has vanished early; otherwise the owner would seem to be
    // releasing for ever.
    --_currentLaserCount;
}

ENUM(emBoostType) { VALUES(ReflectCount, LaserCount, Damage, Scale); }
RECORD(BuffBoost) { FIELDS(boostType, buffType, value); }
CLASS(LaserEffector, RGBulletEffectTrigger) { FIELDS(multiCount, laserBullet, buffBoosts, reflectCount, scale); }
CLASS(HitTriggerLaser, RandomBehaviour) {
    FIELDS(laserTimeMin, laserTimeMax, laserAngleMin, laserAngleMax, laserBullet, laserPositionOffset, characterHeight, laserCount,
           maxLaserDelayTime, laserTriggerCount);
}
