// Power cuts on a device that keeps folders' entries in no order: of what has changed since a folder was flushed, anything may be lost.
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/storage/disk.h"
#include "engine/storage/frame_journal.h"
#include "engine/storage/storage.h"
#include "scratch.h"

using namespace engine;
namespace fs = std::filesystem;

// One list per thread, so Play sees the flushes made by the thread it runs on.
static thread_local std::vector<std::string> flushed;  // the folders, in turn

// All of this program's flushes end here: its files are safe enough in memory.
extern "C" int fsync(int file) {
    struct stat about {};
    // A descriptor doesn't carry its name, so the folder's path is read back from /proc. Plain
    // files aren't noted: their bytes count as arrived, and only folders' entries can be lost.
    if (fstat(file, &about) == 0 && S_ISDIR(about.st_mode)) flushed.push_back(fs::read_symlink("/proc/self/fd/" + std::to_string(file)));
    return 0;
}

namespace {

using Entry = std::optional<std::string>;   // a file's bytes; none: there is nothing
using Entries = std::map<fs::path, Entry>;  // a folder has the bytes "/"

// What one step changed, found by comparing the folder before and after it; an entry without a
// value was removed.
struct Step {
    Entries changes;
    std::string flushes;  // that folder
};

class PowerCut : public testing::Test {
protected:
    std::string folder = NewFolder("power");

    void SetUp() override { Files::SetFolder(folder); }
    void TearDown() override {
        Files::BreakAt(0);
        FrameJournal::Recover();
        fs::remove_all(folder);
    }

    // Read by Disk and not by Files, which would also give what an unfinished frame holds in
    // memory instead of what lies on the device.
    Entries Found() const {
        Entries found;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
            found[entry.path()] = entry.is_directory() ? "/" : Disk::Read(entry.path()).value();
        return found;
    }
    void Put(const Entries& entries) const {
        FrameJournal::Recover();  // what waits in memory is forgotten
        for (const fs::directory_entry& entry : fs::directory_iterator(folder)) fs::remove_all(entry);
        for (const auto& [path, entry] : entries) {
            // A file whose folder didn't arrive is lost with it. The map sorts a folder before
            // what is in it, so the folder is there in time.
            if (!entry || !fs::exists(path.parent_path())) continue;
            if (entry == "/")
                fs::create_directory(path);
            else
                Files::Write(path, *entry);
        }
    }
    std::string Kept() const {
        std::string all;
        for (const char* name : {"gems", "goods", "run"}) all += Files::Read(folder + "/" + name).value_or("none") + " ";
        return all;
    }

    // Three frames, until the power fails: how many of them were confirmed.
    int Play(int steps) {
        Put({{folder + "/gems", "500"}, {folder + "/run", "open"}});
        flushed.clear();
        // The step after the allowed ones fails, so Play(0) leaves the folder as Put made it.
        Files::BreakAt(steps + 1);
        int confirmed = 0;
        for (const Entries& frame : {Entries{{"gems", "100"}, {"goods", "lamp"}, {"run", {}}}, Entries{{"gems", "90"}},
                                     Entries{{"gems", "60"}, {"goods", "two lamps"}, {"run", "won"}}}) {
            FrameJournal::Begin();
            for (const auto& [name, entry] : frame)
                if (entry)
                    Files::Write(folder / name, *entry);
                else
                    Files::Remove(folder / name);
            if (!FrameJournal::End()) break;
            ++confirmed;
        }
        Files::BreakAt(0);
        return confirmed;
    }
};

TEST_F(PowerCut, KeepsWholeFramesInWhateverOrderEntriesReachTheDevice) {
    const std::vector<std::string> frames = {"500 none open ", "100 lamp none ", "90 lamp none ", "60 two lamps won "};
    std::vector<Step> steps;
    Play(0);
    const Entries first = Found();
    Entries before = first;
    int cuts = 0;
    // Each pass replays everything from the start with one step more, and what differs from the
    // pass before is that step's doing. It ends once all three frames are confirmed.
    for (std::size_t flushes = 0, confirmed = 0; confirmed + 1 < frames.size();) {
        ASSERT_LT(steps.size(), 100u);
        confirmed = Play(int(steps.size()) + 1);
        Entries now = Found();
        Step& step = steps.emplace_back();
        for (const auto& [path, entry] : before)
            if (!now.contains(path)) step.changes[path] = {};
        for (const auto& [path, entry] : now)
            if (!before.contains(path) || before[path] != entry) step.changes[path] = entry;
        if (flushed.size() > flushes) step.flushes = flushed.back();
        before = now, flushes = flushed.size();

        // What is on its way to the device.
        std::vector<std::size_t> loose;
        for (std::size_t i = 0; i < steps.size(); ++i) {
            const auto lies_there = [&](const auto& change) { return change.first.parent_path() == steps[i].flushes; };
            // A flush settles the earlier steps that touched its folder; they can't be lost any
            // more. The step's own changes are loose after that.
            std::erase_if(loose, [&](std::size_t earlier) { return std::ranges::any_of(steps[earlier].changes, lies_there); });
            if (!steps[i].changes.empty()) loose.push_back(i);
        }
        // All of it arrives, all but one change, or only that one.
        for (std::size_t one = 0; one <= loose.size(); ++one)
            for (const bool arrives : {false, true}) {
                Entries left = first;
                for (std::size_t i = 0; i < steps.size(); ++i) {
                    const auto at = std::ranges::find(loose, i);
                    const bool is_one = one < loose.size() && i == loose[one];
                    // With steps 4, 6 and 7 loose and one = 1, arrives = false leaves out 6 and
                    // arrives = true leaves out 4 and 7. When one is past the end, nothing is left
                    // out.
                    if (at != loose.end() && is_one != arrives && one < loose.size()) continue;
                    for (const auto& [path, entry] : steps[i].changes) left[path] = entry;
                }
                Put(left);
                FrameJournal::Recover();
                const auto kept = std::ranges::find(frames, Kept());
                ASSERT_TRUE(kept != frames.end()) << Kept() << "after step " << steps.size();
                // More than was confirmed may have arrived, but not less: after one confirmed
                // frame "100 lamp none" or "90 lamp none" will do, while "500 none open" would
                // have lost a promised one.
                ASSERT_GE(kept - frames.begin(), std::ptrdiff_t(confirmed)) << "after step " << steps.size();
                ++cuts;
            }
    }
    // So that the test can't pass by trying next to nothing.
    EXPECT_GT(cuts, 200);
}

}  // namespace
