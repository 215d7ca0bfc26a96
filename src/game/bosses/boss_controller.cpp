#include "game/bosses/boss_controller.h"

#include <nlohmann/json.hpp>

#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/dungeon/room.h"
#include "game/dungeon/transfer_gate.h"
#include "game/enemies/enemy_maker.h"
#include "game/foundation/run/game_process.h"
#include "game/foundation/run/music_manager.h"
#include "game/foundation/run/prefab_pool.h"
#include "game/foundation/startup/resources_util.h"
#include "game/hud/bars.h"
#include "game/multiplayer/net_controller_manager.h"

void RGEBossController::WhenStarted() {
    SetUpAttribution();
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
    int& health = role_attribute->max_hp;
    if (run.CompareFactor(emBattleFactor::EnemyDoubleHp)) {
        health *= 2;
        reward_value[3] *= 2;
    }
    if (run.CompareFactor(emBattleFactor::DoubleBoss)) {
        health = int(float(health) * .75f);
        shoot_cd *= 1.33f;
    }
    if (run.CompareFactor(emBattleFactor::FastEnemy)) {
        role_attribute->speed *= 1.5f;
        shoot_cd *= .75f;
    }
    if (run.CompareFactor(emBattleFactor::AggressiveEnemy)) ai_level = 0;
    if (run.IsBossRushMode() || run.isBadass() || run.CompareFactor(emBattleFactor::ExEnemy) || rg_random.Range(0, 100) <= 4)
        GrowIntensive(true);
    else if (players->playerCount == 0) {
        const float difficulty = float(PlayerSaveData::difficulty);
        shoot_cd *= 2 - difficulty / 5;
        health = int(float(health) * (1 + float(PlayerSaveData::index_difficalty()) * .02f));
        health = int(float(health) * (.6f + difficulty * .08f));
    }
    if (players->playerCount > 0) {
        health = int(float(health) * players->GetBossHpFactor());
        shoot_cd *= players->GetShootSpeedFactor();
        buff_immune *= players->GetBuffImmune();
    }
    role_attribute->hp = health;
    OffLock();
    StartEnemyAI();
}

void RGEBossController::StartEnemyAI() {
    detect_list = {};
    if (!temp_enemy && (start_awake || (the_maker && the_maker->the_room && the_maker->the_room->process == 1))) awake = true;
    if (awake)
        Scout();
    else if (rigibody)
        rigibody->SetKinematic(true);
    StopRoutine("SendingPosition");
    StartRoutine(SendingPosition());
}

// The step that most bosses make: near, around, or back.
void RGEBossController::RunReflection() {
    if (!target_obj) {
        Wander();
        CallLater("EndCycle", PartOfCycle());
        return;
    }
    target_point = target_obj->Position();
    const int comfortable = rg_random.Range(5, 10), mood = rg_random.Range(0, 10);
    CallLater("ShootReflection", PartOfCycle());
    SetOff(Manoeuvre(mood, float(comfortable)));
}

void RGEBossController::GrowIntensive(bool rescale) {
    if (alreadyIntensive) return;
    if (rescale) {
        if (const Ref<Object> body = Find("img")) body->SetLocalScale(1.5f);
        if (const Ref<Object> shadow = Find("shadow_lock")) shadow->SetLocalScale(2);
    }
    const BattleData& run = BattleData::data();
    const bool hardest = run.IsBossRushMode() && run.isBadass();
    role_attribute->max_hp = int(float(role_attribute->max_hp) * (hardest ? 1.8f : 1.5f));
    role_attribute->hp = role_attribute->max_hp;
    shoot_cd *= hardest ? .4f : .5f;
    if (boss_info) boss_info->UpdateBossMaxHp();
    alreadyIntensive = intensive = true;
}

void RGEBossController::PowerUp() {
    GrowIntensive(false);
    role_attribute->max_hp *= 2;
    role_attribute->hp = role_attribute->max_hp;
    buff_immune *= .5f;
    if (boss_info) boss_info->UpdateBossMaxHp();
    if (const Ref<Object> body = Find("img")) ScaleTo(body, {1.75f, 1.75f}, 1);
    if (const Ref<Object> shadow = Find("shadow_lock")) shadow->SetLocalScale(2.5f);
}

void RGEBossController::ShowBossInfo() {
    const Ref<Object> canvas = FindObject("/Canvas");
    if (boss_index == 2) {
        StartRoutine(JoinBossInfo());
        return;
    }
    const Template card = ResourcesUtil::Load(enemy_id + "_info");
    if (!card || !canvas) return;
    const Ref<Object> made = Clone(card, canvas);
    made->name = "boss_info";
    made->SetLocalPosition({});
    made->SetLocalScale(1);
    boss_info = made->Get<BossInfo>();
    if (boss_info) boss_info->RegisterBoss(this);
}

