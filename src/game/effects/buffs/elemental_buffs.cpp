/*
 * Makes buffs act on whoever carries them, for a time that an enemy's buff_immune scales in many
 * of them. They find their carrier among their parents, and all but BuffInversDir go by is_enemy,
 * so both must be set before they begin. Some begin in WhenStarted, others already in
 * SetSourceObject, which then serves as a starting signal and ignores its argument. A buff that
 * finds no fitting carrier generally destroys itself.
 */
#include "game/effects/buffs/elemental_buffs.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/characters/heroes/necromancer.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/thunder.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/relatives.h"
#include "game/foundation/util/sight.h"
#include "game/run/music_manager.h"

// The carrier's shadow tells how big the effect on it should be. Without such a child the size is
// 1.
static float ShadowSize(const Ref<Object>& carrier, const char* shadow = "shadow_lock") {
    const Ref<Object> found = carrier->Find(shadow);
    return found ? found->LocalScale().x : 1;
}

// Whoever isn't what the buff expects is left alone by it.
Ref<RGEController> BuffOverTime::Enemy() const { return is_enemy ? Above<RGEController>(*this) : Ref<RGEController>(); }
// At most one of Enemy and Hero answers, since is_enemy rules out the other.
Ref<RGController> BuffOverTime::Hero() const { return is_enemy ? Ref<RGController>() : Above<RGController>(*this); }

void BuffFire::WhenStarted() {
    const Ref<RGEController> enemy = Enemy();
    const Ref<RGController> hero = Hero();
    if ((!enemy && !hero) || (hero && hero->ImmunFire())) return Destroy(object());
    // With a buff_time of 6 and a buff_immune of .5, an enemy burns for 3 seconds; a hero burns
    // for all 6.
    Destroy(object(), buff_time * (enemy ? enemy->buff_immune : 1));
    GetHurt();
}
// Queues itself again after each hit. An enemy loses 3 twice a second, or 5 with the talent, a
// hero 1 each second. If neither is found, nothing more is queued.
void BuffFire::GetHurt() {
    if (const Ref<RGEController> enemy = Enemy()) {
        enemy->GetHurt(BattleData::data().HasBuff(emBuff::ShieldFire) ? 5 : 3, source_object);
        CallLater("GetHurt", .5f);
    } else if (const Ref<RGController> hero = Hero()) {
        hero->GetHurt(1, source_object);
        CallLater("GetHurt", 1);
    }
}

void BuffPoison::WhenStarted() {
    constexpr float slower = -.3f;
    const Ref<RGEController> enemy = Enemy();
    const Ref<RGController> hero = Hero();
    if ((!enemy && !hero) || (hero && hero->ImmunGas())) return Destroy(object());
    // The slowing and the buff share this time, so they end together.
    const float time = buff_time * (enemy ? enemy->buff_immune : 1);
    (enemy ? enemy->attribute() : hero->attribute())->ChangeSpeedNE("gas", slower, time);
    Destroy(object(), time);
    GetHurt();
}
void BuffPoison::GetHurt() {
    if (const Ref<RGEController> enemy = Enemy()) {
        enemy->GetHurt(BattleData::data().HasBuff(emBuff::ShieldGas) ? 3 : 2, source_object);
        // Immunity is asked for again at each hit. A hero who gains it meanwhile ends the chain
        // for good, as no further call is queued.
        CallLater("GetHurt", .5f);
    } else if (const Ref<RGController> hero = Hero(); hero && !hero->ImmunGas()) {
        hero->GetHurt(1, source_object);
        CallLater("GetHurt", 2);
    }
}

// Needs source_object by now, to find the necromancer. The listener goes in before the poison
// starts, because that hurts at once and may already kill.
void BuffPlague::WhenStarted() {
    const Ref<C15Controller> necromancer = PartOf<C15Controller>(source_object);
    isStrengthen = Enemy() && necromancer && necromancer->role_attribute->skill_strengthen();
    if (isStrengthen) Enemy()->onEnemyDead.Add(this, &BuffPlague::OnEnemyDead);
    BuffPoison::WhenStarted();
}

