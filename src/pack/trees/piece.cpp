/*
 * Turns written tables into trees of pieces and merges one tree into another. Get reads a template
 * when it is first asked for and keeps the result; Read starts an empty piece and has Apply fill
 * it. Apply lays in what the node is `like`, then its `is` line, then its other keys, so what the
 * author wrote on the spot comes last. ApplyKey sorts keys into own values, components and
 * children, and children lead back to Apply. The library's state is the entries, the finished
 * pieces and the stack of names being read.
 */
#include "pack/trees/piece.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/class.h"
#include "game/foundation/language/text_util.h"
#include "pack/trees/windows.h"

using engine::ClassInfo;

// Goes down one name at a time: "img/body" looks for "img" here, then for "body" in it. The first
// child of a name decides; if it lacks the rest, a later one of the same name isn't tried. Null if
// nothing lies there.
const Piece* Piece::Find(const std::string& path) const {
    if (path.empty()) return this;
    const std::size_t slash = std::min(path.find('/'), path.size());
    for (const auto& [name, child] : children)
        if (name == path.substr(0, slash)) return child.Find(path.substr(std::min(slash + 1, path.size())));
    return nullptr;
}
// Finds the child or adds it. The reference points into the vector, so it may not be used once
// another child has been added to the same piece. `at` counts only for a new child.
Piece& Piece::Child(const std::string& name, const Where& at) {
    for (auto& [known, child] : children)
        if (known == name) return child;
    Piece& child = children.emplace_back(name, Piece()).second;
    child.where = at;
    return child;
}

// A more derived class takes its base's place and keeps its fields; a base's name also speaks to what derives from it.
Piece::Part& Piece::Component(const std::string& key, const Where& at) {
    // "BoxCollider#2" is of the class "BoxCollider"; the whole key is what tells the parts apart.
    const std::string name = key.substr(0, key.find('#'));
    for (Part& part : parts)
        if (part.key == key) return part;
    const ClassInfo* wanted = ClassInfo::Find(name);
    // Kinship counts only between keys without a number. "BoxCollider#2" shares a part with
    // nothing but the same key, and is passed over when a plain key looks for its kin.
    if (wanted && name == key)
        for (Part& part : parts) {
            const ClassInfo* there = ClassInfo::Find(part.class_name);
            if (!there || part.key != part.class_name) continue;
            if (there->Is(*wanted)) return part;
            if (wanted->Is(*there)) return part.class_name = part.key = name, part;
        }
    Part& part = parts.emplace_back(Part{name, key, Node()});
    part.fields.kind = Node::table;
    part.fields.where = at;
    return part;
}
void Piece::Set(const std::string& class_name, const std::string& field, Node value) {
    const Where at = value.where;
    Component(class_name, at).fields.Set(field, std::move(value));
}

// The name is noted even if nothing was there to remove, because Lay has to repeat the removal on
// the piece that this one is laid over.
void Piece::TakeAway(const std::string& name) {
    std::erase_if(parts, [&](const Part& part) { return part.key == name; });
    std::erase_if(children, [&](const auto& child) { return '/' + child.first == name; });
    gone.insert(name);
}

void Piece::Lay(const Piece& from) {
    // Removals go first. The other piece may have got the same component again after taking it
    // away, and `gone` still lists it; removing last would drop the new one, too.
    for (const std::string& name : from.gone) TakeAway(name);
    for (const auto& [key, item] : from.own.items) own.Set(key, item);
    for (const Part& part : from.parts) {
        Part& mine = Component(part.key, part.fields.where);
        for (const auto& [field, item] : part.fields.items) mine.fields.Set(field, item);
    }
    // Children are matched by name, so two of one name in the other piece end up as one here.
    for (const auto& [name, child] : from.children) Child(name, child.where).Lay(child);
    if (!from.inside.empty()) inside = from.inside;
}

void Library::Add(const std::string& name, Node node, const std::string& bundle) {
    if (const auto other = entries.find(name); other != entries.end())
        node.Fail("There is another \"" + name + "\" in " + other->second.node.where.Text() + '.');
    entries[name] = {std::move(node), bundle};
}

