// The story, the pointers and the training. The scripted player goes through each of them whole; here is what it never does.
#include <algorithm>

#include "complaints.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/setting_data.h"
#include "game/data/saves/statistic_data.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/util/events.h"
#include "game/hud/hud_canvas.h"
#include "game/hud/joystick.h"
#include "game/modes/training/lessons.h"
#include "game/modes/training/trainer_at_home.h"
#include "game/modes/training/trainer_pet.h"
#include "game/objects/coin.h"
#include "game/screens/home/hero_choice.h"
#include "game/screens/story/pointers.h"
#include "in_a_run.h"

// Checks the story pages, the pointing hand and the training at the points where a player does
// something unexpected: taps too early, presses a wrong key, pauses or comes back a second time.
// Story works with the pages and pointers through taps and keys, Training with the trainer at home
// and his course through events. The flags for the tutorial are written before the hero room
// loads, because the pointer appears while that scene starts. Simulated time between the steps
// lets curtains, texts and windows finish.
class Story : public InARun {
protected:
    static bool Reads(const char* term) { return FindObject("/Canvas/Text")->Get<Text>()->text == ScriptLocalization::Get(term); }
    static void Tap() { FindObject("/Canvas/Button")->Get<Button>()->Click(); }
    static void Press(const char* key) {
        // Down and up each get .3 seconds, so one press takes .6 seconds.
        for (const bool down : {true, false}) Input::PressKey(key, down), Application::Run(.3);
    }
};

TEST_F(Story, TurnsItsPagesByItselfAndLeadsToTheTutorial) {
    Open("Scene_Plot");
    Content::LoadNow("tutorial");
    Application::Run(.5);
    Tap();  // too early
    for (const char* page : {"I_plot1", "I_plot2", "I_plot3"}) {
        // The checks come at 3.9, 7.3 and 10.3 seconds after the opening. Comparing with a
        // std::string compares the letters; two plain pointers would compare addresses.
        Application::Run(page == std::string("I_plot3") ? 3 : 3.4);
        EXPECT_TRUE(Reads(page)) << page;
    }
    EXPECT_FALSE(FindObject("/Canvas/Image")->Get<Image>()->Enabled());
    PlayerSaveData::control_mode = 1;
    // Moves the stick far away from its usual place, so that the check in the tutorial can tell
    // the default from the player's own setting.
    SettingData::data().movePosition = {1000, 200};
    ASSERT_TRUE(ComesTo("Scene_Tutorial"));
    Application::Run(.04);
    // Read before the hero is waited for: the camera has to be in place without having him to
    // follow.
    EXPECT_LT(Distance(Camera::Main()->Position(), MapManager::Instance()->centerPoint), .1f) << "where he will arrive";
    MeetHero("Scene_Tutorial");
    EXPECT_EQ(RGGameProcess::Inst()->this_index, -1);
    Application::Run(2);
    EXPECT_EQ(FindOfType<RGJoyStick>()->bg_recttransform->at, SettingData().movePosition) << "\"Drag on the left to walk\"";
    // Puts the settings back, or the moved stick would stay for the tests that follow.
    SettingData::SetData({});
}

TEST_F(Story, ATapTurnsTheFirstPageAndLeavesTheLastItsWords) {
    Open("Scene_Plot");
    Application::Run(1.2);
    Tap();
    Application::Run(.6);
    EXPECT_TRUE(Reads("I_plot2"));
    Application::Run(4);
    Tap();  // the curtain falls already
    Application::Run(.6);
    EXPECT_TRUE(Reads("I_plot3"));
    // The last page has no successor, so a further tap must not empty or change it.
    Tap();
    Application::Run(.6);
    EXPECT_TRUE(Reads("I_plot3"));
}

