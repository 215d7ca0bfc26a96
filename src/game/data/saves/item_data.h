// What the player owns for good: materials, seeds, blueprints, tickets, and how the hero room's garden, shop and forge stand.
#pragma once

#include "game/data/tables/pickable_info.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/game.h"

struct PlantInfo {
    std::string plantName;
    int state = 0;  // how far it has grown; 0: just planted
    bool watered = false, fertilized = false;
};
struct RoomComodityData {  // on a stand of the gem seller
    std::string name;
    int count = 0;
};

class ItemData {
public:
    static constexpr const char* GemName = "material_gem";  // gems lie with RGSaveManager; every count and cost here reaches them
    static constexpr const char* FertilizeName = "material_fertilize";
    static constexpr const char* TryTicketName = "material_ticket";
    static constexpr const char* RebornCard = "material_rebornCard";
    static constexpr const char* Plantpot_1 = "material_plantpot_1";
    static constexpr const char* Plantpot_2 = "material_plantpot_2";
    static constexpr const char* Plantpot_3 = "material_plantpot_3";
    static constexpr const char* Plantpot_4 = "material_plantpot_4";
    static constexpr const char* CellName = "material_cell";
    static constexpr const char* GearName = "material_gear";
    static constexpr const char* WoodName = "material_wood";
    static constexpr const char* IronName = "material_iron";
    static constexpr const char* BatteryName = "material_battery";
    static constexpr const char* MagicNames[] = {
        "",
        "material_magic_red",
        "material_magic_blue",
        "material_magic_green",
        "material_magic_purple",
        "material_magic_black",
        "material_magic_orange",
    };
    using Cost = OrderedMap<Template, int>;  // materials by their templates

    static ItemData& data();                    // loaded at its first use
    static std::shared_ptr<ItemData> Shared();  // the same, for whoever keeps it
    static void SetData(std::shared_ptr<ItemData> record);
    static void ResetData() { SetData(nullptr); }  // the next use loads the file again
    static void NewData();
    static void Save();
    static inline Event<void()> OnSaved;  // something came or went

    ItemData();  // of somebody who has just begun

    int GetMaterialCount(const std::string& name) const;
    void AddMaterial(const std::string& name, int count);
    void ConsumeMaterial(const std::string& name, int count);
    void ConsumeMaterial(const Cost& cost, bool save);  // ask HasEnough first
    bool HasEnough(const Cost& cost) const;
    int GetSeedCount(const std::string& name) const;
    void AddSeed(const std::string& name, int count);
    void ConsumeSeed(const std::string& name);
    void AddTokenTicket(const std::string& name, int count);
    void ConsumeTokenTicket(const std::string& name, int count);

    void GetBlueprint(const std::string& name);
    void ResearchBlueprint(const std::string& name);
    emBluePrintStatus GetBluePrintStatus(const std::string& name) const;
    bool HasBlueprint();  // something can be researched right now

    bool IsItemUnlock(const std::string& key) const;
    void UnlockItem(const std::string& key);
    void AddBossRushTime(int count, bool save);
    void AddPickable(const PickableInfo& item);    // unseen; Gifts::Give shows it
    void AddRestoreInfos(const std::string& key);  // a product that was paid for

    bool IsRoomDecorateItemUnlock(emRoomDecorateItem item);
    void UnlockRoomDecorateItem(emRoomDecorateItem item, int skin, bool save);
    int RoomDecorateItemCount(emRoomDecorateItem item) const;
    const std::set<int>* GetUnlockRoomDecorate(emRoomDecorateItem item) const;  // none without any
    int GetRoomDecorateSkinIdx(emRoomDecorateItem item) const;
    void SetRoomDecorateSkinIdx(emRoomDecorateItem item, int skin, bool save);

    std::vector<std::shared_ptr<PlantInfo>> plants;  // by pot; none where nothing grows
    int sellerRefreshTime = 0;                       // how often the gem seller has changed its goods today
    std::vector<std::shared_ptr<RoomComodityData>> commodities;
    std::vector<std::string> itemUnlock;  // keys of furniture, "plant_pot4"
    std::vector<std::optional<std::string>> forgeWeapons;
    std::string mechInRoom;
    OrderedMap<std::string, emBluePrintStatus> blueprints;
    OrderedMap<std::string, int> seeds, materials, tokenTickets;
    std::vector<std::string> restoreKeys;
    bool alreadyGetRealNameAward = false;
    int bossrush_time = 0;  // today
    bool got_bossrush_ticket = false;
    OrderedMap<emRoomDecorateItem, std::set<int>> roomDecorateDic;
    OrderedMap<emRoomDecorateItem, int> roomDecorateCurSkinDic;
    int TodayStatueTimes = 0;
};
