#include "engine/graphics/brush.h"
#include "game/game.h"

// Shows shots as they were drawn: upright pixels, one picture for each direction. Those that look alike from everywhere flicker.
class ShotRenderer : public SpriteRenderer {
public:
    Rect Bounds() const override;

private:
    void Draw(Brush& brush) override;
    Sprite Shown() const;
    static const std::vector<Sprite>& Frames(const Sprite& sprite);
};

const std::vector<Sprite>& ShotRenderer::Frames(const Sprite& sprite) {
    static std::unordered_map<const SpriteInfo*, std::vector<Sprite>> known;
    std::vector<Sprite>& frames = known[sprite.operator->()];
    if (frames.empty()) frames = Sprite::Frames(sprite.Name());
    if (frames.empty()) frames = {sprite};
    return frames;
}

Sprite ShotRenderer::Shown() const {
    const std::vector<Sprite>& frames = Frames(sprite);
    const int count = int(frames.size());
    if (count < 4) return frames[std::size_t(Time::Now() * 12 + double(Id() % 7)) % frames.size()];
    // They begin to the right and go on clockwise. A star with few of them looks the same long before it has gone around.
    const float step = count < 8 ? 18 : 360 / float(count);
    const Vec2 way = object()->World().Turn({1, 0});
    return frames[int(Normalize360(-way.Angle() + step / 2) / step) % count];
}

static Rect PlaceOf(const Sprite& sprite, const Matrix& world) {
    const float size = std::sqrt(std::abs(world.Determinant()));
    const Vec2 pivot = sprite->pivot * (size / pixels_per_unit);
    return {world.x - pivot.x, world.y - pivot.y, sprite.Size().x * size, sprite.Size().y * size};
}

Rect ShotRenderer::Bounds() const { return sprite ? PlaceOf(Shown(), object()->World()) : Rect(); }

void ShotRenderer::Draw(Brush& brush) {
    if (!sprite) return;
    const Sprite shown = Shown();
    Ink ink(colour, material);
    ink.lit = lit;
    brush.Paint(PlaceOf(shown, object()->World()), shown, ink);
}

// Shows the very frame that it is given, upright however its object is turned: a shaft of light on a bullet.
class UprightRenderer : public SpriteRenderer {
public:
    Rect Bounds() const override { return sprite ? PlaceOf(sprite, object()->World()) : Rect(); }

private:
    void Draw(Brush& brush) override {
        if (sprite) brush.Paint(Bounds(), sprite, Ink(colour, material));
    }
    Sprite Shining() const override { return sprite; }
};

CLASS(ShotRenderer, SpriteRenderer) {}
CLASS(UprightRenderer, SpriteRenderer) {}