// Passes the dead enemy to the necromancer, if he is still there, and hides the buff's own
// picture, which must be on its first child.
void BuffPlague::OnEnemyDead(Ref<RGEController> enemy) {
    const Ref<C15Controller> necromancer = PartOf<C15Controller>(source_object);
    if (!necromancer) return;
    object()->Child(0)->Get<SpriteRenderer>()->SetEnabled(false);
    necromancer->Skill1OnBuffEnemyDead(enemy);
    SetEnabled(false);
}

// Starts the freezing. An enemy who isn't awake, or an immune hero, sheds the buff at once.
void BuffIce::SetSourceObject(Ref<Object>) {
    const Ref<RGEController> enemy = is_enemy ? Above<RGEController>(*this) : Ref<RGEController>();
    const Ref<RGController> hero = is_enemy ? Ref<RGController>() : Above<RGController>(*this);
    if ((!enemy && !hero) || (enemy && !enemy->awake)) return Destroy(object());
    object()->SetLocalScale(ShadowSize(object()->Parent()));
    float time;
    if (enemy) {
        // A buff_time of 2 becomes 3 with the talent, and 1.5 after a buff_immune of .5. A hero
        // would get 1, half of it.
        time = buff_time * (BattleData::data().HasBuff(emBuff::ShieldIce) ? 1.5f : 1) * enemy->buff_immune;
        enemy->Dizzy(time, true);
    } else {
        if (hero->ImmunIce()) return Destroy(object());
        time = buff_time * .5f;
        hero->Dizzy(time);
    }
    CallLater("BuffEnd", time);
}

void BuffIce::BuffEnd() {
    // Whoever ends the ice early must not have the timer end it a second time.
    CancelCalls("BuffEnd");
    // Off its victim, the broken block can outlast it, and AttachBuff no longer finds it there, so
    // new ice can take hold.
    object()->SetParent(Hits::TempObjects());
    if (const Ref<SpriteRenderer> block = Get<SpriteRenderer>()) {
        if (ice_end) block->sprite = ice_end;
        block->SetSortingLayer("Character");
    }
    CallLater("Disappear", 2);
    if (audio_clip) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
    // Disappear comes after 2 seconds, which leaves its animation 1.5.
    Destroy(object(), 3.5f);
}
void BuffIce::Disappear() {
    if (const Ref<Animator> anim = Get<Animator>()) anim->SetTrigger("trigger");
}

// For awake enemies only. The stun and the buff last equally long.
void BuffElectric::WhenStarted() {
    const Ref<RGEController> enemy = is_enemy ? Above<RGEController>(*this) : Ref<RGEController>();
    if (!enemy || !enemy->awake) return Destroy(object());
    const float time = buff_time * enemy->buff_immune;
    enemy->Dizzy(time, false);
    Destroy(object(), time);
}

void BuffElectrification::SetSourceObject(Ref<Object>) {
    // Its lightning names this object as the source, by which OnTargetHurt knows such hits.
    source_object = object();
    target_controller = is_enemy ? Above<RGEController>(*this) : Ref<RGEController>();
    if (!target_controller || !target_controller->awake) return Destroy(object());
    object()->SetLocalScale(ShadowSize(target_controller->object()));
    target_controller->onEnemyHurted.Add(this, &BuffElectrification::OnTargetHurt);
    CallLater("BuffEnd", buff_time * target_controller->buff_immune);
}
// SetSourceObject must have run before, and may have destroyed the buff. The first discharge waits
// for no hit: an empty source passes the test in OnTargetHurt.
void BuffElectrification::WhenStarted() {
    if (!object()->Destroyed()) OnTargetHurt({});
}
// However it ends, nobody calls it afterwards.
void BuffElectrification::WhenDestroyed() {
    if (target_controller) target_controller->onEnemyHurted.Remove(this, &BuffElectrification::OnTargetHurt);
}

// Ignores hits while it cools down, and those from any object of its own name. That includes the
// same buff on a neighbour; otherwise two victims could set each other off without end.
void BuffElectrification::OnTargetHurt(Ref<Object> source) {
    if (!available || !target_controller || (source && source->name == object()->name)) return;
    const std::vector<Ref<Object>> struck =
        NearestInSight(Position(), {.radius = float(max_distance), .walls = stops_lightning}, multiCount);
    // What it does now comes back to it as hits.
    available = false;
    // With a cooling_time of .4, hits at 0, .1 and .3 seconds cause a single discharge, and one at
    // .5 the next.
    CallLater("TurnAvailable", cooling_time);
    for (const Ref<Object>& one : struck)
        if (one) Lightning(one);
}

