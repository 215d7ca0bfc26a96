/*
 * Looks up settings by name in two layers of JSON: what LayOver read wins over what was shipped,
 * loaded or set. Every lookup goes through Find, which reads the shipped file on first use, and
 * one mutex guards both layers and the loaded flag. The typed getters fall back to a default when
 * the value is missing or of another type, except Key, which throws.
 */
#include "game/foundation/content/build_settings.h"

#include <mutex>
#include <nlohmann/json.hpp>

#include "game/game.h"

namespace {
std::mutex lock;
nlohmann::json settings, laid_over;
bool loaded = false;

bool Read(const std::string& file, nlohmann::json& into) {
    const std::optional<std::string> bytes = Files::Read(file);
    // Parses without exceptions: a missing or broken file gives no object, and what was there
    // before stays untouched.
    nlohmann::json read = nlohmann::json::parse(bytes.value_or(""), nullptr, false);
    if (!read.is_object()) return false;
    // Merges by top-level name, so a nested object is replaced whole.
    into.update(read);
    return true;
}
nlohmann::json Find(const std::string& name) {
    const std::lock_guard guard(lock);
    if (!loaded) {
        // Set before reading, so that a missing file is tried and warned about only once.
        loaded = true;
        if (!Read(Files::Shipped("settings.json"), settings))
            LogWarning("This build has no settings.json: its servers and keys are unknown");
    }
    if (laid_over.contains(name)) return laid_over[name];
    return settings.is_object() && settings.contains(name) ? settings[name] : nlohmann::json();
}
}  // namespace

bool BuildSettings::Load(const std::string& file) {
    const std::lock_guard guard(lock);
    // Marks the settings as loaded only on success; Find then no longer reads the shipped file
    // over them.
    return Read(file, settings) && (loaded = true);
}

bool BuildSettings::LayOver(const std::string& file) {
    const std::lock_guard guard(lock);
    // Cleared first, so a file that can't be read leaves no layer at all.
    laid_over = {};
    return file.empty() || Read(file, laid_over);
}

void BuildSettings::Set(const std::string& name, const std::string& value) {
    // Makes sure the shipped file is read before the value is set, or it would later overwrite it.
    // It must come before the guard, since Find takes the same mutex, which can't be locked twice.
    Find(name);
    const std::lock_guard guard(lock);
    settings[name] = value;
}

void BuildSettings::Set(const std::string& name, int value) {
    Find(name);
    const std::lock_guard guard(lock);
    settings[name] = value;
}

std::string BuildSettings::Text(const std::string& name) {
    const nlohmann::json found = Find(name);
    return found.is_string() ? found.get<std::string>() : std::string();
}

int BuildSettings::Number(const std::string& name, int otherwise) {
    const nlohmann::json found = Find(name);
    return found.is_number() ? found.get<int>() : otherwise;
}

// Only a JSON true counts; the number 1 or the text "true" doesn't.
bool BuildSettings::Yes(const std::string& name) { return Find(name) == true; }

std::string BuildSettings::Key(const std::string& name) {
    const std::string key = Text(name);
    if (key.empty()) throw std::runtime_error("the build's settings have no \"" + name + "\"");
    return key;
}
