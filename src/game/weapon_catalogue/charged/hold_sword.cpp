/*
 * Gathers a charge while the attack lasts and turns it into a swing only if it is full. EveryFrame
 * raises a_time and shows the bar, OnAtk sets the atk_t trigger or else refuses, and Attack makes
 * the stab and puts a_time back to 0. Between release and hit a_time stays full, which is why
 * AttackStop hides the bar but leaves the charge alone. The dark sword calls OnAtk itself when the
 * key goes up, and pays for vortices during the charge.
 */
#include "game/weapon_catalogue/charged/hold_sword.h"

#include "game/bullets/damage_carrier.h"
#include "game/bullets/hits.h"
#include "game/run/music_manager.h"
#include "game/weapon_catalogue/melee/melee.h"
#include "game/weapon_catalogue/melee/thrust.h"

void GunHoldSword::EveryFrame() {
    if (!atk_b() || Full()) return;
    const bool full = Charge();
    // A mere tap shows no bar.
    if (!hold && a_time > .2f * max_time) {
        // With a max_time of .8 this comes once a_time has passed .16, and hold keeps it to one
        // bar and one sound for a charge.
        ShowBar();
        hold = true;
        PlaySound(clip_hold);
    }
    if (!full) return;
    HoldMax();
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    if (_autoAttack()) SetAttack(false, false);
}

void GunHoldSword::HideBar() {
    the_reload_obj.Hide();
    hold = false;
}

void GunHoldSword::ForgetCharge() {
    HideBar();
    a_time = 0;
}

void GunHoldSword::AttackStop() {
    RGWeapon::AttackStop();
    HideBar();
}

void GunHoldSword::OnAtk() {
    if (Full()) return Trigger("atk_t");
    Refuse();
    a_time = 0;
}

void GunHoldSword::Attack() {
    if (!controller) return;
    Stab(*this, GetBulletInfo(0), GetDamageInfo(0));
    PlayAttackSound();
    MakeConsume();
    AfterAttackEvent();
    a_time = 0;
    CheckAutoAttack();
}

void GunHoldSword::StopWeapon() {
    // Not its own AttackStop, of which a subclass makes a swing.
    RGWeapon::AttackStop();
    ForgetCharge();
    // A trigger that no clip has taken up yet would otherwise wait in the animator and swing
    // later.
    anim->ResetTrigger("atk_t");
    RGWeapon::StopWeapon();
    PauseAfterRelease();
}

// While it charges it drops vortices at its holder's feet, which cost energy. The swing is free.
class GunDarkSword : public RestsOnBack<GunHoldSword> {
public:
    Template poly;          // the vortex
    float maxPolyTime = 1;  // seconds between two
    float polyTime = 0;     // until the next

    void EveryFrame() override;
    void SetAttack(bool down, bool manual) override;
    bool TakesHeldKey() override { return activate; }
    void AttackStart() override {
        RGWeapon::AttackStart();
        polyTime = 0;
    }
    void AttackKeyUp(bool manual) override;
    void Attack() override;
    void TurnActivate() override;
    void AutoAttack();
    void CastPoly();
};

void GunDarkSword::EveryFrame() {
    GunHoldSword::EveryFrame();
    // The call above may have let go of a full charge by itself, so the attack is checked again.
    if (!atk_b()) return;
    polyTime -= Time::Delta();
    if (polyTime >= 0) return;
    CastPoly();
    // Adding keeps the rhythm even: at -.02 with an interval of 1 the next vortex is due in .98
    // seconds.
    polyTime += maxPolyTime;
}

void GunDarkSword::CastPoly() {
    // Without enough energy no vortex falls, but the charge goes on and the caller still starts
    // the next interval.
    if (!poly || !Affordable()) return;
    const Ref<Object> vortex = Clone(poly, controller->Position(), {}, Hits::TempObjects());
    vortex->Get<DamageCarrier>()->UpdateInfo(BulletInfo().SetSourceObject(controller->object()), {});
    MakeConsume();
}

void GunDarkSword::SetAttack(bool down, bool manual) {
    if (!controller) return;
    if (down) {
        if (activate) AttackKeyDown(manual);
    } else if (activate || atk_b())
        AttackKeyUp(manual);
    else
        RGWeapon::AttackKeyUp(manual);
}

void GunDarkSword::AttackKeyUp(bool manual) {
    const bool charging = atk_b();
    if (charging) PauseAfterRelease();
    RGWeapon::AttackKeyUp(manual);
    // A full charge that has been let go already must not swing twice.
    if (charging || !Full()) OnAtk();
    HideBar();
}

void GunDarkSword::Attack() {
    if (!controller) return;
    const Ref<Object> strike = Stab(*this, GetBulletInfo(0), GetDamageInfo(0));
    PlayAttackSound();
    a_time = 0;
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunDarkSword::TurnActivate() {
    if (_autoAttack() && !anim->GetBool("back"))
        CallLater("AutoAttack", .07f);
    else
        activate = true;
}

void GunDarkSword::AutoAttack() {
    activate = true;
    CheckAutoAttack();
}

CLASS(GunHoldSword, ChargeWeapon) {
    METHODS(Attack, OnAtk);
    CLIP_EVENTS("Attack");
}
CLASS(GunDarkSword, GunHoldSword) {
    FIELDS(poly, maxPolyTime);
    // TurnActivate has it called later by this name.
    METHODS(AutoAttack);
}
