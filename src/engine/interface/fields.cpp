// Where something is typed, or chosen from a list.
#include <algorithm>
#include <cmath>

#include <nlohmann/json.hpp>

#include "engine/core/time.h"
#include "engine/input/controls.h"
#include "engine/input/input.h"
#include "engine/interface/build.h"
#include "engine/interface/fingers.h"
#include "engine/interface/layout.h"

namespace engine {

// Lets the player type into a field or choose from a list that opens over the canvas. A tap or the
// submit key leads to Submit, which begins typing or builds the list. While a field is typed into,
// EveryFrame gathers the new text and passes it through Set, which filters it and tells of
// changes, until End hands out the result. One field has the keyboard at a time, held in
// typing_into. A dropdown's rows are buttons that close the list and then call Set.
CLASS(InputField, Selectable) { FIELDS(text, most, kind, label, hint, typing_sprite, on); }
CLASS(Dropdown, Selectable) { FIELDS(options, value, label, on); }
using InputKind = InputField::Kind;
ENUM(InputKind) { VALUES(any, number, password, name); }

// --- Typing ---

static Ref<InputField> typing_into;
static std::int64_t typing_began = 0;  // the frame
bool Interface::Typing() { return typing_into && typing_into->Typing(); }

// In UTF-8 each byte after a letter's first has the form 10xxxxxx. "é" is C3 A9: C3 starts a
// letter, A9 goes on with it.
static bool IsStart(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) != 0x80; }
static int Letters(const std::string& text) { return int(std::count_if(text.begin(), text.end(), IsStart)); }
// Takes off a whole letter, never half of one: "aé" loses A9 in the loop, then C3, and "a" is
// left. Empty text stays empty.
static void DropLast(std::string& text) {
    while (!text.empty() && !IsStart(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
}

// What may stand in such a field.
static std::string Allowed(const std::string& text, InputField::Kind kind, int most) {
    std::string allowed;
    int letters = 0;
    // The limit counts letters that were kept, not bytes, and refused ones use none of it. With
    // most at 0 or below there is no limit.
    for (std::size_t i = 0; i < text.size() && (most <= 0 || letters < most);) {
        std::size_t end = i + 1;
        while (end < text.size() && !IsStart(text[end])) ++end;
        const unsigned char first = static_cast<unsigned char>(text[i]);
        bool good = first >= 32 && first != 127;
        // A minus counts only while nothing has been kept yet: "-4-2" becomes "-42".
        if (kind == InputField::number) good = (first >= '0' && first <= '9') || first == '.' || (first == '-' && allowed.empty());
        // Names stand in rich texts and in files of others.
        if (kind == InputField::name) good = good && first != '<' && first != '>' && first != '\\' && first != '/' && first != '"';
        if (good) allowed += text.substr(i, end - i), ++letters;
        i = end;
    }
    return allowed;
}

void InputField::WhenEnabled() { Show(); }
void InputField::WhenDisabled() {
    if (typing) End();
}
void InputField::Show() {
    if (hint) hint->object()->SetActive(text.empty() && !typing);
    if (!label) return;
    std::string shown = typing ? text + Composed() : text;
    // One star for a letter, not for a byte. The cursor is added afterwards, or it would become a
    // star too.
    if (kind == password) shown = std::string(Letters(shown), '*');
    // The cursor shows in the first half of each second since the last change, so it stays visible
    // while somebody types quickly.
    if (typing && std::fmod(Time::Real() - since, 1.) < .5) shown += "|";
    label->SetText(shown);
}
void InputField::Set(const std::string& to, bool tell) {
    const std::string allowed = Allowed(to, kind, most);
    // Compared after filtering, so input that is refused entirely tells nobody of a change.
    if (allowed == text) return Show();
    text = allowed;
    Show();
    if (tell) on_change(text);
}
void InputField::Release(bool inside) {
    if (inside) Submit();
}
void InputField::Submit() {
    if (!Usable() || typing) return;
    // The other field ends first, and its handlers run before this one takes over typing_into and
    // the input.
    if (typing_into && typing_into->typing) typing_into->End();
    typing = true, typing_into = this, since = Time::Real();
    typing_began = Time::Frame();
    Input::StartTyping();
    ShowTypingAt(Get<Place>()->ScreenArea());
    Show();
}
void InputField::End() {
    typing = false;
    Input::StopTyping();
    Show();
    // A handler may destroy this field or change its list of handlers, hence the reference that is
    // checked and the copy that is gone through.
    const Ref<InputField> self = this;
    on_end(text);
    for (const Handler& handler : std::vector<Handler>(on))
        if (self) handler.Call(*self, self->text);
}
// Of those that nothing covers: the next one down, and after the last the first.
static Ref<InputField> FieldAfter(const InputField& field) {
    const auto height = [](const InputField& each) { return each.Get<Place>()->ScreenArea().Centre().y; };
    std::vector<Ref<InputField>> fields = FindAllOfType<InputField>();
    std::erase_if(fields, [](const Ref<InputField>& each) { return !each->Usable() || !Reachable(*each); });
    // Lower fields sort first, the highest of them leading. With heights 300, 200 and 100, the one
    // at 200 leads to 100; from 100 nothing lies lower, so the highest, 300, wins.
    const auto order = [&](const Ref<InputField>& each) { return std::pair(height(*each) >= height(field), -height(*each)); };
    return fields.empty() ? Ref<InputField>() : std::ranges::min(fields, {}, order);
}
void InputField::EveryFrame() {
    if (!typing) return;
    // The key that began the typing, here or in the field before, has done its work.
    const bool fresh = typing_began == Time::Frame();
    if (!fresh && Input::KeyDown("tab")) {
        if (const Ref<InputField> next = FieldAfter(*this)) next->Select(), next->Submit();
        return;
    }
    std::string changed = text + Input::Typed();
    if (Input::KeyDown("backspace")) DropLast(changed);
    // Set may still refuse the letter; the cursor starts its blinking anew all the same.
    if (changed != text) since = Time::Real(), Set(changed);
    Show();
    const bool done = !fresh && (Input::ButtonDown("Submit") || Input::ButtonDown("Cancel"));
    // Choosing something else ends the typing as well.
    if (done || !Selected()) End();
}
const Sprite* InputField::Look() const { return typing && typing_sprite ? &typing_sprite : Selectable::Look(); }

// --- Choosing ---

void Dropdown::WhenEnabled() { Show(); }
void Dropdown::WhenDisabled() { Hide(); }
void Dropdown::Show() {
    if (label) label->SetText(value >= 0 && value < int(options.size()) ? options[value] : "");
}
void Dropdown::Set(int to, bool tell) {
    if (to < 0 || to >= int(options.size()) || to == value) return Show();
    value = to;
    Show();
    if (!tell) return;
    const Ref<Dropdown> self = this;
    on_change(value);
    for (const Handler& handler : std::vector<Handler>(on))
        if (self) handler.Call(*self, std::to_string(self->value));
}
void Dropdown::Release(bool inside) {
    if (inside) Submit();
}
void Dropdown::Hide() {
    if (!list) return;
    const Ref<Selectable> row = Fingers::Chosen();
    // Keys that stood on a row go back to the dropdown before the row is gone, or they would have
    // lost their place.
    if (row && row->object()->IsChildOf(list) && Fingers::ChosenBy() == Fingers::by_keys) Fingers::Choose(this, Fingers::by_keys);
    Destroy(list);
    list->SetActive(false);
    list = {};  // "opened" goes with the frame: the press that closes a list isn't meant for what lies behind it
}

void Dropdown::Submit() {
    const Ref<Canvas> canvas = Layout::CanvasOf(*object());
    if (!Usable() || !canvas) return;
    PlaySound();
    if (list) return Hide();
    static constexpr float high = 48;
    const Rect own = Get<Place>()->Area();
    const float wanted = high * float(options.size()) + 24;
    // Opens downwards if the whole list fits there, or at least half the canvas is free. Five
    // options want 48 * 5 + 24 = 264: with 300 below they open downwards, with 200 upwards. What
    // exceeds the room is scrolled.
    const bool below = own.y >= std::min(wanted, canvas->Size().y / 2);
    const float height = std::min(wanted, (below ? own.y : canvas->Size().y - own.Max().y) - 8);

    // A touch anywhere else closes it.
    list = opened = engine::Add(canvas->object(), "shade", "list", "fill");
    const Ref<Button> away = list->Add<Button>();
    // The Cancel key presses this button too, while the arrow keys pass it by.
    away->pressed_colour = Colour::white, away->sound = "", away->navigation = "none", away->key = "Cancel";
    away->on_click.Add(this, &Dropdown::Hide);
    list->Get<Image>()->colour.a = 0;
    const Ref<Object> panel = engine::Add(list, "window", "panel", "bottom left");
    panel->Get<Place>()->SetAt({own.x, below ? own.y - height : own.Max().y});
    panel->Get<Place>()->SetSize({own.w, height});
    const Ref<ScrollView> scroll = engine::Add(panel, "scroll", "scroll", "fill 12")->Get<ScrollView>();
    scroll->content->Get<LayoutGroup>()->spacing = {};
    for (int i = 0; i < int(options.size()); ++i) {
        const Ref<Object> row = engine::Add(scroll->content->object(), "text", std::to_string(i), "10x48", options[i]);
        const Ref<Text> text = row->Get<Text>();
        text->touchable = true;
        if (i == value) text->colour = Colour::Hex(0xffe56e);
        const Ref<Button> button = row->Add<Button>();
        // Closed first, so that whoever hears of the new value finds the list gone.
        button->on_click.Add(this, [this, i] {
            Hide();
            Set(i);
        });
        // Keys begin at the current value, or at the first row if there is none; after a finger
        // nothing is chosen.
        if (i == std::max(value, 0) && Fingers::ChosenBy() != Fingers::by_finger) Fingers::Choose(button.Get(), Fingers::ChosenBy());
    }
}

}  // namespace engine
