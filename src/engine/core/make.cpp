/*
 * Turns a JSON tree into live objects or into a template. Builder works in two passes: Build makes
 * the objects and components and notes which component has which fields, then ReadFields fills
 * them in, with Builder itself resolving references against the top of the tree, the component's
 * own object or a named template. The pointers it notes lead into the caller's JSON, which must
 * stay unchanged until the second pass is over. MakeObject reads the fields before Life::Begin,
 * MakeTemplate after it.
 */
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/life.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"

namespace engine {

namespace {

// Shared by all builders and empty until SetTemplateSource is called; until then a reference that
// starts with $ fails.
std::function<Ref<Object>(const std::string&)> template_source;

// Builds the whole tree first: the fields' references may point anywhere in it.
class Builder : public Resolver {
public:
    explicit Builder(bool is_template) : is_template(is_template) {}

    // Calls itself for each child, so parents are made before what lies below them. A node that
    // isn't an object is logged and still leaves a bare object in the tree.
    Object* Build(const Data& node, Object* parent) {
        Object* made = Life::New({}, parent, is_template);
        // Only the outermost call finds this empty, so top stays the root of what is built, not
        // the parent that was passed in.
        if (!top) top = made;
        if (!node.is_object()) {
            LogError(made->Path() + ": an object wants fields, not " + node.dump());
            return made;
        }
        // Only remembered here and handled after the loop, so that the order of keys in the JSON
        // doesn't matter.
        const Data* components = nullptr;
        const Data* children = nullptr;
        // What holds if a key is missing. A scale may be one number for both axes: 2 gives {2, 2}.
        Vec2 position, scale{1, 1};
        Rotation rotation;
        bool active = true;
        for (auto item = node.begin(); item != node.end(); ++item) {
            const std::string& key = item.key();
            const Data& value = item.value();
            // Each key has its own try, so a bad value costs one line in the log and the other
            // keys are still read.
            try {
                if (key == "name")
                    details::ReadText(value, made->name);
                else if (key == "tag")
                    details::ReadText(value, made->tag);
                else if (key == "layer")
                    made->layer = ReadLayer(value);
                else if (key == "active")
                    details::ReadBool(value, active);
                else if (key == "position")
                    details::ReadVec2(value, position);
                else if (key == "angle")
                    rotation.angle = FromData<float>(value);
                else if (key == "flip")
                    details::ReadBool(value, rotation.flip);
                else if (key == "scale" && value.is_number())
                    scale.x = scale.y = value.get<float>();
                else if (key == "scale")
                    details::ReadVec2(value, scale);
                else if (key == "components")
                    components = &value;
                else if (key == "children")
                    children = &value;
                else
                    throw std::runtime_error("is nothing that an object has");
            } catch (const std::exception& error) { LogError(made->Path() + ": " + key + " " + error.what()); }
        }
        made->SetLocalPosition(position);
        made->SetLocalRotation(rotation);
        made->SetLocalScale(scale);
        // A new object is on by itself, so only off needs a call.
        if (!active) made->SetActive(false);
        if (components && components->is_object())
            for (auto c = components->begin(); c != components->end(); ++c) AddComponent(made, c.key(), &c.value());
        else if (components)
            for (const Data& component : *components) {
                // An entry is a bare class name or a pair such as ["Door", {"open": true}]; a pair
                // without its second part adds the component without fields.
                if (component.is_string())
                    AddComponent(made, component.get<std::string>(), nullptr);
                else if (component.is_array() && !component.empty() && component[0].is_string())
                    AddComponent(made, component[0].get<std::string>(), component.size() > 1 ? &component[1] : nullptr);
                else
                    LogError(made->Path() + ": a component is a class and its fields, not " + component.dump());
            }
        if (children)
            for (const Data& child : *children) Build(child, made);
        return made;
    }

