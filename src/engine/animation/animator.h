// Moving pictures with states. Clips key pictures and places and call methods: some things do all their work in these calls.
//
// A controller is content (templates/*.yaml, `controllers:`):
//     owl:
//       parameters: { flies: false, speed: 1.0, startled: trigger }
//       states:
//         idle: owl_idle
//         fly: { clip: owl_fly, speed_by: speed }
//       moves: [ "idle > fly: flies", "fly > idle: !flies, done", "* > idle: startled" ]
// A clip: `owl_fly: 0.4s img:*_fly@12 0.05 Flap 0.3 Hoot(2)`; docs/animation.md tells all that they can do.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/object.h"

namespace engine {

struct ControllerInfo;

class Controller {
public:
    static constexpr const char* kind = "controller";
    static Controller Named(const std::string& name);
    static Controller Make(const std::string& name, const Data& description);
    std::string Name() const;
    explicit operator bool() const { return info != nullptr; }
    bool operator==(const Controller&) const = default;
    std::shared_ptr<const ControllerInfo> info;
};

class Animator : public Component {
public:
    Controller controller;
    float speed = 1;
    bool unscaled = false;    // goes on at time scale 0
    bool keep_state = false;  // hidden and shown again, it goes on where it was
    std::string look;         // stands for the star in the clips' pictures: "*_run" is "owl_run"

    void SetController(Controller controller);  // begins at its entry state with its default parameters

    bool GetBool(std::string_view name) const;
    int GetInteger(std::string_view name) const;
    float GetFloat(std::string_view name) const;
    void SetBool(std::string_view name, bool value);
    void SetInteger(std::string_view name, int value);
    void SetFloat(std::string_view name, float value);
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);
    bool HasParameter(std::string_view name) const;

    void Play(std::string_view state, float normalized_time = 0);  // takes effect at once, its first keys too
    void Play(std::string_view state, int layer, float normalized_time) { (void)layer, Play(state, normalized_time); }
    bool HasState(std::string_view state) const;
    bool IsState(std::string_view state) const;
    const std::string& State() const;
    float NormalizedTime() const;  // whole numbers count the loops
    float Length() const;          // seconds of the state's clip at speed 1

    // What hears of a change may make another one, which then holds.
    void OnEnter(std::function<void(const std::string& state)> call);
    void OnExit(std::function<void(const std::string& state)> call);
    void Update(float seconds);  // by hand

protected:
    void Attached() override;
    void Detached() override;
    void Switched(bool on) override;

private:
    struct Run;
    friend class AnimatorStage;
    Run& Ready() const;
    bool Enter(int state, float normalized_time);  // false if whoever heard of it changed it again
    float Advance(float seconds);                  // answers what is left when the clip has ended
    void Pose();
    void Reset();
    mutable std::shared_ptr<Run> run;
};

}  // namespace engine
