// What acts once on everybody around it.
#pragma once

#include "game/bullets/damage_carrier.h"
#include "game/bullets/offensive_interface.h"

class GunCamera;

// A camera's flash: it hurts and pushes back every enemy far and wide.
class BulletFullScreen : public DamageCarrier, public OffensiveInterface {
public:
    Sound audio_clip;
    int damage = 1;
    float delay = 1;
    float range = 20;
    float repel = 4;
    bool has_force = true;
    Ref<Object> source_obj;
    Ref<GunCamera> sourceWeapon;
    bool autoAttack = true;  // false for the copies of a split
    bool useCustomData = false;

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetSourceObject(Ref<Object> value) override { source_obj = value; }
    Ref<Object> GetSourceObject() override { return source_obj; }
    virtual void UpdateAttribute(Ref<Object> source_object, Ref<GunCamera> sourceWeapon, int damage, float the_speed, bool can_through,
                                 float repel);
    virtual void ExplodeStart() {}

    void CopyFrom(Ref<BulletFullScreen> origin);
    void SetCamera(Ref<GunCamera> weapon) { sourceWeapon = weapon; }
    void OnAttack();  // the flash, and its end
};

// Drags the enemies around it to its centre, or flings them out, as soon as it has its records. A bullet may follow.
class BulletPolymerization : public DamageCarrier {
public:
    Template bullet;
    Sound audio_clip;
    Ref<Animator> anim;
    int damage = 1;
    float power = 15;
    float delay = 1;  // seconds until the bullet
    float range = 6;
    bool is_poly = true;  // it pulls

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void Polymerization();
    void ExplodeStart();
};