    // Runs after the outermost Build, when each object that a path may name exists. Goes in the
    // order of creation: an object's components come before those of its children.
    void ReadFields() {
        for (const auto& [component, fields] : read) {
            holder = component->object();
            const ClassInfo& info = component->Class();
            for (auto item = fields->begin(); item != fields->end(); ++item) {
                void* self = info.from_component(component);
                const Field* field = info.FindField(item.key(), self);
                const std::string place = holder->Path() + ", " + info.name + ": " + item.key() + " ";
                try {
                    // The component's own switch, unless its class has a field of that name, which
                    // then wins.
                    if (item.key() == "enabled" && !field) {
                        bool on = true;
                        details::ReadBool(item.value(), on);
                        component->SetEnabled(on);
                    } else if (field)
                        field->type->read(item.value(), field->at(self), this);
                    else
                        LogError(place + "is no field of it");
                } catch (const std::exception& error) { LogError(place + error.what()); }
            }
        }
    }

    // "." is the component's object, "/" the top, "/a/b" a path from the top, "a/b" one from the
    // component's object. Empty text is a valid none, whereas a path that leads nowhere throws,
    // and ReadFields logs it.
    Ref<Object> ResolveObject(const std::string& text) override {
        if (text.empty()) return {};
        if (text == ".") return holder;
        if (text[0] == '$') {
            const std::size_t end = text.find('/');
            // "$door/img" has its slash at 5, so 4 characters from 1 on give "door", and "img" is
            // looked up inside that template. Without a slash the count is npos, which takes the
            // rest.
            const std::string name = text.substr(1, end == text.npos ? end : end - 1);
            const Ref<Object> found = template_source ? template_source(name) : nullptr;
            if (!found) throw std::runtime_error("names a template that isn't there: " + name);
            return end == text.npos ? found : Known(found->Find(text.substr(end + 1)), text);
        }
        if (text == "/") return top;
        return Known((text[0] == '/' ? Ref<Object>(top) : holder)->Find(text), text);
    }

private:
    static Ref<Object> Known(Ref<Object> found, const std::string& text) {
        if (!found) throw std::runtime_error("names an object that isn't there: " + text);
        return found;
    }
    static int ReadLayer(const Data& value) {
        // Layer 0 is a valid answer, hence >= 0. A name that no layer has goes on to FromData, as
        // a number does.
        if (value.is_string())
            if (const int layer = LayerNamed(value.get_ref<const std::string&>()); layer >= 0) return layer;
        return FromData<int>(value);
    }
    // Makes the component at once but leaves its fields for ReadFields. Fields that aren't a JSON
    // object are not noted.
    void AddComponent(Object* on, const std::string& name, const Data* fields) {
        const ClassInfo* info = ClassInfo::Find(name);
        if (!info || !info->make_component) {
            LogError(on->Path() + ": there is no component named \"" + name + "\"");
            return;
        }
        Component* made = Life::NewComponent(on, *info);
        if (fields && fields->is_object()) read.emplace_back(made, fields);
    }

    bool is_template;
    Object* top = nullptr;
    Ref<Object> holder;  // of the component that is read now
    // Borrowed pointers into the JSON tree, in the order in which the components were made.
    std::vector<std::pair<Component*, const Data*>> read;
};

}  // namespace

void SetTemplateSource(std::function<Ref<Object>(const std::string&)> source) { template_source = std::move(source); }

// Whatever is made below a template becomes part of it, so it is built as a template too.
Ref<Object> MakeObject(const Data& tree, Ref<Object> parent) {
    Builder builder(parent && parent->IsTemplate());
    Object* made = builder.Build(tree, parent.Get());
    // Taken before fields are read and Life::Begin runs, so that the answer doesn't rest on the
    // raw pointer afterwards.
    const Ref<Object> object = made;
    builder.ReadFields();
    Life::Begin(made);
    return object;
}
// Calls standing when the tree is there but its fields are not read yet. If the caller makes the
// template known to the template source there, its own fields can name it with $.
Ref<Object> MakeTemplate(const Data& tree, const std::function<void(Ref<Object>)>& standing) {
    Builder builder(true);
    Object* made = builder.Build(tree, nullptr);
    Life::Begin(made);
    if (standing) standing(made);
    builder.ReadFields();
    return made;
}

}  // namespace engine
