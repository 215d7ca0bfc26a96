// The scripted player in company: --host PLAYERS opens a room and starts when so many are ready, --join types 127.0.0.1.
#pragma once

#include <chrono>

#include "game/game.h"

class CodePlayer;
class RGChestBig;
class RGController;

struct Party {
    int players = 0;  // that a host waits for
    bool joins = false, boss_rush = false;
    int port = -1;  // in place of the build's; 0: a host takes any
    int pace = 1;   // without a screen: game seconds in one of the wall clock. All peers need the same; 0 is as fast as it can

    static std::optional<Party> Take(std::vector<char*>& words);  // none, after a line on the error stream, if an option is wrong
    explicit operator bool() const { return players > 0 || joins; }

    void KeepPace();
    void Title(CodePlayer& player) const;
    void WaitingRoom(CodePlayer& player) const;
    static bool WaitsForHost();                                              // the portal would turn it back
    static bool HelpsUp(CodePlayer& player, const Ref<RGController>& hero);  // false: nobody has fallen
    bool OpensBigChest(CodePlayer& player, const Ref<RGController>& hero);   // false: there is none, or others see to it
    bool WaitsForGuests();     // at the end: a host that left first would take their game away
    static bool AllArrived();  // every friend's device has the level
    static bool AllNear(Vec2 place);

    std::optional<std::chrono::steady_clock::time_point> next_frame;
    Ref<RGChestBig> chest;       // that somebody has found
    double chest_found = 0;      // when
    std::optional<double> done;  // since when it has come far enough
};
