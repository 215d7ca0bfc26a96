/*
 * Passes presses, stops, speed changes and revivals on to another weapon, and shows that one's
 * name, cost and picture as its own. SetLinkWeapon has to come first; until then the calls that
 * are passed on do nothing.
 */
#include "game/weapon_catalogue/odd/mount_token.h"

#include "game/foundation/lists/weapon_kinds.h"
#include "game/multiplayer/get_path.h"

void GunMount::WhenCreated() {
    if (weapon_type == emWeaponType::Default) weapon_type = emWeaponType::Token;
}

void GunMount::WhenStarted() { RGGetPath::RegisterTransform(object()); }

void GunMount::SetLinkWeapon(Ref<RGWeapon> weapon) {
    linkWeapon = weapon;
    // The weapon button takes its picture from here.
    const Ref<SpriteRenderer> picture = GetInChildren<SpriteRenderer>(true);
    picture->sprite = weapon->Find("w")->Get<SpriteRenderer>()->sprite;
    // Switched off, the renderer still keeps the sprite for the button.
    picture->SetEnabled(false);
    // Copied once: a later change to the linked weapon does not arrive here.
    consume = weapon->consume;
    is_melee = weapon->is_melee;
    object()->name = weapon->Name();
}

void GunMount::SetAttack(bool down, bool manual) {
    if (linkWeapon) linkWeapon->SetAttack(down, manual);
}
void GunMount::StopWeapon() {
    if (linkWeapon) linkWeapon->StopWeapon();
}
void GunMount::OnWeaponSpeedChanged() {
    if (linkWeapon) linkWeapon->OnWeaponSpeedChanged();
}
void GunMount::OnReborn() {
    if (linkWeapon) linkWeapon->OnReborn();
}

CLASS(GunMount, RGWeapon) {}
