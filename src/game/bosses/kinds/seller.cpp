/*
 * Runs a boss that draws one of five attacks, and the lanterns that the fifth sends out.
 * ShootReflection sets an animation trigger for the first four; the clips then call back into the
 * InAtk methods, which fire and finish through RestAndWalkOn. The fifth has no clip: InAtk05
 * starts a routine that hands the lanterns their target one by one. From there a lantern runs by
 * itself in Flying, and its isAttack flag tells the boss whether it is still out.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/hits.h"
#include "game/effects/blasts/explode.h"
#include "game/enemies/enemy_maker.h"

// A lantern that its boss sends to a spot. It bursts on whom it meets, or else there, and flies home.
class BossAINianLantern : public Behaviour {
public:
    Template explodeObj;
    int speed = 6;          // units a second
    bool isAttack = false;  // it is under way

    void WhenStarted() override {
        originPos = object()->LocalPosition();
        // The boss has to be looked up while the lantern still hangs below him. In flight its
        // parent is TempObjects, and the search upwards would no longer pass him.
        sourceObj = GetInParents<RGEController>()->object();
        col = Get<Collider>();
        col->SetEnabled(false);
    }
    void TriggerEnter(Ref<Collider> other) override {
        if (!exploded && (other->Tag() == "Body_P" || other->Tag() == "Pet")) Explode();
    }
    // A call during a flight is dropped, so a second routine can't pull the lantern elsewhere. The
    // marker is placed at once and gets the same .5 that Flying waits before take-off.
    void SetTarget(Vec2 target) {
        if (isAttack) return;
        StartRoutine(Flying(target));
        Clone(PrefabManager::GetPrefab(PrefabName::target), target, {}, Hits::TempObjects())->Get<TargetEffect>()->PlayAnimation(.5f);
    }
    void Explode() {
        col->SetEnabled(false);
        exploded = true;
        // The collider and the flag are already set here, so even without a blast the loop in
        // Flying ends and the lantern goes home.
        if (sourceObj && sourceObj->Get<RGEController>()->dead) return;  // its light has gone out with his
        const Ref<Object> blast = PrefabPool::Inst()->Take(explodeObj, Position());
        blast->SetParent(Hits::TempObjects());
        // The leading colons are needed: inside this class, plain Explode means the method above.
        if (const Ref<::Explode> harm = blast->Get<::Explode>()) harm->damage = 8;
        blast->Get<OffensiveInterface>()->SetSourceObject(sourceObj);
    }

private:
    Vec2 originPos;  // below its parent
    // True at rest too, so a touch before take-off sets nothing off; Flying clears it for the time
    // of one flight.
    bool exploded = true;
    Ref<Object> sourceObj;
    Ref<Collider> col;

    bool IsAt(Vec2 goal) const { return Distance(Position(), goal) <= .3f; }
    void StepTo(Vec2 goal) {
        const Vec2 way = goal - Position();
        // The step is cut to the distance that is left, so it can't overshoot. At speed 6 and 60
        // frames a second a step is .1 units; with .05 left it is .05.
        object()->Translate(way.Normalized() * std::min(float(speed) * Time::Delta(), way.Length()));
    }
    // One whole trip: half a second of warning, the way out, a wait, the burst and the way back.
    // Twelve units out take about two seconds.
    Routine Flying(Vec2 target) {
        isAttack = true;
        co_await Seconds{.5f};
        exploded = false;
        col->SetEnabled(true);
        // Must be read before the lantern moves to TempObjects, as the way back steers by the old
        // parent.
        const Ref<Object> home = object()->Parent();
        object()->SetParent(Hits::TempObjects());
        while (!exploded && !IsAt(target)) {
            co_await NextFrame{};
            StepTo(target);
        }
        SetPosition(target);
        co_await Seconds{.75f};
        // The collider stays on during the wait, so somebody may have set it off by now.
        if (!exploded) Explode();
        co_await Seconds{.25f};
        // The goal is worked out anew for every step because the boss may walk meanwhile. If he is
        // gone, the loop ends and the lantern is destroyed below.
        while (home && !IsAt(home->ToWorld(originPos))) {
            StepTo(home->ToWorld(originPos));
            co_await NextFrame{};
        }
        if (!home) {
            Destroy(object());
            co_return;
        }
        isAttack = false;
        // The parent comes first, since originPos is measured from it.
        object()->SetParent(home);
        object()->SetLocalPosition(originPos);
    }
};

// A boss that carries three lanterns and sends them after its target; beside that a spread, a shock wave, a ring and a lobbed fan. Every
// peer draws its attacks for itself.
class BossAINian : public BossAI {
public:
    // Needs three entries, because at() throws when one is missing; an entry itself may be null
    // and is then passed over.
    std::vector<Ref<BossAINianLantern>> lanterns;
    Template bullet01;                  // of the spread
    Template bullet02, bullet02_shake;  // what announces the shock wave; the wave
    Template bullet03, bullet04;        // of the ring, of the lobbed fan
    bool invisible = false;             // hits pass it by

    BossAINian() { habits = {.sounds = 4, .turns_while_shooting = true, .turns_left_if_locked = true}; }
    int ChooseAttack(int draw) override {
        return AttackOf(draw, {{19, spread}, {39, shock_wave}, {59, ring}, {79, lobbed_fan}, {99, send_lanterns}});
    }
    void ShootReflection() override {
        if (!MayAttack()) return EndCycle();
        const int attack = ChooseAttack(DrawPercent());
        if (attack == send_lanterns) {
            // Only the third lantern is asked, as it is the last to be sent; the others turn down
            // a second call in SetTarget. The cycle ends either way.
            if (lanterns.at(2) && !lanterns[2]->isAttack) InAtk05();
            return EndCycle();
        }
        can_shoot = false;
        Stand();
        // The enum's number becomes part of the trigger's name: ring is 3 and gives "atk03".
        // Reordering the enum would start the wrong clips.
        anim->SetTrigger("atk0" + std::to_string(attack));
        if (attack == ring)
            PlayClip(ring_sound);
        else
            anim->SetBool("run", false);
        if (attack == lobbed_fan) PlayClip(shot_sound);
    }
    void GetHurt(int damage, Ref<Object> source_object) override {
        if (!invisible) BossAI::GetHurt(damage, source_object);
    }

    void InAtk01() {
        if (dead) return;
        RingAtTarget(bullet01, Find("img/h1/corn")->Position(),
                     {.count = angry ? 4 : 3, .angle = Aim(), .damage = 3, .speed = 16, .repel = 2});
        PlayClip(shot_sound);
        RestAndWalkOn();
    }
    void CastPoly() {
        PlayClip(cast_sound);
        Clone(bullet02, Position(), {}, Hits::TempObjects());
    }
    void InAtk02() {
        Leave(bullet02_shake, Position())->Get<ExplodeEnergy>()->damage = 8;
        RestAndWalkOn();
    }
    void InAtk03() {
        Ring(bullet03, Position(), {.count = angry ? 8 : 6, .angle = Aim(), .damage = 4, .speed = 8});
        RestAndWalkOn();
    }
    void InAtk04() {
        can_shoot = true;
        Lob(bullet04, hand_tf->Position(), {.count = 4, .angle = Aim(), .step = 22, .damage = 2, .speed = 9});
        RestAndWalkOn();
    }
    void InAtk05() {
        Foretell("calls");
        StartRoutine(SendingLanterns());
    }

private:
    enum { spread = 1, shock_wave, ring, lobbed_fan, send_lanterns };
    enum { shot_sound = 1, cast_sound, ring_sound };

    void RestAndWalkOn() {
        EndCycle();
        ShootAgainLater();
    }
    // The lanterns leave at 0, .5 and 1 second. target_point is read again for each, so a moving
    // target gets three different spots, and death holds back those not yet sent.
    Routine SendingLanterns() {
        for (std::size_t i = 0; i < 3 && !dead; ++i) {
            if (lanterns.at(i)) lanterns[i]->SetTarget(target_point);
            co_await Seconds{.5f};
        }
    }
};

CLASS(BossAINianLantern, Behaviour) { FIELDS(explodeObj, speed); }
CLASS(BossAINian, BossAI) {
    FIELDS(lanterns, bullet01, bullet02, bullet02_shake, bullet03, bullet04, invisible);
    METHODS(InAtk01, CastPoly, InAtk02, InAtk03, InAtk04, InAtk05);
    // These strings repeat names from METHODS, so a renamed method has to change in both. InAtk05
    // is absent because ShootReflection calls it directly.
    CLIP_EVENTS("InAtk01", "CastPoly", "InAtk02", "InAtk03", "InAtk04");
    PATHS("img/h1/corn");
}
