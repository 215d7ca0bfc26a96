/*
 * Plays a level with its HUD and windows, by keys, pad and fingers, and checks who hears an input:
 * the window on top, the pause or the hero. The fixture starts the game scene, gives it a second
 * and keeps the canvas and its pause window; the tests set the run's data directly, open a window
 * and press. Much hangs on time and on the selection: a press may come too early to count, and
 * what is selected after a window closes decides what the next press does.
 */
#include "engine/interface/build.h"
#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_process.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/run/pause_window.h"
#include "game/screens/run/revive_windows.h"
#include "game/windows/dialog.h"
#include "game/windows/question.h"
#include "game/windows/setting_bar.h"
#include "game/with_store.h"
#include "game/workshop/shop_window.h"
#include "screen.h"

class InALevel : public AtTheScreen {
protected:
    void SetUp() override {
        Start("Scene_Game");
        Application::Run(1);
        screen = UICanvas::GetInstance();
        ASSERT_TRUE(screen);
        pause = screen->ui_window_pause;
    }
    Ref<UICanvas> screen;
    Ref<UIWindowPause> pause;
};

TEST_F(InALevel, AWindowThatTheGemShopGivesBackHearsKeysAgain) {
    screen->ShowUIWinodReBorn();
    Application::Run(1);
    const Ref<UIWindowReborn> window = screen->GetInChildren<UIWindowReborn>();
    const Ref<UIWinodwShop> shop = Clone(Content::FindTemplate("window_shop"), screen->object())->Get<UIWinodwShop>();
    // The shop is told which window it was opened from, and closing it has to give the keys back
    // to that one.
    shop->ShowWindow(window);
    Application::Run(.5);
    EXPECT_FALSE(shop->Find("option1")->Active()) << "nobody sells gems here";
    Press("escape");
    EXPECT_TRUE(window->awake && RGUIWindow::AnyOpen());
    ASSERT_TRUE(Selectable::Current());
    EXPECT_TRUE(Selectable::Current()->object()->IsChildOf(window->object()));
    // Pressed and looked at after a single frame: this very press closes the window and must not
    // reach the pause as well, so time still runs at 1.
    Input::PressKey("escape", true);
    Application::Step();
    EXPECT_TRUE(!window || !window->awake);
    EXPECT_EQ(Time::Scale(), 1) << "nothing pauses over it";
}

TEST_F(InALevel, TheCameraLeansIntoAQuietRoom) {
    Application::Run(1);
    const Ref<RGController> hero = RGGameSceneManager::GetInstance()->controller;
    const Vec2 middle = hero->Position();
    hero->SetPosition(middle + Vec2{4, 6});
    Application::Run(2);
    // Moved 6 units up from his place, the hero still has the camera more than 1 unit below him
    // after 2 seconds in which it could have caught up.
    EXPECT_LT(Camera::Main()->Position().y, hero->Position().y - 1);
}

TEST_F(InALevel, RestsAndGoesOn) {
    Press("escape");
    EXPECT_TRUE(pause->awake);
    EXPECT_EQ(Time::Scale(), 0);
    Press("escape");
    EXPECT_FALSE(pause->awake);
    EXPECT_EQ(Time::Scale(), 1);
    Tap(screen->Find("btn_pause"));
    EXPECT_TRUE(pause->awake);
    Press("e");
    EXPECT_TRUE(screen->ui_setting_bar->awake);
    ExpectTextsToFit(screen->object());
    Press("return");  // the first switch: music
    EXPECT_FALSE(PlayerSaveData::open_bgm);
    Press("up");  // shows where the hand is
    Press("up");
    EXPECT_TRUE(Selectable::Current()->object()->IsChildOf(pause->object()));
    Press("down");
    EXPECT_TRUE(Selectable::Current()->object()->IsChildOf(screen->ui_setting_bar->object())) << "the strip is out of reach";
    // The selection sits in the strip as it closes and has to move to a button of the pause. The
    // next press then opens the strip again instead of working a switch that nobody sees.
    Press("e");
    EXPECT_FALSE(screen->ui_setting_bar->awake);
    Press("return");
    EXPECT_TRUE(screen->ui_setting_bar->awake) << "the hand has stayed in the closed strip";
    Tap(pause->Find("btn_bar1/btn_continue"));
    EXPECT_FALSE(pause->awake);
    EXPECT_FALSE(screen->ui_setting_bar->awake);
    EXPECT_FALSE(Selectable::Current());
    Pad("Menu");
    EXPECT_TRUE(pause->awake);
    Pad("Submit");
    EXPECT_FALSE(pause->awake);
}

