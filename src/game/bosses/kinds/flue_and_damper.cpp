/*
 * Drives two bosses that fight as one, and the holder that keeps what they share. Each twin
 * chooses and fires by itself: StartAttack sets the state and triggers a clip, whose events call
 * the InAtk methods. Hits, deaths and the clearing of the room go up to the holder through
 * ai_parent. The holder makes the twins first, then the bar, the gate and the chest, and gives the
 * reward only when no twin is left alive.
 */
#include "game/bosses/kinds/flue_and_damper.h"

#include "game/bosses/boss_spoils.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/enemies/enemy_maker.h"
#include "game/hud/bars.h"
#include "game/objects/dropper.h"
#include "game/run/game_process.h"

enum { volley = 1, beam, ring, charge };
enum { volley_sound, beam_sound, ring_sound, trail_sound, charge_sound, side_sound };

void BossAI12::WhenCreated() {
    BossAI::WhenCreated();
    gun_point = Find("img/h1/weapon");
}

void BossAI12::WhenStarted() {
    SetUpAttribution();
    if (!BattleData::data().IsDefenceMode()) StartRoutine(JoinBossInfo(""));
}

void BossAI12::SetUpAttribution() {
    BossAI::SetUpAttribution();
    // A twin made by MakeTwin is a sibling of the holder, out of reach of this search, and is told
    // its holder directly. The search serves a single twin, which is the holder's child.
    if (!ai_parent) ai_parent = GetInParents<BossAI12Parent>(true);
}

int BossAI12::ChooseAttack(int draw) { return AttackOf(draw, {{29, volley}, {49, beam}, {79, ring}, {99, charge}}); }

void BossAI12::StartAttack(int index) {
    if (index == beam) {
        shooting = true;
        // The pairs for OnAtk2Angry to count down; at 0 it only plays its sound.
        atk_count = angry ? 4 : 0;
        weapon_lock_target = false;
        Stand();
        Halt();  // it aims from here
    }
    if (index == beam || index == ring) SetTapAtk();
    if (index == charge) {
        SetMoveDirection(AimAt().Normalized());
        // EndAtk04 takes this 1 off again when the charge is over.
        role_attribute->speed_rate = 1;
        PlayClip(charge_sound);
    }
    TriggerAttack(index);
    StartCooldown();
}

void BossAI12::InAtk01() {
    FanAtTarget(bullet01, gun_point->Position(),
                {.count = angry ? 5 : 3, .angle = Aim(), .step = 30, .damage = 4, .speed = 12, .repel = 4, .through = true});
    EndCycle();
    PlayClip(volley_sound);
}

void BossAI12::InAtk02() {
    Halt();  // whoever has pushed it meanwhile would have it slide on for as long as it is shooting
    StartBeam(bullet02, gun_point, angry ? 5 : 4)->SetLocalScale(angry ? 1.5f : 1);
    // The beam ends by this timer and not by a clip event, and EndAtk02 gives back the weapon lock
    // and clears shooting.
    CallLater("EndAtk02", 2);
    PlayClip(beam_sound);
}

void BossAI12::EndAtk02() {
    EndBeams(gun_point);
    weapon_lock_target = true;
    shooting = false;
    EndCycle();
}

void BossAI12::OnAtk2Angry() {
    if (atk_count > 0) {
        // Four pairs close in on the beam, .15 seconds apart: 120 degrees to either side, then 90,
        // 60 and 30.
        const float beside = 30 * float(atk_count--);
        for (const float side : {beside, -beside})
            StrikeAt(bullet05, hand_tf->Position(), {.angle = AimOf(hand_tf->Child(0)) + side, .damage = 2, .repel = 3});
        CallLater("OnAtk2Angry", .15f);
    }
    PlayClip(side_sound);
}

void BossAI12::InAtk03() {
    Ring(bullet03, gun_point->Position(), {.count = angry ? 12 : 10, .angle = -180, .damage = 3, .speed = 6, .pooled = true});
    EndCycle();
    PlayClip(ring_sound);
}

void BossAI12::InAtk04() {
    Leave(bullet04, Position())->SetLocalScale(object()->LocalScale());
    PlayClip(trail_sound);
}

void BossAI12::EndAtk04() {
    role_attribute->speed_rate -= 1;
    EndCycle();
}

void BossAI12::GetHurt(int damage, Ref<Object> source_object) {
    // Read before the damage is dealt, so the killing blow still reaches the bar while hits on a
    // dead twin don't.
    const bool lived = !dead;
    BossAI::GetHurt(damage, source_object);
    if (lived && ai_parent) ai_parent->UpdateBossHp();
}

