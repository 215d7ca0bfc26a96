// Enemies that stand where they were put, and shoot from there.
#pragma once

#include "game/enemies/basic_enemies.h"

// What all turrets share: they look for a hero in every cycle, never idle, and no push moves them.
class EnemyTurret : public EnemyWithRemains {
public:
    EnemyTurret() { later_time = 1.2f; }

    void EveryStep() override {}
    void Scout() override;
    void EndCycle() override;
    void ShootReflection() override;  // six times in ten, with a target or without, it sets the trigger "atk"
    void Dizzy(float duration, bool isFreeze) override;
    void ChildDead() override;

protected:
    virtual float CycleTime() { return PartOfCycle(); }
};

// A turret whose hand turns round and round, and fires for as long as it is awake.
class EnemyAI18 : public EnemyTurret {
public:
    float hand_rot_speed = 30;  // degrees a second

    void StartEnemyAI() override;
    void ShootReflection() override;
    void FixedRotation() override;
    void Dizzy(float duration, bool isFreeze) override;
    void EndDizzy() override;
    void ChildDead() override;
    void StartShooting();
    void StopShooting();
    void Atk();  // a single shot, for a clip to call

protected:
    float CycleTime() override { return scout_rate; }
};
