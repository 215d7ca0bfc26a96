// Lightning that jumps from one enemy to the next, and may stun each.
#pragma once

#include "game/game.h"

// The jumps. One that finds nobody to jump to strikes its first victim twice as hard instead.
class JumpingBolt : public Behaviour {
public:
    Sound audio_clip;
    bool intensify = false;    // each jump hurts more than the last
    bool can_hit_back = true;  // between two enemies it goes to and fro
    Template buff_ele;         // the stun
    int dizzy_rate = 70;       // percent
    int count = 0;             // jumps so far
    int the_max_count = 0;
    int atk = 5;
    Ref<Object> last_target;
    std::vector<Ref<Object>> has_hit_list;
    Ref<Object> source_object;
    bool jumpOnly = false;  // it never strikes the same one twice in a row

    void FindNextTarget();

protected:
    void Charge(bool strengthened, const Ref<Object>& first, int damage, int jumps);
    void Hurt(int damage);  // the last target
    void Arrive();          // at the last target: it may be stunned, and the next jump follows
    virtual void ShowJump(const Ref<Object>& to) = 0;

private:
    Ref<Object> NextTarget();
    void Stun(bool surely);
};

// Falls from above on its first victim, and draws a bolt for every jump.
class BulletThunder : public JumpingBolt {
public:
    Template thunder;   // one bolt: its child "img" reaches four units up from where it strikes
    int max_count = 4;  // jumps

    void WhenStarted() override { Destroy(object(), 5); }
    void StartThunder(bool isIntensive, Ref<Object> originTarget, int damage);

protected:
    void ShowJump(const Ref<Object>& to) override;

private:
    void ShowBolt(Vec2 foot, float angle, float stretch);
};

// Starts from an enemy who was just hit, and spares that one. A single shuttle flies the jumps, on bent ways.
class ShuttleBullet : public JumpingBolt {
public:
    Template fly_bullet;
    float fly_speed = 0;  // units in a physics step
    Ref<Object> the_fly_bullet;
    std::vector<Vec2> targetWay;
    int wayIndex = 0;

    void EveryStep() override;
    void StartFlyBulelt(bool isIntensive, Ref<Object> originTarget, int damage);

protected:
    void ShowJump(const Ref<Object>& to) override;
};
