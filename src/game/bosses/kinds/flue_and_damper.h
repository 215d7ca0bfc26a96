// Twins: two bosses with a gun each, and the holder that gives them one bar, one gate, one chest and one reward.
#pragma once

#include "game/bosses/boss_ai.h"

class BossAI12Parent;

// A twin: volleys, a beam, a ring and a charge.
class BossAI12 : public BossAI {
public:
    Ref<BossAI12Parent> ai_parent;
    Template bullet01, bullet02, bullet03;  // of the volley; the beam; of the ring
    Template bullet04, bullet05;            // what the charge leaves; what flies beside an angry beam

    BossAI12() { habits = {.sounds = 6, .strafes_seldom = true, .turns_left_if_locked = true}; }
    void WhenCreated() override;
    void WhenStarted() override;
    void SetUpAttribution() override;
    int ChooseAttack(int draw) override;
    void StartAttack(int index) override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void ChildDead() override;
    void OnBossRoomClear() override;
    void SetBossParent(Ref<BossAI12Parent> value) { ai_parent = value; }

    void InAtk01();
    void InAtk02();
    void EndAtk02();
    void OnAtk2Angry();
    void InAtk03();
    void InAtk04();
    void EndAtk04();

private:
    Ref<Object> gun_point;
    int atk_count = 0;  // pairs still to fly beside the beam
};

class BossAI12Parent : public Behaviour {
public:
    static constexpr const char* card = "boss12_info";

    Ref<BossInfo> boss_info;
    Template boss1_obj, boss2_obj;
    bool single = false;  // it holds one twin as its child, and makes none
    Ref<BossAI12> boss_ai_1, boss_ai_2;
    int boss_index = 0;  // as a boss's
    bool roomCleared = false;
    Ref<Object> gate, chest;

    void WhenStarted() override;
    void UpdateBossHp();
    void BossDead(Ref<Object> trDragon);
    void OnBossRoomClear();
    void ShowTransferGate();

private:
    Ref<BossAI12> MakeTwin(const Template& kind, Vec2 place);
    void ShowBossInfo();
    Routine FollowFirstCard();
    void CreateTransferGate();
    void CreateReward(const Ref<Object>& trDragon);
};
