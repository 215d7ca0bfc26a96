// Bullets that turn towards whom they could hit.
#pragma once

#include "game/bullets/bullet.h"

// Of what a charged shot releases: how far it was charged.
class IBulletPercentage {
public:
    virtual ~IBulletPercentage() = default;
    virtual void SetPercentage(float fraction) = 0;
};

class Bullet02 : public RGBullet {
public:
    float interval = .1f;    // seconds between two turns
    float delay_time = 0;    // seconds before the first
    bool has_limit = false;  // it gives up after limit_time turns
    int limit_time = 24;
    int _limit_time = 0;
    Ref<Object> target;
    bool has_target = false;
    int angle_speed = 15;  // most degrees of a turn
    float move_angle = 0;
    bool tracking = false;
    Ref<TrailRenderer> trail;

    void WhenCreated() override;
    void WhenStarted() override { OnTaken(); }
    void WhenDestroyed() override { StopBullet(); }
    void EveryStep() override;
    void OnTaken() override;
    void SetAwakeTrue() override;
    void ReboundBullet() override;
    virtual Routine AdjustmentAngle();
    virtual void FindTarget();

protected:
    void Begin();
    void StartSteering();
    void FindTarget(LayerMask walls);
    void Steer(float new_speed);  // one turn towards the target
    bool MaySteer() const { return awake && !(has_limit && _limit_time < 1); }
};
