/*
 * Adds a limited life to an armed companion. WhenStarted readies the weapon and books Dead by
 * timer, EveryStep walks and attacks, and Scout picks the enemy that these steps work on.
 */
#include "game/companions/summons/npc_summon.h"

#include "game/companions/pet_hand.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/game_scene_manager.h"

void NpcSummon01::WhenStarted() {
    if (const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance()) state = scene->game_state;
    hand->UpdateWeapon();
    if (life_time > 0) CallLater("Dead", float(life_time));
    // Whole numbers: a max_hp of 25 becomes 75 / 2 = 37.
    if (BattleData::data().HasBuff(emBuff::ExpertPet)) role_attribute->hp = role_attribute->max_hp = role_attribute->max_hp * 3 / 2;
    Begin();
    ResetIsCharge(hand->front_weapon);
}

void NpcSummon01::EveryStep() {
    if (awake) {
        WalkOrLieStill();
        FollowMaster();
        if (!dead) FixedRotation();
    }
    AttackIfInReach();
}

void NpcSummon01::Scout() {
    LookForEnemies();
    RunReflection();
}

void NpcSummon01::FixedRotation() {
    if (const Ref<Object> aim = AimPoint()) AimHand(aim->Position() - Position());
}

void NpcSummon01::OnGameStateChange(int game_state) {
    if (awake) HurryBetweenFights(game_state);
}

void NpcSummon01::Dead() {
    // The timer may find it dead already; this keeps the animation and the removal from starting
    // twice.
    if (dead) return;
    anim->SetTrigger("dead");
    LieDown();
    hand->StopWeapon();
    can_atk = false;
    SetHasTarget(false);
    target_obj = {};
    Destroy(object(), 3);
}

CLASS(NpcSummon01, ArmedCompanion) { FIELDS(life_time); }
