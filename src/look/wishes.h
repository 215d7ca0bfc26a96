// What somebody wants to look at: the command line of duskward-look.
#pragma once

#include <optional>

#include "game/game.h"

enum class emBuff;

struct Wishes {
    std::string kind;                // "weapon"
    std::vector<std::string> names;  // templates, or patterns with '*'; none: all of the kind
    std::string out = "look.png";
    std::string floor;  // a level, or a place; none: what suits the subject
    std::string scene;  // for windows and things, in place of a level
    std::string language = "English";
    std::string weapon, buff;
    std::string state;  // of a boss's animator; it comes with each name
    std::string mount = "mboar2";
    std::vector<emBuff> talents;
    std::vector<std::string> calls;   // methods of the subject
    std::vector<std::string> beside;  // "gas,2,-1": a template and its place
    std::vector<double> at;           // seconds after the subject begins; none: what suits the kind
    std::optional<double> release;    // seconds until the button is let go
    std::optional<double> hurt;       // share of its health that a foe loses after a second
    Vec2 walks;                       // all the time
    int hero = 0, skin = 0, skill = 0, trained = 0;
    int seed = 3;
    int width = 0, height = 0, columns = 0;  // of one picture, and pictures in a row; 0: what suits their number
    float zoom = 0;                          // half the height that the camera sees; 0: what suits the kind
    bool use = false, attack = false, hud = false, asleep = false, follow = false, entrance = false;
    int presses = 1;
};

// Answers the program's exit code if there is nothing more to do.
std::optional<int> ReadWishes(int argc, char** argv, Wishes& wishes);
