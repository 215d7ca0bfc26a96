// A thrown bullet: it rises and falls, and where it comes down its first child is told to go off. It is drawn above its place on the
// floor, and that place decides what it meets: it flies over crates, blocks and heads, but never out of the room.
#pragma once

#include "game/bullets/simple_bullets.h"

class BulletParabola : public SpinningBullet {
public:
    float gravity = 35;
    float y_speed = 10;  // upwards, when it is thrown
    float _y_speed = 0;
    float _origin_speed = 0;    // the template's speed
    float relative_offset = 0;  // its height
    Ref<Object> img;
    std::string explode_fun_name = "ExplodeStart";

    void WhenCreated() override;
    void OnTaken() override;
    void EveryStep() override;
    float Height() const override { return relative_offset; }
    bool MeetsWall(const Ref<Collider>& wall, const Ref<Collider>&) const override { return wall == stopped_by; }
    void SetTargetPosition(Vec2 target);  // after it has its source, and before it is taken

private:
    void LookBelow();
    Vec2 PlaceBelow() const { return Position() - Vec2{0, relative_offset}; }

    Vec2 was_above;            // this place on the floor, a step ago
    Ref<Collider> stopped_by;  // the wall into which it flew; those along its way it may graze
};
