/*
 * Drives the hero room's choice window through touch, keys, pad and direct calls, then checks what
 * the window, the saved progress and the battle data say. A test usually opens the window by
 * tapping a figure, by a confirm key or by GetChoice, confirms once to reach the looks and once
 * more to start playing. Progress, Preferences and ItemData are shared by the whole program, so
 * the fixture resets them before it loads the room. Input needs a stretch of Application::Run
 * before its effect is read, and many waits are there for that. The last suite repeats a layout
 * check at several screen sizes.
 */
#include "game/screens/home/hero_choice.h"

#include <set>

#include "game/characters/controller.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"
#include "game/screens/home/hero_buttons.h"
#include "game/screens/home/hero_widgets.h"
#include "game/weapons/hand.h"
#include "game/workshop/gain_windows.h"
#include "screen.h"

class HeroChoice : public AtTheScreen {
protected:
    using Mode = UIChoseHero::emMode;

    // A fatal failure inside Enter makes the test framework skip the test body, so tests may use
    // window without checking it again.
    void SetUp() override { Enter(); }
    void Enter(Vec2 wanted = {1280, 720}) {
        // Both resets have to come before Start, or the room would be built from values the
        // previous test left in memory.
        Preferences::Reload(), ItemData::ResetData();  // the last test's files are gone
        Start("HeroRoom", wanted);
        window = FindObject("/Canvas/ui_chose")->Get<UIChoseHero>();
        ASSERT_TRUE(window);
    }
    // Sets the balance instead of adding to it: with 500 gems in hand, Give(499) adds -1. Prices
    // can thus be tested to the gem, whatever was spent before.
    void Give(int gems) { Progress().AddGem(gems - Progress().GetGem()); }
    void TapFigure(const std::string& path) {
        // Figures stand in the world and not on the canvas, so the point goes through the main
        // camera. The .7 lifts it from the object's origin.
        const Vec2 at = Camera::Main()->WorldToScreen(FindObject(path)->Position() + Vec2{0, .7f});
        Input::PutFinger(1, at, true);
        Application::Run(.05);
        Input::PutFinger(1, at, false);
        Application::Run(.4);
    }
    void PadA() {  // says both
        // Both names go down together and come up together, as one physical press. A window that
        // answered each of them would move two steps, which ByPad would notice.
        for (const bool down : {true, false}) {
            Input::PressPad("BtnA", down);
            Input::PressPad("Submit", down);
            Application::Run(down ? .05 : .4);
        }
    }
    // Checks the state after the final confirmation: the hero is under control, the window has
    // gone to sleep, the HUD is shown and the pet follows the player. The ASSERT here leaves only
    // this helper, so the calling test carries on after it.
    void ExpectPlays(int hero) {
        const Ref<RGController> player = RGGameSceneManager::GetInstance()->controller;
        ASSERT_TRUE(player);
        EXPECT_TRUE(player->awake);
        EXPECT_EQ(player->object()->name, "p1");
        EXPECT_EQ(BattleData::data().playerIndex, hero);
        EXPECT_FALSE(window->awake);
        EXPECT_FALSE(FindObject("/Canvas_world/hero_btn"));  // finds what is active
        EXPECT_TRUE(UICanvas::GetInstance()->anim->GetBool("show"));
        EXPECT_EQ(FindObject("/pet")->Get<RGPetController>()->master_tf, player->object());
    }
    const Ref<Object> Confirm() { return window->ui_mask_down->btn_confirm; }
    const Ref<Object> Action() { return window->ui_mask_down->btn_levelup; }
    Ref<UIChoseHero> window;
};

