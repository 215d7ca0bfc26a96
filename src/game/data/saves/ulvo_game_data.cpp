/*
 * Carries the player's progress between the device's stored values, the save manager's lists in
 * memory and a UlvoGameData record. CreateFromPlayerPref fills the manager's own record from the
 * device; CoverPlayerPref writes a record over the device, while CoverPlayerPrefSafely and Merge
 * only raise what is there. BackupGameData gathers records with Merge and then brings the better
 * values to the device through CoverGameSafely. Plain values pass through one table,
 * EachPlainValue, and heroes, skins, pets, furniture and certificates have loops of their own.
 * Heroes, skins and pets live both in memory and in the store, so a change has to reach both.
 */
#include "game/data/saves/ulvo_game_data.h"

#include "game/data/saves/owned_keys.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/screens/title/title.h"
#include "game/sdk/promotion.h"

RECORD(UlvoGameData) {
    FIELDS(skinLock, currentSkinDatas, heroUnlock, heroLevel, heroSkill, heroSkillUnlock, petUnlock, roomObjectLevel, usedPromotions,
           unlockRoomDecorate, certificates, currentRoomDecorate, itemData, gems, lastGems, varGems, rebornCard, hasTutorial, firstInRoom,
           roomLevel, fishChip, gameVersion, lastPlayTime, totalIndex, totalGameTime, generalSeed, lastPlayed);
}
RECORD(BackupGameData) { FIELDS(gameData); }
RECORD(OtherGameData) { FIELDS(HasClearCloudSaveId); }

namespace {

// Ownership is stored as text; CreateFromPlayerPref reads the same hero and pet keys back with
// GetBool.
void SetOwned(const std::string& key, bool owned) { PlayerSaveData::SetString(key, owned ? "true" : "false"); }

// What becomes of a value when the progress of two devices comes together.
enum class Together {
    own,             // each keeps its own
    // Merge raises `better` alone, CoverPlayerPrefSafely whatever isn't `own`. With hasTutorial at
    // 0 here and 1 in the other record, Merge leaves 0, but applying that other record to the
    // device stores 1.
    better_applied,  // the higher one counts, but records in memory keep their own
    better
};

// The plain values, each with the place where the device keeps it. A new one is a row here, and a name in FIELDS.
template <class Visit> void EachPlainValue(Visit visit) {
    using Record = UlvoGameData;
    using Stored = PlayerSaveData;
    // The visitor gets a pointer to the member, the stored value and the rule. Members are int,
    // bool and string, so a visitor must be generic and compile for all three, even where the rule
    // makes it skip a row.
    visit(&Record::gems, Stored::gems, Together::own);
    visit(&Record::lastGems, Stored::last_gems, Together::own);
    visit(&Record::varGems, Stored::var_gems, Together::own);
    // For a bool the higher value is true, so a card held on either side stays.
    visit(&Record::rebornCard, Stored::reborn_card, Together::better);
    visit(&Record::hasTutorial, Stored::has_tutorial, Together::better_applied);
    visit(&Record::firstInRoom, Stored::first_in_room, Together::better_applied);
    visit(&Record::roomLevel, Stored::room_level, Together::better);
    visit(&Record::fishChip, Stored::fish_chips_count, Together::better);
    visit(&Record::gameVersion, Stored::last_play_version, Together::own);
    visit(&Record::lastPlayTime, Stored::last_play_time, Together::own);
    visit(&Record::totalIndex, Stored::total_indexes, Together::better);
    visit(&Record::totalGameTime, Stored::total_game_time, Together::own);
    visit(&Record::lastPlayed, Stored::last_played, Together::own);
}

struct Furniture {
    emRoomObject object;
    // A reference to the stored value itself: assigning through it changes the store, not this
    // table.
    const StoredInt& level;
};
const Furniture furniture[] = {
    {emRoomObject::Chest, PlayerSaveData::furniture_chest},     {emRoomObject::Planet, PlayerSaveData::furniture_plant_level},
    {emRoomObject::Safe, PlayerSaveData::furniture_safe_level}, {emRoomObject::CatFood, PlayerSaveData::furniture_pet_food_level},
    {emRoomObject::Book, PlayerSaveData::furniture_book_level},
};

// Null if the key is missing. Unlike the map's [], it adds nothing, so it also works on a const
// record.
template <class K, class V> const V* Find(const OrderedMap<K, V>& map, const K& key) {
    const auto at = map.find(key);
    return at == map.end() ? nullptr : &at->second;
}
// Null for an index outside the list. Hero, skin and pet numbers come from records that may know
// more of them than this device's lists, and callers skip those.
template <class T> T* At(std::vector<T>& list, int i) { return i >= 0 && i < int(list.size()) ? &list[i] : nullptr; }

}  // namespace

