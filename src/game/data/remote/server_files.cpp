#include "game/data/remote/server_files.h"

#include <filesystem>

#include "game/account/login_api.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/promotion.h"
#include "protocol/digests.h"

namespace fs = std::filesystem;

// What one refresh works with, away from the main thread.
struct SvrFileASync::Pass {
    std::string folder, root, source;
    std::vector<Listed> listed;
    bool deletes = false;
};

namespace {

constexpr const char* part = "_2";  // of a file that is on its way

std::uint32_t HashOf(const std::string& file) {
    const std::optional<std::string> bytes = Files::Read(file);
    return bytes ? protocol::FileHash(*bytes) : 0;
}

// Whoever put a link there could lead the download anywhere.
bool ThroughLink(const std::string& root, const std::string& name) {
    std::string path = root;
    for (const std::string& step : Split(name, '/')) {
        path += step;
        std::error_code error;
        if (fs::is_symlink(fs::symlink_status(path, error))) return true;
        path += "/";
    }
    return false;
}

std::string AsUrl(const std::string& name) {
    std::string url;
    for (const std::string& step : Split(name, '/')) url += (url.empty() ? "" : "/") + UrlEncode(step);
    return url;
}

// Answers whether the folder is gone.
bool DeleteUnlisted(const fs::path& folder, const std::string& root, const std::set<std::string>& listed) {
    std::error_code error;
    bool empty = true;
    std::vector<fs::directory_entry> entries;
    for (const auto& entry : fs::directory_iterator(folder, error)) entries.push_back(entry);
    for (const fs::directory_entry& entry : entries) {
        if (entry.is_directory(error) && !entry.is_symlink(error)) {
            empty &= DeleteUnlisted(entry.path(), root, listed);
            continue;
        }
        const std::string name = entry.path().generic_string().substr(root.size());
        const bool on_its_way = name.ends_with(part) && listed.contains(name.substr(0, name.size() - 2));
        if (listed.contains(name) || on_its_way) {
            empty = false;
            continue;
        }
        LogUtil::Log("delete file " + entry.path().string());
        empty &= fs::remove(entry.path(), error);
    }
    return empty && fs::remove(folder, error);
}

}  // namespace

bool SvrFileASync::PlainPath(const std::string& name, const std::string& folder) {
    if (folder.empty() || !name.starts_with(folder) || name.size() == folder.size() || name.front() == '/') return false;
    for (const std::string& step : Split(name, '/'))
        if (step.empty() || step == "." || step == "..") return false;
    return std::none_of(name.begin(), name.end(), [](unsigned char c) { return c < 32 || c == '\\' || c == ':' || c == 127; });
}

void SvrFileASync::Refresh(const std::string& svrFolder, const std::string& localFolderRoot, Action afterDownLoadAction, Action failed) {
    LogUtil::Log("Refresh----" + svrFolder + " " + localFolderRoot + " ");
    if (afterDownLoadAction) after = std::move(afterDownLoadAction);
    broken = std::move(failed);
    ServerFileNames.clear();
    IsDone = false;

    const auto ask = [svrFolder](NetPack& packet) {
        packet.WriteString("");
        packet.WriteString(svrFolder);
    };
    const auto answered = [this, svrFolder, localFolderRoot](NetPack& packet) {
        Pass pass{svrFolder, localFolderRoot, PromotionConst::FileUrl(), {}, IsDeleteLocalFiles};
        const std::uint32_t count = packet.ReadUInt32();
        LogUtil::LogFormat("reflesh {0} result {1}", {svrFolder, std::to_string(count)});
        for (std::uint32_t i = 0; i < count && !packet.CutShort(); ++i) {
            Listed file{packet.ReadString(), 0};
            file.hash = packet.ReadUInt32();
            if (!PlainPath(file.name, svrFolder)) {
                LogUtil::LogWarning("The server lists a file outside of " + svrFolder);
                continue;
            }
            ServerFileNames.push_back(file.name);
            pass.listed.push_back(std::move(file));
        }
        if (packet.CutShort()) {
            LogUtil::LogError("File Reflesh fail:the list of " + svrFolder + " ends too early");
            ServerFileNames.clear();
            return End(false);
        }
        pass.deletes |= count == 0;
        RunAside([this, pass = std::move(pass)] {
            bool good = true;
            try {
                Run(pass);
            } catch (const std::exception& error) {
                LogUtil::LogError(std::string("File Reflesh fail:") + error.what());
                good = false;
            }
            RunOnMain([this, good] { End(good); });
        });
    };
    const auto lost = [this](auto&&...) { End(false); };
    if (ChannelConfig::IntlRelease())
        HttpClient(PromotionConst::FileSvrIP(), PromotionConst::FileSvrPort())
            .CallRpc(RpcEnum::Rpc_file_update_list, ask, answered, lost, lost);
    else
        LoginApi::Inst()->CallRpc(RpcEnum::Rpc_file_update_list, ask, answered, lost, lost);
}

void SvrFileASync::Run(const Pass& pass) {
    if (ThroughLink(pass.root, pass.folder.substr(0, pass.folder.size() - 1))) throw std::runtime_error(pass.folder + " is a link");
    if (pass.deletes) {
        std::set<std::string> names;
        for (const Listed& file : pass.listed) names.insert(file.name);
        DeleteUnlisted(pass.root + pass.folder.substr(0, pass.folder.size() - 1), pass.root, names);
    }
    for (const auto& [name, hash] : pass.listed) {
        const std::string local = pass.root + name, coming = local + part;
        if (HashOf(local) == hash) continue;
        if (pass.source.empty()) throw std::runtime_error("this build knows no address for downloads");
        if (ThroughLink(pass.root, name) || ThroughLink(pass.root, name + part)) {
            LogUtil::LogWarning(name + " is a link, and stays as it is");
            continue;
        }
        if (!HttpDownload::Download(pass.source + AsUrl(name), coming)) continue;  // the old file stays, and the rest comes next time
        if (HashOf(coming) != hash) {
            LogUtil::LogWarning(name + " came damaged");
            Files::Remove(coming);
        } else if (Files::Move(coming, local))
            LogUtil::LogFormat("Http Download: {0}", {local});
        else
            throw std::runtime_error(local + " can't be replaced");
    }
}

void SvrFileASync::End(bool good) {
    IsDone = good;
    const Action call = good ? after : broken;
    if (call) call();
}

SvrFileASync& SvrFileASync::Promotion() {
    static SvrFileASync files;
    return files;
}
SvrFileASync& SvrFileASync::Config() {
    static SvrFileASync files;
    return files;
}
SvrFileASync& SvrFileASync::MailboxConfig() {
    static SvrFileASync files;
    return files;
}
SvrFileASync& SvrFileASync::NewConfig() {
    static SvrFileASync files;
    return files;
}
