/*
 * Strikes with ice: a box that hurts while it comes up and then just stands, an icicle that hurts
 * whoever touches it, and one that is fired. Each is set going by SetSourceObject, which books
 * InBroken by name, so sides and damage should be set before it. The strikes pass through
 * StrikeWithIce, which gives heroes the buff; enemies get it from the box alone, in its own
 * TriggerEnter.
 */
#include "game/effects/blasts/ice_blasts.h"

#include "game/bullets/damage_carrier.h"
#include "game/effects/blasts/blast_rows.h"
#include "game/effects/buffs/buff.h"
#include "game/enemies/enemy_controller.h"
#include "game/weapons/weapon.h"

// A hero whom ice hurts in full also catches its buff, once for each piece.
static Caught StrikeWithIce(const Blast& blast, const Ref<Collider>& other, const Template& buff) {
    const Caught caught = StrikeWithBlast(blast, other);
    if (caught.whom == Struck::hero && !caught.immune) AttachBuff(buff, other->object(), false, blast.source, true);
    return caught;
}

void ExplodeIceBox::SetSourceObject(Ref<Object> value) {
    source_object = value;
    // Hit refuses blows from this camp. A source that belongs to no controller leaves camp as it
    // was.
    if (const Ref<RGBaseController> maker = PartOf<RGBaseController>(value)) camp = maker->camp();
    CallLater("InBroken", 1);
}

void ExplodeIceBox::TriggerEnter(Ref<Collider> other) {
    // Boxes of ice do not hurt one another, and after ExplodeStartEnd a touch does nothing more.
    if (!exploding || other->Get<ExplodeIceBox>()) return;
    const Blast blast{BlastElement::ice, Position(), damage, float(repel), hit_player, hit_enemy, source_object, camp};
    // Asked after the strike, so an enemy that it killed gets no buff.
    if (StrikeWithIce(blast, other, targetbuff).whom == Struck::enemy && !other->Get<RGEController>()->dead)
        AttachBuff(targetbuff, other->object(), true, source_object);
}

void ExplodeIceBox::ExplodeStartEnd() {
    exploding = false;
    object()->tag = "Box";
}

// The camp is compared first, so a blow from the maker's side never reaches RGBox::Hit and counts
// as no hit.
bool ExplodeIceBox::Hit(int amount, Ref<Object> source, int side) { return side != camp && RGBox::Hit(amount, source, side); }

void ExplodeIceBox::BoxDestroy(Ref<Object>) {
    // A box broken early still exists for a second while its clip plays; the booked call could
    // otherwise come in that time.
    CancelCalls("InBroken");
    Get<Animator>()->SetTrigger("destroy");
    Destroy(object(), 1);
}

// An icicle stands for a second from when it gets its source, and then shatters.
template <class Base> class Icicle : public Base, public HurtsAround, public OffensiveInterface {
public:
    Template broken_effect, targetbuff;
    Ref<Object> source_object;

    void SetSourceObject(Ref<Object> value) override {
        source_object = value;
        ExplodeStart();
    }
    Ref<Object> GetSourceObject() override { return source_object; }
    void ExplodeStart() {
        // The object outlasts its shattering by .95 seconds. The this-> is needed because Base is
        // a template parameter, whose members a plain name does not find.
        this->CallLater("InBroken", 1.05f);
        Destroy(this->object(), 2);
    }
    void InBroken() { Clone(broken_effect, this->Position(), {}, Hits::TempObjects()); }

protected:
    Blast BlastOf(int damage, int repel) const {
        // Names no camp, unlike the box, so the Blast keeps its default there.
        return {BlastElement::ice, this->Position(), damage, float(repel), hit_player, hit_enemy, source_object};
    }
};

// Hurts all who touch it.
class ExplodeLcicle : public Icicle<Behaviour> {
public:
    bool freeze = false;
    int damage = 6;
    int repel = 3;

    void TriggerEnter(Ref<Collider> other) override { StrikeWithIce(BlastOf(damage, repel), other, targetbuff); }
};

// Fired like a bullet, it shatters on the first whom it hits.
class ExplodeLcicleNec : public Icicle<DamageCarrier> {
public:
    void TriggerEnter(Ref<Collider> other) override;
};

void ExplodeLcicleNec::TriggerEnter(Ref<Collider> other) {
    Blast blast = BlastOf(damageInfo.damage, damageInfo.repel);
    // Draws from the weapon's own random numbers where a weapon is known.
    const RandomSource random = bulletInfo.sourceWeapon ? &bulletInfo.sourceWeapon->rg_random : nullptr;
    // Heroes are never hit critically, and no number is drawn for them. For an enemy a damage of 6
    // becomes 12, before the strike is made.
    if (blast.HitsEnemy(other) && random.Range(0, 100) < damageInfo.critic) {
        Hits::SayCritical(other->Position());
        blast.damage *= 2;
    }
    // Where nothing was struck the icicle flies on, with its booked shattering still to come.
    if (!StrikeWithIce(blast, other, targetbuff)) return;
    // InBroken is called by hand next; the booked call must go first, or the broken effect could
    // appear twice.
    CancelCalls("InBroken");
    InBroken();
    Destroy(object());
}

CLASS(ExplodeIceBox, RGBox) {
    FIELDS(broken_effect, targetbuff, hit_player, hit_enemy, freeze, damage, repel);
    METHODS(ExplodeStartEnd, InBroken);
    CLIP_EVENTS("ExplodeStartEnd");
}
CLASS(ExplodeLcicle, Behaviour) {
    FIELDS(broken_effect, targetbuff, hit_player, hit_enemy, freeze, damage, repel);
    METHODS(InBroken);
}
CLASS(ExplodeLcicleNec, DamageCarrier) {
    FIELDS(broken_effect, targetbuff, hit_player, hit_enemy);
    METHODS(InBroken);
}
