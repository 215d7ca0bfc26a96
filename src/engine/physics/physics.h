// Bodies, colliders and questions about where they are. No gravity.
#pragma once

#include <span>
#include <vector>

#include "engine/core/object.h"

namespace engine {

using LayerMask = std::uint32_t;
constexpr LayerMask MaskOf(int layer) { return 1u << layer; }
template <class... More> constexpr LayerMask MaskOf(int layer, More... more) { return MaskOf(layer) | MaskOf(more...); }
inline constexpr LayerMask all_layers = ~0u;

// Bodies are told their velocity and keep it; what is solid still stops them.
class Body : public Component {
public:
    enum Kind { dynamic_body, kinematic_body, static_body };

    Kind kind = dynamic_body;
    float mass = 1;
    float damping = 0;   // share of the velocity lost a second
    bool turns = false;  // contacts may turn it

    Vec2 Velocity() const { return velocity; }
    void SetVelocity(Vec2 v);
    float Spin() const { return spin; }  // degrees a second
    void SetSpin(float degrees);
    void SetKind(Kind kind);
    bool IsKinematic() const { return kind == kinematic_body; }
    void SetKinematic(bool on) { SetKind(on ? kinematic_body : dynamic_body); }
    void MoveTo(Vec2 position);     // in the next step, meeting what lies between
    void AddImpulse(Vec2 impulse);  // velocity changes by impulse / mass
    void AddForce(Vec2 force);      // for the next step

protected:
    void Attached() override;
    void Detached() override;
    void Switched(bool on) override;

private:
    friend class PhysicsWorld;
    Vec2 velocity;
    float spin = 0;
    struct Solid* solid = nullptr;
};

// A shape that touches others. It belongs to the nearest body above it, or stands still.
class Collider : public Component {
public:
    bool trigger = false;  // notices others without stopping them
    Vec2 offset;
    float bounce = 0;  // of two, the greater counts

    void SetTrigger(bool on);
    void SetOffset(Vec2 offset);
    void SetBounce(float bounce);
    Ref<Body> GetBody() const;
    Rect Bounds() const;  // in the world, as it is now
    Vec2 Centre() const;
    bool Contains(Vec2 point) const;
    bool Touches(const Ref<Collider>& other) const;
    Vec2 ClosestPoint(Vec2 to) const;
    int Overlapping(std::span<Ref<Collider>> found, LayerMask layers = all_layers) const;

protected:
    void Attached() override;
    void Detached() override;
    void Switched(bool on) override;
    void Leaving() override;
    void Changed();  // size or place of the shape
    // Around the object's position, turned and scaled as the object is.
    virtual struct Outline Form(const Matrix& world) const = 0;

private:
    friend class PhysicsWorld;
    struct Shape* shape = nullptr;
};

class BoxCollider : public Collider {
public:
    Vec2 size{1, 1};
    void SetSize(Vec2 size);

protected:
    Outline Form(const Matrix& world) const override;
};
class CircleCollider : public Collider {
public:
    float radius = .5f;
    void SetRadius(float radius);

protected:
    Outline Form(const Matrix& world) const override;
};
class CapsuleCollider : public Collider {
public:
    Vec2 size{1, 2};  // round along the longer side
    void SetSize(Vec2 size);

protected:
    Outline Form(const Matrix& world) const override;
};

// Two solid colliders met.
struct Contact {
    Ref<Collider> own, other;
    Vec2 normal;  // away from the other
    Vec2 point;
    Ref<Object> OtherObject() const { return other->object(); }
};

// Pushes, or slows, whatever is inside the colliders of its object.
class Effector : public Component {
public:
    LayerMask layers = all_layers;

protected:
    void Switched(bool on) override;

private:
    friend class PhysicsWorld;
    virtual void Act(Body& on, float seconds) = 0;
};
class PointEffector : public Effector {
public:
    float force = 0;  // towards the centre where it is negative
    float variation = 0;
    bool fades = false;  // with the distance

private:
    void Act(Body& on, float seconds) override;
};
class AreaEffector : public Effector {
public:
    Vec2 force;
    float drag = 0;  // share of the velocity lost a second

private:
    void Act(Body& on, float seconds) override;
};

struct Hit {
    Ref<Collider> collider;
    Vec2 point, normal;
    float distance = 0;
    float fraction = 0;  // of the way asked for
    explicit operator bool() const { return bool(collider); }
    Ref<Object> object() const { return collider ? collider->object() : Ref<Object>(); }
};

// Questions. Triggers count; everything is seen as it is now. Nearest first, then the one made earlier. They answer how many
// they wrote into the buffer.
struct Physics {
    static Hit Ray(Vec2 from, Vec2 direction, float distance, LayerMask layers = all_layers);
    static int RayAll(Vec2 from, Vec2 direction, float distance, std::span<Hit> hits, LayerMask layers = all_layers);
    static Hit Line(Vec2 from, Vec2 to, LayerMask layers = all_layers);
    static Hit CircleCast(Vec2 from, float radius, Vec2 direction, float distance, LayerMask layers = all_layers);
    static int CircleCastAll(Vec2 from, float radius, Vec2 direction, float distance, std::span<Hit> hits, LayerMask layers = all_layers);
    static Hit BoxCast(Vec2 from, Vec2 size, float angle, Vec2 direction, float distance, LayerMask layers = all_layers);
    static Ref<Collider> OverlapCircle(Vec2 centre, float radius, LayerMask layers = all_layers);
    static int OverlapCircleAll(Vec2 centre, float radius, std::span<Ref<Collider>> found, LayerMask layers = all_layers);
    static Ref<Collider> OverlapBox(Vec2 centre, Vec2 size, float angle = 0, LayerMask layers = all_layers);
    static int OverlapBoxAll(Vec2 centre, Vec2 size, float angle, std::span<Ref<Collider>> found, LayerMask layers = all_layers);
    static Ref<Collider> OverlapPoint(Vec2 point, LayerMask layers = all_layers);
    static int OverlapPointAll(Vec2 point, std::span<Ref<Collider>> found, LayerMask layers = all_layers);

    // The same without a buffer, where speed doesn't matter.
    static std::vector<Hit> RayList(Vec2 from, Vec2 direction, float distance, LayerMask layers = all_layers);
    static std::vector<Hit> CircleCastList(Vec2 from, float radius, Vec2 direction, float distance, LayerMask layers = all_layers);
    static std::vector<Ref<Collider>> OverlapCircleList(Vec2 centre, float radius, LayerMask layers = all_layers);
    static std::vector<Ref<Collider>> OverlapBoxList(Vec2 centre, Vec2 size, float angle = 0, LayerMask layers = all_layers);

    static void Ignore(const Ref<Collider>& a, const Ref<Collider>& b, bool ignore = true);
    static bool LayersTouch(int a, int b);
    static void SetLayersTouch(int a, int b, bool touch);
    // The layer of the many small things that mostly don't touch each other. Filed apart, they stay out of everybody's way.
    static void SetSwarm(int layer);
};

}  // namespace engine
