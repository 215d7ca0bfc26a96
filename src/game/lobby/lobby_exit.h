// What all ways out of the hero room do alike. Each takes the exit first; what it does between the saves is its own matter.
#pragma once

struct LobbyExit {
    static bool Taken();  // somebody is leaving already, and no other exit works any more
    static bool Take();   // false if it was taken before

    static void SaveRoom();                 // the garden and the forge's rack
    static void SaveProgress(int counter);  // preferences, game data and items; the run's level counter becomes `counter`
    static void SaveForMode();              // all of that and the run, which a gate has just given its mode
};
