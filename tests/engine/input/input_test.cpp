/*
 * Drives the input layer directly, without devices, and checks how presses, fingers, typed text
 * and scripts turn into per-frame answers. Events wait until World::Frame, which sets what counts
 * as down, held or up until the next frame. Tests therefore put events in first, run a frame and
 * then ask. The state is global, so the fixture resets it before and after each test.
 */
#include "engine/input/input.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/core/scene.h"
#include "engine/input/devices.h"

namespace engine {

namespace {

class Inputs : public testing::Test {
protected:
    void SetUp() override {
        World::Clear();
        ResetInput();
    }
    void TearDown() override { ResetInput(); }

    // How a key went through some frames: d down, h held, u up.
    static std::string Watch(int frames, std::string_view key) {
        std::string seen;
        for (int i = 0; i < frames; ++i) {
            World::Frame(.1);
            if (Input::KeyDown(key)) seen += 'd';
            if (Input::Key(key)) seen += 'h';
            if (Input::KeyUp(key)) seen += 'u';
            seen += ' ';
        }
        return seen;
    }
    static std::string Script(const std::string& text) {
        const auto file = std::filesystem::temp_directory_path() / ("keys-" + std::to_string(getpid()));
        // The temporary stream closes at the end of this line, so the file is complete before it
        // is read. Every call in one process writes over the same file.
        std::ofstream(file) << text;
        return file;
    }
};

TEST_F(Inputs, AQuickTapIsSeenDownOnceAndUpOnce) {
    Input::PressKey("W", true);
    Input::PressKey("w", false);
    Input::PressKey("w", true);
    Input::PressKey("w", false);
    // All four events come before the first frame, yet each gets a frame of its own, so no tap is
    // lost: down, up, down, up, and a fifth frame with nothing. W and w are the same key.
    EXPECT_EQ(Watch(5, "w"), "dh u dh u  ");
    Input::PutFinger(3, {10, 20}, true);
    Input::PutFinger(3, {10, 20}, false);
    World::Frame(.1);
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::began);
    EXPECT_TRUE(Input::PointerDown() && Input::PointerHeld() && !Input::PointerUp());
    World::Frame(.1);
    ASSERT_EQ(Input::Touches().size(), 1u);
    // The lifted finger stays in the list for one frame as ended, and only then disappears.
    EXPECT_EQ(Input::Touches()[0].phase, Touch::ended);
    EXPECT_TRUE(!Input::PointerDown() && !Input::PointerHeld() && Input::PointerUp());
    World::Frame(.1);
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(Inputs, NamedButtonsServeKeyboardAndPad) {
    Input::PressKey("j", true);
    Input::PressKey("escape", true);
    Input::PressKey("up", true);
    World::Frame(.1);
    EXPECT_TRUE(Input::ButtonDown("BtnA") && Input::ButtonDown("Menu") && Input::ButtonDown("Cancel"));
    EXPECT_FALSE(Input::Button("BtnB") || Input::Button("NoSuchButton"));
    EXPECT_EQ(Input::Axis("Vertical"), 1);

    Input::PressPad("BtnA", true);  // pressed already
    Input::PressKey("down", true);
    Input::TiltPad("Horizontal", -.5f);
    Input::TiltPad("3rdAxis", .7f);
    World::Frame(.1);
    // J already holds the button, so pressing it on the pad too is no new press.
    EXPECT_TRUE(Input::Button("BtnA") && !Input::ButtonDown("BtnA"));
    // Up is still held, and the two directions cancel out.
    EXPECT_EQ(Input::Axis("Vertical"), 0);
    EXPECT_EQ(Input::Axis("Horizontal"), -.5f);
    EXPECT_EQ(Input::Axis("3rdAxis"), .7f);

    // Takes the place of the J binding. With the pad released as well nothing holds the button any
    // longer, though J is still down.
    Input::Bind("BtnA", "f");
    Input::PressPad("BtnA", false);
    World::Frame(.1);
    EXPECT_TRUE(Input::ButtonUp("BtnA")) << "J no longer counts";
}

TEST_F(Inputs, LettersMoveNobodyWhileSomebodyTypes) {
    Input::StartTyping();
    Input::PressKey("d", true);
    Input::PressKey("space", true);
    Input::PressKey("backspace", true);
    Input::Type("d ");
    World::Frame(.1);
    EXPECT_EQ(Input::Typed(), "d ");
    EXPECT_EQ(Input::Axis("Horizontal"), 0);
    EXPECT_FALSE(Input::Button("Submit") || Input::Key("d"));
    // Keys that edit the text still come through, while letters and space are kept from the game.
    EXPECT_TRUE(Input::KeyDown("backspace"));
    Input::StopTyping();
    World::Frame(.1);
    EXPECT_EQ(Input::Typed(), "");
    // D was never let go, so it steers again as soon as typing ends.
    EXPECT_EQ(Input::Axis("Horizontal"), 1);
}

TEST_F(Inputs, AScriptPlaysLikeAPerson) {
    // Lines begin with a time in seconds and needn't be in order. A touch without a number belongs
    // to finger 0.
    std::string wrong;
    const std::string file = Script(R"(# walks, and drags a finger
0.25 key left ctrl down
0.45 key left ctrl up
0.1 touch 100 50 down
0.2 touch 130 60 move 0
0.3 touch 5 5 down 1
0.4 touch 130 60 up

0.5 type good evening
)");
    ASSERT_TRUE(Input::PlayScript(file, wrong)) << wrong;
    std::string fingers, keys;
    for (int i = 0; i < 6; ++i) {
        // Slightly more than a tenth, so each frame ends just past the script's times whatever the
        // rounding. The key goes down at .25 and shows in the third frame, ending at .3003; it
        // comes up at .45 and is gone in the fifth, ending at .5005.
        World::Frame(.1001);
        // The phase picks its letter by its number, so the letters must keep the order of the
        // phases.
        for (const Touch& touch : Input::Touches()) fingers += std::to_string(touch.finger) + "bmsec"[touch.phase];
        fingers += ' ';
        keys += Input::Key("left ctrl") ? 'h' : '-';
        if (i == 1) { EXPECT_EQ(Input::Touches()[0].delta, Vec2(30, 10)); }
        if (i == 4) { EXPECT_EQ(Input::Typed(), "good evening"); }
    }
    // Finger 1 is never lifted, so it goes on resting to the end.
    EXPECT_EQ(fingers, "0b 0m 0s1b 0e1s 1s 1s ");
    EXPECT_EQ(keys, "--hh--");

    EXPECT_FALSE(Input::PlayScript(Script("1 key w\n2 kick w\n"), wrong));
    // The message gives the number and the text of the line that couldn't be read, here the
    // second.
    EXPECT_NE(wrong.find(":2: \"2 kick w\""), std::string::npos) << wrong;
    EXPECT_FALSE(Input::PlayScript("/no/such/file", wrong));
    std::filesystem::remove(file);
}

}  // namespace

}  // namespace engine
