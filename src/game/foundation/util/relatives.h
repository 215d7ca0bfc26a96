// What lies above and below an object.
#pragma once

#include "game/game.h"

// That component of the parent; none without a parent.
template <class T> Ref<T> Above(const Component& part) {
    const Ref<Object> parent = part.object()->Parent();
    return PartOf<T>(parent);
}

// Calls the method on the object and on everything below it.
inline void SendDown(const Ref<Object>& object, std::string_view method, const Data& value) {
    object->Send(method, value);
    for (int i = 0; i < object->ChildCount(); ++i) SendDown(object->Child(i), method, value);
}
