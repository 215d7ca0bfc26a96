/*
 * Places riders on their seats, keeps the health bar upright beside its mount, and makes the local
 * player leave a named mount at a fixed place. The seat table is filled at creation and read by
 * hero index. The bar takes its offset and its mount's maximum at creation, and stays hidden until
 * ShowBar.
 */
#include "game/companions/mounts/mount_parts.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/objects/focus.h"

void DrivePos::WhenCreated() {
    if (!positions.empty()) return;
    positions.assign(hero_count, usual);
    // A usual place of (0, 1) and an exception of (.2, 0) seat that hero at (.2, 1).
    for (const auto& [hero, aside] : exceptions) positions.at(std::size_t(hero)) += aside;
}

void DrivePos::ResetPosition(int heroIndex, Vec2 scale) {
    if (heroIndex < 0 || heroIndex >= int(positions.size())) return;
    // The division cancels the picture's own scale: .5 under a scale of 2 is stored as .25 and
    // drawn at .5 again. Neither part of the scale may be 0.
    object()->SetLocalPosition({positions[heroIndex].x / scale.x, positions[heroIndex].y / scale.y});
}

void DrivePos::RecorePosition() {
    if (const Ref<RGController> hero = GetInChildren<RGController>())
        positions.at(std::size_t(hero->GetHeroType())) = object()->LocalPosition();
}

void MountHp::WhenCreated() {
    bar_hp = Find("bar/hp");
    sprite_hp = bar_hp->Get<SpriteRenderer>();
    sprite_bar = Find("bar")->Get<SpriteRenderer>();
    mount = GetInParents<RGMountController>(true);
    max_hp = mount->attribute->max_hp;
    relativePos = Position() - mount->Position();
    HideBar();
}

void MountHp::ShowBar() {
    if (!RGController::IsLocalPlayer(mount->driver)) return;
    sprite_hp->SetEnabled(true);
    sprite_bar->SetEnabled(true);
}
void MountHp::HideBar() {
    sprite_hp->SetEnabled(false);
    sprite_bar->SetEnabled(false);
}

void MountHp::UpdateHpBar(int value, int maxValue) {
    // This is the maximum read at creation, while the length below follows `maxValue`: 30 of 40
    // gives .75.
    if (max_hp == 0) return;
    if (value < 1) HideBar();
    bar_hp->SetLocalScale({float(value) / float(maxValue), 1});
}

void MountHp::UpdateTransform() {
    if (mount->inBuild) return;
    object()->SetWorldRotation({});
    SetPosition(mount->Position() + relativePos);
}

void AutoLandMount::TriggerStay(Ref<Collider> other) {
    const Ref<RGController> hero = Focus::HeroOf(other);
    if (!RGController::IsLocalPlayer(hero) || !hero->mount || hero->mount->Name() != target_mech_name) return;
    const Ref<RGMountController> mount = hero->mount;
    mount->Land();
    // Landing may leave the rider seated; the mount is moved only once he is off.
    if (!mount->driver) mount->SetPosition(land_pos_go->Position());
}

CLASS(DrivePos, Behaviour) { FIELDS(usual, exceptions, positions); }
CLASS(MountHp, Behaviour) { PATHS("bar/hp"); }
CLASS(AutoLandMount, Behaviour) { FIELDS(land_pos_go, target_mech_name); }
