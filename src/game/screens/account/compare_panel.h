// A save as a sheet of icons. The cloud-save page has two side by side: the device's and the server's.
#pragma once

#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/game.h"

struct CloudSaveGameData;
struct UlvoGameData;
class ItemData;

class CloudComparePanel : public Behaviour {
public:
    void WhenCreated() override;
    void Refresh(const CloudSaveGameData* record);  // none: it shows its text instead
    void RefreshForge(const CloudSaveGameData* record);

private:
    void RefreshHeroes(const UlvoGameData* game);
    void RefreshPets(const UlvoGameData& game);
    void RefreshPickables(const ItemData& items);
    void RefreshPlantPots(const ItemData& items);
    Ref<Object> AddIcon(const Ref<Object>& proto, const char* picture, const Sprite& sprite);
    Routine AdjustingContentSize();

    Ref<Object> dataPanel, undetectText, content, forge;
    Ref<Object> roleProto, petProto, materialProto, seedProto, blueprintProto, plantPotProto;
    std::vector<Ref<Object>> dynamicIcons;
};

// A piece of the hero room's furniture with its stars: black while the room is too small for it.
class CloudSaveFurnitureIcon : public Behaviour {
public:
    emRoomObject furnitureType{};

    void Refresh(const CloudSaveGameData* record);
};

// One figure of a save's statistics.
class CloudSaveStatisticIcon : public Behaviour {
public:
    std::string eventKey;   // an event that is counted, or else
    std::string customKey;  // "weapon_total", "enemy_total", "boss_total" or "pass_total"

    void Refresh(const CloudSaveGameData* record);
};

// A hero of the short description: black and without stars unless he is owned.
class CloudSaveRoleIcon : public Behaviour {
public:
    emHero hero{};

    void SetInfo(const UlvoGameData* game);
};

// A save in short: heroes, their stars, and gems.
class CloudSaveDescPanel : public Behaviour {
public:
    void WhenCreated() override;
    void SetInfo(const UlvoGameData* game);  // none: it says that there is no save

private:
    Ref<Object> noSaveText, titleText, picPanel;
    Ref<Text> moneyText;
    std::vector<Ref<CloudSaveRoleIcon>> roles;
};
