/*
 * Takes bullets from BulletFactory singly or in evenly turned groups, and draws the random spread
 * and speed of a shot. Fan and Ring both go through Several, which turns one record step by step;
 * Shoot and ShootNew also pass the new bullet to the weapon's BulletCreateEvent.
 */
#include "game/weapons/volleys.h"

static std::vector<Ref<Object>> Several(BulletInfo bullet, const DamageInfo& hit, int count, float first, float step) {
    std::vector<Ref<Object>> made;
    const float aim = bullet.directionAngle;
    // Each angle is counted from the saved aim, so the turns do not add up: a fan of three with
    // step 10 around 90 leaves at 80, 90 and 100.
    for (int i = 0; i < count; ++i) made.push_back(BulletFactory::TakeBullet(bullet.SetAngle(aim + first + float(i) * step), hit));
    return made;
}
std::vector<Ref<Object>> Fan(BulletInfo bullet, DamageInfo hit, int count, float step) {
    return Several(bullet, hit, count, FanAngle(0, count, step), step);
}
std::vector<Ref<Object>> Ring(BulletInfo bullet, DamageInfo hit, int count, float first) {
    return Several(bullet, hit, count, first, count > 0 ? 360.f / float(count) : 0);
}

float DrawSpread(RGWeapon& weapon) {
    // A weapon deviation of 4 and a holder's 0.5 give 2 + 4 = 6, so the draw lies between -6 and
    // 6. The weapon must have a holder.
    const float most = weapon.controller->attribute()->deviation * float(weapon.deviation) + float(weapon.deviation);
    return weapon.rg_random.Range(-most, most);
}

float DrawSpeed(RGWeapon& weapon, float correction) { return weapon.bullet_speed() + weapon.rg_random.Range(-correction, correction); }

bool HasTrail(RGWeapon& weapon) { return !weapon.bulletsInfo.empty() && weapon.bullet() && weapon.bullet()->Get<TrailRenderer>(); }

void ClearTrail(const Ref<Object>& bullet) {
    if (const Ref<TrailRenderer> trail = PartOf<TrailRenderer>(bullet)) trail->Clear();
}

Ref<Object> Shoot(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit) {
    const Ref<Object> made = BulletFactory::TakeBullet(bullet, hit);
    weapon.BulletCreateEvent(made);
    return made;
}

Ref<Object> ShootNew(RGWeapon& weapon, const BulletInfo& bullet, const DamageInfo& hit) {
    const Ref<Object> made = BulletFactory::CreateBullet(bullet, hit);
    weapon.BulletCreateEvent(made);
    return made;
}

Ref<Object> Swing(RGWeapon& weapon, BulletInfo bullet, const DamageInfo& hit, bool back) {
    // Without a parent the strike stays at the position in the record.
    if (const Ref<Object> hand = weapon.object()->Parent()) bullet.SetPosition(hand->Position());
    const Ref<Object> strike = BulletFactory::TakeBullet(bullet, hit);
    if (strike) strike->SetLocalScale({float(weapon.controller->facing()), back ? -1.f : 1.f});
    return strike;
}
