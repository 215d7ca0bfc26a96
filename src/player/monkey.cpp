/*
 * Makes random input and keeps a short diary of it. Fidget, TapAbout and Explore act only when
 * rest is 0, and set it anew; what they start is mostly a hold, which Frame carries on and finally
 * releases. Frame therefore has to be called regularly, or rest never falls and nothing is let go.
 * Choices are drawn through Below, so an added or dropped draw changes all that follows for the
 * same seed.
 */
#include "player/monkey.h"

#include <algorithm>
#include <cstdio>

#include "game/windows/window.h"
#include "player/hands.h"
#include "player/paperwork.h"

// Touches use fingers 5, 6 and 7.
static constexpr int first_finger = 5, fingers = 3;  // the others are the scripted player's
static constexpr std::size_t trail_length = 12;

static std::vector<Ref<Object>> ControlsInReach() {
    std::vector<Ref<Object>> controls;
    for (const Ref<Selectable>& control : FindAllOfType<Selectable>()) {
        // A control counts only if what lies at its middle belongs to it, so one that is covered
        // there is left out.
        const Ref<Object> hit = control->Usable() && control->Get<Place>() ? Interface::At(Hands::Middle(*control)) : nullptr;
        if (hit && hit->IsChildOf(control->object())) controls.push_back(control->object());
    }
    return controls;
}

// The rows of a list, and the booths of an aisle, are all of one kind.
static std::string KindOf(const Ref<Object>& thing) {
    std::string path = thing->Path();
    // "list/row12/buy" and "list/row3/buy" both become "list/row/buy". The letter is unsigned
    // because isdigit is undefined for negative values.
    std::erase_if(path, [](unsigned char letter) { return std::isdigit(letter); });
    return path;
}

static bool IsWindow(const Ref<Object>& thing) {
    const bool on_canvas = thing->Parent() && thing->Parent()->Get<Canvas>();
    return on_canvas || thing->Get<RGUIWindow>() || thing->name.starts_with("win") || thing->Find("shade");
}

static bool LeadsBack(const Selectable& control) { return control.key == "Cancel" || control.Name().ends_with("close"); }
static bool LeadsOn(const Selectable& control) { return control.first || LeadsBack(control); }

// Something is to be read, before it can be agreed to.
static bool CountsDown() {
    return std::ranges::any_of(FindAllOfType<Button>(),
                               [](const Ref<Button>& button) { return button->Name() == "btn_agree" && !button->interactable; });
}

void Monkey::Frame() {
    // A hold of 2 frames gets true from Hold, true from the first Frame and false from the second,
    // after which it is erased.
    for (Held& each : held) each.on(--each.frames > 0);
    std::erase_if(held, [](const Held& each) { return each.frames <= 0; });
    if (rest > 0) --rest;
}

void Monkey::LetGo() {
    // The list is emptied first, so each hold gets its false once and Frame does not come back to
    // it.
    for (const Held& each : std::exchange(held, {})) each.on(false);
}

void Monkey::Fidget() {
    static constexpr struct {
        // The weights add up to 100, the range of the draw, so each draw hits one deed. A draw of
        // 50 becomes 5 after the first weight and -9 after the second, which is a swipe; being
        // negative, it passes the others by.
        int weight;
        void (Monkey::*deed)();
    } deeds[] = {{45, &Monkey::TapControl}, {14, &Monkey::Swipe}, {18, &Monkey::PressKey}, {12, &Monkey::PressPad},
                 {7, &Monkey::TiltPad},     {3, &Monkey::Type},   {1, &Monkey::LookAway}};
    // A new rest of 0 goes round again, so several deeds can start in one frame.
    while (rest == 0) {
        int draw = Below(100);
        for (const auto& [weight, deed] : deeds)
            if (draw >= 0 && (draw -= weight) < 0) (this->*deed)();
        // Most faults lie between two things that happen in one frame, or nearly so.
        rest = OneIn(3) ? Below(4) : Below(40);
    }
}

void Monkey::TapAbout() {
    if (rest > 0) return;
    rest = 10 + Below(30);
    // As people do, or it would lose itself in the windows behind windows.
    std::vector<Ref<Object>> obvious = OneIn(3) ? ControlsInReach() : std::vector<Ref<Object>>();
    std::erase_if(obvious, [](const Ref<Object>& control) { return !LeadsOn(*control->Get<Selectable>()); });
    // The list is empty in two cases of three, and also where nothing leads on or back; then it
    // goes on below.
    if (!obvious.empty()) return Tap(Any(obvious), 2);
    if (OneIn(10))
        Swipe();
    else
        TapControl();
}

void Monkey::Explore(std::string_view favourite) {
    if (rest > 0) return;
    rest = 10 + Below(40);
    const std::vector<Ref<Object>> controls = ControlsInReach();
    // rest is already set, so during a countdown it usually waits another 10 to 49 frames before
    // it looks again.
    if (controls.empty() || (CountsDown() && !OneIn(20))) return;
    for (const Ref<Object>& control : controls)
        if (control->name == favourite && !OneIn(10)) return Tap(control, 2);
    if (!OneIn(4)) Paperwork::FillIn(*this, controls);
    const Ref<Object> control = OneIn(8) ? Any(controls) : LeastKnown(controls);
    // Together with the one that LeastKnown adds, such a choice counts 3 instead of 1, so the
    // control comes up less often.
    if (LeadsBack(*control->Get<Selectable>())) known[KindOf(control)] += 2;  // or it would seldom get far in
    Tap(control, 1 + Below(4));
}

