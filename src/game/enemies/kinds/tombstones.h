// What bosses raise from the floor. Both kinds are temporary, are woken by a DelayAwakeEnemy, and crumble by themselves.
#pragma once

#include "game/enemies/enemy_controller.h"

class EnemyTombStone : public RGEController {
public:
    bool has_lifetime = true;
    float lifetime = 10;  // seconds

    void StartTempEnemyAI() override;
    using RGEController::Dead;
    void Dead() { Dead(object(), false); }
};

// Lets out a further enemy every few seconds. No maker counts them: they have to be temporary ones.
class EnemyAITombStone01 : public EnemyTombStone {
public:
    float spawn_time = 3;  // seconds
    int spawn_max = 4;     // alive at once
    std::vector<Template> spawn_enemy_list;
    Ref<Particles> dust_particle;
    std::vector<Ref<RGEController>> all_spawn_enemy_dic;  // those that were alive when it last looked

    void WhenCreated() override;
    void StartTempEnemyAI() override;
    using EnemyTombStone::Dead;
    void Dead(Ref<Object> source_object, bool sync) override;
    void ShowDeadAnimation() override;
    void Dizzy(float, bool) override {}
    void SpawnEnemyWithEffect();
    void SpawnEnemy();
    void PlayDustParticle();
    void UpdateEnemyDic();
};

// Sends out a shock and a cloud of curse whenever its clip says so.
class EnemyAITombStone02 : public EnemyTombStone {
public:
    Template shock_bullet;
    Template buff_obj;         // a BulletCurse
    Ref<Object> the_buff_obj;  // the last cloud, which ends with it

    void FixedRotation() override {}
    using EnemyTombStone::Dead;
    void Dead(Ref<Object> source_object, bool sync) override;
    void OnAtk01();
    void CreateBuff();
};
