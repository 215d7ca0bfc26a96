// What is tapped, switched and pulled.
#include <algorithm>
#include <cmath>

#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/interface/fingers.h"
#include "engine/interface/layout.h"
#include "engine/sound/sound.h"

namespace engine {

RECORD(Handler) { FIELDS(target, class_name, method, argument); }
CLASS(Selectable, Behaviour) {
    FIELDS(interactable, pressed_sprite, disabled_sprite, pressed_colour, disabled_colour, sound, key, first, navigation, up, down, left,
           right);
    METHODS(Select, SetInteractable);
}
CLASS(Button, Selectable) {
    FIELDS(on);
    METHODS(Click);
}
CLASS(Toggle, Selectable) { FIELDS(is_on, mark, on_sprite, off_colour, group, on); }
CLASS(ToggleGroup, Component) { FIELDS(may_be_off); }
CLASS(Slider, Selectable) { FIELDS(value, low, high, whole, fill, knob, on); }
CLASS(PointerArea, Component) { FIELDS(press, release); }

// --- Handlers ---

Handler Handler::Of(const std::string& written) {
    Handler handler;
    std::string name = written;
    if (const std::size_t open = written.find('('); open != written.npos) {
        name = written.substr(0, open);
        // The last bracket closes, so an argument may contain brackets itself; if none closes, the
        // rest of the text is the argument.
        const std::size_t close = written.rfind(')');
        handler.argument = written.substr(open + 1, close == written.npos ? close : close - open - 1);
        const bool quoted = handler.argument.size() > 1 && handler.argument.front() == '"' && handler.argument.back() == '"';
        if (quoted) handler.argument = handler.argument.substr(1, handler.argument.size() - 2);
    }
    // Looked for after the argument is cut off, so that the dot in "Slider.Set(1.5)" doesn't
    // count: class "Slider", method "Set", argument "1.5".
    const std::size_t dot = name.rfind('.');
    if (dot != name.npos) handler.class_name = name.substr(0, dot);
    handler.method = dot == name.npos ? name : name.substr(dot + 1);
    return handler;
}

void Handler::Call(const Component& from, const std::string& otherwise) const {
    // A class name that isn't known leaves this null; then nobody answers and the error is logged,
    // rather than another class's method being called.
    const ClassInfo* wanted = class_name.empty() ? nullptr : ClassInfo::Find(class_name);
    const auto answers = [&](Component* c) {
        return (class_name.empty() || (wanted && c->Class().Is(*wanted))) && c->Class().HasMethod(method);
    };
    Component* found = nullptr;
    const auto look = [&](const Object& object) {
        for (Component* c : object.Components())
            if (!found && answers(c)) found = c;
    };
    if (target)
        look(*target);
    else
        for (Ref<Object> o = from.object(); o && !found; o = o->Parent()) look(*o);
    // Only with a class name: a bare method name would match whatever component in the scene
    // happens to have it.
    if (!found && !target && wanted) details::WalkScene(true, [&](Component* c) { return answers(c) ? (found = c, true) : false; });
    if (!found)
        return LogError(from.object()->Path() + ": nobody answers \"" + (class_name.empty() ? "" : class_name + ".") + method + "\"");
    Guarded(found, method, [&] {
        void* self = found->Class().from_component(found);
        const Method* call = found->Class().FindMethod(method, self);
        // The handler's own constant wins: on a toggle "Show" gets "true" or "false", but
        // "Show(true)" gets "true" both times. Without any text the method is called with no
        // value.
        const std::string& text = argument.empty() ? otherwise : argument;
        const Data value = text;
        call->call(self, call->takes_value && !text.empty() ? &value : nullptr);
    });
}

// Runs over a copy, since a handler may change the list or destroy its owner; once the owner is
// gone, the remaining handlers aren't called.
static void CallAll(const std::vector<Handler>& handlers, const Component& from, const std::string& otherwise = {}) {
    const Ref<Component> alive = const_cast<Component*>(&from);
    for (const Handler& handler : std::vector<Handler>(handlers))
        if (alive) handler.Call(from, otherwise);
}

static std::string Written(float value) {
    // Four decimals, so that .3f is written as 0.3 and not with the digits a float gains as a
    // double. Whole values go without a decimal point: "3", not "3.0".
    const Data number = std::round(value * 1e4) / 1e4;
    return std::floor(value) == value ? std::to_string(int(value)) : number.dump();
}

// --- All of them ---

bool Selectable::Usable() const {
    // One group above that isn't interactable or doesn't block is enough to refuse. Click and
    // Submit ask here too, so this holds for keys and code as well as for fingers.
    if (!interactable || !ActiveAndEnabled()) return false;
    for (Ref<Object> o = object(); o; o = o->Parent())
        if (const CanvasGroup* group = Part<CanvasGroup>(*o); group && (!group->interactable || !group->blocks)) return false;
    return true;
}
void Selectable::SetInteractable(bool on) { interactable = on; }
// Whoever plays by keys sees at once where the next window begins.
void Selectable::Select() { Fingers::Choose(this, ByKeys() ? Fingers::by_keys : Fingers::by_code); }
bool Selectable::Selected() const { return Fingers::Chosen() == this; }
Ref<Selectable> Selectable::Current() { return Fingers::Chosen(); }
// Keeps the way of choosing, so ByKeys answers the same after the selection is gone.
void Selectable::Deselect() { Fingers::Choose(nullptr, Fingers::ChosenBy()); }
bool Selectable::ByKeys() { return Fingers::ChosenBy() == Fingers::by_keys; }

bool Selectable::Move(Vec2 direction) {
    // Sideways goes before up and down if both are given. A link that is set works even with
    // navigation "none"; one that can't be used now gives way to the nearest neighbour, unless
    // navigation forbids it.
    const Ref<Selectable>& set = direction.x < 0 ? left : direction.x > 0 ? right : direction.y > 0 ? up : down;
    Ref<Selectable> next = set && set->Usable() ? set : nullptr;
    if (!next && navigation != "none") next = Neighbour(*this, direction);
    if (next) Fingers::Choose(next.Get(), Fingers::ChosenBy());
    return bool(next);
}

const Sprite* Selectable::Look() const {
    if (pressed && pressed_sprite) return &pressed_sprite;
    return !interactable && disabled_sprite ? &disabled_sprite : nullptr;
}

void Selectable::PlaySound() const {
    if (!sound.empty() && Sound::Exists(sound)) Audio::Play(Sound::Named(sound));
}

// The pressed colour is left out where a pressed sprite already shows the state; the disabled
// colour applies even beside a disabled sprite.
Colour Selectable::Tint() const { return !interactable ? disabled_colour : pressed && !pressed_sprite ? pressed_colour : Colour::white; }

void Button::Click() {
    if (!Usable()) return;
    PlaySound();
    // A listener may destroy the button, for instance by closing its window; then its handlers
    // must not be read any more.
    const Ref<Button> self = this;
    on_click();
    if (self) CallAll(on, *this);
}
void Button::Release(bool inside) {
    if (inside) Click();
}

// --- Toggles ---

Ref<Toggle> ToggleGroup::Active() const {
    for (const Ref<Toggle>& toggle : object()->Root()->GetAllInChildren<Toggle>())
        if (toggle->group.Get() == this && toggle->is_on) return toggle;
    return {};
}

void Toggle::WhenEnabled() {
    if (mark) mark->SetActive(is_on);
}
void Toggle::Set(bool to, bool tell) {
    // Also ends the handlers' loops: one that sets the same state again changes nothing and tells
    // nobody.
    if (is_on == to) return;
    is_on = to;
    WhenEnabled();
    // The others go off first and tell it, so with A on and B tapped, A's handlers hear "false"
    // before B's hear "true". Only switching on comes in here, so the calls don't go round in
    // circles.
    if (group && to)
        for (const Ref<Toggle>& other : object()->Root()->GetAllInChildren<Toggle>(true))
            if (other.Get() != this && other->group == group) other->Set(false, tell);
    if (!tell) return;
    const Ref<Toggle> self = this;
    on_change(to);
    if (self) CallAll(on, *this, to ? "true" : "false");
}
void Toggle::Release(bool inside) {
    if (inside) Submit();
}
void Toggle::Submit() {
    if (!Usable()) return;
    // Where one of the group must stay on, tapping it again does nothing, not even a sound. Set
    // from code can still switch it off.
    if (is_on && group && !group->may_be_off) return;
    PlaySound();
    Set(!is_on);
}
// The sprite for on goes before the pressed and the disabled one.
const Sprite* Toggle::Look() const { return is_on && on_sprite ? &on_sprite : Selectable::Look(); }

// --- Sliders ---

void Slider::WhenEnabled() { Show(); }
void Slider::Show() {
    // From 10 to 50, a value of 20 gives a share of .25; an empty range gives 0 instead of
    // dividing by zero.
    const float share = high > low ? Clamp01((value - low) / (high - low)) : 0;
    // Both anchors get the same x, so the knob sits at a point and doesn't stretch; its height
    // stays as it was laid out.
    if (knob) knob->SetAnchors({share, knob->anchor_low.y}, {share, knob->anchor_high.y});
    if (!fill) return;
    if (fill->kind == Image::filled)
        fill->amount = share;
    else if (const Ref<Place> place = fill->Get<Place>())
        place->SetAnchors(place->anchor_low, {share, place->anchor_high.y});
}
void Slider::Set(float to, bool tell) {
    // Rounded before it is clamped, so that rounding can't carry it past an end.
    to = Clamp(whole ? std::round(to) : to, low, high);
    // Shown again even if unchanged, as the ends may have moved since; but no listener is told.
    if (to == value) return Show();
    value = to;
    Show();
    if (!tell) return;
    const Ref<Slider> self = this;
    on_change(value);
    if (self) CallAll(on, *this, Written(value));
}
void Slider::Drag(Vec2 to) {
    const Ref<Place> place = Get<Place>();
    if (!place) return;
    const Rect area = place->Area();
    // On an area from x 100, 200 wide, a finger at 150 is a quarter along: with a range from 0 to
    // 8 that sets 2.
    if (area.w > 0) Set(low + (high - low) * Clamp01((to.x - area.x) / area.w));
}
bool Slider::Move(Vec2 direction) {
    if (direction.x == 0) return Selectable::Move(direction);
    // A step is 1 for whole values, otherwise a tenth of the range. The answer is false because
    // the selection stays here.
    Set(value + direction.x * (whole ? 1 : (high - low) / 10));
    return false;
}

}  // namespace engine
