// A page of a story: a picture comes out of the dark, then its words, then a button. It runs in real time.
#pragma once

#include "game/windows/window.h"

// Its button is all there is to press, so every key that closes or confirms a window presses it.
class FadingPage : public RGUIWindow {
public:
    static constexpr float fade = .5f;  // seconds

    Ref<Image> image;
    Ref<Text> text;
    Ref<Button> btnPlot;

    FadingPage() { curtain = sounds = false; }
    void CloseBtnClick() override { Confirm(); }
    void Confirm() override;

    void Hide(const std::string& term);  // all of it, with these words ready
    Routine FadeIn(float reading);       // the button shows so many seconds after the words have begun to
    Routine FadeOut();

private:
    void Fade(Ref<Graphic> part, float alpha);
};
