// What the hero room sells for money.
#pragma once

#include "game/windows/window.h"

// Two packages that can be bought only so often, and the time until the offer ends.
class UIWindowShopLimit : public RGUIWindow {
public:
    struct LimitPurchaseGroup {
        std::string productId;
        Ref<Text> txBuy;  // how many are left
        Ref<Button> btnBuy;
        int maxPurchase = 1;

        int purchaseCount() const;  // whoever grants the package counts it
        void SetPurchaseCount(int count) const;
        bool canBuy() const { return purchaseCount() < maxPurchase; }
    };
    std::vector<LimitPurchaseGroup> purchaseGroups;

    static Ref<UIWindowShopLimit> ShowWindow();
    void WhenCreated() override;
    void Show();
    void Hide();
    void CloseBtnClick() override { Hide(); }
    void OnClick_Buy(Ref<Button> button);
    void Refresh();

private:
    static void RefreshPackage(const LimitPurchaseGroup& group);
    Routine CountDown();
};

// A plate of fish and chips for the makers. The first one brings the Panda, the second a skin of the Knight.
class UIWindowPlutus : public RGUIWindow {
public:
    std::vector<Sprite> object_imgs;        // of the pet and the skin
    std::vector<std::string> object_descs;  // their terms

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void ShowWindow();
    void CloseBtnClick() override { BtnBackClick(); }
    void BtnBackClick();
    void BtnOptionClick() { Ask(true); }
    void BtnYesClick();
    void BtnNoClick() { Ask(false); }
    void BuyFishClip1(bool success);

private:
    void Ask(bool sure);
    void CheckReward();
    void UpdateTextInfo();
    void ShowReward(int index);

    Ref<Object> option1, option_yes, option_no;
    Ref<Text> text_info, text_option1;
};
