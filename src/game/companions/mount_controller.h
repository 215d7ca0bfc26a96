// Something that a hero rides: a mech, a vehicle or a creature.
#pragma once

#include "game/game.h"

class RGController;
class RoleAttributePlayer;

class RGMountController : public Behaviour {
public:
    int defence = 0;                   // taken from every hit on its rider
    bool canTriggerItem = true;        // its rider uses things with the attack button
    float speedRate = 0;               // added to its rider's
    bool useControllerWeapon = false;  // it fires its rider's own weapons
    bool coverController = false;      // it is drawn over its rider
    bool runAnim = false;              // it runs itself, and its rider doesn't
    bool isCreature = false;
    bool hasHp = true;       // it takes its rider's hits
    bool canTakeoff = true;  // its rider may leave it, and finds it again in the next level
    Ref<RGController> driver;
    Ref<RoleAttributePlayer> attribute;
    Ref<Animator> anim;

    virtual void Mount(Ref<RGController>) { UNBUILT("riding"); }
    virtual void Land() { UNBUILT("riding"); }
    virtual void RoleMove(Vec2 direction, float weight) { (void)direction, (void)weight; }

    void SetUp(Ref<RGController>) { UNBUILT("riding on from the last level"); }
    void SetAttack(bool) { UNBUILT("riding"); }
    void SwitchWeapon() { UNBUILT("riding"); }
    void RoleSkill() { UNBUILT("riding"); }
    void SpecialClick(bool) { UNBUILT("riding"); }
    void GetHurt(int damage, Ref<Object> source_object) { (void)damage, (void)source_object, UNBUILT("riding"); }
    void RestoreHealth(int) { UNBUILT("riding"); }
    void ResetWeapons(bool) { UNBUILT("riding"); }
    void UpdateHpBarTransform() {}
    Vec2 GetSourcePosition() { return Position(); }
};

// While its rider's weapons rest.
inline bool HasOwnWeapons(const Ref<RGMountController>& mount) { return mount && !mount->useControllerWeapon; }
