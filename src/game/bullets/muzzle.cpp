#include "game/bullets/muzzle.h"

#include <algorithm>

#include "game/bullets/bullet.h"
#include "game/characters/controller.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/util/sight.h"

static constexpr float reach = 3.5f;                  // units from a shooter that no muzzle passes
static constexpr Vec2 body_height{0, .3f};            // of the middle of what walls stop
static constexpr float on_foot = .2f;                 // above that middle: the weapon of somebody who walks
static constexpr float step = .05f, clearance = .1f;  // units
static constexpr float headroom = .3f;                // below the wall behind: as much as there is above one in front

static bool IsWall(const Ref<Collider>& found) { return found->Tag() == "Wall" && !found->trigger; }

static Hit WallBetween(Vec2 from, Vec2 to) {
    const Hit found = Physics::Line(from, to, stops_shots);
    return found && IsWall(found.collider) ? found : Hit();
}

// From a saddle a shot comes down to the foe's feet, and flies less steeply than it is drawn.
static Vec2 OverTheFloor(Vec2 way, const Ref<Object>& shooter) {
    const Ref<RGBaseController> rider = shooter->Get<RGBaseController>();
    const Vec2 seat = shooter->Position(), height = seat - FeetOf(shooter);
    if (height == Vec2() || !rider->target_obj || SitsInWall(shooter)) return way;
    return (way * Distance(seat, rider->target_obj->Position()) + height).Normalized();
}

// Units that a shot flies over the floor until it comes close to a wall; those beyond count for nothing.
static float FreeWay(Vec2 from, Vec2 way) {
    constexpr float far = 6;
    const Hit found = Physics::CircleCast(from, clearance, way, far, stops_shots);
    return found && IsWall(found.collider) ? found.distance : far;
}

// For what leaves the muzzle that way, and whose middle needs so much room.
static Vec2 Begin(Vec2 muzzle, Vec2 way, const Ref<Object>& shooter, float room) {
    if (!shooter) return muzzle;
    const Vec2 from = FeetOf(shooter) + body_height;
    const Ref<Object> hand = shooter->Find("img/h1");
    Vec2 held = hand ? hand->Position() : Vec2{from.x, muzzle.y};
    // Only along its way does a weapon reach out over the floor; all else is height.
    const Vec2 over_the_floor = OverTheFloor(way, shooter), reached = over_the_floor * std::max(0.f, Dot(muzzle - held, way));
    // Whose hand is close to a wall along his way, or in it, fires from his middle.
    if (FreeWay({held.x, from.y}, over_the_floor) + 1 < FreeWay(from, over_the_floor)) {
        held.x = from.x;
        muzzle.x = from.x + reached.x;
    }
    const Vec2 below = Vec2{held.x, from.y} + reached;
    if (SitsInWall(shooter)) muzzle.y = std::min(muzzle.y, below.y + on_foot);
    if (Distance(from, below) > reach) return muzzle;
    if (const Hit wall = WallBetween(from, below)) return wall.point - (below - from).Normalized() * clearance;
    // What is raised for a throw is behind the hand, perhaps in a wall.
    if (WallBetween(below, {muzzle.x, below.y})) muzzle.x = below.x;

    const float to_the_floor = std::max(0.f, muzzle.y - below.y + body_height.y);
    const float gained = std::max(0.f, -way.y) * .6f;  // what flies down soon has more of it
    // Nor may it end at a wall above the way that is free to it over the floor.
    float needed = FreeWay(below, over_the_floor) - 1.5f;
    if (FreeWay(below, way) < needed) needed = 0;
    for (const float above : {std::max(0.f, headroom - gained), 0.f})
        for (float down = 0; down <= to_the_floor + room / 2; down += step)
            if (std::ranges::none_of(Physics::OverlapBoxList(muzzle + Vec2{0, above / 2 - down}, {room, room + above}, 0, stops_shots),
                                     IsWall) &&
                FreeWay(muzzle - Vec2{0, down}, way) >= needed)
                return muzzle - Vec2{0, down};
    return below;
}

// A mech's guns are wide apart, and reach out over whoever stands close to it: they fire at his body, from before it.
static Vec2 AtTheFoe(Vec2 muzzle, const Ref<Object>& shooter) {
    constexpr float close = 2.5f, before = .3f, beside = .3f;  // units
    const Ref<RGController> rider = PartOf<RGController>(shooter);
    if (!rider || !HasOwnWeapons(rider->mount) || !rider->target_obj) return muzzle;
    if (Distance(FeetOf(shooter), rider->target_obj->Position()) > close) return muzzle;
    const Vec2 aim = Direction(rider->facing() > 0 ? rider->fixed_angle : 180 - rider->fixed_angle), across = Rotated(aim, 90);
    const Vec2 body = rider->target_obj->Position() + Vec2{0, .7f}, off = muzzle - body;
    return body + aim * std::min(Dot(off, aim), -before) + across * std::clamp(Dot(off, across), -beside, beside);
}

static constexpr float for_a_shot = .5f, for_a_beam = 0;

BulletInfo LeaveMuzzle(BulletInfo record, Vec2 muzzle) {
    const bool flies = record.bulletProto && record.bulletProto->Get<RGBullet>();
    const Vec2 way = Direction(record.directionAngle);
    record.createPosition = flies ? Begin(AtTheFoe(muzzle, record.sourceObject), way, record.sourceObject, for_a_shot) : muzzle;
    return record;
}

void LeaveMuzzle(const Ref<Object>& shot, const Ref<Object>& shooter) {
    shot->SetPosition(Begin(shot->Position(), shot->Right(), shooter, for_a_shot));
}

Vec2 LeaveMuzzle(Vec2 muzzle, Vec2 way, const Ref<Object>& shooter) { return Begin(muzzle, way, shooter, for_a_beam); }

Ref<Object> Nock(const Template& shot, const Ref<Object>& muzzle) {
    const Ref<Object> made = Clone(shot, muzzle);
    const Ref<RGBullet> bullet = made->Get<RGBullet>();
    bullet->manual_destroy = true;
    bullet->awake = false;
    if (bullet->rigid2d) bullet->rigid2d->SetKinematic(true);
    if (const Ref<Collider> point = made->Child(0)->Get<Collider>()) point->SetEnabled(false);
    return made;
}
