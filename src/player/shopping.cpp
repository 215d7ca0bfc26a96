/*
 * Answers two yes-or-no questions: whether a hero has a use for a thing, and whether something
 * that offers things is worth walking to. WorthTheVisit sorts its candidate by kind and hands
 * whatever a chest, stand, showcase or waiter holds to Needs, so loot and goods pass the same
 * test. Neither keeps state of its own.
 */
#include "player/shopping.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/objects/buff_book.h"
#include "game/objects/drinks.h"
#include "game/objects/people/hiring.h"
#include "game/objects/pots.h"
#include "game/objects/shops/closable_chests.h"
#include "game/objects/shops/containers.h"
#include "game/objects/shops/stands.h"
#include "game/weapons/weapon.h"
#include "player/weapon_sense.h"

bool Needs(RGController& hero, const Ref<Object>& thing) {
    if (!thing) return false;
    if (thing->Get<Pot>()) {
        RoleAttributePlayer& made_of = *hero.role_attribute;
        // With a maximum of 200, energy 149 calls for a potion and 150 doesn't; for health, one
        // missing point is enough.
        return thing->Get<RGEnergyPot>() ? made_of.energy() < made_of.max_energy - 50 : made_of.hp < made_of.max_hp;
    }
    if (const Ref<RGWeapon> weapon = thing->Get<RGWeapon>()) return !weapon->controller && WorthTaking(hero, *weapon);
    if (const Ref<ItemBuffBook> book = thing->Get<ItemBuffBook>()) return !BattleData::data().HasBuff(book->buff);
    return thing->Get<ItemDrinkAttribute>() && BattleData::data().GetMark(ItemDrink::Mark) < ItemDrink::most_drinks;
}

bool WorthTheVisit(RGController& hero, const Ref<Object>& thing) {
    // These are answered before the price test, so an empty purse doesn't rule them out.
    if (thing->Get("CageItem") || thing->Get("ItemChestBig") || thing->Get("ItemUnstableGate")) return true;
    // Needs says no to null, so a chest without an item isn't visited.
    if (const Ref<ItemChestClosable> chest = thing->Get<ItemChestClosable>()) return Needs(hero, chest->itemObject);
    const Ref<ItemInterface> seller = thing->Get<ItemInterface>();
    if (!seller || !Coins::Cover(seller->GetItemValue())) return false;
    if (const Ref<ItemSellPlace> stand = thing->Get<ItemSellPlace>()) return stand->Stocked() && Needs(hero, stand->commodity);
    if (const Ref<RGContainer> showcase = thing->Get<RGContainer>()) return Needs(hero, showcase->sell_obj);
    if (thing->Get<TalkMercenary>()) return !ObjectMercenaryTraining::GetCurrentMercenary();
    if (thing->Get<ObjectMercenaryTraining>()) return ObjectMercenaryTraining::CanTrain();
    if (thing->Get("ItemMountSeller")) return !hero.mount && thing->Find("item")->ChildCount() > 0;
    if (thing->Get("ItemWaiter")) return seller->GetItemValue() > 0 && Needs(hero, thing->GetInChildren<ItemDrink>()->object());
    if (thing->Get("TalkStatue")) return BattleData::data().statueIndex == 0;
    // At a price of 20 the purse must cover 60.
    return thing->Get<ObjectVendingMachine>() && Coins::Cover(3 * seller->GetItemValue());  // a surprise is for the rich
}
