// What the application hands on from the window system.
#pragma once

union SDL_Event;

namespace engine {

struct Devices {
    static void Open();  // gamepads
    static void Close();
    static void Hear(const SDL_Event& event);
    static void LetGo();  // of the mouse's button: a hidden window isn't told when that comes up
};

// Begins again without held keys, fingers, scripts and bindings.
void ResetInput();

}  // namespace engine
