// Places, fingers and pads on canvases, without a screen.
#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/app/application.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/input/controls.h"
#include "engine/input/input.h"
#include "engine/interface/build.h"
#include "engine/interface/fingers.h"
#include "engine/physics/physics.h"

namespace engine {

// A shop that remembers what it was told.
class ShopKeeper : public Behaviour {
public:
    std::vector<std::string> heard;
    int pressed = 0, released = 0;
    virtual void Buy(int number) { heard.push_back("buy " + std::to_string(number)); }
    virtual void Say(std::string text) { heard.push_back("say " + text); }
    virtual void Leave() { heard.push_back("leave"); }
    virtual void Sound(bool on) { heard.push_back(on ? "loud" : "quiet"); }
    virtual void Break() { throw std::runtime_error("the till is stuck"); }
    void PointerPress() override { ++pressed; }
    void PointerRelease() override { ++released; }
};
// Written handlers such as "Buy(3)" look a method up by its name in this list, so a method that a
// test wants to call that way has to stand here.
CLASS(ShopKeeper, Behaviour) { METHODS(Buy, Say, Leave, Sound, Break); }

namespace {

// Clears the world before it starts the application, so it can be called again in the middle of a
// test. At 1280x720 one canvas unit is one pixel, which lets a test use the same numbers for
// places and for fingers.
void Begin(int width = 1280, int height = 720) {
    World::Clear();
    Options options;
    options.headless = true, options.width = width, options.height = height;
    Application::Start(options);
}

class InterfaceTest : public testing::Test {
protected:
    InterfaceTest() {
        Begin();
        canvas = MakeCanvas("Canvas");
    }
    ~InterfaceTest() override {
        World::Clear();
        Application::Stop();
    }
    // Each call is one moment for the interface. A second call with down set moves the held
    // finger; one with down false lifts it, or only says where a pointer is that wasn't pressed.
    static void Finger(Vec2 at, bool down, int finger = 0) {
        Input::PutFinger(finger, at, down);
        Application::Step();
    }
    static void Tap(Vec2 at) {
        Finger(at, true);
        Finger(at, false);
    }
    // Asks where the object lies right now, so it follows layout, scale and scrolling. It touches
    // whatever is on top at that centre, which needn't be the object itself.
    static void Tap(const Ref<Object>& object) { Tap(object->Get<Place>()->ScreenArea().Centre()); }
    static void Key(const char* key) {
        Input::PressKey(key, true);
        Application::Step();
        Input::PressKey(key, false);
        Application::Step();
    }
    // The name is also the label and what a click appends to clicks, so "ab" there means that a
    // was clicked once and then b.
    Ref<Button> MakeButton(const std::string& name, const std::string& place, Ref<Object> parent = {}) {
        const Ref<Button> button = Add(parent ? parent : canvas, "button", name, place, name)->Get<Button>();
        button->on_click.Add(this, [this, name] { clicks += name; });
        return button;
    }
    template <class T> static Ref<T> Get(const Ref<Object>& object) { return object->Get<T>(); }

