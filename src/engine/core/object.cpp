/*
 * Keeps the tree of objects, their placement and their components, and searches them. What changes
 * life or activity is passed on to Life, which also holds the list of roots. World matrices are
 * worked out on demand: a setter marks an object and all below it as stale through Touch, and the
 * next World() calls Place, which asks the parent first. The walks and finds go through Life::Walk
 * and stop as soon as a visitor returns true.
 */
#include "engine/core/object.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "engine/core/life.h"
#include "engine/core/log.h"

namespace engine {

CLASS(Component, void) {}
CLASS(Behaviour, Component) {}

// Made at the first call, so layers can be named even while other globals are being set up.
static std::array<std::string, 32>& LayerNames() {
    static std::array<std::string, 32> names;
    return names;
}
// at() throws std::out_of_range for a layer outside 0 to 31.
void NameLayer(int layer, std::string name) { LayerNames().at(layer) = std::move(name); }
int LayerNamed(std::string_view name) {
    const auto& names = LayerNames();
    const auto found = name.empty() ? names.end() : std::find(names.begin(), names.end(), name);
    // Layers without a name hold an empty string, so an empty name must be refused above or it
    // would match one of them. Of two layers with the same name the lower wins.
    return found == names.end() ? -1 : int(found - names.begin());
}

Object::Object() = default;
Object::~Object() = default;

Ref<Object> Object::Make(std::string name, Ref<Object> parent) {
    Object* made = Life::New(std::move(name), parent.Get(), parent && parent->is_template);
    Life::Begin(made);
    return made;
}

// On and off.

void Object::SetActive(bool on) {
    if (active_self == on) return;
    active_self = on;
    // active_self is this object's own switch. Life gets told whether everything above is on, and
    // a root has nothing above that could be off.
    Life::SetActive(this, !parent || parent->active);
}
bool Object::ActiveSelf() const { return active_self; }
bool Object::Active() const { return active; }
bool Object::IsTemplate() const { return is_template; }
// Also true if only an object above was asked to go.
bool Object::Destroyed() const { return leaving; }

// The tree.

Ref<Object> Object::Parent() const { return parent; }
Ref<Object> Object::Root() const {
    const Object* o = this;
    while (o->parent) o = o->parent;
    return const_cast<Object*>(o);
}
int Object::ChildCount() const { return int(children.size()); }
Ref<Object> Object::Child(int i) const { return i >= 0 && i < int(children.size()) ? children[i] : nullptr; }
// Takes one part per slash. Empty parts are skipped, so "/a//b" is "a/b", and ".." goes up. Of
// several children with the same name the first is taken, and the search doesn't come back to try
// the others.
Ref<Object> Object::Find(std::string_view path) const {
    const Object* at = this;
    while (!path.empty()) {
        const std::size_t end = path.find('/');
        const std::string_view part = path.substr(0, end);
        path = end == path.npos ? std::string_view() : path.substr(end + 1);
        if (part.empty()) continue;
        const Object* next = nullptr;
        if (part == "..")
            next = at->parent;
        else
            for (const Object* child : at->children)
                if (child->name == part) {
                    next = child;
                    break;
                }
        if (!next) return {};
        at = next;
    }
    // A path that ends where it began, such as "" or "a/..", counts as none.
    return at == this ? nullptr : const_cast<Object*>(at);
}

// Does nothing if the parent stays the same or the object is no longer alive. The old world
// placement and flags have to be read before Life::Part, since afterwards the old parents can't be
// asked.
void Object::SetParent(Ref<Object> to, bool keep_world) {
    Object* above = to.Get();
    if (above == parent || !Link(this).Alive()) return;
    if (above && above->IsChildOf(this)) throw std::runtime_error(Path() + " can't move below itself");
    const Matrix was = World();
    const bool world_flip = WorldRotation().flip;
    const bool was_leaving = leaving;

    // Whoever leaves a tree that survives a change of scene goes on surviving; whoever enters one shares its lot.
    const bool keeps = Root()->kept;
    Life::Part(this);
    Life::Join(this, above);
    // Only a root carries this flag; those below are judged by their root's.
    kept = !above && keeps;

    if (keep_world) {
        const Matrix over = above ? above->World() : Matrix();
        // If something above is scaled to zero, no local placement can restore the old one, and
        // the local values stay as they are.
        if (over.Determinant() != 0) {
            // Flips combine as exclusive or, so the local flip is set exactly when the world's and
            // the new parent's differ.
            rotation.flip = (above && above->WorldRotation().flip) != world_flip;
            // The local matrix that gives the old world matrix under the new parent. It is taken
            // apart below into flip, angle and scale.
            Matrix b = over.Inverse() * was;
            position = {b.x, b.y};
            // Undoes the flip, which negates the x part of both columns, so that only turn and
            // scale are left.
            if (rotation.flip) b.a = -b.a, b.c = -b.c;
            // Lengths lose the signs of the scale, so they are taken from the old scale. If their
            // product contradicts the determinant, x changes its sign.
            Vec2 sign{scale.x < 0 ? -1.f : 1.f, scale.y < 0 ? -1.f : 1.f};
            if (sign.x * sign.y * b.Determinant() < 0) sign.x = -sign.x;
            // The first column points along the x axis times the sign of its scale. For scale -2
            // unturned it is (-2, 0); times -1 that is (2, 0), so the angle is 0 and the scale
            // stays -2.
            rotation.angle = Normalize360(Atan2(sign.x * b.b, sign.x * b.a));
            scale = Vec2{Vec2{b.a, b.b}.Length(), Vec2{b.c, b.d}.Length()} * sign;
        }
    }
    Touch();
    // It was leaving only because of an object above it, wasn't asked to go itself, and the new
    // parent stays: the move rescues it.
    const bool saved = was_leaving && !asked && !(above && above->leaving);
    Life::SetLeaving(this, above && above->leaving);
    if (saved) Life::SetActive(this, false);           // its colliders have left already: it goes off and on again
    Life::SetActive(this, !parent || parent->active);  // a hook may have moved it on
}
// The stored place is only a hint, as siblings may have moved since. It is checked first and
// searched for anew if wrong. An object missing from the list gets the list's size.
int Object::SiblingIndex() const {
    const auto& siblings = Life::Siblings(this);
    if (place < int(siblings.size()) && siblings[place] == this) return place;
    const auto at = std::find(siblings.begin(), siblings.end(), this);
    const_cast<Object*>(this)->place = int(at - siblings.begin());
    return place;
}
void Object::SetSiblingIndex(int i) {
    auto& siblings = Life::Siblings(this);
    const int was = SiblingIndex();
    if (was >= int(siblings.size())) return;
    // Clamped to the last index, which after the erase is the end of the shorter list and still
    // valid for the insert. The other siblings' hints are left to SiblingIndex to correct.
    i = std::clamp(i, 0, int(siblings.size()) - 1);
    siblings.erase(siblings.begin() + was);
    siblings.insert(siblings.begin() + i, this);
    place = i;
}
void Object::SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }
bool Object::IsChildOf(const Ref<Object>& other) const {
    for (const Object* o = this; o; o = o->parent)
        if (o == other.Get()) return true;
    return false;
}
std::string Object::Path() const { return (parent ? parent->Path() : std::string()) + "/" + name; }

