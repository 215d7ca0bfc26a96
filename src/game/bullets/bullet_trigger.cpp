/*
 * Decides what a projectile's touch does. TriggerEnter first asks Reaches whether the touch counts
 * yet; one that doesn't waits in a list and is tried again while contact lasts. A touch that
 * counts is handled as wall, sword or target, then passed to the effects, whose wishes are weighed
 * with the outcome to settle whether the bullet ends. Effects join the trigger when they start and
 * also scale its damage. Whatever the bullet leaves behind gets its side, levels and source from
 * it.
 */
#include "game/bullets/bullet_trigger.h"

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/bullets/takes_sides.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/triggers/buff_triggers.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"
#include "game/weapons/weapon_property.h"

// Effects.

Ref<RGBullet> RGBulletEffectTrigger::bullet() {
    // Found once and then kept; while there is none, each call searches again.
    if (!_bullet) _bullet = GetInParents<RGBullet>(true);
    return _bullet;
}

Ref<RGBulletTrigger> RGBulletEffectTrigger::bulletTrigger() {
    if (!_bulletTrigger) _bulletTrigger = GetInParents<RGBulletTrigger>(true);
    return _bulletTrigger;
}

void RGBulletEffectTrigger::WhenStarted() {
    if (const Ref<RGBulletTrigger> trigger = bulletTrigger()) trigger->AddEffectTrigger(this);
}

void RGBulletEffectTrigger::WhenDisabled() {
    // Nothing here switches it on again, so a temporary effect has to be made active anew for the
    // next flight.
    if (isTemp) active = false;
}

Ref<Object> RGBulletEffectTrigger::GetBulletSourceObject() {
    const Ref<RGBullet> own = bullet();
    return own ? own->source_objcet : Ref<Object>();
}

// The trigger's numbers.

void RGBulletTrigger::WhenCreated() { critic_factor = BattleData::data().criticRate; }

Ref<RGBullet> RGBulletTrigger::the_bullet() {
    if (!_bullet) _bullet = GetInParents<RGBullet>(true);
    return _bullet;
}

void RGBulletTrigger::ChangeColor(Colour targetColor, Template) {
    // Done for whatever object this sits on, while BulletFactory::ChangeColor does it only for one
    // with an RGBullet.
    PrefabPool::Inst()->RemoveUsingObject(object());
    Tint(object(), targetColor);
}

void RGBulletTrigger::SetInfo(int amount, int side, bool through, int push, int percent) {
    // The flag becomes a count of 255. A bool argument picks this overload and an int the next, so
    // passing 1 means one further target and not all.
    SetInfo(amount, side, through ? 255 : 0, push, percent);
}

void RGBulletTrigger::SetInfo(int amount, int side, int through, int push, int percent) {
    damage = amount;
    camp = side;
    repel = push;
    critical = percent;
    SetThroughCount(through);
}

void RGBulletTrigger::SetInfo(DamageInfo info) { SetInfo(info.damage, info.camp, info.throughCount, info.repel, info.critic); }

void RGBulletTrigger::AddAttribuet(emWeaponProperty property, float value) {
    // The value is cut to a whole number: 2.9 adds 2. Properties other than these three change
    // nothing.
    if (property == emWeaponProperty::Atk) damage += int(value);
    if (property == emWeaponProperty::Critic) critical += int(value);
    if (property == emWeaponProperty::Through) SetThroughCount(_through_count + int(value));
}

int RGBulletTrigger::GetFinalDamage() {
    if (!makeDamage) return 0;
    float factor = 1;
    for (const Ref<RGBulletEffectTrigger>& effect : effectTriggers)
        if (effect) factor *= effect->damageFactor;
    // The factors multiply and the result is cut once, at the end: damage 7 with factors 1.5 and 1
    // gives 10.
    return int(float(damage) * factor);
}

float RGBulletTrigger::GetDamageFactor() { return has_ice_buff && BattleData::data().HasBuff(emBuff::ShieldIce) ? .5f : 1; }

