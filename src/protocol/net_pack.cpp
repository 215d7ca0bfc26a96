/*
 * Stores numbers and texts one after the other in a string that grows as it is written, and reads
 * them back in the same order. Writers and readers of all widths end in WriteNumber and
 * ReadNumber, each with a position of its own. A packet is such a buffer whose first seven bytes
 * are set by offset, apart from both positions.
 */
#include "protocol/net_pack.h"

#include <algorithm>
#include <stdexcept>

void ByteBuffer::Reserve(std::size_t needed) {
    if (m_buff.size() < needed) m_buff.resize(std::max(2 * m_buff.size(), needed));
}

void ByteBuffer::Clear(std::uint32_t pos) {
    Reserve(pos);
    m_wpos = m_rpos = pos;
    cut_short = false;
}

std::uint64_t ByteBuffer::NumberAt(std::uint32_t offset, std::uint32_t width) const {
    // The sum is made in 64 bits, since in 32 a large offset would wrap round and pass. A packet
    // shorter than its head thus gives 0 for the fields it lacks.
    if (std::uint64_t(offset) + width > m_wpos) return 0;
    std::uint64_t value = 0;
    for (std::uint32_t i = 0; i < width; ++i) value |= std::uint64_t(std::uint8_t(m_buff[offset + i])) << 8 * i;
    return value;
}

void ByteBuffer::SetNumberAt(std::uint32_t offset, std::uint64_t value, std::uint32_t width) {
    Reserve(offset + width);
    for (std::uint32_t i = 0; i < width; ++i) m_buff[offset + i] = char(value >> 8 * i & 0xFF);
}

void ByteBuffer::WriteNumber(std::uint64_t value, std::uint32_t width) {
    SetNumberAt(m_wpos, value, width);
    m_wpos += width;
}

void ByteBuffer::WriteString(std::string_view text) {
    if (text.size() > 65535) throw std::length_error("a text of more than 65,535 bytes can't be sent");
    WriteUInt16(std::uint16_t(text.size()));
    WriteBuf(text);
}

void ByteBuffer::WriteBuf(std::string_view bytes) {
    Reserve(m_wpos + bytes.size());
    std::copy(bytes.begin(), bytes.end(), m_buff.begin() + m_wpos);
    m_wpos += std::uint32_t(bytes.size());
}

std::uint64_t ByteBuffer::ReadNumber(std::uint32_t width) {
    if (width > Left()) {
        cut_short = true;
        return 0;
    }
    m_rpos += width;
    return NumberAt(m_rpos - width, width);
}

std::string ByteBuffer::ReadBuf(std::uint32_t count) {
    if (count > Left()) cut_short = true;
    // A failed read leaves the position where it was, so the bytes that are there can still be
    // read.
    if (count == 0 || count > Left()) return "";
    m_rpos += count;
    return m_buff.substr(m_rpos - count, count);
}

std::string ByteBuffer::ReadString() {
    const std::uint16_t count = ReadUInt16();
    std::string text = ReadBuf(count);
    // With a count of 5 and three bytes left, ReadBuf gives nothing and this makes five zero
    // bytes.
    text.resize(count);
    return text;
}

NetPack::NetPack(std::uint16_t size) : ByteBuffer(size + HEADER_SIZE) { Clear(); }

void NetPack::Clear() {
    ByteBuffer::Clear(HEADER_SIZE);
    SetOpCode(0);
    SetType(TYPE_TCP);
}

void NetPack::ResetHead(const NetPack& other) {
    ByteBuffer::Clear(HEADER_SIZE);
    SetType(other.Type());
    SetOpCode(other.OpCode());
    SetReqIdx(other.ReqIdx());
}
