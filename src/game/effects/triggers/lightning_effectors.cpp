// Bullets whose hits set off lightning.
#include <algorithm>

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/hits.h"
#include "game/bullets/lightning/chain_lightning.h"
#include "game/data/saves/battle_data.h"
#include "game/effects/beams/thunder.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"

// Calls a chain lightning down on the enemy that its bullet hits.
class ThunderEffector : public RGBulletEffectTrigger {
public:
    Template thunder;
    int damage = 8;

    void TriggerWith(Ref<Collider> other, bool, bool) override {
        if (other->Tag() != "Body_E") return;
        const Ref<BulletThunder> lightning = Clone(thunder, other->Position(), {}, Hits::TempObjects())->Get<BulletThunder>();
        // The sender is set before StartThunder, so that whatever the lightning does at once can
        // already be credited.
        lightning->source_object = GetBulletSourceObject();
        lightning->StartThunder(false, other->object(), bullet()->damageInfo.Grown(damage));
    }
};

// From the enemy that its bullet hits, lightning jumps at once to the nearest others in sight.
class LightningEffector : public RGBulletEffectTrigger {
public:
    Template thunder;             // the arc
    float thunderLifeTime = .2f;  // seconds
    int count = 1;                // jumps
    emBuff boostBuff = emBuff::None;
    int extraCount = 1;         // with that talent
    float distance = 20;        // of a jump, at most
    float coldDownTime = .02f;  // seconds after a lightning that made all its jumps
    std::vector<Ref<RGEController>> aimSet;
    int currentCount = 0, currentMaxCount = 0;
    std::optional<double> lightningTime;

    void TriggerWith(Ref<Collider> other, bool, bool) override {
        if (other->Tag() != "Body_E" || !bullet()->IsPlayerBullet()) return;
        LightningInit();
        Lightning(other->Get<RGEController>());
    }
    void LightningInit();
    void Lightning(Ref<RGEController> sourceController);

private:
    Ref<RGEController> NextTarget(Vec2 from) const;
};

// Runs at each accepted hit, even if the cooldown then stops the lightning. The talent is asked
// for anew each time, so a newly learnt one counts from the next hit.
void LightningEffector::LightningInit() {
    aimSet.clear();
    currentCount = 0;
    currentMaxCount = count + (BattleData::data().HasBuff(boostBuff) ? extraCount : 0);
}

// Each call makes one jump and then calls itself from the enemy just hurt. With count 2 and no
// talent, a hit on A hurts B, then C; the third call finds 2 of 2 jumps made, notes the time and
// ends. A itself takes no damage from this chain.
void LightningEffector::Lightning(Ref<RGEController> sourceController) {
    // The time is written only at the end of a full chain, so this check can't cut off a chain
    // that has just begun its jumps. One that ends early for want of a target starts no cooldown.
    if (lightningTime && Time::Now() - *lightningTime < coldDownTime) return;
    if (currentCount == currentMaxCount) {
        lightningTime = Time::Now();
        return;
    }
    if (!sourceController) return;
    ++currentCount;
    // Must come before the search: NextTarget skips whoever is in aimSet, which keeps the chain
    // from jumping back or to its own starting point.
    aimSet.push_back(sourceController);
    const Ref<RGEController> target = NextTarget(sourceController->Position());
    if (!target) return;
    // The bullet's damage is used unchanged for each jump; it doesn't fade along the chain.
    target->GetHurt(bullet()->damage, GetBulletSourceObject());
    Thunder::Strike(thunder, sourceController->object(), target->object(), thunderLifeTime);
    Lightning(target);
}

// Takes the first in the list that is an enemy and not yet in aimSet. Those already struck still
// take up places among the eight: with three of them there, at most five are left to choose from.
Ref<RGEController> LightningEffector::NextTarget(Vec2 from) const {
    constexpr int most = 8;
    for (const Ref<Object>& seen : NearestInSight(from, {.radius = distance, .walls = hides_foes, .considered = most}, most))
        if (const Ref<RGEController> enemy = seen->Get<RGEController>(); enemy && std::ranges::find(aimSet, enemy) == aimSet.end())
            return enemy;
    return {};
}

CLASS(ThunderEffector, RGBulletEffectTrigger) { FIELDS(thunder, damage); }
CLASS(LightningEffector, RGBulletEffectTrigger) { FIELDS(thunder, thunderLifeTime, count, boostBuff, extraCount, distance, coldDownTime); }
