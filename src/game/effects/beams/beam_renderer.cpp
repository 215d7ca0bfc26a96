#include "engine/graphics/brush.h"
#include "game/game.h"

// Shows beams, bolts and links. It repeats its picture from its place to the right for as many units as its scale x says, as wide as
// its scale y says, and lights the floor along the way. The picture's pivot lies in the middle of its left edge.
class BeamRenderer : public SpriteRenderer {
public:
    float flow = 0;        // units a second at which the picture runs along it
    float flicker = 14;    // frames a second
    bool jagged = false;   // each piece shows a frame of its own
    float hue_speed = 0;   // degrees a second through which its colours turn
    float hue_spread = 0;  // and degrees for each unit of its length

    Rect Bounds() const override;

private:
    void Draw(Brush& brush) override;
    Vec2 Span() const override { return object()->Right() * Size().x; }
    Vec2 Size() const;

    std::vector<Sprite> frames;
};

// A reflection lies askew in the beam that it comes from; its own scales alone say how large it is.
Vec2 BeamRenderer::Size() const {
    Vec2 scale{1, 1};
    for (Ref<Object> part = object(); part; part = part->Parent()) scale = scale * part->LocalScale();
    return scale;
}

Rect BeamRenderer::Bounds() const {
    const Vec2 span = Span();
    const float wide = sprite ? sprite.Size().y * std::abs(Size().y) : 0;
    return Rect::Around(Position() + span / 2, {std::abs(span.x) + wide, std::abs(span.y) + wide});
}

void BeamRenderer::Draw(Brush& brush) {
    if (!sprite || !sprite->texture) return;
    if (frames.empty() || frames[0] != sprite) frames = Sprite::Frames(sprite.Name());
    if (frames.empty()) frames = {sprite};

    const Vec2 span = Span(), along = span.Normalized(), half = object()->Up() * (sprite.Size().y * Size().y / 2);
    const float length = span.Length(), piece = sprite.Size().x;
    const std::size_t beat = std::size_t(Time::Now() * flicker) + Id();
    Ink ink(colour, material);
    ink.lit = lit;
    const float hue = ink.hue + float(std::fmod(Time::Now() * hue_speed, 360.));
    float begin = float(std::fmod(Time::Now() * flow, double(piece))) - piece;
    for (std::size_t i = 0; begin < length; ++i, begin += piece) {
        const float from = std::max(begin, 0.f), to = std::min(begin + piece, length);
        if (to <= from) continue;
        const Sprite& shown = frames[(jagged ? (beat + i * i * 3 + i * beat / 2) : beat) % frames.size()];
        const Rect area = shown->area;
        const Vec2 near = Position() + along * from, far = Position() + along * to;
        ink.hue = hue - hue_spread * begin;
        brush.Paint({near - half, far - half, near + half, far + half}, *shown->texture,
                    {area.x + (from - begin) / piece * area.w, area.y, (to - from) / piece * area.w, area.h}, ink);
    }
}

CLASS(BeamRenderer, SpriteRenderer) { FIELDS(flow, flicker, jagged, hue_speed, hue_spread); }
