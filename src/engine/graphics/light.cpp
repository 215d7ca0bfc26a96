/*
 * Paints shadow and light into two targets of half the room's resolution and leaves them bound,
 * with offset, scale and frame, for the program that draws the room afterwards. Lamps and sun
 * windows enter and leave two static lists as they are switched; Draw reads these lists and the
 * renderers it is handed. Shadows come first, then lamps, windows and glowing things add up in the
 * second target. One brush serves both passes, so it is flushed before the target changes.
 */
#include "engine/graphics/light.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/graphics/graphics_state.h"
#include "engine/graphics/renderers.h"

namespace engine {

std::vector<Lamp*> RoomLight::lamps;
std::vector<SunWindow*> RoomLight::windows;

// place is the index in the list, or -1 outside it, so switching twice the same way changes
// nothing. Erasing keeps the order but leaves later indices one too high, which the callers put
// right by counting anew.
template <class T> static void Enlist(std::vector<T*>& all, T* one, int& place, bool on) {
    if (on == (place >= 0)) return;
    if (on) {
        place = int(all.size());
        all.push_back(one);
    } else {
        all.erase(all.begin() + place);
        place = -1;
    }
}
void Lamp::Switched(bool on) {
    Enlist(RoomLight::lamps, this, place, on);
    for (std::size_t i = 0; i < RoomLight::lamps.size(); ++i) RoomLight::lamps[i]->place = int(i);
}
void SunWindow::Switched(bool on) {
    Enlist(RoomLight::windows, this, place, on);
    for (std::size_t i = 0; i < RoomLight::windows.size(); ++i) RoomLight::windows[i]->place = int(i);
}

// The texture corners run from -1 to 1, so the middle of the quad is 0, 0 and radius reaches to
// its edge.
void RoomLight::Pool(Brush& brush, Vec2 at, Vec2 radius, Colour colour, const Sprite& picture) {
    const bool has_picture = picture && picture->texture;
    brush.Quad(CornersOf(Rect::Around(at, radius * 2)), CornersOf({-1, -1, 2, 2}), has_picture ? picture->area : Rect(),
               has_picture ? brush.Slot(*picture->texture) : Brush::plain, colour);
}

void RoomLight::DrawLamps(Brush& brush) {
    const float now = float(std::fmod(Time::Now(), 1000));
    for (const Lamp* lamp : lamps) {
        const Vec2 at = lamp->object()->Position();
        const float id = float(lamp->Id() % 100);
        // The two waves add up to 1.45 at most: strength 1 with flicker .1 burns between .855 and
        // 1.145.
        const float burns = lamp->strength * (1 + lamp->flicker * (.8f * Sin(now * 515 + id * 115) + .65f * Sin(now * 1318 + id * 57)));
        // The floor is seen at a slant, and so is the circle on it.
        Pool(brush, at + Vec2{0, .375f}, {lamp->radius, lamp->radius * .8f}, Colour(0, 0, 0, lamp->warmth * burns / 4));
        // The pool on the floor fills alpha alone and this one colour alone, so both fit into one
        // target without mixing.
        const float glow = .55f * burns * lamp->colour.a;
        Pool(brush, at + lamp->flame, Vec2{1, 1} * (lamp->halo > 0 ? lamp->halo : lamp->radius * .31f),
             Colour(lamp->colour.r * glow, lamp->colour.g * glow, lamp->colour.b * glow, 0));
    }
}

void RoomLight::DrawWindows(Brush& brush) {
    for (const SunWindow* window : windows) {
        const Vec2 at = window->object()->Position(), half = {window->size.x / 2, 0};
        // The light falls along the shadows' slope: a window 3 high throws it 3 down and 3 * .76 /
        // .58 = 3.93 to the right.
        const Vec2 down = Vec2{fall.x / -fall.y, -1} * window->size.y;
        Colour c = window->colour;
        c.a = .37f * window->strength;
        const Rect room = {0, 0, Clamp((brush.place * Vec2{window->right, 0}).x, 0, 65000), 0};
        brush.Quad({{at - half, at + half, at - half + down, at + half + down}}, CornersOf({0, 0, 1, 1}), room, Brush::sun, c);
        Pool(brush, at + Vec2{0, 1}, {2.5f, 2.5f}, Colour(.5f, .22f, .24f, 0));
    }
}

void RoomLight::DrawGlow(Brush& brush, const Renderer& shining) {
    const Sprite picture = shining.Shining();
    const Colour& own = shining.colour;
    const float strength = .5f * std::min(shining.glow, 1.f) * own.a;
    const auto shine = [&](Vec2 centre, float size) {
        // Up to 1, glow makes it brighter; beyond that, wider. With size 1, glow .5 gives strength
        // .25 and radius 1.9, glow 2 gives strength .5 and radius 3.8.
        const float radius = (.9f + size) * std::max(1.f, shining.glow);
        Pool(brush, centre, {radius, radius}, {own.r * strength, own.g * strength, own.b * strength, 0}, picture);
    };
    if (const Vec2 span = shining.Span(); span != Vec2()) {  // a beam
        // Pools lie less than one unit apart: a beam 3.2 long gets 4, at .4, 1.2, 2 and 2.8.
        const int pools = int(span.Length()) + 1;
        for (int i = 0; i < pools; ++i) shine(shining.object()->Position() + span * ((float(i) + .5f) / float(pools)), 1);
    } else {
        const Rect area = shining.Bounds();
        shine(area.Centre(), std::max(area.w, area.h));
    }
}

void RoomLight::Draw(GraphicsState& graphics, Rect view, Rect screen, const std::vector<Renderer*>& near) {
    // Light and shadow are soft: half the size of the room's pixels is plenty. They keep to the same pixels while the camera moves.
    const float x = std::floor(view.x * pixels_per_unit / 2) * 2, y = std::floor(view.y * pixels_per_unit / 2) * 2;
    // The spare pixels cover what rounding down cuts off at both ends: 101.8 wide and starting .9
    // into the first pixel, the view ends at 102.7 of 104.
    const int w = int(view.w * pixels_per_unit / 2) + 3, h = int(view.h * pixels_per_unit / 2) + 3;
    if (!lights || lights->width != w || lights->height != h) shadows = MakeTarget(w, h), lights = MakeTarget(w, h);

    Brush brush;
    brush.size = {float(w), float(h)};
    brush.place = {pixels_per_unit / 2, 0, 0, pixels_per_unit / 2, -x / 2, -y / 2};
    const auto onto = [&](const Texture& target, GraphicsState::Program program, GraphicsState::Blending blending) {
        glBindFramebuffer(GL_FRAMEBUFFER, target.Canvas());
        glViewport(0, 0, w, h);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
        GraphicsState::Blend(blending);
        brush.program = program;
    };

    onto(*shadows, GraphicsState::shadow, GraphicsState::strongest);  // two shadows are no darker than one
    for (Renderer* r : near)
        if (r->shadow > 0) r->CastShadow(brush);
    brush.Flush();

    onto(*lights, GraphicsState::light, GraphicsState::added);
    DrawLamps(brush);
    DrawWindows(brush);
    for (const Renderer* r : near)
        if (r->glow > 0 && r->colour.a > 0) DrawGlow(brush, *r);
    brush.Flush();

    for (auto [unit, target] : {std::pair{GraphicsState::shadows_unit, &shadows}, {GraphicsState::lights_unit, &lights}}) {
        glActiveTexture(GLenum(GL_TEXTURE0 + unit));
        glBindTexture(GL_TEXTURE_2D, (*target)->Name());
    }
    const float pixel = view.w * pixels_per_unit / screen.w;  // of the room, for one of the screen's
    // Screen position s lies at s * pixel + offset in room pixels, counted from x. If 320 room
    // pixels fill 1280, pixel is .25; with screen.x 100 and the view 1 past x, the offset is -24,
    // and 100 leads to 1.
    const float settings[] = {view.x * pixels_per_unit - x - screen.x * pixel, view.y * pixels_per_unit - y - screen.y * pixel, pixel};
    std::copy_n(settings, 3, graphics.view);
    const float frame[] = {screen.x, screen.y, screen.x + screen.w, screen.y + screen.h};
    std::copy_n(frame, 4, graphics.frame);
}

}  // namespace engine
