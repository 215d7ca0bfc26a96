// A shop for coins: stands with one ware each, and a keeper who fills them again.
#pragma once

#include <optional>

#include "game/objects/item.h"
#include "game/objects/random_object.h"
#include "game/objects/trade/keeper.h"

class ItemSellPlaceGroup;

class ItemSellPlace : public RGItem {
public:
    float priceFactor = 1;
    RandomObjectData ranData;  // what it may sell
    Event<void(Ref<ItemSellPlace>)> OnItemSell;
    Ref<ItemSellPlaceGroup> group;
    Ref<Object> commodityRoot;
    std::optional<RandomObjectResult> ranResult;  // the last draw
    Ref<Object> commodity;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    int GetItemValue() override;
    int GetItemLevel() override;
    std::string GetItemName() override;

    void RefreshCommodity(RGRandom& stream) { RefreshCommodity(ranData, stream); }
    void RefreshCommodity(const RandomObjectData& data, RGRandom& stream);
    void SetCommodity(const Template& kind);
    void ClearResult() { ranResult.reset(); }
    std::string GetCommodityName(bool commodityNeeded) const;
    std::string GetCommodityNameInResult() const;
    bool Stocked() const;  // its ware is still there

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};

class ItemSellPlaceSeller : public Keeper<Behaviour, ItemSellPlace> {
public:
    bool reloadAfterSell = false;
    int maxRefreshTime = 0;  // stands that he fills again by himself
    int refreshTime = 0;     // ... and has filled
    Ref<ItemSellPlaceGroup> group;

    void ResetChangeCount(bool addPlaceCount);

protected:
    bool HasStock() override { return refreshTime < maxRefreshTime; }
    void Restock(ItemSellPlace& stand) override;
};

// The stands below it draw from its stream, and show different wares where they can. It needs no keeper.
class ItemSellPlaceGroup : public RandomBehaviour {
public:
    RandomObjectData specialRanData;
    std::vector<Ref<ItemSellPlace>> sellPlaces;
    Ref<ItemSellPlaceSeller> sellman;

    void WhenCreated() override;
    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int) override { RefreshCommodity(); }

    int sellPlacesCount() const { return int(sellPlaces.size()); }
    bool IsRepeated(const Ref<ItemSellPlace>& stand) const;
    void RefreshCommodity() { Fill(nullptr); }
    void RefreshCommodityWithDistribute(const RandomObjectData& data) { Fill(&data); }
    void RefreshAllWithSellman();
    void RefreshWithSellman(Ref<ItemSellPlace> stand);

private:
    void Fill(const RandomObjectData* instead_of_own);
};
