/*
 * Fades a picture and its words in and out by real time, so a paused game doesn't hold them up.
 * Hide comes first: it makes both transparent and puts the button away.
 */
#include "game/screens/story/fading_page.h"

#include "game/foundation/language/script_localization.h"

void FadingPage::Hide(const std::string& term) {
    text->SetText(ScriptLocalization::Get(term));
    image->colour = text->colour = {1, 1, 1, 0};
    btnPlot->object()->SetActive(false);
}

void FadingPage::Confirm() {
    if (btnPlot->Usable()) btnPlot->Click();
}

void FadingPage::Fade(Ref<Graphic> part, float alpha) {
    TweenValue(part->colour.a, alpha, fade, [part](float now) { part->SetAlpha(now); }).SetUnscaled().SetTarget(part->object());
}

// With a reading time of 4 the picture starts at .5 seconds, the words at 1 and the button at 5.
Routine FadingPage::FadeIn(float reading) {
    co_await RealSeconds{fade};
    Fade(image, 1);
    co_await RealSeconds{fade};
    Fade(text, 1);
    co_await RealSeconds{reading};
    btnPlot->object()->SetActive(true);
    btnPlot->Select();
}

Routine FadingPage::FadeOut() {
    Fade(image, 0);
    Fade(text, 0);
    co_await RealSeconds{fade};
}

CLASS(FadingPage, RGUIWindow) { FIELDS(image, text, btnPlot); }
