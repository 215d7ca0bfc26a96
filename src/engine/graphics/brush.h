// The painter's brush: it lays down quads and sends many at a time to the graphics card. World and interface share it.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/assets.h"
#include "engine/graphics/texture.h"

namespace engine {

// How a quad is painted. Quads of different inks go to the card together.
struct Ink {
    Colour colour;                   // times the picture
    Colour over = Colour::clear;     // covers the picture by its alpha: white for the flash of a hit
    Colour outline = Colour::clear;  // around it, one of its pixels wide
    float add = 0;                   // 1: light that is added to what lies beneath
    float saturation = 1;            // 0: grey
    float hue = 0;                   // turned by so many degrees
    float lit = 0;                   // in the world: how far the room's light reaches it
    float ring = 1;                  // the share of it that is seen, clockwise from the top
    Vec2 offset;                     // scrolls the picture within its area, by shares of it

    Ink() = default;
    Ink(Colour colour) : colour(colour) {}
    Ink(Colour colour, const Material& material);
};

// Lower left, lower right, upper left, upper right.
using Corners = std::array<Vec2, 4>;
Corners CornersOf(Rect area);
Rect BoundsOf(const Matrix& moved_by, Rect area);  // the upright rectangle around it

class Brush {
public:
    Matrix place;                       // from the corners' space to the target's pixels, which count from its lower left corner
    Vec2 Size() const { return size; }  // of the target, in pixels

    void Paint(const Corners& corners, Colour colour);  // plain
    void Paint(const Corners& corners, const std::array<Colour, 4>& colours);
    void Paint(const Corners& corners, const Texture& texture, Rect part, const Ink& ink = {});  // part in its pixels, from the upper left
    void Paint(Rect area, Colour colour) { Paint(CornersOf(area), colour); }

    // A sprite stretched over the area, or with its borders kept, or repeated. `pixel` is the size of one of its pixels.
    void Paint(Rect area, const Sprite& sprite, const Ink& ink = {});
    void PaintSliced(Rect area, const Sprite& sprite, float pixel, const Ink& ink = {}, bool centre = true);
    void PaintTiled(Rect area, const Sprite& sprite, float pixel, const Ink& ink = {});

    // Nothing is painted outside; areas within areas, in the target's pixels.
    void PushClip(Rect area);
    void PopClip();

    void Flush();  // to the card, now

private:
    friend class GraphicsState;
    friend class Painter;
    friend class RoomLight;
    friend class SpriteRenderer;
    friend class TileMap;
    friend struct Band;

    enum Shape { plain = 100, sun = 101 };  // in place of a texture
    struct Corner {
        float x, y, u, v;
        std::uint16_t area[4];
        std::uint8_t colour[4], over[4], how[4];
        float hue;
    };
    static void DescribeCorners();
    int Slot(const Texture& texture);
    void Send(class GraphicsState& graphics, int program, int reach);
    // Texels belong to the corners; with a shape they are what its shader makes of them.
    void Quad(const Corners& corners, const Corners& texels, Rect part, int how, const Ink& ink, const Colour* colours = nullptr);

    int program = 0;  // of the card
    Vec2 size;
    std::vector<Corner> corners;
    std::array<const Texture*, 8> textures;  // by slot
    unsigned taken = 0;                      // slots, a bit each
    const Texture* target = nullptr;         // one that the card has painted goes alone
    std::vector<Rect> clips;
};

}  // namespace engine
