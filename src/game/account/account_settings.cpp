/*
 * Keeps one set of account settings in memory and loads it on first use. A missing file, an empty
 * document and an exception while reading all lead to Default, the last two with a logged error. A
 * set given to SetConfigEmail replaces what was loaded until Forget. A reference from emailUrl
 * must not be used after Forget, which destroys the object.
 */
#include "game/account/account_settings.h"

#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/script_localization.h"

RECORD(EmailUrl) {
    FIELDS(emailUrlData, ContactQQs, isAutoGotoUrl, isCheckFrequentClick, checkLockTimeDistance, checkLockCount, freezeTime,
           IsDownloadMergeCharegePoint, IsUploadMergeCharegePoint, PingRate, pingInterval, isNeedChangeOverlap);
}

static std::optional<EmailUrl> current;

EmailUrl EmailUrl::Default() {
    EmailUrl settings;
    for (const char* provider : {"qq", "163", "gmail", "126", "sina", "sohu", "hotmail", "Outlook"})
        settings.emailUrlData[provider] = BuildSettings::Text(std::string("mail_page_") + provider);
    settings.ContactQQs = {BuildSettings::Text("support_contact")};
    settings.isAutoGotoUrl = settings.isCheckFrequentClick = true;
    settings.checkLockTimeDistance = 5;
    settings.checkLockCount = 3;
    settings.freezeTime = 5;
    settings.pingInterval = 15;
    return settings;
}

static EmailUrl ReadSettings() {
    const std::string path = EmailUrlConst::Path() + "/config.json";
    if (!Files::Exists(path)) return EmailUrl::Default();
    try {
        if (const std::shared_ptr<EmailUrl> settings = JsonUtil::LoadJson<EmailUrl>(path)) return *settings;
        LogError(path + " holds no settings");
    } catch (const std::exception& error) { LogError(path + " can't be read: " + error.what()); }
    return EmailUrl::Default();
}

EmailUrl& EmailUrl::emailUrl() { return current ? *current : current.emplace(ReadSettings()); }
void EmailUrl::SetConfigEmail(const EmailUrl& settings) { current = settings; }
void EmailUrl::Forget() { current.reset(); }

std::string EmailUrl::MailPage(const std::string& domain) const {
    // The word may stand anywhere in the domain, and the first row that fits wins.
    for (const auto& [provider, page] : emailUrlData)
        if (domain.find(provider) != domain.npos) return page;
    return {};
}

std::string EmailUrl::GetQQString() {
    // A reference, so the shuffle below stays in the settings.
    std::vector<std::string>& contacts = emailUrl().ContactQQs;
    const int count = int(contacts.size());
    if (count < 2) return count == 0 ? "" : contacts[0];
    if (count == 2) return contacts[0] + ScriptLocalization::Get("account/or") + contacts[1];
    // With 3 contacts, one drawn at random goes to index 2, then one to index 1. These are the two
    // places read below, so the same entry is not named twice.
    for (int end = count; end > count - 2; --end) std::swap(contacts[Random::Range(0, end)], contacts[end - 1]);
    return contacts[count - 1] + ScriptLocalization::Get("account/or") + contacts[count - 2];
}
