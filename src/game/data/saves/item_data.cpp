/*
 * Keeps the player's lasting belongings in one shared record and changes them by name. Most
 * changes go the same way: a map or list of the record is altered, then Save writes the record and
 * tells the listeners of OnSaved. Gems, reborn cards and plant pots pass through AddMaterial too
 * but end up elsewhere. Blueprints move from None through Got to Researched, and DataUtil reads
 * that state to hand out skins. Methods with a save flag let the caller make several changes and
 * write once.
 */
#include "game/data/saves/item_data.h"

#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/saved_record.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/skin_fragment_infos.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/lobby/garden/plant_pot.h"
#include "game/objects/item_pickable.h"

RECORD(PlantInfo) { FIELDS(plantName, state, watered, fertilized); }
RECORD(RoomComodityData) { FIELDS(name, count); }
RECORD(ItemData) {
    FIELDS(plants, sellerRefreshTime, commodities, itemUnlock, forgeWeapons, mechInRoom, blueprints, seeds, materials, tokenTickets,
           restoreKeys, alreadyGetRealNameAward, bossrush_time, got_bossrush_ticket, roomDecorateDic, roomDecorateCurSkinDic,
           TodayStatueTimes);
}

namespace {

SavedRecord<ItemData> saved{
    {.name = "item_data.data", .backup = "item_data_backups.bytes", .reported_as = "Item", .ever_written = &PlayerSaveData::has_item_data}};

// A name without an entry counts as 0, the same as one that was used up.
int Held(const OrderedMap<std::string, int>& items, const std::string& name) {
    const auto at = items.find(name);
    return at == items.end() ? 0 : at->second;
}
// False if there was nothing to take from.
bool Take(OrderedMap<std::string, int>& items, const std::string& name, int count) {
    // Without this test operator[] would create an entry for something never held.
    if (!items.contains(name)) return false;
    // Taking 5 from 3 gives -2, so the entry goes and the answer is still true. Callers who need
    // the full amount must check it beforehand.
    if ((items[name] -= count) < 1) items.erase(name);
    return true;
}

}  // namespace

// A beginner has eight pots with plants in the first three, three empty stands, and four forge
// places of which the last is free.
ItemData::ItemData() : commodities(3), forgeWeapons{"weapon_034", "weapon_057", "weapon_062", std::nullopt} {
    plants.resize(8);
    plants[0] = std::make_shared<PlantInfo>(PlantInfo{"plant_shallot", 0, true, false});
    plants[1] = std::make_shared<PlantInfo>(PlantInfo{"plant_gem_flower", 1, false, false});
    plants[2] = std::make_shared<PlantInfo>(PlantInfo{"plant_eator", 0, false, false});
}

ItemData& ItemData::data() { return saved.Data(); }
std::shared_ptr<ItemData> ItemData::Shared() { return saved.Shared(); }
void ItemData::SetData(std::shared_ptr<ItemData> other) { saved.Set(std::move(other)); }
void ItemData::NewData() { saved.Renew(); }
void ItemData::Save() {
    // Listeners are called only after the record was saved. Being static, this writes the shared
    // record, whichever instance the caller holds.
    saved.Save();
    OnSaved();
}

int ItemData::GetMaterialCount(const std::string& name) const {
    return name == GemName ? RGSaveManager::Inst()->GetGem() : Held(materials, name);
}

void ItemData::AddMaterial(const std::string& name, int count) {
    // Gems and reborn cards are kept by RGSaveManager, so they return before the materials are
    // touched or saved.
    if (name == GemName) return RGSaveManager::Inst()->AddGem(count);
    if (name == RebornCard) return RGSaveManager::Inst()->GetReBornCard();
    const char* const pots[] = {Plantpot_1, Plantpot_2, Plantpot_3, Plantpot_4};
    for (int i = 0; i < 4; ++i)
        if (name == pots[i]) {
            // The four pots for sale follow pots 0 to 3: Plantpot_1 has i = 0 and opens
            // "plant_pot4", Plantpot_4 opens "plant_pot7", the last of the eight in plants.
            UnlockItem("plant_pot" + std::to_string(i + 4));
            return ItemPlantPot::UnlockPlantPot(i + 4);
        }
    materials[name] += count;
    Save();
}

