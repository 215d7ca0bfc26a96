/*
 * Ties an enemy to what it holds and turns the weapon's numbers into bullets. The hand passes
 * facing and attack orders on to its weapon, which finds its owner up the object tree when it is
 * created. A shot leaves in one of two ways: GetBulletInfo and GetDamageInfo fill records for the
 * bullet factory, or Fire takes a bullet from the pool and sets it up itself. Both ways read the
 * owner, so they need a controller.
 */
#include "game/enemies/enemy_weapon.h"

#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/run/music_manager.h"

void RGEHand::UpdateWeapon() {
    if (object()->ChildCount() > 0) weapon = object()->Child(0)->Get<RGEWeapon>();
}
void RGEHand::SetWeaponFacing(int facing) { weapon->facing = facing; }
void RGEHand::SetAttack(bool value) { weapon->SetAttack(value); }
void RGEHand::SetAttackTrigger() { weapon->SetAttackTrigger(); }
void RGEHand::DestroyWeapon() {
    if (weapon) Destroy(weapon->object());
}

// Weapon, hand, picture, enemy.
void RGEWeapon::WhenCreated() {
    anim = Get<Animator>();
    Ref<Object> owner = object();
    for (int i = 0; i < 3 && owner; ++i) owner = owner->Parent();
    controller = PartOf<RGEController>(owner);
}

void RGEWeapon::SetAttack(bool value) {
    // Only a start is refused while inactive. An end still passes, or the animation would stay in
    // its attack.
    if (!activate && value) return;
    anim->SetBool("atk_b", value);
    if (value && !fx_play_alone && audio_clip) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
}
void RGEWeapon::SetAttackTrigger() {
    if (!activate) return;
    anim->SetTrigger("atk_t");
    if (!fx_play_alone && audio_clip) RGMusicManager::GetInstance()->PlayEffect(audio_clip);
}

float RGEWeapon::fixedAngle() {
    if (!controller) return 0;
    // Facing left, the aim is mirrored: 30 degrees become 150.
    return controller->facing >= 0 ? controller->fixed_angle : 180 - controller->fixed_angle;
}

BulletInfo RGEWeapon::GetBulletInfo() {
    // The owner's deviation scales that of the weapon: 0 and 5 give 5 degrees to either side, 1
    // and 5 give 10.
    const float spread = (controller->role_attribute->deviation + 1) * float(deviation);
    BulletInfo info;
    info.bulletProto = bullet;
    info.sourceObject = controller->object();
    info.directionAngle = fixedAngle() + rg_random.Range(-spread, spread);
    info.speed = bullet_speed;
    info.reflectCount = -1;
    info.camp = controller->camp();
    return LeaveMuzzle(info.SetBullet(bullet), gun_point ? gun_point->Position() : controller->Position());
}
DamageInfo RGEWeapon::GetDamageInfo() {
    DamageInfo info;
    info.SetBullet(bullet);
    info.damage = finalAtk();
    info.SetThrough(can_through);
    info.repel = repel;
    info.camp = controller->camp();
    return info;
}

bool RGEWeapon::HasDamageType(Template kind, emDamageType flags) {
    if (!kind) return false;
    // The component is looked up once for each kind of bullet. A kind without a DamageCarrier is
    // remembered too, with no flags.
    const auto [known, fresh] = bullet2DmgType.try_emplace(kind.Identity());
    if (fresh)
        if (const Ref<DamageCarrier> carrier = kind->Get<DamageCarrier>()) known->second = carrier->damageType;
    return Share(known->second, flags);
}

float RGEWeapon::Pointing(float turn) {
    const float angle = object()->Angle() + turn;
    // The turn is added before mirroring: 10 degrees turned by 15 give 25, or 155 when facing
    // left.
    return facing >= 0 ? angle : 180 - angle;
}

Ref<Object> RGEWeapon::Fire(const Template& kind, Shot shot, float angle, bool clear_trail) {
    const Ref<Object> made = PrefabPool::Inst()->Take(kind, gun_point ? gun_point->Position() : Position());
    if (!made) return made;
    if (const Ref<TrailRenderer> trail = clear_trail ? made->Get<TrailRenderer>() : Ref<TrailRenderer>()) trail->Clear();
    made->Get<RGBullet>()->UpdateAttribute(controller->object(), shot.damage, shot.speed, shot.through, shot.repel);
    made->SetParent(Hits::TempObjects());
    made->SetAngle(angle);
    LeaveMuzzle(made, controller->object());
    BulletFactory::OnBulletTaken(made);  // it knows its way only now
    return made;
}

CLASS(RGEHand, Behaviour) {}
CLASS(RGEWeapon, Behaviour) {
    FIELDS(audio_clip, activate, atk, repel, bullet, bullet_speed, gun_point, deviation, can_through, need_lock, fx_play_alone);
}
