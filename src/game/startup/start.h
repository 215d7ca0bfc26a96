// How the game begins.
#pragma once

#include "game/game.h"

int RunGame(int argc, char** argv);
void PrepareGame(Options& options);               // the first scene, unless another one is asked for, and what it needs
inline std::function<void(Options&)> autoplayer;  // takes the controls for --autoplay; src/player sets it
// Takes the options out of the command line that only the scripted player knows; false if one of them is wrong.
inline std::function<bool(std::vector<char*>& words)> autoplayer_options;
