#pragma once

#include "game/windows/window.h"

// A fallen hero may get up once more: for gems, for an advert that is owed, or with the card that never wears out.
class UIWindowReborn : public RGUIWindow {
public:
    Ref<Text> text_gem;
    int reborn_gem = 200;  // in gems

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void ShowWindow();
    void BtnYesClick();  // for an advert
    void BtnGemClick();
    void BtnCardClick();
    void CloseBtnClick() override;  // the run is lost
    void Confirm() override;
    void HideWindow();  // whoever calls it ends the run

private:
    void Revive();
    void LayOut(Vec2 frame, Vec2 close);
    void ShowCard();
    Ref<Object> golden;  // the button that is
};

// Sells another try at the same level.
class UIWinodwTryAgain : public RGUIWindow {
public:
    Sound audio_clip;
    Ref<Text> text_gem;
    int reborn_gem = 1000;

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void ShowWindow();
    void BtnGemClick();
    void CloseBtnClick() override;
    void Confirm() override { BtnGemClick(); }

private:
    Ref<Object> golden;
};
