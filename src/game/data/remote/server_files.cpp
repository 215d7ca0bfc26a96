/*
 * Brings local folders in line with what a file server lists. AskForList turns the reply into
 * names and checksums and drops the names that PlainPath refuses; Mirror then deletes what is
 * unlisted, if told to, and downloads what differs. SvrFileASync does that work aside and ends on
 * the main thread in End, while SvrFileSync does it inside the reply's callback. Folder and root
 * must end with "/", since paths are plainly joined.
 */
#include "game/data/remote/server_files.h"

#include <filesystem>

#include "game/account/login_api.h"
#include "game/foundation/language/text_util.h"
#include "game/foundation/util/log_util.h"
#include "game/sdk/channel_manager.h"
#include "game/sdk/promotion.h"
#include "protocol/digests.h"

namespace fs = std::filesystem;

namespace {

// DeleteUnlisted cuts two characters to get back to the listed name, so a suffix of another length
// needs a change there, too.
constexpr const char* part = "_2";  // of a file that is on its way

struct Listed {
    std::string name;
    std::uint32_t hash;
};
using Listing = std::optional<std::vector<Listed>>;  // none: it didn't come, or not whole

// What one refresh works with, away from the main thread.
struct Pass {
    std::string folder, root, source;
    std::vector<Listed> listed;
    bool deletes = false;
};

std::uint32_t HashOf(const std::string& file) {
    const std::optional<std::string> bytes = Files::Read(file);
    return bytes ? protocol::FileHash(*bytes) : 0;
}

// Whoever put a link there could lead the download anywhere.
bool ThroughLink(const std::string& root, const std::string& name) {
    // Root "/d/" with "A/x.json" tests "/d/A", then "/d/A/x.json". A step that doesn't exist yet
    // is no link.
    std::string path = root;
    for (const std::string& step : Split(name, '/')) {
        path += step;
        std::error_code error;
        // symlink_status looks at the link itself, where status would follow it.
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
    // Gathered first, so that nothing is removed from a folder while it is being walked.
    std::vector<fs::directory_entry> entries;
    for (const auto& entry : fs::directory_iterator(folder, error)) entries.push_back(entry);
    for (const fs::directory_entry& entry : entries) {
        // A link to a folder is handled like a file: remove takes the link and leaves its target
        // alone.
        if (entry.is_directory(error) && !entry.is_symlink(error)) {
            empty &= DeleteUnlisted(entry.path(), root, listed);
            continue;
        }
        const std::string name = entry.path().generic_string().substr(root.size());
        // For a listed "A/x.json" this keeps "A/x.json_2", a download that can still be continued.
        const bool on_its_way = name.ends_with(part) && listed.contains(name.substr(0, name.size() - 2));
        if (listed.contains(name) || on_its_way) {
            empty = false;
            continue;
        }
        LogUtil::Log("delete file " + entry.path().string());
        empty &= fs::remove(entry.path(), error);
    }
    // A folder that keeps nothing goes as well, even the topmost; a failed removal inside leaves
    // it standing.
    return empty && fs::remove(folder, error);
}

void Mirror(const Pass& pass) {
    if (ThroughLink(pass.root, pass.folder.substr(0, pass.folder.size() - 1))) throw std::runtime_error(pass.folder + " is a link");
    if (pass.deletes) {
        std::set<std::string> names;
        for (const Listed& file : pass.listed) names.insert(file.name);
        DeleteUnlisted(pass.root + pass.folder.substr(0, pass.folder.size() - 1), pass.root, names);
    }
    for (const auto& [name, hash] : pass.listed) {
        const std::string local = pass.root + name;
        // Comes before the test of the source, so a copy that is up to date needs no address.
        if (HashOf(local) == hash) continue;
        if (pass.source.empty()) throw std::runtime_error("this build knows no address for downloads");
        // The download writes to the name with the suffix first, so both are tested.
        if (ThroughLink(pass.root, name) || ThroughLink(pass.root, name + part)) {
            LogUtil::LogWarning(name + " is a link, and stays as it is");
            continue;
        }
        // A false result doesn't break off the pass: the next file gets its turn, and the pass
        // still counts as good. An exception does end it.
        SvrFileSync::SafeDownload(pass.source + AsUrl(name), local, hash);
    }
}

// `listed` also hears whether the server named nothing at all.
void AskForList(const std::string& folder, bool direct, const std::function<void(Listing, bool empty)>& listed) {
    const auto ask = [folder](NetPack& packet) {
        packet.WriteString("");
        packet.WriteString(folder);
    };
    const auto answered = [folder, listed](NetPack& packet) {
        std::vector<Listed> files;
        const std::uint32_t count = packet.ReadUInt32();
        LogUtil::LogFormat("reflesh {0} result {1}", {folder, std::to_string(count)});
        // A reply that breaks off also ends the loop, whatever count it announced.
        for (std::uint32_t i = 0; i < count && !packet.CutShort(); ++i) {
            Listed file{packet.ReadString(), 0};
            file.hash = packet.ReadUInt32();
            if (SvrFileASync::PlainPath(file.name, folder))
                files.push_back(std::move(file));
            else
                LogUtil::LogWarning("The server lists a file outside of " + folder);
        }
        // Goes by the count as sent, not by the names kept: a list whose names were all refused
        // mustn't pass for an empty one, which makes SvrFileASync delete.
        if (!packet.CutShort()) return listed(std::move(files), count == 0);
        LogUtil::LogError("File Reflesh fail:the list of " + folder + " ends too early");
        listed({}, false);
    };
    const auto lost = [listed](auto&&...) { listed({}, false); };
    if (direct)
        HttpClient(PromotionConst::FileSvrIP(), PromotionConst::FileSvrPort())
            .CallRpc(RpcEnum::Rpc_file_update_list, ask, answered, lost, lost);
    else
        LoginApi::Inst()->CallRpc(RpcEnum::Rpc_file_update_list, ask, answered, lost, lost);
}

bool TryMirroring(const Pass& pass) {
    try {
        Mirror(pass);
        return true;
    } catch (const std::exception& error) {
        LogUtil::LogError(std::string("File Reflesh fail:") + error.what());
        return false;
    }
}

}  // namespace

bool SvrFileSync::SafeDownload(const std::string& fileUrl, const std::string& localName, std::uint32_t hash) {
    const std::string coming = localName + part;
    if (!HttpDownload::Download(fileUrl, coming)) return false;  // the rest comes next time
    if (HashOf(coming) != hash) {
        LogUtil::LogWarning(localName + " came damaged");
        // Removed, so that the next download doesn't continue from damaged bytes.
        Files::Remove(coming);
        return false;
    }
    if (!Files::Move(coming, localName)) throw std::runtime_error(localName + " can't be replaced");
    LogUtil::LogFormat("Http Download: {0}", {localName});
    return true;
}

void SvrFileSync::Refresh(const std::string& destFolder) {
    AskForList(destFolder, true, [destFolder](Listing files, bool) {
        if (files) TryMirroring({destFolder, PromotionConst::LocalFileRoot(), PromotionConst::FileUrl(), *files});
    });
}

// For the folder "A/", "A/x.json" passes, while "A/", "A//x", "A/../x" and "B/x" don't.
bool SvrFileASync::PlainPath(const std::string& name, const std::string& folder) {
    if (folder.empty() || !name.starts_with(folder) || name.size() == folder.size() || name.front() == '/') return false;
    for (const std::string& step : Split(name, '/'))
        if (step.empty() || step == "." || step == "..") return false;
    // Taken as unsigned, since bytes from 128 on, as in UTF-8 names, would be negative in a signed
    // char and count as below 32.
    return std::none_of(name.begin(), name.end(), [](unsigned char c) { return c < 32 || c == '\\' || c == ':' || c == 127; });
}

void SvrFileASync::Refresh(const std::string& svrFolder, const std::string& localFolderRoot, Action afterDownLoadAction, Action failed) {
    LogUtil::Log("Refresh----" + svrFolder + " " + localFolderRoot + " ");
    if (afterDownLoadAction) after = std::move(afterDownLoadAction);
    broken = std::move(failed);
    ServerFileNames.clear();
    IsDone = false;

    AskForList(svrFolder, ChannelConfig::IntlRelease(), [this, svrFolder, localFolderRoot](Listing files, bool empty) {
        if (!files) return End(false);
        for (const Listed& file : *files) ServerFileNames.push_back(file.name);
        // The pass is a copy, so the worker shares no list with the main thread. `this` is a bare
        // pointer: the object has to outlive the refresh, as the static ones below do. An empty
        // list deletes even without IsDeleteLocalFiles.
        RunAside([this, pass = Pass{svrFolder, localFolderRoot, PromotionConst::FileUrl(), *files, IsDeleteLocalFiles || empty}] {
            RunOnMain([this, good = TryMirroring(pass)] { End(good); });
        });
    });
}

void SvrFileASync::End(bool good) {
    // Set before the call, so that the action already sees it.
    IsDone = good;
    // A copy, because the action may start the next Refresh, which replaces the stored ones while
    // this one still runs.
    const Action call = good ? after : broken;
    if (call) call();
}

static SvrFileASync shared[6];
SvrFileASync& SvrFileASync::Promotion() { return shared[0]; }
SvrFileASync& SvrFileASync::Config() { return shared[1]; }
SvrFileASync& SvrFileASync::MailboxConfig() { return shared[2]; }
SvrFileASync& SvrFileASync::NewConfig() { return shared[3]; }
SvrFileASync& SvrFileASync::EmailConfig() { return shared[4]; }
SvrFileASync& SvrFileASync::ErrorCodeConfig() { return shared[5]; }
