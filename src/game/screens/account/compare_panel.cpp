/*
 * Draws one save, the device's or the server's, as rows of icons. CloudComparePanel::Refresh
 * destroys the icons it made last time, clones new ones from hidden prototypes and hands the
 * record to the icons that stand in the panel for good, which draw themselves. A record may be
 * null or lack any of its parts, so each part is tested before it is read. The record is used only
 * during the call; the routine that widens the sheet runs on over later frames and never touches
 * it. CloudSaveDescPanel is a separate, shorter summary of heroes and gems.
 */
#include "game/screens/account/compare_panel.h"

#include "game/cloud/save_counts.h"
#include "game/cloud/save_record.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/silhouette.h"
#include "game/foundation/util/sprite_map.h"

CLASS(CloudComparePanel, Behaviour) {
    PATHS("played", "viewport/content/game_data_panel/gem/text", "viewport/content/game_data_panel/fish/text",
          "viewport/content/game_data_panel/role_proto/stars", "viewport/content/game_data_panel/pet_proto/img",
          "viewport/content/material_panel/material_proto/text", "viewport/content/material_panel/seed_proto/img/flag",
          "viewport/content/material_panel/blueprint_proto/img/flag", "viewport/content/material_panel/plantpot_proto/plant",
          "viewport/content/material_panel/forge");
}
CLASS(CloudSaveFurnitureIcon, Behaviour) {
    FIELDS(furnitureType);
    PATHS("img", "stars");
}
CLASS(CloudSaveStatisticIcon, Behaviour) {
    FIELDS(eventKey, customKey);
    PATHS("text");
}
CLASS(CloudSaveRoleIcon, Behaviour) {
    FIELDS(hero);
    PATHS("img", "stars");
}
CLASS(CloudSaveDescPanel, Behaviour) { PATHS("text", "title", "picPanel/money/text"); }

namespace {

// A key the save doesn't hold counts as false for an unlock and as 0 for a level, so saves without
// an entry need no special case.
template <class K, class V> V ValueOr0(const OrderedMap<K, V>& map, K key) { return map.contains(key) ? map.at(key) : V(); }

void ShowNumber(const Ref<Object>& icon, std::int64_t number) { icon->Find("text")->Get<Text>()->SetText(std::to_string(number)); }
void ShowOwned(const Ref<Object>& icon, bool owned) { ShowAsSilhouette(*icon->Find("img")->Get<Image>(), !owned); }
void ShowStars(const Ref<Object>& icon, int level) {
    const Ref<Object> starsGroup = icon->Find("stars");
    // Level 3 of 5 stars lights children 0, 1 and 2. A level above the number of stars lights them
    // all, and 0 lights none.
    for (int i = 0; i < starsGroup->ChildCount(); ++i) starsGroup->Child(i)->SetActive(i < level);
}

// Those that stand in the panel from the start follow the ones that were just made.
template <class Icon> void RefreshFixed(const Ref<Object>& content, const CloudSaveGameData* record) {
    for (const Ref<Icon>& icon : content->Find("game_data_panel")->GetAllInChildren<Icon>(true)) {
        icon->Refresh(record);
        // Each goes to the end in turn, so they keep their own order: A and B, standing before the
        // new X and Y, end up as X, Y, A, B.
        icon->object()->SetAsLastSibling();
    }
}

}  // namespace

void CloudComparePanel::WhenCreated() {
    dataPanel = Find("viewport");
    undetectText = Find("text");
    content = Find("viewport/content");
    // The prototypes stay inactive for good, since AddIcon switches on the clone and not the
    // model. The forge is hidden along with them but is shown itself, not cloned.
    const auto hidden = [&](const char* path) {
        const Ref<Object> part = content->Find(path);
        part->SetActive(false);
        return part;
    };
    roleProto = hidden("game_data_panel/role_proto");
    petProto = hidden("game_data_panel/pet_proto");
    materialProto = hidden("material_panel/material_proto");
    seedProto = hidden("material_panel/seed_proto");
    blueprintProto = hidden("material_panel/blueprint_proto");
    plantPotProto = hidden("material_panel/plantpot_proto");
    forge = hidden("material_panel/forge");
}

