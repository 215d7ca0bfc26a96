/*
 * Moves a content place behind the window it is seen through, by finger, wheel or code, then lets
 * it glide on and come back from beyond its ends. Way measures the room and the distance gone, and
 * the other methods turn a wanted distance into a step for Scroll. Press, Drag and Release leave a
 * speed behind, which EveryFrame uses up once the finger is gone. EveryFrame also fits the knob to
 * what is seen.
 */
#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/input/controls.h"
#include "engine/input/input.h"
#include "engine/interface/layout.h"

namespace engine {

CLASS(ScrollView, Selectable) { FIELDS(content, horizontal, vertical, knob); }

// How far the content could go, and how far it has gone, from its upper left corner.
static std::pair<Vec2, Vec2> Way(const ScrollView& view, const Place& content) {
    // The content needs a parent; if that has no place, the view's own counts as the window.
    const Ref<Place> own = content.object()->Parent()->Get<Place>();  // what it is seen through
    const Rect seen = own ? own->Area() : view.Get<Place>()->Area(), all = content.Area();
    return {{std::max(0.f, all.w - seen.w), std::max(0.f, all.h - seen.h)}, {seen.x - all.x, all.Max().y - seen.Max().y}};
}

Vec2 ScrollView::Position() const {
    if (!content) return {0, 1};
    const auto [room, gone] = Way(*this, *content);
    // With 1000 pixels of content in a window of 400 the room is 600; gone 150, y is 1 - 150 / 600
    // = .75.
    return {room.x > 0 ? Clamp01(gone.x / room.x) : 0, room.y > 0 ? 1 - Clamp01(gone.y / room.y) : 1};
}

void ScrollView::SetPosition(Vec2 to) {
    if (!content) return;
    const auto [room, gone] = Way(*this, *content);
    speed = {};
    // The signs differ because content moved left raises gone.x, while content moved up raises
    // gone.y.
    Scroll({horizontal ? gone.x - room.x * Clamp01(to.x) : 0, vertical ? room.y * (1 - Clamp01(to.y)) - gone.y : 0});
}

void ScrollView::Scroll(Vec2 by) {
    if (!(by == Vec2())) content->SetAt(content->at + by);
}

void ScrollView::ShowChild(const Ref<Object>& child) {
    const Ref<Place> place = child ? child->Get<Place>() : nullptr;
    if (!content || !place) return;
    const Ref<Place> window = content->object()->Parent()->Get<Place>();
    const Rect seen = window ? window->Area() : Get<Place>()->Area(), own = place->Area();
    Vec2 by;
    // A child taller than the window shows its top: the smaller step wins, so its upper edge isn't
    // pushed out.
    if (vertical)
        by.y = own.Max().y > seen.Max().y ? seen.Max().y - own.Max().y
               : own.y < seen.y           ? std::min(seen.y - own.y, seen.Max().y - own.Max().y)
                                          : 0;
    if (horizontal)
        by.x = own.x < seen.x ? seen.x - own.x : own.Max().x > seen.Max().x ? std::max(seen.Max().x - own.Max().x, seen.x - own.x) : 0;
    speed = {};
    Scroll(by);
}

void ScrollView::Press() { held = true, moving = false, speed = {}; }
void ScrollView::Release(bool) { held = false; }
void ScrollView::Drag(Vec2 to) {
    // The first Drag after a press only notes where the finger is; without that the content would
    // jump from the last drag's end.
    if (moving && content) {
        const Vec2 by{horizontal ? to.x - last.x : 0, vertical ? to.y - last.y : 0};
        Scroll(by);
        const float seconds = std::max(Time::RealDelta(), 1e-3f);
        speed = Lerp(speed, by / seconds, .5f);
    }
    last = to, moving = true;
}

// The wheel moves the innermost view that the mouse points at.
static bool UnderTheMouse(const ScrollView& view) {
    const CanvasNode* hit = Layout::At(Input::Pointer());
    return hit && hit->object->GetInParents<ScrollView>().Get() == &view && view.Usable();
}

void ScrollView::EveryFrame() {
    if (!content) return;
    const float seconds = Time::RealDelta();
    auto [room, gone] = Way(*this, *content);
    if (!held && WheelTurn() != 0 && UnderTheMouse(*this)) {
        constexpr float notch = 70;  // canvas pixels
        const float way = -WheelTurn() * notch;
        speed = {};
        Scroll(vertical ? Vec2{0, Clamp(gone.y + way, 0, room.y) - gone.y} : Vec2{gone.x - Clamp(gone.x + way, 0, room.x), 0});
    } else if (!held) {
        speed *= std::exp(-4 * seconds);
        if (speed.Length() < 5) speed = {};
        Vec2 by = speed * seconds;
        // Beyond its ends it comes back by itself.
        const float back = 1 - std::exp(-14 * seconds);
        // Half a pixel or less is closed at once, as a share of the rest would never quite arrive.
        // At 60 frames a second, back is about a fifth.
        const float over_y = gone.y - Clamp(gone.y, 0, room.y), over_x = gone.x - Clamp(gone.x, 0, room.x);
        if (over_y != 0) speed.y = 0, by.y = std::abs(over_y) < .5f ? -over_y : -over_y * back;
        if (over_x != 0) speed.x = 0, by.x = std::abs(over_x) < .5f ? over_x : over_x * back;
        if (!vertical) by.y = 0;
        if (!horizontal) by.x = 0;
        Scroll(by);
        gone.y += by.y;
    }
    if (!knob) return;
    // Content 1000, window 400, gone 150: the knob reaches from .45 to .85 of its bar.
    const float all = content->Extent().y, seen = all - room.y, top = all > 0 ? Clamp01(gone.y / all) : 0;
    const Vec2 low{knob->anchor_low.x, std::max(0.f, 1 - top - (all > 0 ? seen / all : 1))}, high{knob->anchor_high.x, 1 - top};
    if (!(low == knob->anchor_low) || !(high == knob->anchor_high)) knob->SetAnchors(low, high);
    // A knob directly on the view has no bar of its own; hiding its parent would switch off the
    // view itself.
    if (Ref<Object> bar = knob->object()->Parent(); bar && bar.Get() != object().Get()) bar->SetActive(room.y > .5f);
}

}  // namespace engine
