#pragma once

#include "game/lobby/garden/plant.h"

// One of the garden's numbered pots: locked, empty or planted.
class ItemPlantPot : public RGItem {
public:
    static constexpr int not_for_sale = 1;  // as unlockPrice

    int potIndex = 0;     // of its record in ItemData::plants
    int unlockPrice = 0;  // gems
    Ref<Object> plantContainer, lockSprite;
    Ref<Object> waterSprite, fertilizedSprite;  // they outlast a plant, and count for the next one
    Ref<ItemPlant> plant;

    static void AddPlantPot(int id, const Ref<ItemPlantPot>& pot) { plant_pot_dic[id] = pot; }
    static Ref<ItemPlantPot> GetPotById(int id);
    static void UnlockPlantPot(int id);  // if the room is loaded

    void WhenCreated() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

    bool isUnlock() const;
    void UnLock();
    bool isWatered() const { return waterSprite->ActiveSelf(); }
    bool isFertilized() const { return fertilizedSprite->ActiveSelf(); }

    std::shared_ptr<PlantInfo> info() const { return plant ? plant->info() : nullptr; }
    // Shows this plant, and remembers it for good. False, with nothing changed, if there is no such plant.
    bool SetInfo(std::shared_ptr<PlantInfo> value);
    bool Plant(const std::string& plantName);

protected:
    std::string LabelText() override;
    Vec2 LabelPlace() override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    std::string UnlockKey() const { return "plant_pot" + std::to_string(potIndex); }
    static inline std::map<int, Ref<ItemPlantPot>> plant_pot_dic;
};
