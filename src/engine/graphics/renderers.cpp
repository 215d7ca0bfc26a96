/*
 * Looks after the sorting layers and draws sprites, masks, tile maps, lines and trails, with the
 * shadows of sprites and maps. The painter asks a renderer for its layer and bounds, then calls
 * Draw with a brush that leads from units to the screen; RoomLight calls CastShadow with one that
 * leads to the shadow target. Most drawing here steps into the object's space for a while and then
 * puts the brush back. Lines and trails share Band, which cuts a row of points into quads.
 */
#include "engine/graphics/renderers.h"

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/graphics/brush.h"
#include "engine/graphics/light.h"

namespace engine {

struct SortingLayers {
    std::vector<std::string> names{"Default"};
    // Both are indices into names, whose order is the order of drawing. While figures is -1, no
    // layer counts as that of the figures.
    int usual = 0, figures = -1;

    int Find(std::string_view name) const {
        const auto found = std::find(names.begin(), names.end(), name);
        return found == names.end() ? -1 : int(found - names.begin());
    }
    static SortingLayers& Get() {
        static SortingLayers layers;
        return layers;
    }
};

void SetSortingLayers(std::vector<std::string> names, std::string_view figures) {
    SortingLayers& layers = SortingLayers::Get();
    layers.names = std::move(names);
    // If the names have no "Default", the first one takes its part.
    layers.usual = std::max(0, layers.Find("Default"));
    layers.figures = layers.Find(figures);
}
int SortingLayer(std::string_view name) {
    const SortingLayers& layers = SortingLayers::Get();
    if (const int found = layers.Find(name); found >= 0) return found;
    // An empty name quietly means the usual layer; an unknown one means it too, but with a
    // warning.
    if (!name.empty()) LogOnce(LogKind::warning, "There is no sorting layer \"" + std::string(name) + "\"");
    return layers.usual;
}
int FiguresLayer() { return SortingLayers::Get().figures; }

int Renderer::Layer() {
    const auto& names = SortingLayers::Get().names;
    // The index is kept, but checked against the name each time, so it stays right when the list
    // or the renderer's layer changes. A name that isn't in the list is looked up again at each
    // call.
    if (layer_index >= int(names.size()) || names[layer_index] != sorting_layer) layer_index = SortingLayer(sorting_layer);
    return layer_index;
}
void Renderer::SetSortingLayer(const std::string& name) { sorting_layer = name; }

static Ink InkOf(const Renderer& r) {
    Ink ink(r.colour, r.material);
    ink.lit = r.lit;
    return ink;
}

// Paints in the space of an object.
struct Within {
    Brush& brush;
    Matrix outer;
    // The former place comes back when this goes out of scope, whichever way the function is left.
    Within(Brush& brush, const Matrix& inner) : brush(brush), outer(brush.place) { brush.place = outer * inner; }
    ~Within() { brush.place = outer; }
};

Rect SpriteRenderer::Area() const {
    if (!sprite) return {};
    const Vec2 own = sprite.Size(), shown = size == Vec2() ? own : size;
    // The pivot below is divided by this size.
    if (own.x <= 0 || own.y <= 0) return {};
    // The pivot is given in pixels and moves along when the sprite is stretched: in the middle of
    // a sprite 2 wide that is shown 6 wide, it lies at 3, so the area begins at -3.
    const Vec2 pivot = {sprite->pivot.x / pixels_per_unit * shown.x / own.x, sprite->pivot.y / pixels_per_unit * shown.y / own.y};
    return {-pivot.x, -pivot.y, shown.x, shown.y};
}
Matrix SpriteRenderer::Place() const {
    const Matrix& world = object()->World();
    // Mirrored before the world's matrix, so the picture turns over around its pivot and stays in
    // place.
    return flip_x || flip_y ? world * Matrix{flip_x ? -1.f : 1.f, 0, 0, flip_y ? -1.f : 1.f, 0, 0} : world;
}
Rect SpriteRenderer::Bounds() const { return BoundsOf(Place(), Area()); }

void SpriteRenderer::Draw(Brush& brush) {
    if (!sprite) return;
    const Within within(brush, Place());
    const Ink ink = InkOf(*this);
    if (size == Vec2())
        brush.Paint(Area(), sprite, ink);
    else if (tiled)
        brush.PaintTiled(Area(), sprite, 1 / pixels_per_unit, ink);
    else
        brush.PaintSliced(Area(), sprite, 1 / pixels_per_unit, ink);
}

// The silhouette falls over the floor, away from the low sun, and pales towards its head.
void SpriteRenderer::CastShadow(Brush& brush) {
    // What is nearly invisible throws no shadow.
    if (!sprite || !sprite->texture || colour.a < .3f) return;
    // The corners are brought into the world here, so the brush keeps its place and no Within is
    // needed.
    const Matrix place = Place();
    const float top = place.y, floor = top - lift, pixel = 1 / pixels_per_unit;
    Corners corners = CornersOf(Area());
    Colour strength[4];
    for (int i = 0; i < 4; ++i) {
        const Vec2 at = place * corners[i];
        const float height = at.y - top;
        // Height is counted from the pivot. With shadow 1, a corner 2 above it lands 1.52 to the
        // right of its x and 1.16 below the floor line; one at the pivot's height stays at the
        // foot.
        corners[i] = Vec2{at.x, floor + pixel} + RoomLight::fall * (height * shadow);
        strength[i] = Colour(0, 0, 0, height > 0 ? .59f : 1);
    }
    const Rect from = sprite->area;
    // The lower two corners come first and take the far edge of the area, as pictures count their
    // rows from the top.
    brush.Quad(corners, {{{from.x, from.y + from.h}, {from.x + from.w, from.y + from.h}, {from.x, from.y}, {from.x + from.w, from.y}}},
               from, brush.Slot(*sprite->texture), {}, strength);
    // A little shade underfoot ties it to the floor.
    const Rect shown = Bounds();
    brush.Quad(CornersOf(Rect::Around({shown.x + shown.w / 2, floor + pixel}, {shown.w * .84f, 7 * pixel})), CornersOf({-1, -1, 2, 2}), {},
               Brush::plain, Colour::black);
}

Rect SpriteMask::Bounds() const {
    if (!sprite) return {};
    const Vec2 size = sprite.Size();
    return BoundsOf(object()->World(), {-sprite->pivot.x / pixels_per_unit, -sprite->pivot.y / pixels_per_unit, size.x, size.y});
}
void SpriteMask::Draw(Brush& brush) {
    if (!sprite) return;
    const Within within(brush, object()->World());
    const Vec2 size = sprite.Size();
    brush.Paint(Rect{-sprite->pivot.x / pixels_per_unit, -sprite->pivot.y / pixels_per_unit, size.x, size.y}, sprite);
}

void TileMap::Set(int x, int y, Sprite sprite) {
    const int rows = Rows();
    if (x < left || y < low || x >= left + columns || y >= low + rows) {
        // Emptying a cell outside the map changes nothing, so it needn't grow.
        if (!sprite) return;
        // Room to grow, so that filling a map cell by cell is no work.
        const int slack = 8;
        int from_x = x, from_y = y, to_x = x + slack, to_y = y + slack;
        if (columns) {
            // It grows on the side where the cell lies: with left 0 and 8 columns, x 10 makes it
            // reach from 0 to 18, and x -1 from -9 to 8.
            from_x = x < left ? x - slack : left, to_x = x >= left + columns ? x + slack : left + columns;
            from_y = y < low ? y - slack : low, to_y = y >= low + rows ? y + slack : low + rows;
        }
        const int wide = to_x - from_x;
        std::vector<Sprite> more(std::size_t(wide) * (to_y - from_y));
        // Rows get longer, so the old ones are copied one by one to their new beginnings.
        for (int row = 0; row < rows; ++row)
            std::copy_n(&cells[std::size_t(row) * columns], columns, &more[std::size_t(row + low - from_y) * wide + left - from_x]);
        cells = std::move(more);
        // These three give the cells their meaning and must change together with them.
        left = from_x, low = from_y, columns = wide;
    }
    cells[std::size_t(y - low) * columns + x - left] = sprite;
}
Sprite TileMap::At(int x, int y) const {
    if (x < left || y < low || x >= left + columns || y >= low + Rows()) return {};
    return cells[std::size_t(y - low) * columns + x - left];
}
void TileMap::Clear() { cells.clear(), left = low = columns = 0; }
Rect TileMap::Bounds() const { return BoundsOf(object()->World(), {float(left), float(low), float(columns), float(Rows())}); }

void TileMap::Draw(Brush& brush) {
    const Ink ink = InkOf(*this);
    const Within within(brush, object()->World());
    // The canvas, led back into the map's own cells, so that a large map costs no more than what
    // is seen of it. It needs the place that Within has just set.
    const Rect seen = BoundsOf(brush.place.Inverse(), {0, 0, brush.Size().x, brush.Size().y});
    const int from_x = std::max(left, int(std::floor(seen.x)) - 1), to_x = std::min(left + columns, int(std::ceil(seen.x + seen.w)));
    // Two rows more below, as tall pictures reach up into the view: if it begins at 5.3, drawing
    // begins at row 3.
    const int from_y = std::max(low, int(std::floor(seen.y)) - 2), to_y = std::min(low + Rows(), int(std::ceil(seen.y + seen.h)));
    // From the top, as taller pictures reach into the cell above.
    for (int y = to_y - 1; y >= from_y; --y)
        for (int x = from_x; x < to_x; ++x)
            if (const Sprite cell = At(x, y)) brush.Paint({float(x), float(y), cell.Size().x, cell.Size().y}, cell, ink);
}

// A wall's shade lies along its foot and its right side; where the map ends, nobody knows what lies beyond.
void TileMap::CastShadow(Brush& brush) {
    const Within within(brush, object()->World());
    const Rect seen = BoundsOf(brush.place.Inverse(), {0, 0, brush.Size().x, brush.Size().y});
    const int from_x = std::max(left, int(std::floor(seen.x)) - 1), to_x = std::min(left + columns, int(std::ceil(seen.x + seen.w)));
    // One row more above, as its shade falls down into the view; the column more on the left is
    // there for the shade to the right.
    const int from_y = std::max(low, int(std::floor(seen.y))), to_y = std::min(low + Rows(), int(std::ceil(seen.y + seen.h)) + 1);
    auto strip = [&](float x, float y, float w, float h) { brush.Quad(CornersOf({x, y, w, h}), {}, {}, Brush::plain, Colour::black); };
    for (int y = from_y; y < to_y; ++y)
        for (int x = from_x; x < to_x; ++x) {
            if (!At(x, y)) continue;
            // A strip is laid where the neighbour is empty but still inside the map, so walls side
            // by side throw none on each other.
            if (y > low && !At(x, y - 1)) strip(float(x), float(y) - shadow, 1, shadow);
            if (x + 1 < left + columns && !At(x + 1, y)) strip(float(x + 1), float(y), shadow, 1);
        }
}

// A band along points, wide at its start and narrow at its end, or the other way round.
struct Band {
    float width, end_width;
    Colour colour, end_colour;
    Sprite sprite;
    Ink ink;

