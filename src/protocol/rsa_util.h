// Enciphers passwords and channel accounts for the account server. Keys are <RSAKeyValue> texts; the padding is PKCS#1 v1.5.
#pragma once

#include <string>

struct RSAUtil {
    struct KeyPair {
        std::string public_key, private_key;
    };

    // Both answer the empty text if anything fails. A key of 1,024 bits takes 117 bytes, and makes 172 letters of Base64 of them.
    static std::string RSAEncrypt(const std::string& content, const std::string& key);
    static std::string RSADecrypt(const std::string& content, const std::string& key);
    static KeyPair MakeKeys();  // of 1,024 bits
};
