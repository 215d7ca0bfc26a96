// What the editor's windows do alike with their controls.
#pragma once

#include "game/sandbox/room_info.h"
#include "game/workshop/pieces.h"

template <class Control> Ref<Control> ControlAt(const Ref<Object>& window, const std::string& path) {
    return window->Find(path)->Get<Control>();
}

int NumberIn(const Ref<InputField>& field, Limits limits = {});  // a text that is no whole number counts as 0
void ShowNumber(const Ref<InputField>& field, int number);

// The two buttons beside a number's field, for whoever has nothing to type with.
class NumberStepper : public Behaviour {
public:
    int step = 1;

    void Step(int sign);
};
