// One description of each class: its fields, its methods, what it derives from. Whatever goes by name uses it.
//
//     CLASS(Windmill, House) {         // a component or a record, in its .cpp
//         FIELDS(sails, angle);
//         FIELD(speed, "wind_speed"); // content and files know it by another name
//         METHODS(Grind);
//         PATHS("img/door");            // a template without that child is a mistake, and the packer says so
//         CLIP_EVENTS("Grind");         // so is one whose clips never call it
//         AT_LEAST(sails, 2);           // or whose list is shorter
//         TEMPLATES("flour_sack");      // or if nothing is called so
//         ONLY_ONCE;                    // it does its work a single time: no pool hands its object out again
//     }
//     RECORD(Sail) { FIELDS(length, colour); }          // a record with no base
//     ENUM(Corn) { VALUES(Rye, Wheat, Oats); }
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/core/data.h"
#include "engine/core/math.h"
#include "engine/core/ordered_map.h"
#include "engine/core/ref.h"

namespace engine {

class Object;
class Component;
class Behaviour;
class Routine;
class ClassInfo;

// Answers references while data is read: a path in the tree that is being made, a template, an asset.
class Resolver {
public:
    virtual ~Resolver() = default;
    virtual Ref<Object> ResolveObject(const std::string& text) = 0;  // "img/body", "$flour_sack", "" for none
};

// Where a clone's references go.
class Remap {
public:
    virtual ~Remap() = default;
    virtual Thing* Find(const Link& link) const = 0;  // the clone's part, or none if the original lies outside
};

// How values of one type are read, written and copied.
struct TypeInfo {
    std::type_index type;
    std::string name;                                              // "text", "list of Corn": for messages
    void (*read)(const Data& from, void* to, Resolver* resolver);  // throws std::runtime_error with a sentence that helps
    void (*write)(const void* from, Data& to);
    void (*copy)(const void* from, void* to, const Remap* remap);
    const ClassInfo* (*record)();  // of a record, a pointer to one, or a list of them; else none
    std::string (*spell)();        // makes the name, when all classes are known
};
template <class T> const TypeInfo& TypeOf();

struct Field {
    std::string name;
    void* (*at)(void* self);  // self points to the class that describes it
    const TypeInfo* type;
};

struct Method {
    std::string name;
    bool takes_value;
    // Lists, texts and numbers become the argument; a routine is started on its behaviour.
    void (*call)(void* self, const Data* value);
};

// Which hooks a class overrides; it pays for no others.
enum Hook : std::uint32_t {
    hook_created = 1,
    hook_started = 2,
    hook_frame = 4,
    hook_late_frame = 8,
    hook_step = 16,
    hook_enabled = 32,
    hook_disabled = 64,
    hook_destroyed = 128,
    hook_trigger_enter = 256,
    hook_trigger_stay = 512,
    hook_trigger_exit = 1024,
    hook_contact_enter = 2048,
    hook_contact_exit = 4096,
    hook_press = 8192,
    hook_release = 16384,
    hook_application = 32768,
    hook_behaviour = 65536,  // it is one at all
};

class ClassInfo {
public:
    std::string name;
    const ClassInfo* base = nullptr;
    std::type_index type = typeid(void);
    int depth = 0;
    mutable int living = 0;  // components of it and of what derives from it, outside templates
    std::uint32_t hooks = 0;

    std::vector<Field> fields;  // its own; EachField() visits those of its bases too
    std::vector<Method> methods;
    std::vector<std::string> paths;      // children that its code looks up: "img/body", "/Canvas" from the tree's root
    std::vector<std::string> events;     // methods that a clip of its animator has to call, or it would wait for ever
    std::vector<std::string> templates;  // that its code asks for by name
    struct Least {
        std::string list;  // "sails", "floors[1].windows"
        int count;
    };
    std::vector<Least> least;  // what its code counts on
    bool only_once = false;    // no pool may take its objects back

    void* (*make)() = nullptr;  // none for an abstract class
    void (*free)(void* self) = nullptr;
    Component* (*make_component)() = nullptr;
    void* (*to_base)(void* self) = nullptr;
    void* (*from_component)(Component* component) = nullptr;

    bool Is(const ClassInfo& other) const {
        const ClassInfo* c = this;
        while (c && c->depth > other.depth) c = c->base;
        return c == &other;
    }
    // The most derived one of that name; self moves along to the class that has it.
    const Field* FindField(std::string_view name, void*& self) const;
    const Method* FindMethod(std::string_view name, void*& self) const;
    bool HasField(std::string_view name) const;
    bool HasMethod(std::string_view name) const;

    // Every field, those of the first base first. self may be none.
    void EachField(void* self, const std::function<void(const Field&, void* value)>& visit) const;

    void Read(const Data& from, void* self, Resolver* resolver = nullptr) const;  // leaves fields alone that are absent
    void Write(const void* self, Data& to) const;
    void Copy(const void* from, void* to, const Remap* remap = nullptr) const;

    static const ClassInfo* Find(std::string_view name);  // none if there is none
    static const ClassInfo* Find(std::type_index type);
    static const std::vector<const ClassInfo*>& All();                        // by name
    static std::vector<const ClassInfo*> DerivedFrom(const ClassInfo& base);  // that can be made, by name
};

template <class T> const ClassInfo& ClassOf();  // raises an error for a class that nobody described

struct EnumInfo {
    std::string name;
    std::vector<std::pair<std::string, std::int64_t>> values;
    bool flags = false;  // several can hold together

    std::optional<std::int64_t> Value(std::string_view name) const;
    std::string Name(std::int64_t value) const;  // the number itself if it has none
    static const EnumInfo* Find(std::type_index type);
    static const EnumInfo* Find(std::string_view name);
};
template <class E> const EnumInfo& EnumOf() {
    static const EnumInfo* info = nullptr;
    if (!info) info = EnumInfo::Find(typeid(E));
    static const EnumInfo none;
    return info ? *info : none;
}
template <class E> std::string NameOf(E value) { return EnumOf<E>().Name(std::int64_t(value)); }
template <class E> std::optional<E> ValueOf(std::string_view name) {
    const auto value = EnumOf<E>().Value(name);
    return value ? std::optional<E>(E(*value)) : std::nullopt;
}

// A value of any described type as data, and back. Data is whole only where <nlohmann/json.hpp> is included.
template <class T> struct DataFor { using Type = Data; };
template <class T> typename DataFor<T>::Type ToData(const T& value);
template <class T> T FromData(const Data& data, Resolver* resolver = nullptr);

}  // namespace engine

#include "engine/core/class_details.h"
