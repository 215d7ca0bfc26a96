/*
 * Sends out small pictures or plain squares that fly, turn, grow and fade until their life is
 * over. Play starts the clock and the first burst, Step moves what flies and then emits what the
 * rate owes, and Draw works out size, colour and picture from the share of life that is gone. Stop
 * only ends the supply; what is in the air flies on.
 */
#include <algorithm>
#include <cmath>

#include "engine/graphics/brush.h"
#include "engine/graphics/renderers.h"

namespace engine {

// Dust must not draw from the generator that peers share.
static float Any(float from, float to) {
    static std::uint32_t state = 0x9e3779b9u;
    // These shifts never lead from a nonzero state to zero, where it would stay. The upper 24 bits
    // fit a float exactly.
    state ^= state << 13, state ^= state >> 17, state ^= state << 5;
    return from + (to - from) * float(state >> 8) / float(1 << 24);
}

void Particles::Switched(bool on) {
    if (on && plays_at_once) Play();
    // Cleared, so that nothing old hangs in the air when it is switched on again.
    if (!on) playing = false, flying.clear();
    Renderer::Switched(on);
}

void Particles::Play() {
    playing = true;
    since = owed = 0;
    if (burst) Emit(burst);
}
void Particles::Stop() { playing = false; }
void Particles::Clear() { flying.clear(); }

void Particles::Emit(int count) {
    // In the world a particle is placed once, at birth, and doesn't follow its object; otherwise
    // it keeps to the object's space and Draw adds the place.
    const Matrix place = world ? object()->World() : Matrix();
    for (int i = 0; i < count; ++i) {
        Flying f;
        f.at = place * Vec2{Any(-area.x, area.x) / 2, Any(-area.y, area.y) / 2};
        f.velocity = place.Turn(Direction(direction + Any(-spread, spread) / 2) * (speed + Any(0, speed_spread)));
        f.age = 0;
        // Never zero, as Draw divides by it.
        f.life = std::max(.01f, life + Any(0, life_spread));
        f.size = 1;
        f.angle = spin != 0 ? Any(0, 360) : start_angle;
        f.spin = spin * (Any(0, 1) < .5f ? -1.f : 1.f);
        // Rounding may bring the draw up to the number of sprites itself, hence the upper bound.
        f.frame = sprites.empty() ? 0 : std::min(int(Any(0, float(sprites.size()))), int(sprites.size()) - 1);
        flying.push_back(f);
    }
}

void Particles::Step(float seconds, float real) {
    if (unscaled) seconds = real;
    for (Flying& f : flying) {
        f.age += seconds;
        f.velocity.y -= gravity * seconds;
        // Held at 0, so that a long step can't turn the flight round: damping 5 over .3 seconds
        // would give -.5.
        f.velocity = f.velocity * std::max(0.f, 1 - damping * seconds);
        f.at += f.velocity * seconds;
        f.angle += f.spin * seconds;
    }
    std::erase_if(flying, [](const Flying& f) { return f.age >= f.life; });
    if (!playing) return;
    since += seconds;
    owed += rate * seconds;
    // After a long pause nobody misses what would be gone by now.
    const int due = std::min(int(owed), 500);
    // The fraction waits for the next step: rate 25 over .05 seconds owes 1.25, sends out 1 and
    // keeps .25. What goes beyond 500 is dropped.
    owed -= std::floor(owed);
    Emit(due);
    if (since < duration) return;
    if (loops) {
        since = 0;
        if (burst) Emit(burst);
    } else {
        playing = false;
    }
}

Rect Particles::Bounds() const {
    const Matrix& place = object()->World();
    // The object's own place always counts, so the bounds are somewhere sensible before the first
    // particle.
    Vec2 low = {place.x, place.y}, high = low;
    for (const Flying& f : flying) {
        const Vec2 at = world ? f.at : place * f.at;
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    const float most = 2 * std::max(size, end_size);
    return {low.x - most, low.y - most, high.x - low.x + 2 * most, high.y - low.y + 2 * most};
}

void Particles::Draw(Brush& brush) {
    Ink ink(colour, material);
    ink.lit = lit;
    const Colour young = ink.colour, old = young * end_colour;
    const Matrix outer = brush.place;
    if (!world) brush.place = outer * object()->World();
    const Matrix space = brush.place;
    for (const Flying& f : flying) {
        // From size 1 to 0, a particle of age 1 and life 4 is .75 large.
        const float share = f.age / f.life, grown = Lerp(size, end_size, share) * f.size;
        ink.colour = Lerp(young, old, share);
        brush.place = space * Matrix::Of(f.at, f.angle, {grown, grown});
        if (sprites.empty()) {
            brush.Paint(CornersOf({-1 / 32.f, -1 / 32.f, 1 / 16.f, 1 / 16.f}),
                        std::array<Colour, 4>{ink.colour, ink.colour, ink.colour, ink.colour});
            continue;
        }
        // With 4 sprites, half of the life shows number 2; otherwise the one chosen at birth
        // stays.
        const Sprite& picture = sprites[animated ? std::min(int(share * float(sprites.size())), int(sprites.size()) - 1) : f.frame];
        brush.Paint(Rect::Around({}, picture.Size()), picture, ink);
    }
    brush.place = outer;
}

}  // namespace engine

using namespace engine;

CLASS(Particles, Renderer) {
    FIELDS(sprites, animated, rate, burst, duration, loops, plays_at_once, world, unscaled, life, life_spread, speed, speed_spread,
           direction, spread, gravity, damping, size, end_size, spin, end_colour, area);
    METHODS(Play, Stop, Emit, Clear);
}
