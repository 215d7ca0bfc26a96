// Weapons that carry a whirling end at their gun point while the key is held. That end hurts, and sends the bill for each round.
#include "game/effects/strikes/drill.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sixtieths.h"
#include "game/weapons/weapon.h"
#include "game/weapons/weapon_state_listener.h"

// Mounts the drill and takes the payment for it. A subclass decides when to call Mount, and its
// EndAttack must let the drill go and release the key.
class WhirlingWeapon : public RGWeapon, public WeaponInterface {
public:
    bool IsHold() override { return true; }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        // Mount puts its clone under the gun point, so one that was left there would stay beside
        // the next.
        for (const Ref<RGDrill>& left_over : gun_point->GetAllInChildren<RGDrill>(true)) Destroy(left_over->object());
    }
    void MakeConsume() override {
        if (!controller) return;
        SpendOrRefuse();
        // Asked after paying, so it is about the next round: the drill stops before a round that
        // can't be paid.
        if (Affordable()) return;
        EndAttack();
        AttackStop();  // a key that stays down goes on with the next energy
    }
    virtual void EndAttack() = 0;

protected:
    // The key was let go, but clockwork holds it.
    bool GoesOn(bool down, bool manual) const { return !down && manual && _autoAttack(); }
    Ref<RGDrill> Mount() {
        const Ref<RGDrill> drill = Clone(bullet(), gun_point)->Get<RGDrill>();
        PlayAttackSound();
        constexpr int hits_enemies = 0;
        const DamageInfo hit = GetDamageInfo();
        drill->UpdateAttribute(controller->object(), hit.damage, hits_enemies, float(hit.repel), hit.critic, Ref<RGWeapon>(this));
        return drill;
    }
};

// A press only sets the key. The Attack that follows mounts the drill, and later ones leave it
// there until EndAttack.
class GunChainsaw : public WhirlingWeapon {
public:
    Ref<RGDrill> bulletDrillRef;

    void SetAttack(bool down, bool manual) override;
    void Attack() override {
        if (!bulletDrillRef && atk_b()) StartAttack();
    }
    virtual void Attack2() { Attack(); }
    void StartAttack();
    void EndAttack() override;
    void StopWeapon() override;
};

void GunChainsaw::SetAttack(bool down, bool manual) {
    if (GoesOn(down, manual)) return;
    if (down && activate && Affordable()) return SetAtkB(true);
    if (down) Refuse();
    EndAttack();
}

void GunChainsaw::StartAttack() {
    if (bulletDrillRef) Destroy(bulletDrillRef->object());
    bulletDrillRef = Mount();
    BulletCreateEvent(bulletDrillRef->object());
    AfterBulletCreateEvent();
    AfterAttackEvent();
}

void GunChainsaw::EndAttack() {
    if (bulletDrillRef) bulletDrillRef->EndDrill();
    // Attack mounts a new drill only once this is empty.
    bulletDrillRef = {};
    SetAtkB(false);
}

void GunChainsaw::StopWeapon() {
    RGWeapon::StopWeapon();
    EndAttack();
    StopRoutines();
    // A routine that was stopped can't set this any more, and SetAttack accepts no press without
    // it.
    activate = true;
}

// Held like a lance, it drags its holder along the aim.
class GunDrill : public WhirlingWeapon {
public:
    float force = 1;    // added to the holder's push in a sixtieth of a second
    int maxForce = 15;  // the fastest that gets
    Ref<Object> the_bullet;
    Ref<Object> direct;  // points the way where the hand doesn't
    Ref<WeaponStateListener> _weaponStateListener;
    float frictionOffset = 0;  // lent to the holder

    emWeaponType default_type() override { return emWeaponType::Spear; }
    void WhenCreated() override {
        RGWeapon::WhenCreated();
        direct = gun_point->Find("direct");
        _weaponStateListener = Get<WeaponStateListener>();
    }
    void SetAttack(bool down, bool manual) override;
    void Attack() override {
        if (atk_b()) StartAttack();
    }
    // Unlike the chainsaw, each Attack with the key down swaps the drill for a new one and starts
    // the dash afresh.
    void StartAttack();
    void EndAttack() override;
    void StopWeapon() override;
    void OnReborn() override {
        RGWeapon::OnReborn();
        TakeBackFriction(1);
    }

private:
    Routine Dashing();
    void Drag();
    void TakeBackFriction(float share);
};

void GunDrill::SetAttack(bool down, bool manual) {
    if (GoesOn(down, manual)) return;
    if (!down) return EndAttack();
    // A refused press ends nothing and the listener isn't told of it, though it may still hear of
    // a finish when the key is let go.
    if (!activate || !Affordable()) return Refuse();
    SetAtkB(true);
    if (_weaponStateListener) _weaponStateListener->OnWeaponAttackStart();
}

void GunDrill::StartAttack() {
    Destroy(the_bullet);
    the_bullet = Mount()->object();
    StopRoutine("Dashing");
    StartRoutine(Dashing());
    BulletCreateEvent(the_bullet);
    AfterBulletCreateEvent();
}

void GunDrill::EndAttack() {
    if (the_bullet) the_bullet->Get<RGDrill>()->EndDrill();
    the_bullet = {};
    SetAtkB(false);
    if (_weaponStateListener) _weaponStateListener->OnWeaponAttackFinished();
}

void GunDrill::StopWeapon() {
    RGWeapon::StopWeapon();
    EndAttack();
    StopRoutine("Dashing");
    // The stopped dash can no longer return the friction or make the weapon ready, so both happen
    // here.
    TakeBackFriction(1);
    activate = true;
}

// Waits, lends friction, drags until EndAttack empties the_bullet, then takes the loan back in two
// steps. If the key is let go within the first pause there is nothing to drag, but the loan and
// its return still run.
Routine GunDrill::Dashing() {
    constexpr float pause = .1f;
    co_await Seconds{pause};
    activate = false;
    // A dash that begins anew still owes what the one before had lent.
    frictionOffset += 1 - controller->GetFriction();
    controller->SetFriction(1);
    while (the_bullet) {
        Drag();
        co_await NextFrame();
    }
    co_await Seconds{pause};
    TakeBackFriction(.5f);
    co_await Seconds{pause};
    TakeBackFriction(1);
    TurnActivate();
    AfterAttackEvent();
}

void GunDrill::Drag() {
    // Scaled by the length of the frame: with a force of 1, a frame of a thirtieth of a second
    // pushes by 2.
    const float push = force * Sixtieths();
    if (need_lock) return controller->AddForce(object()->Right(), push, maxForce);
    // Without need_lock and without this child, the drill hurts but drags nobody.
    if (!direct) return;
    direct->SetAngle(fixedAngle());
    controller->AddForce(direct->Right(), push, maxForce);
}

// A holder with friction .6 is lent .4. A share of .5 brings him to .8 and leaves .2 owed; a share
// of 1 then brings him to .6 and leaves 0, so one more call changes nothing. The debt shrinks even
// when there is no holder to take it from.
void GunDrill::TakeBackFriction(float share) {
    if (controller) controller->SetFriction(controller->GetFriction() - frictionOffset * share);
    frictionOffset *= 1 - share;
}

CLASS(WhirlingWeapon, RGWeapon) {
    METHODS(Attack);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunChainsaw, WhirlingWeapon) { METHODS(Attack2); }
CLASS(GunDrill, WhirlingWeapon) { FIELDS(force, maxForce); }
