/*
 * Finds the text for a result code or a term in a CSV table, with the game's own texts to fall
 * back on. The table is loaded at the first lookup, unless SetLocalizationText has supplied one,
 * and then stays in `shared`. A lookup goes by key to the row and by the current language to the
 * column; if either gives nothing, the answer is empty and the game's text is used instead.
 */
#include "game/account/error_texts.h"

#include "game/data/tables/csv_serializer.h"
#include "game/foundation/language/language_util.h"
#include "game/foundation/language/script_localization.h"

namespace {

std::optional<ErrorCodeLocalizationArray> shared;

std::string InLanguage(const NetLocalization& row, std::string language) {
    using Row = NetLocalization;
    static const std::map<std::string, std::string Row::*> columns = {
        {"English", &Row::English},     {"Chinese", &Row::Chinese},        {"ChineseTraditional", &Row::ChineseTraditional},
        {"Japanese", &Row::Japanese},   {"Russian", &Row::Russian},        {"German", &Row::German},
        {"Spanish", &Row::Spanish},     {"Korean", &Row::Korean},          {"Portuguese", &Row::Portuguese},
        {"French", &Row::French},       {"Indonesian", &Row::Indonesian},  {"Polish", &Row::Polish},
        {"FarsiIran", &Row::FarsiIran}, {"ArabicEgypt", &Row::ArabicEgypt}};
    // "Chinese (Traditional)" becomes "ChineseTraditional", the name of its column.
    std::erase_if(language, [](char c) { return c == ' ' || c == '(' || c == ')'; });
    const auto column = columns.find(language);
    return column == columns.end() ? "" : row.*column->second;
}

}  // namespace

std::string CloudSaveLocalization::GetMessage(Err errCode) { return ScriptLocalization::Get("err/" + NameOf(errCode), NameOf(errCode)); }

void ErrorCodeLocalizationArray::Fill(const std::string& csv) {
    // emplace keeps the first row of a key and reports the second, which ends the filling.
    for (const NetLocalization& row : CSVSerializer::Deserialize<NetLocalization>(csv))
        if (!errLocalizationDic.emplace(row.key, row).second) throw std::runtime_error("the error texts have \"" + row.key + "\" twice");
}

ErrorCodeLocalizationArray& ErrorCodeLocalizationArray::errorCodeLocalizationArray() {
    if (shared) return *shared;
    const std::string name = "ErrorCodeLocalization.csv";
    std::optional<std::string> csv = Files::Read(ErrorCodeLocalizationConst::Path() + "/" + name);
    if (!csv) csv = Files::Read(Files::Shipped(name));
    try {
        // The table exists before it is filled, so after an error lookups work with the rows that
        // went in, and the file isn't read again.
        shared.emplace().Fill(csv.value_or(""));
    } catch (const std::exception& error) { LogError(name + ": " + error.what()); }
    return *shared;
}

// Replaces the table instead of adding to it, and lets an error through to the caller.
void ErrorCodeLocalizationArray::SetLocalizationText(const std::string& text) { shared.emplace().Fill(text); }

std::string ErrorCodeLocalizationArray::GetNetLocalization(const std::string& key) {
    const auto& rows = errorCodeLocalizationArray().errLocalizationDic;
    const auto row = rows.find(key);
    return row == rows.end() ? "" : InLanguage(row->second, LanguageUtil::CurrentLanguage());
}

std::string ErrorCodeLocalizationArray::GetErrorCodeLocalization(Err err) {
    const std::string text = GetNetLocalization(NameOf(err));
    return text.empty() ? CloudSaveLocalization::GetMessage(err) : text;
}

std::string ErrorCodeLocalizationArray::GetTextLocalization(const std::string& key) {
    const std::string text = GetNetLocalization(key);
    return text.empty() ? ScriptLocalization::Get(key) : text;
}

// A new language needs its field here and its entry in InLanguage's map; without the latter its
// texts come out empty.
RECORD(NetLocalization) {
    FIELDS(key, value, Description, English, Chinese, ChineseTraditional, Japanese, Russian, German, Spanish, Korean, Portuguese, French);
    FIELDS(Indonesian, Polish, FarsiIran, ArabicEgypt);
}
