// What one frame saves lasts as a whole or not at all. A purchase writes the gems into one file and the goods into another: a program
// that is killed between the two would have taken the price for nothing, or given the goods away.
//
// Before a frame first changes a file of the app's own folder (not of those below it), the old one is linked into "unfinished_frame".
// That folder goes when the frame ends; a start that finds it puts the old files back.
#pragma once

#include <functional>
#include <string>

namespace engine {

struct FrameJournal {
    static void Begin();                            // for this thread's writes
    static bool Covers(const std::string& path);    // then End flushes its folder, once for all files, and logs if that fails
    static void Keep(const std::string& path);      // it is about to be replaced, made or removed
    static void BeforeLastFile();                   // if it is also the first, its renaming is whole by itself, and needs no journal
    static void End();                              // also early, before something outside the device is told of what was saved
    static void Sweep();                            // frees the old files of an ended frame; Begin does, so that two frames share the work
    static void UndoUnfinished();                   // at the start, before anything is read
    static inline std::function<void()> each_step;  // for tests: called before every step of writing, to kill the program there
};

}  // namespace engine
