#pragma once

#include "game/game.h"

class RGController;
class RoleAttributePlayer;

// Something that a hero rides: a mech, a vehicle or a creature.
class RGMountController : public Behaviour {
public:
    bool canTakeoff = true;  // its rider may leave it, and finds it again in the next level
    Ref<RoleAttributePlayer> attribute;

    void SetUp(Ref<RGController>) { UNBUILT("riding on from the last level"); }
};
