/*
 * Sets a component's text into letters, keeps them until the text or its form changes, and lets
 * both Bounds and Draw place them by the same upper left corner.
 */
#include <algorithm>
#include <cmath>

#include "engine/graphics/renderers.h"
#include "engine/text/typeset.h"

namespace engine {

struct TextRenderer::Letters {
    std::string text;
    TextForm form;
    Typeset set;
};

const Typeset& TextRenderer::Set(float pixels) const {
    TextForm form;
    form.size = size;
    form.align = align;
    form.outline = outline / pixels_per_unit;
    // While the camera zooms, letters are stretched a little rather than cut anew in every size.
    const float line = std::max(4.f, std::round(pixels * size / 4) * 4);
    // Between 42 and 46 pixels a line is set at 44, so with size .5 the scale is 88. Bounds passes
    // 0 and keeps the scale of the last Draw; otherwise the two would keep replacing each other's
    // letters.
    form.scale = pixels > 0 || !letters ? line / std::max(.01f, size) : letters->form.scale;
    if (!letters || letters->text != text || !(letters->form == form))
        letters = std::make_shared<Letters>(Letters{text, form, SetLetters(text, form)});
    return letters->set;
}

// Letters 3 wide and 1 high, centred, start at (-1.5, .5).
static Vec2 UpperLeft(const Typeset& set, int align) { return {-set.size.x * float(align) / 2, set.size.y / 2}; }

Rect TextRenderer::Bounds() const {
    if (text.empty()) return {};
    const Typeset& set = Set(0);
    const Vec2 at = UpperLeft(set, align);
    const Matrix& world = object()->World();
    const Vec2 one = world * at, other = world * Vec2{at.x + set.size.x, at.y - set.size.y};
    const float slack = size;  // it may be turned, and letters reach beyond their lines
    return {std::min(one.x, other.x) - slack, std::min(one.y, other.y) - slack, std::abs(one.x - other.x) + 2 * slack,
            std::abs(one.y - other.y) + 2 * slack};
}

void TextRenderer::Draw(Brush& brush) {
    if (text.empty()) return;
    const Matrix outer = brush.place;
    brush.place = outer * object()->World();
    // The root of the determinant is the mean scale; a mirrored place has a negative one, hence
    // the absolute value.
    const Typeset& set = Set(std::sqrt(std::abs(brush.place.Determinant())));
    set.Paint(brush, UpperLeft(set, align), colour);
    brush.place = outer;
}

}  // namespace engine

using namespace engine;

CLASS(TextRenderer, Renderer) { FIELDS(text, size, outline, align); }
