/*
 * Asks the player for a way to pay and turns the choice into an order, in two separate windows.
 * UIPayChannelWindow is given a product key, is cloned onto the canvas if it isn't there yet, and
 * passes its order to PaySDK::Pay. PayChannelWindow has to stand on the canvas already, is given a
 * finished PayInfo, and requests the order itself with a number from PayCodes.
 */
#include "game/sdk/purchases/pay_channel_window.h"

#include "game/foundation/content/channels.h"
#include "game/foundation/content/resources_util.h"
#include "game/sdk/analytics.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/sdk_manager.h"

CLASS(UIPayChannelWindow, RGUIWindow) {
    METHODS(OnClick_WechatPay, OnClick_Alipay, OnClick_ThridPay, OnClick_Close);
    PATHS("bg/button_group/btnThird", "product");
}
CLASS(PayChannelWindow, RGUIWindow) {
    METHODS(OnClick_WechatPay, OnClick_Alipay, OnClick_VivoPay, OnClick_Close);
    PATHS("bg/button_group_2", "bg/button_group_3");
}

template <class Window> static Ref<Window> Standing(const std::string& name) {
    const Ref<Object> canvas = FindObject("/Canvas"), window = canvas ? canvas->Find(name) : nullptr;
    return PartOf<Window>(window);
}

void UIPayChannelWindow::Show(const std::string& key, SDKManager::PurchaseDone OnPurchaseDone) {
    const Ref<Object> canvas = FindObject("/Canvas");
    if (!canvas) return;
    // An unknown key raises an error here, before a window is made or changed.
    const ProductEntry product = PurchaseConfig::Products().at(key);
    Ref<UIPayChannelWindow> window = Standing<UIPayChannelWindow>(WindowName);
    if (!window) window = Clone(ResourcesUtil::Load(WindowName), canvas)->Get<UIPayChannelWindow>();
    // Standing looks for this exact name. A clone without it wouldn't be found by TryHide, and the
    // next Show would make another.
    window->object()->name = WindowName;
    window->object()->SetAsLastSibling();
    // The window is reused, so all three are replaced together; otherwise a choice could pair one
    // product with another buyer's function.
    window->key = key, window->product = product, window->OnPurchaseDone = std::move(OnPurchaseDone);
    window->Find("product")->Get<Text>()->SetText(PurchaseConfig::Title(key));
    window->HandleButtons();
    window->Open();
}

bool UIPayChannelWindow::TryHide() {
    const Ref<UIPayChannelWindow> window = Standing<UIPayChannelWindow>(WindowName);
    return window && window->Close();
}

void UIPayChannelWindow::Pay(emPayChannel way) {
    if (!awake) return;
    const PayInfo order(key, product.display, std::stoi(product.productId), Application::Given().debug ? "1" : product.price);
    Close();
    // The way is an index into channelIds, so Alipay, which is 1, is ordered as "alipay".
    PaySDK::Pay(order, GetChannelId(way), OnPurchaseDone);
}

static const std::vector<int>& PayCodes() {
    // The position in a list is the way that the buttons pass to Pay: WeChat is 0, so VIVO gets 1
    // and Lenovo 403. A channel that isn't listed raises an error.
    static const std::map<emChannel, std::vector<int>> channel2PayCodes = {{emChannel::VIVO, {1, 2, 0}}, {emChannel::Lenovo, {403, 401}}};
    return channel2PayCodes.at(ChannelManager::Instance().Channel);
}

Ref<PayChannelWindow> PayChannelWindow::OnTheCanvas() { return Standing<PayChannelWindow>("window_vivo_confirm"); }
bool PayChannelWindow::TryHide() { return OnTheCanvas() && OnTheCanvas()->Close(); }

// The count of codes picks the group of buttons: three for VIVO show button_group_3, two for
// Lenovo show button_group_2.
void PayChannelWindow::WhenStarted() { Find("bg/button_group_" + std::to_string(PayCodes().size()))->SetActive(true); }

void PayChannelWindow::Show(const PayInfo& payInfo) {
    order = payInfo;
    object()->SetAsLastSibling();
    Open();
}

void PayChannelWindow::Pay(int way) {
    // The order goes out only if Close reports success.
    if (!Close()) return;
    SdkManager::Instance()->requestOrder(std::to_string(order.ItemId), order.ItemName, order.Price, std::to_string(PayCodes().at(way)), "");
    TAUtil::Track("pre_order", {{"item_id", order.ItemId}, {"item_name", order.ItemName}, {"price", order.Price}});
}
