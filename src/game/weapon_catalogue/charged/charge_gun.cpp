/*
 * Grows a preview at the muzzle while the attack is held and answers a release with shots.
 * AttackStart nocks the_bullet, EveryFrame swells it with the charge, and AttackStop runs Attack,
 * which starts the routine CreateBullet and pays once for the whole release. That routine makes
 * separate shots with Fire, removes the preview and, after a rest, makes the gun ready again.
 */
#include "game/weapon_catalogue/charged/charge_gun.h"

#include "game/bullets/bullet.h"
#include "game/bullets/homing_bullets.h"
#include "game/bullets/muzzle.h"
#include "game/weapon_catalogue/charged/bow.h"
#include "game/weapons/volleys.h"

void Gun007::EveryFrame() {
    if (!the_bullet) return;
    if (!Full()) {
        Charge();
        a_time = std::min(a_time, max_time);
        // From .5 at the start to 2.5 when full.
        if (const Ref<SoundSource> hum = Get<SoundSource>()) hum->volume = 2 * Charged() + .5f;
        the_bullet->SetLocalScale(SizeOf(Charged()));
    } else if (_autoAttack() && atk_b())
        SetAttack(false, false);
}

void Gun007::AttackStart() {
    RGWeapon::AttackStart();
    // A row that was cut short may have left both behind.
    RemovePreview();
    a_time = 0;
    the_bullet = Nock(bullet(), gun_point);
    the_bullet->SetLocalScale(.3f);
    ShowBar();
    Hum(clip_hold);
    // A fan raises its creation events in CreateBullet, once it is released.
    if (is_shotgun_type()) return;
    BulletCreateEvent(the_bullet);
    AfterBulletCreateEvent();
}

void Gun007::AttackStop() {
    RGWeapon::AttackStop();
    Attack();
    activate = false;
}

void Gun007::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    RemovePreview();
}

void Gun007::StopWeapon() {
    RGWeapon::StopWeapon();
    // The routine that would make it ready may have been cut short.
    activate = true;
}

void Gun007::RemovePreview() {
    if (the_bullet) Destroy(the_bullet);
    the_bullet = {};
}

void Gun007::ForgetCharge() {
    ChargeWeapon::ForgetCharge();
    RemovePreview();
    StopHum();
}

void Gun007::Attack() {
    StopHum();
    // Settled before the routine starts, which may set a_time back to 0 and with it the charge.
    const bool fires = ShotsOf(Charged()) > 0;
    StartRoutine(CreateBullet(Charged()));
    the_reload_obj.Hide();
    if (fires)
        MakeConsume();
    else
        Refuse();
    AfterAttackEvent();
}

int Gun007::ShotsOf(float percentage) const {
    if (multiCount == 0) return percentage >= 1 ? 1 : 0;
    // In a fan of 3, a charge of .7 gives int(2.1) = 2 shots, and one of .2 gives 0, which max
    // lifts to 1.
    return std::max(1, int(std::min(1.f, percentage) * float(is_shotgun_type() ? multiCount : continuousCount)));
}

DamageInfo Gun007::HitOf(float percentage) {
    DamageInfo hit = CombinedHit(percentage);
    if (multiCount > 0) hit.throughCount = percentage > .6f ? 999 : 0;
    return hit;
}

Ref<Object> Gun007::Fire(Vec2 from, float direction, float percentage) {
    const float speed = bullet_speed() + std::trunc(percentage * bulletInfo2().speed);
    const BulletInfo info = LeaveMuzzle(GetBulletInfo(0).SetSpeed(speed).SetBulletSize(SizeOf(percentage)).SetAngle(direction), from);
    const Ref<Object> shot = BulletFactory::CreateBullet(info, HitOf(percentage));
    if (const Ref<IBulletPercentage> part = shot->Get<IBulletPercentage>()) part->SetPercentage(Charged());
    shot->SetActive(true);
    shot->Get<RGBullet>()->SetAwakeTrue();
    return shot;
}

Routine Gun007::CreateBullet(float percentage) {
    // Held apart from the_bullet, which a new press may replace while a row is waiting.
    const Ref<Object> preview = the_bullet;
    if (!preview) {
        a_time = 0;
        // Lets AttackStop finish first: it clears activate after Attack, and would undo a
        // TurnActivate made at once.
        co_await NextFrame();
        TurnActivate();
        co_return;
    }
    preview->SetLocalScale(SizeOf(percentage));
    const int total = ShotsOf(percentage);
    const float aim = controller->facing() < 1 ? 180 - preview->Angle() : preview->Angle();
    const float growth = bulletInfo2().size;
    // The half of the charge that makes larger shots gets clip_big; with a negative growth that is
    // the weak half. Exactly .5 counts as large in neither case.
    const bool large = (percentage > .5f && growth > 0) || (percentage < .5f && growth < 0);

    for (int i = 0; i < total && controller && preview; ++i) {
        const bool fan = is_shotgun_type(), last = i + 1 == total;
        const Ref<Object> shot = Fire(preview->Position(), fan ? aim + FanAngle(i, total, float(angle)) : aim, percentage);
        // Items decide when they hear of the preview, and work on the next shot that is released.
        if (fan && rg_random.Range(0, 100) <= 9) BulletCreateEvent(preview);
        // A fan sounds once, with its last shot; a row sounds with each.
        if (!fan || last) PlaySound(large ? clip_big : audio_clip);
        onDelayedBulletRelease(shot);
        if (!fan && !last) co_await Seconds{a_interval};
    }
    if (is_shotgun_type()) AfterBulletCreateEvent();
    // Put away and taken out again during a row, the gun may be gathering its next shot already.
    if (the_bullet && the_bullet != preview) co_return;
    RemovePreview();
    a_time = 0;
    co_await Seconds{inactiveTime};
    TurnActivate();
}

CLASS(Gun007, ChargeWeapon) {
    FIELDS(clip_big, multiCount, continuousCount, a_interval, angle, inactiveTime);
    PATHS("w/gun_point");
    AT_LEAST(bulletsInfo, 2);
}
