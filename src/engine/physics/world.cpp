#include "engine/physics/world.h"

#include <chipmunk/chipmunk.h>

#include <algorithm>

#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"

namespace engine {

namespace {

constexpr float slop = .01f;  // how deep solid things rest in each other, so that they keep touching

cpVect ToHard(Vec2 v) { return cpv(v.x, v.y); }
Vec2 FromHard(cpVect v) { return {float(v.x), float(v.y)}; }

bool Dynamic(const Solid* solid) { return solid && solid->body->kind == Body::dynamic_body; }
bool Fast(const Shape* shape) { return shape->solid && shape->solid->way.LengthSquared() > shape->thin * shape->thin; }

// What is left of a shape without its skin: resting against something doesn't count as being in its way.
Outline Core(const Shape* shape) {
    Outline core = shape->outline;
    Vec2 middle;
    for (int i = 0; i < core.count; ++i) middle += core.at[i] / float(core.count);
    const float keep = 1 - std::min(.25f, 2 * slop / std::max(shape->thin, 1e-4f));
    for (int i = 0; i < core.count; ++i) core.at[i] = middle + (core.at[i] - middle) * keep;
    core.radius *= keep;
    return core;
}

template <class Call> void EachBehaviour(const Ref<Object>& object, std::uint32_t hook, const Call& call) {
    for (std::size_t i = 0; object && i < object->Components().size(); ++i) {
        Component* component = object->Components()[i];
        if (!(component->Class().hooks & hook)) continue;
        try {
            call(*static_cast<Behaviour*>(component));
        } catch (...) { LogListenerError(component); }
    }
}

}  // namespace

PhysicsWorld& PhysicsWorld::Get() {
    static PhysicsWorld* const world = new PhysicsWorld;  // the last colliders go after everything static
    return *world;
}

PhysicsWorld::PhysicsWorld() {
    // Who meets whom. Walls, edges and doors hold everything; what lies around only meets them and the player.
    std::fill(std::begin(touches), std::end(touches), all_layers);
    const auto apart = [&](int layer, LayerMask others) {
        for (int other = 0; other < 32; ++other)
            if (others >> other & 1) touches[layer] &= ~MaskOf(other), touches[other] &= ~MaskOf(layer);
    };
    apart(layer_bullet, MaskOf(layer_bullet, layer_edge, layer_drop, layer_ui));
    apart(layer_fly, MaskOf(layer_obstacle, layer_bunker));
    apart(layer_drop, ~MaskOf(layer_wall, layer_edge, layer_door, layer_body_p));

    Object::shapes_moved = [](Shape* shape) {
        for (; shape; shape = shape->next) Get().Note(shape);
    };
    World::At(World::physics, [this](float seconds) { Step(seconds); });
    World::At(World::frame_end, [this](float) { TellExits(); });
}

// Coming and going.

void PhysicsWorld::Attach(Collider* collider) {
    auto* shape = new Shape;
    shape->collider = collider;
    shape->object = collider->object().Get();
    shape->id = collider->Id();
    collider->shape = shape;
    Shape** last = &shape->object->shapes;
    while (*last) last = &(*last)->next;
    *last = shape;
}

void PhysicsWorld::Detach(Collider* collider) {
    Shape* shape = collider->shape;
    if (!shape) return;
    Switch(shape, false);
    // Those that it touched still hear of the end while it is there.
    const auto about = [&](const Exit& e) { return e.own == collider || e.other == collider; };
    if (std::any_of(exits.begin(), exits.end(), about)) TellExits();
    if (shape->ignores) std::erase_if(ignored, [&](const auto& pair) { return pair.first == shape->id || pair.second == shape->id; });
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
        shape->changed = true;
        Note(shape);
        return;
    }
    Part(shape);
    Soften(shape);
    if (shape->solid) std::erase(shape->solid->shapes, shape);
    shape->solid = nullptr;
    (shape->shot ? shots : rest).Remove(shape);
}

