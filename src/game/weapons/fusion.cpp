/*
 * Turns several carried weapons into one. CanFusion matches a recipe's parts with real weapons and
 * collects them in referWeapons; Fusion repeats that look, removes exactly those weapons and puts
 * the result into the hand. The collected list is thus valid just for the last look. A variant of
 * the recipe also takes parts from a range of optional ones.
 */
#include "game/weapons/fusion.h"

#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/events.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon_item_base.h"

bool WeaponFusion::WeaponValid(const std::string& weaponName) {
    return !BattleData::data().CompareFactor(emBattleFactor::MelleOnly) || RGWeapon::IsMelle(weaponName);
}

// Adds what it finds to referWeapons and passes over what is there already, so a recipe that names
// the same weapon twice needs two of them.
bool WeaponFusion::Find(const Template& wanted, const std::vector<Ref<RGWeapon>>& weapons) {
    for (const Ref<RGWeapon>& weapon : weapons) {
        if (weapon->Name() != wanted->name || std::find(referWeapons.begin(), referWeapons.end(), weapon) != referWeapons.end()) continue;
        referWeapons.push_back(weapon);
        return true;
    }
    return false;
}

bool WeaponFusion::CanFusion(const std::vector<Ref<RGWeapon>>& weapons) {
    if (!targetWeapon || !WeaponValid(targetWeapon->name)) return false;
    referWeapons.clear();
    bool all = true;
    // Goes on after a missing part, so referWeapons also holds the parts found after it.
    for (const Template& source : sourceWeapons) all &= Find(source, weapons);
    return all;
}

bool WeaponFusion::CanFusion(const Ref<RGWeapon>& necessaryWeapon, const std::vector<Ref<RGWeapon>>& weapons) {
    // The call is virtual: for a recipe with a range, the necessary weapon may be one of the
    // optional parts.
    return CanFusion(weapons) && std::find(referWeapons.begin(), referWeapons.end(), necessaryWeapon) != referWeapons.end();
}

bool WeaponFusion::Fusion(const std::vector<Ref<RGWeapon>>& weapons, const Ref<RGHand>& hand) {
    if (!CanFusion(weapons)) return false;
    // This recipe goes with the weapon that it lies on.
    const Template target = targetWeapon;
    const std::vector<Ref<RGWeapon>> used = referWeapons;
    int level = 0;  // of the part that the defence's master has worked on most
    for (const Ref<RGWeapon>& weapon : used) {
        level = std::max(level, weapon->additionLevel);
        // The hand has to let go of its front weapon itself, or front_weapon would still point to
        // it.
        if (hand->front_weapon == weapon) hand->DropWeapon(weapon);
        // Destroyed objects last until the frame ends. Left on the back, they would still take up
        // room when the result is picked up below.
        weapon->object()->SetParent(Hits::TempObjects());
        // The item comes off before its weapon is destroyed.
        if (weapon->weapon_item) weapon->weapon_item->Drop({});
        Destroy(weapon->object());
    }
    const Ref<Object> made = Clone(target, hand->Position());
    // Weapons are found and matched by name, so the copy must bear the template's.
    made->name = target->name;
    made->Get<RGWeapon>()->additionLevel = level;
    if (RGController::IsLocalPlayer(hand->controller)) made->Get<RGWeapon>()->StatisticPickCount();
    // Without a further try at fusion, which the hand would otherwise make with the new weapon.
    hand->PickUpItem(made, false);
    if (const Template effect = PrefabManager::GetPrefab(PrefabName::fusion_effect)) Clone(effect, made);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Buy);
    FusionSuccessEvent done;
    done.targetName = made->name;
    SimpleEventManager::Raise(done);
    return true;
}

// Some of its parts may be chosen.
class WeaponFusionRange : public WeaponFusion {
public:
    std::vector<Template> sourceWeaponsRange;
    int inRangeCount = 0;

    std::vector<Template> Ingredients() const override {
        std::vector<Template> all = sourceWeapons;
        all.insert(all.end(), sourceWeaponsRange.begin(), sourceWeaponsRange.end());
        return all;
    }
    using WeaponFusion::CanFusion;
    bool CanFusion(const std::vector<Ref<RGWeapon>>& weapons) override {
        if (!WeaponFusion::CanFusion(weapons)) return false;
        int found = 0;
        // The fixed parts have been taken by now, so a weapon can't count twice. With an
        // inRangeCount of 2, two of three optional parts are enough; if all three are carried, all
        // three are collected and used up.
        for (const Template& source : sourceWeaponsRange) found += Find(source, weapons);
        return found >= inRangeCount;
    }
};

CLASS(WeaponFusion, Behaviour) { FIELDS(sourceWeapons, targetWeapon); }
CLASS(WeaponFusionRange, WeaponFusion) { FIELDS(sourceWeaponsRange, inRangeCount); }
