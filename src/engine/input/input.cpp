/*
 * Keeps the input of the current frame and answers the game's questions about it. Devices and
 * scripts append changes to one queue; the first question in a new frame, or GatherInput, makes
 * Gather clear the last frame's edges and apply the changes in order. A change that would hide an
 * edge from the game is refused, and it waits with all behind it for the next frame. Named buttons
 * are then worked out from keys and pad. Everything lives in the single `state`, which is read
 * through Now so that it is up to date.
 */
#include "engine/input/input.h"

#include <algorithm>
#include <cctype>
#include <deque>
#include <map>
#include <optional>

#include "engine/core/frame_parts.h"
#include "engine/core/time.h"
#include "engine/input/controls.h"
#include "engine/input/script.h"

namespace engine {

namespace {

// `held` lasts, while `down` and `up` mark a change in this frame and are cleared at the start of
// the next.
struct Control {
    bool held = false, down = false, up = false;
};
using Controls = std::map<std::string, Control, std::less<>>;

// What a button or one side of an axis listens to.
struct Button {
    const char* name;
    std::vector<std::string> keys;
};
// Has to stand above `state`, which copies it while being constructed: objects in one file are
// constructed from top to bottom.
const std::vector<Button> default_buttons = {
    {"BtnA", {"j"}},
    {"BtnB", {"l"}},
    {"BtnX", {"k"}},
    {"BtnY", {"i"}},
    {"BtnL", {"q"}},
    {"BtnR", {"e"}},
    {"BtnL2", {}},
    {"BtnR2", {}},
    {"Menu", {"escape"}},
    {"Submit", {"return", "space", "keypad enter"}},
    {"Cancel", {"escape"}},
    {"Left", {"a", "left"}},
    {"Right", {"d", "right"}},
    {"Down", {"s", "down"}},
    {"Up", {"w", "up"}},
};

struct Finger {
    Touch touch;
    bool changed = false;  // began or ended in this frame
};

struct State {
    std::deque<InputChange> waiting;
    std::vector<Button> buttons = default_buttons;
    Controls keys, pad, named;
    // Not cleared between frames: an axis keeps its lean until another change comes for it.
    std::map<std::string, float, std::less<>> tilts;
    std::vector<Finger> fingers;
    std::vector<Touch> touches;
    Vec2 pointer;
    int pointer_finger = 0;
    bool pointer_held = false, pointer_down = false, pointer_up = false;
    std::string typed;
    float wheel = 0;
    bool typing = false;
    InputScript script;
    std::int64_t frame = 0;  // whose input this is
} state;

const State& Now();

std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& c : lower) c = char(std::tolower(static_cast<unsigned char>(c)));
    return lower;
}

// An unknown name reads as a control at rest and isn't added to the map.
const Control& Get(const Controls& controls, std::string_view name) {
    static const Control none;
    const auto at = controls.find(name);
    return at == controls.end() ? none : at->second;
}

// While somebody types, a letter is a letter and moves nobody; together with Ctrl it is a command.
bool IsText(std::string_view key) {
    if (!state.typing || (key.size() != 1 && key != "space")) return false;
    return !Get(state.keys, "left ctrl").held && !Get(state.keys, "right ctrl").held;
}
const Control& GetKey(std::string_view key) {
    static const Control none;
    return IsText(key) ? none : Get(state.keys, Lower(key));
}

// Answers false if the control has changed in this frame already: then the rest waits, so that a quick tap is seen down once and up once.
bool Turn(Control& control, bool down) {
    if (control.held == down) return true;
    if (control.down || control.up) return false;
    control.held = down;
    (down ? control.down : control.up) = true;
    return true;
}

