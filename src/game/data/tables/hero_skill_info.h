// What the heroes' skills cost.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

struct SkillInfoAdapter {
    int price = 0;  // in gems; 0: not sold for gems
};

struct HeroSkillInfo {
    OrderedMap<emHero, OrderedMap<int, SkillInfoAdapter>> skillInfo;

    static const HeroSkillInfo& info();
    static void SetInfo(const HeroSkillInfo& table);
    static std::vector<std::string> RMB_Skill();  // "3-1": the hero and the skill, of all that are sold for money
    static void Save();                           // for editors
};
