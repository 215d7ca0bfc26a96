// All weapons there are, and which of them chests, shops and machines may hand out.
#pragma once

#include <set>

#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/random/rg_random.h"
#include "game/game.h"

struct WeaponInfoRow {
    std::string name;  // of its template
    std::string title, indroduce, indroduceAuthor;
    int level = 0;
    int dropLevel = 0;  // 0: nothing hands it out
    bool isMelle = false;
    bool forgeable = true;
    emWeaponType type = emWeaponType::Default;
    std::vector<emWeaponTag> tags;
};

struct WeaponInfo {
    std::vector<WeaponInfoRow> weapons;
    OrderedMap<std::string, int> name2Weapon;  // places in the list
    OrderedMap<int, std::vector<int>> level2Weapon;
    OrderedMap<emWeaponType, std::vector<int>> type2Weapon;
    static constexpr emWeaponType melleWeaponTypes[] = {emWeaponType::Strange, emWeaponType::Spear, emWeaponType::Sword, emWeaponType::Axe};

    static const WeaponInfo& info();  // the table is read at its first use
    static void Reload();
    static void Save();                                        // for editors
    const WeaponInfoRow* Find(const std::string& name) const;  // none if there is none

    static std::string GetWeaponWithType(emWeaponType type, int rowLevel, RGRandom& rg_random,
                                         const std::set<std::string>& invalidWeapons = {});
    static std::string GetWeaponWithLevel(int level, RandomSource rg_random, int tryCount);
    static bool WeaponUnlock(const std::string& name);  // may be drawn now
};

struct WeaponDropRow {
    std::string title, name;
    int weight = 1;  // draws are even
};

struct WeaponDropInfo {
    OrderedMap<int, std::vector<WeaponDropRow>> level2Weapon;  // by drop level, 1 to 6

    static const WeaponDropInfo& info();
    static void Save();  // for editors
    static std::string GetWeaponWithDropLevel(int level, RandomSource rg_random, const std::set<std::string>& invalidWeapons = {});
    static bool WeaponUnlock(const std::string& name);
    static int GetWeaponLevel(const std::string& name);  // -1: nothing hands it out
};
