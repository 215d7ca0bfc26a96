/*
 * Finds banned words in a text and writes a mask over them. Init fills the tables the file shares:
 * the words in small letters, their first letters and the greatest length. It has to run before a
 * search, since with empty tables nothing is found. Filter turns the text into UTF-16,
 * DetectIllegalWords looks for words in a lowered copy, and the places found there are overwritten
 * in the unlowered text, so lowering must never change a text's length.
 */
#include "game/foundation/language/illegal_words.h"

#include <algorithm>
#include <bitset>
#include <set>

#include "game/foundation/language/text_util.h"

namespace {

std::set<std::u16string> words;
std::bitset<65536> begins;  // a word with this letter
// In UTF-16 units, without separators; WordAt stops collecting letters at this length.
std::size_t longest = 0;

// What may stand between a word's letters without hiding it.
bool Separator(char16_t c) {
    // Built at the first call. With 65536 bits, each possible char16_t is a valid index.
    static const std::bitset<65536> separators = [] {
        std::bitset<65536> set;
        constexpr std::pair<int, int> ranges[] = {
            {0x9, 0xA},       {0xD, 0xD},       {0x20, 0x2B},     {0x2D, 0x2D},     {0x3A, 0x3B},     {0x3D, 0x3D},     {0x40, 0x40},
            {0x5E, 0x5F},     {0x7B, 0x7E},     {0xA4, 0xA4},     {0xA7, 0xA8},     {0xB0, 0xB1},     {0xB7, 0xB7},     {0xD7, 0xD7},
            {0xF7, 0xF7},     {0x2C9, 0x2C9},   {0x391, 0x3A1},   {0x3A3, 0x3A9},   {0x3B1, 0x3C1},   {0x3C3, 0x3C9},   {0x2014, 0x2016},
            {0x2018, 0x2019}, {0x201C, 0x201D}, {0x2026, 0x2026}, {0x2030, 0x2030}, {0x203B, 0x203B}, {0x20AC, 0x20AC}, {0x2103, 0x2103},
            {0x2116, 0x2116}, {0x2160, 0x216B}, {0x2190, 0x2193}, {0x2208, 0x2208}, {0x220F, 0x220F}, {0x2211, 0x2211}, {0x221A, 0x221A},
            {0x221D, 0x221E}, {0x2220, 0x2220}, {0x2225, 0x2225}, {0x2227, 0x222B}, {0x222E, 0x222E}, {0x2234, 0x2237}, {0x223D, 0x223D},
            {0x2248, 0x2248}, {0x224C, 0x224C}, {0x2260, 0x2261}, {0x2264, 0x2265}, {0x226E, 0x226F}, {0x2299, 0x2299}, {0x22A5, 0x22A5},
            {0x2312, 0x2312}, {0x2460, 0x2469}, {0x2474, 0x249B}, {0x2500, 0x250E}, {0x2510, 0x254B}, {0x25A0, 0x25A1}, {0x25B2, 0x25B3},
            {0x25C6, 0x25C7}, {0x25CB, 0x25CB}, {0x25CE, 0x25CF}, {0x2605, 0x2606}, {0x2640, 0x2640}, {0x2642, 0x2642}, {0x3001, 0x3003},
            {0x3005, 0x3005}, {0x3008, 0x3011}, {0x3013, 0x3017}, {0x3220, 0x3229}, {0xFE3F, 0xFE3F}, {0xFF01, 0xFF03}, {0xFF06, 0xFF09},
            {0xFF0B, 0xFF0F}, {0xFF1A, 0xFF20}, {0xFF3B, 0xFF3D}, {0xFF3F, 0xFF40}, {0xFF5B, 0xFF5E}, {0xFFE3, 0xFFE3}};
        // Both ends belong to a range: {0x3A, 0x3B} sets two bits.
        for (const auto& [from, to] : ranges)
            for (int c = from; c <= to; ++c) set.set(c);
        return set;
    }();
    return separators[c];
}

// The shortest banned word that begins there; 0 if none does.
int WordAt(const std::u16string& text, std::size_t start) {
    std::u16string candidate(1, text[start]);
    // A one-letter word gives 1 here, but the loop still runs, so a longer word wins: with "a" and
    // "ab" banned, "ab" gives 2.
    int found = words.contains(candidate);
    for (std::size_t i = start + 1; i < text.size() && candidate.size() < longest; ++i) {
        // Skipped signs stay out of the candidate but count in the length: with "bad" banned,
        // "b-a-d" matches at i = start + 4 and gives 5.
        if (Separator(text[i])) continue;
        candidate += text[i];
        if (words.contains(candidate)) return int(i - start) + 1;
        // Nothing begins like this any more.
        const auto next = words.lower_bound(candidate);
        // Words sort directly behind their own beginning, so if the first word not below the
        // candidate doesn't start with it, no later one does.
        if (next == words.end() || !next->starts_with(candidate)) break;
    }
    return found;
}

}  // namespace

std::u16string IllegalWordDetection::OriginalToLower(std::u16string text) {
    for (char16_t& c : text)
        if (c >= u'A' && c <= u'Z') c += 32;
    return text;
}

void IllegalWordDetection::Init(const std::vector<std::string>& badwords) {
    // A list that yielded no words leaves this open, so a later call can still fill the tables.
    if (!words.empty()) return;
    for (const std::string& word : badwords) {
        const std::u16string lower = OriginalToLower(ToUtf16(word));
        if (lower.empty()) continue;
        words.insert(lower);
        begins.set(lower[0]);
        longest = std::max(longest, lower.size());
    }
}

std::map<int, int> IllegalWordDetection::DetectIllegalWords(const std::u16string& text) {
    std::map<int, int> found;
    const std::u16string lower = OriginalToLower(text);
    for (std::size_t start = 0; start < lower.size(); ++start) {
        if (!begins[lower[start]]) continue;
        if (const int length = WordAt(lower, start)) {
            found[int(start)] = length;
            // The loop adds the last step itself: a word of 5 at 2 sets start to 6, and the search
            // goes on at 7. Found stretches therefore never overlap.
            start += length - 1;
        }
    }
    return found;
}

std::string IllegalWordDetection::Filter(const std::string& text, const std::string& mask) {
    std::u16string units = ToUtf16(text);
    const auto found = DetectIllegalWords(units);
    if (found.empty() || mask.empty()) return text;
    // Only the first UTF-16 unit of the mask is used, and the signs between letters are covered
    // too: "b-a-d" with "*" becomes "*****".
    for (const auto& [start, length] : found) std::fill_n(units.begin() + start, length, ToUtf16(mask)[0]);
    return FromUtf16(units);
}
