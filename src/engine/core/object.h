// The things in a scene: a tree of objects, each with a place and components that make it do something.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/class.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"

namespace engine {

class Object;
class Component;

// An object tree that was never started, waiting to be cloned. Its components can be read, called and written.
using Template = Ref<Object>;

// Layers decide what touches what. There are 32 numbers; the game names those that it uses. Whatever says nothing lies on 0.
void NameLayer(int layer, std::string name);
int LayerNamed(std::string_view name);  // -1 if there is none

class Object final : public Thing {
public:
    std::string name;
    std::string tag;  // empty: "Untagged" content
    int layer = 0;

    static Ref<Object> Make(std::string name, Ref<Object> parent = {});  // an empty one, at its parent's place

    // On and off. Off is also whatever lies below an object that is off.
    void SetActive(bool on);
    bool ActiveSelf() const;
    bool Active() const;
    bool IsTemplate() const;
    bool Destroyed() const;  // asked to go; works until the frame ends

    // The tree.
    Ref<Object> Parent() const;
    Ref<Object> Root() const;
    int ChildCount() const;
    Ref<Object> Child(int i) const;                 // inactive ones too; none beyond the end
    Ref<Object> Find(std::string_view path) const;  // "img/body"; inactive ones too; none if there is none
    void SetParent(Ref<Object> parent, bool keep_world = true);
    int SiblingIndex() const;
    void SetSiblingIndex(int i);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    bool IsChildOf(const Ref<Object>& other) const;  // itself counts
    std::string Path() const;                        // "/Canvas/text_score"

    // Its place. The world's axes: x to the right, y up.
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    Vec2 LocalPosition() const;
    void SetLocalPosition(Vec2 position);
    Rotation WorldRotation() const;
    void SetWorldRotation(Rotation rotation);
    Rotation LocalRotation() const;
    void SetLocalRotation(Rotation rotation);
    float Angle() const;         // of the world, [0, 360)
    void SetAngle(float angle);  // clears the world's flip
    float LocalAngle() const;
    void SetLocalAngle(float angle);  // keeps the flip
    void SetLocalFlip(bool flip);     // keeps the angle
    Vec2 LocalScale() const;
    void SetLocalScale(Vec2 scale);
    void SetLocalScale(float scale) { SetLocalScale({scale, scale}); }
    Vec2 WorldScale() const;  // as far as one can speak of it under turned parents
    Vec2 Right() const;       // (f ? -cos a : cos a, sin a)
    Vec2 Up() const;
    void Translate(Vec2 by) { SetPosition(Position() + by); }
    Vec2 ToWorld(Vec2 local) const;  // a point
    Vec2 ToLocal(Vec2 world) const;
    const Matrix& World() const {
        if (stale) Place();
        return world;
    }

    // Components, by class or interface, in the order in which they were added; objects in tree order.
    template <class T> Ref<T> Get() const;
    template <class T> std::vector<Ref<T>> GetAll() const;
    template <class T> Ref<T> GetInParents(bool inactive = false) const;   // itself first
    template <class T> Ref<T> GetInChildren(bool inactive = false) const;  // itself first
    template <class T> std::vector<Ref<T>> GetAllInChildren(bool inactive = false) const;
    template <class T> std::vector<Ref<T>> GetAllInParents(bool inactive = false) const;
    template <class T> Ref<T> Add();
    template <class T> Ref<T> GetOrAdd();
    Ref<Component> Get(std::string_view class_name) const;  // or of a class derived from it
    Ref<Component> Add(std::string_view class_name);        // none, with a line in the log, if there is no such class
    const std::vector<Component*>& Components() const { return components; }

    // Calls the method on every component that has one of that name.
    void Send(std::string_view method);
    void Send(std::string_view method, const Data& value);

private:
    friend class World;
    friend class PhysicsWorld;
    friend class Component;
    friend struct Life;
    Object();
    ~Object() override;
    // Whatever marks the world matrix as changed calls shapes_moved(shapes) if there are any.
    struct Shape* shapes = nullptr;  // of its colliders, which follow it
    struct Solid* solid = nullptr;   // of its body
    static inline void (*shapes_moved)(struct Shape* shapes) = nullptr;
    Component* AddComponent(const ClassInfo& info);
    void Send(std::string_view method, const Data* value);
    void Touch();        // its placement has changed
    void Place() const;  // works out the world matrix

