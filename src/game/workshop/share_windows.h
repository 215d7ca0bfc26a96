// Windows that lead out of the game: to the makers' page, or to the phone's share dialog.
#pragma once

#include "game/windows/window.h"

// The note on the egg machine.
class UIWindowEggTips : public RGUIWindow {
public:
    void WhenCreated() override;
    void OnClick_Close();
    void CloseBtnClick() override { OnClick_Close(); }
    void OnClick_Confirm();
};

// A poster; whoever passes a picture of it on gets a skin.
class UIWindowShareUnlockSkin : public RGUIWindow {
public:
    std::vector<Sprite> sprite_info_list;  // in Chinese; only the first one earns the skin
    Sprite sprite_info_en, title_cn, title_en;
    int e_index = 0;  // of the code that some builds stamp on the picture
    int unlock_char_index = 0, unlock_skin_index = 0;
    std::string tip = "分享到朋友圈获得皮肤";
    int info_index = 0;
    bool is_cn = true;

    void ShowWindow();
    void BtnShareClick();
    void BtnCloseClick();
    void CloseBtnClick() override { BtnCloseClick(); }
    void Confirm() override { BtnCloseClick(); }
    void UnLockSkin();

    // The strip in the middle of a screen, with the code on it if there is one.
    static std::shared_ptr<Texture> CutOut(const Texture& screen, Sprite code);

private:
    Routine CaptureCamera();
};
