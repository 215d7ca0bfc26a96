/*
 * Hangs an arrow on the string while the attack is held and looses it on release. AttackStart
 * calls Draw and nocks the_bullet, EveryFrame gathers the charge, and AttackStop calls Slacken and
 * then Attack, which takes that same arrow out of the_bullet and sends it off. The charge decides
 * speed, damage or the number of extra arrows, so it is forgotten only after Attack has read it.
 */
#include "game/weapon_catalogue/charged/bow.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/homing_bullets.h"
#include "game/bullets/muzzle.h"
#include "game/bullets/triggers/arrow_triggers.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"

void DrawnBow::WhenCreated() {
    RGWeapon::WhenCreated();
    if (!s_ide) s_ide = Picture();
    if (s_atk) return;
    // A picture named x looks for x_drawn; if there is no such sprite, the bow looks the same
    // drawn and at rest.
    const std::string drawn = s_ide.Name() + "_drawn";
    s_atk = Sprite::Exists(drawn) ? Sprite::Named(drawn) : s_ide;
}

void DrawnBow::EveryFrame() {
    if (!atk_b()) return;
    if (!Full())
        Charge();
    else if (_autoAttack())
        SetAttack(false, false);
}

void DrawnBow::Draw() {
    RGWeapon::AttackStart();
    ChangeSprite(s_atk);
    need_lock = true;
    // The hand has hung level since the last shot. A quick tap lets go before its holder aims again.
    if (const Ref<RGBaseHand> hand = GetInParents<RGBaseHand>()) hand->Point(controller->fixed_angle);
    ShowBar();
}

void DrawnBow::Slacken() {
    RGWeapon::AttackStop();
    ChangeSprite(s_ide);
}

void DrawnBow::AttackKeyUp(bool manual) {
    // Asked before the base handles the release. The pause calls TurnActivatex by name, so that
    // must stay among the METHODS.
    if (atk_b()) PauseAfterRelease("TurnActivatex");
    RGWeapon::AttackKeyUp(manual);
}

void DrawnBow::TurnActivatex() {
    need_lock = false;
    TurnActivate();
}

void DrawnBow::ForgetCharge() {
    ChargeWeapon::ForgetCharge();
    // An arrow still on the string goes with the charge. Attack empties the_bullet first, so one
    // in flight is out of reach here.
    if (the_bullet) Destroy(the_bullet);
    the_bullet = {};
    ChangeSprite(s_ide);
}

// A part that makes its bow's arrow grow with the draw.
class Gun005Scaler : public Behaviour {
public:
    float startSize = 1, endSize = 1;
    float size = 1;

    void WhenCreated() override { size = startSize; }
    void EveryFrame() override {
        const Ref<Gun005> bow = Get<Gun005>();
        if (bow->Full() || !bow->the_bullet || !bow->atk_b()) return;
        // With sizes 1 and 2, half a draw gives 1.5. Only the arrow's first child is scaled, so
        // Attack can set the arrow itself back to 1 without losing this growth.
        size = startSize + (endSize - startSize) * bow->Charged();
        bow->the_bullet->Child(0)->SetLocalScale(size);
    }
};

void Gun005::EveryFrame() {
    a_time = std::min(a_time, max_time);
    DrawnBow::EveryFrame();
}

void Gun005::AttackStart() {
    Draw();
    the_bullet = Nock(bullet(), gun_point);
    PlaySound(clip_hold);
    BulletCreateEvent(the_bullet);
    AfterBulletCreateEvent();
}

void Gun005::AttackStop() {
    Slacken();
    Attack();
    AfterAttackEvent();
    ChargeWeapon::ForgetCharge();
}

BulletInfo Gun005::GetBulletInfo(int) {
    BulletInfo info = RGWeapon::GetBulletInfo(0);
    // Reading the record hands over the grown size and sets the scaler back for the next arrow, so
    // Attack asks for it just once a shot.
    if (const Ref<Gun005Scaler> scaler = Get<Gun005Scaler>()) info.size = std::exchange(scaler->size, scaler->startSize);
    return info;
}

void Gun005::Attack() {
    const Ref<Object> arrow = std::exchange(the_bullet, {});
    if (!arrow) return;
    // Read before the arrow leaves its parent. With the holder facing left, 30 degrees becomes
    // 150.
    const float direction = controller->facing() < 0 ? 180 - arrow->Angle() : arrow->Angle();
    const float speed = bullet_speed() + std::trunc(Charged() * bulletInfo2().speed);
    const Ref<RGBullet> bullet = arrow->Get<RGBullet>();
    bullet->UpdateInfo(GetBulletInfo(0).SetSpeed(speed), CombinedHit(Charged()));
    if (const Ref<RGArrowThroughTrigger> point = arrow->GetInChildren<RGArrowThroughTrigger>()) point->SetPercentage(Charged());
    if (const Ref<IBulletPercentage> part = arrow->Get<IBulletPercentage>()) part->SetPercentage(Charged());

    arrow->SetParent(Hits::TempObjects());
    arrow->SetLocalScale(1);
    arrow->SetAngle(direction);
    LeaveMuzzle(arrow, controller->object());
    bullet->SetAwakeTrue();
    onDelayedBulletRelease(arrow);
    MakeConsume();
    PlayAttackSound();
}

// A bow whose draw conjures further arrows, which fan out beside the one on the string.
class GunMagicBow : public DrawnBow {
public:
    int multiCount = 3;  // places in the fan at a full draw

    void AttackStart() override;
    void AttackStop() override;
    void Attack() override;
};

void GunMagicBow::AttackStart() {
    Draw();
    the_bullet = Nock(bullet(), gun_point);
    BulletCreateEvent(the_bullet);
    AfterBulletCreateEvent();
    PlaySound(clip_hold);
}

void GunMagicBow::AttackStop() {
    Slacken();
    Attack();
    ChargeWeapon::ForgetCharge();
    MakeConsume();
    AfterAttackEvent();
}

void GunMagicBow::Attack() {
    const Ref<Object> arrow = std::exchange(the_bullet, {});
    if (!arrow) return;
    const DamageInfo hit = CombinedHit(Charged());
    arrow->SetParent(Hits::TempObjects());
    arrow->SetLocalScale(1);
    arrow->Get<RGBullet>()->UpdateInfoWithMotion(GetBulletInfo(0), hit);

    // Three places at a draw of .7 give int(2.1) = 2. At 0 the loop does not run, so the division
    // by extra is never reached.
    const int extra = int(Charged() * float(multiCount));
    for (int i = 0; i < extra; ++i) {
        // Three places stand min(60, 30) = 30 degrees apart, ten stand 18 apart, which keeps a
        // large fan within a half circle.
        const float turn = FanAngle(i, extra, std::min(180.f / float(extra), 30.f));
        // The arrow from the string flies in the middle.
        if (turn != 0) onDelayedBulletRelease(BulletFactory::CreateBullet(GetBulletInfo(0).RotateAngle(turn), hit));
    }
    PlayAttackSound();
    onDelayedBulletRelease(arrow);
}

CLASS(DrawnBow, ChargeWeapon) {
    FIELDS(s_ide, s_atk);
    METHODS(TurnActivatex);
    PATHS("w/gun_point");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(Gun005, DrawnBow) {}
CLASS(Gun005Scaler, Behaviour) { FIELDS(startSize, endSize); }
CLASS(GunMagicBow, DrawnBow) { FIELDS(multiCount); }
