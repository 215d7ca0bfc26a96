/*
 * Works out what each booth knows when it starts, and opens the matching window when a hero uses
 * it. Settings such as item_id, level_clause, weapon or hero must be in place before WhenStarted,
 * which reads the statistics and the saves, lights and edges the booth, and keeps the name, line
 * and stars. Weapons and foes share ReadCount for this. Their windows and those of skins show the
 * kept values, so later changes in the statistics don't reach them, while a plant's booth asks
 * again each time.
 */
#include "game/lobby/museum/exhibits.h"

#include "game/characters/controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/item_info.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/lobby/garden/harvests.h"
#include "game/lobby/museum/exhibition_windows.h"
#include "game/objects/focus.h"
#include "game/weapons/weapon.h"
#include "game/workshop/open_window.h"

// Caps the count that is shown, and with it the highest mark that a foe's edge can ask for.
static constexpr int highest_score = 9999;

static int PassLevel(const std::string& name) { return int(StatisticData::data().GetPassLevel(name)); }

bool CountedExhibit::ReadCount(const std::string& name) {
    item_score = std::min(StatisticData::data().GetObtainTime(name), highest_score);
    // The stars are the marks that the count has reached, so level_clause must be in ascending
    // order. With {1, 3, 8, 15, 25} and a count of 8, upper_bound stops at 15, whose index 3 is
    // the number of stars. A count below the first mark gives 0 and passes for never met, even if
    // it isn't 0.
    the_level = int(std::upper_bound(level_clause.begin(), level_clause.end(), item_score) - level_clause.begin());
    booth().Light(the_level > 0);
    if (the_level > 0) return true;
    item_level = 0;
    the_info = ScriptLocalization::Get("I_did_not_found");
    return false;
}

// ReadCount must have run before, as the line quotes its item_score.
void CountedExhibit::DescribeWeapon(const std::string& name) {
    the_name = ScriptLocalization::Get("weapon/" + name);
    the_info = ScriptLocalization::Get("I_get") + " " + std::to_string(item_score);
}

void CountedExhibit::OpenWeaponWindow(const std::string& name) const {
    OpenWindow<UIWinodwExhibitionWeapon>("window_exhibition_weapon")->ShowWindow(booth().Icon()->sprite, name, the_info, the_level > 0);
}

void WeaponExhibition::WhenStarted() {
    if (!weapon) {
        // Without a weapon there is no window to open, so the booth can't be touched. It reads no
        // count and takes its edge from the runs won under WEAPON_NULL.
        Get<BoxCollider>()->SetEnabled(false);
        the_name = ScriptLocalization::Get("weapon/weapon_null");
        return booth().Edge(PassLevel(RGGameConst::WEAPON_NULL));
    }
    const float widest = isLarge ? 2.375f : 1.5f;
    const Ref<Object> body = weapon->Find("w");
    // Only the width is limited, and a picture is never enlarged: in a large booth one that is
    // 4.75 wide gets the scale .5, one that is 2 wide keeps 1. This comes before ReadCount, so
    // that a dark booth has its picture too.
    if (const Ref<SpriteRenderer> look = (body ? body : weapon)->GetInChildren<SpriteRenderer>(true); look && look->sprite)
        booth().ShowIcon(look->sprite, std::min(1.f, widest / look->sprite.Size().x));

    // Counts and won runs are kept under the normalized name, but the label and the window need
    // the template's own.
    const std::string counted_as = RGWeapon::WeaponNameNormalized(weapon->name);
    if (!ReadCount(counted_as)) return;
    item_level = weapon->Get<RGWeapon>()->item_level;
    DescribeWeapon(weapon->name);
    booth().Edge(PassLevel(counted_as));
}

void WeaponExhibition::ItemTrigger(Ref<RGController> hero) {
    if (!weapon) return;
    OpenWeaponWindow(weapon->name);
    CloseFocus(hero);
}

void ObjectExhibition::SetEnemyInfo(const EnemyInfo& info, bool isLarge) {
    object_type = ExhibitionType::Enemy;
    item_id = info.enemyId;
    SetupLevel(info.rank);
    const float size = Booth::LongerSide(info.sprite);
    // In a large booth the longer side always comes out as 1.8, even if the sprite must grow. In a
    // small one it is at most 1.5 and the scale at most .75: a side of 3 gets .5, a side of 1 gets
    // .75.
    booth().ShowIcon(info.sprite, isLarge ? 1.8f / size : std::min(1.5f / size, .75f));
}

// Rank 3 asks for the fewest kills, and any rank other than 2 and 3 for the most. The last mark
// also sets the top edge in ChangeEdge.
void ObjectExhibition::SetupLevel(int rank) {
    level_clause = rank == 3   ? std::vector{1, 3, 8, 15, 25}
                   : rank == 2 ? std::vector{5, 20, 50, 100, 200}
                               : std::vector{5, 50, 200, 500, 1000};
}

