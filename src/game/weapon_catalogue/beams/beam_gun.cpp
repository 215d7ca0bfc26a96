/*
 * Hangs a laser beam on the muzzle at AttackStart, passes changes of speed and damage on to it
 * while it burns, and lets it end at AttackStop. The gun stores no list of its beams: BeamsAt
 * reads the muzzle's active children afresh each time.
 */
#include "game/weapon_catalogue/beams/beam_gun.h"

#include "game/bullets/bullet_factory.h"
#include "game/characters/controller.h"
#include "game/effects/beams/laser.h"

// The beams are gathered into a list of their own first, so callers may end or destroy them
// without disturbing the walk over the children.
static std::vector<Ref<RGLaser>> BeamsAt(const Ref<Object>& muzzle) {
    std::vector<Ref<RGLaser>> beams;
    for (int i = 0; i < muzzle->ChildCount(); ++i)
        if (const Ref<RGLaser> beam = muzzle->Child(i)->Get<RGLaser>(); beam && beam->object()->ActiveSelf()) beams.push_back(beam);
    return beams;
}

void Gun003::DestroyLaserChild() {
    for (const Ref<RGLaser>& beam : BeamsAt(gun_point)) beam->DestoryLaser();
}
void Gun003::EndLaserChild() {
    for (const Ref<RGLaser>& beam : BeamsAt(gun_point)) beam->EndLaser();
}

void Gun003::SetAttack(bool down, bool manual) {
    // A second button, pressed while it burns, lights no new beam.
    const bool burns_on = down && atk_b();
    const Ref<RGController> hero = Hero();
    // Worked out before RGWeapon::SetAttack, which may change atk_b. has_burnt is read afterwards:
    // a release before MakeConsume has ever run for this beam ends in Refuse.
    const bool let_go = !down && atk_b() && !_autoAttack() && hero && hero->attack_key == AttackKey::Up;
    if (!_autoAttack() && !burns_on) DestroyLaserChild();
    RGWeapon::SetAttack(down, manual);
    if (let_go && !has_burnt) Refuse();
}

void Gun003::AttackStart() {
    RGWeapon::AttackStart();
    has_burnt = false;
    const Ref<Object> made = BulletFactory::TakeBullet(WeaponBulletInfo(), WeaponDamageInfo(), true, gun_point);
    const Ref<RGLaser> beam = made->Get<RGLaser>();
    beam->isReflect = false;
    beam->speedFactor = _speedFactor;
    beam->holdSpeed = holdSpeed;
    made->SetLocalRotation({});
    beam->OnTaken();
    BulletCreateEvent(made);
    AfterBulletCreateEvent();
    Hum(audio_clip);
}

void Gun003::AttackStop() {
    RGWeapon::AttackStop();
    EndLaserChild();
    StopHum();
}

void Gun003::StopWeapon() {
    RGWeapon::StopWeapon();
    DestroyLaserChild();
    activate = true;
}

void Gun003::OnWeaponSpeedChanged() {
    if (!gun_point) return;
    for (const Ref<RGLaser>& beam : BeamsAt(gun_point)) beam->speedFactor = _speedFactor;
}

void Gun003::OnTypicalChange() {
    for (const Ref<RGLaser>& beam : BeamsAt(gun_point)) beam->UpdateInfo(WeaponBulletInfo(), WeaponDamageInfo());
}

CLASS(Gun003, RGWeapon) {
    FIELDS(reflectCount, holdSpeed);
    METHODS(Attack);
    PATHS("w/gun_point");
}