void BuffElectrification::Lightning(const Ref<Object>& target) {
    const Ref<RGEController> enemy = target->Get<RGEController>();
    if (!enemy) return;
    enemy->GetHurt(atk, object());
    // Neighbours get an arc from the buff to them. Only the victim itself goes on to the spark and
    // the sound.
    if (enemy != target_controller) return Thunder::Strike(thunder_object, object(), target, .3f);
    if (thunder_buff) {
        // An e_size of 3 puts the spark 1.5 units up, at a scale of 1.5.
        const float size = float(enemy->e_size) * .5f;
        const Ref<Object> spark = Clone(thunder_buff, target->Position() + Vec2{0, size}, {}, target);
        spark->SetLocalScale(size);
        Destroy(spark, .5f);
    }
    if (audio_clip) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
}

// The hero gets the duration along with the change, so nothing is taken back here.
void BuffCurse::WhenStarted() {
    if (const Ref<RGController> hero = is_enemy ? Ref<RGController>() : Above<RGController>(*this))
        hero->BuffChangeWeaponSpeed(changeValue, buff_time);
    Destroy(object(), buff_time);
}

void BuffInversDir::WhenStarted() {
    const Ref<RGController> hero = Above<RGController>(*this);
    if (!hero || hero->ImmunInversDir()) return Destroy(object());
    hero->move_invers = true;
    // Remembered so that TakeBack can reach him without searching the parents again.
    reversed = hero;
    CallLater("BuffEnd", buff_time);
}
// Runs from both BuffEnd and WhenDestroyed; the second time there is nobody left to turn back.
void BuffInversDir::TakeBack() {
    if (reversed) reversed->move_invers = false;
    reversed = nullptr;
}
void BuffInversDir::BuffEnd() {
    TakeBack();
    RGBuff::BuffEnd();
}
// A buff destroyed before its time, as by its carrier's death, skips BuffEnd, and the hero would
// stay reversed.
void BuffInversDir::WhenDestroyed() { TakeBack(); }

// Leaves the change and its duration with the carrier's attribute, so the buff itself can go at
// once. Only slowing is shortened: with a buff_time of 6, a hero is slowed for 3 seconds but sped
// up for 6.
void BuffChangeSpeed::SetSourceObject(Ref<Object>) {
    const bool faster = changeValue > 0;
    if (const Ref<RGEController> enemy = is_enemy ? Above<RGEController>(*this) : Ref<RGEController>()) {
        if (enemy->awake) enemy->attribute()->ChangeSpeed("speedBuff", changeValue, buff_time * (faster ? 1 : enemy->buff_immune));
    } else if (const Ref<RGController> hero = is_enemy ? Ref<RGController>() : Above<RGController>(*this)) {
        object()->SetLocalScale(ShadowSize(hero->object()));
        hero->attribute()->ChangeSpeed("speedBuff", changeValue, buff_time * (faster ? 1 : .5f));
    }
    Destroy(object());
}
void BuffChangeSpeed::WhenStarted() {
    // If SetSourceObject has run, the change is already made and the object destroyed. Otherwise a
    // hero gets it here, for the full time either way.
    if (object()->Destroyed()) return;
    if (const Ref<RGController> hero = is_enemy ? Ref<RGController>() : Above<RGController>(*this))
        hero->attribute()->ChangeSpeed("speedBuff", changeValue, buff_time);
    Destroy(object());
}

CLASS(BuffOverTime, RGBuff) { METHODS(GetHurt); }
CLASS(BuffFire, BuffOverTime) {}
CLASS(BuffPoison, BuffOverTime) {}
CLASS(BuffPlague, BuffPoison) {}
CLASS(BuffIce, RGBuff) {
    FIELDS(ice_end, audio_clip);
    METHODS(Disappear);
}
CLASS(BuffElectric, RGBuff) {}
CLASS(BuffElectrification, RGBuff) {
    FIELDS(max_distance, multiCount, atk, cooling_time, audio_clip, thunder_object, thunder_buff);
    METHODS(TurnAvailable);
}
CLASS(BuffCurse, RGBuff) { FIELDS(changeValue); }
CLASS(BuffInversDir, RGBuff) {}
CLASS(BuffChangeSpeed, RGBuff) { FIELDS(changeValue); }