void ItemData::ConsumeMaterial(const std::string& name, int count) {
    if (name == GemName)
        RGSaveManager::Inst()->ConsumeGem(count);
    else if (Take(materials, name, count))
        Save();
}

// Unlike the call by name, this stops at 0 and keeps the entry: 3 held and 5 asked leaves 0.
// Materials without an entry are passed over, so a cost that isn't covered is still partly taken.
void ItemData::ConsumeMaterial(const Cost& cost, bool save) {
    for (const auto& [item, count] : cost) {
        if (item->name == GemName)
            RGSaveManager::Inst()->ConsumeGem(count);
        else if (materials.contains(item->name))
            materials[item->name] = std::max(materials[item->name] - count, 0);
    }
    if (save) Save();
}

// Each part of the cost must be covered, and an empty cost is. Gems fail the first test when they
// have no entry in materials, and are then counted by RGSaveManager.
bool ItemData::HasEnough(const Cost& cost) const {
    for (const auto& [item, count] : cost) {
        const bool held = materials.contains(item->name) && Held(materials, item->name) >= count;
        if (!held && !(item->name == GemName && RGSaveManager::Inst()->GetGem() >= count)) return false;
    }
    return true;
}

int ItemData::GetSeedCount(const std::string& name) const { return Held(seeds, name); }
void ItemData::AddSeed(const std::string& name, int count) {
    seeds[name] += count;
    Save();
    std::string plant = name;
    // The statistics count the plant, not its seed: "plant_gem_flower_seed" is recorded as
    // "plant_gem_flower". Five is the length of "_seed", and the loop ends once none is left.
    for (std::size_t at; (at = plant.find("_seed")) != plant.npos;) plant.erase(at, 5);
    StatisticData::data().AddObtainTimes(plant, count, true);
}
void ItemData::ConsumeSeed(const std::string& name) {
    if (Take(seeds, name, 1)) Save();
}
void ItemData::AddTokenTicket(const std::string& name, int count) {
    tokenTickets[name] += count;
    Save();
}
void ItemData::ConsumeTokenTicket(const std::string& name, int count) {
    if (Take(tokenTickets, name, count)) Save();
}

void ItemData::GetBlueprint(const std::string& name) {
    // A blueprint that is already held or researched stays as it is, so a second copy can't set
    // Researched back to Got.
    if (GetBluePrintStatus(name) != emBluePrintStatus::None) return;
    blueprints[name] = emBluePrintStatus::Got;
    if (name.starts_with("blueprint_skill_")) {  // skills need no research
        blueprints[name] = emBluePrintStatus::Researched;
        // The prefix is 16 characters long, so what remains is the hero's name and the skill's
        // number, split at the underscore. If they can't be read, only the log tells: the
        // blueprint stays researched and is saved.
        const std::vector<std::string> parts = Split(name.substr(16), '_');
        if (const auto hero = ValueOf<emHero>(parts[0]); hero && parts.size() > 1)
            RGSaveManager::Inst()->SetSkillUnlock(int(*hero), std::atoi(parts[1].c_str()), true);
        else
            LogError(name + " names no hero's skill");
    }
    Save();
}

void ItemData::ResearchBlueprint(const std::string& name) {
    if (GetBluePrintStatus(name) == emBluePrintStatus::Researched) return;
    blueprints[name] = emBluePrintStatus::Researched;
    Save();
}

emBluePrintStatus ItemData::GetBluePrintStatus(const std::string& name) const {
    // An item that names no blueprint needs none, so it counts as researched.
    if (name.empty()) return emBluePrintStatus::Researched;
    const auto at = blueprints.find(name);
    return at == blueprints.end() ? emBluePrintStatus::None : at->second;
}

