/*
 * Turns fetched documents into what the game uses: mails for the mail box, the privacy text with
 * its links, and the list of adverts. TryUseConfig in the base class chooses which hook runs,
 * ForceConfig, AddConfig or MergeConfig, and the overrides here pass the data on. The three advert
 * hooks differ in how they build the list, and all end in Use, which publishes it. The records at
 * the end tie the fields to the documents.
 */
#include "game/data/remote/config_documents.h"

#include "game/account/real_name.h"
#include "game/foundation/io/crypt_util.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/startup/build_settings.h"
#include "game/foundation/util/log_util.h"

void ConfigEmails::Deliver() const {
    if (baseEmails.empty()) return;
    // The mails are turned back into JSON and hashed, and a mismatch delivers none of them. A
    // change to ConfigEmail's fields or to the JSON form would therefore stop mails whose
    // TargetValue was made before.
    if (CryptUtil::GetMD5(JsonUtil::ToJson(baseEmails)) != TargetValue) return LogUtil::Log("change md5");
    std::vector<std::pair<Mail, std::int64_t>> mails;
    for (const ConfigEmail& mail : baseEmails) mails.emplace_back(std::make_shared<BaseEmail>(mail.Key), mail.Value);
    MailBoxManager::Instance().TryAddRemoteEmail(mails);
}
void EmailConfig::AddConfig() { configEmails.Deliver(); }

PrivatePrivacyConfig::PrivatePrivacyConfig() {
    IsForceOrAdd = true;
    content =
        "欢迎来到《暮途》！开始游戏之前，请您仔细阅读并同意用户协议、隐私条款和儿童隐私保护说明。我们会按照这些条款保护您的个人信息。";
    const std::string site = BuildSettings::Text("privacy_site");
    // Each display text must occur in the content letter for letter, since GetContentWithUrlData
    // finds the place for a link by it.
    linkDataList = {{"useragreement", site + "/privacynotice/useragreement/", "用户协议"},
                    {"privacynotice", site + "/privacy-notice/", "隐私条款"},
                    {"childPrivacynotice", site + "/privacynotice/child-privacynotice/", "儿童隐私保护说明"}};
}

std::string PrivatePrivacyConfig::GetContentWithUrlData() {
    std::string text = config()->content;
    for (const linkData& link : config()->linkDataList) {
        const std::string shown = "<a href=" + link.nameKey + ">" + link.display + "</a>";
        // The replacement contains the display text itself, so the search goes on behind it, or it
        // would never end. In UTF-8, 用户协议 has 12 bytes and its link 38: found at 10, the next
        // search starts at 48. An empty display would match everywhere and is passed over.
        for (std::size_t at = 0; !link.display.empty() && (at = text.find(link.display, at)) != text.npos; at += shown.size())
            text.replace(at, link.display.size(), shown);
    }
    return text;
}

bool PrivatePrivacyConfig::TryGetUrl(const std::string& key, std::string& url) {
    // Cleared first, so an unknown key leaves no old address behind.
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

void PromotionConfig::AddConfig() {
    // An advert whose gameId is known already is left out whatever its adVersion; only MergeConfig
    // compares versions.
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
        // An equal version keeps the old advert in its place: with 3 known, another 3 is skipped,
        // while a 4 removes it and is appended.
        if (known != all.end() && known->adVersion >= info.adVersion) continue;
        if (known != all.end()) all.erase(known);
        all.push_back(info);
    }
    Use(std::move(all));
}

RECORD(EmailUrl) {
    FIELDS(emailUrlData, ContactQQs, isAutoGotoUrl, isCheckFrequentClick, checkLockTimeDistance, checkLockCount, freezeTime,
           IsDownloadMergeCharegePoint, IsUploadMergeCharegePoint, PingRate, pingInterval, isNeedChangeOverlap);
}
RECORD(ConfigEmail) { FIELDS(Key, Value); }
RECORD(ConfigEmails) { FIELDS(baseEmails, TargetValue); }
RECORD(linkData) { FIELDS(nameKey, link, display); }

// The class names matter: Read takes the part of configClassName after the last dot to choose the
// class, so a renamed class no longer matches existing documents.
CLASS(BoardCastConfig, IConfig) { FIELDS(dynamicConfig); }
CLASS(CloudSaveConfig, IConfig) { FIELDS(emailUrl); }
CLASS(EmailConfig, IConfig) { FIELDS(configEmails); }
CLASS(ErrorCodeConfig, IConfig) { FIELDS(csvText); }
CLASS(PrivatePrivacyConfig, IConfig) { FIELDS(showTag, needShow, content, contentfontSize, topValue, linkDataList); }
CLASS(PromotionConfig, IConfig) { FIELDS(promotionInfos); }
CLASS(RealNameConfig, IConfig) {
    FIELDS(openRealName, openRealNameChange, openAntiAdditionNight, openAntiAdditionTime, openAntiAdditionPurchase, checkRealnamAfterlogin,
           halfHour, halfFactor, zeroHour, zeroHourVacation, zeroFactor, nightLimitAge, privacyUrl, policyUrl, coinPickable, forceQuit,
           showDWin);
}
