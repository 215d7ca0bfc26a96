// Leaves fading after-images of a picture behind a moving body, for as long as it is enabled.
#pragma once

#include "game/game.h"

class PhantomCreator : public Behaviour {
public:
    float interval = .1f;    // seconds between two of them
    float fadeSpeed = 1.2f;  // alpha lost a second
    float endAlpha = .15f;   // at which one is put away
    Colour sprite_color;
    Ref<SpriteRenderer> source;  // the body of the hero above it, unless it is given another

    void WhenStarted() override;
    void EveryStep() override;
    void WhenDisabled() override;
    void WhenDestroyed() override;
    void SetSpriteSource(Ref<SpriteRenderer> value) { source = value; }
    void CreatePhantom();

private:
    float _time = 0;                                // until the next one
    std::vector<Ref<SpriteRenderer>> phantoms;      // fading, the oldest first
    std::vector<Ref<SpriteRenderer>> fadePhantoms;  // to be used again
};
