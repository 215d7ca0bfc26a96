/*
 * Moves values over time. Each maker builds a State with a function that shows an eased share of
 * the way, puts it in the list and hands back a Tween sharing it. RunTweens, once a frame, adds
 * the time gone and calls Seek, which handles delay, rounds and the end. A Sequence is a tween as
 * well: its function seeks the parts it owns, which RunTweens then leaves alone. Callbacks may
 * start or kill tweens, so lists are copied before they are walked.
 */
#include "engine/core/tween.h"

#include <algorithm>

#include "engine/core/life.h"
#include "engine/core/log.h"
#include "engine/core/time.h"

namespace engine {

// Shared by the list, the Tween handles and any sequence holding it, so it may outlive its place
// in the list.
struct Tween::State {
    float duration = 0, delay = 0;
    int loops = 1;
    bool there_and_back = false, unscaled = false;
    Ease ease = Ease::out_quad;
    Link target;
    std::function<void()> begin;       // when the delay is over: takes the starting value
    std::function<void(float)> apply;  // of the eased share of the way
    std::function<void()> stop;        // ended before its time
    std::vector<std::function<void()>> complete;

    float time = 0;
    int round = 0;
    std::int64_t born = Clocks::frame;  // its first move comes in the next frame
    bool begun = false, paused = false, ended = false;
    bool owned = false;  // by a sequence, which moves it
};
using State = Tween::State;

namespace {

std::vector<std::shared_ptr<State>> tweens;

void CallAll(const std::vector<std::function<void()>>& calls) {
    // A copy, since a listener may add another with OnComplete while these are being called.
    const auto now = calls;
    for (const auto& call : now) Guarded(nullptr, "a tween's listener", call);
}
// Without a target there is no id, and such a tween runs on to its own end.
bool TargetGone(const State& s) { return s.target.id && !s.target.Alive(); }

void End(State& s, bool complete) {
    if (s.ended) return;
    // Marked before anything is called, so a Kill from a listener or from stop finds it done and
    // does not end it twice.
    s.ended = true;
    if (complete)
        CallAll(s.complete);
    else if (s.stop && !TargetGone(s))
        Guarded(nullptr, "a tween", s.stop);
}

void Show(State& s, int round, float share) {
    // Turned round before easing, so the way back retraces the same curve: share .25 of round 1
    // shows what .75 showed in round 0.
    if (s.there_and_back && round % 2 == 1) share = 1 - share;
    if (s.apply) Guarded(nullptr, "a tween", [&] { s.apply(Eased(s.ease, share)); });
}

// Shows it at a time since its delay began.
void Seek(State& s, float time) {
    // Kept with the delay in it, because RunTweens adds the next frame's time to this.
    s.time = time;
    time -= s.delay;
    if (time < 0 || s.ended) return;
    if (TargetGone(s)) return End(s, false);
    if (!s.begun) {
        s.begun = true;
        if (s.begin) Guarded(nullptr, "a tween", s.begin);
    }
    // Three rounds of .5 s are over at 1.5, less a hair for rounding. A negative count is never
    // over.
    const bool over = s.loops >= 0 && time >= s.duration * float(s.loops) - float(Clocks::hair);
    // At 1.2 s with rounds of .5 this is round 2, and its share is .4. An endless tween of no
    // length goes on one round a call. After a very long frame only the last 100 of the passed
    // rounds are shown.
    const int round = over ? s.loops - 1 : s.duration > 0 ? int(time / s.duration) : s.round + 1;
    // Every round is seen to its end: a sequence's calls hang on it.
    for (int skipped = std::max(s.round, round - 100); skipped < round && !s.ended; ++skipped) Show(s, skipped, 1);
    // What was shown for a passed round may have killed the tween.
    if (s.ended) return;
    s.round = round;
    Show(s, round, over || s.duration <= 0 ? 1 : time / s.duration - float(round));
    // Ended after the last showing, so listeners find the final value in place. With two rounds
    // there and back, that is round 1 at share 1, turned to 0: the start.
    if (over) End(s, true);
}

Tween Make(float seconds, const Ref<Object>& target, std::function<void(float)> apply, std::function<void()> begin = {}) {
    auto state = std::make_shared<State>();
    state->duration = std::max(seconds, 0.f);
    state->apply = std::move(apply);
    state->begin = std::move(begin);
    state->target = target.GetLink();
    // The list keeps its own hold, so a tween runs on when the caller drops the handle.
    tweens.push_back(state);
    Tween tween;
    tween.state = std::move(state);
    return tween;
}

// From where the object is when the delay is over.
template <class Get, class Set> Tween Way(const Ref<Object>& object, Vec2 to, float seconds, Get get, Set set) {
    // Held by pointer because two separate functions need it: the one called at the beginning
    // fills it, the other reads it at each showing.
    auto from = std::make_shared<Vec2>();
    return Make(
        seconds, object,
        [=](float t) {
            if (object) set(*object, Lerp(*from, to, t));
        },
        [=] { *from = get(*object); });
}

// An offset that comes and goes, also while the object is put elsewhere.
template <class Get, class Set, class Offset> Tween Wobble(const Ref<Object>& object, float seconds, Get get, Set set, Offset offset) {
    // What was added last time, and what the object read back afterwards.
    struct Last {
        Vec2 offset, shown;
        bool any = false;
    };
    auto last = std::make_shared<Last>();
    const auto show = [=](Vec2 now) {
        if (!object) return;
        // At (5, 0) with offset (1, 0) the object shows (6, 0). Found there next time, it gives
        // the base (5, 0) again; found at (9, 0), that is the new base and the wobble goes on
        // around it.
        Vec2 base = get(*object);
        if (last->any && base == last->shown) base -= last->offset;  // else somebody has put it elsewhere
        set(*object, base + now);
        *last = {now, get(*object), true};
    };
    // At the end the offset is nothing at all, which leaves the object on its base.
    Tween tween = Make(seconds, object, [=](float t) { show(t >= 1 ? Vec2() : offset(t)); });
    tween.state->ease = Ease::linear;
    // Killed early, it takes its last offset off again.
    tween.state->stop = [=] { show({}); };
    return tween;
}

Vec2 PlaceOf(const Object& o) { return o.LocalPosition(); }
void SetPlace(Object& o, Vec2 v) { o.SetLocalPosition(v); }
Vec2 ScaleOf(const Object& o) { return o.LocalScale(); }
void SetScale(Object& o, Vec2 v) { o.SetLocalScale(v); }

Vec2 Swing(Vec2 by, float t, int vibrato, float elasticity) {
    // Vibrato counts the half swings, and each is weaker than the last. With 10 of them, t = .05
    // gives .95 of `by`, and t = .15 gives -.85 of it times the elasticity; elasticity 0 leaves
    // out the backward swings.
    const float swing = Sin(180 * t * float(std::max(vibrato, 1))) * (1 - t);
    return by * (swing < 0 ? swing * elasticity : swing);
}
// Shaking must not draw from the game's own numbers.
float Noise(std::uint32_t n) {
    n = (n ^ 61) ^ (n >> 16);
    n *= 9;
    n ^= n >> 4;
    n *= 0x27d4eb2d;
    n ^= n >> 15;
    // The low 16 bits become a number from -1 to 1, the same for the same n.
    return float(n & 0xffff) / 32767.5f - 1;
}

float Bounce(float t) {
    // Four arcs that touch 1 at t = 1/d, 2/d, 2.5/d and 1, and sink between them to .75, .9375 and
    // .984375.
    constexpr float n = 7.5625f, d = 2.75f;
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) return t -= 1.5f / d, n * t * t + .75f;
    if (t < 2.5f / d) return t -= 2.25f / d, n * t * t + .9375f;
    return t -= 2.625f / d, n * t * t + .984375f;
}
float Power(float t, int n) {
    float all = t;
    while (--n > 0) all *= t;
    return all;
}
float EaseIn(int family, float t) {
    // Numbered in the order in which Ease lists its families after linear. Only the "in" form is
    // written out; Eased mirrors it for the others.
    switch (family) {
        case 0: return 1 - Cos(t * 90);
        case 1: return Power(t, 2);
        case 2: return Power(t, 3);
        case 3: return Power(t, 4);
        // The power gives about .001 at t = 0, so the start is set to 0 by hand.
        case 4: return t <= 0 ? 0 : std::exp2(10 * t - 10);
        case 5: return 1 - std::sqrt(std::max(0.f, 1 - t * t));
        case 6: return t <= 0 ? 0 : t >= 1 ? 1 : -std::exp2(10 * t - 10) * Sin((t * 10 - 10.75f) * 120);
        // Below 0 until t is about .63: the value first backs away from its goal.
        case 7: return t * t * (2.70158f * t - 1.70158f);
        default: return 1 - Bounce(1 - t);
    }
}

}  // namespace

