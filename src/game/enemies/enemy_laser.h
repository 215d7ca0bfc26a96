// The beams of foes and bosses: they reach from where they hang to the first wall, and hurt whoever stands in them.
#pragma once

#include "game/game.h"

// The part of a beam that hurts. After it has been seen for a moment it hurts whoever stands in it, and then once each time
// somebody enters it.
class RGELaserTrigger : public Behaviour {
public:
    int damage = 1;
    float repel = 3;
    int camp = 1;  // 0: it hurts no hero and no pet
    float rate = .2f;
    bool start_hit = false;
    Template hit_object;
    Ref<Object> source_objcet;

    void WhenStarted() override { CallLater("StartHit", .4f); }
    void TriggerEnter(Ref<Collider> other) override;
    void StartHit();
    void EndLaser();

private:
    bool Strike(const Ref<Collider>& other);  // whether there is something to see
};

// What both kinds of beam share. They point along their own x axis.
class EnemyBeam : public Behaviour {
public:
    bool setup = false;  // its owner has filled it
    int camp = 0;        // of its trigger
    Ref<Object> bullet;  // "img/bullet": one unit long, and stretched to the beam's length
    Ref<Object> end;
    Ref<RGELaserTrigger> the_trigger;
    Ref<Animator> anim;

    void WhenCreated() override;
    void EndLaser();  // harmless at once, gone a second later
    void DestoryLaser() { Destroy(object()); }

protected:
    void Fill(Ref<Object> source, int damage, float rate, float repel);
    void Stretch(float length);
};

// A straight beam that its owner aims and ends.
class RGELaser : public EnemyBeam {
public:
    void UpdateAttribute(Ref<Object> source, int damage, float rate, float repel) { Fill(source, damage, rate, repel); }
    void EveryFrame() override;
};

// A beam that turns by itself, and ends when its time is over.
class RGERotationLaser : public EnemyBeam {
public:
    float rot_speed = 0;      // degrees a second, counter-clockwise
    float laser_len = 10;     // at most
    float duration_time = 8;  // seconds

    void UpdateAttribute(Ref<Object> source, int damage, float rate, float repel, float laser_len);
    void EveryFrame() override;
};
