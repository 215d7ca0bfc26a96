#include "game/bosses/boss_ai.h"

// A boss with one muzzle: a lunge that ends in three shots, two aimed shots, a ring, and a hazard at its feet. Anger adds slow rings.
class BossAI09 : public BossAI {
public:
    Template bullet01, bullet02, bullet03;  // the first aimed shot; of the lunge; of the rings
    Template bullet04, bullet05, bullet06;  // the hazard; the second aimed shot; of the ring around the hazard

    BossAI09() { habits = {.sounds = 4, .strafes_seldom = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands.clear();
    }
    int ChooseAttack(int draw) override {
        return AttackOf(draw, {{19, lunge}, {39, aimed_shot}, {59, ring}, {79, hazard}, {99, second_shot}});
    }
    void StartAttack(int index) override {
        TriggerAttack(index);
        if (index == aimed_shot || index == ring) Stand();
        if (index == lunge) {
            Lunge();
            PlayClip(leap_sound);
        }
        StartCooldown();
    }

    void InAtk01() {
        FanAtTarget(bullet02, hand_tf->Position(),
                    {.count = 3, .angle = Aim(), .step = 90, .damage = 3, .speed = 8, .repel = 4, .through = true});
        EndCycle();
        SlowRingIfAngry(bullet03);
        PlayClip(landing_sound);
    }
    void InAtk02() {
        ShotAtTarget(bullet01, hand_tf->Position(), {.angle = Aim(), .damage = 3, .speed = 10, .repel = 4, .through = true});
        EndCycle();
        PlayClip(leap_sound);
    }
    void InAtk03() {
        Ring(bullet03, hand_tf->Position(), {.count = 18, .angle = -180, .damage = 3, .speed = 12});
        EndCycle();
        PlaySound(clip_dead);
    }
    void InAtk04() {
        Stand();
        Leave(bullet04, Position());
        SlowRingIfAngry(bullet06);
        EndCycle();
    }
    void InAtk05() {
        ShotAtTarget(bullet05, hand_tf->Position(), {.angle = Aim(), .damage = 3, .speed = 10, .repel = 4});
        EndCycle();
        PlayClip(second_shot_sound);
    }

private:
    enum { lunge = 1, aimed_shot, ring, hazard, second_shot };
    enum { landing_sound = 0, leap_sound = 2, second_shot_sound };

    void SlowRingIfAngry(const Template& kind) {
        if (angry) Ring(kind, Position(), {.count = 12, .angle = -180, .damage = 2, .speed = 6});
    }
};

CLASS(BossAI09, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05, bullet06);
    METHODS(InAtk01, InAtk02, InAtk03, InAtk04, InAtk05);
    CLIP_EVENTS("InAtk01", "InAtk02", "InAtk03", "InAtk04", "InAtk05");
    PATHS("img/h1");
}
