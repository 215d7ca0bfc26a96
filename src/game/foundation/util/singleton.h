// Services that exist once.
#pragma once

#include <mutex>

#include "game/game.h"

namespace singletons {
// Finds the one that is loaded, or makes an object that holds it.
Ref<Component> FindOrMake(const ClassInfo& type, const std::vector<Ref<Component>>& loaded, bool across_scenes);
template <class T> Ref<T> Look(bool across_scenes) {
    const std::vector<Ref<T>> loaded = FindAllOfType<T>();
    return dynamic_cast<T*>(FindOrMake(ClassOf<T>(), std::vector<Ref<Component>>(loaded.begin(), loaded.end()), across_scenes).Get());
}
}  // namespace singletons

// A service that lives as long as the application: class PrefabPool : public Singleton<PrefabPool>, described as
// CLASS(PrefabPool, Behaviour). A class that must come from a template says `static constexpr bool made_on_demand = false`.
template <class T> class Singleton : public Behaviour {
public:
    static constexpr bool made_on_demand = true;

    static Ref<T> Inst() {
        const std::lock_guard guard(_lock);
        if (!_instance) {
            if constexpr (!T::made_on_demand) {
                _instance = FindOfType<T>();
                if (!_instance) throw std::logic_error(ClassOf<T>().name + " is asked for before it was loaded");
            } else
                _instance = singletons::Look<T>(true);
        }
        return _instance;
    }
    static bool Exists() { return bool(_instance) || FindOfType<T>(); }

    void WhenQuit() override {
        if (_instance) Destroy(_instance->object());
        _instance = nullptr;
    }

private:
    static inline Ref<T> _instance;
    static inline std::recursive_mutex _lock;
};

// One for each scene.
template <class T> class SingletonP : public Behaviour {
public:
    static Ref<T> Inst() {
        const std::lock_guard guard(_lock);
        if (!_instance) _instance = singletons::Look<T>(false);
        return _instance;
    }

private:
    static inline Ref<T> _instance;
    static inline std::recursive_mutex _lock;
};
