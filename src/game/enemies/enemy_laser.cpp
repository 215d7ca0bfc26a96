/*
 * Drives beams that hang in the scene, stretch to what blocks them, and hurt through a trigger on
 * their picture. The owner calls UpdateAttribute, which hands the damage and its source to the
 * trigger; until then EveryFrame does nothing. From then on each frame casts a ray and sets the
 * length anew. EndLaser makes the trigger harmless and removes the beam a second later; the
 * turning beam calls it by its own timer.
 */
#include "game/enemies/enemy_laser.h"

#include "game/bullets/muzzle.h"
#include "game/bullets/prefab_pool.h"
#include "game/enemies/victim.h"
#include "game/foundation/util/sight.h"
#include "game/objects/box.h"

bool RGELaserTrigger::Strike(const Ref<Collider>& other) {
    const std::string& tag = other->Tag();
    if (tag == "Wall") return true;
    if (tag == "Box") {
        const Ref<RGBox> box = other->Get<RGBox>();
        return box && box->Hit(damage, source_objcet, camp);
    }
    // Comes after walls and boxes, so a beam of camp 0 still strikes those.
    if (camp == 0) return false;
    const auto [hero, pet] = VictimOf(other);
    if (hero)
        hero->GetHurt(damage, source_objcet);
    else if (pet)
        pet->GetHurt(damage);
    else
        return false;
    return true;
}

void RGELaserTrigger::TriggerEnter(Ref<Collider> other) {
    if (!start_hit) return;
    // Read before Strike, so the effect appears where the thing stood when touched, whatever the
    // blow does to it.
    const Vec2 there = other->Position();
    if (Strike(other) && hit_object) PrefabPool::Inst()->Take(hit_object, there);
}

// Whoever stands in it enters it anew.
void RGELaserTrigger::StartHit() {
    // Must be set before the collider is switched off and on, since TriggerEnter ignores whatever
    // enters while it is false.
    start_hit = true;
    const Ref<BoxCollider> box = Get<BoxCollider>();
    box->SetEnabled(false);
    box->SetEnabled(true);
}

void RGELaserTrigger::EndLaser() {
    // A beam ended within its first .4 seconds still has this call waiting, and StartHit would
    // switch the collider on again.
    CancelCalls("StartHit");
    Get<BoxCollider>()->SetEnabled(false);
}

void EnemyBeam::WhenCreated() {
    bullet = Find("img/bullet");
    end = Find("end");
    the_trigger = bullet->Get<RGELaserTrigger>();
    anim = Get<Animator>();
}

void EnemyBeam::Fill(Ref<Object> source, int damage, float rate, float repel) {
    the_trigger->camp = camp;
    the_trigger->damage = damage;
    the_trigger->rate = rate;
    the_trigger->repel = repel;
    the_trigger->source_objcet = source;
    setup = true;
}

void EnemyBeam::Stretch(float length) {
    bullet->SetLocalScale({length, 1});
    end->SetLocalPosition({length, 0});
}

void EnemyBeam::EndLaser() {
    anim->SetBool("atk", false);
    the_trigger->EndLaser();
    CallLater("DestoryLaser", 1);
}

void RGELaser::EveryFrame() {
    if (!setup) return;
    constexpr float reach = 50;
    const Vec2 way = object()->Right(), from = LeaveMuzzle(Position(), way, the_trigger->source_objcet);
    const Hit wall = Physics::Ray(from, way, reach, stops_shots);
    // The ray may start away from the beam's own place, so that shift is taken out: a wall 6 units
    // from a start half a unit behind gives 5.5. Dividing by the world scale turns it into local
    // length, 2.75 at scale 2.
    Stretch((wall ? std::max(0.f, wall.distance - Dot(Position() - from, way)) : reach) / object()->WorldScale().x);
}

void RGERotationLaser::UpdateAttribute(Ref<Object> source, int damage, float rate, float repel, float length) {
    Fill(source, damage, rate, repel);
    laser_len = length;
    CallLater("EndLaser", duration_time);
}

void RGERotationLaser::EveryFrame() {
    if (!setup) return;
    const Hit wall = Physics::Ray(Position(), object()->Right(), laser_len, stops_turning_beams);
    Stretch(wall ? wall.distance / object()->LocalScale().x : laser_len);
    object()->SetLocalRotation({object()->LocalRotation().angle + Time::Delta() * rot_speed, object()->LocalRotation().flip});
}

// Marks an object as a foe's short beam, and does nothing else.
class RGEShortLaser : public Behaviour {};

CLASS(RGELaserTrigger, Behaviour) {
    FIELDS(damage, repel, camp, rate, hit_object);
    METHODS(StartHit);
}
CLASS(EnemyBeam, Behaviour) {
    FIELDS(camp);
    METHODS(EndLaser, DestoryLaser);
    PATHS("img/bullet", "end");
}
CLASS(RGELaser, EnemyBeam) {}
CLASS(RGERotationLaser, EnemyBeam) { FIELDS(rot_speed, laser_len, duration_time); }
CLASS(RGEShortLaser, Behaviour) {}
