#include "game/bullets/bullet_trigger.h"
#include "game/bullets/homing_bullets.h"

// Of a boomerang: it spins, outlives its hits, and is caught by whoever threw it.
class RoundaboutEffector : public RGBulletEffectTrigger {
public:
    int rotateAngle = 0;  // degrees each frame
    int _angle = 0;

    void AfterFrames() override {
        if (Time::Delta() <= 0) return;
        _angle += rotateAngle;
        if (_angle > 360) _angle -= 360;
        object()->SetAngle(float(_angle));
    }
    void TriggerWith(Ref<Collider>, bool, bool) override { destroyState = emDestroyState::ForceAlive; }
    void TriggerEnter(Ref<Collider> other) override {
        const Ref<Bullet02> boomerang = GetInParents<Bullet02>(true);
        if (boomerang && boomerang->tracking && other->object() == boomerang->source_objcet) PrefabPool::Inst()->Store(boomerang->object());
    }
};

CLASS(RoundaboutEffector, RGBulletEffectTrigger) { FIELDS(rotateAngle); }