Ref<Object> Monkey::LeastKnown(const std::vector<Ref<Object>>& things) {
    std::map<int, std::vector<Ref<Object>>> by_times;
    // Kinds not seen before start at 0. The map is sorted by count, so its first entry holds the
    // least known: with counts 0, 0 and 2 the choice is between the first two. The list must not
    // be empty, which Explore makes sure of.
    for (const Ref<Object>& thing : things) by_times[known[KindOf(thing)]].push_back(thing);
    const Ref<Object> chosen = Any(by_times.begin()->second);
    ++known[KindOf(chosen)];
    return chosen;
}

void Monkey::Note(const std::string& deed) {
    char when[32];
    std::snprintf(when, sizeof when, "%9.2f s  ", Time::Real());
    trail.push_back(when + deed);
    // Keeps the last twelve deeds and drops the oldest.
    if (trail.size() > trail_length) trail.pop_front();
    if (Application::Given().verbose) std::fprintf(stderr, "%s\n", trail.back().c_str());
}

std::string Monkey::Trail() const {
    std::string lines;
    for (const std::string& deed : trail) lines += deed + "\n";
    return lines;
}

void Monkey::Hold(const std::string& what, int frames, std::function<void(bool)> on) {
    // One hold for each name at a time; otherwise the end of the first would release what the
    // second still holds.
    if (std::any_of(held.begin(), held.end(), [&](const Held& each) { return each.what == what; })) return;
    // Called before it is moved into the list, so that whatever it remembers from this first call
    // goes along.
    on(true);
    held.push_back({what, frames, std::move(on)});
}

Vec2 Monkey::Anywhere() { return {float(Below(Application::Given().width)), float(Below(Application::Given().height))}; }

// --- Deeds ---

void Monkey::Touch(Vec2 at, Vec2 drift, int frames, const std::string& what) {
    const int finger = first_finger + Below(fingers);
    Note("touches " + what + " for " + std::to_string(frames));
    // The place is the hold's own copy and moves by drift with each call; a plain tap has a drift
    // of zero.
    Hold("finger " + std::to_string(finger), frames, [=](bool down) mutable { Input::PutFinger(finger, at += drift, down); });
}

void Monkey::Tap(const Ref<Object>& control, int frames) {
    for (Ref<Object> above = control->Parent(); above; above = above->Parent())
        if (IsWindow(above)) windows.insert(above->name.substr(0, above->name.find('(')));
    Touch(Hands::Middle(*control->Get<Selectable>()), {}, frames, control->Path());
}

void Monkey::TapControl() {
    const std::vector<Ref<Object>> controls = ControlsInReach();
    const int frames = Lasting();
    if (controls.empty() || OneIn(8))
        Touch(Anywhere(), {}, frames, "the screen");
    else
        Tap(Any(controls), frames);
}

void Monkey::Swipe() {
    const Vec2 from = Anywhere(), to = Anywhere();
    // At least 5 frames, so the division below cannot be by zero.
    const int frames = 5 + Below(60);
    Touch(from, (to - from) / float(frames), frames, "the screen, swiping,");
}

void Monkey::PressKey() {
    static constexpr const char* keys[] = {"w", "a", "s", "d", "up",     "down",  "left",   "right", "j",         "j",  "k", "l",
                                           "i", "q", "e", "h", "return", "space", "escape", "tab",   "backspace", "f1", "1", "left ctrl"};
    const std::string key = Any(keys);
    Note("presses " + key);
    // Frame calls this in every frame, but only a change is passed on: one press and one release,
    // however long the hold.
    Hold(key, Lasting(), [key, was = false](bool down) mutable {
        if (std::exchange(was, down) != down) Input::PressKey(key, down);
    });
}

void Monkey::PressPad() {
    static constexpr const char* buttons[] = {"BtnA", "BtnB",   "BtnX",   "BtnY", "BtnL", "BtnR", "BtnL2", "BtnR2",
                                              "Menu", "Submit", "Cancel", "Up",   "Down", "Left", "Right"};
    const std::string button = Any(buttons);
    Note("presses " + button);
    // As with the keys, only changes reach the pad.
    Hold(button, Lasting(), [button, was = false](bool down) mutable {
        if (std::exchange(was, down) != down) Input::PressPad(button, down);
    });
}

void Monkey::TiltPad() {
    static constexpr const char* axes[] = {"Horizontal", "Vertical", "Horizontal", "Vertical", "3rdAxis"};
    const std::string axis = Any(axes);
    // From -1 to 1 in steps of a quarter: a draw of 6 gives 0.5, and 4 gives 0.
    const float value = float(Below(9) - 4) / 4;
    Note("tilts " + axis);
    // The tilt is set again in every frame, and the last call brings the axis back to 0.
    Hold(axis, 5 + Below(90), [axis, value](bool down) { Input::TiltPad(axis, down ? value : 0); });
}

void Monkey::Type() {
    static constexpr const char* texts[] = {"a",          "Monkey", "0",     "-1",    "99999999999999999999", " ", "{0}%s%n", "\"", "../..",
                                            "<size=900>", "猴子",   "میمون", "a@b.cd"};
    // Without a field that takes text the deed does nothing and leaves no note.
    if (!Interface::Typing()) return;
    const std::string text = Any(texts);
    Note("types " + text);
    Input::Type(text);
}

// A call comes in.
void Monkey::LookAway() {
    // With its weight of 1 in 100, this makes one draw in 400.
    if (!OneIn(4)) return;
    Note("puts the game away, and fetches it back");
    // Focus is lost before the pause and returns after it, all within one call.
    World::Focus(false), World::Pause(true);
    World::Pause(false), World::Focus(true);
}