TEST_F(Story, ATapTurnsTheSecondPageAsWell) {
    Open("Scene_Plot");
    Application::Run(1.2);
    // Three taps in each round turn one page and not three. The last page is expected twice,
    // because the third round has nothing left to turn to.
    for (const char* page : {"I_plot2", "I_plot3", "I_plot3"}) {
        Tap(), Tap();  // the second one finds the curtain falling
        Application::Run(.6);
        Tap();  // and this one finds it rising
        Application::Run(.5);
        EXPECT_TRUE(Reads(page)) << page;
    }
}

TEST_F(Story, ThePointerAtHomeFollowsKeysBackAndAhead) {
    PlayerSaveData::has_tutorial = 0;
    OpenHome();
    EXPECT_FALSE(FindOfType<UITeaching>()) << "for those who have skipped the story";
    // The flags change after the room has been opened, so it is loaded again to start with them.
    PlayerSaveData::has_tutorial = 1, PlayerSaveData::first_in_room = 0;
    Scene::Load("HeroRoom");
    Application::Run(1);
    const Ref<UITeaching> pointer = FindOfType<UITeaching>();
    // Return goes a step ahead and escape a step back, so the index runs 1, 2, 1, 2. Each time the
    // button has to lie within two units of the middle of what it points to.
    for (const auto& [key, step] : {std::pair{"return", 1}, {"return", 2}, {"escape", 1}, {"return", 2}}) {
        Press(key);
        ASSERT_EQ(pointer->index, step);
        EXPECT_LT(
            Distance(pointer->the_button->ScreenArea().Centre(), pointer->GetRectTransformByIdx(step)->Get<Place>()->ScreenArea().Centre()),
            2);
    }
    // The return on the last step ends the pointer for good and leaves a mark in the room in its
    // place.
    Press("return");
    EXPECT_FALSE(pointer);
    EXPECT_TRUE(FindObject("target_point(Clone)"));
}

TEST_F(Story, ThePointerLetsOthersAnswerWhileWhatItShowsIsAway) {
    OpenHome();
    PlayerSaveData::has_tutorial = 1, PlayerSaveData::first_in_room = 0;
    Scene::Load("HeroRoom");
    Application::Run(1);
    const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
    Press("return");
    Press("e");  // on to somebody who can't be chosen yet
    // The button that the pointer shows is gone now, which is what lets the keys below reach the
    // other controls.
    ASSERT_FALSE(choice->Find("mask_down/btn_ok")->Active());
    const Ref<Selectable> portrait = Selectable::Current();
    ASSERT_TRUE(portrait);
    // Moves back to the first hero by the usual controls; the pointer must not swallow these keys.
    Press("left"), Press("left"), Press("return");
    EXPECT_EQ(choice->char_index, 0);
    Press("return");
    EXPECT_TRUE(choice->skin_mode) << "the pointer is back";
}

TEST_F(Story, ThePointingHandAnswersWhereverItIsSeenAndNothingBesideIt) {
    OpenHome();
    PlayerSaveData::has_tutorial = 1, PlayerSaveData::first_in_room = 0;
    Scene::Load("HeroRoom");
    Application::Run(1);
    const Ref<UITeaching> pointer = FindOfType<UITeaching>();
    // The share is a part of the seen area, counted from its lowest corner: .5 and .8 touch the
    // middle of its width at four fifths of its height. The finger is on for .05 seconds, and a
    // second follows for the window to change.
    const auto tap = [](const Ref<Object>& seen, Vec2 share) {
        const Rect area = seen->Get<Place>()->ScreenArea();
        for (const bool down : {true, false}) Input::PutFinger(1, area.Min() + area.Size() * share, down), Application::Run(.05);
        Application::Run(1);
    };
    const Ref<Object> hand = pointer->Find("Button/spot/hand"), ring = pointer->Find("Button/spot/ring");
    tap(hand, {.5f, .8f});
    ASSERT_EQ(pointer->index, 1);
    const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
    // Two taps on other controls, which must leave the pointer at its step.
    tap(choice->Find("mask_down/btn_levelup"), {.97f, .5f});
    tap(choice->Find("choices/c9"), {.5f, .1f});
    EXPECT_EQ(pointer->index, 1);
    // The ring answers as well, even close to its edge.
    tap(ring, {.9f, .5f});
    ASSERT_EQ(pointer->index, 2);
    tap(hand, {.5f, .8f});
    EXPECT_FALSE(pointer);
}