void CloudComparePanel::Refresh(const CloudSaveGameData* record) {
    dataPanel->SetActive(record);
    // This text is optional: a panel without it just shows no data for a null record.
    if (undetectText) undetectText->SetActive(!record);
    // Begun before the new icons exist, but its passes over the following frames measure them. An
    // inactive panel goes without.
    if (object()->Active()) StartRoutine(AdjustingContentSize());
    // The old icons have to be gone before new ones join the same rows, or both saves would stand
    // there together.
    for (; !dynamicIcons.empty(); dynamicIcons.pop_back()) DestroyNow(dynamicIcons.back());

    const UlvoGameData* game = record ? record->gameData.get() : nullptr;
    const std::string played = game ? game->lastPlayed : "";
    Find("played")->Get<Text>()->SetText(played.empty() ? "" : Format(ScriptLocalization::Get("cloudsave/last_played"), {played}));
    const ItemData* items = record ? record->itemData.get() : nullptr;
    // The order of the calls is the order in the row: new hero cards, then furniture, figures, and
    // last the pets. These first three run even without a game, because their icons or counters
    // outlive a Refresh and must be set back; pets, items and plants are simply gone with the old
    // clones.
    Guarded(this, "showing a save's heroes", [&] { RefreshHeroes(game); });
    Guarded(this, "showing a save's furniture", [&] { RefreshFixed<CloudSaveFurnitureIcon>(content, record); });
    Guarded(this, "showing a save's figures", [&] { RefreshFixed<CloudSaveStatisticIcon>(content, record); });
    if (game) Guarded(this, "showing a save's pets", [&] { RefreshPets(*game); });
    if (items) Guarded(this, "showing a save's items", [&] { RefreshPickables(*items); });
    if (items) Guarded(this, "showing a save's plants", [&] { RefreshPlantPots(*items); });
}

Ref<Object> CloudComparePanel::AddIcon(const Ref<Object>& proto, const char* picture, const Sprite& sprite) {
    // The clone is entered in dynamicIcons as it is made, which is how the next Refresh finds it
    // to destroy. It joins the row of its prototype.
    const Ref<Object> icon = dynamicIcons.emplace_back(Clone(proto, proto->Parent()));
    icon->Find(picture)->Get<Image>()->sprite = sprite;
    icon->SetActive(true);
    return icon;
}

void CloudComparePanel::RefreshHeroes(const UlvoGameData* game) {
    ShowNumber(content->Find("game_data_panel/gem"), game ? game->gems : 0);
    ShowNumber(content->Find("game_data_panel/fish"), game ? game->fishChip : 0);
    // Without a game no cards are made, but the two counters above have already been set to 0.
    for (int hero = 0; game && hero < hero_count; ++hero) {
        const Ref<Object> card = AddIcon(roleProto, "img", RGSaveManager::Inst()->GetHeroUISprite(hero, 0));
        ShowOwned(card, ValueOr0(game->heroUnlock, emHero(hero)));
        ShowStars(card, ValueOr0(game->heroLevel, emHero(hero)));
    }
}

void CloudComparePanel::RefreshPets(const UlvoGameData& game) {
    // Pets that aren't owned are left out altogether, while heroes that aren't owned still get a
    // card as a silhouette.
    for (const auto& [pet, owned] : game.petUnlock)
        if (const Sprite picture = RGSaveManager::Inst()->GetPetUISprite(int(pet)); owned && picture) AddIcon(petProto, "img", picture);
}

void CloudComparePanel::RefreshPickables(const ItemData& items) {
    const SpriteMap &pictures = SpriteMap::pickableSprite(), &flags = SpriteMap::pickableFlagSprite();
    // A name without a picture is passed over, here and in the two loops below. A count of 0 still
    // gets its icon.
    for (const auto& [name, count] : items.materials)
        if (const Sprite picture = pictures.GetSprite(name)) ShowNumber(AddIcon(materialProto, "img", picture), count);
    for (const auto& [name, count] : items.seeds)
        if (const Sprite flag = flags.GetSprite(name)) ShowNumber(AddIcon(seedProto, "img/flag", flag), count);
    // The status is not looked at: an entry with a picture is enough for an icon.
    for (const auto& [name, status] : items.blueprints)
        if (const Sprite flag = flags.GetSprite(name)) AddIcon(blueprintProto, "img/flag", flag);
}

void CloudComparePanel::RefreshPlantPots(const ItemData& items) {
    for (const std::shared_ptr<PlantInfo>& plant : items.plants) {
        // The list can hold null entries, which get no icon.
        if (!plant) continue;
        // The picture is that of the seed, so a plant named rose is looked up as rose_seed.
        if (const Sprite picture = SpriteMap::pickableFlagSprite().GetSprite(plant->plantName + "_seed"))
            AddIcon(plantPotProto, "plant", picture);
        else
            Log("no sprite:" + plant->plantName);
    }
}

