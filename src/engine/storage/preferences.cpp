/*
 * Keeps whole numbers, floats and texts by key in memory, and saves them together as one JSON
 * object in the app's folder. The first access reads that file, or its second copy if the file
 * can't be read, and hooks the saving into Life::after_frame. Setters only change the map and mark
 * it as changed; the hook or a direct Save writes it out. Every access goes through Loaded(),
 * which reads anew when the app's folder has become another.
 */
#include <chrono>
#include <map>
#include <nlohmann/json.hpp>
#include <variant>

#include "engine/core/life.h"
#include "engine/core/log.h"
#include "engine/storage/keeping.h"
#include "engine/storage/storage.h"

namespace engine {

namespace {

using Json = nlohmann::json;
using Value = std::variant<int, float, std::string>;

struct Store {
    std::map<std::string, Value> values;
    std::string path;  // empty until they were read
    PreferencesSource source = PreferencesSource::whole;
    bool changed = false;
    bool damaged = false;  // the file that lies there: it is set aside before anything replaces it
    std::chrono::steady_clock::time_point next_try;
};

// Declared early because SaveWhenFrameEnds needs it, while Loaded itself hands that function to
// Life.
Store& Loaded();

// Texts may hold any bytes, JSON only UTF-8: others are written byte by byte.
Json Written(const Value& value) {
    if (auto* i = std::get_if<int>(&value)) return *i;
    if (auto* f = std::get_if<float>(&value)) return *f;
    const std::string& text = std::get<std::string>(value);
    // The library checks for UTF-8 when it dumps, not when it takes the text, so a dump is tried
    // here. A text of the single byte 255 becomes {"bytes": [255]}.
    try {
        (void)Json(text).dump();
        return text;
    } catch (const Json::exception&) { return Json{{"bytes", std::vector<std::uint8_t>(text.begin(), text.end())}}; }
}

Value ReadValue(const Json& data) {
    // Whole numbers come first, as is_number is true for them as well. A float of 2 is written as
    // 2.0 and so comes back as a float.
    if (data.is_number_integer()) return data.get<int>();
    if (data.is_number()) return data.get<float>();
    if (data.is_string()) return data.get<std::string>();
    // For anything else, such as true or a list, at() throws, and Parse then takes the whole file
    // as unreadable.
    const auto bytes = data.at("bytes").get<std::vector<std::uint8_t>>();
    return std::string(bytes.begin(), bytes.end());
}

bool Parse(const std::string& bytes, std::map<std::string, Value>& values) {
    try {
        const Json all = Json::parse(bytes);
        if (!all.is_object()) return false;
        for (auto& [key, value] : all.items())
            if (!value.is_null()) values[key] = ReadValue(value);  // null: a number that was none
        return true;
    } catch (const Json::exception&) {
        // Values read before the error go too, so that the second copy starts from an empty map.
        values.clear();
        return false;
    }
}

// Not at the stage frame_end: there a host still hears its own messages, and what they change belongs to this frame.
void SaveWhenFrameEnds() {
    Store& store = Loaded();
    if (!store.changed || std::chrono::steady_clock::now() < store.next_try) return;
    // A full device isn't asked again in every frame.
    if (!Preferences::Save()) store.next_try = std::chrono::steady_clock::now() + std::chrono::seconds(2);
}

Store& Loaded() {
    static Store store;
    const std::string path = Files::Folder() + "/preferences.json";
    // The path tells which folder the values belong to. After SetFolder, or after Reload has
    // emptied it, it no longer matches and all is read again; changes that weren't saved are
    // dropped.
    if (store.path == path) return store;
    Life::after_frame = SaveWhenFrameEnds;
    store = {};
    store.path = path;
    SecondCopy::Keep(path);
    const auto read = [&](const std::string& file) {
        const auto bytes = Files::Read(file);
        return bytes && Parse(*bytes, store.values);
    };
    if (read(path)) return store;
    // A file that is simply missing isn't damaged. If there is no second copy either, this is a
    // first start, and the source stays whole.
    store.damaged = Files::Exists(path);
    if (read(SecondCopy::Of(path)))
        store.source = PreferencesSource::second_copy;
    else if (store.damaged || Files::Exists(SecondCopy::Of(path)))
        store.source = PreferencesSource::lost;
    if (store.source != PreferencesSource::whole)
        LogWarning(path + (store.source == PreferencesSource::lost ? " can't be read" : " can't be read; its second copy is taken"));
    return store;
}

template <class T> T Get(const std::string& key, const T& otherwise) {
    const auto& values = Loaded().values;
    const auto found = values.find(key);
    if (found == values.end()) return otherwise;
    // The kind must match as well: after SetInt("a", 3), GetFloat("a", 1) answers 1, not 3.
    const T* value = std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

void Set(const std::string& key, Value value) {
    Store& store = Loaded();
    const auto [at, fresh] = store.values.try_emplace(key, value);
    // Setting the same value again causes no writing. A different kind counts as a change: the int
    // 1 isn't the float 1.
    if (!fresh && at->second == value) return;
    at->second = std::move(value);
    store.changed = true;
}

}  // namespace

int Preferences::GetInt(const std::string& key, int otherwise) { return Get(key, otherwise); }
float Preferences::GetFloat(const std::string& key, float otherwise) { return Get(key, otherwise); }
std::string Preferences::GetText(const std::string& key, const std::string& otherwise) { return Get(key, otherwise); }
void Preferences::SetInt(const std::string& key, int value) { Set(key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Set(key, value); }
void Preferences::SetText(const std::string& key, const std::string& value) { Set(key, value); }
bool Preferences::Has(const std::string& key) { return Loaded().values.contains(key); }

void Preferences::Remove(const std::string& key) {
    if (Loaded().values.erase(key)) Loaded().changed = true;
}

void Preferences::RemoveAll() {
    // Has to be worked out before the clearing, which would make the map look empty in any case.
    Loaded().changed = Loaded().changed || !Loaded().values.empty();
    Loaded().values.clear();
}

bool Preferences::Save() {
    Store& store = Loaded();
    if (!store.changed) return true;
    // If the unreadable file can't be set aside, nothing is written over it, and the next Save
    // tries again.
    if (store.damaged && Files::SetAside(store.path).empty()) return false;
    // Cleared before the writing: should that fail, the next try mustn't set aside a file that has
    // already been moved.
    store.damaged = false;
    Json all = Json::object();
    for (auto& [key, value] : store.values) all[key] = Written(value);
    // Keys aren't turned into bytes as texts are; what isn't UTF-8 in them is replaced instead of
    // making dump throw.
    const std::string bytes = all.dump(1, '\t', false, Json::error_handler_t::replace);
    // The changed mark stays after a failure, so that SaveWhenFrameEnds comes back to it two
    // seconds later.
    if (!Files::Write(store.path, bytes)) return false;
    store.changed = false;
    return true;
}

// Reads nothing yet: the next access finds no matching path and loads.
void Preferences::Reload() { Loaded().path.clear(); }
PreferencesSource WherePreferencesCameFrom() { return Loaded().source; }

// The keys come in sorted order, as the map keeps them.
std::vector<std::string> Preferences::Keys() {
    std::vector<std::string> keys;
    for (auto& [key, value] : Loaded().values) keys.push_back(key);
    return keys;
}

}  // namespace engine
