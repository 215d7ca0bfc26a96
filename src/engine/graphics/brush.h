// The painter's brush: it lays down quads and sends many at a time to the graphics card. World and interface share it.
// Whatever is called here without a screen costs nothing and touches no graphics card.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/graphics/assets.h"

namespace engine {

// A picture for the graphics card. It gets there when it is first painted with; before that it may not even be decoded.
struct Texture {
    using Pixels = std::vector<std::uint8_t>;  // four bytes a pixel (red, green, blue, alpha), from the upper left corner

    int width = 0, height = 0;

    Texture(int width, int height) : width(width), height(height) {}
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    void Write(int x, int y, int w, int h, const void* rgba);  // a part of it anew: letters that join others
    Pixels Read() const;                                       // what is on it now

private:
    friend class Brush;
    friend class Targets;
    friend std::shared_ptr<Texture> MakeTexture(int, int, std::function<Pixels()>);
    friend std::shared_ptr<Texture> MakeTarget(int, int);
    unsigned Ready();  // its name on the card
    unsigned Canvas();

    std::function<Pixels()> source;
    mutable Pixels pixels;
    bool target = false, changed = true;
    unsigned name = 0, canvas = 0;
};
std::shared_ptr<Texture> MakeTexture(int width, int height, const void* rgba);                       // copies the pixels
std::shared_ptr<Texture> MakeTexture(int width, int height, std::function<Texture::Pixels()> make);  // asked when it is needed
std::shared_ptr<Texture> LoadTexture(const std::string& png);  // none, with a line in the log, if it can't
std::shared_ptr<Texture> MakeTarget(int width, int height);    // for cameras to draw on

// How a quad is painted. Quads of different inks go to the card together.
struct Ink {
    Colour colour;                // times the picture
    Colour over = Colour::clear;  // covers the picture by its alpha: white for the flash of a hit
    float add = 0;                // 1: light that is added to what lies beneath
    bool gray = false;
    float lit = 0;  // in the world: how far the room's light reaches it

    Ink() = default;
    Ink(Colour colour) : colour(colour) {}
    Ink(Colour colour, const Material& material);
    Colour outline = Colour::clear;  // one pixel of the picture wide
};

// Corners: lower left, lower right, upper left, upper right.
using Corners = std::array<Vec2, 4>;
Corners CornersOf(Rect area);

class Brush {
public:
    Matrix place;                       // from the corners' space to the target's pixels, which count from its lower left corner
    Vec2 Size() const { return size; }  // of the target, in pixels

    void Paint(const Corners& corners, Colour colour);                                           // plain
    void Paint(const Corners& corners, const Texture& texture, Rect part, const Ink& ink = {});  // part in its pixels, from the upper left
    void Paint(const Corners& corners, const Texture& texture, Rect part, const Ink& ink, const std::array<Colour, 4>& tints);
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
    friend class Painter;
    friend class Targets;
    struct Corner {
        float x, y, u, v;
        std::uint8_t colour[4], over[4];
        std::uint8_t texture, gray, add, lit;
    };
    int Slot(const Texture& texture);
    void Quad(const Corners& corners, const Texture& texture, Rect part, const Ink& ink, const Colour* tints);

    Vec2 size;
    std::vector<Corner> corners;
    std::vector<const Texture*> textures;
    std::vector<Rect> clips;
    bool world = false;
};

}  // namespace engine
