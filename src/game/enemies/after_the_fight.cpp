#include "game/enemies/after_the_fight.h"

#include "game/bullets/areas/beating_area.h"
#include "game/bullets/bullet.h"
#include "game/bullets/takes_sides.h"
#include "game/characters/base_controller.h"
#include "game/effects/buffs/elemental_buffs.h"
#include "game/enemies/enemy_controller.h"
#include "game/enemies/enemy_laser.h"
#include "game/enemies/enemy_maker.h"

// Its sender may be gone by now. Then its side tells.
static bool SentByFoe(const Ref<Behaviour>& thing, OffensiveInterface& harm) {
    const Ref<Object> sender = harm.GetSourceObject();
    if (sender && sender->Get<RGEController>()) return true;
    if (sender && sender->Get<RGBaseController>()) return false;
    if (const Ref<RGBullet> shot = thing->Get<RGBullet>()) return shot->IsEnemyBullet();
    const Ref<HurtsAround> area = thing->Get<HurtsAround>();
    return area && !area->hit_enemy;
}

// It shrinks to nothing. No fuse on it burns down, and nothing hatches any more.
static void Dwindle(const Ref<Object>& thing) {
    constexpr float seconds = .2f;
    for (const Ref<Collider>& touch : thing->GetAllInChildren<Collider>()) touch->SetEnabled(false);
    for (const Ref<Behaviour>& part : thing->GetAllInChildren<Behaviour>()) {
        part->CancelCalls();
        part->StopRoutines();
        part->SetEnabled(false);
    }
    for (const Ref<Animator>& clip : thing->GetAllInChildren<Animator>())
        clip->SetEnabled(false);  // a halted one would still switch colliders on
    PrefabPool::Inst()->RemoveUsingObject(thing);
    ScaleTo(thing, {}, seconds);
    Destroy(thing, seconds);
}

static void PutOut() {
    for (const Ref<TargetEffect>& mark : FindAllOfType<TargetEffect>()) Dwindle(mark->object());
    for (const Ref<EnemyBeam>& beam : FindAllOfType<EnemyBeam>()) beam->EndLaser();
    for (const Ref<Behaviour>& each : FindAllOfType<Behaviour>()) {
        OffensiveInterface* const harm = dynamic_cast<OffensiveInterface*>(each.Get());
        if (!harm || !SentByFoe(each, *harm)) continue;
        // What a foe carries ends with it, and of what a hero has caught, fire and poison.
        const bool hangs_on_somebody = bool(each->GetInParents<RoleAttribute>());
        if (const Ref<BuffOverTime> caught = each->Get<BuffOverTime>())
            caught->BuffEnd();
        else if (const Ref<GoesOut> area = each->Get<GoesOut>())
            area->GoOut();
        else if (const Ref<DamageCarrier> whole = each->GetInParents<DamageCarrier>(); !hangs_on_somebody)
            Dwindle(whole ? whole->object() : each->object());  // a ray's sender is known to a part of it
    }
}

void PutOutWhatFoesSent() {
    PutOut();
    After(0, PutOut);  // whoever fell with the last one may still have fired in this frame
}
