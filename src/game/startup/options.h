// The command line's options that are the game's own; engine/app/command_line.h has the others. Each is taken out of the words.
#pragma once

#include <optional>
#include <string>
#include <vector>

extern const char* const game_help;  // what --help says of them

bool TakeSwitch(std::vector<char*>& words, std::string_view name);
std::optional<std::string> TakeValue(std::vector<char*>& words, std::string_view name);  // "" if none follows
// Without the option the number stays. False, after a line on the error stream, if it isn't from 0 to `most`.
bool TakeNumber(std::vector<char*>& words, std::string_view name, int most, int& number);
