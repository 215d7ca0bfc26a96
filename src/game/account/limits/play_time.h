#pragma once

#include "game/game.h"

// Measures how long the game runs, in real seconds: also while it is paused. It counts in steps of 5 to 29 s, which keeps writes rare.
struct GameTimeCounter {
    inline static int lastTime = 0;          // of the launch before this one
    inline static int thisTime = 0;          // of this launch
    inline static int totalTime = 0;         // of all launches
    inline static int thisDayTime = 0;       // that count against today's limit
    inline static int lastReportTime = 280;  // since the server has heard of a guest's time
    inline static float passTime = 0;        // since the last step

    static void StartCounting(Ref<Behaviour> executor);
    static void TryResetAdditionTime();
    static void LoadTime();  // after today's stored seconds have changed
    static bool SaveTime();  // true if a warning has opened
    static void ReportTime();

    static void Step(int& interval);  // counts the wait that has ended, and sets the next one

private:
    static Routine CountingTime();
    static Routine CountingPassTime();
};
