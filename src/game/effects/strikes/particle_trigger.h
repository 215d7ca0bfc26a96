// A spark that hurts the first enemy or box that it touches, and may set the enemy on fire.
#pragma once

#include "game/game.h"

class RGParticleTrigger : public Behaviour {
public:
    float fire_probability = 0;  // percent
    Template buff_fire;
    Ref<Object> source_object;
    float speed_slow_rate = 0;
    int damage = 0;
    float rate = 0;
    float repel = 0;

    void TriggerEnter(Ref<Collider> other) override;
    void initCollider(int amount, float slow_rate, float interval, float push, float percent, Template buff, Ref<Object> source) {
        damage = amount;
        speed_slow_rate = slow_rate;
        rate = interval;
        repel = push;
        fire_probability = percent;
        buff_fire = buff;
        source_object = source;
    }
};
