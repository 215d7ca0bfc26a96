// The ways out of the hero room.
#pragma once

#include "game/lobby/lobby_object.h"

// The portal to the dungeon: whoever walks into it begins a run.
class RoomDoorEnter : public Behaviour {
public:
    Sound audio_clip;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerStay(Ref<Collider> other) override;

private:
    void Enter(const Ref<RGController>& hero);
};

// A plain door, which wants to be opened.
class RoomDoor : public LobbyObject {
public:
    Sound audio_clip;

    RoomDoor() : LobbyObject("Object_room_door", 3) {}
    void WhenStarted() override;  // it isn't there for those who play together
    void ItemTrigger(Ref<RGController> controller) override;
};
