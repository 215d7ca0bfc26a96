// A pitch, a ball that every weapon pushes, and two goals. Nobody keeps the score.
#pragma once

#include "game/dungeon/map_manager.h"
#include "game/enemies/enemy_controller.h"

class MapManagerSoccer : public MapManager {
public:
    Template football;

    void SetRGRandomSeed(int seed) override;
    void CreateMap() override;
};

// The ball is an enemy so that heroes aim at it and hit it. It never loses health, and nothing else fells it or turns it into something.
class EnemySoccer : public RGEController {
public:
    void GetHurt(int damage, Ref<Object> source_object) override;
    void GetForce(Vec2 direction, float forceValue) override;
    void Dead(Ref<Object>, bool) override {}
    void Dizzy(float, bool) override {}  // it would lie still at once
    void EveryStep() override;
    Routine SendingPosition() override;
};

// A goal. The first ball in it is paid for.
class ItemFootballGate : public Behaviour {
public:
    Template coin;
    Template cheer;  // is seen and heard at every goal
    bool used = false;

    void TriggerEnter(Ref<Collider> other) override;
};
