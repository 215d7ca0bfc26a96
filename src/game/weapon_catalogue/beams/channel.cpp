/*
 * AttackStart sets a timer for the finishing shot, and the clip then calls Attack in each round:
 * the first round conjures the thing, later ones only pay for it. Release and lack of energy both
 * end in EndShooting, which fires the shot if it is ready, lets the thing go and resets the cost.
 */
#include "game/bullets/muzzle.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/charge.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"

// While the key is held it keeps one thing alive, at which its holder then looks, and pays for that in each round of its clip.
// Whoever holds on long enough gets a finishing shot at the release. Its bullets: that thing, and the shot.
class GunChannel : public RGWeapon, public WeaponInterface {
public:
    Sound clip_end_shoot;
    bool need_create_bullet_end = true;
    float shoot_end_time = 2;  // seconds until the finishing shot is ready
    Template reload_obj;
    int max_mul_time = 1;  // a staff tells of up to so many times its damage
    float holdSpeed = 1;
    Ref<Object> bullet_instance;
    ChargeBar the_reload_obj;
    bool shoot_end = false;  // it is ready
    int tmp_consume = 0;

    bool IsHold() override { return true; }
    float ChargeTime() override { return shoot_end_time; }
    void WhenDestroyed() override {
        LetGo();
        RGWeapon::WhenDestroyed();
    }
    void StartUseWeapon() override {
        RGWeapon::StartUseWeapon();
        if (IsStaff()) Trigger("start");
    }
    void AttackStart() override;
    void AttackStop() override;
    void StopWeapon() override;
    void MakeConsume() override;
    std::array<std::string, 4> texts() override;

    void Attack() override;
    void TurnEndShoot();
    void EndShooting();
    void CreateEndShootBullet();
    void ResetCosume() {
        tmp_consume = consume;
        FlushIcon();
    }

private:
    bool IsStaff() const { return weapon_type == emWeaponType::Staff; }
    // A shoot_end_time of 2, a holdSpeed of 1 and a _speedFactor of 2 make 1 second.
    float ChannelTime() const { return shoot_end_time / holdSpeed / _speedFactor; }
    void Conjure();
    void LetGo();

    Ref<RGBaseHand> aiming_hand;  // kept, for on a back the weapon has another parent
};

void GunChannel::AttackStart() {
    shoot_end = false;
    CallLater("TurnEndShoot", ChannelTime());
    RGWeapon::AttackStart();
    the_reload_obj.Show(reload_obj, controller->object(), ChannelTime());
    tmp_consume = consume;
}

void GunChannel::Attack() {
    if (atk_b() && !bullet_instance) {
        Conjure();
        MakeConsume();
        PlayAttackSound();
        AfterAttackEvent();
    } else
        MakeConsume();
    FlushIcon();
}

void GunChannel::Conjure() {
    need_lock = false;
    bullet_instance = BulletFactory::CreateBullet(GetBulletInfo(0), GetDamageInfo(0));
    if (IsStaff()) {
        bullet_instance->SetPosition(Position());
        LeaveMuzzle(bullet_instance, controller->object());
    }
    aiming_hand = object()->Parent()->Get<RGBaseHand>();
    if (aiming_hand) aiming_hand->handTarget = bullet_instance;
}

void GunChannel::LetGo() {
    the_reload_obj.Hide();
    // The hand's target is cleared only if it is still this thing; a target set by something else
    // stays.
    if (aiming_hand && aiming_hand->handTarget == bullet_instance) aiming_hand->handTarget = {};
    Destroy(std::exchange(bullet_instance, {}));
    need_lock = !IsStaff();
}

void GunChannel::MakeConsume() {
    if (!controller) return;
    // Pays first and then asks whether another round could be paid. With 5 energy and a cost of 3,
    // this round leaves 2, and the channelling ends at once.
    controller->attribute()->RestoreEnergy(-tmp_consume, false, false);
    if (controller->attribute()->energy() >= tmp_consume) return;
    EndShooting();
    // The base method is called directly, since GunChannel::AttackStop would go through
    // EndShooting a second time.
    RGWeapon::AttackStop();
}

void GunChannel::TurnEndShoot() {
    shoot_end = true;
    // Without auto attack the ready shot waits for the release. With it, the shot goes off by
    // itself and the timer starts again.
    if (!_autoAttack()) return;
    CreateEndShootBullet();
    CallLater("TurnEndShoot", ChannelTime());
    the_reload_obj.Restart(ChannelTime());
}

void GunChannel::AttackStop() {
    EndShooting();
    RGWeapon::AttackStop();
}

void GunChannel::StopWeapon() {
    // Cleared before the base method, so that an EndShooting reached from there fires no finishing
    // shot.
    shoot_end = false;
    RGWeapon::StopWeapon();
    if (IsStaff()) need_lock = false;
}

void GunChannel::EndShooting() {
    // The timer is cancelled first, or the shot could become ready after the release. The exchange
    // then clears the flag, so one release gives one shot; letting go too early ends in Refuse.
    CancelCalls("TurnEndShoot");
    if (std::exchange(shoot_end, false))
        CreateEndShootBullet();
    else
        Refuse();
    LetGo();
    ResetCosume();
}

void GunChannel::CreateEndShootBullet() {
    if (!need_create_bullet_end) return;
    ShootNew(*this, GetBulletInfo(1), GetDamageInfo(1));
    AfterBulletCreateEvent();
    PlaySound(clip_end_shoot);
}

std::array<std::string, 4> GunChannel::texts() {
    std::array<std::string, 4> told = RGWeapon::texts();
    // A damage of 4 with a max_mul_time of 3 is told as 4 to 12.
    if (IsStaff()) told[0] = RangeText(damageFinal(), damageFinal() * max_mul_time);
    return told;
}

CLASS(GunChannel, RGWeapon) {
    FIELDS(clip_end_shoot, need_create_bullet_end, shoot_end_time, reload_obj, max_mul_time, holdSpeed);
    METHODS(Attack, TurnEndShoot, ResetCosume);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
    // Conjure reads bullet record 0 and the finishing shot record 1, so there must be two.
    AT_LEAST(bulletsInfo, 2);
}
