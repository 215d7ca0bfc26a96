/*
 * Puts a copy of the weapon's bullet object into the world near the holder. Attack checks that the
 * weapon is ready, tells the listener, and has SetDown make the copy, directly or, for a mount, by
 * name through NetPlayerController. PlaceOfCreation finds the spot, and OnCreate lets a subclass
 * act on the finished copy, as the orbs at the end do. Effect, sound and cost follow, and then the
 * weapon rests until TurnActivate sets the flag again.
 */
#include "game/weapon_catalogue/odd/creator.h"

#include "game/bullets/damage_carrier.h"
#include "game/bullets/hits.h"
#include "game/bullets/muzzle.h"
#include "game/bullets/offensive_interface.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/util/sight.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/coin.h"
#include "game/weapons/weapon_state_listener.h"

void GunCreate::WhenCreated() {
    RGWeapon::WhenCreated();
    _weaponStateListener = Get<WeaponStateListener>();
}

void GunCreate::TurnActivate() {
    activate = true;
    if (activeSprite) ChangeSprite(activeSprite);
    ShowCostOnButton();
}

Vec2 GunCreate::PlaceOfCreation() {
    gun_point->SetAngle(controller->fixed_angle);
    // The angle knows nothing of left and right, so x is mirrored for a holder who faces left: a
    // direction of (.8, .6) becomes (-.8, .6).
    const Vec2 way = gun_point->Right() * Vec2{controller->facing() == 1 ? 1.f : -1.f, 1};
    const Vec2 from = LeaveMuzzle(createInGunPoint ? gun_point->Position() : controller->Position(), way, controller->object());
    // What stood in the rock, nobody could reach; and a rider's seat is as high as a block.
    return BeforeWall(createInGunPoint ? from : FeetOf(controller->object()) + Vec2{0, .3f}, from + way * createDistance, .5f);
}

void GunCreate::Attack() {
    if (!activate || !bullet() || !controller) return;
    if (_weaponStateListener) _weaponStateListener->OnWeaponAttackStart();
    // Everybody can ride a mount: there is one on all devices, or on none.
    if (bullet()->Get<RGMountController>())
        NetPlayerController::ChangeWeaponForGood(Hero(), object(), "SetDown");
    else
        SetDown();
    ShowEffect();
    PlayAttackSound();
    MakeConsume();
    AfterAttackEvent();
    // With a cd of 0 the flag stays set and the next attack may follow at once.
    if (cd > 0) {
        activate = false;
        CallLater("TurnActivate", cd);
        if (inactiveSprite) ChangeSprite(inactiveSprite);
        ShowCostOnButton();
    }
    if (_weaponStateListener) _weaponStateListener->OnWeaponAttackFinished();
}

void GunCreate::SetDown() {
    if (!controller) return;  // dropped before the host had answered
    const Ref<Object> made =
        Clone(bullet(), PlaceOfCreation(), bullet()->LocalRotation(), setParent ? controller->object() : Hits::TempObjects());
    made->name = bullet()->name;  // a mount goes on to the next level by its name
    if (const Ref<OffensiveInterface> offensive = made->Get<OffensiveInterface>()) offensive->SetSourceObject(controller->object());
    // Without setBulletInfo the copy keeps the damage and bullet values of its own template.
    if (const Ref<DamageCarrier> carrier = made->Get<DamageCarrier>(); carrier && setBulletInfo)
        carrier->UpdateInfo(GetBulletInfo(0), GetDamageInfo(0));
    OnCreate(made);
}

void GunCreate::ShowEffect() {
    if (!effect) return;
    if (effectDuration > 0) {
        effect->SetActive(true);
        CallLater("HideEffect", effectDuration);
    } else if (const Ref<Animator> animator = effect->Get<Animator>())
        animator->SetTrigger("effect");
}

// What it makes are orbs of energy, which fly off upwards.
class GunCreateDot : public GunCreate {
public:
    void OnCreate(Ref<Object> go) override {
        const int x = rg_random.Range(-1, 1);
        const float y = rg_random.Range(.25f, 1.f);
        const int speed = rg_random.Range(5, 15);
        // The push differs from orb to orb, so that several do not fly as one; y is at least .25,
        // which keeps the way upwards.
        go->Get<RGEnergy>()->GetForce(float(x), y, float(speed));
        Destroy(go, 20);
    }
};

CLASS(GunCreate, RGWeapon) {
    FIELDS(cd, activeSprite, inactiveSprite, setParent, createDistance, setBulletInfo, createInGunPoint, effect, effectDuration);
    // SetDown and HideEffect are called by these names, from ChangeWeaponForGood and CallLater, so
    // a new name must be changed in the strings too.
    METHODS(Attack, SetDown, HideEffect);
    PATHS("w/gun_point");
    CLIP_EVENTS("Attack");
}
CLASS(GunCreateDot, GunCreate) {}
