// Now and then a board in the hero room leads to the corner where the game's makers sit.
#pragma once

#include "game/objects/item.h"

class ItemHireboard : public RGItem {
public:
    Ref<Object> itemGallery;  // whose place it takes
    Vec2 targetPosition;      // in the world: where it leads

    static bool showable();  // on one visit in ten, and never before the first run
    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    std::string GetItemName() override { return "?"; }

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
};

// What a maker says, line by line: the terms begin with item_name. Once restored he has other lines, and perhaps a gift.
class HireTalkTrigger : public RGItem {
public:
    int talkCount = 1, talkRestoreCount = 0;
    Ref<Object> talkObject;  // the panel with his words
    Vec2 offset;             // of the panel from him
    std::string giftString;  // a term
    Template skinFragment;   // his gift; none: a pet
    int talkIndex = 0;       // the next line; -1: he has said all
    bool restored = false, justRestored = false;

    void TriggerExit(Ref<Collider> other) override;
    void Restore();
    bool giveGift() const;
    std::string GetTalk(int index) const;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    void HandleGift(const Ref<RGController>& hero);
    void ShowPanel(const std::string& words);
};
