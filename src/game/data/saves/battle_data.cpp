/*
 * Keeps the record of the current run: where it is held, how it is read, checked and written, and
 * how talents and finds are added to it. data() picks between a networked player's record and the
 * local one, and SetData puts a new record in the same place. Load either takes over the stored
 * run or falls back on Reset, which starts and saves a fresh one. At a change of level UpdateData
 * collects the state of hero and process before it saves. Talents lie in three lists but take
 * effect once, so learning and forgetting look at all three before OnBuffChange is called.
 */
#include "game/data/saves/battle_data.h"

#include <climits>

#include "game/characters/controller.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/data/saves/data_util.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/saved_record.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/lists/mode_traits.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/modes/defence_mode_data.h"
#include "game/multiplayer/net_controller_manager.h"
#include "game/multiplayer/net_player_controller.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/game_util.h"
#include "game/run/heroes_at_play.h"

namespace {

const SavedFile file{.name = "battle.data", .form = SavedFile::plain, .goes_as_a_whole = true};

// Where the record of this device's player lies in a networked game; none when playing alone.
Ref<NetPlayerController> LocalPlayer() {
    if (!NetControllerManager::Exists()) return {};
    return GameUtil::IsMultiGame() ? NetControllerManager::Inst()->localController : Ref<NetPlayerController>();
}

// A run of a later version, or one that somebody has edited, may name what doesn't exist: it would be an empty room.
bool HasHeroAndLevel(const BattleData& run) {
    // A mode without a last level is measured against 16: level 16 passes there, 17 doesn't.
    const int levels = ModeTraits::Of(run.gameMode).last_level, last = levels > 0 ? levels : 16;
    // The mode is turned into its name and back, which fails for a number that has no name.
    return run.playerIndex >= -1 && run.playerIndex < hero_count && run.levelIndex >= -3 && run.levelIndex <= last &&
           ValueOf<emGameMode>(NameOf(run.gameMode));
}

template <class T> bool Has(const std::vector<T>& list, const T& value) { return std::find(list.begin(), list.end(), value) != list.end(); }

}  // namespace

std::shared_ptr<BattleData>& BattleData::localData() {
    static std::shared_ptr<BattleData> record;
    return record;
}
Event<void(BattleData&)>& BattleData::OnBattleDataLoad() {
    static Event<void(BattleData&)> event;
    return event;
}
Event<void()>& BattleData::OnBattleDataReset() {
    static Event<void()> event;
    return event;
}

BattleData& BattleData::data() {
    // A networked player's record goes first; one who has none yet is passed over for the local
    // record. Don't hold on to the reference across SetData or Reset, as the record it belongs to
    // may be gone afterwards.
    if (const Ref<NetPlayerController> player = LocalPlayer(); player && player->battleData) return *player->battleData;
    if (!localData()) Load();
    return *localData();
}

void BattleData::SetData(std::shared_ptr<BattleData> record) {
    if (const Ref<NetPlayerController> player = LocalPlayer())
        player->battleData = std::move(record);
    else
        localData() = std::move(record);
}

void BattleData::Load() {
    const std::shared_ptr<BattleData> record = file.Read<BattleData>();
    // Has to come before Reset, which saves a new run over the same file. A record that couldn't
    // be read has nothing to keep.
    if (record && !HasHeroAndLevel(*record)) file.KeepAside();
    if (!record || !HasHeroAndLevel(*record)) return Reset();
    SetData(record);
    OnBattleDataLoad()(data());
}

void BattleData::Save() { file.Write(data()); }

void BattleData::Reset() {
    const auto record = std::make_shared<BattleData>();
    if (localData()) record->serverAddress = localData()->serverAddress;  // the next run may have the same host
    // Put in place before Save, since Save writes whatever data() answers and not this variable.
    SetData(record);
    record->Init();
    Save();
    OnBattleDataReset()();
}

OrderedMap<int, int> BattleData::GetFurnitureLevel() {
    return {{int(emRoomObject::Planet), PlayerSaveData::furniture_plant_level},
            {int(emRoomObject::Safe), PlayerSaveData::furniture_safe_level},
            {int(emRoomObject::CatFood), PlayerSaveData::furniture_pet_food_level},
            {int(emRoomObject::Book), PlayerSaveData::furniture_book_level}};
}

void BattleData::Init() {
    // Fields not named here, such as gameMode and coinValue, keep what they held. Reset gets them
    // to their defaults by calling this on a new record.
    levelIndex = 0;
    branchIndex = "A";
    criticRate = 2;
    InitWeapons("weapon_000");
    hp = energy = -1;
    playerIndex = heroLevel = 0;
    buffCount = 5;
    buffs.clear();
    buffsAddtion.clear();
    buffsCharactor.clear();
    gotPickables.clear();
    petAdditions.clear();
    patternMap.clear();
    marks.clear();
    factors.clear();
    additionStatues.clear();
    // A copy, so upgrades made later don't reach a run that has begun.
    furnitureLevel = GetFurnitureLevel();
    drinks.clear();
    gameSeed = Random::Range(INT_MIN, INT_MAX);
    c08_skill_def_times = 0;
    passLevelIndexList.clear();
    customFactors.clear();
    // Drops the listeners, too: who wants to hear of talents in the new run has to sign up after
    // this.
    OnBuffChanged.Clear();
}

