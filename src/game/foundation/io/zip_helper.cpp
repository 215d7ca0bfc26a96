/*
 * Packs a range of bytes into a gzip stream and unpacks it again, with zlib. The functions for
 * whole strings add Base64 around that, so their result can travel as text, and they leave an
 * empty string empty.
 */
#include "game/foundation/io/zip_helper.h"

#include <zlib.h>

#include <stdexcept>

#include "game/foundation/io/crypt_util.h"

// 15 is zlib's largest window; adding 16 asks for a gzip header and trailer instead of zlib's own.
static constexpr int gzip = 15 + 16;

static std::string_view Part(const std::string& buf, int idx, int len) {
    // Added as size_t, since the sum of two large ints could overflow and slip past the check.
    if (idx < 0 || len < 0 || std::size_t(idx) + std::size_t(len) > buf.size())
        throw std::out_of_range("the bytes end before the part does");
    return std::string_view(buf).substr(idx, len);
}

std::string ZipHelper::GZipCompressString(const std::string& rawString) {
    return rawString.empty() ? "" : CryptUtil::ToBase64(Compress(rawString, 0, int(rawString.size())));
}
std::string ZipHelper::GZipDecompressString(const std::string& zippedString) {
    if (zippedString.empty()) return "";
    const std::string bytes = CryptUtil::FromBase64(zippedString);
    return Decompress(bytes, 0, int(bytes.size()));
}

std::string ZipHelper::Compress(const std::string& buf, int idx, int len) {
    const std::string_view part = Part(buf, idx, len);
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, gzip, 8, Z_DEFAULT_STRATEGY) != Z_OK) throw std::bad_alloc();
    // Room for the worst case, so a single deflate call with Z_FINISH can reach the end.
    std::string out(deflateBound(&stream, part.size()), 0);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(part.data()));
    stream.avail_in = uInt(part.size());
    stream.next_out = reinterpret_cast<Bytef*>(out.data());
    stream.avail_out = uInt(out.size());
    const int end = deflate(&stream, Z_FINISH);
    out.resize(stream.total_out);
    deflateEnd(&stream);
    if (end != Z_STREAM_END) throw std::runtime_error("the bytes can't be packed");
    return out;
}

std::string ZipHelper::Decompress(const std::string& buf, int idx, int len, std::size_t cap) {
    const std::string_view part = Part(buf, idx, len);
    z_stream stream{};
    if (inflateInit2(&stream, gzip) != Z_OK) throw std::bad_alloc();
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(part.data()));
    stream.avail_in = uInt(part.size());
    std::string out;
    char piece[65536];
    int state = Z_OK;
    // Stops after the first piece that passes the cap, so at most 64 KiB beyond it are held. A
    // stream cut short leaves inflate without input; its state is then no longer Z_OK, and the
    // check below refuses it.
    while (state == Z_OK && out.size() <= cap) {
        stream.next_out = reinterpret_cast<Bytef*>(piece);
        stream.avail_out = sizeof piece;
        state = inflate(&stream, Z_NO_FLUSH);
        out.append(piece, sizeof piece - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || out.size() > cap) throw std::runtime_error("that is no whole gzip stream, or one that never ends");
    return out;
}
