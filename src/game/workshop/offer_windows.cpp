/*
 * Runs two windows that sell something: an offer of packages with a limited number of purchases,
 * and fish and chips, which bring rewards by the number of plates. Both hand the purchase to
 * SDKManager and go on in a callback, which may come when the window is already gone. Neither
 * counts the purchase in that callback: they read the stored numbers again and redraw from them.
 * The first window also runs a countdown; the second checks at its start and after a purchase
 * which rewards are due.
 */
#include "game/workshop/offer_windows.h"

#include <algorithm>

#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/util/date_time.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases.h"
#include "game/windows/cost_rows.h"
#include "game/windows/ui_util.h"
#include "game/workshop/open_window.h"
#include "game/workshop/pieces.h"

using LimitPurchaseGroup = UIWindowShopLimit::LimitPurchaseGroup;
RECORD(LimitPurchaseGroup) { FIELDS(productId, txBuy, btnBuy, maxPurchase); }
CLASS(UIWindowShopLimit, RGUIWindow) {
    FIELDS(purchaseGroups);
    METHODS(Hide);
    PATHS("panel/title", "panel/tx_count_down", "panel/content_root/pkg_0/items/item_3", "panel/content_root/pkg_1/items/item_3");
}
CLASS(UIWindowPlutus, RGUIWindow) {
    FIELDS(object_imgs, object_descs);
    METHODS(BtnOptionClick, BtnYesClick, BtnNoClick, BtnBackClick);
    PATHS("btn_bar/option1/btn_buy/Text", "btn_bar/btn_yes", "btn_bar/btn_no", "plutus/Text");
}

// --- The limited offer ---

int LimitPurchaseGroup::purchaseCount() const { return StatisticData::data().GetEventCount(productId); }
// The number is kept as a statistic event named by the product's id. purchaseCount reads the same
// key, so the two must change together.
void LimitPurchaseGroup::SetPurchaseCount(int count) const { StatisticData::data().SetEventCount(productId, count, true); }

Ref<UIWindowShopLimit> UIWindowShopLimit::ShowWindow() {
    const Ref<UIWindowShopLimit> window = OpenWindow<UIWindowShopLimit>("window_shop_limit");
    window->Show();
    return window;
}

void UIWindowShopLimit::WhenCreated() {
    // Puts the plant's coloured name in brackets after the word for a seed, as in "Seed [Rose]".
    const auto seed = [](const char* plant) {
        return Format("{0} [{1}]",
                      {ScriptLocalization::Get("items/seed"), NameUtil::GetStringWithColor(ScriptLocalization::Get(plant), 3)});
    };
    const std::pair<const char*, std::string> texts[] = {
        {"pkg_0/title", ScriptLocalization::Get("pkg_0")},
        {"pkg_0/items/item_1", ScriptLocalization::Get(ItemData::TryTicketName) + " × 3"},
        {"pkg_0/items/item_2", ScriptLocalization::Get(ItemData::FertilizeName) + " × 3"},
        {"pkg_0/items/item_3", seed("plant_defend_flower") + " × 1"},
        {"pkg_1/title", ScriptLocalization::Get("pkg_1")},
        {"pkg_1/items/item_1", ScriptLocalization::Get("pkg/basic_material") + " × 8"},
        {"pkg_1/items/item_2", ScriptLocalization::Get("pkg/magic_stones") + " × 2"},
        {"pkg_1/items/item_3", seed("plant_fantastic_flower") + " × 5"},
    };
    // The paths count from content_root. The amounts are mere text; what a purchase brings isn't
    // decided here.
    for (const auto& [path, text] : texts) Find("panel/content_root")->Find(path)->GetInChildren<Text>()->SetText(text);
    Find("panel/title")->GetInChildren<Text>()->SetText(ScriptLocalization::Get("ui/shop_limit"));
    // Done once, when the window is created. In Show a second call would add the handlers again,
    // and one click would buy twice.
    for (const LimitPurchaseGroup& group : purchaseGroups)
        group.btnBuy->on_click.Add(this, [this, button = group.btnBuy] { OnClick_Buy(button); });
}

