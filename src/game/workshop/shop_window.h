#pragma once

#include "game/windows/window.h"

// Gems and second lives, for money. It opens by itself, or above a window whose player ran short.
class UIWinodwShop : public RGUIWindow {
public:
    Ref<RGUIWindow> higher_winodw;  // takes no input until this one has closed
    Ref<Text> text_option1, text_option2, text_option3, text_option4, text_option5;
    std::function<void()> onBuyRebornCard;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void ShowWindow(Ref<RGUIWindow> caller);
    void CloseBtnClick() override { BtnBackClick(); }
    void BtnBackClick();

    void BtnOption1Click();
    void BtnOption2Click();
    void BtnOption3Click();
    void BtnOption4Click();
    void BtnOption5Click();

    void GetCoinVideo(bool watched);
    static void ShowUILoading();
    static void HideUILoading();

private:
    void BuyGems(int number);
    void BuyRebornCard(bool paid);
};