// Applies a change to its finger and answers false if it must wait. A finger begins with its first
// `down` change; later ones move it. The newest finger takes over the pointer, and lifting an
// older one then leaves the pointer alone.
bool MoveFinger(const InputChange& change) {
    auto at = std::find_if(state.fingers.begin(), state.fingers.end(), [&](const Finger& f) { return f.touch.finger == change.finger; });
    const bool known = at != state.fingers.end();
    // A finger that has ended stays listed until the next frame. A new press with its number waits
    // for that, so the end is seen first; another release is dropped.
    if (known && (at->touch.phase == Touch::ended || at->touch.phase == Touch::cancelled)) return !change.down;
    if (!known) {
        // A mouse that hovers isn't a known finger, but it still moves the pointer.
        state.pointer = change.position;
        if (!change.down) return true;
        state.fingers.push_back({{change.finger, change.position, {}, Touch::began}, true});
        state.pointer_finger = change.finger;
        state.pointer_down = state.pointer_held = true;
        return true;
    }
    // A finger that began in this frame can't end in it too, or its beginning would never be seen.
    if (!change.down && at->changed) return false;
    Touch& touch = at->touch;
    // Several moves in one frame add up: steps of 3 and 4 pixels give a delta of 7. A finger that
    // began in this frame gathers a delta too but keeps the phase `began`.
    touch.delta += change.position - touch.position;
    touch.position = change.position;
    if (!change.down) {
        touch.phase = change.cancelled ? Touch::cancelled : Touch::ended;
        at->changed = true;
    } else if (!at->changed && !(touch.delta == Vec2()))
        touch.phase = Touch::moved;
    if (change.finger == state.pointer_finger) {
        state.pointer = change.position;
        if (!change.down) {
            state.pointer_up = true;
            state.pointer_held = false;
        }
    }
    return true;
}

bool Apply(const InputChange& change) {
    switch (change.kind) {
        case InputChange::key: {
            Control& key = state.keys[change.name];
            // No letter waits for the next picture, but Tab does: those before it and those after it go into different fields.
            if (IsText(change.name)) return key.held = change.down, true;
            if (change.name == "tab" && change.down && !state.typed.empty()) return false;
            if (change.down && key.held && state.typing) key.down = true;  // held backspace goes on deleting
            return Turn(key, change.down);
        }
        case InputChange::pad: return Turn(state.pad[change.name], change.down);
        case InputChange::tilt: state.tilts[change.name] = Clamp(change.value, -1, 1); return true;
        case InputChange::text:
            // The counterpart to the rule for Tab above: once Tab has gone down, text behind it
            // waits until the next frame.
            if (Get(state.keys, "tab").down) return false;
            state.typed += change.name;
            return true;
        case InputChange::wheel: state.wheel += change.value; return true;
        case InputChange::touch: return MoveFinger(change);
    }
    return true;
}

void BeginFrame() {
    for (Controls* controls : {&state.keys, &state.pad})
        for (auto& [name, control] : *controls) control.down = control.up = false;
    // Ended fingers had their one frame and go before new changes come in, which also frees their
    // numbers for a new press.
    std::erase_if(state.fingers, [](const Finger& f) { return f.touch.phase == Touch::ended || f.touch.phase == Touch::cancelled; });
    for (Finger& finger : state.fingers) {
        finger.changed = false;
        finger.touch.phase = Touch::stationary;
        finger.touch.delta = {};
    }
    state.pointer_down = state.pointer_up = false;
    state.wheel = 0;
    state.typed.clear();
}

void Gather() {
    state.frame = Time::Frame();
    BeginFrame();
    // The script goes before the queue is emptied, so that what is due still counts in this frame.
    // It lines up behind what devices have queued already.
    state.script.Play();
    while (!state.waiting.empty() && Apply(state.waiting.front())) state.waiting.pop_front();

    state.touches.clear();
    for (const Finger& finger : state.fingers) state.touches.push_back(finger.touch);
    for (const Button& button : state.buttons) {
        // A button is held while the pad or one of its keys is. Edges come from comparing with the
        // last frame, so pressing space while return is held gives no second "Submit". When typing
        // begins, a held letter reads as released, and its button comes up.
        bool held = Get(state.pad, button.name).held;
        for (const std::string& key : button.keys) held = held || GetKey(key).held;
        Control& control = state.named[button.name];
        control.down = held && !control.held;
        control.up = !held && control.held;
        control.held = held;
    }
}

