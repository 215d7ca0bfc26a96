#include "game/bullets/hits.h"
#include "game/effects/strikes/touch.h"
#include "game/weapons/weapon.h"

// A beam that is nothing but a trigger. It opens a short window again and again, and hits one of those who touch it in each.
class RGLaserTrigger : public Behaviour {
public:
    int damage = 1;
    float repel = 3;
    int camp = 0;      // of its holder: 0 hurts enemies, 1 heroes and pets, any other all of them
    float rate = .2f;  // seconds between two windows
    Vec2 direction;
    Ref<RGWeapon> weapon;
    bool can_hit = true, next_frame = false, in_atk = true;
    Template hit_object;
    Ref<Object> source_objcet;

    void EveryStep() override;
    void TriggerStay(Ref<Collider> other) override;
    void ShowCollider();
    void EndLaser();

private:
    void Pay() {
        if (weapon) weapon->MakeConsume();
    }
};

void RGLaserTrigger::ShowCollider() {
    can_hit = true;
    next_frame = false;
    if (in_atk) CallLater("ShowCollider", rate);
}

void RGLaserTrigger::EveryStep() {
    if (!can_hit) return;
    can_hit = !next_frame;
    next_frame = true;
    Pay();
}

void RGLaserTrigger::TriggerStay(Ref<Collider> other) {
    if (!can_hit) return;
    const Vec2 place = other->Position();
    const Graze touch{.damage = damage, .repel = repel, .camp = camp, .direction = direction, .source = source_objcet};
    if (other->Tag() == "Wall" || StrikeByTouch(touch, other)) Hits::Spark(hit_object, place);
    can_hit = false;
    Pay();
}

void RGLaserTrigger::EndLaser() {
    in_atk = false;
    Get<BoxCollider>()->SetEnabled(false);
}

CLASS(RGLaserTrigger, Behaviour) {
    FIELDS(damage, repel, camp, rate, direction, weapon, hit_object, source_objcet);
    METHODS(ShowCollider, EndLaser);
}
