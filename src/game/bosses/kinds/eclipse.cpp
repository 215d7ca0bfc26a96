/*
 * Runs a boss whose attacks are split between its own body and the balls it clones onto the points
 * of ball_group when it starts. ChooseAttack picks a number, StartAttack hands it to StartAtk01,
 * StartAtk02 or StartAtk03, and delayed calls by name carry the attack on and close it. The spray
 * and the hunt outlast the cycle that began them, so atk3_shooting and child_infree tell later
 * choices what is still running. Foresee repeats the random draws of the next attack in their
 * order to announce it early.
 */
#include "game/bosses/boss_ai.h"
#include "game/bosses/kinds/eclipse_moons.h"
#include "game/data/saves/player_save_data.h"
#include "game/weapons/bullet_creators.h"

// A boss ringed by five balls. It fires by itself, has the balls fire from their places, or sets them free to hunt for a while.
class BossAI06 : public BossAI {
public:
    Template ball_obj;
    Template bullet01, bullet02;  // of the spray, of the ring
    Template bullet03, bullet04;  // the heavy shot; of the angry ring
    Sprite angry_circle, angry_child1, angry_child2;
    bool child_infree = false;  // the balls hunt

    BossAI06() { habits = {.sounds = 5, .rests_from_choice = true, .looks_ahead = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        ball_group = Find("img/ball_group");
    }
    void WhenStarted() override {
        BossAI::WhenStarted();
        for (int k = 0; k < ball_group->ChildCount(); ++k) {
            const Ref<Object> ball = Clone(ball_obj, ball_group->Child(k));
            ball->name = "C" + std::to_string(k + 1);
            ball_childs.push_back(ball->Get<BossAI06Child>());
            ball_childs.back()->SetParentPoint(ball_group->Child(k), this);
        }
    }
    void EveryStep() override {
        BossAI::EveryStep();
        // Four degrees a step make a full turn in 90 steps. A ball sitting on its point is carried
        // round, and its direction of fire with it.
        if (awake && !dead && ball_group_rotation) ball_group->SetLocalAngle(ball_group->LocalAngle() + 4);
    }
    // While the balls fire from their places, turning the body would throw them to the other side.
    void FixedRotation() override {
        Face(AimAt().x, false);
        if (!atk2_shooting) object()->SetLocalFlip(facing < 0);
        fixed_angle = AngleTo(AimAt());
        if (weapon_lock_target) HandLockTarget();
    }
    int ChooseAttack(int draw) override {
        // While the balls hunt they have no places to fire from, so their share goes to the boss's
        // own shots. Another hunt may still be chosen and then starts afresh.
        return AttackOf(draw, {{29, own_shots}, {69, child_infree ? own_shots : balls_fire}, {99, balls_hunt}});
    }
    // The stream comes by value, so looking ahead doesn't advance the boss's own. The draws here
    // must keep the order and ranges of the real ones, first the choice and then the kind in
    // StartAtk01, or the sign won't match the attack.
    void Foresee(RGRandom draws) override {
        if (atk3_shooting) return Foretell("whirls");  // the spray still draws before the choice does, so any attack may come
        if (ChooseAttack(draws.Range(0, 100)) != own_shots) return;
        const int kind = draws.Range(0, 3);
        Foretell(kind == heavy_shot ? "aims" : kind == spray ? "whirls" : "swells");
    }
    void ShootReflection() override {
        if (dead || !dizzy || child_infree) return BossAI::ShootReflection();
        // Dizzy with its balls at home, it can still send them out: a draw of 70 or more starts a
        // hunt, a lower one just ends the cycle.
        if (DrawPercent() >= 70)
            AttackCommand(balls_hunt);
        else
            EndCycle();
    }
    void StartAttack(int index) override {
        Stand();
        anim->SetBool("run", false);
        if (index == own_shots) StartAtk01();
        if (index == balls_fire) StartAtk02();
        if (index == balls_hunt) StartAtk03();
    }
    int GetDropCoinNum() override { return reward_value[3]; }
    void BossAngry() override {
        // Anger comes once; a second call must not enrage it again or drop more orbs.
        if (angry) return;
        Enrage(1.5f);
        Find("img/circle")->Get<SpriteRenderer>()->sprite = angry_circle;
        for (std::size_t k = 0; k < ball_childs.size(); ++k) ball_childs[k]->SetAngrySprite(k == 1 || k == 2 ? angry_child2 : angry_child1);
        PlayClip(anger_sound);
        DropOrbs();
    }
    void ChildDead() override {
        PlayerSaveData::magic_stone_index = 2;
        // The routine walks ball_childs and gives the balls orders, so it stops before they are
        // destroyed.
        StopRoutine("FiringInTurn");
        Destroy(ball_group);
        // Destroying the group isn't enough: a hunting ball has left it for another parent and has
        // to be destroyed by itself.
        for (const Ref<BossAI06Child>& ball : ball_childs)
            if (ball) Destroy(ball->object());
    }

    void Atk3CreateBullet() {
        // A burst is eight shots in random whole degrees. One every .2 seconds for 3 seconds makes
        // about 15 bursts, or 120 shots.
        for (int i = 0; i < 8; ++i) {
            const float way = Mirrored(fixed_angle + float(rg_random.Range(0, 360)), facing);
            Shot(bullet01, hand_tf->Position(), {.angle = way, .damage = 3, .speed = angry ? 12.f : 8.f, .repel = angry ? 6 : 3});
        }
        if (atk3_shooting) CallLater("Atk3CreateBullet", .2f);
    }
    // The burst already waiting still fires, then sees the flag down and doesn't call another.
    void EndAtk3() { atk3_shooting = false; }

    void InAtk02() {
        ball_group_rotation = atk2_value == spinning_volleys || atk2_value == energy_balls;
        BeginVolleys();  // the first one before they turn
        // A ring that won't turn is pointed once at the target's angle.
        if (!ball_group_rotation) ball_group->SetLocalAngle(fixed_angle);
    }
    void BeginVolleys() {
        if (atk2_value == energy_balls) {
            PlayClip(spray_sound);
            AllFire(BossAI06Child::energy_ball);
            // As long as the balls keep up their own energy ball stream, which also ends after 3.6
            // seconds.
            return CallLater("EndAtk02", 3.6f);
        }
        const bool even = DrawPercent() < 51;
        if (atk2_value == in_turn) {
            StartRoutine(FiringInTurn(!even));
            // The balls start .1 apart and each warns for .6 before its shot, so with five the
            // last shot of a single pass leaves at 1.0. A second pass begins at 1.6 and its last
            // shot leaves at 2.6. Both fit before the end at 1.2 or 3.2.
            return CallLater("EndAtk02", even ? 1.2f : 3.2f);
        }
        // Spinning volleys repeat each second, at about 0, 1 and 2, until this call ends them at
        // 3.
        CallLater("EndAtk02", atk2_value == spinning_volleys ? 3 : 1);
        volley = even ? BossAI06Child::fan : BossAI06Child::aimed_shot;
        ChildsCreateBullet();
    }
    void ChildsCreateBullet() {
        if (atk2_value == 0) return;
        AllFire(volley);
        if (atk2_value == spinning_volleys) CallLater("ChildsCreateBullet", 1);
    }
    void EndAtk02() {
        PlayClip(balls_sound);
        // A repetition left waiting could outlast the zero set below and fire into the next
        // attack.
        CancelCalls("ChildsCreateBullet");
        ball_group_rotation = atk2_shooting = false;
        ball_group->SetLocalRotation({});
        anim->SetInteger("C", atk2_value = 0);
        ShootAgainLater();
        EndCycle();
    }
    void EndAtk03() {
        child_infree = false;
        for (const Ref<BossAI06Child>& ball : ball_childs) ball->BackToParent();
    }

private:
    enum { own_shots = 1, balls_fire, balls_hunt };
    enum { ring, heavy_shot, spray };                                  // its own shots
    enum { spinning_volleys = 1, one_volley, energy_balls, in_turn };  // how the balls fire from their places
    enum { balls_sound = 1, shots_sound, spray_sound, anger_sound };
    std::vector<Ref<BossAI06Child>> ball_childs;
    Ref<Object> ball_group;
    int atk2_value = 0;  // how the balls fire now; 0: they don't
    BossAI06Child::Shot volley = BossAI06Child::fan;
    bool atk2_shooting = false, atk3_shooting = false;  // the balls fire; the spray runs
    bool ball_group_rotation = false;
    CircularBulletSync _attack1Pattern{[] { return 18; }, [] { return -180.f; }, [this](int, float angle) { Attack1CreateBullet(angle); }};

    void StartAtk01() {
        // This has to be the first draw after the choice, because Foresee counts on it.
        const int kind = rg_random.Range(0, 3);
        PlayClip(shots_sound);
        TriggerAttack(own_shots);
        // A spray drawn while one is still running falls through to the ring, so two never
        // overlap.
        if (kind == heavy_shot)
            ShotAtTarget(bullet03, hand_tf->Position(), {.angle = Aim(), .damage = 4, .speed = 4});
        else if (kind == spray && !atk3_shooting) {
            PlayClip(spray_sound);
            atk3_shooting = true;
            Atk3CreateBullet();
            CallLater("EndAtk3", 3);
        } else
            _attack1Pattern.GenerateBullet();
        ShootAgainLater();
        EndCycle();
    }
    void Attack1CreateBullet(float angle) {
        Shot(angry ? bullet04 : bullet02, hand_tf->Position(), {.angle = angle, .damage = 4, .speed = 12});
    }
    void StartAtk02() {
        PlayClip(balls_sound);
        // Draws 1 to 4, since 0 is kept for balls that don't fire. The animator gets the same
        // number.
        anim->SetInteger("C", atk2_value = rg_random.Range(1, 5));
        // Set before the wait, so the body already stops flipping during the .7 or 1 second of
        // wind-up.
        atk2_shooting = true;
        CallLater("InAtk02", atk2_value == energy_balls ? 1 : .7f);
    }
    void StartAtk03() {
        child_infree = true;
        TriggerAttack(balls_hunt);
        for (const Ref<BossAI06Child>& ball : ball_childs) ball->SetFreeMove();
        // A hunt may begin during another. Without this the older timer would call the balls home
        // early.
        CancelCalls("EndAtk03");
        CancelCalls("TurnCanShoot");
        ShootAgainLater();
        // The upper bound is left out: 4 or 5 seconds, and up to 6 when angry.
        CallLater("EndAtk03", float(rg_random.Range(4, angry ? 7 : 6)));
        EndCycle();
    }
    void AllFire(BossAI06Child::Shot shot) {
        for (const Ref<BossAI06Child>& ball : ball_childs) ball->Attack(shot);
    }
    Routine FiringInTurn(bool twice) {
        for (const Ref<BossAI06Child>& ball : ball_childs) {
            ball->Attack(BossAI06Child::aimed_shot);
            co_await Seconds{.1f};
        }
        if (!twice) co_return;
        co_await Seconds{1};
        // The second pass aims anew, and the short wait after it lets the ring settle before the
        // first ball fires.
        ForceFixedRotation();
        co_await Seconds{.1f};
        co_await FiringInTurn(false);
    }
    void ForceFixedRotation() {
        FixedRotation();
        // FixedRotation leaves the flip alone while the balls fire, so it is done here by hand,
        // together with the ring's angle.
        object()->SetLocalFlip(facing < 0);
        ball_group->SetLocalAngle(fixed_angle);
    }
};

CLASS(BossAI06, BossAI) {
    FIELDS(ball_obj, bullet01, bullet02, bullet03, bullet04, angry_circle, angry_child1, angry_child2);
    // The names given to CallLater as strings are all listed here; a rename has to reach both
    // places.
    METHODS(Atk3CreateBullet, EndAtk3, InAtk02, ChildsCreateBullet, EndAtk02, EndAtk03);
    PATHS("img/h1", "img/circle", "img/ball_group");
}
