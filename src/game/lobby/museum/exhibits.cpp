#include "game/lobby/museum/exhibits.h"

#include "game/characters/controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/item_info.h"
#include "game/enemies/enemy_infos.h"
#include "game/foundation/language/script_localization.h"
#include "game/lobby/garden/plant.h"
#include "game/lobby/museum/exhibition_windows.h"
#include "game/weapons/weapon.h"
#include "game/workshop/open_window.h"

static constexpr int highest_score = 9999;

static int MarksReached(const std::vector<int>& marks, int score) {
    return int(std::upper_bound(marks.begin(), marks.end(), score) - marks.begin());
}
static int PassLevel(const std::string& name) { return int(StatisticData::data().GetPassLevel(name)); }
static float LongerSide(Sprite picture) { return std::max(picture.Size().x, picture.Size().y); }

Sprite MuseumRes::GetEdge(Sprite board, int level) const {
    if (level == 0) return board;
    const auto i = std::size_t(std::find(boards.begin(), boards.end(), board) - boards.begin());
    if (i == boards.size()) return {};
    return level == 1 ? edges_normal[i] : level == 2 ? edges_badass[i] : Sprite();
}

void Exhibit::ShowIcon(Sprite picture, float scale) const {
    const Ref<SpriteRenderer> icon = Icon();
    icon->sprite = picture;
    icon->object()->SetLocalScale(scale);
    if (picture) icon->object()->Translate((picture->pivot / 16 - picture.Size() / 2) * scale);
}
void Exhibit::FitIcon(Sprite picture, bool isLarge) const {
    if (picture) ShowIcon(picture, (isLarge ? 2.f : 1.5f) / LongerSide(picture));
}
void Exhibit::Darken() const { Icon()->colour = silhouette; }
void Exhibit::ChangeEdge(int level) const {
    const Ref<SpriteRenderer> board = Get<SpriteRenderer>();
    board->sprite = GetInParents<MuseumRes>()->GetEdge(board->sprite, level);
}

void WeaponExhibition::WhenStarted() {
    if (!weapon) {
        Get<BoxCollider>()->SetEnabled(false);
        return ChangeEdge(PassLevel("weapon_null"));
    }
    constexpr float widest = 1.5f;
    const Ref<Object> body = weapon->Find("w");
    if (const Ref<SpriteRenderer> look = (body ? body : weapon)->GetInChildren<SpriteRenderer>(true); look && look->sprite)
        ShowIcon(look->sprite, std::min(1.f, widest / look->sprite.Size().x));

    const std::string counted_as = RGWeapon::WeaponNameNormalized(weapon->name);
    item_score = std::min(StatisticData::data().GetObtainTime(counted_as), highest_score);
    the_level = MarksReached({1, 3, 8, 15, 25}, item_score);
    if (the_level == 0) {
        the_info = ScriptLocalization::Get("I_did_not_found");
        return Darken();
    }
    item_level = weapon->Get<RGWeapon>()->item_level;
    the_name = ScriptLocalization::Get("weapon/" + weapon->name);
    the_info = ScriptLocalization::Get("I_get") + " " + std::to_string(item_score);
    ChangeEdge(PassLevel(counted_as));
}

void WeaponExhibition::ItemTrigger(Ref<RGController> hero) {
    if (!weapon) return;
    OpenWindow<UIWinodwExhibitionWeapon>("window_exhibition_weapon")->ShowWindow(Icon()->sprite, weapon->name, the_info, the_level > 0);
    CloseFocus(hero);
}

void ObjectExhibition::SetEnemyInfo(const EnemyInfo& info, bool isLarge) {
    item_id = info.enemyId;
    SetupLevel(info.rank);
    const float size = LongerSide(info.sprite);
    ShowIcon(info.sprite, isLarge ? 1.8f / size : std::min(1.5f / size, .75f));
}

void ObjectExhibition::SetupLevel(int rank) {
    level_clause = rank == 3   ? std::vector{1, 3, 8, 15, 25}
                   : rank == 2 ? std::vector{5, 20, 50, 100, 200}
                               : std::vector{5, 50, 200, 500, 1000};
}

void ObjectExhibition::WhenStarted() {
    item_score = std::min(StatisticData::data().GetObtainTime(item_id), highest_score);
    the_level = MarksReached(level_clause, item_score);
    if (the_level == 0) {
        the_info = ScriptLocalization::Get("I_did_not_found");
        return Darken();
    }
    const bool all_stars = the_level == int(level_clause.size());
    the_name = ScriptLocalization::Get(item_id);
    the_info = ScriptLocalization::Get(all_stars ? "I_kill" : "I_next_level") + std::to_string(item_score);
    if (!all_stars) the_info += "/" + std::to_string(level_clause[std::size_t(the_level)]);
    ChangeEdge(item_score >= std::min(10 * level_clause.back(), highest_score) ? 2 : int(all_stars));
}

void ObjectExhibition::ItemTrigger(Ref<RGController> hero) {
    OpenWindow<UIWinodwExhibition>("window_exhibition")->ShowWindow(Icon()->sprite, the_name, the_info, the_level);
    CloseFocus(hero);
}

void SkinExhibition::WhenStarted() {
    const auto saves = RGSaveManager::Inst();
    const std::string number = std::to_string(skin_index);
    const bool is_pet = hero == pet;
    if (is_pet)
        unlock = saves->pet_list[std::size_t(skin_index)].unlock;
    else
        unlock = DataUtil::GetHeroUnlock(hero) &&
                 (skin_index == 0 || saves->char_list[std::size_t(hero)].skin_list[std::size_t(skin_index)] == 1);
    if (unlock)
        the_name = is_pet ? ScriptLocalization::Get("Pet_name_" + number) : DataUtil::GetSkinName(hero, skin_index);
    else
        Darken();

    const std::string item_id = (is_pet ? "pet" : std::string(NameOf(emHero(hero)))) + number;
    passTime = StatisticData::data().GetPassTime(item_id);
    ChangeEdge(PassLevel(item_id));
    FitIcon(is_pet ? saves->GetPetUISprite(skin_index) : saves->GetHeroUISprite(hero, skin_index), isLarge);
}

void SkinExhibition::ItemTrigger(Ref<RGController> visitor) {
    UIWindowExhibitionSkin::ShowWindow(Icon()->sprite, the_name, passTime, unlock);
    CloseFocus(visitor);
}

void PlantExhibition::SetSeedInfo(const ItemInfoRow& row, bool isLarge) {
    plant = ResourcesUtil::Load(row.targetObject);
    const Ref<ItemPlant> kind = plant->Get<ItemPlant>();
    FitIcon(kind->icon, isLarge);
    if (StatisticData::data().GetObtainTime(plant->name) == 0) return Darken();
    the_name = kind->GetItemName();
    item_level = kind->GetItemLevel();
}

void PlantExhibition::ItemTrigger(Ref<RGController> hero) {
    OpenWindow<UIWinodwExhibitionPlant>("window_exhibition_plant")->ShowWindow(plant->Get<ItemPlant>());
    CloseFocus(hero);
}

CLASS(MuseumRes, Behaviour) { FIELDS(boards, edges_normal, edges_badass); }
CLASS(Exhibit, LobbyObject) { PATHS("icon"); }
CLASS(WeaponExhibition, Exhibit) { FIELDS(weapon); }
CLASS(ObjectExhibition, Exhibit) {}
CLASS(SkinExhibition, Exhibit) { FIELDS(hero, skin_index, isLarge); }
CLASS(PlantExhibition, Exhibit) {}
