// An achievement's booth, which shines until it has been seen and its awards are taken.
#pragma once

#include "game/lobby/museum/exhibits.h"

struct AchievementInfo;

class AchievementExhibition : public Exhibit {
public:
    int achievement_id = 0;

    static void UpdateAchieveExhById(int id);  // redraws its booth if the museum shows it

    void SetAchievementInfo(const AchievementInfo& info, bool isLarge);
    void WhenStarted() override { FlashView(); }
    void ItemTrigger(Ref<RGController> hero) override;

private:
    void FlashView();
};
