/*
 * Counts by name what has been won, found and met, in maps of one record that is read at its first
 * use. Changes go to memory first: those with a save argument write the file when it is true,
 * SavePassObjects writes by itself, and most others leave it to a later Save. The counts' getters
 * answer 0 for unknown names, and the updates build on that. Merge and the copying steps carry
 * counts over from another record or from PlayerSaveData's older numbers.
 */
#include "game/data/saves/statistic_data.h"

#include "game/cloud/mail_box.h"
#include "game/data/saves/battle_data.h"
#include "game/data/saves/item_data.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/saved_record.h"
#include "game/data/saves/task_data.h"
#include "game/data/tables/achieve_infos.h"
#include "game/data/tables/weapon_info.h"
#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/file_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"

RECORD(AchieveInfo) { FIELDS(id, unlock, got_award, has_show); }
RECORD(PassInfo) { FIELDS(game_mode, character, skin, weapon_list, badass, pass_time, cost_time, magic_stone_idx); }
RECORD(PassCertificateData) { FIELDS(magicStone, passLevel, heroName, weapons, complete_time); }
RECORD(StatisticData) {
    FIELDS(object2PassLevel, object2PassTime, object2ObtainTime, event2Count, recordedEvents, passInfo, c02_skill_times, explode_kill_enemy,
           one_pounch_kill_boss_count, achieve_record, alreadyGetEmails, alreadyGetRemoteEmails, _pass_history_list, _hero_init_weapons,
           maxDefenceWave);
}

namespace {

// Runs on each record that is put in place, read or handed over, so null entries don't outlast the
// step from file to game.
void DropEmptyMails(StatisticData& read) {
    for (Mails* mails : {&read.alreadyGetEmails, &read.alreadyGetRemoteEmails}) std::erase(*mails, nullptr);
}

SavedRecord<StatisticData> saved{{.name = "statistic.data",
                                  .key = "save_statistic_password",
                                  .reported_as = "Statistic",
                                  .ever_written = &PlayerSaveData::has_statistic_data,
                                  .was_masked = true},
                                 StatisticData::NewData,
                                 DropEmptyMails};

// Looks without adding: a missing name gives V(), which is 0 for a count and empty text for a
// string.
template <class V> V Of(const OrderedMap<std::string, V>& values, const std::string& name) {
    const auto at = values.find(name);
    return at == values.end() ? V() : at->second;
}
int OldCount(const std::string& name) { return PlayerSaveData::GetInt("score_" + name); }

}  // namespace

StatisticData& StatisticData::data() { return saved.Data(); }
std::shared_ptr<StatisticData> StatisticData::Shared() { return saved.Shared(); }
void StatisticData::SetData(std::shared_ptr<StatisticData> other) { saved.Set(std::move(other)); }
void StatisticData::NewData() {
    Log("Statistic file doesn't exist, create new one. ");
    saved.Renew();
}
void StatisticData::Save() { saved.Save(); }

emPassGameLevel StatisticData::GetPassLevel(const std::string& name) const { return Of(object2PassLevel, name); }
int StatisticData::GetPassTime(const std::string& name) const { return Of(object2PassTime, name); }
int StatisticData::GetObtainTime(const std::string& name) const { return Of(object2ObtainTime, name); }
int StatisticData::GetEventCount(const std::string& name) const { return Of(event2Count, name); }

void StatisticData::SavePassObjects(emPassGameLevel level, const std::vector<std::string>& names) {
    if (level == emPassGameLevel::Not) return;
    for (const std::string& name : names) {
        WeaponPassCheck(name);
        // The best level stays. Here max compares the enumerators by value, so a harder level must
        // keep the larger one.
        object2PassLevel[name] = std::max(GetPassLevel(name), level);
        ++object2PassTime[name];
    }
    Save();
}
// A weapon that won a run must have been found; if no find was counted, it gets one. A count of 3
// stays 3.
void StatisticData::WeaponPassCheck(const std::string& name) {
    if (name.starts_with("weapon_") && GetObtainTime(name) == 0) object2ObtainTime[name] = 1;
}

void StatisticData::AddObtainTimes(const std::string& name, int count, bool save) {
    if (BattleData::data().IsSandbox()) return;
    object2ObtainTime[name] += count;
    if (save) Save();
}
void StatisticData::AddEventCount(const std::string& name, int count, bool save) {
    if (BattleData::data().IsSandbox()) return;
    event2Count[name] += count;
    if (save) Save();
}
void StatisticData::SetEventCount(const std::string& name, int count, bool save) {
    if (BattleData::data().IsSandbox()) return;
    event2Count[name] = count;
    if (save) Save();
}
void StatisticData::RecordEvent(const std::string& name, bool save) {
    if (BattleData::data().IsSandbox() || IsEventRecord(name)) return;
    recordedEvents.push_back(name);
    if (save) Save();
}
bool StatisticData::IsEventRecord(const std::string& name) const {
    return std::find(recordedEvents.begin(), recordedEvents.end(), name) != recordedEvents.end();
}

