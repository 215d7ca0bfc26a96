// The component found on an object, for whoever asks again and again.
#pragma once

#include "game/game.h"

// Remembers which component was found on a key, so that asking again needs no new search.
// SingleCache holds one pair, and another key replaces it, while MultiCache keeps an entry for
// each key until ClearCache.
template <class Key, class T> class SingleCache {
public:
    Ref<T> GetCache(const Ref<Key>& key) {
        if (!key || !(key == cacheKey)) cacheKey = key, cacheValue = key ? key->template Get<T>() : Ref<T>();
        return cacheValue;
    }

private:
    Ref<Key> cacheKey;
    Ref<T> cacheValue;
};
template <class T> using SceneObjectSingleCache = SingleCache<Object, T>;
template <class T> using ComponentSingleCache = SingleCache<Component, T>;

// The same for many at once.
template <class Key, class T> class MultiCache {
public:
    Ref<T> GetCache(const Ref<Key>& key) {
        // The entry is made before the search, so a search that finds nothing is remembered too: a
        // component added later stays unseen until ClearCache.
        const auto [at, added] = cacheDic.try_emplace(key);
        if (added && key) at->second = key->template Get<T>();
        return at->second;
    }
    bool hasCach(const Ref<Key>& key) const {
        const auto at = cacheDic.find(key);
        return at != cacheDic.end() && at->second;
    }
    void ClearCache() { cacheDic.clear(); }

private:
    std::unordered_map<Ref<Key>, Ref<T>, ByIdentity, ByIdentity> cacheDic;
};
template <class T> using SceneObjectMultiCache = MultiCache<Object, T>;
template <class T> using ComponentMultiCache = MultiCache<Component, T>;
