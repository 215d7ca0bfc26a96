/*
 * Works the game's controls by keyboard or pad, whichever Hands::kind names. Strike and Reach know
 * only keyboard names, and PushKey turns them into the pad's buttons and stick. Reach chooses a
 * control by being called repeatedly: it strikes at most one key per call and keeps no path, but
 * asks again where the focus is.
 */
#include "player/keys_and_pad.h"

#include <algorithm>

#include "engine/interface/fingers.h"
#include "player/hands.h"

namespace {

struct Twin {
    const char* key;
    std::vector<const char*> buttons;  // of the pad
};
// KeyOf compares only the first button of a row; the rest are just pressed along with it. "j"
// stands before "return", so a control that names BtnA gets "j".
const Twin twins[] = {
    {"j", {"BtnA", "Submit"}}, {"return", {"BtnA", "Submit"}}, {"k", {"BtnX"}}, {"l", {"BtnB"}}, {"i", {"BtnY"}}, {"q", {"BtnL"}},
    {"e", {"BtnR"}},           {"escape", {"Cancel"}}};

struct Way {
    const char* key;
    Vec2 direction;
};
const Way ways[] = {{"left", {-1, 0}}, {"right", {1, 0}}, {"up", {0, 1}}, {"down", {0, -1}}};

// The key that a control names for itself.
const char* KeyOf(const std::string& button) {
    if (button == "Menu") return "escape";
    for (const Twin& twin : twins)
        if (button == twin.buttons.front()) return twin.key;
    return nullptr;
}

Ref<Selectable> After(const Ref<Selectable>& from, Vec2 direction) {
    // A neighbour that the control sets itself goes first, if it is usable. Otherwise Neighbour
    // looks for one, unless navigation is "none".
    const Ref<Selectable>& set = direction.x < 0 ? from->left : direction.x > 0 ? from->right : direction.y > 0 ? from->up : from->down;
    return set && set->Usable() ? set : from->navigation == "none" ? nullptr : Neighbour(*from, direction);
}

// The first step of the shortest way; none if there is no way.
const char* StepTo(const Ref<Selectable>& from, const Ref<Selectable>& to) {
    // This list is both the queue and the set of controls already met, so circles end. Each entry
    // carries the first key of its way; the start has none, so its neighbours take their own.
    std::vector<std::pair<Ref<Selectable>, const char*>> seen{{from, nullptr}};
    for (std::size_t i = 0; i < seen.size(); ++i)
        for (const Way& way : ways) {
            const Ref<Selectable> next = After(seen[i].first, way.direction);
            if (!next || std::ranges::any_of(seen, [&](const auto& each) { return each.first == next; })) continue;
            const char* first = seen[i].second ? seen[i].second : way.key;
            if (next == to) return first;
            seen.emplace_back(next, first);
        }
    return nullptr;
}

}  // namespace

void PushKey(const std::string& key, bool down) {
    if (Hands::kind == Hands::keys) return Input::PressKey(key, down);
    // One of x and y is 0, so their sum is the tilt: left gives -1, up gives 1.
    for (const Way& way : ways)
        if (key == way.key)
            return Input::TiltPad(way.direction.x != 0 ? "Horizontal" : "Vertical", down ? way.direction.x + way.direction.y : 0);
    for (const Twin& twin : twins)
        if (key == twin.key)
            for (const char* button : twin.buttons) Input::PressPad(button, down);
}

void Hands::Lean(Vec2 direction) {
    const bool leans = !(direction == Vec2());
    // Only the first zero after a lean is sent. Further ones leave the axes alone, which PushKey
    // tilts for arrows, too.
    if (!leans && !stick) return;
    stick = leans;
    if (leans) direction = direction.Normalized();
    if (kind == pad) return Input::TiltPad("Horizontal", direction.x), Input::TiltPad("Vertical", direction.y);
    constexpr float least = .38f;  // an eighth of a turn belongs to each way
    // All four keys are set each time, which lets go of the last direction's. (1, 1) becomes
    // .71/.71 and holds d and w; (3, 1) becomes .95/.32 and holds only d.
    Input::PressKey("a", direction.x < -least), Input::PressKey("d", direction.x > least);
    Input::PressKey("s", direction.y < -least), Input::PressKey("w", direction.y > least);
}

void Hands::Strike(const std::string& key) {
    // A strike during another one is dropped, not queued.
    if (tap > 0) return;
    PushKey(struck = key, true);
    tap = 15;
}

// Goes there step by step, and presses when it is there.
bool Hands::Reach(const Ref<Selectable>& what) {
    Stick({});
    if (const char* key = KeyOf(what->key)) return Strike(key), true;
    const Ref<Selectable> current = Selectable::ByKeys() ? Fingers::ForSubmit() : nullptr;
    if (!current) return Strike("down"), false;  // the first arrow shows where one is
    if (current == what) return Strike("return"), true;
    if (const char* step = StepTo(current, what)) Strike(step);
    return false;
}
