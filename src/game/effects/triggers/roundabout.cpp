#include "game/bullets/bullet_trigger.h"
#include "game/bullets/homing_bullets.h"
#include "game/foundation/util/sixtieths.h"

// Of a boomerang: it spins, outlives its hits, and is caught by whoever threw it.
class RoundaboutEffector : public RGBulletEffectTrigger {
public:
    int rotateAngle = 0;  // degrees in a sixtieth of a second
    float _angle = 0;

    void AfterFrames() override {
        if (Time::Delta() <= 0) return;
        _angle = std::fmod(_angle + float(rotateAngle) * Sixtieths(), 360.f);
        object()->SetAngle(_angle);
    }
    void TriggerWith(Ref<Collider>, bool, bool) override { destroyState = emDestroyState::ForceAlive; }
    void TriggerEnter(Ref<Collider> other) override {
        const Ref<Bullet02> boomerang = GetInParents<Bullet02>(true);
        if (boomerang && boomerang->tracking && other->object() == boomerang->source_objcet) PrefabPool::Inst()->Store(boomerang->object());
    }
};

CLASS(RoundaboutEffector, RGBulletEffectTrigger) { FIELDS(rotateAngle); }
