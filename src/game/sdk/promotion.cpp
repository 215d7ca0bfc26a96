/*
 * Keeps the lists of promoted titles, removes those whose id may not stand in a path, and caches
 * videos and sprites on their behalf. The first list is read from its file when it is asked for
 * and then stays in first_list; the second comes from ConfigManager and is cleaned in ForceConfig.
 */
#include "game/sdk/promotion.h"

#include "engine/app/addresses.h"
#include "engine/graphics/texture.h"
#include "game/account/server_addresses.h"
#include "game/foundation/io/json_util.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/channel_manager.h"

// Without a value, no list has been taken over yet; an empty vector is a list that holds nothing,
// and HasInfos still answers true for it.
static std::optional<std::vector<PromotionInfo>> first_list;

// An id from the server becomes part of paths that are read and written.
template <class Title> static void DropUnsafe(std::vector<Title>& titles) {
    std::erase_if(titles, [](const PromotedTitle& title) { return !PlainName(title.gameId); });
}

std::string PromotionConst::ServerPath() { return ChannelConfig::IsGamePop() ? "promotion/GamePop" : "promotion/TapTap"; }

std::string PromotionConst::FileSvrIP() {
    // A debug build uses its own server in every channel, Bazaar included.
    return BuildSettings::Text(isDebugBuild ? "debug_file_server" : ChannelConfig::IsBazaar() ? "bazaar_file_server" : "file_server");
}

std::string PromotionConst::FileServer() {
    return FileSvrIP().empty() ? "" : Format("http://{0}:{1}", {FileSvrIP(), std::to_string(FileSvrPort())});
}

std::string PromotionConst::FileUrl() {
    if (!isDebugBuild) return BuildSettings::Text("file_url");
    // Stays empty without a server, rather than becoming a bare "/patch/".
    return FileServer().empty() ? "" : FileServer() + "/patch/";
}

std::string PromotionConst::GetLocalization(const std::string& key) {
    return key == "lunabistro" ? BuildSettings::Text("lunabistro_name") : key == "download" ? "下载" : key;
}

std::optional<std::vector<PromotionInfo>> PromotionInfo::ParseInfo(const std::string& path) {
    const auto read = JsonUtil::LoadJson<std::vector<PromotionInfo>>(path);
    return read ? std::optional(*read) : std::nullopt;
}

void PromotionInfo::SetPromotionInfos(std::optional<std::vector<PromotionInfo>> list) {
    // Tests the value just assigned: nullopt clears the kept list and skips the cleaning.
    if ((first_list = std::move(list))) DropUnsafe(*first_list);
}

bool PromotionInfo::HasInfos() {
    const std::string file = PromotionConst::Path() + "/config.json";
    // Once a list is kept, the file is not read again. Until then each call looks for it, so a
    // file that arrives later is still picked up.
    if (first_list || !Files::Exists(file)) return first_list.has_value();
    // An exception while reading is logged and leaves no list, so the next call tries again.
    try {
        SetPromotionInfos(ParseInfo(file));
    } catch (const std::exception& error) { LogError(file + ": " + error.what()); }
    if (first_list) std::erase_if(*first_list, [](const PromotionInfo& title) { return title.gameId == PromotionConst::ThisGameName; });
    return first_list.has_value();
}

const std::vector<PromotionInfo>& PromotionInfo::infos() {
    // Static, so that the returned reference stays valid when there is no list.
    static const std::vector<PromotionInfo> none;
    return HasInfos() ? *first_list : none;
}

std::shared_ptr<PromotionInfo2> PromotionInfo2::info() {
    return ConfigManager::GetCurrectUseConfig<PromotionInfo2Config>()->promotionInfo2;
}

void PromotionInfo2Config::ForceConfig() {
    if (promotionInfo2) DropUnsafe(promotionInfo2->gameInfos);
    LogUtil::Log("ForceConfig-=" + JsonUtil::ToJson(promotionInfo2, true));
    PromotionInfo2::SetPromotionInfo2Path(ConfigManager::LocalFileRoot() + MyLocalConfigPath);
}

std::string VideoDownloader::GetVideosPath(const std::string& gameName) {
    return Files::Folder() + "/tolva_promotion/" + gameName + ".mp4";
}

void VideoDownloader::DownVideos(const std::string& gameName, const std::string& url, Ref<Behaviour> downloader) {
    downloader->StartRoutine(Downloading(gameName, url));
}

// Takes its strings by value, because the coroutine lives on after the call that started it and
// references could dangle.
Routine VideoDownloader::Downloading(std::string gameName, std::string url) {
    // The address must end in .mp4 exactly: one ending in .mp4?v=2 is refused.
    if (IPManager::Reachability() != IPManager::local_network || !PlainName(gameName) || !IsWebAddress(url) || !url.ends_with(".mp4"))
        co_return;
    if (Files::Exists(GetVideosPath(gameName))) co_return;
    WebRequest get;
    get.url = url;
    get.timeout = 600;
    const std::shared_ptr<WebCall> call = Send(get);
    co_await std::shared_ptr<Wait>(call);
    // What is cached is never fetched again: it must be whole.
    const WebAnswer& answer = call->Answer();
    if (answer.Good() && answer.error.empty() && !answer.body.empty()) Files::Write(GetVideosPath(gameName), answer.body);
}

Sprite PictureFromFile(const std::string& file) {
    // Keeps sprites by path for the program's run, so a file replaced on disk still gives its
    // first picture. A failed load is not kept and is tried again.
    static std::map<std::string, Sprite> path2Sprite;
    if (!Files::Exists(file)) return {};
    if (path2Sprite.contains(file)) return path2Sprite.at(file);
    SpriteInfo picture;
    picture.texture = LoadTexture(file);
    if (!picture.texture) return {};
    picture.area = {0, 0, float(picture.texture->width), float(picture.texture->height)};
    // An area of 200 by 100 puts the pivot at 100, 50.
    picture.pivot = picture.area.Centre();
    return path2Sprite[file] = Sprite::Make(file, picture);
}

RECORD(PromotionInfo) { FIELDS(gameId, adUrl, isPublished, downloadUrl, adVersion, rewardTitle, rewardTitleEn); }
RECORD(PromotionGameInfo) { FIELDS(gameId, adVersion, isPublished, videoUrl, downloadUrl, showCharactor); }
RECORD(PromotionInfo2) { FIELDS(serializeVersion, gameInfos, specifiedPromoMan, offsetPosition, deltaPosition); }
CLASS(PromotionInfo2Config, IConfig) { FIELDS(promotionInfo2); }