void BossAI12::ChildDead() {
    if (ai_parent) ai_parent->BossDead(object());
    // Death may come in the middle of a beam, which must not go on without its twin.
    EndBeams(gun_point);
}

void BossAI12::OnBossRoomClear() {
    if (ai_parent) ai_parent->OnBossRoomClear();
}

void BossAI12Parent::WhenStarted() {
    if (single)
        boss_ai_1 = GetInChildren<BossAI12>();  // it joins the bar by itself
    else {
        // The twins come before the bar and the chest, because the chest needs the first one's
        // random stream, maker and weapon.
        boss_ai_1 = MakeTwin(boss1_obj, {16, 20});
        boss_ai_2 = MakeTwin(boss2_obj, {24, 20});
    }
    ShowBossInfo();
    CreateTransferGate();
}

Ref<BossAI12> BossAI12Parent::MakeTwin(const Template& kind, Vec2 place) {
    const Ref<BossAI12> twin = Clone(kind, object()->Parent())->Get<BossAI12>();
    twin->object()->SetLocalPosition(place);
    twin->SetBossParent(this);
    return twin;
}

void BossAI12Parent::ShowBossInfo() {
    if (boss_index < 2)
        boss_info = MakeBossCard(card);
    else
        StartRoutine(FollowFirstCard());
}

Routine BossAI12Parent::FollowFirstCard() {
    while (!(boss_info = FindBossCard())) co_await NextFrame{};
    // The card belongs to another boss and may not exist yet, hence the wait frame by frame above;
    // this one only adds its name to follow.
    boss_info->nextInfoName = card;
}

void BossAI12Parent::CreateTransferGate() {
    if (boss_index < 2) gate = MakeHiddenGate("transfer_gate", object()->Parent());
    if (!boss_ai_1) return;
    // Draws of 0 to 5 out of 0 to 9 favour the second twin, six in ten. The draw comes before the
    // test for that twin, so a single one uses up the stream just the same.
    const bool of_second = boss_ai_1->rg_random.Range(0, 10) <= 5 && boss_ai_2;
    chest = MakeHiddenChest(boss_ai_1->GetTheMaker(), boss_index, (of_second ? boss_ai_2 : boss_ai_1)->boss_weapon, boss_ai_1->rg_random);
}

void BossAI12Parent::UpdateBossHp() {
    if (boss_info) boss_info->UpdateBossHp();
}

// Called at each twin's death, and passes only at the last. The dying twin must already be marked
// dead, or it would count as a survivor here.
void BossAI12Parent::BossDead(Ref<Object> trDragon) {
    for (const Ref<BossAI12>& twin : {boss_ai_1, boss_ai_2})
        if (twin && !twin->dead) return;
    PlayerSaveData::magic_stone_index = 5;
    RGGameProcess::Inst()->StatisticObtainObject("boss12", 1);
    CreateReward(trDragon);
    BattleData::data().boss12_dead = true;
}

void BossAI12Parent::CreateReward(const Ref<Object>& trDragon) {
    const Ref<BossAI12> twin = trDragon->Get<BossAI12>();
    const Ref<RGDropper> reward = trDragon->Add<RGDropper>();
    // The holder owns the list of drops, but the twin that died last does the dropping, with its
    // own stream and its own intensive flag.
    reward->drops = Get<RGDropper>()->drops;
    if (twin->intensive) reward->DoublePosibility();
    reward->DropItem(twin->rg_random);
}

void BossAI12Parent::OnBossRoomClear() {
    // Both twins report the cleared room, and only the first report counts.
    if (std::exchange(roomCleared, true)) return;
    CallLater("ShowTransferGate", 2);
    if (boss_index < 2) EndBossFight(boss_info, object()->Parent());  // a second boss has minions
}

void BossAI12Parent::ShowTransferGate() { ShowSpoils(boss_info, gate, chest); }

CLASS(BossAI12, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05);
    METHODS(InAtk01, InAtk02, OnAtk2Angry, InAtk03, InAtk04, EndAtk04, EndAtk02);
    CLIP_EVENTS("InAtk01", "InAtk02", "OnAtk2Angry", "InAtk03", "InAtk04", "EndAtk04");
    PATHS("img/h1/weapon");
}
CLASS(BossAI12Parent, Behaviour) {
    FIELDS(boss1_obj, boss2_obj, single);
    METHODS(ShowTransferGate);
}
