// While a split is on, every bullet of a weapon becomes a fan of smaller, weaker ones.
#pragma once

#include "game/bullets/bullet_info.h"

class DamageCarrier;

struct BulletSplitConfig {
    int count = 0;    // new bullets beside the original
    float angle = 0;  // degrees between neighbours
    float scaleFactor = 1;
    float deviation = 0;  // degrees to either side
    float damageFactor = 1;

    float GetSplitAngle(int index) const { return angle * float(index) - angle * float(count) * .5f; }  // 0 is the original
};
using SplitConfigGetter = std::function<BulletSplitConfig()>;  // asked anew for every bullet

// Of a weapon whose shots can't simply be copied.
class IWeaponBulletSpliter {
public:
    virtual ~IWeaponBulletSpliter() = default;
    virtual void StartSplit(SplitConfigGetter splitConfigGetter) = 0;
    virtual void EndSplit() = 0;
};

// Of a bullet that fans out, shrinks and weakens in its own way. The original hears first.
class IBulletSplitProcessor {
public:
    virtual ~IBulletSplitProcessor() = default;
    virtual void NewBulletOnSplit(Ref<Object> original, int index, BulletSplitConfig& config) = 0;
    virtual void OriginalBulletOnSplit(BulletSplitConfig& config) = 0;
};

struct BulletSplitUtil {
    static int Weakened(int damage, float factor) { return std::max(1, int(std::floor(float(damage) * factor))); }
    static DamageInfo SetDamageWithFactor(DamageInfo info, float factor) { return info.SetDamage(Weakened(info.damage, factor)); }
    static void SetDamageWithFactor(const Ref<DamageCarrier>& carrier, float factor);  // its record only: its triggers don't know yet
    static void Turn(const Ref<Object>& bullet, float angle);                          // one that flies already takes the new heading
};

// Copies each bullet that a weapon creates.
class DefaultWeaponBulletSpliter {
public:
    SplitConfigGetter splitConfigGetter;
    Ref<RGWeapon> weapon;

    DefaultWeaponBulletSpliter() = default;
    DefaultWeaponBulletSpliter(const DefaultWeaponBulletSpliter&) = delete;  // its weapon knows where it is
    ~DefaultWeaponBulletSpliter() { EndSplit(); }

    void StartSplit(Ref<RGWeapon> weapon, SplitConfigGetter splitConfigGetter);
    void EndSplit();
    std::vector<Ref<Object>> SplitBullet(Ref<Object> bullet);  // answers the copies

    static Ref<Object> CopyBullet(const Ref<Object>& bullet, Rotation rotation);
    static void CopyDamageCarrier(const Ref<Object>& from, const Ref<Object>& to);
    static void DefaultOriginalBulletOnSplit(const Ref<Object>& bullet, const BulletSplitConfig& config);
    static void DefaultNewBulletOnSplit(const Ref<Object>& bullet, int index, const BulletSplitConfig& config);

private:
    int listening = 0;
};

// Whoever begins and ends a split keeps one of these. Beginning twice, or ending what wasn't begun, raises an error.
class BulletSpliter {
public:
    enum class State { Idle, DefaultSpliter, CustomSpliter, NoWeaponSpliter };

    Ref<IWeaponBulletSpliter> weaponBulletSpliter;
    DefaultWeaponBulletSpliter defaultWeaponBulletSpliter;
    State state = State::Idle;

    void StartSplitBullet(Ref<RGWeapon> weapon, SplitConfigGetter splitConfigGetter);
    void EndSplitBullet();
};
