// A fan of small weapons in the hand. All that are ready are thrown at once, one in each frame, and grow back one by one; a throw
// costs as much as is thrown. They are the children of "w": "sub_container" and its clones, each with a picture "sub_weapon".
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/weapon.h"

class ThrownFan : public RGWeapon, public WeaponInterface {
public:
    int multiCount = 3;        // in a full fan
    int max_consume = 3;       // energy for a full fan
    float prepare_time = .5f;  // seconds until one has grown back
    bool hasPosOffset = true;  // they stand on an arc, not on one spot
    int max_angle = 0;         // degrees that the fan is wide; 0: 60
    float holdSpeed = 1;       // of the growing
    Ref<Object> weapon_container;
    int visible_count = 0;  // the first so many are ready
    float preparingTime = 0;

    emWeaponType default_type() override { return emWeaponType::Throw; }
    // Of a full fan: what has just been thrown costs nothing until it grows back, and would be thrown again for nothing.
    bool Affordable() override { return controller && controller->attribute()->energy() >= max_consume; }
    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void OnSwitchWeapon(bool toFront, bool isPick) override;
    void DropWeapon(int target_layer) override;
    void OnTypicalChange() override;

    void Attack() override;
    void Attack2() { Attack(); }
    virtual void ThrowWeapon(Ref<Object> go) = 0;  // makes the bullet, and calls UseUp
    void ResetSubWeapon();
    void ResetConsume();
    void ResetDir();
    float GetWeaponAngle(int index) const;

protected:
    virtual Sprite SubWeaponPicture(int index);  // that of the template, else the weapon's own
    virtual bool ThrowsWhenDrawn();              // in a fight
    virtual void WhenThrowBegins() {}
    virtual void WhenThrowEnds() {}

    void AimAtTarget(const Ref<Object>& bullet);  // if it flies in an arc
    void UseUp(const Ref<Object>& sub_weapon);

    RoutineHandle throwing;

private:
    Routine Throwing();

    float usual_speed = 1;  // whatever quickens the throws makes the fan grow as much faster: they would find nothing ready
};
