// The drone of a drone gun. While that hangs on a back it flies up to the nearest enemy, fires once, waits, and looks again.
#pragma once

#include "game/bullets/bullet_info.h"
#include "game/bullets/offensive_interface.h"
#include "game/foundation/random/rg_random.h"
#include "game/weapon_catalogue/drones/drone_flight.h"

class Gun017Child : public DroneFlight<Behaviour>, public OffensiveInterface {
public:
    bool awake = false;  // it is out
    bool laser = false;  // one bullet instead of a fan
    Event<void()> onAttack;
    Ref<Object> gun_point;
    Ref<SpriteRenderer> sprite_renderer;
    Template bullet;
    Sound atk_clip;
    int atk = 1;
    float bullet_speed = 24;
    int critical = 0;
    int multiCount = 3;
    int angle = 30;  // degrees between two neighbours
    bool can_through = false;
    int camp = 1;
    RGRandom rg_random;
    Ref<RGWeapon> weapon;  // whose drone it is

    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void SetSourceObject(Ref<Object> value) override { sourceObject = value; }
    Ref<Object> GetSourceObject() override { return sourceObject; }

    void StartRunning();
    void StopRunning();
    bool IsAwake() const { return awake; }
    bool has_target() const { return bool(target); }
    void FindTarget() { Search(DroneTaste::nearest); }
    void Scout();
    void FixedRotation();
    void GetToTarget();

    void Attack1();
    virtual void Attack2();
    virtual BulletInfo GetBulletInfo();
    virtual DamageInfo GetDamageInfo();
};
