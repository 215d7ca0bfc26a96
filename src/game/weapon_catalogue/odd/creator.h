// Sets a thing down before its holder instead of firing it; what that does then is its own business.
#pragma once

#include "game/weapons/weapon.h"

class WeaponStateListener;

class GunCreate : public RGWeapon {
public:
    float cd = 0;  // seconds until it can be used again
    Sprite activeSprite, inactiveSprite;
    bool setParent = false;  // the thing goes along with the holder
    float createDistance = 0;
    bool setBulletInfo = false;     // it gets the weapon's records
    bool createInGunPoint = false;  // the distance counts from there, not from the holder
    Ref<Object> effect;
    float effectDuration = 0;  // seconds that it is shown; 0: its animator's "effect" is triggered
    Ref<WeaponStateListener> _weaponStateListener;

    void WhenCreated() override;
    void TurnActivate() override;
    void Attack();
    void SetDown();
    bool OffersToPeers(std::string_view method) const override { return method == "SetDown" || RGWeapon::OffersToPeers(method); }
    virtual void OnCreate(Ref<Object>) {}
    void ShowEffect();
    void HideEffect() { effect->SetActive(false); }

private:
    Vec2 PlaceOfCreation();
};
