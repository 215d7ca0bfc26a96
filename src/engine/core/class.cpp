/*
 * Holds the table of described classes and enums and answers lookups by name and type.
 * Descriptions arrive during static initialisation through Remember(), which just queues a class;
 * the first lookup settles the queue, when bases can be linked whatever order they came in. Enums
 * depend on nothing else and are entered complete at once. The rest walks a settled class and its
 * bases to find fields and methods, or to copy values, moving the object pointer along with
 * to_base at each step up.
 */
#include "engine/core/class.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/life.h"
#include "engine/core/log.h"

namespace engine {

namespace {

struct Fresh {
    ClassInfo* info;
    void (*describe)(ClassInfo&);
    std::type_index base;
};

// Classes come in any order, bases after those that derive from them, some before this table's own file has begun.
struct ClassTable {
    std::vector<Fresh> fresh;
    std::unordered_map<std::type_index, const ClassInfo*> by_type;
    // The keys view the names inside the ClassInfo objects, so those must stay alive and keep
    // their names.
    std::unordered_map<std::string_view, const ClassInfo*> by_name;
    std::vector<const ClassInfo*> all;

    std::unordered_map<std::type_index, const EnumInfo*> enums_by_type;
    std::unordered_map<std::string_view, const EnumInfo*> enums_by_name;

