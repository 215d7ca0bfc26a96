/*
 * Switches one weapon between two states: a gun that fires its own volley, and a mount whose drone
 * is out. Dropping it or moving it between hand and back runs the base class first, then docks or
 * launches the drone. Whether the drone is awake is the state that Attack reads, and while it is,
 * an attack neither shoots nor costs anything.
 */
#include "game/weapon_catalogue/drones/drone_gun.h"

#include "game/weapon_catalogue/drones/drone.h"
#include "game/weapons/volleys.h"

void Gun017::WhenCreated() {
    RGWeapon::WhenCreated();
    fin_funnel = Find("ffp/funnel")->Get<Gun017Child>();
}

void Gun017::Attack() {
    if (fin_funnel->IsAwake()) return;
    ShootNew(*this, GetBulletInfo(0), GetDamageInfo(0));
    AfterBulletCreateEvent();
    MakeConsume();
    AfterAttackEvent();
    PlayAttackSound();
}

// Just the picture and the gun point are switched; the weapon's own object stays as it is.
void Gun017::ShowGun(bool on) {
    PictureRenderer()->SetEnabled(on);
    gun_point->SetActive(on);
}

void Gun017::ShowSelf() {
    fin_funnel->StopRunning();
    ShowGun(true);
}

void Gun017::HideSelf() {
    fin_funnel->StartRunning();
    // A weapon may be put on a back before it knows whose that is.
    const Ref<RGBaseController> holder = controller ? controller : GetInParents<RGBaseController>(true);
    fin_funnel->SetSourceObject(holder ? holder->object() : Ref<Object>());
    ShowGun(false);
}

void Gun017::DropWeapon(int target_layer) {
    RGWeapon::DropWeapon(target_layer);
    ShowSelf();
}

void Gun017::SetWeaponBack(Ref<Object> parent) {
    RGWeapon::SetWeaponBack(parent);
    HideSelf();
}

void Gun017::SetWeaponFront(Ref<Object> parent, int target_layer) {
    RGWeapon::SetWeaponFront(parent, target_layer);
    ShowSelf();
}

CLASS(Gun017, RGWeapon) {
    METHODS(Attack);
    PATHS("w/gun_point", "ffp/funnel");
    CLIP_EVENTS("Attack");
}
