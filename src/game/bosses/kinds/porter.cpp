#include "game/bosses/boss_ai.h"

// A boss with two hands and two eyes: a lunge that ends in a ring, shots from its hands, bursts from its eyes, a march that leaves minions
// behind, and a double spiral.
class BossAI13 : public BossAI {
public:
    Template bullet01, bullet02;          // of the ring, which harms by what it leaves; of the hands
    Template bullet03, bullet03_angry;    // of the eyes
    Template bullet04, bullet04_snowman;  // what the march leaves with each minion; the minion
    Template bullet05;                    // of the spiral

    BossAI13() { habits = {.sounds = 6, .strafes_seldom = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands.clear();
    }
    int ChooseAttack(int draw) override {
        return AttackOf(draw, {{19, lunge}, {39, hand_shots}, {59, eye_bursts}, {79, Crowded() ? hand_shots : march}, {99, spiral}});
    }
    void StartAttack(int index) override {
        if (index == march)
            March(true);
        else
            TriggerAttack(index);
        if (index == lunge) Lunge();
        StartCooldown();
    }

    void InAtk01() {
        Ring(bullet01, Position(), {.count = angry ? 7 : 5, .angle = Aim(), .speed = 16, .repel = 4, .through = true});
        PlayClip(ring_sound);
        EndCycle();
    }
    void InAtk02(int isH2) {
        if (dizzy) return;
        const Ref<Object> from = isH2 == 1 ? Find("img/h2") : hand_tf;
        Shot(bullet02, from->Position(), {.angle = AimFrom(from), .damage = 3, .speed = 10, .repel = 4});
        PlayClip(hand_sound);
    }
    void EndAtk02() { EndCycle(); }
    void InAtk03() {
        for (const Ref<Object>& eye : {Find("img/eye_right"), Find("img/eye_left")})
            Fan(angry ? bullet03_angry : bullet03, eye->Position(),
                {.count = 3, .angle = AimFrom(eye), .step = 20, .damage = angry ? 4 : 3, .speed = 16});
        EndCycle();
        PlayClip(eye_sound);
    }
    void InAtk04() {
        if (target_obj) SetMoveDirection(AimAt().Normalized());
        for (const Template& kind : {bullet04_snowman, bullet04}) Clone(kind, Position(), {}, object()->Parent());
        if (rg_random.Range(0.f, 1.f) >= .175f && !Crowded()) return;
        March(false);
        EndCycle();
    }
    void InAtk05() {
        Stand();
        StartRoutine(Attacking5());
        PlayClip(spiral_sound);
    }
    void EndAttack5() {
        inAttack5 = false;
        EndCycle();
    }

private:
    enum { lunge = 1, hand_shots, eye_bursts, march, spiral };
    enum { ring_sound = 1, hand_sound, eye_sound, spiral_sound = 5 };
    bool inAttack5 = false;  // the spiral runs

    bool Crowded() const { return Crowd() > 11; }
    void March(bool on) {
        anim->SetBool("atk_4", on);
        role_attribute->speed_rate += on ? -.15f : .15f;
    }
    Routine Attacking5() {
        const float first = fixed_angle;
        inAttack5 = true;
        for (int pair = 1; pair <= 100 && inAttack5 && CanAct(); ++pair) {
            Ring(bullet05, Position(), {.count = 2, .angle = first - 17 * float(pair), .damage = 2, .speed = 10});
            co_await Seconds{angry ? 1 / 30.f : 1 / 20.f};
        }
    }
};

CLASS(BossAI13, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet03_angry, bullet04, bullet04_snowman, bullet05);
    METHODS(InAtk01, InAtk02, EndAtk02, InAtk03, InAtk04, InAtk05, EndAttack5);
    CLIP_EVENTS("InAtk01", "InAtk02", "EndAtk02", "InAtk03", "InAtk04", "InAtk05", "EndAttack5");
    PATHS("img/h1", "img/h2", "img/eye_left", "img/eye_right");
}
