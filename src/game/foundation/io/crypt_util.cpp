/*
 * Enciphers, signs and hashes texts with keys that come from the caller and the build's settings.
 * The DES pair runs through Des and wraps the result in Base64, since cipher bytes aren't text;
 * its start block is itself a setting that is first deciphered with the XOR cipher. Failures of
 * the cipher, of Base64 or of a missing key are raised as runtime errors, so callers must be ready
 * to catch them.
 */
#include "game/foundation/io/crypt_util.h"

#include <openssl/evp.h>

#include <array>
#include <memory>
#include <stdexcept>

#include "game/foundation/content/build_settings.h"
#include "game/foundation/language/text_util.h"
#include "protocol/digests.h"

namespace {

using Block = std::array<unsigned char, 8>;

// Eight places: longer words are cut, shorter ones filled with zeros, and whatever isn't plain becomes a question mark.
Block Narrow(const std::string& word) {
    // Starts zeroed, which is what fills up a short word. The places count UTF-16 units, so a
    // letter beyond 16 bits takes two of them and becomes two question marks.
    Block block{};
    const std::u16string units = ToUtf16(word);
    for (std::size_t i = 0; i < units.size() && i < 8; ++i) block[i] = units[i] > 127 ? 0x3f : static_cast<unsigned char>(units[i]);
    return block;
}

std::string Des(const std::string& text, const std::string& password, bool encrypt) {
    const Block key = Narrow(password);
    const Block start = Narrow(CryptUtil::DecryptXor(BuildSettings::Key("save_iv"), BuildSettings::Key("save_iv_key")));
    // Three times the same key is the single cipher, which the library no longer offers by itself.
    std::array<unsigned char, 24> three;
    // Repeats the eight bytes of the key three times, to fill the 24 that the triple cipher takes.
    for (int i = 0; i < 24; ++i) three[i] = key[i % 8];

    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds one to eight bytes when enciphering: a text of 16 bytes becomes 24. The spare
    // 16 hold that, and the resize below cuts off what wasn't used.
    std::string out(text.size() + 16, '\0');
    int length = 0, rest = 0;
    auto* to = reinterpret_cast<unsigned char*>(out.data());
    // When deciphering, the final step checks the padding, so a broken length or bad padding ends
    // in the error below.
    if (!cipher || !EVP_CipherInit_ex(cipher.get(), EVP_des_ede3_cbc(), nullptr, three.data(), start.data(), encrypt) ||
        !EVP_CipherUpdate(cipher.get(), to, &length, reinterpret_cast<const unsigned char*>(text.data()), int(text.size())) ||
        !EVP_CipherFinal_ex(cipher.get(), to + length, &rest))
        throw std::runtime_error("密钥错误,数据包解密失败.");
    out.resize(length + rest);
    return out;
}

}  // namespace

std::string CryptUtil::EncryptDES(const std::string& cleartext, const std::string& password) {
    return ToBase64(Des(cleartext, password, true));
}

std::string CryptUtil::DecryptDES(const std::string& cyphertext, const std::string& password) {
    std::string clear = Des(FromBase64(cyphertext), password, false);
    // Drops a UTF-8 byte order mark, which would otherwise stand before the content.
    if (clear.starts_with("\xef\xbb\xbf")) clear.erase(0, 3);
    return clear;
}

std::string CryptUtil::EncryptXor(const std::string& text, const std::string& password) {
    // Comes before the check of the key, so an empty text passes even without one.
    if (text.empty()) return text;
    const std::u16string key = ToUtf16(password);
    if (key.empty()) throw std::runtime_error("a text can't be enciphered without a key");
    // Read once, at the first text that isn't empty; settings changed after that have no effect on
    // the masks.
    static const int a = BuildSettings::Number("save_mask_a", 5), b = BuildSettings::Number("save_mask_b", 15),
                     c = BuildSettings::Number("save_mask_c", 97);
    std::string out = text;
    // The mask depends only on the place and the key, so a second pass restores the text. With the
    // default masks, byte 7 gets (7 % 5) * (7 % 15) = 14, 14 % 97 = 14, XORed with the low byte of
    // the key's unit; % binds tighter than ^.
    for (std::size_t i = 0; i < text.size(); ++i) out[i] = char(text[i] ^ ((i % a) * (i % b)) % c ^ (key[i % key.size()] & 0xff));
    return out;
}

std::string CryptUtil::GetMD5(const std::string& text) { return protocol::Md5(text); }

std::string CryptUtil::GetSignDefault(const engine::OrderedMap<std::string, std::string>& parameters, const std::string& secretKey) {
    std::string text;
    // For a=1 and b=2 the text is "a=1&b=2&", followed by the digest of the secret. The last "&"
    // stays, and the order of the map changes the result.
    for (const auto& [key, value] : parameters) text += key + "=" + value + "&";
    return GetMD5(text + GetMD5(secretKey));
}

std::int32_t CryptUtil::GetHashCode(const std::string& text) {
    std::uint32_t hash = 0;
    // "ab" gives 97 * 31 + 98 = 3105. Unsigned arithmetic wraps on long texts, where signed
    // overflow would be undefined.
    for (char16_t unit : ToUtf16(text)) hash = hash * 31 + unit;
    return std::int32_t(hash);
}

std::string CryptUtil::ToBase64(const std::string& bytes) { return protocol::ToBase64(bytes); }

std::string CryptUtil::FromBase64(const std::string& text) {
    std::optional<std::string> bytes = protocol::FromBase64(text);
    if (!bytes) throw std::runtime_error("密钥错误,数据包解密失败.");
    return std::move(*bytes);
}