float Eased(Ease ease, float t) {
    if (ease == Ease::linear) return t;
    // Rests on the order of the enum, three forms to a family: out_back is 23, so family 22 / 3 =
    // 7 and form 22 % 3 = 1.
    const int family = (int(ease) - 1) / 3, form = (int(ease) - 1) % 3;
    if (form == 0) return EaseIn(family, t);
    if (form == 1) return 1 - EaseIn(family, 1 - t);
    return t < .5f ? EaseIn(family, t * 2) / 2 : 1 - EaseIn(family, 2 - t * 2) / 2;
}

Tween& Tween::SetEase(Ease ease) { return state->ease = ease, *this; }
Tween& Tween::SetDelay(float seconds) { return state->delay = std::max(seconds, 0.f), *this; }
Tween& Tween::SetLoops(int times, bool there_and_back) {
    // Any negative count means for ever, and 0 becomes one round.
    state->loops = times < 0 ? -1 : std::max(times, 1);
    state->there_and_back = there_and_back;
    return *this;
}
Tween& Tween::SetUnscaled(bool unscaled) { return state->unscaled = unscaled, *this; }
Tween& Tween::SetTarget(const Ref<Object>& target) { return state->target = target.GetLink(), *this; }
Tween& Tween::OnComplete(std::function<void()> call) { return state->complete.push_back(std::move(call)), *this; }
void Tween::Kill(bool complete) {
    if (!state || state->ended) return;
    // Keeps the state alive should a listener drop this very Tween.
    const auto held = state;
    if (!complete) return End(*held, false);
    // An endless tween has no end to jump to, so it is given one round. Seek then takes the
    // starting value if need be, shows the end and calls the listeners.
    if (held->loops < 0) held->loops = 1;
    Seek(*held, held->delay + held->duration * held->loops);
}
void Tween::Pause() {
    // Only RunTweens heeds this; Kill still ends a paused tween, and a sequence still moves a
    // paused part.
    if (state) state->paused = true;
}
void Tween::Play() {
    if (state) state->paused = false;
}
bool Tween::Running() const { return state && !state->ended; }

