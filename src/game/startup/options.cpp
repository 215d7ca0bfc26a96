/*
 * Takes the game's options out of the command line's words, so that whoever reads the words next
 * doesn't meet them. TakeNumber builds on TakeValue, and both it and TakeSwitch change the
 * caller's vector; the words themselves are neither copied nor freed.
 */
#include "game/startup/options.h"

#include <algorithm>
#include <cstdio>

#include "game/foundation/language/text_util.h"

const char* const game_help = R"(  --channel NAME   the build for a channel: common, plain, bazaar, overseas, wallets or pellmar
  --server FILE    accounts and cloud saves with the server that wrote this client.json (./serve starts one)
  --autoplay       a scripted player plays, and tells of each room; ends with 1 if it gets stuck
  --until LEVEL    where it stops (else 2; 17 is the end of a won run)
  --sturdy         its hero has a hundred times the health
  --mode NAME      what it plays (else normal); --until then counts waves, laps, goals or runs. It uses no saved games
  --hero NAME      whom it plays, with --skill N, --skin N and --trained N (0 to 7); it then uses no saved games
  --hands NAME     how it plays: fingers (else), keys or pad
  --time-frames    it tells of every frame that took more than a millisecond
  --host PLAYERS   it opens a room, and starts when so many are ready
  --join           it joins the room on this device. With both: --port N (0: any); without a screen --pace N, times the wall's clock
  --lan            without a screen too, rooms are announced and looked for in the local network
  --version        which version this is
)";

// The projection turns each word into a string_view, so that the text is compared and not the
// pointer.
static auto Find(std::vector<char*>& words, std::string_view name) {
    return std::ranges::find(words, name, [](const char* word) { return std::string_view(word); });
}

// Removes every occurrence, so a switch that is given twice leaves nothing behind.
bool TakeSwitch(std::vector<char*>& words, std::string_view name) {
    return std::erase_if(words, [&](const char* word) { return word == name; }) > 0;
}

// Takes the first occurrence only. The next word is the value whatever it looks like, even if it
// starts with dashes.
std::optional<std::string> TakeValue(std::vector<char*>& words, std::string_view name) {
    const auto option = Find(words, name);
    if (option == words.end()) return std::nullopt;
    const bool followed = option + 1 != words.end();
    const std::string value = followed ? option[1] : "";
    // `followed` counts as 0 or 1: two words go if there is a value, and one if the option came
    // last.
    words.erase(option, option + 1 + followed);
    return value;
}

// `name` must end with a zero, as a literal does, because it is printed with %s.
bool TakeNumber(std::vector<char*>& words, std::string_view name, int most, int& number) {
    const std::optional<std::string> value = TakeValue(words, name);
    if (!value) return true;
    // Text that isn't a whole number becomes -1 and so fails the same check as a negative one.
    // With `most` 7, "7" is taken and "8" refused; `number` is then left as it was, but the option
    // is gone from the words.
    const int given = WholeNumber(*value).value_or(-1);
    if (given < 0 || given > most) return std::fprintf(stderr, "%s needs a number from 0 to %d.\n", name.data(), most), false;
    number = given;
    return true;
}
