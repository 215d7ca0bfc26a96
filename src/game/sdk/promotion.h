// The maker's other games, as this one speaks of them.
#pragma once

#include "game/data/remote/config.h"
#include "game/foundation/startup/build_settings.h"

struct PromotionInfo {
    std::string gameId, adUrl;
    bool isPublished = false;
    std::string downloadUrl;
    int adVersion = 0;
    std::string rewardTitle, rewardTitleEn;

    static std::vector<PromotionInfo>& infos() {
        static std::vector<PromotionInfo> list;
        return list;
    }
    static void SetPromotionInfos(std::vector<PromotionInfo> list) { infos() = std::move(list); }
};

struct PromotionGameInfo {
    std::string gameId;
    bool rewarded() const { return Preferences::GetInt(gameId + "promoted") == 1; }
    void SetRewarded(bool value) { Preferences::SetInt(gameId + "promoted", value); }
};

struct PromotionInfo2 {
    std::vector<PromotionGameInfo> gameInfos;

    static std::shared_ptr<PromotionInfo2> info() { return UNBUILT("promotions"), nullptr; }  // none without a document
    static void SetPromotionInfo2Path(const std::string&) { UNBUILT("promotions"); }
};

struct VideoDownloader {
    static void DownVideos(const std::string&, const std::string&, Ref<Behaviour>) { UNBUILT("promotion videos"); }
};

// The file server of this build; nothing is asked for while it has none.
struct PromotionConst {
    inline static bool isDebugBuild = false;
    static std::string FileSvrIP() { return BuildSettings::Text("file_server"); }
    static int FileSvrPort() { return BuildSettings::Number("file_server_port", isDebugBuild ? 7070 : 7071); }
    static std::string FileUrl() { return BuildSettings::Text("file_url"); }
    static std::string LocalFileRoot() { return Files::Folder() + "/"; }
};
