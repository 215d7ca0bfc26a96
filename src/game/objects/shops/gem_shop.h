// The shop of the hero room. It takes gems, and its stock is saved: a day's wares are drawn once, and there are only so many.
#pragma once

#include "game/foundation/lists/item_kinds.h"
#include "game/objects/object_distribution.h"
#include "game/objects/state_item.h"
#include "game/objects/trade/keeper.h"
#include "game/windows/question.h"

class ItemRoomSeller;
struct RoomComodityData;

class ItemSellPlaceGem : public RGItem, public UIBtnInterface {
public:
    Sound audio_clip, replace_clip;                              // of a sale, and of a new ware
    int index = 0;                                               // its entry in the saved stock
    emItemType itemType = emItemType::None;                      // None: it sells weapons; else seeds and materials
    int minLevel = 0, maxLevel = 0;                              // of its weapons
    bool unlockByTv = false;                                     // where there are videos, it asks for one in place of gems
    std::vector<ObjectDistributionConditional> additionObjects;  // each may come first, with its weight in percent
    Ref<Object> the_item;

    void WhenCreated() override;
    void OnSetRGRandomSeed(int) override { CallLater("CreateComodity", .5f); }
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    int GetItemValue() override;
    void BtnClick1() override;
    void BtnClick2() override;

    Ref<ItemRoomSeller> roomSeller() const;
    void CreateComodity();
    std::string GetRandomComodity();  // draws into the saved stock
    void SetCommodity(const Template& kind);
    void ResetComodity();
    void ChangeComodity();
    void GetItem(const Ref<RGController>& hero);

protected:
    bool Triggerable(Ref<RGController> controller) override;

private:
    std::shared_ptr<RoomComodityData>& Stock() const;
    RoomComodityData DrawCollectable();
    RoomComodityData DrawWeapon();
    bool AsksForVideo() const;
    std::string NameWithPrice();
    void SellForGems(const Ref<RGController>& hero);
    void OfferVideo(const Ref<RGController>& hero);
};

class ItemRoomSeller : public Keeper<RGStateItem, ItemSellPlaceGem> {
public:
    Sound audio_clip;

    static int maxRefreshTime();  // wares of a day
    static bool HasWaresLeft();
    void WhenCreated() override;
    void ShowWhetherSoldOut();
    int GetItemValue() override;

protected:
    bool HasStock() override { return HasWaresLeft(); }
    void Restock(ItemSellPlaceGem& stand) override { stand.ChangeComodity(); }
    void OnItemTriggerState(int press) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};
