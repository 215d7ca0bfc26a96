// What random fingers would never get right: the monkey's addresses, passwords and real names, and the links in its letters.
#pragma once

#include "game/game.h"

class Monkey;

struct Paperwork {
    static void FillIn(Monkey& monkey, const std::vector<Ref<Object>>& controls);  // the fields among them, as one of a few people
    static void OpenLetter(Monkey& monkey);  // of a server whose folder is "server", among the saved games
};
