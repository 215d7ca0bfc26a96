/*
 * Keeps unread bytes between a read and a write position in one string, whose size is the room
 * there is. Writing makes room first, then copies and moves the write position; reading copies and
 * moves the read position.
 */
#include "game/foundation/io/net_buffer.h"

void NetBuffer::_Reserve(std::uint32_t newsize) {
    if (m_buff.size() < newsize) m_buff.resize(std::max(newsize, std::uint32_t(m_buff.size()) * 2));
}

void NetBuffer::makeSpace(std::uint32_t len) {
    if (writableBytes() + prependBytes() < len) return _Reserve(m_wpos + len);
    // The zeros put back at the end keep the string's size, so the room of what was read becomes
    // writable.
    m_buff.erase(0, m_rpos).append(m_rpos, '\0');
    m_wpos -= m_rpos;
    m_rpos = 0;
}

void NetBuffer::ensureWritableBytes(std::uint32_t len) {
    if (writableBytes() < len) makeSpace(len);
}

void NetBuffer::readerMove(std::uint32_t len) {
    // Reading the last byte puts both positions back to 0, which frees the whole room without
    // moving any bytes.
    if (len < readableBytes())
        m_rpos += len;
    else
        Clear();
}

void NetBuffer::writerMove(std::uint32_t len) {
    ensureWritableBytes(len);
    m_wpos += len;
}

void NetBuffer::Write(const std::string& src, std::uint32_t size) {
    size = std::min(size, std::uint32_t(src.size()));
    ensureWritableBytes(size);
    m_buff.replace(m_wpos, size, src, 0, size);
    m_wpos += size;
}

bool NetBuffer::Read(std::string& dest, std::uint32_t size) {
    if (readableBytes() < size) return false;
    dest = m_buff.substr(m_rpos, size);
    readerMove(size);
    return true;
}

void NetBuffer::WriteLength(std::uint16_t len) {
    ensureWritableBytes(2);
    Utility::WriteUInt16ToBuffer(len, m_buff, int(m_wpos));
    m_wpos += 2;
}

std::uint16_t NetBuffer::ShowLength() const { return readableBytes() < 2 ? 0 : Utility::GetUint16FromBuffer(m_buff, int(m_rpos)); }

std::uint16_t NetBuffer::ReadLength() {
    const std::uint16_t length = ShowLength();
    if (readableBytes() >= 2) readerMove(2);
    return length;
}