void ObjectExhibition::WhenStarted() {
    originalBoardSprite = Get<SpriteRenderer>()->sprite;
    const bool is_weapon = object_type == ExhibitionType::Weapon;
    // Bare hands have no template to load, and their edge is drawn now because ReadCount may end
    // the method below.
    if (is_weapon && item_id == RGGameConst::WEAPON_NULL)
        ChangeEdge();
    else if (is_weapon)
        item_level = ResourcesUtil::Load<RGWeapon>(item_id)->item_level;
    // Must follow the loading of item_level, which it sets back to 0 for something never met.
    if (!ReadCount(item_id)) return;

    if (is_weapon)
        DescribeWeapon(item_id);
    else {
        const bool all_stars = the_level == int(level_clause.size());
        the_name = ScriptLocalization::Get(item_id);
        the_info = ScriptLocalization::Get(all_stars ? "I_kill" : "I_next_level") + std::to_string(item_score);
        // The number of stars is also the index of the next mark. With {5, 20, 50, 100, 200} and
        // 30 kills there are 2 stars, and the line ends in "30/50". With all stars there is no
        // next mark to read.
        if (!all_stars) the_info += "/" + std::to_string(level_clause[std::size_t(the_level)]);
    }
    ChangeEdge();
}

void ObjectExhibition::ChangeEdge() {
    Get<SpriteRenderer>()->sprite = originalBoardSprite;
    if (object_type == ExhibitionType::Enemy) {
        // Ten times the last mark: 2000 when that is 200. For 1000 it would be 10000, which the
        // capped count could never reach, hence the min.
        const int hard_mark = level_clause.empty() ? 0 : std::min(10 * level_clause.back(), highest_score);
        return booth().Edge(item_score >= hard_mark ? 2 : the_level == 5 ? 1 : 0);
    }
    // The gauntlet wears out, and may have won its run under the other name.
    booth().Edge(std::max(PassLevel(item_id), item_id == "weapon_135" ? PassLevel("weapon_135x") : 0));
}

void ObjectExhibition::ItemTrigger(Ref<RGController> hero) {
    if (object_type == ExhibitionType::Weapon)
        OpenWeaponWindow(item_id);
    else
        OpenWindow<UIWinodwExhibition>("window_exhibition")->ShowWindow(booth().Icon()->sprite, the_name, the_info, the_level);
    CloseFocus(hero);
}

void SkinExhibition::WhenStarted() {
    const auto saves = RGSaveManager::Inst();
    const bool is_pet = hero == pet;
    if (is_pet)
        unlock = saves->pet_list[std::size_t(skin_index)].unlock;
    else
        unlock = DataUtil::GetHeroUnlock(hero) && (skin_index == 0 || DataUtil::GetSkinUnlock(hero, skin_index));
    if (unlock) the_name = is_pet ? NameUtil::GetPetName(emPet(skin_index)) : DataUtil::GetSkinName(hero, skin_index);

    // The key of the statistics, such as "pet3" for pet 3. Won runs and the edge are read under it
    // even while the skin is locked.
    const std::string item_id = (is_pet ? "pet" : std::string(NameOf(emHero(hero)))) + std::to_string(skin_index);
    passTime = StatisticData::data().GetPassTime(item_id);
    booth().Light(unlock);
    booth().Edge(PassLevel(item_id));
    booth().FitIcon(is_pet ? saves->GetPetUISprite(skin_index) : saves->GetHeroUISprite(hero, skin_index), isLarge);
}

void SkinExhibition::ItemTrigger(Ref<RGController> visitor) {
    UIWindowExhibitionSkin::ShowWindow(booth().Icon()->sprite, the_name, author, passTime, unlock);
    CloseFocus(visitor);
}

void PlantExhibition::SetSeedInfo(const ItemInfoRow& row, bool isLarge) {
    plant = ResourcesUtil::Load<ItemPlant>(row.targetObject);
    ChangeIcon(isLarge);
}

void PlantExhibition::ChangeIcon(bool isLarge) {
    if (!plant) return;
    const Ref<PlantWeapon> grows_weapon = plant->Get<PlantWeapon>();
    // This class descends from RGItem and not from Exhibit, so it makes its Booth on the spot. A
    // plant that grows a weapon also passes on its angle.
    Booth{object()}.FitIcon(plant->icon, isLarge, grows_weapon ? float(grows_weapon->angle) : 0);
}

// A missing plant counts as not found, which lets the name and level be asked for before one is
// set. The window below does need a plant.
bool PlantExhibition::Found() const { return plant && StatisticData::data().GetObtainTime(plant->Name()) > 0; }
std::string PlantExhibition::GetItemName() { return Found() ? plant->GetItemName() : "?"; }
int PlantExhibition::GetItemLevel() { return Found() ? plant->GetItemLevel() : 0; }

void PlantExhibition::WhenStarted() {
    RGItem::WhenStarted();
    Booth{object()}.Light(Found());
}

void PlantExhibition::OnItemTriggerSuccess(Ref<RGController> controller) {
    RGItem::OnItemTriggerSuccess(controller);
    OpenWindow<UIWinodwExhibitionPlant>("window_exhibition_plant")->ShowWindow(plant, Found());
}

using ExhibitionType = ObjectExhibition::ExhibitionType;
ENUM(ExhibitionType) { VALUES(Weapon, Enemy); }
CLASS(Exhibit, LobbyObject) {
    FIELDS(item_level);
    PATHS("icon");
}
// The count, the stars and the line aren't listed, since ReadCount and WhenStarted work them out
// anew.
CLASS(CountedExhibit, Exhibit) { FIELDS(level_clause); }
CLASS(WeaponExhibition, CountedExhibit) { FIELDS(weapon, isLarge); }
CLASS(ObjectExhibition, CountedExhibit) { FIELDS(object_type, item_id, item_info); }
CLASS(SkinExhibition, Exhibit) { FIELDS(hero, skin_index, isLarge, author); }
CLASS(PlantExhibition, RGItem) { PATHS("icon"); }
