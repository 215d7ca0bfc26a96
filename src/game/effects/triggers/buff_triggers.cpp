/*
 * Gives buffs to whom a bullet hits. TriggerWith judges the hit by chance, critical hit or the
 * bullet's side. AddBuff then turns away targets that already carry a child of the buff's name,
 * and lets players' bullets affect only living enemies and enemies' bullets only living heroes.
 */
#include "game/effects/triggers/buff_triggers.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"

// Whom a bullet of that side may give something, and who still lives.
static bool LivingEnemy(const Ref<RGBullet>& bullet, const Ref<Object>& target) {
    // A missing bullet, the wrong side and a target without a controller all end as a null enemy,
    // so one test below covers them.
    const Ref<RGEController> enemy = bullet && bullet->IsPlayerBullet() ? target->Get<RGEController>() : Ref<RGEController>();
    return enemy && enemy->attribute() && enemy->attribute()->hp > 0;
}
static bool LivingHero(const Ref<RGBullet>& bullet, const Ref<Object>& target) {
    const Ref<RGController> hero = bullet && bullet->IsEnemyBullet() ? target->Get<RGController>() : Ref<RGController>();
    return hero && hero->attribute() && hero->attribute()->hp > 0;
}

void BuffEffectTrigger::TriggerWith(Ref<Collider> other, bool isCritic, bool) {
    if (!active) return;
    const Ref<RGBullet> own = bullet();
    // With a probability above 0, a player's bullet goes by the roll alone and critical hits make
    // no difference: 30 means rolls 0 to 29 out of 0 to 99. An enemy's bullet needs neither luck
    // nor a critical hit.
    if (own && own->IsPlayerBullet() && probability > 0) {
        if (probability > float(Random::Range(0, 100))) AddBuff(other->object(), buff);
    } else if (isCritic || (own && own->IsEnemyBullet()))
        AddBuff(other->object(), buff);
}

// The kind has to be the member buff, as TriggerWith passes it: its name is checked here, but the
// virtual methods attach buff.
void BuffEffectTrigger::AddBuff(Ref<Object> target, Template kind) {
    if (!kind || target->Find(kind->name)) return;
    if (LivingEnemy(bullet(), target))
        EnemyAddBuff(target);
    else if (LivingHero(bullet(), target))
        PlayerAddBuff(target);
}

Ref<Object> BuffEffectTrigger::EnemyAddBuff(Ref<Object> target) {
    Hits::SayCritical(target->Position());
    return AttachBuff(buff, target, true, GetBulletSourceObject());
}
Ref<Object> BuffEffectTrigger::PlayerAddBuff(Ref<Object> target) { return AttachBuff(buff, target, false, GetBulletSourceObject()); }

void BuffRandomEffectTrigger::TriggerWith(Ref<Collider> other, bool isCritic, bool) {
    const Ref<RGBullet> own = bullet();
    // The list is tested first, because an empty one has no index to draw. The upper bound is left
    // out of the draw, so three buffs give 0 to 2.
    if (!buffs.empty() && (isCritic || (own && own->IsEnemyBullet()))) AddBuff(other->object(), buffs[Random::Range(0, int(buffs.size()))]);
}

void BuffRandomEffectTrigger::AddBuff(Ref<Object> target, Template kind) {
    // If the drawn buff is already there, the hit leaves nothing; no other one is drawn in its
    // place. ShieldIce keeps heroes free of whatever was drawn.
    if (!kind || target->Find(kind->name)) return;
    if (LivingEnemy(bullet(), target)) {
        Hits::SayCritical(target->Position());
        AttachBuff(kind, target, true, GetBulletSourceObject());
    } else if (LivingHero(bullet(), target) && !BattleData::data().HasBuff(emBuff::ShieldIce))
        AttachBuff(kind, target, false, GetBulletSourceObject());
}

CLASS(BuffEffectTrigger, RGBulletEffectTrigger) { FIELDS(buff, probability); }
CLASS(BuffRandomEffectTrigger, RGBulletEffectTrigger) { FIELDS(buffs); }