    Ref<Object> canvas;
    std::string clicks;
};

// Compares screen pixels, with y running up from the lower edge. The path in the message tells
// which object is wrong when several are checked.
void ExpectArea(const Ref<Object>& object, Rect expected) {
    const Rect area = object->Get<Place>()->ScreenArea();
    EXPECT_NEAR(area.x, expected.x, .1f) << object->Path();
    EXPECT_NEAR(area.y, expected.y, .1f) << object->Path();
    EXPECT_NEAR(area.w, expected.w, .1f) << object->Path();
    EXPECT_NEAR(area.h, expected.h, .1f) << object->Path();
}

TEST_F(InterfaceTest, CornersStayInTheirCornersOnEveryScreen) {
    for (const Vec2 screen : {Vec2{1280, 720}, Vec2{2400, 1080}, Vec2{1024, 768}}) {
        // Starts anew at this size, which clears the fixture's canvas with the rest of the world;
        // the test therefore builds on a canvas of its own.
        Begin(int(screen.x), int(screen.y));
        // The smaller ratio wins, so that 1280x720 units fit on the screen: 2400x1080 gives 1.5
        // from its height, 1024x768 gives .8 from its width.
        const float scale = std::min(screen.x / 1280, screen.y / 720);
        const Ref<Object> glass = MakeCanvas("Glass");
        const Ref<Object> corner = Add(glass, "panel", "corner", "top right -10,-20 100x50");
        const Ref<Object> window = Add(glass, "panel", "window", "600x400"),
                          inner = Add(window, "panel", "inner", "bottom fill 0,10 -20x40");
        const Ref<Object> all = Add(glass, "panel", "all", "fill 8");
        Application::Step();
        ExpectArea(corner, {screen.x - 110 * scale, screen.y - 70 * scale, 100 * scale, 50 * scale});
        ExpectArea(window, Rect::Around(screen / 2, Vec2{600, 400} * scale));
        // On a filled axis the size is added to the parent's: 600 - 20 is 580 wide, 10 in on
        // either side. The lower edge is 10 above the window's, so 200 - 10 = 190 below the
        // middle.
        ExpectArea(inner, {screen.x / 2 - 290 * scale, screen.y / 2 - 190 * scale, 580 * scale, 40 * scale});
        ExpectArea(all, {8 * scale, 8 * scale, screen.x - 16 * scale, screen.y - 16 * scale});
        EXPECT_NEAR(corner->Position().x, screen.x - 10 * scale, .1f);  // positions are screen pixels

        // The notch.
        Screen::SetSafeArea({80, 0, screen.x - 80, screen.y});
        const Ref<Object> safe = Add(glass, "node", "safe", "fill");
        safe->Add<SafeAreaFitter>();
        // The left edge is 80 at each scale, since a safe area is given in screen pixels, while
        // 100x50 are canvas units. No step comes before the question: the area has to be right at
        // once.
        ExpectArea(Add(safe, "panel", "lives", "top left 100x50"), {80, screen.y - 50 * scale, 100 * scale, 50 * scale});
        Screen::SetSafeArea({0, 0, screen.x, screen.y});
    }
}

TEST_F(InterfaceTest, WhoeverMovesAnObjectMovesItsPlace) {
    const Ref<Object> panel = Add(canvas, "panel", "panel", "left 100x100");
    panel->SetPosition({300, 200});
    Application::Step();
    EXPECT_EQ(panel->Position(), Vec2(300, 200));
    // The place hangs at the middle of the left edge, 0, 360, so standing at 300, 200 means 300 to
    // the right and 200 - 360 = -160 up.
    EXPECT_EQ(Get<Place>(panel)->at, Vec2(300, -160));
    // A clone that was told where to stand stands there; one that wasn't keeps its place.
    EXPECT_EQ(Clone(panel, Vec2{500, 500}, {}, canvas)->Position(), Vec2(500, 500));
    EXPECT_EQ(Clone(panel, canvas)->Position(), Vec2(300, 200));

    panel->SetLocalScale(.5f);
    // It shrinks towards its pivot, the middle of its left edge: x stays 300, and y runs from 200
    // - 25 to 200 + 25.
    ExpectArea(panel, {300, 175, 50, 50});
    Get<Place>(panel)->SetAt({10, 0});
    Application::Step();
    EXPECT_EQ(panel->Position(), Vec2(10, 360));
}

TEST_F(InterfaceTest, GroupsPutTheirChildrenInOrder) {
    const Ref<Object> row = Add(canvas, "row", "row", "bottom left 400x100");
    const Ref<Object> a = Add(row, "panel", "a", "50x50"), b = Add(row, "panel", "b", "60x60"), c = Add(row, "panel", "c", "70x70");
    c->Add<LayoutElement>()->flexible = 1;
    Application::Step();
    // With 10 between them b starts at 60 and c at 130, and c grows from 70 to the 400 - 130 = 270
    // that remain. They hang from the row's top, so a's lower edge is at 100 - 50.
    ExpectArea(a, {0, 50, 50, 50});
    ExpectArea(b, {60, 40, 60, 60});
    ExpectArea(c, {130, 30, 270, 70});
    a->SetActive(false);
    b->SetAsLastSibling();
    Application::Step();
    // A switched-off child takes neither room nor spacing, and sibling order decides who stands
    // first: c gets 400 - 60 - 10 = 330, and b follows at 340.
    ExpectArea(c, {0, 30, 330, 70});
    ExpectArea(b, {340, 40, 60, 60});

    Get<LayoutGroup>(row)->spacing.x = 0;
    Application::Step();
    // Position is b's middle here: without spacing it starts at 400 - 60 = 340, and half its width
    // further is 370.
    EXPECT_EQ(b->Position(), Vec2(370, 70));
    b->SetParent(canvas, false);
    Application::Step();
    EXPECT_EQ(c->Position(), Vec2(200, 65));

    // A bubble is as high as what is said in it.
    const Ref<Object> bubble = Add(canvas, "column", "bubble", "top left 200x10");
    const Ref<LayoutGroup> group = Get<LayoutGroup>(bubble);
    group->fits = group->stretch = true, group->top = group->bottom = 8;
    const Ref<Text> text = Get<Text>(Add(bubble, "text", "text", "", "Hm."));
    text->object()->Add<LayoutElement>()->natural = true;
    Application::Step();
    EXPECT_FLOAT_EQ(Get<Place>(bubble)->Extent().y, 24 + 16);
    text->SetText("Seven lamps burn on the way up, and one of them lies.");
    // No step follows SetText, so the question itself has to bring the height up to date. The text
    // wraps at the bubble's 200 units.
    EXPECT_FLOAT_EQ(Get<Place>(bubble)->Extent().y, text->PreferredSize(200).y + 16);
    // Two lines of 24 would end at 64; more than 80 takes at least three.
    EXPECT_GT(Get<Place>(bubble)->Extent().y, 80);
}

TEST_F(InterfaceTest, AButtonIsTappedOnlyWhereFingerCameDownAndWentUp) {
    const Ref<Button> button = MakeButton("a", "200x50");
    Tap(button->object());
    EXPECT_EQ(clicks, "a");
    // The button covers 540 to 740 and 335 to 385. First the finger goes down on it and lifts at
    // 500, then it goes down outside and lifts on the button. Neither is a click, so clicks stays
    // "a".
    Finger({640, 360}, true);
    EXPECT_TRUE(button->Pressed());
    Finger({640, 500}, true);
    EXPECT_FALSE(button->Pressed());
    Finger({640, 500}, false);
    Finger({640, 500}, true);
    Finger({640, 360}, true);
    Finger({640, 360}, false);
    EXPECT_EQ(clicks, "a");

    // A card that turns away is as wide as the cosine says.
    button->Get<Place>()->turn = 60;
    // 200 units times the cosine of 60 degrees leaves 100, from 590 to 690: 700 misses and 680
    // hits.
    Tap({640 + 60, 360});
    EXPECT_EQ(clicks, "a");
    Tap({640 + 40, 360});
    EXPECT_EQ(clicks, "aa");
    button->Get<Place>()->turn = 0;
    clicks = "a";

    button->SetInteractable(false);
    Tap(button->object());
    button->SetInteractable(true);
    const Ref<CanvasGroup> group = canvas->Add<CanvasGroup>();
    group->interactable = false;
    Tap(button->object());
    EXPECT_EQ(clicks, "a");
    group->interactable = true;
    MakeButton("b", "100x50");  // lies over it
    // Touches a's centre, but b was added later and takes the finger alone.
    Tap(button->object());
    EXPECT_EQ(clicks, "ab");
}

TEST_F(InterfaceTest, AButtonThatIsCoveredWhileItIsHeldIsNotTapped) {
    MakeButton("a", "200x50");
    Finger({640, 360}, true);
    Add(canvas, "panel", "question", "400x400");
    Finger({640, 360}, false);
    EXPECT_EQ(clicks, "");
}

TEST_F(InterfaceTest, AMaskHidesButtonsFromFingersToo) {
    const Ref<Object> hole = Add(canvas, "node", "hole", "100x100");
    hole->Add<Mask>();
    MakeButton("a", "0,60 80x80", hole);
    // The hole is open from 310 to 410 and the button reaches from 380 to 460. 400 lies in both;
    // 430 is on the button but outside the mask.
    Tap({640, 400});
    EXPECT_EQ(clicks, "a");
    Tap({640, 430});
    EXPECT_EQ(clicks, "a");
}

TEST_F(InterfaceTest, HandlersAreFoundByNameAndGetTheirConstant) {
    // near sits on the canvas above the button and is found without a target; far hangs on an
    // object of its own and hears only the handler that has it as target.
    const Ref<ShopKeeper> near = canvas->Add<ShopKeeper>(), far = Object::Make("far")->Add<ShopKeeper>();
    const Ref<Button> button = MakeButton("a", "");
    for (const char* written : {"ShopKeeper.Buy(3)", "Say(\"two words\")", "Leave", "Sound(false)"})
        button->on.push_back(Handler::Of(written));
    Handler elsewhere = Handler::Of("Buy(7)");
    elsewhere.target = far->object();
    button->on.push_back(elsewhere);
    button->Click();
    EXPECT_EQ(near->heard, (std::vector<std::string>{"buy 3", "say two words", "leave", "quiet"}));
    EXPECT_EQ(far->heard, std::vector<std::string>{"buy 7"});

    // Without a constant of their own they hear what has changed; an error in one doesn't stop the rest.
    const Ref<Toggle> toggle = Get<Toggle>(Add(canvas, "toggle", "toggle", "bottom"));
    toggle->on = {Handler::Of("Break"), Handler::Of("Nothing"), Handler::Of("Sound")};
    near->heard.clear();
    const int errors = ErrorsLogged();
    // Break throws and Nothing doesn't exist, which makes two errors. Sound comes last and still
    // gets the toggle's new state, true, so "loud" is heard.
    Tap(toggle->object());
    EXPECT_EQ(near->heard, std::vector<std::string>{"loud"});
    EXPECT_EQ(ErrorsLogged(), errors + 2);
}

TEST_F(InterfaceTest, OfTabsOneIsOpen) {
    const Ref<Object> tabs = Add(canvas, "row", "tabs");
    tabs->Add<ToggleGroup>();
    const Ref<Toggle> a = Get<Toggle>(Add(tabs, "tab", "a")), b = Get<Toggle>(Add(tabs, "tab", "b"));
    a->Set(true);
    Application::Step();
    Tap(b->object());
    EXPECT_FALSE(a->is_on);
    EXPECT_TRUE(b->is_on);
    // A second tap on the open tab mustn't close it, or none would be open.
    Tap(b->object());
    EXPECT_TRUE(b->is_on);
    EXPECT_EQ(Get<ToggleGroup>(tabs)->Active(), b);
}

TEST_F(InterfaceTest, ThePadGoesToWhatLiesThatWay) {
    // a b
    // c d, and e in a window over f
    const Ref<Button> a = MakeButton("a", "-200,100 100x50"), b = MakeButton("b", "200,90 100x50"), c = MakeButton("c", "-190,-100 100x50");
    MakeButton("d", "200,-100 100x50");
    MakeButton("f", "0,-100 100x50");
    // Covers f entirely, so the keys have to pass it by.
    Add(canvas, "window", "window", "0,-100 150x100");
    const Ref<Button> first = MakeButton("e", "0,-250 100x50");
    Key("right");
    EXPECT_FALSE(Selectable::Current());  // keys that move a hero touch no button by themselves
    first->first = true;
    Key("right");
    EXPECT_EQ(Selectable::Current(), first);
    a->Select();
    std::string way;
    for (const char* key : {"right", "down", "left", "up", "up"}) {
        Key(key);
        way += Selectable::Current()->Name();
    }
    // From a: right to b, down to d, left to c past the covered f, up to a, and up again stays
    // there, as nothing lies above.
    EXPECT_EQ(way, "bdcaa");
    Key("return");
    EXPECT_EQ(clicks, "a");
    b->key = "Cancel";
    Key("escape");
    EXPECT_EQ(clicks, "ab");
    // A neighbour set by hand goes before the one found by position, which would be b.
    a->right = c;
    Key("right");
    EXPECT_EQ(Selectable::Current(), c);
    c->object()->SetActive(false);
    EXPECT_FALSE(Selectable::Current());
    clicks.clear();
    // b's tap adds "b" and the return after it nothing, as keys don't begin at b. The tap on first
    // adds "e" and its return another "e".
    for (const Ref<Button>& touched : {b, first}) Tap(touched->object()), Key("return");
    EXPECT_EQ(clicks, "bee") << "keys press what a finger has touched only where they begin anyway";
    b->navigation = "none";
    Tap(b->object());
    EXPECT_FALSE(Selectable::Current()) << "keys can't go on there";
}

TEST_F(InterfaceTest, AListScrollsAndItsRowsCanStillBeTapped) {
    const Ref<ScrollView> list = Get<ScrollView>(Add(canvas, "scroll", "list", "300x200"));
    std::vector<Ref<Button>> rows;
    for (int i = 0; i < 10; ++i) rows.push_back(MakeButton(std::to_string(i), "200x50", list->content->object()));
    Application::Step();
    // y is 1 at the top of the content and 0 at its end.
    EXPECT_EQ(list->Position(), Vec2(0, 1));
    Tap(rows[1]->object());
    EXPECT_EQ(clicks, "1");

    Finger({640, 320}, true);
    for (int y = 320; y <= 420; y += 20) Finger({640, float(y)}, true);
    Application::Run(.2);
    EXPECT_LT(list->Position().y, .9f);
    Finger({640, 420}, false);
    EXPECT_EQ(clicks, "1");  // that was no tap

    list->SetPosition({0, 0});
    Application::Run(1);
    EXPECT_NEAR(list->Position().y, 0, .01f);
    const Rect seen = list->Get<Place>()->ScreenArea();
    EXPECT_NEAR(rows[9]->Get<Place>()->ScreenArea().y, seen.y, .5f);
    list->ShowChild(rows[0]->object());
    EXPECT_NEAR(rows[0]->Get<Place>()->ScreenArea().Max().y, seen.Max().y, .5f);

    // Pulled beyond its end it comes back.
    Finger({640, 400}, true);
    for (int y = 400; y >= 280; y -= 20) Finger({640, float(y)}, true);
    Finger({640, 280}, false);
    Application::Run(2);
    EXPECT_NEAR(rows[0]->Get<Place>()->ScreenArea().Max().y, seen.Max().y, .5f);

    // The mouse's wheel moves it where the mouse points at it, and not beyond its ends.
    const auto turn = [&](Vec2 mouse, float notches) {
        Finger(mouse, false);
        QueueInput({.kind = InputChange::wheel, .value = notches});
        Application::Step();
        return list->Position().y;
    };
    EXPECT_NEAR(turn({100, 100}, -1), 1, .01f);
    EXPECT_NEAR(turn({640, 360}, -1), .8f, .1f);
    turn({640, 360}, 50);
    EXPECT_NEAR(rows[0]->Get<Place>()->ScreenArea().Max().y, seen.Max().y, .5f);

    // The pad brings rows into view, and comes to what lies below the list only after the last one.
    const Ref<Button> below = MakeButton("below", "0,-130 200x50", canvas);
    Application::Step();
    rows[0]->Select();
    // This first key leaves the selection on row 0, so the six that follow end on row 6.
    Key("down");  // shows where it is
    for (int i = 0; i < 6; ++i) Key("down");
    EXPECT_EQ(Selectable::Current(), rows[6]);
    EXPECT_GE(rows[6]->Get<Place>()->ScreenArea().y, seen.y - .5f);
    for (int i = 0; i < 4; ++i) Key("down");
    EXPECT_EQ(Selectable::Current(), below);
}

TEST_F(InterfaceTest, SlidersFieldsAndListsAnswerWhatWasChosen) {
    const Ref<ShopKeeper> keeper = canvas->Add<ShopKeeper>();
    const Ref<Slider> slider = Get<Slider>(Add(canvas, "slider", "slider", "0,100 400x20"));
    slider->low = 1, slider->high = 5, slider->whole = true, slider->on = {Handler::Of("Buy")};
    slider->Set(1, false);
    Finger({640, 460}, true);
    EXPECT_EQ(slider->value, 3);
    // The held finger has left the slider and still moves it; the value stops at 5. Lifting it
    // there tells the keeper nothing more.
    Finger({5000, 0}, true);
    Finger({5000, 0}, false);
    EXPECT_EQ(keeper->heard, (std::vector<std::string>{"buy 3", "buy 5"}));

    const Ref<InputField> field = Get<InputField>(Add(canvas, "field", "field", "0,-100", "Name"));
    field->most = 4, field->on = {Handler::Of("Say")};
    keeper->heard.clear();
    Tap(field->object());
    EXPECT_TRUE(Interface::Typing());
    // The field takes four letters, not four bytes: "骑<士>" is 8 bytes long and goes in whole, "!x"
    // no longer fits. The "<" counts as a letter like the others.
    Input::Type("骑<士>!x");
    Application::Step();
    EXPECT_EQ(field->text, "骑<士>");
    Key("backspace");
    Key("return");
    EXPECT_EQ(keeper->heard, std::vector<std::string>{"say 骑<士"});
    EXPECT_FALSE(Interface::Typing());

    const Ref<InputField> last = Get<InputField>(Add(canvas, "field", "last", "0,-260", "City"));
    const Ref<InputField> second = Get<InputField>(Add(canvas, "field", "second", "0,-180", "Street"));
    Tap(field->object());
    // last was made before second but hangs lower, so tab goes by place, from top to bottom, and
    // from the lowest back to the highest.
    for (const Ref<InputField>& next : {second, last, field}) {
        Key("tab");
        EXPECT_TRUE(next->Typing()) << next->Name();
    }
    Key("return");

    const Ref<Dropdown> dropdown = Get<Dropdown>(Add(canvas, "dropdown", "dropdown", "top 0,-20"));
    dropdown->options = {"Low", "High", "Dusk"};
    dropdown->on = {Handler::Of("Buy")};
    keeper->heard.clear();
    Tap(dropdown->object());
    Application::Step();
    Tap(FindObject("/Canvas/list/panel/scroll/view/content/2"));
    EXPECT_EQ(keeper->heard, std::vector<std::string>{"buy 2"});
    EXPECT_EQ(dropdown->label->text, "Dusk");
    EXPECT_FALSE(FindObject("/Canvas/list"));

    for (const char* closes : {"return", "escape"}) {
        Fingers::Choose(dropdown.Get(), Fingers::by_keys);
        Key("return");
        EXPECT_TRUE(FindObject("/Canvas/list"));
        Key(closes);
        EXPECT_FALSE(FindObject("/Canvas/list"));
        EXPECT_EQ(Selectable::Current(), dropdown) << "keys go on from where they opened it; closed by " << closes;
    }
}

TEST_F(InterfaceTest, KeysAndPadsEnterAndLeaveFields) {
    const Ref<InputField> name = Get<InputField>(Add(canvas, "field", "name", "0,100"));
    const Ref<InputField> word = Get<InputField>(Add(canvas, "field", "word", "0,-100"));
    Application::Step();
    name->Select();
    Key("return");
    EXPECT_TRUE(name->Typing());
    Key("tab");
    EXPECT_TRUE(word->Typing() && !name->Typing());
    Key("space");
    EXPECT_TRUE(word->Typing());
    // Down and up both come before the next step, so a press shorter than a picture must still
    // count, here to end the typing.
    Input::PressPad("Submit", true), Input::PressPad("Submit", false);
    Application::Run(.1);
    EXPECT_FALSE(Interface::Typing());
}

TEST_F(InterfaceTest, WhoTypesFasterThanPicturesComeFindsEachLetterInItsField) {
    const Ref<InputField> name = Get<InputField>(Add(canvas, "field", "name", "0,100"));
    const Ref<InputField> word = Get<InputField>(Add(canvas, "field", "word", "0,-100"));
    Application::Step();
    for (const auto& [first, second] : {std::pair(name, word), std::pair(word, name)}) {
        first->Set(""), second->Set("");
        first->Select();
        Key("return");
        std::string before;  // whose key is still down as the next one goes down
        // Keys overlap: n goes down before a comes up. The same key twice, as in "nn", has to come
        // up before it can go down again. The empty string at the end only lets go of p.
        for (const std::string key : {"a", "n", "n", "e", "tab", "l", "a", "m", "p", ""}) {
            if (key == before) Input::PressKey(before, false);
            if (!key.empty()) Input::PressKey(key, true);
            if (key.size() == 1) Input::Type(key);
            if (!before.empty() && key != before) Input::PressKey(before, false);
            before = key;
        }
        for (int picture = 0; picture < 3; ++picture) Application::Step();
        EXPECT_EQ(first->text, "anne");
        EXPECT_EQ(second->text, "lamp");
        Key("return");
    }
}

TEST_F(InterfaceTest, WhatLiesBehindTheGlassFeelsOnlyOtherFingers) {
    const Ref<Object> eye = Object::Make("eye");
    eye->Add<Camera>()->size = 10;
    const Ref<Object> chest = Object::Make("chest");
    chest->Add<BoxCollider>();
    const Ref<ShopKeeper> keeper = chest->Add<ShopKeeper>();
    Application::Step();
    Tap({640, 360});
    EXPECT_EQ(keeper->pressed, 1);
    EXPECT_EQ(keeper->released, 1);
    const Ref<Object> picture = Add(canvas, "panel", "panel", "100x100");
    Tap({640, 360});
    EXPECT_EQ(keeper->pressed, 1);
    Get<Image>(picture)->touchable = false;
    Tap({640, 360});
    EXPECT_EQ(keeper->pressed, 2);

    // Two fingers, each where it began.
    const Ref<Object> stick = Add(canvas, "panel", "stick", "bottom left 200x200");
    std::string felt;
    const Ref<PointerArea> area = stick->Add<PointerArea>();
    area->on_press.Add([&](int finger, Vec2) { felt += "+" + std::to_string(finger); });
    area->on_drag.Add([&](int, Vec2 at) { felt += ">" + std::to_string(int(at.x)); });
    area->on_release.Add([&](int finger, Vec2) { felt += "-" + std::to_string(finger); });
    // Finger 1 begins on the stick and finger 2 on the chest, and each keeps what it began on:
    // finger 1 is still heard at 700, far outside the stick's 200, and so is its lift there.
    Finger({100, 100}, true, 1);
    Finger({640, 360}, true, 2);
    Finger({700, 100}, true, 1);
    EXPECT_TRUE(Interface::Holds(1));
    EXPECT_FALSE(Interface::Holds(2));
    Finger({640, 360}, false, 2);
    Finger({700, 100}, false, 1);
    EXPECT_EQ(felt, "+1>700-1");
    EXPECT_EQ(keeper->released, 3);
}

TEST_F(InterfaceTest, WindowsInTheWorldAnswerToo) {
    const Ref<Object> eye = Object::Make("eye");
    eye->Add<Camera>()->size = 10;
    const Ref<Object> sign = MakeObject(
        {{"name", "sign"}, {"position", {2, 3}}, {"components", {{"Canvas", {{"world", true}}}, {"Place", {{"size", {384, 192}}}}}}});
    const Ref<Button> button = MakeButton("a", "right 76.8x76.8", sign);
    Application::Step();
    // The sign's 384 units are 10 wide in the world, 38.4 to one, so its right edge is at 2 + 5.
    // The button is 2 wide and its position is its middle, 1 further in.
    EXPECT_NEAR(button->object()->Position().x, 2 + 5 - 1, .001f);
    Tap(eye->Get<Camera>()->WorldToScreen({6.5f, 3}));
    EXPECT_EQ(clicks, "a");
    EXPECT_EQ(Clone(sign)->LocalScale(), sign->LocalScale());
}

TEST_F(InterfaceTest, PlacesAreWrittenShortAndMistakesNamed) {
    // Compared as text, so the order of the keys counts too. Filling puts the anchors at 0 and 1
    // across, and a width of 0 adds nothing to the parent's.
    EXPECT_EQ(PlaceOf("top fill 0,-10 0x60").dump(),
              R"({"anchor_low":[0.0,1.0],"anchor_high":[1.0,1.0],"pivot":[0.5,1.0],"at":[0.0,-10.0],"size":[0.0,60.0]})");
    // Buttons swell around their middle, wherever they hang.
    const Ref<Button> button = MakeButton("a", "top right -10,-10 100x50");
    button->object()->SetLocalScale(2);
    // The middle stays at 1280 - 60, 720 - 35 while 100x50 grows to 200x100, so the button reaches
    // 40 beyond the right edge.
    ExpectArea(button->object(), {1280 - 160, 720 - 85, 200, 100});
    EXPECT_THROW(PlaceOf("tpo 10x10"), std::runtime_error);
    EXPECT_THROW(Node("buton", "a", ""), std::runtime_error);
}

}  // namespace

}  // namespace engine
