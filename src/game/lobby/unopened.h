// Eggs and parcels that the player has paid for or been brought, and hasn't opened yet.
#pragma once

#include "game/game.h"

// However a visit ends, they lie there again at the next one. Each goes by its template's name.
struct Unopened {
    static int Count(const std::string& kind);
    static int CountAll();
    static void Add(const std::string& kind);
    static void Remove(const std::string& kind);              // in the frame that gives what was in it
    static void LayOut(const std::string& kind, Vec2 first);  // for a hall that opens
    static void Forget();                                     // the progress that they belong to has gone
};
