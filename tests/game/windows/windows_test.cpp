/*
 * Tests the shared windows of the interface: opening, closing, pausing, messages, loading,
 * dialogs, questions, consent, links for the pad and the hero's numbers. The fixture starts the
 * screen and makes one canvas, on which the tests build small panels or clone ready ones. They
 * then press keys, tap or let time pass, and look at the state that is left. Steps between the
 * calls matter, as much of the interface reacts only in the next frame or after a while.
 */
#include "../screens/screen.h"
#include "engine/interface/build.h"
#include "game/foundation/content/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/screens/home/hero_widgets.h"
#include "game/windows/canvas_root.h"
#include "game/windows/dialog.h"
#include "game/windows/navigation.h"
#include "game/windows/question.h"
#include "game/windows/ui_util.h"
#include "game/windows/window.h"

class Windows : public AtTheScreen {
protected:
    void SetUp() override {
        Start();
        canvas = MakeCanvas("Canvas");
        Application::Step();
    }
    // With once set, the window's object is destroyed some time after it has closed; otherwise it
    // stays and can be opened again.
    Ref<RGUIWindow> Window(bool once = false) {
        const Ref<Object> object = Add(canvas, "window", "window", "640x320");
        const Ref<RGUIWindow> window = object->Add<RGUIWindow>();
        window->once = once;
        return window;
    }
    Ref<Object> canvas;
};

TEST_F(Windows, PauseWhileAnyIsOpen) {
    const Ref<RGUIWindow> below = Window(), above = Window(true);
    EXPECT_TRUE(below->Open());
    // Opening an open window does nothing and says so by false, as does closing a closed one
    // further down.
    EXPECT_FALSE(below->Open());
    EXPECT_TRUE(above->Open());
    EXPECT_EQ(Time::Scale(), 0);
    Press("escape");  // one press, one window
    EXPECT_FALSE(above->awake);
    EXPECT_TRUE(below->awake);
    // The lower window still holds time; only when the last one closes does it go on.
    EXPECT_EQ(Time::Scale(), 0);
    Press("escape");
    EXPECT_FALSE(below->awake);
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_FALSE(below->Close());
    // A closing window takes a moment to go, so its object can't be expected to be gone at once.
    Application::Run(.6);
    EXPECT_FALSE(above);
    EXPECT_TRUE(below);
}

