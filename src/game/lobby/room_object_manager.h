// Brings the hero room into the state that the player left it in, on "/room".
#pragma once

#include "game/lobby/garden/plant_pot.h"

class RoomObjectManager : public Behaviour {
public:
    std::vector<Ref<ItemPlantPot>> plantPots;
    Ref<Object> forgeContainer;  // the rack: a child for each slot
    bool newDay = false;         // this visit is the first of its day

    void WhenCreated() override;
    void WhenStarted() override;
    void WhenPaused(bool) override { KeepGoods(); }
    void WhenQuit() override { KeepGoods(); }
    void InitObjects();  // also after the furniture has been replaced

    // Whoever leads out of the room calls both first. They write no file.
    void SavePlants();
    void SaveForgeWeapons();
    static void KeepGoods();  // all that is anybody's in this house: it may end here

    void UnlockBossRush();
    void ShowFirstEnterArrow();
    void ShowBattleIcon();

private:
    void FindFurniture();
    void InitNewDay();
    void InitUnlockObjects();
    void InitPlants();
    void InitForgeWeapons();
    void CheckAchiement();
    Routine KeepingGoods();
};
