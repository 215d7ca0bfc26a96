// The four sides of a room: a passage with a door, or a wall.
#pragma once

#include "game/game.h"

class MapManagerLevel;
class RGRoomX;

// The room's half of the passage to its neighbour, or the wall that closes the gap.
class RGAisle : public Behaviour {
public:
    Ref<Object> wall_group, floor_group, door_group;
    int direction = 0;  // 0 east, 1 south, 2 west, 3 north
    Ref<RGRoomX> the_room;

    void WhenCreated() override;
    void SetDirection(int direction, Ref<RGRoomX> room);
    void CreateAisle();
    void CreateWall();
    void CreateDoor();
    void CreateFloor();
    void CreateThreshold();
    void CreateAisleWall();
    void ClearWall();
    void ClearFloor();

    Vec2 Gap(int across, int beyond) const;  // a place in line with the room's wall, or so far beyond it

private:
    Ref<MapManagerLevel> mapManagerLevel();
};

// Five posts that rise from the floor while a fight is on.
class RGDoor : public Behaviour {
public:
    Ref<RGRoomX> the_room;
    Ref<Animator> anim;

    void WhenCreated() override;
    void WhenStarted() override { TakeLook(); }
    void TakeLook();  // of its room's place
    void OpenDoor();
    void CloseDoor();
    void ChangeDoorColor(bool isRed);
    void TriggerExit(Ref<Collider> other) override;
    void OnExitDoorEvent(std::string aisleName, float player_pos_x, float player_pos_y);

private:
    void SetOpen(bool open);
};

// Just inside a door: who comes here has entered the room.
class RGDoorTrigger : public Behaviour {
public:
    Ref<RGRoomX> the_room;

    void WhenStarted() override;
    void TriggerEnter(Ref<Collider> other) override;
    void OnEnterDoorEvent(std::string aisleName);
};

// Beside a friend, if shut doors part one from him: those of a room that is fought in, or of the defence's hall.
std::optional<Vec2> BehindShutDoors(Vec2 from, Vec2 friend_stands);
