/*
 * Kills an enemy hit by a player's bullet and has the death callback put a sheep where it stood.
 * TriggerWith turns away bosses, the dead and whoever carries a shape flag, then marks the enemy,
 * adds the callback and calls Dead last, since the callback must be waiting before the death
 * begins.
 */
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_trigger.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"

// Turns whom its bullet hits into a sheep: the enemy dies, and the sheep takes its place.
class ChangeShapeEffectTrigger : public RGBulletEffectTrigger {
public:
    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
};

static void ReplaceWithSheep(Ref<RGEController> enemy) {
    // Rolls below 3 out of 100 give the tame sheep, whatever the enemy was. Otherwise only an
    // intensive enemy becomes the ex_ kind, and MasterStaff prevents that.
    const bool tame = enemy->rg_random.Range(0, 100) < 3;
    const bool fierce = enemy->intensive && !BattleData::data().HasBuff(emBuff::MasterStaff);
    const Template kind = ResourcesUtil::Load(tame ? "e_sheep_temp" : fierce ? "ex_mummy01_sheep_temp" : "e_mummy01_sheep_temp");
    const Ref<RGEController> sheep = Clone(kind, enemy->Position(), {}, enemy->object()->Parent())->Get<RGEController>();
    sheep->can_award = false;
    sheep->enemyTag |= emEnemyTag::CannotCopy;
    // TriggerWith refuses this flag, so a sheep cannot be turned into another sheep.
    sheep->enemyTagRunTime |= emEnemyTagRunTime::ChangeShapeTarget;
}

void ChangeShapeEffectTrigger::TriggerWith(Ref<Collider> other, bool, bool) {
    if (!bullet() || !bullet()->IsPlayerBullet() || other->Tag() != "Body_E") return;
    const Ref<RGEController> enemy = other->Get<RGEController>();
    if (!enemy || enemy->dead || enemy->isBoss()) return;
    if (Share(enemy->enemyTagRunTime, emEnemyTagRunTime::ChangeShape | emEnemyTagRunTime::ChangeShapeTarget)) return;
    // Set before the death, so that a further hit meanwhile does not add the callback twice and
    // leave two sheep.
    enemy->enemyTagRunTime |= emEnemyTagRunTime::ChangeShape;
    enemy->ClearDeadAnimEvent();
    enemy->dead_destory_delay_time = 1;
    enemy->onEnemyDeadAnim.Add(ReplaceWithSheep);
    enemy->Dead(GetBulletSourceObject(), false);
}

CLASS(ChangeShapeEffectTrigger, RGBulletEffectTrigger) {}
