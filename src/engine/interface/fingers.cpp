#include "engine/interface/fingers.h"

#include <algorithm>
#include <array>
#include <limits>

#include "engine/content/checks.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/graphics/camera.h"
#include "engine/interface/layout.h"
#include "engine/physics/physics.h"

namespace engine {

static constexpr float slip = 12;                         // canvas pixels after which a press becomes scrolling
static constexpr double first_repeat = .4, repeat = .12;  // seconds

static Ref<Selectable> chosen;
static Fingers::Way chosen_by = Fingers::by_code;
static Ref<Selectable> began;        // there keys have begun by themselves
static std::int64_t submitted = -1;  // the frame

struct Fingers::Held {
    int finger = 0;
    Vec2 began;
    bool interface = false;
    Ref<Selectable> selectable;
    Ref<PointerArea> area;
    Ref<Object> thing;  // in the world
};
std::vector<Fingers::Held>& Fingers::All() {
    static std::vector<Held> all;
    return all;
}

// --- Fingers ---

static Vec2 OnCanvas(const Object& object, Vec2 screen) {
    const Ref<Canvas> canvas = Layout::CanvasOf(object);
    if (!canvas) return screen;
    const Ref<Camera> camera = Camera::Main();
    const Vec2 point = canvas->world && camera ? camera->ScreenToWorld(screen) : screen;
    return canvas->object()->ToLocal(point) + canvas->Size() / 2;
}

static void Tell(const Ref<Object>& thing, std::uint32_t hook) {
    for (std::size_t i = 0; thing && i < thing->Components().size(); ++i) {
        Component* c = thing->Components()[i];
        if (!(c->Class().hooks & hook)) continue;
        auto* behaviour = static_cast<Behaviour*>(c);
        Guarded(c, hook == hook_press ? "PointerPress" : "PointerRelease", [&] {
            if (hook == hook_press)
                behaviour->PointerPress();
            else
                behaviour->PointerRelease();
        });
    }
}

// The nearest collider there that wants to know.
static Ref<Object> ThingAt(Vec2 screen) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return {};
    std::array<Ref<Collider>, 64> found;
    const int count = Physics::OverlapPointAll(camera->ScreenToWorld(screen), found);
    for (int i = 0; i < count; ++i) {
        const Ref<Object> thing = found[i]->object();
        for (const Component* c : thing->Components())
            if (c->Class().hooks & (hook_press | hook_release)) return thing;
    }
    return {};
}

// Whether keys can go on where a finger has been. They never come to a button of the HUD, and would leave their frame around it.
static bool KeysGoOnAt(const Selectable& touched) {
    const bool linked = touched.up || touched.down || touched.left || touched.right;
    return touched.navigation != "none" || linked || touched.Drags() || touched.Get<InputField>();
}

void Fingers::Press(Held& held, Ref<Selectable> selectable, Vec2 at) {
    held.selectable = selectable;
    selectable->pressed = true;
    Choose(KeysGoOnAt(*selectable) ? selectable.Get() : nullptr, by_finger);
    Guarded(&*selectable, "answering the player", [&] { selectable->Press(); });
    if (selectable) Guarded(&*selectable, "answering the player", [&] { selectable->Drag(OnCanvas(*selectable->object(), at)); });
}

void Fingers::Begin(const Touch& touch) {
    Held held{touch.finger, touch.position, false, {}, {}, {}};
    std::erase_if(All(), [&](const Held& h) { return h.finger == touch.finger; });
    if (const CanvasNode* hit = Layout::At(touch.position)) {
        held.interface = true;
        const Ref<Object> object = hit->object;
        const Ref<Selectable> selectable = object->GetInParents<Selectable>();
        held.area = object->GetInParents<PointerArea>();
        // One that lies within the other answers alone.
        const bool deeper =
            selectable && held.area && selectable->object() != held.area->object() && selectable->object()->IsChildOf(held.area->object());
        if (deeper) held.area = {};
        if (selectable && (!held.area || selectable->object() == held.area->object()) && selectable->Usable())
            Press(held, selectable, touch.position);
        if (const Ref<PointerArea> area = held.area) {
            Guarded(&*area, "answering the player", [&] { area->on_press(touch.finger, touch.position); });
            if (area)
                for (const Handler& handler : std::vector<Handler>(area->press)) handler.Call(*area);
        }
    } else {
        Choose(nullptr, by_finger);
        held.thing = ThingAt(touch.position);
        Tell(held.thing, hook_press);
    }
    All().push_back(held);
}