// Its place.

void Object::Touch() {
    // Whoever lies below a stale one was told already, and nobody has looked since.
    if (stale) return;
    stale = true;
    // The hook isn't checked, so it must be set before an object gets shapes.
    if (shapes) shapes_moved(shapes);
    for (Object* child : children) child->Touch();
}
void Object::Place() const {
    const Matrix local = Matrix::Of(position, rotation, scale);
    // Asking the parent through World() refreshes everything above first. So a fresh object never
    // has a stale parent, which Touch needs in order to stop early.
    world = parent ? parent->World() * local : local;
    stale = false;
}
Vec2 Object::Position() const {
    const Matrix& m = World();
    return {m.x, m.y};
}
void Object::SetPosition(Vec2 to) { SetLocalPosition(parent ? parent->ToLocal(to) : to); }
Vec2 Object::LocalPosition() const { return position; }
void Object::SetLocalPosition(Vec2 to) {
    if (position == to) return;
    position = to;
    Touch();
}
// Composed from rotations, not read from the matrix, where a negative scale could not be told from
// a flip.
Rotation Object::WorldRotation() const { return parent ? parent->WorldRotation() * rotation : rotation; }
void Object::SetWorldRotation(Rotation to) { SetLocalRotation(parent ? parent->WorldRotation().Inverse() * to : to); }
Rotation Object::LocalRotation() const { return rotation; }
void Object::SetLocalRotation(Rotation to) {
    // Before the comparison, so that 360 on an object at 0 is no change.
    to.angle = Normalize360(to.angle);
    if (rotation == to) return;
    rotation = to;
    Touch();
}
float Object::Angle() const { return WorldRotation().angle; }
void Object::SetAngle(float angle) { SetWorldRotation({angle, false}); }
float Object::LocalAngle() const { return rotation.angle; }
void Object::SetLocalAngle(float angle) { SetLocalRotation({angle, rotation.flip}); }
void Object::SetLocalFlip(bool flip) { SetLocalRotation({rotation.angle, flip}); }
Vec2 Object::LocalScale() const { return scale; }
void Object::SetLocalScale(Vec2 to) {
    if (scale == to) return;
    scale = to;
    Touch();
}
Vec2 Object::WorldScale() const {
    if (!parent) return scale;
    // Turns the world matrix back by the world rotation and reads the diagonal. A child turned by
    // 90 degrees below a parent scaled {2, 1} gives {1, 2}. Any skew is left out.
    const Matrix m = Matrix::Of({}, WorldRotation().Inverse(), {1, 1}) * World();
    return {m.a, m.d};
}
Vec2 Object::Right() const { return WorldRotation() * Vec2{1, 0}; }
Vec2 Object::Up() const { return WorldRotation() * Vec2{0, 1}; }
Vec2 Object::ToWorld(Vec2 local) const { return World() * local; }
Vec2 Object::ToLocal(Vec2 to) const { return World().Inverse() * to; }