    void Paint(Brush& brush, const std::vector<Vec2>& points) const {
        if (points.size() < 2) return;
        float whole = 0;
        for (std::size_t i = 1; i < points.size(); ++i) whole += Distance(points[i - 1], points[i]);
        // The shares below are divided by this length.
        if (whole <= 0) return;
        const bool pictured = sprite && sprite->texture && sprite->area.h > 0;
        // The picture keeps its shape: as wide as the band, repeated along it.
        const float piece = pictured ? std::max(.05f, std::max(width, end_width) * sprite->area.w / sprite->area.h) : whole;
        auto side = [&](std::size_t i) {  // out of the middle, evenly around bends
            const Vec2 before = i ? (points[i] - points[i - 1]).Normalized() : Vec2(),
                       after = i + 1 < points.size() ? (points[i + 1] - points[i]).Normalized() : Vec2();
            const Vec2 along = (before + after).Normalized();
            // At a bend the edge must reach out further for the band to keep its width: at a right
            // angle .5 / .707 = .707 instead of .5. Sharp bends stop at 1. At the ends one
            // direction is zero, and the other gives .5.
            const float bend = std::max(.5f, std::max(Dot(along, before), Dot(along, after)));
            return Vec2{-along.y, along.x} * (.5f / bend);
        };
        // The offset counts in pictures: .25 moves the pattern by a quarter of one.
        const float scroll = pictured ? ink.offset.x * piece : 0;
        float done = 0;
        for (std::size_t i = 1; i < points.size(); ++i) {
            const float length = Distance(points[i - 1], points[i]);
            // Two points in one place give no direction, and there would be a division by zero
            // below.
            if (length <= 0) continue;
            const Vec2 from_side = side(i - 1), to_side = side(i);
            for (float from = 0; from < length;) {
                // start is where the current picture begins. The small addition keeps rounding
                // from putting a joint back into the picture before it.
                const float along = done + from + scroll, start = std::floor(along / piece + 1e-4f) * piece;
                // A quad ends with the picture or with the segment: with pieces of 1 and a first
                // segment of 2.5 they are 0 to 1, 1 to 2 and 2 to 2.5, and the next segment begins
                // with the missing half. The least step keeps the loop moving.
                const float to = pictured ? std::min(length, from + std::max(1e-3f, start + piece - along)) : length;
                auto end = [&](float at, Vec2& low, Vec2& high, Colour& tint) {
                    // Width and colour change over the whole band, the position within this
                    // segment.
                    const float share = (done + at) / whole, here = at / length;
                    const Vec2 middle = Lerp(points[i - 1], points[i], here),
                               out = Lerp(from_side, to_side, here) * Lerp(width, end_width, share);
                    low = middle - out, high = middle + out, tint = Lerp(colour, end_colour, share);
                };
                Corners corners;
                std::array<Colour, 4> tints;
                end(from, corners[0], corners[2], tints[0]);
                end(to, corners[1], corners[3], tints[1]);
                tints[2] = tints[0], tints[3] = tints[1];
                if (pictured) {
                    const Rect area = sprite->area;
                    // Where the small addition above has rounded up, along lies a little before
                    // start, and u must not leave the area.
                    const float u = area.x + area.w * std::max(0.f, along - start) / piece, u2 = u + area.w * (to - from) / piece;
                    brush.Quad(corners, {{{u, area.y + area.h}, {u2, area.y + area.h}, {u, area.y}, {u2, area.y}}}, area,
                               brush.Slot(*sprite->texture), ink, tints.data());
                } else {
                    brush.Quad(corners, {}, {}, Brush::plain, ink, tints.data());
                }
                from = to;
            }
            done += length;
        }
    }
};

static Rect Around(const std::vector<Vec2>& points, float width) {
    if (points.empty()) return {};
    Vec2 low = points[0], high = low;
    for (Vec2 p : points) low = {std::min(low.x, p.x), std::min(low.y, p.y)}, high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    // At the sharpest bend the edge reaches one whole width from the middle (.5 / .5), and that is
    // the margin.
    return {low.x - width, low.y - width, high.x - low.x + 2 * width, high.y - low.y + 2 * width};
}

Rect LineRenderer::Bounds() const {
    const Rect own = Around(points, std::max(width, end_width));
    return world ? own : BoundsOf(object()->World(), own);
}
void LineRenderer::Draw(Brush& brush) {
    // Points in the world are drawn where they are, whatever the object does.
    const Within within(brush, world ? Matrix() : object()->World());
    const Ink ink = InkOf(*this);
    Band{width, end_width, ink.colour, end_colour, sprite, ink}.Paint(brush, points);
}

void TrailRenderer::Clear() { points.clear(); }
void TrailRenderer::Switched(bool on) {
    // Emptied both ways, or a band would stretch from where the object was last seen to where it
    // appears.
    Clear();
    Renderer::Switched(on);
}
void TrailRenderer::Step(float seconds, float) {
    for (auto& [at, age] : points) age += seconds;
    // The old points go first. When a thing stands still, its trail runs out, and then a single
    // new point is set at its place.
    std::erase_if(points, [&](auto& p) { return p.second >= time; });
    const Vec2 at = Position();
    // Points closer than .04 would add quads but no shape.
    if (points.empty() || Distance(points.back().first, at) > .04f) points.push_back({at, 0});
}
Rect TrailRenderer::Bounds() const {
    // The object itself belongs to the trail, which reaches it even between two points.
    std::vector<Vec2> all = {Position()};
    for (const auto& [at, age] : points) all.push_back(at);
    return Around(all, std::max(width, end_width));
}
void TrailRenderer::Draw(Brush& brush) {
    std::vector<Vec2> along = {Position()};
    // From the newest to the oldest, so width lies at the object and end_width at the tail. A
    // point that equals the one before it is left out.
    for (std::size_t i = points.size(); i-- > 0;)
        if (!(points[i].first == along.back())) along.push_back(points[i].first);
    const Ink ink = InkOf(*this);
    Band{width, end_width, ink.colour, end_colour, {}, ink}.Paint(brush, along);
}

}  // namespace engine

using namespace engine;

CLASS(Renderer, Component) {
    FIELDS(sorting_layer, order, depth, colour, material, lit, glow, shadow, lift);
    METHODS(SetSortingLayer, SetAlpha);
}
CLASS(SpriteRenderer, Renderer) { FIELDS(sprite, flip_x, flip_y, size, tiled, mask); }
CLASS(SpriteMask, Renderer) { FIELDS(sprite); }
CLASS(TileMap, Renderer) {
    FIELDS(left, low, columns, cells);
    METHODS(Clear);
}
CLASS(LineRenderer, Renderer) { FIELDS(points, world, width, end_width, end_colour, sprite); }
CLASS(TrailRenderer, Renderer) {
    FIELDS(time, width, end_width, end_colour);
    METHODS(Clear);
}
CLASS(Lamp, Component) { FIELDS(radius, warmth, colour, strength, flicker, flame, halo); }
CLASS(SunWindow, Component) { FIELDS(size, colour, strength); }
