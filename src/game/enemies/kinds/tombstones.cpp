/*
 * Runs the short lives of summoned stones. StartTempEnemyAI sets the timer for their end, which
 * calls the Dead without arguments, and that one passes the stone itself as the source. The first
 * kind keeps a spawning loop going beside this timer; the second answers its clip with a shock and
 * then a cloud, which it remembers so that its death can end it.
 */
#include "game/enemies/kinds/tombstones.h"

#include "game/bullets/hits.h"

void EnemyTombStone::StartTempEnemyAI() {
    RGEController::StartTempEnemyAI();
    if (has_lifetime) CallLater("Dead", lifetime);
}

void EnemyAITombStone01::WhenCreated() {
    EnemyTombStone::WhenCreated();
    dust_particle = Find("dust")->Get<Particles>();
}

void EnemyAITombStone01::StartTempEnemyAI() {
    EnemyTombStone::StartTempEnemyAI();
    SpawnEnemyWithEffect();
}

// Calls itself again even when there are enough, so a place that falls free is filled at a later
// look. The enemy comes one second after the dust and is counted only then: spawn_time has to stay
// above that second, or spawn_max may be passed.
void EnemyAITombStone01::SpawnEnemyWithEffect() {
    UpdateEnemyDic();
    if (int(all_spawn_enemy_dic.size()) < spawn_max) {
        PlayDustParticle();
        CallLater("SpawnEnemy", 1);
    }
    CallLater("SpawnEnemyWithEffect", spawn_time);
}

void EnemyAITombStone01::UpdateEnemyDic() {
    std::erase_if(all_spawn_enemy_dic, [](const Ref<RGEController>& enemy) { return !enemy || enemy->dead; });
}

void EnemyAITombStone01::SpawnEnemy() {
    if (spawn_enemy_list.empty()) return;
    const Template kind = RandomUtil::GetRandomObject(spawn_enemy_list, rg_random);
    all_spawn_enemy_dic.push_back(Clone(kind, Position(), {}, object()->Parent())->Get<RGEController>());
}

void EnemyAITombStone01::Dead(Ref<Object> source_object, bool sync) {
    CancelCalls("SpawnEnemyWithEffect");
    RGEController::Dead(source_object, sync);
}

void EnemyAITombStone01::ShowDeadAnimation() {
    EnemyTombStone::ShowDeadAnimation();
    PlayDustParticle();
}

void EnemyAITombStone01::PlayDustParticle() {
    dust_particle->Stop();
    dust_particle->Play();
}

void EnemyAITombStone02::OnAtk01() {
    LeaveBehind(shock_bullet, Hits::TempObjects());
    CallLater("CreateBuff", .1f);
}

void EnemyAITombStone02::CreateBuff() { the_buff_obj = LeaveBehind(buff_obj, Hits::TempObjects()); }

void EnemyAITombStone02::Dead(Ref<Object> source_object, bool sync) {
    RGEController::Dead(source_object, sync);
    // Killed before its lifetime is up, it mustn't be called to die again by that timer.
    CancelCalls("Dead");
    if (the_buff_obj) the_buff_obj->Send("GasEnd");
}

CLASS(EnemyTombStone, RGEController) {
    FIELDS(has_lifetime, lifetime);
    // Dead is overloaded, so the signature picks the one without arguments, which the timer calls
    // by name.
    METHOD(Dead, void(Self::*)());
    PATHS("img/body");
}
CLASS(EnemyAITombStone01, EnemyTombStone) {
    FIELDS(spawn_time, spawn_max, spawn_enemy_list);
    METHODS(SpawnEnemyWithEffect, SpawnEnemy);
    PATHS("dust");
}
CLASS(EnemyAITombStone02, EnemyTombStone) {
    FIELDS(shock_bullet, buff_obj);
    METHODS(OnAtk01, CreateBuff);
    CLIP_EVENTS("OnAtk01");
}
