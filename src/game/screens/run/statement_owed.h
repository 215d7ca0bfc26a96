// What a run has earned and nobody has handed over yet. It is kept with the player's things, so that whoever closes the game at a bad
// moment loses nothing, and gets nothing twice.
#pragma once

#include "game/run/level_finds.h"

// A run that can't go on, and whose statement hasn't been written: its hero has fallen, or was taken along and left behind.
// The title leads to its statement.
struct EndedRun {
    int level = 0, coins = 0, kills = 0;
    float time = 0;              // played, in seconds
    std::string ended_by;        // the foe's id, which is also its name's term
    std::string ended_by_thing;  // what did it where there was no foe: "spikes", or "itself" for a hero's own blast
    LevelFinds finds;            // of the last level
    int wave = 0;                // of a defence, whose saved run knows only the last one that was beaten

    static void Remember(const Ref<Object>& ended_by = {});  // the run as it stands now, which can't be continued; who ended it stays
    static void RememberSaved();                             // the run that waits to go on, which its player won't do
    static void Forget();
    static void GoesOn();                   // the run can be continued
    static std::optional<EndedRun> Last();  // none if every run has its statement
    static bool Restore();                  // makes it the run of the moment, for its statement; false if there is none
};

// Gems and rooms that a statement has written down, until the player takes them there, or comes to the title.
struct Owed {
    static constexpr std::array<int, 10> room_asks = {4, 4, 5, 5, 7, 7, 9, 10, 15, 15};  // levels to be reached, by the room's level

    static void Write(int gems, bool room);
    static int TakeGems();                // into the player's balance; answers how many
    static std::vector<int> RaiseRoom();  // as far as the same level leads; answers the room's levels before each step
    static void HandOver();               // whatever is left, told on the scene's canvas
};
