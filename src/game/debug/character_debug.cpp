/*
 * Changes saved progress, the hero and the current run directly, one operation per method.
 * Operations on the player save set keys or fields and then, for the most part, call Flush; those
 * on items and statistics go through the singletons that hold them. The wiping ones build on each
 * other: UnlockAllHeroPet starts with UnlockRoom, that starts with InitData, and that calls
 * ClearData. Operations on the hero use Hero() without asking whether there is one, so the caller
 * has to ask first.
 */
#include "game/debug/character_debug.h"

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/data/tables/item_info.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/game_modes.h"
#include "game/hud/hud_canvas.h"
#include "game/modes/defence_mode_data.h"
#include "game/objects/focus.h"
#include "game/objects/item_pickable.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/sdk/purchases/purchase_recorder.h"
#include "game/weapons/weapon_items.h"

namespace {

// The save manager would write its own tables over what was changed behind its back.
void Flush() {
    // The save comes first, so that the manager reloads what has just been changed. Without a
    // manager there are no tables to refresh, and the save alone is enough.
    PlayerSaveData::Save();
    if (RGSaveManager::Exists()) RGSaveManager::Inst()->Reload();
}

// Takes the canvas method as a pointer, so that one check for a missing canvas serves all callers.
// Without a canvas the value is still changed, only nothing is drawn.
void Redraw(void (UICanvas::*part)()) {
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) ((*canvas).*part)();
}

// The copy gets the prefab's own name, whatever Clone called it. The prefab must not be empty,
// because its name is read here.
Ref<Object> CloneNamed(const Template& prefab, Vec2 position) {
    const Ref<Object> made = Clone(prefab, position);
    made->name = prefab->name;
    return made;
}

std::string PathOf(const std::string& name) { return FileUtil::InternalPersistentPath() + "/" + name; }

}  // namespace

Ref<RGController> CharacterDebug::Hero() { return Focus::OwnHero(); }

void CharacterDebug::ClearData() {
    // The files of the battle and of the purchases are not in this list and survive the wipe. The
    // player save is not reset here either: InitData does that just before.
    for (const std::string& path : {TestPathConf::backup_path(), TestPathConf::data_path(), TestPathConf::item_data_path(),
                                    TestPathConf::statistic_path(), TestPathConf::item_data_backup_path()})
        Files::Remove(path);
    // What is in memory would be written back by the next save.
    ItemData::ResetData();
    StatisticData::ResetData();
    if (RGSaveManager::Exists()) RGSaveManager::Inst()->game_data = std::make_shared<UlvoGameData>();
}

void CharacterDebug::InitData() {
    PlayerSaveData::ResetSaveData();
    ClearData();
    // The wipe takes the unlocks with it, so the first hero and the first pet are given back.
    // Heroes and pets are marked with the string "true", skins and levels with whole numbers.
    PlayerSaveData::SetString(HeroKey(0, "unlock"), "true");
    PlayerSaveData::SetString(PetKey(0), "true");
    Flush();
}

void CharacterDebug::UnlockRoom() {
    // Has to come first, since it would wipe whatever is set before it.
    InitData();
    PlayerSaveData::room_level = 8;
    PlayerSaveData::has_tutorial = PlayerSaveData::first_in_room = PlayerSaveData::first_play = PlayerSaveData::furniture_chest = 1;
    PlayerSaveData::furniture_book_level = PlayerSaveData::furniture_plant_level = 5;
    PlayerSaveData::furniture_pet_food_level = PlayerSaveData::furniture_safe_level = 5;
    Flush();
    StatisticData::data().AddEventCount(RGGameConst::STATIC_DATA_BOSSRUSH, 3, true);
    // Looks are numbered from 0 within their kind, so a kind with three looks gets 0, 1 and 2. One
    // save after the loops covers them all.
    for (const auto& [kind, looks] : RGGameConst::ROOM_DECORATE_ITEM_DIC)
        for (int look = 0; look < int(looks.size()); ++look) ItemData::data().UnlockRoomDecorateItem(kind, look, false);
    ItemData::Save();
}

void CharacterDebug::UnlockAllHeroPet() {
    UnlockRoom();
    for (int hero = 0; hero < HeroCount(); ++hero) PlayerSaveData::SetString(HeroKey(hero, "unlock"), "true");
    for (int pet = 0; pet < unlockPetCount; ++pet) PlayerSaveData::SetString(PetKey(pet), "true");
    // UnlockRoom has flushed already, but before these keys were set, so they need a flush of
    // their own.
    Flush();
}

