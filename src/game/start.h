// How the game begins.
#pragma once

#include "game/game.h"

int RunGame(int argc, char** argv);
void PrepareGame(Options& options);  // the first scene, unless another one is asked for, and what it needs