float ElementalCriticFactor() {
    const BattleData& run = BattleData::data();
    return run.HasBuff(emBuff::MasterElementCritic) ? run.criticRate : 1;
}

void RGBulletTrigger::AddEffectTrigger(Ref<RGBulletEffectTrigger> trigger) {
    effectTriggers.push_back(trigger);
    if (!trigger->LeavesBuff()) return;
    // An effect that leaves a buff takes the place of the run's critical rate: criticals then
    // multiply by 1, unless MasterElementCritic keeps the rate.
    critic_factor = ElementalCriticFactor();
    if (trigger->LeavesIce()) has_ice_buff = true;
}

void RGBulletTrigger::RemoveEffectTrigger(Ref<RGBulletEffectTrigger> trigger) {
    const auto at = std::find(effectTriggers.begin(), effectTriggers.end(), trigger);
    if (!trigger || at == effectTriggers.end()) return;
    effectTriggers.erase(at);
    if (!trigger->LeavesBuff()) return;
    const BattleData& run = BattleData::data();
    // Starts again from the run's rate and falls back to 1 if another effect in the list still
    // leaves a buff.
    critic_factor = run.criticRate;
    if (!run.HasBuff(emBuff::MasterElementCritic))
        for (const Ref<RGBulletEffectTrigger>& effect : effectTriggers)
            if (effect && effect->LeavesBuff()) critic_factor = 1;
    if (trigger->LeavesIce()) has_ice_buff = false;
}

void RGBulletTrigger::RemoveAllEffect() {
    effectTriggers.clear();
    // Buff effects on this object are destroyed as well; other effects only leave the list.
    for (const Ref<BuffEffectTrigger>& effect : object()->GetAll<BuffEffectTrigger>()) Destroy(effect);
}

// The hit.

// Whether it goes on to the touch's effects: a strike of the other side ends a bullet, or sends it back.
bool RGBulletTrigger::MeetSword(const Ref<Collider>& sword) {
    BattleData& run = BattleData::data();
    // False ends the touch in TriggerEnter, before sparks and effects, and the bullet flies on.
    if (run.CompareFactor(emBattleFactor::MelleWeaken)) return false;
    const Ref<DamageCarrier> theirs = sword->GetInParents<DamageCarrier>(), own = carrier();
    // Only a player's strike parries, and only a bullet hostile to it.
    if (!theirs || !own || !theirs->IsPlayerBullet() || !theirs->IsEnemy(own->camp)) return false;
    theirs->OnParry();
    Hits::Play(Sound::Named("parry"));
    // It is the striker's from now on, with all that comes of it.
    camp = own->camp = theirs->camp;
    const Ref<RGBullet> bullet = the_bullet();
    if (bullet) {
        const Ref<OffensiveInterface> striker = sword->GetInParents<OffensiveInterface>();
        // A strike without an OffensiveInterface still names its source in its records.
        bullet->source_objcet = striker ? striker->GetSourceObject() : theirs->bulletInfo.sourceObject;
        bullet->SetHitOn(true);
        // A rebound bullet must live, so this leaves before the forced end below and skips the
        // effects.
        if (run.HasBuff(emBuff::MasterSwordRebound) && bullet->can_rebound) return bullet->ReboundBullet(), false;
    }
    // The forced kind, because an effect's ForceAlive would overrule a plain Destroy.
    need_destory = emDestroyState::ForceDestroy;
    return true;
}

void RGBulletTrigger::WhenDisabled() {
    // A pooled object flies again, and must not start with the touches and the wall of its last
    // flight.
    grazed.clear();
    has_grazed_wall = false;
    first_wall_at = 0;
}

void RGBulletTrigger::LeaveShooter() {
    if (has_grazed_wall) return;  // while it still glided beside him
    const Ref<RGBullet> bullet = the_bullet();
    // Reaches looks from floor level, so without a shooter the bullet's own place is lowered by
    // eye_height.
    SetOff(bullet && bullet->source_objcet ? FeetOf(bullet->source_objcet) : Position() - eye_height);
}
void RGBulletTrigger::SetOff(Vec2 floor) {
    set_off = floor;
    has_grazed_wall = false;
    first_wall_at = 0;
}

