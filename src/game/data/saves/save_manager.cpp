/*
 * Keeps what the player owns: heroes, skins, pets, levels and gems. WhenCreated fills the lists
 * from the template or the tables, then Init reads game.data, seeds the preferences of a new
 * player, brings older data up to date and lets Load lay the stored state over the lists.
 * Unlocking and levelling pay through ConsumeGem, change the list and write it back with Save.
 * Gems go straight to the preferences, while the chosen skins are kept in game_data.
 */
#include "game/data/saves/save_manager.h"

#include "engine/content/checks.h"
#include "engine/storage/frame_journal.h"
#include "engine/storage/keeping.h"
#include "game/account/limits/real_name_windows.h"
#include "game/characters/controller.h"
#include "game/characters/hero_template.h"
#include "game/characters/skin_data.h"
#include "game/cloud/mail_box.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/renamed_weapons.h"
#include "game/data/saves/saved_record.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/content/channels.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/hud/hud_canvas.h"
#include "game/run/game_process.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/restore_role.h"
#include "game/windows/canvas_root.h"

namespace {

// Holds the number of the chosen skill. The key below, with the skill's number and "_unlock"
// added, holds whether that one skill is unlocked.
std::string SkillKey(int hero) { return "c_" + NameOf(emHero(hero)) + "_skill"; }
std::string SkillKey(int hero, int skill) { return SkillKey(hero) + "_" + std::to_string(skill) + "_unlock"; }

// The balance of a hand-edited store goes back to what the last change left.
int Balance() {
    // The balance is derived, not read: with last_gems 500 and var_gems -100 it is 400, whatever
    // gems says.
    const int balance = PlayerSaveData::last_gems + PlayerSaveData::var_gems;
    if (PlayerSaveData::gems != balance) PlayerSaveData::gems = balance;
    return balance;
}

// Moves the old balance into last_gems and the change into var_gems, so that their sum is the new
// balance. From 400, a change of 50 leaves last_gems 400, var_gems 50 and gems 450. Code that sets
// gems alone is overruled by the next call of Balance.
void ChangeGems(int by) {
    const int before = Balance();
    PlayerSaveData::var_gems = by;
    PlayerSaveData::last_gems = before;
    PlayerSaveData::gems = before + by;
    // Progress can change while no canvas is there, as in Init, so the text is brought up to date
    // only if there is one.
    if (const Ref<UICanvas> canvas = UICanvas::GetInstance()) canvas->UpdateGemText();
}

// Writes only keys that are missing, so a skin that is already owned is never set back to its
// price.
void SeedSkins(int hero, const std::vector<int>& skins) {
    for (int skin = 0; skin < int(skins.size()); ++skin)
        if (!PlayerSaveData::HasKey(SkinKey(hero, skin))) PlayerSaveData::SetInt(SkinKey(hero, skin), skins[skin]);
}

// These skins cost gems once, and are sold for money now. A stored price would win over the new one.
void ForgetGemPricesOfProducts() {
    constexpr const char* done = "product_skins_have_no_gem_price";
    if (PlayerSaveData::GetBool(done)) return;
    const std::pair<emHero, int> products[] = {{emHero::Vampire, 2}, {emHero::Paladin, 2}, {emHero::Elves, 2}, {emHero::Werewolf, 2},
                                               {emHero::Priest, 2},  {emHero::Druid, 2},   {emHero::Viking, 1}};
    // Has to happen before Load, which takes the greater of the table's number and the stored one:
    // a stored 2000 would beat product_skin, which is 0. Owned skins are left out, or the player
    // would lose them.
    for (const auto& [hero, skin] : products)
        if (const std::string key = SkinKey(int(hero), skin); PlayerSaveData::GetInt(key) != owned_skin)
            PlayerSaveData::SetInt(key, product_skin);
    PlayerSaveData::SetBool(done, true);
}

}  // namespace

namespace {

struct HeroRow {  // of content/tables/hero_progress.csv
    emHero hero{};
    // The name is made from the hero's number, so the table needs no column for it.
    RGCharacterInfo info() const { return {NameOf(hero), unlock, level, unlock_gem, skillCount, skin_list}; }
    bool unlock = false;
    int level = 0, unlock_gem = 0, skillCount = 1;
    std::vector<int> skin_list;
};
struct PetRow {  // of content/tables/pet_progress.csv
    emPet pet{};
    bool unlock = false;
    int unlock_gem = 0;
    Sprite icon;
};

}  // namespace

