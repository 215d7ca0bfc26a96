// Heals the hero whose bullet or strike hits an enemy, once for each of them.
#pragma once

#include "game/bullets/bullet_trigger.h"

class HpRestoreEffectTrigger : public RGBulletEffectTrigger, public IPrefabPoolObject {
public:
    int restoreAmount = 0;
    bool hasRestoreHp = false;

    void OnTaken() override { hasRestoreHp = false; }
    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
    void RestoreHp();
    Ref<DamageCarrier> carrier() const { return GetInParents<DamageCarrier>(true); }
};
