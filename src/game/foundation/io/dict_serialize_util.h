// One configuration record of each kind, in a file named after it.
#pragma once

#include "game/foundation/io/file_util.h"

struct DictSerializeUtil {
    template <class T> static std::shared_ptr<T> GetData() {  // loaded on first use, new without a file
        if (!data<T> && FileUtil::Exists(GetFilePath<T>())) data<T> = FileUtil::ReadObject<T>(GetFilePath<T>());
        if (!data<T>) data<T> = CreateInstacne<T>();
        return data<T>;
    }
    template <class T> static void SetData(std::shared_ptr<T> record) { data<T> = std::move(record); }
    template <class T> static void Save(bool isPretty = false, const std::string& path = {}) {
        if (data<T>) FileUtil::WriteFile(path.empty() ? GetFilePath<T>() : path, JsonUtil::ToJson(*data<T>, isPretty));
    }
    // A map of Item, or of maps of Item, lies in "Items.json".
    template <class T> static std::string GetFilePath() {
        return FileUtil::InternalPersistentPath() + "/DictDatas/" + ValueName<T>() + (is_map<T> ? "s" : "") + ".json";
    }

    template <class T> static std::shared_ptr<T> CreateInstacne() { return std::make_shared<T>(); }
    // A key for a new entry; none when an enumeration's values are used up.
    template <class Key, class Value> static std::optional<Key> CreateKeyInstacne(const OrderedMap<Key, Value>& dictionary) {
        if constexpr (std::is_same_v<Key, std::string>)
            return "NewKey_" + std::to_string(dictionary.size() + 1);
        else if constexpr (std::is_arithmetic_v<Key>)
            return Key(dictionary.size() + 10001);
        else if constexpr (std::is_enum_v<Key>) {
            for (const auto& [name, value] : EnumOf<Key>().values)
                if (!dictionary.contains(Key(value))) return Key(value);
            return std::nullopt;
        } else
            return Key();
    }

private:
    template <class T> inline static std::shared_ptr<T> data;
    template <class T> static constexpr bool is_map = requires(T map) { map.begin()->second; };
    template <class T> static std::string ValueName() {
        if constexpr (is_map<T>)
            return ValueName<decltype(std::declval<T&>().begin()->second)>();
        else
            return ClassOf<T>().name;
    }
};
