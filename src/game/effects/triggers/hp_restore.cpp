/*
 * An enemy hit by a player's bullet leads to RestoreHp, which finds the hero through the carrier's
 * source and heals him, with hasRestoreHp as a latch that OnTaken opens again.
 */
#include "game/effects/triggers/hp_restore.h"

#include "game/characters/controller.h"

void HpRestoreEffectTrigger::TriggerWith(Ref<Collider> other, bool, bool) {
    if (carrier() && carrier()->IsPlayerBullet() && other->Tag() == "Body_E") RestoreHp();
}

void HpRestoreEffectTrigger::RestoreHp() {
    if (hasRestoreHp) return;
    const Ref<Object> source = carrier()->Get<OffensiveInterface>()->GetSourceObject();
    const Ref<RGController> hero = PartOf<RGController>(source);
    if (!hero) return Log("restore hp controller is null");
    if (restoreAmount <= 0) return;
    // Latched only once a hero and a positive amount are certain; a failed attempt leaves the heal
    // available.
    hasRestoreHp = true;
    hero->attribute()->RestoreHealth(restoreAmount, false);
}

CLASS(HpRestoreEffectTrigger, RGBulletEffectTrigger) { FIELDS(restoreAmount); }
