/*
 * Shows plants in their pots and keeps ItemData in step with them. A pot clones the plant's
 * template and hands it the shared PlantInfo record, so a stage set on the plant is also set in
 * the saved data's object.
 */
#include "game/lobby/plant_pot.h"

#include "game/foundation/startup/resources_util.h"

void ItemPlant::SetInfo(std::shared_ptr<PlantInfo> value) {
    record = std::move(value);
    if (record) SetState(record->state);
}
// Exactly one stage picture is active. With five pictures maxState is 4, so 7 shows stage 4 and -1
// shows stage 0; the clamped value goes back into the record.
void ItemPlant::SetState(int value) {
    const int shown = Clamp(value, 0, maxState());
    const Ref<Object> stages = trState();
    for (int i = 0; i < stages->ChildCount(); ++i) stages->Child(i)->SetActive(i == shown);
    if (record) record->state = shown;
}
void ItemPlant::OnItemTriggerSuccess(Ref<RGController>) { UNBUILT("harvests"); }
void ItemPlant::OnItemTriggerFail(Ref<RGController>) { UNBUILT("looking after plants"); }

void ItemPlantPot::WhenCreated() { ShowLock(); }

// Pots 0 to 2 are always open. From 3 on, the name, such as "plant_pot3", must be among the
// unlocked items.
bool ItemPlantPot::Locked() const {
    if (potIndex < 3) return false;
    const std::vector<std::string>& owned = ItemData::data().itemUnlock;
    return std::find(owned.begin(), owned.end(), "plant_pot" + std::to_string(potIndex)) == owned.end();
}
void ItemPlantPot::ShowLock() {
    if (const Ref<Object> lock = Find("lock")) lock->SetActive(Locked());
}
void ItemPlantPot::UnLock() {
    ItemData::data().UnlockItem("plant_pot" + std::to_string(potIndex));
    ShowLock();
}
void ItemPlantPot::UnlockPlantPot(int index) {
    for (const Ref<ItemPlantPot>& pot : FindAllOfType<ItemPlantPot>())
        if (pot->potIndex == index) pot->ShowLock();
}

std::shared_ptr<PlantInfo> ItemPlantPot::info() const { return plant ? plant->info() : nullptr; }

void ItemPlantPot::SetInfo(std::shared_ptr<PlantInfo> value) {
    Ref<ItemPlant> grown;
    if (value) {
        const Template prefab = ResourcesUtil::Load(value->plantName);
        if (!prefab || !prefab->Get<ItemPlant>()) throw std::runtime_error("no plant is called " + value->plantName);
        const Ref<Object> made = Clone(prefab, object());
        made->name = value->plantName;
        if (const Ref<Object> soil = Find("soil")) made->SetPosition(soil->Position());
        grown = made->Get<ItemPlant>();
        grown->pot = this;
        grown->SetInfo(value);
    }
    // The old plant goes only now, after everything that can throw, so a failed load leaves it
    // standing. A null value just empties the pot.
    if (plant) Destroy(plant->object());
    plant = grown;

    ItemData& items = ItemData::data();
    if (int(items.plants.size()) <= potIndex) items.plants.resize(std::size_t(potIndex) + 1);
    std::shared_ptr<PlantInfo>& remembered = items.plants[std::size_t(potIndex)];
    // Showing the record that is already remembered saves nothing.
    if (remembered == value) return;
    remembered = value;
    ItemData::Save();
}

CLASS(ItemPlant, RGItem) { FIELDS(icon, permanent, restartState); }
CLASS(ItemPlantPot, RGItem) { FIELDS(potIndex, unlockPrice); }
