/*
 * Spreads copies in place and in time: Scatter shifts a carrier at random, while AppearLater and
 * BeginLater hide an object until a timer runs out.
 */
#include "game/effects/blasts/scatter.h"

#include "game/bullets/bullet_factory.h"
#include "game/bullets/damage_carrier.h"
#include "game/weapons/weapon.h"

void Scatter(const Ref<DamageCarrier>& carrier, float radius) {
    const Ref<RGWeapon> weapon = carrier->bulletInfo.sourceWeapon;
    // Without a weapon the place comes from the general Random instead.
    carrier->object()->Translate(weapon ? weapon->rg_random.RandomInCircle(radius) : Random::InsideUnitCircle() * radius);
}

void AppearLater(const Ref<Object>& object, float seconds, std::function<void()> then) {
    object->SetActive(false);
    TweenTimer(seconds).SetTarget(object).OnComplete([object, then = std::move(then)] {
        // The object may be destroyed while the timer runs.
        if (!object) return;
        object->SetActive(true);
        // Calling an empty std::function would throw.
        if (then) then();
    });
}

void BeginLater(const Ref<Object>& object, float seconds) {
    AppearLater(object, seconds, [object] { BulletFactory::OnBulletTaken(object); });
}
