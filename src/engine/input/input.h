// Fingers, keys and pads. The mouse is one finger; names such as "BtnA" and "Horizontal" serve keyboard and gamepad.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/math.h"

namespace engine {

struct Touch {
    enum Phase { began, moved, stationary, ended, cancelled };
    int finger = 0;
    Vec2 position;  // screen pixels from the lower left corner
    Vec2 delta;
    Phase phase = began;
};

struct Input {
    static const std::vector<Touch>& Touches();  // of this frame; an ended one is seen once
    static Vec2 Pointer();                       // the mouse, or the last finger
    static bool PointerDown();                   // edges of this frame
    static bool PointerUp();
    static bool PointerHeld();

    // Buttons: BtnA BtnB BtnX BtnY BtnL BtnR BtnL2 BtnR2 Menu Submit Cancel; axes: Horizontal Vertical 3rdAxis.
    static bool ButtonDown(std::string_view name);
    static bool ButtonUp(std::string_view name);
    static bool Button(std::string_view name);
    static float Axis(std::string_view name);

    static bool KeyDown(std::string_view key);  // "w", "space", "escape", "f1"
    static bool KeyUp(std::string_view key);
    static bool Key(std::string_view key);
    static bool AnyKeyDown();
    static const std::string& Typed();  // text of this frame, for input fields
    static void StartTyping();
    static void StopTyping();

    static void Bind(std::string_view button, std::string_view key);  // instead of its default key
    static bool PadConnected();

    // What a script does is taken for a person's.
    static void PressKey(std::string_view key, bool down);
    static void PressPad(std::string_view button, bool down);
    static void TiltPad(std::string_view axis, float value);
    static void PutFinger(int finger, Vec2 position, bool down);
    static void Type(std::string_view text);
    static bool PlayScript(const std::string& file, std::string& wrong);  // lines "1.5 key w down", "2 touch 640 360"
};

}  // namespace engine
