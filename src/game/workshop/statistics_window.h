#pragma once

#include "game/windows/window.h"

// A page of the player's records: how many of the weapons were found, or what was won and killed.
class UIWindowStatistics : public RGUIWindow {
public:
    enum class emStatisticsUI { Weapon, Battle, Plant, Skin };  // nothing is written on the last two

    void ShowWindow(int uiType);
    void ShowWindow(emStatisticsUI page) { ShowWindow(int(page)); }
    void CloseBtnClick() override;
    void Confirm() override { CloseBtnClick(); }

private:
    void FlushWeapon();
    void FlushBattle();
};
