/*
 * Turns the description of a volley into bullets that are set up and placed in the world. The
 * public functions differ only in the angles they work out: FireOne goes straight to FireAt, the
 * others go through FireRow, which calls FireAt once for each angle. Anything that concerns a
 * single shot therefore belongs in FireAt. A row with a count of zero or less gives an empty list.
 */
#include "game/enemies/volley.h"

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"

static Ref<Object> FireAt(float angle, const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley) {
    const Ref<Object> shot = volley.pooled ? PrefabPool::Inst()->Take(kind, from, angle, false) : Clone(kind, from, angle);
    shot->SetParent(Hits::TempObjects());
    // A shot from the pool must not draw a streak from where it last ended.
    if (const Ref<TrailRenderer> trail = volley.pooled ? shot->GetInChildren<TrailRenderer>(true) : Ref<TrailRenderer>()) trail->Clear();
    const Ref<RGBullet> bullet = shot->Get<RGBullet>();
    bullet->UpdateAttribute(source, volley.damage, volley.speed, volley.through, volley.repel);
    LeaveMuzzle(shot, source);
    // Comes after UpdateAttribute, so that what it changes on the bullet isn't overwritten by the
    // volley's own values.
    if (volley.prepare) volley.prepare(bullet);
    BulletFactory::OnBulletTaken(shot);
    return shot;
}

static std::vector<Ref<Object>> FireRow(int count, float first, float step, const Ref<Object>& source, const Template& kind, Vec2 from,
                                        const Volley& volley) {
    std::vector<Ref<Object>> shots;
    for (int i = 0; i < count; ++i) shots.push_back(FireAt(first + float(i) * step, source, kind, from, volley));
    return shots;
}

Ref<Object> FireOne(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley) {
    return FireAt(volley.angle, source, kind, from, volley);
}

std::vector<Ref<Object>> FirePair(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley) {
    // The count isn't read here. Angle 90 and step 10 start at 80 and stride 20: shots at 80 and
    // 100.
    return FireRow(2, volley.angle - volley.step, 2 * volley.step, source, kind, from, volley);
}

std::vector<Ref<Object>> FireFan(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley) {
    // Four shots around 90, 10 apart, start at 90 - 1.5 * 10 = 75 and end at 105. Dividing as
    // float keeps the half step of even counts.
    return FireRow(volley.count, volley.angle - float(volley.count - 1) / 2 * volley.step, volley.step, source, kind, from, volley);
}

std::vector<Ref<Object>> FireRing(const Ref<Object>& source, const Template& kind, Vec2 from, const Volley& volley) {
    // Eighteen shots without a step lie 20 degrees apart; max keeps a count of zero from dividing
    // by zero.
    const float step = volley.step != 0 ? volley.step : 360.f / float(std::max(volley.count, 1));
    return FireRow(volley.count, volley.angle, step, source, kind, from, volley);
}
