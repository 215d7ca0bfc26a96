// The agent's two deeds: the server's save takes the place of the device's progress, or the other way round.
#include <algorithm>

#include "game/account/account_settings.h"
#include "game/account/login_api.h"
#include "game/cloud/cloud_save_agent.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/kept_progress.h"
#include "game/cloud/plausibility_report.h"
#include "game/cloud/real_name_transfer.h"
#include "game/cloud/save_record.h"
#include "game/cloud/save_summary.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/debug/log_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/io/zip_helper.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/restore_role.h"

namespace {

using Keys = std::vector<std::string>;  // of products that were paid for

constexpr StoredText device_save_id{CloudSaveGameData::SaveIdKey};

bool SameOwner(const CloudSaveGameData& local, const CloudSaveGameData& cloud) {
    return local.cloudSaveId.empty() || local.cloudSaveId == cloud.cloudSaveId;
}

Keys UnitedPurchases(const CloudSaveGameData& cloud, const CloudSaveGameData& local) {
    Keys united;
    for (const CloudSaveGameData* record : {&cloud, &local})
        for (const std::string& key : record->itemData->restoreKeys)
            if (!std::ranges::count(united, key)) united.push_back(key);
    return united;
}

std::string DescribeNewPurchases(Keys keys, const Keys& known) {
    std::erase_if(keys, [&](const std::string& key) { return std::ranges::count(known, key) > 0; });
    const auto count = [&](auto is) { return std::size_t(std::ranges::count_if(keys, is)); };
    return ListCounts({{"cloudsave/heroes", count([](const std::string& key) { return RestoreRole::key2Hero().contains(key); })},
                       {"cloudsave/skins", count([](const std::string& key) { return RestoreRole::key2Skin().contains(key); })},
                       {"cloudsave/skills", count([](const std::string& key) { return key.starts_with("skill"); })},
                       {"cloudsave/pots", count([](const std::string& key) { return key.find("plantpot_") != key.npos; })},
                       {"cloudsave/reborn_card", count([](const std::string& key) { return key == "reborn_card"; })}});
}

}  // namespace

bool CloudSaveAgent::saveIdValid() {
    const std::string id = device_save_id;
    return id.empty() || id == CloudSaveUtil::GetSaveId();
}

// --- Down ---

void CloudSaveAgent::LoadGame() {
    if (!loadedGameData && (!has_no_save || saveIdValid())) return ShowMessage(Say("cloudsave_fetch_fail"));
    const Record cloud = loadedGameData ? loadedGameData : CloudSaveGameData::CreateNew();
    const Record local = CloudSaveGameData::CreateFromPlayerPref();
    const CloudSaveExtraData loss = CloudSaveExtraData::CreateExtraData(*local) - CloudSaveExtraData::CreateExtraData(*cloud);
    const bool keeps_purchases = EmailUrl::emailUrl().IsDownloadMergeCharegePoint && SameOwner(*local, *cloud);
    const std::string lost = keeps_purchases ? loss.GetExceptRMBPayDescribe() : loss.ToString();
    if (!loadedGameData) {
        const std::string gone = ListCounts(
            {{"cloudsave/lost_gems", std::size_t(std::max(loss.Gem, 0))}, {"cloudsave/lost_wins", std::size_t(local->GetProgressScope())}});
        const std::string all = gone.empty() || lost.empty() ? gone + lost : gone + Say("cloudsave/comma") + lost;
        return Ask(Format(Say(all.empty() ? "cloudsave/really_begin_anew" : "cloudsave/really_begin_anew_and_lose"), {all}),
                   [this, cloud] { Apply(cloud, "cloudsave/begun_anew"); });
    }
    const std::string behind = cloud->GetProgressScope() < CloudSaveExtraData::GetPassTimes() ? Say("cloudsave/cloud_behind") : "";
    Ask(lost.empty() ? Format(Say("cloudsave/really_load"), {behind}) : Format(Say("cloudsave/really_load_and_lose"), {lost, behind}),
        [this, cloud] { Apply(cloud, "cloudsave/loaded"); });
}

void CloudSaveAgent::Apply(const Record& cloud, const char* done) {
    if (!uiTitle->awake) return;
    if (!KeepProgressAside()) return ShowMessage(Say("cloudsave/no_room_to_keep"));
    const bool merges = EmailUrl::emailUrl().IsDownloadMergeCharegePoint;
    if (const Record local = CloudSaveGameData::CreateFromPlayerPref(); merges && SameOwner(*local, *cloud)) {
        cloud->itemData->restoreKeys = UnitedPurchases(*cloud, *local);
        cloud->gameData->fishChip = std::max(cloud->gameData->fishChip, local->gameData->fishChip);
    }
    loadedGameData = cloud;
    cloud->CoverPlayerPref();
    if (merges) RestoreRole::ReplayPurchases(cloud->gameData->fishChip);
    RGSaveManager::Inst()->Init();
    windowSave->FlushLocal();
    windowSave->OfferUpload(false);
    windowSave->Offer(UIWindowCloudSave::Download::none);
    ShowMessage(Say(done), 4);
    CheckRealNameAfterDownload();
}

