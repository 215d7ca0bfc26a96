/*
 * Runs a boss with five attacks, of which the spiral can go on beneath another one. StartAttack
 * notes the attack in atk_index and calls its StartAtk method, which sets flags, starts a clip or
 * a timer, and leaves the firing to clip events or to a chain of delayed calls. The EndAtk methods
 * close an attack, and most go through Stop, which a stun and death use as well. Whatever a
 * StartAtk method switches on must therefore be switched off on that path too.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"

// A boss with a head and two armed hands, and no cool-down: a ball that it charges and throws, a spiral from its head while it walks on,
// shots from both hands, strikes around its target, and two beams.
class BossAI04 : public BossAI {
public:
    Sprite angry_hand;            // what its first hand then holds
    Template bullet01;            // the ball; it sleeps until it is thrown
    Template bullet02, bullet03;  // of the spiral, of the hands
    Template bullet04, bullet05;  // the strike, the beam
    // Kept apart from atk_index, because the next attack may overwrite that while the spiral still
    // runs. CreateBullet goes on for as long as this is set.
    bool in_atk2 = false;         // the spiral runs

    BossAI04() {
        habits = {.sounds = 5, .strafes_seldom = true, .aims_at_hit_point = true, .rests_from_choice = true, .looks_ahead = true};
    }
    void WhenCreated() override {
        BossAI::WhenCreated();
        head = Find("img/head");
        // hand_tf isn't set in this class, so the base method has to run before this line.
        h1 = hand_tf, h2 = Find("img/h2");
        hands = {h1, h2};
        point_1 = h1->Find("weapon/point_1");
        // Both muzzles have the same name below their hands; only the hand that is searched tells
        // them apart.
        point_2 = h2->Find("weapon/point_1");
    }
    int ChooseAttack(int draw) override {
        const int drawn = Drawn(draw);
        // A second spiral would start another chain of CreateBullet calls on the same counter, so
        // shots take its place.
        return drawn == spiral && in_atk2 ? shots : drawn;
    }
    void Foresee(RGRandom draws) override {
        if (Drawn(draws.Range(0, 100)) == spiral) Foretell("whirls");
    }
    void StartAttack(int index) override {
        atk_index = index;
        if (index == ball) StartAtk01();
        if (index == spiral) StartAtk02();
        if (index == shots) StartAtk03();
        if (index == strikes) StartAtk04();
        if (index == beams) StartAtk05();
    }
    void Dizzy(float duration, bool) override {
        StunInPlace(duration);
        if (!dead) StopAttack();
    }
    void BossAngry() override {
        BossAI::BossAngry();
        h1->Find("weapon")->Get<SpriteRenderer>()->sprite = angry_hand;
    }
    // For beams, Stop resets only flags. The beams themselves end at their muzzles, which clip
    // events see to otherwise, so both are ended here whatever was running.
    void ChildDead() override {
        StopAttack();
        EndAtk05H1();
        EndAtk05H2();
    }

    void EndAtk01() {
        // The exchange empties the_bullet first, so a repeated event finds no ball to throw a
        // second time.
        if (const Ref<Object> thrown = std::exchange(the_bullet, {})) {
            const float way = AimOf(thrown) + Parallax(thrown->Position());
            const BulletInfo flight = BulletInfo().SetUp(thrown, object(), angry ? 10 : 5, thrown->Position(), way, 0);
            // The ball leaves the hand before it is scaled, since a local scale counts relative to
            // the parent. It goes from .3 while charging to 1.5.
            thrown->SetParent(Hits::TempObjects());
            thrown->SetLocalScale(1.5f);
            thrown->Get<RGBullet>()->UpdateInfoWithMotion(flight, DamageInfo().SetBullet(thrown).SetDamage(5).SetRepel(3));
        }
        ReleaseHands();
        FinishAttack();
        // The ball doesn't end through Stop, so its number is cleared here.
        atk_index = 0;
        PlayClip(throw_sound);
    }
    // Fires one shot and books the next. Each is 24 degrees on from the last, so 15 shots make a
    // full turn: 1.5 seconds, or .75 when angry. The flag is tested after the shot, so a call
    // already booked when the spiral stops still fires once.
    void CreateBullet() {
        if (dead) return;
        Shot(bullet02, head->Position(), {.angle = fixed_angle + 24 * float(atk2_index++), .damage = 3, .speed = 8});
        if (in_atk2) CallLater("CreateBullet", angry ? .05f : .1f);
    }
    // No EndCycle here, because StartAtk02 has already closed the cycle.
    void EndAtk02() { Stop(spiral); }
    void InAtk03H1() { HandShot(h1); }
    void InAtk03H2() { HandShot(h2); }
    void EndAtk03() {
        Stop(shots);
        EndCycle();
    }
    void InAtk04() {
        if (dead) return;
        PlayClip(shot_sound);
        Mark(bullet04, Near(TargetOrSelf(), 4), Hits::TempObjects());
    }
    void EndAtk04() {
        Stop(strikes);
        EndCycle();
    }
    void InAtk05H1() { HandBeam(point_1); }
    void InAtk05H2() {
        HandBeam(point_2);
        // StartAtk05 set this flag, and the branch of Stop for beams leaves it alone.
        weapon_lock_target = false;
    }
    void EndAtk05H1() { EndBeams(point_1); }
    void EndAtk05H2() { EndBeams(point_2); }
    void EndAtk05() {
        Stop(beams);
        StraightenHands();
        EndCycle();
    }

private:
    // Numbering starts at 1 because 0 in atk_index means none. The ball must stay lowest:
    // StopAttack tells it from the rest by comparison.
    enum { ball = 1, spiral, shots, strikes, beams };
    enum { shot_sound, charge_sound, beam_sound, throw_sound, spiral_sound };
    Ref<Object> head, h1, h2, point_1, point_2, the_bullet;
    int atk_index = 0;   // the attack that runs; 0: none
    int atk2_index = 0;  // shots of the spiral so far

    int Drawn(int draw) const {
        // Taking each figure as the last draw of its attack, anger raises the ball from 10 to 20
        // in a hundred and the spiral from 20 to 30, while beams fall from 30 to 15.
        return angry ? AttackOf(draw, {{19, ball}, {49, spiral}, {64, shots}, {84, strikes}, {99, beams}})
                     : AttackOf(draw, {{9, ball}, {29, spiral}, {49, shots}, {69, strikes}, {99, beams}});
    }
    void StartAtk01() {
        weapon_lock_target = true;
        TriggerAttack(ball);
        the_bullet = Clone(bullet01, h1);
        the_bullet->SetLocalScale(.3f);
        PlayClip(charge_sound);
    }
    void StartAtk02() {
        // Has to be set before CreateBullet, which books its next shot only if it finds the flag.
        // With the cycle closed at once, other attacks can follow during the 2 to 4 seconds, or 3
        // to 5 when angry, that the spiral lasts.
        in_atk2 = can_shoot = true;
        atk2_index = 0;
        CreateBullet();
        EndCycle();
        CallLater("EndAtk02", rg_random.Range(2.f, 4.f) + (angry ? 1.f : 0.f));
        PlayClip(spiral_sound);
    }
    void StartAtk03() {
        anim->SetBool("atk_3", true);
        // A faster clip brings its events sooner, while the timer below keeps its length, so an
        // angry boss fires more shots in the same time.
        if (angry) anim->speed = 2;
        weapon_lock_target = true;
        Halt();
        CallLater("EndAtk03", rg_random.Range(1.5f, 3.f));
    }
    void StartAtk04() {
        anim->SetBool("atk_4", true);
        if (angry) anim->speed = 1.5f;
        shooting = true;
        Halt();
        CallLater("EndAtk04", rg_random.Range(1.5f, 3.f));
    }
    void StartAtk05() {
        TriggerAttack(beams);
        shooting = weapon_lock_target = true;
        Halt();
        CallLater("EndAtk05", 3);
    }
    void HandShot(const Ref<Object>& from) {
        if (dead) return;
        PlayClip(shot_sound);
        ShotAtTarget(bullet03, from->Position(), {.angle = Aim(), .damage = 3, .speed = 12});
    }
    void HandBeam(const Ref<Object>& muzzle) {
        if (dead) return;
        PlayClip(beam_sound);
        StartBeam(bullet05, muzzle, 5);
    }

    // A ball that is being charged stays on its hand.
    void StopAttack() {
        // This also passes over 0, when nothing runs.
        if (atk_index > ball) Stop(atk_index);
    }
    void Stop(int attack) {
        atk_index = 0;
        // The spiral leaves early because can_shoot, shooting and the animator may belong to
        // another attack by now.
        if (attack == spiral) {
            in_atk2 = false;
            return;
        }
        can_shoot = true;
        if (attack == shots)
            ReleaseHands();
        else
            shooting = false;
        // Beams start by a trigger and at normal speed, so the animator has nothing to reset.
        if (attack == beams) return;
        anim->speed = 1;
        anim->SetBool(attack == shots ? "atk_3" : "atk_4", false);
    }
};

CLASS(BossAI04, BossAI) {
    FIELDS(angry_hand, bullet01, bullet02, bullet03, bullet04, bullet05);
    // CallLater takes its methods by name; those that this class gives it, CreateBullet and
    // EndAtk02 to EndAtk05, are listed here beside the clip events.
    METHODS(EndAtk01, InAtk03H1, InAtk03H2, InAtk04, InAtk05H1, InAtk05H2, EndAtk05H1, EndAtk05H2, CreateBullet, EndAtk02, EndAtk03,
            EndAtk04, EndAtk05);
    CLIP_EVENTS("EndAtk01", "InAtk03H1", "InAtk03H2", "InAtk04", "InAtk05H1", "InAtk05H2", "EndAtk05H1", "EndAtk05H2");
    PATHS("img/head", "img/h1/weapon/point_1", "img/h2/weapon/point_1");
}
