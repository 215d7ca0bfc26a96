// What all ways out of the hero room do alike. Each takes the exit first; what it does between the saves is its own matter.
#pragma once

#include "game/data/saves/item_data.h"

struct LobbyExit {
    static bool Taken();  // somebody is leaving already, and no other exit works any more
    static bool Take();   // false if it was taken before

    // What the hero carries, rides and has paid for either goes with him or waits at home; none of it is lost on the way.
    static void SaveRoom();     // the garden, the forge's rack and the parked mechs: the rest comes along
    static void LeaveThings();  // the same, but it all waits: for whatever is no run

    static void TakeAlong();                // the run's record has it from here on; alone only
    static void GoToFriends();              // to their waiting room: all of it still belongs at home, too ...
    static void RunBeginsTogether();        // ... until they go down, which they may never do
    static void SaveProgress(int counter);  // preferences, game data and items; the run's level counter becomes `counter`
    static void SaveForMode();              // all of that and the run, which a gate has just given its mode

private:
    struct Parked {  // weapons and mechs in the house
        std::vector<std::optional<std::string>> weapons;
        std::string mech;
        static Parked Now();
        void Restore() const;
    };
    static inline std::optional<Parked> left_behind;
};
