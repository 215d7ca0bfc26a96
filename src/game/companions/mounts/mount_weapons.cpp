// What a mount does with its own weapons and with those of its rider.
#include "game/characters/controller.h"
#include "game/companions/companion_ways.h"
#include "game/companions/mount_controller.h"
#include "game/companions/mounts/multi_hand.h"
#include "game/companions/mounts/special_attacks.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/run/music_manager.h"
#include "game/weapon_catalogue/odd/mount_token.h"

// None empties the button.
static void ShowOnButton(const Ref<RGWeapon>& weapon, int consume) {
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (!canvas) return;
    // The icon is the picture on the weapon's first child; a weapon without one gives an empty
    // sprite.
    const Ref<Object> first = weapon ? weapon->object()->Child(0) : Ref<Object>();
    const Ref<SpriteRenderer> picture = PartOf<SpriteRenderer>(first);
    canvas->ChangeWeaponIcon(picture ? picture->sprite : Sprite(), consume);
    canvas->ChangeWeaponItemIcon(weapon ? weapon->weapon_item : Ref<WeaponItemBase>());
}
static void ShowOnButton(const Ref<RGWeapon>& weapon) { ShowOnButton(weapon, weapon ? weapon->consume : 0); }

static void ShowSpecialButton(bool show) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->ShowBtnSpecial(show, false);
}

// Handing over.

void RGMountController::ResetWeapons(bool isMount) {
    if (isMount)
        TakeWeaponsOver();
    else
        GiveWeaponsBack();
}

// Leaves out the special attack's hand, passive hands and empty ones. Taking over and giving back
// both call this, so the answer must stay the same in between, or tokens would remain in the
// rider's hand.
std::vector<Ref<RGWeapon>> RGMountController::WeaponsToLend() const {
    std::vector<Ref<RGWeapon>> weapons;
    for (const Ref<MultiHand>& each : hands) {
        const bool special = mountSpecialAttack && mountSpecialAttack->SpecialHand() == each;
        if (!special && !each->Get<MultiHandPassive>() && each->front_weapon) weapons.push_back(each->front_weapon);
    }
    return weapons;
}

void RGMountController::TakeWeaponsOver() {
    // The weapons must know their holder before Activate below, which already starts those of
    // passive hands.
    for (const Ref<MultiHand>& each : hands) each->SetController(driver);
    if (useControllerWeapon)
        for (const Ref<RGWeapon>& weapon : WeaponsToLend()) {
            // The rider's hand gets a token linked to the weapon, while the weapon itself stays in
            // the mount's hand. RemoveMountWeapon is later given the weapon, not the token.
            const Ref<GunMount> token = Clone(ResourcesUtil::Load<GunMount>("weapon_mount"));
            token->SetLinkWeapon(weapon);
            driver->hand->PushWeapon(token);
        }
    else {
        driver->hand->HideWeapon();
        for (const Ref<RGWeapon>& weapon : driver->hand->GetBackWeapons()) weapon->HideWeapon();
    }
    ResetWeaponInfo(false);
    for (const Ref<MultiHand>& each : hands) each->Activate();
}

// Undoes TakeWeaponsOver. Both choose their branch by `useControllerWeapon`, so it mustn't change
// during a ride: the rider's weapons would stay hidden, or the tokens would stay with him.
void RGMountController::GiveWeaponsBack() {
    if (mountSpecialAttack) mountSpecialAttack->Interrupt();
    const Ref<RGHand> own = driver->hand;
    if (useControllerWeapon)
        for (const Ref<RGWeapon>& weapon : WeaponsToLend()) own->RemoveMountWeapon(weapon);
    else {
        // Goes straight to the hand, because the mount's own SetAttack ignores the button during a
        // special attack.
        hand->SetAttack(false);
        if (own->front_weapon) own->front_weapon->ShowWeapon(true);
        for (const Ref<RGWeapon>& weapon : own->GetBackWeapons()) {
            weapon->ShowWeapon(false);
            own->SetWeaponBack(weapon);
        }
    }
    if (RiderIsLocal()) {
        ShowOnButton(own->front_weapon);
        ShowSpecialButton(false);  // the rider shows it again if his weapon has a use for it
    }
    for (const Ref<MultiHand>& each : hands) each->InActivate();
}

void RGMountController::SetNewWeaponActive(Ref<Object> weapon, Ref<RGWeapon> front) {
    // While the rider's weapons rest, a new one rests too. Otherwise it follows the weapon in
    // front, and is active if there is none.
    weapon->SetActive(useControllerWeapon && (!front || front->object()->ActiveSelf()));
}

void RGMountController::ChangeAtk(float value, emChangeValueType type) {
    for (const Ref<MultiHand>& each : hands)
        if (each->front_weapon) each->front_weapon->ChangeAtk(value, type);
}

// The buttons.

bool RGMountController::SpecialAttackRuns() const { return mountSpecialAttack && mountSpecialAttack->IsSpecialAttacking(); }