TEST_F(InALevel, KeysFrameNoButtonOfTheHudThatWasClicked) {
    for (const char* button : {"btn_skill", "btn_weapon", "btn_atk"}) {
        Tap(screen->Find("control")->Find(button));
        // A click must not leave its button selected, or the keys that move the hero would wander
        // over the HUD.
        Press("d");
        EXPECT_FALSE(Selectable::Current()) << button;
    }
}

TEST_F(InALevel, WhatWorksAWindowDoesNotReachTheHero) {
    const Ref<RGController> hero = RGGameSceneManager::GetInstance()->controller;
    const Ref<Object> stick = screen->Find("control/joystick");
    const Vec2 stood = hero->Position(), lay = stick->Position();
    int attacks = 0;
    hero->OnRoleAttack.Add(hero.Get(), [&] { ++attacks; });
    const Ref<RGUIWindow> window = Clone(ResourcesUtil::Load("window_exhibition"), screen->object())->Get<RGUIWindow>();
    // If the window stopped time, the hero would stand still anyway and the test would prove
    // nothing.
    window->pauses = false;
    window->Open();
    Application::Run(.4);
    Press("d");
    Pad("BtnA");
    Tap(window->Find("bg/plane"));
    Pad("Cancel");
    EXPECT_FALSE(window && window->awake);
    Application::Run(.4);
    EXPECT_EQ(attacks, 0);
    EXPECT_EQ(hero->Position(), stood);
    EXPECT_NEAR(Distance(stick->Position(), lay), 0, 1);
    // With the window gone the same button strikes once, which shows that the counter was
    // listening all along.
    Pad("BtnA");
    EXPECT_EQ(attacks, 1);
}

// A later sibling is drawn on top. One and the same object shows both messages, so it has to
// change its place: below the window for the hint that stands (-1), above it for the message that
// passes after 2 seconds.
TEST_F(InALevel, AStandingHintLiesBelowWindowsAndAPassingMessageAbove) {
    const Ref<Object> window = Clone(ResourcesUtil::Load("window_exhibition"), screen->object());
    window->Get<RGUIWindow>()->Open();
    screen->ShowTempMessage("stands", -1, false);
    EXPECT_LT(screen->Find("temp_message")->SiblingIndex(), window->SiblingIndex());
    screen->ShowTempMessage("passes", 2, false);
    EXPECT_GT(screen->Find("temp_message")->SiblingIndex(), window->SiblingIndex());
}

TEST_F(InALevel, AsksBeforeItLosesALevel) {
    // Without a saved run, going home would lose the level, so the first press of q may only ask.
    PlayerSaveData::has_save_date = false;
    RGGameProcess::Inst()->this_index = 1;
    Press("escape");
    Press("q");
    EXPECT_TRUE(pause->btn_bar2->Active());
    Press("escape");  // takes the question back, and no more
    EXPECT_FALSE(pause->btn_bar2->Active());
    EXPECT_TRUE(pause->awake);
    Press("q");
    Press("e");
    EXPECT_EQ(Scene::Name(), "Title");
}

TEST_F(InALevel, TheQuestionSaysWhatIsLost) {
    PlayerSaveData::has_save_date = false;
    // Level 3 gets the words for a run, -1 and -3 those for the lesson. No and Continue at the end
    // of the loop put the pause back for the next round.
    for (const auto& [level, words] : {std::pair{3, "This ends your run"}, {-1, "The lesson"}, {-3, "The lesson"}}) {
        RGGameProcess::Inst()->this_index = level;
        pause->ShowWindow();
        pause->BtnHomeClick();
        const std::string asked = pause->btn_bar2->Find("words")->Get<Text>()->text;
        EXPECT_TRUE(asked.starts_with(words)) << level << ": " << asked;
        ExpectTextsToFit(pause->btn_bar2);
        pause->BtnNoClick();
        pause->BtnContinueClick();
        Application::Run(.1);
    }
}

