/*
 * Turns a record into a JSON value and then into nested XML elements, and back the same way. Fill
 * writes a type name on whatever isn't a string, and ValueIn relies on it to rebuild the same kind
 * of value, so the two must change together.
 */
#include "game/foundation/io/xml_util.h"

#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>

namespace {

constexpr int deepest = 200;  // records hardly nest; a damaged file might

bool FitsAsName(const std::string& key) {
    const auto letter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_'; };
    return !key.empty() && letter(key[0]) && std::ranges::all_of(key, [&](char c) { return letter(c) || (c >= '0' && c <= '9'); });
}

void Fill(pugi::xml_node element, const Data& data) {
    if (data.is_string()) return void(element.text() = data.get<std::string>().c_str());
    element.append_attribute("type") = data.type_name();
    if (data.is_primitive()) return void(element.text() = data.dump().c_str());
    for (const auto& [key, value] : data.items()) {
        // A key that can't be an element's name goes into an attribute: "12" becomes an element
        // "item" whose attribute "key" is 12. Entries of an array are "item" too, without a key.
        const bool named = data.is_object() && FitsAsName(key);
        pugi::xml_node child = element.append_child(named ? key.c_str() : "item");
        if (data.is_object() && !named) child.append_attribute("key") = key.c_str();
        Fill(child, value);
    }
}

Data ValueIn(const pugi::xml_node& element, int depth) {
    // ValueIn calls itself for each level, so the limit keeps a deeply nested text from using up
    // the stack.
    if (depth > deepest) throw std::runtime_error("the XML text nests too deeply");
    const std::string type = element.attribute("type").value();
    // Fill leaves the type out for strings, so the text is taken as it is: a string "5" doesn't
    // turn into a number.
    if (type.empty()) return element.text().get();
    if (type != "object" && type != "array") return Data::parse(element.text().get());
    Data data = type == "array" ? Data::array() : Data::object();
    for (const pugi::xml_node& child : element) {
        if (child.type() != pugi::node_element) continue;
        if (data.is_array())
            data.push_back(ValueIn(child, depth + 1));
        else
            data[child.attribute("key").as_string(child.name())] = ValueIn(child, depth + 1);
    }
    return data;
}

}  // namespace

std::string XmlUtil::Write(const TypeInfo& type, const void* value, const std::string& root) {
    Data data;
    type.write(value, data);
    pugi::xml_document document;
    Fill(document.append_child(root.c_str()), data);
    std::ostringstream text;
    document.save(text, "  ", pugi::format_indent | pugi::format_no_declaration);
    return text.str();
}

void XmlUtil::Read(const TypeInfo& type, const std::string& xml, void* value, const std::string& root) {
    pugi::xml_document document;
    // Keeps blank text that is an element's only content; otherwise a string of spaces would come
    // back empty.
    const pugi::xml_parse_result parsed = document.load_string(xml.c_str(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!parsed) throw std::runtime_error(std::string("the XML text can't be read: ") + parsed.description());
    if (root != document.document_element().name()) throw std::runtime_error("the XML text holds no " + root);
    type.read(ValueIn(document.document_element(), 0), value, nullptr);
}
