#include "game/game.h"

// Stands on whole units of a map's grid.
class TileMapAlign : public Behaviour {
public:
    Ref<Object> tile_map_obj;
    bool need_scale = false;  // keeps the size that it began with

    void WhenStarted() override { size = object()->LocalScale(); }
    void EveryFrame() override {
        if (!tile_map_obj) return;
        const Vec2 map = tile_map_obj->Position(), off = Position() - map;
        SetPosition(map + Vec2{std::trunc(off.x), std::trunc(off.y)});
        if (need_scale) object()->SetLocalScale(size);
    }

private:
    Vec2 size{1, 1};
};

CLASS(TileMapAlign, Behaviour) { FIELDS(tile_map_obj, need_scale); }
