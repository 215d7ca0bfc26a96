/*
 * Keeps which materials each hero skin costs and answers whether the player holds enough of one
 * material. info() reads the rows at first use and groups them by hero, then OnLoad derives a
 * second index by material, which CheckMatEnough searches. Both indexes hold copies, so a change
 * to the first needs another OnLoad.
 */
#include "game/data/tables/skin_fragment_infos.h"

#include "engine/content/checks.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/tables/item_info.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"

namespace {

struct SkinMaterialRow {  // of content/tables/skin_materials.csv
    emHero hero{};
    int skin = 0;
    OrderedMap<std::string, int> materials;
};
std::optional<SkinFragmentInfos>& Table() {
    static std::optional<SkinFragmentInfos> table;
    return table;
}

}  // namespace

RECORD(SkinMaterialRow) { FIELDS(hero, skin, materials); }

const SkinFragmentInfos& SkinFragmentInfos::info() {
    if (!Table()) {
        Table().emplace();
        for (const SkinMaterialRow& row : ReadTable<SkinMaterialRow>("skin_materials")) {
            SkinMaterialRelation skin{row.hero, row.skin, {}};
            for (const auto& [material, count] : row.materials) skin.material_list.push_back({material, count});
            Table()->skin_material_dic[row.hero].push_back(skin);
        }
        // Must follow the loop, as the index by material is made from the finished lists.
        Table()->OnLoad();
    }
    return *Table();
}
// The index by material is rebuilt even if the given table brings one, so the two can't disagree.
void SkinFragmentInfos::SetInfo(const SkinFragmentInfos& table) {
    Table() = table;
    Table()->OnLoad();
}

void SkinFragmentInfos::OnLoad() {
    // Without this, a second call would list each skin twice.
    skin_material_dic2.clear();
    for (const auto& [hero, skins] : skin_material_dic)
        for (const SkinMaterialRelation& skin : skins)
            for (const SkinMaterialInfo& need : skin.material_list) skin_material_dic2[need.material].push_back(skin);
}

bool SkinFragmentInfos::CheckMatEnough(const std::string& mat_name) {
    const auto at = info().skin_material_dic2.find(mat_name);
    if (at == info().skin_material_dic2.end()) return false;
    const std::vector<SkinMaterialRelation>& skins = at->second;
    // Once each skin made of it is unlocked, no more is needed, whatever is held.
    if (std::all_of(skins.begin(), skins.end(), [](const SkinMaterialRelation& skin) {
            return RGSaveManager::Inst()->IsHeroSkinUnlock(int(skin.hero), skin.skin_idx);
        }))
        return true;
    // Spent on paper, skin by skin: with 10 held and needs of 6 and 5, the first leaves 4, which
    // falls short of 5, so the answer is false.
    int held = ItemData::data().GetMaterialCount(mat_name);
    bool enough = true;
    for (const SkinMaterialRelation& skin : skins)
        for (const SkinMaterialInfo& need : skin.material_list) {
            if (need.material != mat_name) continue;
            if (held < need.count)
                enough = false;
            else
                held -= need.count;
        }
    return enough;
}

// The flag exists for its initializer, which registers both checks as the program starts.
static const bool checked = AddTableCheck<SkinMaterialRow>("skin_materials") && AddContentCheck("skins", [](ContentReport& report) {
                                int at = 0;
                                for (const SkinMaterialRow& row : ReadTable<SkinMaterialRow>("skin_materials")) {
                                    for (const auto& [material, count] : row.materials)
                                        if (ItemInfo::GetPickableType(material) != emItemType::Material || count < 1)
                                            report.Wrong("table/skin_materials", at, material + " is no material, or none of it is needed");
                                    ++at;
                                }
                            });
