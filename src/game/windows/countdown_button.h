#pragma once

#include "game/game.h"

// Stands on a button that agrees to something, and counts the seconds of reading down in its label: "AGREE (3)". The button's handler
// asks Ready.
class CountdownButton : public Behaviour {
public:
    std::string term = "ui/agree";              // of the label; words that are no term stand as they are
    std::string form = "ui/label_and_seconds";  // the term that puts the two together
    Event<void(int left)> on_second;

    void Begin(int seconds);  // real ones; the button must be active
    bool Ready() const { return left < 1; }

private:
    Routine Counting();
    void ShowLabel();
    int left = 0;
};