// Fills the manager's record in place and returns that same record, not a copy. Fields without a
// stored value, such as currentSkinDatas, the room's decoration and itemData, keep what they held.
std::shared_ptr<UlvoGameData> UlvoGameData::CreateFromPlayerPref() {
    using Stored = PlayerSaveData;
    const Ref<RGSaveManager> manager = RGSaveManager::Inst();
    UlvoGameData& r = *manager->game_data;
    EachPlainValue([&](auto value, const auto& stored, Together) { r.*value = stored; });
    r.generalSeed = Stored::general_random_seed();
    Stored::SetInt("general_random_seed", r.generalSeed);  // looking at it must not move it on

    if (const std::shared_ptr<PromotionInfo2> promotions = PromotionInfo2::info())
        for (const PromotionGameInfo& game : promotions->gameInfos) {
            const std::string key = game.gameId + "promoted";
            // usedPromotions isn't cleared first, so without this search a second call would add
            // the same key again.
            if (game.rewarded() && std::find(r.usedPromotions.begin(), r.usedPromotions.end(), key) == r.usedPromotions.end())
                r.usedPromotions.push_back(key);
        }

    // These two are rebuilt from nothing; the other hero tables are overwritten key by key.
    r.heroSkillUnlock.clear();
    r.heroSkill.clear();
    for (int i = 0; i < int(manager->char_list.size()); ++i) {
        const std::vector<int>& skins = manager->char_list[i].skin_list;
        auto& mine = r.skinLock[emHero(i)];
        // The state in the manager's list is the fallback for a skin that has no stored value yet.
        for (int skin = 0; skin < int(skins.size()); ++skin) mine[skin] = Stored::GetInt(SkinKey(i, skin), skins[skin]);
    }
    for (int i = 0; i < hero_count; ++i) {
        const emHero hero = emHero(i);
        r.heroUnlock[hero] = Stored::GetBool(HeroKey(i, "unlock"));
        r.heroLevel[hero] = Stored::GetInt(HeroKey(i, "level"));
        const RGCharacterInfo* info = At(manager->char_list, i);
        auto& skills = r.heroSkillUnlock[hero];
        // hero_count may exceed the manager's list; a hero without an entry there is taken to have
        // one skill, so that his row isn't empty.
        for (int skill = 0; skill < (info ? info->skillCount : 1); ++skill) skills[skill] = manager->GetSkillUnlock(i, skill);
        r.heroSkill[hero] = manager->GetSkillIndex(i);
    }
    for (int i = 0; i < pet_count; ++i) r.petUnlock[emPet(i)] = Stored::GetBool(PetKey(i));

    // Assigning the whole map drops other keys; the loop below then replaces the five zeros with
    // the stored levels.
    r.roomObjectLevel = {
        {emRoomObject::Chest, 0}, {emRoomObject::Safe, 0}, {emRoomObject::Book, 0}, {emRoomObject::Planet, 0}, {emRoomObject::CatFood, 0}};
    for (const Furniture& one : furniture) r.roomObjectLevel[one.object] = one.level;

    r.certificates.clear();
    // One row for each stone, even at level 0, so the table isn't empty and Complete() can hold.
    for (int i = 0; i < int(emMagicStone::Count); ++i) {
        PassCertificateData won;
        won.magicStone = emMagicStone(i);
        won.passLevel = emPassGameLevel(Stored::GetInt(CertificateKey(i, "level")));
        won.heroName = Stored::GetString(CertificateKey(i, "name"), "Character0_name_skin0");
        won.complete_time = Stored::GetString(CertificateKey(i, "time"));
        // The level is part of the loop's condition: at 0 the weapons stay empty, from 1 on there
        // are exactly three entries, some perhaps blank.
        for (int n = 1; n <= 3 && int(won.passLevel) >= 1; ++n)
            won.weapons.push_back(Stored::GetString(CertificateKey(i, "w" + std::to_string(n))));
        r.certificates.push_back(won);
    }
    return manager->game_data;
}

