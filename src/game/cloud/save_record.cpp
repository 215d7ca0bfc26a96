/*
 * Gathers the separate records of a player's progress into one, turns it to and from JSON, and
 * puts it in place of what the device holds. A record starts in CreateNew, CreateFromPlayerPref or
 * Read. CoverPlayerPref is the way back: it replaces and saves the records one after another and
 * names the new owner last. Complete guards both Read and CoverPlayerPref, so a record with gaps
 * is refused before anything on the device changes.
 */
#include "game/cloud/save_record.h"

#include "engine/core/unknown_name.h"
#include "game/account/real_name.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/progress_owner.h"
#include "game/cloud/save_counts.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/setting_data.h"
#include "game/data/saves/task_data.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/lists/game_modes.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/lists/item_kinds.h"
#include "game/foundation/util/log_util.h"
#include "game/lobby/paid_ahead.h"
#include "game/lobby/unopened.h"
#include "game/sandbox/sandbox_maps.h"
#include "game/workshop/slot_window.h"

RECORD(CloudSaveGameData) {
    FIELDS(serialzedVersion, cloudSaveId, gameData, itemData, statisticData, settingData, taskData, maps, sandboxConfig);
}

static std::shared_ptr<UlvoGameData> NewProgress() {
    const auto game = std::make_shared<UlvoGameData>();
    // There must be an entry for each hero: at() below throws if the list is shorter than
    // hero_count.
    const std::vector<RGCharacterInfo> shipped = RGSaveManager::ShippedHeroes();
    for (int i = 0; i < hero_count; ++i) {
        const emHero hero = emHero(i);
        const RGCharacterInfo& info = shipped.at(i);
        // Only the Knight starts unlocked. All heroes start at level 0, with their skins as
        // shipped and only skill 0 of each open, if they have one.
        game->heroUnlock[hero] = hero == emHero::Knight;
        game->heroLevel[hero] = game->heroSkill[hero] = 0;
        for (int skin = 0; skin < int(info.skin_list.size()); ++skin) game->skinLock[hero][skin] = info.skin_list[skin];
        for (int skill = 0; skill < info.skillCount; ++skill) game->heroSkillUnlock[hero][skill] = skill == 0;
    }
    for (int i = 0; i < pet_count; ++i) game->petUnlock[emPet(i)] = emPet(i) == emPet::Cat;
    // CatFood is included as the upper end, so an object placed after it in the enum would get no
    // level here.
    for (int i = 0; i <= int(emRoomObject::CatFood); ++i) game->roomObjectLevel[emRoomObject(i)] = 0;
    // Blank ones take the place of those that the old progress has won.
    for (int i = 0; i < int(emMagicStone::Count); ++i) {
        PassCertificateData& blank = game->certificates.emplace_back();
        blank.magicStone = emMagicStone(i);
        blank.heroName = "Character0_name_skin0";
    }
    return game;
}

// The id stays empty. Once CoverPlayerPref has taken such a record over, the progress is nobody's,
// and ProgressOwner::IsMe() holds for whoever logs in.
std::shared_ptr<CloudSaveGameData> CloudSaveGameData::CreateNew() {
    const auto record = std::make_shared<CloudSaveGameData>();
    record->gameData = NewProgress();
    record->itemData = std::make_shared<ItemData>();
    record->statisticData = std::make_shared<StatisticData>();
    record->settingData = std::make_shared<SettingData>();
    record->taskData = std::make_shared<TaskDatas>();
    record->maps = std::make_shared<SandboxMaps>();
    return record;
}

std::shared_ptr<CloudSaveGameData> CloudSaveGameData::CreateFromPlayerPref() {
    const auto record = std::make_shared<CloudSaveGameData>();
    // The progress is copied, whereas the shared records below go on changing with the game until
    // the record is written out.
    record->gameData = std::make_shared<UlvoGameData>(*UlvoGameData::CreateFromPlayerPref());
    record->itemData = ItemData::Shared();
    record->statisticData = StatisticData::Shared();
    record->settingData = SettingData::Shared();
    record->taskData = TaskDatas::Shared();
    record->maps = SandboxMaps::Shared();
    record->cloudSaveId = ProgressOwner::Id();
    // Progress that has no owner yet goes under the id of the account that is logged in.
    if (record->cloudSaveId.empty()) record->cloudSaveId = CloudSaveUtil::GetSaveId();
    return record;
}

// The maps may be absent, since CoverPlayerPref can do without them. The other five records are
// required, and the progress must also pass its own check.
bool CloudSaveGameData::Complete() const {
    return gameData && gameData->Complete() && itemData && statisticData && settingData && taskData;
}

std::shared_ptr<CloudSaveGameData> CloudSaveGameData::Read(const std::string& json) {
    // An UnknownName has its own handler ahead of the general one, so that the caller can tell a
    // save from a newer version from a damaged one. Other standard exceptions end in null, as an
    // incomplete record does.
    try {
        const std::shared_ptr<CloudSaveGameData> record = JsonUtil::ParseJson<CloudSaveGameData>(json);
        if (record && record->Complete()) return record;
        LogUtil::LogError("The cloud save is incomplete");
    } catch (const UnknownName&) { throw; } catch (const std::exception&) {
        LogUtil::LogError("The cloud save can't be read");  // the error would quote it, and it may hold the player's name
    }
    return nullptr;
}

std::string CloudSaveGameData::ToJson() const { return JsonUtil::ToJson(*this); }

// Without statistics the scope is 0, the same as for a player who hasn't won a run.
int CloudSaveGameData::GetProgressScope() const { return statisticData ? RunsWon(*statisticData) : 0; }

void CloudSaveGameData::CoverPlayerPref() const {
    // This comes before the first change, or a gap found halfway would leave the device with parts
    // of two saves.
    if (!Complete()) throw std::runtime_error("the cloud save is incomplete, and isn't taken over");
    gameData->CoverPlayerPref();
    PaidAhead::ForgetAll();  // the old progress has paid for it, and for these
    Unopened::Forget();
    UISlot::ForgetOwed();
    ItemData::SetData(itemData);
    ItemData::Save();
    StatisticData::SetData(statisticData);
    StatisticData::Save();
    // A copy and not a reference, for SetData below replaces the live settings while the old play
    // time and purchases are still needed.
    const SettingData before = SettingData::data();
    // Also a copy, so that the record keeps its own play times; they are read from it again
    // further down.
    SettingData settings = *settingData;
    // How long somebody has played today is the device's: an older save would bring a child new hours.
    settings.account2ThisDayTime = before.account2ThisDayTime;
    settings.account2ResetAdditionDay = before.account2ResetAdditionDay;
    SettingData::SetData(settings);
    RealNameUtil::MergePurchases(before);  // nor may he buy anew
    // Where a store says who plays they are his own, and come along.
    if (const std::string player = RealNameUtil::AccountId(); RealNameUtil::config()->checkRealnamAfterlogin)
        RealNameUtil::MergePlayedTime(settingData->GetResetAddtionTimeDay(player), settingData->GetThisDayTime(player));
    // Saved only here, so that the merged purchases and play time are written along with the
    // settings.
    SettingData::Save();
    TaskDatas::SetData(taskData);
    TaskDatas::Save();
    TaskDatas::data().FlushDelegate();
    // A save without maps leaves the device's own, which are loaded again.
    if (maps) {
        SandboxMaps::SetData(*maps);
        SandboxMaps::Save(false);
    } else
        SandboxMaps::Load();
    // Last, because Set also saves PlayerSaveData: the new owner is written down once the progress
    // itself has been replaced.
    ProgressOwner::Set(cloudSaveId);
}
