// The museum's aisles, which build themselves from the tables: a booth in every frame, and the floor ahead of it.
#pragma once

#include "game/game.h"

enum class emExhibite { Weapon, Enemy, Charactor, Achievement, Plant, Npc };

class CellerMuseum : public Behaviour {
public:
    Template floor;  // three units of an aisle, with its walls
    Template booth, boothLarge;

    void WhenCreated() override;  // booths come inactive, and start once they have their exhibit
    void WhenStarted() override { StartRoutine(CreateStands()); }
    void CreateFloor(Vec2 position) const { Clone(floor, position, {}, object()); }

private:
    Routine CreateStands();
};

class CellerAisleCreator : public Behaviour {
public:
    emExhibite exhibiteType{};
    int directSign = 1;  // -1: it grows to the left
    Vec2 floorOffset{3, -2};
    Ref<Object> barrier;  // at its open end; none: its child "barricade"
    float length = 0;     // up to the last booth
    bool isLastLarge = false, createDone = false;

    // In the order of their booths. Made once: heroes' levels reached later count from the next start.
    static const std::vector<std::string>& GetExhibiteWeaponNames();

    void WhenCreated() override;
    void WhenStarted() override;
    Ref<Object> CreateBooth(bool isLarge);  // the next one, still inactive

private:
    Routine CreateAisle();
    Routine CreateFloors();
    Routine CreateWeapons();
    Routine CreateEnemy();
    Routine CreateCharactor();
    Routine CreateAchievement();
    Routine CreatePlant();
    template <class Kind, class SetUp> void AddExhibit(bool isLarge, SetUp set_up);
    void CreateSkin(int hero, int skin);
};
