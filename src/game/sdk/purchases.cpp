/*
 * Takes a product key from the game, decides whether it is paid for in gems or through the
 * channel's store, and sends the order. Buy is the common path behind BuyRole and BuyCoin: it
 * turns to BuyForGems where there is no store, to UIPayChannelWindow where the player picks a way
 * to pay, and otherwise to PaySDK::Pay. Pay leaves two functions in SdkCallback and asks for the
 * order. When the answer comes, GenericPayProcesser grants the goods before the buyer's function
 * is told.
 */
#include "game/sdk/purchases.h"

#include "game/account/limits/limit_windows.h"
#include "game/account/real_name.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/language/text_util.h"
#include "game/hud/hud_canvas.h"
#include "game/sdk/analytics.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/sdk/purchases/pay_channel_window.h"
#include "game/sdk/purchases/pay_processer.h"
#include "game/sdk/sdk_config.h"
#include "game/sdk/sdk_manager.h"
#include "game/windows/canvas_root.h"
#include "game/windows/cost_rows.h"
#include "game/windows/ui_util.h"
#include "game/workshop/shop_window.h"

CLASS(SDKManager, Behaviour) {}

// Their stores refuse an order at another price, also from a developer.
static constexpr emChannel normalPayChanncels[] = {emChannel::Lenovo, emChannel::CoolPad, emChannel::IQiYi, emChannel::KuaiKan,
                                                   emChannel::Gourd};

void SDKManager::WhenCreated() {
    // The save comes first: ResetProductId ends in AdjustProductInfo, which asks RGSaveManager for
    // the portraits of heroes and skins.
    RGSaveManager::Inst()->Init();
    PurchaseConfig::ResetProductId();
    FirebaseUtil::InitializeFirebase();
}

void SDKManager::WhenPaused(bool paused) {
    if (!paused) FirebaseUtil::LogActivate();
}

void SDKManager::BuyRole(const std::string& key, PurchaseDone OnPurchaseDone) { Buy(key, std::move(OnPurchaseDone), true); }
void SDKManager::BuyCoin(const std::string& key, PurchaseDone OnPurchaseDone) {
    // An IAppPayAgent beside SdkManager switches off the debug price for coins; BuyRole allows it
    // regardless.
    Buy(key, std::move(OnPurchaseDone), !SdkManager::Instance()->object()->Get("IAppPayAgent"));
}

// Runs bring the gems. Whoever has too few, or asks for gems, is told so: by the shop, or by the message that says the same in it.
void SDKManager::BuyForGems(const std::string& key, const PurchaseDone& done) {
    const int price = PriceInGems(key);
    // A price of 0 stops here before ConsumeGem is tried, so no gems are touched for a key that
    // can't be had for them.
    if (price == 0 || !RGSaveManager::Inst()->ConsumeGem(price)) {
        const Ref<UICanvas> screen = UICanvas::GetInstance();
        // The last argument tells the two cases apart: true for too few gems, false for a thing
        // without a gem price. If the shop is already on the screen, a message is shown instead.
        if (screen && !screen->GetInChildren<UIWinodwShop>()) return screen->ShowUIWinowShop(RGUIWindow::Uppermost(), {}, price > 0);
        return UICanvasRoot::Inst()->ShowMessage("shop/earned", 3, true);
    }
    // The gems are already taken here, so nothing between ConsumeGem and this grant may return
    // early.
    GenericPayProcesser::Inst()->GiveEarned(key);
    if (done) done(true);
}

void SDKManager::Buy(const std::string& key, PurchaseDone done, bool cheap_for_developers) {
    if (!ChannelConfig::HasStore()) return BuyForGems(key, done);
    if (!RealNameUtil::IsPurchasePermitted())
        return void(UICanvasRoot::Inst()->ShowAntiAdditionWindow(UIWindowAntiAddiction::GetPurchaseWarnText()));
    // The window builds its own order, so the choice of price below doesn't apply to it.
    if (SdkTagUtil::HasTag(emSdkTag::ChoosePayChannel)) return UIPayChannelWindow::Show(key, std::move(done));
    // An unknown key raises an error here, whereas without a store it merely has a price of 0.
    const ProductEntry product = PurchaseConfig::Products().at(key);
    // The debug order costs "1", a single hundredth. Otherwise two zeros are appended to the text
    // of the price, so "6" is ordered as "600".
    const bool cheap = cheap_for_developers && Application::Given().debug &&
                       std::none_of(std::begin(normalPayChanncels), std::end(normalPayChanncels), ChannelConfig::Is);
    PaySDK::Pay(PayInfo(key, product.display, std::stoi(product.productId), cheap ? "1" : product.price + "00"), "", std::move(done));
    SetBazaarNoServiceGuide(product.price);
}

