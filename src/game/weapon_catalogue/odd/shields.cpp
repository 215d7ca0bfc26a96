// Weapons that protect. They act on each press, and also when they come to the front.
#include "game/bullets/bullet_factory.h"
#include "game/characters/controller.h"
#include "game/effects/buffs/stealth.h"
#include "game/effects/strikes/shield.h"
#include "game/weapons/double_weapon.h"
#include "game/weapons/weapon.h"

// Raises a shield around its holder, or makes the one that stands last anew.
class GunShield : public RGWeapon, public WeaponInterface {
public:
    emChargeKind ChargeKind() override { return emChargeKind::Shield; }
    void AttackStart() override;
    void Attack() override {}
    void OnSwitchWeapon(bool toFront, bool isPick) override {
        RGWeapon::OnSwitchWeapon(toFront, isPick);
        // Coming to the front counts as a press, cost included, provided that somebody holds the
        // weapon.
        if (toFront && controller) AttackStart();
    }

private:
    // AttackStart finds a standing shield by this name under the holder, and Raise has to give it;
    // otherwise each press would add another shield.
    static constexpr const char* shield_name = "shield_w";
    void Raise();
};

void GunShield::AttackStart() {
    if (!Affordable()) return;
    if (const Ref<Object> standing = controller->Find(shield_name); !standing)
        Raise();
    else if (const Ref<RGShield> shield = standing->Get<RGShield>())
        shield->ReSetDestoryTime();
    // Renewing a shield costs as much as raising one.
    MakeConsume();
    AfterAttackEvent();
}

void GunShield::Raise() {
    Trigger("atk_t");
    // Made as a child of the holder, where Find looks for it at the next press.
    const Ref<Object> shield = BulletFactory::CreateBullet(GetBulletInfo(0).SetAngle(0), GetDamageInfo(0), true, controller->object());
    shield->name = shield_name;
    PlayAttackSound();
    BulletCreateEvent(shield);
    AfterBulletCreateEvent();
}

// Worn on the head, it hides its hero. Nobody needs two.
class GunCrown : public GunShield, public IDoubleWeapon {
public:
    void AttackStart() override;
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        Trigger("start");
    }
    void SetWeaponFront(Ref<Object> parent, int target_layer) override {
        RGWeapon::SetWeaponFront(parent, target_layer);
        // Takes back the parent's own offset: under a parent at x = .5 the crown goes to -.5 and
        // so sits over the middle.
        object()->SetLocalPosition({-parent->LocalPosition().x, 0});
    }
    void SetWeaponBack(Ref<Object> parent) override {
        RGWeapon::SetWeaponBack(parent);
        object()->SetLocalPosition({});
    }
    void DoubleWeaponBoostStart() override {}
    void DoubleWeaponBoostEnd() override {}
};

// GunShield runs this too when the crown comes to the front. A hero who is hidden already, or
// whose skill is running, is refused before anything is paid, so stealth does not pile up.
void GunCrown::AttackStart() {
    const Ref<RGController> hero = Hero();
    if (controller->Find("buff_stealth") || !Affordable() || (hero && hero->SkillRuns())) return Refuse();
    Trigger("atk_t");
    // Only heroes know how to hide.
    if (hero) {
        const Ref<Object> stealth = Clone(bullet());
        stealth->Get<BuffStealth>()->BuffSetting(hero);
        stealth->SetParent(hero->object(), false);
        // The check at the top looks for this very name. A holder who is no hero gets no buff, but
        // sound and cost follow all the same.
        stealth->name = "buff_stealth";
    }
    PlayAttackSound();
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
}

CLASS(GunShield, RGWeapon) { METHODS(Attack); }
CLASS(GunCrown, GunShield) {}
