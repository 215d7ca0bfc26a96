// The racer: a hero who doesn't walk. Its weapon steers it where it aims, and speeds it up while the drill turns.
#pragma once

#include "game/characters/controller.h"

class RGRaceCar;

class RaceController : public RGController {
public:
    static constexpr const char* weapon = "weapon_race_000";

    float maxIntertial = 20;  // units a second; its weapon's `maxSpeed` once it is set up
    bool isDashing = false;
    float speedUp = 0;  // what a boost adds to the limit
    bool isSpeedUp = false;
    Ref<RGRaceCar> car;  // may be none

    void WhenCreated() override;
    void AfterFrames() override { LateUpdateMaxSpeed(); }
    void SetUpChar() override;
    void SetVelocity() override;
    void RoleMove(MovementInput m) override;
    void SetCameraFocus() override {}
    void AutoLock() override { Aim(); }  // foes don't draw the wheel round
    void RoleSkill() override;
    void RoleSkillEnd() override {}
    void DeadChild() override;
    void GetUp(bool uiReborn) override;

    void StartUp();
    float speedLimit() const { return maxIntertial + speedUp; }
    float Heading();  // degrees of its aim, in the world
    void SpeedUp(float speed, float duration);
    void SpeedUpEnd();
    void SlowDown(float slowdownSpeed);  // by so much a second, for one physics step
    void AddForce(Vec2 dir, float force, float angleForce);
    void LateUpdateMaxSpeed();

private:
    float Speed() const { return rigibody->Velocity().Length(); }
    void SetSpeed(float speed) { rigibody->SetVelocity(rigibody->Velocity().Normalized() * speed); }
};
