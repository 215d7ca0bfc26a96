#include "game/characters/controller.h"
#include "game/dungeon/map_manager.h"
#include "game/dungeon/room.h"
#include "game/objects/focus.h"

// Leans the camera into the room in which the hero stands: foes and finds are there, and rock isn't worth seeing.
class RoomLean : public Behaviour {
public:
    float weight = .6f;  // beside the hero's 1

    void WhenCreated() override { point = Object::Make("room_lean"); }
    void EveryFrame() override;

private:
    Ref<Object> point;
    bool leaning = false;
};

static Rect FloorOf(const RGRoomX& room) {
    const Vec2 corner = room.Position() + room.CellPosition({}) - Vec2{.5f, .5f};
    return {corner.x, corner.y, float(room.room_width), float(room.room_height)};
}

// A boss in its fight holds the camera itself.
static Ref<RGRoomX> RoomAround(Vec2 place) {
    if (const Ref<MapManager> map = MapManager::Instance())
        for (const Ref<RGRoomX>& room : map->all_room)
            if (room && FloorOf(*room).Contains(place) && !(room->room_type == RoomKind::end && room->FightIsOn())) return room;
    return {};
}

void RoomLean::EveryFrame() {
    const Ref<RGController> hero = Focus::OwnHero();
    const Ref<RGRoomX> room = hero ? RoomAround(hero->Position()) : Ref<RGRoomX>();
    if (room) {
        // The middle of a room that fits the screen; in a greater one, the nearest place from which no rock is seen.
        const Rect floor = FloorOf(*room), view = Get<Camera>()->View();
        const Vec2 play{std::max(0.f, floor.w - view.w) / 2, std::max(0.f, floor.h - view.h) / 2}, off = hero->Position() - floor.Centre();
        point->SetPosition(floor.Centre() + Vec2{Clamp(off.x, -play.x, play.x), Clamp(off.y, -play.y, play.y)});
    }
    if (leaning == bool(room)) return;
    leaning = bool(room);
    if (leaning)
        Get<CameraFollow>()->AddTarget(point, weight);
    else
        Get<CameraFollow>()->RemoveTarget(point);
}

CLASS(RoomLean, Behaviour) { FIELDS(weight); }