TEST_F(Story, TheKeysForSkillAndWeaponAnswerTheirPointers) {
    Open("Scene_Plot");
    Content::LoadNow("tutorial");
    // Nobody taps, so the story turns its three pages by itself and goes on to the tutorial within
    // this time.
    Application::Run(10);
    MeetHero("Scene_Tutorial");
    Application::Run(2);
    // First the lesson wants k and then l, and each time the other lesson's key is tried first.
    for (const auto& [wrong, right] : {std::pair{"l", "k"}, {"k", "l"}}) {
        // Stops the time until the taught key is pressed; a scale of 0 below means that the lesson
        // still waits.
        UITeaching::StopForWave();
        Application::Run(.1);
        Press(wrong);
        EXPECT_EQ(Time::Scale(), 0) << wrong;
        // Escape opens the pause, and the right key pressed now belongs to the pause and must not
        // answer the lesson.
        Press("escape"), Press(right);
        EXPECT_TRUE(FindObject("/Canvas/ui_teaching")->Active()) << "that was pressed behind the pause";
        Press("escape");
        EXPECT_EQ(Time::Scale(), 0) << "the lesson still waits";
        // This return is meant for the window alone. If it also reached the hand below, the lesson
        // would be over without its key.
        Press("escape"), Press("return");  // GO ON
        EXPECT_FALSE(UICanvas::GetInstance()->IsWindowPauseAwake());
        EXPECT_TRUE(FindObject("/Canvas/ui_teaching")->Active()) << "the hand lies below the pause";
        Press(right);
        EXPECT_EQ(Time::Scale(), 1) << right;
    }
    EXPECT_FALSE(FindObject("/Canvas/ui_teaching"));
}

TEST_F(Story, ThePressThatIsTaughtCastsAlsoWhileTheSkillRuns) {
    Open("Scene_Plot");
    Content::LoadNow("tutorial");
    Application::Run(10);
    MeetHero("Scene_Tutorial");
    Application::Run(2);
    int casts = 0;
    // Counts the starts of the skill itself, so a press that merely closes the lesson would not be
    // enough.
    hero->OnRoleSkillStart.Add(hero.Get(), [&] { ++casts; });
    Press("k");
    EXPECT_EQ(casts, 1);
    UITeaching::StopForWave();
    Application::Run(.1);
    // Comes .7 seconds after the first press, while the skill is still running. The lesson asks
    // for this key, so it has to cast all the same.
    Press("k");
    EXPECT_EQ(casts, 2);
    EXPECT_EQ(FindObject("/Canvas/map_info_root/map_info/Text")->Get<Text>()->text, "") << "it isn't one of the levels";
}

// Leads the hero from his room into the advanced course and finds the trainer there.
class Training : public InARun {
protected:
    static Ref<AdvanceToturialManager> Trainer() { return FindOfType<AdvanceToturialManager>(); }
    // Unlike OpenHome this doesn't reset the statistics, so what has been done before the return
    // still counts.
    static void ComeHome() {
        Scene::Load("HeroRoom");
        Application::Run(.5);
    }
    void Begin() {
        OpenHome();
        Content::LoadNow("toturial_advance");
        Trainer()->LoadScene();
        MeetHero("Scene_Tutorial");
        Application::Run(1);
    }
};

