// A living copy of a template, by its name.
#pragma once

#include "game/foundation/content/resources_util.h"

struct Res {
    // None if there is no such template, or it is no T.
    template <class T> static Ref<T> Make(const std::string& path) {
        const Ref<T> prefab = ResourcesUtil::Load<T>(path);
        return prefab ? Clone(prefab) : Ref<T>();
    }
    template <class T> static Ref<T> Make(const std::string& path, Vec2 position, Rotation rotation = {}) {
        const Ref<T> prefab = ResourcesUtil::Load<T>(path);
        return prefab ? Clone(prefab, position, rotation) : Ref<T>();
    }
};

// Names a template, so that whatever bundle holds that one is loaded with its own.
class ResReference : public Behaviour {
public:
    Template reference;
};