TEST_F(InALevel, ThePauseGrowsWithItsRows) {
    BattleData& run = BattleData::data();
    for (const int talents : {0, 7, 14, 21, 28, 35}) {
        // There are as many places as talents, so no cell stands for an open place. The same
        // talent repeats, as only the number of cells matters for the height.
        run.buffCount = talents;
        run.buffs.assign(std::size_t(talents), emBuff(1));
        pause->ShowWindow();
        Application::Run(.4);
        const Rect window = pause->Get<Place>()->ScreenArea(), buttons = pause->btn_bar1->Get<Place>()->ScreenArea();
        // Heights grow upwards. The window has to stay within a screen 720 high, with 20 to spare
        // at the top, and no visible cell may reach down into the buttons.
        EXPECT_LE(window.Max().y, 700) << talents;
        EXPECT_GE(window.y, 0) << talents;
        for (int i = 0; i < pause->buff_list->ChildCount(); ++i) {
            const Ref<Object> cell = pause->buff_list->Child(i);
            if (cell->ActiveSelf()) { EXPECT_GE(cell->Get<Place>()->ScreenArea().y, buttons.Max().y) << talents; }
        }
        pause->BtnContinueClick();
        Application::Run(.4);
    }
}

TEST_F(InALevel, ShowsWhatWasLearnt) {
    BattleData& run = BattleData::data();
    const auto cells = [&] {
        pause->UpdateBuffBar();
        std::string shown;
        for (int i = 0; i < pause->buff_list->ChildCount(); ++i) {
            if (!pause->buff_list->Child(i)->ActiveSelf()) continue;
            const Sprite picture = pause->buff_list->Child(i)->Child(0)->Get<Image>()->sprite;
            shown += picture == pause->no_buff_sprite ? '.' : picture == pause->buff_sprite_list[0] ? '?' : 'x';
        }
        return shown;
    };
    const auto is = [&](int places, int learnt, int own, const char* expected) {
        run.buffCount = places;
        run.buffs.assign(learnt, emBuff(1));
        run.buffsCharactor.assign(own, emBuff(2));
        run.buffsAddtion.clear();
        EXPECT_EQ(cells(), expected);
    };
    is(7, 7, 1, "xxxxxxxx");
    is(0, 0, 0, "......");
    is(3, 1, 0, "x??...");
    is(5, 5, 2, "xxxxxxx");
    is(2, 2, 1, "xx...x");
}

