// Values on their way. They run on while their target is hidden, and end when it is destroyed.
//
//     MoveTo(door, {0, 3}, .5f).SetEase(Ease::out_back).OnComplete([] { ... });
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/object.h"

namespace engine {

enum class Ease {
    linear,
    in_sine,
    out_sine,
    in_out_sine,
    in_quad,
    out_quad,
    in_out_quad,
    in_cubic,
    out_cubic,
    in_out_cubic,
    in_quart,
    out_quart,
    in_out_quart,
    in_expo,
    out_expo,
    in_out_expo,
    in_circ,
    out_circ,
    in_out_circ,
    in_elastic,
    out_elastic,
    in_out_elastic,
    in_back,
    out_back,
    in_out_back,
    in_bounce,
    out_bounce,
    in_out_bounce,
};
float Eased(Ease ease, float t);

class Tween {
public:
    Tween& SetEase(Ease ease);
    Tween& SetDelay(float seconds);
    Tween& SetLoops(int times, bool there_and_back = false);  // -1: for ever
    Tween& SetUnscaled(bool unscaled = true);
    Tween& SetTarget(const Ref<Object>& target);    // it ends with it, and KillTweens finds it
    Tween& OnComplete(std::function<void()> call);  // adds up

    void Kill(bool complete = false);
    void Pause();
    void Play();
    bool Running() const;

    struct State;
    std::shared_ptr<State> state;
};

Tween TweenValue(float from, float to, float seconds, std::function<void(float)> set);
Tween TweenColour(Colour from, Colour to, float seconds, std::function<void(Colour)> set);
Tween MoveTo(const Ref<Object>& object, Vec2 to, float seconds);  // in the world
Tween MoveLocal(const Ref<Object>& object, Vec2 to, float seconds);
Tween ScaleTo(const Ref<Object>& object, Vec2 to, float seconds);
Tween TurnTo(const Ref<Object>& object, float local_angle, float seconds);
Tween PunchPosition(const Ref<Object>& object, Vec2 by, float seconds, int vibrato = 10, float elasticity = 1);
Tween PunchScale(const Ref<Object>& object, Vec2 by, float seconds, int vibrato = 10, float elasticity = 1);
Tween ShakePosition(const Ref<Object>& object, float seconds, Vec2 strength, int vibrato = 10);
Tween TweenTimer(float seconds);  // does nothing but end: with OnComplete

// One after the other; a joined one starts with the one before it.
class Sequence {
public:
    Sequence& Append(Tween tween);
    Sequence& Join(Tween tween);
    Sequence& AppendInterval(float seconds);
    Sequence& AppendCallback(std::function<void()> call);
    Tween Start();

private:
    std::vector<std::pair<float, Tween>> parts;
    float end = 0, last = 0;
};

void KillTweens(const Ref<Object>& target, bool complete = false);

}  // namespace engine
