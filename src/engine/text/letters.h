// The game's own letters: heavy, seven pixels high, for Latin text, digits and signs.
#pragma once

#include <string>
#include <vector>

namespace engine {

struct OwnLetter {
    int width = 0;
    int above = 0;                  // rows over the capitals' upper edge: accents
    std::vector<std::string> rows;  // '#' is ink; the seventh below that edge stands on the line
};

// None for what the great font has to draw.
const OwnLetter* FindOwnLetter(char32_t letter);

}  // namespace engine
