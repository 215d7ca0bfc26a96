// The one road to templates, documents, pictures and sounds by name, whatever bundle holds them.
#pragma once

#include "game/game.h"

struct ResourcesUtil {
    static Template Load(const std::string& path);  // "coin_0"; none if nothing that is loaded holds it
    // A component of the template, an asset, or a described record that stands in a document of that name.
    template <class T> static auto Load(const std::string& path) {
        if constexpr (std::is_base_of_v<Thing, T>) {
            if constexpr (std::is_same_v<T, Object>)
                return Load(path);
            else {
                const Template found = Load(path);
                return PartOf<T>(found);
            }
        } else if constexpr (requires { T::Named(path); })
            return T::Named(path);
        else {
            std::shared_ptr<T> record;
            if (const Data* document = LoadDocument(path)) {
                record = std::make_shared<T>();
                ClassOf<T>().Read(*document, record.get());
            }
            return record;
        }
    }
    static const Data* LoadDocument(const std::string& path);
};
