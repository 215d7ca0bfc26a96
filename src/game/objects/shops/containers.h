// Sellers of one thing, once: a case that shows it, and a machine that doesn't.
#pragma once

#include "game/objects/object_distribution.h"
#include "game/objects/trade/paid_talk.h"

// A case whose label has the price: one press buys what lies in it.
class Showcase : public PaidTalk {
public:
    Ref<Object> sell_obj;

    Showcase() { label_height = 1.4f, asks_first = false; }
    void TriggerEnter(Ref<Collider> other) override;

protected:
    int LabelRarity() override;
    bool Sells(const Ref<RGController>& buyer) override;
    void Deliver(const Ref<RGController>& buyer) override;
    virtual void ShowWareInfo() = 0;
};

// Draws its ware itself.
class RGContainer : public Showcase {
public:
    Ref<Object> item;       // where the ware lies
    bool read_xml = false;  // it sells a weapon
    int level = 1;          // of that, on top of the place's; 2 means the best there are
    int finalLevel = 0;
    OrderedMap<std::string, int> object_distribution;  // else one of these templates, by weight ...
    ObjectDistributionConditional skinItem;            // ... or this, with its weight in percent

    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int seed) override;

protected:
    std::string Label() override;
    void ShowWareInfo() override;

private:
    Ref<Object> MakeWare();
};

// Is given its ware and its price by an owner.
class UlvoContainer : public Showcase {
public:
    void WhenStarted() override;
    int GetItemValue() override { return 0; }
    void SetCommodity(const Ref<Object>& commodity, int price);

protected:
    std::string Label() override;
    int Asked() override { return item_value; }
    void ShowWareInfo() override;
};

// Drops a surprise into its tray.
class ObjectVendingMachine : public PaidTalk {
public:
    Ref<Object> item;                   // the tray
    std::vector<Template> object_list;  // none: a weapon
    int finalLevel = 0;

    bool read_xml() const { return object_list.empty(); }
    void WhenStarted() override;
    void OnSetRGRandomSeed(int seed) override;
    void OpenChest();
    void CreateItem();
    void CreateSampleWeapon();

protected:
    std::string Label() override;
    void Deliver(const Ref<RGController>& buyer) override;

private:
    void Give(const Template& ware);
};
