/*
 * Decides whether a delivery can be collected and hands it over. GetRewards records the event
 * under the post's key, and IsValid refuses a post whose event is recorded, which is what makes it
 * a single delivery.
 */
#include "game/lobby/post.h"

#include "game/account/net_time.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/pickable_info.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/sdk/channel_manager.h"

// Splits the number by its digits: 20190517 gives year 2019, month 5, day 17. An empty string
// would make stoi throw, so callers test for that first.
static std::int64_t Midnight(const std::string& date) {
    const int digits = std::stoi(date);
    return DateTime{.year = digits / 10000, .month = digits / 100 % 100, .day = digits % 100}.Seconds();
}

bool PostInfo::IsValid() const {
    const std::int64_t now = NetTime::Time().Seconds();
    if (!startDate.empty() && now < Midnight(startDate)) return false;
    // The limit is the beginning of the expiry day: with "20190524", the 23rd is the last full
    // day.
    if (!expiryDate.empty() && now > Midnight(expiryDate)) return false;
    return !StatisticData::data().IsEventRecord(eventName());
}

void PostInfo::GetRewards(bool showUi) const {
    if (!eventName().empty()) StatisticData::data().RecordEvent(eventName(), true);
    for (const std::shared_ptr<IRewardable>& reward : rewards) reward->GetReward(showUi);
}

const PostInfo& PostManUtil::PostHw0() {
    static const PostInfo post = [] {
        PostInfo welcome;
        welcome._key = "hw0";
        welcome.title = "你有一个超~~~惊喜！华为大礼包,请查收";
        welcome.startDate = "20190517";
        welcome.expiryDate = "20190524";
        welcome.rewards = {std::make_shared<PickableInfo>(emItemType::Seed, "plant_banboo_seed", 1),
                           std::make_shared<PickableInfo>(emItemType::BluePrint, "blueprint_weapon_213", 1),
                           std::make_shared<PickableInfo>(emItemType::Material, "material_ticket", 2),
                           std::make_shared<PickableInfo>(emItemType::Material, "material_gem", 1500)};
        return welcome;
    }();
    // A static object, so the pointer that GetFirstTimeReward returns stays valid.
    return post;
}

const PostInfo* PostManUtil::GetFirstTimeReward() {
    return ChannelManager::Instance().Channel == emChannel::HuaWei && PostHw0().IsValid() ? &PostHw0() : nullptr;
}
