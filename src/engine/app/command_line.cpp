/*
 * Turns the program's arguments into Options, or into an exit code: 0 after the help, 2 after a
 * mistake. AnswerAtOnce only looks through the words and checks them against the help texts, while
 * ReadCommandLine takes them in order and stores their values. Both answer nullopt when the
 * program may go on.
 */
#include "engine/app/command_line.h"

#include <cctype>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace engine {

namespace {

// This is a printf format whose one %s becomes the user's folder, so a percent sign added to the
// text has to be doubled.
constexpr const char* help = R"(Usage: play [OPTION]...

  --scene NAME     begin in this scene
  --seed N         the same luck every time
  --files DIR      where settings and saved games lie (else %s); one game at a time
  --keys FILE      play touches and keys from a file, one a line: "1.5 key w down",
                   "2 key w up", "2.5 touch 640 360" (a tap), "3 touch 100 90 down",
                   "3.2 touch 140 90 move", "4 touch 140 90 up", "5 pad BtnA down",
                   "6 axis Horizontal 0.5", "7 type some words"; pixels count from the lower left,
                   and a pad's A is both BtnA and Submit
  --picture FILE   save what the screen shows as PNG, and quit; needs no display. With # in its name: eight, two frames apart
  --at SECONDS     the moment of the picture (else 2)
  --size WxH       of the window or the picture (else 1280x720)
  --headless       no window and no sound, as fast as it can
  --silent         no sound
  --verbose        print the whole log, not only warnings and errors
  --debug          the development build: tools and switches that players never see
  --help           this text
)";

std::string UserFolder(const std::string& name) {
    const char* data = std::getenv("XDG_DATA_HOME");
    // A relative or empty XDG_DATA_HOME is passed over. With HOME=/home/me and the name "game" the
    // answer is then /home/me/.local/share/game.
    if (data && *data == '/') return std::string(data) + "/" + name;
    const char* home = std::getenv("HOME");
    return std::string(home && *home ? home : ".") + "/.local/share/" + name;
}

// The whole text must be a number of zero or more: "12x", "-3" and an empty text fail. `to` may
// have been written by then, as "12x" leaves 12 in it.
template <class T> bool ReadNumber(const char* text, T& to) {
    const char* end = text + std::strlen(text);
    const auto [stop, error] = std::from_chars(text, end, to);
    return error == std::errc() && stop == end && to >= 0;
}

// Looks for the option as a whole word: "--key" isn't found in "--keys", because a letter follows
// it. The search then goes on behind that place, as a longer name may stand before the right one.
bool Names(std::string_view text, std::string_view option) {
    for (std::size_t at = text.find(option); at != text.npos; at = text.find(option, at + 1)) {
        const char next = at + option.size() < text.size() ? text[at + option.size()] : ' ';
        if (!std::isalnum(static_cast<unsigned char>(next)) && next != '-') return true;
    }
    return false;
}

int Refuse(const char* option) {
    std::fprintf(stderr, "There is no option \"%s\"; --help lists them.\n", option);
    return 2;
}

}  // namespace

std::optional<int> AnswerAtOnce(int argc, char** argv, const std::string& folder, const std::string& more) {
    for (int i = 1; i < argc; ++i) {
        const std::string_view word = argv[i];
        if (word == "--help" || word == "-h") {
            std::printf(help, UserFolder(folder).c_str());
            std::fputs(more.c_str(), stdout);
            return 0;
        }
        // Values are looked at too, so one that begins with "--" is refused unless a help text
        // names it.
        if (word.starts_with("--") && !Names(help, word) && !Names(more, word)) return Refuse(argv[i]);
    }
    return std::nullopt;
}

std::optional<int> ReadCommandLine(int argc, char** argv, const std::string& folder, Options& options) {
    for (int i = 1; i < argc; ++i) {
        const std::string option = argv[i];
        const char* value = i + 1 < argc ? argv[i + 1] : nullptr;
        // An option is good if a word follows it; the switches below need none and set this to
        // true themselves.
        bool takes_value = true, good = value != nullptr;
        if (option == "--headless") {
            options.headless = good = true, takes_value = false;
        } else if (option == "--silent") {
            options.silent = good = true, takes_value = false;
        } else if (option == "--verbose") {
            options.verbose = good = true, takes_value = false;
        } else if (option == "--debug") {
            options.debug = good = true, takes_value = false;
        } else if (option == "--scene") {
            if (value) options.scene = value;
        } else if (option == "--files") {
            if (value) options.files = value;
        } else if (option == "--keys") {
            if (value) options.keys = value;
        } else if (option == "--picture") {
            if (value) options.picture = value;
        } else if (option == "--seed") {
            good = good && ReadNumber(value, options.seed);
        } else if (option == "--at") {
            good = good && ReadNumber(value, options.at);
        } else if (option == "--size") {
            char x = 0, more = 0;
            // Exactly three parts may be read. "1280x720" gives 3, "1280x720p" gives 4 by its last
            // letter, and "12800x720" stops at 2, as a number takes four characters at most.
            good = good && std::sscanf(value, "%4d%c%4d%c", &options.width, &x, &options.height, &more) == 3 && x == 'x' &&
                   options.width > 0 && options.height > 0;
        } else {
            // Options that only `more` names end here as well, so a game has to take its own out
            // of argv before.
            return Refuse(argv[i]);
        }
        if (!good) {
            std::fprintf(stderr, "%s needs a%s value; --help tells more.\n", option.c_str(), value ? "nother" : "");
            return 2;
        }
        // Steps over the value, which is therefore never read as an option itself.
        i += takes_value;
    }
    // Whoever only looks, or tries something out, leaves the player's files alone.
    if (options.files.empty() && !options.headless && options.picture.empty()) options.files = UserFolder(folder);
    return std::nullopt;
}

}  // namespace engine