RECORD(HeroRow) { FIELDS(hero, unlock, level, unlock_gem, skillCount, skin_list); }
RECORD(PetRow) { FIELDS(pet, unlock, unlock_gem, icon); }

// game_data has an object from the start, so it can be used even if LoadGameData finds nothing it
// can read.
RGSaveManager::RGSaveManager() : game_data(std::make_shared<UlvoGameData>()) {}

std::vector<RGCharacterInfo> RGSaveManager::ShippedHeroes() {
    // The list in the template wins over the table, which is read only if the template is missing
    // or its list is empty.
    if (const Ref<RGSaveManager> shipped = Content::HasTemplate("singleton_group")
                                               ? Content::FindTemplate("singleton_group")->GetInChildren<RGSaveManager>()
                                               : Ref<RGSaveManager>();
        shipped && !shipped->char_list.empty())
        return shipped->char_list;
    std::vector<RGCharacterInfo> heroes;
    for (const HeroRow& row : ReadTable<HeroRow>("hero_progress")) heroes.push_back(row.info());
    return heroes;
}

void RGSaveManager::WhenCreated() {
    // Must come first, because the portraits below are counted by char_list and its skins.
    if (char_list.empty()) char_list = ShippedHeroes();
    if (hero_skin_list.empty())
        for (int hero = 0; hero < int(char_list.size()); ++hero) {
            std::vector<Sprite>& portraits = hero_skin_list.emplace_back().sprite_list;
            for (int skin = 0; skin < int(char_list[hero].skin_list.size()); ++skin) {
                const std::string portrait = LookOf(hero, skin) + "_idle";
                // A missing portrait still takes its place as an empty sprite; otherwise the later
                // skins of this hero would show the wrong picture.
                portraits.push_back(Sprite::Exists(portrait) ? Sprite::Named(portrait) : Sprite());
            }
        }
    if (pet_list.empty())
        for (const PetRow& row : ReadTable<PetRow>("pet_progress")) pet_list.push_back({row.unlock, row.unlock_gem, row.icon, {}});
    // Needed before LoadGameData, which reads both game.data and the older datas.json with this
    // key.
    if (store_key.empty()) store_key = BuildSettings::Text("game_data_key");
}

// Said once, over any scene: that a file was damaged, that nothing can be saved, and when it works again.
static void TellOfSavedFiles() {
    // Holds whether the last word to the player was that nothing can be saved.
    static bool told = false;
    // Returns before the flags are taken, so a message that comes up during loading waits for the
    // next scene.
    if (Scene::Loading() || Scene::Name() == "Scene_Splash") return;
    const auto say = [](const char* term) { UICanvasRoot::Inst()->ShowMessage(term, 8, true); };
    const bool lost = std::exchange(SavedFile::tells_of_loss, false);
    // Both flags are cleared as they are read, so the message comes once. Returning here leaves
    // the state of the journal for a later frame, and the two messages don't follow each other at
    // once.
    if (std::exchange(SavedFile::tells_of_damage, false)) return say(lost ? "saves/lost" : "saves/damaged");
    const bool waiting = FrameJournal::Waiting();
    // Speaks only when the state changes: the first waiting frame says "not_saving", the following
    // ones nothing, and the first frame without waiting says "saving_again".
    if (std::exchange(told, waiting) != waiting) say(waiting ? "saves/not_saving" : "saves/saving_again");
}

void RGSaveManager::EveryFrame() {
    MailBoxManager::Instance().Update();
    TellOfSavedFiles();
}

// The preferences are gone, and their second copy as well: what the merged progress knows comes back, and what was paid for.
static void BringBack(UlvoGameData known) {
    // Incomplete progress is not used at all; Init then goes on as for a new player.
    if (!known.Complete()) return;
    known.CoverPlayerPref();
    for (const auto& [hero, skill] : known.heroSkill) RGSaveManager::Inst()->SetSkillIndex(int(hero), skill);
    RestoreRole::ReplayPurchases(known.fishChip);
    // Keeps Init from taking the player for a new one, with the gifts and first values that go
    // with it.
    PlayerSaveData::first_play = 1;
}