void PhysicsWorld::Attach(Body* body) {
    auto* solid = new Solid;
    solid->body = body;
    solid->object = body->object().Get();
    body->solid = solid;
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
    on = on && solid->body->kind != Body::static_body;
    if (solid->on == on) return;
    solid->on = on;
    solid->way = {};
    if (on) {
        solids.push_back(solid);
        Refresh(solid->object);
        return;
    }
    std::erase(solids, solid);
    while (!solid->shapes.empty()) {
        Shape* shape = solid->shapes.back();
        solid->shapes.pop_back();
        Soften(shape);
        shape->solid = nullptr;
        shape->changed = true;
        Note(shape);
    }
}

void PhysicsWorld::Refresh(Object* tree) {
    for (Shape* shape = tree->shapes; shape; shape = shape->next) Note(shape);
    for (Object* child : tree->children) Refresh(child);
}

void PhysicsWorld::Switch(Effector* effector, bool on) {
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
    for (std::size_t i = 0; i < moved.size(); ++i) {
        moved[i]->moved = false;
        if (moved[i]->on) Fit(moved[i]);
    }
    moved.clear();
}

void PhysicsWorld::Fit(Shape* shape) {
    const Matrix& world = shape->object->World();
    Solid* solid = nullptr;
    for (const Object* o = shape->object; o && !solid; o = o->parent) solid = o->solid;
    if (solid && !solid->on) solid = nullptr;

    bool reshaped = shape->changed || solid != shape->solid;
    if (solid != shape->solid) {
        Soften(shape);
        if (shape->solid) std::erase(shape->solid->shapes, shape);
        if (solid) solid->shapes.push_back(shape);
        shape->solid = solid;
    }
    const Matrix& turn = shape->turn;
    if (shape->changed || turn.a != world.a || turn.b != world.b || turn.c != world.c || turn.d != world.d) {
        shape->outline = shape->collider->Form(world);
        shape->turn = world;
        Extent(shape->outline, shape->least, shape->most);
        const auto& at = shape->outline.at;
        shape->thin = shape->outline.radius + (shape->outline.count < 4 ? 0 : std::min(Distance(at[0], at[1]), Distance(at[1], at[2])) / 2);
        shape->changed = false;
        reshaped = true;
    }
    const Vec2 place{world.x, world.y};
    const Vec2 from_body = solid && solid->object != shape->object ? place - solid->object->Position() : Vec2();
    if (solid ? (from_body - shape->from_body).LengthSquared() > 1e-8f : !(place == shape->place)) reshaped = true;
    shape->place = place;
    shape->from_body = from_body;
    if (reshaped) {
        Soften(shape);
        if (!shape->collider->trigger) Harden(shape);
    }

    shape->low = place + shape->least;
    shape->high = place + shape->most;
    if (Fast(shape)) {
        shape->low = Lower(shape->low, shape->low - solid->way);
        shape->high = Higher(shape->high, shape->high - solid->way);
    }
    const bool shot = solid && shape->object->layer == layer_bullet;
    if (shot != shape->shot) (shape->shot ? shots : rest).Remove(shape);
    shape->shot = shot;
    (shot ? shots : rest).File(shape);
}

void PhysicsWorld::Harden(Shape* shape) {
    const Vec2 size = shape->most - shape->least;
    if (!(size.x < 10000 && size.y < 10000 && shape->place.LengthSquared() < 1e12f)) {
        LogOnce(LogKind::warning, shape->object->Path() + ": too large or too far away to be solid");
        return;
    }
    if (!space) {
        space = cpSpaceNew();
        cpSpaceUseSpatialHash(space, 2, 1000);
        cpSpaceSetCollisionSlop(space, slop);
        cpSpaceSetCollisionBias(space, 1e-6);
        cpCollisionHandler* handler = cpSpaceAddDefaultCollisionHandler(space);
        handler->preSolveFunc = Hit;
        handler->userData = this;
    }
    Solid* solid = shape->solid;
    if (solid && !solid->hard) {
        solid->hard = Dynamic(solid) ? cpBodyNew(1, INFINITY) : cpBodyNewKinematic();
        // It moves after the solver has spoken, not before.
        cpBodySetPositionUpdateFunc(solid->hard, [](cpBody*, cpFloat) {});
        cpSpaceAddBody(space, solid->hard);
    }
    cpBody* body = solid ? solid->hard : cpSpaceGetStaticBody(space);
    if (solid) cpBodySetPosition(body, ToHard(solid->object->Position()));
    const Vec2 origin = solid ? shape->from_body : shape->place;
    const Outline& o = shape->outline;
    cpVect corners[4];
    for (int i = 0; i < o.count; ++i) corners[i] = ToHard(origin + o.at[i]);
    shape->hard = o.count == 1   ? cpCircleShapeNew(body, o.radius, corners[0])
                  : o.count == 2 ? cpSegmentShapeNew(body, corners[0], corners[1], o.radius)
                                 : cpPolyShapeNewRaw(body, o.count, corners, o.radius);
    cpShapeSetUserData(shape->hard, shape);
    cpSpaceAddShape(space, shape->hard);
    ++hard_shapes;
    if (solid) ++solid->hard_shapes;
}