// Heroes may be missing from a record, whole tables never: applied, half a record would lock what the player owns.
bool UlvoGameData::Complete() const {
    // Room levels and chosen skills aren't asked for: a record without them still counts as
    // complete.
    return !(skinLock.empty() || heroUnlock.empty() || heroLevel.empty() || heroSkillUnlock.empty() || petUnlock.empty() ||
             certificates.empty());
}

// Replaces, so lower values win too. The check stands before the first write: an incomplete record
// throws while the device is still untouched. The title is refreshed last, when both the store and
// the manager have been saved.
void UlvoGameData::CoverPlayerPref() {
    using Stored = PlayerSaveData;
    if (!Complete()) throw std::runtime_error("the progress is incomplete, and isn't taken over");
    EachPlainValue([&](auto value, const auto& stored, Together) { stored = this->*value; });
    Stored::show_post_man = 0;
    Stored::has_save_date = false;  // the run on this device belongs to the old progress
    Stored::last_day_index = 0;
    // The seed has no row in EachPlainValue, because reading it through general_random_seed()
    // moves it on. It is carried by hand here, and Merge and CoverPlayerPrefSafely leave it alone.
    Stored::SetInt("general_random_seed", generalSeed);
    // These names are used as keys of the store directly. The test of the ending keeps a stray
    // name in the record from setting some unrelated value to 1.
    for (const std::string& key : usedPromotions)
        if (key.ends_with("promoted"))
            Stored::SetInt(key, 1);
        else
            LogError("The progress names a promotion \"" + key + "\", which is none");
    CoverSkins();
    CoverHeroes();
    // Furniture that the record doesn't name keeps its level on this device.
    for (const Furniture& one : furniture)
        if (const int* level = Find(roomObjectLevel, one.object)) one.level = *level;
    CoverSkills();
    CoverPets();
    CoverCertificates();
    Stored::Save();
    Progress().SaveGameData();
    RefreshUI();
}

// Whatever a record doesn't name is as new: a skin as it was shipped, all else locked.

void UlvoGameData::CoverSkins() const {
    const auto set_skin = [](emHero hero, int skin, int state) {
        RGCharacterInfo* info = At(Progress().char_list, int(hero));
        if (!info) return;
        // The list in memory changes only if it has this skin, but the store keeps the state for a
        // known hero either way.
        if (int* mine = At(info->skin_list, skin)) *mine = state;
        PlayerSaveData::SetInt(SkinKey(int(hero), skin), state);
    };
    // The shipped states go first and the record's over them; the other way round, the reset would
    // undo the record.
    const std::vector<RGCharacterInfo> shipped = RGSaveManager::ShippedHeroes();
    for (int i = 0; i < int(shipped.size()); ++i)
        for (int skin = 0; skin < int(shipped[i].skin_list.size()); ++skin) set_skin(emHero(i), skin, shipped[i].skin_list[skin]);
    for (const auto& [hero, skins] : skinLock)
        for (const auto& [skin, state] : skins) set_skin(hero, skin, state);
}

// Heroes missing from heroUnlock are reset first, then the record's own rows are applied. A hero
// who is missing there but has level 3 in heroLevel therefore ends locked, at level 3.
void UlvoGameData::CoverHeroes() const {
    const auto set_hero = [](emHero hero, bool owned) {
        RGCharacterInfo* info = At(Progress().char_list, int(hero));
        if (!info) return;
        info->unlock = owned;
        SetOwned(HeroKey(int(hero), "unlock"), owned);
    };
    const auto set_level = [](emHero hero, int level) {
        RGCharacterInfo* info = At(Progress().char_list, int(hero));
        if (!info) return;
        info->level = level;
        PlayerSaveData::SetInt(HeroKey(int(hero), "level"), level);
    };
    for (int i = 0; i < hero_count; ++i)
        if (!heroUnlock.contains(emHero(i))) set_hero(emHero(i), false), set_level(emHero(i), 0);
    for (const auto& [hero, level] : heroLevel) set_level(hero, level);
    for (const auto& [hero, owned] : heroUnlock) set_hero(hero, owned);
}

