/*
 * Plays clips on the parts of an object, as a controller's states and conditions direct. Each
 * frame PlayAnimators goes through the shown animators by id: Update looks for a move, Enter
 * changes the state, Advance carries the time on and calls the clip's events, and Pose writes the
 * values to the parts. What changes on the way lives in a shared Run, which the stage and the
 * methods at work hold too, so that it outlasts an animator ended by its own calls. Such calls may
 * also change the state, which the methods notice by comparing the Run's turn.
 */
#include "engine/animation/animator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/controller.h"
#include "engine/animation/pose.h"
#include "engine/core/event.h"
#include "engine/core/frame_parts.h"
#include "engine/core/log.h"
#include "engine/core/time.h"

namespace engine {

CLASS(Animator, Component) { FIELDS(controller, speed, unscaled, keep_state, look); }

struct Animator::Run {
    Controller controller;  // what the rest belongs to
    // In the order of the controller's parameters, since conditions name them by number.
    std::vector<double> values;
    std::vector<std::pair<std::string, double>> others;  // set by the game, unknown to the controller
    std::vector<Posed> posed;                            // as the controller's targets
    std::vector<std::vector<Sprite>> pictures;           // of the state's tracks

    int state = 0;
    bool entered = false;  // the entry state begins with the first frame
    float time = 0;        // seconds into the clip, at speed 1
    float length = 0;
    int loops = 0;
    // The first event of this round that hasn't been called yet.
    std::size_t next_event = 0;
    // The clip has come to its end at least once. In a loop it stays true through the later
    // rounds.
    bool ended = false;
    unsigned turn = 0;  // grows with every change of state, so that whoever called out notices

    // hidden is set when the whole object went off without keep_state. It makes Ready start afresh
    // once the object is active again.
    bool on = false, hidden = false;
    Animator* owner = nullptr;
    // Copied from the owner, so that runs can still be sorted after the owner is gone.
    std::uint64_t id = 0;
    // Whether the stage has it in one of its lists, so that switching off and on within a frame
    // doesn't enter it twice.
    bool listed = false;
    // Reset leaves these alone: listeners stay through a new controller and through hiding.
    std::vector<std::function<void(const std::string&)>> enter, exit;

