/*
 * Runs a boss with two sets of attacks, one calm and one angry. `angry` picks the set, while
 * `root` governs walking and pushes; the second changes later, when an event of the clip calls
 * ShowMiddleFoot. Attacks are started on the animator and carried out by clip events, and each
 * path has to end in EndCycle or EndCharge for the next to come. The cluster and the spinning
 * rings run as routines and end the cycle themselves.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/hits.h"

// A boss that stands rooted and fires rings, until its anger's clip uproots it. Then it lunges, lets a cluster of shots go, and charges.
class BossAI14 : public BossAI {
public:
    Template bullet01;            // of the lunge's ring
    Template bullet02;            // the cluster: its children are shots that sleep
    Template bullet04;            // of the aimed ring, which harms by what it leaves
    Template bullet05, bullet06;  // the energy ball; of the spinning rings
    bool root = true;             // it neither walks nor is pushed
    bool inAtk03 = false;         // it charges: hits and pushes pass it by

    BossAI14() { habits = {.sounds = 6, .strafes_seldom = true, .drifts = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands.clear();
        h2 = Find("img/h2");
    }
    void RunReflection() override {
        // Once uprooted it uses the common walk; until then it stands and waits for part of a
        // cycle before it may shoot.
        if (!root) return BossAI::RunReflection();
        Stand();
        CallLater("ShootReflection", PartOfCycle());
    }
    void EndCycle() override {
        DropDecision();  // the uprooting comes at any time
        BossAI::EndCycle();
    }
    int ChooseAttack(int draw) override {
        // The same draw means different things in the two moods: 40 gives the cluster when angry
        // and the energy ball when calm.
        return angry ? AttackOf(draw, {{32, lunge}, {65, cluster}, {99, charge}})
                     : AttackOf(draw, {{32, aimed_ring}, {65, energy_ball}, {99, spinning_rings}});
    }
    void StartAttack(int index) override {
        if (index == charge)
            anim->SetBool("atk_3", true);
        else
            TriggerAttack(index);
        if (index == lunge) Lunge();
        if (index == cluster || index == charge) Stand();
        if (index == cluster) PlayClip(cluster_sound);
        if (index == energy_ball || index == spinning_rings) PlayClip(gather_sound);
        StartCooldown();
    }
    void GetHurt(int damage, Ref<Object> source_object) override {
        // `root` is not asked here, unlike in GetForce: a rooted boss can be wounded but not
        // pushed.
        if (!inAtk03) BossAI::GetHurt(damage, source_object);
    }
    void GetForce(Vec2 direction, float force) override {
        if (!root && !inAtk03) BossAI::GetForce(direction, force);
    }
    void Dizzy(float duration, bool) override { StunInPlace(duration); }
    void ChildDead() override { anim->SetBool("dead_b", true); }
    void CreateHpBar() override {
        BossAI::CreateHpBar();
        BossAngry();
    }

    void ShowMiddleFoot() {
        h2->Get<SpriteRenderer>()->order = 5;
        rigibody->SetKinematic(false);
        // Lowered before EndCycle, so that the cycle that follows already takes the walking branch
        // of RunReflection.
        root = false;
        EndCycle();
    }
    void InAtk01() {
        // A count of 1 makes this a single aimed shot, on top of the full ring from the foot.
        AimedRing(1);
        Ring(bullet01, h2->Position(), {.count = 16, .angle = -180, .damage = 3, .speed = 10});
        PlayClip(slam_sound);
        EndCycle();
    }
    void InAtk02() { StartRoutine(Atk02BulletMove()); }
    void InAtk03() {
        PlayClip(charge_sound);
        BeginCharge(17);
        inAtk03 = true;
    }
    void EndAtk03() {
        inAtk03 = false;
        EndCharge();
    }
    void InAtk04(int count) {
        // The count comes from the clip's event. Zero or less fires nothing, which also keeps
        // AimedRing from dividing by zero, but the cycle still ends.
        if (count > 0) AimedRing(count);
        EndCycle();
    }
    void InAtk05() {
        PlayClip(shot_sound);
        const Ref<Object> muzzle = Find("img/energy_ball");
        Shot(bullet05, muzzle->Position(), {.angle = AimFrom(muzzle), .damage = 5, .speed = 8, .through = true});
        EndCycle();
    }
    void InAtk06() { StartRoutine(Attacking06()); }

private:
    enum { lunge = 1, cluster, charge, aimed_ring, energy_ball, spinning_rings };
    enum { slam_sound, cluster_sound, charge_sound, ring_sound, gather_sound, shot_sound };
    Ref<Object> h2;  // the middle foot

    void AimedRing(int count) {
        // The step is a whole number, as 360 / count drops the remainder: 8 shots lie 45 degrees
        // apart, while 7 lie 51 apart and leave a last gap of 54.
        Ring(bullet04, Position(), {.count = count, .angle = Aim(), .step = float(360 / count), .speed = 12, .through = true});
        PlayClip(ring_sound);
    }
    Routine Atk02BulletMove() {
        const Ref<Object> star = Find("img/star"), held = Clone(bullet02, star->Position(), {}, Hits::TempObjects());
        // The cluster is no child of the star, so it is put back on it every frame for half a
        // second. The loop also stops if the cluster has gone in the meantime.
        for (const double until = Time::Now() + .5; held && Time::Now() < until;) {
            held->SetPosition(star->Position());
            co_await NextFrame{};
        }
        // Death during the hold removes the sleeping shots instead of letting them go.
        if (dead)
            Destroy(held);
        else
            WakeCluster(held, {.damage = 3, .speed = 6.8f});
        EndCycle();
    }
    Routine Attacking06() {
        // The sign is drawn once, so all five volleys turn the same way: 11, 22, 33, 44 and 55
        // degrees, or the same below zero, before mirroring.
        const float turn = DrawPercent() <= 49 ? 11 : -11;
        for (int volley = 1; volley <= 5; ++volley) {
            // A volley that falls in a moment when it can't act is lost, not put off. The count
            // and the wait go on, so the attack takes about 1.1 seconds either way.
            if (CanAct()) {
                const float first = Mirrored(turn * float(volley), facing);
                Ring(bullet06, Position() + Vec2{0, 1}, {.count = 12, .angle = first, .damage = 3, .speed = 8, .repel = 4});
                PlayClip(shot_sound);
            }
            co_await Seconds{.225f};
        }
        EndCycle();
    }
};

CLASS(BossAI14, BossAI) {
    FIELDS(bullet01, bullet02, bullet04, bullet05, bullet06);
    METHODS(ShowMiddleFoot, InAtk01, InAtk02, InAtk03, EndAtk03, InAtk04, InAtk05, InAtk06);
    CLIP_EVENTS("ShowMiddleFoot", "InAtk01", "InAtk02", "InAtk03", "EndAtk03", "InAtk04", "InAtk05", "InAtk06");
    PATHS("img/h2", "img/energy_ball", "img/star");
}
