// Numbers in buffers, byte by byte, and single bits of them.
#pragma once

#include <cstdint>
#include <string>

// Cuts ranges of bits out of numbers, and lays numbers into a string used as a byte buffer or
// reads them back. The writers share Put and the readers share Take, which keep the same byte
// order, so what one writes the other can read. The buffer must already be long enough, since
// nothing here makes it grow.
struct Bytes {
    // Bits n1 to n2 - 1, counted from the highest one.
    static std::uint32_t getIntegerSomeBit(std::uint32_t value, int n1, int n2) {
        // The first two shifts clear the bits above n1, the last drops those from n2 on. For
        // 0x12345678 with 4 and 8 that leaves 2. n1 goes from 0 to 31 and n2 from 1 to 32; the
        // mask turns a shift by 32, which the language leaves undefined, into 0.
        return value << (n1 & 31) >> (n1 & 31) >> ((32 - n2) & 31);
    }
    static std::uint32_t getIntegerSomeBit_FromLow(std::uint32_t value, int n1, int n2) {
        // Mirrors the range: bits 4 to 7 from below are 24 to 27 from above, which gives 7 for
        // 0x12345678.
        return getIntegerSomeBit(value, 32 - n2, 32 - n1);
    }
    static std::uint32_t getUint64SomeBit(std::uint64_t value, int n1, int n2) {
        // The result holds 32 bits, so a longer range keeps only its lowest 32.
        return std::uint32_t(value << (n1 & 63) >> (n1 & 63) >> ((64 - n2) & 63));
    }
    static std::int64_t getIntegerSomeBit64_FromLow(std::int64_t value, int n1, int n2) {
        const int above = (64 - n2) & 63;
        // Shifting unsigned fills up with zeros instead of the sign: -1 with 60 and 64 gives 15.
        return std::int64_t(std::uint64_t(value) << above >> above >> (n1 & 63));
    }
    static bool GetBit(int mask, int index) { return mask >> (index & 31) & 1; }
    // The unsigned 1 lets index 31 reach the top bit. An index of 32 wraps round to bit 0, as in
    // GetBit.
    static void SetBit(int& mask, int index) { mask |= int(1u << (index & 31)); }

    // Into the buffer from `index` on, and out of it; the lowest byte first. Beyond its end they raise an error.
    static void WriteCharToBuffer(char16_t value, std::string& buffer, int index) { Put(std::uint8_t(value), buffer, index); }
    static void WriteBoolToBuffer(bool value, std::string& buffer, int index) { Put(std::uint8_t(value), buffer, index); }
    static void WriteInt16ToBuffer(std::int16_t value, std::string& buffer, int index) { Put(std::uint16_t(value), buffer, index); }
    static void WriteUInt16ToBuffer(std::uint16_t value, std::string& buffer, int index) { Put(value, buffer, index); }
    static void WriteInt32ToBuffer(std::int32_t value, std::string& buffer, int index) { Put(std::uint32_t(value), buffer, index); }
    static void WriteUInt32ToBuffer(std::uint32_t value, std::string& buffer, int index) { Put(value, buffer, index); }
    static void WriteInt64ToBuffer(std::int64_t value, std::string& buffer, int index) { Put(std::uint64_t(value), buffer, index); }
    static void WriteUInt64ToBuffer(std::uint64_t value, std::string& buffer, int index) { Put(value, buffer, index); }
    // The cast brings the sign back: two bytes of 0xFF are 65535 in Take and -1 here.
    static std::int16_t GetShortFromBuffer(const std::string& buffer, int beginLen) { return std::int16_t(Take(buffer, beginLen, 2)); }
    static std::uint16_t GetUint16FromBuffer(const std::string& buffer, int beginLen) { return std::uint16_t(Take(buffer, beginLen, 2)); }
    static std::int32_t GetIntFromBuffer(const std::string& buffer, int beginLen) { return std::int32_t(Take(buffer, beginLen, 4)); }

private:
    template <class T> static void Put(T value, std::string& buffer, int index) {
        // 0x1234 is stored as 0x34, 0x12. The bytes are checked one at a time, so those before the
        // buffer's end are already written when the error is raised.
        for (std::size_t i = 0; i < sizeof value; ++i) buffer.at(std::size_t(index) + i) = char(std::uint64_t(value) >> 8 * i);
    }
    static std::uint32_t Take(const std::string& buffer, int index, int bytes) {
        std::uint32_t value = 0;
        // Going through uint8_t matters where char is signed: 0xFF would otherwise widen to a
        // negative number and set all the higher bits.
        for (int i = 0; i < bytes; ++i) value |= std::uint32_t(std::uint8_t(buffer.at(std::size_t(index + i)))) << 8 * i;
        return value;
    }
};
