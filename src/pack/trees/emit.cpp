/*
 * Turns a tree of Pieces into the data the engine makes objects from, and tries the values on real
 * components on the way. Tree walks from the root down, while above and steps hold the way to the
 * piece at hand, along which references are followed. A component's field is read into a dummy of
 * its class and written back, so it comes out in the engine's own form. Fields that name objects
 * keep their text and are noted in references_made. Mistakes are gathered where they are found, so
 * the walk goes on.
 */
#include "pack/trees/emit.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/animation/controller.h"
#include "engine/core/class.h"
#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/interface/widgets.h"
#include "engine/sound/sound.h"

using engine::ClassInfo;
using engine::Data;

namespace {

// A component of each class, on a template, to try values on.
engine::Component* Dummy(const ClassInfo& info) {
    // Made at the first wish for a class and kept while the program runs, so parts of one class
    // are read into the same component.
    static std::map<const ClassInfo*, engine::Ref<engine::Object>> all;
    auto& object = all[&info];
    if (!object)
        object = engine::MakeTemplate({{"name", info.name}, {"components", Data::array({Data::array({info.name, Data::object()})})}});
    return object && !object->Components().empty() ? object->Components().back() : nullptr;
}

// Says whether what a reference names is there.
class References : public engine::Resolver {
public:
    References(Library& library, const std::vector<const Piece*>& above, std::set<std::string>& templates)
        : library(library), above(above), templates(templates) {}

    // Follows the path through the Pieces instead of real objects: "$arrow/tip" starts at the
    // template arrow, "/hud" at the root, "../gun" at the one above, and other paths at the object
    // itself. The answer is empty even when the child is there, as only the exceptions matter;
    // Field adds the place to them.
    engine::Ref<engine::Object> ResolveObject(const std::string& text) override {
        asked = true;
        if (text.empty() || text == ".") return {};
        const Piece* from = above.back();
        std::string path = text;
        if (text[0] == '$') {
            const std::size_t slash = std::min(text.find('/'), text.size());
            // "$arrow/tip" has its slash at 6: the name is the 5 letters after the $, and the path
            // begins at 7. Without a slash the path is empty.
            const std::string name = text.substr(1, slash - 1);
            if (!library.Has(name)) throw std::runtime_error("names the template \"" + name + "\", which isn't there");
            try {
                from = &library.Get(name, above.back()->where);
            } catch (const Mistake&) { return {}; }  // told where it stands
            templates.insert(name);
            path = text.substr(std::min(slash + 1, text.size()));
        } else if (text[0] == '/')
            from = above.front(), path = text.substr(1);
        else if (text.starts_with("..")) {
            // With root, body and arm in above, up starts at 2; "../x" on the arm brings it to 1,
            // the body. A third ".." finds 0 and leaves the template.
            std::size_t up = above.size() - 1;
            for (; path.starts_with(".."); path.erase(0, path.starts_with("../") ? 3 : 2))
                if (up-- == 0) return {};  // whoever makes the template knows what stands above it
            from = above[up];
        } else if (!from->Find(path) && library.Has(text))
            throw std::runtime_error("names the child \"" + text + "\", which isn't there; the template is written \"$" + text + '"');
        if (!from->Find(path)) throw std::runtime_error("names the child \"" + path + "\", which isn't there");
        return {};
    }
    bool asked = false;

private:
    Library& library;
    const std::vector<const Piece*>& above;  // from the root down to the object itself
    std::set<std::string>& templates;
};

// One record of a list that is written in a line: its first field's value, then others by the beginnings of their names.
Node RecordOfWords(const ClassInfo& record, const std::vector<std::string>& words, const Where& where) {
    Node fields;
    fields.kind = Node::table;
    fields.where = where;
    // An odd count means that the first word is a bare value: "$arrow damage 4" has 3 words, so
    // the pairs begin at 1. "damage 6" has 2 and they begin at 0.
    std::size_t at = words.size() % 2;
    if (at == 1) fields.Set(record.fields.at(0).name, Node(words[0], where));
    for (; at < words.size(); at += 2) {
        // The first field in the order of the class wins where a beginning fits several.
        const auto named = std::find_if(record.fields.begin(), record.fields.end(),
                                        [&](const engine::Field& field) { return field.name.starts_with(words[at]); });
        if (named == record.fields.end()) fields.Fail(record.name + " has no field \"" + words[at] + "\".");
        fields.Set(named->name, Node(words[at + 1], where));
    }
    return fields;
}

// "$arrow damage 4 speed 20 + damage 6"
Node RecordsOfLine(const ClassInfo& record, const Node& line) {
    Node records;
    records.kind = Node::list;
    records.where = line.where;
    // The added + closes the last record, which else would stay in words. A + needs space on
    // either side to be a word of its own.
    std::istringstream text(line.value + " +");
    std::vector<std::string> words;
    for (std::string word; text >> word;) {
        if (word == "+")
            records.items.emplace_back("", RecordOfWords(record, std::exchange(words, {}), line.where));
        else
            words.push_back(word);
    }
    return records;
}

class Emitter {
public:
    Emitter(Library& library, const std::string& name, Mistakes& mistakes) : library(library), template_name(name), mistakes(mistakes) {}

