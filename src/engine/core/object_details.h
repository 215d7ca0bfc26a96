// The templates of object.h.
#pragma once

#include "engine/core/object.h"

namespace engine {

namespace details {

// T may be an interface or a base class. dynamic_cast answers null where the component isn't one,
// and callers take null as no match.
template <class T> T* Cast(Component* c) {
    if constexpr (std::is_same_v<T, Component>)
        return c;
    else
        return dynamic_cast<T*>(c);
}
// Walks in tree order; visit answers true to stop.
void WalkDown(const Object& from, bool inactive, const std::function<bool(Component*)>& visit);
void WalkUp(const Object& from, bool inactive, const std::function<bool(Component*)>& visit);
void WalkScene(bool inactive, const std::function<bool(Component*)>& visit);

// Answering true on the first match ends the walk, so the order of the walk decides which one is
// found. With no match the reference stays empty.
template <class T, class Walk> Ref<T> First(Walk walk) {
    Ref<T> found;
    walk([&](Component* c) {
        T* t = Cast<T>(c);
        if (t) found = t;
        return t != nullptr;
    });
    return found;
}
// Answers false even on a match, so the walk goes on to its end and the matches keep its order.
template <class T, class Walk> std::vector<Ref<T>> Each(Walk walk) {
    std::vector<Ref<T>> found;
    walk([&](Component* c) {
        if (T* t = Cast<T>(c)) found.push_back(t);
        return false;
    });
    return found;
}

}  // namespace details

// A component of a class derived from T matches too. Of several, the earliest in Components() is
// taken.
template <class T> Ref<T> Object::Get() const {
    for (Component* c : Components())
        if (T* t = details::Cast<T>(c)) return t;
    return {};
}
template <class T> std::vector<Ref<T>> Object::GetAll() const {
    std::vector<Ref<T>> found;
    for (Component* c : Components())
        if (T* t = details::Cast<T>(c)) found.push_back(t);
    return found;
}
template <class T> Ref<T> Object::GetInParents(bool inactive) const {
    return details::First<T>([&](auto visit) { details::WalkUp(*this, inactive, visit); });
}
template <class T> Ref<T> Object::GetInChildren(bool inactive) const {
    return details::First<T>([&](auto visit) { details::WalkDown(*this, inactive, visit); });
}
template <class T> std::vector<Ref<T>> Object::GetAllInChildren(bool inactive) const {
    return details::Each<T>([&](auto visit) { details::WalkDown(*this, inactive, visit); });
}
template <class T> std::vector<Ref<T>> Object::GetAllInParents(bool inactive) const {
    return details::Each<T>([&](auto visit) { details::WalkUp(*this, inactive, visit); });
}
// The static_cast checks nothing: it holds only as long as the component made for ClassOf<T>()
// really is a T.
template <class T> Ref<T> Object::Add() { return static_cast<T*>(AddComponent(ClassOf<T>())); }
// A component of a derived class counts as there already, and nothing is added beside it.
template <class T> Ref<T> Object::GetOrAdd() {
    if (Ref<T> there = Get<T>()) return there;
    return Add<T>();
}

namespace details {
// Saves the long search for what isn't there.
template <class T> bool NoneLives() {
    // Looked up once for each T and kept, even when Find answers null. With null the answer is
    // false, and the scene is walked after all.
    static const ClassInfo* const info = ClassInfo::Find(std::type_index(typeid(T)));
    return info && info->living == 0;
}
}  // namespace details

template <class T> Ref<T> FindOfType(bool inactive) {
    if (details::NoneLives<T>()) return {};
    return details::First<T>([&](auto visit) { details::WalkScene(inactive, visit); });
}
template <class T> std::vector<Ref<T>> FindAllOfType(bool inactive) {
    if (details::NoneLives<T>()) return {};
    return details::Each<T>([&](auto visit) { details::WalkScene(inactive, visit); });
}

namespace details {
Ref<Object> OwnerOf(Thing* component);
int PlaceOf(Thing* component);  // among its object's components
}  // namespace details

// Copies the whole owning object, then picks the copy's component at the same index: for an
// original at place 2, made->Components()[2]. So a copy must keep its components in the original's
// order. An empty original raises at &*original; if no copy was made, the answer is an empty
// reference.
template <class T> Ref<T> Clone(const Ref<T>& original, Ref<Object> parent) {
    const int place = details::PlaceOf(dynamic_cast<Thing*>(&*original));
    const Ref<Object> made = Clone(details::OwnerOf(dynamic_cast<Thing*>(&*original)), parent);
    return made ? Ref<T>(dynamic_cast<T*>(made->Components()[place])) : Ref<T>();
}
template <class T> Ref<T> Clone(const Ref<T>& original, Vec2 position, Rotation rotation, Ref<Object> parent) {
    const int place = details::PlaceOf(dynamic_cast<Thing*>(&*original));
    const Ref<Object> made = Clone(details::OwnerOf(dynamic_cast<Thing*>(&*original)), position, rotation, parent);
    return made ? Ref<T>(dynamic_cast<T*>(made->Components()[place])) : Ref<T>();
}

}  // namespace engine
