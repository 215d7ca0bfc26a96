/*
 * Puts text that runs from right to left into the order in which it is seen, with its letters
 * joined.
 */
#include "game/foundation/language/fonts.h"

#include <fribidi.h>

std::string RTLSpecifiedText::RTFText() const {
    // A code point takes at least one byte of UTF-8, so the text's size in bytes is enough.
    std::vector<FriBidiChar> logical(text.size() + 1), visual(text.size() + 1);
    const FriBidiStrIndex count =
        fribidi_charset_to_unicode(FRIBIDI_CHAR_SET_UTF8, text.data(), FriBidiStrIndex(text.size()), logical.data());
    FriBidiParType direction = FRIBIDI_PAR_ON;
    if (!fribidi_log2vis(logical.data(), count, &direction, visual.data(), nullptr, nullptr, nullptr)) return text;
    // No code point needs more than 4 bytes; one more is left for the closing zero.
    std::string shaped(4 * std::size_t(count) + 1, '\0');
    shaped.resize(std::size_t(fribidi_unicode_to_charset(FRIBIDI_CHAR_SET_UTF8, visual.data(), count, shaped.data())));
    return shaped;
}

// These only mark a text.
class MyFont : public Behaviour {};
class BBSText : public Behaviour {};

CLASS(FontManager, Behaviour) {}
CLASS(RTLSpecifiedText, Text) {}
CLASS(MyFont, Behaviour) {}
CLASS(BBSText, Behaviour) {}
