/*
 * Takes a boss from its arrival to its spoils. At the start SetUpAttribution settles health and
 * attack pace, and only then come the card, the hidden gate and the hidden chest. Damage by
 * GetHurt and by SyncGetHurt meets in AfterHit, which sets off the anger below half health and
 * refreshes the bar. OnBossRoomClear ends the fight and has the gate and the chest shown two
 * seconds later. boss_index must be set before the start, since it decides who makes the card, who
 * gets a gate and where the chest stands.
 */
#include "game/bosses/boss_controller.h"

#include "game/bosses/boss_spoils.h"
#include "game/bullets/prefab_pool.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/bars.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/run/game_util.h"
#include "game/run/music_manager.h"

void RGEBossController::WhenStarted() {
    SetUpAttribution();
    // In a defence it has no room: nobody would ever show its card or its gate, or take them away.
    if (BattleData::data().IsDefenceMode()) return;
    ShowBossInfo();
    CreateTransferGate();
}

void RGEBossController::EveryStep() {
    if (!awake) return;
    if (dead || (!shooting && rigibody->kind != Body::static_body)) Walk(false, false);
    if (!dead) FixedRotation();
}

void RGEBossController::SetUpAttribution() {
    JoinRoom();
    const BattleData& run = BattleData::data();
    const Ref<NetControllerManager> players = NetControllerManager::Inst();
    // A reference, not a copy: GrowIntensive writes max_hp further down, and the factors for
    // several players must build on its result.
    int& health = role_attribute->max_hp;
    HeedRules();
    if (run.CompareFactor(emBattleFactor::DoubleBoss)) {
        health = int(float(health) * .75f);
        shoot_cd *= 1.33f;
    }
    // The draw stands last, so rg_random is used only when no mode or factor has decided already.
    // A boss that grows here skips the scaling by difficulty below.
    if (run.IsBossRushMode() || run.isBadass() || run.CompareFactor(emBattleFactor::ExEnemy) || rg_random.Range(0, 100) <= 4)
        GrowIntensive(true);
    else if (GameUtil::IsSingleGame()) {
        const float difficulty = float(PlayerSaveData::difficulty);
        // Difficulty 5 is the neutral point: the wait is multiplied by 2 - 5/5 = 1 and the health
        // by .6 + .4 = 1. At difficulty 2 the factors are 1.6 and .76, a slower and weaker boss.
        shoot_cd *= 2 - difficulty / 5;
        health = int(float(health) * (1 + float(PlayerSaveData::index_difficalty()) * .02f));
        health = int(float(health) * (.6f + difficulty * .08f));
    }
    if (GameUtil::IsMultiGame()) {
        health = int(float(health) * players->GetBossHpFactor());
        shoot_cd *= players->GetShootSpeedFactor();
        buff_immune *= players->GetBuffImmune();
    }
    // Copied after the last factor, so that the boss starts with full health.
    role_attribute->hp = health;
    OffLock();
    StartEnemyAI();
}

void RGEBossController::StartEnemyAI() {
    // awake is only raised here, never cleared, so a later call can wake a sleeper but cannot put
    // a boss to sleep.
    if (!temp_enemy && (start_awake || RoomFights())) awake = true;
    if (awake)
        Scout();
    else if (rigibody)
        rigibody->SetKinematic(true);
    // Stopped first, so that a second call does not leave two of these routines running.
    StopRoutine("SendingPosition");
    StartRoutine(SendingPosition());
}

void RGEBossController::GrowIntensive(bool rescale) {
    if (alreadyIntensive) return;
    if (rescale) {
        if (const Ref<Object> body = Find("img")) body->SetLocalScale(1.5f);
        if (const Ref<Object> shadow = Find("shadow_lock")) shadow->SetLocalScale(2);
    }
    const BattleData& run = BattleData::data();
    const bool hardest = run.IsBossRushMode() && run.isBadass();
    // A maximum of 1000 becomes 1500, or 1800 when boss rush and badass come together. Current
    // health is refilled to it, and alreadyIntensive keeps this from happening twice.
    role_attribute->max_hp = int(float(role_attribute->max_hp) * (hardest ? 1.8f : 1.5f));
    role_attribute->hp = role_attribute->max_hp;
    shoot_cd *= hardest ? .4f : .5f;
    // During SetUpAttribution there is no card yet; it registers the boss later, with the finished
    // numbers.
    if (boss_info) boss_info->UpdateBossMaxHp();
    alreadyIntensive = intensive = true;
}

