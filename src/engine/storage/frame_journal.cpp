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

thread_local bool in_frame = false;
thread_local std::set<std::string> kept;

std::string Journal() { return Files::Folder() + "/unfinished_frame"; }

// It goes in one step: half a journal would undo half a frame.
void DropJournal() {
    const std::string dropped = Files::Folder() + "/finished_frame";
    std::error_code wrong;
    fs::remove_all(dropped, wrong);
    fs::rename(Journal(), dropped, wrong);
    if (!wrong) Files::Flush(Files::Folder());
    fs::remove_all(wrong ? Journal() : dropped, wrong);
}

}  // namespace

void FrameJournal::Begin() { in_frame = true; }

void FrameJournal::Keep(const std::string& path) {
    if (!in_frame) return;
    const fs::path file = path;
    std::error_code wrong;
    if (file.parent_path() != Files::Folder() || fs::is_directory(file, wrong) || !kept.insert(path).second) return;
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
    in_frame = false;
    if (kept.empty()) return;
    kept.clear();
    if (each_step) each_step();
    const auto listener = std::exchange(each_step, nullptr);  // from here on the frame counts
    DropJournal();
    each_step = listener;
}

void FrameJournal::UndoUnfinished() {
    std::error_code wrong;
    if (!fs::is_directory(Journal(), wrong)) return;
    Log("The last frame before this start was never finished: what it had saved is undone");
    for (const fs::path entry : Files::List(Journal())) {
        const std::string file = Files::Folder() + "/" + entry.stem().string();
        if (entry.extension() == was) Files::Move(Journal() + "/" + entry.string(), file);
        if (entry.extension() == none) Files::Remove(file);
    }
    DropJournal();
}

}  // namespace engine
