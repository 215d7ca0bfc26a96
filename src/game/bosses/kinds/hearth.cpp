/*
 * Runs a boss whose attacks can chain into a burst. StartAttack starts the cool-down and triggers
 * a clip, and the clip's events call the InAtk methods, which fire and then end the cycle. After
 * the piercing shot or the energy ball an angry boss may go straight on to the burst. The burst
 * itself may repeat after a pause in which the boss has no speed.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/flight/guard_ring.h"

// A boss of fire: fireballs around its target, a piercing shot, an energy ball over its head, and a burst that a second one may follow.
class BossAI08 : public BossAI {
public:
    Template bullet01, bullet02;  // the fireball, the piercing shot
    Template bullet03, bullet04;  // the energy ball; of the bursts

    BossAI08() { habits = {.sounds = 3, .turns_while_shooting = true}; }
    int ChooseAttack(int draw) override {
        // InAtk03 names its ball energy_ball, and while one by that name is found, its share goes
        // to the fireballs.
        return AttackOf(draw, {{19, fireballs}, {49, piercing_shot}, {74, Find("energy_ball") ? fireballs : energy_ball}, {99, burst}});
    }
    void StartAttack(int index) override {
        StartCooldown();
        if (index == burst) return StartAtk04();
        // Counts the fireballs of one attack, so it starts from zero each time.
        if (index == fireballs) atk1_fire_ball_count = 0;
        if (index == piercing_shot) weapon_lock_target = true;
        if (index == energy_ball) PlayClip(call_sound);
        TriggerAttack(index);
    }

    void InAtk01() {
        PlayClip(call_sound);
        CreateFireBall();
    }
    void CreateFireBall() {
        // One every .2 seconds, each near wherever the target is by then: three take .4 seconds,
        // an angry five .8.
        StrikeAt(bullet01, Near(TargetOrSelf(), 4), {.damage = 10});
        if (++atk1_fire_ball_count < (angry ? 5 : 3))
            CallLater("CreateFireBall", .2f);
        else
            EndCycle();
    }
    void InAtk02() {
        PlayClip(shot_sound);
        ShotAtTarget(bullet02, hand_tf->Position(), {.angle = Aim(), .damage = 3, .speed = 10, .through = true});
        ReleaseHands();
        BurstOrWalkOn();
    }
    void InAtk03() {
        PlayClip(burst_sound);
        const Ref<Object> ball = BulletFactory::CreateBullet(BulletInfo().SetUp(bullet03, object(), 5, Position(), 0, 0).SetDuration(5),
                                                             DamageInfo().SetBullet(bullet03).SetDamage(4));
        ball->name = "energy_ball";
        const Ref<BulletFollow> follow = ball->Get<BulletFollow>();
        follow->target_obj = object();
        follow->target_offset = {0, 1.3f};
        follow->ease_time = .5f;
        BurstOrWalkOn();
    }
    void InAtk04() {
        PlayClip(burst_sound);
        Burst(-180);
        // An angry boss always goes on to the second burst and makes no draw for it; a calm one
        // needs more than 70.
        if (!angry && DrawPercent() <= 70) return;
        temp_speed = std::exchange(role_attribute->speed, 0);
        CallLater("Atk04Combo", .8f);
    }
    void Atk04Combo() {
        Burst(-150);
        // Added and not assigned, so a change made during the pause is kept: a speed of 3 put
        // aside and 1 gained meanwhile give 4.
        role_attribute->speed += temp_speed;
    }

private:
    enum { fireballs = 1, piercing_shot, energy_ball, burst };
    enum { shot_sound, burst_sound, call_sound };
    int atk1_fire_ball_count = 0;
    float temp_speed = 0;  // its own, while it stands between two bursts

    void StartAtk04() {
        TriggerAttack(burst);
        // The cycle ends before the clip has reached the burst, which is why InAtk04 has to take
        // the speed away itself.
        EndCycle();
    }
    void BurstOrWalkOn() {
        if (angry && DrawPercent() >= 51)
            StartAtk04();
        else
            EndCycle();
    }
    // Six shots stand 60 degrees apart. The first ring starts at -180 and the second at -150, so
    // the second fills the gaps of the first.
    void Burst(float first) { Ring(bullet04, Position(), {.count = 6, .angle = first, .damage = 3, .speed = 8}); }
};

CLASS(BossAI08, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04);
    METHODS(InAtk01, InAtk02, InAtk03, InAtk04, CreateFireBall, Atk04Combo);
    CLIP_EVENTS("InAtk01", "InAtk02", "InAtk03", "InAtk04");
    PATHS("img/h1");
}
