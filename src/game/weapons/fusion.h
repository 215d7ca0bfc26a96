// Weapons that become one. The recipe lies on any of them.
#pragma once

#include "game/weapons/weapon.h"

class RGHand;

class WeaponFusion : public Behaviour {
public:
    std::vector<Template> sourceWeapons;
    Template targetWeapon;
    std::vector<Ref<RGWeapon>> referWeapons;  // what the last look has found for it

    virtual bool CanFusion(const std::vector<Ref<RGWeapon>>& weapons);
    virtual bool CanFusion(const Ref<RGWeapon>& necessaryWeapon, const std::vector<Ref<RGWeapon>>& weapons);

    virtual std::vector<Template> Ingredients() const { return sourceWeapons; }  // all that it may take

    static bool WeaponValid(const std::string& weaponName);
    bool Fusion(const std::vector<Ref<RGWeapon>>& weapons, const Ref<RGHand>& hand);

protected:
    bool Find(const Template& wanted, const std::vector<Ref<RGWeapon>>& weapons);  // one that isn't taken yet
};

// The first recipe that says yes, of all that lie on these weapons; none if none does.
template <class Asks> Ref<WeaponFusion> FindFusion(const std::vector<Ref<RGWeapon>>& weapons, const Asks& yes) {
    for (const Ref<RGWeapon>& weapon : weapons)
        for (const Ref<WeaponFusion>& recipe : weapon->object()->GetAll<WeaponFusion>())
            if (yes(*recipe)) return recipe;
    return {};
}
