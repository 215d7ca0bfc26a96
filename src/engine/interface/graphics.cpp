// What graphics look like, and the painter that goes through them.
#include <algorithm>
#include <cmath>

#include "engine/graphics/camera.h"
#include "engine/graphics/painter.h"
#include "engine/input/input.h"
#include "engine/interface/layout.h"
#include "engine/text/typeset.h"

namespace engine {

CLASS(Graphic, Component) { FIELDS(colour, material, touchable); }
CLASS(Image, Graphic) {
    FIELDS(sprite, kind, fill, amount, keep_ratio, pixel);
    METHODS(SetNativeSize);
}
CLASS(RawImage, Graphic) { FIELDS(part); }
CLASS(Text, Graphic) {
    FIELDS(text, size, align, vertical, wraps, best_fit, least, spacing, outline, outline_colour, rich);
    METHODS(SetText);
}
using ImageKind = Image::Kind;
ENUM(ImageKind) { VALUES(simple, sliced, tiled, filled); }
using ImageFill = Image::Fill;
ENUM(ImageFill) { VALUES(right, left, up, down, around); }
using TextAlign = Text::Align;
ENUM(TextAlign) { VALUES(left, centre, right); }

// The brush's tint brings in what the layout worked out for this node, such as a faded group or a
// pressed button, so a graphic's own colour stays unchanged.
static Ink InkOf(const Graphic& graphic, const CanvasBrush& brush) { return Ink(graphic.colour * brush.tint, graphic.material); }

// --- Pictures ---

Vec2 Image::NaturalSize(float) const { return sprite ? sprite->area.Size() * pixel : Vec2(); }
// Without a Place or a sprite the size stays as it is. NaturalSize ignores its width here, so 0
// will do.
void Image::SetNativeSize() {
    if (const Ref<Place> place = Get<Place>(); place && sprite) place->SetSize(NaturalSize(0));
}

// The part of an area, and of the picture on it, that is filled.
static Rect Filled(Rect r, Image::Fill fill, float amount, bool downwards) {
    // amount has to be within 0 and 1, which the callers see to with Clamp01. downwards means that
    // y grows towards the bottom, as in a texture: there the lower part, kept by `up`, has the
    // larger y.
    switch (fill) {
        case Image::right: r.w *= amount; break;
        // x has to move before w shrinks, since it needs the full width: 100 wide at x 0 with
        // amount .25 becomes 25 wide at x 75.
        case Image::left: r.x += r.w * (1 - amount), r.w *= amount; break;
        case Image::up:
            if (downwards) r.y += r.h * (1 - amount);
            r.h *= amount;
            break;
        case Image::down:
            if (!downwards) r.y += r.h * (1 - amount);
            r.h *= amount;
            break;
        case Image::around: break;
    }
    return r;
}

void Image::Draw(CanvasBrush& on) {
    // A look set by the button replaces the picture for this drawing only; the image's own sprite
    // is left alone.
    const Sprite& shown = on.look ? *on.look : sprite;
    Rect area = on.area;
    Ink ink = InkOf(*this, on);
    // An image that has no sprite is a plain rectangle, and a filled one can still serve as a bar.
    // If it has one but the look is empty, nothing is painted.
    if (!shown) {
        if (!sprite) on.brush.Paint(kind == filled ? Filled(area, fill, Clamp01(amount), false) : area, ink.colour);
        return;
    }
    if (!shown->texture) return;
    // The picture is made as large as fits and centred: a square one in an area of 200 by 100
    // becomes 100 by 100. Checking both heights first keeps the divisions from meeting zero.
    if (keep_ratio && kind != sliced && kind != tiled && shown->area.h > 0 && area.h > 0) {
        const float ratio = shown->area.w / shown->area.h;
        const Vec2 size = area.w / area.h > ratio ? Vec2{area.h * ratio, area.h} : Vec2{area.w, area.w / ratio};
        area = Rect::Around(area.Centre(), size);
    }
    switch (kind) {
        case simple: on.brush.Paint(area, shown, ink); break;
        case sliced: on.brush.PaintSliced(area, shown, pixel, ink); break;
        case tiled: on.brush.PaintTiled(area, shown, pixel, ink); break;
        case filled:
            // A ring keeps the whole area and hands its amount over in the ink, so it leaves the
            // branches and reaches the common Paint below. The other two have painted by
            // themselves and must break before it.
            if (fill == around)
                ink.ring = Clamp01(amount);
            else if (shown->border_low == Vec2() && shown->border_high == Vec2()) {
                // Area and picture are cut by the same share, so the picture is uncovered rather
                // than squeezed. With `up` and .5, an area 40 high keeps its lower 20, and a
                // sprite 32 high keeps its rows 16 to 32.
                on.brush.Paint(CornersOf(Filled(area, fill, Clamp01(amount), false)), *shown->texture,
                               Filled(shown->area, fill, Clamp01(amount), true), ink);
                break;
            } else {
                // With borders the whole sprite goes into the shortened area, instead of a cut
                // piece of it.
                on.brush.PaintSliced(Filled(area, fill, Clamp01(amount), false), shown, pixel, ink);
                break;
            }
            on.brush.Paint(area, shown, ink);
            break;
    }
}

// part is in fractions of the texture and counts from the bottom, while texture rows count from
// the top. In a texture 200 high, a part with y 0 and height .25 becomes the rows from 150 on, 50
// of them.
void RawImage::Draw(CanvasBrush& on) {
    if (!texture) return;
    const float w = float(texture->width), h = float(texture->height);
    on.brush.Paint(CornersOf(on.area), *texture, {part.x * w, (1 - part.y - part.h) * h, part.w * w, part.h * h}, InkOf(*this, on));
}

// --- Text ---

struct Text::Set {
    std::string text;
    // The form as it was asked for, before best fit changes its size; otherwise the comparison in
    // Draw would fail each time.
    TextForm form;
    Vec2 box;
    float least = -1;
    Typeset letters;
};

void Text::SetText(const std::string& to) { text = to; }

// Width 0 stands for text that doesn't wrap, so wrapping text gets at least 1 even in an area
// without any width.
static TextForm FormOf(const Text& t, float width) {
    TextForm form;
    form.size = t.size, form.spacing = t.spacing, form.align = t.align, form.outline = t.outline, form.rich = t.rich;
    form.outline_colour = t.outline_colour, form.width = t.wraps ? std::max(width, 1.f) : 0;
    form.colour = t.colour.Alpha(1);  // what only fades needn't be set anew
    return form;
}

Vec2 Text::PreferredSize(float width) const {
    TextForm form = FormOf(*this, width);
    // This replaces the minimum of 1 from FormOf, so that an unknown width of 0 stays 0 when a
    // group asks.
    form.width = width;
    const Ref<Canvas> canvas = object() ? Layout::CanvasOf(*object()) : nullptr;
    // Letters snap to whole pixels, which changes their width. In the world only the painter knows how large those are.
    form.scale = canvas && !canvas->world ? canvas->Scale() : drawn ? drawn->form.scale : 1;
    // Groups may ask for this size many times in a frame, so letters are set again only when the
    // text or its form differs. This result is kept apart from `drawn`, whose form may have
    // another width.
    if (!measured || measured->text != text || !(measured->form == form))
        measured = std::make_shared<Set>(Set{text, form, {}, -1, SetLetters(text, form)});
    return measured->letters.size;
}

void Text::Draw(CanvasBrush& on) {
    if (text.empty()) return;
    TextForm form = FormOf(*this, on.area.w);
    form.scale = on.scale;
    // Only best fit depends on the whole area. For other text the box stays empty, so that a
    // change of height alone doesn't set the letters anew.
    const Vec2 box = best_fit ? on.area.Size() : Vec2();
    if (!drawn || drawn->text != text || !(drawn->form == form) || !(drawn->box == box) || drawn->least != least) {
        // The unchanged form is stored first, and only then does BestFit alter the local copy that
        // the letters are set with.
        drawn = std::make_shared<Set>(Set{text, form, box, least, {}});
        if (best_fit) form.size = BestFit(text, form, box, least);
        drawn->letters = SetLetters(text, form);
    }
    // Room is what the letters leave over, and align and vertical share it out: with an align of
    // 1, letters 60 wide in an area of 100 begin 20 from the left. If the letters are larger, room
    // is negative and they stick out by the same shares.
    const Vec2 size = drawn->letters.size, room = on.area.Size() - size;
    const float across = float(align) / 2, down = float(vertical) / 2;
    Vec2 at{on.area.x + room.x * across, on.area.Max().y - room.y * down};
    // Letters are made for whole pixels.
    const Matrix before = on.brush.place;
    // The matrix is shifted rather than `at`, because its x and y aren't scaled any more: a corner
    // at 10.3 moves by -.3. The old matrix is put back afterwards.
    const Vec2 corner = before * at;
    on.brush.place.x += std::round(corner.x) - corner.x, on.brush.place.y += std::round(corner.y) - corner.y;
    // The letters were set with an opaque colour, so here only the alpha of the text's colour is
    // still to be applied.
    drawn->letters.Paint(on.brush, at, on.tint * Colour::white.Alpha(colour.a));
    on.brush.place = before;
}

// --- All of it ---

class CanvasPainter {
public:
    // Nodes come with parents before their children, so painting them in order puts children on
    // top. The frame around the chosen one comes last, outside any clip, so that nothing covers or
    // cuts it.
    static void Paint(Brush& brush, const CanvasScene& scene, const Matrix& view, float scale) {
        int clip = -1;
        Ref<Selectable> chosen = Input::PadConnected() || Selectable::ByKeys() ? Selectable::Current() : nullptr;
        if (chosen && !chosen->Usable()) chosen = nullptr;  // its window has gone
        // A button whose touch area is larger than what is seen of it has a child "face".
        const Ref<Object> face = chosen && chosen->Find("face") ? chosen->Find("face") : chosen ? chosen->object() : nullptr;
        const CanvasNode* framed = nullptr;
        for (const CanvasNode& node : scene.nodes) {
            // This comes before the test for invisible nodes, so that a face with no alpha can
            // still be framed.
            if (face && node.object == face.Get()) framed = &node;
            if (node.tint.a <= 0 || node.graphic->colour.a <= 0) continue;
            // One clip at a time is enough, since the layout has already cut each inner mask by
            // the outer one. Nodes that share a clip don't push it again.
            if (node.clip != clip) {
                if (clip >= 0) brush.PopClip();
                clip = node.clip;
                if (clip >= 0) brush.PushClip(OnScreen(view, scene.clips[clip]));
            }
            brush.place = view * node.place;
            CanvasBrush on{brush, node.area, node.tint, node.look, scale};
            node.graphic->Draw(on);
        }
        if (clip >= 0) brush.PopClip();
        if (framed) Frame(brush, *framed, view);
    }

private:
    // Two corners suffice as long as the view moves and enlarges but doesn't turn.
    static Rect OnScreen(const Matrix& view, Rect r) {
        const Vec2 low = view * r.Min(), high = view * r.Max();
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    // Around what the pad has chosen.
    static void Frame(Brush& brush, const CanvasNode& node, const Matrix& view) {
        brush.place = view * node.place;
        // The four strips stop one canvas pixel short of the corners, which leaves these open.
        const float wide = canvas_pixel, gap = 2 * canvas_pixel;
        const Rect r{node.area.x - gap, node.area.y - gap, node.area.w + 2 * gap, node.area.h + 2 * gap};
        const Colour bright = Colour::Hex(0x3fe0e8);
        brush.Paint(Rect{r.x + wide, r.y, r.w - 2 * wide, wide}, bright);
        brush.Paint(Rect{r.x + wide, r.Max().y - wide, r.w - 2 * wide, wide}, bright);
        brush.Paint(Rect{r.x, r.y + wide, wide, r.h - 2 * wide}, bright);
        brush.Paint(Rect{r.Max().x - wide, r.y + wide, wide, r.h - 2 * wide}, bright);
    }
};

// The value only serves to run this at startup, which hangs both painters into the engine.
static const bool hung = [] {
    Painter::OnGlass([](Brush& brush) {
        for (const CanvasScene& scene : Layout::Latest())
            if (!scene.canvas->world && scene.canvas->Enabled()) CanvasPainter::Paint(brush, scene, {}, scene.canvas->Scale());
    });
    Painter::InWorld([](Brush& brush, const Camera&) {
        // Copied because Paint overwrites brush.place for each node. The scale is rounded to
        // halves, and at least .5, so that a slow zoom doesn't set all letters anew each frame:
        // 1.2 and 1.1 both become 1.
        const Matrix view = brush.place;
        for (const CanvasScene& scene : Layout::Latest())
            if (scene.canvas->world)
                CanvasPainter::Paint(brush, scene, view, std::max(.5f, std::round(view.d * scene.canvas->Scale() * 2) / 2));
    });
    return true;
}();

}  // namespace engine
