/*
 * Ties each numbered pot to its lock, its plant and its record in the save. Plants are put in,
 * replaced and removed through SetInfo(), which keeps the object and the record together. A press
 * on a locked pot leads to the buying window if it is for sale, one on a planted pot goes on to
 * the plant, and one on an empty pot opens the sowing window if there are seeds. Pots enter a
 * shared map when created, so that they can be unlocked by number.
 */
#include "game/lobby/garden/plant_pot.h"

#include "game/characters/controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/garden/garden_windows.h"
#include "game/objects/focus.h"
#include "game/run/music_manager.h"
#include "game/workshop/open_window.h"

Ref<ItemPlantPot> ItemPlantPot::GetPotById(int id) {
    const auto found = plant_pot_dic.find(id);
    return found == plant_pot_dic.end() ? Ref<ItemPlantPot>() : found->second;
}
void ItemPlantPot::UnlockPlantPot(int id) {
    if (const Ref<ItemPlantPot> pot = GetPotById(id)) pot->UnLock();
}

void ItemPlantPot::WhenCreated() {
    plantContainer = Find("plant_container");
    lockSprite = Find("lock");
    waterSprite = Find("water");
    fertilizedSprite = Find("fertilize");
    lockSprite->SetActive(!isUnlock());
    AddPlantPot(potIndex, this);
}

// Pots 0 to 2 are open from the start. The others need their key in the save, such as
// "plant_pot3".
bool ItemPlantPot::isUnlock() const { return potIndex < 3 || ItemData::data().IsItemUnlock(UnlockKey()); }
void ItemPlantPot::UnLock() {
    ItemData::data().UnlockItem(UnlockKey());
    lockSprite->SetActive(false);
}

bool ItemPlantPot::Plant(const std::string& plantName) { return SetInfo(std::make_shared<PlantInfo>(PlantInfo{plantName})); }

bool ItemPlantPot::SetInfo(std::shared_ptr<PlantInfo> value) {
    Ref<ItemPlant> grown;
    if (value) {
        const Ref<ItemPlant> kind = ResourcesUtil::Load<ItemPlant>(value->plantName);
        // Returns before anything is touched, so the old plant and its record stay.
        if (!kind) return LogError("No plant is called " + value->plantName), false;
        grown = Clone(kind, object());
        grown->object()->name = value->plantName;
        // Water and fertiliser already in the pot pass to the new record: a plant put into a wet
        // pot starts as watered. Both flags must be set before grown->SetInfo(), because
        // PlantWeapon reads them there to choose its stage.
        waterSprite->SetActive(value->watered |= isWatered());
        fertilizedSprite->SetActive(value->fertilized |= isFertilized());
        grown->SetInfo(value);
        grown->SetPot(this);
    }
    // With no value, grown is empty and the pot is cleared, but its water and fertiliser sprites
    // stay for the next plant.
    if (plant) Destroy(plant->object());
    plant = grown;

    std::vector<std::shared_ptr<PlantInfo>>& plants = ItemData::data().plants;
    // For pot 5, a list of three grows to six, with empty records in between.
    if (int(plants.size()) <= potIndex) plants.resize(std::size_t(potIndex) + 1);
    // Showing the record that is already stored, as when a saved garden is set up, writes no save.
    if (std::exchange(plants[std::size_t(potIndex)], value) != value) ItemData::Save();
    return true;
}

void ItemPlantPot::TriggerEnter(Ref<Collider> other) {
    // Starts the plant's two presses afresh, so a hero who comes back sees the hint before a tool
    // is used.
    if (plant && Focus::HeroOf(other)) plant->triggerState = 0;
    RGItem::TriggerEnter(other);
}
std::string ItemPlantPot::LabelText() {
    if (!isUnlock() && unlockPrice == not_for_sale) return ScriptLocalization::Get("achievement_unlock");
    return plant ? plant->GetItemName() : GetItemName();
}
Vec2 ItemPlantPot::LabelPlace() { return RGItem::LabelPlace() + Vec2{0, plant ? 2.f : 0.f}; }
void ItemPlantPot::TriggerExit(Ref<Collider> other) {
    RGItem::TriggerExit(other);
    if (plant) plant->TriggerExit(other);
}

void ItemPlantPot::OnItemTriggerSuccess(Ref<RGController> controller) {
    if (!isUnlock()) {
        if (unlockPrice != not_for_sale) OpenWindow<UIWindowPlantPot>("window_plant_pot")->ShowWindow(this);
        return;
    }
    // A planted pot leaves the press to its plant, which harvests or looks for a tool; the seeds
    // below matter only to an empty one.
    if (plant) return plant->ItemTrigger(controller);
    RGItem::OnItemTriggerSuccess(controller);
    if (!ItemData::data().seeds.empty()) return OpenWindow<UIPlant>("window_plant")->ShowWindow(this);
    ShowTalk(controller->object(), ScriptLocalization::Get("object/plantpot_no_seed"));
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Button);
}

CLASS(ItemPlantPot, RGItem) {
    FIELDS(potIndex, unlockPrice);
    PATHS("plant_container", "lock", "water", "fertilize");
}
