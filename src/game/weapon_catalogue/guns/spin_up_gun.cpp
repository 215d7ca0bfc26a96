#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/volleys.h"

// A gun that spins up while it is held: it fires faster, harder and straighter, and costs more.
// Its records: the shot at rest, and what a full spin adds to it.
class Gun016 : public RGWeapon, public WeaponInterface {
public:
    float shoot_max_time = 2;  // seconds until it spins fully
    float shoot_time = 0;
    // What a full spin adds.
    float max_anim_speed = 1;  // attacks a second
    int max_deviation = -15;   // degrees
    int max_consume = 0;
    float holdSpeed = 1;

    emWeaponType default_type() override { return emWeaponType::Gun; }
    void SetAttack(bool down, bool manual) override {
        if (!down || !atk_b()) shoot_time = 0;  // one more press doesn't slow it
        RGWeapon::SetAttack(down, manual);
    }
    void OnWeaponSpeedChanged() override {
        if (anim) anim->speed = holdSpeed * _speedFactor * (weapon_speed + Spin() * max_anim_speed);
    }
    void EveryFrame() override;
    void Attack() override;

private:
    float Spin() const { return shoot_time / shoot_max_time; }
    int Share(int full) const { return int(Spin() * float(full)); }
};

void Gun016::EveryFrame() {
    if (shoot_time >= shoot_max_time || !atk_b()) return;
    shoot_time += Time::Delta() * holdSpeed;
    OnWeaponSpeedChanged();
}

void Gun016::Attack() {
    const Ref<RoleAttribute> holder = controller->attribute();
    const float spread = std::max(0.f, Spin() * float(max_deviation) + float(deviation));
    const float direction = fixedAngle() + Random::Range(-spread, spread);
    DamageInfo hit = CombinedHit(Spin());
    hit.damage = std::max(1, hit.damage);
    ShootNew(*this, GetBulletInfo(0).SetAngle(direction), hit);
    AfterBulletCreateEvent();

    const int cost = std::max(0, consume + Share(max_consume));
    holder->RestoreEnergy(-cost, false, false);
    if (holder->energy() < cost) {
        Refuse();
        AttackStop();
    }
    AfterAttackEvent();
    PlayAttackSound();
}

CLASS(Gun016, RGWeapon) {
    FIELDS(shoot_max_time, max_anim_speed, max_deviation, max_consume, holdSpeed);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
