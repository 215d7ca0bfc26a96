// For aisles that are laid out by hand: the settings of one more booth, and how they dress it. The game calls none of them.
#pragma once

#include "game/game.h"

// Lies on the aisle. A booth's first child is its background, its second the icon.
class MuseumInsert : public Behaviour {
public:
    Sprite largeFrame, largeBackground, smallFrame, smallBackground;
    float largeOffset = 3.5f, smallOffset = 3;  // units to its neighbour
    Ref<Object> barricade;
    int insertIndex = 0;  // among the aisle's children
    bool useLargeFrame = false, fromLeftToRight = false;
    float large_sp_scale = .75f, small_sp_scale = .5f;  // of the icon

    Vec2 direction() const { return {fromLeftToRight ? 1.f : -1.f, 0}; }
    virtual void CheckSettings();  // after they were edited
    virtual void InsertItemInfo(const Ref<Object>& addedItem);
};

class MuseumEnemyInsert : public MuseumInsert {
public:
    std::string enemyId, enemyInfo;
    int enemyLevel = 0;
    Sprite enemyIcon;

    void CheckSettings() override;
    void InsertItemInfo(const Ref<Object>& addedItem) override;
};

class MuseumPlantInsert : public MuseumInsert {
public:
    Template plant;

    void InsertItemInfo(const Ref<Object>& addedItem) override;
};

class MuseumSkinInsert : public MuseumInsert {
public:
    Sprite skinSprite;
    int hero = 0, skinIndex = 0;
    std::string author;

    void InsertItemInfo(const Ref<Object>& addedItem) override;
};

class MuseumWeaponInsert : public MuseumInsert {
public:
    Template insertWeapon;
    Sprite insertIcon;

    void InsertItemInfo(const Ref<Object>& addedItem) override;
};

// The settings for a whole run of weapon booths.
class MuseumWeaponAdding : public Behaviour {
public:
    enum class FrameType { Large, Small };
    struct FrameConfig {
        Sprite frameSprite, backgroundSprite;
        float positionOffset = 0;
    };
    struct WeaponConfig {
        Template weaponObject;
        FrameType frameType{};
    };

    FrameConfig largeFrame, smallFrame;
    float continiousLargePadding = 4.5f;  // units between two large booths
    std::vector<WeaponConfig> weapons;
};

// Paints a row of achievement booths, which are the children of its first child.
class MuseumAchievementShow : public Behaviour {
public:
    std::vector<int> exclusiveIndex;  // these stay dark

    void ShowAchievement();
};
