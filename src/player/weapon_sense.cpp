#include "player/weapon_sense.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/weapons/hand.h"
#include "game/weapons/weapon.h"

bool Hurts(RGWeapon& weapon) { return !weapon.bulletsInfo.empty() && weapon.atk() > 0 && !weapon.HasTag(emWeaponTag::Food); }

// Damage a second, as the colour of its name promises. A blade has to walk first.
static float Strength(RGWeapon& weapon) {
    constexpr std::array<float, 6> by_level{12, 20, 28, 40, 58, 75};
    if (!Hurts(weapon)) return 0;
    if (weapon.consume >= 25) return 1;  // a few shots empty the hero, and their blasts fill the room that it stands in
    return by_level[std::size_t(std::clamp(weapon.item_level, 0, 5))] * (weapon.is_melee ? .65f : 1);
}

static std::vector<RGWeapon*> Carried(RGController& hero) {
    std::vector<RGWeapon*> carried;
    if (hero.hand->front_weapon) carried.push_back(&*hero.hand->front_weapon);
    for (const Ref<RGWeapon>& weapon : hero.hand->GetBackWeapons()) carried.push_back(&*weapon);
    return carried;
}

// Energy lasts for about half of the fighting.
static float Together(const std::vector<RGWeapon*>& weapons) {
    float best = 0, best_free = 0, all = 0;
    for (RGWeapon* weapon : weapons) {
        const float strength = Strength(*weapon);
        best = std::max(best, strength);
        if (weapon->consume <= 0) best_free = std::max(best_free, strength);
        all += strength;
    }
    return best + (best_free > 0 ? best_free + 20 : 0) + all / 100;
}

static float With(RGController& hero, RGWeapon& offered, RGWeapon* without) {
    std::vector<RGWeapon*> weapons = Carried(hero);
    std::erase(weapons, without);
    weapons.push_back(&offered);
    return Together(weapons);
}

Ref<RGWeapon> BestNow(RGController& hero) {
    const int energy = hero.role_attribute->energy();
    RGWeapon* best = nullptr;
    float most = 0;
    for (RGWeapon* weapon : Carried(hero)) {
        // A few drops of energy aren't worth a switch.
        const int needs = weapon->consume <= 0 || Ref<RGWeapon>(weapon) == hero.hand->front_weapon ? weapon->consume : weapon->consume + 15;
        if (weapon->Affordable() && needs <= energy && Strength(*weapon) > most) most = Strength(*weapon), best = weapon;
    }
    return best ? Ref<RGWeapon>(best) : Ref<RGWeapon>();
}

Ref<RGWeapon> ToGiveUp(RGController& hero, RGWeapon& offered) {
    if (!hero.hand->IsBackFull()) return {};
    RGWeapon* spare = nullptr;
    for (RGWeapon* weapon : Carried(hero)) {
        if (weapon->IsInvisibleWeapon() || weapon->HasTag(emWeaponTag::NotOccupied)) continue;
        if (!spare || With(hero, offered, weapon) > With(hero, offered, spare)) spare = weapon;
        if (HasOwnWeapons(hero.mount)) break;  // in a cabin nobody draws another one: what is in the hand goes
    }
    return spare ? Ref<RGWeapon>(spare) : Ref<RGWeapon>();
}

bool WorthTaking(RGController& hero, RGWeapon& offered) {
    if (!Hurts(offered)) return false;
    const Ref<RGWeapon> spare = ToGiveUp(hero, offered);
    return With(hero, offered, spare ? &*spare : nullptr) > Together(Carried(hero)) + .001f;
}
