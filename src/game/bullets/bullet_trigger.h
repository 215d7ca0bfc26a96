// What happens when a bullet touches something.
#pragma once

#include "game/bullets/damage_carrier.h"

enum class emWeaponProperty;
struct Blow;
class RGBullet;
class RGBulletTrigger;

// Something more that a bullet does on a hit.
class RGBulletEffectTrigger : public Behaviour {
public:
    float damageFactor = 1;
    Ref<RGBullet> _bullet;
    Ref<RGBulletTrigger> _bulletTrigger;
    bool isTemp = false;  // ends with its bullet's flight
    bool active = true;
    emDestroyState destroyState = emDestroyState::None;

    virtual Ref<RGBullet> bullet();
    void WhenStarted() override;
    void WhenDisabled() override;
    virtual void Reactive() { active = true; }
    virtual void TriggerWith(Ref<Collider>, bool, bool) {}  // other, isCritic, canThrough
    virtual void OnBulletDestroy() {}
    virtual bool LeavesBuff() { return false; }  // such bullets deal no extra critical damage, unless that was learnt
    virtual bool LeavesIce() { return false; }

    Ref<RGBulletTrigger> bulletTrigger();
    Ref<Object> GetBulletSourceObject();
};

// What a critical hit multiplies with if it also leaves an element: nothing, without the talent for it.
float ElementalCriticFactor();

class RGBulletTrigger : public DamageTrigger {
public:
    emDestroyState need_destory = emDestroyState::None;  // of the hit at hand
    bool show_zero_dmg = true;
    bool can_through = false;
    int _through_count = 0;
    Ref<Body> rigid2d;
    bool destory_parent = false;
    bool stop_parent = false;
    Ref<RGBullet> _bullet;
    float critic_factor = 2;
    bool has_ice_buff = false;
    bool makeDamage = true;
    std::vector<Ref<RGBulletEffectTrigger>> effectTriggers;

    void ChangeColor(Colour targetColor, Template hitObject) override;
    void WhenCreated() override;
    void WhenDisabled() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerStay(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    virtual void SetInfo(int damage, int camp, bool can_through, int repel, int critical);
    virtual void SetInfo(int damage, int camp, int through_count, int repel, int critical);
    virtual void SetInfo(DamageInfo info);
    virtual void OnHit(Ref<Collider>, bool) {}  // other, isCritic
    virtual void CheckDestroyState();
    virtual void DestroyBullet(Ref<Collider> other);

    Ref<RGBullet> the_bullet();
    int through_count() const { return _through_count; }
    void SetThroughCount(int value) { _through_count = value, can_through = value > 0; }
    void AddAttribuet(emWeaponProperty property, float value);
    void AddDamage(int value) { damage += value; }
    int GetFinalDamage();
    float GetDamageFactor();
    void AddEffectTrigger(Ref<RGBulletEffectTrigger> trigger);
    void RemoveEffectTrigger(Ref<RGBulletEffectTrigger> trigger);
    void RemoveAllEffect();
    // A flight begins; also where it has bounced.
    void LeaveShooter();
    void SetOff(Vec2 floor);

protected:
    // Whether a touch is a hit. A bullet may be wider than the gap between its shooter and the wall beside him, so only a wall in its way
    // ends it, and others are grazed. From then on it hurts nobody round the corner from its shooter and from where it set off.
    bool Reaches(const Ref<Collider>& other);
    // What it leaves behind, a blast or a cloud, lies below it on the floor. It belongs to whoever fired the bullet or sent it back, and
    // fights on his side.
    Ref<Object> LeaveBehind(const Template& kind);
    void HandOver(const Ref<Object>& left);
    Vec2 PlaceBelow();

private:
    bool MeetSword(const Ref<Collider>& sword);
    bool WaitForFoe(const Collider& shape);
    Blow BlowTo(const Collider& other);

    std::vector<Ref<Collider>> grazed;  // touched, but not reached yet
    bool has_grazed_wall = false;       // since it has set off
    double first_wall_at = 0;           // when it has met the first one in its way, since then; 0 for none
    Vec2 set_off;                       // on the floor
};

// On what is hit: it answers a plain shot with a spark of its own. Shots that bring a special one keep it.
class HitAnswer : public Component {
public:
    Template instead_of, spark;
};

// A trigger that never ends its bullet.
class RGBulletTriggerWall : public RGBulletTrigger {
public:
    void CheckDestroyState() override { need_destory = emDestroyState::ForceAlive; }
};

// Leaves a buff on whom it hits.
class RGBulletBuffTrigger : public RGBulletTrigger {
public:
    Template buff;

    void WhenStarted() override { OnTaken(); }
    void OnTaken() override;
};
