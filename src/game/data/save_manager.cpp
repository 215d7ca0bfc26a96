/*
 * Carries progress between the lists that describe heroes and pets and the key-value store
 * PlayerSaveData, and sells heroes, skins, pets and levels for gems. Init fills in missing keys,
 * then Load copies the store into the lists; a purchase takes the gems, changes the list and calls
 * Save, which writes the lists back. Save before Load would therefore replace stored progress with
 * the lists' defaults. Gem changes go through ChangeGems, which keeps the balance as a sum of two
 * numbers.
 */
#include "game/data/save_manager.h"

#include "game/account/real_name.h"
#include "game/characters/controller.h"
#include "game/cloud/mail_box.h"
#include "game/data/player_save_data.h"
#include "game/foundation/file_util.h"
#include "game/foundation/game_process.h"
#include "game/foundation/resources_util.h"
#include "game/hud/hud_canvas.h"
#include "game/sdk/channel_manager.h"

namespace {

// Hero 3 has "c3_unlock" and "c3_skin2", pet 1 has "p1_unlock". After a change here, what is
// stored under the old keys is no longer found.
std::string HeroKey(int hero, const std::string& what) { return "c" + std::to_string(hero) + "_" + what; }
std::string SkinKey(int hero, int skin) { return HeroKey(hero, "skin" + std::to_string(skin)); }
std::string PetKey(int pet) { return "p" + std::to_string(pet) + "_unlock"; }
// Skills go by NameOf the hero and not by the number, so these keys depend on the names in emHero.
std::string SkillKey(int hero) { return "c_" + NameOf(emHero(hero)) + "_skill"; }
std::string SkillKey(int hero, int skill) { return SkillKey(hero) + "_" + std::to_string(skill) + "_unlock"; }

// The balance of a hand-edited store goes back to what the last change left.
int Balance() {
    // With last_gems 100 and var_gems 50 the balance is 150, whatever gems says.
    const int balance = PlayerSaveData::last_gems + PlayerSaveData::var_gems;
    if (PlayerSaveData::gems != balance) PlayerSaveData::gems = balance;
    return balance;
}

void ChangeGems(int by) {
    // Read before var_gems is replaced, as the sum needs the old pair: 100 and 50, changed by -30,
    // become 150 and -30, with gems at 120.
    const int before = Balance();
    PlayerSaveData::var_gems = by;
    PlayerSaveData::last_gems = before;
    PlayerSaveData::gems = before + by;
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateGemText();
}

void SeedSkins(int hero, const std::vector<int>& skins) {
    // Keys that exist keep their state, so a second run changes nothing.
    for (int skin = 0; skin < int(skins.size()); ++skin)
        if (!PlayerSaveData::HasKey(SkinKey(hero, skin))) PlayerSaveData::SetInt(SkinKey(hero, skin), skins[skin]);
}

}  // namespace

void RGSaveManager::EveryFrame() { MailBoxManager::Instance().Update(); }

void RGSaveManager::Init() {
    LoadGameData();
    if (PlayerSaveData::first_play == 0) {
        if (ChannelManager::Instance().Channel == emChannel::IQiYi) {
            // Changed before InitSave, which stores these as first values. Once the keys held
            // false, Load would lock both again.
            char_list.at(int(emHero::Alchemist)).unlock = true;
            pet_list.at(1).unlock = true;
            AddGem(2000);
        }
        InitSave();
        PlayerSaveData::first_play = 1;
    }
    // Has its own flag, since a store past its first play may still lack skin keys. Right after
    // InitSave it finds them there already.
    if (!PlayerSaveData::set_up_skin) {
        for (int hero = 0; hero < int(char_list.size()); ++hero) SeedSkins(hero, char_list[hero].skin_list);
        PlayerSaveData::set_up_skin = true;
    }
    UpdateVersion();
    Load();
    if (ChannelConfig::NeedCheckRealName() && RealNameUtil::IsRegistered()) UIWindowRealName::GiveRealNameAward();
}

void RGSaveManager::LoadGameData() { UNBUILT("the record of all progress"); }
void RGSaveManager::SaveGameData() { UNBUILT("the record of all progress"); }
void RGSaveManager::UpdateVersion() { UNBUILT("bringing older data up to date"); }

