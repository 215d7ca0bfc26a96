/*
 * Sells gem packs and the reborn card through SDKManager, and gives gems for a watched advert.
 * WhenCreated finds the price labels, WhenStarted fills them and hides what has no price, and
 * ShowWindow puts the calling window to sleep. A paid gem pack closes the shop through
 * BtnBackClick, which wakes that caller again; a paid card leaves the shop open. Payments are
 * answered in callbacks that may come after the window has gone.
 */
#include "game/workshop/shop_window.h"

#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/language_util.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"
#include "game/sdk/analytics.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases.h"
#include "game/sdk/purchases/pay_channel_window.h"
#include "game/windows/cost_rows.h"
#include "game/workshop/gain_windows.h"

CLASS(UIWinodwShop, RGUIWindow) {
    METHODS(BtnBackClick, BtnOption1Click, BtnOption2Click, BtnOption3Click, BtnOption4Click, BtnOption5Click);
    PATHS("option1/btn_buy/Text", "option2/btn_buy/Text", "option3/btn_buy/Text", "option4/btn_buy/Text", "option5/btn_buy/Text",
          "option1/bg/Image", "option1/gem_icon/Text");
}

void UIWinodwShop::WhenCreated() {
    RGUIWindow::WhenCreated();
    // What goes on below it is its caller's business.
    pauses = curtain = false;
    once = shows_gems = true;
    Ref<Text>* const labels[] = {&text_option1, &text_option2, &text_option3, &text_option4, &text_option5};
    // Options are numbered from 1 in the layout and from 0 in the array: i = 0 finds option1.
    for (int i = 0; i < 5; ++i) *labels[i] = Find("option" + std::to_string(i + 1) + "/btn_buy/Text")->Get<Text>();
    if (!ChannelConfig::IsBazaar() && !ChannelConfig::IsHuaWeiOutseas()) return;
    // These stores write their own prices, and long ones.
    for (Ref<Text>* label : labels) {
        (*label)->wraps = (*label)->best_fit = true;
        (*label)->Get<Place>()->SetSize({-20, -12});
    }
}

void UIWinodwShop::EveryFrame() {
    // Escape goes first to the window for choosing a pay channel. If that one took it, the base
    // class is skipped for this frame, or the same key press could close the shop too.
    if (awake && Input::KeyDown("escape") && (PayChannelWindow::NeedToChoose ? PayChannelWindow::TryHide() : UIPayChannelWindow::TryHide()))
        return;
    RGUIWindow::EveryFrame();
}

void UIWinodwShop::WhenStarted() {
    // Fills one option. The label lies in the button and the button in the option, so a price of
    // "-" hides the whole option, not just its button.
    const auto offer = [](const Ref<Text>& label, const char* key) {
        const std::string price = SDKManager::Inst()->GetPriceDiscriptionGem(key, false);
        const Ref<Object> button = label->object()->Parent();
        label->SetText(price);
        if (price == "-")
            button->Parent()->SetActive(false);  // nobody sells it here
        else
            button->Get<GemButton>()->price = SDKManager::PriceInGems(key);
    };
    // An owned card loses its button only; the option itself stays and asks for no price.
    if (PlayerSaveData::reborn_card != 0)
        Find("option5/btn_buy")->SetActive(false);
    else
        offer(text_option5, "reborn_card");
    offer(text_option1, "800");
    offer(text_option2, "5000");
    offer(text_option3, "12000");
    offer(text_option4, "25000");
    // The first gem pack answers for all four: if it is still shown, the layout stays as it is.
    if (Find("option1")->ActiveSelf()) return;
    Find("option5")->Get<Place>()->SetAt({0, 12});  // the only one
    // Whoever was short of gems, and of those for the card too, only reads how they come.
    if (!Find("lacking")->ActiveSelf() || RGSaveManager::Inst()->GetGem() >= SDKManager::PriceInGems("reborn_card")) return;
    Find("option5")->SetActive(false);
    Get<Place>()->SetSize({980, 110});
}

void UIWinodwShop::ShowWindow(Ref<RGUIWindow> caller) {
    if (!Open()) return;
    // Only what this window has put to sleep is woken again: its caller may be closing.
    higher_winodw = caller && caller->awake ? caller : nullptr;
    if (higher_winodw) higher_winodw->Sleep();
}

void UIWinodwShop::BtnBackClick() {
    // Without a successful Close the caller isn't woken, so a second click can't wake it twice.
    if (!Close()) return;
    if (higher_winodw) higher_winodw->Wake();
    higher_winodw = nullptr;
}

// --- Buying ---

void UIWinodwShop::BtnOption1Click() { BuyGems(800); }
void UIWinodwShop::BtnOption2Click() { BuyGems(5000); }
void UIWinodwShop::BtnOption3Click() { BuyGems(12000); }
void UIWinodwShop::BtnOption4Click() { BuyGems(25000); }
void UIWinodwShop::BtnOption5Click() {
    if (!awake) return;
    // The callback holds a reference and tests it, because the answer may outlive the window.
    SDKManager::Inst()->BuyRole("reborn_card", [self = Ref<UIWinodwShop>(this)](bool paid) {
        if (self) self->BuyRebornCard(paid);
    });
}

// Whoever handles the payment gives the gems.
void UIWinodwShop::BuyGems(int number) {
    if (!awake) return;
    SDKManager::Inst()->BuyCoin(std::to_string(number), [self = Ref<UIWinodwShop>(this), number](bool paid) {
        if (!paid) return;
        // The gem count and the event don't need the shop, so they come before the test of `self`;
        // only the closing depends on it.
        if (const Ref<UICanvas> screen = UICanvas::GetInstance()) screen->UpdateGemText();
        FirebaseUtil::LogEvent("buy_gem", "number", number);
        if (self) self->BtnBackClick();
    });
}
void UIWinodwShop::BuyRebornCard(bool paid) {
    if (!paid) return;
    // Hidden at once, as WhenStarted, which checks for an owned card, has already run.
    Find("option5/btn_buy")->SetActive(false);
    FirebaseUtil::LogEvent("buy_reborn_card");
    if (onBuyRebornCard) onBuyRebornCard();
}

// --- Gems for an advert ---

void UIWinodwShop::GetCoinVideo(bool watched) {
    if (!watched) return;
    // 500 gems if the counter stands at exactly 1, otherwise 200. The label is set to 200 at the
    // end, for the adverts that follow.
    const int gems = PlayerSaveData::show_ad_time == 1 ? 500 : 200;
    RGSaveManager::Inst()->AddGem(gems);
    // The message borrows the picture of the first option; its text reads "500" in Chinese and
    // "500G" elsewhere.
    if (const Ref<UICanvas> screen = UICanvas::GetInstance())
        screen->ShowUIWinowObject(Find("option1/bg/Image")->Get<Image>()->sprite,
                                  std::to_string(gems) + (LanguageUtil::IsChineseSensitive() ? "" : "G"));
    HideUILoading();
    FirebaseUtil::LogEvent("watch_tv", "reward", "gem");
    Find("option1/gem_icon/Text")->Get<Text>()->SetText("200");
}

void UIWinodwShop::ShowUILoading() {
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    if (!screen || FindObject("/Canvas/ui_loading")) return;
    // The name must be set: the test above and HideUILoading find the panel by this path, and a
    // second panel is refused by it.
    Clone(ResourcesUtil::Load("ui_loading"), screen->object())->name = "ui_loading";
}
void UIWinodwShop::HideUILoading() { Destroy(FindObject("/Canvas/ui_loading")); }
