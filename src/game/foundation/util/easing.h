// Ways from one value to another: (start, end, how far).
#pragma once

#include <functional>

// Names the curves and hands out a function for each. The kinds before Linear stand in threes,
// speeding up, slowing down and both, and easing.cpp works out curve and direction from their
// numbers, so a kind put in among them would shift all that follow.
struct EasingFunction {
    enum class Ease {
        EaseInQuad,
        EaseOutQuad,
        EaseInOutQuad,
        EaseInCubic,
        EaseOutCubic,
        EaseInOutCubic,
        EaseInQuart,
        EaseOutQuart,
        EaseInOutQuart,
        EaseInQuint,
        EaseOutQuint,
        EaseInOutQuint,
        EaseInSine,
        EaseOutSine,
        EaseInOutSine,
        EaseInExpo,
        EaseOutExpo,
        EaseInOutExpo,
        EaseInCirc,
        EaseOutCirc,
        EaseInOutCirc,
        Linear,
        Spring,
        EaseInBounce,
        EaseOutBounce,
        EaseInOutBounce,
        EaseInBack,
        EaseOutBack,
        EaseInOutBack,
        EaseInElastic,
        EaseOutElastic,
        EaseInOutElastic
    };
    using Function = std::function<float(float start, float end, float value)>;
    static Function GetEasingFunction(Ease ease);  // none for anything else
};
