/*
 * Lays out a whole beam in one go. UpdateInfo stores the records and hands the damage to the
 * trigger on the picture; OnTaken then looks for the wall, sends a reflection on from it if
 * bounces are left, and sizes the picture. From there the trigger works alone and strikes whoever
 * enters it. UpdateInfo must run before OnTaken, which relies on the source and the bounce count.
 * Each beam, reflected or not, plans its own return to the pool.
 */
#include "game/effects/beams/short_laser.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/bullets/triggers/growing_zone.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/wall_ray.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/sight.h"

void RGShortLaser::WhenCreated() {
    bullet = Find("img/bullet");
    end = Find("end");
    rigid2d = Get<Body>();
}

void RGShortLaser::UpdateInfo(BulletInfo beam, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(beam), hit);
    source_objcet = bulletInfo.sourceObject;
    reflectCount = bulletInfo.reflectCount;
    // A pooled beam may have been a reflection before, so both marks are cleared. BounceOff sets
    // them again afterwards.
    isReflect = false;
    lastHitCollider = nullptr;
    const Ref<RGShortLaserTrigger> trigger = bullet->Get<RGShortLaserTrigger>();
    trigger->SetInfo(damageInfo, camp);
    trigger->rigid2d = rigid2d;
}

LayerMask RGShortLaser::Walls() const { return IsEnemyBullet() ? stops_foes_beams : stops_shots; }

void RGShortLaser::OnTaken() {
    constexpr float sought = 50, in_the_open = 30;  // units
    DestroySelf(1);
    // What a hero's drone or a burst sends out begins there, and not at his hand.
    const bool fired = bulletInfo.sourceWeapon || IsEnemyBullet();
    if (fired && !isReflect) SetPosition(LeaveMuzzle(Position(), object()->Right(), source_objcet));
    const Hit wall = CastBeam(Position(), object()->Right(), sought, Walls(), isReflect);
    // The bounce count falls by one with every reflection, so this recursion through OnTaken ends.
    if (wall && reflectCount > 0) BounceOff(wall);
    // Walls are sought further than an open beam is drawn: a wall at 40 gives a length of 40, none
    // within 50 a length of 30. A size of 0 stands for a width of 1.
    const Vec2 size{wall ? wall.distance : in_the_open, bulletInfo.size != 0 ? bulletInfo.size : 1};
    bullet->SetLocalScale(size);
    end->SetLocalPosition({size.x, 0});
    bullet->Get<RGShortLaserTrigger>()->colliderSize = size;
}

void RGShortLaser::BounceOff(const Hit& wall) {
    BulletInfo beam = bulletInfo;
    beam.reflectCount = reflectCount - 1;
    beam.directionAngle = ReflectBeam(wall, object()->Right(), Walls()).Angle();
    beam.createPosition = wall.point;
    // Rounded up, so 7 goes on as 4, 2 and 1, and a weak beam keeps 1 point.
    const DamageInfo hit = DamageInfo(damageInfo).SetDamage((damageInfo.damage + 1) / 2);
    // It shares this beam's parent and doesn't hang on the beam itself, so one can be stored
    // without the other.
    const Ref<RGShortLaser> next = BulletFactory::TakeBullet(beam, hit, false, object()->Parent())->Get<RGShortLaser>();
    // This has to come before OnTaken, which reads it to get past the wall that the reflection
    // starts on and to skip the muzzle.
    next->isReflect = true;
    next->lastHitCollider = wall.collider;
    next->OnTaken();
}

void RGShortLaserTrigger::WhenCreated() { critic_factor = BattleData::data().criticRate; }

Ref<DamageCarrier> RGShortLaserTrigger::carrier() {
    if (!_carrier) _carrier = GetInParents<DamageCarrier>(true);
    return _carrier;
}

void RGShortLaserTrigger::SetInfo(DamageInfo info, int side) {
    damage = info.damage;
    critical = info.critic;
    repel = info.repel;
    camp = side;
}

void RGShortLaserTrigger::CastModTrigger() {
    if (Get<Collider>())
        for (const Ref<RGBulletModTrigger>& zone : RGBulletModTrigger::At(Position(), colliderSize)) zone->Modify(Ref<DamageTrigger>(this));
}

void RGShortLaserTrigger::TriggerEnter(Ref<Collider> other) {
    Blow blow;
    blow.damage = damage;
    blow.repel = repel;
    blow.critical = critical;
    blow.critic_factor = critic_factor;
    blow.camp = camp;
    // Enemies are pushed along the beam. Others are pushed the way its body moves, or get no
    // direction if it has none.
    blow.direction = other->Tag() == "Body_E" ? object()->Right() : rigid2d ? rigid2d->Velocity() : Vec2();
    blow.source = GetSourceObject();
    // Taken before the strike, so the spark doesn't depend on what becomes of the target.
    const Vec2 place = other->Position();
    const Landed hit = Hits::Strike(blow, other);
    if (!hit) return;
    OnHit(other, hit.critical);
    Hits::Spark(hit_object, place, hit.critical);
}

// Leaves a buff on enemies that it hits critically.
class RGShortLasetBuff : public RGShortLaserTrigger {
public:
    Template buff;

    // Replaces the inherited version, so the factor comes from here and not from criticRate.
    void WhenCreated() override { critic_factor = ElementalCriticFactor(); }
    void OnHit(Ref<Collider> other, bool isCritic) override {
        const Ref<RGEController> enemy = other->Get<RGEController>();
        // The strike has already landed, so an enemy that it killed has no hp left and gets no
        // buff.
        if (isCritic && enemy && enemy->attribute()->hp > 0) AttachBuff(buff, enemy->object(), true, GetSourceObject());
    }
};

CLASS(RGShortLaser, DamageCarrier) { PATHS("img/bullet", "end"); }
CLASS(RGShortLaserTrigger, DamageTrigger) {}
CLASS(RGShortLasetBuff, RGShortLaserTrigger) { FIELDS(buff); }
