/*
 * Puts the contents of several configuration documents to use: mails go to the mailbox, a privacy
 * text gets its links, and adverts are combined with those already known. The adverts can replace,
 * extend or update the present list, and each of these ways ends in PromotionConfig::Use. The
 * field lists at the end name the members that belong to each document.
 */
#include "game/cloud/config_documents.h"

#include "game/foundation/content/build_settings.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/script_localization.h"
#include "game/foundation/util/log_util.h"

void ConfigEmails::Deliver() const {
    if (baseEmails.empty()) return;
    // The list is written out as JSON again and hashed, so the text must match character for
    // character what TargetValue was made from. On a mismatch no mail at all is delivered.
    if (CryptUtil::GetMD5(JsonUtil::ToJson(baseEmails)) != TargetValue) return LogUtil::Log("change md5");
    std::vector<std::pair<Mail, std::int64_t>> mails;
    for (const ConfigEmail& mail : baseEmails) mails.emplace_back(std::make_shared<BaseEmail>(mail.Key), mail.Value);
    MailBoxManager::Instance().TryAddRemoteEmail(mails);
}
void EmailConfig::AddConfig() { configEmails.Deliver(); }

std::string linkData::Word() const { return ScriptLocalization::Get(display, display); }

PrivatePrivacyConfig::PrivatePrivacyConfig() : IConfig("NewDynamicConfig.PrivatePrivacyConfig") {
    IsForceOrAdd = true;
    LinkTo(BuildSettings::Text("privacy_site"));
}

// Replaces the whole list. The first value of an entry is the key that TryGetUrl looks for, the
// last is the term whose translation is searched for in the text.
void PrivatePrivacyConfig::LinkTo(const std::string& site) {
    linkDataList = {{"useragreement", site + "/privacynotice/useragreement/", "privacy/useragreement"},
                    {"privacynotice", site + "/privacy-notice/", "privacy/privacynotice"},
                    {"childPrivacynotice", site + "/privacynotice/child-privacynotice/", "privacy/childPrivacynotice"}};
}

std::string PrivatePrivacyConfig::GetContentWithUrlData() {
    std::string text = ScriptLocalization::Get(config()->content, config()->content);
    for (const linkData& link : config()->linkDataList) {
        const std::string word = link.Word(), shown = "<a href=" + link.nameKey + ">" + word + "</a>";
        // The search goes on behind the inserted link, otherwise it would find the same word
        // inside it for ever. For "Terms" with the key useragreement the result is <a
        // href=useragreement>Terms</a>. An empty word is skipped, since it would match at every
        // position.
        for (std::size_t at = 0; !word.empty() && (at = text.find(word, at)) != text.npos; at += shown.size())
            text.replace(at, word.size(), shown);
    }
    return text;
}

// On false, url is left empty, whatever it held before.
bool PrivatePrivacyConfig::TryGetUrl(const std::string& key, std::string& url) {
    url.clear();
    for (const linkData& link : config()->linkDataList)
        if (link.nameKey == key) return url = link.link, true;
    return false;
}

void PromotionConfig::Use(std::vector<PromotionInfo> infos) const {
    if (!infos.empty()) LogUtil::Log(infos.front().rewardTitle);
    PromotionInfo::SetPromotionInfos(std::move(infos));
    PromotionInfo2::SetPromotionInfo2Path(ConfigManager::LocalFileRoot() + MyLocalConfigPath);
}

void PromotionConfig::ForceConfig() { Use(promotionInfos); }

// An advert whose gameId is already known is left out whatever its version, so this way never
// updates one.
void PromotionConfig::AddConfig() {
    const std::vector<PromotionInfo> known = PromotionInfo::infos();
    std::vector<PromotionInfo> all = known;
    for (const PromotionInfo& info : promotionInfos)
        if (std::none_of(known.begin(), known.end(), [&](const PromotionInfo& one) { return one.gameId == info.gameId; }))
            all.push_back(info);
    Use(std::move(all));
}

// A newer advert takes the older one's place, at the end.
void PromotionConfig::MergeConfig() {
    std::vector<PromotionInfo> all = PromotionInfo::infos();
    for (const PromotionInfo& info : promotionInfos) {
        const auto known = std::find_if(all.begin(), all.end(), [&](const PromotionInfo& one) { return one.gameId == info.gameId; });
        // An equal version counts as known: with version 3 present, an incoming 3 is skipped and a
        // 4 replaces it.
        if (known != all.end() && known->adVersion >= info.adVersion) continue;
        if (known != all.end()) all.erase(known);
        all.push_back(info);
    }
    Use(std::move(all));
}

RECORD(ConfigEmail) { FIELDS(Key, Value); }
RECORD(ConfigEmails) { FIELDS(baseEmails, TargetValue); }
RECORD(linkData) { FIELDS(nameKey, link, display); }

CLASS(BoardCastConfig, IConfig) { FIELDS(dynamicConfig); }
CLASS(CloudSaveConfig, IConfig) { FIELDS(emailUrl); }
CLASS(EmailConfig, IConfig) { FIELDS(configEmails); }
CLASS(ErrorCodeConfig, IConfig) { FIELDS(csvText); }
CLASS(PrivatePrivacyConfig, IConfig) { FIELDS(showTag, needShow, content, contentfontSize, topValue, linkDataList); }
CLASS(PromotionConfig, IConfig) { FIELDS(promotionInfos); }