void RGSaveManager::Init() {
    // Asked before LoadGameData, which writes a game.data if there is neither a new nor an old
    // file. Asked later, the answer would be yes for a new player too.
    const bool had_progress = FileUtil::Exists(Path());
    LoadGameData();
    if (WherePreferencesCameFrom() != PreferencesSource::whole) SavedFile::tells_of_damage = true;
    if (WherePreferencesCameFrom() == PreferencesSource::lost) SavedFile::tells_of_loss = true;
    if (WherePreferencesCameFrom() == PreferencesSource::lost && PlayerSaveData::first_play == 0 && had_progress) BringBack(*game_data);
    if (PlayerSaveData::first_play == 0) {
        if (ChannelManager::Instance().Channel == emChannel::IQiYi) {
            // These gifts go into the lists before InitSave, which copies them to the preferences.
            // Set after it, they would be lost in Load, which reads the unlocked state back from
            // there.
            char_list.at(int(emHero::Alchemist)).unlock = true;
            pet_list.at(1).unlock = true;
            AddGem(2000);
        }
        InitSave();
        PlayerSaveData::first_play = 1;
    }
    // Also reaches players whose first play is long past but whose skins have not been seeded; for
    // new ones InitSave has already done the work.
    if (!PlayerSaveData::set_up_skin) {
        for (int hero = 0; hero < int(char_list.size()); ++hero) SeedSkins(hero, char_list[hero].skin_list);
        PlayerSaveData::set_up_skin = true;
    }
    // These steps change stored data and so come before Load, which copies it into the lists. Load
    // also takes over a balance from older data, and UpdateVersion must have put a negative one
    // right by then.
    RenameFirstWeapons();
    UpdateVersion();
    ForgetGemPricesOfProducts();
    Load();
    if (ChannelConfig::NeedCheckRealName() && RealNameUtil::IsRegistered()) UIWindowRealName::GiveRealNameAward();
}

static SavedFile GameFile(const std::string& key) { return {.name = "game.data", .form = SavedFile::masked, .secret = key}; }

// Takes game.data first and looks at datas.json only if game.data doesn't exist. With neither, a
// first file is written from the preferences. A game.data that exists but can't be read is not
// written over here, and game_data stays as it was.
void RGSaveManager::LoadGameData() {
    std::shared_ptr<UlvoGameData> read = GameFile(store_key).Read<UlvoGameData>();
    if (!read && !FileUtil::Exists(Path())) {
        if (!FileUtil::Exists(OldPath())) return SaveGameData();
        read = JsonUtil::LoadJsonWithXor<UlvoGameData>(OldPath(), store_key);
    }
    if (read) game_data = read;
}

// Writes a new object made by CreateFromPlayerPref, not game_data itself.
void RGSaveManager::SaveGameData() { GameFile(store_key).Write(*UlvoGameData::CreateFromPlayerPref()); }

// Gives first values to keys that are missing and leaves the others alone, so progress that is
// already there survives.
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
    // The table gives the starting point and the preferences what the player has done since; this
    // loop joins the two for each hero.
    for (int hero = 0; hero < int(char_list.size()); ++hero) {
        RGCharacterInfo& info = char_list[hero];
        info.unlock = hero == 0 || PlayerSaveData::GetBool(HeroKey(hero, "unlock"));  // somebody must be able to play
        info.level = PlayerSaveData::GetInt(HeroKey(hero, "level"));
        for (int skin = 0; skin < int(info.skin_list.size()); ++skin) {
            int& state = info.skin_list[skin];
            // A skin that the table gives away is owned, whatever is stored.
            if (state == owned_skin) continue;
            // A missing key reads as -1, which cannot raise a price or product_skin in the
            // comparison below.
            const int stored = PlayerSaveData::GetInt(SkinKey(hero, skin), -1);
            // Owned wins over everything. Otherwise the greater number counts: a table price of
            // 2000 with 1500 stored stays 2000, and skin_to_come with a stored 0 becomes 0. States
            // from -2 to -9 come from the table alone, so earned_skin stays -4 even if a price is
            // stored.
            if (stored == owned_skin)
                state = owned_skin;
            else if (state > -2 || state < -9)  // those come by other ways than gems
                state = std::max(state, stored);
        }
    }
    for (int pet = 0; pet < int(pet_list.size()); ++pet) pet_list[pet].unlock = PlayerSaveData::GetBool(PetKey(pet));
    // Set after the table is read, so these two win over its prices, and Reload, which reads the
    // table again, sets them anew. The size is asked first because a shorter list is allowed.
    if (pet_list.size() > 12) pet_list[12].unlock_gem = 8888;
    if (ChannelConfig::IsTapTap() && pet_list.size() > 8) pet_list[8].unlock_gem = skin_to_come;
}

// Whatever was changed in the lists but not written by Save is lost. The portraits are not
// cleared, so WhenCreated leaves them as they are.
void RGSaveManager::Reload() {
    char_list.clear();
    pet_list.clear();
    WhenCreated();
    Load();
}