// Components.

Component* Object::AddComponent(const ClassInfo& info) {
    // Throws, whereas Add by name logs an unknown class and returns none.
    if (!info.make_component || !Link(this).Alive()) throw std::runtime_error(info.name + " can't be added to " + Path());
    Component* made = Life::NewComponent(this, info);
    Life::Begin(made);
    return made;
}
Ref<Component> Object::Get(std::string_view class_name) const {
    const ClassInfo* info = ClassInfo::Find(class_name);
    if (info)
        for (Component* c : components)
            if (c->info->Is(*info)) return c;
    return {};
}
Ref<Component> Object::Add(std::string_view class_name) {
    const ClassInfo* info = ClassInfo::Find(class_name);
    if (info && info->make_component) return AddComponent(*info);
    LogError(Path() + ": there is no component named \"" + std::string(class_name) + "\"");
    return {};
}

// Life::making must be set before a component is constructed; thus its object is known already in
// the constructors of derived classes.
Component::Component() : owner(Life::making) {}
Component::~Component() {
    // Only a component that was counted in is counted out.
    if (counted) Life::Count(*info, false);
}

Ref<Object> Component::object() const { return owner; }
const ClassInfo& Component::Class() const { return *info; }
void Component::SetEnabled(bool on) {
    if (enabled == on) return;
    enabled = on;
    // In a template the flag is only stored and nothing is switched.
    if (owner && !owner->is_template) Life::Switch(this, on && owner->active);
}
bool Component::ActiveAndEnabled() const { return enabled && owner->active; }
const std::string& Component::Name() const { return owner->name; }
const std::string& Component::Tag() const { return owner->tag; }
Vec2 Component::Position() const { return owner->Position(); }
void Component::SetPosition(Vec2 position) { owner->SetPosition(position); }
Ref<Object> Component::Find(std::string_view path) const { return owner->Find(path); }

