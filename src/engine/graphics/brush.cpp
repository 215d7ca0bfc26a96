/*
 * Turns rectangles and pictures into quads of four corners, gathers them in memory and hands them
 * to OpenGL in batches. A textured Paint gets a number from Slot, then adds its pieces through
 * Quad; Flush binds the textures, sets the clip and lets Send upload and draw. The corners, the
 * taken slots and the target texture describe one batch and are emptied together by Flush. Slot,
 * Quad and the clip calls may flush on their own when the next quad doesn't fit the batch.
 */
#include "engine/graphics/brush.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

#include "engine/graphics/graphics_state.h"

namespace engine {

Corners CornersOf(Rect r) { return {{{r.x, r.y}, {r.x + r.w, r.y}, {r.x, r.y + r.h}, {r.x + r.w, r.y + r.h}}}; }

// Starts at one moved corner and widens over the four, so it also holds for turned areas: a unit
// square turned by 45 degrees gives sides of about 1.41.
Rect BoundsOf(const Matrix& m, Rect r) {
    Vec2 low = m * r.Min(), high = low;
    for (Vec2 c : CornersOf(r)) {
        const Vec2 p = m * c;
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// The layout is recorded for the vertex array and array buffer bound at this moment, so both must
// be bound before. Colours arrive in the shader as 0 to 1, while area and how keep their whole
// numbers.
void Brush::DescribeCorners() {
    auto field = [](GLuint i, GLint count, GLenum type, GLboolean share, std::size_t at) {
        glVertexAttribPointer(i, count, type, share, sizeof(Corner), reinterpret_cast<const void*>(at));
        glEnableVertexAttribArray(i);
    };
    field(0, 2, GL_FLOAT, false, offsetof(Corner, x));
    field(1, 2, GL_FLOAT, false, offsetof(Corner, u));
    field(2, 4, GL_UNSIGNED_SHORT, false, offsetof(Corner, area));
    field(3, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, colour));
    field(4, 4, GL_UNSIGNED_BYTE, true, offsetof(Corner, over));
    field(5, 4, GL_UNSIGNED_BYTE, false, offsetof(Corner, how));
    field(6, 1, GL_FLOAT, false, offsetof(Corner, hue));
}

// Rounds to the nearest step after clamping: .5 becomes 128, and 1.2 becomes 255.
static std::uint8_t Byte(float share) { return std::uint8_t(Clamp01(share) * 255 + .5f); }

// May flush, so it must be called before the quads that use its result. A texture the card has
// painted shares its batch with no other texture, hence the flushes on both ways between the two
// kinds.
int Brush::Slot(const Texture& texture) {
    GraphicsState* const graphics = GraphicsState::Now();
    if (!graphics) return 0;
    if (target && target != &texture) Flush();
    if (texture.target) {
        if (taken) Flush();
        target = &texture;
        return 0;
    }
    int slot = graphics->SlotOf(texture, taken);
    if (slot < 0) {
        // All usable slots belong to the batch. The flush empties `taken`, so the second try finds
        // one.
        Flush();
        slot = graphics->SlotOf(texture, taken);
    }
    textures[slot] = &texture;
    taken |= 1u << slot;
    return slot;
}

void Brush::Quad(const Corners& at, const Corners& texels, Rect part, int how, const Ink& ink, const Colour* colours) {
    if (corners.size() == GraphicsState::most_quads * 4) {
        // The caller got its slot before this flush, which forgets the slots and the target. They
        // are put back, or the quads still to come would be drawn without their texture being
        // bound.
        const unsigned still = taken;
        const Texture* const alone = target;
        Flush();
        taken = still, target = alone;
    }
    Corner c;
    c.area[0] = std::uint16_t(part.x), c.area[1] = std::uint16_t(part.y);
    // The right and far edges, not the width and height. Fractions are cut off.
    c.area[2] = std::uint16_t(part.x + part.w), c.area[3] = std::uint16_t(part.y + part.h);
    const float over[4] = {ink.over.r, ink.over.g, ink.over.b, ink.over.a};
    for (int i = 0; i < 4; ++i) c.over[i] = Byte(over[i]);
    c.how[0] = std::uint8_t(how), c.how[1] = Byte(ink.add), c.how[2] = Byte(ink.lit);
    // 127 stands for 1, which leaves room for saturations up to about 2.
    c.how[3] = std::uint8_t(Clamp(ink.saturation * 127, 0, 255) + .5f);
    c.hue = ink.hue * pi / 180;
    for (int i = 0; i < 4; ++i) {
        const Colour& colour = colours ? colours[i] : ink.colour;
        // Moved here and not in the shader, so `place` may change between quads of one batch.
        const Vec2 p = place * at[i];
        c.x = p.x, c.y = p.y, c.u = texels[i].x, c.v = texels[i].y;
        c.colour[0] = Byte(colour.r), c.colour[1] = Byte(colour.g), c.colour[2] = Byte(colour.b), c.colour[3] = Byte(colour.a);
        corners.push_back(c);
    }
}

// Without a texture there is no need for Slot: the shape's number goes where the slot would be,
// and the quad fits into any batch.
void Brush::Paint(const Corners& at, Colour colour) { Quad(at, {}, {}, plain, colour); }
void Brush::Paint(const Corners& at, const std::array<Colour, 4>& colours) { Quad(at, {}, {}, plain, {}, colours.data()); }

// A piece of a quad and of its picture: both run from 0 to 1.
static Vec2 Within(const Corners& c, Vec2 p) { return Lerp(Lerp(c[0], c[1], p.x), Lerp(c[2], c[3], p.x), p.y); }

void Brush::Paint(const Corners& at, const Texture& texture, Rect part, const Ink& ink) {
    if (ink.outline.a > 0 && part.w > 0 && part.h > 0) {
        Ink rim = ink;
        // The copies are covered wholly by the outline's colour, so only the picture's shape
        // remains. Clearing their own outline ends the recursion after one level.
        rim.over = ink.outline.Alpha(1), rim.colour.a *= ink.outline.a, rim.outline = Colour::clear, rim.hue = 0, rim.saturation = 1;
        // One pixel of the picture, measured along the quad's own sides: 16 pixels over 2 units
        // give steps of .125, also when it is turned.
        const Vec2 right = (at[1] - at[0]) / part.w, up = (at[2] - at[0]) / part.h;
        for (Vec2 by : {right, -right, up, -up}) Paint({{at[0] + by, at[1] + by, at[2] + by, at[3] + by}}, texture, part, rim);
    }
    // What was drawn on by the card lies there upside down.
    const float low = texture.target ? texture.height - part.y - part.h : part.y + part.h;
    // With y 10 and height 20, low and high are 30 and 10; in a target 100 high they are 70 and
    // 90.
    const float high = texture.target ? texture.height - part.y : part.y;
    const Corners texels = {{{part.x, low}, {part.x + part.w, low}, {part.x, high}, {part.x + part.w, high}}};
    const Rect area = {part.x, std::min(low, high), part.w, part.h};
    // Asked for after the outline, whose own painting may have flushed the batch.
    const int slot = Slot(texture);

    if (ink.ring < 1) {
        // Slices from the middle, clockwise from the top, each ending at the next corner at the latest.
        auto edge = [](float turn) {
            // Turn 0 points up. Dividing by the longer component puts the point on the border of
            // the unit square: an eighth of a turn gives its corner (1, 1).
            const Vec2 way = {Sin(turn * 360), Cos(turn * 360)};
            return Vec2{.5f, .5f} + way * (.5f / std::max(std::abs(way.x), std::abs(way.y)));
        };
        const Vec2 middle = {.5f, .5f};
        for (float from = 0; from < ink.ring;) {
            // Goes to the next eighth; the extra .001 keeps a rounded `from` from giving an empty
            // slice. A ring of .3 is cut at .125, .25 and .3.
            const float to = std::min(ink.ring, std::floor(from * 8 + 1.001f) / 8);
            const Vec2 a = edge(from), b = edge(to);
            // The last corner is given twice, so the second triangle of the quad has no area.
            Quad({{Within(at, middle), Within(at, a), Within(at, b), Within(at, b)}},
                 {{Within(texels, middle), Within(texels, a), Within(texels, b), Within(texels, b)}}, area, slot, ink);
            from = to;
        }
        // A ring isn't scrolled, and one of 0 or less draws nothing but its outline.
        return;
    }
    // Whole turns drop out: 1.25 becomes .25, and -.25 becomes .75.
    const Vec2 by = {ink.offset.x - std::floor(ink.offset.x), ink.offset.y - std::floor(ink.offset.y)};
    if (by == Vec2()) return Quad(at, texels, area, slot, ink);
    // Scrolled: what leaves on one side comes back on the other.
    for (int right = 0; right < 2; ++right)
        for (int up = 0; up < 2; ++up) {
            // With by.x at .25, the left piece covers 0 to .75 and shows .25 to 1 of the picture;
            // the right one covers the rest and shows 0 to .25.
            const Rect piece = {right ? 1 - by.x : 0, up ? 1 - by.y : 0, right ? by.x : 1 - by.x, up ? by.y : 1 - by.y};
            // When it scrolls in one direction only, two of the four pieces are empty.
            if (piece.w <= 0 || piece.h <= 0) continue;
            const Corners shares = CornersOf(piece);
            Corners to, from;
            for (int i = 0; i < 4; ++i) {
                to[i] = Within(at, shares[i]);
                from[i] = Within(texels, shares[i] + by - Vec2{float(right), float(up)});
            }
            Quad(to, from, area, slot, ink);
        }
}

void Brush::Paint(Rect area, const Sprite& sprite, const Ink& ink) {
    if (sprite && sprite->texture) Paint(CornersOf(area), *sprite->texture, sprite->area, ink);
}

// Cuts area and picture into three columns and three rows. Corners keep their proportions, edges
// stretch along one direction, and the middle stretches along both.
void Brush::PaintSliced(Rect area, const Sprite& sprite, float pixel, const Ink& ink, bool centre) {
    if (!sprite || !sprite->texture) return;
    const Rect from = sprite->area;
    const Vec2 low = sprite->border_low, high = sprite->border_high;
    // Where there is no room for both borders they shrink together.
    const float sx = std::min(pixel, low.x + high.x > 0 ? area.w / (low.x + high.x) : pixel);
    // Borders of 8 and 8 at pixel 1 in a height of 10 get .625, so each is 5 high and nothing is
    // left between them.
    const float sy = std::min(pixel, low.y + high.y > 0 ? area.h / (low.y + high.y) : pixel);
    const float x[4] = {area.x, area.x + low.x * sx, area.x + area.w - high.x * sx, area.x + area.w};
    const float y[4] = {area.y, area.y + low.y * sy, area.y + area.h - high.y * sy, area.y + area.h};
    const float u[4] = {from.x, from.x + low.x, from.x + from.w - high.x, from.x + from.w};
    // Counts down while y counts up, because the picture's rows are measured from its upper edge.
    // Hence v[j + 1] is the upper edge of a piece.
    const float v[4] = {from.y + from.h, from.y + from.h - low.y, from.y + high.y, from.y};
    for (int i = 0; i < 3; ++i)
        for (int j = 0; j < 3; ++j) {
            const Rect to = {x[i], y[j], x[i + 1] - x[i], y[j + 1] - y[j]};
            if (to.w <= 0 || to.h <= 0 || (!centre && i == 1 && j == 1)) continue;
            Paint(CornersOf(to), *sprite->texture, {u[i], v[j + 1], u[i + 1] - u[i], v[j] - v[j + 1]}, ink);
        }
}

void Brush::PaintTiled(Rect area, const Sprite& sprite, float pixel, const Ink& ink) {
    // A tile without size would keep the loops below from ever ending.
    if (!sprite || !sprite->texture || sprite->area.w <= 0 || sprite->area.h <= 0 || pixel <= 0) return;
    const Rect from = sprite->area;
    const float w = from.w * pixel, h = from.h * pixel;
    // The thousandth of a tile absorbs rounding, which could otherwise add a sliver at the end.
    for (float y = 0; y < area.h - h / 1000; y += h)
        for (float x = 0; x < area.w - w / 1000; x += w) {
            // The last tiles are cut, not squeezed: with tiles 10 wide in 25, the third shows
            // half. A cut row keeps the lower part of the picture.
            const float right = std::min(1.f, (area.w - x) / w), up = std::min(1.f, (area.h - y) / h);
            Paint(CornersOf({area.x + x, area.y + y, w * right, h * up}), *sprite->texture,
                  {from.x, from.y + from.h * (1 - up), from.w * right, from.h * up}, ink);
        }
}

void Brush::PushClip(Rect area) {
    // What was gathered so far still belongs to the former clip.
    Flush();
    if (!clips.empty()) {
        const Rect& outer = clips.back();
        const Vec2 low = {std::max(area.x, outer.x), std::max(area.y, outer.y)};
        const Vec2 high = {std::min(area.x + area.w, outer.x + outer.w), std::min(area.y + area.h, outer.y + outer.h)};
        // Areas that don't meet give a size of 0, which hides everything; glScissor rejects
        // negative sizes.
        area = {low.x, low.y, std::max(0.f, high.x - low.x), std::max(0.f, high.y - low.y)};
    }
    clips.push_back(area);
}

void Brush::PopClip() {
    Flush();
    if (!clips.empty()) clips.pop_back();
}

// Without a graphics state the quads are dropped, so they don't pile up.
void Brush::Flush() {
    GraphicsState* const graphics = GraphicsState::Now();
    if (graphics && !corners.empty()) {
        for (unsigned slot = 0; slot < textures.size(); ++slot)
            if (taken >> slot & 1) GraphicsState::Put(*textures[slot], int(slot));
        if (target) GraphicsState::Put(*target, GraphicsState::target_unit);
        if (!clips.empty()) {
            const Rect& r = clips.back();
            const int x = int(std::lround(r.x)), y = int(std::lround(r.y));
            glEnable(GL_SCISSOR_TEST);
            // Rounds the edges rather than the size, so neighbouring clips meet: 10.4 with width
            // 10.2 runs from 10 to 21.
            glScissor(x, y, int(std::lround(r.x + r.w)) - x, int(std::lround(r.y + r.h)) - y);
        }
        Send(*graphics, program, target ? GraphicsState::one_target : GraphicsState::ReachOf(taken));
        if (!clips.empty()) glDisable(GL_SCISSOR_TEST);
    }
    corners.clear();
    taken = 0, target = nullptr;
}

// Expects the shared vertex array and array buffer to be bound still. Four corners take six
// indices from the list made beforehand. The corners stay; clearing them is the caller's task.
void Brush::Send(GraphicsState& graphics, int program, int reach) {
    graphics.Use(GraphicsState::Program(program), GraphicsState::Reach(reach), size);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Corner)), corners.data(), GL_STREAM_DRAW);
    glDrawElements(GL_TRIANGLES, GLsizei(corners.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    ++graphics.calls;
}

}  // namespace engine
