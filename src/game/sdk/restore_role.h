// Gives back what was bought, by the product's key.
#pragma once

#include "game/game.h"

struct RestoreRole {
    static const OrderedMap<std::string, int>& key2Hero() {
        static const OrderedMap<std::string, int> heroes = {{"engineer", 5}, {"vampire", 6}, {"paladin", 7},     {"werewolf", 9},
                                                            {"druid", 11},   {"viking", 13}, {"necromancer", 14}};
        return heroes;
    }
    static const OrderedMap<std::string, std::string>& key2Skin() {  // "6-2": the hero and the skin
        static const OrderedMap<std::string, std::string> skins;
        return UNBUILT("the skins that were sold"), skins;
    }
    static void RestoreRoleByKey(const std::string&, bool) { UNBUILT("giving back what was bought"); }
};
