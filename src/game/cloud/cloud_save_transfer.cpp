// The agent's two deeds: the server's save takes the place of the device's progress, or the other way round.
#include <algorithm>

#include "game/account/account_settings.h"
#include "game/account/login_api.h"
#include "game/cloud/cloud_save_agent.h"
#include "game/cloud/cloud_save_util.h"
#include "game/cloud/kept_progress.h"
#include "game/cloud/plausibility_report.h"
#include "game/cloud/real_name_transfer.h"
#include "game/cloud/save_loss.h"
#include "game/cloud/save_record.h"
#include "game/cloud/save_summary.h"
#include "game/data/saves/player_save_data.h"
#include "game/data/saves/save_manager.h"
#include "game/data/saves/ulvo_game_data.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/io/zip_helper.h"
#include "game/foundation/util/log_util.h"
#include "game/screens/account/cloud_save_window.h"
#include "game/screens/title/title.h"
#include "game/sdk/restore_role.h"
#include "protocol/digests.h"

namespace {

using Keys = std::vector<std::string>;  // of products that were paid for

// A local record without an id counts as belonging to any account, so progress that nobody owns
// yet can be merged with the account's save. The order of the arguments matters, as an empty id is
// accepted only on the local side. Local "" against cloud "shop_1" is true, "shop_1" against
// "shop_2" is false.
bool SameOwner(const CloudSaveGameData& local, const CloudSaveGameData& cloud) {
    return local.cloudSaveId.empty() || local.cloudSaveId == cloud.cloudSaveId;
}

// Each key comes out once, the cloud's first and then the local ones that are new: cloud {a, b}
// and local {b, c} give {a, b, c}.
Keys UnitedPurchases(const CloudSaveGameData& cloud, const CloudSaveGameData& local) {
    Keys united;
    for (const CloudSaveGameData* record : {&cloud, &local})
        for (const std::string& key : record->itemData->restoreKeys)
            if (!std::ranges::count(united, key)) united.push_back(key);
    return united;
}

// The list is taken by value because the known keys are struck from it before the rest is counted
// by kind. A key that fits none of the kinds below goes unmentioned.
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

// --- Down ---

void CloudSaveAgent::LoadGame() { AskToDownload(""); }

void CloudSaveAgent::AskToDownload(const std::string& news) {
    // Only a definite answer that the server holds nothing, together with progress that isn't this
    // player's, allows a fresh start. A save that exists but can't be read leaves its digest in
    // held, so HoldsNothing is false and the next line refuses.
    const bool begins_anew = HoldsNothing() && !saveIdValid();
    if (!loadedGameData && !begins_anew) return ShowMessage(Say("cloudsave_fetch_fail"));
    const Record cloud = loadedGameData ? loadedGameData : CloudSaveGameData::CreateNew();
    const Record local = CloudSaveGameData::CreateFromPlayerPref();
    const std::string lost = WhatGoesHere(*local, *cloud, EmailUrl::emailUrl().IsDownloadMergeCharegePoint && SameOwner(*local, *cloud));
    const bool behind = cloud->GetProgressScope() < CloudSaveExtraData::GetPassTimes();
    const std::string warning = news + (behind ? Say("cloudsave/cloud_behind") : "");
    const std::string term = begins_anew ? "cloudsave/really_begin_anew" : "cloudsave/really_load";
    const std::string question = lost.empty() ? Format(Say(term), {warning}) : Format(Say(term + "_and_lose"), {lost, warning});
    // The page may have been open for long: what comes is what the server holds now, or it is asked anew.
    const auto unless_changed = [=, this, shown = held] {
        // shown is the digest from the time of the question, while held is read after the new
        // fetch. If they differ, the player is asked again about the newer save; if they agree,
        // the very record that he was asked about is applied.
        if (held != shown) return AskToDownload(Say("cloudsave/changed_meanwhile"));
        Apply(cloud, begins_anew ? "cloudsave/begun_anew" : "cloudsave/loaded");
    };
    Ask(question, [=, this] { FetchGame(unless_changed); });
}

// The order of the steps matters: the old progress is put aside first, and nothing is touched if
// that fails. The local record is read before CoverPlayerPref writes over it, and purchases are
// replayed only once the new progress is in place.
void CloudSaveAgent::Apply(const Record& cloud, const char* done) {
    if (!uiTitle->awake) return;
    if (!KeepProgressAside()) return ShowMessage(Say("cloudsave/no_room_to_keep"));
    const bool merges = EmailUrl::emailUrl().IsDownloadMergeCharegePoint;
    if (const Record local = CloudSaveGameData::CreateFromPlayerPref(); merges && SameOwner(*local, *cloud)) {
        // The merge changes the shared record itself before it is written out, so that purchases
        // and chips known only to this device survive. Chips aren't added up, the larger count
        // wins: 120 in the cloud and 200 here leave 200.
        cloud->itemData->restoreKeys = UnitedPurchases(*cloud, *local);
        cloud->gameData->fishChip = std::max(cloud->gameData->fishChip, local->gameData->fishChip);
    }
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

void CloudSaveAgent::SaveGame() { AskToUpload(""); }

// Runs before the question and again once it is confirmed. It needs savingData to be set. The
// prefix is mended before the ids are compared, since mending can change the record's id.
bool CloudSaveAgent::MayUpload() {
    if (!MayAskServer()) return false;
    if (EmailUrl::emailUrl().isNeedChangeOverlap) FixChannelPrefix(*savingData);
    if (savingData->cloudSaveId == CloudSaveUtil::GetSaveId()) return true;
    LogUtil::Log("The save is " + savingData->cloudSaveId + "'s, not " + CloudSaveUtil::GetSaveId() + "'s");
    return ShowMessage(Say("cloudsave/not_this_account")), false;
}

void CloudSaveAgent::AskToUpload(const std::string& news) {
    if (LoginApi::Inst()->IsSaveServerNull()) return;
    if (!hasFetchData) return ShowMessage(Say("cloudsave_fetch_fail"));
    savingData = CloudSaveGameData::CreateFromPlayerPref();
    if (!MayUpload()) return;
    const Keys &own = savingData->itemData->restoreKeys, known = loadedGameData ? loadedGameData->itemData->restoreKeys : Keys();
    const std::string bought = own.size() > known.size() ? DescribeNewPurchases(own, known) : "";
    std::string warning = news;
    // An unreadable save has a digest but no record, so its contents can't be listed and the
    // player is told only that it is damaged.
    if (loadedGameData) {
        const bool merges = EmailUrl::emailUrl().IsUploadMergeCharegePoint && SameOwner(*savingData, *loadedGameData);
        const std::string lost = WhatGoes(*loadedGameData, *savingData, merges);
        if (savingData->GetProgressScope() < loadedGameData->GetProgressScope()) warning += Say("cloudsave/device_behind");
        if (!lost.empty()) warning += Format(Say("cloudsave/cloud_loses"), {lost});
    } else if (!held.empty())
        warning += Say("cloudsave/cloud_damaged");
    const std::string question = HoldsNothing() ? Say("cloudsave/really_save_first") : Format(Say("cloudsave/really_save"), {warning});
    // held is copied along with the question, so Upload names the save whose loss was agreed to
    // even if held changes before the player answers.
    Ask((bought.empty() ? "" : Format(Say("cloudsave/new_purchases"), {bought}) + "\n") + question,
        [this, replaced = held] { Upload(replaced); });
}

void CloudSaveAgent::Upload(const std::string& replaced) {
    if (!MayUpload()) return;
    const EmailUrl& settings = EmailUrl::emailUrl();
    if (settings.IsUploadMergeCharegePoint) {
        if (loadedGameData && SameOwner(*savingData, *loadedGameData)) {
            savingData->itemData->restoreKeys = UnitedPurchases(*loadedGameData, *savingData);
            ItemData::Save();
            // The larger count wins here too: 90 on the device and 150 in the cloud make 150. It
            // goes to the device's progress and not into savingData, which is one reason why the
            // record is built again below.
            PlayerSaveData::fish_chips_count = std::max(savingData->gameData->fishChip, loadedGameData->gameData->fishChip);
        }
        RestoreRole::ReplayPurchases(PlayerSaveData::fish_chips_count);
    }

    savingData = CloudSaveGameData::CreateFromPlayerPref();
    const std::string json = savingData->ToJson(), summary = JsonUtil::ToJson(CloudSaveExtraData::CreateExtraData(*savingData));
    // The digest is taken from the packed bytes that are sent, not from the JSON. After a success
    // it goes to onLoadGameSuccess together with the JSON, so the agent learns the server's new
    // state without another fetch.
    const std::string packed = ZipHelper::Compress(json, 0, int(json.size())), digest = protocol::Md5(packed);
    const auto answered = [=, this](Err result) {
        // An answer of either kind settles this upload. Digests whose answer never came stay in
        // the list, and onSaveGameFail compares against them.
        std::erase(unanswered, digest);
        if (result != Err::Success) return onSaveGameFail(result);
        onSaveGameSuccess();
        onLoadGameSuccess(json, digest);
    };
    windowSave->SetLoadText(Say("cloudsave_saving"));
    windowSave->Await(windowSave->object(), "cloudsave/no_answer", 15, false);
    // Noted before the request goes out, so that the answer finds the digest there to erase.
    unanswered.push_back(digest);
    const Ref<LoginApi> api = LoginApi::Inst();
    api->UploadSave(packed, summary, replaced, WhileAlive(this, answered));
    api->CheckForbid(savingData->gameData->gems, 0, CloudSaveSundry::CreateCloudSaveSundry(*savingData).ToJson());
}

// Progress without an owner becomes this account's with its first successful upload; an owner that
// is already set stays.
void CloudSaveAgent::onSaveGameSuccess() {
    windowSave->EndWait();
    ShowMessage(Say("cloudsave_save_success"));
    if (ProgressOwner::Id().empty()) ProgressOwner::Set(savingData->cloudSaveId);
}

void CloudSaveAgent::onSaveGameFail(Err result) {
    windowSave->EndWait();
    if (result == Err::Data_repeat) {  // another save than the one that the player has agreed to lose
        // An earlier upload may have arrived although its answer was lost. Then the freshly
        // fetched held matches one of the digests copied here, and no question is put. Otherwise
        // the player is asked again, this time about the save that the server holds now.
        const auto ask_again = [this, mine = unanswered] {
            if (!std::ranges::count(mine, held)) AskToUpload(Say("cloudsave/changed_meanwhile"));
        };
        return FetchGame(ask_again);
    }
    if (result == Err::Offline) LoseLogin();
    windowSave->SetLoadText(Say("cloudsave_save_fail"));
    ShowMessage(FailureText("cloudsave_save_fail", result));
}

// Builds have differed in whether the store's name stands once or twice before its user's id.
void CloudSaveAgent::FixChannelPrefix(CloudSaveGameData& localData) {
    const std::string local = localData.cloudSaveId, expected = CloudSaveUtil::GetSaveId();
    // One id must be the ending of the other: with "shop_42" expected, "shop_shop_42" is
    // rewritten, while "shop_43" is left as it is.
    if (local.empty() || local == expected || !(local.ends_with(expected) || expected.ends_with(local))) return;
    LogUtil::LogError("FixChannelPrefix !!Before " + local + " ,after " + expected);
    ProgressOwner::Set(localData.cloudSaveId = expected);
    CloudSaveUtil::ClearCache();
}