TEST_F(InALevel, GetsUpOnceForGems) {
    const WithStore there;
    const Ref<RGController> hero = RGGameSceneManager::Inst()->controller;
    ASSERT_TRUE(hero);
    // Opens the window as after a fall at the given level. The escape comes too early for it and
    // must go unheard, otherwise there would be no window left to return.
    const auto open = [&](int level) {
        RGGameProcess::Inst()->this_index = level;
        screen->ShowUIWinodReBorn();
        Application::Run(.8);
        Press("escape");  // for a pause: his hero has just fallen
        Application::Run(.4);
        return screen->GetInChildren<UIWindowReborn>();
    };
    Ref<UIWindowReborn> window = open(16);
    ASSERT_TRUE(window);
    EXPECT_EQ(window->text_gem->text, "530");
    EXPECT_TRUE(window->Find("btn_yes")->Active()) << "an advert would do, too";
    PlayerSaveData::var_gems = 0, PlayerSaveData::last_gems = 0, PlayerSaveData::gems = 0;
    const Sprite gold = Sprite::Named("ui_button_gold");
    const auto is_golden = [&](const char* button) { return window->Find(button)->Get<Image>()->sprite == gold; };
    Application::Step();
    EXPECT_TRUE(is_golden("btn_yes") && !is_golden("btn_gem") && !is_golden("btn_close"));
    EXPECT_EQ(window->Find("lamp")->Get<Selectable>()->down, window->Find("btn_yes")->Get<Selectable>()) << "gems can't be had";
    RGSaveManager::Inst()->AddGem(600);
    Application::Step();
    EXPECT_TRUE(is_golden("btn_gem") && !is_golden("btn_yes"));
    // No direction has been pressed yet, so nothing is selected and Submit must do nothing, twice
    // and a second apart: the 600 gems stay.
    Pad("Submit");
    Application::Run(1);
    Pad("Submit");
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), 600) << "those were blows at whoever felled the hero";
    Press("right");
    EXPECT_EQ(Selectable::Current(), window->Find("lamp")->Get<Selectable>()) << "the first push takes neither gems nor the run";
    // With 600 in the purse the way down from the lamp leads to the gem button, and paying 530
    // leaves 70.
    Press("down");
    Pad("Submit");
    EXPECT_EQ(RGSaveManager::Inst()->GetGem(), 70);
    EXPECT_TRUE(!window || !window->awake);
    // The closed window may still exist for a moment. Its handlers must do nothing by then: no
    // second price, no card used, no run given up.
    if (window) window->BtnGemClick(), window->BtnCardClick(), window->CloseBtnClick();
    EXPECT_FALSE(BattleData::data().isGameOver);
    Application::Run(1);
    EXPECT_FALSE(window);

    PlayerSaveData::reborn_card = 1;
    window = open(1);
    ExpectTextsToFit(window->object());
    EXPECT_EQ(window->text_gem->text, "200");
    EXPECT_TRUE(window->Find("btn_card")->Active());
    EXPECT_FALSE(window->Find("btn_gem")->Active());
    // This time the press comes late enough to be heard and gives up the run. A card clicked
    // afterwards must neither heal the hero nor be used up.
    Press("escape");  // the run is lost: no card brings it back
    EXPECT_TRUE(!window || !window->awake);
    const int health = hero ? hero->role_attribute->hp : 0;
    if (window) window->BtnCardClick();
    EXPECT_EQ(hero ? hero->role_attribute->hp : 0, health);
    EXPECT_EQ(PlayerSaveData::reborn_card, 1);
}

TEST_F(InALevel, GoldLiesOnWhatThePurseCanPay) {
    const Sprite gold = Sprite::Named("ui_button_gold");
    PlayerSaveData::var_gems = 0, PlayerSaveData::last_gems = 0, PlayerSaveData::gems = 0;
    PlayerSaveData::reborn_card = 0;
    screen->ShowUIWinodReBorn();
    Application::Run(1.1);
    const Ref<UIWindowReborn> window = screen->GetInChildren<UIWindowReborn>();
    ASSERT_TRUE(window);
    EXPECT_FALSE(Selectable::Current());
    const auto golden = [&](const char* button) { return window->Find(button)->Get<Image>()->sprite == gold; };
    // With no gems and no card, giving up is what's left, so that button is the golden one.
    EXPECT_TRUE(golden("btn_close"));
    EXPECT_FALSE(golden("btn_gem"));
    Pad("BtnR");
    Application::Run(1);
    // Out of the shop the selection goes to the gem button and not to the golden one, where a
    // hasty press would end the run.
    Press("escape");
    EXPECT_EQ(Selectable::Current(), window->Find("btn_gem")->Get<Selectable>()) << "back from the shop the next press would give up";
    RGSaveManager::Inst()->AddGem(5000);
    Application::Run(.1);
    EXPECT_TRUE(golden("btn_gem") && !golden("btn_close"));
}

TEST_F(InALevel, OneKeyClosesAWindowAndDoesNotPause) {
    const Ref<RGUIWindow> window = Add(screen->object(), "window", "window", "640x320")->Add<RGUIWindow>();
    window->shows_gems = true;
    window->Open();
    Application::Run(.3);
    // An open window takes the pause button away and brings the gems and the curtain. Seen also
    // judges by how far they have faded, hence the wait before it.
    EXPECT_FALSE(Seen(screen->Find("btn_pause")));
    EXPECT_TRUE(Seen(screen->Find("text_gems")));
    EXPECT_TRUE(Seen(screen->Find("curtain")));
    Press("escape");
    EXPECT_FALSE(window->awake);
    EXPECT_FALSE(pause->awake);
    EXPECT_TRUE(Seen(screen->Find("btn_pause")));
    EXPECT_FALSE(Seen(screen->Find("text_gems")));
}
