// What the museum's booths show: dark until it has been met, and edged once it has been part of a won run.
#pragma once

#include "game/lobby/lobby_object.h"

struct EnemyInfo;
struct ItemInfoRow;

// The booths' boards, and for each its two edged looks.
class MuseumRes : public Behaviour {
public:
    std::vector<Sprite> boards, edges_normal, edges_badass;

    Sprite GetEdge(Sprite board, int level) const;  // 0 plain, 1 won, 2 won in the hard mode; none for anything else
};

// A board with the child "icon".
class Exhibit : public LobbyObject {
public:
    std::string the_name = "?";
    int item_level = 0;  // the label's colour

    Exhibit() : LobbyObject({}, 3) {}

protected:
    std::string LabelText() override { return the_name; }
    int LabelLevel() override { return item_level; }

    Ref<SpriteRenderer> Icon() const { return Find("icon")->Get<SpriteRenderer>(); }
    void ShowIcon(Sprite picture, float scale) const;  // its middle where the icon stood
    void FitIcon(Sprite picture, bool isLarge) const;  // as large as the board allows
    void Darken() const;
    void ChangeEdge(int level) const;
};

class WeaponExhibition : public Exhibit {
public:
    Template weapon;  // none: the booth of runs won with bare hands
    std::string the_info;
    int item_score = 0, the_level = 0;

    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> hero) override;
};

// A foe, with a star for each mark that the kills have reached.
class ObjectExhibition : public Exhibit {
public:
    std::string item_id, the_info;
    std::vector<int> level_clause;
    int item_score = 0, the_level = 0;

    void SetEnemyInfo(const EnemyInfo& info, bool isLarge);
    void SetupLevel(int rank);
    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> hero) override;
};

class SkinExhibition : public Exhibit {
public:
    static constexpr int pet = 15;  // in place of a hero; skin_index is then the pet's number
    int hero = 0, skin_index = 0;
    bool isLarge = false, unlock = false;
    int passTime = 0;

    void WhenStarted() override;
    void ItemTrigger(Ref<RGController> visitor) override;
};

class PlantExhibition : public Exhibit {
public:
    void SetSeedInfo(const ItemInfoRow& row, bool isLarge);
    void ItemTrigger(Ref<RGController> hero) override;

private:
    Template plant;
};
