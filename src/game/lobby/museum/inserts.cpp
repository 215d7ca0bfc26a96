/*
 * Dresses a booth that already exists with the settings of an insert. Each kind first lets the
 * base class set background and frame, then fills the fields of the exhibit on the booth and
 * mostly its icon. The exhibits read these fields in WhenStarted, so the dressing has to come
 * before that. Apart from this, a row of achievement booths is painted here.
 */
#include "game/lobby/museum/inserts.h"

#include <algorithm>

#include "game/foundation/util/silhouette.h"
#include "game/lobby/garden/plant.h"
#include "game/lobby/museum/exhibits.h"
#include "game/weapons/weapon.h"

static Ref<SpriteRenderer> IconOf(const Ref<Object>& booth) { return booth->Child(1)->Get<SpriteRenderer>(); }

// An index equal to the number of children is allowed and stands for the place after the last:
// with 10 children, 12 becomes 10.
void MuseumInsert::CheckSettings() { insertIndex = std::clamp(insertIndex, 0, object()->ChildCount()); }
// Here the last child's own index is the highest: with 10 children, 12 becomes 9 and 1 becomes 4.
// The lower bound is applied last and wins on an aisle with fewer than 5 children, where
// std::clamp would be undefined because its bounds had crossed.
void MuseumEnemyInsert::CheckSettings() { insertIndex = std::max(std::min(insertIndex, object()->ChildCount() - 1), 4); }

void MuseumInsert::InsertItemInfo(const Ref<Object>& addedItem) {
    addedItem->Child(0)->Get<SpriteRenderer>()->sprite = useLargeFrame ? largeBackground : smallBackground;
    // ObjectExhibition remembers this sprite at its start as the board that it goes back to before
    // edging.
    addedItem->Get<SpriteRenderer>()->sprite = useLargeFrame ? largeFrame : smallFrame;
}

void MuseumEnemyInsert::InsertItemInfo(const Ref<Object>& addedItem) {
    MuseumInsert::InsertItemInfo(addedItem);
    // The booth must already be one for foes: its object_type and level_clause are left as they
    // are.
    const Ref<ObjectExhibition> exhibit = addedItem->Get<ObjectExhibition>();
    exhibit->item_id = enemyId;
    exhibit->item_level = enemyLevel;
    exhibit->item_info = enemyInfo;
    IconOf(addedItem)->sprite = enemyIcon;
}

void MuseumPlantInsert::InsertItemInfo(const Ref<Object>& addedItem) {
    MuseumInsert::InsertItemInfo(addedItem);
    const Ref<PlantExhibition> exhibit = addedItem->Get<PlantExhibition>();
    // The plant has to be set first, as ChangeIcon returns at once without one.
    exhibit->plant = plant->Get<ItemPlant>();
    exhibit->ChangeIcon(false);
}

void MuseumSkinInsert::InsertItemInfo(const Ref<Object>& addedItem) {
    MuseumInsert::InsertItemInfo(addedItem);
    const Ref<SkinExhibition> exhibit = addedItem->Get<SkinExhibition>();
    exhibit->hero = hero;
    exhibit->author = author;
    exhibit->skin_index = skinIndex;
    IconOf(addedItem)->sprite = skinSprite;
    addedItem->Child(1)->SetLocalScale(useLargeFrame ? large_sp_scale : small_sp_scale);
}

void MuseumWeaponInsert::InsertItemInfo(const Ref<Object>& addedItem) {
    MuseumInsert::InsertItemInfo(addedItem);
    IconOf(addedItem)->sprite = insertIcon;
    // Two kinds of booth can show a weapon. An ObjectExhibition gets its name and must be told
    // that it is a weapon; otherwise the booth must have a WeaponExhibition, which takes the
    // template itself.
    if (const Ref<ObjectExhibition> exhibit = addedItem->Get<ObjectExhibition>()) {
        exhibit->object_type = ObjectExhibition::ExhibitionType::Weapon;
        exhibit->item_id = insertWeapon->name;
        exhibit->item_level = insertWeapon->Get<RGWeapon>()->item_level;
    } else
        addedItem->Get<WeaponExhibition>()->weapon = insertWeapon;
}

void MuseumAchievementShow::ShowAchievement() {
    const Ref<Object> row = object()->Child(0);
    // Every icon is set one way or the other, by its place in the row counted from 0: with {2, 5}
    // the third and the sixth are dark. Numbers beyond the row have no effect.
    for (int i = 0; i < row->ChildCount(); ++i) ShowAsSilhouette(*IconOf(row->Child(i)), std::ranges::count(exclusiveIndex, i) > 0);
}

CLASS(MuseumInsert, Behaviour) {
    FIELDS(largeFrame, largeBackground, smallFrame, smallBackground, largeOffset, smallOffset, barricade, insertIndex);
    FIELDS(useLargeFrame, fromLeftToRight, large_sp_scale, small_sp_scale);
}
CLASS(MuseumEnemyInsert, MuseumInsert) { FIELDS(enemyId, enemyLevel, enemyInfo, enemyIcon); }
CLASS(MuseumPlantInsert, MuseumInsert) { FIELDS(plant); }
CLASS(MuseumSkinInsert, MuseumInsert) { FIELDS(skinSprite, hero, author, skinIndex); }
CLASS(MuseumWeaponInsert, MuseumInsert) { FIELDS(insertWeapon, insertIcon); }
using FrameType = MuseumWeaponAdding::FrameType;
using FrameConfig = MuseumWeaponAdding::FrameConfig;
using WeaponConfig = MuseumWeaponAdding::WeaponConfig;
ENUM(FrameType) { VALUES(Large, Small); }
RECORD(FrameConfig) { FIELDS(frameSprite, backgroundSprite, positionOffset); }
RECORD(WeaponConfig) { FIELDS(weaponObject, frameType); }
CLASS(MuseumWeaponAdding, Behaviour) { FIELDS(largeFrame, smallFrame, continiousLargePadding, weapons); }
CLASS(MuseumAchievementShow, Behaviour) {
    FIELDS(exclusiveIndex);
    METHODS(ShowAchievement);
}
