// The options that every game on this engine takes.
#pragma once

#include <optional>
#include <string>

#include "engine/app/application.h"

namespace engine {

// Fills `options`. Answers the program's exit code when there is nothing to play: help was given, or an option is wrong.
// `folder` is where the game's files lie in the user's data folder.
std::optional<int> ReadCommandLine(int argc, char** argv, const std::string& folder, Options& options);

}  // namespace engine