// Gains come on the scene's canvas and on the root's, which lies above it.
TEST_F(Windows, OneThatOpensBelowAnotherGetsTheHandAfterIt) {
    // Goes up from the selected control to the window around it, and gives null if nothing is
    // selected.
    const auto hand = [] { return Selectable::Current() ? Selectable::Current()->GetInParents<RGUIWindow>() : nullptr; };
    UICanvasRoot::Inst()->ShowGainWindow({}, "above");
    const Ref<RGUIWindow> above = RGUIWindow::Uppermost();
    // Opened later but lying lower, so it must not take the selection away from the window above.
    UiUtil::ShowGainWindow({}, "below");
    Application::Run(.5);
    EXPECT_EQ(hand(), above);
    Press("return");
    EXPECT_FALSE(above->awake);
    const Ref<RGUIWindow> below = RGUIWindow::Uppermost();
    ASSERT_TRUE(below);
    EXPECT_EQ(hand(), below);
    Press("return");
    EXPECT_FALSE(RGUIWindow::Uppermost());
    EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(Windows, MessagesReplaceEachOther) {
    const Ref<UICanvasRoot> root = UICanvasRoot::Inst();
    // Searches anew at each call, because a message may have been replaced; it needs one to be
    // there.
    const auto text = [&] { return root->Find("temp_message/temp_message")->Get<Text>()->text; };
    root->ShowMessage("one", 1);
    Application::Run(.8);
    root->ShowMessage("two", 1);
    const Ref<Object> message = root->Find("temp_message");
    EXPECT_EQ(text(), "two");
    // 1.6 seconds after the first message but .8 after the second, so it still stands; .3 later
    // its one second is over.
    Application::Run(.8);
    EXPECT_EQ(root->Find("temp_message"), message) << "its time counts from the second one";
    Application::Run(.3);
    EXPECT_FALSE(root->Find("temp_message"));
    // Zero means no time limit, so this one stays until it is hidden.
    root->ShowMessage("stays", 0);
    EXPECT_NE(root->Find("temp_message"), message);
    Application::Run(5);
    EXPECT_EQ(text(), "stays");
    root->HideMessage();
    EXPECT_FALSE(root->Find("temp_message"));
}

TEST_F(Windows, SomethingLoadsUntilItIsDone) {
    UiUtil::ShowLoadingWindow(canvas, -1);
    Application::Run(5);
    ASSERT_TRUE(canvas->Find("ui_loading"));
    // A second call for the same canvas puts a limit on the endless one. If it added another
    // instead, one would still be found after the second has passed.
    UiUtil::ShowLoadingWindow(canvas, 1);
    Application::Run(1.2);
    EXPECT_FALSE(canvas->Find("ui_loading"));
    UiUtil::ShowLoadingWindow(canvas, -1);
    UiUtil::HideLoadingWindow(canvas);
    // Hiding is complete only after a step.
    Application::Step();
    EXPECT_FALSE(canvas->Find("ui_loading"));
}

TEST_F(Windows, DialogsAnswerOnce) {
    int yes = 0, no = 0;
    const auto show = [&](int hidden) {
        // The text holds a backslash and an n, as texts from tables do, and the dialog has to turn
        // them into a line break.
        return UIWindowDialog::ShowDialog(
            canvas, "Title", "one\\ntwo", [&] { ++yes; }, [&] { ++no; }, hidden);
    };
    Ref<UIWindowDialog> dialog = show(0);
    Application::Step();
    EXPECT_EQ(dialog->content->text, "one\ntwo");
    Tap(dialog->Find("btn_cancel"));
    EXPECT_FALSE(dialog);
    // With 2 the cancel button is hidden, and the confirm button has to take its place in the
    // middle.
    dialog = show(2);
    Application::Step();
    EXPECT_FALSE(dialog->Find("btn_cancel")->Active());
    EXPECT_EQ(dialog->Find("btn_confirm")->Get<Place>()->at, Vec2(0, 70));
    EXPECT_EQ(dialog->Find("btn_confirm")->Get<Place>()->size, Vec2(200, 130));
    Press("return");
    EXPECT_FALSE(dialog);
    // One answer each: the tap on cancel counted as no, the key on the second dialog as yes, and
    // neither ran both.
    EXPECT_EQ(std::pair(yes, no), std::pair(1, 1));
}

// Joins its answers into one string, so a single comparison shows their order as well as an answer
// given twice.
class Asker : public Behaviour, public UIBtnInterface {
public:
    std::string answer;
    void BtnClick1() override { answer += "yes "; }
    void BtnClick2() override { answer += "no "; }
};
CLASS(Asker, Behaviour) {}

TEST_F(Windows, AQuestionTakesNoBeforeYes) {
    const Ref<Asker> asker = Object::Make("asker")->Add<Asker>();
    const Ref<UISwitch> question = Clone(ResourcesUtil::Load("ui_switch"), canvas)->Get<UISwitch>();
    question->SetQuestionText(asker, "Well?");
    // Both buttons go down before the same frame, and just one answer may come of it.
    Input::PressPad("BtnR", true);
    Input::PressKey("escape", true);
    Application::Run(.1);
    EXPECT_EQ(asker->answer, "no ");
    question->SetQuestionText(asker, "Again?");
    Tap(question->Find("btn_yes"));
    // The question has been answered by the tap, so this second yes must be ignored until a new
    // text is set.
    question->BtnYesClick();
    EXPECT_EQ(asker->answer, "no yes ");
    question->SetQuestionText(asker, "By keys?");
    Press("return");
    EXPECT_EQ(asker->answer, "no yes yes ");
}

TEST_F(Windows, AgreeingTakesAMomentOfReading) {
    const Ref<Object> panel = Add(canvas, "panel", "consent");
    // Kept inactive while the fields are filled in, so that the countdown starts with these values
    // when the panel is shown.
    panel->SetActive(false);
    const Ref<Object> agree = Add(panel, "button", "agree", "", "");
    const Ref<DelayConfirm> consent = panel->Add<DelayConfirm>();
    consent->DelayTime = 2;
    consent->DefaultAgreeString = "Yes";
    consent->AgreeButton = agree->Get<Button>();
    int agreed = 0;
    consent->afterAgreeClick.Add([&] { ++agreed; });
    panel->SetActive(true);
    const auto text = [&] { return agree->GetInChildren<Text>()->text; };
    EXPECT_EQ(text(), "Yes (2)");
    // The remaining time is rounded up: after 1.1 of 2 seconds .9 are left, shown as 1.
    Application::Run(1.1);
    EXPECT_EQ(text(), "Yes (1)");
    // Too early, so the click does nothing; after the full time the same call counts and also
    // closes the panel.
    consent->OnClickAgree();
    EXPECT_EQ(agreed, 0);
    Application::Run(1);
    EXPECT_EQ(text(), "Yes");
    consent->OnClickAgree();
    EXPECT_EQ(agreed, 1);
    EXPECT_FALSE(panel->Active());
}

TEST_F(Windows, LinksForThePad) {
    using Priority = UiNavigationLibrary::PriorityType;
    std::vector<Ref<Selectable>> all;
    for (const char* place : {"0,0", "110,0", "300,0", "0,200", "110,190"}) all.push_back(Add(canvas, "button", "b", place)->Get<Button>());
    // The names follow the order of the places: own, near and far stand in one row, above is
    // straight over own, and aslant is over near but 10 lower than above.
    const auto& [own, near, far, above, aslant] = std::tie(all[0], all[1], all[2], all[3], all[4]);
    UiNavigationLibrary::CalculateNavigation(all);
    EXPECT_EQ(own->right, near);
    EXPECT_EQ(near->right, far);
    EXPECT_EQ(own->up, above);
    EXPECT_FALSE(own->left);
    EXPECT_FALSE(aslant->left) << "only what lies exactly in the way";
    // An inactive button may not be a target, so near has nothing to its right any more.
    far->object()->SetActive(false);
    UiNavigationLibrary::CalculateNavigation(all, 70);
    EXPECT_FALSE(near->right);
    EXPECT_EQ(own->up, above);
    EXPECT_EQ(near->up, aslant);
    UiNavigationLibrary::CalculateNavigation(all, 180, false, Priority::Angle);
    // Seen from aslant, above is 110 to the left and just 10 higher, a far smaller angle than own,
    // which is 190 lower.
    EXPECT_EQ(aslant->left, above);
    UiNavigationLibrary::CalculateNavigation(all, 0, false, Priority::Horizontal);
    // By horizontal distance alone, above is 0 away from own and near is 110, so above wins and no
    // longer counts as up.
    EXPECT_EQ(own->right, above) << "the same place counts as the one to the right";
    EXPECT_FALSE(own->up);
    UiNavigationLibrary::CalculateNavigation(all, 0, false, Priority::Vertical);
    // Own and near are both 190 lower; the one that comes first in the list is expected.
    EXPECT_EQ(aslant->down, own);
}

TEST_F(Windows, HeroesInNumbers) {
    const Ref<Object> panel = Add(canvas, "panel", "ui_left");
    // The panel wakes only after its four values exist, so that the component finds their images
    // and texts.
    panel->SetActive(false);
    for (int k = 1; k <= 4; ++k) {
        const Ref<Object> value = Add(panel, "node", "value" + std::to_string(k));
        Add(value, "image", "Image");
        Add(value, "text", "Text");
    }
    const Ref<UIHeroInfo> info = panel->Add<UIHeroInfo>();
    panel->SetActive(true);
    // Writes each value as its text and the width of its bar, cut to whole pixels, so one string
    // covers all four.
    const auto shown = [&](int hero, int level) {
        info->GetChoice(hero, level);
        std::string all;
        for (int i = 0; i < 4; ++i)
            all += info->text_list[i]->text + "/" + std::to_string(int(info->img_list[i]->Get<Place>()->size.x)) + " ";
        return all;
    };
    EXPECT_EQ(shown(0, 0), "6/140 5/105 180/105 5/70 ");
    // Three levels raise the first three numbers, but the bars keep their widths, which come in
    // steps of 35.
    EXPECT_EQ(shown(0, 3), "7/140 6/105 200/105 5/70 ");
    EXPECT_EQ(shown(7, 0), "1/35 8/140 120/70 0/35 ");
}
