// What one frame saves lasts as a whole or not at all. A purchase writes the money into one file and the goods into another: a program
// that is killed between the two would have taken the price for nothing, or given the goods away.
//
// While a frame lasts, the files that it changes in the app's own folder (not in those below it) change in memory only. When it ends they
// are written to "unfinished_frame"; that folder's new name, "finished_frame", makes them count, and then each takes its place. A single
// file needs none of this. What can't be written, on a full device, waits in memory together with all that later frames change.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct FrameJournal {
    static void Begin();                            // for this thread's writes
    static bool End(bool patiently = false);        // whether all is written. patiently: what has just failed can wait for a moment
    static bool WriteNow();                         // early, before something outside the device is told: likewise, and the frame goes on
    static bool Waiting();                          // something can't be written; every now and then it is tried again
    static void Recover();                          // at the start, before anything is read: a finished frame is put in place
    static inline std::function<void()> each_step;  // for tests: called before every step until a frame counts, to kill the program there

    // For Files and Disk.
    static void Step();                         // something is about to change on the device
    using Change = std::optional<std::string>;  // a file's new bytes; none: it is removed
    static bool Covers(const std::string& path);
    static const Change* Find(const std::string& path);  // none if it lies on the device as it should
    static void Set(const std::string& path, Change change);
    static void Forget(const std::string& path);
    static void Correct(std::vector<std::string>& names);  // of the files in the app's own folder
};

}  // namespace engine
