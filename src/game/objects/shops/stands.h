// A shop for coins: stands with one ware each, and a keeper who fills them again.
#pragma once

#include <optional>

#include "game/objects/item.h"
#include "game/objects/random_object.h"
#include "game/objects/trade/keeper.h"
#include "game/objects/trade/ware.h"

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
    void RefreshCommodity(const RandomObjectData& data, RGRandom& stream) { Put(MakeNext(data, stream)); }
    void SetCommodity(const Template& kind) { Put(Ware::Display(kind, commodityRoot)); }
    // The next ware is drawn and made as soon as it is ordered, in one order on all devices. The keeper only brings it.
    void Order(const RandomObjectData& data, RGRandom& stream);
    void PutOrdered();
    void ClearResult() { ranResult.reset(); }
    std::string GetCommodityName(bool commodityNeeded) const;
    std::string GetCommodityNameInResult() const;
    bool Stocked() const;  // its ware is still there
    bool CanUse() override { return Stocked() && RGItem::CanUse(); }

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    std::optional<Ref<Object>> ordered;  // hidden until the keeper is there

    Ref<Object> MakeNext(const RandomObjectData& data, RGRandom& stream);
    void Put(Ref<Object> ware);
};

class ItemSellPlaceSeller : public Keeper<Behaviour, ItemSellPlace> {
public:
    bool reloadAfterSell = false;
    int maxRefreshTime = 0;  // stands that he fills again by himself
    int refreshTime = 0;     // ... and has filled, or is about to
    Ref<ItemSellPlaceGroup> group;

    void ResetChangeCount(bool addPlaceCount);
    void ChangeCommodity(Ref<ItemSellPlace> stand);

protected:
    bool HasStock() override { return true; }  // for each stand to which he is sent
    void Restock(ItemSellPlace& stand) override { stand.PutOrdered(); }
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
