/*
 * Takes away what an editing hammer touches: walls are destroyed outright, while enemies and boxes
 * receive an enormous blow. RGRuinSword only scales its child, and RGRuinTrigger does the
 * striking. Whatever is struck marks the map as changed, then calls OnHit, then shows the spark;
 * other tags are left alone.
 */
#include "game/bullets/damage_carrier.h"
#include "game/bullets/hits.h"
#include "game/enemies/enemy_controller.h"
#include "game/objects/box.h"
#include "game/sandbox/sandbox_map_manager.h"
#include "game/weapon_catalogue/tools/gun_box.h"

// The builder's hammer: it takes away walls, things and foes while a map of one's own is being made.
class RGRuinSword : public DamageCarrier, public IPrefabPoolObject {
public:
    bool revert = false;

    void OnTaken() override {}
    virtual void ResetSize() {
        const float size = bulletInfo.size;
        // A negative height mirrors the child: size 2 with revert gives {2, -2}. A size of 0 or
        // less keeps the present scale.
        if (const Ref<Object> b = Find("b"); b && size > 0) b->SetLocalScale({size, revert ? -size : size});
    }
};

class RGRuinTrigger : public Behaviour {
public:
    Template hit_object;
    int damage = 9999999;
    int repel = 30;

    virtual void OnHit(Ref<Collider>, bool) {}
    void TriggerEnter(Ref<Collider> other) override;
    void Enlarge();
};

void RGRuinTrigger::TriggerEnter(Ref<Collider> other) {
    // Read first, because the wall branch may destroy the collider before the spark needs its
    // place.
    const Vec2 place = other->Position();
    if (other->Tag() == "Wall") {
        if (other->GetInParents<MapManagerSandbox>()) return;  // the map's edge
        const Ref<BoxPlaced> placed = other->GetInParents<BoxPlaced>();
        // A wall that is part of a placed thing takes the whole thing with it.
        Destroy(placed ? placed->object() : other->object());
    } else if (other->Tag() == "Body_E") {
        const Ref<RGEController> enemy = other->Get<RGEController>();
        enemy->GetForce(place - Position(), float(repel));
        enemy->GetHurt(damage, object());
    } else if (other->Tag() == "Box") {
        const Ref<RGBox> box = other->GetInParents<RGBox>();
        // A box that refuses the hit neither marks the map nor sparks.
        if (!box || !box->Hit(damage, object(), 0)) return;
    } else
        return;
    MapManagerSandbox::MarkChanged();
    OnHit(other, false);
    Hits::Spark(hit_object, place);
}

void RGRuinTrigger::Enlarge() {
    const Ref<Object> parent = object()->Parent();
    const Vec2 scale = parent->LocalScale();
    if (scale.x > 1 || scale.y > 1) return;
    // Adds half a unit to each side and keeps its sign, so a mirrored parent stays mirrored: {1,
    // -1} becomes {1.5, -1.5}. The check above then stops a second growth.
    const auto grown = [](float side) { return (std::abs(side) + .5f) * (side < 0 ? -1.f : 1.f); };
    parent->SetLocalScale({grown(scale.x), grown(scale.y)});
}

CLASS(RGRuinSword, DamageCarrier) { FIELDS(revert); }
CLASS(RGRuinTrigger, Behaviour) {
    FIELDS(hit_object, damage, repel);
    METHODS(Enlarge);
}