void PhysicsWorld::Soften(Shape* shape) {
    if (!shape->hard) return;
    cpSpaceRemoveShape(space, shape->hard);
    cpShapeFree(shape->hard);
    shape->hard = nullptr;
    if (Solid* solid = shape->solid; solid && --solid->hard_shapes == 0) {
        cpSpaceRemoveBody(space, solid->hard);
        cpBodyFree(solid->hard);
        solid->hard = nullptr;
    }
    // A new space begins to count anew: the same scene then moves the same way again.
    if (--hard_shapes == 0) cpSpaceFree(std::exchange(space, nullptr));
}

// The step.

void PhysicsWorld::Step(float seconds) {
    TellExits();
    Follow();
    Push(seconds);
    for (Solid* solid : solids) Begin(solid, seconds);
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
        std::sort(inside.begin(), inside.end(), [](const Solid* a, const Solid* b) { return a->body->Id() < b->body->Id(); });
        inside.erase(std::unique(inside.begin(), inside.end()), inside.end());
        for (Solid* solid : inside) effector->Act(*solid->body, seconds);
    }
}

void PhysicsWorld::Begin(Solid* solid, float seconds) {
    Body& body = *solid->body;
    solid->start = solid->object->Position();
    if (Dynamic(solid))
        body.velocity = body.velocity * std::max(0.f, 1 - body.damping * seconds) + solid->force * (seconds / std::max(body.mass, 1e-4f));
    solid->force = {};
    if (!std::isfinite(solid->start.LengthSquared())) {
        LogOnce(LogKind::error, solid->object->Path() + " is nowhere: its position is no number");
        solid->object->SetPosition({});
        solid->start = {};
    }
    solid->way = solid->aimed ? solid->aim - solid->start : body.velocity * seconds;
    if (!solid->hard) return;
    if (Dynamic(solid)) {
        const float mass = std::max(body.mass, 1e-4f);
        cpBodySetMass(solid->hard, mass);
        cpBodySetMoment(solid->hard, body.turns ? mass * .2 : INFINITY);
    }
    cpBodySetPosition(solid->hard, ToHard(solid->start));
    cpBodySetVelocity(solid->hard, ToHard(solid->way / seconds));
    cpBodySetAngle(solid->hard, 0);
    cpBodySetAngularVelocity(solid->hard, body.turns ? body.spin * pi / 180 : 0);
}

void PhysicsWorld::Move(Solid* solid, float seconds) {
    Body& body = *solid->body;
    float turn = body.spin * seconds;
    if (solid->hard && Dynamic(solid)) {
        if (!solid->aimed) body.velocity = FromHard(cpBodyGetVelocity(solid->hard));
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
        const bool fast = way.LengthSquared() > own->thin * own->thin;
        const auto meet = [&](const Shape* other) {
            if (!other->hard || other->solid == solid || (Dynamic(other->solid) && !fast) || !MayTouch(own, other)) return;
            const Meeting meeting = Meet(other->outline, core);
            const Vec2 from = own->place - other->place;
            float fraction;
            Vec2 normal;
            if (!Cross(meeting, from, way, fraction, normal)) return;
            if (fraction > 0) {
                reach = std::min(reach, fraction);
            } else if (const Vec2 out = GapTo(meeting, from).normal; Dot(way, out) < 0) {
                way -= out * Dot(way, out);  // pressed into it by others: no deeper
            }
        };
        rest.Visit(own->low, own->high, way, meet);
        if (touches[own->object->layer] >> layer_bullet & 1) shots.Visit(own->low, own->high, way, meet);
    }
    return way * reach;
}

