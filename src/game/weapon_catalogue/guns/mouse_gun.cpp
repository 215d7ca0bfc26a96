#include "game/bullets/muzzle.h"
#include "game/characters/controller.h"
#include "game/hud/hud_canvas.h"
#include "game/weapon_catalogue/guns/burst_weapon.h"
#include "game/weapons/cool_down.h"
#include "game/weapons/hand.h"
#include "game/weapons/volleys.h"

// A button that counts as held until it has been let go for a while: who taps it fast, holds it.
class DelayedButton {
public:
    explicit DelayedButton(float timeWindow) : timeWindow(timeWindow) {}
    Event<void()> onKeyDown, onKeyUp;

    bool isHold() const { return held; }
    void KeyDown() {
        if (!held) onKeyDown();
        keyUpTime.Clear();
        held = true;
    }
    void KeyUp() { keyUpTime.Begin(); }
    void Update() {
        if (!held || !keyUpTime.Past(timeWindow)) return;
        keyUpTime.Clear();
        held = false;
        onKeyUp();
    }

private:
    float timeWindow;  // seconds
    bool held = false;
    CoolDown keyUpTime;
};

// A burst gun that is really a mouse. Put on the back, it climbs onto its hero's hand and fires along with any other weapon, for free.
// Its records: the gun's shot, and the mouse's.
class GunMouse : public BurstWeapon, public WeaponInterface {
public:
    std::vector<Template> bullets;  // each shot is one of these
    Template mousePrefab;
    Sprite weaponSprite;       // on the weapon button
    Vec2 h1Offset{.28f, .3f};  // where the mouse sits, from the hand
    Ref<Object> mouseGO;
    bool backAtk = false;  // the mouse is firing

    void EveryFrame() override;
    void WhenDestroyed() override;
    void StartUseWeapon() override;
    void StopWeapon() override;
    void DeadBack() override { BackAttackUp(); }
    std::array<std::string, 4> texts() override;
    void DropWeapon(int target_layer) override;
    void SetWeaponBack(Ref<Object> parent) override;
    void SetWeaponFront(Ref<Object> parent, int target_layer) override;
    void FlushIcon() override;
    void Attack() override;

    void BackAttackDown() { delayedButton.KeyDown(); }
    void BackAttackUp() { delayedButton.KeyUp(); }
    void MouseAttack();
    void MouseAttackStop();

private:
    static constexpr float tap_window = .2f;  // seconds
    Routine CreateBullet(int totalCount);
    BulletInfo DrawBullet();
    void RemoveMouse();

    DelayedButton delayedButton{tap_window};
    CoolDown atkTime;
    Ref<RGController> carrier;  // on whom the mouse sits
};

void GunMouse::Attack() {
    StartRoutine(CreateBullet(continuousCount));
    MakeConsume();
    AfterAttackEvent();
}

BulletInfo GunMouse::DrawBullet() {
    const Template kind = bullets.at(rg_random.Range(0, int(bullets.size())));
    // Its kind aims the shot with the holder: on the back, the barrel points at the floor.
    return GetBulletInfo(0).SetBullet(kind);
}

Routine GunMouse::CreateBullet(int totalCount) {
    const float pause = delay;
    for (int i = 0; i < totalCount && controller; ++i) {
        Shoot(*this, DrawBullet(), GetDamageInfo(0));
        PlayAttackSound();
        if (i + 1 < totalCount) co_await Seconds{pause};
    }
    AfterBulletCreateEvent();
}

void GunMouse::EveryFrame() {
    delayedButton.Update();
    if (!backAtk || !mouseGO || !controller || !atkTime.Past(delay)) return;
    const BulletInfoInspector& own = bulletsInfo.at(1);
    const BulletInfo shot = LeaveMuzzle(DrawBullet().SetSpeed(own.speed), mouseGO->Position());
    BulletFactory::TakeBullet(shot, GetDamageInfo(0).SetDamage(GetDamageInfo(1).damage).SetCritic(own.critic));
    atkTime.Begin();
}

void GunMouse::MouseAttack() {
    if (mouseGO) mouseGO->Get<Animator>()->SetBool("atk", true);
    backAtk = true;
    atkTime.Begin();
}
void GunMouse::MouseAttackStop() {
    if (mouseGO) mouseGO->Get<Animator>()->SetBool("atk", false);
    backAtk = false;
}

void GunMouse::StartUseWeapon() {
    RGWeapon::StartUseWeapon();
    PictureRenderer()->SetEnabled(true);
    backAtk = false;
}
void GunMouse::StopWeapon() {
    RGWeapon::StopWeapon();
    backAtk = false;
}

void GunMouse::SetWeaponBack(Ref<Object> parent) {
    RGWeapon::SetWeaponBack(parent);
    if (!Hero() || mouseGO) return;
    carrier = Hero();
    delayedButton.onKeyDown.Add(this, &GunMouse::MouseAttack);
    delayedButton.onKeyUp.Add(this, &GunMouse::MouseAttackStop);
    carrier->OnRoleAttack.Add(this, &GunMouse::BackAttackDown);
    carrier->OnRoleAttackStop.Add(this, &GunMouse::BackAttackUp);
    PictureRenderer()->SetEnabled(false);
    const Ref<Object> figure = carrier->Find("img");
    mouseGO = Clone(mousePrefab, carrier->Find("img/h1")->ToWorld(h1Offset), figure->WorldRotation(), figure);
}

void GunMouse::RemoveMouse() {
    if (carrier) {
        carrier->OnRoleAttack.Remove(this, &GunMouse::BackAttackDown);
        carrier->OnRoleAttackStop.Remove(this, &GunMouse::BackAttackUp);
    }
    if (mouseGO) Destroy(mouseGO);
    carrier = {};
    mouseGO = {};
    // It doesn't hear the button go up any more.
    delayedButton = DelayedButton(tap_window);
}

void GunMouse::SetWeaponFront(Ref<Object> parent, int target_layer) {
    RGWeapon::SetWeaponFront(parent, target_layer);
    RemoveMouse();
}
void GunMouse::DropWeapon(int target_layer) {
    RGWeapon::DropWeapon(target_layer);
    RemoveMouse();
    PictureRenderer()->SetEnabled(true);
}
void GunMouse::WhenDestroyed() {
    RemoveMouse();
    RGWeapon::WhenDestroyed();
}

void GunMouse::FlushIcon() {
    BurstWeapon::FlushIcon();
    if (const Ref<UICanvas> canvas = Button()) canvas->ChangeWeaponIcon(weaponSprite, consume);
}

std::array<std::string, 4> GunMouse::texts() {
    return {RangeText(damageFinal2(), damageFinal()), std::to_string(consume), RangeText(bulletInfo2().critic, criticalFinal()),
            std::to_string(deviation)};
}

CLASS(GunMouse, BurstWeapon) {
    FIELDS(bullets, mousePrefab, weaponSprite, h1Offset);
    METHODS(Attack);
    CLIP_EVENTS("Attack");
    AT_LEAST(bulletsInfo, 2);
}
