/*
 * Keeps the list of what touches and tells behaviours when a touch begins, lasts and ends.
 * FindTouches gathers trigger pairs in found, and TakeTouches compares them with touching and
 * sends what is gone through End into exits. TellTouches and TellExits then call the hooks. Hooks
 * may end touches or remove things, so pairings are marked as over instead of being erased at
 * once, and references are checked again before use.
 */
#include "engine/physics/world.h"

namespace engine {

namespace {

// Goes by index and reads the size anew each time, since a hook may add or remove components. The
// cast relies on hook bits being set for Behaviour classes only.
template <class Call> void EachBehaviour(const Ref<Object>& object, std::uint32_t hook, std::string_view name, const Call& call) {
    for (std::size_t i = 0; object && i < object->Components().size(); ++i) {
        Component* component = object->Components()[i];
        if (component->Class().hooks & hook) Guarded(component, name, [&] { call(*static_cast<Behaviour*>(component)); });
    }
}

}  // namespace

bool PhysicsWorld::MayTouch(const Shape* a, const Shape* b) const {
    // Only the row of a's layer is read, so the order of the two matters unless the table is
    // symmetric.
    if (!(touches[a->object->layer] >> b->object->layer & 1)) return false;
    // The flags spare most pairs the search in the set. The smaller id comes first in the key, so
    // 7 with 3 and 3 with 7 are one entry.
    return !(a->ignores && b->ignores && ignored.count(std::minmax(a->id, b->id)));
}

void PhysicsWorld::Ignore(Shape* a, Shape* b, bool ignore) {
    if (ignore) {
        ignored.insert(std::minmax(a->id, b->id));
        a->ignores = b->ignores = true;
    } else {
        // The flags stay set, as either shape may still ignore another one; they cost no more than
        // a lookup.
        ignored.erase(std::minmax(a->id, b->id));
    }
}

bool PhysicsWorld::Overlap(const Shape* a, const Shape* b) { return Inside(Meet(a->outline, b->outline), b->place - a->place); }

// The shape must belong to a solid, since a fast pair reads its way.
void PhysicsWorld::FindTouches(Shape* own) {
    if (own->swarms != (own->object->layer == swarm)) Fit(own);  // its layer has changed while it stood still
    const bool own_trigger = own->collider->trigger, own_fast = Fast(own);
    const auto meet = [&](Shape* other) {
        if (other->solid == own->solid || !(own_trigger || other->collider->trigger)) return;
        // Of two that move, one asks: the one of the swarm, else the one made first.
        if (other->solid && other->swarms == own->swarms && other->id < own->id) return;
        if (!MayTouch(own, other)) return;
        Pairing touch{own, other, false, {}, {}};
        if (own_fast || Fast(other)) {
            // Motion is taken relative to the other: 10 against 4 in the same direction leaves 6.
            // Places are those at the end of the step, so taking off the way gives the start.
            const Vec2 way = own->solid->way - (other->solid ? other->solid->way : Vec2());
            if (!Cross(Meet(other->outline, own->outline), own->place - other->place - way, way, touch.when, touch.normal)) return;
        } else if (!Overlap(other, own)) {
            return;
        }
        // With the smaller id in a, a pair looks the same whoever found it, and old and new can be
        // matched.
        if (other->id < own->id) std::swap(touch.a, touch.b);
        found.push_back(touch);
    };
    rest.Visit(own->low, own->high, meet);
    // Shapes outside the swarm don't look in here; a pair of both sorts is found by its member of
    // the swarm, in rest.
    if (own->swarms && MeetsSwarm(swarm)) swarming.Visit(own->low, own->high, meet);
}

// What was found takes the place of what touched before; the difference is to be told.
void PhysicsWorld::TakeTouches() {
    // Part has already counted these down and queued their exits; left in, they would end twice.
    std::erase_if(touching, [](const Pairing& t) { return t.over; });
    std::sort(found.begin(), found.end(), [](const Pairing& a, const Pairing& b) { return a.Before(b); });
    auto old = touching.begin();
    const auto end = [&](const Pairing& t) {
        --t.a->touching, --t.b->touching;
        End(t);
    };
    // Both lists are in the same order and are walked side by side. With A, B, C touching and A,
    // C, D found, A and C go on, B ends and D is counted as new.
    for (Pairing& now : found) {
        while (old != touching.end() && old->Before(now)) end(*old++);
        if (old != touching.end() && !now.Before(*old)) {
            // Keeps a lasting touch from being told as a new one; its other values are the fresh
            // ones.
            now.told_a = old->told_a, now.told_b = old->told_b;
            ++old;
        } else {
            ++now.a->touching, ++now.b->touching;
        }
    }
    while (old != touching.end()) end(*old++);
    // found is left with the old pairings and must be emptied before the next search, or they
    // would count as found again.
    touching.swap(found);
}

// Ends all touches of a shape at once. They stay in the list, so that the indices TellTouches has
// collected still fit.
void PhysicsWorld::Part(Shape* shape) {
    if (!shape->touching) return;
    for (Pairing& touch : touching) {
        if (touch.over || (touch.a != shape && touch.b != shape)) continue;
        touch.over = true;
        --touch.a->touching, --touch.b->touching;
        End(touch);
    }
}

// Only a side that was told of the touch gets an exit; one that never heard of the beginning hears
// no end.
void PhysicsWorld::End(const Pairing& t) {
    // Whoever is switched off hears no more, not even when it is back before the others are told.
    if (t.told_a && t.a->object->Active()) exits.push_back({t.a->collider, t.b->collider, t.solid, t.normal, t.point});
    if (t.told_b && t.b->object->Active()) exits.push_back({t.b->collider, t.a->collider, t.solid, -t.normal, t.point});
}

// Hooks may cause further exits, so the list is swapped out before it is walked, and the loop runs
// until none are left. The stable sort keeps the exits of one collider in the order they came.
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
                EachBehaviour(object, hook_contact_exit, "ContactExit", [&](Behaviour& b) {
                    b.ContactExit({exit.own, exit.other, exit.normal, exit.point});
                });
            else
                EachBehaviour(object, hook_trigger_exit, "TriggerExit", [&](Behaviour& b) { b.TriggerExit(exit.other); });
        }
    }
}

