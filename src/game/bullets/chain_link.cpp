/*
 * Lays a link of a chain by turning the whole object towards the far point and stretching or
 * moving its parts to the distance, in its own turned frame. The strip variant then scrolls its
 * picture each frame.
 */
#include "game/bullets/chain_link.h"

#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/talents_and_factors.h"

void BulletChain::SetTarget(Vec2 point) {
    const Vec2 way = point - Position();
    object()->SetAngle(way.Angle());
    // For a way of (3, 4) the body becomes 5.2 long, which is .2 past the tail at 5.
    body->SetLocalScale({way.Length() + .2f, BattleData::data().HasBuff(emBuff::MasterLaser) ? 2.f : 1.f});
    tail->SetLocalPosition({way.Length(), 0});
}

// A link along which energy flows.
class BulletChainMovePower : public BulletChain {
public:
    Ref<Object> power;         // a tiled strip
    float offset_x_speed = 0;  // of its pictures, a second
    float offset_count = 0;
    std::vector<float> curve{1};  // its first value is a factor on that speed
    Ref<SpriteRenderer> spr;

    void WhenCreated() override { spr = power->Get<SpriteRenderer>(); }
    void SetTarget(Vec2 point) override {
        BulletChain::SetTarget(point);
        const float distance = Distance(Position(), point);
        // The strip grows in size, not scale, so its tiles repeat undistorted; it sits at half the
        // way.
        spr->size.x = distance;
        power->SetLocalPosition({distance / 2, power->LocalPosition().y});
    }
    void EveryFrame() override {
        if (offset_x_speed == 0 || curve.empty()) return;
        offset_count += curve.front() * offset_x_speed * Time::Delta();
        spr->material.Set("_OffsetX", offset_count);
    }
};

CLASS(BulletChain, Behaviour) { FIELDS(head, body, tail); }
CLASS(BulletChainMovePower, BulletChain) { FIELDS(power, offset_x_speed, curve); }
