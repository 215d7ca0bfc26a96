/*
 * Hangs several arrows on the gun point when the attack starts and sends them off together when it
 * stops. AttackStart fills the_bullets, and Attack empties it while giving each arrow its speed,
 * hit and direction. ForgetCharge destroys whatever is still listed, so an arrow survives it only
 * if Attack has taken it off first.
 */
#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/weapon_catalogue/charged/bow.h"
#include "game/weapons/volleys.h"

// A bow that lays a whole fan of arrows on its string.
class GunHeroBow : public DrawnBow {
public:
    int angle = 20;  // degrees between two neighbours
    int multiCount = 3;
    std::vector<Ref<Object>> the_bullets;  // on the string

    void AttackStart() override;
    void AttackStop() override;
    void Attack() override;

protected:
    void ForgetCharge() override {
        DrawnBow::ForgetCharge();
        for (const Ref<Object>& arrow : std::exchange(the_bullets, {})) Destroy(arrow);
    }
};

void GunHeroBow::AttackStart() {
    Draw();
    for (int i = 0; i < multiCount; ++i) {
        const Ref<Object> arrow = Nock(bullet(), gun_point);
        arrow->SetLocalScale(1);
        arrow->SetLocalRotation(FanAngle(i, multiCount, float(angle)));
        the_bullets.push_back(arrow);
        BulletCreateEvent(arrow);
    }
    AfterBulletCreateEvent();
    PlaySound(clip_hold);
}

void GunHeroBow::AttackStop() {
    Slacken();
    Attack();
    AfterAttackEvent();
    // Has to follow Attack, or it would destroy the arrows before they fly.
    ForgetCharge();
    MakeConsume();
}

void GunHeroBow::Attack() {
    // The part that comes from the charge is cut to a whole number: half a charge of 15 adds 7.
    const float speed = bullet_speed() + std::trunc(Charged() * bulletInfo2().speed);
    // As many as were nocked, whatever has become of multiCount since.
    for (const Ref<Object>& arrow : std::exchange(the_bullets, {})) {
        if (!arrow) continue;
        // Mirrored for a holder that faces left: 20 degrees become 160.
        const float direction = controller->facing() < 0 ? 180 - arrow->Angle() : arrow->Angle();
        const Ref<RGBullet> flight = arrow->Get<RGBullet>();
        flight->UpdateInfo(GetBulletInfo(0).SetSpeed(speed), CombinedHit(Charged()));
        flight->manual_destroy = true;
        arrow->SetParent(Hits::TempObjects());
        arrow->SetLocalScale(1);
        arrow->SetAngle(direction);
        LeaveMuzzle(arrow, controller->object());
        flight->SetAwakeTrue();
        onDelayedBulletRelease(arrow);
    }
    PlayAttackSound();
}

CLASS(GunHeroBow, DrawnBow) { FIELDS(angle, multiCount); }