void PhysicsWorld::TellTouches(bool stays) {
    // Each hears of its touches in the order in which they came. A shot may end at any of them: they are told in its own order, first to
    // all whom it touched at that moment, then to itself.
    struct Call {
        bool of_shot;
        std::uint64_t whose;
        float when;
        bool shot_hears;
        std::uint64_t with;
        std::size_t touch;
        bool second;
    };
    std::vector<Call> calls;
    for (std::size_t i = 0; i < touching.size(); ++i) {
        const Pairing& t = touching[i];
        if (t.over || (stays && t.solid)) continue;
        for (const bool second : {false, true}) {
            // Without stays this picks sides not yet told, with stays those already told.
            // TellTouch sets the flag, so a call with stays straight after the first kind also
            // reaches touches that have just begun.
            if ((second ? t.told_b : t.told_a) != stays) continue;
            const Shape *own = second ? t.b : t.a, *other = second ? t.a : t.b;
            const bool shot_hears = own->swarms;
            // The call is filed under the shot even when the other one hears it; second still says
            // who hears.
            if (other->swarms && !shot_hears) std::swap(own, other);
            calls.push_back({own->swarms, own->id, t.when, shot_hears, other->id, i, second});
        }
    }
    // Calls without a shot come first. If shot 9 touches 4 at .3 and 6 at .7, then 4 hears, 9
    // hears of 4, 6 hears, 9 hears of 6.
    std::ranges::sort(calls, {}, [](const Call& c) { return std::tuple(c.of_shot, c.whose, c.when, c.shot_hears, c.with); });
    for (const Call& call : calls)
        if (!touching[call.touch].over) TellTouch(call.touch, call.second, stays);
}

// Tells one side of one touch. The side is marked as told before its enter hooks run, so a touch
// that ends during them still gets its exit. Object and collider are held by reference, as the
// hooks may remove either.
void PhysicsWorld::TellTouch(std::size_t index, bool second, bool stays) {
    Pairing& touch = touching[index];
    Shape *own = second ? touch.b : touch.a, *other = second ? touch.a : touch.b;
    const Ref<Object> object = own->object;
    const Ref<Collider> others = other->collider;
    if (stays) return EachBehaviour(object, hook_trigger_stay, "TriggerStay", [&](Behaviour& b) { b.TriggerStay(others); });
    (second ? touch.told_b : touch.told_a) = true;
    if (touch.solid) {
        const Contact contact{own->collider, others, second ? -touch.normal : touch.normal, touch.point};
        return EachBehaviour(object, hook_contact_enter, "ContactEnter", [&](Behaviour& b) { b.ContactEnter(contact); });
    }

    // Something fast that went on is shown where it touched, and flies on unless it was stopped, moved or sent elsewhere.
    struct Held {
        Ref<Body> body;
        Vec2 at, end, velocity;
    } held[2];
    if (touch.when > 0 && touch.when < 1)
        for (int i = 0; i < 2; ++i) {
            const Shape* shape = i ? other : own;
            if (!Fast(shape)) continue;
            Solid* solid = shape->solid;
            const Vec2 end = solid->object->Position();
            // With a way of 10 and a touch at .3 it is set back by 7.
            solid->object->SetPosition(end - solid->way * (1 - touch.when));
            // The place is read back, not computed again, so rounding can't make the exact
            // comparison below fail.
            held[i] = {solid->body, solid->object->Position(), end, solid->body->velocity};
        }
    EachBehaviour(object, hook_trigger_enter, "TriggerEnter", [&](Behaviour& b) { b.TriggerEnter(others); });
    for (const Held& h : held)
        if (h.body && !touching[index].over && h.body->Position() == h.at && h.body->velocity == h.velocity) h.body->SetPosition(h.end);
}

}  // namespace engine
