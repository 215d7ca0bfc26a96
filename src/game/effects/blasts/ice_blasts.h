// Ice that bursts out of the floor.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/bullets/takes_sides.h"
#include "game/objects/box.h"

// A block of an ice wall. It hurts while it rises, then stands in the way of the other side's shots. Its source starts it.
class ExplodeIceBox : public RGBox, public HurtsAround, public OffensiveInterface {
public:
    Template broken_effect, targetbuff;
    bool freeze = false;
    int damage = 6;
    int repel = 3;
    Ref<Object> source_object;
    bool exploding = true;

    void TriggerEnter(Ref<Collider> other) override;
    bool Hit(int damage, Ref<Object> source_object, int camp) override;
    void BoxDestroy(Ref<Object> source_object) override;
    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return source_object; }

    void ExplodeStartEnd();  // it has risen
    void InBroken() { BoxDestroy({}); }
};
