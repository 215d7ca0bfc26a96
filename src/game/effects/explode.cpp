/*
 * Deals the damage, push and burning of explosions, and sets them off from bullets. Explode and
 * ExplodeEnergy use their own damage until UpdateInfo hands them a bullet's. ExplodeStart makes
 * the noise and schedules the end, while TriggerEnter sorts what is touched by its tag into enemy,
 * hero, pet or box. Explode and ExplodeDizzy describe their blow in a Blast and share Hit;
 * ExplodeEnergy deals its own and gives no buff. ExplodeEffectTrigger sits on a bullet and clones
 * a creation that inherits the bullet's info or its source.
 */
#include "game/effects/explode.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/effects/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/run/game_util.h"
#include "game/foundation/run/music_manager.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/box.h"

static void Play(const Sound& sound) {
    if (sound) RGMusicManager::GetInstance()->PlayEffect(sound);
}

void ExplodeDamageCarrier::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    DamageCarrier::UpdateInfo(std::move(bullet), hit);
    // From here on TriggerEnter reads damageInfo and bulletInfo in place of the explosion's own
    // fields.
    customExplode = true;
}

void Explode::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    ExplodeDamageCarrier::UpdateInfo(std::move(bullet), hit);
    // Read from the stored bulletInfo, because the parameter has been moved from.
    source_object = bulletInfo.sourceObject;
}

void Explode::ExplodeStart() {
    if (anim) anim->SetTrigger(small ? "explode_small" : "explode");
    GameUtil::CameraShake(small ? 1 : 2);
    Play(small ? small_clip : big_clip);
    // Without a smoke_object there are no remains, and nothing to destroy later.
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

void Explode::TriggerEnter(Ref<Collider> other) {
    const int hard = customExplode ? damageInfo.damage : damage;
    // The cap of most_push holds for enemies; Hit works out the push on heroes and pets itself, as
    // three times the damage.
    Hit(other, {hard, customExplode ? bulletInfo.sourceObject : GetSourceObject(), buff_fire ? buff_fire->name : "",
                std::min(float(3 * hard), Hits::most_push), true});
}

bool Explode::RollBuff(const Ref<Object>& target, const Blast& blast, bool is_enemy) {
    // A fire_rate of 30 succeeds on rolls from 0 to 29. A target that already has a child of the
    // buff's name gets no second one, which is why the clone is given exactly that name below.
    if (Random::Range(0, 100) >= fire_rate || !buff_fire || target->Find(blast.buff_name)) return false;
    const Ref<Object> given = Clone(buff_fire, target->Position());
    if (const Ref<RGBuff> buff = given->Get<RGBuff>()) buff->is_enemy = is_enemy;
    given->name = blast.buff_name;
    given->SetParent(target);
    // Has to follow SetParent: a mark such as EnemyMark searches its parents for its enemy while
    // it takes the source.
    if (const Ref<OffensiveInterface> buff = given->Get<OffensiveInterface>()) buff->SetSourceObject(blast.source);
    return true;
}

static void CountKill() {
    int& kills = StatisticData::data().explode_kill_enemy;
    // Stops at the largest int, where one more would overflow.
    if (kills == std::numeric_limits<int>::max()) return;
    AchieveInfos::info().CheckUnlock(emAchievementType::BoomKillCount, ++kills);
}

// An enemy takes the full damage, a hero or pet half, and a quarter with ImmunFire or ShieldFire.
// Whole numbers round down: a blast of 6 costs a hero 3, or 1 if he is immune, and a blast of 3
// then costs him nothing.
void Explode::Hit(const Ref<Collider>& other, const Blast& blast) {
    const std::string& tag = other->Tag();
    const Vec2 away = other->Position() - Position();
    const Ref<Object> target = other->object();
    if (tag == "Body_E" && hit_enemy) {
        const Ref<RGEController> enemy = target->Get<RGEController>();
        if (!enemy) return;
        enemy->GetForce(away, blast.enemy_push);
        // Noted before the damage, so that a blast on a corpse doesn't count as a kill.
        const bool was_dead = enemy->dead;
        enemy->GetHurt(blast.damage, blast.source);
        if (blast.counts && is_explode_box && !was_dead && enemy->dead) CountKill();
        // Whoever has less than 1 hp left after the blow gets no buff.
        if (enemy->role_attribute->hp >= 1) RollBuff(target, blast, true);
    } else if (tag == "Body_P" && hit_player) {
        const Ref<RGController> hero = target->Get<RGController>();
        if (!hero) return;
        hero->GetForce(away, float(3 * blast.damage));
        // Leaves before RollBuff, so an immune hero doesn't catch fire either.
        if (hero->ImmunFire()) return hero->GetHurt(blast.damage / 4, blast.source);
        hero->GetHurt(blast.damage / 2, blast.source);
        if (hero->attribute()->hp >= 1) RollBuff(target, blast, false);
    } else if (tag == "Pet" && hit_player) {
        const Ref<RGPetController> pet = target->Get<RGPetController>();
        if (!pet) return;
        pet->GetForce(away, float(3 * blast.damage));
        pet->GetHurt(blast.damage / (BattleData::data().HasBuff(emBuff::ShieldFire) ? 4 : 2));
    } else if (tag == "Box")
        if (const Ref<RGBox> box = other->GetInParents<RGBox>()) box->Hit(blast.damage, blast.source, bulletInfo.camp);
}

// Uses its own damage even when a bullet has passed its info on. The push of 0 is for enemies;
// heroes and pets are still pushed by Hit.
void ExplodeDizzy::TriggerEnter(Ref<Collider> other) { Hit(other, {damage, bulletInfo.sourceObject, "buff_ele", 0, false}); }

void ExplodeNuclear::ExplodeStart() {
    if (anim) anim->SetTrigger("explode_nuclear");
    GameUtil::CameraShake(3);
    Play(big_clip);
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->CavansShutter();
    // Five times the explosion's own scale, and with no timed removal here, unlike in Explode.
    LeaveRemains(5);
    StartRoutine(LeaveGas());
    Destroy(object(), 1.5f);
}

Routine ExplodeNuclear::LeaveGas() {
    constexpr int clouds = 21;
    for (int i = 0; i < clouds; ++i) {
        const float x = Random::Range(-10.f, 10.f), y = Random::Range(-10.f, 10.f);
        if (gasObject) {
            const Ref<Object> cloud = Clone(gasObject, Position() + Vec2{x, y}, {}, Hits::TempObjects());
            if (const Ref<OffensiveInterface> gas = cloud->Get<OffensiveInterface>()) gas->SetSourceObject(GetSourceObject());
            UNBUILT("gas that harms everybody");
        }
        // Spreads the cloning over 21 frames, about a third of a second at 60 frames a second,
        // well within the 1.5 seconds that the explosion has left.
        co_await NextFrame{};
    }
}

void ExplodeEnergy::WhenStarted() {
    // The talent enlarges just those blasts that spare the hero's side.
    if (!hit_player && BattleData::data().HasBuff(emBuff::MasterLaser)) object()->SetLocalScale(object()->LocalScale() * scaleFactor);
}
void ExplodeEnergy::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    ExplodeDamageCarrier::UpdateInfo(std::move(bullet), hit);
    ExplodeStart();
}
// Like UpdateInfo, this sets the blast off at once, so a caller uses one of the two; both together
// would shake and sound twice.
void ExplodeEnergy::SetSourceObject(Ref<Object> value) {
    source_object = value;
    ExplodeStart();
}
void ExplodeEnergy::ExplodeStart() {
    GameUtil::CameraShake(1);
    Play(audio_clip);
    Destroy(object(), 1);
}

