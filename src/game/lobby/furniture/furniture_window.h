#pragma once

#include "game/windows/next_offer.h"
#include "game/windows/window.h"

// Shows a piece of furniture, and sells its next level for gems.
class UIWindowFurniture : public RGUIWindow {
public:
    Ref<Image> img_object;
    Ref<Text> text_title, text_info, text_btn1, text_btn2;
    Ref<Text> text_next;         // what the next level brings, below its price
    Ref<Behaviour> the_mission;  // a UIBtnInterface: BtnClick1 when it is paid for, BtnClick2 when the window closes
    int consume = 0;             // gems
    Sound levelup_clip;

    void WhenCreated() override;
    void SetInfo(Sprite picture, const std::string& title, const std::string& info, const std::string& caption, int price,
                 Ref<Behaviour> mission);
    void SetInfo(Sprite picture, const std::string& title, const std::string& info, Ref<Behaviour> mission);  // nothing to buy
    void ShowWindow() { Open(); }
    void HideWindow() { CloseQuietly(); }
    void CloseBtnClick() override;
    void Confirm() override { BtnYesClick(); }
    void BtnYesClick();

private:
    void Describe(Sprite picture, const std::string& title, const std::string& info, Ref<Behaviour> mission);
    Ref<Object> btn_confirm;
    NextOffer next_offer;
};