void BattleData::UpdateData(bool save) {
    isNewGame = false;
    isHost = NetControllerManager::Exists() && NetControllerManager::Inst()->isServer;
    // Filled again by RefreshWeapon, which writes to data(). This record therefore has to be the
    // one data() answers, or its weapons stay empty. Without a hero they stay empty as well, while
    // hp and energy keep their last values.
    weapons.clear();
    if (const Ref<RGController> hero = Focus::OwnHero()) {
        hp = hero->role_attribute->hp;
        energy = hero->attribute()->energy();
    }
    const Ref<RGGameProcess> run = RGGameProcess::Inst();
    // Logged before levelIndex is overwritten, so that it still shows the level being left.
    Log("UpdateData: From " + std::to_string(levelIndex) + " To " + std::to_string(run->this_index));
    levelIndex = run->this_index;
    coinValue = run->coin_value;
    if (IsDefenceMode() && defenceMode) defenceMode->UpdateData();
    AddKilledBRBoss(run->cur_bossrush_room);
    RefreshWeapon();
    RefreshMount();
    CheckRandomCharactor();
    // Comes last, so the file holds the new level, weapons, mount and drawn hero together.
    if (save) Save();
}

void BattleData::CheckRandomCharactor() { HeroesAtPlay::DrawNextHero(*this); }

void BattleData::RefreshWeapon() {
    if (const Ref<RGController> hero = Focus::OwnHero()) data().weapons = hero->GetWeaponsData();
}

void BattleData::RefreshMount() {
    const Ref<RGController> hero = Focus::OwnHero();
    const Ref<RGMountController> mount = hero ? hero->mount : Ref<RGMountController>();
    if (mount && mount->canTakeoff) {
        mountName = mount->Name();
        mountHp = mount->attribute->hp;
    } else
        mountName.clear();
}

void BattleData::AddKilledBRBoss(const std::string& name) {
    if (IsBossRushMode()) killed_br_boss.push_back(name);
}

bool BattleData::CompareFactor(emBattleFactor factor) const { return Has(factors, factor); }

void BattleData::SetStatus(int statue) {
    // With MultiStatue, statue 3 followed by 7 gives statueIndex 3 and 7 among the additional
    // ones. Without it the 7 replaces the 3. The first statue goes to statueIndex either way, as 0
    // means that none is set.
    if (data().CompareFactor(emBattleFactor::MultiStatue) && statueIndex != 0)
        additionStatues.push_back(statue);
    else
        statueIndex = statue;
}

void BattleData::AddPickables(const std::vector<PickableInfo>& list) {
    // A copy, since its count is changed. Things of one name are merged and move to the end:
    // holding a 2 and b 1, then picking up a 3, leaves b 1 and a 5.
    for (PickableInfo picked : list) {
        const auto held =
            std::find_if(gotPickables.begin(), gotPickables.end(), [&](const PickableInfo& p) { return p.name == picked.name; });
        if (held != gotPickables.end()) {
            picked.count += held->count;
            // Erased before the push_back, which could make the iterator invalid.
            gotPickables.erase(held);
        }
        gotPickables.push_back(std::move(picked));
    }
}

bool BattleData::HasBuff(emBuff buff) const { return Has(buffs, buff) || Has(buffsAddtion, buff) || Has(buffsCharactor, buff); }

// Under LackHp, MaxHp isn't offered even to a hero who lacks it.
bool BattleData::CanLearn(emBuff buff) const { return !HasBuff(buff) && !(buff == emBuff::MaxHp && CompareFactor(emBattleFactor::LackHp)); }
std::vector<emBuff> BattleData::TalentsToLearn() const {
    std::vector<emBuff> open;
    // Starts at 1, so the value 0 is never offered as a talent.
    for (int talent = 1; talent < int(emBuff::Count); ++talent)
        if (CanLearn(emBuff(talent))) open.push_back(emBuff(talent));
    return open;
}

// Two lists may name one talent, when a friend's book teaches what this player had chosen. It works once: whether it is new.
static bool Note(const BattleData& run, std::vector<emBuff>& list, emBuff buff) {
    // Asked before the list grows, or the talent would look known each time. One already in
    // another list is still written into this one, so that it remains when the other forgets it.
    const bool known = run.HasBuff(buff);
    if (!Has(list, buff)) list.push_back(buff);
    HeroesAtPlay::ShowTalents();
    return !known;
}

