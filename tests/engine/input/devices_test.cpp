/*
 * Feeds hand-made SDL events to the device layer and checks what the input layer reports for keys,
 * composed text, the mouse and game pads. Hear passes on one event and then runs a frame, because
 * input shows its new state only after a frame; two events are therefore never seen in the same
 * one. Pads are virtual SDL joysticks, so no hardware is needed, and each test unplugs those it
 * plugged in.
 */
#include "engine/input/devices.h"

#include <SDL.h>

#include <cstring>

#include "engine/input/controls.h"

namespace engine {

namespace {

class RealDevices : public testing::Test {
protected:
    void SetUp() override {
        World::Clear();
        ResetInput();
        Devices::Open();
    }
    void TearDown() override {
        Devices::Close();
        ResetInput();
    }
    static void Hear(const SDL_Event& event) {
        Devices::Hear(event);
        World::Frame(.5);
    }
    // SDL announces a new pad by its device index, but every later event names it by its instance
    // id, so that id is what the other helpers take.
    static SDL_JoystickID Plug() {
        const int index =
            SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
        Hear({.cdevice = {SDL_CONTROLLERDEVICEADDED, 0, index}});
        return SDL_JoystickGetDeviceInstanceID(index);
    }
    static void Push(SDL_JoystickID pad, Sint16 x) {
        Hear({.caxis = {SDL_CONTROLLERAXISMOTION, 0, pad, SDL_CONTROLLER_AXIS_LEFTX, 0, 0, 0, x, 0}});
    }
    static void Pull(SDL_JoystickID pad, SDL_GameControllerAxis trigger, Sint16 far) {
        Hear({.caxis = {SDL_CONTROLLERAXISMOTION, 0, pad, Uint8(trigger), 0, 0, 0, far, 0}});
    }
    static void PressX(SDL_JoystickID pad) {
        Hear({.cbutton = {SDL_CONTROLLERBUTTONDOWN, 0, pad, SDL_CONTROLLER_BUTTON_X, SDL_PRESSED, 0, 0}});
    }
    static void Unplug(SDL_JoystickID pad) { Hear({.cdevice = {SDL_CONTROLLERDEVICEREMOVED, 0, pad}}); }
};

TEST_F(RealDevices, AKeyGoesByItsPlaceWhateverItsLetter) {
    SDL_Event press{};
    press.type = SDL_KEYDOWN;
    // As on a French keyboard, where the key in the place of W types a z.
    press.key.keysym = {SDL_SCANCODE_W, SDLK_z, 0, 0};
    Hear(press);
    EXPECT_TRUE(Input::Key("w"));
    EXPECT_FALSE(Input::Key("z"));
}

TEST_F(RealDevices, WhatIsBeingComposedShowsUntilItIsTyped) {
    Input::StartTyping();
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    std::strcpy(event.edit.text, "deng");
    Hear(event);
    EXPECT_EQ(Composed(), "deng");
    EXPECT_EQ(Input::Typed(), "");
    // Clears the whole union, so nothing of the editing event is left in the next one.
    event = {};
    event.type = SDL_TEXTINPUT;
    std::strcpy(event.text.text, "灯");
    Hear(event);
    EXPECT_EQ(Composed(), "");
    EXPECT_EQ(Input::Typed(), "灯");
    Input::StopTyping();
}

TEST_F(RealDevices, AButtonOfTheMouseIsLetGoWithItsWindow) {
    Hear({.button = {SDL_MOUSEBUTTONDOWN, 0, 0, 0, SDL_BUTTON_LEFT, SDL_PRESSED, 1, 0, 1, 1}});
    EXPECT_TRUE(Input::PointerHeld());
    Devices::LetGo();
    // LetGo doesn't pass through Hear, so the frame that makes it visible has to be run here.
    World::Frame(.1);
    EXPECT_FALSE(Input::PointerHeld());
    // Nobody has told SDL that it came up.
    Hear({.motion = {SDL_MOUSEMOTION, 0, 0, 0, SDL_BUTTON_LMASK, 2, 2, 1, 1}});
    // The motion still reports the left button in its state. That alone mustn't count as a new
    // press.
    EXPECT_FALSE(Input::PointerHeld());
}

TEST_F(RealDevices, AThumbMayRollOverTheCross) {
    const SDL_JoystickID pad = Plug();
    Hear({.cbutton = {SDL_CONTROLLERBUTTONDOWN, 0, pad, SDL_CONTROLLER_BUTTON_DPAD_LEFT, SDL_PRESSED, 0, 0}});
    Hear({.cbutton = {SDL_CONTROLLERBUTTONDOWN, 0, pad, SDL_CONTROLLER_BUTTON_DPAD_RIGHT, SDL_PRESSED, 0, 0}});
    Hear({.cbutton = {SDL_CONTROLLERBUTTONUP, 0, pad, SDL_CONTROLLER_BUTTON_DPAD_LEFT, SDL_RELEASED, 0, 0}});
    // Left and right are held together for a moment. Letting go of left must leave right in force,
    // giving 1 and not 0.
    EXPECT_EQ(Input::Axis("Horizontal"), 1);
    Unplug(pad);
}

TEST_F(RealDevices, OneTriggerLeavesTheOtherAlone) {
    const SDL_JoystickID pad = Plug();
    Pull(pad, SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 32767);
    // True only in the frame of the press. By the next Pull a frame has passed, so from there on
    // the test asks Button instead.
    EXPECT_TRUE(Input::ButtonDown("BtnR2"));
    Pull(pad, SDL_CONTROLLER_AXIS_TRIGGERLEFT, 32767);
    EXPECT_TRUE(Input::Button("BtnR2"));
    EXPECT_EQ(Input::Axis("3rdAxis"), -1);
    Pull(pad, SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 0);
    EXPECT_FALSE(Input::Button("BtnR2"));
    // The left trigger alone holds this axis at -1; the right one coming back to rest may not
    // reset it. Only unplugging the pad does.
    EXPECT_EQ(Input::Axis("3rdAxis"), -1);
    Unplug(pad);
    EXPECT_EQ(Input::Axis("3rdAxis"), 0);
}

TEST_F(RealDevices, ASecondPadNeitherStopsNorReleasesTheFirst) {
    const SDL_JoystickID first = Plug(), second = Plug();
    Push(first, 32767);
    PressX(first);
    // A stick slightly off centre: 300 of 32767 is about .009, and it mustn't replace the full
    // tilt of the first pad.
    Push(second, 300);
    EXPECT_NEAR(Input::Axis("Horizontal"), 1, .01);
    PressX(second);
    // The second pad goes with its X still down and no release sent. Its press has to end without
    // ending that of the first pad.
    Unplug(second);
    EXPECT_NEAR(Input::Axis("Horizontal"), 1, .01);
    EXPECT_TRUE(Input::Button("BtnX"));
    Unplug(first);
    EXPECT_EQ(Input::Axis("Horizontal"), 0);
    EXPECT_FALSE(Input::Button("BtnX"));
}

}  // namespace

}  // namespace engine
