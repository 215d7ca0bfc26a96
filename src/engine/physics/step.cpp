/*
 * Takes the world through one step. Begin turns each solid's velocity or aim into a way and hands
 * it to Chipmunk as a velocity, the solver corrects it and reports contacts through Hit, and Move
 * puts the objects where Reach lets them go. Follow runs before and after, because effectors,
 * solver and touch search work on shapes that must match their objects. Touches are gathered and
 * told only once everything has moved.
 */
#include "engine/physics/world.h"

#include "engine/core/log.h"
#include "engine/physics/hard.h"

namespace engine {

namespace {

// What is left of a shape without its skin: resting against something doesn't count as being in its way.
Outline Core(const Shape* shape) {
    Outline core = shape->outline;
    Vec2 middle;
    for (int i = 0; i < core.count; ++i) middle += core.at[i] / float(core.count);
    // Takes off about two slops, but never more than a quarter; the lower bound on thin prevents a
    // division by zero. If slop were .01, a thin of .5 would keep .96.
    const float keep = 1 - std::min(.25f, 2 * slop / std::max(shape->thin, 1e-4f));
    for (int i = 0; i < core.count; ++i) core.at[i] = middle + (core.at[i] - middle) * keep;
    core.radius *= keep;
    return core;
}

// A mass out of range, or one that is no number, counts as 1, which keeps the division in Begin
// finite.
float Weight(const Body& body) { return body.mass > 1e-4f && body.mass < 1e9f ? body.mass : 1; }

}  // namespace

void PhysicsWorld::Step(float seconds) {
    // Kind is a public field, so a direct change is noticed here. Backwards, because turning
    // static takes the solid out of this list.
    for (std::size_t i = solids.size(); i-- > 0;)
        if (solids[i]->kind != solids[i]->body->kind) ChangeKind(solids[i], solids[i]->body->kind);
    TellExits();
    Follow();
    Push(seconds);
    for (Solid* solid : solids) Begin(solid, seconds);
    // Hit fills this during the solver's step, so it has to be emptied just before.
    found.clear();
    if (space) cpSpaceStep(space, seconds);
    for (Solid* solid : solids) Move(solid, seconds);
    Follow();
    for (Solid* solid : solids)
        for (Shape* shape : solid->shapes) FindTouches(shape);
    TakeTouches();
    TellExits();
    TellTouches(true);
    TellTouches(false);
    TellExits();
    MeasureWays();
}

void PhysicsWorld::Push(float seconds) {
    for (Effector* effector : effectors) {
        std::vector<Solid*> inside;
        for (const Shape* own = effector->object()->shapes; own; own = own->next) {
            if (!own->on) continue;
            Visit(own->low, own->high, {}, effector->layers, [&](const Shape* other) {
                if (Dynamic(other->solid) && other->solid != own->solid && MayTouch(own, other) && Overlap(own, other))
                    inside.push_back(other->solid);
            });
        }
        // A solid may be inside with several shapes, or in several colliders, yet is acted on once
        // per effector. Sorting by id rather than address keeps the order the same from run to
        // run.
        std::sort(inside.begin(), inside.end(), [](const Solid* a, const Solid* b) { return a->body->Id() < b->body->Id(); });
        inside.erase(std::unique(inside.begin(), inside.end()), inside.end());
        for (Solid* solid : inside) effector->Act(*solid->body, seconds);
    }
}

void PhysicsWorld::Begin(Solid* solid, float seconds) {
    Body& body = *solid->body;
    solid->start = solid->object->Position();
    // With damping .5 and a step of .02 the velocity keeps .99 of itself; a force of 10 on mass 2
    // then adds .1. The lower bound stops strong damping from reversing the motion.
    if (Dynamic(solid)) body.velocity = body.velocity * std::max(0.f, 1 - body.damping * seconds) + solid->force * (seconds / Weight(body));
    solid->force = {};
    if (!std::isfinite(solid->start.LengthSquared())) {
        LogOnce(LogKind::error, solid->object->Path() + " is nowhere: its position is no number");
        solid->object->SetPosition({});
        solid->start = {};
    }
    if (!(solid->start == solid->aimed_from)) solid->aimed = false;  // it has been put elsewhere
    // An aim is reached in a single step, however far it is.
    solid->way = solid->aimed ? solid->aim - solid->start : body.velocity * seconds;
    // Written as a negation so that a way which is no number fails too. The limit is a million
    // units in one step.
    if (!(solid->way.LengthSquared() < 1e12f)) {
        LogOnce(LogKind::error, solid->object->Path() + ": its velocity is no number, or beyond all bounds");
        solid->way = body.velocity = {};
    }
    if (!solid->hard) return;
    if (Dynamic(solid)) {
        const float mass = Weight(body);
        cpBodySetMass(solid->hard, mass);
        // An infinite moment keeps contacts from turning the body.
        cpBodySetMoment(solid->hard, body.turns ? mass * .2 : INFINITY);
    }
    cpBodySetPosition(solid->hard, ToHard(solid->start));
    // Derived from the way, so an aimed solid meets others at the speed that takes it to its aim:
    // .1 in .02 seconds is 5.
    cpBodySetVelocity(solid->hard, ToHard(solid->way / seconds));
    // The corners are already turned by Form. Starting from zero, the angle that Move reads back
    // is the turn of this step alone.
    cpBodySetAngle(solid->hard, 0);
    cpBodySetAngularVelocity(solid->hard, body.turns ? body.spin * pi / 180 : 0);
}

void PhysicsWorld::Move(Solid* solid, float seconds) {
    Body& body = *solid->body;
    float turn = body.spin * seconds;
    if (solid->hard && Dynamic(solid)) {
        // An aimed solid keeps its own velocity, since the solver's was only made up to reach the
        // aim.
        if (!solid->aimed) body.velocity = FromHard(cpBodyGetVelocity(solid->hard));
        // The space's own step leaves positions alone, see AddToSpace, so the move is worked out
        // here.
        cpBodyUpdatePosition(solid->hard, seconds);
        solid->way = Reach(solid, FromHard(cpBodyGetPosition(solid->hard)) - solid->start);
        if (body.turns) {
            body.spin = float(cpBodyGetAngularVelocity(solid->hard)) * 180 / pi;
            turn = float(cpBodyGetAngle(solid->hard)) * 180 / pi;
        }
    }
    solid->aimed = false;
    if (!(solid->way == Vec2())) solid->object->SetPosition(solid->start + solid->way);
    if (turn != 0) solid->object->SetLocalAngle(solid->object->LocalAngle() + turn);
}

// How far it gets before it meets something solid. The slow are only kept out of what doesn't give way; the rest is the solver's.
Vec2 PhysicsWorld::Reach(const Solid* solid, Vec2 way) {
    if (way == Vec2()) return way;
    float reach = 1;
    for (const Shape* own : solid->shapes) {
        if (!own->hard) continue;
        const Outline core = Core(own);
        // A way longer than the shape is thin could skip past something, so the fast are checked
        // against dynamic solids too. With thin .5, a way of .6 is fast and .3 is not.
        const bool fast = way.LengthSquared() > own->thin * own->thin;
        bool turned = true;
        const auto meet = [&](const Shape* other) {
            if (!other->hard || other->solid == solid || (Dynamic(other->solid) && !fast) || !MayTouch(own, other)) return;
            const Meeting meeting = Meet(other->outline, core);
            const Vec2 from = own->place - other->place;
            float fraction;
            Vec2 normal;
            if (!Cross(meeting, from, way, fraction, normal)) return;
            if (fraction > 0) {
                // The shape that is stopped first stops the whole solid: .7 and .4 give .4.
                reach = std::min(reach, fraction);
            } else if (const Vec2 out = GapTo(meeting, from).normal; Dot(way, out) < 0) {
                turned = turned || (fast && Dot(way, out) < -slop);
                // Only the part leading inwards goes: a way of (1, -1) against a normal of (0, 1)
                // becomes (1, 0).
                way -= out * Dot(way, out);  // pressed into it by others: no deeper
            }
        };
        // Turned aside at speed, it may now head for something that its first way passed by.
        for (int looks = 0; looks < 3 && std::exchange(turned, false); ++looks) {
            rest.Visit(own->low, own->high, way, meet);
            if (MeetsSwarm(own->object->layer)) swarming.Visit(own->low, own->high, way, meet);
        }
    }
    return way * reach;
}

// Chipmunk asks before it resolves a contact.
unsigned char PhysicsWorld::Hit(cpArbiter* arbiter, cpSpace*, void* data) {
    auto& world = *static_cast<PhysicsWorld*>(data);
    cpShape *first, *second;
    cpArbiterGetShapes(arbiter, &first, &second);
    auto *a = static_cast<Shape*>(cpShapeGetUserData(first)), *b = static_cast<Shape*>(cpShapeGetUserData(second));
    // Refusing makes Chipmunk drop the contact, so it neither pushes nor gets into found.
    if ((!Dynamic(a->solid) && !Dynamic(b->solid)) || !world.MayTouch(a, b)) return false;
    cpArbiterSetRestitution(arbiter, std::max(a->collider->bounce, b->collider->bounce));
    // Chipmunk's normal points from the first shape to the second; turned round, it points away
    // from b.
    Pairing touch{a, b, true, -FromHard(cpArbiterGetNormal(arbiter)), FromHard(cpArbiterGetPointA(arbiter, 0))};
    // The lower id always comes first, and the normal turns with the swap to stay away from b.
    if (b->id < a->id) std::swap(touch.a, touch.b), touch.normal = -touch.normal;
    world.found.push_back(touch);
    return true;
}

}  // namespace engine