    const StateInfo* State() const { return controller ? &controller.info->states[std::size_t(state)] : nullptr; }
};

// Plays all that are shown, in order of creation.
class AnimatorStage {
public:
    static void Add(const std::shared_ptr<Animator::Run>& run) {
        if (std::exchange(run->listed, true)) return;
        added.push_back(run);
    }
    static void Play() {
        // Runs that went off are dropped only here. Clearing listed lets Switched add them again
        // later.
        std::erase_if(in, [](const auto& run) {
            if (run->on) return false;
            run->listed = false;
            return true;
        });
        // Only the new ones need sorting, then two sorted parts are merged: 1 4 9 and 2 7 become 1
        // 2 4 7 9.
        std::sort(added.begin(), added.end(), Before);
        const auto old = std::ptrdiff_t(in.size());
        in.insert(in.end(), added.begin(), added.end());
        std::inplace_merge(in.begin(), in.begin() + old, in.end(), Before);
        // Emptied before anything plays. Whatever is shown by a call goes into added, and the list
        // being walked doesn't change.
        added.clear();
        for (const auto& run : in) {  // those shown meanwhile wait for the next frame
            // One that played earlier in this frame may have switched it off.
            if (!run->on) continue;
            try {
                // A failure in one is logged and the others still play.
                run->owner->Update(run->owner->unscaled ? Time::RealDelta() : Time::Delta());
            } catch (...) { LogListenerError(run->owner); }
        }
    }

private:
    static bool Before(const std::shared_ptr<Animator::Run>& a, const std::shared_ptr<Animator::Run>& b) { return a->id < b->id; }
    static inline std::vector<std::shared_ptr<Animator::Run>> in, added;
};

void PlayAnimators() { AnimatorStage::Play(); }

// The controller's fresh state, whenever there is a new one or the object was hidden.
Animator::Run& Animator::Ready() const {
    if (!run) run = std::make_shared<Run>();
    // As long as the object stays hidden nothing is reset: parameters set meanwhile go into the
    // old run and are lost when it is shown again.
    const bool shown_again = run->hidden && object()->Active();
    if (run->controller != controller || shown_again) const_cast<Animator*>(this)->Reset();
    return *run;
}

namespace {

// By number: a part that goes on or off calls hooks, which may give the animator another controller.
void RestoreAll(std::vector<Posed>& all) {
    for (std::size_t i = 0; i < all.size(); ++i) all[i].Restore();
}

}  // namespace

void Animator::Reset() {
    // Before posed is replaced, because the values to go back to are kept in it.
    RestoreAll(run->posed);
    if (run->controller != controller) {
        // With the same controller the targets found before are kept.
        run->controller = controller;
        run->posed.assign(controller ? controller.info->targets.size() : 0, {});
    }
    run->values.clear();
    if (controller)
        for (const auto& parameter : controller.info->parameters) run->values.push_back(parameter.value);
    run->others.clear();
    run->state = run->loops = 0;
    run->time = run->length = 0;
    run->next_event = 0;
    // Not entered: the next Update enters state 0 and tells no exit listener about the state that
    // was dropped.
    run->entered = run->ended = run->hidden = false;
    ++run->turn;
}

void Animator::SetController(Controller to) {
    controller = std::move(to);
    // Starts afresh even if it is the same controller. Without a run there is nothing to undo, and
    // Ready will see to it.
    if (run) Reset();
}

void Animator::Attached() {
    Ready();
    run->owner = this;
    run->id = Id();
}
// The stage may hold the run a while longer. With on false it is neither played nor kept there.
void Animator::Detached() {
    run->on = false;
    run->owner = nullptr;
}
void Animator::Switched(bool on) {
    run->on = on;
    if (on) {
        // Comes first, so that a run which was hidden is fresh before it plays.
        Ready();
        AnimatorStage::Add(run);
    } else if (!keep_state && !object()->Active()) {
        // Stops an Advance or Enter that is under way. If only the component goes off while its
        // object stays active, state and pose remain as they are.
        ++run->turn;
        run->hidden = true;
        if (!object()->Destroyed()) RestoreAll(run->posed);
    }
}

// Parameters.

namespace {

// Null if neither the controller nor the game has set such a name. The pointer is good only until
// the lists change.
template <class R> double* FindValue(R& run, std::string_view name) {
    const int known = run.controller ? run.controller.info->FindParameter(name) : -1;
    if (known >= 0) return &run.values[std::size_t(known)];
    for (auto& [other, value] : run.others)
        if (other == name) return &value;
    return nullptr;
}
// A name unknown to the controller is remembered and can be read back, though no condition sees it
// and HasParameter still denies it.
template <class R> void SetValue(R& run, std::string_view name, double value) {
    if (double* there = FindValue(run, name))
        *there = value;
    else
        run.others.emplace_back(name, value);
}

}  // namespace

bool Animator::GetBool(std::string_view name) const { return GetFloat(name) != 0; }
int Animator::GetInteger(std::string_view name) const {
    const double* value = FindValue(Ready(), name);
    // Cut towards zero: 2.9 reads as 2.
    return value ? int(*value) : 0;
}
float Animator::GetFloat(std::string_view name) const {
    const double* value = FindValue(Ready(), name);
    return value ? float(*value) : 0;
}
void Animator::SetBool(std::string_view name, bool value) { SetValue(Ready(), name, value); }
void Animator::SetInteger(std::string_view name, int value) { SetValue(Ready(), name, value); }
void Animator::SetFloat(std::string_view name, float value) { SetValue(Ready(), name, value); }
// Stays at 1 until a move that asks for it is taken or ResetTrigger is called.
void Animator::SetTrigger(std::string_view name) { SetValue(Ready(), name, 1); }
void Animator::ResetTrigger(std::string_view name) { SetValue(Ready(), name, 0); }
bool Animator::HasParameter(std::string_view name) const { return controller && controller.info->FindParameter(name) >= 0; }

// States.

bool Animator::HasState(std::string_view state) const { return controller && controller.info->FindState(state) >= 0; }
bool Animator::IsState(std::string_view state) const { return State() == state; }
// Empty without a controller. Before the first frame it already names the entry state.
const std::string& Animator::State() const {
    static const std::string none;
    const StateInfo* state = Ready().State();
    return state ? state->name : none;
}
float Animator::NormalizedTime() const {
    const Run& now = Ready();
    // Whole rounds plus the share of the present one: two loops and .5 seconds of a 2 second clip
    // give 2.25. Without a length it is 0, then 1 once ended.
    return now.length > 0 ? float(now.loops) + now.time / now.length : float(now.ended);
}
float Animator::Length() const {
    const Run& now = Ready();
    // Before the state is entered its length hasn't been worked out, so the clip's own is given.
    // Enter may still lengthen it for picture tracks.
    if (now.entered || !now.State() || !now.State()->clip) return now.length;
    return now.State()->clip->length;
}

void Animator::OnEnter(std::function<void(const std::string&)> call) { Ready().enter.push_back(std::move(call)); }
void Animator::OnExit(std::function<void(const std::string&)> call) { Ready().exit.push_back(std::move(call)); }

// Enters at once, without waiting for Update, and begins anew if the state is already the present
// one.
void Animator::Play(std::string_view state, float normalized_time) {
    Ready();
    const int to = controller ? controller.info->FindState(state) : -1;
    if (to < 0) {
        LogOnce(LogKind::warning, "The controller \"" + controller.Name() + "\" has no state \"" + std::string(state) + "\"");
        return;
    }
    Enter(to, normalized_time);
}

namespace {

// The star in a picture's name is the animator's look.
std::string PictureName(const std::string& name, const std::string& look) {
    // Only the first star is replaced: "walk*_a" with the look "red" becomes "walkred_a".
    const std::size_t star = name.find('*');
    return star == std::string::npos ? name : name.substr(0, star) + look + name.substr(star + 1);
}

// A copy: who is called may add others, or end the animator.
template <class Call> void Tell(const std::vector<Call>& listeners, const std::string& state, const Thing* owner) {
    if (listeners.empty()) return;
    const std::vector<Call> now = listeners;
    // The name belongs to the controller, which a listener may replace.
    const std::string name = state;
    for (const Call& call : now) {
        try {
            call(name);
        } catch (...) { LogListenerError(owner); }
    }
}

}  // namespace

// False means that a listener or hook changed the state or ended the animator. The caller must
// then stop, for its own view of the state is out of date.
bool Animator::Enter(int to, float normalized_time) {
    const Ref<Animator> self(this);
    const std::shared_ptr<Run> now = run;
    if (now->entered) {
        // Grows before the call, so that anything done by the exit listeners can be told from this
        // change itself.
        const unsigned turn = ++now->turn;
        Tell(now->exit, now->State()->name, this);
        if (!self || now->turn != turn) return false;
    }
    const unsigned turn = ++now->turn;
    now->state = to;
    now->entered = true;
    now->ended = false;
    const StateInfo& state = *now->State();

    // What the clip before changed and this one doesn't goes back to how it was.
    std::vector<bool> keyed(now->posed.size());
    for (const StateInfo::Track& track : state.tracks) keyed[std::size_t(track.target)] = true;
    for (std::size_t i = 0; i < keyed.size() && now->turn == turn; ++i)
        if (!keyed[i]) now->posed[i].Restore();
    // Restoring a part can call hooks too.
    if (!self || now->turn != turn) return false;

    now->length = state.clip ? state.clip->length : 0;
    now->pictures.resize(state.tracks.size());
    // A look fixed by the controller goes before the animator's own.
    const std::string& shown = controller.info->look.empty() ? look : controller.info->look;
    for (std::size_t i = 0; i < state.tracks.size(); ++i) {
        const ClipTrack& track = *state.tracks[i].track;
        Posed& posed = now->posed[std::size_t(state.tracks[i].target)];
        posed.Find(object(), track.target, controller.Name());
        // Only a part still in its own shape is remembered. Otherwise the value of the clip before
        // would be taken for the original, and Restore would go back to that.
        if (!posed.changed) posed.Keep();
        // Either the frames of a run of pictures or one picture for each key, so that Pose can use
        // a key's number here.
        std::vector<Sprite>& pictures = now->pictures[i];
        pictures.clear();
        if (track.rate > 0) {
            pictures = Sprite::Frames(PictureName(track.frames, shown));
            // Six pictures at 12 a second need .5 seconds, so a shorter clip is stretched to that.
            if (!state.clip->fixed_length) now->length = std::max(now->length, float(pictures.size()) / track.rate);
        } else if (track.target.kind == ClipTarget::sprite)
            for (const ClipKey& key : track.keys) pictures.push_back(Sprite::Named(PictureName(key.picture, shown)));
    }

    // In a loop 2.25 means two rounds done and a quarter of the third. Without one it is cut to 1,
    // the clip's end.
    const float whole = state.loop ? std::floor(normalized_time) : 0;
    now->loops = int(whole);
    now->time = Clamp01(normalized_time - whole) * now->length;
    now->next_event = 0;
    // Events before the starting point are passed over without a call. One exactly there is still
    // to come.
    if (state.clip)
        while (now->next_event < state.clip->events.size() && state.clip->events[now->next_event].at < now->time) ++now->next_event;
    // Before the enter listeners, who so find the parts in the new state.
    Pose();
    if (self && now->turn == turn) Tell(now->enter, state.name, this);
    return self && now->turn == turn;
}

namespace {

bool Holds(const Condition& condition, const std::vector<double>& values, bool ended, float played) {
    // Conditions about time have no parameter, and their value isn't used.
    const double value = condition.parameter >= 0 ? values[std::size_t(condition.parameter)] : 0;
    switch (condition.kind) {
        case Condition::set: return value != 0;
        case Condition::unset: return value == 0;
        case Condition::less: return value < condition.value;
        case Condition::less_equal: return value <= condition.value;
        case Condition::more: return value > condition.value;
        case Condition::more_equal: return value >= condition.value;
        case Condition::equal: return value == condition.value;
        case Condition::differs: return value != condition.value;
        case Condition::done: return ended;
        // One finished round is enough, even if the value is above 1.
        case Condition::past: return ended || played >= float(condition.value);
    }
    return false;
}

}  // namespace

void Animator::Update(float seconds) {
    Ready();
    if (!controller) return;
    const Ref<Animator> self(this);
    const std::shared_ptr<Run> now = run;
    if (!now->entered && !Enter(now->state, 0)) return;

    const auto find = [&](const std::vector<Move>& moves, bool any) -> const Move* {
        const float played = NormalizedTime();
        for (const Move& move : moves) {
            // Otherwise a condition that stays true would start the present state over again and
            // again. A trigger is used up, so it may.
            if (any && move.to == now->state && !move.by_trigger) continue;
            const auto holds = [&](const Condition& c) { return Holds(c, now->values, now->ended, played); };
            // The first that holds wins, so the order of the moves is their rank. One without
            // conditions always holds.
            if (std::all_of(move.conditions.begin(), move.conditions.end(), holds)) return &move;
        }
        return nullptr;
    };
    // What a clip leaves of the time belongs to the next one, so that the rate of its calls doesn't depend on the frames'.
    float left = seconds * speed;
    // States without a clip give back all their time and could send each other round forever, so
    // eight changes are the limit. The first round goes on without a move; later ones only spend
    // what is left in a new state.
    for (int round = 0; round < 8; ++round) {
        const Move* move = find(controller.info->any_moves, true);
        if (!move) move = find(now->State()->moves, false);
        if (!move && round > 0) break;
        if (move) {
            // Only the triggers of the move taken are used up, and before Enter, so that one set
            // by a listener is kept.
            for (const Condition& c : move->conditions)
                if (c.parameter >= 0 && controller.info->parameters[std::size_t(c.parameter)].trigger)
                    now->values[std::size_t(c.parameter)] = 0;
            if (!Enter(move->to, 0)) return;
        }
        const unsigned turn = now->turn;
        left = Advance(left);
        // Whoever changed the state has posed it already in Enter, or has hidden the object.
        if (!self || now->turn != turn) return;
        if (left <= 0) break;
    }
    Pose();
}

// Returns the seconds that the clip didn't need, before the state's own speed, so that the next
// state can apply its own.
float Animator::Advance(float seconds) {
    const Ref<Animator> self(this);
    const std::shared_ptr<Run> now = run;
    const StateInfo& state = *now->State();
    const float rate = state.speed * (state.speed_by >= 0 ? float(now->values[std::size_t(state.speed_by)]) : 1);
    // Written so that a rate that isn't a number stops here too. Zero seconds pass, and events at
    // the present moment are still called.
    if (!(rate > 0) || !(seconds >= 0)) return 0;
    if (!state.clip) {
        now->ended = true;
        return seconds;
    }

    const std::vector<ClipEvent>& events = state.clip->events;
    float ahead = seconds * rate;
    // Whole rounds are skipped in one step: 2.3 seconds over a length of .5 add 4 loops and leave
    // .3. With events each round has to be walked, or their calls would be missed.
    if (state.loop && events.empty() && now->length > 0 && ahead > now->length) {
        const float whole = std::floor(ahead / now->length);
        now->loops += int(whole);
        now->ended = true;
        ahead -= whole * now->length;
    }
    while (true) {
        const float to = std::min(now->time + ahead, now->length);
        // At .4 of a .5 clip with .3 ahead, to is .5 and .2 remain. Short of the end all is used
        // up.
        ahead = to < now->length ? 0 : ahead - (to - now->time);
        now->time = to;
        while (now->next_event < events.size() && events[now->next_event].at <= now->time) {
            // Moved on before the call, so that the same event doesn't come twice.
            const ClipEvent& event = events[now->next_event++];
            const unsigned turn = now->turn;
            // A disabled behaviour hears it too.
            if (event.argument)
                object()->Send(event.method, *event.argument);
            else
                object()->Send(event.method);
            // on is asked as well, because switching off only the component doesn't change turn.
            if (!self || now->turn != turn || !now->on) return 0;
        }
        if (now->time < now->length) return 0;
        now->ended = true;
        // A loop without length would never get out of here. Dividing by the rate turns clip time
        // back into the caller's seconds.
        if (!state.loop || now->length <= 0) return std::max(0.f, ahead) / rate;
        ++now->loops;
        now->time = 0;
        now->next_event = 0;
        // Used up exactly at the end: the clip stands at its start, and events there wait for the
        // next call.
        if (ahead <= 0) return 0;
    }
}

void Animator::Pose() {
    const StateInfo* state = run->State();
    if (!state || !run->entered) return;
    const unsigned turn = run->turn;
    for (std::size_t i = 0; i < state->tracks.size(); ++i) {
        const ClipTrack& track = *state->tracks[i].track;
        Posed& posed = run->posed[std::size_t(state->tracks[i].target)];
        const std::vector<Sprite>& pictures = run->pictures[i];
        // Pictures go by time alone: at 12 a second, .25 seconds show number 3, counted from 0.
        if (track.rate > 0) {
            // A hair more, lest a frame's own moment still shows the one before.
            if (!pictures.empty()) posed.Set(pictures[std::size_t(run->time * track.rate + 1e-3f) % pictures.size()]);
            continue;
        }
        // The last key whose time has come, or the first if none has. So a track without a rate
        // needs at least one key.
        std::size_t at = 0;
        while (at + 1 < track.keys.size() && track.keys[at + 1].at <= run->time) ++at;
        const ClipKey& key = track.keys[at];
        if (track.target.kind == ClipTarget::sprite) {
            posed.Set(pictures[at]);
            continue;
        }
        // Only number tracks glide. Those that jump, pictures, the kinds from active on and the
        // time after the last key hold the key's own value.
        const bool glides = !track.jumps && track.target.kind < ClipTarget::active && at + 1 < track.keys.size() && run->time > key.at;
        if (glides) {
            const ClipKey& next = track.keys[at + 1];
            // Between keys at .2 and .6, a time of .3 gives a share of .25. It never divides by
            // zero, since the time lies after the one key and before the next.
            const float share = (run->time - key.at) / (next.at - key.at);
            float value[4];
            for (int n = 0; n < 4; ++n) value[n] = Lerp(key.value[n], next.value[n], share);
            posed.Set(value);
        } else
            posed.Set(key.value);
        if (run->turn != turn) return;  // switching a part on or off calls hooks
    }
}

}  // namespace engine