    // above must hold the piece before anything in it is read, and steps the child's name before
    // its Tree is made. Both are taken back afterwards, so that they fit the next sibling.
    Data Tree(const Piece& piece, const std::string& name) {
        above.push_back(&piece);
        Data node = {{"name", name}};
        for (const auto& [key, value] : piece.own.items) mistakes.Catch([&, &key = key, &value = value] { Own(node, key, value); });
        Data components = Data::array();
        for (const Piece::Part& part : piece.parts)
            mistakes.Catch([&] { components.push_back(Data::array({part.class_name, Fields(part)})); });
        if (!components.empty()) node["components"] = std::move(components);
        Demands(piece);
        Data children = Data::array();
        for (const auto& [child, below] : piece.children) {
            steps.push_back(child);
            children.push_back(Tree(below, child));
            steps.pop_back();
        }
        if (!children.empty()) node["children"] = std::move(children);
        above.pop_back();
        return node;
    }
    std::set<std::string> templates;
    std::vector<ReferenceCheck> references_made;

private:
    // Reads as T and writes again, so a wrong type is told here with its place, and a right one
    // comes out in the engine's form.
    template <class T> static Data Typed(const Node& value, const std::string& key) {
        try {
            return engine::ToData(engine::FromData<T>(value.ToData()));
        } catch (const std::runtime_error& e) { value.Fail('"' + key + "\" " + e.what() + '.'); }
    }
    static void Own(Data& node, const std::string& key, const Node& value) {
        if (key == "layer") {
            const std::string name = value.Value("a layer");
            if (name.find_first_not_of("0123456789") != name.npos && engine::LayerNamed(name) < 0)
                value.Fail("There is no layer \"" + name + "\".");
            node[key] = value.ToData();
        } else if (key == "tag")
            node[key] = value.Value("a name");
        else if (key == "active" || key == "flip")
            node[key] = Typed<bool>(value, key);
        else if (key == "angle")
            node[key] = Typed<float>(value, key);
        else if (key == "scale" && value.kind == Node::text && value.value.find(' ') == value.value.npos) {
            // One number stands for both axes: "2" becomes [2, 2].
            const Data both = Typed<float>(value, key);
            node[key] = Data::array({both, both});
        } else
            node[key] = Typed<engine::Vec2>(value, key);
    }

