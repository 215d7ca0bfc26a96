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

    static EmailUrl emailUrl() { return UNBUILT("the account settings"), EmailUrl(); }
    static std::string GetQQString() { return UNBUILT("the account settings"), ""; }
    static void SetConfigEmail(const EmailUrl&) { UNBUILT("the account settings"); }
};
