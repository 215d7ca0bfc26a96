/*
 * Drives five attacks through one private method, Begin, which sets the aim lock, the `shooting`
 * flag, the dash and the sounds that an attack needs. Clip events then fire the shots and end the
 * attack. The ends of the fan and the thrust may call Begin again to chain, while the other three
 * go through WalkOn. Since StartAttack takes can_shoot down and starts no cooldown, the ends of
 * the attacks are what lead back to the next choice.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/hits.h"

// A two-handed duellist without a cool-down: fans from either hand, dashes that end in a thrust or a ring, a figure of shots that waits
// before it flies, and strikes all over the floor.
class BossAI03 : public BossAI {
public:
    Template bullet01, bullet02;  // of the fan, of the thrust
    Template bullet03;            // the figure: its children are shots that sleep
    Template bullet04, bullet05;  // the strike; of the ring

    BossAI03() { habits = {.sounds = 4, .strafes_seldom = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        // Becomes hands[1], which InAtk01 picks for a value other than 0.
        hands.push_back(Find("img/h2"));
        point_1 = Find("img/h1/weapon/point_1");
        point_2 = Find("img/h2/weapon/point_1");
        eye_root_tf = Find("img/eye_root");
    }
    int ChooseAttack(int draw) override {
        return AttackOf(draw, {{19, fan}, {39, thrust}, {59, figure}, {79, Crowd() <= 11 ? strikes : fan}, {99, ring}});
    }
    void StartAttack(int index) override {
        can_shoot = false;
        Begin(index);
    }

    void InAtk01(int value) {
        const Ref<Object> muzzle = value == 0 ? point_1 : point_2;
        // The parallax is added by hand here because the fan goes through FireFan, which hands
        // back its shots so that they can be mirrored to the boss's facing.
        const float middle = AimOf(hands[value != 0]) + Parallax(muzzle->Position());
        const Volley blades = {.count = 9, .angle = middle, .step = 20, .damage = 3, .speed = 10};
        for (const Ref<Object>& blade : FireFan(object(), bullet01, muzzle->Position(), blades)) blade->SetLocalScale({1, float(facing)});
        PlayClip(shot_sound);
    }
    void EndAtk01() {
        TrunWeaponLock();
        // With draws of 0 to 99, a calm boss repeats the fan from 81 up, 19 times in 100. Anger
        // adds 20, so 61 is enough: 39 times in 100.
        if (DrawPercent() + (angry ? 20 : 0) >= 81)
            Begin(fan);
        else
            EndCycle();
    }
    void InAtk02() {
        PlayClip(shot_sound);
        Halt();
        shooting = false;
        ShotAtTarget(bullet02, point_1->Position(), {.angle = AimOf(hand_tf), .damage = 5, .speed = 24, .repel = 4, .through = true});
    }
    void EndAtk02() {
        TrunWeaponLock();
        if (angry && DrawPercent() > 60)
            Begin(ring);
        else
            EndCycle();
    }
    void InAtk03() {
        the_bullet = Clone(bullet03, Position(), {}, Hits::TempObjects());
        // The figure hangs still for half a second; the_bullet keeps hold of it until the delayed
        // call wakes its shots.
        CallLater("Atk03BulletMove", .5f);
    }
    void Atk03BulletMove() { WakeCluster(the_bullet, {.damage = 4, .speed = 7}); }
    void InAtk04() {
        PlayClip(call_sound);
        MarkFloorCell(bullet04);
        // Calm, four strikes take .6 seconds; angry, six take a whole second. The last one doesn't
        // end the attack: the clip does, through EndAtk04.
        if (++atk4_index < (angry ? 6 : 4)) CallLater("InAtk04", .2f);
    }
    void InAtk05() {
        PlayClip(shot_sound);
        Halt();
        Ring(bullet05, point_1->Position(), {.count = 24, .angle = -180, .damage = 4, .speed = 12});
    }
    void EndAtk03() { WalkOn(); }
    void EndAtk04() { WalkOn(); }
    void EndAtk05() { WalkOn(); }
    void OpenRedEye() { ShowRedEye(true); }
    void CloseRedEye() { ShowRedEye(false); }

private:
    enum { fan = 1, thrust, figure, strikes, ring };
    enum { shot_sound, call_sound, dash_sound, strikes_sound };
    Ref<Object> point_1, point_2, eye_root_tf, the_bullet;
    int atk4_index = 0;  // strikes called so far

    void Begin(int attack) {
        TriggerAttack(attack);
        if (attack == fan || attack == thrust) weapon_lock_target = true;
        // Whatever raises this must lower it again: InAtk02 does so for the thrust, WalkOn for the
        // figure, the strikes and the ring.
        if (attack != fan) shooting = true;
        if (attack == thrust) PlayClip(dash_sound);
        if (attack == thrust || attack == ring) Lunge();
        if (attack == figure) {
            Halt();
            PlayClip(call_sound);
        }
        if (attack == strikes) {
            PlayClip(strikes_sound);
            Stand();
            Halt();
            atk4_index = 0;
        }
    }
    void WalkOn() {
        shooting = false;
        FinishAttack();
    }
    void ShowRedEye(bool show) {
        if (eye_root_tf) eye_root_tf->SetActive(show);
    }
};

CLASS(BossAI03, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05);
    METHODS(InAtk01, EndAtk01, InAtk02, EndAtk02, InAtk03, EndAtk03, InAtk04, EndAtk04, InAtk05, EndAtk05, Atk03BulletMove, OpenRedEye,
            CloseRedEye);
    CLIP_EVENTS("InAtk01", "EndAtk01", "InAtk02", "EndAtk02", "InAtk03", "EndAtk03", "InAtk04", "EndAtk04", "InAtk05", "EndAtk05");
    PATHS("img/h1/weapon/point_1", "img/h2/weapon/point_1");
}
