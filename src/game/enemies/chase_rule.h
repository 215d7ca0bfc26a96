// How a kind of enemy goes after its target: all in which their RunReflection differs.
#pragma once

struct ChaseRule {
    enum Path {
        circles,    // sideways four times in ten; else towards its target, or back from one that is too near
        closes_in,  // sideways twice in ten, else towards its target
        straight,   // always towards its target, without a draw
    };
    enum Wait {
        at_once,
        half_cycle,
        whole_cycle,
        drawn,        // between a half and a whole cycle
        drawn_first,  // the same, but drawn before its way is
    };

    Path path = circles;
    bool presses_on = false;       // while it has a default target, it keeps less distance and doesn't step aside
    int attack_tenths = 7;         // how often it attacks when it can; 0: that isn't decided here, and nothing is drawn
    bool attacks_blindly = false;  // also without a target
    bool winds_up = false;         // the decision to attack sets the trigger "atk"
    Wait before_attack = half_cycle;
    Wait without_attack = whole_cycle;
    Wait without_target = drawn;
};
