// Axes that chop at a tap, and whirl around their holder after a charge.
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapon_catalogue/charged/hold_sword.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapon_catalogue/melee/thrust.h"
#include "game/weapons/volleys.h"

// It needs no energy. Its bullets: the whirl, and the chop.
class GunAxe : public RestsOnBack<GunHoldSword> {
public:
    int a_atk_times = 1;  // whirls that a full charge buys
    int atk_times = 0;    // still to come

    emWeaponType default_type() override { return emWeaponType::Axe; }
    void WhenStarted() override {
        RGWeapon::WhenStarted();
        if (BattleData::data().HasBuff(emBuff::MasterContinuous)) ++a_atk_times;
    }
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return activate; }
    void AttackStop() override;
    void StopWeapon() override;
    void OnAtk() override;
    void Attack() override;
    virtual void Attack2();
    virtual void AttackEnd();

private:
    void SetWhirls(int count) { anim->SetInteger("atk_times", atk_times = count); }
};

void GunAxe::SetAttack(bool down, bool manual) {
    if (!controller) return;
    if (!activate) Refuse();
    if (!down)
        AttackKeyUp(manual);
    else if (activate)
        AttackKeyDown(manual);
    if (manual) attackPressed = down;
}

void GunAxe::AttackStop() {
    GunHoldSword::AttackStop();
    OnAtk();
    activate = false;
}

void GunAxe::StopWeapon() {
    SetWhirls(0);
    need_lock = true;
    GunHoldSword::StopWeapon();
}

void GunAxe::OnAtk() {
    SetWhirls(int(std::min(1.f, Charged()) * float(a_atk_times)));
    if (atk_times >= 1) {
        need_lock = false;
        object()->SetLocalRotation({});
    }
    Trigger("atk_t");
    a_time = 0;
}

void GunAxe::Attack() {
    if (!controller) return;
    const Ref<Object> chop = Swing(*this, GetBulletInfo(1), GetDamageInfo(1), false);
    PlayAttackSound();
    TurnActivate();
    BulletCreateEvent(chop);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunAxe::Attack2() {
    if (atk_times > 0) {
        SetWhirls(atk_times - 1);
        const Ref<Object> whirl = Sweep(*this, GetBulletInfo(0).SetPosition(controller->Position()), GetDamageInfo(0));
        PlayAttackSound();
        BulletCreateEvent(whirl);
    }
    if (atk_times == 0) AttackEnd();
}

void GunAxe::AttackEnd() {
    AfterBulletCreateEvent();
    AfterAttackEvent();
    need_lock = true;
    CallLater("TurnActivate", .1f);
}

// Each whirl that is paid for also scatters small axes, its third record; they fly at the speed of the first.
class GunAxeBullet : public GunAxe {
public:
    float speed_correction = 0;  // units a second, up to so much more or less
    int multiCount = 6;

    void Attack2() override {
        if (atk_times > 0 && Affordable()) {
            MakeConsume();
            for (int i = 0; i < multiCount; ++i) ThrowLittleAxe();
        }
        GunAxe::Attack2();
    }

private:
    void ThrowLittleAxe() {
        const float turn = rg_random.Range(0.f, 360.f), speed = DrawSpeed(*this, speed_correction);
        ShootNew(*this, GetBulletInfo(2).SetSpeed(speed).SetAngle(controller->facing() < 0 ? 180 - turn : turn), GetDamageInfo(2));
    }
};

CLASS(GunAxe, GunHoldSword) {
    METHODS(Attack2);
    CLIP_EVENTS("Attack2");
    AT_LEAST(bulletsInfo, 2);
}
CLASS(GunAxeBullet, GunAxe) {
    FIELDS(speed_correction, multiCount);
    AT_LEAST(bulletsInfo, 3);
}
