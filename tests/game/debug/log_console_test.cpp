/*
 * Drives the hidden log console the way a player at the screen would: finger taps open the code
 * pad, digits tapped on the pad bring up the console, and log calls are read back from its rows of
 * text. Each test starts its own scene and then checks the pad and the console through their
 * static instances. What one step leaves behind is what the next one builds on, so the order of
 * steps within a test matters.
 */
#include "game/debug/log_console.h"

#include "game/debug/debug_tools.h"
#include "game/debug/frame_rate.h"
#include "game/foundation/util/log_util.h"
#include "tester.h"

namespace {

class Console : public AsATester {
protected:
    void TearDown() override {
        // This flag is static and outlasts the scene, so left on it would bring up the console in
        // the next test.
        LogUtil::isShowLog = false;
        AsATester::TearDown();
    }
    static void TapAt(Vec2 from_upper_left, double pause) {
        Application::Run(pause);
        for (const bool down : {true, false}) {
            // Callers measure y from the top of a 720-high screen and the finger is placed from
            // the bottom, so {60, 60} lands at {60, 660}. Press and release each get a frame of
            // their own.
            Input::PutFinger(0, {from_upper_left.x, 720 - from_upper_left.y}, down);
            Application::Step();
        }
    }
    void TypeCode(const std::string& code) {
        FindOfType<PasswordTrigger>()->Unlock();
        Application::Run(.1);
        for (const char digit : code) Tap(FindObject(std::string("key_") + digit));
    }
    static std::vector<Ref<Text>> Lines() { return LogConsole::Instance()->lines->content->object()->GetAllInChildren<Text>(); }
};

TEST_F(Console, OnlyTheWholeGestureOpensThePad) {
    struct Series {
        int count;
        Vec2 at;
        double pause = .1;
    };
    const Vec2 corner{60, 60}, top{640, 60};
    const struct {
        const char* what;
        std::vector<Series> taps;
        bool opens;
    } cases[] = {
        {"as it is meant", {{6, corner}, {5, top}}, true},
        {"on the edges", {{6, {120, 120}}, {3, {520, 120}}, {2, {760, 120}}}, true},
        {"slowly", {{6, corner, .9}, {5, top, .9}}, true},
        {"right of the corner", {{6, {121, 60}}, {5, top}}, false},
        {"below the corner", {{6, {60, 121}}, {5, top}}, false},
        {"beside the middle", {{6, corner}, {5, {761, 60}}}, false},
        {"one too few", {{6, corner}, {4, top}}, false},
        {"without the tap that starts the clock", {{5, corner}, {5, top}}, false},
        {"all in the corner", {{11, corner}}, false},
        {"with a pause", {{6, corner}, {2, top}, {1, top, 1.1}, {9, top}}, false},
    };
    Start("MockTest");
    for (const auto& [what, taps, opens] : cases) {
        // A tap outside both zones and two idle seconds keep a half-finished series from counting
        // towards the next case.
        TapAt({640, 400}, 2);
        Application::Run(2);
        for (const Series& series : taps)
            for (int i = 0; i < series.count; ++i) TapAt(series.at, series.pause);
        EXPECT_EQ(bool(DebugPasswordUnlocker::inst), opens) << what;
        // A pad left open would make the next case look as if it had opened one.
        if (DebugPasswordUnlocker::inst) Tap(DebugPasswordUnlocker::inst->Find("pad/close"));
    }
}

TEST_F(Console, TheShortCodeHoldsForOneLaunchAndTheLongOneForAll) {
    Start("Title");
    TypeCode("1946");
    EXPECT_FALSE(LogConsole::Instance());
    // 1946 ends in the right digits and still fails, so the entry must match as a whole; it has to
    // be cleared before 946 can.
    Tap(FindObject("keys/clear"));
    TypeCode("946");
    EXPECT_TRUE(LogConsole::Instance());
    FindOfType<PasswordTrigger>()->Unlock();
    EXPECT_FALSE(DebugPasswordUnlocker::inst) << "no pad beside the console";

    Start("Title");
    ASSERT_FALSE(LogConsole::Instance());
    TypeCode("730465270365048");
    Start("Title");
    EXPECT_TRUE(LogConsole::Instance());
    EXPECT_FALSE(Logged("nums: 946") || Logged("730465"));
}

TEST_F(Console, ItShowsEarlierLinesKeepsTheLatestAndKnowsNoCommand) {
    Start("Title");
    LogWarning("before it opened");
    Log("a plain line");
    DebugConsole::Log("unseen");
    EXPECT_FALSE(FindObject("DebugConsoleController") || FindOfType<ShowFPS>());

    LogUtil::isShowLog = true;
    Application::Run(.2);
    ASSERT_TRUE(LogConsole::Instance());
    const auto lines = Lines();
    const auto earlier = std::ranges::find_if(lines, [](const auto& line) { return line->text == "before it opened"; });
    ASSERT_NE(earlier, lines.end());
    EXPECT_NE((*earlier)->colour, lines.back()->colour);

    // Of 400 lines the console keeps the last 300, from 100 to 399. The other console keeps ten,
    // and i % 10 over 390 to 399 gives 0 to 9.
    for (int i = 0; i < 400; ++i) Log("line " + std::to_string(i)), DebugConsole::Log(std::to_string(i % 10));
    Application::Run(.2);
    EXPECT_EQ(Lines().front()->text, "line 100");
    EXPECT_EQ(Lines().back()->text, "line 399");
    EXPECT_NEAR(LogConsole::Instance()->lines->Position().y, 0, .001);
    EXPECT_EQ(FindObject("DebugConsoleController")->GetInChildren<Text>()->text, "0\n1\n2\n3\n4\n5\n6\n7\n8\n9");

    Fill("input/command", "ls");
    Tap(FindObject("input/run"));
    EXPECT_EQ(Lines().back()->text, "unknown command: ls");
    EXPECT_EQ(FindObject("input/command")->Get<InputField>()->text, "");
    Tap(FindObject("fold"));
    EXPECT_FALSE(FindObject("input/run"));
}

}  // namespace