void BattleData::LearnBuff(emBuff buff, bool updateInfo) {
    if (Note(*this, buffs, buff)) OnBuffChange(buff, true, updateInfo);
}

void BattleData::LearnBuffAddition(emBuff buff, bool updateInfo) {
    if (Note(*this, buffsAddtion, buff)) OnBuffChange(buff, true, updateInfo);
}

void BattleData::LearnBuffCharctor(emBuff buff, bool updateInfo) {
    // Unlike the two above, this leaves a known talent out of its own list, and adds none in a
    // networked game's room.
    if (HasBuff(buff) || (GameUtil::IsMultiGame() && DataUtil::IsMultiRoom())) return;
    buffsCharactor.push_back(buff);
    HeroesAtPlay::ShowTalents();
    OnBuffChange(buff, true, updateInfo);
}

void BattleData::ForgetBuff() {
    if (buffs.empty()) return;
    const emBuff buff = buffs.back();
    buffs.pop_back();
    // Asked after the removal: a talent that another list still holds keeps working, and its
    // effect isn't taken back.
    if (!HasBuff(buff)) OnBuffChange(buff, false, true);
    HeroesAtPlay::ShowTalents();
}

void BattleData::ForgetBuffCharactor(emBuff buff) {
    if (!Has(buffsCharactor, buff)) return;
    std::erase(buffsCharactor, buff);
    if (!HasBuff(buff)) OnBuffChange(buff, false, true);
    HeroesAtPlay::ShowTalents();
}

void BattleData::DebugSetBuff(emBuff buff, bool value) {
    // Without a change nothing is applied, so switching on twice doesn't give the effect twice.
    if (value == HasBuff(buff)) return;
    if (value)
        buffsAddtion.push_back(buff);
    else
        std::erase(buffs, buff), std::erase(buffsAddtion, buff);
    HeroesAtPlay::ShowTalents();
    OnBuffChange(buff, value, true);
}

void BattleData::OnBuffChange(emBuff buff, bool isGet, bool updateInfo) {
    // The lists are already changed when this is called, and the hero is changed before the
    // listeners hear of it. With updateInfo false only the listeners are told.
    if (updateInfo) HeroesAtPlay::TalentTurned(*this, buff, isGet);
    OnBuffChanged();
}

int BattleData::GetAdditionAttribute(emRoleAttribute attribute) const {
    // An attribute without an entry counts as 0, and find adds none to the map, as [] would.
    // GetMark works the same way.
    const auto found = attributeAddition.find(attribute);
    return found == attributeAddition.end() ? 0 : found->second;
}

int BattleData::GetMark(const std::string& name) const {
    const auto found = marks.find(name);
    return found == marks.end() ? 0 : found->second;
}

void BattleData::ResetFactorsEffect() {
    // Starts from 2 each time, so repeated calls don't pile up. Cruel alone gives 3, DoubleCritic
    // alone 1, both together 1.5.
    criticRate = 2;
    if (CompareFactor(emBattleFactor::Cruel)) criticRate *= 1.5f;
    if (CompareFactor(emBattleFactor::DoubleCritic)) criticRate *= .5f;
}

void BattleData::SetBadass(bool on) {
    const int badass = int(emGameProperties::Badass);
    // Sets or clears this one bit and leaves the others, such as MultiGame, as they are.
    gameProperties = emGameProperties(on ? int(gameProperties) | badass : int(gameProperties) & ~badass);
}

bool BattleData::IsPassGame() const {
    const ModeTraits mode = ModeTraits::Of(gameMode);
    // Among modes without levels, defence counts as passed at any time and the others don't.
    return mode.HasLevels() ? levelIndex >= mode.last_level : IsDefenceMode();
}

RECORD(WeaponInBattle) { FIELDS(weaponName, weaponItems, additionLevel); }
RECORD(MercenaryInBattle) { FIELDS(mercenaryName, weapon, level); }
RECORD(BattleData) {
    FIELDS(gameMode, gameProperties, levelIndex, branchIndex, criticRate, weapons, hp, energy, hpPercentage, energyPercentage, playerIndex,
           skinIndex, heroLevel, skillIndex, playerJson, buffCount, coinValue, buffs, buffsAddtion, buffsCharactor, gotPickables, mercenary,
           mountName, mountHp, statueIndex, additionStatues, petAdditions, petAdditionSkin, patternMap, marks, factors, furnitureLevel,
           attributeAddition, drinks, isNewGame, isHost, factorsInited, gameId, serverAddress, gameSeed, c08_skill_def_times,
           c13_hurt_hp_count, boss_begin_time, boss_end_time, boss_pass_time_list, boss12_dead, player_dead, pass_boss, killed_br_boss,
           has_weapon, enter_multi_room, passLevelIndexList, customFactors, defenceMode, is_cost_bossrush_ticket);
}
