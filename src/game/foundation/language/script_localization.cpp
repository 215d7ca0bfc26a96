#include "game/foundation/language/script_localization.h"

#include "engine/content/translated.h"
#include "game/foundation/language/language_util.h"
#include "game/game.h"

std::string ScriptLocalization::Get(const std::string& Term, const std::string& defaultStr) {
    std::string text = Content::Text(Term, LanguageUtil::CurrentCode());
    if (text.empty()) text = Content::Text(Term, "en");  // a language may have only some of the texts
    for (std::size_t at = 0; (at = text.find("\\n", at)) != text.npos; ++at) text.replace(at, 2, "\n");
    return text.empty() ? defaultStr : text;
}

// Texts in the content speak the player's language too.
[[maybe_unused]] static const bool reads =
    (Translated::SetReader([](const std::string& term) { return ScriptLocalization::Get(term); }), true);

std::string ScriptLocalization::GetCN(const std::string& Term) { return Content::Text(Term, "zh"); }
