// How the game begins.
#pragma once

int RunGame(int argc, char** argv);