// One that begins close to a foe who leans on a wall touches both at once, and hears of the wall first. It then goes back by a
// step, once, and meets him.
bool RGBulletTrigger::WaitForFoe(const Collider& shape) {
    if (carrier()->IsEnemyBullet()) return false;
    const double now = Time::Now();
    const bool first = first_wall_at == 0;
    if (first) first_wall_at = now;
    // The wait holds only within the instant of the first wall touch. Touched at 12.50, the wall
    // is put off at 12.50 and counts at 12.52, so a foe nearby can't keep a bullet in a wall for
    // long.
    if (now > first_wall_at) return false;
    const Rect covered = shape.Bounds();
    if (!Physics::OverlapBox(covered.Centre(), covered.Size(), 0, MaskOf(layer_body_e))) return false;
    // It comes here once more: a fast one that passes through him would be behind a thin wall by then.
    const Ref<RGBullet> bullet = the_bullet();
    // One step back along its way: at speed 10 and a step of .02 that is .2 units. Only the first
    // wall does this, or two walls touched at once would throw it back twice.
    if (first && bullet->rigid2d) bullet->object()->Translate(bullet->rigid2d->Velocity() * -Time::step);
    return true;
}

bool RGBulletTrigger::Reaches(const Ref<Collider>& other) {
    const Ref<RGBullet> bullet = the_bullet();
    const Ref<Collider> shape = Get<Collider>();
    // Without a bullet above it or a shape of its own there is nothing to measure, so each touch
    // counts.
    if (!bullet || !shape) return true;
    if (other->Tag() == "Wall") {
        // The order matters: WaitForFoe starts its clock and may move the bullet, so it is asked
        // only about a wall that would really be hit.
        if (bullet->MeetsWall(other, shape) && !WaitForFoe(*shape)) return true;
        has_grazed_wall = true;
    } else {
        const Ref<Object>& shooter = bullet->source_objcet;
        // After grazing a wall the bullet may overlap something on the far side. That counts only
        // if it can be seen from where the shot set off or from where the shooter stands now.
        const auto seen_from = [&](Vec2 floor) { return InSight(floor, other->Position(), stops_shots); };
        // He may have gone on since; and what circles around him has gone with him.
        if (!has_grazed_wall || !shooter || seen_from(set_off) || seen_from(FeetOf(shooter))) return true;
    }
    // TriggerStay asks again about what is put here.
    grazed.push_back(other);
    return false;
}

void RGBulletTrigger::TriggerStay(Ref<Collider> other) {
    // Taken out before the new try, because Reaches puts it back if it still doesn't count. A
    // touch that has counted is no longer listed, so staying in contact doesn't hit again.
    if (std::erase(grazed, other) > 0) TriggerEnter(other);
}
// What leaves before its touch counted is never hit by it.
void RGBulletTrigger::TriggerExit(Ref<Collider> other) { std::erase(grazed, other); }

// The way out of a wall for one that is large or fast, and may be in it when it is told: whatever it leaves there, sparks, splinters, a
// blast or a cloud, belongs on its shooter's side.
static Vec2 OutOfWall(const RGBullet& bullet, const Collider& shape, Vec2 place) {
    constexpr float back = 1, worth_it = .02f;  // units
    const Vec2 way = bullet.rigid2d ? bullet.rigid2d->Velocity().Normalized() : Vec2(), size = shape.Bounds().Size();
    const Vec2 before = place - way * back;
    // A zero vector means no shift. If the point one unit back is in a wall too, there is no near
    // side to return to.
    if (Physics::OverlapPoint(before, stops_shots)) return {};  // it bores through
    // Half the shorter side serves as the clearance: a shape of 2 by .5 asks for .25.
    const Vec2 out = BeforeWall(before, place, std::min(size.x, size.y) / 2) - place;
    return out.Length() > worth_it ? out : Vec2();
}

