// How the class table fills itself. Nothing here is called by name from elsewhere.
#pragma once

#include <functional>
#include <limits>
#include <tuple>

#include "engine/core/class.h"

namespace engine::details {

// Plain doors to Data, so that headers needn't know its insides.
std::size_t Count(const Data& list);  // also of an object; raises an error for anything else
const Data& Item(const Data& list, std::size_t i);
// Returns the value of the i-th member and leaves its name in key.
const Data& Pair(const Data& object, std::size_t i, std::string& key);
// Returns the new element, which the caller then fills in place; Put() does the same for a named
// member.
Data& Append(Data& list);
Data& Put(Data& object, const std::string& key);
void MakeList(Data& to);
void MakeObject(Data& to);
bool IsNull(const Data& from);
void CopyData(const Data& from, Data& to);
// high is unsigned so that the largest 64-bit unsigned number fits, while low has to be signed for
// the negative ones.
void ReadInteger(const Data& from, std::int64_t& to, std::int64_t low, std::uint64_t high, const char* type);
void WriteInteger(std::int64_t from, Data& to);
void WriteUnsigned(std::uint64_t from, Data& to);
void ReadReal(const Data& from, double& to);
void WriteReal(double from, Data& to, bool single);
void ReadBool(const Data& from, bool& to);
void WriteBool(bool from, Data& to);
void ReadText(const Data& from, std::string& to);
void WriteText(const std::string& from, Data& to);
void ReadVec2(const Data& from, Vec2& to);  // [1, 2] or "1 2"
void WriteVec2(Vec2 from, Data& to);
void ReadColour(const Data& from, Colour& to);  // "ffcc00", "ffcc0080" or [1, .8, 0, 1]
void WriteColour(const Colour& from, Data& to);
// By name: "Rye", of flags all: "Rye,Oats". Numbers are read too.
std::int64_t ReadEnum(const Data& from, const std::type_info& type);
void WriteEnum(std::int64_t from, const std::type_info& type, Data& to);
std::int64_t ReadKey(const std::string& text, const std::type_info& type);  // of a table: an enumerator, or a number
bool IsList(const Data& from);
Ref<Object> ReadObject(const Data& from, Resolver* resolver);
// The test comes as a plain function, so the search itself needn't be a template. The caller casts
// the result to its own type again.
Thing* FindComponent(const Ref<Object>& object, bool (*fits)(Component*));
Thing* AsThing(Object* object);
std::string WriteReference(const Link& link);
// A record held by a pointer may be of a derived class, named "$type": only described classes that derive from the member's are made.
void* MakeRecord(const Data& from, const ClassInfo& member, void (*&free)(void*));
void WriteRecord(const void* from, const std::type_info& type, const ClassInfo& member, Data& to);
[[noreturn]] void RaiseUndescribed(const std::type_info& type);
// Held as a local while a record, a list, a table or a pointed-to record is read, so the level is
// left again however the reading ends, also by an exception.
struct Deeper {  // texts from outside may not nest without end
    Deeper();
    ~Deeper();
};

// What a field can hold. First of all a record by value; the rest is specialised below.
template <class T, class = void> struct Type {
    // Raises an error if nobody described T. That is why names are spelled late, when every class
    // of the batch has been entered.
    static std::string name() { return ClassOf<T>().name; }
    static const ClassInfo* record() { return &ClassOf<T>(); }
    // Fields that the data lacks keep what to holds already. Lists pass in a fresh item, so there
    // they get their defaults.
    static void read(const Data& from, T& to, Resolver* resolver) {
        Deeper deeper;
        ClassOf<T>().Read(from, &to, resolver);
    }
    static void write(const T& from, Data& to) { ClassOf<T>().Write(&from, to); }
    static void copy(const T& from, T& to, const Remap* remap) {
        // The assignment carries over members that no description mentions. The described fields
        // are then copied a second time, because that is where references are redirected to the
        // clone's own parts; without a remap there is nothing to redirect.
        to = from;
        if (remap) ClassOf<T>().Copy(&from, &to, remap);
    }
};

// For values that contain no references: copying is assignment and the remap is ignored. ListType
// also takes this base as the sign that it may assign a whole list at once, so a type that holds
// references must not derive from it.
template <class T> struct Plain {
    static const ClassInfo* record() { return nullptr; }
    static void copy(const T& from, T& to, const Remap*) { to = from; }
};

// Needs its own version, as bool counts as an integral type and is shut out of the next one.
template <> struct Type<bool> : Plain<bool> {
    static std::string name() { return "yes or no"; }
    static void read(const Data& from, bool& to, Resolver*) { ReadBool(from, to); }
    static void write(const bool& from, Data& to) { WriteBool(from, to); }
};
template <class T> struct Type<T, std::enable_if_t<std::is_integral_v<T> && !std::is_same_v<T, bool>>> : Plain<T> {
    static std::string name() { return "whole number"; }
    static void read(const Data& from, T& to, Resolver*) {
        std::int64_t value;
        // The limits come from T: an 8-bit unsigned field passes 0 and 255, a signed one -128 and
        // 127. So the conversion below doesn't cut anything off, provided the reader keeps to
        // them.
        ReadInteger(from, value, std::int64_t(std::numeric_limits<T>::min()), std::uint64_t(std::numeric_limits<T>::max()), "whole number");
        to = T(value);
    }
    static void write(const T& from, Data& to) {
        if constexpr (std::is_unsigned_v<T>)
            WriteUnsigned(from, to);
        else
            WriteInteger(from, to);
    }
};
template <class T> struct Type<T, std::enable_if_t<std::is_floating_point_v<T>>> : Plain<T> {
    static std::string name() { return "number"; }
    static void read(const Data& from, T& to, Resolver*) {
        double value;
        ReadReal(from, value);
        to = T(value);
    }
    // A size of four bytes marks a float, so the writer knows that the double it gets was widened
    // from one.
    static void write(const T& from, Data& to) { WriteReal(from, to, sizeof(T) == 4); }
};
template <class T> struct Type<T, std::enable_if_t<std::is_enum_v<T>>> : Plain<T> {
    // Empty for an enum that nobody described; no error is raised here, unlike for a record.
    static std::string name() { return EnumOf<T>().name; }
    static void read(const Data& from, T& to, Resolver*) { to = T(ReadEnum(from, typeid(T))); }
    static void write(const T& from, Data& to) { WriteEnum(std::int64_t(from), typeid(T), to); }
};
template <> struct Type<std::string> : Plain<std::string> {
    static std::string name() { return "text"; }
    static void read(const Data& from, std::string& to, Resolver*) { ReadText(from, to); }
    static void write(const std::string& from, Data& to) { WriteText(from, to); }
};
template <> struct Type<Vec2> : Plain<Vec2> {
    static std::string name() { return "place"; }
    static void read(const Data& from, Vec2& to, Resolver*) { ReadVec2(from, to); }
    static void write(const Vec2& from, Data& to) { WriteVec2(from, to); }
};
template <> struct Type<Colour> : Plain<Colour> {
    static std::string name() { return "colour"; }
    static void read(const Data& from, Colour& to, Resolver*) { ReadColour(from, to); }
    static void write(const Colour& from, Data& to) { WriteColour(from, to); }
};

// Goes through CopyData() throughout, even to copy, because Data may be incomplete where this
// header is read and can't be assigned there.
template <> struct Type<Data> {  // as it stands
    static std::string name() { return "anything"; }
    static const ClassInfo* record() { return nullptr; }
    static void read(const Data& from, Data& to, Resolver*) { CopyData(from, to); }
    static void write(const Data& from, Data& to) { CopyData(from, to); }
    static void copy(const Data& from, Data& to, const Remap*) { CopyData(from, to); }
};

// Assets have Name() and a static Named(text); the sentence for an unknown one is theirs.
template <class T>
concept AnAsset = requires(const T& t, std::string name) {
    { t.Name() } -> std::convertible_to<std::string>;
    { T::Named(name) } -> std::same_as<T>;
};
template <class T> struct Type<T, std::enable_if_t<AnAsset<T>>> : Plain<T> {
    static std::string name() { return T::kind; }
    static void read(const Data& from, T& to, Resolver*) {
        std::string text;
        if (!IsNull(from)) ReadText(from, text);
        // Null and an empty text both give an asset that is made by default, without asking
        // Named().
        to = text.empty() ? T() : T::Named(text);
    }
    static void write(const T& from, Data& to) { WriteText(from.Name(), to); }
};

template <class T> struct Type<Ref<T>> {
    static std::string name() { return "object"; }
    static const ClassInfo* record() { return nullptr; }
    // The data names an object. A reference to a component takes one on that object that casts to
    // T, and becomes empty if there is none.
    static void read(const Data& from, Ref<T>& to, Resolver* resolver) {
        const Ref<Object> object = ReadObject(from, resolver);
        if constexpr (std::is_same_v<T, Object>)
            to = object;
        else {
            Thing* found = FindComponent(object, [](Component* c) { return dynamic_cast<T*>(c) != nullptr; });
            to = found ? dynamic_cast<T*>(found) : nullptr;
        }
    }
    static void write(const Ref<T>& from, Data& to) { WriteText(WriteReference(from.GetLink()), to); }
    // If the target was cloned too, the copy points to the clone's part; otherwise it keeps
    // pointing to the original's target. For example, a reference to a child moves to the cloned
    // child, but one to an object outside the tree stays. Empty references aren't looked up.
    static void copy(const Ref<T>& from, Ref<T>& to, const Remap* remap) {
        Thing* mine = remap && from.Identity() ? remap->Find(from.GetLink()) : nullptr;
        if (mine)
            to = dynamic_cast<T*>(mine);
        else
            to = from;
    }
};

// Shared by vectors, lists and sets. What differs between them is how an item is added.
template <class List, class Item> struct ListType {
    static std::string name() { return "list of " + Type<Item>::name(); }
    static const ClassInfo* record() { return Type<Item>::record(); }
    static void write(const List& from, Data& to) {
        MakeList(to);
        for (const auto& item : from) Type<Item>::write(item, Append(to));
    }
    static void read(const Data& from, List& to, Resolver* resolver) {
        Deeper deeper;
        // Data replaces the old contents rather than adding to them, so null leaves an empty list.
        to.clear();
        if (IsNull(from)) return;
        const std::size_t count = Count(from);
        for (std::size_t i = 0; i < count; ++i) {
            // Made anew for each round: a record leaves absent fields alone and would otherwise
            // inherit them from the item before.
            Item item{};
            // The function must be qualified, since the template parameter Item hides it in here.
            Type<Item>::read(details::Item(from, i), item, resolver);
            Add(to, std::move(item));
        }
    }
    // Lists of plain values are assigned whole, which is the quick way. Others are copied item by
    // item, so that references inside them reach the remap.
    static void copy(const List& from, List& to, const Remap* remap) {
        if constexpr (std::is_base_of_v<Plain<Item>, Type<Item>>)
            to = from;
        else {
            to.clear();
            for (const auto& item : from) {
                Item copied{};
                Type<Item>::copy(item, copied, remap);
                Add(to, std::move(copied));
            }
        }
    }

private:
    // Sets have no push_back and insert instead, which drops an item equal to one already there:
    // 3, 1, 3 read into a set gives 1, 3.
    static void Add(List& to, Item&& item) {
        if constexpr (requires { to.push_back(std::move(item)); })
            to.push_back(std::move(item));
        else
            to.insert(std::move(item));
    }
};
template <class T> struct Type<std::vector<T>> : ListType<std::vector<T>, T> {};
template <class T> struct Type<std::list<T>> : ListType<std::list<T>, T> {};
template <class T> struct Type<std::set<T>> : ListType<std::set<T>, T> {};
template <class T, std::size_t n> struct Type<std::array<T, n>> {
    static std::string name() { return std::to_string(n) + " of " + Type<T>::name(); }
    static const ClassInfo* record() { return Type<T>::record(); }
    // The length is fixed, so nothing is cleared. With three places and two items, the third keeps
    // its value; with five items, the last two are ignored.
    static void read(const Data& from, std::array<T, n>& to, Resolver* resolver) {
        for (std::size_t i = 0, count = std::min(n, Count(from)); i < count; ++i) Type<T>::read(Item(from, i), to[i], resolver);
    }
    static void write(const std::array<T, n>& from, Data& to) {
        MakeList(to);
        for (const T& item : from) Type<T>::write(item, Append(to));
    }
    static void copy(const std::array<T, n>& from, std::array<T, n>& to, const Remap* remap) {
        for (std::size_t i = 0; i < n; ++i) Type<T>::copy(from[i], to[i], remap);
    }
};

// An object where the keys are texts or enumerators, else a list of {"Key": .., "Value": ..}; objects are read for all.
template <class Map, class Key, class Value> struct MapType {
    // Such keys can serve as member names of an object. Others, such as numbers, are written as a
    // list of pairs.
    static constexpr bool named = std::is_same_v<Key, std::string> || std::is_enum_v<Key>;

    static std::string name() { return "table of " + Type<Value>::name(); }
    static const ClassInfo* record() { return Type<Value>::record(); }
    // The form of the data decides, not the type of the key, so a table with number keys can be
    // read from {"1": ..} as well as from a list of pairs. What was in the table before is
    // dropped.
    static void read(const Data& from, Map& to, Resolver* resolver) {
        Deeper deeper;
        to.clear();
        if (IsNull(from)) return;
        const std::size_t count = Count(from);
        if (IsList(from)) {
            for (std::size_t i = 0; i < count; ++i) {
                const Data& pair = Item(from, i);
                const Data *key = nullptr, *value = nullptr;
                // Goes over the members in whatever order they come and ignores names other than
                // these two.
                for (std::size_t part = 0; part < Count(pair); ++part) {
                    std::string name;
                    const Data& found = Pair(pair, part, name);
                    if (name == "Key") key = &found;
                    if (name == "Value") value = &found;
                }
                Key read{};
                if (key) Type<Key>::read(*key, read, resolver);
                // The entry is made even if the pair has no "Value", which then stays at its
                // default. A pair without a "Key" goes under the default key, such as 0 or an
                // empty text. If a key comes twice, the second value is read over the first.
                Value& at = to[read];
                if (value) Type<Value>::read(*value, at, resolver);
            }
            return;
        }
        for (std::size_t i = 0; i < count; ++i) {
            std::string text;
            const Data& item = Pair(from, i, text);
            Type<Value>::read(item, to[KeyOf(text)], resolver);
        }
    }
    static void write(const Map& from, Data& to) {
        if constexpr (named) {
            MakeObject(to);
            for (const auto& [key, value] : from) Type<Value>::write(value, Put(to, TextOf(key)));
        } else {
            MakeList(to);
            // One object for each entry; the two names must stay those that read() looks for.
            for (const auto& [key, value] : from) {
                Data& pair = Append(to);
                MakeObject(pair);
                Type<Key>::write(key, Put(pair, "Key"));
                Type<Value>::write(value, Put(pair, "Value"));
            }
        }
    }
    // Keys are taken over unchanged and just the values see the remap, so a reference used as a
    // key isn't redirected.
    static void copy(const Map& from, Map& to, const Remap* remap) {
        to.clear();
        for (const auto& [key, value] : from) Type<Value>::copy(value, to[key], remap);
    }

private:
    // Turns a member name back into a key. For anything but text ReadKey() interprets it, which
    // also serves number keys that come from an object.
    static Key KeyOf(const std::string& text) {
        if constexpr (std::is_same_v<Key, std::string>)
            return text;
        else
            return Key(ReadKey(text, typeid(Key)));
    }
    // Used by write() for named keys alone. An enumerator without a name is written as its number,
    // and ReadKey() takes numbers too.
    static std::string TextOf(const Key& key) {
        if constexpr (std::is_same_v<Key, std::string>)
            return key;
        else
            return NameOf(key);
    }
};
template <class K, class V> struct Type<std::map<K, V>> : MapType<std::map<K, V>, K, V> {};
template <class K, class V> struct Type<std::unordered_map<K, V>> : MapType<std::unordered_map<K, V>, K, V> {};
template <class K, class V> struct Type<OrderedMap<K, V>> : MapType<OrderedMap<K, V>, K, V> {};

template <class T> struct Type<std::optional<T>> {
    // Messages name the inner type, since being absent is expressed by null and not by a type of
    // its own.
    static std::string name() { return Type<T>::name(); }
    static const ClassInfo* record() { return Type<T>::record(); }
    // emplace() starts from a new value even if there was one, so fields that a record's data
    // lacks don't keep old contents.
    static void read(const Data& from, std::optional<T>& to, Resolver* resolver) {
        if (IsNull(from))
            to.reset();
        else
            Type<T>::read(from, to.emplace(), resolver);
    }
    static void write(const std::optional<T>& from, Data& to) {
        // Writes nothing when empty and leaves to as the caller made it.
        if (from) Type<T>::write(*from, to);
    }
    static void copy(const std::optional<T>& from, std::optional<T>& to, const Remap* remap) {
        if (from)
            Type<T>::copy(*from, to.emplace(), remap);
        else
            to.reset();
    }
};

// Records by pointer are shared by clones.
template <class T> struct Type<std::shared_ptr<T>> {
    static std::string name() { return ClassOf<T>().name; }
    static const ClassInfo* record() { return &ClassOf<T>(); }
    static void read(const Data& from, std::shared_ptr<T>& to, Resolver* resolver) {
        (void)resolver;
        Deeper deeper;
        to.reset();
        if (IsNull(from)) return;
        // MakeRecord() sets this to the function that matches the class it really made. The
        // deleter uses it in place of deleting a T, as the record may be of a derived class and T
        // needn't have a virtual destructor.
        void (*free)(void*) = nullptr;
        // Bases of records lie at their start: described records have one base, or none.
        if (void* made = MakeRecord(from, ClassOf<T>(), free)) to = std::shared_ptr<T>(static_cast<T*>(made), [free](T* t) { free(t); });
    }
    static void write(const std::shared_ptr<T>& from, Data& to) {
        // For a class with virtual functions typeid gives the actual class of the record, not the
        // declared T, so a derived record can be told apart. An empty pointer writes nothing.
        if (from) WriteRecord(from.get(), typeid(*from), ClassOf<T>(), to);
    }
    // Since the record itself isn't copied, references inside it aren't remapped and keep their
    // targets.
    static void copy(const std::shared_ptr<T>& from, std::shared_ptr<T>& to, const Remap*) { to = from; }
};

// Methods.

template <class F> struct Signature;
// Takes a method's type apart. Arguments are decayed, so a parameter of const std::string& is held
// as a std::string that can be filled from data. Other forms, such as static or noexcept methods,
// match no version and don't compile.
template <class R, class C, class... A> struct Signature<R (C::*)(A...)> {
    using Result = R;
    using Class = C;
    using Arguments = std::tuple<std::decay_t<A>...>;
};
// A const method is described like one that isn't.
template <class R, class C, class... A> struct Signature<R (C::*)(A...) const> : Signature<R (C::*)(A...)> {};

void StartNamed(Behaviour* on, Routine&& routine);

// Gives methods of any shape the one signature that the table stores. self must point to exactly a
// T, as FindMethod() leaves it, because a void pointer can't be adjusted here.
template <class T, auto method> void Call(void* self, const Data* value) {
    using S = Signature<decltype(method)>;
    T* on = static_cast<T*>(self);
    auto run = [&](auto&&... arguments) {
        // A routine would do nothing if its result were just dropped, so it is handed over to be
        // started. Other results are discarded.
        if constexpr (std::is_same_v<typename S::Result, Routine>)
            StartNamed(on, (on->*method)(std::move(arguments)...));
        else
            (void)(on->*method)(std::move(arguments)...);
    };
    if constexpr (std::tuple_size_v<typename S::Arguments> == 0)
        run();
    else {
        // One argument at most is passed on, so a method with two parameters doesn't compile here.
        // Without a value it gets its default, such as 0 or an empty text.
        std::tuple_element_t<0, typename S::Arguments> argument{};
        // There is no resolver at this point, in contrast to fields read while a tree is made.
        if (value) Type<decltype(argument)>::read(*value, argument, nullptr);
        run(std::move(argument));
    }
}

// Classes.

template <class T> std::uint32_t HooksOf();  // behaviour.h

// Whatever doesn't depend on the class is done elsewhere: these headers are read with every file of the game.
void AddField(ClassInfo& info, const char* name, void* (*at)(void* self), const TypeInfo& (*type)());
void AddMethod(ClassInfo& info, const char* name, bool takes_value, void (*call)(void* self, const Data* value));
void AddValue(EnumInfo& info, const char* name, std::int64_t value);
void AddTexts(std::vector<std::string>& to, std::initializer_list<const char*> texts);

// The typed front of a ClassInfo while the body of CLASS or RECORD runs. It turns members into
// plain function pointers, which need no knowledge of T afterwards.
template <class T> class Describe {
public:
    explicit Describe(ClassInfo& info) : info(info) {}
    template <auto member> void AddField(const char* name) {
        using Value = std::remove_reference_t<decltype(std::declval<T&>().*member)>;
        // The lambda captures nothing and so converts to a function pointer. An address is
        // computed instead of a stored offset, so the same entry works for any object of the
        // class.
        details::AddField(
            info, name, [](void* self) -> void* { return &(static_cast<T*>(self)->*member); }, &TypeOf<Value>);
    }
    template <auto method> void AddMethod(const char* name) {
        // takes_value merely says whether there is a parameter; Call() is made for this one method
        // and knows its type.
        details::AddMethod(info, name, std::tuple_size_v<typename Signature<decltype(method)>::Arguments> != 0, &Call<T, method>);
    }
    void AddPaths(std::initializer_list<const char*> paths) { AddTexts(info.paths, paths); }
    void AddEvents(std::initializer_list<const char*> events) { AddTexts(info.events, events); }
    void AddTemplates(std::initializer_list<const char*> templates) { AddTexts(info.templates, templates); }
    void AddLeast(const char* list, int count) { info.least.push_back({list, count}); }
    void IsForOnce() { info.only_once = true; }

private:
    ClassInfo& info;
};

// What a class can do without its name.
struct Doors {
    const std::type_info& type;
    const std::type_info& base;
    void (*describe)(ClassInfo&);
    // From here on the defaults mean that the class can't do it: no hooks, nothing to make, no
    // base to go to.
    std::uint32_t hooks = 0;
    void* (*make)() = nullptr;
    void (*free)(void*) = nullptr;
    Component* (*make_component)() = nullptr;
    void* (*to_base)(void*) = nullptr;
    void* (*from_component)(Component*) = nullptr;
};
bool Remember(const char* name, const Doors& doors);
void Remember(const char* name, const std::type_info& type, void (*describe)(EnumInfo&));

// Fills in what the compiler can tell about T. Components and records part ways here: a component
// is made as a Component and freed elsewhere, while a record gets its own make and free.
template <class T, class Base> bool RememberClass(const char* name, void (*describe)(ClassInfo&)) {
    Doors doors{typeid(T), typeid(Base), describe};
    // The pointer goes back to T before it goes to Base, because the two may lie at different
    // addresses and a void pointer carries no offset.
    if constexpr (!std::is_void_v<Base>) doors.to_base = [](void* self) -> void* { return static_cast<Base*>(static_cast<T*>(self)); };
    if constexpr (std::is_base_of_v<Thing, T>) {
        doors.from_component = [](Component* c) -> void* { return static_cast<T*>(c); };
        // Other components have no hooks to look for, so theirs stay 0.
        if constexpr (std::is_convertible_v<T*, Behaviour*>) doors.hooks = HooksOf<T>();
        // Without this test an abstract class would fail to compile. Its maker stays empty
        // instead, and DerivedFrom() leaves such classes out.
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
            doors.make_component = []() -> Component* { return new T; };
    } else if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
        // The parentheses matter: in a record without a constructor of its own, members that have
        // no initialiser start at zero.
        doors.make = []() -> void* { return new T(); };
        doors.free = [](void* self) { delete static_cast<T*>(self); };
    }
    // The result is stored in a constant by ENGINE_CLASS, whose initialisation is what makes this
    // run.
    return Remember(name, doors);
}

