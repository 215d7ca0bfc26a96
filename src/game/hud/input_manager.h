// Keys that mean the same in every window, and where the controls lie.
#pragma once

#include "game/foundation/util/singleton.h"

class InputManager : public Singleton<InputManager> {
public:
    enum VibrationType { born, hurt, dead, shot, loading };

    static bool IsPassMenuKey() { return Input::ButtonDown("Menu"); }
    static bool IsPassSubmitKey() { return Input::ButtonDown("Submit"); }
    static bool IsPassCancelKey() { return Input::ButtonDown("Cancel"); }
    void CallVibration(VibrationType, bool) {}
    bool UpdatePadState() { return true; }
};

// Puts the stick and the buttons where the player wants them.
class KeyboardSetup : public Behaviour {
public:
    void WhenStarted() override;
};

// A handle that goes with the finger and never leaves the screen.
class DragButton : public Selectable {
public:
    Ref<Place> rectTransform;
    Vec2 offset;  // half its size, in screen pixels
    Ref<Canvas> parentCanvas;

    void WhenStarted() override;
    void Drag(Vec2 to) override;
    bool Drags() const override { return true; }
    void DragTo(Vec2 pointer);  // screen pixels
};
