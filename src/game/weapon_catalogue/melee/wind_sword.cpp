/*
 * Runs a combo of three steps, kept in the animator's "atk_index": 0 and 1 swing in opposite ways,
 * 2 whirls. Attack makes the strike, which Announce tells of, then the wind, then pays and moves
 * the step on. CreateSpearBullet stands outside the combo and leaves sound, events and payment to
 * ThrustAndPay.
 */
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapon_catalogue/melee/spear.h"
#include "game/weapons/volleys.h"

// A sword that slashes, slashes back and whirls around its holder. While there is energy, each step sends out blades of wind.
class GunWindSword : public RestsOnBack<RGWeapon>, public WeaponInterface {
public:
    // These are indices into the weapon's records, so their order has to match the data.
    enum Record { swordBullet, axeBullet, spearBullet, laserBullet };
    int multiCount = 3;    // blades of a slash; the whirl has twice as many
    int angle = 0;         // degrees between those of a slash
    int reflectCount = 0;  // walls that they bounce off

    emWeaponType default_type() override { return emWeaponType::Sword; }
    void WhenStarted() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return true; }
    void Attack() override;
    void Attack2() { Attack(); }
    void AxeAttack() { Attack(); }
    void CreateSwordBullet(bool reverse) { Announce(Swing(*this, GetBulletInfo(swordBullet), GetDamageInfo(swordBullet), reverse)); }
    void CreateAxeBullet();
    void CreateSpearBullet(int force) { ThrustAndPay(*this, spearBullet, force); }
    void CreateLaserBullet(int atkCount, float step);

private:
    int atkIndex() { return anim->GetInteger("atk_index"); }
    void Announce(const Ref<Object>& strike);
};

void GunWindSword::WhenStarted() {
    RGWeapon::WhenStarted();
    // Raises the weapon's own count, which feeds both kinds of step: 3 blades become 5, and the
    // whirl's 6 become 10.
    if (BattleData::data().HasBuff(emBuff::MasterShotgun)) multiCount += 2;
    if (BattleData::data().HasBuff(emBuff::MasterReflection)) reflectCount += 1;
}

// Without a holder even a release is dropped. Energy isn't asked for here, so the sword also
// strikes without it.
void GunWindSword::SetAttack(bool down, bool manual) {
    if (!controller) return;
    if (down)
        AttackKeyDown(manual);
    else
        AttackKeyUp(manual);
}

void GunWindSword::Attack() {
    const int step = atkIndex();
    if (step == 2) {
        CreateAxeBullet();
        // Spreads the blades over the full circle: multiCount 3 gives 6 blades, 60 degrees apart.
        // The max avoids a division by zero when there are no blades.
        CreateLaserBullet(2 * multiCount, 180.f / float(std::max(1, multiCount)));
    } else {
        CreateSwordBullet(step == 1);
        CreateLaserBullet(multiCount, float(angle));
    }
    // Paid last, since CreateLaserBullet asks whether the energy is enough.
    MakeConsume();
    anim->SetInteger("atk_index", (step + 1) % 3);
}

void GunWindSword::Announce(const Ref<Object>& strike) {
    PlayAttackSound();
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunWindSword::CreateAxeBullet() {
    const BulletInfo info = GetBulletInfo(axeBullet).SetPosition(controller->Position());
    const Ref<Object> whirl = BulletFactory::TakeBullet(info, GetDamageInfo(axeBullet), true, controller->object());
    whirl->SetLocalScale({controller->facing() < 1 ? -1.f : 1.f, 1});
    Announce(whirl);
}

void GunWindSword::CreateLaserBullet(int atkCount, float step) {
    if (!Affordable()) return;
    for (int i = 0; i < atkCount; ++i) {
        // The halving is in whole numbers: 3 blades turn by -1, 0 and 1 steps, while 6 blades at
        // 60 degrees run from -120 to 180, which closes the circle without doubling a blade.
        const BulletInfo info = GetBulletInfo(laserBullet).RotateAngle(float(i - (atkCount - 1) / 2) * step).SetReflectCount(reflectCount);
        BulletCreateEvent(BulletFactory::TakeBullet(info, GetDamageInfo(laserBullet)));
    }
}

CLASS(GunWindSword, RGWeapon) {
    FIELDS(multiCount, angle, reflectCount);
    METHODS(Attack, Attack2, AxeAttack, CreateSpearBullet);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 4);
}
