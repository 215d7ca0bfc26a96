/*
 * Turns the saved stock of fertiliser into weapon objects that the hero carries to a plant. The
 * label, the look and the right to take another all rest on count(), as the stock itself falls
 * only when a plant is fed.
 */
#include "game/lobby/garden/fertilizer_sack.h"

#include "game/bullets/hits.h"
#include "game/characters/controller.h"
#include "game/data/saves/item_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/run/music_manager.h"
#include "game/weapons/weapon.h"

int ObjectFertilizer::count() {
    // With 3 in stock and 1 handed out, 2 are left. Feeding a plant with that one destroys it and
    // lowers the stock to 2, so the answer stays 2.
    std::erase_if(fertilizers, [](const Ref<Object>& helping) { return !helping; });
    return ItemData::data().GetMaterialCount(ItemData::FertilizeName) - int(fertilizers.size());
}

std::string ObjectFertilizer::GetItemName() { return ScriptLocalization::Get(ItemData::FertilizeName) + " × " + std::to_string(count()); }

void ObjectFertilizer::ShowLook() {
    object()->Child(0)->SetActive(count() > 0);
    object()->Child(1)->SetActive(count() < 1);
}

void ObjectFertilizer::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
    if (count() < 1) return;
    const Ref<Object> helping = Clone(fertilizerWeapon, Position(), {}, Hits::TempObjects());
    helping->name = fertilizerWeapon->name;
    fertilizers.push_back(helping);
    const Ref<RGWeapon> weapon = helping->Get<RGWeapon>();
    weapon->item_value = handed_out;
    weapon->StatisticPickCount();
    controller->PickUpItem(helping, false);
    ShowLook();
}

CLASS(ObjectFertilizer, RGItem) { FIELDS(fertilizerWeapon); }
