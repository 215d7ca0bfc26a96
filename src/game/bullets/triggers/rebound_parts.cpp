// Parts that give a bullet its bounces.
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/homing_bullets.h"
#include "game/effects/triggers/rebound.h"
#include "game/foundation/content/resources_util.h"

// A hit trigger whose bullet bounces off walls.
class RGBTRebound : public RGBulletTrigger {
public:
    int max_rebound_count = 1;

    void WhenStarted() override {
        Ref<ReboundEffectTrigger> effect = GetInChildren<ReboundEffectTrigger>();
        if (!effect) effect = Clone(ResourcesUtil::Load("effect_rebound"), object())->Get<ReboundEffectTrigger>();
        effect->max_rebound_count = max_rebound_count;
        for (const Ref<Collider>& own : object()->GetAll<Collider>())
            if (!own->trigger) own->SetEnabled(false);
    }
};

// The further it was charged, the more often it bounces.
class BulletReboundPercentage : public Behaviour, public IBulletPercentage {
public:
    int maxRebound = 0;  // more, at a full charge

    void SetPercentage(float percentage) override {
        const Ref<ReboundEffectTrigger> effect = GetInChildren<ReboundEffectTrigger>();
        if (!effect) return;
        effect->max_rebound_count += int(std::floor(float(maxRebound) * percentage));
        // It worked out what this flight may do while it was still being held.
        effect->OnTaken();
    }
};

CLASS(RGBTRebound, RGBulletTrigger) { FIELDS(max_rebound_count); }
CLASS(BulletReboundPercentage, Behaviour) { FIELDS(maxRebound); }
