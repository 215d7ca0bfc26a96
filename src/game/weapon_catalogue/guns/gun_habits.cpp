// Parts that sit beside a weapon and give it a habit.
#include "game/weapons/weapon.h"

// Its weapon strays more and more in a long burst.
class GunCounterBuff01 : public Behaviour {
public:
    int max_count = 7;               // attacks in a row before that begins
    int deviation_effect_count = 1;  // attacks over which the curve runs from 0 to 1
    std::vector<Vec2> curve;         // its keys, from left to right: how far the burst has come, and the degrees of spread
    int deviation = 10;              // at rest

    void WhenCreated() override {
        weapon = Get<RGWeapon>();
        if (!weapon) return;
        weapon->afterAttack.Add(this, &GunCounterBuff01::AfterAttackEvent);
        deviation = weapon->deviation;
    }
    void WhenDestroyed() override {
        if (weapon) weapon->afterAttack.Remove(this, &GunCounterBuff01::AfterAttackEvent);
    }
    virtual void AfterAttackEvent() {
        const int beyond = weapon->attack_count - max_count;
        weapon->deviation = beyond > 0 ? int(SpreadAt(float(beyond) / float(deviation_effect_count)) + .5f) : deviation;
    }

private:
    float SpreadAt(float progress) const;

    Ref<RGWeapon> weapon;
};

float GunCounterBuff01::SpreadAt(float progress) const {
    if (curve.empty()) return 0;
    const auto after = std::find_if(curve.begin(), curve.end(), [&](Vec2 key) { return key.x > progress; });
    if (after == curve.begin()) return curve.front().y;
    if (after == curve.end()) return curve.back().y;
    const Vec2 before = after[-1];
    return Lerp(before.y, after->y, (progress - before.x) / (after->x - before.x));
}

// Its weapon fidgets now and then.
class GunEngineerAnime : public Behaviour {
public:
    float checkTime = 5;  // seconds between two chances
    std::string animeTriggerName;
    float probability = 0;
    double startTime = 0;  // of the last chance

    void WhenStarted() override { startTime = Time::Now(); }
    void EveryFrame() override {
        if (Time::Now() - startTime <= checkTime) return;
        startTime = Time::Now();
        if (Get<RGWeapon>()->rg_random.Range(0.f, 1.f) < probability) Get<Animator>()->SetTrigger(animeTriggerName);
    }
};

CLASS(GunCounterBuff01, Behaviour) { FIELDS(max_count, deviation_effect_count, curve); }
CLASS(GunEngineerAnime, Behaviour) { FIELDS(checkTime, animeTriggerName, probability); }
