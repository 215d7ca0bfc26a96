#include "game/start.h"

#include "engine/app/command_line.h"
#include "game/game.h"

int RunGame(int argc, char** argv) {
    Options options;
    options.title = "Duskward";
    if (const auto ended = ReadCommandLine(argc, argv, "duskward", options)) return *ended;
    if (options.scene.empty()) options.scene = "Title";
    return Application::Run(options);
}
