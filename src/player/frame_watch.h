// The stopwatch of --time-frames. It writes a line for every frame that took more than a millisecond, of which ./soak makes its table.
// Loading doesn't count: the splash, the loading screen, the frame that changes a scene and those in which the new one builds itself.
#pragma once

#include <string>

class FrameWatch {
public:
    void Start();  // between these two the game works, and the scripted player doesn't think
    void Stop();
    void Close() const;  // says how many frames there were

private:
    struct Clocks {
        double processor = 0, wall = 0;  // milliseconds; the wall's also runs while the game waits for the disk
        static Clocks Now();
    };
    bool IsLoading();

    Clocks began;
    std::string scene;
    double scene_began = 0;  // in real seconds of the game
    int watched = 0;
};
