#include "game/bullets/muzzle.h"

#include <algorithm>

#include "game/bullets/bullet.h"
#include "game/companions/mount_controller.h"
#include "game/foundation/util/sight.h"

static constexpr float reach = 3.5f;                  // units from a shooter that no muzzle passes
static constexpr Vec2 body_height{0, .3f};            // of the middle of what walls stop
static constexpr float step = .05f, clearance = .1f;  // units
static constexpr float headroom = .3f;                // below the wall behind: as much as there is above one in front

static bool IsWall(const Ref<Collider>& found) { return found->Tag() == "Wall" && !found->trigger; }

// The shape is that of a shot at the muzzle, which leaves it that way.
static Vec2 Begin(Vec2 muzzle, const Rect& shape, Vec2 way, const Ref<Object>& shooter) {
    if (!shooter) return muzzle;
    const Vec2 from = FeetOf(shooter) + body_height;
    const Ref<Object> hand = shooter->Find("img/h1");
    const Vec2 held = hand ? hand->Position() : Vec2{from.x, muzzle.y};
    // Only along its way does a weapon reach out over the floor; all else is height.
    const Vec2 below = Vec2{held.x, from.y} + way * Dot(muzzle - held, way);
    if (Distance(from, below) > reach) return muzzle;
    if (const Hit wall = Physics::Line(from, below, stops_shots); wall && IsWall(wall.collider))
        return wall.point - (below - from).Normalized() * clearance;

    const Vec2 middle{shape.x + shape.w / 2, shape.y + shape.h / 2};
    const float to_the_floor = muzzle.y - below.y + body_height.y;
    const float gained = std::max(0.f, -way.y) * .6f;  // what flies down soon has more of it
    for (const float room : {std::max(0.f, headroom - gained), 0.f})
        for (float down = 0; down <= to_the_floor + shape.h / 2; down += step)
            if (std::ranges::none_of(Physics::OverlapBoxList(middle + Vec2{0, room / 2 - down}, {shape.w, shape.h + room}, 0, stops_shots),
                                     IsWall))
                return muzzle - Vec2{0, down};
    return muzzle;
}

// What a shot of that kind covers around its place.
static Rect ShapeOf(const Template& kind, float size, float angle) {
    const Ref<Object> hits = kind->Find("b");
    const Ref<Collider> collider = hits ? hits->Get<Collider>() : Ref<Collider>();
    if (!collider) return {-.25f, -.25f, .5f, .5f};  // it makes others, of some such size
    const Rect box = collider->Bounds();
    const float grown = size > 0 ? size / std::max(std::abs(hits->LocalScale().x), .01f) : 1;
    const Vec2 along = Direction(angle) * grown, up{-along.y, along.x}, at = kind->Position();
    Vec2 low{1e9f, 1e9f}, high = -low;
    for (const float x : {box.x - at.x, box.x + box.w - at.x})
        for (const float y : {box.y - at.y, box.y + box.h - at.y}) {
            const Vec2 corner = along * x + up * y;
            low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
            high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
        }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

BulletInfo LeaveMuzzle(BulletInfo record, Vec2 muzzle) {
    record.createPosition = muzzle;
    if (!record.bulletProto || !record.bulletProto->Get<RGBullet>()) return record;
    Rect shape = ShapeOf(record.bulletProto, record.size, record.directionAngle);
    shape.x += muzzle.x, shape.y += muzzle.y;
    record.createPosition = Begin(muzzle, shape, Direction(record.directionAngle), record.sourceObject);
    return record;
}

void LeaveMuzzle(const Ref<Object>& shot, const Ref<Object>& shooter) {
    const Ref<Object> hits = shot->Find("b");
    const Ref<Collider> collider = hits ? hits->Get<Collider>() : Ref<Collider>();
    if (collider) shot->SetPosition(Begin(shot->Position(), collider->Bounds(), shot->Right(), shooter));
}

Vec2 LeaveMuzzle(Vec2 muzzle, Vec2 way, const Ref<Object>& shooter) { return Begin(muzzle, {muzzle.x, muzzle.y, 0, 0}, way, shooter); }

Ref<Object> Nock(const Template& shot, const Ref<Object>& muzzle) {
    const Ref<Object> made = Clone(shot, muzzle);
    const Ref<RGBullet> bullet = made->Get<RGBullet>();
    bullet->manual_destroy = true;
    bullet->awake = false;
    if (bullet->rigid2d) bullet->rigid2d->SetKinematic(true);
    if (const Ref<Collider> point = made->Child(0)->Get<Collider>()) point->SetEnabled(false);
    return made;
}
