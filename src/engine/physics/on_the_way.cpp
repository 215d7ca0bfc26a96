#include "engine/physics/on_the_way.h"

#include "engine/core/frame_parts.h"
#include "engine/core/time.h"
#include "engine/physics/world.h"

namespace engine {

static constexpr float leap = 4, spin = 60;  // units and degrees: nothing gets that far in a step; it was put there

// What was changed for a picture.
static std::vector<std::pair<Object*, Matrix>> shown;
static std::vector<Object*> asleep;

void PhysicsWorld::RememberPlaces() {
    stepped = Time::Now();
    for (Solid* solid : solids) {
        const Object& o = *solid->object;
        solid->came_from = {o.parent, o.position, o.rotation, true};
    }
}

// What moves it from now on, between two steps, comes on top.
void PhysicsWorld::MeasureWays() {
    for (Solid* solid : solids) {
        const Object& o = *solid->object;
        Solid::Place& from = solid->came_from;
        solid->lag = {};
        solid->turn_lag = 0;
        if (!from.known) continue;  // it has only appeared in this step
        if (from.beside != o.parent) {
            const Vec2 place = from.beside ? from.beside->World() * from.position : from.position;
            from = {o.parent, o.parent ? o.parent->ToLocal(place) : place, o.rotation, true};
        }
        const Vec2 lag = from.position - o.position;
        if (lag.LengthSquared() < leap * leap) solid->lag = lag;
        const float turn = DeltaAngle(o.rotation.angle, from.rotation.angle);
        if (from.rotation.flip == o.rotation.flip && std::abs(turn) < spin) solid->turn_lag = turn;
    }
}

// By how much a picture shows it, and all that hangs on it, elsewhere than it is.
bool PhysicsWorld::Lag(const Solid* solid, Matrix& by) const {
    const Object& o = *solid->object;
    if ((solid->lag == Vec2() && solid->turn_lag == 0) || !solid->on || solid->came_from.beside != o.parent) return false;
    const float left = 1 - Clamp01(float(Time::Now() - stepped) / Time::step);
    const Matrix over = o.parent ? o.parent->World() : Matrix();
    const Vec2 off = over.Turn(solid->lag) * left;
    by = {1, 0, 0, 1, off.x, off.y};
    if (solid->turn_lag == 0) return true;
    const Vec2 at = o.Position();
    const bool mirrored = o.rotation.flip != (over.Determinant() < 0);
    by = Matrix::Of(at + off, (mirrored ? -solid->turn_lag : solid->turn_lag) * left, {1, 1}) * Matrix{1, 0, 0, 1, -at.x, -at.y};
    return true;
}

// Children first: they ask those above them where they are.
void PhysicsWorld::Show(Object* o, const Matrix& by) {
    if (o->stale) {
        if (!o->active) return asleep.push_back(o);
        o->Place();
    }
    for (Object* child : o->children) Show(child, by);
    shown.emplace_back(o, o->world);
    o->world = by * o->world;
}

void PhysicsWorld::ShowAll() {
    // In any order: one that hangs on another goes along with it, before its own way or after.
    Matrix by;
    for (const Solid* solid : solids)
        if (Lag(solid, by)) Show(solid->object, by);
}

void PhysicsWorld::Return() {
    for (std::size_t i = shown.size(); i-- > 0;) shown[i].first->world = shown[i].second;
    // Somebody may have looked where one of these is.
    const auto forget = [](const auto& again, Object* o) -> void {
        if (std::exchange(o->stale, true)) return;
        for (Object* child : o->children) again(again, child);
    };
    for (Object* o : asleep) forget(forget, o);
    shown.clear();
    asleep.clear();
}

Vec2 PhysicsWorld::Seen(const Object* object) const {
    Vec2 at = object->Position();
    Matrix by;
    for (const Object* o = object; o; o = o->parent)
        if (o->solid && Lag(o->solid, by)) at = by * at;
    return at;
}

void RememberPlaces() { PhysicsWorld::Get().RememberPlaces(); }
OnTheWay::OnTheWay() { PhysicsWorld::Get().ShowAll(); }
OnTheWay::~OnTheWay() { PhysicsWorld::Get().Return(); }
Vec2 OnTheWay::Seen(const Ref<Object>& object) { return PhysicsWorld::Get().Seen(&*object); }

}  // namespace engine
