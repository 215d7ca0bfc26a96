// Behind bodies and colliders. Chipmunk resolves how solid things stop, push and bounce; what triggers notice, how far fast things
// get and what questions are answered is worked out here, on outlines that follow their objects at once.
#pragma once

#include <unordered_set>

#include "engine/core/behaviour.h"
#include "engine/physics/grid.h"
#include "engine/physics/physics.h"

struct cpSpace;
struct cpBody;
struct cpShape;
struct cpArbiter;

namespace engine {

// A collider's outline in the world, as long as the collider lives.
struct Shape : Filed {
    Collider* collider;
    Object* object;
    std::uint64_t id;         // grows in the order of creation
    Solid* solid = nullptr;   // the body that carries it, if that moves
    Outline outline;          // around its object
    Vec2 place;               // of its object
    Vec2 from_body;           // and how far that is from the body
    Matrix turn;              // what the outline was made for
    Vec2 least, most;         // how far the outline reaches
    float thin = 0;           // half of what it measures at its thinnest
    int touching = 0;         // contacts that it takes part in
    bool on = false;          // others can meet it
    bool moved = false;       // its object may have
    bool changed = true;      // its size, offset or kind has
    bool swarms = false;      // filed apart
    bool ignores = false;     // somebody
    cpShape* hard = nullptr;  // what Chipmunk knows of it; nothing of triggers
    Shape* next = nullptr;    // of the same object
};

struct Solid {
    Body* body;
    Object* object;
    Body::Kind kind;  // as the solver knows it: the body's own may have been written since the last step
    bool on = false;
    bool aimed = false;
    Vec2 aim;         // where it was told to move
    Vec2 aimed_from;  // where it stood then
    Vec2 force;       // for the next step
    Vec2 start;       // of the step
    Vec2 way;         // that it went in the last step
    struct Place {
        const Object* beside = nullptr;  // its parent
        Vec2 position;
        Rotation rotation;
        bool known = false;
    } came_from;         // before anything moved it in the last step
    Vec2 lag;            // from where it is to where it came from, beside its parent
    float turn_lag = 0;  // degrees
    std::vector<Shape*> shapes;
    cpBody* hard = nullptr;  // only while it carries something solid
    int hard_shapes = 0;
};

inline bool Dynamic(const Solid* solid) { return solid && solid->kind == Body::dynamic_body; }
// So fast that it could jump over something.
inline bool Fast(const Shape* shape) { return shape->solid && shape->solid->way.LengthSquared() > shape->thin * shape->thin; }

// Two colliders that touch; a was made first.
struct Pairing {
    Shape *a, *b;
    bool solid;
    Vec2 normal, point;  // away from b
    float when = 1;      // share of the step's way after which they met
    bool told_a = false, told_b = false;
    bool over = false;

    bool Before(const Pairing& o) const {
        return a->id != o.a->id ? a->id < o.a->id : b->id != o.b->id ? b->id < o.b->id : solid < o.solid;
    }
};

class PhysicsWorld {
public:
    static PhysicsWorld& Get();

    void Attach(Collider* collider);
    void Detach(Collider* collider);
    void Switch(Shape* shape, bool on);
    void Attach(Body* body);
    void Detach(Body* body);
    void Switch(Solid* solid, bool on);
    void ChangeKind(Solid* solid, Body::Kind kind);
    void Refresh(Object* tree);  // its colliders may have got another body
    void Switch(Effector* effector, bool on);

    void Note(Shape* shape);  // as one to look at before the next question
    void Follow();            // brings every shape to where its object is now
    void Step(float seconds);
    void TellExits();

    // For pictures (on_the_way.h).
    void RememberPlaces();  // a step begins
    void ShowAll();
    void Return();
    Vec2 Seen(const Object* object) const;

    bool MayTouch(const Shape* a, const Shape* b) const;
    void Ignore(Shape* a, Shape* b, bool ignore);
    static bool Overlap(const Shape* a, const Shape* b);
    static Shape* Of(const Ref<Collider>& collider) { return collider ? collider->shape : nullptr; }

    // Every shape on these layers whose bounds the area meets on its way.
    template <class See> void Visit(Vec2 low, Vec2 high, Vec2 way, LayerMask layers, const See& see) {
        Follow();
        const auto look = [&](const Shape* shape) {
            if (layers >> shape->object->layer & 1) see(shape);
        };
        rest.Visit(low, high, way, look);
        swarming.Visit(low, high, way, look);
    }

    LayerMask touches[32];
    int swarm = -1;  // the layer whose members are filed apart
    bool MeetsSwarm(int layer) const { return swarm >= 0 && touches[layer] >> swarm & 1; }

private:
    struct Exit {
        Ref<Collider> own, other;
        bool solid;
        Vec2 normal, point;
    };

    PhysicsWorld();
    void Fit(Shape* shape);
    void AddToSpace(Shape* shape);
    void RemoveFromSpace(Shape* shape);
    void Part(Shape* shape);  // ends its contacts
    void End(const Pairing& touch);

    void MeasureWays();
    bool Lag(const Solid* solid, Matrix& by) const;
    void Show(Object* object, const Matrix& by);

    void Push(float seconds);
    void Begin(Solid* solid, float seconds);
    void Move(Solid* solid, float seconds);
    Vec2 Reach(const Solid* solid, Vec2 way);
    void FindTouches(Shape* own);
    void TakeTouches();
    void TellTouches(bool stays);
    void TellTouch(std::size_t touch, bool second, bool stays);
    static unsigned char Hit(cpArbiter* arbiter, cpSpace* space, void* world);

    Grid<Shape> rest, swarming;
    std::vector<Shape*> moved;
    std::vector<Solid*> solids;
    std::vector<Effector*> effectors;
    std::vector<Pairing> touching, found;
    std::vector<Exit> exits;
    struct PairHash {
        std::size_t operator()(const std::pair<std::uint64_t, std::uint64_t>& p) const { return p.first * 0x9E3779B97F4A7C15u ^ p.second; }
    };
    std::unordered_set<std::pair<std::uint64_t, std::uint64_t>, PairHash> ignored;
    double stepped = 0;  // when the last step began
    cpSpace* space = nullptr;
    int hard_shapes = 0;
    int stale_entries = 0;  // static shapes that were removed since the space's grid was built
};

}  // namespace engine
