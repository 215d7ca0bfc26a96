/*
 * Turns the content of a bundle into one string of bytes and back. Write and Read go through the
 * same sequence of mark, atlases, sprites and assets, each list behind its count, so a change to
 * one needs the same change in the other. Writer appends at the end; Reader takes from the front
 * and throws when too little is left, which BundleFile::Read turns into false. Numbers are stored
 * in the machine's own byte order.
 */
#include "engine/content/bundle.h"

#include <cstring>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::uint32_t mark = 0x31444e42;  // "BND1"

class Writer {
public:
    // The type of the value decides how many bytes are written. That is why sizes are cast to a
    // fixed width, and why the reading side must ask for the very same type.
    template <class T> void Put(T value) { bytes.append(reinterpret_cast<const char*>(&value), sizeof value); }
    // The length comes first, in four bytes: "abc" takes seven.
    void Text(std::string_view text) {
        Put(std::uint32_t(text.size()));
        bytes += text;
    }
    std::string bytes;
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : bytes(bytes) {}
    template <class T> T Get() {
        T value;
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }
    std::string_view Text() { return Take(Get<std::uint32_t>()); }
    // The size is compared before anything is taken, so a damaged length ends in the exception and
    // not behind the buffer. What comes back is a view into the source, not a copy.
    std::string_view Take(std::size_t size) {
        if (size > bytes.size()) throw std::runtime_error("The bundle ends too early.");
        const std::string_view taken = bytes.substr(0, size);
        bytes.remove_prefix(size);
        return taken;
    }

private:
    std::string_view bytes;
};

void Put(Writer& to, Vec2 v) {
    to.Put(v.x);
    to.Put(v.y);
}
Vec2 GetVec2(Reader& from) {
    const float x = from.Get<float>();
    return {x, from.Get<float>()};
}

}  // namespace

std::string BundleFile::Write(const std::vector<Asset>& assets, const std::vector<Atlas>& atlases,
                              const std::vector<SpritePlace>& sprites) {
    Writer to;
    to.Put(mark);
    to.Put(std::uint32_t(atlases.size()));
    for (const Atlas& a : atlases) to.Text(a.file), to.Put(a.w), to.Put(a.h);
    to.Put(std::uint32_t(sprites.size()));
    for (const SpritePlace& s : sprites) {
        to.Text(s.name);
        for (std::uint16_t n : {s.atlas, s.x, s.y, s.w, s.h}) to.Put(n);
        for (Vec2 v : {s.pivot, s.border_low, s.border_high}) Put(to, v);
        to.Put(std::uint16_t(s.marks.size()));
        for (const auto& [name, at] : s.marks) to.Text(name), Put(to, at);
    }
    to.Put(std::uint32_t(assets.size()));
    for (const Asset& a : assets) to.Put(a.kind), to.Text(a.name), to.Text(a.bytes);
    return std::move(to.bytes);
}

bool BundleFile::Read(std::string all, BundleFile& to) try {
    // Stored before anything is read, because the entries' views point into this string. It must
    // not change while they are in use, and a copied BundleFile would still point into the first
    // one's bytes.
    to.bytes = std::move(all);
    Reader from(to.bytes);
    if (from.Get<std::uint32_t>() != mark) return false;
    for (auto count = from.Get<std::uint32_t>(); count > 0; --count) {
        Atlas& a = to.atlases.emplace_back();
        a.file = from.Text();
        a.w = from.Get<int>();
        a.h = from.Get<int>();
    }
    for (auto count = from.Get<std::uint32_t>(); count > 0; --count) {
        SpritePlace& s = to.sprites.emplace_back();
        s.name = from.Text();
        for (std::uint16_t* n : {&s.atlas, &s.x, &s.y, &s.w, &s.h}) *n = from.Get<std::uint16_t>();
        for (Vec2* v : {&s.pivot, &s.border_low, &s.border_high}) *v = GetVec2(from);
        for (auto marks = from.Get<std::uint16_t>(); marks > 0; --marks) {
            // Read in a statement of its own: C++ doesn't fix the order in which arguments are
            // evaluated, and the name lies before the position.
            const std::string name(from.Text());
            s.marks.emplace_back(name, GetVec2(from));
        }
        // RegisterSprites uses this number as an index without a test of its own. With two
        // atlases, only 0 and 1 pass.
        if (s.atlas >= to.atlases.size()) return false;
    }
    for (auto count = from.Get<std::uint32_t>(); count > 0; --count) {
        const auto kind = from.Get<AssetKind>();
        const std::string name(from.Text());
        to.entries.push_back({kind, name, from.Text()});
    }
    return true;
} catch (const std::runtime_error&) { return false; }

std::string Encode(const Data& data) {
    std::string bytes;
    Data::to_cbor(data, bytes);
    return bytes;
}
Data Decode(std::string_view bytes) { return Data::from_cbor(bytes); }

std::string EncodeTexts(const std::vector<std::pair<std::string, std::string>>& texts) {
    Writer to;
    to.Put(std::uint32_t(texts.size()));
    for (const auto& [term, text] : texts) to.Text(term), to.Text(text);
    return std::move(to.bytes);
}
// Nothing is caught here, so bytes that end too early throw at the caller.
std::vector<std::pair<std::string_view, std::string_view>> DecodeTexts(std::string_view bytes) {
    Reader from(bytes);
    std::vector<std::pair<std::string_view, std::string_view>> texts(from.Get<std::uint32_t>());
    for (auto& [term, text] : texts) term = from.Text(), text = from.Text();
    return texts;
}

}  // namespace engine
