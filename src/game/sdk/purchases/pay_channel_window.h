// Windows that ask how the player wants to pay, on channels that take several ways.
#pragma once

#include "game/sdk/purchases.h"
#include "game/sdk/purchases/catalogue.h"
#include "game/windows/window.h"

class UIPayChannelWindow : public RGUIWindow {
public:
    static constexpr const char* WindowName = "window_pay_channel";
    enum emPayChannel { Wechat, Alipay, Third };
    static constexpr const char* channelIds[] = {"wx", "alipay", "qpay"};

    std::string key;
    ProductEntry product;
    SDKManager::PurchaseDone OnPurchaseDone;  // isn't told when the window is only closed

    static void Show(const std::string& key, SDKManager::PurchaseDone OnPurchaseDone);
    static bool TryHide();
    static std::string GetChannelId(emPayChannel index) { return channelIds[index]; }
    void HandleButtons() { Find("bg/button_group/btnThird")->SetActive(false); }
    void OnClick_WechatPay() { Pay(Wechat); }
    void OnClick_Alipay() { Pay(Alipay); }
    void OnClick_ThridPay() { Pay(Third); }
    void OnClick_Close() { Close(); }

private:
    void Pay(emPayChannel way);
};

// The older one, which places the order itself, with a store's own numbers for the ways to pay.
class PayChannelWindow : public RGUIWindow {
public:
    static constexpr bool NeedToChoose = false;

    static Ref<PayChannelWindow> OnTheCanvas();
    static bool TryHide();
    void WhenStarted() override;
    void Show(const PayInfo& payInfo);
    void Hide() { Close(); }
    void OnClick_Close() { Hide(); }
    void OnClick_WechatPay() { Pay(0); }
    void OnClick_Alipay() { Pay(1); }
    void OnClick_VivoPay() { Pay(2); }

private:
    void Pay(int way);
    PayInfo order;
};
