// A level in three numbers, which peers compare: how it was laid out, who came to fight, and what was found.
#pragma once

#include <set>

#include "game/game.h"

class RGEController;
class RGRoomX;

class Digest {
public:
    Digest();
    Digest(const Digest&) = delete;
    ~Digest();
    void Watch();  // before every frame; prints its line when a level has been left

private:
    struct Foe {
        Ref<RGEController> foe;
        std::string arrival;
        int seed;
    };
    struct Level {
        int number = 0;
        std::set<std::uint64_t> rooms;    // that have been looked at
        std::vector<Ref<Object>> groups;  // below which their foes appear
        std::map<std::uint64_t, Foe> foes;
        std::multiset<std::string> layout, drops;
    };
    void WatchLevel();
    void NoteRoom(RGRoomX& room);
    void NoteFoes(const Ref<Object>& group);

    Level level;
    int listener = 0;
};