    // Spelling a type can ask for a record that nobody described, which raises an error. It is
    // logged with the field that caused it, and the type gets a name made from its type_info
    // instead.
    static void Spell(const ClassInfo& of, const Field& field) {
        std::string& name = const_cast<TypeInfo*>(field.type)->name;
        try {
            name = field.type->spell();
        } catch (const std::exception& error) {
            name = ReadableName(field.type->type.name());
            LogError(of.name + "::" + field.name + ": " + error.what());
        }
    }
    // The passes build on one another: all types are entered before bases are looked up, bases are
    // linked before depths are counted, and every class is described before flags are inherited
    // and types are spelled.
    void Settle() {
        while (!fresh.empty()) {
            const std::vector<Fresh> now = std::move(fresh);
            // Must be empty before anything is described or spelled: those steps can look up
            // classes, and Settled() would start over inside this call.
            fresh.clear();
            for (const Fresh& f : now) {
                by_type[f.info->type] = f.info;
                // The first class keeps a name given twice; the second is still found by type and
                // listed.
                if (!by_name.emplace(f.info->name, f.info).second)
                    LogError("Two classes are named " + f.info->name + ": search for CLASS(" + f.info->name + ",");
                all.push_back(f.info);
            }
            for (const Fresh& f : now) {
                if (f.base == typeid(void)) continue;
                if (const auto base = by_type.find(f.base); base != by_type.end())
                    f.info->base = base->second;
                else
                    LogError(f.info->name + " derives from " + ReadableName(f.base.name()) + ", which nobody described");
            }
            for (const ClassInfo* info : all) {
                int depth = 0;
                // A class without a base has depth 0, its child 1, its grandchild 2. Is() relies
                // on this to climb to the right level before it compares.
                for (const ClassInfo* c = info->base; c; c = c->base) ++depth;
                const_cast<ClassInfo*>(info)->depth = depth;
            }
            std::sort(all.begin(), all.end(), [](const ClassInfo* a, const ClassInfo* b) { return a->name < b->name; });
            for (const Fresh& f : now) f.describe(*f.info);
            // Walks up to the first base, so it doesn't matter which class of the chain was
            // described first.
            for (const Fresh& f : now)
                for (const ClassInfo* c = f.info->base; c; c = c->base) f.info->only_once |= c->only_once;
            for (const Fresh& f : now)
                for (const Field& field : f.info->fields)
                    if (field.type->name.empty()) Spell(*f.info, field);
        }
    }
};
ClassTable& Table() {
    // Made on first use, because other files register before this one is initialised, and not
    // destroyed, so late lookups at exit still find it.
    static ClassTable* const table = new ClassTable;
    return *table;
}
ClassTable& Settled() {
    ClassTable& table = Table();
    if (!table.fresh.empty()) table.Settle();
    return table;
}

template <class Map, class Key> auto Lookup(const Map& map, const Key& key) -> typename Map::mapped_type {
    const auto at = map.find(key);
    return at == map.end() ? nullptr : at->second;
}

}  // namespace

namespace details {
bool Remember(const char* name, const Doors& doors) {
    auto* info = new ClassInfo;
    info->name = name;
    info->type = doors.type;
    info->hooks = doors.hooks;
    info->make = doors.make;
    info->free = doors.free;
    info->make_component = doors.make_component;
    info->to_base = doors.to_base;
    info->from_component = doors.from_component;
    Table().fresh.push_back({info, doors.describe, doors.base});
    return true;
}
void Remember(const char* name, const std::type_info& type, void (*describe)(EnumInfo&)) {
    auto* info = new EnumInfo;
    info->name = name;
    describe(*info);
    Table().enums_by_type[type] = info;
    // Unlike with classes, a later enum of the same name takes its place here.
    Table().enums_by_name[info->name] = info;
}
const TypeInfo* MakeType(const std::type_info& type, void (*read)(const Data&, void*, Resolver*), void (*write)(const void*, Data&),
                         void (*copy)(const void*, void*, const Remap*), const ClassInfo* (*record)(), std::string (*spell)()) {
    // The name stays empty until Settle() spells it, as classes it mentions may not be known yet.
    return new TypeInfo{type, {}, read, write, copy, record, spell};
}
void AddField(ClassInfo& info, const char* name, void* (*at)(void*), const TypeInfo& (*type)()) {
    info.fields.push_back({name, at, &type()});
}
void AddMethod(ClassInfo& info, const char* name, bool takes_value, void (*call)(void*, const Data*)) {
    info.methods.push_back({name, takes_value, call});
}
void AddValue(EnumInfo& info, const char* name, std::int64_t value) { info.values.emplace_back(name, value); }
void AddTexts(std::vector<std::string>& to, std::initializer_list<const char*> texts) { to.insert(to.end(), texts.begin(), texts.end()); }
}  // namespace details

const ClassInfo* ClassInfo::Find(std::string_view name) { return Lookup(Settled().by_name, name); }
const ClassInfo* ClassInfo::Find(std::type_index type) { return Lookup(Settled().by_type, type); }
const std::vector<const ClassInfo*>& ClassInfo::All() { return Settled().all; }
std::vector<const ClassInfo*> ClassInfo::DerivedFrom(const ClassInfo& base) {
    std::vector<const ClassInfo*> found;
    for (const ClassInfo* info : All())
        if (info->Is(base) && (info->make || info->make_component)) found.push_back(info);
    return found;
}

const Field* ClassInfo::FindField(std::string_view name, void*& self) const {
    void* at = self;
    // to_base belongs to the class being left, so at must move before c does. self changes on
    // success alone.
    for (const ClassInfo* c = this; c; at = c->base ? c->to_base(at) : at, c = c->base)
        for (const Field& field : c->fields)
            if (field.name == name) return self = at, &field;
    return nullptr;
}
const Method* ClassInfo::FindMethod(std::string_view name, void*& self) const {
    void* at = self;
    for (const ClassInfo* c = this; c; at = c->base ? c->to_base(at) : at, c = c->base)
        for (const Method& method : c->methods)
            if (method.name == name) return self = at, &method;
    return nullptr;
}
bool ClassInfo::HasField(std::string_view name) const {
    // Casting a null pointer to a base gives null again, so a search by name needs no object.
    void* none = nullptr;
    return FindField(name, none) != nullptr;
}
bool ClassInfo::HasMethod(std::string_view name) const {
    void* none = nullptr;
    return FindMethod(name, none) != nullptr;
}

void ClassInfo::EachField(void* self, const std::function<void(const Field&, void* value)>& visit) const {
    if (base) base->EachField(self ? to_base(self) : nullptr, visit);
    for (const Field& field : fields) visit(field, self ? field.at(self) : nullptr);
}

void ClassInfo::Copy(const void* from, void* to, const Remap* remap) const {
    void* source = const_cast<void*>(from);
    // Both pointers climb together, since each field expects a pointer to the class that describes
    // it.
    for (const ClassInfo* c = this; c; c = c->base) {
        for (const Field& field : c->fields) field.type->copy(field.at(source), field.at(to), remap);
        if (c->base) source = c->to_base(source), to = c->to_base(to);
    }
}

std::optional<std::int64_t> EnumInfo::Value(std::string_view name) const {
    for (const auto& [known, value] : values)
        if (known == name) return value;
    return std::nullopt;
}
std::string EnumInfo::Name(std::int64_t value) const {
    // If two names share a value, the first one listed is given.
    for (const auto& [name, known] : values)
        if (known == value) return name;
    return std::to_string(value);
}
// No settling is needed: enums are complete once remembered.
const EnumInfo* EnumInfo::Find(std::type_index type) { return Lookup(Table().enums_by_type, type); }
const EnumInfo* EnumInfo::Find(std::string_view name) { return Lookup(Table().enums_by_name, name); }

}  // namespace engine
