#include "pack/trees/emit.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/class.h"
#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/interface/widgets.h"

using engine::ClassInfo;
using engine::Data;

namespace {

// A component of each class, on a template, to try values on.
engine::Component* Dummy(const ClassInfo& info) {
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

    engine::Ref<engine::Object> ResolveObject(const std::string& text) override {
        asked = true;
        if (text.empty() || text == ".") return {};
        const Piece* from = above.back();
        std::string path = text;
        if (text[0] == '$') {
            const std::size_t slash = std::min(text.find('/'), text.size());
            const std::string name = text.substr(1, slash - 1);
            from = &library.Get(name, above.back()->where);
            templates.insert(name);
            path = text.substr(std::min(slash + 1, text.size()));
        } else if (text[0] == '/')
            from = above.front(), path = text.substr(1);
        else if (text.starts_with("..")) {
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

// What the engine has to say while a value is read: a picture that isn't there, a sound.
class Ear {
public:
    Ear()
        : number(engine::OnLog([this](engine::LogKind kind, std::string_view text) {
              if (kind != engine::LogKind::info) heard = text;
          })) {}
    ~Ear() { engine::OffLog(number); }
    std::string heard;

private:
    int number;
};

// A name that was written but is gone once it was read: no picture or sound is called so.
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

class Emitter {
public:
    Emitter(Library& library, Mistakes& mistakes) : library(library), mistakes(mistakes) {}

    Data Tree(const Piece& piece, const std::string& name) {
        above.push_back(&piece);
        Data node = {{"name", name}};
        for (const auto& [key, value] : piece.own.items) mistakes.Catch([&, &key = key, &value = value] { Own(node, key, value); });
        Data components = Data::array();
        for (const Piece::Part& part : piece.parts)
            mistakes.Catch([&] { components.push_back(Data::array({part.class_name, Fields(part)})); });
        if (!components.empty()) node["components"] = std::move(components);
        Data children = Data::array();
        for (const auto& [child, below] : piece.children) children.push_back(Tree(below, child));
        if (!children.empty()) node["children"] = std::move(children);
        above.pop_back();
        return node;
    }
    std::set<std::string> templates;

private:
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
            const Data both = Typed<float>(value, key);
            node[key] = Data::array({both, both});
        } else
            node[key] = Typed<engine::Vec2>(value, key);
    }

    Data Fields(const Piece::Part& part) {
        const ClassInfo& info = *ClassInfo::Find(part.class_name);
        if (!info.make_component) part.fields.Fail(info.name + " can't stand on an object: only classes that derive from it do.");
        engine::Component* dummy = Dummy(info);
        Data fields = Data::object();
        for (const auto& [name, value] : part.fields.items)
            mistakes.Catch([&, &name = name, &value = value] {
                void* at = dummy ? info.from_component(dummy) : nullptr;
                const engine::Field* field = info.FindField(name, at);
                if (!field) {
                    if (name == "enabled") {
                        fields[name] = Typed<bool>(value, name);
                        return;
                    }
                    std::vector<std::string> names;
                    info.EachField(nullptr, [&](const engine::Field& f, void*) { names.push_back(f.name); });
                    value.Fail(info.name + " has no field \"" + name + "\"." + Suggestion(name, names));
                }
                if (field->type->record() && field->type->record()->name == "Handler") {
                    fields[name] = Handlers(value);
                    return;
                }
                const bool text = field->type->type == typeid(std::string) && value.kind == Node::text;
                const Data written = text ? Data(value.value) : value.ToData();
                References references(library, above, templates);
                Ear ear;
                try {
                    field->type->read(written, field->at(at), &references);
                } catch (const Mistake&) { throw; } catch (const std::exception& e) {
                    value.Fail(info.name + "'s \"" + name + "\" " + e.what() + '.');
                }
                if (!ear.heard.empty()) value.Fail(info.name + "'s \"" + name + "\": " + ear.heard + '.');
                // As the game would write it: numbers and places need no more reading there.
                if (references.asked)
                    fields[name] = written;
                else
                    field->type->write(field->at(at), fields[name]);
            });
        return fields;
    }

    // "Shop.Buy(1)", or several of them.
    Data Handlers(const Node& value) {
        Data all = Data::array();
        if (value.kind == Node::list) {
            for (const auto& [none, item] : value.items) all.push_back(Handlers(item)[0]);
            return all;
        }
        const engine::Handler handler = engine::Handler::Of(value.Value("a method, such as Shop.Buy(1)"));
        if (!handler.class_name.empty()) {
            const ClassInfo* info = ClassInfo::Find(handler.class_name);
            if (!info) value.Fail("There is no class \"" + handler.class_name + "\".");
            if (!info->HasMethod(handler.method))
                value.Fail(info->name + " has no method \"" + handler.method + "\"." + Suggestion(handler.method, Methods(*info)));
        } else {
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
    static std::vector<std::string> Methods(const ClassInfo& info) {
        std::vector<std::string> names;
        for (const ClassInfo* c = &info; c; c = c->base)
            for (const engine::Method& method : c->methods) names.push_back(method.name);
        return names;
    }

    Library& library;
    Mistakes& mistakes;
    std::vector<const Piece*> above;
};

}  // namespace

std::vector<std::string> pictures;

Emitted Emit(Library& library, const Piece& piece, const std::string& name, Mistakes& mistakes) {
    Emitter emitter(library, mistakes);
    Data tree = emitter.Tree(piece, name);
    return {std::move(tree), std::move(emitter.templates)};
}