TEST_F(HeroChoice, ByTouch) {
    TapFigure("/characters/c03");
    ASSERT_EQ(window->mode, Mode::Hero);
    EXPECT_EQ(window->char_index, 3);
    EXPECT_FALSE(Seen(Confirm())) << "nobody plays a hero he doesn't own";
    Tap(window->Find("mask_up/back"));
    EXPECT_EQ(window->mode, Mode::None);

    TapFigure("/characters/c00");
    // With the window open a tap in the room must not reach another figure, so the index stays at
    // 0.
    TapFigure("/characters/c13");  // stands behind the window now
    EXPECT_EQ(window->char_index, 0);
    Tap(window->Find("mask_up/Layout/Right"));
    EXPECT_EQ(window->char_index, 1);
    // Portraits are named from one and heroes counted from zero: c1 is hero 0, c2 is hero 1.
    Tap(window->Find("choices/c1"));
    EXPECT_EQ(window->char_index, 0);
    // The skills sit one place further along in the list: Child(1) is skill 0 and Child(2) is
    // skill 1. Skill 1 isn't owned yet, which hides the confirm button until skill 0 is back.
    Tap(window->skillList->Child(2));
    EXPECT_EQ(window->Figure(0)->skillIndex, 1);
    EXPECT_FALSE(Seen(Confirm()));
    Tap(window->skillList->Child(1));
    EXPECT_EQ(window->Figure(0)->skillIndex, 0);
    // The first confirmation only moves on to the looks; the second one sends the hero out.
    Tap(Confirm());
    EXPECT_TRUE(window->skin_mode);
    Tap(Confirm());
    ExpectPlays(0);
}

TEST_F(HeroChoice, ByKeyboard) {
    Press("return");
    ASSERT_TRUE(window->awake);
    Press("e");
    EXPECT_EQ(window->char_index, 1);
    Press("escape");
    EXPECT_EQ(window->mode, Mode::None) << "and the hero room stays";
    EXPECT_EQ(Scene::Name(), "HeroRoom");
    Press("return");
    EXPECT_EQ(window->char_index, 0);
    Press("up");  // from the button to the portrait above it
    // The first arrow may do no more than bring the frame up, so a second one follows only if the
    // frame isn't shown or still sits on the confirm button.
    if (!Selectable::ByKeys() || Selectable::Current()->object() == Confirm()) Press("up");
    Press("j");  // taps it, too
    // J has to take the portrait without confirming in the same press, hence a new index but no
    // skin mode.
    EXPECT_GT(window->char_index, 0);
    EXPECT_FALSE(window->skin_mode);
    while (window->char_index != 0 && window->awake) Press("e");
    Press("down");
    Press("j");
    ASSERT_TRUE(window->skin_mode);
    Press("return");
    ExpectPlays(0);
}

TEST_F(HeroChoice, JTakesTheFramedHeroAndGoesOnWithHim) {
    // Without this hero 1 would be locked, and J could choose him but not go on to play him.
    Progress().char_list[1].unlock = true;
    Press("return");
    Press("up");  // now the frame is seen
    window->Find("choices/c2")->Get<Button>()->Select();
    Press("j");
    EXPECT_EQ(window->char_index, 1);
    Press("j"), Press("j");
    ExpectPlays(1);
}

TEST_F(HeroChoice, JGoesOnAndSpendsNothingWhereverTheFrameIs) {
    // Far more than any price in these tests, so an unwanted purchase can't fail for lack of gems
    // and would show in the balance.
    Give(100000);
    Press("return");
    Press("left"), Press("left");
    // Puts the frame on the buying button even if the arrows ended elsewhere, because that is the
    // place where J could do harm.
    if (Selectable::Current()->object() != Action()) Action()->Get<Button>()->Select();
    Application::Run(1);
    Press("j");
    EXPECT_EQ(Progress().GetGem(), 100000);
    EXPECT_TRUE(window->skin_mode);
}

