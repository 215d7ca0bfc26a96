#pragma once

#include "game/windows/window.h"

// Stops a run: who plays, what has been learnt, and the ways on. It stands in the HUD.
class UIWindowPause : public RGUIWindow {
public:
    Sprite no_buff_sprite, unKnown_buff_sprite;
    std::vector<Sprite> buff_sprite_list;  // by emBuff
    Ref<Image> img_player, img_btn_setting;
    bool show_setting_bar = false;
    Ref<Object> btn_bar1, btn_bar2, buff_list;  // the ways on; "really leave?"; a cell for each talent

    void WhenCreated() override;
    void WhenStarted() override { UpdateInfo(); }
    void EveryFrame() override;

    void ShowWindow();
    void BtnContinueClick();
    void CloseBtnClick() override {
        if (Asks())
            BtnNoClick();
        else
            BtnContinueClick();
    }
    void Confirm() override {
        if (Asks())
            BtnYesClick();
        else
            BtnSettingClick();
    }
    void UpdateInfo();
    void SetPlayerImg();
    void UpdateBuffBar();
    void BtnHomeClick();
    void BtnYesClick();
    void BtnNoClick();
    void BtnSettingClick();

private:
    struct Company {
        int players = 0;  // none for whoever plays alone, as the window's texts begin
        bool hosts = false;
        bool operator==(const Company&) const = default;
    };
    Company told;
    void TellOfCompany();
    void Ask(bool leaving);
    static const char* WhatIsLost();  // the question's term; none if nothing is
    void ShowSettings(bool show);
    void MakeRoomFor(int cells);
    void ShowCell(int index, Sprite sprite);
    float lowered = 0;  // from its usual place, in canvas pixels
    bool Asks() const { return btn_bar2->ActiveSelf(); }
};
