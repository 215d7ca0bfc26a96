#pragma once

#include <string>

#include "game/foundation/lists/heroes_and_pets.h"

// What a blueprint's name says of it: "blueprint_weapon_213", "blueprint_m_mech_2", "blueprint_skill_Mage_1",
// "blueprint_skin_ranger_6", "blueprint_room_decorate_...".
struct BlueprintName {
    enum Kind { unknown, weapon, mech, skill, skin, furniture };

    Kind kind = unknown;
    std::string target;  // the template of its weapon or mech, or of the hero whose skill or skin it is
    emHero hero{};
    int index = 0;  // of the skill or the skin

    explicit BlueprintName(const std::string& name);
};