// The reference stays good, since a map doesn't move its elements when others are added. A reading
// that throws leaves nothing in `done`, so whoever asks next starts it again.
const Piece& Library::Get(const std::string& name, const Where& asked) {
    if (const auto known = done.find(name); known != done.end()) return known->second;
    const auto entry = entries.find(name);
    if (entry == entries.end()) {
        std::vector<std::string> names;
        for (const auto& [known, e] : entries) names.push_back(known);
        throw Mistake(asked, "There is no template \"" + name + "\"." + Suggestion(name, names));
    }
    // If a is like b and b is like a, reading a asks for b, which asks for a while a is still on
    // the stack. Without this the two would call each other until the stack overflows.
    if (std::find(under_way.begin(), under_way.end(), name) != under_way.end())
        throw Mistake(asked, "\"" + name + "\" is like itself, in a circle.");
    under_way.push_back(name);
    try {
        Piece piece = Read(entry->second.node);
        under_way.pop_back();
        return done[name] = std::move(piece);
    } catch (...) {
        under_way.pop_back();
        throw;
    }
}

Piece Library::Read(const Node& node) {
    Piece piece;
    piece.where = node.where;
    piece.own.kind = Node::table;
    Apply(node, piece);
    return piece;
}

// The class's own fields come before its base's. A class without fields gets the first one of its
// nearest base that has some, and the result is empty if there is none.
static std::string FirstField(const ClassInfo& info) {
    for (const ClassInfo* c = &info; c; c = c->base)
        if (!c->fields.empty()) return c->fields[0].name;
    return {};
}
static bool TakesText(const ClassInfo& info, const std::string& field) {
    void* none = nullptr;
    const engine::Field* found = info.FindField(field, none);
    return found && found->type->type == typeid(std::string);
}

// "0.6 x 0.2, trigger, offset 0 0.3": the first field's value, then others by name.
static void ApplyShort(const ClassInfo& info, const Node& value, Node& fields) {
    const std::string first = FirstField(info);
    if (first.empty()) value.Fail(info.name + " has no field that could take this.");
    // A text may hold commas itself, so it is taken whole and not split.
    if (TakesText(info, first)) {
        fields.Set(first, value);
        return;
    }
    std::string rest = value.value;
    // With a first field `size`, say, "0.6 x 0.2, trigger, offset 0 0.3" sets size to "0.6 x 0.2",
    // trigger to "true" as nothing follows its name, and offset to "0 0.3". Only the leading item
    // may go without a name.
    for (bool leads = true; !rest.empty(); leads = false) {
        const std::size_t comma = std::min(rest.find(','), rest.size());
        const std::string item = Trimmed(rest.substr(0, comma));
        rest.erase(0, comma + 1);
        const std::size_t gap = std::min(item.find(' '), item.size());
        const std::string name = item.substr(0, gap);
        void* none = nullptr;
        // A leading item that is nothing but digits, such as "3", is the first field's value even
        // if FindField would take it for a name. A leading word that names a field sets that field
        // instead.
        if (info.FindField(name, none) && (!leads || name != item || name.find_first_not_of("0123456789") != name.npos))
            fields.Set(name, Node(gap < item.size() ? Trimmed(item.substr(gap)) : "true", value.where));
        else if (leads)
            fields.Set(first, Node(item, value.where));
        else
            value.Fail('"' + item + "\" should begin with the name of a field of " + info.name + '.');
    }
}

void Library::ApplyComponent(const std::string& key, const Node& value, Piece& to) {
    if (value.kind == Node::text && value.value == "none") {
        to.TakeAway(key);
        return;
    }
    // The part may be of a more derived class than the key says, so the short forms below ask
    // part.class_name for its first field. That class is known, because ApplyKey looked up the
    // key's class before it came here.
    Piece::Part& part = to.Component(key, value.where);
    part.fields.where = value.where;
    // A value with nothing in it fits no branch: the component is there then, with whatever fields
    // it already had.
    if (value.kind == Node::table)
        for (const auto& [name, item] : value.items) part.fields.Set(name, item);
    else if (value.kind == Node::text)
        ApplyShort(*ClassInfo::Find(part.class_name), value, part.fields);
    else if (value.kind == Node::list)
        part.fields.Set(FirstField(*ClassInfo::Find(part.class_name)), value);
}

