/*
 * Drives a short-lived pet whose attack is a blast around itself. Scout picks a target and
 * RunReflection a direction, while EveryStep walks and starts the attack when the target is near.
 * ShootReflection only starts the animation; its clip event calls OnAtk, which makes the blast and
 * ends the cycle.
 */
#include "game/companions/summons/snowman_controller.h"

#include "game/data/saves/battle_data.h"
#include "game/effects/blasts/explode.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_scene_manager.h"

void SnowmanController::WhenCreated() {
    RGPetController::WhenCreated();
    shadow_lock = Find("shadow_lock")->Get<SpriteRenderer>();
}

void SnowmanController::WhenStarted() {
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) {
        damage += 3;
        // Multiplied before it is divided, so a max_hp of 15 becomes 45 / 2 = 22, not 15.
        role_attribute->hp = role_attribute->max_hp = role_attribute->max_hp * 3 / 2;
    }
    if (const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance()) state = scene->game_state;
    AddDelegate();
    if (awake) {
        rigibody->SetKinematic(false);
        inertial_vel = 0;
        move_direction = {};
        ShootReflection();  // it begins to think when that burst is out
    }
    if (life_time > 0) CallLater("Dead", float(life_time));
}

void SnowmanController::EveryStep() {
    if (!awake) return;
    WalkOrLieStill();
    FollowMaster();
    FixedRotation();
    if (can_atk && TargetWithin(atk_range)) ShootReflection();
}

void SnowmanController::Scout() {
    LookForEnemies({.limited = false});
    RunReflection();
}

// Only the way is chosen here; whether to attack is tested in EveryStep, so it needn't wait for
// the next scouting.
void SnowmanController::RunReflection() {
    CloseInOrReturn(Random::Range(0, 10) <= 7);
    CallLater("EndCycle", scout_rate);
}

void SnowmanController::FixedRotation() { TurnTowards(target_obj ? target_obj->Position() - Position() : Vec2()); }

void SnowmanController::OnGameStateChange(int game_state) {
    if (awake) HurryBetweenFights(game_state);
}

void SnowmanController::ShootReflection() {
    if (dead) return;
    // Cleared before the animation starts, so that EveryStep can't trigger it again until atk_cd
    // has passed.
    can_atk = false;
    CallLater("TurnCanShoot", atk_cd);
    anim->SetTrigger("atk");
    anim->SetTrigger("atk_1");
}

void SnowmanController::OnAtk() {
    // It may die between the trigger and this clip event; then no blast comes.
    if (dead) return;
    move_direction = {};
    const Ref<ExplodeEnergy> burst = Clone(bullet01, Position())->Get<ExplodeEnergy>();
    burst->SetSourceObject(object());
    burst->hit_enemy = true;
    burst->hit_player = false;
    burst->damage = damage;
    EndCycle();
}

void SnowmanController::GetHurt(int hurt) {
    if (dead) return;
    if (LosesLife(hurt)) Dead();
    CallLater("HitBack", .05f);
}

void SnowmanController::Dead() {
    anim->SetTrigger("dead");
    LieDown();
    Destroy(object(), 3);
}

CLASS(SnowmanController, RGPetController) {
    PATHS("shadow_lock");
    FIELDS(bullet01, atk_range, life_time);
    METHODS(OnAtk, TurnCanShoot, Dead);
    CLIP_EVENTS("OnAtk");
}
