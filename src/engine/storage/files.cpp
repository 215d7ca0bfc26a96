/*
 * Decides for each path whether a change goes to the device or waits in the frame journal. Files
 * that the journal covers change in memory, and true then means only that the change was noted;
 * the others go through Disk, and their folder is flushed. Reading, Exists and List ask the
 * journal first, so that the program sees its own changes before they are on the device.
 */
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <mutex>

#include "engine/core/log.h"
#include "engine/storage/disk.h"
#include "engine/storage/frame_journal.h"
#include "engine/storage/keeping.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

std::string app_folder, shipped_folder = "packed";

// Two threads may write at once, but not the same file.
std::mutex& LockOf(const std::string& path) {
    // Paths share 16 locks by their hash: the same path gets the same lock each time, and two
    // different ones that meet in a lock merely wait for each other. Without it two writers would
    // fill the same ".new" file.
    static std::array<std::mutex, 16> locks;
    return locks[std::hash<std::string>()(path) % locks.size()];
}

}  // namespace

const std::string& Files::Folder() {
    if (app_folder.empty()) {
        // Nobody named one: a test, whose files nobody wants to keep.
        std::string made = std::filesystem::temp_directory_path().string() + "/files-XXXXXX";
        if (mkdtemp(made.data())) {
            // The exit handler captures nothing, so the name has to be static. It is a copy, so a
            // later SetFolder doesn't change which folder is removed.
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
    // FrameJournal::Covers and List compare folders with this text, so "/saves//" is kept as
    // "/saves". A lone "/" stays.
    app_folder = folder;
    while (app_folder.size() > 1 && app_folder.ends_with('/')) app_folder.pop_back();
}

std::optional<std::string> Files::Read(const std::string& path) {
    const FrameJournal::Change* const change = FrameJournal::Find(path);
    // A change without bytes means the file is removed: the answer is then empty, though the old
    // file may still lie on the device.
    return change ? *change : Disk::Read(path);
}

bool Files::Write(const std::string& path, std::string_view bytes) {
    const std::string copy = SecondCopy::IsKept(path) ? SecondCopy::Of(path) : "";
    if (FrameJournal::Covers(path)) {
        FrameJournal::Set(path, std::string(bytes));
        if (!copy.empty()) FrameJournal::Set(copy, std::string(bytes));
        return true;
    }
    const std::lock_guard hold(LockOf(path));
    // The copy goes first; if that fails, the file itself isn't touched. Both lie in the same
    // folder, so one flush confirms both.
    return (copy.empty() || Disk::Write(copy, bytes)) && Disk::Write(path, bytes) && Flush(Disk::FolderOf(path));
}

bool Files::Exists(const std::string& path) {
    const FrameJournal::Change* const change = FrameJournal::Find(path);
    return change ? change->has_value() : Disk::Exists(path);
}

bool Files::Remove(const std::string& path) {
    // The call repeats itself for the copy of the copy and ends at the first name that doesn't
    // exist.
    if (const std::string copy = SecondCopy::Of(path); Exists(copy)) Remove(copy);  // or it would come back from there
    if (!Exists(path)) return false;
    if (FrameJournal::Covers(path)) return FrameJournal::Set(path, std::nullopt), true;
    return Disk::Remove(path) && Disk::Flush(Disk::FolderOf(path));
}

bool Files::Move(const std::string& from, const std::string& to) {
    // Within the journal a move is two changes, new bytes for one name and a removal for the
    // other, which then count together.
    if (FrameJournal::Covers(from) && FrameJournal::Covers(to))
        if (const auto bytes = Read(from)) {
            FrameJournal::Set(to, *bytes);
            FrameJournal::Set(from, std::nullopt);
            return true;
        }
    if (!Disk::MakeFolder(Disk::FolderOf(to)) || !Disk::Move(from, to)) return false;
    // A change still waiting for the target would hide the moved file from Read and later be
    // written over it.
    FrameJournal::Forget(to);
    return Disk::Flush(Disk::FolderOf(to)) && (Disk::FolderOf(from) == Disk::FolderOf(to) || Disk::Flush(Disk::FolderOf(from)));
}

std::string Files::SetAside(const std::string& path) {
    std::string aside = path + ".broken";
    // The first free name is taken: "a.broken", then "a.broken2", "a.broken3", so earlier ones
    // aren't overwritten.
    for (int i = 2; Exists(aside); ++i) aside = path + ".broken" + std::to_string(i);
    if (!Move(path, aside)) return {};
    LogWarning(path + " can't be read and is kept as " + aside);
    return aside;
}

std::vector<std::string> Files::List(const std::string& folder, bool folders) {
    std::vector<std::string> names;
    std::error_code wrong;
    for (std::filesystem::directory_iterator at(folder, wrong), end; !wrong && at != end; at.increment(wrong)) {
        // Has its own error, so that one entry that can't be looked at doesn't end the listing; it
        // passes for a file.
        std::error_code unknown;
        if (at->is_directory(unknown) == folders) names.push_back(at->path().filename().string());
    }
    // Adds files that so far exist only in memory and takes out removed ones. It appends at the
    // end, so it must come before the sorting.
    if (!folders && folder == app_folder) FrameJournal::Correct(names);
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::Flush(const std::string& folder) { return Disk::Flush(folder); }

// An empty path means the folder itself.
std::string Files::Shipped(const std::string& path) { return path.empty() ? shipped_folder : shipped_folder + "/" + path; }

void Files::SetShippedFolder(const std::string& folder) {
    shipped_folder = folder;
    while (shipped_folder.size() > 1 && shipped_folder.ends_with('/')) shipped_folder.pop_back();
}

}  // namespace engine
