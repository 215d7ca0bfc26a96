// Drones that carry a weapon, and are its holder.
//
// An owner clones one below an empty object, its dock; calls SetSourceObject and StartRunning; and ends it with BackHome.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/drones/drone_flight.h"
#include "game/weapons/weapon.h"

// A subclass says whom it looks for, where beside that one it stops, and how it gets there.
class Funnel : public DroneFlight<RGBaseController> {
public:
    Ref<RGWeapon> weapon;
    Ref<Object> weaponContainer;  // turns and mirrors the weapon
    Ref<Object> home;             // it was called back to there
    Ref<RGController> c13_ctrl;   // its owner, if that is the robot
    float atk_cd = 1;             // seconds from an attack until a stop may attack again
    float focusTime = 1;          // seconds that it holds a weapon that wants to be held

    bool has_target() override { return bool(target); }
    void SetHasTarget(bool) override {}
    void WhenCreated() override;
    void EveryStep() override;

    void SetSourceObject(Ref<Object> owner);
    Ref<Object> GetSourceObject() { return sourceObject; }
    bool IsAwake() const { return awake; }
    void SetWeapon(Ref<RGWeapon> carried);
    void StartRunning(bool showEffect);
    void StopRunning();
    virtual void BackHome(Ref<Object> place, std::function<void()> onBackHome = {});  // and is gone when it arrives
    void Scout();
    void EnableAttack() { this_turn = true; }
    void Attack();

protected:
    virtual void FindTarget() = 0;
    virtual Vec2 DrawOffset() = 0;
    virtual void Approach() { FlyTo(target_point, speed); }
    virtual bool StaysLevel(int skin) = 0;  // those of some of the robot's skins don't tilt
    void TurnTo(Vec2 direction);

private:
    void Return();
    void GetToTarget();
    Routine Recalled(std::function<void()> onBackHome);
};

// Flies straight at the nearest enemy.
class FunnelWeaponContainer : public Funnel {
public:
    void ChangeAtk(float value, emChangeValueType changeType);

protected:
    void FindTarget() override { Search(DroneTaste::nearest); }
    Vec2 DrawOffset() override;
    bool StaysLevel(int skin) override { return skin == 3 || skin == 6 || skin == 7; }
};

// Swoops at the farthest enemy, in a wide curve.
class FunnelWeaponCurveContainer : public Funnel {
public:
    float flySpeed = 40;  // along the curve, and home
    int maxPointCount = 20;
    std::vector<Vec2> targetWay;
    int wayIndex = 0;

    FunnelWeaponCurveContainer() { speed = 8; }
    Ref<RGWeapon> childWeapon() { return GetInChildren<RGWeapon>(true); }
    void BackHome(Ref<Object> place, std::function<void()> onBackHome = {}) override;
    static Vec2 CalculateCubicBezierPoint2(float t, Vec2 p0, Vec2 p1, Vec2 p2, Vec2 p3);

protected:
    void FindTarget() override;
    Vec2 DrawOffset() override;
    void Approach() override;
    bool StaysLevel(int skin) override { return skin == 3; }

private:
    void GetTargetBezier(Vec2 from, Vec2 to);
};
