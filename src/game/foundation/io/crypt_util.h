// The ciphers and digests of the save files and of requests. Their keys are settings of the build.
#pragma once

#include <cstdint>
#include <string>

#include "engine/core/ordered_map.h"

struct CryptUtil {
    static std::string EncryptDES(const std::string& cleartext, const std::string& password);   // Base64
    static std::string DecryptDES(const std::string& cyphertext, const std::string& password);  // raises an error for a wrong password
    static std::string EncryptXor(const std::string& text, const std::string& password);        // its own inverse
    static std::string DecryptXor(const std::string& text, const std::string& password) { return EncryptXor(text, password); }
    static std::string GetMD5(const std::string& text);  // 32 lower-case digits
    static std::string GetMD5_Old(const std::string& text) { return GetMD5(text); }
    static std::string GetSignDefault(const engine::OrderedMap<std::string, std::string>& parameters, const std::string& secretKey);
    static std::int32_t GetHashCode(const std::string& text);

    static std::string ToBase64(const std::string& bytes);
    static std::string FromBase64(const std::string& text);  // raises an error for anything else
};
