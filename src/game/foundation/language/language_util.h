// Which language the player reads.
#pragma once

#include "game/game.h"

struct LanguageUtil {
    static const std::string& CurrentLanguage();              // "English", "Chinese (Traditional)"
    static void SetCurrentLanguage(const std::string& name);  // kept; texts that are on the screen stay until their window opens again
    static std::string CurrentCode();                         // as the texts' columns are named: "en"
    static const std::vector<std::string>& AllLanguages();
    static std::string SystemLanguageName();  // what the device speaks; English if it isn't one of them

    static std::string GetServerLanguageCode();
    static bool IsChineseLanguage();
    static bool IsChineseSystem(bool includeTradition);
    static bool IsChineseStrong() { return CurrentLanguage() == "Chinese" && IsChineseSystem(false); }
    static bool IsChineseSensitive() { return IsChineseLanguage() || IsChineseSystem(true); }
    static bool IsChinaMainland() { return IsChineseSensitive(); }
    static std::string FilterChineseCNY(const std::string& target, bool use_bmf);

    // Right-to-left languages: the letters themselves always run the right way; windows ask here whether to mirror their rows.
    static void InitRTL() { ResetRTL(); }
    static void ResetRTL();  // also after the player has chosen another language
    static bool GetRTL();
    static void SetRTL(bool isRTL);
    static bool IsPersian();
    static constexpr bool PriceRTL = false;  // prices are never mirrored
};
