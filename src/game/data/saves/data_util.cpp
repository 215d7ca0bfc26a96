/*
 * Answers what the player owns or has done, and puts the hero room back to the choice of a hero.
 * Ownership of heroes, skins and pets lives both in the lists of RGSaveManager and in the device's
 * store: setters write both, while getters ask the store with the list's value as the fallback.
 * Skins depend on the blueprints in ItemData too, so merely asking about one can write.
 * ResetChoseHero works on the scene and on BattleData instead and leaves ownership alone.
 */
#include "game/data/saves/data_util.h"

#include "game/characters/controller.h"
#include "game/cloud/save_counts.h"
#include "game/companions/pet_controller.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/statistic_data.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/language/name_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_scene_manager.h"

// The fallback goes in as text because the value is read as text. Case is ignored, so "True" and
// "true" both count as yes, and other text counts as no.
static bool Owned(const std::string& key, bool otherwise) {
    return SameIgnoringCase(PlayerSaveData::GetString(key, BoolText(otherwise)), "true");
}
static RGCharacterInfo& Hero(int hero) { return RGSaveManager::Inst()->char_list.at(hero); }
static RGPetInfo& Pet(int pet) { return RGSaveManager::Inst()->pet_list.at(pet); }

// Hero 0 is unlocked without a look at the store or the list. For the others a stored value wins
// over the one in the list.
bool DataUtil::GetHeroUnlock(int hero) { return hero == 0 || Owned(HeroKey(hero, "unlock"), Hero(hero).unlock); }
void DataUtil::SetHeroUnlock(int hero, bool unlock) {
    Hero(hero).unlock = unlock;
    PlayerSaveData::SetBool(HeroKey(hero, "unlock"), unlock);
}
int DataUtil::GetHeroLevel(int hero) { return PlayerSaveData::GetInt(HeroKey(hero, "level"), Hero(hero).level); }
void DataUtil::SetHeroLevel(int hero, int level) {
    Hero(hero).level = level;
    PlayerSaveData::SetInt(HeroKey(hero, "level"), level);
}

bool DataUtil::GetSkinUnlock(int hero, int skin) {
    const std::vector<int>& skins = Hero(hero).skin_list;
    if (skin < 0 || skin >= int(skins.size())) return false;  // the racer asks for the look of whoever drives, who has more of them
    const int state = skins[skin];
    // Either place is enough: the list in memory or the store, where skin 2 of hero 3 lies under
    // "c3_skin2".
    const bool owned = state == owned_skin || PlayerSaveData::GetInt(SkinKey(hero, skin), state) == owned_skin;
    const std::string blueprint = LowerCase("blueprint_skin_" + NameOf(emHero(hero)) + "_" + std::to_string(skin));
    const bool researched = ItemData::data().GetBluePrintStatus(blueprint) == emBluePrintStatus::Researched;
    // Research alone makes the skin the player's. Writing it down here lets later calls find it
    // owned by its state, and the test of owned keeps the write to the first time.
    if (researched && !owned) SetSkinUnlock(hero, skin, true);
    return owned || researched;
}
void DataUtil::SetSkinUnlock(int hero, int skin, bool unlock) {
    // A skin outside the list throws here, before the store is touched, whereas GetSkinUnlock
    // answers false for it.
    int& state = Hero(hero).skin_list.at(skin);
    if (unlock) state = owned_skin;
    PlayerSaveData::SetInt(SkinKey(hero, skin), state);
}
std::string DataUtil::GetSkinName(int hero, int skin, bool forceCn) { return NameUtil::GetSkinName(emHero(hero), skin, forceCn); }

bool DataUtil::GetPetUnlock(int pet) { return Owned(PetKey(pet), Pet(pet).unlock); }
void DataUtil::SetPetUnlock(int pet, bool unlock) {
    Pet(pet).unlock = unlock;
    PlayerSaveData::SetBool(PetKey(pet), unlock);
}

bool DataUtil::IsBossRushUnlock() {
    const StatisticData& done = StatisticData::data();
    // More than 2 means that the third such event opens it, and at least one "pass" is needed
    // besides.
    return done.GetEventCount(RGGameConst::STATIC_DATA_BOSSRUSH) > 2 && done.GetEventCount("pass") > 0;
}
// Better variants of the heroes' first weapons don't count as weapons of their own.
int DataUtil::GetWeaponCount() { return std::max(int(WeaponInfo::info().weapons.size()) - 41, 0); }

std::int64_t DataUtil::GetAllKillCount() {
    const StatisticData& statistics = StatisticData::data();
    return EnemiesKilled(statistics) + BossesKilled(statistics);
}
std::int64_t DataUtil::GetEnemyKillCountById(const std::string& enemyId) { return StatisticData::data().GetObtainTime(enemyId); }

void DataUtil::ResetChoseHero() {
    // The camera lets go of its targets first, since the characters are destroyed further down.
    if (const Ref<CameraFollow> camera = FindOfType<CameraFollow>()) {
        camera->smooth = 0;
        camera->targets.clear();
        camera->object()->SetPosition({});
    }
    BattleData& run = BattleData::data();
    // -1 stands for no hero, because 0 is already a hero. Skin and skill go back to their first
    // entries.
    run.playerIndex = -1;
    run.skinIndex = run.skillIndex = 0;

    const Ref<RGGameSceneManager> scene = RGGameSceneManager::GetInstance();
    if (scene && scene->controller) {
        // The controller has to clear away its skill object before the scene forgets it;
        // afterwards there is no way to it from here.
        scene->controller->ForceDesotrySkillObj();
        scene->controller = nullptr;
    }
    // The old group goes at once, not at some later moment, so that the new one is the only
    // "characters" from this reset. The clone is given that name so that the next reset finds it
    // again.
    if (const Ref<Object> heroes = FindObject("characters")) DestroyNow(heroes);
    if (const Template heroes = ResourcesUtil::Load("characters")) Clone(heroes, Vec2())->name = "characters";
    if (const Ref<Object> pet = FindObject("/pet"))
        if (const Ref<RGPetController> companion = pet->Get<RGPetController>()) {
            // The pet is cut loose from its master and stopped before it is destroyed below.
            companion->master_tf = nullptr;
            companion->awake = false;
        }
    const Ref<UICanvas> canvas = UICanvas::GetInstance();
    if (canvas) {
        if (canvas->anim) canvas->anim->SetBool("show", false);
        canvas->UnUseJoyController();
    }
    if (const Ref<Object> pet = FindObject("pet")) DestroyNow(pet);
    if (scene && scene->pet) scene->pet->SetActive(true);
    const Ref<Object> canvas_world = FindObject("/Canvas_world");  // the buttons themselves are hidden
    if (const Ref<Object> buttons = canvas_world ? canvas_world->Find("hero_btn") : nullptr) buttons->SetActive(true);
    if (const Ref<Object> board = FindObject("room/objects/hire_board"))
        if (const Ref<Animator> animator = board->Get<Animator>()) animator->SetEnabled(false);
    if (canvas) canvas->EnlargeCamera();
}
