// Bytes on their way: a queue that grows, and the places where files and addresses of the net pass through.
#pragma once

#include <cstdint>
#include <string>

#include "game/foundation/util/utility.h"

// What was written is read from the front. The room of what was read is used again.
class NetBuffer {
public:
    static constexpr std::uint32_t DEFAULT_BUFF_SIZE = 1024;

    explicit NetBuffer(std::uint32_t size = DEFAULT_BUFF_SIZE) { _Reserve(size); }
    const std::string& Buffer() const { return m_buff; }
    std::uint32_t ReadPos() const { return m_rpos; }
    std::uint32_t WritePos() const { return m_wpos; }
    std::uint32_t readableBytes() const { return m_wpos - m_rpos; }
    std::uint32_t writableBytes() const { return std::uint32_t(m_buff.size()) - m_wpos; }
    std::uint32_t prependBytes() const { return m_rpos; }

    void Clear() { m_rpos = m_wpos = 0; }
    void readerMove(std::uint32_t len);
    void writerMove(std::uint32_t len);
    void ensureWritableBytes(std::uint32_t len);

    void Write(const std::string& src, std::uint32_t size);
    bool Read(std::string& dest, std::uint32_t size);  // false, and nothing read, if there are fewer
    void WriteLength(std::uint16_t len);
    std::uint16_t ReadLength();  // 0 if it isn't there yet
    std::uint16_t ShowLength() const;

private:
    void _Reserve(std::uint32_t newsize);
    void makeSpace(std::uint32_t len);
    std::string m_buff;
    std::uint32_t m_rpos = 0, m_wpos = 0;
};

struct NetUtility {
    static std::string GetMD5HashFromFile(const std::string& fileName) { return Utility::GetMD5HashFromFile(fileName); }
};

// A build that reaches its servers by another way says so here.
struct NetAddress {
    static std::string IpAddressTransfer(const std::string& host) { return host; }
    static std::string UrlTransfer(const std::string& url) { return url; }
};
