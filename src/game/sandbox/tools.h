// What the builder holds in place of a weapon.
#pragma once

#include "game/weapon_catalogue/tools/gun_box.h"

// A tool that can place several things: the special button goes through them.
class GunBoxChangable : public GunBox, public IWeaponSpecial {
public:
    bool isSpecial() override { return true; }
    void WeaponSpecial(bool isDown) override;
    void StartUseWeapon() override;
    bool Placable(Vec2 position) override;
    virtual void RefreshSpriteAndIcon() {}

private:
    virtual void NextVariant() {}
};

// Places something in white, or in one of the recent colours.
class GunBoxColor : public GunBoxChangable {
public:
    int colorIndex = 0;  // 0 white, 1 the oldest recent colour

    Colour color() const;
    void SetColor(Colour wanted);
    void OnBoxPlayced(Ref<Object> box) override;
    void RefreshSpriteAndIcon() override;
    void FlushIcon() override;

private:
    void NextVariant() override;
};

// Touches what has settings, so that the attack button opens them.
class GunMagicStaff : public RGWeapon {
public:
    std::string word;             // a term, or the text itself: said where there is nothing to set
    Ref<Collider> currCollision;  // of the thing that it touched last

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void StopWeapon() override;
    void SetAttack(bool isAttack, bool manual) override;
    void NameThing();  // as it is called now
};
