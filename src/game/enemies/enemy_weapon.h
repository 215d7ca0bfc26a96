// What an enemy holds, and the hand that holds it.
#pragma once

#include <unordered_map>

#include "game/bullets/bullet_factory.h"
#include "game/enemies/enemy_controller.h"

class RGEWeapon : public Behaviour {
public:
    Sound audio_clip;
    bool activate = true;
    int atk = 1;
    int repel = 3;
    Template bullet;
    float bullet_speed = 24;
    Ref<Object> gun_point;
    int deviation = 5;  // degrees
    bool can_through = false;
    bool need_lock = true;
    int facing = 1;
    Ref<Animator> anim;
    Ref<RGEController> controller;
    bool fx_play_alone = false;  // each shot sounds, not just the attack's start
    RGRandom rg_random;
    int atkAddition = 0;

    void WhenCreated() override;
    virtual void SetAttack(bool value);
    virtual void SetAttackTrigger();
    virtual BulletInfo GetBulletInfo();
    virtual DamageInfo GetDamageInfo();

    int finalAtk() const { return atk + atkAddition; }
    float fixedAngle();  // of the owner's aim, in the world
    bool HasDamageType(Template bullet, emDamageType flags);

protected:
    struct Shot {  // what a bullet that needs no records is told
        int damage;
        float speed;
        bool through;
        int repel;
    };
    Shot OwnShot() const { return {finalAtk(), bullet_speed, can_through, repel}; }
    float Pointing(float turn = 0);  // along the weapon, in the world, turned towards the side it faces
    Ref<Object> Fire(const Template& kind, Shot shot, float angle, bool clear_trail = false);
    int Spread() { return Random::Range(-deviation, deviation); }  // not shared by players

private:
    std::unordered_map<std::uint64_t, emDamageType> bullet2DmgType;
};

class RGEHand : public Behaviour {
public:
    Ref<RGEWeapon> weapon;

    void WhenCreated() override { UpdateWeapon(); }
    void UpdateWeapon();
    void SetWeaponFacing(int facing);
    void SetAttack(bool value);
    void SetAttackTrigger();
    void DestroyWeapon();
};