// Files are read and written rarely: small code compiles faster. Clones are made all the time.
template <class T> struct Ways {
    [[gnu::cold]] static void Read(const Data& from, void* to, Resolver* resolver) { Type<T>::read(from, *static_cast<T*>(to), resolver); }
    [[gnu::cold]] static void Write(const void* from, Data& to) { Type<T>::write(*static_cast<const T*>(from), to); }
    static void Copy(const void* from, void* to, const Remap* remap) {
        Type<T>::copy(*static_cast<const T*>(from), *static_cast<T*>(to), remap);
    }
};
const TypeInfo* MakeType(const std::type_info& type, void (*read)(const Data&, void*, Resolver*), void (*write)(const void*, Data&),
                         void (*copy)(const void*, void*, const Remap*), const ClassInfo* (*record)(), std::string (*spell)());

}  // namespace engine::details

namespace engine {

// One TypeInfo exists for each T and is shared by all fields of that type, so its name is spelled
// once.
template <class T> const TypeInfo& TypeOf() {
    using Of = details::Ways<T>;
    static const TypeInfo* const info =
        details::MakeType(typeid(T), &Of::Read, &Of::Write, &Of::Copy, &details::Type<T>::record, &details::Type<T>::name);
    return *info;
}

template <class T> typename DataFor<T>::Type ToData(const T& value) {
    // The type depends on T, so the compiler asks for the whole of Data where this is used and not
    // where it is defined.
    typename DataFor<T>::Type data;
    details::Type<T>::write(value, data);
    return data;
}
template <class T> T FromData(const Data& data, Resolver* resolver) {
    // Starts from the defaults, which remain in fields that the data leaves out. Errors of the
    // reader pass through to the caller.
    T value{};
    details::Type<T>::read(data, value, resolver);
    return value;
}

template <class T> const ClassInfo& ClassOf() {
    static const ClassInfo* info = nullptr;
    // Only a find is kept. After a failure the next call searches again, as the class may have
    // been registered since.
    if (!info) info = ClassInfo::Find(std::type_index(typeid(T)));
    if (!info) details::RaiseUndescribed(typeid(T));
    return *info;
}

}  // namespace engine

