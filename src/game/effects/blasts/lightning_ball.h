// A ball of lightning that hangs in the air for a while, and strikes the enemies around it again and again.
#pragma once

#include "game/bullets/damage_carrier.h"

class HarmmerLightningArc : public DamageCarrier {
public:
    Template thunderObject;  // the arc
    Sound triggerAudioClip;
    float thunderTime = 0;      // seconds for which an arc is seen
    float triggerDistance = 0;  // units
    int triggerCount = 0;       // whom it strikes at a time
    float triggerInterval = 0;  // seconds
    double startTime = 0;       // of the last time
    float lifeTime = 0;

    void WhenStarted() override { TriggerEnemy(); }
    void EveryFrame() override;

    void Init(float lifeTime, float triggerInterval, int triggerCount, float triggerDistance);
    void CopyFrom(const HarmmerLightningArc& other) {
        Init(other.lifeTime, other.triggerInterval, other.triggerCount, other.triggerDistance);
    }
    void FlushInfo() { DamageCarrier::UpdateInfo(bulletInfo, damageInfo); }
    void TriggerEnemy();
};
