// The fingers of the scripted player: one on the stick, one for each button, one that taps.
#pragma once

#include "game/game.h"

class RGJoyStick;

class Hands {
public:
    enum Button { attack, skill, weapon };

    void Stick(Vec2 direction);             // as far as it goes; zero lets go
    void Hold(Button button, bool down);    // one of the round buttons
    void Press(Button button);              // briefly; nothing while the last press is still on its way
    bool Tap(const Ref<Selectable>& what);  // false while the last tap is still on its way, or if something lies over it
    void LetGo();
    void Frame();
    static Vec2 Middle(const Component& button);  // on the screen

private:
    enum Finger { on_stick = 1, on_buttons = 2, tapping = 9 };
    static Ref<Selectable> Find(Button button);
    bool stick = false, held[3]{};
    int ignored_for = 0;  // frames in which the stick hasn't taken the finger
    Vec2 tapped_at;
    Button pressed = weapon;
    Ref<RGJoyStick> knob;
    int press = 0, tap = 0;  // frames until the next one may follow
};
