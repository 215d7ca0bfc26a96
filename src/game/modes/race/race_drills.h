// The two drills of a racer: that of its weapon, which drives it, and that of its car.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

class RaceController;
class RGDrill;

// What both do alike. The drill turns while its owner's animator has "atk_b", and the racer pays for it.
class RaceDrill {
public:
    static constexpr float pause = .1f;  // seconds before a dash, and after it

    Ref<RGDrill> the_bullet;
    Ref<Object> direct;  // below the gun point: its right is where the racer steers

    void SetAttack(bool value);
    void EndAttack();

protected:
    struct Engine {
        Ref<RaceController> racer;
        Ref<Animator> anim;
        bool ready;
        int consume;  // energy for each round
    };
    ~RaceDrill() = default;
    virtual Engine engine() = 0;
    Ref<RGDrill> Mount(const Template& kind, const Ref<Object>& point, const Sound& sound);  // in the place of the old one
    void Pay();

private:
    bool Affordable();
    void Refuse();
};

class GunRace : public RGWeapon, public RaceDrill {
public:
    float force = 1;          // speed gained in each physics step of a dash
    float angleForce = 1;     // how sharply it steers
    float maxSpeed = 15;      // units a second
    float slowDownSpeed = 5;  // lost in a second without a dash

    emWeaponType default_type() override { return emWeaponType::Spear; }
    bool IsHold() override { return true; }
    void WhenCreated() override;
    void EveryStep() override;
    void SetAttack(bool value, bool) override { RaceDrill::SetAttack(value); }
    void Attack();
    void StartAttack();
    void MakeConsume() override;
    bool Affordable() override;  // asked for a key that stays down
    void StartUseWeapon() override;
    void StopWeapon() override;
    void OnReborn() override;
    Ref<RaceController> raceController();

private:
    Engine engine() override { return {raceController(), anim, activate, consume}; }
    Routine Dashing();
};

// While its drill turns, a push that the racer gets doesn't fade. Its clip says for how long.
class RGRaceCar : public Behaviour, public RaceDrill {
public:
    int consume = 0;
    Sound audio_clip;
    Template bullet;
    bool activate = true;
    Ref<Animator> anim;
    Ref<RaceController> controller;
    Ref<Object> gun_point;
    float frictionOffset = 0;  // lent to the racer

    void WhenCreated() override;
    void SetController(Ref<RaceController> racer);
    void StartEngine() { SetAttack(true); }
    void StopEngine();
    void OnReborn();
    void Attack();
    void StartAttack();
    void EndAttack() { RaceDrill::EndAttack(); }
    void MakeConsume() { Pay(); }
    void ResetFiction() { TakeBackFriction(1); }

private:
    Engine engine() override { return {controller, anim, activate, consume}; }
    Routine Dashing();
    void TakeBackFriction(float share);
};
