#include <dirent.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <functional>
#include <mutex>

#include "engine/core/log.h"
#include "engine/storage/frame_journal.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

std::string app_folder, shipped_folder = "packed";
std::atomic<int> steps, broken_at;

// Every change on the device passes here first: false once the power is gone.
bool Powered() {
    if (FrameJournal::each_step) FrameJournal::each_step();
    const int at = broken_at;
    return at == 0 || ++steps < at;
}

std::string FolderOf(const std::string& path) {
    const std::size_t slash = path.rfind('/');
    return slash == std::string::npos ? "." : slash == 0 ? "/" : path.substr(0, slash);
}

bool Failed(const std::string& what, const std::string& path) {
    LogError("Cannot " + what + " " + path + ": " + std::strerror(errno));
    return false;
}

// Two threads may write at once, but not the same file.
std::mutex& LockOf(const std::string& path) {
    static std::array<std::mutex, 16> locks;
    return locks[std::hash<std::string>()(path) % locks.size()];
}

bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t done = write(file, bytes.data(), bytes.size());
        if (done < 0 && errno == EINTR) continue;
        if (done <= 0) return false;
        bytes.remove_prefix(done);
    }
    return true;
}

bool MakeFolder(const std::string& folder) {
    std::error_code wrong;
    if (std::filesystem::is_directory(folder, wrong)) return true;
    if (!Powered()) return false;
    std::filesystem::create_directories(folder, wrong);
    if (wrong) errno = wrong.value();
    return !wrong || Failed("make the folder", folder);
}

// Fills a new file to the last byte; what it was called to replace stays untouched.
bool Fill(const std::string& path, std::string_view bytes) {
    if (!Powered()) return false;
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return Failed("write", path);
    const std::size_t half = bytes.size() / 2;
    bool good = Powered() && WriteAll(file, bytes.substr(0, half));
    good = good && Powered() && WriteAll(file, bytes.substr(half));
    good = good && Powered() && fsync(file) == 0;
    if (!good && !broken_at) Failed("write", path);
    if (close(file) != 0 && good) good = Failed("write", path);
    return good;
}

}  // namespace

const std::string& Files::Folder() {
    if (app_folder.empty()) {
        // Nobody named one: a test, whose files nobody wants to keep.
        std::string made = std::filesystem::temp_directory_path().string() + "/files-XXXXXX";
        if (mkdtemp(made.data())) {
            static const std::string own = app_folder = made;
            std::atexit([] {
                std::error_code wrong;
                std::filesystem::remove_all(own, wrong);
            });
        }
    }
    return app_folder;
}

void Files::SetFolder(const std::string& folder) {
    app_folder = folder;
    while (app_folder.size() > 1 && app_folder.ends_with('/')) app_folder.pop_back();
}

std::optional<std::string> Files::Read(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    std::string bytes;
    struct stat about {};
    if (fstat(file, &about) == 0 && about.st_size > 0) bytes.resize(about.st_size + 1);  // one more, to meet the end at once
    std::size_t size = 0;
    for (;;) {
        if (size == bytes.size()) bytes.resize(size * 2 + 4096);
        const ssize_t got = read(file, bytes.data() + size, bytes.size() - size);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) {
            close(file);
            return {};
        }
        if (got == 0) break;
        size += got;
    }
    close(file);
    bytes.resize(size);
    return bytes;
}

bool Files::Write(const std::string& path, std::string_view bytes) {
    // Waiting for the device is the dearest thing that a frame does, and the game often saves what hasn't changed.
    const bool in_frame = FrameJournal::Covers(path);
    if (in_frame && Read(path) == bytes) return true;
    FrameJournal::Keep(path);
    const std::lock_guard hold(LockOf(path));
    const std::string folder = FolderOf(path), fresh = path + ".new";
    if (!MakeFolder(folder)) return false;
    bool good = Fill(fresh, bytes);
    if (good && !Powered()) return false;
    if (good && rename(fresh.c_str(), path.c_str()) != 0) good = Failed("replace", path);
    if (!good) {
        if (Powered()) unlink(fresh.c_str());
        return false;
    }
    return in_frame || Flush(folder);
}

bool Files::Exists(const std::string& path) {
    struct stat about {};
    // What can't be looked at may well be there.
    return stat(path.c_str(), &about) == 0 || (errno != ENOENT && errno != ENOTDIR);
}

bool Files::Remove(const std::string& path) {
    if (!Powered()) return false;
    if (Exists(path)) FrameJournal::Keep(path);
    std::error_code wrong;
    return std::filesystem::remove_all(path, wrong) > 0 && !wrong && Flush(FolderOf(path));
}

bool Files::Move(const std::string& from, const std::string& to) {
    if (!MakeFolder(FolderOf(to)) || !Powered()) return false;
    FrameJournal::Keep(from);
    FrameJournal::Keep(to);
    if (rename(from.c_str(), to.c_str()) != 0) return Failed("move", from + " to " + to);
    return Flush(FolderOf(to)) && (FolderOf(from) == FolderOf(to) || Flush(FolderOf(from)));
}

std::string Files::SetAside(const std::string& path) {
    std::string aside = path + ".broken";
    for (int i = 2; Exists(aside); ++i) aside = path + ".broken" + std::to_string(i);
    if (!Move(path, aside)) return {};
    LogWarning(path + " can't be read and is kept as " + aside);
    return aside;
}

std::vector<std::string> Files::List(const std::string& folder, bool folders) {
    std::vector<std::string> names;
    std::error_code wrong;
    for (std::filesystem::directory_iterator at(folder, wrong), end; !wrong && at != end; at.increment(wrong)) {
        std::error_code unknown;
        if (at->is_directory(unknown) == folders) names.push_back(at->path().filename().string());
    }
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::Flush(const std::string& folder) {
    if (!Powered()) return false;
    const int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (opened < 0) return Failed("flush", folder);
    // Some devices can't flush a folder and say so; nothing better is to be had there.
    const bool good = fsync(opened) == 0 || errno == EINVAL || errno == ENOTSUP;
    if (!good) Failed("flush", folder);
    close(opened);
    return good;
}

std::string Files::Shipped(const std::string& path) { return path.empty() ? shipped_folder : shipped_folder + "/" + path; }

void Files::SetShippedFolder(const std::string& folder) {
    shipped_folder = folder;
    while (shipped_folder.size() > 1 && shipped_folder.ends_with('/')) shipped_folder.pop_back();
}

void Files::BreakAt(int step) {
    steps = 0;
    broken_at = step;
}

}  // namespace engine
