// Components that draw something in the world.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/object.h"
#include "engine/graphics/assets.h"

namespace engine {

// The game names its sorting layers, from back to front; "Default" is one of them. Within one it goes by order, then by depth: what
// stands lower on the screen is drawn later. In the one for `figures`, each Figure (figure.h) is drawn as one thing.
void SetSortingLayers(std::vector<std::string> names, std::string_view figures);
int SortingLayer(std::string_view name);
int FiguresLayer();

class Renderer : public Component {
public:
    std::string sorting_layer = "Default";
    int order = 0;
    float depth = 0;  // added to the height at which it stands, for sorting
    Colour colour;
    Material material;  // none: "normal"
    float lit = 0;      // how far the room's light reaches it: stone 1, things .6; whatever lives keeps its own colours
    float glow = 0;     // how strongly it shines into the dusk, in its own colour: 1 for a spark, 2 for a flash
    float shadow = 0;   // how long the shadow is that the low sun makes it throw: 1 as long as its height asks for
    float lift = 0;     // units above the floor, where its shadow stays

    void SetSortingLayer(const std::string& name);
    void SetAlpha(float alpha) { colour.a = alpha; }
    virtual Rect Bounds() const = 0;  // in the world

protected:
    void Switched(bool on) override;
    enum Kinds { a_thing, a_mask, a_text };

private:
    friend class Painter;
    friend class RoomLight;
    virtual void Draw(class Brush& brush) = 0;
    virtual void CastShadow(class Brush&) {}
    virtual Sprite Shining() const { return {}; }  // the picture whose colours its glow takes
    virtual Vec2 Span() const { return {}; }       // of something long, from its place to its far end: it glows along that
    virtual Kinds Kind() const { return a_thing; }
    virtual int Masked() const { return 0; }
    virtual bool Moves() const { return false; }
    virtual void Step(float, float) {}  // of those that move: game and real seconds, each frame, also without a screen
    int Layer();
    int layer_index = 0;
    int place = -1;  // among all that are drawn
};

class SpriteRenderer : public Renderer {
public:
    Sprite sprite;
    bool flip_x = false, flip_y = false;
    Vec2 size;  // in units, for tiled and sliced drawing; zero: the sprite's own
    bool tiled = false;
    int mask = 0;  // 1: seen only inside sprite masks, 2: only outside
    Rect Bounds() const override;

private:
    void Draw(Brush& brush) override;
    void CastShadow(Brush& brush) override;
    Sprite Shining() const override { return sprite; }
    int Masked() const override { return mask; }
    Rect Area() const;  // before it is turned and placed
    Matrix Place() const;
};

// Where it covers the screen, masked sprites are seen, or not.
class SpriteMask : public Renderer {
public:
    Sprite sprite;
    Rect Bounds() const override;

private:
    Kinds Kind() const override { return a_mask; }
    void Draw(Brush& brush) override;
};

// Many pictures on a grid in one go: floors and walls.
class TileMap : public Renderer {
public:
    int left = 0, low = 0, columns = 0;  // the cells' lower left corner, and how many lie in a row
    std::vector<Sprite> cells;           // row after row, from below

    void Set(int x, int y, Sprite sprite);  // the cell's lower left corner lies on (x, y); none clears it
    Sprite At(int x, int y) const;
    void Clear();
    Rect Bounds() const override;

private:
    void Draw(Brush& brush) override;
    void CastShadow(Brush& brush) override;
    int Rows() const { return columns ? int(cells.size()) / columns : 0; }
};

class LineRenderer : public Renderer {
public:
    std::vector<Vec2> points;
    bool world = true;  // the points' space
    float width = .1f, end_width = .1f;
    Colour end_colour;
    Sprite sprite;  // repeated along the line; none: plain colour
    Rect Bounds() const override;

private:
    void Draw(Brush& brush) override;
};

// What a moving thing leaves behind.
class TrailRenderer : public Renderer {
public:
    float time = .3f;  // seconds until a piece is gone
    float width = .25f, end_width = 0;
    Colour end_colour{1, 1, 1, 0};
    void Clear();
    Rect Bounds() const override;

private:
    void Switched(bool on) override;
    void Draw(Brush& brush) override;
    bool Moves() const override { return true; }
    void Step(float seconds, float real) override;
    std::vector<std::pair<Vec2, float>> points;  // and their ages, the youngest last
};

// Small things that fly off: sparks, dust, leaves.
class Particles : public Renderer {
public:
    std::vector<Sprite> sprites;  // a frame each, or one drawn at random
    bool animated = false;        // through the frames over a particle's life
    float rate = 0;               // a second, while it plays
    int burst = 0;                // at once, when it begins
    float duration = 1;
    bool loops = false, plays_at_once = true, world = true, unscaled = false;
    float life = .5f, life_spread = 0;  // seconds, and up to so much more
    float speed = 1, speed_spread = 0;
    float direction = 90, spread = 360;  // degrees
    float gravity = 0, damping = 0;
    float size = 1, end_size = 1, spin = 0;
    float start_angle = 0;  // degrees by which new ones that do not spin are turned
    Colour end_colour{1, 1, 1, 0};
    Vec2 area;  // they begin somewhere in it

    void Play();
    void Stop();  // those that fly go on
    void Emit(int count);
    void Clear();
    bool Playing() const { return playing; }
    bool Alive() const { return playing || !flying.empty(); }
    Rect Bounds() const override;

private:
    void Switched(bool on) override;
    void Draw(Brush& brush) override;
    bool Moves() const override { return true; }
    void Step(float seconds, float real) override;
    struct Flying {
        Vec2 at, velocity;
        float age, life, size, angle, spin;
        int frame;
    };
    std::vector<Flying> flying;
    float since = 0, owed = 0;
    bool playing = false;
};

// Letters in the world, above everything else in it: damage numbers, names.
class TextRenderer : public Renderer {
public:
    std::string text;   // with the marks of rich text
    float size = .5f;   // height of a line in units
    float outline = 1;  // pixels of ink around the letters
    int align = 1;      // 0 left, 1 centre, 2 right of where it stands
    Rect Bounds() const override;

private:
    Kinds Kind() const override { return a_text; }
    void Draw(Brush& brush) override;
    const struct Typeset& Set(float pixels) const;  // pixels of the screen in a unit; 0: whatever it was
    struct Letters;
    mutable std::shared_ptr<Letters> letters;
};

// A lamp: stone around it turns warm, and it glows.
class Lamp : public Component {
public:
    float radius = 6.9f;  // units that its warmth reaches over the floor
    float warmth = 2.8f;  // 1 turns stone to plum, 2 to coral, 3 to amber; 0 leaves it blue
    Colour colour{1, .67f, .31f};
    float strength = 1;
    float flicker = .06f;
    Vec2 flame{0, 1.2f};  // from where it stands
    float halo = 0;       // units around the flame that shine in its colour; 0: a third of the radius

protected:
    void Switched(bool on) override;

private:
    friend class RoomLight;
    int place = -1;
};

// The evening sun falling through a window of three by two panes onto the floor. It stands where the wall meets the floor.
class SunWindow : public Component {
public:
    Vec2 size{2.25f, 4.9f};  // the patch of light: across, and down the floor
    Colour colour{.43f, .16f, .2f};
    float strength = 1;
    float right = 1e9f;  // where in the world the room ends; no light falls beyond

protected:
    void Switched(bool on) override;

private:
    friend class RoomLight;
    int place = -1;
};

}  // namespace engine
