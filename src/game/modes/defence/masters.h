// The four in the defence's hall who sell what makes heroes last. Their prices rise with the waves.
#pragma once

#include "game/objects/object_distribution.h"
#include "game/objects/state_item.h"

class RGWeapon;

// Answers with the terms `item_name` + "_success" and "_fail".
class DefenceSeller : public RGStateItem {
protected:
    static int Priced(float base, float discount);  // at this wave; the discount is for those who know how to haggle
    static std::string AtLevel(const std::string& name, int level);

    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerState(int state) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
    virtual void Deliver() = 0;  // on every peer, after the payment
    void Answer(const char* ending);

    const char* before_price = "";
};

// Sells levels for all heroes.
class NpcTutorDefence : public DefenceSeller {
public:
    int GetItemValue() override;
    std::string GetItemName() override;

protected:
    void Deliver() override;
};

// Sells levels for all turrets.
class NpcBatteryMasterDefence : public DefenceSeller {
public:
    NpcBatteryMasterDefence() { before_price = " "; }
    int GetItemValue() override;
    std::string GetItemName() override;

protected:
    void Deliver() override;
};

// Calls up one thing of his list, which stays until the next wave is over.
class NpcSummonerDefence : public DefenceSeller {
public:
    std::vector<ObjectDistribution> objectDistribution;
    Ref<Object> summonPoint;

    void WhenCreated() override;
    void ItemTrigger(Ref<RGController> controller) override;
    int GetItemValue() override;
    void OnWaveClear();

protected:
    void Deliver() override;
};

// Raises the level of the weapon in a hero's hand.
class NpcWeaponMasterDefence : public DefenceSeller {
public:
    Sound audioClip, forgingClip;  // of the payment, and of the work
    int tapValue = 0;              // the price that is shown
    Ref<RGWeapon> forgingWeapon;
    Ref<RGController> usingController;  // this device's hero, while it stands here

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void EveryFrame() override;
    int GetItemValue() override;
    void RefreshTap();
    void WeaponLevelUp();

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerState(int state) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
    void Deliver() override { WeaponLevelUp(); }
};
