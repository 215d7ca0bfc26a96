/*
 * Turns what the player wants into input, as fingers on the screen or as key strokes, whichever
 * kind says. Stick and Hold set a state that lasts until the next call changes it. Press and Tap
 * only begin something: their counters run down in Frame, which lifts the finger or key again, so
 * without a call of Frame in each frame they would stay down and block the next one.
 */
#include "player/hands.h"

#include "game/hud/hud_canvas.h"
#include "game/hud/joy_control.h"
#include "game/hud/joystick.h"
#include "game/startup/options.h"
#include "player/keys_and_pad.h"

static constexpr int tap_lasts = 3, taps_apart = 15, patience = 60;  // frames

bool Hands::Take(std::vector<char*>& words) {
    const std::string name = TakeValue(words, "--hands").value_or("fingers");
    if (name != "keys" && name != "pad" && name != "fingers") return std::fprintf(stderr, "--hands needs fingers, keys or pad.\n"), false;
    kind = name == "keys" ? keys : name == "pad" ? pad : fingers;
    return true;
}

// A canvas that stands in the world has its places in world units, which the camera has to turn
// into screen units first.
Vec2 Hands::Middle(const Component& button) {
    const Vec2 middle = button.Get<Place>()->ScreenArea().Centre();
    const Ref<Canvas> canvas = button.GetInParents<Canvas>(true);
    return canvas && canvas->world ? Camera::Main()->WorldToScreen(middle) : middle;
}

void Hands::Stick(Vec2 direction) {
    if (kind != fingers) return Lean(direction);
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!knob || !knob->object()->Active()) knob = canvas ? canvas->GetInChildren<RGJoyStick>() : nullptr;
    // A finger that came down on a closing window never gets the stick: it tries again.
    ignored_for = stick && knob && !knob->centerBallMoving ? ignored_for + 1 : 0;
    if (!knob || direction == Vec2{} || ignored_for > patience) {
        if (stick) Input::PutFinger(on_stick, {200, 200}, false);
        stick = false;
        return;
    }
    const Vec2 home = knob->bg_recttransform->ScreenArea().Centre();
    // The stick first has to notice that it is held.
    Input::PutFinger(on_stick, stick ? home + direction.Normalized() * 60 : home, true);
    stick = true;
}

Ref<Selectable> Hands::Find(Button button) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return {};
    if (button == attack) return canvas->GetInChildren<RGJoyBtn>();
    if (button == skill) return canvas->GetInChildren<RGJoyBtnSkill>();
    return canvas->GetInChildren<RGJoyBtnWeapon>();
}

void Hands::Hold(Button button, bool down) {
    // The same state again sends nothing, so Hold can be called in every frame.
    if (held[button] == down) return;
    if (kind != fingers) {
        PushKey(button == attack ? "j" : button == skill ? "k" : "l", down);
        held[button] = down;
        return;
    }
    const Ref<Selectable> place = Find(button);
    // A button that is gone can't be pressed, but letting go still passes, or held would stay
    // true.
    if (!place && down) return;
    // The buttons get fingers 2, 3 and 4, which leaves 1 to the stick and 9 to taps.
    Input::PutFinger(int(on_buttons) + int(button), place ? Middle(*place) : Vec2{}, down);
    held[button] = down;
}

void Hands::Press(Button button) {
    if (press > 0) return;
    Hold(pressed = button, true);
    press = 2 * taps_apart;
}

bool Hands::Tap(const Ref<Selectable>& what) {
    if (tap > 0 || !what || !what->Usable()) return false;
    if (kind != fingers) return Reach(what);
    // What still slides into its place is left to arrive.
    if (Distance(std::exchange(tapped_at, Middle(*what)), tapped_at) > 1) return false;
    const Ref<Object> hit = Interface::At(tapped_at);
    if (!hit || !hit->IsChildOf(what->object())) return false;
    Input::PutFinger(tapping, tapped_at, true);
    tap = taps_apart;
    return true;
}

void Hands::Frame() {
    // Tap sets the counter to 15. Three calls bring it to 12, the fourth lets go, and the next tap
    // has to wait for 0.
    if (tap == taps_apart - tap_lasts) {
        if (kind == fingers)
            Input::PutFinger(tapping, tapped_at, false);
        else
            PushKey(struck, false);
    }
    if (tap > 0) --tap;
    if (press == 2 * taps_apart - tap_lasts) Hold(pressed, false);
    if (press > 0) --press;
}

void Hands::LetGo() {
    Stick({});
    for (const Button button : {attack, skill, weapon}) Hold(button, false);
}
