// Something that lies or falls for a while, and then lets go a blast or another bullet.
#pragma once

#include "game/bullets/damage_carrier.h"
#include "game/bullets/offensive_interface.h"

// Its fuse burns from OnTaken on. Of a plain clone, whoever made it or its clip calls that, or ExplodeStart.
class DelayExplode : public DamageCarrier, public OffensiveInterface, public IPrefabPoolObject {
public:
    static constexpr float life_time = 4;  // seconds

    Template bullet;
    float boom_time = 1;           // seconds
    Sound audio_clip, delay_clip;  // when the fuse is lit, and when it has burnt down
    Event<void()> onExplodeStart;  // OnTaken drops its listeners
    int damage = 10;               // where it has no records
    Ref<Object> source;
    bool useCustomData = false;

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetSourceObject(Ref<Object> value) override { source = value; }
    Ref<Object> GetSourceObject() override { return source; }
    void OnTaken() override;
    void ExplodeStart();

private:
    Ref<Object> ReleaseWithRecords();
    Ref<Object> ReleasePlainly();
};