void Fingers::Move(Held& held, Vec2 at) {
    if (held.area) Guarded(&*held.area, "hearing a finger", [&] { held.area->on_drag(held.finger, at); });
    const Ref<Selectable> selectable = held.selectable;
    if (!selectable) return;
    const Ref<Canvas> canvas = Layout::CanvasOf(*selectable->object());
    if (!selectable->Drags()) {
        const Ref<ScrollView> view = selectable->GetInParents<ScrollView>();
        const float scale = canvas && !canvas->world ? canvas->Scale() : 1;
        if (view && view->Usable() && Distance(at, held.began) > slip * scale) {
            selectable->pressed = false;
            Guarded(&*selectable, "answering the player", [&] { selectable->Release(false); });
            return Press(held, view, held.began);
        }
        selectable->pressed =
            selectable->GetInParents<Place>() ? selectable->Get<Place>()->Area().Contains(OnCanvas(*selectable->object(), at)) : true;
    }
    Guarded(&*selectable, "answering the player", [&] { selectable->Drag(OnCanvas(*selectable->object(), at)); });
}

void Fingers::End(Held& held, Vec2 at, bool cancelled) {
    if (const Ref<PointerArea> area = held.area) {
        Guarded(&*area, "answering the player", [&] { area->on_release(held.finger, at); });
        if (area)
            for (const Handler& handler : std::vector<Handler>(area->release)) handler.Call(*area);
    }
    if (const Ref<Selectable> selectable = held.selectable) {
        selectable->pressed = false;
        const Ref<Place> place = selectable->Get<Place>();
        // Another finger may have opened a window over it meanwhile.
        const CanvasNode* hit = Layout::At(at);
        const bool covered = hit && !hit->object->IsChildOf(selectable->object()) && !selectable->object()->IsChildOf(hit->object);
        const bool part = hit && hit->object->GetInParents<Selectable>() == selectable;  // it may stick out, like the words beside a switch
        const bool inside = part || (!covered && place && place->Area().Contains(OnCanvas(*selectable->object(), at)));
        Guarded(&*selectable, "answering the player", [&] { selectable->Release(inside && !cancelled && selectable->Usable()); });
    }
    Tell(held.thing, hook_release);
}

void Fingers::Step() {
    for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
        if (touch.phase == Touch::began) Begin(touch);
        auto held = std::find_if(All().begin(), All().end(), [&](const Held& h) { return h.finger == touch.finger; });
        if (held == All().end()) continue;
        Held now = *held;  // what answers may change the list
        if (touch.phase == Touch::moved) {
            Move(now, touch.position);
            held = std::find_if(All().begin(), All().end(), [&](const Held& h) { return h.finger == touch.finger; });
            if (held != All().end()) *held = now;
        } else if (touch.phase == Touch::ended || touch.phase == Touch::cancelled) {
            std::erase_if(All(), [&](const Held& h) { return h.finger == touch.finger; });
            End(now, touch.position, touch.phase == Touch::cancelled);
        }
    }
    Keys();
}

bool Fingers::Holds(int finger) {
    return std::any_of(All().begin(), All().end(), [&](const Held& h) { return h.finger == finger && h.interface; });
}

// --- Keys and the pad ---

void Fingers::Choose(Selectable* selectable, Way way) {
    chosen = selectable, chosen_by = way;
    if (!selectable || way == by_finger) return;
    if (const Ref<ScrollView> view = selectable->GetInParents<ScrollView>(); view && view.Get() != selectable)
        view->ShowChild(selectable->object());
}
Ref<Selectable> Fingers::Chosen() { return chosen && chosen->ActiveAndEnabled() ? chosen : nullptr; }
Fingers::Way Fingers::ChosenBy() { return chosen_by; }

