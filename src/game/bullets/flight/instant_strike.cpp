#include "game/bullets/bullet.h"
#include "game/bullets/bullet_trigger.h"
#include "game/bullets/hits.h"
#include "game/foundation/util/sight.h"

// Doesn't fly: a moment after it was fired it shows up at the end of its reach, or at the wall before that, and goes off there.
class BulletImmediately : public RGBullet {
public:
    float delay_time = 0;       // seconds
    float fixed_direction = 0;  // its reach; 0: a clip calls CastRay, and it strikes whatever lies in line
    Template explode_object;
    Vec2 startPos;
    Ref<RGBulletTrigger> trigger;

    void WhenStarted() override;
    void OnTaken() override {}
    void CastRay();
    void Explode() { Hits::Leave(explode_object, trigger->Position(), source_objcet, damageInfo.levels); }
    void DestroySelf() { Destroy(object()); }

private:
    Ref<Object> FirstInLine() const;
};

void BulletImmediately::WhenStarted() {
    trigger = b()->Get<RGBulletTrigger>();
    startPos = Position();
    if (rigid2d) rigid2d->SetVelocity({});
    if (destroy_time > 0) CallLater("DestroySelf", destroy_time);
    if (fixed_direction <= 0) return;
    object()->Translate(object()->Right() * fixed_direction);
    if (awake) CallLater("CastRay", delay_time);
    object()->SetActive(false);
}

Ref<Object> BulletImmediately::FirstInLine() const {
    LayerMask touched = 0;
    for (int layer = 0; layer < 32; ++layer)
        if (Physics::LayersTouch(layer_bullet, layer)) touched |= MaskOf(layer);
    const Ref<BoxCollider> box = trigger->Get<BoxCollider>();
    for (const Ref<Collider>& found : Physics::OverlapBoxList(startPos, {50, box ? box->size.y : 1}, object()->Right().Angle(), touched))
        if (!source_objcet || !found->object()->IsChildOf(source_objcet)) return found->object();
    return {};
}

void BulletImmediately::CastRay() {
    if (fixed_direction != 0) {
        if (const Hit wall = Physics::Line(startPos, Position(), stops_shots)) SetPosition(wall.point);
    } else if (const Ref<Object> found = FirstInLine())
        SetPosition(found->Position());
    object()->SetActive(true);
    Explode();
}

CLASS(BulletImmediately, RGBullet) {
    FIELDS(delay_time, fixed_direction, explode_object);
    METHODS(CastRay, Explode, DestroySelf);
    ONLY_ONCE;
}