void UlvoGameData::CoverSkills() const {
    RGSaveManager& own = Progress();
    const std::vector<RGCharacterInfo> shipped = RGSaveManager::ShippedHeroes();
    // A hero without a row loses his shipped skills, and his choice goes back to the first. If he
    // isn't among the shipped heroes, the count is 0 and just the choice is reset.
    for (int i = 0; i < hero_count; ++i) {
        if (heroSkillUnlock.contains(emHero(i))) continue;
        for (int skill = 0; skill < (i < int(shipped.size()) ? shipped[i].skillCount : 0); ++skill) own.SetSkillUnlock(i, skill, false);
        own.SetSkillIndex(i, 0);
    }
    for (const auto& [hero, skills] : heroSkillUnlock)
        for (const auto& [skill, owned] : skills)
            if (At(own.char_list, int(hero))) own.SetSkillUnlock(int(hero), skill, owned);
}

// Pets outside the manager's list are passed over before the store is touched, whether they come
// from pet_count or from the record.
void UlvoGameData::CoverPets() const {
    const auto set_pet = [](emPet pet, bool owned) {
        RGPetInfo* info = At(Progress().pet_list, int(pet));
        if (!info) return;
        info->unlock = owned;
        SetOwned(PetKey(int(pet)), owned);
    };
    for (int i = 0; i < pet_count; ++i)
        if (!petUnlock.contains(emPet(i))) set_pet(emPet(i), false);
    for (const auto& [pet, owned] : petUnlock) set_pet(pet, owned);
}

void UlvoGameData::CoverCertificates() const {
    using Stored = PlayerSaveData;
    for (const PassCertificateData& won : certificates) {
        const int stone = int(won.magicStone);
        Stored::SetInt(CertificateKey(stone, "level"), int(won.passLevel));
        Stored::SetString(CertificateKey(stone, "name"), won.heroName);
        Stored::SetString(CertificateKey(stone, "time"), won.complete_time);
        // All three places are written, blank where the record has no weapon, or the old run's
        // weapons would remain beside the new name and time. With level 2 and two weapons, w3
        // becomes blank; at level 0 all three do.
        for (int n = 1; n <= 3; ++n)
            Stored::SetString(CertificateKey(stone, "w" + std::to_string(n)),
                              int(won.passLevel) < 1 || int(won.weapons.size()) < n ? "" : won.weapons[n - 1]);
    }
}

// Needs no Complete(): a missing table has no rows, and so changes nothing. Both the lists in
// memory and the store are raised, and the store is saved once at the end.
void UlvoGameData::CoverPlayerPrefSafely() {
    const Ref<RGSaveManager> manager = RGSaveManager::Inst();
    EachPlainValue([&]<class Value>(Value UlvoGameData::*value, const auto& stored, Together together) {
        // Value is named so that std::max can turn the stored object into a plain value. A stored
        // roomLevel of 3 meets 5 and becomes 5; if it meets 2, it stays 3.
        if (together != Together::own) stored = std::max<Value>(stored, this->*value);
    });
    for (const auto& [hero, skins] : skinLock)
        for (const auto& [skin, state] : skins) {
            RGCharacterInfo* info = At(manager->char_list, int(hero));
            int* mine = info ? At(info->skin_list, skin) : nullptr;
            // Skipped if neither side owns the skin, as the other states aren't ranked. If this
            // device owns it already, it is written once more, which keeps the store in step with
            // the list.
            if (!mine || (*mine != owned_skin && state != owned_skin)) continue;
            *mine = owned_skin;
            PlayerSaveData::SetInt(SkinKey(int(hero), skin), owned_skin);
        }
    for (const auto& [hero, level] : heroLevel)
        if (RGCharacterInfo* info = At(manager->char_list, int(hero))) {
            info->level = std::max(info->level, level);
            PlayerSaveData::SetInt(HeroKey(int(hero), "level"), info->level);
        }
    // The |= updates the list, and its result goes to the store, so the two can't differ.
    for (const auto& [hero, owned] : heroUnlock)
        if (RGCharacterInfo* info = At(manager->char_list, int(hero))) SetOwned(HeroKey(int(hero), "unlock"), info->unlock |= owned);
    for (const auto& [hero, skills] : heroSkillUnlock)
        for (const auto& [skill, owned] : skills)
            manager->SetSkillUnlock(int(hero), skill, manager->GetSkillUnlock(int(hero), skill) || owned);
    for (const Furniture& one : furniture)
        if (const int* level = Find(roomObjectLevel, one.object)) one.level = std::max<int>(one.level, *level);
    for (const auto& [pet, owned] : petUnlock)
        if (RGPetInfo* info = At(manager->pet_list, int(pet))) SetOwned(PetKey(int(pet)), info->unlock |= owned);
    PlayerSaveData::Save();
}

