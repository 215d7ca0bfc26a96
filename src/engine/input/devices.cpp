/*
 * Translates SDL's events into changes in the input queue, so that the game sees a pointer in
 * screen pixels, numbered fingers and one gamepad merged from several. Hear passes an event to a
 * helper, which works out names, numbers or coordinates and queues the result. The pads, finger
 * numbers, mouse button and half-composed text are remembered here between events. A pad's event
 * first updates its own Pad, then Tilt works out sticks and triggers from the whole list. Open has
 * to come before pads can be heard, and Close gives the devices back before their subsystem ends.
 */
#include "engine/input/devices.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <utility>
#include <vector>

#include "engine/app/window.h"
#include "engine/input/controls.h"
#include "engine/input/input.h"

namespace engine {

namespace {

constexpr float dead_zone = .2f;  // worn sticks don't come to rest in the middle
constexpr float pulled = .1f;     // of a trigger's way
constexpr int mouse_finger = 0;

// SDL reports one axis or button at a time, so the last state of each is kept for Leaning and Tilt
// to put together.
struct Pad {
    SDL_GameController* device;
    float left_trigger = 0, right_trigger = 0;
    Vec2 stick{};
    std::array<bool, SDL_CONTROLLER_BUTTON_MAX> held{};
};
std::vector<Pad> pads;
std::vector<SDL_FingerID> fingers;  // by our number, from 1; 0 is free
std::string composed;
bool mouse_held = false;

Pad* FindPad(SDL_JoystickID id) {
    for (Pad& pad : pads)
        if (SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(pad.device)) == id) return &pad;
    return nullptr;
}

// Gives SDL's id a small number that stays the same until the finger lifts. Ids are stored plus
// one, as 0 marks a free place: with places {8, 0}, id 7 keeps number 1 and a new id 4 gets number
// 2. If no place is free, the list grows. A lifting finger frees its place but still gets its
// number for the last change.
int FingerNumber(SDL_FingerID id, bool ends) {
    auto at = std::find(fingers.begin(), fingers.end(), id + 1);
    if (at == fingers.end()) at = std::find(fingers.begin(), fingers.end(), 0);
    if (at == fingers.end()) at = fingers.insert(at, 0);
    *at = ends ? 0 : id + 1;
    return int(at - fingers.begin()) + 1;
}

// A key goes by its place, named as on an English keyboard, whatever letter the player's layout puts there.
std::string KeyName(SDL_Scancode place) {
    std::string name = SDL_GetScancodeName(place);
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    return name;
}

// Repeats of a held key are passed on too, as held backspace depends on them. Pasting goes by the
// letter in the player's layout, unlike the key's name, and happens only while text input is on.
void HearKey(const SDL_Keysym& key) {
    Input::PressKey(KeyName(key.scancode), true);
    if (key.sym != SDLK_v || !(key.mod & KMOD_CTRL) || !SDL_IsTextInputActive()) return;
    char* const copied = SDL_GetClipboardText();
    Input::Type(copied);
    // SDL leaves this text to the caller to free. Type has put its own copy in the queue by now.
    SDL_free(copied);
}

// SDL counts the mouse in window units from the upper left, the game in pixels from the lower
// left. In a window of 640x360 drawn 1280 pixels wide the scale is 2, so (100, 60) becomes (200,
// 600).
void HearMouse(int x, int y, Uint32 window, bool down) {
    int width = 1, height = 1;
    SDL_GetWindowSize(SDL_GetWindowFromID(window), &width, &height);
    const float scale = float(Window::Width()) / float(std::max(1, width));
    Input::PutFinger(mouse_finger, Vec2{float(x), float(height - y)} * scale, down);
}

// SDL gives fingers as fractions of the window from the upper left: (.25, .25) on 1280x720 becomes
// (320, 540).
void HearFinger(const SDL_TouchFingerEvent& event, bool down) {
    Input::PutFinger(FingerNumber(event.fingerId, !down), {event.x * float(Window::Width()), (1 - event.y) * float(Window::Height())},
                     down);
}

void HearButton(Pad& pad, int button, bool down) {
    if (button < 0 || button >= SDL_CONTROLLER_BUTTON_MAX || pad.held[button] == down) return;
    pad.held[button] = down;
    // The game has one of each button: it is down while any pad holds it.
    const bool elsewhere = std::any_of(pads.begin(), pads.end(), [&](const Pad& other) { return &other != &pad && other.held[button]; });
    const auto press = [&](const char* name) {
        if (!elsewhere) Input::PressPad(name, down);
    };
    // The D-pad has no case here. Its buttons are just kept in held, where Leaning reads them, so
    // Tilt has to follow a button as well as an axis.
    switch (button) {
        case SDL_CONTROLLER_BUTTON_A: press("BtnA"), press("Submit"); break;
        case SDL_CONTROLLER_BUTTON_B: press("BtnB"); break;
        case SDL_CONTROLLER_BUTTON_X: press("BtnX"); break;
        case SDL_CONTROLLER_BUTTON_Y: press("BtnY"); break;
        case SDL_CONTROLLER_BUTTON_LEFTSHOULDER: press("BtnL"); break;
        case SDL_CONTROLLER_BUTTON_RIGHTSHOULDER: press("BtnR"); break;
        case SDL_CONTROLLER_BUTTON_START: press("Menu"); break;
        case SDL_CONTROLLER_BUTTON_BACK: press("Cancel"); break;
    }
}

void HearAxis(Pad& pad, int axis, int raw) {
    // The lowest raw value, -32768, comes out slightly below -1; the queue clamps tilts when it
    // applies them.
    const float value = float(raw) / 32767;
    switch (axis) {
        case SDL_CONTROLLER_AXIS_LEFTX: pad.stick.x = value; break;
        // SDL's stick counts downwards, the game's axis upwards.
        case SDL_CONTROLLER_AXIS_LEFTY: pad.stick.y = -value; break;
        case SDL_CONTROLLER_AXIS_TRIGGERLEFT: pad.left_trigger = value; break;
        case SDL_CONTROLLER_AXIS_TRIGGERRIGHT: pad.right_trigger = value; break;
    }
}

Vec2 Leaning(const Pad& pad) {
    const float length = pad.stick.Length();
    // The rest of the way is stretched to begin at 0, so the stick doesn't jump at the zone's
    // edge: a length of .6 becomes (.6 - .2) / .8 = .5. The length is above zero wherever it
    // divides.
    const Vec2 stick = length > dead_zone ? pad.stick * ((length - dead_zone) / (1 - dead_zone) / length) : Vec2();
    const Vec2 cross{float(pad.held[SDL_CONTROLLER_BUTTON_DPAD_RIGHT] - pad.held[SDL_CONTROLLER_BUTTON_DPAD_LEFT]),
                     float(pad.held[SDL_CONTROLLER_BUTTON_DPAD_UP] - pad.held[SDL_CONTROLLER_BUTTON_DPAD_DOWN])};
    // The D-pad overrides the stick separately on each axis.
    return {cross.x != 0 ? cross.x : stick.x, cross.y != 0 ? cross.y : stick.y};
}

// Of several pads, the one that is pushed farthest counts. The right trigger is a button, so that both can be held at once.
void Tilt() {
    Vec2 stick;
    float left = 0, right = 0;
    for (const Pad& pad : pads) {
        if (const Vec2 own = Leaning(pad); own.LengthSquared() > stick.LengthSquared()) stick = own;
        left = std::max(left, pad.left_trigger);
        right = std::max(right, pad.right_trigger);
    }
    // Queued after every pad event, changed or not. Repeating a tilt or a button's state does no
    // harm, since Turn accepts a state that already holds.
    Input::TiltPad("Horizontal", stick.x);
    Input::TiltPad("Vertical", stick.y);
    Input::TiltPad("3rdAxis", -left);
    Input::PressPad("BtnR2", right > pulled);
}

void AddPad(int index) {
    if (SDL_GameController* device = SDL_GameControllerOpen(index)) {
        if (!FindPad(SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(device)))) pads.push_back({device});
    }
}

