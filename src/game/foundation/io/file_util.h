// Whole files: text, bytes, and records as plain JSON.
#pragma once

#include <stdexcept>

#include "game/foundation/io/json_util.h"

struct FileNotFound : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct FileUtil {
    static std::string InternalPersistentPath();  // the app's own folder, where every save file lies; without a "/" at its end

    // A failed write raises an error. Shipped content is never written.
    static void WriteFile(const std::string& path, const std::string& contents);
    static std::string ReadFile(const std::string& path);  // raises FileNotFound
    static void WriteByte(const std::string& path, const std::string& bytes);
    static std::string ReadByte(const std::string& path);
    static bool Exists(const std::string& path);

    template <class T> static void WriteObject(const T& obj, const std::string& path) { WriteFile(path, JsonUtil::ToJson(obj)); }
    template <class T> static std::shared_ptr<T> ReadObject(const std::string& path) {
        const std::string text = ReadFile(path);
        return text.empty() ? nullptr : JsonUtil::ParseJson<T>(text);
    }

    // A file that its reader couldn't make sense of is kept under another name when something else is about to replace it.
    static void MarkUnreadable(const std::string& path, bool unreadable);
};
