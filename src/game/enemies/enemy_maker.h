// A room's enemies: it spends the room's points on waves, and tells the room when the last one has fallen.
#pragma once

#include "game/foundation/random/rg_random.h"
#include "game/game.h"

class MapManagerLevel;
class RGRoomX;

class EnemyMaker : public Behaviour {
public:
    RGRandom rg_random;
    int room_size = 12;     // size left in this wave
    int max_room_size = 5;  // of a wave; grows with the level
    int level = 1;          // 0: nobody to fight here
    int this_count = 0;     // living enemies that the room waits for
    int part = 0;           // the wave that is fought
    Ref<RGRoomX> the_room;
    Ref<Object> enemy_group;
    int enemy_total_count = 0;
    int badass_rate = 2;  // in 200: an enemy is its stronger variant
    bool always_badass = false;
    bool all_badass = false;
    bool keeps_enemies_in = true;  // whoever strays out of the room is brought back

    void WhenCreated() override;
    virtual int enemy_point() { return _enemy_point; }
    virtual void SetEnemyPoint(int points) { _enemy_point = points; }
    virtual Ref<MapManagerLevel> mapManagerLevel();
    virtual void StartEnemyMaker();
    virtual void GuardDead();
    virtual void EnemyDead();
    virtual void BossDead();
    virtual void CreatePart(int totalSize);
    virtual void CreateEnemy();
    virtual void OnCreateEnemy(Ref<Object>) {}  // also of one that comes through a mark
    virtual void SetRGRandomSeed(int seed);
    virtual void AddExternalEnemyCount(int count) { this_count += count; }

    void ShowUpEffect();
    void AddDelegate();
    void RemoveDelegate();
    void OnGameStateChange(int) {}

protected:
    float FitToPlayers();  // sets the size of a wave and the share of elites; answers by how much the room's foes are multiplied
    void CreateFirstPart();

    int _enemy_point = 0;

private:
    bool HasWhomToMake();
    void Clear();
};

// That of the endless mode: the mode asks for each wave, and is told when it has fallen.
class EnemyMakerZombie : public EnemyMaker {
public:
    EnemyMakerZombie() { keeps_enemies_in = false; }
    int enemy_point() override { return 1024; }
    void SetEnemyPoint(int) override {}
    void SetRGRandomSeed(int seed) override { rg_random.SetRandomSeed(seed); }
    void EnemyDead() override;
};

// A mark on the floor: something is about to appear there.
class TargetEffect : public Behaviour {
public:
    Template target_obj;
    Ref<Object> source_obj;
    Ref<Animator> anim;
    std::string obj_name;
    int obj_random_seed = -1;  // -1: none
    Event<void(Ref<Object>)> onCreate;

    void WhenCreated() override;
    void SetTarget(Template obj);
    void SetTarget(Template obj, std::string name);
    void SetTarget(Template obj, std::string name, int seed);
    void SetTarget(Template obj, Ref<Object> source);
    void PlayAnimation(float time);
    void CreateEffect();
    void Released();
    void ReleasedAtk();
};

// Enemies come out of it for ever.
class EnemyGate : public Behaviour {
public:
    std::vector<Template> enemies;
    RGRandom rg_random;

    void WhenStarted() override { StartRoutine(GenEnemy()); }
    Routine GenEnemy();
};

// Lets its enemy wake a while after it has appeared.
class DelayAwakeEnemy : public Behaviour {
public:
    float delay = 0;  // seconds

    void WhenStarted() override { CallLater("OnAwake", delay); }
    void OnAwake();
};
