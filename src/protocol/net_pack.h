// The packets that the game and the account servers exchange: a head of seven bytes, then the fields of one call.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Bytes with a place to write at and a place to read from. Numbers are little-endian; a text has its count of bytes before it.
// Reading never fails: what isn't there is zero, and CutShort tells of it.
class ByteBuffer {
public:
    explicit ByteBuffer(std::uint32_t size) : m_buff(size, '\0') {}  // empty, with room for so many bytes
    explicit ByteBuffer(std::string buf) : m_buff(std::move(buf)), m_wpos(std::uint32_t(m_buff.size())) {}
    ByteBuffer(const std::string& buf, std::uint32_t offset, std::uint32_t size) : ByteBuffer(buf.substr(offset, size)) {}
    ByteBuffer(const ByteBuffer& other) : ByteBuffer(other.Bytes()) {}  // to be read from its beginning
    ByteBuffer(ByteBuffer&&) = default;
    ByteBuffer& operator=(ByteBuffer&&) = default;

    const std::string& Buffer() const { return m_buff; }  // the whole store, which may be longer than Size
    std::string Bytes() const { return m_buff.substr(0, m_wpos); }
    std::string LeftBuf() const { return Left() ? m_buff.substr(m_rpos, Left()) : ""; }  // they stay unread
    std::uint32_t Size() const { return m_wpos; }
    std::uint32_t Left() const { return m_rpos < m_wpos ? m_wpos - m_rpos : 0; }
    bool CutShort() const { return cut_short; }
    void SetPosRead(std::uint32_t pos) { m_rpos = pos; }
    void Clear(std::uint32_t pos);

    void WriteBool(bool value) { WriteNumber(value, 1); }
    void WriteByte(std::uint8_t value) { WriteNumber(value, 1); }
    void WriteUInt8(std::uint8_t value) { WriteNumber(value, 1); }
    void WriteInt8(std::int8_t value) { WriteNumber(value, 1); }
    void WriteUInt16(std::uint16_t value) { WriteNumber(value, 2); }
    void WriteInt16(std::int16_t value) { WriteNumber(value, 2); }
    void WriteUInt32(std::uint32_t value) { WriteNumber(value, 4); }
    void WriteInt32(std::int32_t value) { WriteNumber(value, 4); }
    void WriteUInt64(std::uint64_t value) { WriteNumber(value, 8); }
    void WriteInt64(std::int64_t value) { WriteNumber(value, 8); }
    void WriteString(std::string_view text);  // raises an error for more than 65,535 bytes
    void WriteBuf(std::string_view bytes);

    bool ReadBool() { return ReadNumber(1) != 0; }
    std::uint8_t ReadByte() { return std::uint8_t(ReadNumber(1)); }
    std::uint8_t ReadUInt8() { return std::uint8_t(ReadNumber(1)); }
    std::int8_t ReadInt8() { return std::int8_t(ReadNumber(1)); }
    std::uint16_t ReadUInt16() { return std::uint16_t(ReadNumber(2)); }
    std::int16_t ReadInt16() { return std::int16_t(ReadNumber(2)); }
    std::uint32_t ReadUInt32() { return std::uint32_t(ReadNumber(4)); }
    std::int32_t ReadInt32() { return std::int32_t(ReadNumber(4)); }
    std::uint64_t ReadUInt64() { return ReadNumber(8); }
    std::int64_t ReadInt64() { return std::int64_t(ReadNumber(8)); }
    std::string ReadString();                  // one that runs past the end is as many zero bytes
    std::string ReadBuf(std::uint32_t count);  // empty if they aren't all there

protected:
    std::uint64_t NumberAt(std::uint32_t offset, std::uint32_t width) const;
    void SetNumberAt(std::uint32_t offset, std::uint64_t value, std::uint32_t width);

private:
    void Reserve(std::size_t needed);
    void WriteNumber(std::uint64_t value, std::uint32_t width);
    std::uint64_t ReadNumber(std::uint32_t width);

    std::string m_buff;  // its length is the capacity
    std::uint32_t m_wpos = 0, m_rpos = 0;
    bool cut_short = false;
};

// A request or a reply. Both positions begin behind the head: type, call, request index.
class NetPack : public ByteBuffer {
public:
    static constexpr std::uint32_t HEADER_SIZE = 7, TYPE_INDEX = 0, OPCODE_INDEX = 1, REQ_IDX_INDEX = 3;
    static constexpr std::uint8_t TYPE_TCP = 135, TYPE_UDP = 136, TYPE_UNRELIABLE = 137;
    static constexpr std::uint8_t TYPE_BANNED = 254, TYPE_OFFLINE = 255;  // of replies that have no result code

    explicit NetPack(std::uint16_t size = 128);  // of the body
    explicit NetPack(std::string src) : ByteBuffer(std::move(src)) { SetPosRead(HEADER_SIZE); }
    NetPack(const std::string& src, std::uint32_t srcIdx, std::uint32_t len) : NetPack(src.substr(srcIdx, len)) {}

    std::uint8_t Type() const { return std::uint8_t(NumberAt(TYPE_INDEX, 1)); }
    std::uint16_t OpCode() const { return std::uint16_t(NumberAt(OPCODE_INDEX, 2)); }
    std::uint32_t ReqIdx() const { return std::uint32_t(NumberAt(REQ_IDX_INDEX, 4)); }
    void SetType(std::uint8_t type) { SetNumberAt(TYPE_INDEX, type, 1); }
    void SetOpCode(std::uint16_t call) { SetNumberAt(OPCODE_INDEX, call, 2); }
    void SetReqIdx(std::uint32_t index) { SetNumberAt(REQ_IDX_INDEX, index, 4); }
    std::uint64_t GetReqKey() const { return std::uint64_t(OpCode()) << 32 | ReqIdx(); }

    std::uint32_t BodySize() const { return Size() > HEADER_SIZE ? Size() - HEADER_SIZE : 0; }
    std::string Body() const { return BodySize() ? Buffer().substr(HEADER_SIZE, BodySize()) : ""; }
    void Clear();  // for the next call; the request index stays
    void ResetHead(const NetPack& other);
};