// Writes all heroes and pets, whichever of them changed. Skins that aren't owned are stored with
// their price or state, and so Load has to weigh stored numbers against those of the table.
void RGSaveManager::Save() {
    for (int hero = 0; hero < int(char_list.size()); ++hero) {
        const RGCharacterInfo& info = char_list[hero];
        PlayerSaveData::SetBool(HeroKey(hero, "unlock"), info.unlock);
        PlayerSaveData::SetInt(HeroKey(hero, "level"), info.level);
        for (int skin = 0; skin < int(info.skin_list.size()); ++skin) PlayerSaveData::SetInt(SkinKey(hero, skin), info.skin_list[skin]);
    }
    for (int pet = 0; pet < int(pet_list.size()); ++pet) PlayerSaveData::SetBool(PetKey(pet), pet_list[pet].unlock);
    PlayerSaveData::Save();
}

void RGSaveManager::AddGem(int value) { ChangeGems(value); }

bool RGSaveManager::ConsumeGem(int value) {
    // The price must not be negative, since taking away a negative number adds gems. PetUnLock and
    // HeroSkinUnlock therefore turn their special marks into 0 before they call.
    if (Balance() < value) return false;
    ChangeGems(-value);
    return true;
}

int RGSaveManager::GetGem() { return PlayerSaveData::gems; }

// Throws std::out_of_range for a hero that isn't in the list, before anything is paid.
bool RGSaveManager::HeroUnLock(int id) {
    RGCharacterInfo& info = char_list.at(id);
    if (!ConsumeGem(info.unlock_gem)) return false;
    info.unlock = true;
    PlayerSaveData::achievement_character += 1;
    // The count has just been raised, so the achievement comes with the fifteenth hero unlocked
    // here.
    if (PlayerSaveData::achievement_character > 14) RGGameProcess::Inst()->GetAchievement("every_hero");
    Save();
    return true;
}

bool RGSaveManager::HeroSkinUnlock(int hero, int skin) {
    int& state = char_list.at(hero).skin_list.at(skin);
    // Numbers below 2 are states, not prices, and cost nothing: earned_skin (-4) is free, 2000
    // costs 2000. For this reason no skin can have a price of 1, which means owned.
    if (!ConsumeGem(state < 2 ? 0 : state)) return false;
    state = owned_skin;
    Save();
    return true;
}

bool RGSaveManager::IsHeroSkinUnlock(int hero, int skin) { return char_list.at(hero).skin_list.at(skin) > 0; }

bool RGSaveManager::PetUnLock(int id) {
    RGPetInfo& info = pet_list.at(id);
    if (info.unlock_gem < 0) Log("Pet " + std::to_string(id) + " has no price; it is given away");
    // A negative number is a mark and not a price; passed on as it is, it would add gems.
    if (!ConsumeGem(std::max(info.unlock_gem, 0))) return false;
    info.unlock = true;
    Save();
    return true;
}

bool RGSaveManager::HeroLevelUp(int id) {
    RGCharacterInfo& info = char_list.at(id);
    // The level is checked before it is used as an index, and paying comes last, so a hero at the
    // top level costs nothing. With the six default prices, level 0 pays 500, level 5 pays 3000,
    // and level 6 is refused.
    if (info.level < 0 || info.level >= int(c_levelup_gems.size()) || !ConsumeGem(c_levelup_gems[info.level])) return false;
    ++info.level;
    Save();
    return true;
}

void RGSaveManager::GetReBornCard() { PlayerSaveData::reborn_card = 1; }
int RGSaveManager::LoadLastPetIndex() { return PlayerSaveData::pet_index; }
void RGSaveManager::SaveLastPetIndex(int index) { PlayerSaveData::pet_index = index; }

Sprite RGSaveManager::GetHeroUISprite(int hero, int skin) {
    // Any number out of range gives an empty sprite, so callers needn't check first.
    if (hero < 0 || skin < 0 || hero >= int(hero_skin_list.size()) || skin >= int(hero_skin_list[hero].sprite_list.size())) return {};
    return hero_skin_list[hero].sprite_list[skin];
}
Sprite RGSaveManager::GetPetUISprite(int pet) { return pet >= 0 && pet < int(pet_list.size()) ? pet_list[pet].icon : Sprite(); }

