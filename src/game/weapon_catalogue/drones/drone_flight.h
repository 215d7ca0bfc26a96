// What all drones share: they leave a dock, look for enemies around it, fly to a point beside one, and come back when there is none.
#pragma once

#include "game/bullets/hits.h"
#include "game/foundation/util/sight.h"

// Whom a drone prefers, of those in reach of its dock.
enum class DroneTaste { nearest, farthest };

Ref<Object> FindDroneTarget(Vec2 dock, Vec2 drone, DroneTaste taste, std::span<Hit> buffer);

template <class Base> class DroneFlight : public Base {
public:
    float speed = 10;      // units a second
    float scout_time = 1;  // seconds from a stop to the next search
    Template effect;       // seen where it leaves and where it docks
    Ref<Object> sourceObject;
    Ref<Object> parent_point;  // the dock
    Ref<Object> target;
    Vec2 target_point;         // where it is heading
    bool find_parent = false;  // on its way back
    bool flies_clear = false;  // its dock sees the target
    bool this_turn = true;     // its next stop may attack
    float followTimer = 0;     // seconds since the last search on the way back
    std::array<Hit, 12> hit_list;

protected:
    // A drone doesn't outlive its dock.
    bool LostDock() {
        if (!parent_point) Destroy(this->object());
        return !parent_point;
    }
    void LeaveDock(bool show_effect) {
        if (show_effect && effect) Clone(effect, parent_point->Position());
        this->object()->SetParent(Hits::TempObjects());
        this->SetPosition(parent_point->Position());
        this->object()->SetWorldRotation({});
    }
    void EnterDock() {
        if (effect) Clone(effect, this->Position());
        target = {};
        Halt();
        if (LostDock()) return;
        target_point = parent_point->Position();
        this->object()->SetParent(parent_point, false);
        this->object()->SetLocalPosition({});
    }

    void Search(DroneTaste taste) {
        target = LostDock() ? Ref<Object>() : FindDroneTarget(parent_point->Position(), this->Position(), taste, hit_list);
    }
    // For a point beside the target, and for the dock where there is none. Only with a target is the offset drawn.
    template <class Draw> void ChooseHeading(Draw offset) {
        if (!target && LostDock()) return;
        find_parent = !target;
        if (find_parent) return void(target_point = parent_point->Position());
        const Vec2 there = target->Position();
        flies_clear = parent_point && InSight(parent_point->Position(), there, stops_shots);
        target_point = flies_clear ? BeforeWall(there, there + offset(), .5f) : there + offset();
    }
    // Where it looks: at the target, else at the dock, which it then follows. Zero when that is gone.
    Vec2 LookDirection() {
        if (target) return DirectionTo(target->Position());
        if (LostDock()) return {};
        target_point = parent_point->Position();
        return DirectionTo(target_point);
    }
    // True once in so many seconds of the way back.
    bool SearchIsDue(float passed, float every) {
        followTimer += passed;
        if (followTimer <= every) return false;
        followTimer -= every;
        return true;
    }

    Vec2 DirectionTo(Vec2 point) const { return (point - this->Position()).Normalized(); }
    float DistanceLeft() const { return Distance(this->Position(), target_point); }
    // It doesn't stop where a wall would end its shots, unless its dock can't see the target either.
    bool WalledOff() const {
        const Vec2 muzzle = this->Position() + Vec2{0, .4f};
        return flies_clear && (Physics::Line(this->Position(), target_point, stops_shots) || Physics::OverlapPoint(muzzle, stops_shots));
    }
    void FlyTo(Vec2 point, float how_fast) { this->template Get<Body>()->SetVelocity(DirectionTo(point) * how_fast); }
    void Halt() { this->template Get<Body>()->SetVelocity({}); }
};
