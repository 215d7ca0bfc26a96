// What stays on the device. Every write goes beside the old file, is flushed and renamed over it.
// Paths are ordinary ones: Files::Folder() + "/battle.data".
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Files {
    static const std::string& Folder();  // the app's own, ends without "/"
    static void SetFolder(const std::string& folder);
    static std::optional<std::string> Read(const std::string& path);     // bytes; none if it can't be read
    static bool Write(const std::string& path, std::string_view bytes);  // makes the folders on the way
    static bool Exists(const std::string& path);
    static bool Remove(const std::string& path);
    static bool Move(const std::string& from, const std::string& to);
    static std::string SetAside(const std::string& path);  // renames it to a free name beside it, and answers that; "" if it fails
    static std::vector<std::string> List(const std::string& folder, bool folders = false);  // names, sorted
    static bool Flush(const std::string& folder);

    static std::string Shipped(const std::string& path);  // where read-only content lies
    static void SetShippedFolder(const std::string& folder);

    // For tests: from the nth step of writing on, nothing reaches the device any more, as if it had lost power. 0 gives it back.
    static void BreakAt(int step);
};

// Small values by name, for the main thread. One of another kind than asked for counts as absent.
struct Preferences {
    static int GetInt(const std::string& key, int otherwise = 0);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static std::string GetText(const std::string& key, const std::string& otherwise = {});
    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static void SetText(const std::string& key, const std::string& value);
    static bool Has(const std::string& key);
    static void Remove(const std::string& key);
    static void RemoveAll();
    static bool Save();  // now; changes are saved at the latest when the frame ends
    static void Reload();
    static std::vector<std::string> Keys();
};

}  // namespace engine
