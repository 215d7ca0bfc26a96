// Swings of swords, axes and spears: they stand in the air for a moment and hit once whoever touches them.
#pragma once

#include "game/bullets/bullet_trigger.h"
#include "game/bullets/offensive_interface.h"

class RGSword : public DamageCarrier, public OffensiveInterface, public IPrefabPoolObject {
public:
    bool revert = false;  // upside down
    Ref<Object> source_objcet;

    void WhenStarted() override { OnTaken(); }
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetSourceObject(Ref<Object> value) override { source_objcet = value; }
    Ref<Object> GetSourceObject() override { return source_objcet; }
    void OnTaken() override;
    virtual void ResetSize();

    void FlushInfo() { UpdateInfo(bulletInfo, damageInfo); }
    void DestroySelf(float totalTime) { StartRoutine(StoreLater(object(), totalTime)); }
    Ref<Object> b();

private:
    Ref<Object> _b;
};

// A wave of air that grows long, not high.
class RGSwordSlash : public RGSword {
public:
    void ResetSize() override;
};

class RGSwordTrigger : public DamageTrigger {
public:
    Ref<RGSword> _bullet;
    float critic_factor = 2;
    std::vector<Ref<RGBulletEffectTrigger>> effectors;

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    void Enlarge(float deltaDmg, float deltaSize) override { DamageTrigger::Enlarge(deltaDmg, deltaSize * .75f); }
    void CastModTrigger() override;
    virtual void OnHit(Ref<Collider>, bool) {}  // other, isCritic

    Ref<RGSword> the_bullet();
    Ref<Object> GetBulletSourceObject();
    void SetInfo(DamageInfo info) { SetInfo(info.damage, info.camp, info.repel, info.critic); }
    void SetInfo(int damage, int camp, int repel, int critic);
};

// On a strike: bosses that it kills are counted for the weapon that dealt it.
class OnePunchKillBossFlag : public Behaviour {
public:
    std::string weapon_name;
};

// Leaves a buff: on enemies with a critical hit, on heroes always.
class RGSwordBuffTrigger : public RGSwordTrigger {
public:
    Template buff;

    void WhenCreated() override;
    void OnHit(Ref<Collider> other, bool isCritic) override;
};

// Raises rings of ice around whom it hits hard.
class RGSwordTriggerIce : public RGSwordTrigger {
public:
    Template ice_obj;
    Sound effect_clip;
    int ice_count = 0;  // rings so far

    void WhenCreated() override;
    void OnTaken() override;
    void OnHit(Ref<Collider> other, bool isCritic) override;
    void CreateIce();
};