void RGSaveManager::SetCurrentSkin(int hero, int skin) {
    game_data->currentSkinDatas[emHero(hero)] = skin;
    SaveGameData();
}
int RGSaveManager::GetCurrentSkin(int hero) {
    const auto chosen = game_data->currentSkinDatas.find(emHero(hero));
    // The choice comes from game_data but ownership from the preferences, and the two can
    // disagree. If skin 3 is chosen and its key holds a price, the hero wears skin 0.
    const bool owned = chosen != game_data->currentSkinDatas.end() && PlayerSaveData::GetInt(SkinKey(hero, chosen->second)) == owned_skin;
    return owned ? chosen->second : 0;
}

int RGSaveManager::GetSkillIndex(int hero) { return PlayerSaveData::GetInt(SkillKey(hero)); }
void RGSaveManager::SetSkillIndex(int hero, int skill) { PlayerSaveData::SetInt(SkillKey(hero), skill); }
bool RGSaveManager::GetSkillUnlock(int hero, int skill) {
    // The first skill is always there. Others count as unlocked by their key or by a researched
    // blueprint; research alone is enough and writes no key.
    if (skill == 0 || PlayerSaveData::GetInt(SkillKey(hero, skill)) != 0) return true;
    const std::string blueprint = "blueprint_skill_" + NameOf(emHero(hero)) + "_" + std::to_string(skill);
    return ItemData::data().GetBluePrintStatus(blueprint) == emBluePrintStatus::Researched;
}
void RGSaveManager::SetSkillUnlock(int hero, int skill, bool unlock) {
    // Skill 0 is stored as unlocked even if false is passed.
    PlayerSaveData::SetInt(SkillKey(hero, skill), unlock || skill == 0);
}

std::shared_ptr<SkillInfo> RGSaveManager::GetSkillInfo(int hero, int skill) {
    const Ref<RGController> controller = ResourcesUtil::Load<RGController>(HeroTemplateName(hero));
    // Without a template, or with a number out of range, the result is an empty pointer that the
    // caller has to check. Otherwise it is a copy, so changing it doesn't touch the template.
    if (!controller || skill < 0 || skill >= int(controller->skills.size())) return {};
    return std::make_shared<SkillInfo>(controller->skills[skill]);
}

bool RGSaveManager::UnlockAllHero() {
    // An empty list gives true, as std::all_of does.
    return std::all_of(char_list.begin(), char_list.end(), [](const RGCharacterInfo& info) { return info.unlock; });
}

// GameFile names the same file by itself. The two have to change together, as Init and
// LoadGameData look here to see whether it exists.
std::string RGSaveManager::Path() { return FileUtil::InternalPersistentPath() + "/game.data"; }
std::string RGSaveManager::OldPath() { return FileUtil::InternalPersistentPath() + "/datas.json"; }

RECORD(RGCharacterInfo) { FIELDS(char_name, unlock, level, unlock_gem, skillCount, skin_list); }
RECORD(RGPetInfo) { FIELDS(unlock, unlock_gem, icon, skin_list); }
RECORD(RGSpriteList) { FIELDS(sprite_list); }
CLASS(RGSaveManager, Behaviour) { FIELDS(char_list, pet_list, hero_skin_list, gems_icon, c_levelup_gems, store_key); }

// Whoever plays for the first time needs somebody to play.
static const bool checked = AddTableCheck<HeroRow>("hero_progress") && AddContentCheck("progress", [](ContentReport& report) {
                                int at = 0;
                                const std::vector<HeroRow> heroes = ReadTable<HeroRow>("hero_progress");
                                for (const HeroRow& row : heroes) {
                                    // char_list is indexed by the hero's number, so a row out of
                                    // place would give one hero the unlocks and prices of another.
                                    if (int(row.hero) != at)
                                        report.Wrong("table/hero_progress", at, "Heroes stand in their order, without a gap");
                                    // GetCurrentSkin falls back to skin 0, so every hero must own
                                    // it.
                                    if (row.skin_list.empty() || row.skin_list[0] != owned_skin)
                                        report.Wrong("table/hero_progress", at, NameOf(row.hero) + " needs a first skin");
                                    ++at;
                                }
                                // After the loop, at is the number of rows. An empty table is left
                                // out here.
                                if (!heroes.empty() && (at != hero_count || !heroes[0].unlock))
                                    report.Wrong("table/hero_progress", "All heroes, and the first one is owned.");
                                at = 0;
                                // The comparison has already moved at on, so the report names at -
                                // 1 as the row.
                                for (const PetRow& row : ReadTable<PetRow>("pet_progress"))
                                    if (int(row.pet) != at++)
                                        report.Wrong("table/pet_progress", at - 1, "Pets stand in their order, without a gap");
                            });