void CloudComparePanel::RefreshForge(const CloudSaveGameData* record) {
    forge->SetActive(true);
    forge->SetAsLastSibling();
    if (!record || !record->itemData) return;
    const std::vector<std::optional<std::string>>& weapons = record->itemData->forgeWeapons;
    // The panel sets the number of slots: counting stops at the first weapon_N that isn't found,
    // so the numbers must run from 0 without a gap. With 3 slots and 2 weapons the third is
    // emptied; weapons beyond the last slot aren't shown.
    for (std::size_t index = 0; const Ref<Object> slot = forge->Find("img/weapon_" + std::to_string(index)); ++index) {
        const Ref<Image> image = slot->Get<Image>();
        const std::string kept = index < weapons.size() ? weapons[index].value_or("") : "";
        // "rifle scope" is cut at the space to "rifle"; a name without a space stays whole, as
        // find then gives npos.
        image->sprite = SpriteMap::weaponSprite().GetSprite(kept.substr(0, kept.find(' ')));  // without its attachment
        image->SetEnabled(bool(image->sprite));
    }
}

// The sheet becomes as wide as its widest part, which is known only when the icons have found their places.
Routine CloudComparePanel::AdjustingContentSize() {
    const Ref<Place> sheet = content->Get<Place>();
    // One pass a frame, as the icons may still be moving. The sheet only grows: at a width of 400,
    // a part of 460 widens it by 60, and a part of 450 after that changes nothing. A narrower save
    // shown later keeps the width.
    for (int pass = 0; pass < 5; ++pass) {
        for (int i = 0; i < content->ChildCount(); ++i)
            if (const float more = content->Child(i)->Get<Place>()->size.x - sheet->size.x; more > 0)
                sheet->SetSize(sheet->size + Vec2{more, 0});
        co_await NextFrame{};
    }
}

void CloudSaveFurnitureIcon::Refresh(const CloudSaveGameData* record) {
    static const OrderedMap<emRoomObject, int> furniture2RoomLevel = {
        {emRoomObject::Safe, 4}, {emRoomObject::Book, 5}, {emRoomObject::CatFood, 7}, {emRoomObject::Planet, 8}};
    const UlvoGameData* game = record ? record->gameData.get() : nullptr;
    // Only the types in the table depend on the room's level: at level 5 Safe and Book are shown
    // as owned, CatFood and Planet as silhouettes. Other types keep their look and change only
    // their stars.
    if (game && furniture2RoomLevel.contains(furnitureType)) ShowOwned(object(), game->roomLevel >= furniture2RoomLevel.at(furnitureType));
    ShowStars(object(), game ? ValueOr0(game->roomObjectLevel, furnitureType) : 0);
}

void CloudSaveStatisticIcon::Refresh(const CloudSaveGameData* record) {
    const StatisticData* statistics = record ? record->statisticData.get() : nullptr;
    if (!statistics || (eventKey.empty() && customKey.empty())) return ShowNumber(object(), 0);
    // eventKey goes first; customKey counts only when eventKey is empty.
    if (!eventKey.empty()) return ShowNumber(object(), statistics->GetEventCount(eventKey));
    // A new customKey needs a line of its own here, since a key that matches none leaves the
    // number as it was.
    if (customKey == "weapon_total") ShowNumber(object(), WeaponsFound(*statistics));
    if (customKey == "enemy_total") ShowNumber(object(), EnemiesKilled(*statistics));
    if (customKey == "boss_total") ShowNumber(object(), BossesKilled(*statistics));
    if (customKey == "pass_total") ShowNumber(object(), RunsWon(*statistics));
}

void CloudSaveRoleIcon::SetInfo(const UlvoGameData* game) {
    // Leaving the old picture is enough, because CloudSaveDescPanel hides the whole group when
    // there is no game.
    if (!game) return;
    const bool owned = ValueOr0(game->heroUnlock, hero);
    Find("img")->Get<Image>()->sprite = RGSaveManager::Inst()->GetHeroUISprite(int(hero), 0);
    ShowOwned(object(), owned);
    // A hero who isn't owned shows no stars, even if the save holds level 3 for him; the cards in
    // CloudComparePanel show the level either way.
    ShowStars(object(), owned ? ValueOr0(game->heroLevel, hero) : 0);
}

void CloudSaveDescPanel::WhenCreated() {
    noSaveText = Find("text");
    titleText = Find("title");
    picPanel = Find("picPanel");
    moneyText = picPanel->Find("money/text")->Get<Text>();
    roles = picPanel->GetAllInChildren<CloudSaveRoleIcon>(true);
    // Starts in the state without a save. It has to come last, as SetInfo uses the fields filled
    // above.
    SetInfo(nullptr);
}

void CloudSaveDescPanel::SetInfo(const UlvoGameData* game) {
    for (const Ref<CloudSaveRoleIcon>& role : roles) role->SetInfo(game);
    if (game) moneyText->SetText(std::to_string(game->gems));
    picPanel->SetActive(game);
    titleText->SetActive(game);
    noSaveText->SetActive(!game);
}
