// A boss: an enemy with a bar of its own, an angry half, and a gate and a chest that wait for its end.
#pragma once

#include "game/enemies/enemy_controller.h"

class BossInfo;

class RGEBossController : public RGEController {
public:
    std::vector<Sound> boss_clip;
    Sound angry_clip;
    Template boss_weapon;  // what its chest offers
    bool angry = false;
    Ref<BossInfo> boss_info;
    int boss_index = 0;       // 0 alone; 1 and 2 of a pair
    Ref<Object> gate, chest;  // hidden until the fight ends
    std::string gate_path_str = "transfer_gate";
    bool alreadyIntensive = false;

    bool isBoss() const override { return true; }
    void WhenStarted() override;
    void EveryStep() override;
    void SetUpAttribution() override;
    void StartEnemyAI() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void SyncGetHurt(int damage) override;

    virtual void BossAngry();
    virtual int GetDropCoinNum();
    virtual void OnBossRoomClear();
    virtual void CreateTransferGate();

    void ShowBossInfo();
    void ShowTransferGate();
    void PowerUp();
    void GrowIntensive(bool rescale);
    bool needGate() const { return boss_index < 2; }

protected:
    Routine JoinBossInfo(std::string next_card);  // the bar that another has made; that card, if any, follows the other's
    void AfterHit();

    // Steps of BossAngry.
    void TurnAngry();               // it hunts without rest, and buffs hardly hold
    void Enrage(float clip_speed);  // the same, and it attacks faster and shows it
    void DropOrbs();

private:
    bool dropped_orbs = false;
};
