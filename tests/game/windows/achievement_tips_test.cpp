/*
 * Shows three achievement tips at once and follows them until all are gone, checking that they
 * take turns and don't hold up time.
 */
#include "game/windows/achievement_tips.h"
#include "../screens/screen.h"
#include "engine/interface/build.h"

TEST_F(AtTheScreen, AchievementsAreToldOneAfterTheOther) {
    Start();
    const Ref<Object> canvas = MakeCanvas("Canvas");
    for (int id : {1, 2, -7}) UIWindowAchievementTips::ShowWindow(id);  // the last one is none
    const std::vector<Ref<UIWindowAchievementTips>> tips = canvas->GetAllInChildren<UIWindowAchievementTips>();
    ASSERT_EQ(tips.size(), 3u);
    EXPECT_EQ(UIWindowAchievementTips::count, 3);
    Application::Run(.5);
    EXPECT_TRUE(tips[0]->awake);
    EXPECT_FALSE(tips[1]->awake);
    EXPECT_FALSE(tips[0]->title->text.empty());
    EXPECT_TRUE(tips[0]->icon->sprite);
    EXPECT_FALSE(RGUIWindow::AnyOpen()) << "the game goes on";
    EXPECT_EQ(Time::Scale(), 1);
    ExpectTextsToFit(canvas);
    // Four seconds in, the second is awake before the first has gone; at 5.5 the first is gone,
    // and at 9 all are.
    Application::Run(3.5);
    EXPECT_TRUE(tips[0] && tips[1]->awake);
    Application::Run(1.5);
    EXPECT_FALSE(tips[0]);
    Application::Run(3.5);
    EXPECT_FALSE(tips[1] || tips[2]);
    EXPECT_EQ(UIWindowAchievementTips::count, 0);
}
