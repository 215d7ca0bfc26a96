/*
 * Reads enum values from data and writes them back as text. ReadEnumText takes a whole number as
 * it is, or names split by commas or bars, whose values it joins with a bitwise or. WriteEnumText
 * gives flags as such a list, other enums as one name, and a type without EnumInfo as a plain
 * number.
 */
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/class.h"

namespace engine::details {

std::int64_t ReadEnumText(const Data& from, const std::type_info& type) {
    if (from.is_number_integer()) return from.get<std::int64_t>();
    if (!from.is_string()) throw std::runtime_error("expected a name, found " + from.dump());
    const EnumInfo* info = EnumInfo::Find(std::type_index(type));
    const std::string text = from.get<std::string>();
    std::int64_t value = 0;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t end = std::min(text.find_first_of(",|", at), text.size());
        // Cuts the spaces around one name. In "A | B" the first round has end 2 and takes "A"; the
        // next starts at 3 and takes "B".
        const std::size_t first = text.find_first_not_of(' ', at), last = text.find_last_not_of(' ', end - 1);
        const std::string name = first < end ? text.substr(first, last + 1 - first) : "";
        if (const auto known = info ? info->Value(name) : std::nullopt)
            value |= *known;
        else if (!name.empty() && name.find_first_not_of("0123456789", name[0] == '-') == std::string::npos)
            value |= std::stoll(name);
        else
            throw std::runtime_error("\"" + name + "\" is no " + (info ? info->name : "known enumerator"));
        at = end + 1;
    }
    return value;
}

void WriteEnumText(std::int64_t from, const std::type_info& type, Data& to) {
    const EnumInfo* info = EnumInfo::Find(std::type_index(type));
    if (!info)
        to = from;
    else if (!info->flags)
        to = info->Name(from);
    else {
        // A value of 0 leaves the text empty, which reads back as 0.
        std::string text;
        for (const auto& [name, value] : info->values)
            if (from & value) text += (text.empty() ? "" : ",") + name;
        to = text;
    }
}

bool IsList(const Data& from) { return from.is_array(); }

}  // namespace engine::details
