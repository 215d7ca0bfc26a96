/*
 * Looks a term up through one reader that all Translated share, English until SetReader replaces
 * it, and writes the answer to the Text and TextRenderer beside it.
 */
#include "engine/content/translated.h"

#include "engine/content/content.h"
#include "engine/graphics/renderers.h"
#include "engine/interface/widgets.h"

namespace engine {

CLASS(Translated, Behaviour) { FIELDS(term); }

static std::function<std::string(const std::string&)>& Reader() {
    static std::function<std::string(const std::string&)> reader = [](const std::string& term) { return Content::Text(term, "en"); };
    return reader;
}
void Translated::SetReader(std::function<std::string(const std::string&)> reader) { Reader() = std::move(reader); }

void Translated::WhenEnabled() {
    const auto show = [&](std::string& text) {
        // `shown` starts empty, so at first only an empty text is filled. Later a text that
        // differs from it was written by somebody else and stays.
        if (text == shown) text = shown = Reader()(term);
    };
    if (const auto text = Get<Text>()) show(text->text);
    if (const auto text = Get<TextRenderer>()) show(text->text);
}

void Translated::Say(const std::string& other_term) {
    term = other_term;
    WhenEnabled();
}

}  // namespace engine
