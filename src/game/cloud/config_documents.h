// The documents that the file server may hand out, each for one part of the game.
#pragma once

#include "game/account/account_settings.h"
#include "game/account/error_texts.h"
#include "game/cloud/mail_box.h"
#include "game/data/remote/config.h"
#include "game/sdk/promotion.h"

struct BoardCastConfig : IConfig {
    DynamicConfig dynamicConfig;
    BoardCastConfig() : IConfig("NewDynamicConfig.BoardCastConfig") { IsForceOrAdd = true; }
    void ForceConfig() override { DynamicConfig::SetConfig(dynamicConfig); }
};

struct CloudSaveConfig : IConfig {
    EmailUrl emailUrl;
    CloudSaveConfig() : IConfig("NewDynamicConfig.CloudSaveConfig") { IsForceOrAdd = true; }
    void ForceConfig() override { EmailUrl::SetConfigEmail(emailUrl); }
};

struct ConfigEmail {
    BaseEmail Key;
    std::int64_t Value = 0;  // when it comes
};
struct ConfigEmails {
    std::vector<ConfigEmail> baseEmails;
    std::string TargetValue;  // digest of that list as it is written

    void Deliver() const;  // to the mail box, if the digest is right
};
struct EmailConfig : IConfig {
    EmailConfig() : IConfig("NewDynamicConfig.EmailConfig") {}
    ConfigEmails configEmails;
    void AddConfig() override;
};

struct ErrorCodeConfig : IConfig {
    std::string csvText;
    ErrorCodeConfig() : IConfig("NewDynamicConfig.ErrorCodeConfig") { IsForceOrAdd = true; }
    void ForceConfig() override { ErrorCodeLocalizationArray::SetLocalizationText(csvText); }
};

struct linkData {
    std::string nameKey, link, display;  // display: the word that becomes a link, or a term for it
    std::string Word() const;
};
struct PrivatePrivacyConfig : IConfig {
    std::string showTag = "AgreeUserPrivacyChildProtectPolicy";  // where the player's word is kept
    bool needShow = false;
    std::string content = "privacy/consent";  // a term, or the words themselves
    int contentfontSize = 31, topValue = 40;
    std::vector<linkData> linkDataList;

    PrivatePrivacyConfig();
    void LinkTo(const std::string& site);  // its three usual pages
    static std::shared_ptr<PrivatePrivacyConfig> config() { return ConfigManager::GetCurrectUseConfig<PrivatePrivacyConfig>(); }
    static std::string GetContentWithUrlData();
    static bool TryGetUrl(const std::string& key, std::string& url);
};

struct PromotionConfig : IConfig {
    std::vector<PromotionInfo> promotionInfos;
    PromotionConfig() : IConfig("NewDynamicConfig.PromotionConfig") { CanMerge = true; }
    void ForceConfig() override;
    void AddConfig() override;
    void MergeConfig() override;

private:
    void Use(std::vector<PromotionInfo> infos) const;
};
