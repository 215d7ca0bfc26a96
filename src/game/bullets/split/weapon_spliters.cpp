// Weapons that are split otherwise than by copying each bullet.
#include "game/bullets/split/weapon_spliters.h"

#include "game/bullets/flight/guard_ring.h"
#include "game/weapon_catalogue/beams/chain_gun.h"
#include "game/weapon_catalogue/first/priest_staff.h"
#include "game/weapon_catalogue/staffs/follower_staff.h"
#include "game/weapons/charge.h"

// The weapon attacks faster instead.
class SpeedUpWeaponBulletSpliter : public Behaviour, public IWeaponBulletSpliter {
public:
    // Handed over as it is when a split starts and as its reciprocal when it ends: 1.25 is
    // answered by 0.8. It mustn't be zero, nor change in between, or the two calls no longer
    // match.
    float speedFactor = 1;

    void StartSplit(SplitConfigGetter) override { Get<RGWeapon>()->SetWeaponSpeed(speedFactor, 0); }
    void EndSplit() override { Get<RGWeapon>()->SetWeaponSpeed(1 / speedFactor, 0); }
};

// A weapon that reaches several enemies at once reaches one more.
template <class Weapon> class OneMoreSpliter : public Behaviour, public IWeaponBulletSpliter {
public:
    // Starts and ends must come in pairs: two starts with a single end leave the weapon reaching
    // one enemy too many.
    void StartSplit(SplitConfigGetter) override { ++Get<Weapon>()->multiCount; }
    void EndSplit() override { --Get<Weapon>()->multiCount; }
};

class ChainWeaponBulletSpliter : public OneMoreSpliter<GunChain> {};
class PriestWeaponBulletSpliter : public OneMoreSpliter<GunInitPriest> {};

// A chain weapon that fires bullets too: those are split as usual.
class DrOrrinWeaponBulletSpliter : public OneMoreSpliter<GunChain> {
public:
    DefaultWeaponBulletSpliter spliter;

    void StartSplit(SplitConfigGetter splitConfigGetter) override {
        // The base ignores its getter, so an empty one will do, and the real one is still whole
        // for the move below.
        OneMoreSpliter::StartSplit({});
        spliter.splitConfigGetter = std::move(splitConfigGetter);
        // Added last, so that the first bullet reported already finds its getter.
        Get<RGWeapon>()->onBulletCreate.Add(this, &DrOrrinWeaponBulletSpliter::OnBulletCreate);
    }
    void EndSplit() override {
        OneMoreSpliter::EndSplit();
        Get<RGWeapon>()->onBulletCreate.Remove(this, &DrOrrinWeaponBulletSpliter::OnBulletCreate);
    }

private:
    void OnBulletCreate(Ref<Object> made) {
        // Whatever else the weapon makes has no RGBullet, and stays single.
        if (made->Get<RGBullet>()) spliter.SplitBullet(made);
    }
};

// A bow's arrow is split when it is let go, not when it is nocked.
class DelayedReleaseBulletSpliter : public Behaviour, public IWeaponBulletSpliter {
public:
    DefaultWeaponBulletSpliter defaultSpliter;

    void StartSplit(SplitConfigGetter splitConfigGetter) override {
        defaultSpliter.splitConfigGetter = std::move(splitConfigGetter);
        // Nothing is split yet. The handler does that for each arrow released, with the getter
        // stored above.
        Get<IDelayReleaseWeapon>()->onDelayedBulletRelease.Add(this, &DelayedReleaseBulletSpliter::SplitBullet);
    }
    void EndSplit() override {
        defaultSpliter.splitConfigGetter = {};
        Get<IDelayReleaseWeapon>()->onDelayedBulletRelease.Remove(this, &DelayedReleaseBulletSpliter::SplitBullet);
    }

private:
    void SplitBullet(Ref<Object> released) { defaultSpliter.SplitBullet(released); }
};

// The ring of a staff gets more balls, smaller and weaker, until the split ends.
class StaffFollowBulletSpliter : public Behaviour, public IWeaponBulletSpliter {
public:
    float scaleFactor = .75f;
    SplitConfigGetter splitConfigGetter;
    // The ring this split has altered, or nothing. It tells a reset whether there is work left to
    // do, and the end what to put back.
    Ref<BulletFollow> bulletFollow;
    DamageInfo originDamageInfo;

    void StartSplit(SplitConfigGetter getter) override {
        splitConfigGetter = std::move(getter);
        // A ring kept from an earlier split would make the next reset believe that its work was
        // done.
        bulletFollow = {};
        Get<Gun010>()->onFollowerCreate.Add(this, &StaffFollowBulletSpliter::OnFollowBulletCreate);
        Get<Gun010>()->onFollowerReset.Add(this, &StaffFollowBulletSpliter::OnFollowBulletReset);
    }
    void EndSplit() override {
        DestroyExtraFollowBullet();
        Get<Gun010>()->onFollowerCreate.Remove(this, &StaffFollowBulletSpliter::OnFollowBulletCreate);
        Get<Gun010>()->onFollowerReset.Remove(this, &StaffFollowBulletSpliter::OnFollowBulletReset);
    }

private:
    void OnFollowBulletCreate(Ref<BulletFollow> ring) {
        bulletFollow = ring;
        if (!ring) return;
        const BulletSplitConfig config = splitConfigGetter();
        ring->SetSize(scaleFactor);
        // Kept before the weakening below, as the end puts these records back instead of
        // calculating them.
        originDamageInfo = ring->damageInfo;
        ring->UpdateDamageInfo(BulletSplitUtil::SetDamageWithFactor(originDamageInfo, config.damageFactor));
        // Half the split's count, rounded up: 3 and 4 both give 2, and 5 gives 3.
        ring->AddChild((config.count + 1) / 2);
    }
    void OnFollowBulletReset(Ref<BulletFollow> ring) {
        // Takes up a ring whose making wasn't noticed. One already held must not be shrunk and
        // weakened a second time.
        if (!bulletFollow) OnFollowBulletCreate(ring);
    }
    void DestroyExtraFollowBullet() {
        // Emptied as it is read, so that a second end finds nothing and can't enlarge the ring
        // again.
        const Ref<BulletFollow> ring = std::exchange(bulletFollow, {});
        if (!ring) return;
        ring->RemoveChild();
        // The reciprocal of what the ring was given when it was taken up: .75 is answered by about
        // 1.33. The factor must not change in between.
        ring->SetSize(1 / scaleFactor);
        ring->UpdateDamageInfo(originDamageInfo);
    }
};

CLASS(ChainWeaponBulletSpliter, Behaviour) {}
CLASS(PriestWeaponBulletSpliter, Behaviour) {}
CLASS(DrOrrinWeaponBulletSpliter, Behaviour) {}
CLASS(DelayedReleaseBulletSpliter, Behaviour) {}
CLASS(StaffFollowBulletSpliter, Behaviour) { FIELDS(scaleFactor); }
CLASS(NoneWeaponBulletSpliter, Behaviour) {}
CLASS(SpeedUpWeaponBulletSpliter, Behaviour) { FIELDS(speedFactor); }
