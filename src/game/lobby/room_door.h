// The ways out of the hero room.
#pragma once

#include "game/game.h"
#include "game/objects/item_interface.h"

// The portal to the dungeon: whoever walks into it begins a run.
class RoomDoorEnter : public Behaviour {
public:
    Sound audio_clip;
    void TriggerEnter(Ref<Collider> other) override;
};

// A plain door, which wants to be opened.
class RoomDoor : public Behaviour, public ItemInterface {
public:
    Sound audio_clip;

    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    void ItemTrigger(Ref<RGController> controller) override;
    void SyncItemTrigger(Ref<RGController>, std::string) override {}
    bool CanUse() override { return true; }
};