// A price that is no number means that the store's own program isn't running.
void SDKManager::SetBazaarNoServiceGuide(const std::string& price) {
    std::string digits = price;
    // Without its spaces "5 000" still reads as a number, while the "-" that SetFailProductInfo
    // leaves doesn't and brings up the dialog.
    std::erase(digits, ' ');
    if (!ChannelConfig::IsBazaar() || WholeNumber(digits)) return;
    const std::string words = ScriptLocalization::Get("pay/open_bazaar_reopen_game");
    UiUtil::ShowDialogWindow(FindObject("/Canvas"), ScriptLocalization::Get("I_mul_tip6"),
                             words.empty() ? "请先打开咖啡巴扎并重启游戏" : words, {}, {}, 2);
}

int SDKManager::PriceInGems(const std::string& productid) {
    // It is 0 wherever there is a store, so any other result also means that the thing is paid for
    // in gems.
    return ChannelConfig::HasStore() ? 0 : PurchaseConfig::GemsWithoutStore(productid);
}

std::string SDKManager::GetPriceDiscription(const std::string& productid, bool) {
    if (!PurchaseConfig::Products().contains(productid)) return "-";
    // Gems are tried before money. Without a store a gem price of 0 ends at the "-" below, so a
    // money price is shown only where there is a store.
    if (const int gems = PriceInGems(productid)) return GemPrice(gems);
    if (!ChannelConfig::HasStore()) return "-";
    const std::string& price = PurchaseConfig::Products().at(productid).price;
    if (ChannelConfig::IsBazaar()) return price + " IRR";
    // A bitmap font would draw the currency's sign in place of "%"; our one font has the sign itself.
    return (ChannelConfig::IsHuaWeiOutseas() ? PurchaseConfig::Currency() + " " : "￥ ") + price;
}

// Members are set in the order of their declaration, and two depend on it: AppId reads PlatformId,
// and PackageId reads PayId. A channel numbered 12 gets the package "120001".
PayInfo::PayInfo(std::string itemKey, std::string itemName, int itemId, std::string price)
    : PlatformId(LowerCase(ChannelConfig::GetChannelName())),
      PayId(int(ChannelManager::Instance().Channel)),
      AppId(BuildSettings::Text("pay_app_id_" + PlatformId)),
      ItemId(itemId),
      ItemKey(std::move(itemKey)),
      ItemName(std::move(itemName)),
      Price(std::move(price)),
      PackageId(std::to_string(PayId) + "0001") {}

void PaySDK::Pay(const PayInfo& order, const std::string& channel, SDKManager::PurchaseDone done) {
    const std::string ordered = std::to_string(order.ItemId);
    // The buyer hears once, and only of this product: a late answer may belong to an earlier order.
    const auto tell = [ordered, buyer = std::make_shared<SDKManager::PurchaseDone>(std::move(done))](SdkText productId, bool got) {
        try {
            // The exchange empties the function before calling it. Both callbacks share it through
            // the pointer, so a second answer, success or failure, finds nothing to call.
            if (productId == ordered && *buyer) std::exchange(*buyer, nullptr)(got);
        } catch (const std::exception& error) { LogError(std::string("-os:") + error.what()); }
    };
    // Both callbacks are set before the order is requested, so even an immediate answer finds
    // them. They replace those of the order before.
    SdkCallback::onPaySuccess = [tell](SdkText productId) {
        // The grant goes by the id in the answer, not by this order, so a late success for another
        // product still gives its goods. False goes back to the caller for an id the processer
        // doesn't know.
        const bool granted = GenericPayProcesser::Inst()->ProcessPurchase(productId, true);
        tell(productId, granted);
        return granted;
    };
    SdkCallback::onPayFail = [tell](SdkText productId) { tell(productId, false); };
    Log(Format("PaySDK pay : id: {0}, name: {1}, Price: {2}", {ordered, order.ItemName, order.Price}));
    SdkManager::Instance()->requestOrder(ordered, order.ItemName, order.Price, channel.empty() ? "0" : channel, "");
    TAUtil::Track("pre_order", {{"item_id", order.ItemKey}, {"item_name", order.ItemName}, {"price", order.Price}});
}

void PaySDK::ShowPayChannelDialog(const PayInfo& payInfo) {
    // Without such a window on the canvas nothing happens, and no order is placed.
    if (const Ref<PayChannelWindow> window = PayChannelWindow::OnTheCanvas()) window->Show(payInfo);
}
