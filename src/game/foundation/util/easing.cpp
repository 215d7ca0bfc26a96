/*
 * Works out eased values between two ends. GetEasingFunction returns a function that asks Run for
 * the share of the way and scales it to start and end. Most families are written in one direction
 * only, and Run gets the others by mirroring. It finds the plain families by the number of the
 * Ease, so the table and the enum must keep the same order.
 */
#include "game/foundation/util/easing.h"

#include "game/game.h"

namespace {

constexpr float pi = 3.14159265f, back = 1.70158f;

// Every curve leads from 0 to 1; one that slows down is the other way round of one that speeds up.
using Curve = float (*)(float v);

// Four parabolas that meet at their edges: at v = 1 / 2.75 the first reaches 1, and the second
// begins there with .25 + .75 = 1.
float Bounce(float v) {
    if (v < 1 / 2.75f) return 7.5625f * v * v;
    const float middle = v < 2 / 2.75f    ? 1.5f
                         : v < 2.5 / 2.75 ? 2.25f
                                          : 2.625f,
                low = v < 2 / 2.75f    ? .75f
                      : v < 2.5 / 2.75 ? .9375f
                                       : .984375f;
    v -= middle / 2.75f;
    return 7.5625f * v * v + low;
}
// 0 is returned as it is because the formula would leave a small remainder there.
float Elastic(float v) { return v == 0 || v == 1 ? v : -std::exp2(10 * (v - 1)) * std::sin((v - 1 - .075f) * 2 * pi / .3f); }
float Spring(float v) {
    v = std::clamp(v, 0.f, 1.f);
    return (std::sin(v * pi * (.2f + 2.5f * v * v * v)) * std::pow(1 - v, 2.2f) + v) * (1 + 1.2f * (1 - v));
}

// Entry n serves the Ease numbers 3n to 3n + 2: EaseInSine is 12, and 12 / 3 = 4 finds the cosine.
constexpr Curve speeding[] = {
    [](float v) { return v * v; },
    [](float v) { return v * v * v; },
    [](float v) { return v * v * v * v; },
    [](float v) { return v * v * v * v * v; },
    [](float v) { return 1 - std::cos(v * pi / 2); },
    [](float v) { return std::exp2(10 * (v - 1)); },
    [](float v) { return 1 - std::sqrt(1 - v * v); },
};

float Both(Curve curve, float v) { return v < .5f ? curve(2 * v) / 2 : 1 - curve(2 - 2 * v) / 2; }

float Run(EasingFunction::Ease ease, float v) {
    using enum EasingFunction::Ease;
    // This goes below 0 before it rises: x = .5 gives .25 * (1.35079 - 1.70158), about -.088.
    constexpr Curve pull = [](float x) { return x * x * ((back + 1) * x - back); };
    constexpr Curve pull_more = [](float x) { return x * x * ((back * 1.525f + 1) * x - back * 1.525f); };
    constexpr Curve fall = [](float x) { return 1 - Bounce(1 - x); };
    switch (ease) {
        case Linear: return std::clamp(v, 0.f, 1.f);
        case Spring: return ::Spring(v);
        case EaseInBounce: return fall(v);
        case EaseOutBounce: return Bounce(v);
        case EaseInOutBounce: return Both(fall, v);
        case EaseInBack: return pull(v);
        case EaseOutBack: return 1 - pull(1 - v);
        case EaseInOutBack: return Both(pull_more, v);
        case EaseInElastic: return Elastic(v);
        case EaseOutElastic: return 1 - Elastic(1 - v);
        case EaseInOutElastic: return Both(Elastic, v);
        default: break;
    }
    // Only the numbers 0 to 20 come this far, so the index stays within the seven entries.
    const Curve curve = speeding[int(ease) / 3];
    return int(ease) % 3 == 0 ? curve(v) : int(ease) % 3 == 1 ? 1 - curve(1 - v) : Both(curve, v);
}

}  // namespace

EasingFunction::Function EasingFunction::GetEasingFunction(Ease ease) {
    if (int(ease) < 0 || ease > Ease::EaseInOutElastic) return {};
    // The result isn't held between start and end: the Back and Elastic curves pass beyond them on
    // their way.
    return [ease](float start, float end, float value) { return start + (end - start) * Run(ease, value); };
}

using EasingKind = EasingFunction::Ease;
ENUM(EasingKind) {
    VALUES(EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseInCubic, EaseOutCubic, EaseInOutCubic, EaseInQuart, EaseOutQuart, EaseInOutQuart,
           EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseInSine, EaseOutSine, EaseInOutSine, EaseInExpo, EaseOutExpo, EaseInOutExpo,
           EaseInCirc, EaseOutCirc, EaseInOutCirc, Linear, Spring, EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseInBack, EaseOutBack,
           EaseInOutBack, EaseInElastic, EaseOutElastic, EaseInOutElastic);
}
