/*
 * Joins a mount's special button to one MultiHand and turns that hand's two weapon events into the
 * start and end of a special attack. The button calls reach a subclass, which works its own hand;
 * the hand's events come back to the base, which keeps the attacking flag and passes them on. So
 * the flag follows the weapons, not the button.
 */
#include "game/companions/mounts/special_attacks.h"

#include "game/companions/mounts/multi_hand.h"

class MountSpecialHandAttack : public Behaviour, public IMountSpecialAttack {
public:
    void WhenCreated() override {
        SpecialHand()->onWeaponAttackStart.Add(this, &MountSpecialHandAttack::SpecialAttackStart);
        SpecialHand()->onWeaponAttackFinished.Add(this, &MountSpecialHandAttack::SpecialAttackEnd);
    }
    bool IsSpecialAttacking() const override { return attacking; }
    Event<void()>& OnAttackStart() override { return started; }
    Event<void()>& OnAttackEnd() override { return ended; }

    // A weapon that is stopped never tells of its finish, and the mount would wait for that for ever.
    void Interrupt() override {
        SpecialHand()->StopWeapons();
        // Tested after the weapons have been stopped, so ended is raised only when a start was
        // told and no end yet.
        if (attacking) SpecialAttackEnd();
    }

private:
    void SpecialAttackStart() {
        attacking = true;
        started();
    }
    void SpecialAttackEnd() {
        // Cleared before the event, so that a listener of ended already gets false from
        // IsSpecialAttacking.
        attacking = false;
        ended();
    }

    bool attacking = false;
    Event<void()> started, ended;
};

// Fires while the button is held.
class MountSpecialHandAttackContinuous : public MountSpecialHandAttack {
public:
    Ref<MultiHand> attackHand;

    void SpecialDown() override { attackHand->SetAttack(true); }
    void SpecialUp() override { attackHand->SetAttack(false); }
    bool ShouldHideWeapon() const override { return true; }
    Ref<MultiHand> SpecialHand() const override { return attackHand; }
};

// One volley for each press.
class MountSpecialHandAttackOneShot : public MountSpecialHandAttack {
public:
    Ref<MultiHand> multiHand;

    void SpecialDown() override { multiHand->Attack(); }
    void SpecialUp() override {}
    bool ShouldHideWeapon() const override { return false; }
    Ref<MultiHand> SpecialHand() const override { return multiHand; }
};

CLASS(MountSpecialHandAttack, Behaviour) {}
CLASS(MountSpecialHandAttackContinuous, MountSpecialHandAttack) { FIELDS(attackHand); }
CLASS(MountSpecialHandAttackOneShot, MountSpecialHandAttack) { FIELDS(multiHand); }
