/*
 * Turns contact into blows for held grinding weapons and for a dash. RGDrill hands its settings to
 * the RGDrillTrigger on its child, whose endless routine waits, sweeps a box ahead, strikes what
 * it finds and charges the weapon. RGDash strikes when a collider enters it. Both fill a Graze and
 * pass it through Grind, which adds the spark if the touch landed.
 */
#include "game/effects/strikes/drill.h"

#include "game/data/saves/battle_data.h"
#include "game/effects/beams/laser.h"
#include "game/effects/strikes/touch.h"
#include "game/enemies/enemy_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/objects/box.h"
#include "game/weapons/weapon.h"

static void Grind(const Graze& touch, const Ref<Collider>& other, const Template& spark) {
    // Read before the strike, so that the spark appears where the thing stood even if the blow
    // moves or removes it.
    const Vec2 place = other->Position();
    if (const Landed hit = StrikeByTouch(touch, other)) Hits::Spark(spark, place, hit.critical);
}

void RGDrill::UpdateAttribute(Ref<Object> the_source_object, int damage, int camp, float repel, int critical, Ref<RGWeapon> weapon) {
    source_objcet = the_source_object;
    Find("b")->Get<RGDrillTrigger>()->SetInfo(the_source_object, damage, camp, repel, critical, weapon);
}

void RGDrill::UpdateInterval(float interval) { GetInChildren<RGDrillTrigger>(true)->damageInterval = interval; }

void RGDrill::EndDrill() {
    if (ani) ani->SetBool("atk", false);
    Destroy(object(), .5f);
}

void RGDrillTrigger::SetInfo(Ref<Object> the_source_object, int amount, int side, float push, int percent, Ref<RGWeapon> payer) {
    source_objcet = the_source_object;
    damage = amount;
    camp = side;
    repel = push;
    critical = percent;
    weapon = payer;
}

void RGDrillTrigger::OnTaken() {
    // A second routine beside the first would double the hits, and WhenStarted also comes through
    // here.
    StopRoutine("MakeDamage");
    StartRoutine(MakeDamage());
    HumIfHeard(object());
}

Routine RGDrillTrigger::MakeDamage() {
    co_await Seconds{damageInterval};
    // Fixed once the first, unscaled wait is over: a later UpdateInterval counts only after
    // OnTaken restarts the routine. From .2, FastShooter gives .1 and SlowShooter .4, while both
    // together give .2 again.
    float wait = damageInterval;
    if (BattleData::data().CompareFactor(emBattleFactor::FastShooter)) wait *= .5f;
    if (BattleData::data().CompareFactor(emBattleFactor::SlowShooter)) wait *= 2;
    while (true) {
        // The box turns with the drill and its centre is moved half its length forward: one unit
        // ahead for a size.x of 2.
        const Vec2 way = object()->Right(), centre = Position() - col->offset + way * (col->size.x / 2);
        for (const Ref<Collider>& other : Physics::OverlapBoxList(centre, col->size, way.Angle(), MaskOf(layer_body_e, layer_obstacle)))
            if (other) ContactWith(other);
        // Charged once a round, however many colliders were struck, even if none was.
        if (weapon) weapon->MakeConsume();
        co_await Seconds{wait};
    }
}

void RGDrillTrigger::ContactWith(const Ref<Collider>& other) {
    if (can_atk) Grind({damage, repel, camp, critical, object()->Right(), source_objcet}, other, hit_object);
}

void RGDrillTrigger::TriggerEnter(Ref<Collider> other) {
    // A box is struck at once on entry, without waiting for the next round.
    if (other->Tag() == "Box") Grind({damage, repel, camp, critical, object()->Right(), source_objcet}, other, hit_object);
}

void RGDash::WhenStarted() {
    const Ref<RGEController> enemy = GetInParents<RGEController>(true);
    // An enemy above makes this camp 1, which hurts heroes and pets. It is worked out even if the
    // source was set beforehand, which only skips the search for a holder.
    camp = enemy ? 1 : 0;
    if (source) return;
    if (enemy)
        source = enemy->object();
    else if (const Ref<RGBaseController> holder = GetInParents<RGBaseController>(true))
        source = holder->object();
}

void RGDash::TriggerEnter(Ref<Collider> other) {
    const Ref<RGEController> enemy = PartOf<RGEController>(source);
    // Spares heroes and pets only; boxes are struck all the same.
    const bool harmless = BattleData::data().HasBuff(emBuff::ShieldSting) || (enemy && (enemy->dizzy || enemy->dead));
    Grind({damage, repel, camp, critical, object()->Right(), source, harmless}, other, hit_object);
}

CLASS(RGDrill, Behaviour) {
    METHODS(EndDrill, DestroyDrill);
    PATHS("b");
}
CLASS(RGDrillTrigger, Behaviour) { FIELDS(damage, repel, camp, critical, hit_object, damageInterval, can_atk); }
CLASS(RGDash, Behaviour) {
    FIELDS(damage, source, repel, critical, hit_object);
    METHODS(BeginDash, EndDash);
}
