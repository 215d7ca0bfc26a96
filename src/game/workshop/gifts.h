// What somebody is given at home: it becomes his, and a window shows it.
#pragma once

#include "game/data/tables/pickable_info.h"

struct Gifts {
    static void Give(const PickableInfo& gift);
    static void Give(const std::vector<PickableInfo>& gifts);
    // Heroes, skins and pets, too.
    static void Give(const std::vector<std::shared_ptr<IRewardable>>& gifts, std::function<void()> callback);
};
