// The runs that friends share, by their game ids. Whoever was away when one ended hears of it from the next host that he knocks at.
#pragma once

#include <string>

struct RunsTogether {
    static int NewId();
    static void Remember(int game_id);  // its host does when it begins, and everybody who sees its end

    // While this device hosts: those that nobody can open again. They are all that it remembers but its own, for it keeps only one.
    static std::string Over();
    static bool Lists(const std::string& over, int game_id);
};