    Data Fields(const Piece::Part& part) {
        const ClassInfo& info = *ClassInfo::Find(part.class_name);
        if (!info.make_component) part.fields.Fail(info.name + " can't stand on an object: only classes that derive from it do.");
        Data fields = Data::object();
        for (const auto& [name, value] : part.fields.items) try {
                fields[name] = Field(part, info, name, value);
            } catch (const Mistake& mistake) {
                mistakes.Add(mistake.what());
                // Only this field is left out; the others are still read.
                fields.erase(name);
            }
        return fields;
    }
    Data Field(const Piece::Part& part, const ClassInfo& info, const std::string& name, const Node& value) {
        engine::Component* dummy = Dummy(info);
        void* at = dummy ? info.from_component(dummy) : nullptr;
        const engine::Field* field = info.FindField(name, at);
        if (!field) {
            // enabled is accepted for a class that has no field of that name.
            if (name == "enabled") return Typed<bool>(value, name);
            std::vector<std::string> names;
            info.EachField(nullptr, [&](const engine::Field& f, void*) { names.push_back(f.name); });
            value.Fail(info.name + " has no field \"" + name + "\"." + Suggestion(name, names));
        }
        const engine::TypeInfo& type = *field->type;
        if (type.record() && type.record()->name == "Handler") return Handlers(value);
        // A list written in a line, "$arrow damage 4 + damage 6", is made into a real list and
        // sent through once more. Its kind is list then, so this happens only once.
        if (type.record() && type.name.starts_with("list") && value.kind == Node::text)
            return Field(part, info, name, RecordsOfLine(*type.record(), value));

        // A string field takes the letters as they are: ToData would make a number of 12 and a
        // truth value of true.
        const Data written = type.type == typeid(std::string) && value.kind == Node::text ? Data(value.value) : value.ToData();
        References references(library, above, templates);
        // Must be there before the value is read, to hear what the engine logs while it reads and
        // writes.
        Ear ear;
        try {
            type.read(written, field->at(at), &references);
        } catch (const Mistake&) { throw; } catch (const std::exception& e) {
            // What other exceptions say ends a sentence that starts with the field, hence their
            // small letters: Gun's "target" names the child "tip", which isn't there.
            value.Fail(info.name + "'s \"" + name + "\" " + e.what() + '.');
        }
        // The resolver gave empty answers, so writing the dummy back would lose the names. The
        // text is kept instead, with the way to the component: path is "body/arm" for an arm in a
        // body, and empty for the root.
        if (references.asked) {
            std::string path;
            for (const std::string& step : steps) path += (path.empty() ? "" : "/") + step;
            // The number of the part comes from its address, so part has to be the element in
            // parts itself and not a copy.
            references_made.push_back({template_name, path, int(&part - above.back()->parts.data()), name, written, value.where});
            return written;
        }
        // As the game would write it: numbers and places need no more reading there.
        Data read;
        type.write(field->at(at), read);
        // The more helpful sentence comes first: Exists can suggest a near picture, Lost only says
        // what vanished, and what was logged is told last.
        if (type.name.ends_with("picture")) Exists(value, written, engine::Sprite::Exists, "picture", library.pictures);
        if (type.name.ends_with("sound")) Exists(value, written, engine::Sound::Exists, "sound", {});
        if (const std::string lost = Lost(written, read); !lost.empty()) value.Fail("There is no " + type.name + " \"" + lost + "\".");
        if (!ear.heard.empty()) value.Fail(info.name + "'s \"" + name + "\": " + ear.heard + '.');
        return read;
    }
    static void Exists(const Node& value, const Data& written, bool (*exists)(const std::string&), const char* kind,
                       const std::vector<std::string>& known) {
        // Lists are gone through item by item. An empty name passes, and so does what is no text.
        if (written.is_array())
            for (const Data& item : written) Exists(value, item, exists, kind, known);
        else if (const auto name = written.is_string() ? written.get<std::string>() : ""; !name.empty() && !exists(name))
            value.Fail(std::string("There is no ") + kind + " \"" + name + "\"." + Suggestion(name, known));
    }

    // What the classes on it count on.
    void Demands(const Piece& piece) {
        const engine::ControllerInfo* animator = nullptr;
        for (const Piece::Part& part : piece.parts)
            if (const Node* controller = part.class_name == "Animator" ? part.fields.Find("controller") : nullptr)
                animator = engine::Controller::Named(controller->value).info.get();
        // Methods that clips call are looked for on this object only, so one on a child doesn't
        // help.
        const auto has_method = [&](const std::string& method) {
            return std::any_of(piece.parts.begin(), piece.parts.end(), [&](const Piece::Part& part) {
                const ClassInfo* info = ClassInfo::Find(part.class_name);
                return info && info->HasMethod(method);
            });
        };
        std::set<std::string> called;
        if (animator) {
            for (const engine::StateInfo& state : animator->states)
                if (state.clip)
                    for (const engine::ClipEvent& event : state.clip->events) {
                        called.insert(event.method);
                        if (!has_method(event.method))
                            mistakes.Add(piece.where, "The clip \"" + state.clip->name + "\" calls " + event.method +
                                                          ", which nothing on this object has.");
                    }
            for (const engine::ClipTarget& target : animator->targets)
                if (!piece.Find(target.path))
                    mistakes.Add(piece.where,
                                 "The clips of \"" + animator->name + "\" move the child \"" + target.path + "\", which isn't there.");
        }
        // The base classes are asked too, as what they look for and wait for holds for the classes
        // that derive from them.
        for (const Piece::Part& part : piece.parts)
            for (const ClassInfo* info = ClassInfo::Find(part.class_name); info; info = info->base) {
                for (const std::string& path : info->paths)
                    if (!(path[0] == '/' ? above.front()->Find(path.substr(1)) : piece.Find(path)))
                        mistakes.Add(part.fields.where, info->name + " looks for the child \"" + path + "\", which isn't there.");
                // Without an animator called is empty, and any event waited for is a mistake.
                for (const std::string& event : info->events)
                    if (!called.contains(event))
                        mistakes.Add(part.fields.where, info->name + " waits for " + event + ", which no clip of its animator calls.");
            }
    }

