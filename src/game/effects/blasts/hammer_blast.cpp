/*
 * Strikes what touches a hammer's blow, with numbers copied from its records into its own fields.
 * UpdateInfo has to come before OnTaken, which at once starts the blow, books its return to the
 * pool and lets the zones at its place enlarge it. The derived blows add their part in
 * ExplodeStart: one sends bolts to enemies in sight, the other starts a routine that lays bombs.
 */
#include "game/effects/blasts/hammer_blast.h"

#include "game/bullets/bomb.h"
#include "game/bullets/triggers/growing_zone.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/thunder.h"
#include "game/effects/blasts/blast_rows.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

// Gives size the sign of like, so that a mirrored blow stays mirrored: 2.5 and -2 make -2.5.
static float Signed(float size, float like) { return like < 0 ? -size : size; }

void ExplodeHammer::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    // Grows the record itself, so ResetSize and Largable go by the larger size too. FlushInfo
    // passes this step by; otherwise a size of 2 would become 3 here and 4.5 at the next flush.
    if (!hit_player && BattleData::data().HasBuff(emBuff::MasterLaser)) bullet.size *= 1.5f;
    TakeRecords(std::move(bullet), hit);
}

// The strike reads the copied fields, so a change to damageInfo has no effect on it until
// FlushInfo. That call also sets the scale back to the record's size and drops what Enlarge added
// to the damage.
void ExplodeHammer::TakeRecords(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(bullet), hit);
    damage = damageInfo.damage;
    critic = damageInfo.critic;
    repel = float(damageInfo.repel);
    source_object = bulletInfo.sourceObject;
    object()->SetLocalScale(bulletInfo.size);
}

void ExplodeHammer::OnTaken() {
    ExplodeStart();
    StartRoutine(StoreLater(object(), 1));
    CastModTrigger();
}

void ExplodeHammer::ExplodeStart() { RGMusicManager::GetInstance()->PlayEffect(clip); }

void ExplodeHammer::Enlarge(int deltaDmg, float deltaSize) {
    // Largable compares the scale with the record's size, which stays as it was: at size 2 a
    // deltaSize of 1 makes 2.5, and the next zone is refused.
    if (!Largable()) return;
    const Vec2 scale = object()->LocalScale();
    object()->SetLocalScale({Signed(std::abs(scale.x) + deltaSize / 2, scale.x), Signed(std::abs(scale.y) + deltaSize / 2, scale.y)});
    damage += deltaDmg;
}

void ExplodeHammer::ResetSize() {
    const Vec2 scale = object()->LocalScale();
    if (bulletInfo.size > 0) object()->SetLocalScale({Signed(bulletInfo.size, scale.x), Signed(bulletInfo.size, scale.y)});
}

void ExplodeHammer::CastModTrigger() {
    if (!GetInChildren<Collider>(true)) return;
    for (const Ref<RGBulletModTrigger>& zone : RGBulletModTrigger::At(Position(), {bulletInfo.size, bulletInfo.size}))
        zone->Modify(Ref<ExplodeHammer>(this));
}

void ExplodeHammer::TriggerEnter(Ref<Collider> other) {
    Blast blast{BlastElement::ice, Position(), damage, repel, hit_player, hit_enemy, source_object, damageInfo.camp};
    if (blast.HitsEnemy(other) && Random::Range(0, 100) < critic) {
        // A critical hit either gives the buff or doubles the damage, 6 to 12, never both. The
        // blast is a local copy, so the next one touched starts from the plain damage again.
        if (targetbuff)
            AttachBuff(targetbuff, other->object(), true, source_object, true);
        else
            blast.damage *= 2;
    }
    StrikeWithBlast(blast, other);
}

void ExplodeHammerLightning::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    ExplodeHammer::UpdateInfo(std::move(bullet), hit);
    // A number of its own for the bolts: what a zone adds to damage does not reach them.
    lightningDamage = damageInfo.damage;
}

void ExplodeHammerLightning::ExplodeStart() {
    ExplodeHammer::ExplodeStart();
    if (!release_obj) return;
    const Lookout lookout{.radius = float(maxDistance), .walls = stops_lightning, .considered = 12};
    for (const Ref<Object>& target : NearestInSight(Position(), lookout, count))
        if (const Ref<RGEController> enemy = target->Get<RGEController>()) Bolt(enemy);
}

void ExplodeHammerLightning::Bolt(const Ref<RGEController>& enemy) {
    const BattleData& run = BattleData::data();
    // The 2 is added before any doubling: 6 makes 8, and 16 for a critical bolt under
    // MasterElementCritic.
    const int hard = lightningDamage + (run.HasBuff(emBuff::MasterLaser) ? 2 : 0);
    Thunder::Strike(release_obj, object(), enemy->object(), .3f);
    const bool critical = Random::Range(0, 100) < critic;
    enemy->GetForce(enemy->Position() - Position(), 10);
    enemy->GetHurt(critical && run.HasBuff(emBuff::MasterElementCritic) ? 2 * hard : hard, source_object);
    // Asked after the hurt, so an enemy that the bolt killed gets no buff. The buff needs no
    // MasterElementCritic, unlike the doubling.
    if (critical && enemy->attribute()->hp > 0) AttachBuff(targetbuff, enemy->object(), true, source_object);
}

void ExplodeHarmmerBoom::ExplodeStart() {
    // Calls the base of its base on purpose: the lightning's start would take release_obj, here a
    // bomb, for its arc.
    ExplodeHammer::ExplodeStart();
    if (release_obj) StartRoutine(LayBombs());
}

Routine ExplodeHarmmerBoom::LayBombs() {
    for (std::size_t i = 0; i < boom_positions.size(); ++i) {
        const Ref<Object> laid = Clone(release_obj, boom_positions[i], {}, Hits::TempObjects());
        const Ref<BulletBoom> bomb = laid->Get<BulletBoom>();
        bomb->UpdateInfo(bulletInfo, damageInfo);
        // Set after UpdateInfo, for each bomb anew. With a boom_time of 1 and an interval of .2
        // the bombs laid at 0, .2 and .4 seconds get fuses of 1, .8 and .6, and so go off
        // together.
        bomb->boom_time = boom_time;
        bomb->boom_at_start = true;
        if (bulletInfo.sourceWeapon) bulletInfo.sourceWeapon->BulletCreateEvent(laid);
        co_await Seconds{time_interval};
        // Uses up the field itself, so it must be set again before the next blow. It has to exceed
        // the time the laying takes, or the last fuses come out at zero or below.
        boom_time -= time_interval;
    }
}

CLASS(ExplodeHammer, DamageCarrier) {
    FIELDS(targetbuff, clip, hit_player, hit_enemy, damage, repel, critic);
    METHODS(ResetSize);
}
CLASS(ExplodeHammerLightning, ExplodeHammer) { FIELDS(count, maxDistance, release_obj); }
CLASS(ExplodeHarmmerBoom, ExplodeHammerLightning) { FIELDS(boom_positions, boom_time, time_interval); }
