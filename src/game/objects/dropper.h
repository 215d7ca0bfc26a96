// What somebody drops: materials, seeds, blueprints, each with its own chance.
#pragma once

#include "game/dungeon/object_distribution.h"
#include "game/game.h"

class ItemPickable;

class RGDropper : public Behaviour {
public:
    Vec2 dropOffset{0, .5f};
    OrderedMap<Template, float> drops;    // of pickables: below 1 the chance of one, else how many at most
    OrderedMap<Template, float> goDrops;  // of anything else
    std::vector<ObjectProbabilityConditional> dropsCondtion;

    void WhenStarted() override;
    virtual void DropItem(RGRandom& stream);
    void DoublePosibility();
};
