/*
 * One weapon with two attacks. CheckMode chooses between them by the target's distance, the energy
 * and the special button, and tells the animator; Attack and Attack2 then act on the mode that it
 * left behind. CheckMode thus has to run before them, or they repeat the last choice. A throw uses
 * the first bullet of the record, a swing the second.
 */
#include "game/bullets/bullet.h"
#include "game/bullets/muzzle.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapon_catalogue/melee/thrust.h"
#include "game/weapon_catalogue/thrown/throw_angle.h"
#include "game/weapons/volleys.h"

// Thrown at what is far, swung at what is near or when the energy is short. Its bullets: the thrown blade, and the swing.
class GunThrowSword : public RestsOnBack<RGWeapon>, public IWeaponSpecial, public WeaponInterface {
public:
    enum Mode { swings, throws };

    Sound throw_audio_clip;
    Ref<Object> throw_point;
    float meleeDistance = 4;
    int force = 0;  // of the lunge that goes with a swing
    int mode = swings;
    bool change_mode = false;  // its price changes with the mode: a swing is free
    float throw_consume = 0;
    Ref<SpriteRenderer> weaponSprite;
    bool forceMelle = false;  // the special button is held

    emWeaponType default_type() override { return emWeaponType::Throw; }
    bool IsMelleIndeed() override { return false; }
    void WhenCreated() override {
        RGWeapon::WhenCreated();
        weaponSprite = PictureRenderer();
        // Kept aside because CheckMode overwrites consume with 0 for a swing and needs the full
        // price back later.
        throw_consume = float(consume);
    }
    bool isSpecial() override { return false; }
    void WeaponSpecial(bool isDown) override {
        // Set before the attack starts, so that a CheckMode set off by this press already sees it.
        // Letting go clears it again.
        forceMelle = isDown;
        SetAttack(isDown, true);
    }
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return activate; }
    std::array<std::string, 4> texts() override;

    bool melee();
    void CheckMode();
    void Attack() override {
        if (mode == swings)
            CreateSword(false);
        else
            ThrowAttack();
    }
    void Attack2() {
        if (mode == swings)
            CreateSword(true);
        else
            ThrowAttack();
    }
    // These two swing whatever the mode is.
    void SwordAttack() { CreateSword(false); }
    void SwordAttack2() { CreateSword(true); }
    void Prepare() { weaponSprite->object()->SetActive(true); }
    void ThrowAttack();
    void CreateSword(bool reverse);
};

void GunThrowSword::CheckMode() {
    // The full price must be back before melee() compares the energy with it. With a price of 3
    // and an energy of 1 the sword is swung; against a 0 left from the last swing, 1 would seem
    // enough and it would be thrown.
    if (change_mode) consume = int(throw_consume);
    mode = melee() || forceMelle ? swings : throws;
    anim->SetInteger("mode", mode);
    if (!change_mode) return;
    if (mode == swings) consume = 0;
    FlushIcon();
}

void GunThrowSword::SetAttack(bool down, bool manual) {
    // A release is passed on even while the weapon is inactive, so that an attack begun earlier
    // can end. A press needs an active weapon.
    if (!down)
        AttackKeyUp(manual);
    else if (activate)
        AttackKeyDown(manual);
    if (!activate) Refuse();
}

bool GunThrowSword::melee() {
    const Ref<Object> target = GetControllerTarget();
    // The limit itself is far: with a meleeDistance of 4, a target at exactly 4 is thrown at,
    // provided that the energy is at least the price.
    if (target && Distance(target->Position(), controller->Position()) < meleeDistance) return true;
    return controller->attribute()->energy() < consume;
}

void GunThrowSword::ThrowAttack() {
    const float aim = DrawSpread(*this) + ThrowAngle(*this);
    const BulletInfo info = LeaveMuzzle(GetBulletInfo(0).SetAngle(aim), throw_point->Position());
    // Taken with false, and OnTaken is called by hand below, after the spin is set and the
    // listeners of BulletCreateEvent have had the blade.
    const Ref<Object> blade = BulletFactory::TakeBullet(info, GetDamageInfo(0), false);
    const Ref<RGBullet> flight = blade->Get<RGBullet>();
    // Only the facing decides the sign: a spin of 360 or -360 becomes -360 for a holder facing
    // right (1), and 360 for one facing left (-1).
    flight->rotate_angle = -controller->facing() * std::abs(flight->rotate_angle);
    BulletCreateEvent(blade);
    flight->OnTaken();
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlaySound(throw_audio_clip);
}

// MakeConsume is not called here, so a swing takes no energy through it even without change_mode;
// that flag only alters the price that is set and shown.
void GunThrowSword::CreateSword(bool reverse) {
    // A swing with a lunge starts at the gun point, one without at the object that carries the
    // weapon.
    const BulletInfo info = GetBulletInfo(1).SetPosition((force ? gun_point : object()->Parent())->Position());
    const Ref<Object> strike = BulletFactory::TakeBullet(info, GetDamageInfo(1));
    // The first factor turns the strike to the holder's side, the second mirrors it top to bottom
    // for the backward swing.
    strike->SetLocalScale({float(controller->facing()), reverse ? -1.f : 1.f});
    Lunge(*this, strike, float(force));
    PlayAttackSound();
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

std::array<std::string, 4> GunThrowSword::texts() {
    std::array<std::string, 4> told = RGWeapon::texts();
    // The second number appears only if the two attacks differ: damages of 4 and 6 read "4/6", as
    // long as nothing else alters them.
    if (atk() != bulletInfo2().damage) told[0] += "/" + std::to_string(damageFinal2());
    return told;
}

CLASS(GunThrowSword, RGWeapon) {
    FIELDS(throw_audio_clip, throw_point, meleeDistance, force, change_mode);
    METHODS(CheckMode, Attack, Attack2, SwordAttack, SwordAttack2, Prepare);
    PATHS("w/gun_point");
    CLIP_EVENTS("CheckMode", "Attack");
    // CreateSword reads entry 1, so a record with a single bullet would not do.
    AT_LEAST(bulletsInfo, 2);
}
