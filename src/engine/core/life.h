// What the core's own files share: how objects begin, go on and end. The game never includes it.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/behaviour.h"

namespace engine {

std::string ReadableName(const char* mangled);
Thing* ThingOf(const Link& link);  // none if it is gone

struct Life {
    // The trees. Objects without a parent are roots, of the scene or of the templates.
    static std::vector<Object*> roots, templates;
    static std::vector<Object*>& Siblings(const Object* object);
    static void Join(Object* child, Object* parent);
    static void Part(Object* child);

    // A tree is built without hooks, then it begins to live.
    static Object* New(std::string name, Object* parent, bool is_template);
    static Component* NewComponent(Object* on, const ClassInfo& info);
    static void Count(const ClassInfo& info, bool more) {
        for (const ClassInfo* c = &info; c; c = c->base) c->living += more ? 1 : -1;
    }
    static Object* Copy(const Object* original, bool is_template);  // stands nowhere yet
    static void Begin(Object* tree);
    static void Begin(Component* component);
    static Object* making;  // whose component is being constructed

    static void SetActive(Object* tree, bool above);  // marks, and runs the hooks that became due
    static void Switch(Component* component, bool on);
    static void SetLeaving(Object* tree, bool above);

    static void Destroy(Object* tree);  // now
    static void Destroy(Component* component);
    static void DestroyLater(Thing* thing, float delay);
    static void DestroyDue();
    static void DestroyScene(bool all);
    static void Keep(Object* object) { object->kept = true; }
    static void Bury();  // gives the memory back, when nobody stands in a method of theirs any more

    // The stages.
    enum Stage { step_stage, frame_stage, late_stage };
    static void RunStage(Stage stage);
    static void RunStarts();
    static inline void (*after_frame)() = nullptr;  // when no behaviour has anything more to do in it

    template <class Visit> static bool Walk(const Object* from, bool inactive, const Visit& visit) {
        if (!inactive && !from->active) return false;
        if (visit(from)) return true;
        for (std::size_t i = 0; i < from->children.size(); ++i)
            if (Walk(from->children[i], inactive, visit)) return true;
        return false;
    }

private:
    struct Roster;
    static Roster rosters[3];
    static std::vector<Behaviour*> starting;
    static void Mark(Object* tree, bool above, std::vector<Component*>& changed);
    static void Apply(const std::vector<Component*>& components);
    static void Enter(Behaviour* behaviour);
    static void Collect(Object* tree, std::vector<Component*>& to);
    static void ForgetAll(Object* tree);
    static void Free(Object* tree);
};

// Delayed calls and the scene's timers.
class Calls {
public:
    static void Add(Behaviour* on, std::string_view method, float delay, float every, bool repeats);
    static int Add(std::function<void()> call, float delay, bool real);
    static void Cancel(Behaviour* on, std::string_view method);  // empty: all
    static void Cancel(int timer);
    static bool Pending(const Behaviour* on, std::string_view method);
    static void Run();
    static void EndScene();
};

class RoutineRunner {
public:
    static struct RunningRoutine** Of(Behaviour* on);
    static void Stop(struct RunningRoutine& routine);
    static RoutineHandle Start(Behaviour* on, Routine&& routine);
    static void Stop(Behaviour* on, std::string_view method);  // empty: all
    static void Run(Wait::Stage stage);
    static void Clear();
};

void RunTweens();
void ClearTweens();

struct Clocks {
    static constexpr double hair = 1e-5;  // .1f seconds are over after five steps of .02f
    static double now, real, scene_began, step_now;
    static float delta, real_delta, scale;
    static std::int64_t frame;
    static bool stepping;
};

}  // namespace engine
