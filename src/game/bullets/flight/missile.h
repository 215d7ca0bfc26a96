// A missile that leaves its launcher sideways, and then gathers speed ahead.
#pragma once

#include "game/bullets/bullet.h"

class BulletMissle : public RGBullet {
public:
    float verticleSpeed = 0;  // sideways, at the launch
    float launchTime = 0;     // seconds until it flies straight
    float verticleAcceleration = 0;
    float _verticleSpeed = 0, _horizontalSpeed = 0;
    bool missleLauch = false;  // without it, it is a plain bullet

    void WhenStarted() override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void OnTaken() override;
    void SetMissleSpeed(float verticleSpeed, float launchTime);  // after it has its records, and before it is taken

private:
    Routine GatheringSpeed();
};
