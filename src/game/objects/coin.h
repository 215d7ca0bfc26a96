// What flies to the hero who comes near: coins, energy, gems.
#pragma once

#include "game/game.h"

class RGCoin : public Behaviour {
public:
    int value = 10;
    float speed = 10;  // towards the hero, units a second
    float range = 5;   // from where on it flies
    int type = 0;      // its look
    Ref<Animator> anim;
    Ref<Object> target;
    Ref<Body> rigibody2d;
    float friction = .9f;  // what is left of the push after each physics step
    float inertial_vel = 0;
    Vec2 force_direction;
    bool find_target = false;
    std::array<Hit, 16> hit_list;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    virtual void GetItem();  // credits it
    void FindTarget();
    void GetForce(float x, float y, float speed) { force_direction = {x, y}, inertial_vel = speed; }

protected:
    bool only_awake = false;  // looks for a hero who is, in every mode
    virtual float Reach();    // from how far it flies to its hero just now
    void Credited(int sound);
};

// Lasting wealth.
class ItemGem : public RGCoin {
public:
    ItemGem() { speed = 20, type = 3, only_awake = true; }
    void WhenCreated() override;
    void WhenStarted() override;
    void GetItem() override;

protected:
    float Reach() override { return range; }
};

class RGEnergy : public RGCoin {
public:
    void WhenStarted() override;
    void GetItem() override;

protected:
    float Reach() override;
};