TEST_F(Training, WithoutABundleTheTrainerStillLeadsIn) {
    OpenHome();
    Content::LoadNow("toturial_advance");
    const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
    choice->GetChoice(0, false);
    for (int k = 0; k < 2; ++k) Application::Run(.5), choice->BtnConfirm();
    Application::Run(1);
    // With an empty name no bundle can be asked for, and the way into the course has to work
    // without one.
    Trainer()->bundle_name.clear();
    for (int press = 0; press < 3; ++press) Trainer()->ItemTrigger(RGGameSceneManager::GetInstance()->controller);
    MeetHero("Scene_Tutorial");
    EXPECT_EQ(hero->GetHoldingWeaponName(), "");
    EXPECT_EQ(RGGameProcess::Inst()->coin_value, 1000);
}

TEST_F(Training, ItsMailComesOnceAndAWonRunSendsTheTrainerToTheStake) {
    OpenHome();
    // Counts the mails by their sender, so a second copy would show as 2.
    const auto mails = [] { return std::ranges::count(MailBoxManager::AlreadyGetEmails(), "The trainer", &BaseEmail::sender); };
    EXPECT_EQ(mails(), 0);
    AdvToturialTrainer::EndAdvTourial();
    ComeHome();
    EXPECT_EQ(mails(), 1);
    EXPECT_TRUE(Trainer()->Get<BoxCollider>()->Enabled());
    // A won run is noted before he comes home again, as the trainer takes his place when the room
    // loads.
    StatisticData::data().AddEventCount("pass", 1, true);
    ComeHome();
    EXPECT_EQ(mails(), 1);
    EXPECT_EQ(Trainer()->Position(), Trainer()->pass_pos);
    EXPECT_FALSE(Trainer()->Get<BoxCollider>()->Enabled());

    // After a long rest he doesn't make up for all the remarks that he has missed.
    SimpleEventManager::Raise(StakeHurtEvent());
    Application::Run(30);
    SimpleEventManager::Raise(StakeHurtEvent());
    // The time of the last remark has to lie at least four seconds ahead of the clock. Had it been
    // counted on from its old value, the thirty seconds of rest would have left it behind, and one
    // remark after another would be due.
    EXPECT_GE(Trainer()->last_talk_time, Time::Real() + 4);
}

TEST_F(Training, AStepWaitsForItsOwnEventAboutItsOwnThing) {
    Begin();
    const Ref<AdvToturialTrainer> course = FindOfType<AdvToturialTrainer>();
    // Takes the event by value, fills in item and object, raises it and returns the step that the
    // course has reached.
    const auto raise = [&](auto event, const char* name) {
        event.triggerItem = "RGChestAppoint", event.objName = name;
        SimpleEventManager::Raise(event);
        return course->toturial_idx;
    };
    // The right event about the wrong chest, then the wrong event about the right chest: both
    // leave the course at 0, and only the pair that fits takes it to 1.
    EXPECT_EQ(raise(ItemTriggerSuccessEvent(), "item_chest"), 0);
    EXPECT_EQ(raise(OnTriggerEnterEvent(), "first_chest"), 0);
    EXPECT_EQ(raise(ItemTriggerSuccessEvent(), "first_chest"), 1);

    const Ref<RGRoomX> room = MapManager::Instance()->GetRoomByName("room2_2");
    EXPECT_FALSE(room->door_open);
    // Jumping to this step opens the door, and leaving the room to the east shuts it.
    course->JumpToIdx(2);
    EXPECT_TRUE(room->door_open);
    ExitDungeonRoomEvent left;
    left.roomName = "room2_2", left.exit_dir = emRoomDoorDir::e;
    SimpleEventManager::Raise(left);
    EXPECT_FALSE(room->door_open) << "it shuts behind him";
}

