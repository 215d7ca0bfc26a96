#include "engine/storage/frame_journal.h"

#include <filesystem>
#include <fstream>
#include <set>
#include <utility>

#include "engine/core/log.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

// In the journal, NAME.was is the old file, and NAME.none says that there was none.
constexpr const char *was = ".was", *none = ".none";

thread_local bool in_frame = false, unswept = false;
thread_local bool next_is_last = false, one_alone = false;  // of the files that this frame writes
thread_local std::set<std::string> kept;

std::string Journal() { return Files::Folder() + "/unfinished_frame"; }
std::string Dropped() { return Files::Folder() + "/finished_frame"; }

// It goes in one step: half a journal would undo half a frame.
void DropJournal() {
    std::error_code wrong;
    fs::remove_all(Dropped(), wrong);
    fs::rename(Journal(), Dropped(), wrong);
    unswept = !wrong;
    if (wrong)
        fs::remove_all(Journal(), wrong);
    else
        Files::Flush(Files::Folder());
}

}  // namespace

void FrameJournal::Begin() {
    Sweep();
    in_frame = true;
}

void FrameJournal::Sweep() {
    std::error_code wrong;
    if (std::exchange(unswept, false)) fs::remove_all(Dropped(), wrong);
}

bool FrameJournal::Covers(const std::string& path) { return in_frame && fs::path(path).parent_path() == Files::Folder(); }

void FrameJournal::BeforeLastFile() { next_is_last = in_frame; }

void FrameJournal::Keep(const std::string& path) {
    if (!Covers(path)) return;
    if (std::exchange(next_is_last, false) && kept.empty()) {
        one_alone = true;
        return;
    }
    const fs::path file = path;
    std::error_code wrong;
    if (fs::is_directory(file, wrong) || !kept.insert(path).second) return;
    const std::string entry = Journal() + "/" + file.filename().string();
    fs::create_directory(Journal(), wrong);
    if (!Files::Exists(path)) {
        std::ofstream mark(entry + none);
    } else if (fs::create_hard_link(file, entry + was, wrong); wrong) {
        // Not every device knows links. Where a copy fails as well, so will the write, and tell of it.
        if (const auto bytes = Files::Read(path)) Files::Write(entry + was, *bytes);
    }
    if (fs::exists(Journal(), wrong)) Files::Flush(Journal());
}

void FrameJournal::End() {
    in_frame = next_is_last = false;
    const bool alone = std::exchange(one_alone, false), journal = !std::exchange(kept, {}).empty();
    if (!(alone || journal) || !Files::Exists(Files::Folder())) return;
    // The new files must be on the device before the old ones are given up.
    if (journal) Files::Flush(Files::Folder());
    const auto listener = std::exchange(each_step, nullptr);  // from here on the frame counts
    if (journal)
        DropJournal();
    else
        Files::Flush(Files::Folder());
    each_step = listener;
}

void FrameJournal::UndoUnfinished() {
    std::error_code wrong;
    fs::remove_all(Dropped(), wrong);
    if (!fs::is_directory(Journal(), wrong)) return;
    Log("The last frame before this start was never finished: what it had saved is undone");
    for (const fs::path entry : Files::List(Journal())) {
        const std::string file = Files::Folder() + "/" + entry.stem().string();
        if (entry.extension() == was) Files::Move(Journal() + "/" + entry.string(), file);
        if (entry.extension() == none) Files::Remove(file);
    }
    DropJournal();
    Sweep();
}

}  // namespace engine