TEST_F(HeroChoice, ArrowsAndTheStickGoFromFigureToFigure) {
    const auto step = [](const char* key) { Press(key); };
    const auto lean = [](const char* key) {
        // The copy into a string makes the comparisons below go by content; two char pointers
        // would be compared by address.
        const std::string way = key;
        const char* axis = way == "left" || way == "right" ? "Horizontal" : "Vertical";
        Input::TiltPad(axis, way == "right" || way == "up" ? 1 : -1);
        Application::Run(.05);
        // The stick returns to the middle after each lean, so that one lean stands for one step,
        // like one key press.
        Input::TiltPad(axis, 0);
        Application::Run(.1);
    };
    for (const bool pad : {false, true}) {
        const Vec2 basket = FindObject("/pet")->Position();
        // Walks towards the pet one step at a time and looks again after each. Twenty steps are
        // the limit, so navigation that goes in circles ends at the assertion below and not in an
        // endless loop.
        for (int steps = 0; steps < 20; ++steps) {
            const Ref<Selectable> now = Selectable::Current();
            if (now && now->Name() == "pet") break;
            // While nothing is selected there is no position to measure from, so any direction
            // will do to bring up the first selection.
            const Vec2 way = now ? basket - now->Position() : Vec2{-1, 0};
            // Takes the longer axis first: a way of {-3, 1} gives "left", {1, -3} gives "down".
            // Equal lengths count as vertical.
            const char* key = std::abs(way.x) > std::abs(way.y) ? (way.x < 0 ? "left" : "right") : way.y < 0 ? "down" : "up";
            pad ? lean(key) : step(key);
        }
        ASSERT_TRUE(Selectable::Current() && Selectable::Current()->Name() == "pet");
        pad ? PadA() : Press("return");
        EXPECT_EQ(window->mode, Mode::Pet);
        pad ? Pad("Cancel") : Press("escape");
        EXPECT_EQ(window->mode, Mode::None);
        pad ? PadA() : Press("return");
        EXPECT_EQ(window->mode, Mode::Hero) << "nobody is chosen: the first hero";
        EXPECT_EQ(window->char_index, 0);
        // Closes the window again, so that the round with the pad starts from the room as the one
        // with the keys did.
        pad ? Pad("Cancel") : Press("escape");
    }
}

TEST_F(HeroChoice, EnterConfirmsWhatTheMouseHasChosen) {
    TapFigure("/characters/c00");
    // The last thing the mouse touched is a skill, yet Return must confirm the hero and not press
    // that skill again.
    Tap(window->skillList->Child(1));
    Press("return");
    ASSERT_TRUE(window->skin_mode);
    Press("return");
    ExpectPlays(0);
}

TEST_F(HeroChoice, TheShopGivesTheWindowBack) {
    TapFigure("/characters/c00");
    // One gem short of the first level's price of 500, so the tap opens the shop and the level
    // stays at 0.
    Give(499);
    Tap(Action());
    EXPECT_EQ(Progress().char_list[0].level, 0);
    EXPECT_TRUE(RGUIWindow::AnyOpen());
    Press("return");  // on its cross: the shop has the keys
    EXPECT_FALSE(window->skin_mode);
    // Gives the shop time to close before the window is expected to have the keys back.
    Application::Run(.6);
    EXPECT_FALSE(RGUIWindow::AnyOpen());
    EXPECT_TRUE(window->awake);
    EXPECT_FALSE(UICanvas::GetInstance()->anim->GetBool("show")) << "nobody plays yet";
    Give(500);
    Press("k");
    EXPECT_EQ(Progress().GetGem(), 500) << "that key is the skill's";
    Tap(Action());
    EXPECT_EQ(Progress().char_list[0].level, 1);
}

TEST_F(HeroChoice, KeysGoFromOneButtonToTheNextAndSpendNothingUnasked) {
    PadA();
    Press("left"), Press("left");  // the first one shows where the hand is
    EXPECT_EQ(Selectable::Current()->object(), Action()) << "beside it, though portraits are nearer";
    Press("right");
    Give(100000);
    // Hero 1 is locked, so the confirm button that held the frame vanishes. The frame must move to
    // his portrait and not to the buying button, or the Return below would spend gems.
    Press("e");
    ASSERT_FALSE(Confirm()->Active());
    EXPECT_EQ(Selectable::Current()->object(), window->choice_bar->items[1]->object());
    Press("return");
    EXPECT_EQ(Progress().GetGem(), 100000);
    // Back at hero 0 the confirm button returns, and the frame with it.
    Press("q");
    EXPECT_EQ(Selectable::Current()->object(), Confirm());
}

TEST_F(HeroChoice, ByPad) {
    PadA();
    ASSERT_TRUE(window->awake);
    EXPECT_FALSE(window->skin_mode) << "one press, one answer";
    Pad("BtnR");
    EXPECT_EQ(window->char_index, 1);
    Give(1000);
    PadA();
    EXPECT_EQ(Progress().GetGem(), 1000) << "gems are only spent by the button that says so";
    Pad("BtnL");
    Pad("BtnX");
    // BtnX is the button that does spend: the first level costs 500 of the 1000 gems.
    EXPECT_EQ(Progress().char_list[0].level, 1);
    PadA();
    EXPECT_TRUE(window->skin_mode);
    Pad("BtnB");
    EXPECT_FALSE(window->skin_mode);
    EXPECT_TRUE(window->awake) << "one press, one step back";
    PadA();
    PadA();
    ExpectPlays(0);
}

