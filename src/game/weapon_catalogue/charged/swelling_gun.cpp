#include "game/bullets/muzzle.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/charge.h"
#include "game/weapons/volleys.h"

// Hums while it charges, and fires one bullet that is as large and as hard as the charge was long; a long one kicks its holder back.
// Its bullets: the shot of a mere tap, and what a full charge adds, with the template that then flies.
class Gun020 : public ChargeWeapon, public WeaponInterface {
public:
    Sound clip_shoot_max;
    int force = 0;            // of the kick at a full charge
    float a_size_max = 1.5f;  // a full charge is so much larger again
    int reflectCount = 0;
    bool hold_in = false;
    bool big_atk = false;  // the last shot kicked

    emWeaponType default_type() override { return emWeaponType::Hold; }
    void EveryFrame() override;
    void AttackStart() override;
    void AttackKeyUp(bool manual) override;
    void AttackStop() override;
    void StopWeapon() override;
    void MakeConsume() override { SpendOrRefuse(); }
    void SpriteLayerSetting(int target_layer, bool is_pet) override;
    using RGWeapon::SpriteLayerSetting;
    std::array<std::string, 4> texts() override { return RangeTexts(); }

    void Attack() override;
    void CreateBullet(float percentage);
    void TurnActivatex() { TurnActivate(); }

protected:
    void ForgetCharge() override {
        ChargeWeapon::ForgetCharge();
        hold_in = false;
    }

private:
    void SetBig(bool big) { anim->SetBool("big_atk", big_atk = big); }
};

void Gun020::AttackStart() {
    RGWeapon::AttackStart();
    SetBig(false);
    hold_in = true;
    ShowBar();
    Hum(clip_hold);
}

void Gun020::EveryFrame() {
    if (!hold_in) return;
    if (!Full()) {
        Charge();
        a_time = std::min(a_time, max_time);
        if (const Ref<SoundSource> hum = Get<SoundSource>()) hum->volume = Charged() * 2 + .5f;
    } else if (_autoAttack())
        SetAttack(false, false);
}

void Gun020::AttackKeyUp(bool manual) {
    if (atk_b()) PauseAfterRelease("TurnActivatex");
    RGWeapon::AttackKeyUp(manual);
}

void Gun020::AttackStop() {
    RGWeapon::AttackStop();
    Attack();
    ForgetCharge();
    activate = false;
}

void Gun020::StopWeapon() {
    StopHum();
    if (atk_b()) {
        RGWeapon::AttackStop();
        activate = true;
    }
    ForgetCharge();
    RGWeapon::StopWeapon();
}

void Gun020::Attack() {
    StopHum();
    CreateBullet(Charged());
    the_reload_obj.Hide();
    MakeConsume();
}

void Gun020::CreateBullet(float percentage) {
    const float p = std::min(percentage, 1.f);
    const bool full = p >= 1;
    const BulletInfoInspector added = bulletInfo2();
    BulletInfo info = GetBulletInfo(0).SetBullet(full ? added.bulletProto : bullet());
    info = LeaveMuzzle(info.SetBulletSize(p * added.size + (full ? a_size_max : 0)), gun_point->Position());
    const Ref<Object> shot = ShootNew(*this, info.SetReflectCount(reflectCount), CombinedHit(p));
    AfterBulletCreateEvent();
    AfterAttackEvent();
    PlaySound(full ? clip_shoot_max : audio_clip);
    SetBig(p > .6f);
    if (big_atk) controller->GetForce(shot->Right(), -p * float(force));
}

// What is fixed to its picture lies before that.
void Gun020::SpriteLayerSetting(int target_layer, bool) {
    if (target_layer == -1) return;
    for (const Ref<SpriteRenderer>& sprite : object()->GetAllInChildren<SpriteRenderer>(true))
        sprite->order = target_layer + (sprite->object()->Parent() != object());
}

CLASS(Gun020, ChargeWeapon) {
    FIELDS(clip_shoot_max, force, a_size_max, reflectCount);
    METHODS(TurnActivatex);
    PATHS("w/gun_point");
    AT_LEAST(bulletsInfo, 2);
}
