// One configuration record of each kind, in a file named after it.
#pragma once

#include "game/foundation/io/file_util.h"

struct DictSerializeUtil {
    template <class T> static std::shared_ptr<T>& GetData() {  // loaded on first use, new without a file
        static std::shared_ptr<T> data;
        if (!data && FileUtil::Exists(GetFilePath<T>())) data = FileUtil::ReadObject<T>(GetFilePath<T>());
        if (!data) data = std::make_shared<T>();
        return data;
    }
    template <class T> static void SetData(std::shared_ptr<T> data) { GetData<T>() = std::move(data); }
    template <class T> static void Save(bool isPretty = false, const std::string& path = {}) {
        FileUtil::WriteFile(path.empty() ? GetFilePath<T>() : path, JsonUtil::ToJson(*GetData<T>(), isPretty));
    }
    template <class T> static std::string GetFilePath() {
        return FileUtil::InternalPersistentPath() + "/DictDatas/" + ClassOf<T>().name + ".json";
    }
};