TEST_F(HeroChoice, StepsPastWhatIsHidden) {
    // In these tests false goes with opening the window from the room, and true with switching
    // while it is already open.
    window->GetChoice(11, false);
    Application::Run(.3);
    const auto step = [&](int by) {
        window->OnDirection(by);
        return window->char_index;
    };
    // Hero 12 is passed over. After 14 the row wraps round to 0, and a step back from there wraps
    // to 14.
    EXPECT_EQ(step(1), 13) << "the robot hides until it is owned";
    EXPECT_EQ(step(1), 14);
    EXPECT_EQ(step(1), 0);
    EXPECT_EQ(step(-1), 14);
    window->GetChoice(7, true);
    Progress().char_list[7].unlock = true;
    Progress().char_list[7].skin_list = {1, 2000, 0, -3};
    // The progress was changed behind the window's back, so the panel must be refreshed before the
    // confirm button can be tapped.
    window->RefreshSkillPanel();
    Tap(Confirm());
    std::vector<int> skins;
    for (int i = 0; i < 3; ++i) window->OnDirection(1), skins.push_back(window->skin_index());
    // Skin 3 with its -3 is passed over: from skin 0 three steps give 1, 2 and then 0 again, while
    // the priced skin 1 is still shown.
    EXPECT_EQ(skins, (std::vector{1, 2, 0}));
    // With no skin left to show, the step has to come to an end and land on 0 instead of searching
    // on for ever.
    Progress().char_list[7].skin_list = {-3, -3, -3};
    window->OnDirection(1);
    EXPECT_EQ(window->skin_index(), 0);
}

// What the device has written down after each purchase, whenever the game is killed: either both, or neither.
TEST_F(HeroChoice, SellsOnceAndForAll) {
    // One thing for sale. owned asks Progress anew at each call, since the answer is needed before
    // the purchase and again after everything has been reloaded.
    struct Sale {
        const char* what;
        int price;
        std::function<void()> look;  // brings the offer up
        std::function<bool()> owned;
    };
    const auto hero = [&](int index) { window->GetChoice(index, true); };
    // above is captured by value because the returned function outlives this call; a reference to
    // the parameter would dangle.
    const auto level = [&](int above) { return [this, above] { return Progress().char_list[0].level > above; }; };
    std::vector<Sale> sales;
    const int prices[] = {500, 1000, 1500, 2000, 2500, 3000, 3500};
    // Each sale builds on the one before: the first costs 500 and needs a level above 0
    // afterwards, the seventh costs 3500 and needs one above 6. Their order can't be changed.
    for (int i = 0; i < 7; ++i) sales.push_back({"a level", prices[i], [=] { hero(0); }, level(i)});
    sales.push_back({"a hero", 2000, [=] { hero(1); }, [&] { return Progress().char_list[1].unlock; }});
    sales.push_back({"a skill", 4000,
                     [=, this] {
                         hero(0);
                         window->skillList->Child(2)->Get<Toggle>()->Set(true);
                     },
                     [&] { return Progress().GetSkillUnlock(0, 1); }});
    sales.push_back({"a skin", 1500,
                     [=, this] {
                         hero(0);
                         window->BtnConfirm();
                         window->Pick(1);
                     },
                     [&] { return DataUtil::GetSkinUnlock(0, 1); }});
    sales.push_back({"a pet", 1000,
                     [this] {
                         // The skin sale before this one leaves the window in the looks. One step
                         // back leads to the hero, the second to the room, where the pet can be
                         // chosen.
                         window->BtnBack();
                         window->BtnBack();
                         Application::Run(.3);
                         window->GetChoicePet();
                         Application::Run(.3);
                         window->Pick(1);
                     },
                     [&] { return Progress().pet_list[1].unlock; }});
    window->GetChoice(0, false);
    Application::Run(.3);
    for (const Sale& sale : sales) {
        SCOPED_TRACE(sale.what + (" for " + std::to_string(sale.price)));
        sale.look();
        Application::Run(.6);  // long enough to read it
        ASSERT_TRUE(Seen(Action()));
        EXPECT_NE(window->ui_mask_down->text_levelup_2->text.find(std::to_string(sale.price)), std::string::npos);
        // First the refusal: one gem short, nothing may be owned and nothing taken.
        Give(sale.price - 1);
        window->ui_mask_down->BtnLevelUp();
        EXPECT_FALSE(sale.owned());
        EXPECT_EQ(Progress().GetGem(), sale.price - 1);
        window->awake = true;  // the shop may have taken over
        Give(sale.price);
        // Writes the full purse down before the purchase. From here to the reload only what
        // BtnLevelUp itself saves can survive, so a purchase that saved just the gems or just the
        // goods would fail below.
        Preferences::Save();
        window->ui_mask_down->BtnLevelUp();
        Preferences::Reload();  // as the next start finds it
        Progress().Load();
        EXPECT_TRUE(sale.owned());
        EXPECT_EQ(Progress().GetGem(), 0);
    }
    std::set<std::string> names;
    // A set, so repeated names count once. The eleven sales leave four names, and the levels add
    // none of their own.
    for (const Ref<UIWinodwShowObject>& gain : FindAllOfType<UIWinodwShowObject>()) names.insert(gain->text_name->text);
    EXPECT_EQ(names, (std::set<std::string>{"Ranger", "All three", "Comet", "Shiba"}));
    window->BtnConfirm();
    EXPECT_EQ(Progress().LoadLastPetIndex(), 1);
    window->GetChoice(0, false);
    EXPECT_FALSE(Action()->ActiveSelf()) << "the seventh level is the last";
}

