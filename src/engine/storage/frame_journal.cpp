#include "engine/storage/frame_journal.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <map>
#include <utility>

#include "engine/core/log.h"
#include "engine/storage/disk.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

namespace fs = std::filesystem;
using Clock = std::chrono::steady_clock;

// In the journal, the endings say what becomes of a file. Earlier versions kept the old ones there, to undo a frame.
constexpr const char *replaces = ".new", *removed = ".gone", *was = ".was", *was_none = ".none";
constexpr auto between_tries = std::chrono::seconds(2);

struct State {
    bool in_frame = false;
    std::map<std::string, FrameJournal::Change> changes;  // by path
    bool waiting = false, news = false;                   // since the last try
    Clock::time_point next_try;
    bool counts = false;     // all of the frame's files are written, and lack but their places
    bool unflushed = false;  // all files are in place, but the device hasn't confirmed it
};
thread_local State state;

std::string Journal() { return Files::Folder() + "/unfinished_frame"; }
std::string Finished() { return Files::Folder() + "/finished_frame"; }

bool IsFolder(const std::string& path) {
    std::error_code wrong;
    return fs::is_directory(path, wrong);
}

// Puts each file of a finished frame in its place. What an earlier version has dropped goes.
bool PutInPlace() {
    if (!IsFolder(Finished())) return true;
    for (const fs::path entry : Files::List(Finished())) {
        const std::string from = Finished() + "/" + entry.string(), to = Files::Folder() + "/" + entry.stem().string();
        if (entry.extension() == replaces && !Disk::Move(from, to)) return false;
        if (entry.extension() == removed && Disk::Exists(to) && !Disk::Remove(to)) return false;
    }
    // Some devices don't keep the order in which a folder's entries change.
    return Disk::Flush(Files::Folder()) && Disk::Remove(Finished());
}

bool IsDone(const std::string& path, const FrameJournal::Change& change) {
    return change ? Disk::Read(path) == change : !Disk::Exists(path);
}

bool WriteJournal() {
    std::error_code wrong;
    fs::remove_all(Journal(), wrong);
    bool good = Disk::MakeFolder(Journal());
    for (const auto& [path, change] : state.changes) {
        const std::string entry = Journal() + "/" + fs::path(path).filename().string() + (change ? replaces : removed);
        good = good && Disk::Fill(entry, change.value_or(""));
    }
    good = good && Disk::Flush(Journal()) && Disk::Move(Journal(), Finished());
    if (!good && Disk::Powered()) fs::remove_all(Journal(), wrong);  // it may be what fills the device
    return good;
}

// Whether all changes are on the device.
bool Write() {
    if (!PutInPlace()) return false;
    std::erase_if(state.changes, [](const auto& change) { return IsDone(change.first, change.second); });
    if (state.changes.empty() && !state.unflushed) return true;
    if (state.changes.size() == 1) {  // its renaming is whole by itself
        const auto& [path, change] = *state.changes.begin();
        if (!(change ? Disk::Write(path, *change) : Disk::Remove(path))) return false;
    } else if (!state.changes.empty() && !WriteJournal())
        return false;
    state.counts = true;
    state.unflushed = !Disk::Flush(Files::Folder());
    if (!state.unflushed && PutInPlace()) state.changes.clear();  // else they are still read from here
    state.counts = false;
    return !state.unflushed;
}

}  // namespace

void FrameJournal::Step() {
    if (each_step && !state.counts) each_step();
}

void FrameJournal::Begin() { state.in_frame = true; }

bool FrameJournal::End(bool patiently) {
    state.in_frame = false;
    if (state.changes.empty() && !state.waiting) return true;
    if (patiently && state.waiting && !state.news && Clock::now() < state.next_try) return false;
    Disk::quiet = state.waiting;
    const bool written = Write();
    Disk::quiet = state.news = false;
    if (written && state.waiting) Log("What couldn't be saved is saved now");
    state.waiting = !written;
    state.next_try = Clock::now() + between_tries;
    return written;
}

bool FrameJournal::WriteNow() {
    const bool within = state.in_frame, written = End();
    state.in_frame = within;
    return written;
}

bool FrameJournal::Waiting() { return state.waiting; }

void FrameJournal::Recover() {
    state = {};
    if (IsFolder(Finished())) Log("The last frame before this start was finished, but not all of its files were in place");
    PutInPlace();
    if (!IsFolder(Journal())) return;
    Log("The last frame before this start was never finished: what it had saved is undone");
    for (const fs::path entry : Files::List(Journal())) {
        const std::string file = Files::Folder() + "/" + entry.stem().string();
        if (entry.extension() == was) Disk::Move(Journal() + "/" + entry.string(), file);
        if (entry.extension() == was_none) Disk::Remove(file);
    }
    Disk::Remove(Journal());
}

bool FrameJournal::Covers(const std::string& path) {
    return (state.in_frame || !state.changes.empty()) && fs::path(path).parent_path() == Files::Folder() && !IsFolder(path);
}

const FrameJournal::Change* FrameJournal::Find(const std::string& path) {
    const auto found = state.changes.find(path);
    return found == state.changes.end() ? nullptr : &found->second;
}

void FrameJournal::Set(const std::string& path, Change change) {
    state.changes[path] = std::move(change);
    state.news = true;
}

void FrameJournal::Forget(const std::string& path) { state.changes.erase(path); }

void FrameJournal::Correct(std::vector<std::string>& names) {
    for (const auto& [path, change] : state.changes) {
        const std::string name = fs::path(path).filename().string();
        std::erase(names, name);
        if (change) names.push_back(name);
    }
}

}  // namespace engine
