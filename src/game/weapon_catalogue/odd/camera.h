// Its flash hurts every enemy around at once.
#pragma once

#include "game/weapons/weapon.h"

class GunCamera : public RGWeapon, public WeaponInterface {
public:
    Template cam_light_obj;  // the flash, a BulletFullScreen
    float lightTime = .15f;  // seconds that the lamp stays lit
    Ref<SpriteRenderer> lightSprite;

    void WhenStarted() override;
    void Attack() override;
    void FlickLight();  // the flash has hit
};
