// A beam that is there for a moment: it reaches the first wall at once, and hits once whoever gets into it.
#pragma once

#include "game/bullets/damage_carrier.h"
#include "game/bullets/offensive_interface.h"

class RGShortLaser : public DamageCarrier, public IPrefabPoolObject {
public:
    Ref<Object> bullet;  // the beam's picture and trigger: its scale is length and width
    Ref<Object> end;
    Ref<Body> rigid2d;
    Ref<Object> source_objcet;
    bool isReflect = false;
    int reflectCount = 0;           // walls that it may still bounce off
    Ref<Collider> lastHitCollider;  // the wall that a reflection starts on

    void WhenCreated() override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void OnTaken() override;

    void FlushInfo() { UpdateInfo(bulletInfo, damageInfo); }
    void DestroySelf(float totalTime) { StartRoutine(StoreLater(object(), totalTime)); }
    void Resize(float deltaSize) { bullet->SetLocalScale(bullet->LocalScale() + Vec2{0, deltaSize}); }

private:
    LayerMask Walls() const;
    void BounceOff(const Hit& wall);
};

class RGShortLaserTrigger : public DamageTrigger, public OffensiveInterface {
public:
    Ref<Body> rigid2d;
    float critic_factor = 2;
    Vec2 colliderSize;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    Ref<DamageCarrier> carrier() override;
    void CastModTrigger() override;
    void SetSourceObject(Ref<Object> value) override { the_bullet()->source_objcet = value; }
    Ref<Object> GetSourceObject() override { return the_bullet()->source_objcet; }
    virtual void OnHit(Ref<Collider>, bool) {}  // other, isCritic

    Ref<RGShortLaser> the_bullet() const { return GetInParents<RGShortLaser>(true); }
    void SetInfo(DamageInfo info, int camp);
};
