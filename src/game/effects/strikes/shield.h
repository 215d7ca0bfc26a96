// A shield in the air before its bearer, for a while.
#pragma once

#include "game/bullets/damage_carrier.h"

class RGShield : public DamageCarrier {
public:
    float duration = 5;  // seconds

    void WhenStarted() override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void ReSetDestoryTime();
    void DestoryObject() { Destroy(object()); }
};
