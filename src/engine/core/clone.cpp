/*
 * Clones an object together with its components and children. Life::Copy works in two passes: the
 * first builds the whole tree and notes which copy stands for which original, the second copies
 * the component fields with those notes at hand, so that links within the tree can be led to the
 * copies. Both Clone functions then join the new tree to its parent and call Life::Begin last.
 */
#include <algorithm>
#include <stdexcept>

#include "engine/core/life.h"

namespace engine {

namespace {

// Which part of the clone stands for which part of the original.
class Copies : public Remap {
public:
    void Begin() { by_original.clear(), pairs.clear(); }
    void Note(const Thing* original, Thing* copy) { by_original.push_back({Link(original).id, copy}); }
    void Sort() { std::ranges::sort(by_original, {}, &Entry::original); }  // when all are noted
    // A binary search, so Sort must have run since the last Note. A dead link and a link to
    // something outside the cloned tree both give null.
    Thing* Find(const Link& link) const override {
        if (!link.Alive()) return nullptr;
        const auto found = std::ranges::lower_bound(by_original, link.id, {}, &Entry::original);
        return found != by_original.end() && found->original == link.id ? found->copy : nullptr;
    }
    std::vector<std::pair<const Component*, Component*>> pairs;

private:
    struct Entry {
        std::uint64_t original;  // its id
        Thing* copy;
    };
    std::vector<Entry> by_original;
};

}  // namespace

Object* Life::Copy(const Object* original, bool is_template) {
    // One table serves each call and keeps its memory in between. Begin empties it, so a second
    // Copy must not start before the first has finished.
    static Copies& copies = *new Copies;
    copies.Begin();
    const auto build = [&](const auto& again, const Object* from) -> Object* {
        auto* to = new Object;
        copies.Note(from, to);
        to->name = from->name;
        to->tag = from->tag;
        to->layer = from->layer;
        to->position = from->position;
        to->rotation = from->rotation;
        to->scale = from->scale;
        to->active_self = from->active_self;
        to->is_template = is_template;
        to->components.reserve(from->components.size());
        for (const Component* c : from->components) {
            Component* made = NewComponent(to, *c->info);
            made->enabled = c->enabled;
            copies.Note(c, made);
            copies.pairs.emplace_back(c, made);
        }
        to->children.reserve(from->children.size());
        for (const Object* child : from->children) {
            Object* made = again(again, child);
            made->parent = to;
            // Taken before push_back, so it is the child's own index: 0 for the first, 1 for the
            // second.
            made->place = int(to->children.size());
            to->children.push_back(made);
        }
        return to;
    };
    Object* made = build(build, original);
    copies.Sort();
    // Fields wait until the whole tree stands and is sorted, since a component may link to one
    // built after it.
    for (const auto& [from, to] : copies.pairs) {
        const ClassInfo& info = *from->info;
        info.Copy(info.from_component(const_cast<Component*>(from)), info.from_component(to), &copies);
    }
    return made;
}

namespace {

Object* CopyTo(const Ref<Object>& original, Object* parent) {
    Object* made = Life::Copy(&*original, parent && parent->IsTemplate());
    made->name += "(Clone)";
    Life::Join(made, parent);
    return made;
}

}  // namespace

Ref<Object> Clone(const Ref<Object>& original, Ref<Object> parent) {
    Object* made = CopyTo(original, parent.Get());
    // The Ref is taken before Life::Begin, and the raw pointer isn't used afterwards.
    const Ref<Object> clone = made;
    Life::Begin(made);
    return clone;
}
Ref<Object> Clone(const Ref<Object>& original, Vec2 position, Rotation rotation, Ref<Object> parent) {
    Object* made = CopyTo(original, parent.Get());
    made->SetPosition(position);
    made->SetWorldRotation(rotation);
    const Ref<Object> clone = made;
    Life::Begin(made);
    return clone;
}

}  // namespace engine
