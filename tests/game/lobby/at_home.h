// A hero in the real house, with a purse and a room level of the test's choosing.
#pragma once

#include "../screens/screen.h"
#include "game/account/net_time.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/screens/home/hero_choice.h"
#include "game/weapons/hand.h"
#include "game/windows/achievement_tips.h"
#include "game/windows/window.h"

// Fixture for tests in the house. SetUp resets the saves and loads the title, but hero stays empty
// until ComeHome has run, so the helpers that move or equip him come after it. EnterALevel then
// replaces hero with the one in the run's scene.
class AtHome : public AtTheScreen {
protected:
    static constexpr Vec2 rug{0, -1.5f};  // where nothing can be used
    Ref<RGController> hero;
    // The number of logged errors that TearDown expects. It starts from the count after the title
    // has loaded, and a test that provokes an error on purpose raises it by one.
    int errors = 0;

    void SetUp() override {
        PlayerSaveData::ResetSaveData();
        BattleData::ResetData();
        ItemData::ResetData();
        StatisticData::ResetData();
        Start("Title");
        PlayerSaveData::room_level = 10;
        PlayerSaveData::first_in_room = 5;
        NetTime::networkTime = true;
        errors = ErrorsLogged();
    }
    void TearDown() override {
        EXPECT_EQ(ErrorsLogged(), errors);
        // The flag is static and would otherwise carry over into the next test of the same
        // process.
        NetTime::networkTime = false;
        AtTheScreen::TearDown();
    }

    // As after a new start: only what is in the files counts.
    void ComeHome(emHero who = emHero::Knight) {
        // Tests that assign to ItemData's plants directly call ItemData::Save first, as this drops
        // what is only in memory.
        ItemData::ResetData();
        RGGameProcess::Inst()->ReSetInfo(true);
        Time::SetScale(1);
        Scene::Load("HeroRoom");
        Application::Run(.2);
        const Ref<UIChoseHero> choice = FindOfType<UIChoseHero>();
        choice->GetChoice(int(who), false);
        for (int step = 0; step < 2; ++step) {  // who, and how he looks
            Application::Run(.2);
            choice->BtnConfirm();
        }
        Application::Run(.6);
        hero = Focus::OwnHero();
    }
    void ComeHomeTomorrow() {
        // Moves the last visit back a day and leaves the clock alone, so several calls in a row
        // each make a new day.
        PlayerSaveData::last_play_time = NetTime::Today() - 1;
        ComeHome();
    }
    void EnterALevel() {
        (hero->mount ? hero->mount->object() : hero->object())->SetPosition({0, 3.2f});
        // Gives up after 1500 frames; the ASSERT below then fails, but it leaves only this method
        // and the calling test goes on.
        for (int i = 0; i < 1500 && !(Scene::Name() == "Scene_Game" && Focus::OwnHero()); ++i) Application::Step();
        Application::Run(1.5);
        hero = Focus::OwnHero();
        ASSERT_EQ(Scene::Name(), "Scene_Game");
    }

    static Ref<Object> Thing(const std::string& path) { return FindObject("/room")->Find("objects/" + path); }
    // His pet leaps after him; it must not push him off the spot where it lands.
    void StandAt(Vec2 place) {
        if (const Ref<Object> pet = FindObject("/pet")) pet->Find("collider")->SetActive(false);
        // The way over the rug takes him out of reach of what he stood at, so coming to the same
        // place twice counts as a new arrival.
        for (const Vec2 step : {rug, place}) {
            hero->SetPosition(step);
            Application::Run(.06);
        }
    }
    void StandBefore(const std::string& path) { StandAt(Thing(path)->Position() - Vec2{0, .6f}); }
    void Use(int presses = 1) {
        while (presses--) hero->TriggerItem(), Application::Run(.3);
    }
    void Hold(const std::string& weapon) {
        const Ref<Object> made = Clone(ResourcesUtil::Load(weapon), hero->Position());
        made->name = weapon;
        hero->PickUpItem(made, false);
    }
    static Ref<RGUIWindow> OpenWindow() {
        // Achievement tips are passed over, so a tip that is up neither counts as the open window
        // nor keeps CloseWindows going.
        for (const Ref<RGUIWindow>& window : FindAllOfType<RGUIWindow>())
            if (window->awake && !window->Get<UIWindowAchievementTips>()) return window;
        return {};
    }
    void CloseWindows() {
        for (int i = 0; i < 6 && OpenWindow(); ++i) Application::Run(.6), Press("escape");
    }
    static std::string Label() { return UICanvas::Inst()->object_tap->GetInChildren<Text>(true)->text; }
    static int Gems() { return RGSaveManager::Inst()->GetGem(); }
    // Spends the whole purse before adding, so the result is exact whatever was there.
    static void SetGems(int gems) { RGSaveManager::Inst()->ConsumeGem(Gems()), RGSaveManager::Inst()->AddGem(gems); }
};
