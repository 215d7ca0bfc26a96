/*
 * Turns JSON values into the engine's field values and back. ClassInfo::Read walks the keys of a
 * JSON object, looks up the field for each and calls the read function of its type;
 * ClassInfo::Write goes through the fields the other way. The functions in details do the work for
 * single kinds of value and accept several spellings of each. A value that doesn't fit throws a
 * message without a subject, such as "wants a number", and ClassInfo::Read puts the key in front
 * as the error passes through.
 */
#include <charconv>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/class.h"
#include "engine/core/life.h"
#include "engine/core/unknown_name.h"

namespace engine::details {

namespace {

std::string Shown(const Data& data) {
    // With replace, bytes that aren't valid UTF-8 don't make dump throw while an error message is
    // being built.
    std::string text = data.dump(-1, ' ', false, Data::error_handler_t::replace);
    // 57 characters and three dots make 60, the longest text let through whole.
    if (text.size() > 60) text = text.substr(0, 57) + "...";
    return text;
}
[[noreturn]] void Wrong(const char* wanted, const Data& got) {
    throw std::runtime_error(std::string("wants a ") + wanted + ", not " + Shown(got));
}

std::string_view Trimmed(std::string_view text) {
    while (!text.empty() && (text.front() == ' ' || text.front() == '\t')) text.remove_prefix(1);
    while (!text.empty() && (text.back() == ' ' || text.back() == '\t' || text.back() == '\r')) text.remove_suffix(1);
    return text;
}
// True only if the whole text is one number: "12px" fails although 12 was read, and by then it is
// already in to, so go by the result. from_chars takes neither leading blanks nor a plus sign,
// hence the trimming.
template <class T> bool Parse(std::string_view text, T& to) {
    text = Trimmed(text);
    if (!text.empty() && text.front() == '+') text.remove_prefix(1);
    const auto result = std::from_chars(text.data(), text.data() + text.size(), to);
    return result.ec == std::errc() && result.ptr == text.data() + text.size() && !text.empty();
}

// How many Deeper objects are alive on this thread.
thread_local int depth = 0;

}  // namespace

std::size_t Count(const Data& list) {
    if (!list.is_structured()) Wrong("list", list);
    return list.size();
}
// i isn't checked and must be below Count(list).
const Data& Item(const Data& list, std::size_t i) {
    if (!list.is_array()) Wrong("list", list);
    return list[i];
}
// The key is copied out, but the value is a reference into object. As with Item, i must be below
// Count(object).
const Data& Pair(const Data& object, std::size_t i, std::string& key) {
    if (!object.is_object()) Wrong("table", object);
    const auto& [name, value] = *(object.get_ref<const Data::object_t&>().begin() + std::ptrdiff_t(i));
    key = name;
    return value;
}
// The reference holds only until the next Append to the same list, which may move the items.
Data& Append(Data& list) { return list.emplace_back(); }
Data& Put(Data& object, const std::string& key) { return object[key]; }
void MakeList(Data& to) { to = Data::array(); }
void MakeObject(Data& to) { to = Data::object(); }
bool IsNull(const Data& from) { return from.is_null(); }
void CopyData(const Data& from, Data& to) { to = from; }

// Takes whole numbers, floats without a fraction, booleans and numeric text, and refuses what lies
// outside low to high. For unsigned types high may exceed INT64_MAX; such a value travels in to
// with the same bits, so 18446744073709551615 arrives as -1.
void ReadInteger(const Data& from, std::int64_t& to, std::int64_t low, std::uint64_t high, const char* type) {
    bool good = true;
    std::int64_t value = 0;
    if (from.is_number_unsigned()) {
        const auto all = from.get<std::uint64_t>();
        if (all > high) throw std::runtime_error("is too great: " + Shown(from));
        to = std::int64_t(all);
        return;
    }
    if (from.is_number_integer())
        value = from.get<std::int64_t>();
    else if (from.is_number_float()) {
        const double real = from.get<double>();
        // The range is tested first because casting a double that int64 can't hold is undefined.
        // Then 3.0 passes and 3.5 fails, as 3 cast back isn't 3.5. NaN fails the first comparison.
        good = real > -9.2e18 && real < 9.2e18 && double(std::int64_t(real)) == real;
        if (good) value = std::int64_t(real);
    } else if (from.is_boolean())
        value = from.get<bool>();
    else if (from.is_string()) {
        const auto& text = from.get_ref<const std::string&>();
        std::uint64_t all = 0;
        // Only text too large for int64 is settled here. "300" with a high of 255 goes on to the
        // signed Parse and is refused below as too great.
        if (Parse(text, all) && all > std::uint64_t(INT64_MAX) && all <= high) {
            to = std::int64_t(all);
            return;
        }
        good = Parse(text, value);
    } else
        good = false;
    if (!good) Wrong(type, from);
    if (value < low) throw std::runtime_error("is too small: " + Shown(from));
    // Negative values must skip this test: cast to unsigned, -1 would be the greatest number of
    // all.
    if (value > 0 && std::uint64_t(value) > high) throw std::runtime_error("is too great: " + Shown(from));
    to = value;
}
void WriteInteger(std::int64_t from, Data& to) { to = from; }
// Separate from WriteInteger so that values above INT64_MAX stay positive in the data; the first
// branch of ReadInteger takes them back.
void WriteUnsigned(std::uint64_t from, Data& to) { to = from; }

// Text such as "inf" or "nan" parses too, which is how the strings WriteReal makes for such
// numbers are read back.
void ReadReal(const Data& from, double& to) {
    if (from.is_number())
        to = from.get<double>();
    else if (!from.is_string() || !Parse(from.get_ref<const std::string&>(), to))
        Wrong("number", from);
}
void WriteReal(double from, Data& to, bool single) {
    char text[64];
    if (!std::isfinite(from)) {
        to = std::string(text, std::to_chars(text, text + sizeof text, from).ptr);  // such a number has no other form in a file
        return;
    }
    if (single) {
        // As short as the float itself allows: .1, not 0.10000000149.
        const auto end = std::to_chars(text, text + sizeof text, float(from)).ptr;
        // The short text is parsed as a double, so what gets stored is still a number and not a
        // string.
        std::from_chars(text, end, from);
    }
    to = from;
}

void ReadBool(const Data& from, bool& to) {
    if (from.is_boolean())
        to = from.get<bool>();
    else if (from.is_number())
        to = from.get<double>() != 0;
    else {
        // Anything that is neither boolean, number nor text becomes "?", which matches no word
        // below and so is refused. Empty text counts as false, but null doesn't.
        const std::string text = from.is_string() ? from.get<std::string>() : "?";
        if (text == "true" || text == "True" || text == "TRUE" || text == "yes" || text == "1")
            to = true;
        else if (text == "false" || text == "False" || text == "FALSE" || text == "no" || text == "0" || text.empty())
            to = false;
        else
            Wrong("yes or no", from);
    }
}
void WriteBool(bool from, Data& to) { to = from; }

// Numbers and booleans become their JSON spelling, so 12 gives "12". Strings must be handled
// before that, as dump would add quotes. Lists and tables are refused.
void ReadText(const Data& from, std::string& to) {
    if (from.is_string())
        to = from.get<std::string>();
    else if (from.is_null())
        to.clear();
    else if (from.is_primitive())
        to = from.dump();
    else
        Wrong("text", from);
}
void WriteText(const std::string& from, Data& to) { to = from; }

// Takes [1, 2] or text with a blank or comma after the first number. Both parts go into locals
// first, so to keeps its old value when one is bad.
void ReadVec2(const Data& from, Vec2& to) {
    double x = 0, y = 0;
    if (from.is_array() && from.size() == 2) {
        ReadReal(from[0], x);
        ReadReal(from[1], y);
    } else if (from.is_string()) {
        const std::string_view text = Trimmed(from.get_ref<const std::string&>());
        const std::size_t gap = text.find_first_of(" ,");
        if (gap == text.npos) Wrong("place such as [1, 2]", from);
        // In "3 x 4" the gap is at 1 and this skips the blanks and the x, landing on the 4. "3x4"
        // has no gap and is refused above.
        const std::size_t next = text.find_first_not_of(" ,x", gap);
        if (next == text.npos || !Parse(text.substr(0, gap), x) || !Parse(text.substr(next), y)) Wrong("place such as [1, 2]", from);
    } else
        Wrong("place such as [1, 2]", from);
    to = {float(x), float(y)};
}
void WriteVec2(Vec2 from, Data& to) {
    to = Data::array({nullptr, nullptr});
    WriteReal(from.x, to[0], true);
    WriteReal(from.y, to[1], true);
}

void ReadColour(const Data& from, Colour& to) {
    if (from.is_array() && (from.size() == 3 || from.size() == 4)) {
        // A list of three leaves the last part, alpha, at 1.
        double parts[4] = {0, 0, 0, 1};
        for (std::size_t i = 0; i < from.size(); ++i) ReadReal(from[i], parts[i]);
        to = {float(parts[0]), float(parts[1]), float(parts[2]), float(parts[3])};
        return;
    }
    std::string text;
    if (from.is_string()) text = from.get<std::string>();
    if (from.is_number_unsigned()) {  // 112233 in a content file is a number
        text = from.dump();
        // A number has lost its leading zeros, so 1122 becomes "001122" again before its digits
        // are read as hexadecimal.
        text.insert(0, text.size() < 6 ? 6 - text.size() : 0, '0');
    }
    if (!text.empty() && text[0] == '#') text.erase(0, 1);
    std::uint32_t value = 0;
    const auto result = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    // Other kinds of value left text empty and fail here on its length. ptr must reach the end, or
    // "ffccxx" would pass as ffcc.
    if ((text.size() != 6 && text.size() != 8) || result.ptr != text.data() + text.size()) Wrong("colour such as \"ffcc00\"", from);
    // With eight digits the last two are alpha: "ffcc0080" gives ffcc00 and 128 / 255, about 0.5.
    to = text.size() == 6 ? Colour::Hex(value) : Colour::Hex(value >> 8, float(value & 255) / 255);
}
void WriteColour(const Colour& from, Data& to) {
    to = Data::array({nullptr, nullptr, nullptr, nullptr});
    const float parts[] = {from.r, from.g, from.b, from.a};
    for (int i = 0; i < 4; ++i) WriteReal(parts[i], to[i], true);
}

// Text may hold several parts split by commas or bars, each a name or a number, joined with a
// bitwise or: if A is 1 and C is 4, "A|C" gives 5. Empty text gives 0. Without an EnumInfo only
// numbers work.
std::int64_t ReadEnum(const Data& from, const std::type_info& type) {
    std::int64_t value = 0;
    if (!from.is_string()) {
        ReadInteger(from, value, INT64_MIN, INT64_MAX, "name or number");
        return value;
    }
    const EnumInfo* info = EnumInfo::Find(std::type_index(type));
    std::string_view text = from.get_ref<const std::string&>();
    while (!text.empty()) {
        const std::size_t end = text.find_first_of(",|");
        const std::string_view name = Trimmed(text.substr(0, end));
        std::int64_t part = 0;
        if (const auto known = info ? info->Value(name) : std::nullopt)
            part = *known;
        else if (!Parse(name, part))
            throw UnknownName((info ? info->name : ReadableName(type.name())) + " has no \"" + std::string(name) + "\"");
        value |= part;
        text = end == text.npos ? std::string_view() : text.substr(end + 1);
    }
    return value;
}
// Unlike ReadEnum, takes the text as a single name or number and doesn't split it.
std::int64_t ReadKey(const std::string& text, const std::type_info& type) {
    const EnumInfo* info = EnumInfo::Find(std::type_index(type));
    if (const auto known = info ? info->Value(text) : std::nullopt) return *known;
    std::int64_t number = 0;
    if (!Parse(text, number)) throw UnknownName((info ? info->name + " has no" : "has no number") + " \"" + text + "\"");
    return number;
}
void WriteEnum(std::int64_t from, const std::type_info& type, Data& to) {
    const EnumInfo* info = EnumInfo::Find(std::type_index(type));
    if (!info)
        to = from;
    else if (!info->flags)
        to = info->Name(from);
    else {
        // The names are joined by commas, where ReadEnum splits. A value of 0 leaves the text
        // empty, which ReadEnum reads as 0.
        std::string text;
        for (const auto& [name, value] : info->values)
            if (from & value) text += (text.empty() ? "" : ",") + name;
        to = text;
    }
}
bool IsList(const Data& from) { return from.is_array(); }

// Null and empty text mean no object and need no resolver; any other text does.
Ref<Object> ReadObject(const Data& from, Resolver* resolver) {
    std::string text;
    ReadText(from, text);
    if (text.empty()) return {};
    if (!resolver) throw std::runtime_error("can't name an object here: " + text);
    return resolver->ResolveObject(text);
}
// The first fitting component wins, in the order of Components(). An empty Ref or no fit gives
// null.
Thing* FindComponent(const Ref<Object>& object, bool (*fits)(Component*)) {
    if (!object) return nullptr;
    for (Component* c : object->Components())
        if (fits(c)) return c;
    return nullptr;
}
Thing* AsThing(Object* object) { return object; }
// A component is written as the path of the object it sits on, without saying which component it
// was. A link that leads to nothing gives empty text, which ReadObject takes as no object.
std::string WriteReference(const Link& link) {
    Thing* thing = ThingOf(link);
    if (!thing) return {};
    if (auto* component = dynamic_cast<Component*>(thing)) thing = component->object().Get();
    auto* object = dynamic_cast<Object*>(thing);
    if (!object) return {};
    std::string path = object->Path();
    // '$' replaces the first character of the path and isn't put before it, so Path must give at
    // least one.
    if (object->IsTemplate()) path[0] = '$';
    return path;
}

// Makes a record of the class named by "$type", which must be member or derive from it, or of
// member itself without that key. The caller owns the result and must release it with free. When
// this throws, nothing is left to release.
void* MakeRecord(const Data& from, const ClassInfo& member, void (*&free)(void*)) {
    const ClassInfo* info = &member;
    if (from.is_object())
        if (const auto type = from.find("$type"); type != from.end()) {
            std::string name;
            ReadText(*type, name);
            info = ClassInfo::Find(name);
            if (!info || !info->Is(member)) throw UnknownName("\"" + name + "\" is no " + member.name);
        }
    if (!info->make) throw std::runtime_error(info->name + " can't be made");
    void* made = info->make();
    free = info->free;
    void* base = made;
    // Follows the record up to its member part. The caller gets a plain void*, so that part has to
    // lie at the very start of the record, or the pointer would be wrong for member.
    for (const ClassInfo* c = info; c != &member; c = c->base) base = c->to_base(base);
    try {
        if (base != made) throw std::runtime_error(info->name + " doesn't begin with its " + member.name);
        info->Read(from, made);
    } catch (...) {
        free(made);
        throw;
    }
    return made;
}
void WriteRecord(const void* from, const std::type_info& type, const ClassInfo& member, Data& to) {
    const ClassInfo* info = ClassInfo::Find(std::type_index(type));
    if (!info) RaiseUndescribed(type);
    MakeObject(to);
    // Named only when the class differs from member, since MakeRecord falls back to member without
    // it.
    if (info != &member) to["$type"] = info->name;
    info->Write(from, to);
}

void RaiseUndescribed(const std::type_info& type) {
    throw std::runtime_error("Nobody described " + ReadableName(type.name()) + ": it needs a CLASS, RECORD or ENUM beside it");
}

Deeper::Deeper() {
    if (++depth > 100) {
        // The destructor doesn't run for an object whose constructor throws, so the count is taken
        // back here. A hundred levels are allowed; the next one throws.
        --depth;
        throw std::runtime_error("is nested too deeply");
    }
}
Deeper::~Deeper() { --depth; }

}  // namespace engine::details

