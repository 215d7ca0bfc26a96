// The hall behind the stone, which is open between the waves.
#pragma once

#include "game/game.h"

// A row of posts that sink into the floor.
class DFDoor : public Behaviour {
public:
    static constexpr float animPillarInterval = 1 / 30.f, animPillarDuration = 4 / 30.f;  // seconds

    Sprite spriteOpen, spriteClose;  // of a post's foot
    Ref<Object> pillarRoot;

    void WhenCreated() override { pillarRoot = Find("pillar_root"); }
    void Open();
    void Close();

private:
    void SetPassable(bool passable);
};

// Sends whoever is still shopping out to the stone when the doors shut, with the weapons that he has thrown down. Locked in, nobody could
// end a wave whose foes stand still.
class HallUsher : public Behaviour {
public:
    Rect floor;           // of the hall, doorways included
    Ref<Object> outside;  // where they find themselves

    void WhenStarted() override;
    void ShowOut();
};
