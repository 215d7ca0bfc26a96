#include "game/foundation/language/language_util.h"
#include "game/foundation/language/persian_store.h"
#include "game/game.h"

static bool right_to_left = false;

bool LanguageUtil::IsPersian() { return CurrentLanguage() == "Farsi (Iran)" || CurrentLanguage() == "Arabic (Egypt)"; }
bool LanguageUtil::GetRTL() { return for_the_persian_store() && right_to_left; }
void LanguageUtil::SetRTL(bool isRTL) {
    if (for_the_persian_store()) right_to_left = isRTL;
}
void LanguageUtil::ResetRTL() { SetRTL(IsPersian()); }

// Writes from the other side while the language runs from right to left. What stands in the middle stays there.
class RTLAlignment : public Behaviour {
public:
    bool needUpdate = false;  // also follows later changes

    void WhenStarted() override {
        if (LanguageUtil::GetRTL()) Mirror();
    }
    void EveryFrame() override {
        if (needUpdate && LanguageUtil::GetRTL() != cachedRTL) Mirror();
    }

private:
    void Mirror() {
        cachedRTL = !cachedRTL;
        const Ref<Text> text = Get<Text>();
        if (text && text->align != Text::centre) text->align = text->align == Text::left ? Text::right : Text::left;
    }
    bool cachedRTL = false;
};

CLASS(RTLAlignment, Behaviour) { FIELDS(needUpdate); }