void Library::ApplyChild(const std::string& name, const Node& value, Piece& to) {
    // "a/b/c" goes to the child a, made if need be, and on with "b/c" from there.
    if (const std::size_t slash = name.find('/'); slash != name.npos) {
        ApplyChild(name.substr(slash + 1), value, to.Child(name.substr(0, slash), value.where));
        return;
    }
    // A name that is already a direct child is changed where it stands; a new one goes into the
    // child that `inside` points to. That path has to exist, as the result of Find is used
    // unchecked. The cast is sound because `to` itself isn't const.
    if (!to.inside.empty() && !to.Find(name)) {
        ApplyChild(name, value, const_cast<Piece&>(*to.Find(to.inside)));
        return;
    }
    // The slash marks a child in `gone`, so that a component of the same name isn't meant.
    if (value.kind == Node::text && value.value == "none")
        to.TakeAway('/' + name);
    else if (value.kind == Node::text)
        ApplyWindowLine(*this, value, name, to.Child(name, value.where));
    else
        Apply(value, to.Child(name, value.where), name);
}

void Library::Apply(const Node& node, Piece& to, const std::string& name) {
    if (node.kind == Node::nothing) return;
    if (node.kind != Node::table) node.Fail("An object wants a table of what it has.");
    // In a list of templates the later ones are laid over the earlier ones.
    if (const Node* like = node.Find("like")) {
        if (like->kind == Node::list)
            for (const auto& [none, item] : like->items) to.Lay(Get(item.Value("the name of a template"), item.where));
        else
            to.Lay(Get(like->Value("the name of a template"), like->where));
    }
    if (const Node* line = node.Find("is")) ApplyWindowLine(*this, *line, name, to);
    // Each key gets a Catch of its own, not the loop as a whole. The captures name key and value
    // anew, since lambdas could not capture structured bindings before C++20.
    for (const auto& [key, value] : node.items) mistakes.Catch([&, &key = key, &value = value] { ApplyKey(key, value, to); });
}

void Library::ApplyKey(const std::string& key, const Node& value, Piece& to) {
    static const std::set<std::string> own = {"tag", "layer", "active", "position", "angle", "flip", "scale"};
    static const std::set<std::string> done_before = {"like", "is", "bundle", "abstract"};
    // Apply has dealt with `like` and `is` by now; without this they would be taken for children,
    // as would the other two.
    if (done_before.contains(key)) return;
    if (own.contains(key))
        to.own.Set(key, value);
    else if (key == "sprite")
        to.Set("SpriteRenderer", "sprite", value.value == "none" ? Node("", value.where) : value);
    else if (key == "sort") {  // "Character", or "Character 2" to lie above others there
        // "Character 2" gives the layer "Character" and the order "2". Without a number the order
        // is left as it was.
        const std::string text = value.Value("a sorting layer, such as Character");
        const std::size_t gap = std::min(text.find(' '), text.size());
        to.Set("SpriteRenderer", "sorting_layer", Node(text.substr(0, gap), value.where));
        if (gap < text.size()) to.Set("SpriteRenderer", "order", Node(text.substr(gap + 1), value.where));
    } else if (key == "children" && value.kind == Node::list) {
        // A list may hold several of one name.
        for (const auto& [none, child] : value.items) {
            Node unnamed = child;
            // The name is taken out before the reading, because ApplyKey would make a child called
            // "name" of it.
            std::erase_if(unnamed.items, [](const auto& item) { return item.first == "name"; });
            const Node* named = child.Find("name");
            to.children.emplace_back(named ? named->Value("a name") : "", Read(unnamed));
        }
    } else if (key == "children") {
        // In a table the children go the same way as bare keys, so they can change or take away
        // what a template brought. Those of a list are always added.
        for (const auto& [child, item] : value.items) ApplyChild(child, item, to);
    } else if (key[0] == '/')
        ApplyChild(key.substr(1), value, to);
    else if (ClassInfo::Find(key.substr(0, key.find('#'))))
        ApplyComponent(key, value, to);
    else if (key[0] >= 'A' && key[0] <= 'Z') {
        // A capital letter at the start is taken for a misspelled class, not for a child, so that
        // a typing error doesn't quietly become an empty object.
        std::vector<std::string> names;
        for (const ClassInfo* info : ClassInfo::All()) names.push_back(info->name);
        value.Fail("There is no class \"" + key + "\"." + Suggestion(key, names) + " A child of that name is written \"/" + key + "\".");
    } else
        ApplyChild(key, value, to);
}
