#include "game/game.h"

// Clouds, water, conveyor belts: the picture runs on over its place.
class SpriteTextureOffsetUtil : public Behaviour {
public:
    Vec2 offset_speed;        // shares of the picture a second
    std::vector<Vec2> curve;  // second and factor: how the way upwards swells and ebbs, again and again; none: evenly

    void EveryFrame() override {
        const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
        if (!picture) return;
        total_time += Time::Delta();
        tex_offest += Vec2{offset_speed.x, offset_speed.y * Swell()} * Time::Delta();
        picture->material.Set("_OffsetX", tex_offest.x);
        picture->material.Set("_OffsetY", tex_offest.y);
    }

private:
    float Swell() const {
        if (curve.empty()) return 1;
        const float length = curve.back().x, time = length > 0 ? std::fmod(total_time, length) : 0;
        for (std::size_t i = 1; i < curve.size(); ++i)
            if (time < curve[i].x) {
                const Vec2 from = curve[i - 1], to = curve[i];
                return from.y + (to.y - from.y) * std::max(0.f, time - from.x) / (to.x - from.x);
            }
        return curve.back().y;
    }
    Vec2 tex_offest;
    float total_time = 0;
};

CLASS(SpriteTextureOffsetUtil, Behaviour) { FIELDS(offset_speed, curve); }
