// Bullets that leave a buff on whom they hit.
#pragma once

#include "game/bullets/bullet_trigger.h"

class BuffEffectTrigger : public RGBulletEffectTrigger {
public:
    Template buff;
    float probability = 0;  // percent, of a player's bullet; 0: only critical hits

    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
    bool LeavesBuff() override { return true; }
    bool LeavesIce() override { return buff && buff->name == "buff_ice"; }
    virtual Ref<Object> EnemyAddBuff(Ref<Object> target);
    virtual Ref<Object> PlayerAddBuff(Ref<Object> target);
    void AddBuff(Ref<Object> target, Template kind);
};

// One of several, drawn at each hit.
class BuffRandomEffectTrigger : public RGBulletEffectTrigger {
public:
    std::vector<Template> buffs;

    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
    bool LeavesBuff() override { return true; }
    void AddBuff(Ref<Object> target, Template kind);
};
