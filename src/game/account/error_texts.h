// What players read for the result codes of the account servers.
#pragma once

#include "game/game.h"
#include "protocol/err.h"

// The game's own texts, which the windows show: content/texts/result_codes.csv.
struct CloudSaveLocalization {
    static std::string GetMessage(Err errCode);  // the code's name if it has no text, its number if it has no name
};

struct NetLocalization {
    std::string key;  // a code's name, or any term
    int value = 0;
    std::string Description, English, Chinese, ChineseTraditional, Japanese, Russian, German, Spanish, Korean, Portuguese, French,
        Indonesian, Polish, FarsiIran, ArabicEgypt;
};

struct ErrorCodeLocalizationConst {
    static constexpr const char* ServerPath = "ErrorCode";
    static std::string Path() { return Files::Folder() + "/" + ServerPath; }
};

// A table of texts that the file server keeps up to date, in more languages than the game has.
class ErrorCodeLocalizationArray {
public:
    std::map<std::string, NetLocalization> errLocalizationDic;

    static ErrorCodeLocalizationArray& errorCodeLocalizationArray();
    static void SetLocalizationText(const std::string& text);        // CSV; raises an error for a key that comes twice
    static std::string GetNetLocalization(const std::string& key);   // empty if the table has none in this language
    static std::string GetErrorCodeLocalization(Err err);            // else the game's own text
    static std::string GetTextLocalization(const std::string& key);  // else the term of that name

private:
    void Fill(const std::string& csv);
};