// Declares the description, registers it by initialising a constant, and ends with the head of
// Fill(), so that the braces after the macro become its body. Fill() runs when the table settles,
// not at registration. The unnamed namespace keeps equal helper names in different files apart.
// Type is pasted into names and must therefore be a single word, without a namespace.
#define ENGINE_CLASS(Type, Base)                                                                                                   \
    namespace {                                                                                                                    \
    struct Describe_##Type {                                                                                                       \
        using Self = Type;                                                                                                         \
        [[gnu::cold]] static void Fill(engine::details::Describe<Type>& with);                                                     \
    };                                                                                                                             \
    [[maybe_unused]] const bool described_##Type = engine::details::RememberClass<Type, Base>(#Type, [](engine::ClassInfo& info) { \
        engine::details::Describe<Type> with(info);                                                                                \
        Describe_##Type::Fill(with);                                                                                               \
    });                                                                                                                            \
    }                                                                                                                              \
    void Describe_##Type::Fill([[maybe_unused]] engine::details::Describe<Type>& with)

#define CLASS(Type, Base) ENGINE_CLASS(Type, Base)
// void stands for no base: to_base stays empty and settling links nothing.
#define RECORD(Type) ENGINE_CLASS(Type, void)

// Unlike a class, an enum has its body run during registration, so the body must not count on
// other descriptions.
#define ENUM(Type)                                                                   \
    namespace {                                                                      \
    struct Describe_##Type {                                                         \
        using Self = Type;                                                           \
        static void Fill(engine::EnumInfo& with);                                    \
        Describe_##Type() { engine::details::Remember(#Type, typeid(Type), &Fill); } \
    };                                                                               \
    const Describe_##Type described_##Type;                                          \
    }                                                                                \
    void Describe_##Type::Fill(engine::EnumInfo& with)

