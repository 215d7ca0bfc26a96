/*
 * Chooses the main camera, converts between screen and world, and moves a camera after its
 * targets. Frame gives the pixels a camera fills, View the part of the world seen in them, and
 * both conversions rest on these two. CameraFollow keeps the calm position `at` apart from the
 * offset `shaken`; AfterFrames takes the old offset off, moves on and adds a new one.
 */
#include "engine/graphics/camera.h"

#include <algorithm>
#include <cmath>

#include "engine/app/window.h"
#include "engine/core/time.h"
#include "engine/graphics/painter.h"

namespace engine {

Ref<Camera> Camera::Main() {
    Camera* first = nullptr;
    for (Camera* c : Painter::cameras) {
        if (c->Tag() == "MainCamera") return c;
        // Without a tag the lowest Id wins, whatever the order in which cameras were switched on.
        // With no camera the result is empty.
        if (!first || c->Id() < first->Id()) first = c;
    }
    return first;
}

void Camera::Switched(bool on) {
    if (on)
        Painter::cameras.push_back(this);
    else
        std::erase(Painter::cameras, this);
}

Rect Camera::Frame() const {
    const float w = float(target ? target->width : Screen::Width()), h = float(target ? target->height : Screen::Height());
    return {area.x * w, area.y * h, area.w * w, area.h * h};
}

Rect Camera::View() const {
    const Rect frame = Frame();
    // The height is fixed by `size` and the width follows the frame: 9.5 in 1920 by 1080 sees 19
    // by about 33.8 units. A frame without height counts as one pixel high.
    return Rect::Around(Position(), {2 * size * frame.w / std::max(1.f, frame.h), 2 * size});
}
Vec2 Camera::ScreenToWorld(Vec2 screen) const {
    const Rect view = View(), frame = Frame();
    // One scale serves both directions, as the view has the frame's proportions: 54 pixels of 1080
    // are .95 of 19 units.
    return view.Min() + (screen - frame.Min()) * (view.h / std::max(1.f, frame.h));
}
Vec2 Camera::WorldToScreen(Vec2 world) const {
    const Rect view = View(), frame = Frame();
    return frame.Min() + (world - view.Min()) * (frame.h / view.h);
}

void CameraFollow::AddTarget(Ref<Object> object, float weight) {
    // Adding a target again replaces its weight instead of counting it twice.
    RemoveTarget(object);
    targets.push_back({object, weight});
}
void CameraFollow::RemoveTarget(const Ref<Object>& object) {
    // Entries whose object is gone are swept out as well.
    std::erase_if(targets, [&](const Target& t) { return !t.object || t.object == object; });
}

Vec2 CameraFollow::Wanted() const {
    Vec2 sum;
    float weight = 0;
    for (const Target& t : targets)
        if (t.object) sum += t.object->Position() * t.weight, weight += t.weight;
    // The weighted middle: x 0 with weight 1 and x 10 with weight 3 give 7.5. Without targets it
    // stays where it is.
    Vec2 to = weight > 0 ? sum / weight : at;
    if (bounds.w > 0 && bounds.h > 0) {
        const Ref<Camera> camera = Get<Camera>();
        const Vec2 half = camera ? camera->View().Size() / 2 : Vec2();
        // Bounds narrower than the view are centred: 0 to 20 with half a view of 15 gives 10.
        auto keep = [](float v, float low, float high) { return low > high ? (low + high) / 2 : Clamp(v, low, high); };
        to.x = keep(to.x, bounds.x + half.x, bounds.x + bounds.w - half.x);
        to.y = keep(to.y, bounds.y + half.y, bounds.y + bounds.h - half.y);
    }
    return to;
}
void CameraFollow::Jump() {
    at = Wanted();
    SetPosition(at);
    // The position was just set without an offset, so AfterFrames must not subtract the old one.
    shaken = {};
}
void CameraFollow::Shake(float strength, float seconds, int vibrato) {
    // A weak one doesn't calm down a strong one.
    if (shake_left > 0 && strength < shake_strength * shake_left / shake_length) return;
    shake_strength = strength;
    // The minimum keeps the divisions by shake_length valid.
    shake_left = shake_length = std::max(.01f, seconds);
    shake_beats = float(vibrato);
}
void CameraFollow::AfterFrames() {
    // Somebody else may have moved it.
    at = Position() - shaken;
    const Vec2 to = Wanted();
    // The remaining distance halves every `smooth` seconds at any frame rate: two frames of half
    // that time leave .707 each, together .5.
    at = smooth > 0 ? Lerp(to, at, std::pow(.5f, Time::Delta() / smooth)) : to;
    shaken = {};
    if (shake_left > 0) {
        shake_left -= Time::RealDelta();
        // `left` falls from 1 to 0 and fades the shake out. A beat is 180 degrees, so a vibrato of
        // 10 makes about five swings a second.
        const float left = std::max(0.f, shake_left / shake_length), beat = (1 - left) * shake_length * shake_beats * 180;
        // The differing factors keep the two directions out of step, so it doesn't swing along one
        // line.
        shaken = Vec2{Sin(beat * 1.13f + 40), Sin(beat * .87f)} * (shake_strength * left);
    }
    SetPosition(at + shaken);
}

static Rect safe_area;

int Screen::Width() { return Window::Width(); }
int Screen::Height() { return Window::Height(); }
// An area without width means none was set, and the whole screen counts.
Rect Screen::SafeArea() { return safe_area.w > 0 ? safe_area : Rect{0, 0, float(Width()), float(Height())}; }
void Screen::SetSafeArea(Rect area) { safe_area = area; }

}  // namespace engine

using namespace engine;

RECORD(Rect) { FIELDS(x, y, w, h); }
CLASS(Camera, Component) { FIELDS(size, background, order, area, layers, dusk); }
using CameraTarget = CameraFollow::Target;
RECORD(CameraTarget) { FIELDS(object, weight); }
CLASS(CameraFollow, Behaviour) {
    FIELDS(targets, smooth, bounds);
    METHODS(Jump);
}
