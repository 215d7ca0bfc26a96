/*
 * Reads and writes whole files, and keeps a file that couldn't be understood from being lost when
 * it is written anew. Readers mark such a path through MarkUnreadable; WriteFile then moves the
 * old file aside before it replaces it. The set of marked paths is shared and guarded by a mutex,
 * and it lives only as long as the process.
 */
#include "game/foundation/io/file_util.h"

#include <mutex>
#include <set>

static std::mutex lock;
static std::set<std::string> unreadable_files;

std::string FileUtil::InternalPersistentPath() {
    // "/data/" becomes "/data", while a bare "/" stays as it is.
    std::string folder = Files::Folder();
    while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
    return folder;
}

void FileUtil::MarkUnreadable(const std::string& path, bool unreadable) {
    const std::lock_guard guard(lock);
    if (unreadable)
        unreadable_files.insert(path);
    else
        unreadable_files.erase(path);
}

void FileUtil::WriteFile(const std::string& path, const std::string& contents) {
    const std::string shipped = Files::Shipped("");
    // Refused with a logged error, not an exception: the caller isn't told that nothing was
    // written.
    if (!shipped.empty() && path.starts_with(shipped)) return LogError("无法在非编辑器平台中向streamingAssetsPath写入数据");
    bool keep;
    {
        // Held only for the lookup, because MarkUnreadable below takes the same mutex.
        const std::lock_guard guard(lock);
        keep = unreadable_files.count(path) > 0;
    }
    // If the old file can't be moved, nothing is written, so its contents survive.
    if (keep && Files::Exists(path) && Files::SetAside(path).empty())
        throw std::runtime_error("can't set the unreadable " + path + " aside");
    if (!Files::Write(path, contents)) throw std::runtime_error("can't write " + path);
    // The mark goes only after a successful write; a failed one leaves it for the next try.
    if (keep) MarkUnreadable(path, false);
}

std::string FileUtil::ReadFile(const std::string& path) {
    std::optional<std::string> text = Files::Read(path);
    // A file that is there but can't be read is a different error from a missing one:
    // JsonUtil::Load takes FileNotFound quietly and marks the path for others.
    if (!text && Files::Exists(path)) throw std::runtime_error("can't read " + path);
    if (!text) throw FileNotFound("there is no " + path);
    if (text->starts_with("\xef\xbb\xbf")) text->erase(0, 3);
    return *text;
}

void FileUtil::WriteByte(const std::string& path, const std::string& bytes) {
    if (!path.starts_with(Files::Folder())) return LogError("无法在非编辑器平台中向persistentDataPath以外的路径写入数据");
    WriteFile(path, bytes);
}

std::string FileUtil::ReadByte(const std::string& path) {
    if (path.starts_with("http://") || path.starts_with("https://")) {
        // Holds up the caller until the answer is there. A failed fetch counts as FileNotFound,
        // like a missing file.
        const WebAnswer answer = SendNow({.url = path});
        if (!answer.Good()) throw FileNotFound("can't fetch " + path);
        return answer.body;
    }
    const std::optional<std::string> bytes = Files::Read(path);
    if (!bytes) throw FileNotFound("can't read " + path);
    return *bytes;
}

bool FileUtil::Exists(const std::string& path) {
    const bool exists = Files::Exists(path);
    Log(std::string("FlieUtil Exists: ") + (exists ? "True" : "False") + " Path: " + path);
    return exists;
}
