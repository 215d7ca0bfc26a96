#include "at_home.h"
#include "game/cloud/mail_box.h"
#include "game/data/tables/achieve_infos.h"
#include "game/lobby/museum/aisles.h"
#include "game/lobby/museum/exhibits.h"

class Museum : public AtHome {
protected:
    static Ref<Object> Below(const std::string& path) { return FindOfType<CellerMuseum>()->Find(path); }
    void GoDown() {
        StandBefore("cellar/door");
        Use();
    }
    void UseAt(const Ref<Object>& thing, float below) {
        StandAt(thing->Position() - Vec2{0, below});
        Use();
    }
};

TEST_F(Museum, BothEntrancesShareOneAndTheGateTakesBackOnlyWhatTheDoorGave) {
    ComeHome();
    const float pace = hero->attribute()->speed_rate;
    StandAt({-10.5f, -10});
    Application::Run(.3);
    ASSERT_TRUE(FindOfType<CellerMuseum>());
    UseAt(Below("gate"), .6f);
    EXPECT_GT(hero->Position().y, -9);
    EXPECT_FLOAT_EQ(hero->attribute()->speed_rate, pace);

    GoDown();
    EXPECT_NEAR(hero->Position().y, -52, .5);
    EXPECT_FLOAT_EQ(hero->attribute()->speed_rate, pace + .75f);
    EXPECT_EQ(FindAllOfType<CellerMuseum>().size(), 1u);
    UseAt(Below("gate"), .6f);
    EXPECT_FLOAT_EQ(hero->attribute()->speed_rate, pace);
}

TEST_F(Museum, OnlyWhatWasMetIsLitAndEveryKindOfBoothOpensItsWindow) {
    ComeHome();
    StatisticData::data().AddObtainTimes("weapon_000", 8, false);
    StatisticData::data().SavePassObjects(emPassGameLevel::Badass, {"weapon_000"});
    PlayerSaveData::SetInt("complete_game_level_2", 1);
    GoDown();
    Application::Run(12);
    for (const Ref<CellerAisleCreator>& aisle : FindAllOfType<CellerAisleCreator>()) EXPECT_TRUE(aisle->createDone);

    const auto weapons = Below("weapons")->GetAllInChildren<WeaponExhibition>();
    ASSERT_EQ(weapons.size(), CellerAisleCreator::GetExhibiteWeaponNames().size());
    EXPECT_EQ(weapons[0]->the_level, 3);
    EXPECT_EQ(weapons[0]->Get<SpriteRenderer>()->sprite, Sprite::Named("museum_booth.2"));
    EXPECT_EQ(weapons[1]->the_name, "?");
    EXPECT_EQ(weapons[1]->Get<SpriteRenderer>()->sprite, Sprite::Named("museum_booth"));

    for (const Ref<Object>& booth :
         {weapons[0]->object(), weapons[1]->object(), Below("foes")->Child(1), Below("skins")->Child(1), Below("achievements")->Child(1),
          Below("seeds")->Child(1), Below("certificate_2"), Below("weapon_records")}) {
        UseAt(booth, booth->name == "weapon_records" ? .6f : 1.5f);
        EXPECT_TRUE(OpenWindow()) << booth->Path();
        CloseWindows();
    }
    UseAt(Below("certificate_1"), 1.5f);
    EXPECT_FALSE(OpenWindow());
}

TEST_F(Museum, AnAwardIsPaidOnceAndItsMailIsSpent) {
    ComeHome();
    ASSERT_TRUE(AchieveInfos::info().CheckUnlock(emAchievementType::PassCount, 1));
    GoDown();
    Application::Run(1);
    const Ref<Object> booth = Below("achievements")->Child(1);
    EXPECT_TRUE(booth->Find("light_effect")->Active());
    UseAt(booth, 1.5f);
    const Ref<Object> window = FindObject("window_exhibition_achievement(Clone)");
    ASSERT_TRUE(window);
    ASSERT_TRUE(window->Find("btn_award")->Active());
    const int gems = Gems();
    for (int press = 0; press < 2; ++press) window->Send("AwardBtnClick");
    EXPECT_EQ(Gems(), gems + 200);
    EXPECT_FALSE(booth->Find("light_effect")->Active());
    int spent = 0;
    for (const Mail& mail : MailBoxManager::AlreadyGetEmails()) spent += mail->uid == 1 && mail->isAwarded;
    EXPECT_EQ(spent, 1);
}
