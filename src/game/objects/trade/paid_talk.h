// Buying with the run's coins: the price is told first, and only the buyer's device pays.
#pragma once

#include "game/objects/item_interface.h"
#include "game/run/random_behaviour.h"

struct Coins {
    static std::string Golden(const std::string& text);
    static std::string Golden(int price) { return Golden(std::to_string(price)); }
    static std::string Offer(const std::string& words, int price);  // both, in the order of the player's language
    static bool Cover(int price);                                   // without what is set aside
    static bool SetAside(const Ref<Object>& seller, int price);     // if they cover it: the last question before a press at a seller
    static void Release(const Ref<Object>& seller);                 // the host has answered
    // With a bubble so high over his feet; nothing happens on other players' devices.
    static void Pay(const Ref<RGController>& buyer, int price, float height = 2.5f);
    static void Refuse(const Ref<RGController>& buyer);  // the hero says that the coins are too few
};

// A seller that is no RGItem. Whoever walks up reads its name; the first press tells the price, the next one buys.
class PaidTalk : public RandomBehaviour, public ItemInterface {
public:
    Sound audio_clip;  // of a sale
    int item_value = 20;
    int state = 0;  // 0: the next press tells the price
    bool can_use = true;

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    bool CanUse() override { return std::exchange(can_use, false); }
    int GetItemValue() override;

protected:
    float label_height = 4;
    bool asks_first = true;  // false: the price stands in its label, and one press buys

    virtual std::string Label() = 0;
    virtual int LabelRarity() { return 0; }
    virtual std::string Offer() { return Coins::Golden(Asked()); }
    virtual int Asked() { return GetItemValue(); }
    virtual bool Sells(const Ref<RGController>&) { return true; }  // asked on the buyer's device, before anything is paid
    virtual void Deliver(const Ref<RGController>& buyer) = 0;      // on every device

private:
    void Sell(const Ref<RGController>& buyer);
};
