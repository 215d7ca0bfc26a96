/*
 * Carries a swing's settings from the sword to the trigger on its child, and turns each contact
 * into a Blow. UpdateInfo stores the infos, scales the child and passes the damage on.
 * TriggerEnter combines the trigger's numbers with the carrier's camp and lets Hits::Strike
 * decide; only a strike that landed goes on to OnHit, the effect triggers and the spark.
 * Subclasses override OnHit to leave buffs or raise ice. OnTaken gives the sword a fresh two
 * seconds each time it is taken.
 */
#include "game/effects/strikes/sword.h"

#include "game/bosses/boss_controller.h"
#include "game/bullets/hits.h"
#include "game/bullets/triggers/growing_zone.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/music_manager.h"

Ref<Object> RGSword::b() {
    if (!_b) _b = Find("b");
    return _b;
}

void RGSword::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(bullet), hit);
    // From here on the members are read, since the parameter bullet has been moved from. The size
    // has to be known before the child can be scaled.
    ResetSize();
    source_objcet = bulletInfo.sourceObject;
    if (!b()) return;
    if (const Ref<RGSwordTrigger> trigger = b()->Get<RGSwordTrigger>()) trigger->SetInfo(damageInfo);
}

void RGSword::OnTaken() {
    // A timer left over from an earlier use would put the sword away too soon.
    StopRoutine("StoreLater");
    DestroySelf(2);
}

void RGSword::ResetSize() {
    const float size = bulletInfo.size;
    if (size > 0 && b()) b()->SetLocalScale({size, revert ? -size : size});
}

void RGSwordSlash::ResetSize() {
    if (bulletInfo.size <= 0 || !b()) return;
    // Only the length follows the bullet's size. The height is 1, or the talent's scale, and
    // revert turns it upside down.
    const float wide = BattleData::data().HasBuff(emBuff::MasterSwordRange) ? RGGameConst::BUFF_LARGE_SWORD_SCALE : 1;
    b()->SetLocalScale({bulletInfo.size, revert ? -wide : wide});
}

void RGSwordTrigger::WhenCreated() {
    // Copied once at creation, so a later change of criticRate does not reach this trigger by
    // itself.
    critic_factor = BattleData::data().criticRate;
    effectors = object()->GetAll<RGBulletEffectTrigger>();
}

Ref<RGSword> RGSwordTrigger::the_bullet() {
    // Looks at the direct parent only, and tries again at each call until a sword has been found
    // there.
    if (!_bullet)
        if (const Ref<Object> parent = object()->Parent()) _bullet = parent->Get<RGSword>();
    return _bullet;
}

Ref<Object> RGSwordTrigger::GetBulletSourceObject() {
    const Ref<RGSword> sword = the_bullet();
    return sword ? sword->source_objcet : Ref<Object>();
}

void RGSwordTrigger::SetInfo(int amount, int side, int push, int percent) {
    damage = amount;
    camp = side;
    repel = push;
    critical = percent;
}

void RGSwordTrigger::CastModTrigger() {
    if (!Get<Collider>() || !carrier()) return;
    // The searched area is a square with the bullet's size as its side, around the trigger's own
    // position.
    const float side = carrier()->bulletInfo.size;
    for (const Ref<RGBulletModTrigger>& zone : RGBulletModTrigger::At(Position(), {side, side})) zone->Modify(Ref<DamageTrigger>(this));
}

static void CountBoss(const std::string& weapon) {
    const int killed = ++StatisticData::data().one_pounch_kill_boss_count;
    AchieveInfos::info().CheckUnlock(emAchievementType::SpecialWeaponKillCount, killed, weapon);
}

