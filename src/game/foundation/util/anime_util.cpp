/*
 * Changes values over time, either by a tween on a picture's alpha or by routines that report
 * their progress to a handler. The routines wait before they first report, so the handler doesn't
 * hear 0.
 */
#include "game/foundation/util/anime_util.h"

void AnimeUtil::AlphaTween(const Ref<SpriteRenderer>& picture, float targerAlphaVal, float durTime, engine::Ease easeType) {
    if (!picture) return;
    TweenValue(picture->colour.a, targerAlphaVal, durTime,
               [picture](float alpha) {
                   if (picture) picture->colour.a = alpha;
               })
        .SetTarget(picture->object())
        .SetEase(easeType);
}

Routine AnimeUtil::Animation(float animeTime, std::function<void(float)> percentageHandler) {
    // With a time of 1 and frames of .4 the handler hears .4, .8 and 1.2, so it must bear values
    // above 1. A time of 0 or less never calls it.
    for (float elapsed = 0; elapsed < animeTime;) {
        co_await NextFrame{};
        elapsed += Time::Delta();
        percentageHandler(elapsed / animeTime);
    }
}
Routine AnimeUtil::AnimationRealTime(float animeTime, std::function<void(float)> percentageHandler) {
    for (float elapsed = 0; elapsed < animeTime;) {
        co_await NextStep{};
        elapsed += Time::step;
        percentageHandler(elapsed / animeTime);
    }
}
