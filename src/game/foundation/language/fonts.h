// Which letters a text is written in.
#pragma once

#include "game/foundation/util/singleton.h"

// The fonts for prices and for Persian. One font of ours has all their letters, so these differ only in how a text is set.
class FontManager : public Singleton<FontManager> {
public:
    struct Font {
        float spacing = 1;
        bool best_fit = false;
        void ApplyTo(Text& text) const { text.spacing = spacing, text.best_fit = best_fit; }
    };
    Font number, pixelBold{.99f, true}, iranYekanBold{.99f, true};
};

// A text that tells how it stands on the screen, for whoever measures or copies it letter by letter.
class RTLSpecifiedText : public Text {
public:
    bool isRTF() const { return spacing != 1; }  // layouts for Persian set another spacing
    std::string RTFText() const;                 // joined, and from left to right as it is seen
    std::string GetText() const { return isRTF() ? RTFText() : text; }
};
