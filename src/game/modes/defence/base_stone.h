// The stone that the heroes defend. A foe that reaches it dies, and takes some of its health along.
#pragma once

#include "game/objects/item.h"

class DFMagicStone : public RGItem {
public:
    static constexpr int boss_hit = 5;  // any other foe's is 1

    Sound activateClip;  // of each line that lights up
    Ref<Object> hpBar;
    float hpBarWidth = 0;  // when it is full
    bool isBroken = false;

    static int& hp();  // in the run's record
    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    void UpdateHpBar();
    void MagicStoneBroken();

private:
    Routine Breaking();
};

// Throws the stone's pieces to all sides; its clip calls it.
class DFMagicStoneExplode : public Behaviour {
public:
    std::vector<Sprite> sprites;
    std::vector<Colour> colors;  // of their trails
    Sound explodeClip;

    void Explode();
};
