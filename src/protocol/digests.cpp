/*
 * Computes the checksums, request signs and Base64 texts used by the protocol. Sign and FileHash
 * both build on Md5 and work on its hex text, not on the raw digest, so its lower-case spelling is
 * part of their results.
 */
#include "protocol/digests.h"

#include <openssl/evp.h>

#include <array>

std::uint32_t StringHash::Hash(std::string_view text) {
    static const std::array<std::uint32_t, 256> table = [] {
        std::array<std::uint32_t, 256> made{};
        for (std::uint32_t i = 0; i < 256; ++i) {
            made[i] = i << 24;
            // Shifts towards the top bit: entry 1 reaches it after seven rounds, and the eighth
            // leaves 0x04C11DB7.
            for (int bit = 0; bit < 8; ++bit) made[i] = made[i] << 1 ^ (made[i] >> 31 ? 0x04C11DB7u : 0u);
        }
        return made;
    }();
    std::uint32_t h = 0;
    // The table is made for a register that shifts left, yet this one shifts right and picks by
    // its low byte. That mix, the zero start and the missing final inversion set it apart from
    // CRC-32.
    for (const unsigned char c : text) h = table[(h ^ c) & 0xFF] ^ h >> 8;
    return h;
}

namespace protocol {

std::string Md5(std::string_view bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
    std::string hex;
    for (unsigned i = 0; i < length; ++i) hex += {"0123456789abcdef"[digest[i] >> 4], "0123456789abcdef"[digest[i] & 15]};
    return hex;
}

std::string Sign(const std::string& text, const std::string& salt) { return Md5(text + "&" + Md5(salt)); }
std::string SignedText(const std::string& uid, const std::string& pf_id) { return "uid=" + uid + "&pf_id=" + pf_id; }
std::uint32_t FileHash(std::string_view content) { return StringHash::Hash(Md5(content)); }

std::string ToBase64(std::string_view bytes) {
    // Three bytes become four letters, and one more place takes the zero that OpenSSL writes at
    // the end; resize drops it.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                                int(bytes.size())));
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    std::string plain;
    for (char c : text)
        if (c != '\n' && c != '\r' && c != ' ' && c != '\t') plain += c;
    std::string bytes(plain.size() / 4 * 3 + 1, '\0');
    const int length = plain.size() % 4 ? -1
                                        : EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                                          reinterpret_cast<const unsigned char*>(plain.data()), int(plain.size()));
    if (length < 0) return std::nullopt;
    // The decoder counts padding as zero bytes: "QQ==" yields 3, of which 1 is real.
    bytes.resize(length - (plain.ends_with("==") ? 2 : plain.ends_with('=') ? 1 : 0));
    return bytes;
}

}  // namespace protocol