// In screen pixels, also where it stands in the world.
static Rect SeenArea(const Selectable& selectable) {
    const Rect area = selectable.Get<Place>()->ScreenArea();
    const Ref<Canvas> canvas = Layout::CanvasOf(*selectable.object());
    const Ref<Camera> camera = Camera::Main();
    if (!canvas || !canvas->world || !camera) return area;
    const Vec2 low = camera->WorldToScreen(area.Min()), high = camera->WorldToScreen(area.Max());
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Reachable(const Selectable& selectable) {
    if (!selectable.Get<Place>()) return false;
    const Vec2 middle = SeenArea(selectable).Centre();
    for (Ref<Object> o = selectable.object()->Parent(); o; o = o->Parent())
        if (const Ref<ScrollView> view = o->Get<ScrollView>())
            if (const Ref<Place> seen = o->Get<Place>(); seen && !seen->ScreenArea().Contains(middle)) return Reachable(*view);
    const CanvasNode* hit = Layout::At(middle);
    return hit && hit->object->IsChildOf(selectable.object());
}

// Everything that can be chosen, the uppermost first.
static std::vector<Ref<Selectable>> Choices() {
    std::vector<Ref<Selectable>> all;
    const std::vector<CanvasScene>& scenes = Layout::Run();
    for (std::size_t i = scenes.size(); i-- > 0;) {
        const std::vector<Ref<Selectable>> on_it = scenes[i].canvas->object()->GetAllInChildren<Selectable>();
        all.insert(all.end(), on_it.rbegin(), on_it.rend());
    }
    std::erase_if(all, [](const Ref<Selectable>& s) { return !s->Usable(); });
    return all;
}

static Ref<Object> Uppermost() {
    if (Dropdown::opened && Reachable(*Dropdown::opened->Get<Selectable>())) return Dropdown::opened;
    return Fingers::uppermost ? Fingers::uppermost() : nullptr;
}

// A push begins in what lies uppermost: at the last control that says so, or else at its first one. Where nothing is open only one that
// says so will do, or a push of the stick would choose the pause button of a quiet room.
static Ref<Selectable> First() {
    const Ref<Object> window = Uppermost();
    Ref<Selectable> otherwise;
    for (const Ref<Selectable>& s : Choices()) {
        if (window && !s->object()->IsChildOf(window)) continue;
        if (!(s->first || (window && s->navigation != "none")) || !Reachable(*s)) continue;
        if (s->first) return s;
        otherwise = s;
    }
    return otherwise;
}

// What opens is still on its way: nothing of it can be reached yet.
void Fingers::BeginIn(const Ref<Object>& opened) {
    const std::vector<Ref<Selectable>> controls = opened->GetAllInChildren<Selectable>();
    const auto first = std::find_if(controls.rbegin(), controls.rend(), [](const Ref<Selectable>& control) { return control->first; });
    began = first == controls.rend() ? nullptr : *first;
    if (began)
        began->Select();
    else
        Selectable::Deselect();
}

bool Fingers::AtBeginning() { return began && Chosen() == began; }

void Fingers::StayIn(const Ref<Object>& changed) {
    const Ref<Object> window = Uppermost();
    if (Interface::Typing() || (window && !changed->IsChildOf(window))) return;
    const Ref<Selectable> current = Chosen();
    const bool usable = current && current->Usable();
    if (usable && !AtBeginning() && Reachable(*current)) return;
    Ref<Selectable> first;
    for (const Ref<Selectable>& s : Choices()) {
        if (!s->first || !s->object()->IsChildOf(changed)) continue;
        const bool reachable = Reachable(*s);
        if (reachable || !first) first = s;
        if (reachable) break;
    }
    // While something covers it all, as a wait does, what was chosen stays.
    if (!first || first == current || (usable && !Reachable(*first))) return;
    began = first;
    first->Select();
}

// What a finger has tapped is no place for keys, unless they would begin there.
Ref<Selectable> Fingers::ForSubmit() {
    const Ref<Selectable> current = Chosen();
    const bool theirs = current && (chosen_by != by_finger || current->first);
    return theirs && current->Usable() && Reachable(*current) ? current : nullptr;
}
bool Fingers::Submitted() { return submitted == Time::Frame(); }

Ref<Selectable> Neighbour(const Selectable& from, Vec2 direction) {
    if (!from.Get<Place>()) return {};
    const Rect own = SeenArea(from);
    const bool across = direction.x != 0;
    // A list is gone through to its end, though a button below it lies nearer than its next, hidden row.
    const Ref<ScrollView> list = from.GetInParents<ScrollView>();
    const bool along_list = list && list.Get() != &from && (across ? list->horizontal : list->vertical);
    // What is open keeps the hand: whatever can be seen beside it lies behind it all the same.
    const Ref<Object> window = Uppermost(), stays_in = window && from.object()->IsChildOf(window) ? window : nullptr;
    Ref<Selectable> best;
    float least = 1e9f;
    for (const Ref<Selectable>& s : Choices()) {
        if (s.Get() == &from || s->navigation == "none" || !s->Get<Place>()) continue;
        if (stays_in && !s->object()->IsChildOf(stays_in)) continue;
        const Rect area = SeenArea(*s);
        const Vec2 way = area.Centre() - own.Centre();
        const float ahead = Dot(way, direction);
        // Beside each other only what lies beyond the own edge's middle counts.
        if (ahead <= (across ? own.w : own.h) / 4) continue;
        const float gap =
            across ? std::max(area.y - own.Max().y, own.y - area.Max().y) : std::max(area.x - own.Max().x, own.x - area.Max().x);
        const float aside = std::abs(across ? way.y : way.x);
        const bool leaves_list = along_list && (s.Get() == list.Get() || !s->object()->IsChildOf(list->object()));
        // Whatever stands in the same row comes before what lies above or below it.
        const bool leaves_row = across && gap >= 0;
        const float far = ahead + std::max(0.f, gap) * 3 + aside * .3f + (leaves_list ? 1e5f : 0) + (leaves_row ? 1e4f : 0);
        if (far < least && Reachable(*s)) best = s, least = far;
    }
    return best;
}

void Fingers::Keys() {
    static Vec2 last;
    static double next = 0;
    if (Interface::Typing()) return;

    if (Input::AnyKeyDown()) {
        const Ref<Object> window = Uppermost();
        std::vector<std::string> answered;
        for (const Ref<Selectable>& s : Choices()) {
            if (!s || s->key.empty() || !Input::ButtonDown(s->key) || std::find(answered.begin(), answered.end(), s->key) != answered.end())
                continue;
            if (window && !s->object()->IsChildOf(window)) continue;  // it may be seen beside the window, and is behind it all the same
            if (!s->Usable() || !Reachable(*s)) continue;
            answered.push_back(s->key);
            Guarded(&*s, "answering the player", [&] { s->Submit(); });
        }
        if (!answered.empty()) return;
    }

    const float x = Input::Axis("Horizontal"), y = Input::Axis("Vertical");
    Vec2 direction;
    if (std::max(std::abs(x), std::abs(y)) > .5f)
        direction = std::abs(x) > std::abs(y) ? Vec2{x > 0 ? 1.f : -1.f, 0} : Vec2{0, y > 0 ? 1.f : -1.f};
    const bool fresh = !(direction == last);
    last = direction;
    if (!(direction == Vec2()) && (fresh || Time::Real() >= next)) {
        next = Time::Real() + (fresh ? first_repeat : repeat);
        const Ref<Selectable> current = Chosen();
        if (!current || !current->Usable() || !Reachable(*current)) {
            // A stick that was held already steers somebody: nobody wants to choose with it. This push may have been such a step, too, and
            // leads no further however long it lasts.
            if (const Ref<Selectable> first = fresh ? First() : nullptr) Choose(first.Get(), by_keys);
            next = std::numeric_limits<double>::max();
        } else if (chosen_by == by_finger || (chosen_by == by_code && !Input::PadConnected()))
            chosen_by = by_keys;  // first shows where it is
        else {
            chosen_by = by_keys;
            Guarded(&*current, "answering the player", [&] { current->Move(direction); });
        }
    }
    if (!Input::ButtonDown("Submit")) return;
    if (const Ref<Selectable> current = ForSubmit()) {
        submitted = Time::Frame();
        Guarded(&*current, "answering the player", [&] { current->Submit(); });
    }
}

// Whatever fingers pass through is never reached by keys either.
static const bool checked = AddContentCheck("where keys begin", [](ContentReport& report) {
    for (const std::string& name : Content::Templates())
        for (const Ref<Selectable>& control : Content::FindTemplate(name)->GetAllInChildren<Selectable>(true)) {
            const std::vector<Ref<Graphic>> seen = control->object()->GetAllInChildren<Graphic>(true);
            if (control->first && std::ranges::none_of(seen, [](const Ref<Graphic>& graphic) { return graphic->touchable; }))
                report.Wrong(name, "Keys are to begin at \"" + control->object()->Path() + "\", but nothing of it is touchable.");
        }
});

bool Interface::Covers(Vec2 screen) { return Layout::At(screen) != nullptr; }
Ref<Object> Interface::At(Vec2 screen) {
    const CanvasNode* hit = Layout::At(screen);
    return hit ? hit->object : nullptr;
}
bool Interface::Holds(int finger) { return Fingers::Holds(finger); }

}  // namespace engine
