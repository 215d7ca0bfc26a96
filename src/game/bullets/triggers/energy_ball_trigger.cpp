/*
 * Lets a ball strike again and again without being used up. TriggerEnter passes what it met to
 * Strike, which sends enemies to StrikeEnemy and everything else through Hits::Strike. If
 * something was hit, the effects run, and the ball loses its collider and picture until EndHide
 * brings them back 1.5 seconds later. DestroyBullet isn't called on this path, so the ball
 * outlives its hits.
 */
#include "game/bullets/bullet.h"
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"

// A ball that no hit uses up: it goes out for a moment, and then hits again.
class RGEnergyBallTrigger : public RGBulletTrigger {
public:
    Template buff;  // instead of double damage, with a critical hit

    using RGBulletTrigger::SetInfo;
    void SetInfo(int amount, int side, bool through, int push, int percent) override {
        damage = amount, camp = side, can_through = through, repel = push, critical = percent;
    }
    void OnTaken() override {
        RGBulletTrigger::OnTaken();
        // A call left from the last flight would end a later pause too early. Showing the ball at
        // once undoes a pause it was put away in.
        CancelCalls("EndHide");
        EndHide();
    }
    void TriggerEnter(Ref<Collider> other) override;
    void StartHide() { Show(false); }
    void EndHide() { Show(true); }

    bool IsPlayerBullet() const { return camp != 0; }
    bool IsEnemyBullet() const { return camp == 0; }

private:
    Landed Strike(const Ref<Collider>& other);
    Landed StrikeEnemy(RGEController& enemy);
    Ref<Object> Shooter() { return the_bullet() ? the_bullet()->source_objcet : object()->Parent(); }
    // The chance is in percent, and at 0 no roll succeeds.
    bool Rolls() const { return Random::Range(0, 100) < critical; }
    // The object itself stays active; only touching and drawing are switched.
    void Show(bool shown) {
        if (const Ref<Collider> collider = Get<Collider>()) collider->SetEnabled(shown);
        if (const Ref<SpriteRenderer> picture = Get<SpriteRenderer>()) picture->SetEnabled(shown);
    }
};

Landed RGEnergyBallTrigger::StrikeEnemy(RGEController& enemy) {
    const int amount = GetFinalDamage();
    const bool critic = Rolls();
    // The push grows with the damage and doubles with a critical hit, buff or not: 5 damage with a
    // repel of 4 gives 20, or 40 when critical, up to the limit.
    enemy.GetForce(object()->Right(), std::min(float(amount * repel * (critic ? 2 : 1)), Hits::most_push));
    if (critic || amount > 0 || show_zero_dmg) enemy.GetHurt(critic && !buff ? amount * 2 : amount, Shooter());
    if (!critic) return {Struck::enemy};
    // Checked after the damage, so that the dead get no buff.
    if (enemy.attribute()->hp > 0) AttachBuff(buff, enemy.object(), true, Shooter());
    Hits::SayCritical(enemy.Position());
    return {Struck::enemy, true};
}

Landed RGEnergyBallTrigger::Strike(const Ref<Collider>& other) {
    const Ref<RGBullet> bullet = the_bullet();
    if (other->Tag() == "Body_E") {
        const Ref<RGEController> enemy = other->Get<RGEController>();
        // Either the ball's own side or its bullet's is enough. Otherwise nothing has landed, and
        // the ball stays visible.
        return enemy && (IsPlayerBullet() || (bullet && bullet->IsPlayerBullet())) ? StrikeEnemy(*enemy) : Landed();
    }
    const Ref<DamageCarrier> own = carrier();
    Blow blow;
    blow.damage = GetFinalDamage();
    blow.repel = repel;
    blow.camp = other->Tag() != "Box" && bullet && bullet->IsEnemyBullet() ? 0 : camp;
    blow.direction = object()->Right();
    blow.source = Shooter();
    blow.passes_boxes = own && Share(own->damageInfo.damageType, emDamageType::IgnoreBox);
    const Landed hit = Hits::Strike(blow, other);
    // For heroes the roll comes after the blow and only decides on the buff; their damage isn't
    // doubled.
    if (hit.whom == Struck::hero && other->Get<RGController>()->attribute()->hp > 0 && Rolls())
        AttachBuff(buff, other->object(), false, blow.source);
    return hit;
}

void RGEnergyBallTrigger::TriggerEnter(Ref<Collider> other) {
    const Landed hit = Strike(other);
    if (!hit) return;
    need_destory = emDestroyState::Destroy;
    Hits::Spark(hit_object, Position(), hit.critical);
    // A copy, so that an effect which changes the list can't upset the loop.
    const auto effects = effectTriggers;
    for (const Ref<RGBulletEffectTrigger>& effect : effects)
        if (effect) effect->TriggerWith(other, hit.critical, can_through);
    StartHide();
    CallLater("EndHide", 1.5f);
}

CLASS(RGEnergyBallTrigger, RGBulletTrigger) {
    FIELDS(buff);
    METHODS(StartHide, EndHide);
}