// Objects start before a frame's input is due. Whoever asks first finds it gathered.
const State& Now() {
    if (state.frame != Time::Frame()) Gather();
    return state;
}

}  // namespace

// Lets a frame take its input even if nobody asks for it.
void GatherInput() { Now(); }

void QueueInput(InputChange change) { state.waiting.push_back(std::move(change)); }

// Drops waiting changes and the script as well and brings back the default keys. Marking the
// current frame as gathered leaves it without input; the queue is next read when the frame number
// changes.
void ResetInput() {
    state = State();
    state.frame = Time::Frame();
}

const std::vector<Touch>& Input::Touches() { return Now().touches; }
Vec2 Input::Pointer() { return Now().pointer; }
bool Input::PointerDown() { return Now().pointer_down; }
bool Input::PointerUp() { return Now().pointer_up; }
bool Input::PointerHeld() { return Now().pointer_held; }

bool Input::ButtonDown(std::string_view name) { return Get(Now().named, name).down; }
bool Input::ButtonUp(std::string_view name) { return Get(Now().named, name).up; }
bool Input::Button(std::string_view name) { return Get(Now().named, name).held; }

// Buttons override the stick. With Left and Right both held they cancel to 0, and the stick's tilt
// counts again.
float Input::Axis(std::string_view name) {
    const auto tilt = Now().tilts.find(name);
    const float tilted = tilt == Now().tilts.end() ? 0 : tilt->second;
    const float pressed = name == "Horizontal" ? float(Button("Right") - Button("Left"))
                          : name == "Vertical" ? float(Button("Up") - Button("Down"))
                                               : 0;
    return pressed != 0 ? pressed : tilted;
}

// Now goes first in these three because GetKey reads `state` directly and would otherwise see the
// last frame.
bool Input::KeyDown(std::string_view key) { return Now(), GetKey(key).down; }
bool Input::KeyUp(std::string_view key) { return Now(), GetKey(key).up; }
bool Input::Key(std::string_view key) { return Now(), GetKey(key).held; }
// Looks at keys and pad buttons themselves, so one that is bound to nothing counts too.
bool Input::AnyKeyDown() {
    const auto down = [](const auto& entry) { return entry.second.down; };
    return Now().pointer_down || std::any_of(Now().keys.begin(), Now().keys.end(), down) ||
           std::any_of(Now().pad.begin(), Now().pad.end(), down);
}
const std::string& Input::Typed() { return Now().typed; }

// Replaces the whole list: after binding "Submit" to "f", return and space no longer submit. The
// pad's button stays, and an unknown button name changes nothing.
void Input::Bind(std::string_view button, std::string_view key) {
    // Inside Input's methods the name Button means the method, so the type needs `struct` in
    // front.
    for (struct Button& b : state.buttons)
        if (button == b.name) b.keys = {Lower(key)};
}

// Lower case here and in GetKey makes names meet whatever their case. Pad names are kept as given.
void Input::PressKey(std::string_view key, bool down) { QueueInput({.kind = InputChange::key, .name = Lower(key), .down = down}); }
void Input::PressPad(std::string_view button, bool down) {
    QueueInput({.kind = InputChange::pad, .name = std::string(button), .down = down});
}
void Input::TiltPad(std::string_view axis, float value) {
    QueueInput({.kind = InputChange::tilt, .name = std::string(axis), .value = value});
}
void Input::PutFinger(int finger, Vec2 position, bool down) {
    QueueInput({.kind = InputChange::touch, .down = down, .finger = finger, .position = position});
}
void Input::Type(std::string_view text) { QueueInput({.kind = InputChange::text, .name = std::string(text)}); }

bool Input::PlayScript(const std::string& file, std::string& wrong) { return state.script.Load(file, wrong); }

// Takes effect at once, not through the queue, so keys still waiting are judged by the new mode.
void SetTyping(bool typing) { state.typing = typing; }
float WheelTurn() { return Now().wheel; }

}  // namespace engine
