/*
 * Takes a picture as an attack: a cloned flash gets the weapon, bullet and damage first, and
 * strikes only after the creation events and the payment.
 */
#include "game/weapon_catalogue/odd/camera.h"

#include "game/bullets/areas/bursts.h"
#include "game/bullets/hits.h"
#include "game/hud/bars.h"

void GunCamera::WhenStarted() {
    RGWeapon::WhenStarted();
    // Found by position, so the lamp has to stay the first child of the first child.
    lightSprite = object()->Child(0)->Child(0)->Get<SpriteRenderer>();
}

void GunCamera::Attack() {
    const Ref<Object> made = Clone(cam_light_obj, gun_point->Position(), {}, Hits::TempObjects());
    const Ref<BulletFullScreen> flash = made->Get<BulletFullScreen>();
    flash->SetCamera(Ref<GunCamera>(this));
    flash->UpdateInfo(GetBulletInfo(0), GetDamageInfo(0));
    BulletCreateEvent(made);
    AfterBulletCreateEvent();
    MakeConsume();
    PlayAttackSound();
    flash->OnAttack();
    AfterAttackEvent();
}

void GunCamera::FlickLight() {
    UIFlicker::StartFlicker();
    lightSprite->SetEnabled(true);
    // Holds the lamp and not the weapon, and checks it, as it may be gone by then.
    After(lightTime, [lamp = lightSprite] {
        if (lamp) lamp->SetEnabled(false);
    });
}

CLASS(GunCamera, RGWeapon) {
    FIELDS(cam_light_obj, lightTime);
    METHODS(Attack);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