void RGSwordTrigger::TriggerEnter(Ref<Collider> other) {
    const Ref<DamageCarrier> own = carrier();
    if (!own) return;
    const Ref<OnePunchKillBossFlag> flag = own->Get<OnePunchKillBossFlag>();
    const Ref<RGEController> boss = flag ? other->Get<RGEBossController>() : Ref<RGEController>();
    // Noted before the strike, so that a boss who had already fallen is not counted again.
    const bool lived = boss && !boss->Felled();
    Blow blow;
    blow.damage = damage;
    blow.repel = repel;
    blow.critical = critical;
    blow.critic_factor = blow.critic_push = critic_factor;
    blow.camp = own->camp;
    blow.direction = other->Position() - Position();
    blow.source = GetBulletSourceObject();
    blow.passes_boxes = Share(own->damageInfo.damageType, emDamageType::IgnoreBox);
    // Kept from before the strike for the spark, as the blow may move or remove the target.
    const Vec2 place = other->Position();
    const Landed hit = Hits::Strike(blow, other);
    if (!hit) return;
    // Counts only if this very strike felled the boss, and not with a critical hit.
    if (lived && boss->Felled() && !hit.critical) CountBoss(flag->weapon_name);
    OnHit(other, hit.critical);
    for (const Ref<RGBulletEffectTrigger>& effect : effectors)
        if (effect) effect->TriggerWith(other, hit.critical, false);
    Hits::Spark(hit_object, place, hit.critical);
}

void RGSwordBuffTrigger::WhenCreated() { critic_factor = ElementalCriticFactor(); }

void RGSwordBuffTrigger::OnHit(Ref<Collider> other, bool isCritic) {
    const Ref<DamageCarrier> own = carrier();
    if (!buff || !own) return;
    const Ref<Object> target = other->object();
    const std::string& tag = other->Tag();
    if (isCritic && tag == "Body_E" && own->IsPlayerBullet()) {
        const Ref<RGEController> enemy = target->Get<RGEController>();
        // Enemies take the buff only while they have health left and carry no child of the same
        // name, so repeated critical hits do not stack it.
        if (enemy->attribute()->hp >= 1 && !target->Find(buff->name)) {
            Hits::SayCritical(target->Position());
            AttachBuff(buff, target, true, GetBulletSourceObject());
        }
    }
    if (tag == "Body_P" && own->IsEnemyBullet() && target->Get<RGController>()->attribute()->hp >= 1) {
        const Ref<RGBuff> kind = buff->Get<RGBuff>();
        // There is no name check for heroes: whether the buff may be there several times is passed
        // on as canMultiple.
        AttachBuff(buff, target, false, GetBulletSourceObject(), kind && kind->canMultiple);
    }
}

void RGSwordTriggerIce::WhenCreated() { critic_factor = ElementalCriticFactor(); }

void RGSwordTriggerIce::OnTaken() {
    RGSwordTrigger::OnTaken();
    // A reused swing begins again with the innermost ring.
    ice_count = 0;
}

void RGSwordTriggerIce::OnHit(Ref<Collider>, bool isCritic) {
    if (isCritic) CreateIce();
}

void RGSwordTriggerIce::CreateIce() {
    // Each ring has two pieces more and lies two units further out: 4 pieces at distance 0 or 1,
    // then 6 at 2 or 3, then 8 at 4 or 5.
    for (int i = 0; i < ice_count * 2 + 4; ++i) {
        const int distance = Random::Range(ice_count * 2, ice_count * 2 + 2), angle = Random::Range(0, 360);
        const Ref<Object> ice = Clone(ice_obj, Position() + Direction(float(angle)) * float(distance), {}, Hits::TempObjects());
        if (!ice) continue;
        // Pieces on the left half of the circle are mirrored.
        if (angle > 90 && angle < 270) ice->SetLocalScale({-1, 1});
        Hits::Credit(ice, GetBulletSourceObject());
    }
    ++ice_count;
    RGMusicManager::GetInstance()->PlayEffect(effect_clip);
    // The count has already gone up, so the second ring follows after .25 seconds and the third
    // after .5; then it is 3 and the chain ends. A further critical hit adds one more ring outside
    // these, without followers.
    if (ice_count <= 2) CallLater("CreateIce", float(ice_count) * .25f);
}

CLASS(RGSword, DamageCarrier) {
    FIELDS(revert);
    METHODS(DestroySelf);
}
CLASS(RGSwordSlash, RGSword) {}
CLASS(RGSwordTrigger, DamageTrigger) {}
CLASS(OnePunchKillBossFlag, Behaviour) {}
CLASS(RGSwordBuffTrigger, RGSwordTrigger) { FIELDS(buff); }
CLASS(RGSwordTriggerIce, RGSwordTrigger) {
    FIELDS(ice_obj, effect_clip);
    METHODS(CreateIce);
}
