/*
 * Takes objects and components from building to freeing, and runs their hooks in order. Trees are
 * joined without hooks; Begin attaches the components, then Apply and Switch run WhenCreated and
 * WhenEnabled and put behaviours on the rosters. RunStage passes over behaviours that haven't
 * started, so RunStarts has to come before it for those with WhenStarted. DestroyLater queues,
 * DestroyDue and Destroy run the last hooks, and Bury frees the memory, which must wait until no
 * hook of the dead is on the stack.
 */
#include "engine/core/life.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/core/start_now.h"
#include "engine/core/time.h"

namespace engine {

std::vector<Object*> Life::roots, Life::templates;
Object* Life::making = nullptr;

// Behaviours with one kind of hook, in order of creation. One that is off stays until the next round.
struct Life::Roster {
    std::uint32_t hook;
    // The bit in Behaviour::listed that says it stands in one of the two lists below, so that
    // Enter doesn't add it twice.
    std::uint8_t mark;
    std::vector<Behaviour*> in = {}, added = {};
};
// In the order of Life::Stage, because RunStage uses the stage as the index.
Life::Roster Life::rosters[3] = {{hook_step, 1}, {hook_frame, 2}, {hook_late_frame, 4}};
std::vector<Behaviour*> Life::starting;

namespace {

// Shares Behaviour::listed with the roster marks 1, 2 and 4, so it needs a bit of its own.
constexpr std::uint8_t starting_mark = 8;

// Holds a link and no pointer, since the thing may be destroyed in another way before its turn.
// The due time counts only in condemned_later.
struct Condemned {
    Link link;
    double due;
};
std::vector<Condemned> condemned, condemned_later;
// Already ended and out of their trees, but still allocated until Bury.
std::vector<Object*> dead_objects;
std::vector<Component*> dead_components;

bool Before(const Behaviour* a, const Behaviour* b) { return a->Id() < b->Id(); }
bool Has(const Component* c, std::uint32_t hook) { return c->Class().hooks & hook; }

}  // namespace

// Call it only from within a catch block: it throws the current exception again to learn its type.
void LogCaught(const Component* where, std::string_view doing) {
    std::string text;
    if (where && where->object()) text = where->object()->Path() + ", ";
    if (where) text += where->Class().name + ".";
    text += doing;
    try {
        throw;
    } catch (const std::exception& error) { LogError(text + ": " + error.what()); } catch (...) {
        LogError(text + ": something unknown was thrown");
    }
}
void LogListenerError(const Thing* owner) { LogCaught(dynamic_cast<const Component*>(owner), "a listener"); }

// The trees.

std::vector<Object*>& Life::Siblings(const Object* object) {
    return object->parent ? object->parent->children : object->is_template ? templates : roots;
}
void Life::Join(Object* child, Object* parent) {
    child->parent = parent;
    auto& siblings = Siblings(child);
    child->place = int(siblings.size());
    siblings.push_back(child);
}
void Life::Part(Object* child) {
    // Looked up before the parent is cleared, because Siblings chooses the list by it. Afterwards
    // the object stands in no list at all, not even among the roots.
    auto& siblings = Siblings(child);
    const int i = child->SiblingIndex();
    if (i < int(siblings.size())) siblings.erase(siblings.begin() + i);
    child->parent = nullptr;
}

Object* Life::New(std::string name, Object* parent, bool is_template) {
    auto* made = new Object;
    made->name = std::move(name);
    made->is_template = is_template;
    Join(made, parent);
    return made;
}
Component* Life::NewComponent(Object* on, const ClassInfo& info) {
    // The old value is put back on success and on failure alike, so a constructor that makes
    // further components finds its own object again. If it throws, nothing has been added to the
    // object yet.
    Object* const before = std::exchange(making, on);
    Component* made;
    try {
        made = info.make_component();
    } catch (...) {
        making = before;
        throw;
    }
    making = before;
    made->owner = on;
    made->info = &info;
    on->components.push_back(made);
    // Components of templates don't count as living; the flag keeps which ones were counted.
    if (!on->is_template) Count(info, made->counted = true);
    return made;
}

// Beginning.

void Life::Collect(Object* tree, std::vector<Component*>& to) {
    to.insert(to.end(), tree->components.begin(), tree->components.end());
    for (Object* child : tree->children) Collect(child, to);
}

void Life::Begin(Object* tree) {
    std::vector<Component*> all;
    Mark(tree, !tree->parent || tree->parent->active, all);
    if (tree->is_template) return;
    // Mark gathered only components whose object changed its state. Those in inactive parts need
    // Attached too, so the whole tree is collected anew.
    all.clear();
    Collect(tree, all);
    for (Component* c : all) {
        // An earlier Attached hook may have begun this one already.
        if (c->attached) continue;
        c->attached = true;
        Guarded(c, "Attached", [c] { c->Attached(); });
    }
    SetLeaving(tree, tree->parent && tree->parent->leaving);
    Apply(all);
}
void Life::Begin(Component* component) {
    if (component->owner->is_template) return;
    component->attached = true;
    Guarded(component, "Attached", [=] { component->Attached(); });
    if (component->owner->leaving) Guarded(component, "Leaving", [=] { component->Leaving(); });
    Apply({component});
}

void Life::Mark(Object* tree, bool above, std::vector<Component*>& changed) {
    const bool active = above && tree->active_self && !tree->ending;
    // Where the state stays the same, the children's can stay too, so the walk ends here. If a
    // child is off by its own active_self, switching its parent on leaves everything below that
    // child untouched.
    if (active == tree->active) return;
    tree->active = active;
    if (!tree->is_template) changed.insert(changed.end(), tree->components.begin(), tree->components.end());
    for (Object* child : tree->children) Mark(child, active, changed);
}
void Life::SetActive(Object* tree, bool above) {
    std::vector<Component*> changed;
    Mark(tree, above, changed);
    Apply(changed);
}

// Any hook may switch, move or destroy any of those that follow: each is looked at again when its turn comes.
void Life::Apply(const std::vector<Component*>& components) {
    // Two passes: WhenCreated has run for the whole batch before the first WhenEnabled, so
    // components enabled together can rely on each other's creation.
    for (Component* c : components) {
        if (c->created || !c->owner->active || !c->attached || c->ending) continue;
        c->created = true;
        if (Has(c, hook_created)) Guarded(c, "WhenCreated", [c] { static_cast<Behaviour*>(c)->WhenCreated(); });
    }
    for (Component* c : components) {
        if (!c->attached) continue;
        Switch(c, c->enabled && c->owner->active);
        // Routines stop when the object goes inactive, but go on when only the component is
        // disabled.
        if (!c->owner->active && Has(c, hook_behaviour) && static_cast<Behaviour*>(c)->routines)
            RoutineRunner::Stop(static_cast<Behaviour*>(c), {});
    }
}

void Life::Switch(Component* c, bool on) {
    // Switching on needs a created component that isn't ending; switching off needs only that it
    // is attached. So Destroy can still switch off what is ending.
    if (c->switched == on || !c->attached || (on && (!c->created || c->ending))) return;
    // Set before the hooks, so that a nested call sees the new state and doesn't run them twice.
    c->switched = on;
    Guarded(c, "Switched", [=] { c->Switched(on); });
    // If Switched turned the component back, the nested call has done the rest, and going on would
    // run the hook for a state that no longer holds.
    if (!Has(c, hook_behaviour) || c->switched != on) return;
    auto* behaviour = static_cast<Behaviour*>(c);
    if (on) Enter(behaviour);
    if (on && Has(c, hook_enabled)) Guarded(c, "WhenEnabled", [=] { behaviour->WhenEnabled(); });
    if (!on && Has(c, hook_disabled)) Guarded(c, "WhenDisabled", [=] { behaviour->WhenDisabled(); });
}

void Life::Enter(Behaviour* b) {
    // Without a WhenStarted hook there is nothing to wait for, and the stages may run at once.
    // Otherwise it queues for RunStarts, and the mark keeps it from queueing twice.
    if (!b->started) {
        if (!Has(b, hook_started))
            b->started = true;
        else if (!(b->listed & starting_mark)) {
            b->listed |= starting_mark;
            starting.push_back(b);
        }
    }
    for (Roster& roster : rosters)
        if (Has(b, roster.hook) && !(b->listed & roster.mark)) {
            b->listed |= roster.mark;
            roster.added.push_back(b);
        }
}

void Life::RunStarts() {
    // A start may make objects that start at once, but not without end.
    for (int round = 0; !starting.empty() && round < 100; ++round) {
        // The queue is emptied first, so behaviours enabled by these starts gather for the next
        // round and don't disturb the loop. What is left after 100 rounds waits for the next call.
        std::vector<Behaviour*> now;
        now.swap(starting);
        std::sort(now.begin(), now.end(), Before);
        // Cleared before any hook runs: one that is switched off before its turn is skipped below,
        // and Enter can queue it again when it is switched on.
        for (Behaviour* b : now) b->listed &= ~starting_mark;
        for (Behaviour* b : now) {
            if (!b->switched || b->started) continue;
            b->started = true;
            Guarded(b, "WhenStarted", [b] { b->WhenStarted(); });
        }
    }
}

void StartNow() { Life::RunStarts(); }

void Life::RunStage(Stage stage) {
    Roster& roster = rosters[stage];
    // Those that are off leave only here, and losing the mark lets Enter list them again. One
    // switched off and on between two rounds simply keeps its place.
    std::erase_if(roster.in, [&](Behaviour* b) {
        if (b->switched) return false;
        b->listed &= ~roster.mark;
        return true;
    });
    if (!roster.added.empty()) {
        // Only the newcomers are sorted, then merged into the list, which is in order already.
        // With ids 2 and 9 listed and 7 and 5 added, the result is 2, 5, 7, 9.
        std::sort(roster.added.begin(), roster.added.end(), Before);
        const auto old = std::ptrdiff_t(roster.in.size());
        roster.in.insert(roster.in.end(), roster.added.begin(), roster.added.end());
        std::inplace_merge(roster.in.begin(), roster.in.begin() + old, roster.in.end(), Before);
        roster.added.clear();
    }
    for (Behaviour* b : roster.in) {  // whoever is added meanwhile waits for the next round
        if (!b->switched || !b->started) continue;
        if (stage == step_stage && b->object()->Destroyed()) continue;  // a slow frame has several steps
        switch (stage) {
            case step_stage: Guarded(b, "EveryStep", [b] { b->EveryStep(); }); break;
            case frame_stage: Guarded(b, "EveryFrame", [b] { b->EveryFrame(); }); break;
            case late_stage: Guarded(b, "AfterFrames", [b] { b->AfterFrames(); }); break;
        }
    }
}

// Ending.

void Life::SetLeaving(Object* tree, bool above) {
    // An object leaves when it was asked to go itself or when something above it was. Passing
    // false for above, as the destroying methods do, works because they set asked first.
    const bool leaving = above || tree->asked;
    if (leaving == tree->leaving) return;
    tree->leaving = leaving;
    if (leaving && !tree->is_template) {
        // Copies, because the Leaving hooks may add or remove components and children. A child
        // moved elsewhere meanwhile is passed over below.
        const std::vector<Component*> components = tree->components;
        for (Component* c : components)
            if (c->attached) Guarded(c, "Leaving", [c] { c->Leaving(); });
    }
    const std::vector<Object*> children = tree->children;
    for (Object* child : children)
        if (child->parent == tree) SetLeaving(child, leaving);
}

void Life::DestroyLater(Thing* thing, float delay) {
    // Nothing is marked yet: asked and Leaving wait until DestroyDue calls this again with no
    // delay.
    if (delay > 0) {
        condemned_later.push_back({Link(thing), Time::Now() + delay});
        return;
    }
    if (auto* object = dynamic_cast<Object*>(thing)) {
        // A second request changes nothing, so Leaving isn't told twice and the object is queued
        // once.
        if (object->asked) return;
        object->asked = true;
        SetLeaving(object, false);
    } else if (auto* component = dynamic_cast<Component*>(thing)) {
        if (component->asked) return;
        component->asked = true;
        if (component->attached) Guarded(component, "Leaving", [=] { component->Leaving(); });
    }
    condemned.push_back({Link(thing), 0});
}

void Life::DestroyDue() {
    std::erase_if(condemned_later, [](const Condemned& c) {
        Thing* thing = ThingOf(c.link);
        // Rounding in the clock must not cost a whole step: something due at 2.0 goes at 1.999995
        // already, since hair adds 0.00001.
        if (thing && c.due > Clocks::now + Clocks::hair) return false;
        if (thing) DestroyLater(thing, 0);
        return true;
    });
    // Last hooks may condemn more things; these go in the next round of the same call. The limit
    // of 1000 rounds keeps hooks that do so without end from hanging the frame.
    for (int round = 0; !condemned.empty() && round < 1000; ++round) {
        std::vector<Condemned> now;
        now.swap(condemned);
        for (const Condemned& c : now) {
            Thing* thing = ThingOf(c.link);
            if (auto* object = dynamic_cast<Object*>(thing))
                Destroy(object);
            else if (thing)
                Destroy(static_cast<Component*>(thing));
        }
    }
}

void Life::Destroy(Object* tree) {
    // Stops a hook of this tree that destroys it again from starting the whole sequence anew.
    if (tree->ending || !Link(tree).Alive()) return;
    // With ending set, Mark finds the tree inactive whatever stands above it, so no hook can
    // switch it on again.
    tree->asked = tree->ending = true;
    SetLeaving(tree, false);
    std::vector<Component*> all;
    Mark(tree, false, all);
    all.clear();
    Collect(tree, all);  // also those whose switching off is still due further down the stack
    Apply(all);

    // The last hooks may still move parts of it elsewhere, or add some.
    for (bool more = true; more;) {
        more = false;
        all.clear();
        Collect(tree, all);
        for (Component* c : all) {
            // The list was collected before the hooks ran: a component may since be gone, or have
            // been moved out of the tree and so be spared.
            if (!c->created || !Link(c).Alive() || !c->owner->IsChildOf(tree)) continue;
            if (c->switched) {  // moved here on its way to being off
                Switch(c, false);
                more = true;
                continue;
            }
            c->created = c->started = false;  // whoever is moved away now begins anew
            if (Has(c, hook_destroyed)) {
                more = true;
                Guarded(c, "WhenDestroyed", [c] { static_cast<Behaviour*>(c)->WhenDestroyed(); });
            }
        }
    }
    if (!Link(tree).Alive()) return;  // one of them destroyed all of it, together with what lies above
    all.clear();
    Collect(tree, all);
    // Detached comes after the last WhenDestroyed in the tree, so those hooks still find their
    // neighbours attached.
    for (Component* c : all) {
        if (!c->attached) continue;
        c->attached = false;
        Guarded(c, "Detached", [c] { c->Detached(); });
        if (Has(c, hook_behaviour)) {
            RoutineRunner::Stop(static_cast<Behaviour*>(c), {});
            Calls::Cancel(static_cast<Behaviour*>(c), {});
        }
    }
    if (!Link(tree).Alive()) return;
    Part(tree);
    ForgetAll(tree);
    // Not deleted here, because the call may come from a method of one of these very components.
    dead_objects.push_back(tree);
}
void Life::ForgetAll(Object* tree) {
    tree->Forget();
    // Being off makes a RunStage that is going through its roster right now pass over them.
    for (Component* c : tree->components) c->Forget(), c->switched = false;
    for (Object* child : tree->children) ForgetAll(child);
}

void Life::Destroy(Component* c) {
    if (c->ending || !Link(c).Alive()) return;
    c->ending = true;
    // The same order as for a tree: disabled, destroyed, detached. After the hooks it looks
    // whether one of them has ended the component already.
    Switch(c, false);
    // WhenDestroyed goes only to those that had WhenCreated, not to a component whose object was
    // never active.
    if (std::exchange(c->created, false) && Has(c, hook_destroyed))
        Guarded(c, "WhenDestroyed", [c] { static_cast<Behaviour*>(c)->WhenDestroyed(); });
    if (!Link(c).Alive()) return;
    if (std::exchange(c->attached, false)) Guarded(c, "Detached", [c] { c->Detached(); });
    if (Has(c, hook_behaviour)) {
        RoutineRunner::Stop(static_cast<Behaviour*>(c), {});
        Calls::Cancel(static_cast<Behaviour*>(c), {});
    }
    if (!Link(c).Alive()) return;
    std::erase(c->owner->components, c);
    c->Forget();
    dead_components.push_back(c);
}

void Life::DestroyScene(bool all) {
    // Hooks may make new roots while the scene ends; they are caught in the next round, up to 100.
    for (int round = 0; round < 100; ++round) {
        std::vector<Object*> now;
        for (Object* root : roots)
            if (all || !root->kept) now.push_back(root);
        if (now.empty()) break;
        // Destroying one root may destroy another in the list, so each is checked by its link
        // before its pointer is used.
        std::vector<Link> links;
        for (Object* root : now) {
            links.emplace_back(root);
            // All go together: nobody is told any more whom the others stop touching.
            root->asked = true;
            SetLeaving(root, false);
        }
        for (std::size_t i = 0; i < now.size(); ++i)
            if (links[i].Alive()) Destroy(now[i]);
    }
}

void Life::Free(Object* tree) {
    for (Component* c : tree->components) delete c;
    for (Object* child : tree->children) Free(child);
    delete tree;
}
void Life::Bury() {
    if (dead_objects.empty() && dead_components.empty()) return;
    const auto gone = [](const Behaviour* b) { return !Link(b).Alive(); };
    // The lists must lose the dead before anything is deleted, because the check reads the
    // behaviours themselves.
    for (Roster& roster : rosters) {
        std::erase_if(roster.in, gone);
        std::erase_if(roster.added, gone);
    }
    std::erase_if(starting, gone);
    std::vector<Object*> objects;
    std::vector<Component*> components;
    // Taken over first, so whatever destructors may destroy waits for the next Bury.
    objects.swap(dead_objects);
    components.swap(dead_components);
    // These were taken out of their objects when they were destroyed, so Free doesn't meet them a
    // second time.
    for (Component* c : components) delete c;
    for (Object* o : objects) Free(o);
}

void Destroy(const Ref<Object>& object, float delay) {
    if (object) Life::DestroyLater(object.Get(), delay);
}
void Destroy(const Ref<Component>& component, float delay) {
    if (component) Life::DestroyLater(component.Get(), delay);
}
void DestroyNow(const Ref<Object>& object) {
    if (object) Life::Destroy(object.Get());
}
void KeepAcrossScenes(const Ref<Object>& object) {
    // DestroyScene looks at kept on roots only, so the object has to become one.
    object->SetParent(nullptr);
    Life::Keep(&*object);
}

void Object::Send(std::string_view method) { Send(method, nullptr); }
void Object::Send(std::string_view method, const Data& value) { Send(method, &value); }
void Object::Send(std::string_view method, const Data* value) {
    // A copy, since a called method may add or destroy components. The dead are skipped, and
    // components without such a method are passed over silently.
    const std::vector<Component*> now = components;
    for (Component* c : now) {
        if (!Link(c).Alive()) continue;
        void* self = c->info->from_component(c);
        if (const Method* found = c->info->FindMethod(method, self)) Guarded(c, method, [&] { found->call(self, value); });
    }
}

}  // namespace engine