void UIWindowShopLimit::Show() {
    const Ref<Place> panel = Find("panel")->Get<Place>();
    panel->SetAt({0, -720});
    // The panel rises from 720 below to its place in 0.3 seconds, in unscaled time, so it moves
    // even while the game stands still.
    TweenValue(-720, 0, .3f, [panel](float y) { panel->SetAt({0, y}); }).SetUnscaled().SetTarget(object());
    StartRoutine(CountDown());
    Refresh();
    Open();
}
void UIWindowShopLimit::Hide() {
    // Destroyed only if it really closed. Its countdown has no end of its own.
    if (Close()) Destroy(object());
}

void UIWindowShopLimit::Refresh() {
    for (const LimitPurchaseGroup& group : purchaseGroups) RefreshPackage(group);
}
void UIWindowShopLimit::RefreshPackage(const LimitPurchaseGroup& group) {
    const bool open = group.canBuy();
    SetLabel(group.btnBuy->Find("text"),
             open ? SDKManager::Inst()->GetPriceDiscription(group.productId, false) : ScriptLocalization::Get("ui/shop_limit_out"));
    group.txBuy->colour = open ? Colour::white : CostRows::lacking;
    // The first number is what is left: with maxPurchase 3 and one bought, the text gets 2 and 3.
    group.txBuy->SetText(Format(ScriptLocalization::Get("ui/shop_limit_count"),
                                {std::to_string(group.maxPurchase - group.purchaseCount()), std::to_string(group.maxPurchase)}));
}

void UIWindowShopLimit::OnClick_Buy(Ref<Button> button) {
    // The handler knows only its button, so the package is looked up by it.
    const auto group = std::ranges::find(purchaseGroups, button, &LimitPurchaseGroup::btnBuy);
    if (group == purchaseGroups.end()) return;
    // A package that is sold out keeps its button, only with another label, so the limit has to be
    // tested at the click.
    if (!group->canBuy()) return UICanvas::GetInstance()->ShowTempMessage("ui/shop_limit_out", 2, true);
    SDKManager::Inst()->BuyRole(group->productId, [self = Ref<UIWindowShopLimit>(this)](bool paid) {
        // Refresh only reads the count, so the purchase must have been counted before this answer
        // for the label to change. The window may be closed by then, hence the test of self.
        if (paid && self) self->Refresh();
    });
}

Routine UIWindowShopLimit::CountDown() {
    const DateTime end{.year = 2020, .month = 3, .day = 26, .hour = 23, .minute = 59, .second = 59};
    for (;;) {
        // Not below 0, so after the end the label stays at zeros instead of showing negative
        // times.
        const std::int64_t left = std::max<std::int64_t>(end.Seconds() - DateTime::Now().Seconds(), 0);
        // Days, hours, minutes and seconds: 93784 seconds give 1, 2, 3 and 4. The days have no
        // remainder taken and may grow as they like.
        SetLabel(Find("panel/tx_count_down"), Format(ScriptLocalization::Get("ui/shop_limit_count_down"),
                                                     {std::to_string(left / 86400), std::to_string(left / 3600 % 24),
                                                      std::to_string(left / 60 % 60), std::to_string(left % 60)}));
        // Real time, so the countdown goes on while the game is paused. Ten looks a second keep
        // the seconds from visibly skipping.
        co_await RealSeconds{.1f};
    }
}

// --- Fish and chips ---

static constexpr int panda = int(emPet::Panda), knight = int(emHero::Knight), cooks_skin = 7;

void UIWindowPlutus::WhenCreated() {
    RGUIWindow::WhenCreated();
    shows_gems = !ChannelConfig::HasStore();  // they pay for it there
    option1 = Find("btn_bar/option1");
    option_yes = Find("btn_bar/btn_yes");
    option_no = Find("btn_bar/btn_no");
    text_info = Find("plutus/Text")->Get<Text>();
    text_option1 = option1->Find("btn_buy/Text")->Get<Text>();
}

