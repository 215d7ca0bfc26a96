/*
 * Keeps the records of colliders and bodies, and what Chipmunk knows of them, in line with the
 * objects. Attach and Detach make and free a Shape or Solid, and Switch brings it into play or
 * takes it out. Changes merely put a shape on the moved list through Note; Follow later has Fit
 * work out its owner, outline and bounds and file it for searching. Solid shapes also get a
 * counterpart in a Chipmunk space, which exists only while there are some.
 */
#include "engine/physics/world.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <utility>

#include "engine/core/frame_parts.h"
#include "engine/core/log.h"
#include "engine/physics/hard.h"

namespace engine {

PhysicsWorld& PhysicsWorld::Get() {
    static PhysicsWorld* const world = new PhysicsWorld;  // the last colliders go after everything static
    return *world;
}

void StepPhysics(float seconds) { PhysicsWorld::Get().Step(seconds); }
void TellOfExits() { PhysicsWorld::Get().TellExits(); }

PhysicsWorld::PhysicsWorld() {
    std::fill(std::begin(touches), std::end(touches), all_layers);
    // Objects hand over the head of their list of shapes. They are only noted here, so several
    // moves before the next Follow cost one Fit.
    Object::shapes_moved = [](Shape* shape) {
        for (; shape; shape = shape->next) Get().Note(shape);
    };
}

// Coming and going.

void PhysicsWorld::Attach(Collider* collider) {
    auto* shape = new Shape;
    shape->collider = collider;
    shape->object = collider->object().Get();
    shape->id = collider->Id();
    collider->shape = shape;
    // Walking the links rather than the shapes lets an empty list and a full one be handled alike,
    // and keeps the order of attachment.
    Shape** last = &shape->object->shapes;
    while (*last) last = &(*last)->next;
    *last = shape;
}

void PhysicsWorld::Detach(Collider* collider) {
    Shape* shape = collider->shape;
    if (!shape) return;
    // Switching off first takes the shape out of the space, its solid and its file, none of which
    // may point to it once it is freed.
    Switch(shape, false);
    // Those that it touched still hear of the end while it is there.
    const auto about = [&](const Exit& e) { return e.own == collider || e.other == collider; };
    if (std::any_of(exits.begin(), exits.end(), about)) TellExits();
    // The flag saves searching the ignored pairs for shapes that were never in one.
    if (shape->ignores) std::erase_if(ignored, [&](const auto& pair) { return pair.first == shape->id || pair.second == shape->id; });
    // Follow would otherwise read a freed shape.
    if (shape->moved) std::erase(moved, shape);
    Shape** at = &shape->object->shapes;
    while (*at != shape) at = &(*at)->next;
    *at = shape->next;
    collider->shape = nullptr;
    delete shape;
}

void PhysicsWorld::Switch(Shape* shape, bool on) {
    if (shape->on == on) return;
    shape->on = on;
    if (on) {
        // Makes Fit build the outline anew, whatever happened to size or offset while it was off.
        shape->changed = true;
        Note(shape);
        return;
    }
    Part(shape);
    // Must come before the solid is cleared, because it counts down the solid's hard shapes and
    // may free its Chipmunk body.
    RemoveFromSpace(shape);
    if (shape->solid) std::erase(shape->solid->shapes, shape);
    shape->solid = nullptr;
    (shape->swarms ? swarming : rest).Remove(shape);
}

void PhysicsWorld::Attach(Body* body) {
    auto* solid = new Solid;
    solid->body = body;
    solid->kind = body->kind;
    solid->object = body->object().Get();
    body->solid = solid;
    // The first body on an object holds this place, and Fit finds owners through it.
    if (!solid->object->solid) solid->object->solid = solid;
}

void PhysicsWorld::Detach(Body* body) {
    Solid* solid = body->solid;
    if (!solid) return;
    Switch(solid, false);
    if (solid->object->solid == solid) solid->object->solid = nullptr;
    body->solid = nullptr;
    delete solid;
}

void PhysicsWorld::Switch(Solid* solid, bool on) {
    if (on && !solid->on) solid->kind = solid->body->kind;
    // A static body counts as switched off: its shapes then have no solid and are fixed to the
    // space's own static body.
    on = on && solid->kind != Body::static_body;
    if (solid->on == on) return;
    solid->on = on;
    solid->way = solid->lag = {};
    solid->turn_lag = 0;
    solid->came_from = {};
    if (on) {
        solids.push_back(solid);
        // Shapes further down may now belong to this solid, so the whole tree is noted and Fit
        // decides.
        Refresh(solid->object);
        return;
    }
    std::erase(solids, solid);
    while (!solid->shapes.empty()) {
        Shape* shape = solid->shapes.back();
        solid->shapes.pop_back();
        // The solid is still set here, so taking out the last hard shape frees its Chipmunk body
        // as well.
        RemoveFromSpace(shape);
        shape->solid = nullptr;
        shape->changed = true;
        Note(shape);
    }
}

void PhysicsWorld::ChangeKind(Solid* solid, Body::Kind kind) {
    const bool stood = solid->kind == Body::static_body;
    solid->kind = solid->body->kind = kind;
    // Going to or from static changes whether the solid takes part at all, which is the business
    // of Switch.
    if (stood || kind == Body::static_body) return Switch(solid, solid->body->ActiveAndEnabled());
    if (!solid->hard) return;
    for (Shape* shape : solid->shapes) {
        // A Chipmunk body is made as dynamic or kinematic. Taking out all its shapes frees it, and
        // the next Fit makes one of the new kind.
        RemoveFromSpace(shape);
        shape->changed = true;
        Note(shape);
    }
}

void PhysicsWorld::Refresh(Object* tree) {
    for (Shape* shape = tree->shapes; shape; shape = shape->next) Note(shape);
    for (Object* child : tree->children) Refresh(child);
}

void PhysicsWorld::Switch(Effector* effector, bool on) {
    // Erasing first keeps an effector that is switched on twice from acting twice.
    std::erase(effectors, effector);
    if (on) effectors.push_back(effector);
}

// Following the objects.

void PhysicsWorld::Note(Shape* shape) {
    if (shape->moved) return;
    shape->moved = true;
    moved.push_back(shape);
}

void PhysicsWorld::Follow() {
    // Counted by index, as a shape noted during a Fit may lengthen the list and is still reached.
    // The flag falls before the Fit, so that the shape can be noted again.
    for (std::size_t i = 0; i < moved.size(); ++i) {
        moved[i]->moved = false;
        if (moved[i]->on) Fit(moved[i]);
    }
    moved.clear();
}

void PhysicsWorld::Fit(Shape* shape) {
    const Matrix& world = shape->object->World();
    Solid* solid = nullptr;
    // The search ends at the nearest body even if that is switched off. Its shapes then stand
    // still and don't pass to a body higher up.
    for (const Object* o = shape->object; o && !solid; o = o->parent) solid = o->solid;
    if (solid && !solid->on) solid = nullptr;

    bool reshaped = shape->changed || solid != shape->solid;
    if (solid != shape->solid) {
        RemoveFromSpace(shape);
        if (shape->solid) std::erase(shape->solid->shapes, shape);
        if (solid) solid->shapes.push_back(shape);
        shape->solid = solid;
    }
    const Matrix& turn = shape->turn;
    // The outline is relative to the place, so a mere move keeps it; only turning, scaling or a
    // change of form calls for a new one.
    if (shape->changed || turn.a != world.a || turn.b != world.b || turn.c != world.c || turn.d != world.d) {
        shape->outline = shape->collider->Form(world);
        shape->turn = world;
        Extent(shape->outline, shape->least, shape->most);
        const auto& at = shape->outline.at;
        // Half the smallest width: the radius of a circle or capsule, and half the shorter side of
        // a box, so .5 for 2 by 1.
        shape->thin = shape->outline.radius + (shape->outline.count < 4 ? 0 : std::min(Distance(at[0], at[1]), Distance(at[1], at[2])) / 2);
        shape->changed = false;
        reshaped = true;
    }
    const Vec2 place{world.x, world.y};
    const Vec2 from_body = solid && solid->object != shape->object ? place - solid->object->Position() : Vec2();
    // A body carries its shapes along, so with a solid only a shift against the body of more than
    // .0001 counts. Without one, any move does.
    if (solid ? (from_body - shape->from_body).LengthSquared() > 1e-8f : !(place == shape->place)) reshaped = true;
    shape->place = place;
    shape->from_body = from_body;
    if (reshaped) {
        RemoveFromSpace(shape);
        if (!shape->collider->trigger) AddToSpace(shape);
    }

    shape->low = place + shape->least;
    shape->high = place + shape->most;
    if (Fast(shape)) {
        // Stretches the bounds back over the way just made, so that the touch search finds what
        // was passed. From 5 to 6 after a way of 3, they run from 2 to 6.
        shape->low = Lower(shape->low, shape->low - solid->way);
        shape->high = Higher(shape->high, shape->high - solid->way);
    }
    const bool swarms = solid && shape->object->layer == swarm;
    // Has to leave the old file while the flag still says which one that is.
    if (swarms != shape->swarms) (shape->swarms ? swarming : rest).Remove(shape);
    shape->swarms = swarms;
    (swarms ? swarming : rest).File(shape);
}

// As Debian builds it, the library prints two lines about itself when it makes its first space. They are nothing for players.
static cpSpace* NewSpace() {
    static bool first = true;
    if (!std::exchange(first, false)) return cpSpaceNew();
    flockfile(stdout);  // what another thread prints meanwhile waits, and isn't lost with them
    // What was printed earlier must get out before the output is turned away, and the library's
    // lines must be flushed before it is turned back.
    std::fflush(stdout);
    const int out = dup(STDOUT_FILENO), nowhere = open("/dev/null", O_WRONLY);
    if (out >= 0) dup2(nowhere, STDOUT_FILENO);
    cpSpace* const space = cpSpaceNew();
    std::fflush(stdout);
    dup2(out, STDOUT_FILENO);
    close(out), close(nowhere);
    funlockfile(stdout);
    return space;
}

void PhysicsWorld::AddToSpace(Shape* shape) {
    const Vec2 size = shape->most - shape->least;
    // The negated test also refuses numbers that are none. A refused shape is still filed by Fit,
    // so questions can find it.
    if (!(size.x < 10000 && size.y < 10000 && shape->place.LengthSquared() < 1e12f)) {
        LogOnce(LogKind::warning, shape->object->Path() + ": too large or too far away to be solid");
        return;
    }
    if (!space) {
        space = NewSpace();
        cpSpaceUseSpatialHash(space, 2, 1000);
        cpSpaceSetCollisionSlop(space, slop);
        cpSpaceSetCollisionBias(space, 1e-6);
        cpCollisionHandler* handler = cpSpaceAddDefaultCollisionHandler(space);
        handler->preSolveFunc = Hit;
        handler->userData = this;
    }
    Solid* solid = shape->solid;
    if (solid && !solid->hard) {
        // The mass here lasts only until Begin sets the body's own.
        solid->hard = Dynamic(solid) ? cpBodyNew(1, INFINITY) : cpBodyNewKinematic();
        // It moves after the solver has spoken, not before.
        cpBodySetPositionUpdateFunc(solid->hard, [](cpBody*, cpFloat) {});
        cpSpaceAddBody(space, solid->hard);
    }
    cpBody* body = solid ? solid->hard : cpSpaceGetStaticBody(space);
    if (solid) cpBodySetPosition(body, ToHard(solid->object->Position()));
    // Relative to the body but along the world's axes, which fits because Begin sets the body's
    // angle to zero.
    const Vec2 origin = solid ? shape->from_body : shape->place;
    const Outline& o = shape->outline;
    cpVect corners[4];
    for (int i = 0; i < o.count; ++i) corners[i] = ToHard(origin + o.at[i]);
    // The raw polygon is taken as it comes, without a hull being made, so its corners must be
    // convex and counter-clockwise.
    shape->hard = o.count == 1   ? cpCircleShapeNew(body, o.radius, corners[0])
                  : o.count == 2 ? cpSegmentShapeNew(body, corners[0], corners[1], o.radius)
                                 : cpPolyShapeNewRaw(body, o.count, corners, o.radius);
    cpShapeSetUserData(shape->hard, shape);
    cpSpaceAddShape(space, shape->hard);
    ++hard_shapes;
    if (solid) ++solid->hard_shapes;
}

void PhysicsWorld::RemoveFromSpace(Shape* shape) {
    if (!shape->hard) return;
    cpSpaceRemoveShape(space, shape->hard);
    cpShapeFree(shape->hard);
    shape->hard = nullptr;
    // The last hard shape takes the Chipmunk body with it. Callers therefore change the shape's
    // solid only after this call.
    if (Solid* solid = shape->solid; solid && --solid->hard_shapes == 0) {
        cpSpaceRemoveBody(space, solid->hard);
        cpBodyFree(solid->hard);
        solid->hard = nullptr;
    }
    // The space's grid keeps an entry for each static shape that has gone, until a body comes by. What bobs in a quiet corner would
    // leave one in every frame, and all of them are walked through whenever it is filed again.
    if (!shape->solid && ++stale_entries > 1000 + hard_shapes) {
        // The limit grows with the scene, so tidying stays rare: with 50 hard shapes it comes at
        // the 1051st entry.
        cpSpaceReindexStatic(space);
        stale_entries = 0;
    }
    // A new space begins to count anew: the same scene then moves the same way again.
    if (--hard_shapes == 0) {
        // Leaves the pointer null, so Step skips the solver and AddToSpace makes a new space when
        // one is needed.
        cpSpaceFree(std::exchange(space, nullptr));
        stale_entries = 0;
    }
}

}  // namespace engine