Blow RGBulletTrigger::BlowTo(const Collider& other) {
    const Ref<RGBullet> bullet = the_bullet();
    const Ref<DamageCarrier> own = carrier();
    const bool to_box = other.Tag() == "Box";
    Blow blow;
    blow.damage = GetFinalDamage();
    // Ice halves what enemy bullets do, except to boxes, and the result is cut: 5 becomes 2.
    if (own->IsEnemyBullet() && !to_box) blow.damage = int(GetDamageFactor() * float(blow.damage));
    blow.repel = repel;
    blow.critical = critical;
    blow.critic_factor = critic_factor;
    blow.camp = to_box ? camp : own->camp;
    if (rigid2d) blow.direction = rigid2d->Velocity();
    // The bullet's source comes first, since a parry changes that one and not the one in the
    // records.
    blow.source = bullet ? bullet->source_objcet : own->bulletInfo.sourceObject;
    blow.passes_boxes = Share(own->damageInfo.damageType, emDamageType::IgnoreBox);
    blow.passes_corpses = true;
    blow.says_zero = show_zero_dmg;
    blow.critical_for_all = true;
    return blow;
}

void RGBulletTrigger::TriggerEnter(Ref<Collider> other) {
    const Ref<DamageCarrier> own = carrier();
    // The carrier is checked first, as WaitForFoe uses it unchecked.
    if (!own || !Reaches(other)) return;
    // Each touch is judged afresh; the verdict on the last one must not carry over.
    need_destory = emDestroyState::None;
    bool critic = false;
    Vec2 out;
    if (other->Tag() == "Wall") {
        need_destory = emDestroyState::Destroy;
        const Ref<RGBullet> bullet = the_bullet();
        const Ref<Collider> shape = Get<Collider>();
        if (bullet && shape) out = OutOfWall(*bullet, *shape, PlaceBelow());
        // Moved before sparks and effects, so that these appear on the near side. A shift other
        // than zero implies that there is a bullet.
        if (out != Vec2()) bullet->object()->Translate(out);
    } else if (other->Tag() == "Sword") {
        if (!MeetSword(other)) return;
    } else {
        // A hero who is hurt, even by nothing, is safe for a moment: the blast of a rocket that hit him would find him so.
        const bool only_touches = !makeDamage && own->IsEnemyBullet() && other->Tag() == "Body_P";
        const Landed hit = only_touches ? Landed{Struck::hero} : Hits::Strike(BlowTo(*other), other);
        // A strike that didn't land leaves no spark, sets off no effect and costs no passage.
        if (!hit) return;
        critic = hit.critical;
        // Each enemy passed uses up one: with a count of 2 it goes through two enemies and ends in
        // the third. Boxes cost nothing, and neither does a critical on an enemy with
        // MasterThough. Without can_through, any other landed hit ends it.
        if (hit.whom == Struck::enemy && critic && BattleData::data().HasBuff(emBuff::MasterThough)) {
            // It passes for nothing.
        } else if (!can_through || (hit.whom == Struck::enemy && _through_count < 1))
            need_destory = emDestroyState::Destroy;
        else if (hit.whom != Struck::box)
            SetThroughCount(_through_count - 1);
    }
    OnHit(other, critic);
    const Ref<HitAnswer> answer = other->Get<HitAnswer>();
    Hits::Spark(answer && answer->instead_of == hit_object ? answer->spark : hit_object, Position(), critic);
    // A copy, since an effect may add or remove effects while it runs.
    const auto effects = effectTriggers;
    for (const Ref<RGBulletEffectTrigger>& effect : effects)
        if (effect) effect->TriggerWith(other, critic, can_through);
    // After the effects have run, so that a destroyState they set during this touch is heeded.
    CheckDestroyState();
    // A bullet that an effect keeps alive gets its shift out of the wall undone, or it would lose
    // ground at each wall it passes.
    if (need_destory == emDestroyState::Destroy || need_destory == emDestroyState::ForceDestroy)
        DestroyBullet(other);
    else if (const Ref<RGBullet> bullet = out != Vec2() ? the_bullet() : Ref<RGBullet>())
        bullet->object()->Translate(-out);  // it flies on
}

