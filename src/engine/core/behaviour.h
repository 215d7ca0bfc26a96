// A component with hooks. A class pays only for the hooks that it overrides.
#pragma once

#include <functional>
#include <string_view>

#include "engine/core/object.h"
#include "engine/core/routine.h"

namespace engine {

class Collider;
struct Contact;

class Behaviour : public Component {
public:
    // Once, inside the call that clones the object or adds the component: all template values are set, parents come first.
    virtual void WhenCreated() {}
    // Once, before the first physics step or frame in which it is active and enabled.
    virtual void WhenStarted() {}
    virtual void EveryFrame() {}
    virtual void AfterFrames() {}  // when every object has had its frame, and clips have played
    virtual void EveryStep() {}    // before each physics step
    virtual void WhenEnabled() {}
    virtual void WhenDisabled() {}
    virtual void WhenDestroyed() {}

    virtual void TriggerEnter(Ref<Collider>) {}
    virtual void TriggerStay(Ref<Collider>) {}
    virtual void TriggerExit(Ref<Collider>) {}
    virtual void ContactEnter(const Contact&) {}  // of two solid colliders
    virtual void ContactExit(const Contact&) {}

    virtual void PointerPress() {}  // on a collider of this object
    virtual void PointerRelease() {}

    virtual void WhenPaused(bool) {}  // the application goes to the background, or comes back
    virtual void WhenFocused(bool) {}
    virtual void WhenQuit() {}

    // Calls a described method of this behaviour later, in game time: the most derived one of that name. 0 or less is the next frame.
    void CallLater(std::string_view method, float delay);
    void CallEvery(std::string_view method, float first, float every);
    void CancelCalls(std::string_view method);
    void CancelCalls();
    bool IsCallPending(std::string_view method) const;
    bool IsCallPending() const;

    // They end when the object is deactivated or destroyed.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(RoutineHandle routine);
    void StopRoutine(std::string_view method);  // all started from that method
    void StopRoutines();

private:
    friend class World;
    friend struct Life;
    friend class Calls;
    friend class RoutineRunner;
    int first_call = -1;  // of those pending
    struct RunningRoutine* routines = nullptr;
};

// An error in one hook, call or listener is logged with the object's path, and the game goes on.
void LogCaught(const Component* where, std::string_view doing);  // the exception that is being handled
template <class F> void Guarded(const Component* where, std::string_view doing, F&& call) {
    try {
        call();
    } catch (...) { LogCaught(where, doing); }
}

// A timer of the scene: it ends with the scene, or by its number.
int After(float seconds, std::function<void()> call);
int AfterReal(float seconds, std::function<void()> call);
void CancelAfter(int timer);

namespace details {

template <class T> constexpr std::uint32_t Overrides() {
    // A hook that a class hides or keeps to itself is no hook for others to see, but still counts.
    std::uint32_t hooks = hook_behaviour;
#define ENGINE_HOOK(method, bit)                                                               \
    if constexpr (requires { &T::method; }) {                                                  \
        if (!std::is_same_v<decltype(&T::method), decltype(&Behaviour::method)>) hooks |= bit; \
    } else                                                                                     \
        hooks |= bit;
    ENGINE_HOOK(WhenCreated, hook_created)
    ENGINE_HOOK(WhenStarted, hook_started)
    ENGINE_HOOK(EveryFrame, hook_frame)
    ENGINE_HOOK(AfterFrames, hook_late_frame)
    ENGINE_HOOK(EveryStep, hook_step)
    ENGINE_HOOK(WhenEnabled, hook_enabled)
    ENGINE_HOOK(WhenDisabled, hook_disabled)
    ENGINE_HOOK(WhenDestroyed, hook_destroyed)
    ENGINE_HOOK(TriggerEnter, hook_trigger_enter)
    ENGINE_HOOK(TriggerStay, hook_trigger_stay)
    ENGINE_HOOK(TriggerExit, hook_trigger_exit)
    ENGINE_HOOK(ContactEnter, hook_contact_enter)
    ENGINE_HOOK(ContactExit, hook_contact_exit)
    ENGINE_HOOK(PointerPress, hook_press)
    ENGINE_HOOK(PointerRelease, hook_release)
    ENGINE_HOOK(WhenPaused, hook_application)
    ENGINE_HOOK(WhenFocused, hook_application)
    ENGINE_HOOK(WhenQuit, hook_application)
#undef ENGINE_HOOK
    return hooks;
}
template <class T> std::uint32_t HooksOf() {
    if constexpr (std::is_base_of_v<Behaviour, T>)
        return Overrides<T>();
    else
        return 0;
}

}  // namespace details

}  // namespace engine
