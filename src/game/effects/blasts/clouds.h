// Clouds of gas, fire and frost. They hurt both sides unless told otherwise; the shield talent of their element spares the
// heroes, and makes them hurt enemies more.
#pragma once

#include "game/bullets/areas/beating_area.h"
#include "game/effects/blasts/explode.h"

class RGController;
class RGEController;

class HazardCloud : public PooledArea<ExplodeDamageCarrier>, public HurtsAround {
public:
    int damage = 1;  // of a beat, where no records say otherwise

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;

protected:
    enum class Element { gas, fire, ice };

    void HurtAround(Element element, float radius, int amount);
    int Damage() const { return DamageOr(damage); }
    virtual void HurtEnemy(RGEController& enemy, int amount);
    virtual void HurtHero(RGController& hero, int amount);
};

// One whose template says how wide it is and how long it lasts.
class SizedCloud : public HazardCloud {
public:
    float damage_radius = 3;
    int duration = 6;        // seconds
    float hit_invert = .5f;  // seconds between beats

    void WhenCreated() override { FitPictures(damage_radius); }

protected:
    AreaTimes Times() const override { return {.beat = hit_invert, .end = float(duration), .gone = 8.5f}; }
};

// Poison that also slows enemies.
class BulletGas : public SizedCloud {
protected:
    void Beat() override { HurtAround(Element::gas, damage_radius, Damage()); }
    void HurtEnemy(RGEController& enemy, int amount) override;
};

// A burning patch.
class BulletFire : public HazardCloud {
protected:
    static constexpr float radius = 3;

    AreaTimes Times() const override { return {.beat = .5f, .end = 5, .gone = 7.5f}; }
    void Beat() override { HurtAround(Element::fire, radius, Damage()); }
};

// Poisons and burns in turn.
class BulletFireGas : public BulletFire {
public:
    bool isGas = false;  // of the last beat

protected:
    void Beat() override;
};

// Freezes: heroes with every beat, enemies with every fourth.
class BulletFrost : public SizedCloud {
public:
    Template buff;
    int hitIndex = 0;

    void OnTaken() override;
    void EnemyAddBuff(Ref<Object> target);
    void PlayerAddBuff(Ref<Object> target);

protected:
    void Beat() override;
    void HurtEnemy(RGEController& enemy, int amount) override;
    void HurtHero(RGController& hero, int amount) override;
};