void UIWindowPlutus::WhenStarted() {
    UpdateTextInfo();
    const bool stores_price = ChannelConfig::IsBazaar() || ChannelConfig::IsHuaWeiOutseas() || !ChannelConfig::HasStore();
    text_option1->SetText(stores_price ? SDKManager::Inst()->GetPriceDiscriptionGem("fishchip", false) : "￥5");
    text_option1->GetInParents<GemButton>(true)->price = SDKManager::PriceInGems("fishchip");
    // Makes up for a pet that was paid for but not unlocked. It comes before CheckReward, which
    // then finds the pet unlocked and shows no window for it.
    if (PlayerSaveData::fish_chips_count != 0 && !DataUtil::GetPetUnlock(panda)) RGSaveManager::Inst()->PetUnLock(panda);
    CheckReward();
}

void UIWindowPlutus::EveryFrame() {
    if (Hears() && Input::ButtonUp("BtnB")) BtnBackClick();
    RGUIWindow::EveryFrame();
}

void UIWindowPlutus::ShowWindow() { Open(); }
void UIWindowPlutus::BtnBackClick() { Close(); }

// Swaps the buying option for "yes" and "no", or back again.
void UIWindowPlutus::Ask(bool sure) {
    option1->SetActive(!sure);
    option_yes->SetActive(sure);
    option_no->SetActive(sure);
    PlayClick();
    // Comes last, since the button selected until now may just have been switched off.
    SelectFirst(object());
}
void UIWindowPlutus::BtnYesClick() {
    // Must come before the purchase: it shows option1 again, which UpdateTextInfo may hide after a
    // second plate. The other way round it could reappear.
    Ask(false);
    SDKManager::Inst()->BuyCoin("fishchip", [self = Ref<UIWindowPlutus>(this)](bool paid) {
        if (self) self->BuyFishClip1(paid);
    });
}
void UIWindowPlutus::BuyFishClip1(bool success) {
    // A failed purchase leaves text and rewards as they are.
    if (!success) return;
    CheckReward();
    UpdateTextInfo();
}

void UIWindowPlutus::UpdateTextInfo() {
    // Without a plate the first text stands alone; otherwise the second is followed by the
    // coloured number.
    const int plates = PlayerSaveData::fish_chips_count;
    text_info->SetText(plates == 0
                           ? ScriptLocalization::Get("Object_plutus_info1")
                           : ScriptLocalization::Get("Object_plutus_info2") + " <color=#FFB800FF>" + std::to_string(plates) + "</color>");
    // A third plate is a present to a store. Nobody shall pay gems for nothing.
    if (plates > 1 && !ChannelConfig::HasStore()) option1->SetActive(false);
}

void UIWindowPlutus::CheckReward() {
    const int plates = PlayerSaveData::fish_chips_count;
    if (plates < 1) return;
    // What is unlocked already is skipped, so this method may be called again and again. The first
    // plate brings the panda, the second the knight's skin; with 2 plates and both still locked,
    // both are shown, the pet first.
    if (!DataUtil::GetPetUnlock(panda)) {
        ShowReward(0);
        RGSaveManager::Inst()->PetUnLock(panda);
    }
    if (plates > 1 && !DataUtil::GetSkinUnlock(knight, cooks_skin)) {
        DataUtil::SetSkinUnlock(knight, cooks_skin, true);
        ShowReward(1);
    }
}
// Above the HUD, not inside this window: it stops the game, and must not go with a window that is closing.
void UIWindowPlutus::ShowReward(int index) {
    // The two lists belong together: entry 0 is the pet, entry 1 the skin. If the template's lists
    // are too short, at() throws instead of reading past their end.
    UICanvas::GetInstance()->ShowUIWinowObject(object_imgs.at(std::size_t(index)),
                                               ScriptLocalization::Get(object_descs.at(std::size_t(index))));
}
