// Rooms that aren't built or won the usual way, and levels that are laid out by hand.
#pragma once

#include "game/dungeon/map_manager_level.h"
#include "game/dungeon/room.h"

// An arena: its doors stay shut, and who wins leaves through a portal.
class RGRoomXEndless : public RGRoomX {
public:
    struct Area {
        float x = 0, y = 0, width = 0, height = 0;  // cells
    };
    std::vector<Area> occupied_rect;  // nothing is built there, and nobody appears

    void ClearRoom() override;
    void CreateObstacle() override;
    void CreateRoomSpecialObject() override {}  // no cage: it would never hear that the room is won
    void CreateTransferGate();
    bool IsOccupied(int x, int y, int width = 1, int height = 1) const;  // or next to it
};

// One field of an open ground: no doors, and walls only on some sides. Its mode makes its enemies.
class RGRoomXZombie : public RGRoomX {
public:
    enum Side { top = 1, bottom = 2, right = 4, left = 8 };
    int wallDirection = 0;  // sides, added up

    void OnSetRGRandomSeed(int seed) override;
    void StartRoom() override {}
    void CloseDoor() override {}
    void OpenDoor() override {}
    void CreateAisle() override {}
    void CreateObstacle() override;
    void CreateWall() override;
    void CreateWall(int x, int y);
};

// A room that sets nothing up by itself: its template holds all that is seen of it, or a RoomSeed.
class RGBigRoom : public RGRoomX {
public:
    void WhenCreated() override;
    void WhenStarted() override {}
};

// Has its room built from a seed that is always the same.
class RoomSeed : public Behaviour {
public:
    int seed = 0;

    void WhenStarted() override { Get<RGRoomX>()->SetRGRandomSeed(seed); }
};

// A trigger as large as the room that it lies in.
class RGRoomArea : public Behaviour {
public:
    int wallDirection = 0;
    Ref<RGRoomX> room;
    Ref<BoxCollider> areaCollider;

    void WhenCreated() override;
};

// Who may be waiting in a level's first room, from the second level on.
class RGStartRoomEvent : public RandomBehaviour {
public:
    std::vector<Template> object1_list;  // one of them, with 25 percent for each
    std::vector<Template> object2_list;  // by emHero: one of those who stayed at home
    std::vector<Template> object3_list;  // the first, one time in ten
    std::vector<Template> object4_list;

    void WhenStarted() override { SetUpRGRandom(); }
    void OnSetRGRandomSeed(int seed) override;

private:
    void Invite(const Template& guest, Vec2 place);
};

// A level whose rooms are its template's children, each with its cell and its entrances.
class MapManagerPattern : public MapManagerLevel {
public:
    std::vector<std::vector<int>> roomRelation;  // as the plan is drawn: rows from the top

    void WhenStarted() override;
    void CreateMap() override {}
    void AdjustRoomRelation();
};