namespace engine {

// Goes by the keys present, so fields without a key keep the value they had, and null changes
// nothing. If an item throws, the fields read before it stay changed.
void ClassInfo::Read(const Data& from, void* self, Resolver* resolver) const {
    if (from.is_null()) return;
    if (!from.is_object()) throw std::runtime_error(name + " wants fields, not " + details::Shown(from));
    for (auto item = from.begin(); item != from.end(); ++item) {
        // Starts from self again for each key, so nothing FindField does to it carries over to the
        // next.
        void* at = self;
        const Field* field = FindField(item.key(), at);
        // Keys without a field are passed over silently; that also lets "$type" through.
        if (!field) continue;
        // Each level adds its key, so a bad size inside body ends as: body size wants a number,
        // not "big". UnknownName is caught first and thrown again as itself, so callers further
        // out can still tell it apart.
        try {
            field->type->read(item.value(), field->at(at), resolver);
        } catch (const UnknownName& error) { throw UnknownName(item.key() + " " + error.what()); } catch (const std::exception& error) {
            throw std::runtime_error(item.key() + " " + error.what());
        }
    }
}
void ClassInfo::Write(const void* self, Data& to) const {
    // An object that is already there is kept, so the "$type" put in by WriteRecord survives.
    if (!to.is_object()) to = Data::object();
    EachField(const_cast<void*>(self), [&](const Field& field, void* value) { field.type->write(value, to[field.name]); });
}

}  // namespace engine
