/*
 * Fetches mails once the network's time has been asked for. The newer way sets ConfigManager to
 * mails only and lets it fetch; the older refreshes a folder and raises a flag, upon which
 * MailBoxManager::Update calls ReadFetchedMails. Either way the time listener is removed first,
 * whether or not the time came.
 */
#include "game/cloud/mail_fetch.h"

#include "game/account/net_time.h"
#include "game/cloud/config_documents.h"
#include "game/data/asset_bundle_loader.h"
#include "game/data/remote/server_files.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/util/log_util.h"
#include "game/lobby/item_mail_box.h"

static int time_listener = 0;  // 0: nobody waits for the time

// Whether the time has come.
static bool StopListening(bool success) {
    NetTime::GetNetTimeCallback().Remove(std::exchange(time_listener, 0));
    if (!success) LogUtil::Log("get net time fail");
    return success;
}

void MailBoxUtil::FetchEmail() {
    ItemMailBox::isFetched = true;
    // While one listener waits no second is added, so several calls before the answer lead to one
    // fetch. It is added before the time is asked for, so that even an immediate answer finds it.
    if (!time_listener) time_listener = NetTime::GetNetTimeCallback().Add(NewFetchEmailTest);
    NetTime::UpdateNetTime(AssetBundleLoader::Inst());
}

void MailBoxUtil::NewFetchEmailTest(bool success) {
    if (!StopListening(success)) return;
    ConfigManager::isOnlyFetchEmail = true;
    if (ConfigManager::branch.empty())
        ConfigManager::FetchConfig();
    else
        ConfigManager::AfterFetchChannels();
}

std::string ConfigEmailsConst::LocalFolder() { return ConfigManager::LocalFileRoot() + ServerFolder(); }

void MailBoxUtil::FetchEmailTest(bool success) {
    if (!StopListening(success)) return;
    const auto fetched = [] {
        LogUtil::Log("download remote email success");
        MailBoxManager::Instance().needSolveConfigEmail = true;
    };
    SvrFileASync::MailboxConfig().Refresh(ConfigEmailsConst::ServerFolder() + "/", ConfigManager::LocalFileRoot(), fetched,
                                          [] { LogUtil::Log("download remote email fail"); });
}

void MailBoxUtil::ReadFetchedMails() {
    // A file that can't be read or parsed ends in the log instead of breaking off
    // MailBoxManager::Update.
    try {
        const std::shared_ptr<ConfigEmails> mails =
            JsonUtil::LoadJson<ConfigEmails>(ConfigEmailsConst::LocalFolder() + "/ConfigEmail.json");
        if (!mails || mails->baseEmails.empty()) return LogUtil::Log("remote email file exits but data is empty");
        mails->Deliver();
    } catch (const std::exception& error) { LogUtil::LogError(error.what()); }
}
