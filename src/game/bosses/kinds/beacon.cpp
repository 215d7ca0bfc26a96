/*
 * Drives a gunner whose attacks follow one another through EndCycle, with no cool-down between
 * them. StartAttack blocks further shooting and triggers a clip, whose events open fire and later
 * close the attack. Beam and stream share the `shooting` flag: StandToFire raises it and the end
 * events lower it. Most endings meet in EndAtk04, while a ring either ends the cycle itself or
 * passes straight on to the beam.
 */
#include "game/bosses/boss_ai.h"

// A one-handed gunner without a cool-down: a beam that stands still, a stream, a ring that the beam may follow, and three odd shots.
class BossAI02 : public BossAI {
public:
    Template bullet01;                      // the beam
    Template bullet02, bullet03;            // of the ring, of the stream
    Template bullet04, bullet05, bullet06;  // what the three shots are drawn from

    BossAI02() { habits = {.sounds = 3}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        point_1 = Find("img/h1/weapon/point_1");
    }
    int ChooseAttack(int draw) override { return AttackOf(draw, {{24, beam}, {49, stream}, {74, ring}, {99, triple}}); }
    void StartAttack(int index) override {
        can_shoot = false;
        if (index == beam || index == stream) weapon_lock_target = true;
        TriggerAttack(index);
    }
    // Death can cut the clip off before EndAtk01 puts the beam out.
    void ChildDead() override { EndBeams(point_1); }

    void InAtk01() {
        PlayClip(beam_sound);
        StandToFire();
        HandLockTarget();
        StartBeam(bullet01, point_1, 5);
    }
    void EndAtk01() {
        shooting = false;
        EndBeams(point_1);
        EndAtk04();
    }
    void InAtk02() {
        PlayClip(stream_sound);
        // Must come before the routine starts, since CreatingBullet stops as soon as it finds
        // `shooting` false.
        StandToFire();
        StartRoutine(CreatingBullet());
    }
    // The same stream for a clip that holds `shooting` itself.
    void CreateBullet() {
        SprayShot(bullet03, point_1->Position());
        if (shooting && !dead) CallLater("CreateBullet", .05f);
    }
    void EndAtk02() {
        // This doesn't end the cycle itself. CreatingBullet sees the lowered flag when it next
        // wakes, at about .05 seconds, and calls EndAtk04.
        shooting = false;
        StraightenHands();
    }
    void InAtk03() {
        PlayClip(ring_sound);
        Ring(bullet02, hand_tf->Position(),
             {.count = 24, .angle = -180, .damage = 3, .speed = angry ? 12.f : 8.f, .repel = 8, .pooled = true});
    }
    void EndAtk03() {
        TrunWeaponLock();
        // On a draw of 4 or less a living boss goes on to the beam without ending the cycle;
        // EndAtk01 does that later.
        if (rg_random.Range(0, 10) > 4 || dead) return EndCycle();
        weapon_lock_target = true;
        TriggerAttack(beam);
    }
    void InAtk04() {
        PlayClip(ring_sound);
        const std::vector kinds = {bullet04, bullet05, bullet06};
        // With a fixed_angle of 10 the shots go at 10, 70 and 130 degrees before mirroring. The
        // kind is drawn for each shot, so one kind may come up more than once.
        for (const float beside : {0.f, 60.f, 120.f})
            ShotAtTarget(RandomUtil::GetRandomObject(kinds, rg_random), hand_tf->Position(),
                         {.angle = Mirrored(fixed_angle + beside, facing), .damage = 3, .speed = 8});
    }
    void EndAtk04() {
        TrunWeaponLock();
        EndCycle();
    }

private:
    enum { beam = 1, stream, ring, triple };
    enum { beam_sound, ring_sound, stream_sound };
    Ref<Object> point_1;

    void StandToFire() {
        weapon_lock_target = false;
        shooting = true;
        Halt();
    }
    Routine CreatingBullet() {
        while (!dead && shooting) {
            SprayShot(bullet03, point_1->Position());
            co_await Seconds{.05f};
        }
        EndAtk04();
    }
};

CLASS(BossAI02, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05, bullet06);
    METHODS(InAtk01, EndAtk01, InAtk02, EndAtk02, InAtk03, EndAtk03, InAtk04, EndAtk04, CreateBullet);
    CLIP_EVENTS("InAtk01", "EndAtk01", "InAtk02", "EndAtk02", "InAtk03", "EndAtk03", "InAtk04", "EndAtk04");
    PATHS("img/h1/weapon/point_1");
}
