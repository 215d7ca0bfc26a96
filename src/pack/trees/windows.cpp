/*
 * Turns one line of text into a window's piece. ApplyWindowLine cuts the line into kind, place,
 * content and handler, has the engine build the object as JSON, and lays that into the piece by
 * way of Written. After that it swaps a term for a Translated component and hands the handler to a
 * component that can call it. The piece has to be filled before either step, since both search it.
 */
#include "pack/trees/windows.h"

#include <nlohmann/json.hpp>

#include "engine/core/class.h"
#include "engine/interface/build.h"
#include "game/foundation/language/text_util.h"

using engine::Data;

namespace {

Node Written(const Data& data, const Where& where) {
    Node node;
    node.where = where;
    if (data.is_null()) return node;
    if (data.is_object()) {
        node.kind = Node::table;
        for (const auto& [key, item] : data.items()) node.items.emplace_back(key, Written(item, where));
    } else if (data.is_array()) {
        node.kind = Node::list;
        for (const Data& item : data) node.items.emplace_back("", Written(item, where));
    } else {
        node.kind = Node::text;
        // Keeps the string "12" apart from the number 12, as both have the same value here.
        node.quoted = data.is_string();
        node.value = data.is_string() ? data.get<std::string>() : data.dump();
    }
    return node;
}

void Lay(const Data& from, const Where& where, Piece& to) {
    to.where = where;
    to.own.kind = Node::table;
    // The caller has used the name already to find the child; components and children follow
    // below.
    for (const auto& [key, item] : from.items())
        if (key != "name" && key != "components" && key != "children") to.own.Set(key, Written(item, where));
    for (const Data& component : from.value("components", Data::array())) {
        // A component comes as a pair: its class name, then its fields.
        Piece::Part& part = to.Component(component[0].get<std::string>(), where);
        for (const auto& [field, value] : component[1].items()) part.fields.Set(field, Written(value, where));
    }
    for (const Data& child : from.value("children", Data::array())) Lay(child, where, to.Child(child["name"].get<std::string>(), where));
}

// The text that the kind put somewhere becomes a term.
bool Translate(Piece& piece, const std::string& term, const Where& where) {
    for (Piece::Part& part : piece.parts)
        if (part.class_name == "Text")
            if (const Node* text = part.fields.Find("text"); text && text->value == term) {
                part.fields.Set("text", Node("", where));
                // Set may add a part to the very vector that is being walked, after which `part`
                // and `text` may point nowhere. So it comes last, and the search ends with it.
                piece.Set("Translated", "term", Node(term, where));
                return true;
            }
    for (auto& [name, child] : piece.children)
        if (Translate(child, term, where)) return true;
    return false;
}

}  // namespace

void ApplyWindowLine(const Library& library, const Node& line, const std::string& name, Piece& to) {
    std::string rest = line.Value("a kind and a place, such as \"button bottom 0,24\""), handler, what;
    // The handler is cut off from the back and the content from the front. "button bottom 0,24 |
    // ui/buy > Shop.Buy(1)" leaves "Shop.Buy(1)", then "ui/buy", then "button bottom 0,24", of
    // which the first word is the kind.
    if (const std::size_t arrow = rest.rfind(" > "); arrow != rest.npos) handler = Trimmed(rest.substr(arrow + 3)), rest.resize(arrow);
    if (const std::size_t bar = rest.find(" | "); bar != rest.npos) what = Trimmed(rest.substr(bar + 3)), rest.resize(bar);
    const std::size_t gap = std::min(rest.find(' '), rest.size());
    const std::string kind = rest.substr(0, gap);
    const bool literal = what.size() > 1 && what.front() == '"' && what.back() == '"';
    if (literal) what = what.substr(1, what.size() - 2);

    Data made;
    try {
        made = engine::Node(kind, name, Trimmed(rest.substr(gap)), what);
    } catch (const std::runtime_error& e) { line.Fail(std::string(e.what()) + '.'); }
    Lay(made, line.where, to);
    if (kind == "scroll") to.inside = "view/content";
    // Translate has to run before the term is looked up, as it does the change itself. If no Text
    // shows the content, it may be a picture, and no term is asked for.
    if (!what.empty() && !literal && Translate(to, what, line.where) && !library.has_term(what))
        line.Fail("There is no term \"" + what + "\". A text that is the same in every language stands in quotes.");

    if (handler.empty()) return;
    // Only the object's own components are asked, not its children's, and the first with a field
    // `on` gets the handler.
    for (Piece::Part& part : to.parts)
        if (const auto* info = engine::ClassInfo::Find(part.class_name); info && info->HasField("on")) {
            part.fields.Set("on", Node(handler, line.where));
            return;
        }
    line.Fail("A " + kind + " answers no finger, so nothing could call " + handler + '.');
}
