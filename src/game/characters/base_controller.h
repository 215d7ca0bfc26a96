// What every character on the player's side shares: whether it acts, which way it looks, and the push it was given.
#pragma once

#include "game/characters/role_attribute.h"

class RGBaseController : public Behaviour {
public:
    bool awake = true;
    bool dead = false;
    int p_index = 0;  // the player it belongs to: in a networked game its network id
    Ref<Animator> anim;
    Ref<Body> rigibody;
    Ref<Object> target_obj;
    float fixed_angle = 0;   // degrees of the aim, from the side it faces
    float friction = .8f;    // what is left of a push after each physics step
    float inertial_vel = 0;  // units a second
    Vec2 force_direction;

    virtual int facing() { return _facing; }  // 1 right, -1 left
    virtual void SetFacing(int value) { _facing = value; }
    virtual bool has_target() { return _has_target; }
    virtual void SetHasTarget(bool value) { _has_target = value; }
    virtual Ref<RoleAttribute> attribute() { return _attribute; }
    virtual void SetAttribute(Ref<RoleAttribute> value) { _attribute = value; }
    virtual void BuffDestroy();
    virtual void SwitchWeapon() {}

    int camp() { return attribute()->camp; }
    void GetForce(Vec2 dir, float force);  // instead of the push it has
    void AddForce(Vec2 dir, float force, int maxForce);
    float GetFriction() const { return friction; }
    void SetFriction(float value) { friction = value; }

    static Material sample_material();  // shared by all
    static Material hit_material();

protected:
    int _facing = 1;
    bool _has_target = false;
    Ref<RoleAttribute> _attribute;
};

// The names of the buffs that death takes away.
void DestroyBuffs(const Ref<Object>& character);