Tween TweenValue(float from, float to, float seconds, std::function<void(float)> set) {
    return Make(seconds, {}, [=](float t) { set(Lerp(from, to, t)); });
}
Tween TweenColour(Colour from, Colour to, float seconds, std::function<void(Colour)> set) {
    return Make(seconds, {}, [=](float t) { set(Lerp(from, to, t)); });
}
Tween MoveTo(const Ref<Object>& object, Vec2 to, float seconds) {
    return Way(
        object, to, seconds, [](const Object& o) { return o.Position(); }, [](Object& o, Vec2 v) { o.SetPosition(v); });
}
Tween MoveLocal(const Ref<Object>& object, Vec2 to, float seconds) { return Way(object, to, seconds, PlaceOf, SetPlace); }
Tween ScaleTo(const Ref<Object>& object, Vec2 to, float seconds) { return Way(object, to, seconds, ScaleOf, SetScale); }
Tween TurnTo(const Ref<Object>& object, float local_angle, float seconds) {
    // The start is written as the goal less the turn still to make. If that turn is 20 degrees,
    // from 350 to 10, the angle runs from -10 to 10 and not back through the whole circle.
    const auto get = [=](const Object& o) { return Vec2{local_angle - DeltaAngle(o.LocalAngle(), local_angle), 0}; };
    return Way(object, {local_angle, 0}, seconds, get, [](Object& o, Vec2 v) { o.SetLocalAngle(v.x); });
}
Tween PunchPosition(const Ref<Object>& object, Vec2 by, float seconds, int vibrato, float elasticity) {
    return Wobble(object, seconds, PlaceOf, SetPlace, [=](float t) { return Swing(by, t, vibrato, elasticity); });
}
Tween PunchScale(const Ref<Object>& object, Vec2 by, float seconds, int vibrato, float elasticity) {
    return Wobble(object, seconds, ScaleOf, SetScale, [=](float t) { return Swing(by, t, vibrato, elasticity); });
}
Tween ShakePosition(const Ref<Object>& object, float seconds, Vec2 strength, int vibrato) {
    static std::uint32_t shakes = 0;
    const std::uint32_t seed = ++shakes * 977;
    return Wobble(object, seconds, PlaceOf, SetPlace, [=](float t) {
        // Counts the points passed, vibrato of them a second: .5 s at 10 makes five.
        const float at = t * float(std::max(vibrato, 1)) * seconds;
        const auto step = seed + std::uint32_t(at) * 2;
        // Neighbouring steps share a point, as the next one's `from` is this one's `to`, so the
        // path has no jumps. At 2.5 the offset is halfway between points 2 and 3, then fades with
        // 1 - t.
        const Vec2 from{Noise(step), Noise(step + 1)}, to{Noise(step + 2), Noise(step + 3)};
        return Lerp(from, to, at - std::floor(at)) * strength * (1 - t);
    });
}
Tween TweenTimer(float seconds) { return Make(seconds, {}, {}); }