void RGEBossController::PowerUp() {
    GrowIntensive(false);
    // Comes on top of GrowIntensive: 1000 becomes 1500 and then 3000. A boss that was intensive
    // before is only doubled.
    role_attribute->max_hp *= 2;
    role_attribute->hp = role_attribute->max_hp;
    buff_immune *= .5f;
    if (boss_info) boss_info->UpdateBossMaxHp();
    if (const Ref<Object> body = Find("img")) ScaleTo(body, {1.75f, 1.75f}, 1);
    if (const Ref<Object> shadow = Find("shadow_lock")) shadow->SetLocalScale(2.5f);
}

void RGEBossController::ShowBossInfo() {
    // The second of a pair makes no card. It waits for the first one's and leaves its own card's
    // name there as the next.
    if (boss_index == 2) {
        StartRoutine(JoinBossInfo(enemy_id + "_info"));
        return;
    }
    boss_info = MakeBossCard(enemy_id + "_info");
    if (boss_info) boss_info->RegisterBoss(this);
}

// The name is taken by value because the caller passes a temporary, which is gone by the time the
// routine resumes in a later frame.
Routine RGEBossController::JoinBossInfo(std::string next_card) {
    while (!(boss_info = FindBossCard())) co_await NextFrame{};
    boss_info->RegisterBoss(this);
    if (!next_card.empty()) boss_info->nextInfoName = next_card;
}

// Anger comes once, below half its health. One who falls from above that pays for it all the same.
void RGEBossController::AfterHit() {
    // Doubling keeps the test in whole numbers: 500 of 1001 is below half, 500 of 1000 is not. A
    // deadly blow leaves angry false, so a further hit can come here again, and dropped_orbs
    // prevents a second payment.
    if (!angry && role_attribute->hp * 2 < role_attribute->max_hp) {
        if (role_attribute->hp >= 1)
            BossAngry();
        else
            DropOrbs();
    }
    if (boss_info) boss_info->UpdateBossHp();
}
void RGEBossController::GetHurt(int damage, Ref<Object> source_object) {
    if (!awake || dead) return;
    RGEController::GetHurt(damage, source_object);
    AfterHit();
}
void RGEBossController::SyncGetHurt(int damage) {
    RGEController::SyncGetHurt(damage);
    AfterHit();
}

void RGEBossController::BossAngry() {
    if (angry) return;
    Enrage(1.2f);
    // Must follow Enrage, since TurnAngry assigns buff_immune anew and would wipe out the halving.
    if (BattleData::data().CompareFactor(emBattleFactor::EnemyBuffImmune)) buff_immune *= .5f;
    if (angry_clip) RGMusicManager::GetInstance()->PlayEffect(angry_clip);
    DropOrbs();
}

void RGEBossController::Enrage(float clip_speed) {
    TurnAngry();
    shoot_cd *= .5f;
    // The wait is halved before this test, so a boss without an animator still attacks faster.
    if (!anim) return;
    anim->speed = clip_speed;
    anim->SetBool("angry", true);
    anim->SetTrigger("angry_t");
}

void RGEBossController::TurnAngry() {
    angry = true;
    ai_level = 0;
    buff_immune = NetControllerManager::Inst()->GetBuffImmune() * .2f;
}

void RGEBossController::DropOrbs() {
    if (std::exchange(dropped_orbs, true)) return;
    for (int i = 0; i < GetDropCoinNum(); ++i) TossOut(PrefabManager::GetPrefab(PrefabName::energy), Position(), rg_random);
}
// Needs at least four entries in reward_value. A value of 4 there gives 4 orbs, or 8 in boss rush.
int RGEBossController::GetDropCoinNum() { return reward_value[3] * (BattleData::data().IsBossRushMode() ? 2 : 1); }

void RGEBossController::OnBossRoomClear() {
    CallLater("ShowTransferGate", 2);
    // For a pair only the first one ends the fight, while both have their spoils shown.
    if (needGate()) EndBossFight(boss_info, object()->Parent());
}

void RGEBossController::ShowTransferGate() {
    ShowSpoils(boss_info, gate, chest);
    if (!gate && !chest) return;
    BattleData& run = BattleData::data();
    run.boss_end_time = float(Time::Now());
    run.AddBossPassTime(run.boss_end_time - run.boss_begin_time);
}

void RGEBossController::CreateTransferGate() {
    // The second of a pair gets no gate, so one way out appears for both; its gate stays null,
    // which the lines below and ShowSpoils allow for.
    if (needGate()) gate = MakeHiddenGate(gate_path_str, object()->Parent());
    if (const Ref<RGTransferGate> way_out = PartOf<RGTransferGate>(gate)) way_out->SetCreator(enemy_id);
    chest = MakeHiddenChest(the_maker, boss_index, boss_weapon, rg_random);
}

CLASS(RGEBossController, RGEController) {
    FIELDS(boss_clip, angry_clip, boss_weapon, gate_path_str);
    // CallLater asks for this method by its name as text, so both places must change together.
    METHODS(ShowTransferGate);
}
