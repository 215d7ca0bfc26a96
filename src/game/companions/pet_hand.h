// The hand of an armed companion: one weapon, and no back to carry another.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/weapons/hand.h"

class PetHand : public RGBaseHand {
public:
    std::string default_weapon_name;  // of the weapon that its template carries
    int weapon_sorting_order = 3;

    void WhenCreated() override;
    void SetWeapon(Ref<RGWeapon> weapon, bool save);  // save: a mercenary brings it to the next level
    void UpdateWeapon();                              // takes what lies below it
    void SetUpWeapon();                               // takes what the run's mercenary carried
    void SetAttack(bool pressed);
    void SetAttackTrigger();
    void PickWeapon(Ref<RGWeapon> weapon);
    void DropWeapon(Ref<RGWeapon> weapon);
    void DropWeapon() { DropWeapon(front_weapon); }  // front_weapon goes on naming it until another is set
    void StopWeapon();
    void LockedWeaponProcess(float angle);
    void SetWeaponController(Ref<RGController> controller);
    Ref<RGWeapon> Carried() const;  // what lies below it, in front or not yet
    bool HoldsWeapon() const;       // still: what it has dropped may lie about, or be in somebody else's hand
};

// Hands a figure another weapon while its hero wears one particular skin.
class RolePetWeaponChanger : public Behaviour {
public:
    emHero hero_type{};
    int specialWeaponSkinIndex = 0;
    Template specialWeapon;

    void WhenCreated() override;
    void UpdateWeapon(Ref<PetHand> hand);
};

// Arms a figure that stands in a scene with a weapon below its hand.
class PetHandAutoSetup : public Behaviour {
public:
    Ref<PetHand> hand;
    Ref<RolePetWeaponChanger> weaponChanger;

    void WhenStarted() override;
};
