/*
 * Packs values into bytes and back, numbers with their low bits first. The writer appends to one
 * string and the reader takes views off the front of its bytes through Take, so values must be
 * read as the same types and in the same order as they were written.
 */
#include "engine/net/wire.h"

#include <bit>
#include <cmath>

namespace engine {

void NetWriter::Write(std::uint32_t value) {
    // 300 goes out as 0xAC 0x02: its seven low bits with the top bit set, as more follows, then
    // the remaining 2.
    for (; value >= 0x80; value >>= 7) bytes += char(value | 0x80);
    bytes += char(value);
}

void NetWriter::Write(float value) {
    const auto bits = std::bit_cast<std::uint32_t>(value);
    for (int shift = 0; shift < 32; shift += 8) bytes += char(bits >> shift);
}

void NetWriter::Write(const std::string& text) {
    Write(std::uint32_t(text.size()));
    bytes += text;
}

std::string_view NetReader::Take(std::size_t count) {
    if (count > rest.size()) {
        cut_short = true;
        // With the rest dropped as well, later reads find nothing instead of starting amid a
        // value.
        return rest = {};
    }
    const std::string_view taken = rest.substr(0, count);
    rest.remove_prefix(count);
    return taken;
}

void NetReader::Read(std::uint32_t& value) {
    value = 0;
    for (int shift = 0; shift < 35; shift += 7) {
        const std::string_view next = Take(1);
        if (next.empty()) return;
        value |= std::uint32_t(next[0] & 0x7f) << shift;
        if (!(next[0] & 0x80)) return;
    }
    cut_short = true;  // a number without an end
}

void NetReader::Read(int& value) {
    std::uint32_t bits;
    Read(bits);
    value = int(bits);
}

void NetReader::Read(bool& value) {
    const std::string_view next = Take(1);
    value = !next.empty() && next[0];
}

void NetReader::Read(float& value) {
    std::uint32_t bits = 0;
    for (int shift = 0; const char byte : Take(4)) bits |= std::uint32_t(std::uint8_t(byte)) << shift, shift += 8;
    value = std::bit_cast<float>(bits);
    // NaN fails this comparison too, so it also ends as zero with wild set.
    if (std::abs(value) <= largest) return;
    wild = true;
    value = 0;
}

void NetReader::Read(std::string& text) {
    std::uint32_t size;
    Read(size);
    text = Take(size);
}

}  // namespace engine