// Up to some 300 names in one list.
#define ENGINE_PARENS ()
// A macro can't call itself, so a list is worked off by scanning the text again and again. Each of
// the four layers scans four times: 256 innermost scans, and 64 + 16 + 4 + 1 = 85 of the outer
// layers.
#define ENGINE_EXPAND(...) ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
// An empty list gives nothing at all.
#define ENGINE_EACH(what, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_NEXT(what, __VA_ARGS__)))
// Handles one name and leaves a call for the rest that is not yet complete: the parentheses arrive
// separately, so the next scan makes the call. For a, b the first step gives what(a), the second
// what(b), and then __VA_OPT__ ends it.
#define ENGINE_EACH_NEXT(what, first, ...) what(first) __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(what, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_NEXT

// Ends in a semicolon of its own, because the names of a list follow one another without
// separators. FIELDS(sails, angle) becomes two statements, with "sails" and "angle" as names.
#define ENGINE_FIELD(name) with.template AddField<&Self::name>(#name);
#define ENGINE_METHOD(name) with.template AddMethod<&Self::name>(#name);
#define ENGINE_VALUE(name) engine::details::AddValue(with, #name, std::int64_t(Self::name));
#define FIELDS(...) ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)
// The text is what data and lookups use, so the member can be renamed without touching them.
#define FIELD(member, name) with.template AddField<&Self::member>(name)
#define METHODS(...) ENGINE_EACH(ENGINE_METHOD, __VA_ARGS__)
// One of several of a name: METHOD(Hide, void (Self::*)(bool))
#define METHOD(name, ...) with.template AddMethod<static_cast<__VA_ARGS__>(&Self::name)>(#name)
#define PATHS(...) with.AddPaths({__VA_ARGS__})
#define CLIP_EVENTS(...) with.AddEvents({__VA_ARGS__})
// list becomes text and isn't checked by the compiler, so a path such as floors[1].windows can
// stand here.
#define AT_LEAST(list, count) with.AddLeast(#list, count)
#define TEMPLATES(...) with.AddTemplates({__VA_ARGS__})
#define ONLY_ONCE with.IsForOnce()
// Works in the body of ENUM, where with is an EnumInfo; the macros above expect the Describe of a
// class.
#define VALUES(...) ENGINE_EACH(ENGINE_VALUE, __VA_ARGS__)
// Values that can hold together.
#define FLAG_VALUES(...) \
    VALUES(__VA_ARGS__)  \
    with.flags = true
