// The base of chests, sellers, statues, machines and furniture: focus, label, price, and one press that counts for every player.
#pragma once

#include "game/objects/item_interface.h"
#include "game/run/random_behaviour.h"

class RGItem : public SerializedRandomBahaviour, public ItemInterface {
public:
    std::string item_name;  // a term, or the name itself
    int item_value = 0;     // adjusted to the level when it starts
    bool repeat = false;
    bool can_use = true;
    float label_height = 2.5f;
    static const std::array<const char*, 8> colorFormat;  // by rarity
    int triggerState = 0;                                 // presses since the hero came

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

    void ItemTrigger(Ref<RGController> controller) override;
    int GetItemValue() override { return item_value; }
    std::string GetItemName() override;
    bool CanUse() override;
    void SyncItemTrigger(Ref<RGController> controller, std::string ext_info) override;

    bool AcceptOrRefuse(const Ref<RGController>& controller);  // whether a press would be taken; if not, it says why
    void ShowTap(const std::string& tapMsg, bool translate);
    void ShowTalk(const Ref<Object>& talker, const std::string& talk);
    void HideTap(const Ref<RGController>& controller);
    static std::string GetStringWithColor(const std::string& row, int level);  // rich text in the rarity's colour

protected:
    // What stands above it while a hero is there, in the colour of its level.
    virtual std::string LabelText() { return GetItemName(); }
    virtual Vec2 LabelPlace() { return Position() + Vec2{0, label_height}; }
    virtual bool Triggerable(Ref<RGController>) { return true; }      // asked where the hero's player sits
    virtual void OnItemTriggerSuccess(Ref<RGController> controller);  // on every peer
    virtual void OnItemTriggerFail(Ref<RGController>) {}
};
