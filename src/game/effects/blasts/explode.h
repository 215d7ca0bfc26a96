// What blows up: everybody inside is hurt once, pushed, and may catch fire.
#pragma once

#include "game/bullets/bullet_trigger.h"
#include "game/bullets/offensive_interface.h"
#include "game/bullets/takes_sides.h"

struct Blast;

// A blast that a weapon may fire like a bullet; its records then say how hard it hits and whose it is.
class ExplodeDamageCarrier : public DamageCarrier {
public:
    bool customExplode = false;

    void WhenDisabled() override {
        customExplode = false;
        damageInfo.levels = 0;
    }
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;

protected:
    int DamageOr(int own) const { return customExplode ? damageInfo.damage : damageInfo.Grown(own); }
};

class ExplodeBoxInteface {
public:
    virtual ~ExplodeBoxInteface() = default;
    virtual void SetExplodeBox() = 0;
};

class Explode : public ExplodeDamageCarrier, public HurtsAround, public OffensiveInterface, public ExplodeBoxInteface {
public:
    Ref<Animator> anim;
    Sound big_clip, small_clip;
    bool small = false;
    int damage = 6;
    Template buff_fire;
    int fire_rate = 40;     // percent
    Template smoke_object;  // what stays behind
    Ref<Object> source_object;
    bool is_explode_box = false;

    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetExplodeBox() override { is_explode_box = true; }
    void WhenCreated() override { anim = Get<Animator>(); }
    void WhenStarted() override { ExplodeStart(); }
    void SetSourceObject(Ref<Object> value) override { source_object = value; }
    Ref<Object> GetSourceObject() override { return source_object; }
    void TriggerEnter(Ref<Collider> other) override;
    virtual void ExplodeStart();

protected:
    void Hit(const Ref<Collider>& other, const Blast& blast, const std::string& buff_name);
    Blast BlastOf(int damage, Ref<Object> source) const;
    Ref<Object> LeaveRemains(float size);
};

// Stuns instead of pushing.
class ExplodeDizzy : public Explode {
public:
    void TriggerEnter(Ref<Collider> other) override;
};

// So large that it leaves a field of gas.
class ExplodeNuclear : public Explode {
public:
    Template gasObject;

    void ExplodeStart() override;
    Routine LeaveGas();
};

class ExplodeEnergy : public ExplodeDamageCarrier, public HurtsAround, public OffensiveInterface {
public:
    Sound audio_clip;
    int damage = 6;
    float scaleFactor = 2;  // for those who mastered lasers
    Ref<Object> source_object;

    void WhenStarted() override;
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo) override;
    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return source_object; }
    void TriggerEnter(Ref<Collider> other) override;
    void ExplodeStart();
};

// Makes a bullet leave something where it hits, mostly a blast.
class ExplodeEffectTrigger : public RGBulletEffectTrigger, public IPrefabPoolObject {
public:
    Template creation;
    int probability = 100;  // percent; 0: only critical hits
    bool useParentInfo = true;
    bool destroyAfterCreate = true;
    Sound audioClip;
    BulletInfo bulletInfo;
    DamageInfo damageInfo;
    bool exploded = false;

    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
    void WhenCreated() override { own_state = destroyState; }
    void WhenDisabled() override;
    void OnBulletDestroy() override;
    void OnTaken() override { exploded = false; }
    void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo);

private:
    void Spawn();
    emDestroyState own_state = emDestroyState::None;  // as its template has it
};

// Its bullet passes everything but characters.
class EnemyOnlyTrigger : public RGBulletEffectTrigger {
public:
    void TriggerWith(Ref<Collider> other, bool isCritic, bool canThrough) override;
};
