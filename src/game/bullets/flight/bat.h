// A bat that circles onto the nearest enemy, bites once, and flies home to tell of it.
#pragma once

#include "game/game.h"

class BulletBat : public Behaviour {
public:
    enum State { launched, homing, returning, dashing };

    Sound audio_clip;  // of the bite
    float speed = 6;
    Ref<Body> rigid2d;
    State state = launched;
    Ref<Object> target;  // the enemy; on the way home its owner
    bool has_hit = false;
    bool createdBySkill = false;
    float move_angle = 0;  // degrees
    int damage = 2;
    Template hit_object;
    Ref<Object> source_object;  // its owner
    Ref<Animator> anim;
    std::vector<std::string> anim_name;  // a controller for each skin of the vampire

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    void FindTarget();

private:
    void Circle();
    void Dash();
    void FlyHome();
    void Bite();
    void TurnBack();
    Vec2 ToTarget() const { return target->Position() - Position(); }
};
