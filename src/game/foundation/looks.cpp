// Small things that change how an object is drawn.
#include "game/foundation/game_util.h"
#include "game/game.h"

// A rope: it is held at its first point, and the others follow, the farther away the slower.
class BezierLineBehaviour : public Behaviour {
public:
    std::vector<Ref<Object>> control_points;  // two to four make a curve
    Ref<LineRenderer> line;
    float len = 3, speed = 1;
    int node_num = 20;

    void WhenStarted() override {
        if (!line) line = GetInChildren<LineRenderer>();
        for (std::size_t i = 0; i < control_points.size(); ++i) {
            at.push_back(control_points[i]->Position());
            towards.push_back(i ? (at[i] - at[i - 1]).Normalized() : control_points[0]->Right());
        }
        if (line) line->points.resize(std::max(node_num, 2)), line->world = true;
    }
    void EveryFrame() override {
        if (!line || at.empty()) return;
        at[0] = control_points[0]->Position();
        towards[0] = control_points[0]->Right();
        for (std::size_t i = 1; i < at.size(); ++i) {
            const float pull = (1 - Distance(at[i], at[0]) / (len * float(at.size()))) * speed * Time::Delta();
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
        for (; points.size() > 1; points.pop_back())
            for (std::size_t i = 0; i + 1 < points.size(); ++i) points[i] = points[i] + (points[i + 1] - points[i]) * t;
        return points[0];
    }
    std::vector<Vec2> at, towards;
};

// Turns a picture's colours. Pictures that share their material change together.
class HSVShader : public Behaviour {
public:
    float hueShift = 0, saturation = 1, value = 1;

    void WhenCreated() override { EveryFrame(); }
    void EveryFrame() override {
        const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
        if (!picture) return;
        picture->material.Set("_HueShift", hueShift);
        picture->material.Set("_Sat", saturation);
        picture->material.Set("_Val", value);
    }
};

// Clouds, water, conveyor belts: the picture runs on over its place.
class SpriteTextureOffsetUtil : public Behaviour {
public:
    Vec2 offset_speed;  // shares of the picture a second

    void EveryFrame() override {
        const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
        if (!picture) return;
        tex_offest += offset_speed * Time::Delta();
        picture->material.Set("_OffsetX", tex_offest.x);
        picture->material.Set("_OffsetY", tex_offest.y);
    }

private:
    Vec2 tex_offest;
};

// Stands on whole units of a map's grid.
class TileMapAlign : public Behaviour {
public:
    Ref<Object> tile_map_obj;

    void EveryFrame() override {
        if (!tile_map_obj) return;
        const Vec2 map = tile_map_obj->Position(), off = Position() - map;
        SetPosition(map + Vec2{std::trunc(off.x), std::trunc(off.y)});
    }
};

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

// Lets a clip shake the screen.
class CameraShakerWrapper : public Behaviour {
public:
    void CameraShake(int level) { GameUtil::CameraShake(level); }
};

CLASS(BezierLineBehaviour, Behaviour) { FIELDS(control_points, line, len, speed, node_num); }
CLASS(HSVShader, Behaviour) { FIELDS(hueShift, saturation, value); }
CLASS(SpriteTextureOffsetUtil, Behaviour) { FIELDS(offset_speed); }
CLASS(TileMapAlign, Behaviour) { FIELDS(tile_map_obj); }
CLASS(TrailSortingLayer, Behaviour) { FIELDS(sortingLayerName, sortingOrder); }
CLASS(CameraShakerWrapper, Behaviour) { METHODS(CameraShake); }