void RGMountController::SetAttack(bool isAttack) {
    // A rider who isn't awake can't start firing, but his release still gets through. During a
    // special attack both are ignored. Without a rider the hand can only be told to stop.
    if (!hand || (driver && ((isAttack && !driver->awake) || SpecialAttackRuns()))) return;
    hand->SetAttack(isAttack && driver);
}

bool RGMountController::AwaitsPress() const { return hand && !SpecialAttackRuns() && hand->AwaitsPress(); }

void RGMountController::SwitchWeapon() {
    if (!hand) return;
    // EveryFrame aims only the current hand, so the one being left would otherwise keep its last
    // angle.
    hand->SetAngle(0);
    if (hands.size() > 1) {
        hand->SetAttack(false);
        // Steps over hands that aren't fired by the button: of three, with the middle one on
        // `autoUse`, 0 leads to 2 and 2 back to 0. At least one hand must have neither flag, or
        // the loop wouldn't end.
        do {
            handIndex = (handIndex + 1) % int(hands.size());
            hand = hands[handIndex];
        } while (hand->autoSwitch || hand->autoUse);
        RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Switch);
        ResetWeaponInfo(true);
    }
    RefreshWeaponOutlook();
}

bool RGMountController::UseControllerWeaponSpecialAttack() {
    // A mount's own special attack goes before that of its rider's weapon, so one click never sets
    // off both.
    return !mountSpecialAttack && useControllerWeapon && driver && driver->CanTriggerSpecialWeapon();
}

void RGMountController::SpecialClick(bool isDown) {
    isSpecialDown = isDown;
    if (mountSpecialAttack && isDown) {
        // Has to come before SpecialDown: once the special attack runs, SetAttack ignores the
        // release of the attack button, and the hand would go on firing.
        if (hand && hand->IsAttacking) hand->SetAttack(false);
        mountSpecialAttack->SpecialDown();
    } else if (mountSpecialAttack)
        mountSpecialAttack->SpecialUp();
    if (UseControllerWeaponSpecialAttack()) driver->TriggerSpecialWeapon(isDown);
}

// Aiming.

void RGMountController::EveryFrame() {
    if (!driver || !hand) return;
    // Normally only the current hand follows the aim. During a special attack that hand is left
    // alone, and just the `autoUse` hands are turned.
    if (!SpecialAttackRuns()) return hand->SetAngle(driver->fixed_angle);
    for (const Ref<MultiHand>& each : hands)
        if (each->autoUse) each->SetAngle(driver->fixed_angle);
}

// An invisible weapon of the rider's aims from the mount itself. Otherwise it is the rider's seat,
// or his feet when the seat lies in a wall.
Vec2 RGMountController::GetSourcePosition() {
    if (!driver) return Position();
    const Ref<RGWeapon> front = driver->hand->front_weapon;
    if (useControllerWeapon && front && front->IsInvisibleWeapon()) return Position();
    return SitsInWall(driver->object()) ? FeetOf(driver->object()) : driver->Position();
}

// What is shown.

bool RGMountController::ShouldShowBtnSpecial(Ref<RGController> rider) {
    return mountSpecialAttack || (useControllerWeapon && rider->CanTriggerSpecialWeapon());
}

void RGMountController::ResetWeaponInfo(bool showText) {
    // When the rider's own weapons are in use, the button shows those, and FlushWeaponIcon sets it
    // instead.
    if (!RiderIsLocal() || useControllerWeapon) return;
    ShowOnButton(hand->front_weapon, hand->GetConsume());
    if (showText) SayAbove(object(), hand->GetWeaponName(), 1, hand->GetWeaponLevel());
}

void RGMountController::FlushWeaponIcon(Ref<RGWeapon> weapon) {
    if (!RiderIsLocal()) return;
    ShowSpecialButton(mountSpecialAttack || (useControllerWeapon && weapon->isSpecialWeapon()));
    if (useControllerWeapon) ShowOnButton(weapon);
}

void RGMountController::UIFlushNullWeapon() {
    if (!RiderIsLocal() || !useControllerWeapon) return;
    // The rider's hand is empty, but the special button may stay, as the mount's own attack
    // doesn't need his weapon.
    ShowOnButton({});
    ShowSpecialButton(ShouldShowBtnSpecial(driver));
}

void RGMountController::RefreshWeaponOutlook() {
    if (!hideInactiveWeapon) return;
    // Hands on `autoUse` keep the look they have; among the others only the current one is shown.
    for (const Ref<MultiHand>& each : hands)
        if (!each->autoUse) each->SetSpriteRenderer(each == hand);
}
// This and OnNormalWeaponShow are opposites: here just the `autoUse` hands are seen, there just
// the current one. Unlike RefreshWeaponOutlook, neither asks for `hideInactiveWeapon`.
void RGMountController::OnNormalWeaponHide() {
    for (const Ref<MultiHand>& each : hands) each->SetSpriteRenderer(each->autoUse);
}
void RGMountController::OnNormalWeaponShow() {
    for (const Ref<MultiHand>& each : hands) each->SetSpriteRenderer(!each->autoUse && each == hand);
}
