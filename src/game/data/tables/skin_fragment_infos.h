// Skins that are made of materials instead of bought.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/game.h"

struct SkinMaterialInfo {
    std::string material;
    int count = 0;
};
struct SkinMaterialRelation {
    emHero hero{};
    int skin_idx = 0;
    std::vector<SkinMaterialInfo> material_list;
};

struct SkinFragmentInfos {
    OrderedMap<emHero, std::vector<SkinMaterialRelation>> skin_material_dic;
    OrderedMap<std::string, std::vector<SkinMaterialRelation>> skin_material_dic2;  // by material

    static const SkinFragmentInfos& info();
    static void SetInfo(const SkinFragmentInfos& table);
    void OnLoad();
    static bool CheckMatEnough(const std::string& mat_name);  // nobody needs more of it
};