TEST_F(HeroChoice, ASecondTapBuysNothingMore) {
    window->GetChoice(1, false);
    Application::Run(.3);
    const auto tap_twice = [&] { Tap(Action()), Tap(Action()); };
    Give(10000);
    tap_twice();
    EXPECT_TRUE(Progress().char_list[1].unlock);
    // The hero took 2000 of the 10000 gems. The second tap meets a button that now offers a level
    // for 500, and must not buy it.
    EXPECT_EQ(Progress().GetGem(), 8000) << "the button has become UPGRADE";
    Application::Run(1);
    while (RGUIWindow::AnyOpen()) Press("escape"), Application::Run(.6);
    tap_twice();
    EXPECT_EQ(Progress().char_list[1].level, 1);
    // Only one level is paid for, 8000 - 500. Had both taps counted, the second level's 1000 would
    // be gone as well.
    EXPECT_EQ(Progress().GetGem(), 7500);
}

TEST_F(HeroChoice, LooksAreTakenBack) {
    TapFigure("/pet");
    ASSERT_EQ(window->mode, Mode::Pet);
    // Trying on a pet changes the animal in the room at once, so its controller is kept here to
    // compare with after Escape.
    const Controller saved = FindObject("/pet")->Get<Animator>()->controller;
    Press("e");
    EXPECT_NE(FindObject("/pet")->Get<Animator>()->controller, saved);
    Press("escape");
    EXPECT_EQ(FindObject("/pet")->Get<Animator>()->controller, saved);
    EXPECT_EQ(Progress().LoadLastPetIndex(), 0);

    TapFigure("/characters/c00");
    const Ref<Animator> knight = window->Figure(0)->anim;
    Tap(Confirm());
    // In the looks the portraits stand for skins, again named from one: c2 is skin 1. It isn't
    // owned, so it can be seen on the knight but not confirmed.
    Tap(window->Find("choices/c2"));
    EXPECT_EQ(knight->look, "char_0_skin_1");
    EXPECT_FALSE(Seen(Confirm()));
    Press("escape");
    EXPECT_EQ(knight->look, "char_0");
    EXPECT_FALSE(window->skin_mode);
}

TEST_F(HeroChoice, ALockedSkillStaysAtHome) {
    window->GetChoice(0, false);
    Application::Run(.3);
    window->skillList->Child(2)->Get<Toggle>()->Set(true);
    EXPECT_EQ(window->Figure(0)->skillIndex, 1);
    EXPECT_FALSE(Confirm()->ActiveSelf());
    // Calls the method directly, past the hidden button. The figure still shows skill 1, but the
    // battle must get skill 0.
    window->ConfirmChoice();
    EXPECT_EQ(BattleData::data().skillIndex, 0);
}