bool ItemData::HasBlueprint() {
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) {
        const emBluePrintStatus status = GetBluePrintStatus(row.name);
        // Hidden blueprints are passed over until the player has them, researched ones because
        // nothing is left to do.
        if ((row.isHidden && status == emBluePrintStatus::None) || status == emBluePrintStatus::Researched) continue;
        // Cuts off "blueprint_", 10 characters. The minimum keeps substr from throwing on a
        // shorter name.
        const std::string target = row.name.substr(std::min<std::size_t>(row.name.size(), 10));
        if (!target.starts_with("weapon") && !target.starts_with("m_mech") && !target.starts_with("skill") && !target.starts_with("skin"))
            continue;
        const Ref<ItemBluePrint> item = ResourcesUtil::Load<ItemBluePrint>(row.name);
        // Holding the blueprint is required unless the item does without one; the materials must
        // suffice in either case.
        if (item && (status == emBluePrintStatus::Got || item->noBlueprint) && HasEnough(item->researchMaterial())) return true;
    }
    for (const auto& [hero, skins] : SkinFragmentInfos::info().skin_material_dic)
        for (const SkinMaterialRelation& skin : skins) {
            // This call also makes a researched skin the player's, so such a skin is skipped here.
            if (DataUtil::GetSkinUnlock(int(hero), skin.skin_idx)) continue;
            Cost cost;
            bool known = true;
            for (const SkinMaterialInfo& need : skin.material_list) {
                const Template item = ResourcesUtil::Load(need.material);
                if (item)
                    cost[item] = need.count;
                else
                    known = false;
            }
            if (known && HasEnough(cost)) return true;
        }
    return false;
}

bool ItemData::IsItemUnlock(const std::string& key) const {
    return std::find(itemUnlock.begin(), itemUnlock.end(), key) != itemUnlock.end();
}
void ItemData::UnlockItem(const std::string& key) {
    // A key is listed once, however often it is unlocked, but the record is saved each time.
    if (!IsItemUnlock(key)) itemUnlock.push_back(key);
    Save();
}
void ItemData::AddBossRushTime(int count, bool save) {
    bossrush_time += count;
    if (save) Save();
}

// Each kind is passed to the method that stores and saves it; other kinds change nothing. The
// count plays no part for a blueprint.
void ItemData::AddPickable(const PickableInfo& item) {
    if (item.itemType == emItemType::Seed) AddSeed(item.name, item.count);
    if (item.itemType == emItemType::BluePrint) GetBlueprint(item.name);
    if (item.itemType == emItemType::Material) AddMaterial(item.name, item.count);
    if (item.itemType == emItemType::TokenTicket) AddTokenTicket(item.name, item.count);
}

void ItemData::AddRestoreInfos(const std::string& key) {
    // A key that is already there is only logged, with no second entry and no save.
    if (std::find(restoreKeys.begin(), restoreKeys.end(), key) != restoreKeys.end()) return Log("already contains resotrekey" + key);
    Log("add restore " + key);
    restoreKeys.push_back(key);
    Save();
}

bool ItemData::IsRoomDecorateItemUnlock(emRoomDecorateItem item) {
    const std::vector<std::string>& skins = RGGameConst::ROOM_DECORATE_ITEM_DIC.at(item);
    // The first skin's name leads to the blueprint of the whole item. Once that is researched,
    // asking here adds skin 0 and saves; otherwise one unlocked skin is enough.
    if (GetBluePrintStatus("blueprint_" + skins.at(0)) == emBluePrintStatus::Researched) {
        UnlockRoomDecorateItem(item, 0, true);
        return true;
    }
    return RoomDecorateItemCount(item) > 0;
}
void ItemData::UnlockRoomDecorateItem(emRoomDecorateItem item, int skin, bool save) {
    roomDecorateDic[item].insert(skin);
    if (save) Save();
}
int ItemData::RoomDecorateItemCount(emRoomDecorateItem item) const {
    const std::set<int>* skins = GetUnlockRoomDecorate(item);
    return skins ? int(skins->size()) : 0;
}
// The pointer leads into the record itself, so it must not be kept beyond it.
const std::set<int>* ItemData::GetUnlockRoomDecorate(emRoomDecorateItem item) const {
    const auto at = roomDecorateDic.find(item);
    return at == roomDecorateDic.end() ? nullptr : &at->second;
}
int ItemData::GetRoomDecorateSkinIdx(emRoomDecorateItem item) const {
    const auto at = roomDecorateCurSkinDic.find(item);
    // Without a choice the first skin, 0, is shown.
    return at == roomDecorateCurSkinDic.end() ? 0 : at->second;
}
void ItemData::SetRoomDecorateSkinIdx(emRoomDecorateItem item, int skin, bool save) {
    // With three skins 0 to 2 pass; anything else is logged and the old choice stays.
    if (skin < 0 || skin >= int(RGGameConst::ROOM_DECORATE_ITEM_DIC.at(item).size())) return LogError("out of range!");
    roomDecorateCurSkinDic[item] = skin;
    if (save) Save();
}
