// A hand: one weapon in front, others on the back.
#pragma once

#include "game/data/saves/battle_data.h"
#include "game/weapons/weapon.h"

class RGBaseHand : public Behaviour {
public:
    int target_layer = 7;              // sorting order of the front weapon
    inline static int back_layer = 2;  // of the first one on the back
    Ref<RGWeapon> front_weapon;
    Ref<Object> handTarget;  // a target of the weapon's own

    void WhenCreated() override { target_layer = 7; }
    virtual void OnEnergyRunout() {}

    bool NeedLock();
    bool Point(float angle);  // whether its weapon turns with it
    std::string GetWeaponKey();
    std::string GetWeaponName();
    int GetWeaponLevel();
};

class RGHand : public RGBaseHand {
public:
    Ref<RGController> controller;
    Ref<Object> back_tf;       // the weapons on the back; the first child comes to the front next
    bool press_taken = false;  // by the weapon in front: of the key that is down now
    int switches = 0;          // that it was asked for, ever

    void WhenCreated() override;
    virtual void PickUpItem(Ref<Object> weapon, bool fusion);
    virtual void SetWeaponFront(Ref<RGWeapon> w, bool isPick);

    void SetController(Ref<RGController> owner) { controller = owner; }
    void SetAttack(bool down);
    bool AwaitsPress();  // a key that stays down has to be pressed again
    void StartWeapon();
    void StopWeapon();
    void DeadWeapon();
    void HideWeapon();
    void ShowWeapon();
    std::vector<Ref<RGWeapon>> GetBackWeapons();
    Ref<RGWeapon> GetBackWeapon(bool includeInvisible);
    Ref<RGWeapon> Held() const;  // in front, unless it is one that a mount has lent him
    std::vector<Ref<RGWeapon>> GetAllWeapons();
    bool HasWeapon(const std::string& name);
    bool ContainsBackWeapon(const Ref<RGWeapon>& weapon);
    bool IsMelee();
    bool IsBackFull();
    int GetWeaponConsume();
    void LockedWeaponProcess(float angle);
    void SetUpWeapon(const std::vector<BattleData::WeaponInBattle>& weapons);
    void SetUpWeapon(Ref<Object> weapon);
    void SwitchWeapon();
    void Turn(int by);  // into the order after so many switches, or before them; silently, and nothing fires
    void SetWeaponBack(Ref<RGWeapon> weapon);
    Ref<RGWeapon> DropWeapon();
    Ref<RGWeapon> DropWeapon(Ref<RGWeapon> weapon);
    void SetNewWeaponActive(Ref<Object> weapon);
    void PushWeapon(Ref<RGWeapon> weapon);
    bool TryFusion(Ref<RGWeapon> weapon);
    void RemoveMountWeapon(Ref<RGWeapon> weapon);
    bool RemoveWeapon(const std::string& name);
    bool RemoveWeapon(Ref<RGWeapon> weapon);
    void RemoveWeaponFlush();
    void ResetBackWeaponPositions();
    void AtkCut(int facing, int atk, int critical);   // with the bare hand
    static bool MustStay(const std::string& weapon);  // a run for blades begins with a shovel in place of a gun

private:
    int BackCapacity();
    Ref<RGWeapon> Remake(const BattleData::WeaponInBattle& saved, bool front);
};
