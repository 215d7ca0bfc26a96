/*
 * Makes blasts that hurt what enters their trigger, and the bullet effects that leave such things
 * behind. ExplodeStart does the show and books the end of the object; the harm is done apart from
 * it, in TriggerEnter, which fills in a Blast and passes it to StrikeWithBlast. UpdateInfo marks a
 * blast as having records, and DamageOr then takes their damage as it stands instead of growing
 * the blast's own number. ExplodeEffectTrigger chooses between handing on its bullet's full
 * records and passing just source and levels.
 */
#include "game/effects/blasts/explode.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/effects/blasts/blast_rows.h"
#include "game/effects/blasts/clouds.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sixtieths.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_util.h"

void ExplodeDamageCarrier::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(bullet), hit);
    // WhenDisabled takes this back, so that an object used again does not go by the records of its
    // last use.
    customExplode = true;
}

void Explode::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    ExplodeDamageCarrier::UpdateInfo(std::move(bullet), hit);
    // Read from the member, as the parameter has been moved away by now.
    source_object = bulletInfo.sourceObject;
}

void Explode::ExplodeStart() {
    if (anim) anim->SetTrigger(small ? "explode_small" : "explode");
    GameUtil::CameraShake(small ? 1 : 2);
    Hits::Play(small ? small_clip : big_clip);
    // The remains are an object of their own and outlast the blast, which goes after 1.5 seconds.
    // They get an end just where remainsDestroy() asks for it.
    if (const Ref<Object> remains = LeaveRemains(1); remains && BattleData::data().remainsDestroy())
        Destroy(remains, RGGameConst::REMAINS_TIME);
    Destroy(object(), 1.5f);
}

Ref<Object> Explode::LeaveRemains(float size) {
    if (!smoke_object) return {};
    const Ref<Object> remains = Clone(smoke_object, Position(), {}, Hits::TempObjects());
    remains->SetLocalScale(object()->LocalScale() * size);
    return remains;
}

Blast Explode::BlastOf(int hard, Ref<Object> source) const {
    // The 3 is the push, in the place where a hammer gives its repel.
    return {BlastElement::fire, Position(), hard, 3, hit_player, hit_enemy, source, bulletInfo.camp};
}

static void CountKill() {
    int& kills = StatisticData::data().explode_kill_enemy;
    // One more would overflow the int, so the count stays at its maximum and no further unlock is
    // checked.
    if (kills == std::numeric_limits<int>::max()) return;
    // kills is a reference into the saved data, so this also stores the new count.
    AchieveInfos::info().CheckUnlock(emAchievementType::BoomKillCount, ++kills);
}

void Explode::TriggerEnter(Ref<Collider> other) {
    const Ref<RGEController> enemy = other->Get<RGEController>();
    // Must be asked before the hit: a kill counts when the enemy stood before and is felled after,
    // so a body that was already down adds nothing.
    const bool lived = enemy && !enemy->Felled();
    // With records their source gets the credit, even if SetSourceObject has named another since.
    const Blast blast = BlastOf(DamageOr(damage), customExplode ? bulletInfo.sourceObject : GetSourceObject());
    Hit(other, blast, buff_fire ? buff_fire->name : "");
    if (is_explode_box && lived && enemy->Felled()) CountKill();
}

void Explode::Hit(const Ref<Collider>& other, const Blast& blast, const std::string& buff_name) {
    const Ref<Object> target = other->object();
    const Caught caught = StrikeWithBlast(blast, other);
    // Boxes and the like, the immune and those whom the blast has just killed do not catch fire.
    if ((caught.whom != Struck::enemy && caught.whom != Struck::hero) || caught.immune || target->Get<RoleAttribute>()->hp < 1) return;
    // With a fire_rate of 40 the rolls 0 to 39 set fire. The roll stands first, so a number is
    // drawn even without a buff_fire.
    if (Random::Range(0, 100) >= fire_rate || !buff_fire || target->Find(buff_name)) return;
    // Find above looks for this very name, which keeps a target that still burns from catching a
    // second buff.
    AttachBuff(buff_fire, target, caught.whom == Struck::enemy, blast.source, true)->name = buff_name;
}

// Grows its own damage even when it has records, whose damage it leaves aside. It does not go
// through Explode::TriggerEnter, so its kills are not counted.
void ExplodeDizzy::TriggerEnter(Ref<Collider> other) {
    Blast blast = BlastOf(damageInfo.Grown(damage), customExplode ? bulletInfo.sourceObject : source_object);
    blast.pushes_enemies = false;
    Hit(other, blast, "buff_ele");
}

// Replaces the plain start instead of adding to it: small is not looked at, and the remains, five
// times the size of the blast, are given no end.
void ExplodeNuclear::ExplodeStart() {
    if (anim) anim->SetTrigger("explode_nuclear");
    GameUtil::CameraShake(3);
    Hits::Play(big_clip);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->CavansShutter();
    LeaveRemains(5);
    StartRoutine(LeaveGas());
    Destroy(object(), 1.5f);
}

