// Things on a screen that depend on the language.
#include "game/foundation/language/language_util.h"

// One picture for whoever reads Chinese, another for all others.
class UILocalize : public Behaviour {
public:
    Ref<Object> chineseObject, otherObject;

    void WhenStarted() override { Flush(LanguageUtil::IsChineseLanguage()); }
    void Flush(bool isChinese) {
        if (chineseObject) chineseObject->SetActive(isChinese);
        if (otherObject) otherObject->SetActive(!isChinese);
    }
};

// The same by the language of the device, whatever the player reads.
class LocalizeSwitch : public Behaviour {
public:
    Ref<Object> cnObject, enObject;

    void WhenCreated() override {
        if (const Ref<Object> shown = LanguageUtil::IsChineseSystem(true) ? cnObject : enObject) shown->SetActive(true);
    }
};

// Chinese is short; other languages may have to shrink.
class TextBestWithoutCN : public Behaviour {
public:
    void WhenCreated() override {
        if (const Ref<Text> text = Get<Text>()) text->best_fit = !LanguageUtil::IsChineseLanguage();
    }
};

CLASS(UILocalize, Behaviour) { FIELDS(chineseObject, otherObject); }
CLASS(LocalizeSwitch, Behaviour) { FIELDS(cnObject, enObject); }
CLASS(TextBestWithoutCN, Behaviour) {}
