// The slot machine: three reels that spin for gems.
#pragma once

#include "game/windows/window.h"

class RGController;
class UISlotTap;

// Three equal symbols pay gems or a weapon, or blow up. The game goes on behind it; only the hero stands still.
class UISlot : public RGUIWindow {
public:
    enum Symbol { bomb, jackpot, gem_heap, gems, fine_weapon, weapon, symbol_count };

    Template bullet_boom;
    Sound levelup_clip, error_clip;
    Sprite gems_icon2;
    int consume = 50;  // the stake
    std::array<int, 3> reslut{};
    bool can_roll = true;
    int rolled_count = 0;  // reels that have stopped

    void WhenCreated() override;
    void WhenStarted() override { ShowStake(); }
    void ShowWindow();
    void CloseBtnClick() override;
    void Confirm() override { RollBtnClick(); }
    void OnAddClick() { ChangeStake(1); }
    void OnSubClick() { ChangeStake(-1); }
    void RollBtnClick();
    void RollTap2();
    void RollTap3();
    void EndRoll();
    void CreateCoin(const std::array<int, 3>& counts);  // by size
    static std::array<int, 3> Draw(int stakeLevel);
    static void ForgetOwed();  // the progress that has paid for it has gone

private:
    bool AllAlike() const { return reslut[0] == reslut[1] && reslut[1] == reslut[2]; }
    void ChangeStake(int by);
    void ShowStake();
    void Pay(Symbol symbol);
    void GetGems(int count);
    void GetWeapon(int baseLevel);

    Ref<UISlotTap> tap1, tap2, tap3;
    Ref<Text> text_consume;
};

// One reel. Its clip moves three pictures past the glass, and calls ChangeImg whenever one has left it.
class UISlotTap : public Behaviour {
public:
    enum Phase { fast, slowing, slow, landing };

    std::vector<Sprite> spr_list;  // by symbol
    int this_index = 0;
    Sound click_clip;
    Phase lowdow = fast;
    float a_speed = 3;

    void WhenStarted() override;
    void EveryFrame() override;
    void StartRoll();
    void LowDown() { lowdow = slowing; }
    void ChangeImg(int row);

private:
    Ref<UISlot> the_slot;
    Ref<Animator> anim;
    std::array<Ref<Image>, 3> images;
};