void CharacterDebug::UnlockAllSkin() {
    // Nothing is wiped here. The counts given to the constructor bound the loop, and a number for
    // which the manager has no sprite is passed over, so no key is written for a skin that cannot
    // be shown.
    for (int hero = 0; hero < HeroCount(); ++hero)
        for (int skin = 0; skin < unlockSkinCount[hero]; ++skin)
            if (RGSaveManager::Inst()->GetHeroUISprite(hero, skin)) PlayerSaveData::SetInt(SkinKey(hero, skin), 1);
    Flush();
}

void CharacterDebug::HeroMaxLevel() {
    for (int hero = 0; hero < HeroCount(); ++hero) PlayerSaveData::SetInt(HeroKey(hero, "level"), 7);
    Flush();
}

void CharacterDebug::GetAllWeapon() {
    // The weapons are entered in the statistics only; none is put into the hero's hands.
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons) StatisticData::data().AddObtainTimes(row.name, 1, false);
    StatisticData::Save();
}

void CharacterDebug::ResetTutorial() { PlayerSaveData::has_tutorial = 0; }

void CharacterDebug::ResetBossRushTimes() {
    ItemData::data().bossrush_time = 0;
    ItemData::Save();
}

void CharacterDebug::GetGem() {
    // The sum is made in 64 bits and then held between 0 and INT32_MAX. With 2147400000 gems and
    // 100000 more it would be 2147500000, so the result is 2147483647 and var_gems becomes 83647,
    // what was really added. A negative gemCount takes gems away, but not below 0.
    const std::int64_t before = PlayerSaveData::gems;
    PlayerSaveData::gems = int(std::clamp<std::int64_t>(before + gemCount, 0, INT32_MAX));
    PlayerSaveData::last_gems = int(before);
    PlayerSaveData::var_gems = int(PlayerSaveData::gems - before);
    Redraw(&UICanvas::UpdateGemText);
}

void CharacterDebug::GetAllMaterials(int num) {
    for (const ItemInfoRow& row : ItemInfo::info().materials) ItemData::data().AddMaterial(row.name, num);
}

void CharacterDebug::GetAllBlueprints() {
    for (const ItemInfoRow& row : ItemInfo::info().blueprints) ItemData::data().GetBlueprint(row.name);
}

void CharacterDebug::UnlockHeroSecondSkill() {
    // Skills count from 0, so 1 is the second.
    for (int hero = 0; hero < HeroCount(); ++hero) RGSaveManager::Inst()->SetSkillUnlock(hero, 1, true);
}

// The template must be set and carry a weapon. Whether there is a hero is not asked here; the
// developer window adds that question.
bool CharacterDebug::CanGetWeapon() const { return weapon && weapon->Get<RGWeapon>(); }
void CharacterDebug::GetWeapon() { Hero()->PickUpItem(CloneNamed(weapon, Hero()->Position()), false); }

bool CharacterDebug::CanGetWeaponItem() const { return weaponItem && weaponItem->Get<WeaponItemBase>(); }
// Laid down half a unit below the hero, not handed to him as a weapon is.
void CharacterDebug::GetWeaponItem() { CloneNamed(weaponItem, Hero()->Position() - Vec2{0, .5f}); }

bool CharacterDebug::CanGetWeaponSupportedItem() const { return checkWeapon && checkWeapon->Get<RGWeapon>(); }
void CharacterDebug::GetWeaponSupportedItem() {
    // Only a living weapon knows its own items.
    const Ref<Object> sample = CloneNamed(checkWeapon, {});
    Log(Format("Weapon Name: {0}", {checkWeapon->name}));
    for (const WeaponItemInfo& row : WeaponItem::info().GetSupportItem(sample->Get<RGWeapon>()))
        Log(Format("Item Name: {0} Item Level: {1}", {row.name, std::to_string(row.item_level)}));
    // The sample served only for the question and must not stay in the scene.
    DestroyNow(sample);
}

void CharacterDebug::SetHp() {
    // Value and maximum change together, so an hp of 50 gives 50 of 50.
    Hero()->role_attribute->hp = Hero()->role_attribute->max_hp = hp;
    Redraw(&UICanvas::UpdateHpBar);
}

void CharacterDebug::SetEnergy() {
    // The maximum is set first, so that SetEnergy already meets the new one.
    Hero()->role_attribute->max_energy = energy;
    Hero()->role_attribute->SetEnergy(energy);
    Redraw(&UICanvas::UpdateEnergyBar);
}

void CharacterDebug::SetArmor() {
    Hero()->role_attribute->armor = Hero()->role_attribute->max_armor = armor;
    Redraw(&UICanvas::UpdateArmorBar);
}

