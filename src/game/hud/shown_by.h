// A piece that comes and goes with a parameter of the nearest animator that has it, its own or one above: "show", "show_item_info",
// "btn_atk" ...
#pragma once

#include "game/game.h"

class ShownBy : public Behaviour {
public:
    std::string parameter;  // "!btn_atk": while it is off; "show_lr=1": while it has that value
    Vec2 slide;             // where it comes from, in canvas pixels
    float time = .2f;       // seconds, also while the game is paused
    float comes = 0;        // seconds instead of those for what opens by itself, in mid-fight: it can be pressed after half of them

    static bool Answers(const Ref<Object>& piece);  // keys that it hears itself wait, as fingers do

    void WhenCreated() override;
    void AfterFrames() override;

private:
    bool Inverse() const;
    bool Wanted() const;
    std::string_view Parameter() const;
    void Show(float share);
    Ref<Animator> canvas;
    Ref<CanvasGroup> group;
    Ref<Place> place;
    float shown = -1;
};
