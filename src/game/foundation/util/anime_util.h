// Fades and other short changes of what is seen.
#pragma once

#include "game/game.h"

struct AnimeUtil {
    static void SetImageColor(const Ref<Image>& image, Colour color) { image->colour = {color.r, color.g, color.b, image->colour.a}; }
    static void SetImageAlpha(const Ref<Image>& image, float alpha) { image->colour.a = alpha; }
    static void SetSpriteAlpha(const Ref<SpriteRenderer>& picture, float alpha) { picture->colour.a = alpha; }
    static void AlphaTween(const Ref<SpriteRenderer>& picture, float targerAlphaVal, float durTime, engine::Ease easeType);
    // Hears how far it is, each frame; the last value is 1 or a little more.
    static Routine Animation(float animeTime, std::function<void(float)> percentageHandler);
    static Routine AnimationRealTime(float animeTime, std::function<void(float)> percentageHandler);  // each physics step
};
