// A bomb on the floor. It blows up when its fuse has burnt down, or when it is shot like any box.
#pragma once

#include "game/bullets/bullet_info.h"
#include "game/bullets/offensive_interface.h"
#include "game/objects/box.h"

class BulletBoom : public RGBox, public OffensiveInterface {
public:
    int damage = 10;
    float boom_time = 1;        // seconds of the fuse
    bool boom_at_start = true;  // else StartBoom lights it
    Ref<Animator> anim;
    BulletInfo bulletInfo;
    DamageInfo damageInfo;
    bool useCustomInfo = false;  // its blast gets these records

    void WhenCreated() override { anim = Get<Animator>(); }
    void WhenStarted() override;
    void WhenDisabled() override { useCustomInfo = false; }
    void BoxDestroy(Ref<Object>) override { ExplodeStart(); }
    void SetSourceObject(Ref<Object> value) override { RGBox::SetSourceObject(value); }
    Ref<Object> GetSourceObject() override { return the_source_object; }

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo);
    void StartBoom();
    void SoonExplode();  // the warning, a second before
    void ExplodeStart();
};
