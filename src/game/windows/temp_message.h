#pragma once

#include "game/game.h"

// A line that says what just happened: "temp_message" below a canvas.
class UITempMessage : public Behaviour {
public:
    bool passes = false;  // by itself

    void SetMessage(const std::string& msg, float dutation, bool neddLocalize);  // seconds; 0: until somebody ends it
    void EndMessage();
    void LieBelow(const Ref<Object>& window);

private:
    Routine EndLater(float seconds);
};
