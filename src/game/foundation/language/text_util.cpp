/*
 * Small helpers that work on their arguments alone: letter case, cutting, strict reading of
 * values, and the way from UTF-8 to UTF-16 and back. Comparing and ReadBool rest on LowerCase,
 * which changes only A to Z. Both conversions put U+FFFD where the input is malformed and carry
 * on, so they don't report failure.
 */
#include "game/foundation/language/text_util.h"

#include <algorithm>
#include <charconv>

// Bytes of longer UTF-8 characters lie outside A to Z and pass unchanged.
static char Lower(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    std::transform(lower.begin(), lower.end(), lower.begin(), Lower);
    return lower;
}

std::vector<std::string> Split(std::string_view text, char at) {
    std::vector<std::string> parts;
    for (std::size_t from = 0;;) {
        const std::size_t end = text.find(at, from);
        // Empty parts are kept: "a__b" cut at '_' gives "a", "" and "b", and an empty text gives
        // one empty part. At the last part end is npos, and substr stops at the end of the text.
        parts.emplace_back(text.substr(from, end - from));
        if (end == text.npos) return parts;
        from = end + 1;
    }
}

bool SameIgnoringCase(std::string_view a, std::string_view b) { return LowerCase(a) == LowerCase(b); }

bool ReadBool(std::string_view text, bool otherwise) {
    if (SameIgnoringCase(text, "true")) return true;
    if (SameIgnoringCase(text, "false")) return false;
    return otherwise;
}

std::string BoolText(bool value) { return value ? "True" : "False"; }

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const unsigned char first = text[i];
        // How many bytes must follow the first, or -1 if no character can begin with it. Bytes
        // from 0xf8 up get 2 here and are refused by the test for whole.
        const int more = first < 0x80 ? 0 : first >= 0xf0 && first < 0xf8 ? 3 : first >= 0xe0 ? 2 : first >= 0xc2 ? 1 : -1;
        char32_t point = more == 0 ? first : first & (0x3f >> more);
        bool whole = more >= 0 && first < 0xf8 && i + more < text.size();
        for (int k = 1; whole && k <= more; ++k) {
            const unsigned char next = text[i + k];
            whole = (next & 0xc0) == 0x80;
            // Each following byte adds six bits: E2 82 AC starts with 2, becomes 0x82 and ends as
            // 0x20AC, the euro sign.
            point = point << 6 | (next & 0x3f);
        }
        if (!whole || point > 0x10ffff) {
            units += u'\ufffd';
            // Only one byte is skipped, so a good character right after a broken one is still
            // read.
            ++i;
            continue;
        }
        if (point < 0x10000)
            units += char16_t(point);
        else {
            // Larger code points need two units: 0x1F600 less 0x10000 is 0xF600, which splits into
            // 0xD83D and 0xDE00.
            units += char16_t(0xd800 + ((point - 0x10000) >> 10));
            units += char16_t(0xdc00 + ((point - 0x10000) & 0x3ff));
        }
        i += more + 1;
    }
    return units;
}

std::string FromUtf16(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (std::size_t i = 0; i < units.size(); ++i) {
        char32_t point = units[i];
        if (point >= 0xd800 && point < 0xe000) {
            // A first half joins only with a second half right behind it, and ++i then consumes
            // that one. A half on its own becomes U+FFFD.
            if (point < 0xdc00 && i + 1 < units.size() && units[i + 1] >= 0xdc00 && units[i + 1] < 0xe000)
                point = 0x10000 + ((point - 0xd800) << 10) + (units[++i] - 0xdc00);
            else
                point = 0xfffd;
        }
        if (point < 0x80)
            text += char(point);
        else if (point < 0x800)
            text += {char(0xc0 | point >> 6), char(0x80 | (point & 63))};
        else if (point < 0x10000)
            text += {char(0xe0 | point >> 12), char(0x80 | (point >> 6 & 63)), char(0x80 | (point & 63))};
        else
            text += {char(0xf0 | point >> 18), char(0x80 | (point >> 12 & 63)), char(0x80 | (point >> 6 & 63)), char(0x80 | (point & 63))};
    }
    return text;
}

std::string Trimmed(std::string_view text) {
    const std::size_t first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : std::string(text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1));
}

std::string WithoutPrefix(std::string_view text, std::string_view prefix) {
    return std::string(text.starts_with(prefix) ? text.substr(prefix.size()) : text);
}

std::optional<int> WholeNumber(std::string_view text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // Reading must reach the end without error: "-5" is a number, while "", "12a", " 5", "+5" and
    // values too large for int give none.
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

bool PlainName(std::string_view name) {
    // The unsigned char matters, as std::isalnum is undefined for negative values other than EOF.
    return !name.empty() && std::all_of(name.begin(), name.end(), [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}
