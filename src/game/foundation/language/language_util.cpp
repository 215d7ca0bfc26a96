/*
 * Keeps the player's language by its name and derives the code for texts and the one for the
 * server from a table. The name is read from the preferences when first needed, with the device's
 * language as the default, and stays in memory until SetCurrentLanguage replaces both. The
 * device's language comes from the environment.
 */
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/persian_store.h"

#include "game/foundation/language/text_util.h"

namespace {

struct Language {
    const char *name, *code, *server;
};
// The first row also serves when a name is unknown, so English must stay in front.
constexpr Language languages[] = {
    {"English", "en", "En"},  {"Chinese", "zh", "Zh"},       {"Chinese (Traditional)", "zh-Hant", "Zh_Hant"},
    {"Japanese", "ja", "Jp"}, {"Korean", "ko", "Kr"},        {"Spanish", "es", "Es"},
    {"German", "de", "De"},   {"Portuguese", "pt", "Pt_Br"}, {"French", "fr", "Fr"},
    {"Russian", "ru", "Ru"},  {"Farsi (Iran)", "fa", "En"},  {"Arabic (Egypt)", "ar", "En"},
};

std::string SystemLanguage() {  // "zh_CN.UTF-8"
    // In the order POSIX ranks them; one that is set but empty is passed over.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value) return value;
    return {};
}

// Empty until the preference has been read.
std::string current;

const Language& Current() {
    for (const Language& language : languages)
        if (LanguageUtil::CurrentLanguage() == language.name) return language;
    return languages[0];
}

}  // namespace

const std::string& LanguageUtil::CurrentLanguage() {
    // True lets zh_TW and zh_HK count as well, so such devices start with "Chinese".
    if (current.empty()) current = Preferences::GetText("language", IsChineseSystem(true) ? "Chinese" : "English");
    return current;
}

void LanguageUtil::SetCurrentLanguage(const std::string& name) {
    current = name;
    Preferences::SetText("language", name);
}

std::string LanguageUtil::CurrentCode() { return Current().code; }

const std::vector<std::string>& LanguageUtil::AllLanguages() {
    static const std::vector<std::string> all = [] {
        std::vector<std::string> names;
        for (const Language& language : languages) names.push_back(language.name);
        return names;
    }();
    return all;
}

std::string LanguageUtil::SystemLanguageName() {
    const std::string system = SystemLanguage();
    // Settled before the loop, where the code "zh" would also match "zh_TW" and give "Chinese".
    if (IsChineseSystem(true)) return IsChineseSystem(false) ? "Chinese" : "Chinese (Traditional)";
    for (const Language& language : languages)
        if (system.starts_with(language.code) && (system.starts_with("fa") ? for_the_persian_store() : true)) return language.name;
    return for_the_persian_store() ? "Farsi (Iran)" : "English";
}

std::string LanguageUtil::GetServerLanguageCode() { return Current().server; }
bool LanguageUtil::IsChineseLanguage() { return CurrentLanguage() == "Chinese" || CurrentLanguage() == "Chinese (Traditional)"; }

bool LanguageUtil::IsChineseSystem(bool includeTradition) {
    const std::string system = SystemLanguage();
    const bool traditional = system.starts_with("zh_TW") || system.starts_with("zh_HK");
    return system.starts_with("zh") && (includeTradition || !traditional);
}

std::string LanguageUtil::FilterChineseCNY(const std::string& target, bool use_bmf) {
    std::string text = LowerCase(target);
    const std::string sign = use_bmf ? "%" : "¥";
    // Steps over the sign just written. The whole text is in small letters by now: "6 CNY Off"
    // becomes "6 ¥ off".
    for (std::size_t at = 0; (at = text.find("cny", at)) != text.npos; at += sign.size()) text.replace(at, 3, sign);
    return text;
}
