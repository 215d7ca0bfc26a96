// What game and server must reckon alike: the sign of a request, the hash of a listed file, Base64.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// The file server's checksum of a text. It looks like CRC-32, but gives other numbers.
struct StringHash {
    static std::uint32_t Hash(std::string_view text);  // of plain letters
};

namespace protocol {

std::string Md5(std::string_view bytes);  // 32 lower-case digits
std::string Sign(const std::string& text, const std::string& salt);
std::string SignedText(const std::string& uid, const std::string& pf_id);  // what the requests for a save sign
std::uint32_t FileHash(std::string_view content);

std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace protocol