// Changes this record alone, neither the device nor the other one. Certificates, used promotions,
// decorations, items and the seed stay as they are here.
void UlvoGameData::Merge(const UlvoGameData* other) {
    if (!other) return;
    const auto raise = [](auto& mine, const auto& theirs) {
        // The right side of an assignment is evaluated first, so contains() is asked before
        // mine[key] creates the entry. A key that was missing takes the other value as it is,
        // instead of being compared with a fresh 0.
        for (const auto& [key, value] : theirs) mine[key] = mine.contains(key) ? std::max(mine[key], value) : value;
    };
    EachPlainValue([&](auto value, const auto&, Together together) {
        if (together == Together::better) this->*value = std::max(this->*value, other->*value);
    });
    for (const auto& [hero, skins] : other->skinLock) {
        auto& mine = skinLock[hero];
        for (const auto& [skin, state] : skins)
            if (!mine.contains(skin) || state == 1) mine[skin] = state;
    }
    raise(heroLevel, other->heroLevel);
    raise(heroUnlock, other->heroUnlock);
    for (const auto& [hero, skills] : other->heroSkillUnlock) raise(heroSkillUnlock[hero], skills);
    raise(roomObjectLevel, other->roomObjectLevel);
    raise(petUnlock, other->petUnlock);
}

// Weighs a record as one number. With 1200 gems, one unlocked hero at level 2, one owned skin and
// a chest at level 0 it is 1200 + 5000 + 1500 + 2500 + 500 = 10700. Level 0 scores as well, so a
// locked hero listed in heroLevel still adds 500.
int UlvoGameData::GetProgressScope() const {
    static constexpr int hero_scores[] = {500, 1000, 1500, 2000, 2500, 5000, 5000, 8000, 8000};
    static constexpr int room_scores[] = {500, 1000, 1500, 2000, 2500, 2500, 2500};
    // Hero levels run from 0 to 8 and room levels from 0 to 6. One outside is logged and adds
    // nothing, so a strange record can still be weighed.
    const auto score = [](const auto& scores, int level, const char* what) {
        if (level >= 0 && level < int(std::size(scores))) return scores[level];
        LogError(std::string(what) + ": " + std::to_string(level) + " is out of range: " + std::to_string(std::size(scores)));
        return 0;
    };
    int sum = gems;
    for (const auto& [hero, owned] : heroUnlock) sum += owned ? 5000 : 0;
    for (const auto& [hero, level] : heroLevel) sum += score(hero_scores, level, "HLG");
    for (const auto& [hero, skins] : skinLock)
        for (const auto& [skin, state] : skins) sum += state == 1 ? 2500 : 0;
    for (const auto& [object, level] : roomObjectLevel) sum += score(room_scores, level, "RLG");
    return sum;
}

void UlvoGameData::RefreshUI() {
    // CoverPlayerPref has already saved when it calls this, so a failing title is logged and not
    // passed on as a failed takeover. Without a canvas or a title on it nothing happens.
    try {
        const Ref<Object> canvas = FindObject("Canvas");
        if (const Ref<UITitle> title = canvas ? canvas->GetInChildren<UITitle>() : Ref<UITitle>()) title->RefreshButtonBar();
    } catch (const std::exception& error) { LogError(std::string("The title doesn't show the new progress: ") + error.what()); }
}

// The first record is adopted, not copied: later merges change the very object the caller handed
// over.
void BackupGameData::Merge(const std::shared_ptr<UlvoGameData>& otherGameData, const StatisticData*) {
    if (gameData)
        gameData->Merge(otherGameData.get());
    else
        gameData = otherGameData;
}
void BackupGameData::CoverGameSafely() {
    // An error is logged and goes no further; values raised before it aren't put back.
    try {
        if (gameData) gameData->CoverPlayerPrefSafely();
    } catch (const std::exception& error) { LogError(std::string("The better progress can't be taken over: ") + error.what()); }
}
