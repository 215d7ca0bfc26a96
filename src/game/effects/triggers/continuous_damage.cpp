/*
 * Hurts everybody within a radius round after round, with damage that climbs to a set multiple.
 * Damaging runs until it is stopped, strikes enemies and heroes as the two flags allow, and calls
 * OnMakeDamage for each body hurt and OnLoop after each round. BloodHoleTrigger uses the former to
 * send a BloodDot from the enemy to the hero behind the bullet.
 */
#include "game/effects/triggers/continuous_damage.h"

#include "game/bullets/bullet.h"
#include "game/bullets/flight/curving_mote.h"
#include "game/bullets/flight/steering.h"
#include "game/bullets/hits.h"
#include "game/characters/heroes/vampire.h"
#include "game/data/saves/battle_data.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"

void ContinuousDamageTrigger::WhenStarted() {
    RGBulletEffectTrigger::WhenStarted();
    // A new one from the factory has begun already.
    if (!damaging) OnTaken();
}

void ContinuousDamageTrigger::OnTaken() {
    // Two loops side by side would double the hits. Starting over also brings the multiple back to
    // 1.
    damaging.Stop();
    damaging = StartRoutine(Damaging());
}

Routine ContinuousDamageTrigger::Damaging() {
    // Read once per start: a MasterHold gained later does not speed up a loop that is already
    // running.
    const float wait = BattleData::data().HasBuff(emBuff::MasterHold) ? interval / 2 : interval;
    for (int times = 1;; times = std::min(times + 1, max_mul_time)) {
        // Without a bullet, a damage of 2 and a max_mul_time of 3 give 2, 4, 6 and then 6 in every
        // further round.
        tmp_damage = times * (bullet() ? bullet()->damageInfo.Grown(damage) : damage);
        if (hit_enemy)
            for (const Ref<RGEController>& enemy : BodiesAround<RGEController>(Position(), radius, layer_body_e)) {
                enemy->GetHurt(tmp_damage, GetBulletSourceObject());
                OnMakeDamage(enemy);
            }
        if (hit_player && !BattleData::data().HasBuff(emBuff::ShieldFire))
            for (const Ref<RGController>& hero : BodiesAround<RGController>(Position(), radius, layer_body_p)) {
                if (hero->dead) continue;
                hero->GetHurt(tmp_damage, GetBulletSourceObject());
                OnMakeDamage(hero);
            }
        OnLoop();
        co_await Seconds{wait};
    }
}

// A drop of blood that curves its way to a hero, and feeds him if he is the vampire.
class BloodDot : public CurvingMote {
public:
    void EveryFrame() override;
    void SetTarget(Ref<Object> hero);

private:
    Routine AdjustingAngle() override;
};

void BloodDot::SetTarget(Ref<Object> hero) {
    target = hero;
    // The drop faces the hero before it sets off, so the target has to be stored first.
    angle = Way().Angle();
    SetOff();
}

Routine BloodDot::AdjustingAngle() {
    constexpr float step = .04f;  // seconds
    // One that has circled for too long heads straight home.
    for (float patience = 3; target; patience -= step) {
        // Patience lasts about 75 steps of .04 seconds. After that the turning limit rises from
        // angleSpeed to 360, so that the drop can no longer circle its target.
        angle += TurnTowards(Position(), object()->Right(), target->Position(), patience < 0 ? 360 : angleSpeed);
        object()->SetLocalAngle(angle);
        co_await Seconds{step};
    }
    // Reached only when the target is gone, as nothing else ends the loop.
    DestroySelf();
}

void BloodDot::EveryFrame() {
    if (!FlyOn(.75f)) return;
    arrived = true;
    if (const Ref<C07Controller> vampire = target->Get<C07Controller>(); vampire && !vampire->dead) vampire->BatBack(true, false);
    Get<Particles>()->Stop();
    if (const Ref<SpriteRenderer> drop = GetInChildren<SpriteRenderer>()) drop->SetEnabled(false);
    // The drop itself is hidden at once, but the object stays for a second so that particles
    // already in the air can fade.
    CallLater("DestroySelf", 1);
}

void BloodHoleTrigger::OnMakeDamage(Ref<RGEController> enemy) {
    const Ref<Object> source = GetBulletSourceObject();
    // Blood flows only to heroes; other sources get no drop.
    if (!enemy || !source || !source->Get<RGController>()) return;
    target = source;
    Clone(bloodSpot, enemy->Position(), {}, Hits::TempObjects())->Get<BloodDot>()->SetTarget(target);
}

void BloodHoleTrigger::Close() {
    // Stopped first, so that nobody is hurt any more while the hole closes.
    damaging.Stop();
    if (const Ref<Animator> anim = GetInParents<Animator>()) anim->SetBool("closed", true);
    Destroy(bullet() ? bullet()->object() : object(), 1);
    // Has to come before the end of the one second above, or the object would be gone before the
    // call.
    CallLater("ClearBullets", .8f);
}

void BloodHoleTrigger::ClearBullets() {
    for (const Ref<Collider>& found : Physics::OverlapCircleList(Position(), .75f, MaskOf(layer_bullet))) {
        const Ref<RGBulletTrigger> shot = found ? found->GetInChildren<RGBulletTrigger>() : Ref<RGBulletTrigger>();
        // Its own bullet may be among those found and must be left out, or the hole would vanish
        // before it has finished closing.
        if (shot && shot != bulletTrigger() && shot->object()->Active()) shot->DestroyBullet({});
    }
}

CLASS(ContinuousDamageTrigger, RGBulletEffectTrigger) { FIELDS(damage, radius, interval, hit_enemy, hit_player, max_mul_time); }
CLASS(BloodHoleTrigger, ContinuousDamageTrigger) {
    FIELDS(bloodSpot);
    METHODS(Close, ClearBullets);
}
CLASS(BloodDot, CurvingMote) {}