// --- Up ---

void CloudSaveAgent::SaveGame() {
    if (LoginApi::Inst()->IsSaveServerNull()) return;
    savingData = CloudSaveGameData::CreateFromPlayerPref();
    const bool behind = loadedGameData && savingData->GetProgressScope() < loadedGameData->GetProgressScope();
    const Keys &own = savingData->itemData->restoreKeys, known = loadedGameData ? loadedGameData->itemData->restoreKeys : Keys();
    const bool bought_more = own.size() > known.size() && savingData->cloudSaveId == CloudSaveUtil::GetSaveId();
    const std::string bought = bought_more ? DescribeNewPurchases(own, known) : "";
    const auto upload = [this] { Upload(); };
    if (bought.empty()) return Ask(Format(Say("cloudsave/really_save"), {behind ? Say("cloudsave/device_behind") : ""}), upload);
    const auto check_progress = [=, this] {
        if (behind)
            Ask(Say("cloudsave_second_confirm_save"), upload);
        else
            Upload();
    };
    Ask(Format(Say("cloudsave/new_purchases"), {bought}), check_progress, false);
}

void CloudSaveAgent::Upload() {
    if (!MayAskServer()) return;
    const EmailUrl& settings = EmailUrl::emailUrl();
    if (settings.isNeedChangeOverlap) FixChannelPrefix(*savingData);
    if (savingData->cloudSaveId != CloudSaveUtil::GetSaveId()) {
        LogUtil::Log("The save is " + savingData->cloudSaveId + "'s, not " + CloudSaveUtil::GetSaveId() + "'s");
        return ShowMessage(Say("cloudsave/not_this_account"));
    }
    if (settings.IsUploadMergeCharegePoint) {
        if (loadedGameData && SameOwner(*savingData, *loadedGameData)) {
            savingData->itemData->restoreKeys = UnitedPurchases(*loadedGameData, *savingData);
            ItemData::Save();
            PlayerSaveData::fish_chips_count = std::max(savingData->gameData->fishChip, loadedGameData->gameData->fishChip);
        }
        RestoreRole::ReplayPurchases(PlayerSaveData::fish_chips_count);
    }

    savingData = CloudSaveGameData::CreateFromPlayerPref();
    const std::string json = savingData->ToJson(), summary = JsonUtil::ToJson(CloudSaveExtraData::CreateExtraData(*savingData));
    const auto answered = [this, json](Err result) {
        if (result != Err::Success) return onSaveGameFail(result);
        onSaveGameSuccess();
        onLoadGameSuccess(json);
    };
    windowSave->SetLoadText(Say("cloudsave_saving"));
    windowSave->Await(windowSave->object(), "cloudsave_save_fail");
    const Ref<LoginApi> api = LoginApi::Inst();
    api->UploadSave(ZipHelper::Compress(json, 0, int(json.size())), summary, WhileAlive(this, answered));
    api->CheckForbid(savingData->gameData->gems, 0, CloudSaveSundry::CreateCloudSaveSundry(*savingData).ToJson());
}

void CloudSaveAgent::onSaveGameSuccess() {
    windowSave->EndWait();
    ShowMessage(Say("cloudsave_save_success"));
    if (!std::string(device_save_id).empty()) return;
    device_save_id = savingData->cloudSaveId;
    PlayerSaveData::Save();
}

void CloudSaveAgent::onSaveGameFail(Err result) {
    windowSave->EndWait();
    windowSave->SetLoadText(Say("cloudsave_save_fail"));
    ShowMessage(FailureText("cloudsave_save_fail", result));
}

// Builds have differed in whether the store's name stands once or twice before its user's id.
void CloudSaveAgent::FixChannelPrefix(CloudSaveGameData& localData) {
    const std::string local = localData.cloudSaveId, expected = CloudSaveUtil::GetSaveId();
    if (local.empty() || local == expected || !(local.ends_with(expected) || expected.ends_with(local))) return;
    LogUtil::LogError("FixChannelPrefix !!Before " + local + " ,after " + expected);
    device_save_id = localData.cloudSaveId = expected;
    CloudSaveUtil::ClearCache();
}