void RGSaveManager::InitSave() {
    for (int hero = 0; hero < int(char_list.size()); ++hero) {
        const RGCharacterInfo& info = char_list[hero];
        if (!PlayerSaveData::HasKey(HeroKey(hero, "unlock"))) PlayerSaveData::SetBool(HeroKey(hero, "unlock"), info.unlock);
        if (!PlayerSaveData::HasKey(HeroKey(hero, "level"))) PlayerSaveData::SetInt(HeroKey(hero, "level"), info.level);
        SeedSkins(hero, info.skin_list);
    }
    for (int pet = 0; pet < int(pet_list.size()); ++pet)
        if (!PlayerSaveData::HasKey(PetKey(pet))) PlayerSaveData::SetBool(PetKey(pet), pet_list[pet].unlock);
    PlayerSaveData::Save();
}

void RGSaveManager::Load() {
    // Older data has only the balance itself.
    if (PlayerSaveData::last_gems == 0 && PlayerSaveData::var_gems == 0) PlayerSaveData::last_gems = PlayerSaveData::gems;
    for (int hero = 0; hero < int(char_list.size()); ++hero) {
        RGCharacterInfo& info = char_list[hero];
        info.unlock = PlayerSaveData::GetBool(HeroKey(hero, "unlock"));
        info.level = PlayerSaveData::GetInt(HeroKey(hero, "level"));
        for (int skin = 0; skin < int(info.skin_list.size()); ++skin) {
            int& state = info.skin_list[skin];
            if (state == 1) continue;
            // A missing key reads as -1, which leaves a price standing: max(500, -1) is 500. Of
            // two prices the higher holds, so 500 against a stored 800 gives 800. States from -9
            // to -2 give way only to a stored 1.
            const int stored = PlayerSaveData::GetInt(SkinKey(hero, skin), -1);
            if (stored == 1)
                state = 1;
            else if (state > -2 || state < -9)  // those come by other ways than gems
                state = std::max(state, stored);
        }
    }
    for (int pet = 0; pet < int(pet_list.size()); ++pet) pet_list[pet].unlock = PlayerSaveData::GetBool(PetKey(pet));
    // Pet prices aren't in the store, so these are set after loading, over what the list says.
    // With -1, PetUnLock takes no gems.
    if (pet_list.size() > 12) pet_list[12].unlock_gem = 8888;
    if (ChannelConfig::IsTapTap() && pet_list.size() > 8) pet_list[8].unlock_gem = -1;
}

void RGSaveManager::Save() {
    for (int hero = 0; hero < int(char_list.size()); ++hero) {
        const RGCharacterInfo& info = char_list[hero];
        PlayerSaveData::SetBool(HeroKey(hero, "unlock"), info.unlock);
        PlayerSaveData::SetInt(HeroKey(hero, "level"), info.level);
        // One number holds either the price or the unlocked state, so prices are stored as well
        // and meet the list's again in Load.
        for (int skin = 0; skin < int(info.skin_list.size()); ++skin) PlayerSaveData::SetInt(SkinKey(hero, skin), info.skin_list[skin]);
    }
    for (int pet = 0; pet < int(pet_list.size()); ++pet) PlayerSaveData::SetBool(PetKey(pet), pet_list[pet].unlock);
    PlayerSaveData::Save();
}

void RGSaveManager::AddGem(int value) { ChangeGems(value); }

bool RGSaveManager::ConsumeGem(int value) {
    // A refusal takes nothing, though Balance may have corrected gems by then.
    if (Balance() < value) return false;
    ChangeGems(-value);
    return true;
}

int RGSaveManager::GetGem() { return PlayerSaveData::gems; }

bool RGSaveManager::HeroUnLock(int id) {
    // An unknown id throws here, before gems are taken. The hero should still be locked: a second
    // call charges and counts again.
    RGCharacterInfo& info = char_list.at(id);
    if (!ConsumeGem(info.unlock_gem)) return false;
    info.unlock = true;
    PlayerSaveData::achievement_character += 1;
    // Reached with the fifteenth counted unlock, and asked for again at later ones.
    if (PlayerSaveData::achievement_character > 14) RGGameProcess::Inst()->GetAchievement("every_hero");
    Save();
    return true;
}

bool RGSaveManager::HeroSkinUnlock(int hero, int skin) {
    int& state = char_list.at(hero).skin_list.at(skin);
    // From 2 on the state is the price: 500 costs 500 gems and then turns into 1. Below 2 nothing
    // is charged.
    if (!ConsumeGem(state < 2 ? 0 : state)) return false;
    state = 1;
    Save();
    return true;
}

