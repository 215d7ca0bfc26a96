/*
 * Lets an item change bullets that are made when a charge begins and fly later. For picks the
 * processor for a weapon's class; its MakeEffect puts a listener on the weapon, which applies the
 * item at the bullet's creation and again at its release. RemoveEffect takes that listener away.
 */
#include "game/weapons/bullet_modify_processors.h"

#include "game/weapons/charge.h"
#include "game/weapons/weapon_item_kinds.h"

// Stands on a weapon that makes a bullet, charges it and lets it go later: the item's one roll holds for both moments.
class BulletModifyProcessor : public Behaviour {
public:
    Ref<WIBulletModify> bulletModify;
    Ref<RGWeapon> weapon;
    bool hasEffect = false;

    // The weapon's object must have an IDelayReleaseWeapon, as the result of Get is used at once.
    void Init(Ref<WIBulletModify> item, Ref<RGWeapon> charged) {
        bulletModify = item, weapon = charged;
        weapon->onBulletCreate.Add(this, &BulletModifyProcessor::Created);
        Get<IDelayReleaseWeapon>()->onDelayedBulletRelease.Add(this, &BulletModifyProcessor::Released);
    }

private:
    void Created(Ref<Object> bullet) {
        hasEffect = bullet && bulletModify && bulletModify->CanMakeBulletEffect();
        if (hasEffect) bulletModify->MakeBulletEffect(bullet);
    }
    void Released(Ref<Object> bullet) {
        // The roll is used up here: a further release without a new bullet changes nothing.
        if (std::exchange(hasEffect, false) && bullet && bulletModify) bulletModify->MakeBulletEffect(bullet);
    }
};

class Gun007BulletModifyProcessor : public AbstractWIBulletModifyProcessor {
public:
    std::string WeaponType() const override { return "Gun007"; }
    void MakeEffect(Ref<WIBulletModify> bulletModify, Ref<RGWeapon> weapon) override {
        weapon->object()->Add<BulletModifyProcessor>()->Init(bulletModify, weapon);
    }
    void RemoveEffect(Ref<WIBulletModify> bulletModify, Ref<RGWeapon> weapon) override {
        for (const Ref<BulletModifyProcessor>& part : weapon->object()->GetAll<BulletModifyProcessor>()) {
            // One weapon may carry listeners of several items, and the others have to stay.
            if (part->bulletModify != bulletModify) continue;
            // Without its item, the listener does nothing in either event.
            part->bulletModify = nullptr;  // it lasts until the frame ends
            Destroy(part);
        }
    }
};

AbstractWIBulletModifyProcessor* WIBulletModifyProssessor::For(const Ref<RGWeapon>& weapon) {
    // One processor without state serves all such weapons, so callers must not delete it. The
    // class name has to match exactly; a subclass gets none.
    static Gun007BulletModifyProcessor charged;
    return weapon->Class().name == charged.WeaponType() ? &charged : nullptr;
}

CLASS(BulletModifyProcessor, Behaviour) {}
