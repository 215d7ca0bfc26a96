// A piece that comes and goes with a parameter of the nearest animator that has it, its own or one above: "show", "show_item_info",
// "btn_atk" ... It decides when a piece can be pressed: no finger, key or pad reaches what is still coming, or already going.
#pragma once

#include "game/game.h"

class ShownBy : public Behaviour {
public:
    std::string parameter;  // "!btn_atk": while it is off; "show_lr=1": while it has that value; none: from its beginning on
    Vec2 slide;             // where it comes from, in canvas pixels
    float time = .2f;       // seconds, also while the game is paused
    float comes = 0;        // seconds until what opens by itself can be pressed: somebody may still strike and steer

    static void Unasked(const Ref<Object>& piece);  // this time it does, though it mostly opens at a press
    static bool Answers(const Ref<Object>& piece);  // whoever reads keys of his own asks first

    void WhenCreated() override;
    void AfterFrames() override;

private:
    bool Inverse() const;
    bool Wanted() const;
    std::string_view Parameter() const;
    float SecondsToCome() const { return unasked ? 1 : comes; }
    void Show(float share);
    Ref<Animator> canvas;
    Ref<CanvasGroup> group;
    Ref<Place> place;
    float shown = -1;
    bool unasked = false;  // until it goes
};
