// References that notice when what they point to is gone.
#pragma once

#include <compare>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <type_traits>
#include <typeinfo>

namespace engine {

// Whatever a reference can point to: objects and their components.
class Thing {
public:
    Thing();
    Thing(const Thing&) = delete;
    Thing& operator=(const Thing&) = delete;
    virtual ~Thing();

    std::uint64_t Id() const { return id; }  // grows with every thing made, and is never used again

protected:
    void Forget();  // from now on every reference to it reads as none

private:
    friend struct Link;
    std::uint32_t slot;
    std::uint64_t id;
};

// The part of a reference that doesn't depend on its type.
struct Link {
    std::uint32_t slot = 0;
    std::uint64_t id = 0;

    Link() = default;
    explicit Link(const Thing* thing) : slot(thing ? thing->slot : 0), id(thing ? thing->id : 0) {}
    bool Alive() const { return id && ids[slot] == id; }

    static std::uint64_t* ids;  // of whatever lives in each slot now
};

[[noreturn]] void RaiseEmptyReference(const std::type_info& type);  // names the type and the place in the code

template <class T> class Ref {
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T* thing) : to(thing), link(Identify(thing)) {}
    template <class U>
    requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
        : to(other.Get()), link(to ? other.GetLink() : Link()) {}

    T* Get() const { return link.Alive() ? to : nullptr; }  // for a moment, never for a field
    explicit operator bool() const { return link.Alive(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!link.Alive()) [[unlikely]]
            RaiseEmptyReference(typeid(T));
        return *to;
    }

    // One to a destroyed thing equals none.
    template <class U> bool operator==(const Ref<U>& other) const { return LiveId() == other.LiveId(); }
    bool operator==(std::nullptr_t) const { return !link.Alive(); }
    bool operator==(const T* thing) const { return LiveId() == Link(Base(thing)).id; }

    std::uint64_t LiveId() const { return link.Alive() ? link.id : 0; }
    std::uint64_t Identity() const { return link.id; }  // also of what is gone: the key in a map
    const Link& GetLink() const { return link; }

private:
    static const Thing* Base(const T* thing) {
        if constexpr (std::is_base_of_v<Thing, T>)
            return thing;
        else
            return dynamic_cast<const Thing*>(thing);  // an interface
    }
    static Link Identify(const T* thing) { return Link(Base(thing)); }

    T* to = nullptr;
    Link link;
};

// For maps: a key stays findable after its thing is gone.
struct ByIdentity {
    template <class T> std::size_t operator()(const Ref<T>& r) const { return std::hash<std::uint64_t>()(r.Identity()); }
    template <class T> bool operator()(const Ref<T>& a, const Ref<T>& b) const { return a.Identity() == b.Identity(); }
};

}  // namespace engine

template <class T> struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& r) const { return std::hash<std::uint64_t>()(r.Identity()); }
};
