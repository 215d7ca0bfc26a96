// What fights on its own once somebody has left it somewhere, and for whom.
#pragma once

// Left by a foe's shot that was sent back, it changes sides.
class TakesSides {
public:
    virtual ~TakesSides() = default;
    virtual void TakeSide(int camp) = 0;
};

// Blasts and clouds know no sides: they say themselves whom they hurt.
class HurtsAround : public TakesSides {
public:
    bool hit_player = true, hit_enemy = true;

    void TakeSide(int camp) override { hit_player = camp == 0, hit_enemy = !hit_player; }
};
