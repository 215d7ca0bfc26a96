// A choice of one among several chests: taking from one shuts the others, and their seller fills them again for coins.
#pragma once

#include "game/objects/random_object.h"
#include "game/objects/state_item.h"

class ChestClosableSeller;
class UIEdgeTips;

class ItemChestClosable : public RGItem {
public:
    Ref<Object> container;  // where its ware lies
    Ref<Object> itemObject;
    Sound activateClip;  // when it opens
    RandomObjectData ranData;
    float priceFactor = 0;  // of its ware's value, which the hero must have; the chest takes none of it
    Ref<ChestClosableSeller> seller;
    Template itemProto;

    bool needPay() const { return priceFactor > 0; }
    bool isOpen() const { return state == State::open; }
    std::string itemName() const;  // by which the seller tells wares apart
    bool inIdle() const;           // its lid is at rest

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    bool CanUse() override { return state != State::changes && (isOpen() || !seller) && std::exchange(can_use, false); }
    int GetItemValue() override;
    int GetItemLevel() override;
    std::string GetItemName() override;

    void ResetItemWithAnim(const RandomObjectData& data, RGRandom& stream);
    void ResetItemWithAnim(RGRandom& stream) { ResetItemWithAnim(ranData, stream); }
    void RefreshItem(const RandomObjectData& data, RGRandom& stream);
    void RefreshItem(RGRandom& stream) { RefreshItem(ranData, stream); }
    void OpenChest();
    void CloseChest();

    // By its clips.
    void OnOpen();
    void OnClose();
    void OnCloseComplete();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    enum class State {
        shut,
        changes,  // the new ware is there, but hidden until the lid is down over the former one
        open
    };
    State state = State::shut;
    Ref<Object> former;

    bool Affordable();
    void PutIn(const RandomObjectData& data, RGRandom& stream);
    void Turn(State next);
    void MoveLid(bool up);
    void RefreshRenderer();
    void TriggerChest(const Ref<RGController>& hero);
};

class ChestClosableSeller : public RGStateItem {
public:
    Ref<Object> chestRoot;  // none: the chests are below the seller
    bool resetAtStart = false;
    bool showEdgeTips = false;     // an arrow leads here while there is a choice to make
    RandomObjectData buffRanData;  // what the chests show in a defence's wave of talents
    std::vector<Ref<ItemChestClosable>> chests;
    Ref<UIEdgeTips> edgeTips;

    void WhenCreated() override;
    void OnSetRGRandomSeed(int seed) override;
    void TriggerEnter(Ref<Collider> other) override;
    bool CanUse() override { return ChestsAtRest() && RGStateItem::CanUse(); }

    void RefreshChestsItem();
    std::vector<std::string> GetChestItems() const;
    void CloseAllChests() { CloseOthers({}); }
    void CloseOthers(const Ref<ItemChestClosable>& chest);
    void MakeEdgeTipsIfNeeded();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerState(int press) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;

private:
    bool ChestsAtRest() const;
};
