#pragma once

#include "game/windows/window.h"

class UIWindowPause;

// Before a practice: who shall try, with which five talents. Going on brings that hero into the room.
class UIWindowPractice : public RGUIWindow {
public:
    static constexpr int weapon_count = 120;

    std::vector<Sprite> player_sprite_list;  // of the heroes from 1 on
    Sound btn_clip;
    Ref<UIWindowPause> winodw_pause;
    std::array<int, 5> buff_index_list{};
    int this_player_index = 0, this_weapon_index = 0;  // the weapon is only looked at

    void WhenStarted() override;
    void ShowWinodw() { Open(); }
    void BtnBuffClick(int index);
    void BtnPlayerClick(int value);
    void BtnWeaponClick(int value);
    void BtnContinueClick();
    void BtnHomeClick();
    void CloseBtnClick() override { BtnHomeClick(); }
};