// Chipmunk asks before it resolves a contact.
unsigned char PhysicsWorld::Hit(cpArbiter* arbiter, cpSpace*, void* data) {
    auto& world = *static_cast<PhysicsWorld*>(data);
    cpShape *first, *second;
    cpArbiterGetShapes(arbiter, &first, &second);
    auto *a = static_cast<Shape*>(cpShapeGetUserData(first)), *b = static_cast<Shape*>(cpShapeGetUserData(second));
    if ((!Dynamic(a->solid) && !Dynamic(b->solid)) || !world.MayTouch(a, b)) return false;
    cpArbiterSetRestitution(arbiter, std::max(a->collider->bounce, b->collider->bounce));
    Touch touch{a, b, true, -FromHard(cpArbiterGetNormal(arbiter)), FromHard(cpArbiterGetPointA(arbiter, 0))};
    if (b->id < a->id) std::swap(touch.a, touch.b), touch.normal = -touch.normal;
    world.found.push_back(touch);
    return true;
}

bool PhysicsWorld::MayTouch(const Shape* a, const Shape* b) const {
    if (!(touches[a->object->layer] >> b->object->layer & 1)) return false;
    return !(a->ignores && b->ignores && ignored.count(std::minmax(a->id, b->id)));
}

void PhysicsWorld::Ignore(Shape* a, Shape* b, bool ignore) {
    if (ignore) {
        ignored.insert(std::minmax(a->id, b->id));
        a->ignores = b->ignores = true;
    } else {
        ignored.erase(std::minmax(a->id, b->id));
    }
}

bool PhysicsWorld::Overlap(const Shape* a, const Shape* b) { return Inside(Meet(a->outline, b->outline), b->place - a->place); }

// Contacts.

void PhysicsWorld::FindTouches(Shape* own) {
    const bool own_trigger = own->collider->trigger, own_fast = Fast(own);
    const auto meet = [&](Shape* other) {
        if (other->solid == own->solid || !(own_trigger || other->collider->trigger)) return;
        // Of two that move, one asks: the bullet, else the one made first.
        if (other->solid && other->shot == own->shot && other->id < own->id) return;
        if (!MayTouch(own, other)) return;
        Touch touch{own, other, false, {}, {}};
        if (own_fast || Fast(other)) {
            const Vec2 way = own->solid->way - (other->solid ? other->solid->way : Vec2());
            if (!Cross(Meet(other->outline, own->outline), own->place - other->place - way, way, touch.when, touch.normal)) return;
        } else if (!Overlap(other, own)) {
            return;
        }
        if (other->id < own->id) std::swap(touch.a, touch.b);
        found.push_back(touch);
    };
    rest.Visit(own->low, own->high, meet);
    if (own->shot && touches[layer_bullet] >> layer_bullet & 1) shots.Visit(own->low, own->high, meet);
}

// What was found takes the place of what touched before; the difference is to be told.
void PhysicsWorld::TakeTouches() {
    std::erase_if(touching, [](const Touch& t) { return t.over; });
    std::sort(found.begin(), found.end(), [](const Touch& a, const Touch& b) { return a.Before(b); });
    auto old = touching.begin();
    const auto end = [&](const Touch& t) {
        --t.a->touching, --t.b->touching;
        End(t);
    };
    for (Touch& now : found) {
        while (old != touching.end() && old->Before(now)) end(*old++);
        if (old != touching.end() && !now.Before(*old)) {
            now.told_a = old->told_a, now.told_b = old->told_b;
            ++old;
        } else {
            ++now.a->touching, ++now.b->touching;
        }
    }
    while (old != touching.end()) end(*old++);
    touching.swap(found);
}

