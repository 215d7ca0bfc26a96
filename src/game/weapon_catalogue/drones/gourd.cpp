/*
 * Releases flying swords from a weapon and calls them back on a timer. SetAttack triggers the
 * animation, whose clip event runs Attack; that pays, begins the rest and starts Releasing, which
 * sends the swords out 0.15 seconds apart. They are kept in funnels until StopSword sends them
 * home: when their time is up, on a drop, or when the weapon stops without a living holder. The
 * flag is_ready blocks another round until TurnReady.
 */
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/weapon_catalogue/drones/funnel.h"
#include "game/weapons/weapon.h"

// Uncorked, it lets out swords that fight by themselves for a while, also when it is put away. Then it has to rest.
class GunGourdWithFunnelSword : public RGWeapon, public WeaponInterface {
public:
    static constexpr int docks = 3;
    static constexpr float flight_time = 15;  // seconds

    std::vector<Template> funnelSwords;  // taken in turn
    int maxfunnelSwordCount = 2;
    Material gray_mat, color_mat;
    Ref<Object> funnelRoot;  // their home; its children are their docks
    std::vector<Ref<FunnelWeaponCurveContainer>> funnels;
    bool is_ready = true;

    void WhenCreated() override;
    void SetAttack(bool down, bool) override;
    void StopWeapon() override {
        RGWeapon::StopWeapon();
        if (!controller || controller->dead) StopSword();
    }
    void DropWeapon(int target_layer) override {
        RGWeapon::DropWeapon(target_layer);
        StopSword();
    }
    void OnReborn() override {
        RGWeapon::OnReborn();
        TurnReady();
    }
    void OnRebornBack() override { TurnReady(); }
    void AddAdditionLevel() override;

    void Attack() override;
    void TurnReady();
    void StopSword();

private:
    void Show(const Material& material);
    Routine Releasing();
    void Release(int i);
};

void GunGourdWithFunnelSword::WhenCreated() {
    RGWeapon::WhenCreated();
    funnelRoot = Find("w/funnelRoot");
    // Adds the docks that are missing, at heights of 0, 0.75 and 1.5 by their index. Release takes
    // child i, so maxfunnelSwordCount must not exceed the number of docks.
    for (int i = funnelRoot->ChildCount(); i < docks; ++i)
        Object::Make("ffp_" + std::to_string(i), funnelRoot)->Translate({0, .75f * float(i)});
}

void GunGourdWithFunnelSword::SetAttack(bool down, bool) {
    if (!activate || !Affordable())
        Refuse();
    else if (down && is_ready)
        Trigger("atk_t");
}

void GunGourdWithFunnelSword::Show(const Material& material) {
    // A hologram of a gourd stays one.
    Material& shown = PictureRenderer()->material;
    if (!shown || shown.Name().find("HoloBattery") == std::string::npos) shown = material;
    FlushIcon();
}

void GunGourdWithFunnelSword::TurnReady() {
    // A rebirth may come before the timer. Attack at 0, rebirth at 5 and attack at 6 should rest
    // until 26; the first timer, if kept, would end that rest at 20.
    CancelCalls("TurnReady");
    is_ready = true;
    AttackStop();  // a key that is still down lets them out again
    Show(color_mat);
}

void GunGourdWithFunnelSword::Attack() {
    if (!is_ready) return;
    MakeConsume();
    is_ready = false;
    CallLater("TurnReady", BattleData::data().HasBuff(emBuff::SkillCd) ? 17 : 20);
    StartRoutine(Releasing());
    Show(gray_mat);
}

Routine GunGourdWithFunnelSword::Releasing() {
    if (BattleData::data().HasBuff(emBuff::MasterWeapon)) maxfunnelSwordCount = docks;
    // The holder is checked before each sword, so losing him halfway ends the release.
    for (int i = 0; i < maxfunnelSwordCount && controller; ++i) {
        Release(i);
        co_await Seconds{.15f};
    }
}

void GunGourdWithFunnelSword::Release(int i) {
    // Templates repeat when there are fewer of them than swords: with two, swords 0, 1 and 2 take
    // 0, 1 and 0. The list must not be empty.
    const auto sword = Clone(funnelSwords.at(i % funnelSwords.size()), funnelRoot->Child(i))->Get<FunnelWeaponCurveContainer>();
    funnels.push_back(sword);
    const Ref<RGWeapon> edge = sword->childWeapon();
    edge->afterBulletCreate.Add(static_cast<RGWeapon*>(this), &RGWeapon::AfterBulletCreateEvent);
    edge->afterAttack.Add(static_cast<RGWeapon*>(this), &RGWeapon::AfterAttackEvent);
    edge->additionLevel = additionLevel;
    sword->SetSourceObject(object());
    sword->StartRunning(false);
    // Each release restarts the clock, so all swords are called back together, 15 seconds after
    // the last. With two that is about 15.15 seconds after the first.
    CancelCalls("StopSword");
    CallLater("StopSword", flight_time);
    // StartRunning has just put the sword at its dock, so the move to the root has to come after
    // it.
    sword->SetPosition(funnelRoot->Position());
    PlayAttackSound();
}

void GunGourdWithFunnelSword::StopSword() {
    // The base version is named outright: the override calls StopSword when there is no living
    // holder, and the two would call each other without end.
    RGWeapon::StopWeapon();
    // The list is emptied before the swords are called, so a timer that still runs finds none to
    // call twice. Swords that are already gone are skipped.
    for (const Ref<FunnelWeaponCurveContainer>& sword : std::exchange(funnels, {}))
        if (sword) sword->BackHome(funnelRoot, {});
}

void GunGourdWithFunnelSword::AddAdditionLevel() {
    // Release copies the level once, so swords that are out need the new one handed on.
    RGWeapon::AddAdditionLevel();
    for (const Ref<FunnelWeaponCurveContainer>& sword : funnels)
        if (sword) sword->childWeapon()->additionLevel = additionLevel;
}

CLASS(GunGourdWithFunnelSword, RGWeapon) {
    FIELDS(funnelSwords, maxfunnelSwordCount, gray_mat, color_mat);
    METHODS(Attack, TurnReady, StopSword);
    PATHS("w/funnelRoot");
    CLIP_EVENTS("Attack");
}
