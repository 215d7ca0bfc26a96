// The hands of the scripted player: fingers on the screen, or a keyboard or a pad and nothing else (--hands keys).
#pragma once

#include "game/game.h"

class RGJoyStick;

class Hands {
public:
    enum Button { attack, skill, weapon };
    enum Kind { fingers, keys, pad };
    static inline Kind kind = fingers;
    // Takes --hands NAME out of the words. False, after a line on the error stream, for an unknown name.
    static bool Take(std::vector<char*>& words);

    void Stick(Vec2 direction);             // as far as it goes; zero lets go
    void Hold(Button button, bool down);    // one of the round buttons
    void Press(Button button);              // briefly; nothing while the last press is still on its way
    bool Tap(const Ref<Selectable>& what);  // false while the last tap is still on its way, or if something lies over it
    void Turn(int way) { Strike(way < 0 ? "left" : "right"); }  // a single step of the stick; not for fingers
    void Special() { Strike("i"); }                             // what the weapon does besides; not for fingers
    void Back() { Strike("escape"); }                           // out of a window; not for fingers
    void LetGo();
    void Frame();
    static Vec2 Middle(const Component& button);  // on the screen

private:
    enum Finger { on_stick = 1, on_buttons = 2, tapping = 9 };
    static Ref<Selectable> Find(Button button);
    void Lean(Vec2 direction);
    void Strike(const std::string& key);
    bool Reach(const Ref<Selectable>& what);

    bool stick = false, held[3]{};
    int ignored_for = 0;  // frames in which the stick hasn't taken the finger
    Vec2 tapped_at;
    std::string struck;  // the key that goes up next
    Button pressed = weapon;
    Ref<RGJoyStick> knob;
    int press = 0, tap = 0;  // frames until the next one may follow
};
