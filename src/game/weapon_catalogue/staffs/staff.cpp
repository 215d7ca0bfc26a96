/*
 * Holds a staff that casts a fan and one that casts a single spell. Both make their bullets first,
 * then take the energy, report the attack and play the sound. The fan also tells a listener on the
 * same object, if there is one, when its attack starts and finishes.
 */
#include "game/weapon_catalogue/staffs/staff.h"

#include "game/bullets/muzzle.h"
#include "game/weapons/volleys.h"
#include "game/weapons/weapon_state_listener.h"

void Gun012::WhenStarted() {
    RGWeapon::WhenStarted();
    angle = NarrowFan(multiCount, angle);
}

void Gun012::OnTypicalChange() {
    RGWeapon::OnTypicalChange();
    angle = NarrowFan(multiCount, angle);
}

void Gun012::Attack() {
    const Ref<WeaponStateListener> listener = Get<WeaponStateListener>();
    if (listener) listener->OnWeaponAttackStart();
    for (int i = 0; i < multiCount; ++i) {
        const float speed = DrawSpeed(*this, speed_correction);
        // The division drops the half: three shots at 15 degrees turn by -15, 0 and 15, four by
        // -30, -15, 0 and 15. One shot therefore flies along the aim, whatever their number.
        const float turn = float((i - multiCount / 2) * angle);
        ShootNew(*this, LeaveMuzzle(GetBulletInfo(0).RotateAngle(turn).SetSpeed(speed), Position() + Vec2{0, .5f}), GetDamageInfo(0));
    }
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
    if (listener) listener->OnWeaponAttackFinished();
}

// A staff that casts one great spell.
class Gun013 : public Staff {
public:
    void Attack() override {
        BulletFactory::TakeBullet(LeaveMuzzle(GetBulletInfo(0), Position()), GetDamageInfo(0));
        MakeConsume();
        AfterAttackEvent();
        PlayAttackSound();
    }
};

CLASS(Staff, RGWeapon) {
    METHODS(Attack);
    CLIP_EVENTS("Attack");
}
CLASS(Gun012, Staff) { FIELDS(speed_correction, multiCount, angle); }
CLASS(Gun013, Staff) {}