// Spreads 21 clouds over a square of 20 by 20 units, a sixtieth of a second apart. At sixty frames
// a second that takes about .35 seconds, well within the 1.5 that the blast still lasts.
Routine ExplodeNuclear::LeaveGas() {
    constexpr int clouds = 21;
    for (int i = 0; i < clouds; ++i) {
        const float x = Random::Range(-10.f, 10.f), y = Random::Range(-10.f, 10.f);
        if (gasObject) {
            const Ref<Object> cloud = Hits::Leave(gasObject, Position() + Vec2{x, y}, GetSourceObject(), damageInfo.levels);
            const Ref<BulletGas> gas = cloud->Get<BulletGas>();
            // Overrides the sides of the template: this gas hurts heroes as well as enemies.
            gas->hit_enemy = gas->hit_player = true;
        }
        co_await Seconds{sixtieth};
    }
}

void ExplodeEnergy::WhenStarted() {
    if (!hit_player && BattleData::data().HasBuff(emBuff::MasterLaser)) object()->SetLocalScale(object()->LocalScale() * scaleFactor);
}
void ExplodeEnergy::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    ExplodeDamageCarrier::UpdateInfo(std::move(bullet), hit);
    source_object = bulletInfo.sourceObject;
    // Getting its records starts it, as getting its source does for a plain clone. Each of the two
    // calls shakes the camera and plays the sound, so a maker should use one of them.
    ExplodeStart();
}
void ExplodeEnergy::SetSourceObject(Ref<Object> value) {
    source_object = value;
    ExplodeStart();
}
void ExplodeEnergy::ExplodeStart() {
    GameUtil::CameraShake(1);
    Hits::Play(audio_clip);
    Destroy(object(), 1);
}

void ExplodeEnergy::TriggerEnter(Ref<Collider> other) {
    StrikeWithBlast({BlastElement::energy, Position(), DamageOr(damage), 3, hit_player, hit_enemy, source_object, bulletInfo.camp}, other);
}

void ExplodeEffectTrigger::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    bulletInfo = std::move(bullet);
    damageInfo = hit;
    Reactive();
    // From here on Spawn passes on source and levels, no longer the bullet's whole records.
    useParentInfo = false;
}

void ExplodeEffectTrigger::WhenDisabled() {
    RGBulletEffectTrigger::WhenDisabled();
    // Spawn may have forced the bullet's end; without this the next use would start with that
    // state.
    destroyState = own_state;
}

void ExplodeEffectTrigger::TriggerWith(Ref<Collider>, bool isCritic, bool) {
    // With a probability of 30 the rolls 0 to 29 leave something, critical or not; with 0 the
    // critical hit alone decides.
    if (active && (probability != 0 ? Random::Range(0, 100) < probability : isCritic)) Spawn();
}
// Asks for no roll: a bullet that ends leaves its creation whatever the probability, unless
// destroyAfterCreate is set and it has left one already.
void ExplodeEffectTrigger::OnBulletDestroy() { Spawn(); }

void ExplodeEffectTrigger::Spawn() {
    if ((destroyAfterCreate && exploded) || !creation) return;
    const Ref<RGBullet> own = GetInParents<RGBullet>(true);
    if (useParentInfo) {
        const Ref<Object> made = Clone(creation, Position(), {}, Hits::TempObjects());
        if (const Ref<DamageCarrier> blast = made->Get<DamageCarrier>(); blast && own) blast->UpdateInfo(own->bulletInfo, own->damageInfo);
    } else
        Hits::Leave(creation, Position(), GetBulletSourceObject(), own ? own->damageInfo.levels : 0);
    Hits::Play(audioClip);
    if (destroyAfterCreate) destroyState = emDestroyState::ForceDestroy;
    // Together with destroyAfterCreate this keeps the bullet's end, which calls Spawn again, from
    // leaving a second one.
    exploded = true;
}

void EnemyOnlyTrigger::TriggerWith(Ref<Collider> other, bool, bool) {
    const bool character = other->Tag() == "Body_P" || other->Tag() == "Body_E";
    // Set anew at each touch, so a wall passed earlier does not keep the bullet alive when it
    // meets a character.
    destroyState = character ? emDestroyState::ForceDestroy : emDestroyState::ForceAlive;
}

CLASS(ExplodeDamageCarrier, DamageCarrier) {}
CLASS(Explode, ExplodeDamageCarrier) {
    FIELDS(big_clip, small_clip, hit_player, hit_enemy, small, damage, buff_fire, fire_rate, smoke_object);
}
CLASS(ExplodeDizzy, Explode) {}
CLASS(ExplodeNuclear, Explode) { FIELDS(gasObject); }
CLASS(ExplodeEnergy, ExplodeDamageCarrier) { FIELDS(audio_clip, hit_player, hit_enemy, damage, scaleFactor); }
CLASS(ExplodeEffectTrigger, RGBulletEffectTrigger) { FIELDS(creation, probability, useParentInfo, destroyAfterCreate, audioClip); }
CLASS(EnemyOnlyTrigger, RGBulletEffectTrigger) {}
