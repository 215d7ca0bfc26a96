/*
 * Small components that change how things are drawn or where they stand: a rope along a curve, a
 * picture's colours, a running texture, a place on a grid, a trail's layer. They don't call one
 * another. Those that move or animate work from their fields anew in each frame and do nothing
 * while the object or renderer they need is missing.
 */
#include "game/foundation/util/looks.h"

#include "game/foundation/run/game_util.h"

// A rope: it is held at its first point, and the others follow, the farther away the slower.
class BezierLineBehaviour : public Behaviour {
public:
    std::vector<Ref<Object>> control_points;  // two to four make a curve
    Ref<LineRenderer> line;
    float len = 3, speed = 1;
    int node_num = 20;

    void WhenStarted() override {
        if (!line) line = GetInChildren<LineRenderer>();
        // at and towards are filled once and share their index with control_points, so that list
        // mustn't become shorter later.
        for (std::size_t i = 0; i < control_points.size(); ++i) {
            at.push_back(control_points[i]->Position());
            towards.push_back(i ? (at[i] - at[i - 1]).Normalized() : control_points[0]->Right());
        }
        // At least two points are needed, because EveryFrame divides by their number less one.
        if (line) line->points.resize(std::max(node_num, 2)), line->world = true;
    }
    void EveryFrame() override {
        if (!line || at.empty()) return;
        at[0] = control_points[0]->Position();
        towards[0] = control_points[0]->Right();
        for (std::size_t i = 1; i < at.size(); ++i) {
            // The pull fades with the distance from the held point: with four points and a len of
            // 3, one that is 6 away gets 1 - 6 / 12 = .5 of the speed, and from 12 on the clamp
            // leaves it where it is.
            const float pull = (1 - Distance(at[i], at[0]) / (len * float(at.size()))) * speed * Time::Delta();
            // The goal lies len beyond the point before, in that point's direction. That one has
            // already moved in this frame, so the order of the loop carries a movement down the
            // rope.
            at[i] = at[i] + (at[i - 1] + towards[i - 1] * len - at[i]) * std::clamp(pull, 0.f, 1.f);
            control_points[i]->SetPosition(at[i]);
            towards[i] = (at[i] - at[i - 1]).Normalized();
        }
        for (std::size_t k = 0; k < line->points.size(); ++k) line->points[k] = On(float(k) / float(line->points.size() - 1));
    }

private:
    Vec2 On(float t) const {
        if (at.size() < 2 || at.size() > 4) return {};
        std::vector<Vec2> points = at;
        // De Casteljau's way to a point on a Bezier curve: each round blends neighbours by t and
        // drops the last, so four points become three, two and then one.
        for (; points.size() > 1; points.pop_back())
            for (std::size_t i = 0; i + 1 < points.size(); ++i) points[i] = points[i] + (points[i + 1] - points[i]) * t;
        return points[0];
    }
    std::vector<Vec2> at, towards;
};

void HSVShader::EveryFrame() {
    const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
    if (!picture) return;
    picture->material.Set("_HueShift", hueShift);
    picture->material.Set("_Sat", saturation);
    picture->material.Set("_Val", value);
}

void CameraShakerWrapper::CameraShake(int level) { GameUtil::CameraShake(level); }

// Clouds, water, conveyor belts: the picture runs on over its place.
class SpriteTextureOffsetUtil : public Behaviour {
public:
    Vec2 offset_speed;        // shares of the picture a second
    std::vector<Vec2> curve;  // second and factor: how the way upwards swells and ebbs, again and again; none: evenly

    void EveryFrame() override {
        const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
        if (!picture) return;
        total_time += Time::Delta();
        // The offset is added up frame by frame, so a change of speed alters only the way ahead
        // and the picture doesn't jump.
        tex_offest += Vec2{offset_speed.x, offset_speed.y * Swell()} * Time::Delta();
        picture->material.Set("_OffsetX", tex_offest.x);
        picture->material.Set("_OffsetY", tex_offest.y);
    }

private:
    float Swell() const {
        if (curve.empty()) return 1;
        // The last entry's second is the length of a round: with 4, second 9 counts as second 1. A
        // length of 0 is kept away from fmod, which would give no number.
        const float length = curve.back().x, time = length > 0 ? std::fmod(total_time, length) : 0;
        for (std::size_t i = 1; i < curve.size(); ++i)
            if (time < curve[i].x) {
                const Vec2 from = curve[i - 1], to = curve[i];
                // Between two entries the factor runs in a straight line: from 1 at second 0 to 3
                // at second 2, second 1 gives 2. Before the first entry's second, max holds its
                // factor.
                return from.y + (to.y - from.y) * std::max(0.f, time - from.x) / (to.x - from.x);
            }
        return curve.back().y;
    }
    Vec2 tex_offest;
    float total_time = 0;
};

// Stands on whole units of a map's grid.
class TileMapAlign : public Behaviour {
public:
    Ref<Object> tile_map_obj;
    bool need_scale = false;  // keeps the size that it began with

    void WhenStarted() override { size = object()->LocalScale(); }
    void EveryFrame() override {
        if (!tile_map_obj) return;
        const Vec2 map = tile_map_obj->Position(), off = Position() - map;
        // The distance from the map is cut towards zero, so 2.7 becomes 2 and -2.7 becomes -2. It
        // is measured from the map's position, so the grid moves with the map.
        SetPosition(map + Vec2{std::trunc(off.x), std::trunc(off.y)});
        if (need_scale) object()->SetLocalScale(size);
    }

private:
    Vec2 size{1, 1};
};

// Gives a trail its sorting layer and order once, at the start; later changes to the fields don't
// reach the renderer.
class TrailSortingLayer : public Behaviour {
public:
    std::string sortingLayerName = "Effect";
    int sortingOrder = 0;

    void WhenStarted() override {
        const Ref<TrailRenderer> trail = Get<TrailRenderer>();
        if (!trail) return;
        trail->SetSortingLayer(sortingLayerName);
        trail->order = sortingOrder;
    }
};

CLASS(BezierLineBehaviour, Behaviour) { FIELDS(control_points, line, len, speed, node_num); }
CLASS(HSVShader, Behaviour) { FIELDS(hueShift, saturation, value); }
CLASS(SpriteTextureOffsetUtil, Behaviour) { FIELDS(offset_speed, curve); }
CLASS(TileMapAlign, Behaviour) { FIELDS(tile_map_obj, need_scale); }
CLASS(TrailSortingLayer, Behaviour) { FIELDS(sortingLayerName, sortingOrder); }
CLASS(CameraShakerWrapper, Behaviour) { METHODS(CameraShake); }