TEST_F(Training, TheTrainerTalksOnCueAndDropsWhatRunsOut) {
    Begin();
    const Ref<AdvtoturialTrainerPet> trainer = FindOfType<AdvtoturialTrainerPet>();
    AdvToturialTrainer::TrainerTalk("2", "3");
    Application::Run(5);
    EXPECT_EQ(trainer->cur_talk_group, trainer->GetTalkGroupByIdx(3));
    EXPECT_EQ(trainer->cur_talk_idx, 2);
    // There is no group 99, so after the second call no talk may be left over, not even the one
    // from before.
    AdvToturialTrainer::TrainerTalk("2", "99");
    AdvToturialTrainer::TrainerTalk("3", "99");
    EXPECT_FALSE(trainer->cur_talk_group);

    RoleAttributePlayer& made_of = *hero->role_attribute;
    // The border lies between the two numbers: at 20 nothing is refilled, at 19 the energy rises
    // above 20. Coins are refilled from 0 in both rounds.
    for (const int energy : {20, 19}) {
        // Adding the difference sets the energy exactly, whatever the hero has left.
        made_of.RestoreEnergy(energy - made_of.energy(), false, false);
        RGGameProcess::Inst()->coin_value = 0;
        Application::Run(4);
        EXPECT_EQ(made_of.energy() > 20, energy == 19);
        EXPECT_GE(RGGameProcess::Inst()->coin_value, 1);
    }
}

TEST_F(Training, ThePackerRefusesAStepWithAnythingUnknown) {
    OpenHome();
    // The course as it is has to pass without a word, or the complaints below could come from
    // elsewhere.
    EXPECT_EQ(ComplaintsOf("training"), "");
    // A reference into the loaded course, so each wrong step is written into the real list. Index
    // 4 is the fifth step, which is why the complaint has to begin with "Step 5".
    ToturialInfo& step = ResourcesUtil::Load<AdvToturialTrainer>("map_Scene_toturial_advance")->toturial_list[4];
    const ToturialInfo right = step;
    // Keeps the right event and its parameters and replaces the actions, so that the action is all
    // there is to complain about.
    const auto doing = [&](TriggerInfo action) { return ToturialInfo{right.eventType, right.param_list, {action}}; };
    for (const ToturialInfo& wrong : {ToturialInfo{"nonsense", {}, {}},
                                      {"EnterDungeonRoomEvent", {"nonsense", "w"}, {}},
                                      {"MountEvent", {"nonsense"}, {}},
                                      doing({"nonsense", {}}),
                                      doing({"OpenRoomDoor", {"nonsense"}}),
                                      doing({"ShowForceTeach", {"Canvas", "nonsense", ""}})}) {
        step = wrong;
        const std::string said = ComplaintsOf("training");
        EXPECT_TRUE(said.starts_with("Step 5 ") && said.find("nonsense") != said.npos) << said;
    }
    // The list belongs to loaded content that others may use after this test, so the right step
    // goes back.
    step = right;
}

TEST_F(Story, TheDefencesPageWaitsOnlyAtAFirstReadingAndLeadsOnOnce) {
    OpenHome();
    // The first reading holds the button back for seven seconds, the second for one and a half.
    // Nothing is reset between the two rounds.
    for (const double wait : {7., 1.5}) {
        AssetBundleLoader::Inst()->LoadScene("Scene_Plot_Defence");
        // Waits for the page with its button hidden, because the button of the round before could
        // otherwise be taken for the new one.
        ASSERT_TRUE(
            Soon([] { return FindObject("/Canvas")->Get("UIPlotDefence") && !FindObject("/Canvas")->Find("Button")->ActiveSelf(); }));
        const Ref<Object> page = FindObject("/Canvas");
        const double began = Time::Real();
        ASSERT_TRUE(Soon([&] { return page->Find("Button")->ActiveSelf(); }));
        EXPECT_NEAR(Time::Real() - began, wait, .1);
        if (wait > 2) continue;
        // Two presses, one step apart. The first leads on; if the second did so too, the index
        // below would not be 1.
        for (const bool down : {true, false, true, false}) Input::PressKey("escape", down), Application::Step();
        ASSERT_TRUE(ComesTo("Loading"));
        EXPECT_EQ(RGGameProcess::Inst()->this_index, 1);
    }
}