TEST_F(HeroChoice, AChoiceCanBeTakenBack) {
    const auto choose = [&] {
        TapFigure("/characters/c00");
        Tap(Confirm());
        Tap(Confirm());
        ExpectPlays(0);
    };
    choose();
    // Undoes the choice, after which no controller may be left. Choosing a second time shows that
    // the room and its figures work as before.
    DataUtil::ResetChoseHero();
    Application::Run(.5);
    EXPECT_FALSE(RGGameSceneManager::GetInstance()->controller);
    choose();
}
TEST_F(HeroChoice, ATicketTakesWhatIsLocked) {
    // Two tickets, so that the count of one at the end proves exactly one was used. Hero 2 stays
    // locked in the progress: the ticket lends him and doesn't unlock him.
    ItemData::data().AddMaterial(ItemData::TryTicketName, 2);
    window->GetChoice(2, false);
    Application::Run(.3);
    EXPECT_TRUE(Seen(window->ui_mask_down->tryTicket));
    Tap(Confirm());
    Tap(Confirm());
    ExpectPlays(2);
    EXPECT_TRUE(window->Figure(2)->hand->front_weapon) << "nobody sets out with bare hands";
    EXPECT_EQ(ItemData::data().GetMaterialCount(ItemData::TryTicketName), 1);
    EXPECT_FALSE(Progress().char_list[2].unlock);
}

TEST_F(HeroChoice, ASkillOnTrialHasToBeChosenAgain) {
    ItemData::data().AddMaterial(ItemData::TryTicketName, 1);
    window->GetChoice(0, false);
    Application::Run(.3);
    // Skill 1 isn't owned; the ticket is what lets it be confirmed and carried into the battle
    // data.
    Tap(window->skillList->Child(2));
    Tap(Confirm());
    Tap(Confirm());
    EXPECT_EQ(BattleData::data().skillIndex, 1);
    DataUtil::ResetChoseHero();
    Application::Run(.5);
    window->GetChoice(0, false);
    Application::Run(.3);
    // The trial must not linger on the figure: it is back at skill 0, which can be confirmed as
    // usual.
    EXPECT_EQ(window->Figure(0)->skillIndex, 0);
    EXPECT_TRUE(Seen(Confirm()));
}

// Whatever can be tapped lies on the screen, and under nothing else.
class HeroChoiceOn : public HeroChoice, public testing::WithParamInterface<Vec2> {
protected:
    // Replaces the standard size with the suite's parameter; the resets in Enter still apply to
    // each run.
    void SetUp() override { Enter(GetParam()); }
};
TEST_P(HeroChoiceOn, EverythingIsInReach) {
    window->GetChoice(0, false);
    Application::Run(.6);
    const auto look = [&](const char* view) {
        for (const Ref<Selectable>& control : window->object()->GetAllInChildren<Selectable>()) {
            // Hidden controls are passed over, as they needn't have a place on the screen in this
            // view.
            if (!Seen(control->object())) continue;
            const Rect area = control->Get<Place>()->ScreenArea();
            SCOPED_TRACE(control->object()->Path() + " in " + view);
            EXPECT_GE(area.x, 0);
            EXPECT_LE(area.Max().x, size.x);
            EXPECT_GE(area.y, 0);
            EXPECT_LE(area.Max().y, size.y);
            // Asks what a tap at the centre would meet. If that doesn't belong to the control,
            // something else lies over it.
            const Ref<Object> hit = Interface::At(area.Centre());
            EXPECT_TRUE(hit && hit->IsChildOf(control->object()));
        }
    };
    look("the hero's view");
    Progress().char_list[0].level = 7;
    // Goes through heroes 0 to 14, locked ones included, at the last level, and checks that the
    // texts of each fit.
    for (int hero = 0; hero < 15; ++hero) {
        Progress().char_list[std::size_t(hero)].level = 7;
        window->GetChoice(hero, true);
        ExpectTextsToFit(window->object());
    }
    window->GetChoice(0, true);
    // Goes on to the looks, which bring up other controls, so the same check is made there once
    // more.
    window->BtnConfirm();
    Application::Run(.6);
    look("the looks");
}
// The shapes differ as well as the sizes: 16:9, the wider 20:9 and the narrower 4:3.
INSTANTIATE_TEST_SUITE_P(Screens, HeroChoiceOn, testing::Values(Vec2{1280, 720}, Vec2{1600, 720}, Vec2{1024, 768}));
