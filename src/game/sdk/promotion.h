// The maker's other games, as this one speaks of them. There are two generations of lists; a title has one record in both.
#pragma once

#include "game/data/remote/config.h"
#include "game/foundation/content/build_settings.h"

// Where promotions lie, and the file server of this build; nothing is asked for while it has none.
struct PromotionConst {
    static constexpr const char* ThisGameName = "dusk_ward";
    inline static bool isDebugBuild = false;
    inline static std::string path;  // once a document has told where it lies

    static std::string LocalFileRoot() { return Files::Folder() + "/"; }
    static std::string ServerPath();
    static std::string Path() { return path.empty() ? LocalFileRoot() + ServerPath() : path; }
    static std::string FileSvrIP();
    static int FileSvrPort() { return BuildSettings::Number("file_server_port", isDebugBuild ? 7070 : 7071); }
    static std::string FileServer();  // "http://HOST:PORT", or empty
    static std::string FileUrl();
    static std::string GetLocalization(const std::string& key);
};

struct PromotedTitle {
    std::string gameId;  // also the name of its folder of pictures
    int adVersion = 0;   // a higher one is shown again to those who have had their reward
    bool isPublished = false;
    std::string downloadUrl;

    bool rewarded() const { return Preferences::GetInt(gameId + "promoted") == 1; }
    void SetRewarded(bool value) const { Preferences::SetInt(gameId + "promoted", value); }
    int localAdVersion() const { return Preferences::GetInt(gameId + "adversion"); }
    void MarkSeen() const { Preferences::SetInt(gameId + "adversion", adVersion); }
    bool needShow() const { return !rewarded() || localAdVersion() < adVersion; }
    std::string path() const { return PromotionConst::Path() + "/" + gameId; }
};

struct PromotionInfo : PromotedTitle {
    std::string adUrl;  // of its video
    std::string rewardTitle, rewardTitleEn;

    std::string fullImgPath() const { return path() + "/full_img.png"; }
    std::string titleImgPath() const { return path() + "/title_img.png"; }

    static const std::vector<PromotionInfo>& infos();  // empty without a list
    static bool HasInfos();
    static void SetPromotionInfos(std::optional<std::vector<PromotionInfo>> list);
    static void SetPromotionPath(const std::string& path) { PromotionConst::path = path; }
    static bool promoteFileExist() { return Files::Exists(PromotionConst::Path() + "/PromotionConfig.json"); }
    static std::optional<std::vector<PromotionInfo>> ParseInfo(const std::string& path);
};

struct PromotionGameInfo : PromotedTitle {
    std::string videoUrl;
    bool showCharactor = false;

    std::string frontImgPath() const { return path() + "/front_img.png"; }
    std::string backImgPath() const { return path() + "/back_img.png"; }
};

struct PromotionInfo2 {
    int serializeVersion = 2;
    std::vector<PromotionGameInfo> gameInfos;
    std::string specifiedPromoMan;                // the one figure to show, if any
    Vec2 offsetPosition, deltaPosition{40, -40};  // of the pile of pages

    static std::shared_ptr<PromotionInfo2> info();  // none without a document
    static void SetPromotionInfo2Path(const std::string& path) { PromotionConst::path = path; }
    static bool promoteFileExist() { return Files::Exists(PromotionConst::Path() + "/PromotionInfo2Config.json"); }
};

struct PromotionInfo2Config : IConfig {
    std::shared_ptr<PromotionInfo2> promotionInfo2;

    PromotionInfo2Config() : IConfig("PromotionInfo2Config") { IsForceOrAdd = true; }
    void ForceConfig() override;
};

struct VideoDownloader {
    static std::string GetVideosPath(const std::string& gameName);
    static void DownVideos(const std::string& gameName, const std::string& url, Ref<Behaviour> downloader);
    static Routine Downloading(std::string gameName, std::string url);
};

Sprite PictureFromFile(const std::string& file);  // none if it isn't there, or is no picture
