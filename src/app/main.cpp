/*
 * Hands the command line to RunGame and returns its result as the exit code.
 */
#include "game/startup/start.h"

int main(int argc, char** argv) { return RunGame(argc, argv); }
