// Drinks are drunk on the spot, three in a run. In a networked game each is a round for everybody.
#pragma once

#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/item.h"

enum class emRoleAttribute;
class BattleData;

class ItemDrink : public RGItem {
public:
    static constexpr const char* Mark = "DrinkTimes";  // the run counts them under this name
    static constexpr int most_drinks = 3;
    static bool OneTooMany();  // the run has had them all
    Ref<RGController> drinkingCtrl;
    bool drinked = false;  // somebody has raised it

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ShowDescription();
    virtual bool Works() const { return true; }  // it does something in this run
    void DrinkAnim();
    virtual void DrinkEffect();  // by the clip, when the glass is empty: it shows what was drunk

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
    virtual std::string Description() const;
    virtual void Work();  // as soon as somebody raises it: the level may end before the glass is empty
};

// Changes what the hero is made of.
class ItemDrinkAttribute : public ItemDrink {
public:
    OrderedMap<emRoleAttribute, int> attributeChanges;
    bool wholeBattle = false;  // else the change ends with the level
    std::string mark;          // another count of the run that it raises

    bool Works() const override;

protected:
    void Work() override;

private:
    void Apply(RGController& hero, BattleData* run) const;
};

// Grants a talent, makes room for one, or takes the last one away.
class ItemDrinkBuff : public ItemDrink {
public:
    enum class emPotionBuff { Forget, Addition, Random };
    emPotionBuff buffType = emPotionBuff::Forget;
    emBuff buff = emBuff::None;  // what a Random one grants, unless somebody has taught it meanwhile

    void OnSetRGRandomSeed(int seed) override;
    bool Works() const override;
    void DrinkEffect() override;

protected:
    std::string Description() const override;
    void Work() override;
};