void PhysicsWorld::Part(Shape* shape) {
    if (!shape->touching) return;
    for (Touch& touch : touching) {
        if (touch.over || (touch.a != shape && touch.b != shape)) continue;
        touch.over = true;
        --touch.a->touching, --touch.b->touching;
        End(touch);
    }
}

void PhysicsWorld::End(const Touch& t) {
    if (t.told_a) exits.push_back({t.a->collider, t.b->collider, t.solid, t.normal, t.point});
    if (t.told_b) exits.push_back({t.b->collider, t.a->collider, t.solid, -t.normal, t.point});
}

void PhysicsWorld::TellExits() {
    while (!exits.empty()) {
        std::vector<Exit> now;
        now.swap(exits);
        std::stable_sort(now.begin(), now.end(), [](const Exit& a, const Exit& b) { return a.own.Identity() < b.own.Identity(); });
        for (const Exit& exit : now) {
            if (!exit.own || !exit.other) continue;
            const Ref<Object> object = exit.own->object();
            if (!object->Active() || object->Destroyed()) continue;
            if (exit.solid)
                EachBehaviour(object, hook_contact_exit, [&](Behaviour& b) {
                    b.ContactExit({exit.own, exit.other, exit.normal, exit.point});
                });
            else
                EachBehaviour(object, hook_trigger_exit, [&](Behaviour& b) { b.TriggerExit(exit.other); });
        }
    }
}

void PhysicsWorld::TellTouches(bool stays) {
    struct Call {
        std::uint64_t own, other;
        float when;
        std::size_t touch;
        bool second;
    };
    std::vector<Call> calls;
    for (std::size_t i = 0; i < touching.size(); ++i) {
        const Touch& t = touching[i];
        if (t.over || (stays && t.solid)) continue;
        if (t.told_a == stays) calls.push_back({t.a->id, t.b->id, t.when, i, false});
        if (t.told_b == stays) calls.push_back({t.b->id, t.a->id, t.when, i, true});
    }
    std::sort(calls.begin(), calls.end(), [](const Call& a, const Call& b) {
        return a.own != b.own ? a.own < b.own : a.when != b.when ? a.when < b.when : a.other < b.other;
    });
    for (const Call& call : calls)
        if (!touching[call.touch].over) TellTouch(call.touch, call.second, stays);
}

void PhysicsWorld::TellTouch(std::size_t index, bool second, bool stays) {
    Touch& touch = touching[index];
    Shape *own = second ? touch.b : touch.a, *other = second ? touch.a : touch.b;
    const Ref<Object> object = own->object;
    const Ref<Collider> others = other->collider;
    if (stays) return EachBehaviour(object, hook_trigger_stay, [&](Behaviour& b) { b.TriggerStay(others); });
    (second ? touch.told_b : touch.told_a) = true;
    if (touch.solid) {
        const Contact contact{own->collider, others, second ? -touch.normal : touch.normal, touch.point};
        return EachBehaviour(object, hook_contact_enter, [&](Behaviour& b) { b.ContactEnter(contact); });
    }

    // A shot that went on is shown where it touched, and flies on unless it was stopped, moved or sent elsewhere.
    struct Held {
        Solid* solid = nullptr;
        Vec2 at, end, velocity;
    } held[2];
    if (touch.when > 0 && touch.when < 1)
        for (int i = 0; i < 2; ++i) {
            const Shape* shape = i ? other : own;
            if (!Fast(shape)) continue;
            Solid* solid = shape->solid;
            const Vec2 end = solid->object->Position();
            solid->object->SetPosition(end - solid->way * (1 - touch.when));
            held[i] = {solid, solid->object->Position(), end, solid->body->velocity};
        }
    EachBehaviour(object, hook_trigger_enter, [&](Behaviour& b) { b.TriggerEnter(others); });
    for (const Held& h : held)
        if (h.solid && !touching[index].over && h.solid->object->Position() == h.at && h.solid->body->velocity == h.velocity)
            h.solid->object->SetPosition(h.end);
}

}  // namespace engine
