// An object tree as authors describe it.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "pack/text/node.h"

// One object: its own values, its components, its children.
struct Piece {
    Piece() = default;  // a piece holds pieces: left unsaid, this would ask some compilers how big one is before they know
    struct Part {
        std::string class_name;  // "BoxCollider"
        std::string key;         // as written: "BoxCollider#2" is a second one
        Node fields;             // a table
    };
    Where where;
    Node own;  // tag, layer, active, position, angle, flip, scale
    std::vector<Part> parts;
    std::vector<std::pair<std::string, Piece>> children;
    std::set<std::string> gone;  // what `none` took away: "BoxCollider", or "/img", a child
    std::string inside;          // the child that takes whatever an author puts into this one: a list's content

    const Piece* Find(const std::string& path) const;  // "img/body"; itself for ""
    Piece& Child(const std::string& name, const Where& where);
    Part& Component(const std::string& class_name, const Where& where);
    void Set(const std::string& class_name, const std::string& field, Node value);
    void TakeAway(const std::string& name);
    void Lay(const Piece& from);  // takes over what the other has, once what that took away is gone here, too
};

// Turns what is written into pieces. Names that an entry is `like` are asked of the library.
class Library {
public:
    explicit Library(Mistakes& mistakes) : mistakes(mistakes) {}
    struct Entry {
        Node node;
        std::string bundle;
    };
    // Adds a template. Two of one name are a mistake.
    void Add(const std::string& name, Node node, const std::string& bundle);
    bool Has(const std::string& name) const { return entries.contains(name); }
    const std::map<std::string, Entry>& Entries() const { return entries; }

    const Piece& Get(const std::string& name, const Where& asked);  // with all that it is like
    Piece Read(const Node& node);
    void Apply(const Node& node, Piece& to, const std::string& name = {});  // only what differs

    // What else there is to name.
    std::function<bool(const std::string& term)> has_term = [](const std::string&) { return false; };
    std::vector<std::string> pictures;

private:
    void ApplyKey(const std::string& key, const Node& value, Piece& to);
    void ApplyComponent(const std::string& key, const Node& value, Piece& to);
    void ApplyChild(const std::string& name, const Node& value, Piece& to);
    Mistakes& mistakes;
    std::map<std::string, Entry> entries;
    std::map<std::string, Piece> done;
    std::vector<std::string> under_way;
};
