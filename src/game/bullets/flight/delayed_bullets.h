// What enemies send that acts after a while rather than on touch.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/bullets/takes_sides.h"

// A mark that fires a fan from where it stands, some time after it was told its source.
class RGBDelayCreate : public Behaviour, public OffensiveInterface, public TakesSides {
public:
    Sound audip_clip;
    int atk = 3;
    float speed = 10;
    int critical = 0;
    int len = 4;  // of turning beams
    int count = 1;
    int angle = 15;          // degrees between neighbours; the fan opens to the left
    float repl = 1;          // push of turning beams
    float delay_time = 1;    // seconds until it fires
    float destory_time = 1;  // and from then until it is gone
    Template bullet;
    Ref<Object> parent_root;  // goes instead of it
    Ref<Object> source_object;
    int camp = 0;

    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return source_object; }
    void TakeSide(int side) override { camp = side; }
    void Attack();
    void DestroySelf(float totalTime) { Destroy(parent_root ? parent_root : object(), totalTime); }
};

// Glides to a place, tells its owner where something is to appear, and is gone.
class RGBMoveToSpawn : public Behaviour {
public:
    Vec2 target_pos, spawn_pos;
    float move_speed = 1;  // units a second
    std::function<void(Vec2 spawn_pos)> end_move_func;

    void WhenStarted() override { StartRoutine(Gliding()); }
    void SetTargetPos(Vec2 pos) { target_pos = pos; }
    void SetSpawnPos(Vec2 pos) { spawn_pos = pos; }
    void SetEndMoveCB(std::function<void(Vec2)> cb) { end_move_func = std::move(cb); }
    void EndMoveToTarget();

private:
    Routine Gliding();
};