    // "Shop.Buy(1)", or several of them.
    Data Handlers(const Node& value) {
        // The answer is a list even for one method, so both ways of writing come out alike; [0]
        // takes an item's single record out of its own list.
        Data all = Data::array();
        if (value.kind == Node::list) {
            for (const auto& [none, item] : value.items) all.push_back(Handlers(item)[0]);
            return all;
        }
        const engine::Handler handler = engine::Handler::Of(value.Value("a method, such as Shop.Buy(1)"));
        if (!handler.class_name.empty()) {
            const ClassInfo* info = ClassInfo::Find(handler.class_name);
            if (!info) value.Fail("There is no class \"" + handler.class_name + "\".");
            if (!info->HasMethod(handler.method)) value.Fail(NoMethod(*info, handler.method));
        } else {
            // Without a class, the object itself and those over it up to the root are asked, since
            // above ends with the piece at hand.
            const auto answers = [&](const Piece* piece) {
                return std::any_of(piece->parts.begin(), piece->parts.end(), [&](const Piece::Part& part) {
                    const ClassInfo* info = ClassInfo::Find(part.class_name);
                    return info && info->HasMethod(handler.method);
                });
            };
            if (std::none_of(above.begin(), above.end(), answers))
                value.Fail("Nothing above has a method \"" + handler.method +
                           "\". One that isn't in this window is written with its class: Shop." + handler.method + '.');
        }
        all.push_back({{"class_name", handler.class_name}, {"method", handler.method}, {"argument", handler.argument}});
        return all;
    }

    Library& library;
    const std::string template_name;
    Mistakes& mistakes;
    std::vector<const Piece*> above;  // from the root down to the one at hand
    std::vector<std::string> steps;   // their names, without the root's
};

}  // namespace

std::string NoMethod(const ClassInfo& info, const std::string& wrong) {
    // Goes up the base classes, so that inherited methods can be suggested too.
    std::vector<std::string> known;
    for (const ClassInfo* c = &info; c; c = c->base)
        for (const engine::Method& method : c->methods) known.push_back(method.name);
    return info.name + " has no method \"" + wrong + "\"." + Suggestion(wrong, known);
}

// A text is lost when it comes back empty: ["jump", "jmp"] written and ["jump", ""] read answers
// "jmp". Only the first is told. Items and keys that just one side has are passed over.
std::string Lost(const Data& written, const Data& read) {
    if (written.is_string()) return read.is_string() && read.get_ref<const std::string&>().empty() ? written.get<std::string>() : "";
    if (written.is_array() && read.is_array())
        for (std::size_t i = 0; i < std::min(written.size(), read.size()); ++i)
            if (const std::string lost = Lost(written[i], read[i]); !lost.empty()) return lost;
    if (written.is_object() && read.is_object())
        for (const auto& [key, item] : written.items())
            if (const auto mine = read.find(key); mine != read.end())
                if (const std::string lost = Lost(item, *mine); !lost.empty()) return lost;
    return {};
}

// The log's listener holds this, so an Ear must stay where it was made until its destructor takes
// the listener off. A later line replaces an earlier one in heard.
Ear::Ear()
    : number(engine::OnLog([this](engine::LogKind kind, std::string_view text) {
          if (kind != engine::LogKind::info) heard = text;
      })) {}
Ear::~Ear() { engine::OffLog(number); }

Emitted Emit(Library& library, const Piece& piece, const std::string& name, Mistakes& mistakes) {
    Emitter emitter(library, name, mistakes);
    // Tree has to run before the sets are moved out, as it fills them. Values that couldn't be
    // read are missing from the tree, so it is whole only if no mistakes were added.
    Data tree = emitter.Tree(piece, name);
    return {std::move(tree), std::move(emitter.templates), std::move(emitter.references_made)};
}
