// Small help on the way: what heroes drink where it stands.
#pragma once

#include "game/objects/item_interface.h"

class Pot : public Behaviour, public ItemInterface {
public:
    int item_value = 20;
    std::string item_name = "Health Pot";  // a term
    Sound audio_clip;
    bool can_use = true;

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerStay(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;
    bool CanUse() override;
    int GetItemValue() override { return item_value; }
    std::string GetItemName() override;
    virtual bool AcceptOrRefuse(const Ref<RGController>& hero);  // whether it does something for him; if not, he says so, and it stays

protected:
    virtual bool Helps(const RGController& hero) = 0;
    // Whoever had no need for it as he came, and still stands here. A few shots are none, or his next press would drink it for them.
    virtual bool HelpsAgain(const RGController& hero) { return Helps(hero); }
    virtual void Brew() = 0;                                        // the run's talents make it stronger
    virtual void Drink(const Ref<RGController>& hero) = 0;          // where nobody else has to know
    virtual void DrinkTogether(const Ref<RGController>& hero) = 0;  // on every device
    void UseUp(const Ref<RGController>& hero);

private:
    std::optional<bool> offered;  // to the hero of this device, who stands here; none: he has just come
};

class RGHealthPot : public Pot {
public:
    int health = 2;

protected:
    bool Helps(const RGController& hero) override;
    void Brew() override;
    void Drink(const Ref<RGController>& hero) override;
    void DrinkTogether(const Ref<RGController>& hero) override;
};

// Out of a broken box. Only the player who broke it has one.
class RGHealthPotBox : public RGHealthPot {
public:
    void WhenStarted() override { Brew(); }
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
};

class RGEnergyPot : public Pot {
public:
    RGEnergyPot() { item_name = "Energy Pot"; }
    int energy = 50;

protected:
    bool Helps(const RGController& hero) override;
    bool HelpsAgain(const RGController& hero) override;
    void Brew() override;
    void Drink(const Ref<RGController>& hero) override;
    void DrinkTogether(const Ref<RGController>& hero) override { Drink(hero); }
};

class RGBothPot : public Pot {
public:
    RGBothPot() { item_value = 18; }
    int health = 1, energy = 40;

protected:
    bool Helps(const RGController& hero) override;
    bool HelpsAgain(const RGController& hero) override;
    void Brew() override;
    void Drink(const Ref<RGController>& hero) override;
    void DrinkTogether(const Ref<RGController>& hero) override;
};

// For mounts. Where nobody rides, another pot stands in its place.
class RGArmorPot : public Pot {
public:
    int health = 2;
    Template replacePot;
    bool hasMech = false;

    void WhenCreated() override;
    void WhenStarted() override;
    bool AcceptOrRefuse(const Ref<RGController>& hero) override;

protected:
    bool Helps(const RGController& hero) override;
    void Brew() override;
    void Drink(const Ref<RGController>& hero) override;
    void DrinkTogether(const Ref<RGController>& hero) override;
};
