/*
 * Fires one bullet per Attack, for two simple guns. Gun001 works out angle and speed itself in
 * CreateBullet, while Gun001Infinite hands its records to Shoot as they are. The latter also takes
 * over SetAttack, to start its clip in the same call as the press.
 */
#include "game/weapon_catalogue/guns/gun.h"

#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

void Gun001::WhenCreated() {
    RGWeapon::WhenCreated();
    has_trail = HasTrail(*this);
}

void Gun001::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    if (need_set_trigger_start) Trigger("start");
}

void Gun001::Attack() {
    AddAttackCount();
    CreateBullet(bullet_speed(), controller->fixed_angle);
    AfterBulletCreateEvent();
    MakeConsume();
    PlayAttackSound();
    AfterAttackEvent();
}

void Gun001::CreateBullet(float speed, float angle) {
    const float r = DrawSpread(*this);
    // Facing left mirrors the angle: a spread of 5 on an aim of 30 gives 35 to the right and 145
    // to the left.
    const BulletInfo info = GetBulletInfo(0).SetAngle(controller->facing() < 0 ? 180 - r - angle : r + angle).SetSpeed(speed);
    const Ref<Object> made = BulletFactory::TakeBullet(info, GetDamageInfo(0));
    if (has_trail) ClearTrail(made);
    BulletCreateEvent(made);
}

// A small pistol that shows its shot at once.
class Gun001Infinite : public RGWeapon, public WeaponInterface {
public:
    void WhenCreated() override {
        anim = Get<Animator>();
        gun_point = Find("w/gun_point");
        PlaceMuzzle();
        // A kind that is already set stays.
        if (weapon_type == emWeaponType::Default) weapon_type = emWeaponType::Gun;
    }
    void SetAttack(bool down, bool manual) override;
    void Attack() override;
};

void Gun001Infinite::SetAttack(bool down, bool manual) {
    if (!controller) return;
    const bool ready = activate && Affordable();
    // A key that is already held doesn't start the clip anew.
    if (down && ready && !atk_b()) {
        AttackKeyDown(manual);
        if (anim) anim->ResetTrigger("stop"), anim->Play("weapon_pistol", 0, 0);
    }
    // A key that was let go is no longer held, whatever blocks the weapon.
    if (!down) AttackKeyUp(manual);
    // This goes by the state before the press, so what the press itself spends isn't refused in
    // the same call.
    if (!ready) Refuse();
}

void Gun001Infinite::Attack() {
    Shoot(*this, GetBulletInfo(0), GetDamageInfo(0));
    MakeConsume();
    AfterBulletCreateEvent();
    AfterAttackEvent();
    PlayAttackSound();
}

CLASS(Gun001, RGWeapon) {
    FIELDS(need_set_trigger_start);
    METHODS(Attack, Attack2);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(Gun001Infinite, RGWeapon) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
