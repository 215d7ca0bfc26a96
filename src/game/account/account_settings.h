// Settings of the account windows that the maker can change.
#pragma once

#include "game/game.h"

struct EmailUrl {
    std::map<std::string, std::string> emailUrlData;  // web pages of mail services
    std::vector<std::string> ContactQQs;
    bool isAutoGotoUrl = false, isCheckFrequentClick = false;
    int checkLockTimeDistance = 0, checkLockCount = 0, freezeTime = 0;
    bool IsDownloadMergeCharegePoint = false, IsUploadMergeCharegePoint = false;
    int PingRate = 0, pingInterval = 0;
    bool isNeedChangeOverlap = false;

    static std::string GetQQString() { return UNBUILT("the account settings"), ""; }
    static void SetConfigEmail(const EmailUrl&) { UNBUILT("the account settings"); }
};

struct NetLocalization {
    std::string key;
    int value = 0;
    std::string Description, English, Chinese, ChineseTraditional, Japanese, Russian, German, Spanish, Korean, Portuguese, French,
        Indonesian, Polish, FarsiIran, ArabicEgypt;
};

struct ErrorCodeLocalizationArray {
    static void SetLocalizationText(const std::string&) { UNBUILT("texts for network errors"); }
};