    Object* parent = nullptr;
    std::vector<Object*> children;
    std::vector<Component*> components;
    int place = 0;  // among its siblings, where it was last seen
    Vec2 position, scale{1, 1};
    Rotation rotation;
    mutable Matrix world;
    mutable bool stale = true;  // whoever lies below a stale one is stale too
    bool active_self = true;
    bool active = false;  // together with all above it
    bool is_template = false;
    bool asked = false;    // to go
    bool leaving = false;  // it, or one above it
    bool ending = false;   // its last hooks run
    bool kept = false;     // survives a change of scene
};

// What an object consists of. Most are behaviours (behaviour.h).
class Component : public Thing {
public:
    Component();
    ~Component() override;

    Ref<Object> object() const;  // the one it belongs to
    const ClassInfo& Class() const;
    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    bool ActiveAndEnabled() const;

    // What nearly every line asks of its own object.
    const std::string& Name() const;
    const std::string& Tag() const;
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    template <class T> Ref<T> Get() const { return object()->template Get<T>(); }
    template <class T> Ref<T> GetInParents(bool inactive = false) const { return object()->template GetInParents<T>(inactive); }
    template <class T> Ref<T> GetInChildren(bool inactive = false) const { return object()->template GetInChildren<T>(inactive); }
    Ref<Object> Find(std::string_view path) const;  // among its object's children

protected:
    // For the engine's own kinds; behaviours have friendlier hooks.
    virtual void Attached() {}      // the object and all template values are known; not called in templates
    virtual void Detached() {}      // about to be gone
    virtual void Switched(bool) {}  // active and enabled, or no longer
    virtual void Leaving() {}       // Destroy was called for it, its object or one above: colliders leave contacts at once

private:
    friend class World;
    friend class Object;
    friend struct Life;
    friend class Calls;
    friend class RoutineRunner;
    Object* owner = nullptr;
    const ClassInfo* info = nullptr;
    bool enabled = true;
    bool switched = false;  // on, and its object active
    bool attached = false;
    bool counted = false;  // among the living of its class
    bool created = false;
    bool started = false;
    bool asked = false;       // to go
    bool ending = false;      // its last hooks run
    std::uint8_t listed = 0;  // in which stages' lists it stands
};

// A component beside or on what may be none.
template <class T, class U> Ref<T> PartOf(const Ref<U>& thing) { return thing ? thing->template Get<T>() : Ref<T>(); }

// Clones run their creation hooks before this answers; they start later. The clone of a template is active if the template is.
Ref<Object> Clone(const Ref<Object>& original, Ref<Object> parent = {});  // keeps the local placement
Ref<Object> Clone(const Ref<Object>& original, Vec2 position, Rotation rotation = {}, Ref<Object> parent = {});  // in the world
template <class T> Ref<T> Clone(const Ref<T>& original, Ref<Object> parent = {});
template <class T> Ref<T> Clone(const Ref<T>& original, Vec2 position, Rotation rotation = {}, Ref<Object> parent = {});

// At the end of the frame, or of the one in which the delay (game time) has passed. Nothing happens to none.
void Destroy(const Ref<Object>& object, float delay = 0);
void Destroy(const Ref<Component>& component, float delay = 0);
void DestroyNow(const Ref<Object>& object);
void KeepAcrossScenes(const Ref<Object>& object);  // with its whole tree; it becomes a root

// In the loaded scene and among what survives scenes: active objects only, in tree order.
Ref<Object> FindObject(std::string_view path);  // "/Canvas/text_score" from the root, "text_score" anywhere
Ref<Object> FindWithTag(std::string_view tag);
std::vector<Ref<Object>> FindAllWithTag(std::string_view tag);
template <class T> Ref<T> FindOfType(bool inactive = false);
template <class T> std::vector<Ref<T>> FindAllOfType(bool inactive = false);

}  // namespace engine

#include "engine/core/object_details.h"
