// The two windows that a pot opens.
#pragma once

#include "game/windows/window.h"

class ItemPlantPot;

// Which seed goes into an empty pot.
class UIPlant : public RGUIWindow {
public:
    Ref<Object> seedList, trEmpty, seedProto;
    Ref<ItemPlantPot> pot;

    void WhenCreated() override;
    void ShowWindow(Ref<ItemPlantPot> value);
    void HideWindow() { CloseQuietly(); }
    void FlushSeeds();
    void CreateSeedItem(const std::string& seedName, int seedCount);
    void OnClick_Plant();
};

// Buys a locked pot: two cost gems, three are sold by the store.
class UIWindowPlantPot : public RGUIWindow {
public:
    Ref<ItemPlantPot> pot;
    Ref<Text> text_btn_price;
    std::string payId;  // empty for gems
    Sound levelup_clip;

    void ShowWindow(Ref<ItemPlantPot> value);
    void HideWindow() { CloseQuietly(); }
    void Confirm() override { OnClick_Unlock(); }
    void OnClick_Unlock();
    void OnPurchase(bool isSuccess);

private:
    bool ForGems() const;
};
