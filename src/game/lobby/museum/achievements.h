// An achievement's booth, which shines until it has been seen and its awards are taken.
#pragma once

#include <map>

#include "game/lobby/museum/exhibits.h"

struct AchievementInfo;

class AchievementExhibition : public Exhibit {
public:
    int achievement_id = 0;

    static void UpdateAchieveExhById(int id);  // redraws its booth if the museum shows it

    void SetAchievementInfo(const AchievementInfo& info, bool isLarge);
    void WhenCreated() override { achieve_exh_dic[achievement_id] = this; }
    void WhenStarted() override { FlashView(); }
    bool CanUse() override { return false; }
    std::string GetItemName() override;
    void ItemTrigger(Ref<RGController> hero) override;

private:
    void FlashView();
    void ShowLight(bool shown);

    static inline std::map<int, Ref<AchievementExhibition>> achieve_exh_dic;  // by id; those of an earlier visit are none
};