void CharacterDebug::SetCoin() {
    // Coins belong to the run and not to the hero, so this works without one.
    RGGameProcess::Inst()->coin_value = coin;
    Redraw(&UICanvas::UpdateCoin);
}

bool CharacterDebug::CanGetItem() const { return item && item->Get<ItemPickable>(); }
void CharacterDebug::GetItem() {
    // Each copy is triggered on the hero as soon as it is made. A count of 0 or less gives
    // nothing.
    for (int i = 0; i < itemCount; ++i) CloneNamed(item, Hero()->Position())->Get<ItemPickable>()->ItemTrigger(Hero());
}

// A saved run is enough, even with no hero; SetLevel then stops before it changes the scene.
bool CharacterDebug::CanSetLevel() const { return PlayerSaveData::has_save_date || Hero(); }
// Only branch C of the normal mode has a limit: level 10 passes, 11 does not. Other modes and
// branches take any level.
bool CharacterDebug::IsBranchSuitable() const { return gameMode != emGameMode::Normal || branch != emlevelBranch::C || levelIndex < 11; }

void CharacterDebug::SetLevel() {
    const Ref<RGGameProcess> process = RGGameProcess::Inst();
    BattleData& run = BattleData::data();
    // The form counts levels from 1 and the run from 0, so level 3 is stored as 2.
    run.levelIndex = levelIndex - 1;
    run.gameMode = gameMode;
    if (run.IsDefenceMode()) {
        // Noted before the data is made, because afterwards the pointer is set in either case. A
        // defence under way only gets another wave number and keeps its scene; a new one gets its
        // data and moves to the next scene.
        const bool under_way = run.defenceMode != nullptr;
        if (!under_way) run.defenceMode = std::make_shared<DefenceModeData>();
        run.defenceMode->waveIndex = levelIndex;
        if (!under_way) process->NextScene();
        return;
    }
    FileUtil::WriteObject(run, TestPathConf::battle_path());
    // The letter comes from the enum's number: C is 3, and 64 + 3 is the character 'C'.
    run.branchIndex = branch_char();
    run.patternMap = gameMode == emGameMode::RacingCar ? "map_race" : "";  // as its gate does: the mode alone has no map
    run.SetSandboxEditing(true);                                           // from a map's try the way would lead to the statement
    process->this_index = levelIndex - 1;
    // With no hero the run stays prepared, but there is no player to set up and no scene is
    // entered.
    if (!Hero()) return;
    process->SetUpPlayerInfo();
    process->NextScene();
    RGMusicManager::Inst()->StopBgm();
}

void CharacterDebug::BackHeroRoom() {
    RGGameProcess::Inst()->ReSetInfo(true);
    AssetBundleLoader::Inst()->ExitBattle();
    AssetBundleLoader::Inst()->LoadScene(RGGameConst::SCENE_HERO_ROOM);
}

Ref<Object> InstantiatorDebug::NpcSummonProcess(const NpcSummon& npc) {
    // Each failure is logged, and the comma operator then makes the result null. The path is
    // checked before the hero, so a wrong path is reported even when both are missing.
    if (!Content::HasTemplate(npc.npcPath)) return Log(Format("Reference NPC null Path:{0}", {npc.npcPath})), nullptr;
    if (!CharacterDebug::Hero()) return Log("Cannot find player"), nullptr;
    return CloneNamed(ResourcesUtil::Load(npc.npcPath), CharacterDebug::Hero()->Position());
}

std::string TestConf::data_store_key() { return BuildSettings::Text("game_data_key"); }

// This path and that of the purchases are asked of the classes that own the files, so they follow
// any change there. The others are fixed names in the persistent folder.
std::string TestPathConf::data_path() { return RGSaveManager::Path(); }
std::string TestPathConf::backup_path() { return PathOf("backup.data"); }
std::string TestPathConf::item_data_path() { return PathOf("item_data.data"); }
std::string TestPathConf::item_data_backup_path() { return PathOf("item_data_backups.bytes"); }
std::string TestPathConf::statistic_path() { return PathOf("statistic.data"); }
std::string TestPathConf::battle_path() { return PathOf("battle.data"); }
std::string TestPathConf::purchase_path() { return PurchaseRecorder::FilePath(); }
std::shared_ptr<ItemData> TestPathConf::local_item_data() {
    // Read from the disk on each call, so it can differ from ItemData::data() while changes in
    // memory are unsaved.
    return JsonUtil::LoadJsonWithCrypt<ItemData>(item_data_path(), BuildSettings::Text("save_item_password"));
}
