/*
 * Ties bodies, colliders and effectors to PhysicsWorld: attaching, detaching and switching are
 * passed on to it, and setters of a collider's form or trigger also mark its shape as changed.
 * Form gives an outline that is turned and scaled but relative to the object's position, so Bounds
 * adds that position and the queries hand over the difference of two positions. Effectors act on a
 * body through its force and velocity.
 */
#include "engine/physics/world.h"

namespace engine {

using BodyKind = Body::Kind;
ENUM(BodyKind) { VALUES(dynamic_body, kinematic_body, static_body); }
CLASS(Body, Component) { FIELDS(kind, mass, damping, turns); }
CLASS(Collider, Component) { FIELDS(trigger, offset, bounce); }
CLASS(BoxCollider, Collider) { FIELDS(size); }
CLASS(CircleCollider, Collider) { FIELDS(radius); }
CLASS(CapsuleCollider, Collider) { FIELDS(size); }
CLASS(Effector, Component) { FIELDS(layers); }
CLASS(PointEffector, Effector) { FIELDS(force, variation, fades); }
CLASS(AreaEffector, Effector) { FIELDS(force, drag); }

// Bodies.

void Body::Attached() { PhysicsWorld::Get().Attach(this); }
void Body::Detached() { PhysicsWorld::Get().Detach(this); }
void Body::Switched(bool on) {
    if (solid) PhysicsWorld::Get().Switch(solid, on);
}

// NaN fails the comparison as well and becomes 0.
void Body::SetSpin(float degrees) { spin = std::abs(degrees) < 1e9f ? degrees : 0; }
void Body::SetVelocity(Vec2 v) { velocity = v; }
void Body::SetKind(Kind to) {
    // Compared with the solid's own kind, and the world is told while the body's kind still holds
    // the old value.
    if (solid && to != solid->kind) PhysicsWorld::Get().ChangeKind(solid, to);
    kind = to;
}
// Only notes the aim and where the object stood; nothing moves here, and a second call replaces
// the first.
void Body::MoveTo(Vec2 position) {
    if (!solid) return;
    solid->aim = position, solid->aimed_from = solid->object->Position();
    solid->aimed = true;
}
void Body::AddImpulse(Vec2 impulse) {
    // Changes the velocity at once: 6 on a mass of 2 adds 3. AddForce adds up on the solid
    // instead.
    if (kind == dynamic_body && mass > 0) velocity += impulse / mass;
}
void Body::AddForce(Vec2 force) {
    if (solid && kind == dynamic_body) solid->force += force;
}

// Colliders.

void Collider::Attached() { PhysicsWorld::Get().Attach(this); }
void Collider::Detached() { PhysicsWorld::Get().Detach(this); }
void Collider::Switched(bool on) {
    if (shape) PhysicsWorld::Get().Switch(shape, on);
}
void Collider::Leaving() { Switched(false); }
void Collider::Changed() {
    if (!shape) return;
    shape->changed = true;
    PhysicsWorld::Get().Note(shape);
}

void Collider::SetTrigger(bool on) { trigger = on, Changed(); }
void Collider::SetOffset(Vec2 to) { offset = to, Changed(); }
void Collider::SetBounce(float to) { bounce = to; }
void BoxCollider::SetSize(Vec2 to) { size = to, Changed(); }
void CircleCollider::SetRadius(float to) { radius = to, Changed(); }
void CapsuleCollider::SetSize(Vec2 to) { size = to, Changed(); }

namespace {

Outline Placed(const Matrix& world, Vec2 offset, const Outline& local, float radius) {
    Outline placed;
    const bool mirrored = world.Determinant() < 0;  // its corners would run the other way round
    // When mirrored, a box is read as corners 3, 2, 1, 0, because the normals in outline.cpp count
    // on counterclockwise corners.
    for (int i = 0; i < local.count; ++i) placed.Add(world.Turn(offset + local.at[mirrored ? local.count - 1 - i : i]));
    placed.radius = radius;
    return placed;
}

}  // namespace

Outline BoxCollider::Form(const Matrix& world) const {
    const Outline placed = Placed(world, offset, BoxOutline(size), 0);
    // Corners that are pressed together leave sides without a direction, so a square of .001 at
    // the turned offset takes their place.
    if (std::abs(world.Determinant()) > 1e-6f) return placed;
    Outline flat = BoxOutline({});  // scaled down to nothing
    for (int i = 0; i < flat.count; ++i) flat.at[i] += world.Turn(offset);
    return flat;
}
Outline CircleCollider::Form(const Matrix& world) const {
    // A circle stays round under uneven scale and takes the larger: radius .5 scaled by 2 and 3
    // becomes 1.5.
    const float scale = std::max(Vec2{world.a, world.b}.Length(), Vec2{world.c, world.d}.Length());
    return Placed(world, offset, CircleOutline(0), std::abs(radius) * scale);
}
Outline CapsuleCollider::Form(const Matrix& world) const {
    const float across = Vec2{world.a, world.b}.Length(), up = Vec2{world.c, world.d}.Length();
    const bool upright = size.y * up > size.x * across;
    // thick is in world units, half and straight in local ones, as Placed scales the ends but not
    // the radius. Size 1 by 3 scaled by 2 gives thick 1, half 1.5 and straight 1.5 - 1/2 = 1: the
    // ends lie 2 from the middle, and the whole is 6 high.
    const float thick = (upright ? size.x * across : size.y * up) / 2, half = (upright ? size.y : size.x) / 2;
    const float straight = half - thick / std::max(upright ? up : across, 1e-6f);
    Outline local;
    const Vec2 end = upright ? Vec2{0, straight} : Vec2{straight, 0};
    local.Add(-end);
    // Ends that nearly fall together make it a circle, with one corner in the middle.
    if (straight > 1e-4f)
        local.Add(end);
    else
        local.at[0] = {};
    return Placed(world, offset, local, thick);
}

Ref<Body> Collider::GetBody() const { return object()->GetInParents<Body>(true); }

Rect Collider::Bounds() const {
    const Matrix& world = object()->World();
    Vec2 low, high;
    Extent(Form(world), low, high);
    return {low.x + world.x, low.y + world.y, high.x - low.x, high.y - low.y};
}
Vec2 Collider::Centre() const { return object()->World() * offset; }

// The point goes in as a circle without a radius.
bool Collider::Contains(Vec2 point) const { return Inside(Meet(Form(object()->World()), CircleOutline(0)), point - Position()); }
bool Collider::Touches(const Ref<Collider>& other) const {
    return Inside(Meet(Form(object()->World()), other->Form(other->object()->World())), other->Position() - Position());
}
// A point inside or on the edge is its own answer. For a circle of radius 1 and a point 3 from its
// centre the gap is 2, which leads back to the rim.
Vec2 Collider::ClosestPoint(Vec2 to) const {
    const Gap gap = GapTo(Meet(Form(object()->World()), CircleOutline(0)), to - Position());
    return gap.distance > 0 ? to - gap.normal * gap.distance : to;
}

// Effectors.

void Effector::Switched(bool on) { PhysicsWorld::Get().Switch(this, on); }

void PointEffector::Act(Body& on, float) {
    const Vec2 away = on.Position() - Position();
    const float distance = away.Length();
    // Of its own, so that gusts don't disturb other draws.
    static std::uint32_t gust = 1;
    gust = gust * 1664525u + 1013904223u;
    // The upper 24 bits make a share from 0 to just under 1, so the variation is added on top of
    // force, not spread around it.
    const float now = force + variation * (float(gust >> 8) / float(1 << 24));
    // A fading force is halved at 2 units; the floor of .25 holds it to four times its strength
    // close by.
    on.AddForce(away.Normalized() * (fades ? now / std::max(distance, .25f) : now));
}

void AreaEffector::Act(Body& on, float seconds) {
    on.AddForce(force);
    // Drag 2 over .02 seconds leaves .96 of the velocity; the floor of 0 keeps strong drag from
    // turning it round.
    on.SetVelocity(on.Velocity() * std::max(0.f, 1 - drag * seconds));
}

}  // namespace engine