void RemovePad(SDL_JoystickID id) {
    Pad* pad = FindPad(id);
    if (!pad) return;
    // Nobody can let go of its buttons any more.
    for (int button = 0; button < SDL_CONTROLLER_BUTTON_MAX; ++button) HearButton(*pad, button, false);
    SDL_GameControllerClose(pad->device);
    pads.erase(pads.begin() + (pad - pads.data()));
    // Tilts last until the next change, so the lost pad's lean would go on without this. It must
    // follow the erasing, or that pad would still count.
    Tilt();
}

}  // namespace

void Devices::Open() {
    // Without these two hints SDL also reports touches as a mouse and the mouse as a touch, and
    // one press would arrive as two fingers.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);
    // SDL can have text input on from the start; HearKey takes it as the sign that somebody is
    // typing.
    SDL_StopTextInput();
}

void Devices::Close() {
    for (Pad& pad : pads) SDL_GameControllerClose(pad.device);
    pads.clear();
    fingers.clear();
    mouse_held = false;
    if (SDL_WasInit(SDL_INIT_GAMECONTROLLER)) SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void Devices::Hear(const SDL_Event& event) {
    switch (event.type) {
        case SDL_KEYDOWN: HearKey(event.key.keysym); break;
        case SDL_KEYUP: Input::PressKey(KeyName(event.key.keysym.scancode), false); break;
        case SDL_TEXTEDITING: composed = event.edit.text; break;
        case SDL_TEXTINPUT:
            composed.clear();
            Input::Type(event.text.text);
            break;
        // Without the button this is a touch that isn't down, which moves the pointer and begins
        // nothing.
        case SDL_MOUSEMOTION: HearMouse(event.motion.x, event.motion.y, event.motion.windowID, mouse_held); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            mouse_held = event.type == SDL_MOUSEBUTTONDOWN;
            HearMouse(event.button.x, event.button.y, event.button.windowID, mouse_held);
            break;
        case SDL_MOUSEWHEEL: QueueInput({.kind = InputChange::wheel, .value = event.wheel.preciseY}); break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION: HearFinger(event.tfinger, true); break;
        case SDL_FINGERUP: HearFinger(event.tfinger, false); break;
        // SDL sends a device index when a pad is added, but an instance id in the other pad
        // events.
        case SDL_CONTROLLERDEVICEADDED: AddPad(event.cdevice.which); break;
        case SDL_CONTROLLERDEVICEREMOVED: RemovePad(event.cdevice.which); break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (Pad* pad = FindPad(event.cbutton.which)) {
                HearButton(*pad, event.cbutton.button, event.type == SDL_CONTROLLERBUTTONDOWN);
                Tilt();
            }
            break;
        case SDL_CONTROLLERAXISMOTION:
            if (Pad* pad = FindPad(event.caxis.which)) {
                HearAxis(*pad, event.caxis.axis, event.caxis.value);
                Tilt();
            }
            break;
    }
}

// Cancels the mouse's touch instead of ending it, so that a reader of its phase can tell this from
// a release. A second call queues nothing.
void Devices::LetGo() {
    if (std::exchange(mouse_held, false))
        QueueInput({.kind = InputChange::touch, .finger = mouse_finger, .position = Input::Pointer(), .cancelled = true});
}

bool Input::PadConnected() { return !pads.empty(); }

const std::string& Composed() { return composed; }

// The reverse of HearMouse. In a 640x360 window drawn 1280 wide, a rect whose upper edge is at 140
// gets its top at 360 - 70 = 290, as SDL wants the upper left corner.
void ShowTypingAt(const Rect& screen) {
    SDL_Window* const window = SDL_GetKeyboardFocus();
    if (!window) return;
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const float scale = float(width) / float(std::max(1, Window::Width()));
    const SDL_Rect place{int(screen.x * scale), height - int(screen.Max().y * scale), int(screen.w * scale), int(screen.h * scale)};
    SDL_SetTextInputRect(&place);
}

void Input::StartTyping() {
    composed.clear();
    SetTyping(true);
    // The typing mode is set even without a window; only SDL's part needs its video.
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
}
void Input::StopTyping() {
    composed.clear();
    SetTyping(false);
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}

}  // namespace engine
