/*
 * Keeps the delayed and repeating calls of behaviours and the timers of the scene. An added call
 * takes a slot in one vector and an entry in one of two queues, for game time or real time; a
 * behaviour's calls are also chained through their slots from first_call, while timers are found
 * by number. Cancelling frees the slot but leaves the queue entry, which Run() then recognises by
 * its outdated turn. Run() takes out what is due, frees or re-arms its slot, and only then calls
 * it.
 */
#include <algorithm>
#include <cmath>
#include <map>
#include <queue>

#include "engine/core/life.h"
#include "engine/core/log.h"
#include "engine/core/time.h"

namespace engine {

namespace {

struct Call {
    Behaviour* on = nullptr;  // none for a timer of the scene
    const Method* method = nullptr;
    // Points to the class that describes the method, which can lie elsewhere in the object than
    // on.
    void* self = nullptr;
    std::function<void()> run;
    float every = 0;
    bool repeats = false;
    int timer = 0;
    int next = -1;           // of the same behaviour
    std::uint64_t turn = 0;  // changes whenever it is armed or over
    std::int64_t frame = 0;  // not before
    double beat = 0;         // when sixty frames a second would notice it
};
struct Due {
    double at;
    std::uint64_t turn;
    int call;
    // Equal times go by turn, so calls due at the same moment run in the order in which they were
    // armed.
    bool operator<(const Due& o) const { return at != o.at ? at > o.at : turn > o.turn; }  // the earliest comes out first
};

// Slots are named by index, since growth moves them: a reference to a Call doesn't outlast a
// Take().
std::vector<Call> calls;
std::vector<int> unused;
std::priority_queue<Due> queues[2];  // in game time, in real time
std::map<int, int> timers;           // their calls by number
std::uint64_t last_turn = 0;
int last_timer = 0;
struct {
    Behaviour* on = nullptr;
    const Method* method = nullptr;
    double beat = 0;
} running;

// From when a call counts. One that a method makes to itself is the next of a volley or of a beam's hits. It follows the last one as it
// would on a screen that shows sixty frames a second, or there would be more of them on some screens than on others.
double Beginning(const Behaviour* on, const Method* method) {
    const bool shows_sixty = std::abs(Clocks::real_delta - 1 / 60.f) < Clocks::hair;
    if (running.on != on || running.method != method || shows_sixty) return Time::Now();
    // The lower limit is the start of this frame, so a late call can't make up for more than one
    // frame.
    return std::max(running.beat, Clocks::now - Clocks::delta);
}
// Rounds up to sixtieths: a delay of 0.11 is 6.6 of them and counts as 7. The hair keeps a delay
// of 0.1 at 6 when its product comes out slightly above.
double Beat(double from, float delay) { return from + std::ceil((delay - Clocks::hair) * 60) / 60; }

int Take() {
    if (unused.empty()) {
        calls.emplace_back();
        return int(calls.size()) - 1;
    }
    const int i = unused.back();
    unused.pop_back();
    return i;
}
// A behaviour's call must be out of its chain first, because the reset loses next. The turn falls
// back to 0, which Arm() doesn't give out, so entries still queued no longer match.
void Release(int i) {
    Call& call = calls[i];
    if (call.timer) timers.erase(call.timer);
    call = Call();
    unused.push_back(i);
}
void Arm(int i, double at, bool real) {
    calls[i].turn = ++last_turn;
    queues[real].push({at, last_turn, i});
}

}  // namespace

void Calls::Add(Behaviour* on, std::string_view method, float delay, float every, bool repeats) {
    if (!on->attached) return;  // in a template, or gone
    void* self = on->Class().from_component(on);
    const Method* found = on->Class().FindMethod(method, self);
    if (!found) {
        LogError(on->object()->Path() + ": " + on->Class().name + " has no method \"" + std::string(method) + "\" to call later");
        return;
    }
    const int i = Take();
    Call& call = calls[i];
    call.on = on;
    call.method = found;
    call.self = self;
    call.every = every;
    call.repeats = repeats;
    // Even with no delay it waits for the next frame; otherwise a method that calls itself again
    // would keep Run() in its loop.
    call.frame = Clocks::frame + 1;
    call.next = on->first_call;
    on->first_call = i;
    const double from = Beginning(on, found);
    call.beat = Beat(from, std::max(delay, 0.f));
    Arm(i, from + std::max(delay, 0.f), false);
}
int Calls::Add(std::function<void()> run, float delay, bool real) {
    const int i = Take();
    Call& call = calls[i];
    call.run = std::move(run);
    call.timer = ++last_timer;
    call.frame = Clocks::frame + 1;
    timers[last_timer] = i;
    Arm(i, (real ? Clocks::real : Time::Now()) + std::max(delay, 0.f), real);
    return last_timer;
}

void Calls::Cancel(Behaviour* on, std::string_view method) {
    // at points to the link that leads to the slot, so the first call and later ones are unlinked
    // alike.
    for (int* at = &on->first_call; *at >= 0;) {
        const int i = *at;
        if (method.empty() || calls[i].method->name == method) {
            *at = calls[i].next;
            Release(i);
        } else
            at = &calls[i].next;
    }
}
void Calls::Cancel(int timer) {
    if (const auto at = timers.find(timer); at != timers.end()) Release(at->second);
}
bool Calls::Pending(const Behaviour* on, std::string_view method) {
    for (int i = on->first_call; i >= 0; i = calls[i].next)
        if (method.empty() || calls[i].method->name == method) return true;
    return false;
}

void Calls::Run() {
    for (const bool real : {false, true}) {
        auto& queue = queues[real];
        const double now = (real ? Clocks::real : Clocks::now) + Clocks::hair;
        std::vector<Due> early;
        while (!queue.empty() && queue.top().at <= now) {
            const Due due = queue.top();
            queue.pop();
            Call& call = calls[due.call];
            if (call.turn != due.turn) continue;  // cancelled
            if (call.frame > Clocks::frame) {
                // Pushed back after the loop; at once, it would be on top again and the loop
                // wouldn't end.
                early.push_back(due);
                continue;
            }
            if (!call.on) {
                // Moved out before Release() clears the slot, which the timer's own code may take
                // again.
                const std::function<void()> run = std::move(call.run);
                Release(due.call);
                Guarded(nullptr, "a timer", run);
                continue;
            }
            Behaviour* const on = call.on;
            const Method* const method = call.method;
            void* const self = call.self;
            // A repeating call passes no behaviour, so what it adds counts from the present time.
            running = {call.repeats ? nullptr : on, method, call.beat};
            if (call.repeats) {
                if (call.every <= 0) call.frame = Clocks::frame + 1;
                // Counts from the due time, not from now: due at 1.0, every 0.1, it runs three
                // times in a frame at 1.25 and is next due at 1.3. Being armed before the call, it
                // can cancel itself.
                Arm(due.call, due.at + std::max(call.every, 0.f), real);
            } else {
                for (int* at = &on->first_call; *at >= 0; at = &calls[*at].next)
                    if (*at == due.call) {
                        *at = call.next;
                        break;
                    }
                Release(due.call);
            }
            Guarded(on, method->name, [&] { method->call(self, nullptr); });
            running = {};
        }
        for (const Due& due : early) queue.push(due);
    }
}
// Calls of behaviours have no number and stay.
void Calls::EndScene() {
    while (!timers.empty()) Release(timers.begin()->second);
}

void Behaviour::CallLater(std::string_view method, float delay) { Calls::Add(this, method, delay, 0, false); }
void Behaviour::CallEvery(std::string_view method, float first, float every) { Calls::Add(this, method, first, every, true); }
void Behaviour::CancelCalls(std::string_view method) {
    // An empty name would mean all calls further down, so it is dropped here.
    if (!method.empty()) Calls::Cancel(this, method);
}
void Behaviour::CancelCalls() { Calls::Cancel(this, {}); }
bool Behaviour::IsCallPending(std::string_view method) const { return !method.empty() && Calls::Pending(this, method); }
bool Behaviour::IsCallPending() const { return Calls::Pending(this, {}); }

int After(float seconds, std::function<void()> call) { return Calls::Add(std::move(call), seconds, false); }
int AfterReal(float seconds, std::function<void()> call) { return Calls::Add(std::move(call), seconds, true); }
void CancelAfter(int timer) { Calls::Cancel(timer); }

}  // namespace engine
