#include "game/companions/mercenary_controller.h"
#include "game/effects/strikes/sword.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/run/music_manager.h"
#include "game/weapon_catalogue/melee/thrust.h"
#include "game/weapons/charge.h"

// A gauntlet that punches only with a full charge. One of its kind is overwhelming, for a single punch.
class GunOnePunch : public ChargeWeapon, public WeaponInterface {
public:
    Event<void()> onChangeToNormal;
    int force = 20;     // of the lunge
    bool hold = false;  // the wind-up is over, and the charge runs

    float GetMaxChargeTime() override { return max_time / _speedFactor + wind_up; }
    float ChargeTime() override { return max_time + wind_up; }
    void EveryFrame() override;
    void AttackKeyUp(bool manual) override;
    void AttackStop() override;
    void StartUseWeapon() override;
    void StopWeapon() override {
        a_time = 0;
        RGWeapon::StopWeapon();
    }
    void MakeConsume() override { SpendAnyway(); }
    bool TakesHeldKey() override { return !Overwhelming() && RGWeapon::TakesHeldKey(); }
    void Attack() override;
    void OnAtk();
    void BecomeOrdinary();
    bool OffersToPeers(std::string_view method) const override { return method == "BecomeOrdinary" || RGWeapon::OffersToPeers(method); }

private:
    static constexpr float wind_up = .2f;  // seconds
    bool Overwhelming() const { return Name() == "weapon_135"; }
};

void GunOnePunch::EveryFrame() {
    if (!atk_b() || Full()) return;
    if (hold) {
        if (!Charge()) return;
        RGMusicManager::GetInstance()->PlayEffect(RGMusicManager::emEffect::Message);
        if (_autoAttack()) SetAttack(false, false);
        return;
    }
    a_time += Time::Delta() * _speedFactor;
    if (a_time <= wind_up) return;
    hold = true;
    a_time = 0;
    ShowBar();
    PlaySound(clip_hold);
}

void GunOnePunch::AttackKeyUp(bool manual) {
    const bool attacking = atk_b();
    RGWeapon::AttackKeyUp(manual);
    if (!attacking) return;
    OnAtk();
    PauseAfterRelease();
}

void GunOnePunch::AttackStop() {
    RGWeapon::AttackStop();
    the_reload_obj.Hide();
    hold = false;
}

void GunOnePunch::OnAtk() {
    if (Full()) {
        Trigger("atk_t");
        MakeConsume();
    } else {
        Refuse();
        a_time = 0;
    }
}

void GunOnePunch::Attack() {
    const Ref<Object> strike = Thrust(*this, 0, float(force));
    strike->GetOrAdd<OnePunchKillBossFlag>()->weapon_name = Name();
    // The mark must not come back with somebody else's strike.
    PrefabPool::Inst()->RemoveUsingObject(strike);
    BulletCreateEvent(strike);
    AfterBulletCreateEvent();
    PlayAttackSound();
    AfterAttackEvent();
    if (Overwhelming()) {
        if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->CavansShutter();
        NetPlayerController::ChangeWeaponAtOnce(Hero(), object(), "BecomeOrdinary");
    }
    a_time = 0;
}

void GunOnePunch::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    const Ref<NpcMercenaryController> hired = PartOf<NpcMercenaryController>(controller);
    if (hired && hired->is_char && Overwhelming()) BecomeOrdinary();
}

// The row of that name says the same: a saved run makes the gauntlet anew from it.
void GunOnePunch::BecomeOrdinary() {
    if (!Overwhelming()) return;
    ChangeAtk(9, emChangeValueType::Set);
    ChangeCritical(66, emChangeValueType::Set);
    item_level = 0;
    consume = 1;
    max_time = .5f;
    // An attack that runs would give back another pace than it took.
    if (hasAddSpeed) AttackStop();
    atk_move_speed = .1f;
    object()->name = "weapon_135x";
    onChangeToNormal();
    FlushIcon();
}

// A part that lets the gauntlet's punches be split, once it has become ordinary.
class GunOnePunchAfterAttackListener : public Behaviour {
public:
    Ref<GunOnePunch> onePunch() { return Get<GunOnePunch>(); }
    void WhenStarted() override { onePunch()->onChangeToNormal.Add(this, &GunOnePunchAfterAttackListener::RemoveBulletSpliter); }
    void RemoveBulletSpliter() {
        if (const Ref<Component> bar = object()->Get("NoneWeaponBulletSpliter")) Destroy(bar);
    }
};

CLASS(GunOnePunch, ChargeWeapon) {
    FIELDS(force);
    METHODS(Attack, BecomeOrdinary);
    CLIP_EVENTS("Attack");
}
CLASS(GunOnePunchAfterAttackListener, Behaviour) {}
