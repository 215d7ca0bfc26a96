/*
 * Shows what a piece of furniture has to say and takes the gems for its offer. The owner calls
 * SetInfo with itself as the mission and then opens the window; BtnYesClick charges consume and
 * hands control back through BtnClick1. Closing by hand reports through BtnClick2, where the owner
 * drops its reference.
 */
#include "game/lobby/furniture/furniture_window.h"

#include "game/data/saves/save_manager.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"
#include "game/windows/cost_rows.h"
#include "game/windows/question.h"

void UIWindowFurniture::WhenCreated() {
    RGUIWindow::WhenCreated();
    img_object = Find("img/Image")->Get<Image>();
    text_title = Find("text_name")->Get<Text>();
    text_info = Find("text_info")->Get<Text>();
    btn_confirm = Find("btn_confirm");
    text_btn1 = Find("btn_confirm/Layout/text1")->Get<Text>();
    text_btn2 = Find("btn_confirm/Layout/text2")->Get<Text>();
    text_next = Find("btn_confirm/next")->Get<Text>();
}

void UIWindowFurniture::SetInfo(Sprite picture, const std::string& title, const std::string& info, const std::string& caption, int price,
                                Ref<Behaviour> mission) {
    Describe(picture, title, info, mission);
    text_btn1->SetText(caption);
    text_btn2->SetText(GemPrice(price));
    btn_confirm->Get<GemButton>()->price = price;
    // BtnYesClick charges this number, while the label and the button have copies of their own;
    // all three must change together.
    consume = price;
}
void UIWindowFurniture::SetInfo(Sprite picture, const std::string& title, const std::string& info, Ref<Behaviour> mission) {
    Describe(picture, title, info, mission);
    // BtnYesClick tests this too, so a hidden button also stops Confirm.
    btn_confirm->SetActive(false);
}
void UIWindowFurniture::Describe(Sprite picture, const std::string& title, const std::string& info, Ref<Behaviour> mission) {
    img_object->sprite = picture;
    text_title->SetText(title);
    text_info->SetText(info);
    the_mission = mission;
}

void UIWindowFurniture::CloseBtnClick() {
    if (Close() && the_mission) the_mission->Get<UIBtnInterface>()->BtnClick2();
}

void UIWindowFurniture::BtnYesClick() {
    if (!awake || !btn_confirm->ActiveSelf() || !the_mission || next_offer.Unread()) return;
    // A refused payment leads to the shop and leaves the offer as it was.
    if (!RGSaveManager::Inst()->ConsumeGem(consume)) return UICanvas::Inst()->ShowUIWinowShop(this, {});
    next_offer.Sold();
    UICanvas::Inst()->UpdateGemText();
    RGMusicManager::Inst()->PlayEffect(levelup_clip);
    // Comes last, since the owner may refill this window or close it.
    the_mission->Get<UIBtnInterface>()->BtnClick1();
}

CLASS(UIWindowFurniture, RGUIWindow) {
    FIELDS(levelup_clip);
    METHODS(BtnYesClick);
    PATHS("img/Image", "text_name", "text_info", "btn_confirm/Layout/text1", "btn_confirm/Layout/text2", "btn_confirm/next");
}