void StatisticData::UpdatePassInfoStr(const std::string& key, const std::string& text, bool save) {
    passInfo[key] = text;
    if (save) Save();
}
std::string StatisticData::GetPassInfoStr(const std::string& key) const { return Of(passInfo, key); }

void StatisticData::AddNewPassHistory(const PassInfo& run) {
    _pass_history_list.push_back(run);
    while (_pass_history_list.size() > 3) _pass_history_list.erase(_pass_history_list.begin());
}

AchieveInfo& StatisticData::UpdateAchievementRecord(int id, const AchievementInfo*) {
    AchieveInfo& record = achieve_record[id];
    record.id = id;
    return record;
}
// Asking is enough to add a record for an id without one, so this can change what the next Save
// writes.
AchieveInfo& StatisticData::GetAchievementRecordById(int id) {
    if (!achieve_record.contains(id)) return UpdateAchievementRecord(id, AchieveInfos::info().GetAchievementInfoById(id));
    return achieve_record[id];
}
void StatisticData::AchievementGotAward(int id, bool save) {
    AchieveInfo& record = GetAchievementRecordById(id);
    record.got_award = record.has_show = true;
    if (save) Save();
}

// Maximum, not sum: 3 here and 5 there give 5, and merging the same record again changes nothing.
// Only the four maps below take part; events, achievements, mails and the rest stay as they are
// here.
void StatisticData::Merge(const StatisticData* other) {
    if (!other) return;
    // The presence test lets a new name take the other's value as it is, without a comparison with
    // the 0 that [] would add.
    const auto raise = [](auto& mine, const auto& theirs) {
        for (const auto& [name, value] : theirs) mine[name] = mine.contains(name) ? std::max(mine[name], value) : value;
    };
    raise(object2PassLevel, other->object2PassLevel);
    raise(object2PassTime, other->object2PassTime);
    raise(object2ObtainTime, other->object2ObtainTime);
    raise(event2Count, other->event2Count);
}

void StatisticData::CopyFromGame() {
    const auto take = [&](const std::string& name) {
        if (const int count = std::max(OldCount(name), GetObtainTime(name)); count >= 1) object2ObtainTime[name] = count;
    };
    const TaskInfo& enemies = TaskInfo::info();
    for (const auto* list : {&enemies.enemyTasks1, &enemies.enemyTasks2, &enemies.enemyTasks3})
        for (const TaskEnemyRow& row : *list) take(row.enemyId);
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons) take(row.name);
    const ItemData& items = ItemData::data();
    for (const std::shared_ptr<PlantInfo>& plant : items.plants)
        if (plant && !plant->plantName.empty()) object2ObtainTime[plant->plantName] = std::max(GetObtainTime(plant->plantName), 1);
    // A seed counts for its plant: the name is cut before "_seed", and one without that part is
    // kept whole. A plant that the step above has set to 1 rises to 4 with four seeds.
    for (const auto& [seed, count] : items.seeds) {
        const std::string plant = seed.substr(0, seed.find("_seed"));
        object2ObtainTime[plant] = std::max(GetObtainTime(plant), count);
    }
    ResetPassTimes();
    Save();
}
// Adds the two counts: 4 old and 3 new give 7. A second call would add the 4 again, to 11, so it
// must run once.
void StatisticData::CopyAddtionFromGame() {
    for (const TaskEnemyRow& row : TaskInfo::info().enemyTasksAddition)
        if (const int count = OldCount(row.enemyId) + GetObtainTime(row.enemyId); count >= 1) object2ObtainTime[row.enemyId] = count;
}
// Adds the old count only while it is larger than the new one: 5 old and 2 new give 7. A repeat
// finds 5 below 7 and does nothing.
void StatisticData::CopyAddtionFromGame2() {
    for (const TaskEnemyRow& row : TaskInfo::info().enemyTasksAddition)
        if (const int old = OldCount(row.enemyId); old > GetObtainTime(row.enemyId)) object2ObtainTime[row.enemyId] += old;
}
void StatisticData::RestoreWeaponTimes() {
    for (const WeaponInfoRow& row : WeaponInfo::info().weapons)
        if (const int old = OldCount(row.name); old > GetObtainTime(row.name)) object2ObtainTime[row.name] += old;
}
// Sums the wins of every hero in skins 0 to 7, but counts hard ones by pair: Knight0 with five
// wins, its best level Badass, adds 5 to won and 1 to won_hard. Neither total can fall, since the
// larger number is kept.
void StatisticData::ResetPassTimes() {
    int won = 0, won_hard = 0;
    for (int hero = 0; hero < hero_count; ++hero)
        for (int skin = 0; skin < 8; ++skin) {
            const std::string name = NameOf(emHero(hero)) + std::to_string(skin);
            won += GetPassTime(name);
            won_hard += GetPassLevel(name) == emPassGameLevel::Badass;
        }
    event2Count["pass"] = std::max(won, GetEventCount("pass"));
    event2Count["pass_badass"] = std::max(won_hard, GetEventCount("pass_badass"));
}
