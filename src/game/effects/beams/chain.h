// A held lightning that links its weapon to the nearest enemies, and hurts them again and again. From each of them a further chain
// may go on to one more.
#pragma once

#include "game/bullets/damage_carrier.h"
#include "game/bullets/offensive_interface.h"

class BulletChain;

class RGChain : public DamageCarrier, public OffensiveInterface, public IPrefabPoolObject {
public:
    bool setup = false;  // it has its records, and hasn't ended
    Template hit_object;
    Ref<Object> source_objcet;
    Ref<Object> chainProto;                // the first link; the others are its clones
    std::vector<Ref<BulletChain>> chains;  // a link for each target
    int damage = 1;
    float repel = 3;
    std::vector<Ref<Object>> hitList;          // the targets
    Ref<Object> last_object;                   // who made it: a weapon, or the chain that it goes on from
    std::vector<Ref<RGChain>> reflect_chains;  // one at each target

    void WhenCreated() override;
    void EveryFrame() override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetSourceObject(Ref<Object> value) override { source_objcet = value; }
    Ref<Object> GetSourceObject() override { return source_objcet; }
    void OnTaken() override;

    int count() const { return _count; }  // of its targets, at most
    void SetCount(int value);
    float rate() const { return bulletInfo.speed; }  // seconds between two hits
    void SetRate(float seconds) { bulletInfo.speed = seconds; }
    int reflectCount() const { return bulletInfo.reflectCount; }
    Ref<RGWeapon> weapon() const { return bulletInfo.sourceWeapon; }

    void HitTarget();
    void DestoryLaser(bool needRemove);
    Ref<Object> GetTarget();

private:
    bool IsRoot() const;
    Ref<RGChain> Parent() const;
    Ref<RGChain> Branch(int i) const;
    Ref<Object> FindTarget();
    DamageInfo OfBranch(DamageInfo hit) const;
    void ForgetLostBranches();
    void GenReflectChains();
    void SearchTarget();
    void BreakBoxes();
    void DoUpdate();

    int _count = 0;
    Ref<Object> _target;
    std::array<Ref<Collider>, 12> hit_cache;
};
