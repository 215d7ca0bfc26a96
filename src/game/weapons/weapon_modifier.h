// What a talent does for weapons of some kind. It sits beside the weapon, and takes its change back when the talent is gone.
#pragma once

#include "game/weapons/weapon.h"

enum class emBuff;

class WeaponModifier : public Behaviour {
public:
    bool modified = false;  // the weapon is changed now

    Ref<RGWeapon> weapon() { return Get<RGWeapon>(); }
    void WhenStarted() override { BuffModify(); }
    virtual void BuffModify() {}                           // the run's talents may have changed
    virtual int Record() const { return 0; }               // the bullet record that it changes, if it changes just one
    virtual const char* Needs() const { return nullptr; }  // the number that it changes, where only some classes of weapons have it

protected:
    // 1 when the talent has come, -1 when it has gone, else 0.
    int Turned(emBuff talent);
};

// Weapon items use these, too.

// More bullets in one shot.
class WModCount : public WeaponModifier {
public:
    int buffCount = 2;
    float share = 0;  // of the bullets that it fires when the talent comes; with it, buffCount needn't be told

    void BuffModify() override;
    const char* Needs() const override { return "multiCount"; }
    void WeaponCountModify(int value);
};

// More shots in one burst.
class WModContinuousCount : public WeaponModifier {
public:
    int buffContinuousCount = 1;

    void BuffModify() override;
    const char* Needs() const override { return "continuousCount"; }
    void WeaponContinuousCountModify(int value);
};

// Strays less. A fan closes first; then the aim gets better, and what is left over finds weak spots.
class WModDeviation : public WeaponModifier {
public:
    int buffDeviation = -10;
    int missing = 0;  // degrees that the weapon's spread was too small to give, and that find weak spots instead

    void BuffModify() override;
    void WeaponDeviationModify(int value, bool addCritic);
    void TakeRest();  // the spread may have grown
};

// Beams that bounce off more walls.
class WModReflection : public WeaponModifier {
public:
    int buffReflectCount = 1;

    void BuffModify() override;
    const char* Needs() const override { return "reflectCount"; }
    void WeaponReflectionModify(int value);
};
