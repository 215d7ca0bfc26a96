// The root of every projectile, strike and blast, and the triggers on it that hit.
#pragma once

#include <array>

#include "game/bullets/bullet_info.h"
#include "game/bullets/prefab_pool.h"

class DamageCarrier : public Behaviour {
public:
    emDamageType damageType = emDamageType::None;  // of the template; updates don't change it
    int camp = 0;                                  // 0 the enemies', else the players'
    BulletInfo bulletInfo;
    DamageInfo damageInfo;  // with what the map adds

    virtual void UpdateInfo(BulletInfo bulletInfo, DamageInfo damageInfo);
    virtual void UpdateInfoWithMotion(BulletInfo bulletInfo, DamageInfo damageInfo);
    virtual void ChangeColor(Colour, Template) {}
    virtual void OnParry() {}  // of a strike: it has met a shot of the other side

    Ref<Object> GetBullet();
    bool HasDamageType(emDamageType type) const { return Share(type, damageType); }
    bool IsPlayerBullet() const { return camp != 0; }
    bool IsEnemyBullet() const { return camp == 0; }
    bool IsAlliance(int controllerCamp) const { return camp == controllerCamp || camp * controllerCamp > 0; }
    bool IsEnemy(int controllerCamp) const { return camp != controllerCamp && camp * controllerCamp < 1; }
};

class DamageTrigger : public Behaviour, public IPrefabPoolObject {
public:
    int damage = 1;
    int critical = 0;
    Template hit_object;  // the spark of a hit
    int repel = 3;
    int camp = 0;
    Ref<DamageCarrier> _carrier;
    std::array<Hit, 8> modHits;

    virtual Ref<DamageCarrier> carrier();
    void OnTaken() override;
    virtual void ChangeColor(Colour, Template) {}
    virtual void Enlarge(float deltaDmg, float deltaSize);
    virtual bool Largable();
    virtual void CastModTrigger();
};

// Tells when something fired by a given kind of source comes near.
class DamageTriggerHitChecker : public Behaviour {
public:
    float checkRadius = 0;
    Vec2 positionOffset;
    Event<void(Ref<Object> source)> OnSourceAttackHit;
    std::string sourceScriptType;
    Template hitEffect;

    void TriggerEnter(Ref<Collider> other) override;
};
