#include "engine/core/routine.h"

#include <algorithm>

#include "engine/core/life.h"
#include "engine/core/log.h"
#include "engine/core/time.h"

namespace engine {

struct RunningRoutine {
    Behaviour* on;
    std::uint64_t owner, number;  // its place in the order
    std::string name;
    std::vector<std::coroutine_handle<Routine::promise_type>> parts;  // the innermost comes last
    RunningRoutine* next = nullptr;                                   // of the same behaviour

    Wait::Stage stage = Wait::frame;
    std::int64_t after = 0;  // the stage's round that it waits beyond
    double due = 0;
    bool real = false;
    bool may_repeat = false;  // it may go on in the same frame
    std::function<bool()> over;

    bool inner = false;  // it has just begun a part that runs at once
    bool failed = false;
    bool ended = false;
    bool running = false;

    ~RunningRoutine() { Free(); }
    void Free() {
        while (!parts.empty()) {
            const auto last = parts.back();
            parts.pop_back();
            last.destroy();
        }
    }
};

namespace {

using Running = std::shared_ptr<RunningRoutine>;
std::vector<Running> routines, added;
std::uint64_t last_number = 0;
std::int64_t rounds[3] = {0, 0, 0};  // of each stage

bool Before(const Running& a, const Running& b) { return a->owner != b->owner ? a->owner < b->owner : a->number < b->number; }

// "virtual engine::Routine Owl::Blink(int)" is Blink.
std::string ShortName(std::string_view function) {
    function = function.substr(0, function.find('('));
    return std::string(function.substr(function.find_last_of(": ") + 1));
}

Routine::promise_type::Pause Sleep(RunningRoutine* r, Wait::Stage stage, double due, bool real, std::function<bool()> over) {
    r->stage = stage;
    // A frame's waits last until the next frame, wherever in this one they began; the other stages' until they come.
    r->after = stage == Wait::frame ? Clocks::frame : rounds[stage];
    r->due = due;
    r->real = real;
    r->may_repeat = false;
    r->over = std::move(over);
    return {};
}

// From when a wait counts. One that follows another begins when that one was due, not in the frame that noticed it: so a loop keeps
// its beat at every frame rate. What can't keep up lags by a frame at most, and doesn't make up for it later.
double Beginning(const RunningRoutine& r, bool real) {
    const double now = real ? Clocks::real : Clocks::now, last_frame = now - (real ? Clocks::real_delta : Clocks::delta);
    return r.due > 0 && r.real == real ? std::max(r.due, last_frame) : now;
}

}  // namespace

Routine::~Routine() {
    if (run) run.destroy();
}

void Routine::promise_type::unhandled_exception() {
    LogCaught(running->on, running->name);
    running->failed = true;
}
using Pause = Routine::promise_type::Pause;
Pause Routine::promise_type::await_transform(NextFrame) { return Sleep(running, Wait::frame, 0, false, {}); }
Pause Routine::promise_type::await_transform(NextStep) { return Sleep(running, Wait::step, 0, false, {}); }
Pause Routine::promise_type::await_transform(EndOfFrame) { return Sleep(running, Wait::end_of_frame, 0, false, {}); }
Pause Routine::promise_type::await_transform(Seconds wait) {
    // A beat that is faster than the frames strikes several times in one. Sixty times a second is the fastest, on every screen.
    const bool beats = wait.seconds > 0;
    const Pause pause = Sleep(running, Wait::frame, Beginning(*running, false) + (beats ? std::max(wait.seconds, 1 / 60.f) : 0), false, {});
    running->may_repeat = beats;
    return pause;
}
Pause Routine::promise_type::await_transform(RealSeconds wait) {
    return Sleep(running, Wait::frame, Beginning(*running, true) + wait.seconds, true, {});
}
Pause Routine::promise_type::await_transform(Until wait) { return Sleep(running, Wait::frame, 0, false, std::move(wait.holds)); }
Pause Routine::promise_type::await_transform(While wait) {
    return Sleep(running, Wait::frame, 0, false, [holds = std::move(wait.holds)] { return !holds(); });
}
Pause Routine::promise_type::await_transform(RoutineHandle other) {
    return Sleep(running, Wait::frame, 0, false, [other] { return !other.Running(); });
}
Pause Routine::promise_type::await_transform(std::shared_ptr<Wait> wait) {
    if (!wait) return Sleep(running, Wait::frame, 0, false, {});
    const Wait::Stage stage = wait->When();
    return Sleep(running, stage, 0, false, [wait = std::move(wait)] { return wait->Over(); });
}
Pause Routine::promise_type::await_transform(Routine inner) {
    const auto part = std::exchange(inner.run, nullptr);
    part.promise().running = running;
    running->parts.push_back(part);
    running->inner = true;
    return {};
}

namespace {

void Unlink(RunningRoutine& r) {
    r.ended = true;
    if (!r.on) return;
    for (RunningRoutine** at = RoutineRunner::Of(r.on); *at; at = &(*at)->next)
        if (*at == &r) {
            *at = r.next;
            break;
        }
    r.on = nullptr;
}
void End(RunningRoutine& r) {
    Unlink(r);
    if (!r.running) r.Free();  // else it stands in its own code, and ends at its next wait
}

void Resume(const Running& held) {
    const Running r = held;
    r->running = true;
    while (!r->ended) {
        const auto part = r->parts.back();
        const Link& of = part.promise().of;
        if (of.id && !of.Alive()) break;
        r->inner = false;
        part.resume();
        if (r->failed) break;
        if (part.done()) {
            r->parts.pop_back();
            part.destroy();
            if (r->parts.empty()) break;
        } else if (!r->inner) {
            r->running = false;
            if (r->ended) r->Free();
            return;
        }
    }
    r->running = false;
    End(*r);
}

}  // namespace

RunningRoutine** RoutineRunner::Of(Behaviour* on) { return &on->routines; }

RoutineHandle RoutineRunner::Start(Behaviour* on, Routine&& routine) {
    RoutineHandle handle;
    const std::string name = ShortName(routine.run.promise().function);
    if (!on->attached || !on->object()->Active()) {
        LogWarning((on->object() ? on->object()->Path() : "something destroyed") + " is off and can't run " + name);
        return handle;
    }
    auto r = std::make_shared<RunningRoutine>();
    r->on = on;
    r->owner = on->Id();
    r->number = ++last_number;
    r->name = name;
    r->parts.push_back(std::exchange(routine.run, nullptr));
    r->parts.back().promise().running = r.get();
    r->next = on->routines;
    on->routines = r.get();
    handle.running = r;
    Resume(r);
    if (!r->ended) added.push_back(r);
    return handle;
}
void RoutineRunner::Stop(Behaviour* on, std::string_view method) {
    std::vector<RunningRoutine*> now;
    for (RunningRoutine* r = on->routines; r; r = r->next)
        if (method.empty() || r->name == method) now.push_back(r);
    for (RunningRoutine* r : now) End(*r);
}
void RoutineRunner::Stop(RunningRoutine& routine) {
    if (!routine.ended) End(routine);
}

void RoutineRunner::Run(Wait::Stage stage) {
    const std::int64_t round = stage == Wait::frame ? Clocks::frame : ++rounds[stage];
    std::erase_if(routines, [](const Running& r) { return r->ended; });
    if (!added.empty()) {
        std::sort(added.begin(), added.end(), Before);
        const auto old = std::ptrdiff_t(routines.size());
        routines.insert(routines.end(), std::make_move_iterator(added.begin()), std::make_move_iterator(added.end()));
        added.clear();
        std::inplace_merge(routines.begin(), routines.begin() + old, routines.end(), Before);
    }
    for (std::size_t i = 0; i < routines.size(); ++i) {
        RunningRoutine& r = *routines[i];
        if (r.ended || r.stage != stage || r.after >= round) continue;
        if (r.due > (r.real ? Clocks::real : Clocks::now) + Clocks::hair) continue;
        const Link& of = r.parts.back().promise().of;
        if (r.over && !(of.id && !of.Alive())) {
            bool over = false;
            Guarded(r.on, r.name, [&] { over = r.over(); });
            if (!over) continue;
        }
        if (r.ended) continue;
        // Whoever has asked to go has had its last beat, though it stays until the frame ends.
        do Resume(routines[i]);
        while (!r.ended && r.may_repeat && r.due <= Clocks::now + Clocks::hair && !r.on->asked && !r.on->object()->Destroyed());
    }
}
void RoutineRunner::Clear() {
    for (auto* list : {&routines, &added}) {
        const std::vector<Running> now = std::move(*list);
        list->clear();
        for (const Running& r : now)
            if (!r->ended) End(*r);
    }
}

bool RoutineHandle::Running() const {
    const auto r = running.lock();
    return r && !r->ended;
}
void RoutineHandle::Stop() {
    if (const auto r = running.lock()) RoutineRunner::Stop(*r);
}

RoutineHandle Behaviour::StartRoutine(Routine routine) { return RoutineRunner::Start(this, std::move(routine)); }
void Behaviour::StopRoutine(RoutineHandle routine) { routine.Stop(); }
void Behaviour::StopRoutine(std::string_view method) {
    if (!method.empty()) RoutineRunner::Stop(this, method);
}
void Behaviour::StopRoutines() { RoutineRunner::Stop(this, {}); }

namespace details {
void StartNamed(Behaviour* on, Routine&& routine) { RoutineRunner::Start(on, std::move(routine)); }
}  // namespace details

}  // namespace engine
