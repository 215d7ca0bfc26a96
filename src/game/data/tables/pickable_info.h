#pragma once

#include "game/data/tables/rewardable.h"
#include "game/foundation/lists/item_kinds.h"

// So many of one seed, material, blueprint or ticket: what drops, rewards and the inventory count in.
struct PickableInfo : IRewardable {
    emItemType itemType{};
    std::string name;  // of its template; a ticket's is "token_ticket_" and the ticket's own name
    int count = 0;

    PickableInfo() = default;
    PickableInfo(emItemType itemType, std::string name, int count) : itemType(itemType), name(std::move(name)), count(count) {}
    bool operator==(const PickableInfo& o) const { return itemType == o.itemType && name == o.name && count == o.count; }

    void GetReward(bool showUi) override;
    int GetCount() const override { return count; }
    std::string GetName() const override { return GetPickableName(false); }
    Sprite GetSprite() const override;
    Sprite GetFlag() const override;
    std::string GetPickableName(bool withCount) const;
};
