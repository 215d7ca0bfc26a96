// The blow of a hammer on the floor. Its weapon takes it from the factory, sets what it needs, and starts it with OnTaken.
#pragma once

#include "game/bullets/damage_carrier.h"
#include "game/bullets/offensive_interface.h"
#include "game/bullets/takes_sides.h"

class RGEController;

class ExplodeHammer : public DamageCarrier, public HurtsAround, public OffensiveInterface, public IPrefabPoolObject {
public:
    Template targetbuff;  // of a critical hit; without one that does double damage
    Sound clip;
    int damage = 6;
    float repel = 3;
    int critic = 0;  // percent
    Ref<Object> source_object;

    void TriggerEnter(Ref<Collider> other) override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetSourceObject(Ref<Object> value) override { source_object = value; }
    Ref<Object> GetSourceObject() override { return source_object; }
    void OnTaken() override;
    virtual void ExplodeStart();
    virtual void Enlarge(int deltaDmg, float deltaSize);  // by a zone, once
    virtual bool Largable() { return std::abs(object()->LocalScale().y) <= bulletInfo.size; }
    virtual void CastModTrigger();

    void ResetSize();
    void FlushInfo() { TakeRecords(bulletInfo, damageInfo); }

private:
    void TakeRecords(BulletInfo bulletInfo, DamageInfo damageInfo);
};

// Lightning jumps from it to the nearest enemies in sight.
class ExplodeHammerLightning : public ExplodeHammer {
public:
    int count = 3;
    int maxDistance = 6;  // units
    int lightningDamage = 0;
    Template release_obj;  // the arc

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void ExplodeStart() override;

private:
    void Bolt(const Ref<RGEController>& enemy);
};

// Lays bombs, which are its release_obj, one after the other; they all go off together.
class ExplodeHarmmerBoom : public ExplodeHammerLightning {
public:
    std::vector<Vec2> boom_positions;
    float boom_time = 0;      // seconds of the first one's fuse
    float time_interval = 0;  // seconds between two of them

    void ExplodeStart() override;

private:
    Routine LayBombs();
};
