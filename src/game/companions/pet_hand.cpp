/*
 * Lets an armed companion hold, use, swap and drop one weapon, which hangs as a child below the
 * hand. Every way of arming ends in SetWeapon, which ties the weapon to its pet and sets
 * front_weapon. Attack calls go through only while HoldsWeapon finds that weapon still below the
 * hand. The two helpers build on this: one arms a figure from what its scene holds, the other
 * swaps in a special weapon for one skin.
 */
#include "game/companions/pet_hand.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/companions/mercenary_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/content/resources_util.h"
#include "game/objects/focus.h"
#include "game/run/game_util.h"

void PetHand::WhenCreated() {
    RGBaseHand::WhenCreated();
    target_layer = weapon_sorting_order;
}

Ref<RGWeapon> PetHand::Carried() const {
    // Only the first child counts, so an old weapon has to leave the hand before a new one is
    // looked for.
    const Ref<Object> first = object()->Child(0);
    return PartOf<RGWeapon>(first);
}

void PetHand::SetWeapon(Ref<RGWeapon> weapon, bool save) {
    // Null leaves the hand as it is. A weapon held before isn't removed here: PickWeapon and
    // SetUpWeapon see to that first.
    if (!weapon) return;
    front_weapon = weapon;
    weapon->SetController(GetInParents<RGPetController>(true));
    const Ref<Object> held = weapon->object();
    held->SetParent(object(), false);
    held->SetLocalPosition({});
    held->SetLocalScale(1);
    held->SetLocalRotation({});
    weapon->HideBoxCollider();
    weapon->SpriteLayerSetting(target_layer, true);
    weapon->StartUseWeapon();
    if (const Ref<NpcMercenaryController> mercenary = GetInParents<NpcMercenaryController>(true); mercenary && save)
        mercenary->UpdateInfo();
}

void PetHand::UpdateWeapon() { SetWeapon(Carried(), false); }

void PetHand::SetUpWeapon() {
    const WeaponInBattle& saved = BattleData::data().mercenary.weapon;
    const std::string& name = saved.weaponName;
    // Nothing was saved, or it is the weapon that the template already carries, so what is in the
    // hand stays.
    if (name.empty() || name == "null" || name == default_weapon_name) return;
    const Ref<RGWeapon> kind = ResourcesUtil::Load<RGWeapon>(name);
    if (!kind) return;
    if (const Ref<RGWeapon> old = Carried()) {
        // Taken out from below the hand first, so that Carried finds the new weapon whenever
        // Destroy takes effect.
        old->object()->SetParent(Hits::TempObjects());
        old->object()->SetActive(false);
        Destroy(old->object());
    }
    const Ref<RGWeapon> weapon = Clone(kind, object());
    weapon->object()->name = name;
    weapon->has_picked = true;
    weapon->AdjustColliderAnchor();
    weapon->SetWeaponItems(saved.weaponItems, true);
    SetWeapon(weapon, false);
}

bool PetHand::HoldsWeapon() const { return front_weapon && front_weapon->object()->Parent() == object(); }

void PetHand::SetAttack(bool pressed) {
    if (HoldsWeapon()) front_weapon->SetPetAttack(pressed);
}
void PetHand::SetAttackTrigger() {
    if (HoldsWeapon()) front_weapon->SetPetAttackTrigger(false);
}
void PetHand::StopWeapon() {
    if (HoldsWeapon()) front_weapon->StopWeapon();
}
void PetHand::LockedWeaponProcess(float angle) {
    if (HoldsWeapon()) front_weapon->LockedProcess(angle);
}
void PetHand::SetWeaponController(Ref<RGController> controller) {
    if (front_weapon) front_weapon->SetController(controller);
}

void PetHand::PickWeapon(Ref<RGWeapon> weapon) {
    if (!weapon) return;
    // Has to come before SetWeapon, which overwrites front_weapon, the hand's only link to the old
    // one.
    if (HoldsWeapon()) DropWeapon();
    SetWeapon(weapon, true);
    Focus::Release(weapon->object());
    SayAbove(object(), weapon->GetItemName(), 1, weapon->item_level);
}

void PetHand::DropWeapon(Ref<RGWeapon> weapon) {
    if (weapon) weapon->DropWeapon(back_layer);
}

void RolePetWeaponChanger::WhenCreated() {
    if (const Ref<NpcMercenaryController> mercenary = Get<NpcMercenaryController>())
        mercenary->onPetUpdate.Add(this, [this, mercenary] { UpdateWeapon(mercenary->hand); });
}

void RolePetWeaponChanger::UpdateWeapon(Ref<PetHand> hand) {
    if (GameUtil::IsMultiGame() && !DataUtil::IsHeroRoom()) return;
    // Any other skin keeps its usual weapon. Past this point each call replaces what is held, even
    // a special weapon given earlier.
    if (!specialWeapon || RGSaveManager::Inst()->GetCurrentSkin(int(hero_type)) != specialWeaponSkinIndex) return;
    if (const Ref<RGWeapon> usual = hand->front_weapon) {
        hand->DropWeapon();
        Destroy(usual->object());
    }
    const Ref<Object> special = Clone(specialWeapon);
    special->name = specialWeapon->name;
    hand->PickWeapon(special->Get<RGWeapon>());
}

void PetHandAutoSetup::WhenStarted() {
    // Goes first to set front_weapon; otherwise the changer would see no usual weapon to remove,
    // and two would hang below the hand.
    hand->UpdateWeapon();
    if (weaponChanger) weaponChanger->UpdateWeapon(hand);
}

CLASS(PetHand, RGBaseHand) { FIELDS(default_weapon_name, weapon_sorting_order); }
CLASS(RolePetWeaponChanger, Behaviour) { FIELDS(hero_type, specialWeaponSkinIndex, specialWeapon); }
CLASS(PetHandAutoSetup, Behaviour) { FIELDS(hand, weaponChanger); }
