// Reads our texts line by line. Whatever is wrong is thrown together, with file, line and a sentence for each.
#pragma once

#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace synth {

struct Line {
    std::string where;  // "effects.txt:12: "
    std::vector<std::string> words;
    size_t at = 0;

    [[noreturn]] void fail(const std::string& sentence) const { throw std::runtime_error(where + sentence); }

    bool more() const { return at < words.size(); }
    const std::string& peek() const { return words[at]; }
    const std::string& next(const std::string& wanted) {
        if (!more()) fail(wanted + " is missing at the end.");
        return words[at++];
    }
    double number(const std::string& word) const {
        size_t used = 0;
        double value = 0;
        try {
            value = std::stod(word, &used);
        } catch (const std::logic_error&) {}
        if (used == 0 || used != word.size()) fail('"' + word + "\" should be a number.");
        return value;
    }
};

template <class Read> void each_line(const std::string& file, Read read) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file + ": There is no such file.");
    std::string wrong, text, word;
    for (int number = 1; std::getline(in, text); ++number) {
        // In "f#5" it is a sharp, not a remark.
        if (text[0] == '#') text.clear();
        text.resize(std::min(text.find(" #"), text.size()));
        Line line{file + ':' + std::to_string(number) + ": ", {}};
        for (std::istringstream words(text); words >> word;) line.words.push_back(word);
        if (line.words.empty()) continue;
        try {
            read(line);
        } catch (const std::runtime_error& e) { wrong += (wrong.empty() ? "" : "\n") + std::string(e.what()); }
    }
    if (!wrong.empty()) throw std::runtime_error(wrong);
}

// "f#5" is 78, as a4 is 69. Without its octave, a note is the one nearest to the last. -1 if it is no note.
inline int key(const std::string& word, int last = -1) {
    if (word.empty() || word[0] < 'a' || word[0] > 'g') return -1;
    int step = std::string("c d ef g a b").find(word[0]);
    size_t i = 1;
    if (i < word.size() && (word[i] == '#' || word[i] == 'b')) step += word[i++] == '#' ? 1 : -1;
    if (i + 1 == word.size() && word[i] >= '0' && word[i] <= '9') return 12 * (word[i] - '0' + 1) + step;
    return i == word.size() && last >= 0 ? last - 5 + (step - last + 5 + 120) % 12 : -1;
}

}  // namespace synth
