// Settings of the account windows that the maker can change.
#pragma once

#include "game/game.h"

// What a document leaves out is 0; without any document the settings are `Default`.
struct EmailUrl {
    OrderedMap<std::string, std::string> emailUrlData;  // web pages of mail services, by a word of their domain
    std::vector<std::string> ContactQQs;                // where players find help
    bool isAutoGotoUrl = false;                         // otherwise the mail's domain is searched for
    // So many presses of login or sign-up, each within so many seconds of the last, lock the button for `freezeTime` seconds.
    bool isCheckFrequentClick = false;
    int checkLockTimeDistance = 0, checkLockCount = 0, freezeTime = 0;
    bool IsDownloadMergeCharegePoint = false, IsUploadMergeCharegePoint = false;  // purchases of both saves are kept
    int PingRate = 0;                                                             // percent of spare-server lists that are ranked by pings
    int pingInterval = 0;                                                         // days for which such a list is kept
    bool isNeedChangeOverlap = false;                                             // an upload's channel prefix is corrected

    static EmailUrl Default();
    static EmailUrl& emailUrl();  // in force: the server's document, else "config.json" in the account folder, else the default
    static void SetConfigEmail(const EmailUrl& settings);
    static void Forget();              // the next use looks for the file again
    static std::string GetQQString();  // two contacts at most

    std::string MailPage(const std::string& domain) const;  // empty if no row fits
};

struct EmailUrlConst {
    static constexpr const char* ServerPath = "account";
    static std::string Path() { return Files::Folder() + "/account"; }
};
