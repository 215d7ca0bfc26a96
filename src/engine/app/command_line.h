// The options that every game on this engine takes.
#pragma once

#include <optional>
#include <string>

#include "engine/app/application.h"

namespace engine {

// Prints the help when it is asked for, `more` being the game's own options, and refuses whatever that doesn't name: so no option
// can be left out of it. Answers the program's exit code when there is nothing to play.
// `folder` is where the game's files lie in the user's data folder.
std::optional<int> AnswerAtOnce(int argc, char** argv, const std::string& folder, const std::string& more);

// Fills `options`. Answers the program's exit code when an option is wrong.
std::optional<int> ReadCommandLine(int argc, char** argv, const std::string& folder, Options& options);

}  // namespace engine
