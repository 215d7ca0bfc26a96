// Marks that weapons and heroes put on an enemy. Each is made the enemy's child first, and then given its source.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/effects/buffs/buff.h"

class HSVShader;
class RGEController;

class EnemyMark : public RGBuff, public OffensiveInterface {
public:
    Ref<Object> source_object;
    Ref<RGEController> parentEnemy;

    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return source_object; }
    void DestroySelf() { Destroy(object()); }
};

// A cut of the assassin that opens a moment later: its clip says when.
class BuffAssassinMaster : public EnemyMark {
public:
    float repel = 0;  // push for each point of damage
    int damage = 0;
    float random_position_y_range = .7f;

    void SetSourceObject(Ref<Object> value) override;
    void HurtEnemy();
};

// Whoever is written down in the notebook dies, unless he is a boss.
class BuffDeadNote : public EnemyMark {
public:
    void SetSourceObject(Ref<Object> value) override;
    void KillEnemy();
};

// How the nightmare looks for one skin of the necromancer.
struct HSVShaderCfg {
    bool needChangeColor = false;
    float initSaturation = .5f, maxSaturation = 4;
    float hueShift = 0;  // degrees
    Colour spriteColor;
};

// The necromancer's curse. It fills with the damage that its enemy takes; when it is full, and when the enemy dies, a ghost hand rises.
class BuffNightmare : public EnemyMark {
public:
    static constexpr int extraDamage = 2;  // on each hit, of a strengthened one

    float initSaturation = .5f, maxSaturation = 4;  // empty and full
    int maxDamage = 40;
    bool isStrengthen = false;
    Template ghostHand;
    int ghostDamage = 0;
    double startTime = 0;
    int currentDamage = 0;
    std::vector<HSVShaderCfg> skinColorCfgs;
    std::vector<Sprite> icons;  // by the necromancer's skin

    void WhenStarted() override;
    void EveryFrame() override;
    void BuffEnd() override;
    void InitState(bool isStrengthen, Template ghostHand, int ghostDamage);
    bool isbuffEnd() const { return Time::Now() - startTime > buff_time; }

private:
    void SetUpIcon();
    int ExtraDamage(int damage, bool addExtraDmg);
    void SummonGhostHand(Vec2 position);

    Ref<HSVShader> hsvShader;
};

// On an enemy: where the nightmare is seen on it.
class BuffPivot : public Behaviour {
public:
    float position_x = 0, position_y = 0, position_z = 0;
};