// Shares out damage as Explode does, but without a relief for immunity: a blast of 5 costs a hero
// or a pet 2.
void ExplodeEnergy::TriggerEnter(Ref<Collider> other) {
    const int hard = customExplode ? damageInfo.damage : damage;
    const std::string& tag = other->Tag();
    const Vec2 away = other->Position() - Position();
    if (tag == "Body_E" && hit_enemy) {
        const Ref<RGEController> enemy = other->Get<RGEController>();
        if (!enemy) return;
        enemy->GetForce(away, std::min(float(3 * hard), Hits::most_push));
        enemy->GetHurt(hard, source_object);
    } else if (tag == "Body_P" && hit_player) {
        const Ref<RGController> hero = other->Get<RGController>();
        if (!hero) return;
        hero->GetForce(away, float(3 * hard));
        hero->GetHurt(hard / 2, source_object);
    } else if (tag == "Pet" && hit_player) {
        const Ref<RGPetController> pet = other->Get<RGPetController>();
        if (!pet) return;
        pet->GetForce(away, float(3 * hard));
        pet->GetHurt(hard / 2);
    } else if (tag == "Box")
        if (const Ref<RGBox> box = other->GetInParents<RGBox>()) box->Hit(hard, source_object, 0);
}

void ExplodeEffectTrigger::UpdateInfo(BulletInfo bullet, DamageInfo hit) {
    bulletInfo = std::move(bullet);
    damageInfo = hit;
    Reactive();
    // After this, Spawn credits the creation to the bullet's source and no longer copies the info
    // of a parent bullet.
    useParentInfo = false;
}

void ExplodeEffectTrigger::TriggerWith(Ref<Collider>, bool isCritic, bool) {
    // With a probability set, the roll alone decides and critical hits don't matter; with 0,
    // critical hits alone set it off.
    if (active && (probability != 0 ? Random::Range(0, 100) < probability : isCritic)) Spawn();
}
void ExplodeEffectTrigger::OnBulletDestroy() { Spawn(); }

void ExplodeEffectTrigger::Spawn() {
    // With destroyAfterCreate, a hit spawns and then forces the bullet's end, which calls Spawn
    // again through OnBulletDestroy; exploded stops that second one. Without it, one bullet may
    // spawn repeatedly.
    if ((destroyAfterCreate && exploded) || !creation) return;
    const Ref<Object> made = Clone(creation, Position(), {}, Hits::TempObjects());
    const Ref<RGBullet> own = GetInParents<RGBullet>(true);
    if (useParentInfo) {
        if (const Ref<DamageCarrier> blast = made->Get<DamageCarrier>(); blast && own) blast->UpdateInfo(own->bulletInfo, own->damageInfo);
    } else if (const Ref<OffensiveInterface> blast = made->Get<OffensiveInterface>())
        blast->SetSourceObject(GetBulletSourceObject());
    Play(audioClip);
    if (destroyAfterCreate) destroyState = emDestroyState::ForceDestroy;
    exploded = true;
}

void EnemyOnlyTrigger::TriggerWith(Ref<Collider> other, bool, bool) {
    const bool character = other->Tag() == "Body_P" || other->Tag() == "Body_E";
    // Heroes count as well as enemies. Whatever else it meets, such as a pet or a box, leaves the
    // bullet alive.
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
