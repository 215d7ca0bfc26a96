/*
 * Runs the marks that hang on an enemy: a delayed cut, a sentence of death, and a curse that
 * stores up damage. SetSourceObject keeps the giver and searches the parents for the enemy, so the
 * mark must already be its child. The first two act when their clips call them. The curse listens
 * to its enemy's damage from WhenStarted until BuffEnd, and raises ghost hands when it is full or
 * the enemy dies.
 */
#include "game/effects/buffs/marks.h"

#include "game/bullets/hits.h"
#include "game/characters/heroes/necromancer.h"
#include "game/characters/skin_data.h"
#include "game/companions/pet_controller.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/util/hsv_shader.h"

void EnemyMark::SetSourceObject(Ref<Object> value) {
    source_object = value;
    parentEnemy = GetInParents<RGEController>(true);
}

void BuffAssassinMaster::SetSourceObject(Ref<Object> value) {
    EnemyMark::SetSourceObject(value);
    object()->SetLocalScale(1);
    // The shift is sideways and a quarter of the range: with .7 the cut lands within .175 units
    // left or right of the middle.
    object()->Child(0)->SetLocalPosition({.25f * Random::Range(-random_position_y_range, random_position_y_range), .5f});
}

void BuffAssassinMaster::HurtEnemy() {
    if (!is_enemy || !parentEnemy || !parentEnemy->awake) return;
    // The push grows with the damage up to most_push. It takes its direction from the source, so
    // without one the cut still hurts but doesn't push.
    if (source_object) parentEnemy->GetForce(source_object->Position() - Position(), std::min(repel * float(damage), Hits::most_push));
    parentEnemy->GetHurt(damage, source_object);
}

void BuffDeadNote::SetSourceObject(Ref<Object> value) {
    EnemyMark::SetSourceObject(value);
    object()->SetLocalScale(1);
    object()->SetLocalPosition({0, .75f});
}

void BuffDeadNote::KillEnemy() {
    if (parentEnemy && !parentEnemy->dead && !parentEnemy->isBoss()) parentEnemy->Dead(source_object, false);
}

void BuffNightmare::InitState(bool strengthened, Template hand, int damage) {
    isStrengthen = strengthened;
    ghostHand = hand;
    ghostDamage = damage;
}

void BuffNightmare::WhenStarted() {
    startTime = Time::Now();
    parentEnemy = is_enemy ? GetInParents<RGEController>(true) : Ref<RGEController>();
    if (parentEnemy) {
        if (const Ref<BuffPivot> pivot = parentEnemy->Get<BuffPivot>())
            object()->Child(0)->SetLocalPosition({pivot->position_x, pivot->position_y});
        parentEnemy->onEnemyDamageProcess.Add(this, &BuffNightmare::ExtraDamage);
    }
    hsvShader = object()->Child(0)->Get<HSVShader>();
    // Has to stand between its neighbours: it writes to hsvShader, and it may replace
    // initSaturation, which the next line shows as the empty state.
    SetUpIcon();
    hsvShader->saturation = initSaturation;
}

void BuffNightmare::SetUpIcon() {
    const Ref<RGController> necromancer = PartOf<RGController>(source_object);
    if (!necromancer) return;
    const int skin = necromancer->GetSkinIndex();
    const Ref<SpriteRenderer> icon = Find("icon")->Get<SpriteRenderer>();
    if (skin < int(icons.size())) icon->sprite = icons[std::size_t(skin)];
    if (skinColorCfgs.empty()) return;
    const HSVShaderCfg curColorCfg = ForSkin(skinColorCfgs, skin);
    icon->colour = curColorCfg.spriteColor;
    initSaturation = curColorCfg.initSaturation;
    maxSaturation = curColorCfg.maxSaturation;
    hsvShader->hueShift = curColorCfg.hueShift;
}

// The strengthened bonus is both stored and returned. With 38 of 40 stored, such a hit of 5
// becomes 7 and makes 45: one hand rises, and the count restarts at 0 without the surplus of 5.
int BuffNightmare::ExtraDamage(int damage, bool addExtraDmg) {
    if (isStrengthen && addExtraDmg) damage += extraDamage;
    currentDamage += damage;
    if (currentDamage >= maxDamage) {
        currentDamage = 0;
        SummonGhostHand(parentEnemy->Position());
    }
    hsvShader->saturation = Lerp(initSaturation, maxSaturation, Clamp01(float(currentDamage) / float(maxDamage)));
    return damage;
}

void BuffNightmare::EveryFrame() {
    const bool dead = parentEnemy && parentEnemy->dead;
    // Death raises a hand however little was stored; running out of time raises none.
    if (dead) SummonGhostHand(parentEnemy->Position());
    if (dead || isbuffEnd()) BuffEnd();
}

void BuffNightmare::BuffEnd() {
    if (parentEnemy) parentEnemy->onEnemyDamageProcess.Remove(this, &BuffNightmare::ExtraDamage);
    RGBuff::BuffEnd();
}

void BuffNightmare::SummonGhostHand(Vec2 position) {
    const Ref<C15Controller> necromancer = PartOf<C15Controller>(source_object);
    // A refused hand isn't made up for later, as ExtraDamage has emptied the count before it asks.
    // A source that isn't part of a C15Controller has no such say.
    if (!ghostHand || (necromancer && !necromancer->canSummonGhostHand())) return;
    if (necromancer) necromancer->OnGhostHandSummon();
    const Ref<RGPetController> hand = Clone(ghostHand, position, {}, Hits::TempObjects())->Get<RGPetController>();
    hand->damage = ghostDamage;
    hand->summon = true;
    hand->SetMaster(source_object);
}

CLASS(EnemyMark, RGBuff) { METHODS(DestroySelf); }
CLASS(BuffAssassinMaster, EnemyMark) {
    FIELDS(repel, damage, random_position_y_range);
    METHODS(HurtEnemy);
    CLIP_EVENTS("HurtEnemy", "DestroySelf");
}
CLASS(BuffDeadNote, EnemyMark) {
    METHODS(KillEnemy);
    CLIP_EVENTS("KillEnemy");
}
RECORD(HSVShaderCfg) { FIELDS(needChangeColor, initSaturation, maxSaturation, hueShift, spriteColor); }
CLASS(BuffNightmare, EnemyMark) {
    FIELDS(initSaturation, maxSaturation, maxDamage, skinColorCfgs, icons);
    PATHS("icon");
}
CLASS(BuffPivot, Behaviour) { FIELDS(position_x, position_y, position_z); }
