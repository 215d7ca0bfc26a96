// What the museum's booths show: dark until it has been met, and edged once it has been part of a won run.
#pragma once

#include "game/lobby/lobby_object.h"
#include "game/lobby/museum/booth.h"
#include "game/objects/item.h"

class ItemPlant;
struct EnemyInfo;
struct ItemInfoRow;

// A booth with a name.
class Exhibit : public LobbyObject {
public:
    std::string the_name = "?";
    int item_level = 0;  // the label's colour

    Exhibit() : LobbyObject({}, 3) {}

protected:
    std::string LabelText() override { return the_name; }
    int LabelRarity() override { return item_level; }
    Booth booth() const { return {object()}; }
};

// Something that the statistics count: a weapon that was found, a foe that was put down.
class CountedExhibit : public Exhibit {
public:
    std::vector<int> level_clause = {1, 3, 8, 15, 25};  // the counts that are worth a star
    int item_score = 0;                                 // the count
    int the_level = 0;                                  // its stars
    std::string the_info;

protected:
    bool ReadCount(const std::string& name);  // false: never met, and the booth says so
    void DescribeWeapon(const std::string& name);
    void OpenWeaponWindow(const std::string& name) const;
};

class WeaponExhibition : public CountedExhibit {
public:
    Template weapon;       // none: the booth of runs won with bare hands
    bool isLarge = false;  // its picture may be wider

    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> hero) override;
};

// A foe of the aisle, or a weapon whose booth was laid out by hand.
class ObjectExhibition : public CountedExhibit {
public:
    enum class ExhibitionType { Weapon, Enemy };
    ExhibitionType object_type{};
    std::string item_id;
    std::string item_info;  // a note for whoever lays booths out

    void SetEnemyInfo(const EnemyInfo& info, bool isLarge);
    void SetupLevel(int rank);
    void ChangeEdge();
    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> hero) override;

private:
    Sprite originalBoardSprite;
};

class SkinExhibition : public Exhibit {
public:
    static constexpr int pet = 15;  // in place of a hero; skin_index is then the pet's number
    int hero = 0, skin_index = 0;
    bool isLarge = false;
    std::string author;
    bool unlock = false;
    int passTime = 0;  // runs won with it

    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> visitor) override;
};

// A seed, shown by what grows from it.
class PlantExhibition : public RGItem {
public:
    Ref<ItemPlant> plant;  // of its template

    void SetSeedInfo(const ItemInfoRow& row, bool isLarge);
    void ChangeIcon(bool isLarge);
    void WhenStarted() override;
    std::string GetItemName() override;
    int GetItemLevel() override;

protected:
    void OnItemTriggerSuccess(Ref<RGController> controller) override;

private:
    bool Found() const;
};