// Strongest first: ForceDestroy, ForceAlive, Destroy, None. The order of the effects therefore
// doesn't matter: at a wall, which asks for Destroy, one ForceAlive keeps the bullet whether it
// comes before or after another effect's Destroy.
void RGBulletTrigger::CheckDestroyState() {
    for (const Ref<RGBulletEffectTrigger>& effect : effectTriggers) {
        if (!effect) continue;
        const emDestroyState wish = effect->destroyState;
        if (wish == emDestroyState::ForceDestroy)
            need_destory = wish;
        else if (need_destory == emDestroyState::None || need_destory == emDestroyState::Destroy) {
            if (wish == emDestroyState::ForceAlive || (wish == emDestroyState::Destroy && need_destory == emDestroyState::None))
                need_destory = wish;
        }
    }
}

void RGBulletTrigger::DestroyBullet(Ref<Collider>) {
    // The effects hear of the end before anything is stored, while the bullet is still in its
    // place.
    const auto effects = effectTriggers;
    for (const Ref<RGBulletEffectTrigger>& effect : effects)
        if (effect) effect->OnBulletDestroy();
    // The parent goes back with this object below it, so the rest is skipped. With stop_parent the
    // bullet is stopped and only this object is stored.
    if (destory_parent) return PrefabPool::Inst()->Store(object()->Parent());
    if (stop_parent)
        if (const Ref<RGBullet> bullet = the_bullet()) bullet->StopBullet();
    PrefabPool::Inst()->Store(object());
}

Ref<Object> RGBulletTrigger::LeaveBehind(const Template& kind) {
    if (!kind) return {};
    // Kept under the temporary objects and not under the bullet, so that it doesn't go back to the
    // pool with it.
    const Ref<Object> left = Clone(kind, PlaceBelow(), {}, Hits::TempObjects());
    HandOver(left);
    return left;
}

Vec2 RGBulletTrigger::PlaceBelow() {
    const Ref<RGBullet> bullet = the_bullet();
    // Takes off the height at which it is drawn: at y 3 with a height of 1, the place on the floor
    // is y 2.
    return Position() - Vec2{0, bullet ? bullet->Height() : 0};
}

void RGBulletTrigger::HandOver(const Ref<Object>& left) {
    const Ref<RGBullet> bullet = the_bullet();
    // Only a bullet marked by a parry makes what it leaves change sides.
    if (const Ref<TakesSides> turncoat = bullet && bullet->hitOn() ? left->Get<TakesSides>() : Ref<TakesSides>()) {
        turncoat->TakeSide(bullet->camp);
        PrefabPool::Inst()->RemoveUsingObject(left);
    }
    // Its own damage grows by as much as the bullet's has.
    if (const Ref<DamageCarrier> blast = left->Get<DamageCarrier>(); blast && bullet) blast->damageInfo.levels = bullet->damageInfo.levels;
    // After a parry the source is the striker's, so what this does is credited there.
    Hits::Credit(left, bullet ? bullet->source_objcet : Ref<Object>());
}

void RGBulletBuffTrigger::OnTaken() {
    RGBulletTrigger::OnTaken();
    // The same object can be taken many times; adding without looking would pile up one more
    // effect each time.
    object()->GetOrAdd<BuffEffectTrigger>()->buff = buff;
}

CLASS(HitAnswer, Component) { FIELDS(instead_of, spark); }
CLASS(RGBulletEffectTrigger, Behaviour) {
    FIELDS(damageFactor, isTemp, active, destroyState);
    METHODS(Reactive);
}
CLASS(RGBulletTrigger, DamageTrigger) { FIELDS(show_zero_dmg, destory_parent, stop_parent, makeDamage); }
CLASS(RGBulletTriggerWall, RGBulletTrigger) {}
CLASS(RGBulletBuffTrigger, RGBulletTrigger) { FIELDS(buff); }
