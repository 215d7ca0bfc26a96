// The standard projectile: flies straight until it hits or its time is over.
#pragma once

#include "game/bullets/damage_carrier.h"
#include "game/bullets/offensive_interface.h"

enum class emWeaponProperty;

class RGBullet : public DamageCarrier, public IPrefabPoolObject, public OffensiveInterface {
public:
    float speed = 10;  // units a second
    Ref<Body> rigid2d;
    float destroy_time = 5;  // seconds it lives
    int rotate_angle = 0;    // of spinning ones; the sprite then also faces the way it flies
    bool awake = true;
    bool can_rebound = true;  // a parry may send it back
    Ref<Object> source_objcet;
    Vec2 initial_velocity;
    int damage = 0;
    bool can_through = false;
    int repel = 0;
    int critical = 0;
    Ref<Object> _b;
    bool dont_destroy = false;    // a player's arrow stays lying
    bool manual_destroy = false;  // its owner ends it
    bool _isHitOn = false;

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void UpdateInfoWithMotion(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetSourceObject(Ref<Object> value) override { source_objcet = value; }
    Ref<Object> GetSourceObject() override { return source_objcet; }
    void OnTaken() override;
    static float PaceOfFoes();  // how much faster their shots fly: a talent and a rule of the run change that
    virtual void UpdateAttribute(Ref<Object> source_object, int damage, float the_speed, bool can_through, int repel);
    virtual void SetAwakeTrue();
    virtual void StopBullet();
    virtual void SetBulletVelocity(Vec2 value);
    virtual void ReboundBullet();
    virtual void OnDestory() {}
    virtual float Height() const { return 0; }  // at which it is drawn above its place on the floor
    virtual bool MeetsWall(const Ref<Collider>& wall, const Ref<Collider>& shape) const { return FliesInto(wall, shape); }

    void UpdateBulletVelocity(float new_speed);
    void AddAttribuet(emWeaponProperty property, float value);
    void StopDestroy();
    void DestroySelf();
    void DestroySelf(float totalTime);
    void ResetToProto();
    void ChangeSize(float size);
    bool hitOn() const { return _isHitOn; }
    void SetHitOn(bool on);
    Ref<Object> b();  // the child that hits
    // With the middle of that shape, not only with its edge.
    bool FliesInto(const Ref<Collider>& wall, const Ref<Collider>& shape) const;
    void FlushInfo() { UpdateInfo(bulletInfo, damageInfo); }

protected:
    void Launch();  // flies and hits from now on
    void BeginFlight();

private:
    Routine Destroying(float totalTime);
};
