// Packs texts and bytes as gzip: maps that players exchange, saves on their way to the cloud.
#pragma once

#include <string>

struct ZipHelper {
    static constexpr std::size_t most = 256 << 20;  // bytes; whatever unpacks to more is no honest file

    static std::string GZipCompressString(const std::string& rawString);  // as Base64
    static std::string GZipDecompressString(const std::string& zippedString);
    static std::string Compress(const std::string& buf, int idx, int len);
    static std::string Decompress(const std::string& buf, int idx, int len,
                                  std::size_t cap = most);  // raises an error for a damaged stream
};
