/*
 * Sells one ware for coins. A showcase has it in sight beforehand: RGContainer draws and prices it
 * when seeded, UlvoContainer gets ware and price through SetCommodity, and Deliver hands it over.
 * The vending machine settles only a weapon's level when seeded, and makes the ware once it is
 * bought. Each delivery ends by switching off the seller's collider, so that nobody is offered a
 * second sale.
 */
#include "game/objects/shops/containers.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/controller.h"
#include "game/foundation/language/script_localization.h"
#include "game/multiplayer/get_path.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/objects/trade/price.h"
#include "game/objects/trade/ware.h"
#include "game/run/game_util.h"
#include "game/weapons/weapon.h"
#include "game/weapons/weapon_item_base.h"

void Showcase::TriggerEnter(Ref<Collider> other) {
    // Without a ware there is no label, and ShowWareInfo can count on sell_obj.
    if (!Ware::AsItem(sell_obj)) return;
    PaidTalk::TriggerEnter(other);
    if (RGController::IsLocalPlayer(Focus::HeroOf(other))) ShowWareInfo();
}
int Showcase::LabelRarity() { return Ware::RarityOf(sell_obj); }
bool Showcase::Sells(const Ref<RGController>& buyer) { return Ware::AcceptOrRefuse(sell_obj, buyer); }

void Showcase::Deliver(const Ref<RGController>& buyer) {
    if (buyer->IsLocalPlayer()) Focus::HideLabels();
    Ware::Give(sell_obj, buyer);
    Get<BoxCollider>()->SetEnabled(false);
}

Ref<Object> RGContainer::MakeWare() {
    if (read_xml) {
        // Level 2 ignores the place. Level 1 with a ChestLevel of 3 gives 4, and with 5 it stays
        // at 5.
        finalLevel = level == 2 ? 6 : std::min(Ware::ChestLevel() + level, 5);
        return Ware::Display(Ware::DrawWeapon(finalLevel, rg_random), item);
    }
    // With a weight of 5, rolls from 0 to 4 bring the skinItem. If there is no valid one, no roll
    // is made and Draw gets the stream untouched.
    if (!skinItem.gameObject || !skinItem.IsValid() || rg_random.Range(0, 100) >= skinItem.weight)
        return Ware::Display(Ware::Draw(object_distribution, rg_random), item);
    const Ref<Object> keepsake = Ware::Display(skinItem.gameObject, item);
    // Has to be set before the price is worked out, since OnSetRGRandomSeed passes this value to
    // Price::Here.
    keepsake->Get<ItemPickable>()->item_value = 30;
    return keepsake;
}
void RGContainer::OnSetRGRandomSeed(int) {
    item = Find("item");
    sell_obj = MakeWare();
    if (const Ref<ItemInterface> ware = Ware::AsItem(sell_obj)) item_value = Price::Here(ware->GetItemValue(), Price::of_containers);
}
std::string RGContainer::Label() { return Ware::NameOf(sell_obj) + " " + Coins::Golden(GetItemValue()); }
void RGContainer::ShowWareInfo() { Ware::ShowInfo(sell_obj); }

void UlvoContainer::WhenStarted() { RGGetPath::RegisterTransform(object()); }
// The commodity must exist, as it is used unchecked. Its collider goes off so that a hero meets
// the case and not the ware, and the parent is set first because the local position counts from
// it.
void UlvoContainer::SetCommodity(const Ref<Object>& commodity, int price) {
    sell_obj = commodity, item_value = price, can_use = true;
    if (const Ref<Collider> reach = commodity->Get<Collider>()) reach->SetEnabled(false);
    commodity->SetParent(object());
    commodity->SetLocalPosition({});
}
std::string UlvoContainer::Label() { return Coins::Golden(item_value) + " " + Ware::NameOf(sell_obj); }
void UlvoContainer::ShowWareInfo() {
    Ware::ShowInfo(sell_obj);
    if (const Ref<WeaponItemBase> fitting = sell_obj->Get<WeaponItemBase>()) fitting->ShowItemInfo();
}

void ObjectVendingMachine::WhenStarted() {
    item = Find("item");
    // Overwrites the set value with the place's price, so a second run would raise or lower an
    // already adapted price.
    item_value = Price::Here(item_value, Price::of_surprises);
    SetUpRGRandom();
}
void ObjectVendingMachine::OnSetRGRandomSeed(int) {
    // A roll of 9 or less gives 6. Otherwise a ChestLevel of 3 and a second draw of 1 make 4, with
    // 5 as the limit. With an object_list nothing is drawn until the sale.
    if (read_xml()) finalLevel = rg_random.Range(0, 100) <= 9 ? 6 : std::min(Ware::ChestLevel() + rg_random.Range(0, 2), 5);
}
std::string ObjectVendingMachine::Label() { return ScriptLocalization::Get("Object_vending_machine"); }

void ObjectVendingMachine::Deliver(const Ref<RGController>&) {
    OpenChest();
    if (GameUtil::IsSingleGame()) GameUtil::RaseTriggerSuccess(Class().name, object());
}
void ObjectVendingMachine::OpenChest() {
    if (read_xml())
        CreateSampleWeapon();
    else
        CreateItem();
    // Comes after the ware is made, because Give passes this collider to LendReach.
    Get<BoxCollider>()->SetEnabled(false);
    if (const Template light = PrefabManager::GetPrefab(PrefabName::effect_open_chest)) Clone(light, item->Position());
}
void ObjectVendingMachine::CreateItem() { Give(RandomUtil::GetRandomObject(object_list, rg_random)); }
void ObjectVendingMachine::CreateSampleWeapon() { Give(Ware::DrawWeapon(finalLevel, rg_random)); }
void ObjectVendingMachine::Give(const Template& ware) { Ware::LendReach(Ware::Put(ware, item), Get<BoxCollider>(), 0); }

CLASS(Showcase, PaidTalk) {}
CLASS(RGContainer, Showcase) {
    FIELDS(read_xml, level, object_distribution, skinItem);
    PATHS("item");
}
CLASS(UlvoContainer, Showcase) {}
CLASS(ObjectVendingMachine, PaidTalk) {
    FIELDS(object_list);
    PATHS("item");
}
