// Random fingers, keys and pad buttons, several at once. They come from a stream of their own, so a seed repeats them.
#pragma once

#include <deque>
#include <random>
#include <set>

#include "game/game.h"

class Monkey {
public:
    explicit Monkey(std::uint32_t seed) : dice(seed) {}

    void Frame();     // lets go of what has been held long enough, and moves fingers on
    void Fidget();    // now and then does something: anything
    void TapAbout();  // now and then taps a control: all that somebody without keys can do
    void LetGo();
    // Now and then taps the control that it knows least, after filling in whatever form is there; or mostly the one of this name.
    void Explore(std::string_view favourite);

    int Below(int count) { return int(dice() % std::uint32_t(count)); }
    bool OneIn(int count) { return Below(count) == 0; }
    template <class List> auto Any(const List& list) { return std::data(list)[Below(int(std::size(list)))]; }
    Ref<Object> LeastKnown(const std::vector<Ref<Object>>& things);  // it knows that one better from now on

    std::set<std::string> windows;  // in which it has touched a control
    void Note(const std::string& deed);
    std::string Trail() const;  // its last deeds, a line each

private:
    struct Held {
        std::string what;
        int frames;                    // until it is let go
        std::function<void(bool)> on;  // in every frame; false in the last one
    };
    void Hold(const std::string& what, int frames, std::function<void(bool)> on);
    int Lasting() { return OneIn(5) ? 10 + Below(110) : 1 + Below(5); }
    Vec2 Anywhere();

    void Touch(Vec2 at, Vec2 drift, int frames, const std::string& what);
    void Tap(const Ref<Object>& control, int frames);
    void TapControl();
    void Swipe();
    void PressKey();
    void PressPad();
    void TiltPad();
    void Type();
    void LookAway();

    std::mt19937 dice;
    std::vector<Held> held;
    int rest = 0;  // frames until the next deed
    std::deque<std::string> trail;
    std::map<std::string, int> known;  // how often it has chosen each kind of thing
};