Routine RGEBossController::JoinBossInfo() {
    while (!boss_info) {
        const Ref<Object> canvas = FindObject("/Canvas"), card = canvas ? canvas->Find("boss_info") : Ref<Object>();
        if (card) boss_info = card->Get<BossInfo>();
        if (!boss_info) co_await NextFrame{};
    }
    boss_info->RegisterBoss(this);
    boss_info->nextInfoName = enemy_id + "_info";
}

// Anger comes once, below half its health. One who falls from above that pays for it all the same.
void RGEBossController::AfterHit() {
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
    angry = true;
    shoot_cd *= .5f;
    if (anim) {
        anim->speed = 1.2f;
        anim->SetBool("angry", true);
        anim->SetTrigger("angry_t");
    }
    ai_level = 0;
    buff_immune = NetControllerManager::Inst()->GetBuffImmune() * .2f;
    if (BattleData::data().CompareFactor(emBattleFactor::EnemyBuffImmune)) buff_immune *= .5f;
    if (angry_clip) RGMusicManager::GetInstance()->PlayEffect(angry_clip);
    DropOrbs();
}

void RGEBossController::DropOrbs() {
    if (std::exchange(dropped_orbs, true)) return;
    for (int i = 0; i < GetDropCoinNum(); ++i) TossOut(PrefabManager::GetPrefab(PrefabName::energy), Position(), rg_random);
}
int RGEBossController::GetDropCoinNum() { return reward_value[3] * (BattleData::data().IsBossRushMode() ? 2 : 1); }

void RGEBossController::OnBossRoomClear() {
    CallLater("ShowTransferGate", 2);
    if (!needGate()) return;
    RGMusicManager::GetInstance()->StopBgm();
    for (const Ref<RGEController>& minion : object()->Parent()->GetAllInChildren<RGEController>())
        if (minion && !minion->dead && !minion->isBoss()) minion->Dead({}, false);
}

void RGEBossController::ShowTransferGate() {
    if (boss_info) boss_info->HideHpBar();
    if (gate) {
        gate->SetActive(true);
        RGMusicManager::GetInstance()->PlayEffect(Sound::Named("portal_opens"));
    }
    if (chest) {
        chest->SetActive(true);
        if (const Template effect = PrefabManager::GetPrefab(PrefabName::effect_show_up))
            PrefabPool::Inst()->Take(effect, chest->Position());
    }
    if (!gate && !chest) return;
    BattleData& run = BattleData::data();
    run.boss_end_time = float(Time::Now());
    run.AddBossPassTime(run.boss_end_time - run.boss_begin_time);
}

static Ref<Object> PlaceHidden(const std::string& what, const Ref<Object>& parent, Vec2 place) {
    const Template kind = ResourcesUtil::Load(what);
    if (!kind || !parent) return LogError("The boss room lacks " + what), Ref<Object>();
    const Ref<Object> made = Clone(kind, parent);
    made->SetLocalPosition(place);
    made->SetActive(false);
    return made;
}

void RGEBossController::CreateTransferGate() {
    if (needGate()) {
        // The last boss of all guards the stone that ends the run.
        const bool last = BattleData::data().IsNormalMode() && RGGameProcess::Inst()->this_index == 16;
        gate = PlaceHidden(last ? "magic_stone" : gate_path_str, object()->Parent(), {20, 20});
        if (const Ref<RGTransferGate> way_out = gate ? gate->Get<RGTransferGate>() : Ref<RGTransferGate>()) way_out->SetCreator(enemy_id);
    }
    const BattleData& run = BattleData::data();
    const Ref<Object> floor = the_maker && the_maker->the_room ? the_maker->the_room->floor_group : Ref<Object>();
    const auto beside = [&](float by) { return Vec2{20 + (boss_index == 1 ? -by : boss_index == 2 ? by : 0), 16}; };
    if (run.IsNormalMode() && RGGameProcess::Inst()->this_index <= 10) {
        chest = PlaceHidden("chest_boss", floor, beside(2));
        if (chest && boss_weapon) chest->Send("SetBossWeapon", Data(boss_weapon->name));
    } else if (run.IsBossRushMode()) {
        chest = PlaceHidden("chest_gold_single_big", floor, beside(3));
        const int luck = rg_random.Range(0, 100);
        const std::string pot = luck <= 29 ? "health_pot" : luck <= 49 ? "restore_pot" : "energy_pot";
        if (chest) chest->Send("SetBossObjects", Data::array({boss_weapon ? boss_weapon->name : "", pot}));
    }
}

CLASS(RGEBossController, RGEController) {
    FIELDS(boss_clip, angry_clip, boss_weapon, gate_path_str);
    METHODS(ShowTransferGate);
}