namespace {

// An endless part counts as one round. Taken when the part is added, so a delay set later does not
// shift what follows.
float LengthOf(const State& s) { return s.delay + s.duration * float(std::max(s.loops, 1)); }

}  // namespace

Sequence& Sequence::Append(Tween tween) {
    // Append of .5 s, Join of .3 s, Append of 1 s: the first two start at 0, the third at .5, and
    // the whole lasts 1.5.
    last = end;
    tween.state->owned = true;
    end += LengthOf(*tween.state);
    parts.emplace_back(last, std::move(tween));
    return *this;
}
Sequence& Sequence::Join(Tween tween) {
    tween.state->owned = true;
    end = std::max(end, last + LengthOf(*tween.state));
    parts.emplace_back(last, std::move(tween));
    return *this;
}
Sequence& Sequence::AppendInterval(float seconds) {
    // A Join after this starts where the interval begins.
    last = end;
    end += std::max(seconds, 0.f);
    return *this;
}
Sequence& Sequence::AppendCallback(std::function<void()> call) {
    // A tween of no length is over the first time it is sought, which makes the call as the
    // sequence reaches it.
    Tween tween = Make(0, {}, {});
    tween.OnComplete(std::move(call));
    return Append(std::move(tween));
}
Tween Sequence::Start() {
    const float length = end;
    // Where the last showing stood, kept behind a pointer so that the function can change it
    // between calls.
    auto shown = std::make_shared<float>(0);
    Tween whole = Make(length, {}, [parts = parts, length, shown](float t) {
        const float now = t * length;
        // On the way back, or in another round, the parts go back in their turn, without a word.
        if (now < *shown)
            for (std::size_t i = parts.size(); i-- > 0;) {
                // Last part first, so that where several move the same object the earliest has the
                // final word.
                State& part = *parts[i].second.state;
                const float since = now - parts[i].first, took = LengthOf(part);
                // Not begun, there is nothing to undo; past its end at this time, it stays
                // finished.
                if (!part.begun || since >= took) continue;
                // Open again, so the next way forward plays it and calls its listeners once more.
                part.ended = false;
                part.round = 0;
                Show(part, 0, part.duration > 0 ? Clamp01((since - part.delay) / part.duration) : 0);
            }
        *shown = now;
        // The hair starts a part whose time has come but for rounding, and brings the last part to
        // its end together with the whole.
        for (const auto& [at, part] : parts)
            if (now >= at - float(Clocks::hair)) Seek(*part.state, now - at + float(Clocks::hair));
    });
    // Must be linear, or t * length would not be the parts' time.
    whole.state->ease = Ease::linear;
    // Each part not yet ended is stopped in its own way, which takes a wobble's offset off.
    whole.state->stop = [parts = parts] {
        for (const auto& [at, part] : parts) End(*part.state, false);
    };
    return whole;
}

void KillTweens(const Ref<Object>& target, bool complete) {
    if (!target) return;
    const auto now = tweens;
    for (const auto& state : now)
        if (state->target.id == target.Identity()) {
            Tween tween;
            tween.state = state;
            tween.Kill(complete);
        }
}

void RunTweens() {
    // Tweens started by what is called below are not in this copy and wait for the next frame.
    const auto now = tweens;
    for (const auto& state : now) {
        State& s = *state;
        if (s.ended || s.owned) continue;
        if (TargetGone(s))
            End(s, false);
        else if (!s.paused && s.born < Clocks::frame)
            Seek(s, s.time + (s.unscaled ? Clocks::real_delta : Clocks::delta));
    }
    // Owned ones leave the list too; their sequence holds them from now on, and KillTweens no
    // longer finds them.
    std::erase_if(tweens, [](const auto& s) { return s->ended || s->owned; });
}
// Dropped without a call to stop or to the listeners.
void ClearTweens() { tweens.clear(); }

}  // namespace engine
