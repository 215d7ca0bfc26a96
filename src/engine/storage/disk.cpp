/*
 * Talks to the operating system for reading, writing, moving and removing, at once and without any
 * cache. Steps that change the device first ask Powered(), which lets the frame journal's hook run
 * and counts the step when a test has set a breaking point. Write is put together from MakeFolder,
 * Fill and Move. It doesn't flush the folder: its callers do that, once the names in it are final.
 */
#include "engine/storage/disk.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstring>
#include <filesystem>

#include "engine/core/log.h"
#include "engine/storage/frame_journal.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

std::atomic<int> steps, broken_at;

// Reads errno, so nothing that may change it can come between the failed call and this one. The
// answer is false in each case, so that callers can return it directly.
bool Failed(const std::string& what, const std::string& path) {
    if (!Disk::quiet) LogError("Cannot " + what + " " + path + ": " + std::strerror(errno));
    return false;
}

// One write may take fewer bytes than it was given, so what is left is offered again until nothing
// remains. An interrupted call has written nothing and is repeated.
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t done = write(file, bytes.data(), bytes.size());
        if (done < 0 && errno == EINTR) continue;
        if (done <= 0) return false;
        bytes.remove_prefix(done);
    }
    return true;
}

}  // namespace

bool Disk::Powered() {
    FrameJournal::Step();
    const int at = broken_at;
    // Steps count only while a breaking point is set. With BreakAt(3) steps 1 and 2 pass, while
    // the third and those after it are refused.
    return at == 0 || ++steps < at;
}

void Files::BreakAt(int step) {
    steps = 0;
    broken_at = step;
}

std::optional<std::string> Disk::Read(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return {};
    std::string bytes;
    struct stat about {};
    if (fstat(file, &about) == 0 && about.st_size > 0) bytes.resize(about.st_size + 1);  // one more, to meet the end at once
    std::size_t size = 0;
    for (;;) {
        // A full buffer must grow before the next read: asked for 0 bytes, read would answer 0,
        // and that looks like the end of the file. From nothing it grows to 4096, then to 12288.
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

bool Disk::Exists(const std::string& path) {
    struct stat about {};
    // What can't be looked at may well be there.
    return stat(path.c_str(), &about) == 0 || (errno != ENOENT && errno != ENOTDIR);
}

std::string Disk::FolderOf(const std::string& path) {
    const std::size_t slash = path.rfind('/');
    return slash == std::string::npos ? "." : slash == 0 ? "/" : path.substr(0, slash);
}

bool Disk::MakeFolder(const std::string& folder) {
    std::error_code wrong;
    if (fs::is_directory(folder, wrong)) return true;
    if (!Powered()) return false;
    fs::create_directories(folder, wrong);
    // Failed takes its reason from errno, which the error_code doesn't set.
    if (wrong) errno = wrong.value();
    return !wrong || Failed("make the folder", folder);
}

bool Disk::Fill(const std::string& path, std::string_view bytes) {
    if (!Powered()) return false;
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return Failed("write", path);
    // Written in two halves with a step before each, so that a test can leave an empty file, half
    // a file, or a whole one that wasn't flushed. 5 bytes go as 2 and 3.
    const std::size_t half = bytes.size() / 2;
    bool good = Powered() && WriteAll(file, bytes.substr(0, half));
    good = good && Powered() && WriteAll(file, bytes.substr(half));
    good = good && Powered() && fsync(file) == 0;
    if (!good && !broken_at) Failed("write", path);
    if (close(file) != 0 && good) good = Failed("write", path);
    return good;
}

// The old file stays whole until the renaming, which replaces it in one go. After a failure the
// unfinished ".new" is removed, except when the power is gone, since a dead program couldn't tidy
// up either.
bool Disk::Write(const std::string& path, std::string_view bytes) {
    const std::string fresh = path + ".new";
    if (!MakeFolder(FolderOf(path))) return false;
    if (Fill(fresh, bytes) && Move(fresh, path)) return true;
    if (Powered()) unlink(fresh.c_str());
    return false;
}

bool Disk::Move(const std::string& from, const std::string& to) {
    return Powered() && (rename(from.c_str(), to.c_str()) == 0 || Failed("move", from + " to " + to));
}

// Takes folders with all they hold, too. A path where nothing lies counts 0 removed and gives
// false.
bool Disk::Remove(const std::string& path) {
    std::error_code wrong;
    return Powered() && fs::remove_all(path, wrong) > 0 && !wrong;
}

bool Disk::Flush(const std::string& folder) {
    if (!Powered()) return false;
    const int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (opened < 0) return Failed("flush", folder);
    // Some devices can't flush a folder and say so; nothing better is to be had there.
    const bool good = fsync(opened) == 0 || errno == EINVAL || errno == ENOTSUP;
    if (!good) Failed("flush", folder);
    close(opened);
    return good;
}

}  // namespace engine
