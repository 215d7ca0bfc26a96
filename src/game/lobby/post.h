// Deliveries that the postman hands over once, between two dates.
#pragma once

#include "game/data/tables/rewardable.h"
#include "game/foundation/lists/heroes_and_pets.h"

struct PostInfo {
    std::string _key;   // under which it is remembered; empty: it never is
    std::string title;  // a text or a term
    std::string text;
    emHero hero{};
    int skinIndex = 0;
    std::vector<std::shared_ptr<IRewardable>> rewards;
    std::string startDate, expiryDate;  // "20190517", at the day's beginning; empty: no limit

    std::string eventName() const { return _key.empty() ? "" : "post_" + _key; }
    bool IsValid() const;  // its time has come and isn't over, and it hasn't been collected
    void GetRewards(bool showUi) const;
};

struct PostManUtil {
    static const PostInfo& PostHw0();  // one channel's welcome
    static const PostInfo* GetFirstTimeReward();
    static const PostInfo* GetValidReward() { return GetFirstTimeReward(); }  // none if nothing waits
};
