#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapons/charge.h"
#include "game/weapons/volleys.h"

// Swings for free, and the harder the longer it was held; a full charge also sends a wave, which costs energy. A charge outlasts a
// change of weapons. Its bullets: the swing, and the wave, whose damage is also that of a full swing.
class GunCaliburn : public RestsOnBack<ChargeWeapon>, public WeaponInterface {
public:
    static constexpr float wind_up = .2f;  // seconds until the bar appears and the charge begins anew
    Sound clip_bullet;
    bool hold = false;  // it is past that

    emWeaponType default_type() override { return emWeaponType::Sword; }
    float ChargeTime() override { return wind_up + max_time; }
    void EveryFrame() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return activate; }
    void AttackKeyUp(bool manual) override;
    void AttackStop() override;
    void StopWeapon() override;
    void MakeConsume() override { SpendAnyway(); }
    void Attack() override;
    std::array<std::string, 4> texts() override {
        std::array<std::string, 4> told = RGWeapon::texts();
        told[0] += "/" + std::to_string(damageFinal2());
        return told;
    }
};

void GunCaliburn::EveryFrame() {
    if (!atk_b()) return;
    if (Full()) {
        if (_autoAttack()) SetAttack(false, false);
        return;
    }
    if (hold) {
        if (Charge()) PlaySound(clip_hold);
        return;
    }
    a_time += Time::Delta() * _speedFactor;
    if (a_time <= wind_up) return;
    a_time = 0;
    hold = true;
    ShowBar();
    PlaySound(clip_hold);
}

void GunCaliburn::SetAttack(bool down, bool manual) {
    if (!controller) return;
    if (!down) {
        if (manual) attackPressed = false;
        if (!manual || !_autoAttack() || !Affordable()) AttackKeyUp(manual);
    } else if (activate && Affordable())
        AttackKeyDown(manual);
    else if (activate)
        Trigger("atk_t");
}

void GunCaliburn::AttackKeyUp(bool manual) {
    if (atk_b()) {
        PauseAfterRelease();
        Trigger("atk_t");
    }
    RGWeapon::AttackKeyUp(manual);
}

void GunCaliburn::AttackStop() {
    RGWeapon::AttackStop();
    the_reload_obj.Hide();
    hold = false;
}

void GunCaliburn::StopWeapon() {
    if (atk_b()) AttackStop();
    attackPressed = false;
    if (has_effect) GetInChildren<Particles>(true)->Stop();
}

void GunCaliburn::Attack() {
    if (!controller) return;
    const int damage = int(Lerp(float(GetDamageInfo(0).damage), float(GetDamageInfo(1).damage), std::min(1.f, Charged())));
    BulletCreateEvent(Swing(*this, GetBulletInfo(0), GetDamageInfo(0).SetDamage(damage), false));
    PlayAttackSound();
    if (Full()) {
        ShootNew(*this, GetBulletInfo(1), GetDamageInfo(1));
        PlaySound(clip_bullet);
        MakeConsume();
    }
    AfterBulletCreateEvent();
    a_time = 0;
    AfterAttackEvent();
}

CLASS(GunCaliburn, ChargeWeapon) {
    FIELDS(clip_bullet);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
