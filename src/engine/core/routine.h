// Routines: functions that wait. They run at once up to their first wait, and belong to the behaviour they were started on.
//
//     Routine Blink() {
//         for (int i = 0; i < 3; ++i) {
//             shown = !shown;
//             co_await Seconds(.1f);
//         }
//     }
//     StartRoutine(Blink());
//
// Parameters by value; no capturing lambdas as routines. A lambda that captures more than numbers and pointers gets a name before
// it stands in a co_await: GCC 12 destroys such captures twice.
#pragma once

#include <concepts>
#include <coroutine>
#include <functional>
#include <memory>
#include <source_location>
#include <string>
#include <utility>

#include "engine/core/ref.h"

namespace engine {

class Behaviour;

// A reason to wait: asked once each time its stage of the frame comes.
class Wait {
public:
    enum Stage { frame, step, end_of_frame };
    virtual ~Wait() = default;
    virtual bool Over() = 0;
    virtual Stage When() const { return frame; }
};

struct NextFrame {};   // goes on at time scale 0
struct NextStep {};    // after the next physics step
struct EndOfFrame {};  // after drawing
struct Seconds {
    float seconds;
};  // of game time
struct RealSeconds {
    float seconds;
};
struct AwaitedCondition {
    std::function<bool()> holds;

    // GCC 12 destroys the captures of a lambda twice that is written inside a co_await, unless they are plain.
    template <std::predicate F> AwaitedCondition(F&& holds) : holds(std::forward<F>(holds)) {
        static_assert(std::is_lvalue_reference_v<F> || std::is_trivially_copyable_v<std::remove_cvref_t<F>>,
                      "name the lambda first: auto there = [...] { ... }; co_await Until(there);");
    }
};
struct Until : AwaitedCondition {  // asked every frame, first in the next one
    using AwaitedCondition::AwaitedCondition;
};
struct While : AwaitedCondition {
    using AwaitedCondition::AwaitedCondition;
};

class RoutineHandle;

class [[nodiscard]] Routine {
public:
    struct promise_type;
    Routine(Routine&& other) noexcept : run(std::exchange(other.run, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine();

private:
    friend struct promise_type;
    friend class RoutineRunner;
    friend class RoutineHandle;
    explicit Routine(std::coroutine_handle<promise_type> run) : run(run) {}
    std::coroutine_handle<promise_type> run;
};

// Answers whether a started routine still runs; also something to wait for.
class RoutineHandle {
public:
    bool Running() const;
    void Stop();
    explicit operator bool() const { return Running(); }

private:
    friend class RoutineRunner;
    friend struct Routine::promise_type;
    std::weak_ptr<struct RunningRoutine> running;
};

struct Routine::promise_type {
    promise_type() = default;
    // Of a method: the routine ends with the thing whose method it is.
    template <class T, class... Arguments> promise_type(T& self, Arguments&&...) {
        if constexpr (std::is_base_of_v<Thing, std::remove_cvref_t<T>>) of = Link(&self);
    }

    Routine get_return_object(std::source_location place = std::source_location::current()) {
        function = place.function_name();
        return Routine(std::coroutine_handle<promise_type>::from_promise(*this));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    struct Pause : std::suspend_always {};
    Pause await_transform(NextFrame);
    Pause await_transform(NextStep);
    Pause await_transform(EndOfFrame);
    Pause await_transform(Seconds wait);
    Pause await_transform(RealSeconds wait);
    Pause await_transform(Until wait);
    Pause await_transform(While wait);
    Pause await_transform(RoutineHandle other);         // until it has ended
    Pause await_transform(Routine inner);               // runs it as a part of this one
    Pause await_transform(std::shared_ptr<Wait> wait);  // an asynchronous load or request

    const char* function = "";
    Link of;
    struct RunningRoutine* running = nullptr;
};

}  // namespace engine