bool RGSaveManager::IsHeroSkinUnlock(int hero, int skin) { return char_list.at(hero).skin_list.at(skin) > 0; }

bool RGSaveManager::PetUnLock(int id) {
    RGPetInfo& info = pet_list.at(id);
    if (info.unlock_gem < 0) Log("Pet " + std::to_string(id) + " has no price; it is given away");
    // ConsumeGem(-1) would add a gem, so a negative price is taken as 0.
    if (!ConsumeGem(std::max(info.unlock_gem, 0))) return false;
    info.unlock = true;
    Save();
    return true;
}

bool RGSaveManager::HeroLevelUp(int id) {
    RGCharacterInfo& info = char_list.at(id);
    // The entry at the present level is the price of the next, so three entries lead from level 0
    // up to 3. The range is tested first, which leaves the gems alone at the top.
    if (info.level < 0 || info.level >= int(c_levelup_gems.size()) || !ConsumeGem(c_levelup_gems[info.level])) return false;
    ++info.level;
    Save();
    return true;
}

void RGSaveManager::GetReBornCard() { PlayerSaveData::reborn_card = 1; }
int RGSaveManager::LoadLastPetIndex() { return PlayerSaveData::pet_index; }
void RGSaveManager::SaveLastPetIndex(int index) { PlayerSaveData::pet_index = index; }

Sprite RGSaveManager::GetHeroUISprite(int hero, int skin) {
    // Heroes have sprite lists of their own, so the skin is measured against this hero's. Out of
    // range gives an empty sprite.
    if (hero < 0 || skin < 0 || hero >= int(hero_skin_list.size()) || skin >= int(hero_skin_list[hero].sprite_list.size())) return {};
    return hero_skin_list[hero].sprite_list[skin];
}
Sprite RGSaveManager::GetPetUISprite(int pet) { return pet >= 0 && pet < int(pet_list.size()) ? pet_list[pet].icon : Sprite(); }

void RGSaveManager::SetCurrentSkin(int, int) { UNBUILT("the record of all progress"); }
int RGSaveManager::GetCurrentSkin(int) { return UNBUILT("the record of all progress"), 0; }

int RGSaveManager::GetSkillIndex(int hero) { return PlayerSaveData::GetInt(SkillKey(hero)); }
void RGSaveManager::SetSkillIndex(int hero, int skill) { PlayerSaveData::SetInt(SkillKey(hero), skill); }
bool RGSaveManager::GetSkillUnlock(int hero, int skill) {
    if (skill == 0 || PlayerSaveData::GetInt(SkillKey(hero, skill)) != 0) return true;
    return UNBUILT("researched skills"), false;
}
void RGSaveManager::SetSkillUnlock(int hero, int skill, bool unlock) {
    // Skill 0 is stored as unlocked even when asked to lock it, since GetSkillUnlock counts it as
    // open anyway.
    PlayerSaveData::SetInt(SkillKey(hero, skill), unlock || skill == 0);
}

std::shared_ptr<SkillInfo> RGSaveManager::GetSkillInfo(int hero, int skill) {
    // Pads to two digits: hero 3 is "c03", hero 12 is "c12".
    const Ref<RGController> controller = ResourcesUtil::Load<RGController>(std::string(hero < 10 ? "c0" : "c") + std::to_string(hero));
    if (!controller || skill < 0 || skill >= int(controller->skills.size())) return {};
    return std::make_shared<SkillInfo>(controller->skills[skill]);
}

bool RGSaveManager::UnlockAllHero() {
    // Only asks, and unlocks nothing. An empty list counts as complete.
    return std::all_of(char_list.begin(), char_list.end(), [](const RGCharacterInfo& info) { return info.unlock; });
}

std::string RGSaveManager::Path() { return FileUtil::InternalPersistentPath() + "/game.data"; }
std::string RGSaveManager::OldPath() { return FileUtil::InternalPersistentPath() + "/datas.json"; }

RECORD(RGCharacterInfo) { FIELDS(char_name, unlock, level, unlock_gem, skillCount, skin_list); }
RECORD(RGPetInfo) { FIELDS(unlock, unlock_gem, icon, skin_list); }
RECORD(RGSpriteList) { FIELDS(sprite_list); }
CLASS(RGSaveManager, Behaviour) { FIELDS(char_list, pet_list, hero_skin_list, gems_icon, c_levelup_gems, store_key); }
