// Values as they travel between peers. A record names its fields once, for both ways:
//
//     struct Hit {
//         int target = 0;
//         Vec2 at;
//         void Fields(auto& wire) { wire(target, at); }
//     };
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/math.h"

namespace engine {

class NetWriter {
public:
    std::string bytes;

    template <class... Values> void operator()(const Values&... values) { (Write(values), ...); }

private:
    void Write(std::uint32_t value);  // seven bits to a byte: small numbers are short
    void Write(int value) { Write(std::uint32_t(value)); }
    void Write(bool value) { bytes += char(value); }
    void Write(float value);
    void Write(Vec2 value) { (*this)(value.x, value.y); }
    void Write(const std::string& text);
    template <class Record>
    requires requires(Record record, NetWriter writer) { record.Fields(writer); }
    void Write(const Record& record) { const_cast<Record&>(record).Fields(*this); }
};

// Never reads beyond its bytes: what is missing reads as zero, and the reader remembers.
class NetReader {
public:
    static constexpr float largest = 1e6f;  // no place, speed or time of a game comes near it

    explicit NetReader(std::string_view bytes) : rest(bytes) {}
    template <class... Values> bool operator()(Values&... values) {
        (Read(values), ...);
        return Good();
    }
    std::string_view Take(std::size_t count);
    bool AtEnd() const { return rest.empty(); }
    bool CutShort() const { return cut_short; }
    bool Good() const { return !cut_short && !wild; }

private:
    void Read(std::uint32_t& value);
    void Read(int& value);
    void Read(bool& value);
    void Read(float& value);
    void Read(Vec2& value) { (*this)(value.x, value.y); }
    void Read(std::string& text);
    template <class Record>
    requires requires(Record record, NetReader reader) { record.Fields(reader); }
    void Read(Record& record) { record.Fields(*this); }

    std::string_view rest;
    bool cut_short = false;
    bool wild = false;  // a real number was no number, or beyond the largest
};

template <class... Values> std::string ToWire(const Values&... values) {
    NetWriter writer;
    writer(values...);
    return std::move(writer.bytes);
}

struct EmptyMessage {
    void Fields(auto&) {}
};
struct IntegerMessage {
    int value = 0;
    void Fields(auto& wire) { wire(value); }
};
struct StringMessage {
    std::string value;
    void Fields(auto& wire) { wire(value); }
};

}  // namespace engine