namespace details {

// A visitor may add and remove what it walks over.
void WalkDown(const Object& from, bool inactive, const std::function<bool(Component*)>& visit) {
    Life::Walk(&from, inactive, [&](const Object* o) {
        // The size is read anew at each step, since a visitor may change the list. An iterator
        // would not survive that.
        for (std::size_t i = 0; i < o->Components().size(); ++i)
            if (visit(o->Components()[i])) return true;
        return false;
    });
}
void WalkUp(const Object& from, bool inactive, const std::function<bool(Component*)>& visit) {
    // Held as a Ref, as the visitor may do away with the object. An inactive one is passed over,
    // but the walk goes on above it.
    for (Ref<Object> o = const_cast<Object*>(&from); o; o = o->Parent()) {
        if (!inactive && !o->Active()) continue;
        for (std::size_t i = 0; i < o->Components().size(); ++i)
            if (visit(o->Components()[i])) return;
    }
}
void WalkScene(bool inactive, const std::function<bool(Component*)>& visit) {
    // By index for the same reason: a visitor may add roots.
    for (std::size_t r = 0; r < Life::roots.size(); ++r) {
        const bool found = Life::Walk(Life::roots[r], inactive, [&](const Object* o) {
            for (std::size_t i = 0; i < o->Components().size(); ++i)
                if (visit(o->Components()[i])) return true;
            return false;
        });
        if (found) return;
    }
}
Ref<Object> OwnerOf(Thing* component) {
    auto* c = dynamic_cast<Component*>(component);
    return c ? c->object() : nullptr;
}
// The component must belong to an object, because the owner is used unchecked.
int PlaceOf(Thing* component) {
    const auto& all = OwnerOf(component)->Components();
    return int(std::find(all.begin(), all.end(), component) - all.begin());
}

}  // namespace details

Ref<Object> FindObject(std::string_view path) {
    const bool rooted = !path.empty() && path[0] == '/';
    if (rooted) path.remove_prefix(1);
    const std::size_t end = path.find('/');
    // "/Canvas/text_score" splits into "Canvas", which only a root may match, and "text_score",
    // which Find looks up below it.
    const std::string_view first = path.substr(0, end), rest = end == path.npos ? std::string_view() : path.substr(end + 1);
    Ref<Object> found;
    const auto visit = [&](const Object* o) {
        if (o->name != first) return false;
        found = rest.empty() ? const_cast<Object*>(o) : o->Find(rest);
        // Find also returns inactive objects. Such a hit is dropped and the search goes on with
        // the next object named like the first part.
        if (found && !found->Active()) found = nullptr;
        return bool(found);
    };
    for (const Object* root : Life::roots) {
        // A rooted path looks at the root alone, so its activity is tested here instead of by
        // Life::Walk.
        if (rooted ? root->Active() && visit(root) : Life::Walk(root, false, visit)) break;
    }
    return found;
}
Ref<Object> FindWithTag(std::string_view tag) {
    Ref<Object> found;
    for (const Object* root : Life::roots)
        if (Life::Walk(root, false, [&](const Object* o) {
                if (o->tag == tag) found = const_cast<Object*>(o);
                return o->tag == tag;
            }))
            break;
    return found;
}
std::vector<Ref<Object>> FindAllWithTag(std::string_view tag) {
    std::vector<Ref<Object>> found;
    for (const Object* root : Life::roots)
        Life::Walk(root, false, [&](const Object* o) {
            if (o->tag == tag) found.push_back(const_cast<Object*>(o));
            // Never stops the walk, so that all matches are gathered, root after root.
            return false;
        });
    return found;
}

}  // namespace engine
