/*
 * Runs a boss that takes turns between being seen and being faded. ShootReflection orders it to
 * vanish or come back, StartAttack sets the animator's fade flag, and the clips answer with
 * InAtkOut or IntAtkIn, which switch whether it can be hit. IntAtkIn orders the next attack at
 * once, without waiting for another cycle. Rings repeat through their own clip, while the longer
 * attacks are routines that hold it in place by the shooting flag and finish in EndShooting.
 */
#include "game/bosses/boss_ai.h"
#include "game/bullets/bullet.h"
#include "game/bullets/hits.h"

// A boss that mostly fades out of sight, calls ghosts while it is gone, and strikes as soon as it is back.
class BossAI15 : public BossAI {
public:
    Template bullet01, bullet02;  // of the rings, of the stream
    Template bullet03, bullet04;  // of the spray and the eyes; of the angry eyes
    Template bullet05, bullet06;  // the growing ball, which sleeps until it is grown; the ghost
    Template bulletPoly;          // what it casts before the spray

    BossAI15() { habits = {.sounds = 6, .strafes_seldom = true}; }
    void WhenCreated() override {
        BossAI::WhenCreated();
        hands.clear();
        gravity = Find("gravity");
    }
    void EveryStep() override {
        // The attack routines set shooting to pin it down; once EndShooting clears that, it walks
        // again.
        if (awake && shooting)
            Halt();
        else
            WalkOrLieStill(!dead);
    }
    void RunReflection() override {
        if (dead) return;
        SetMoveDirection(ChooseLeg());
        anim->SetBool("run", true);
    }
    void ShootReflection() override {
        if (!MayAttack()) return EndCycle();
        if (fade()) return AttackCommand(comes_back);
        // The attack needs a draw of its own. The first one is at least 70 here, and used again it
        // could give only the last two attacks of the table.
        AttackCommand(DrawPercent() >= 70 ? ChooseAttack(DrawPercent()) : vanishes);
    }
    void StartAttack(int index) override {
        if (dead) return;
        if (index == vanishes) {
            SetFade(true);
            // Must be cleared before SpawnGhost, which counts on from it.
            atk6_index = 0;
            SpawnGhost();
        } else if (index == comes_back)
            SetFade(false);
        else
            Attack(index);
    }
    // The spray is missing from this table; only IntAtkIn draws it, right after a return.
    int ChooseAttack(int draw) override { return AttackOf(draw, {{24, rings}, {49, stream}, {74, eye_sweep}, {99, balls}}); }
    void ChildDead() override {
        gravity->SetActive(false);
        const Ref<Object> img = Find("img");
        // The order of the children matters: the first three stay, and those from index 3 on are
        // destroyed.
        for (int i = 3; i < img->ChildCount(); ++i) Destroy(img->Child(i));
    }

    // It has vanished.
    void InAtkOut() {
        // Comes before the test for awake, so it can't be hit while faded even if it isn't awake.
        SetHittable(false);
        if (!awake) return;
        // Holds back the next attack for two seconds, or one when angry. After that
        // ShootReflection finds it faded and brings it back.
        can_shoot = false;
        CallLater("TurnCanShoot", angry ? 1 : 2);
        EndCycle();
    }
    // It is back.
    void IntAtkIn() {
        if (!dead) SetHittable(true);
        if (!awake) return;
        if (!MayAttack()) return EndCycle();
        AttackCommand(AttackOf(DrawPercent(), {{19, rings}, {39, stream}, {59, spray}, {79, eye_sweep}, {99, balls}}));
    }
    void SpawnGhost() {
        PlayClip(stream_sound);
        // This number runs on from call to call, unlike atk6_index. After a first call of three
        // ghosts, the next one starts with "ghost_temp4". Restarting it would give the same name
        // twice.
        MarkFloorCell(bullet06)->name = "ghost_temp" + std::to_string(++spawn_count);
        if (++atk6_index < (angry ? 4 : 3)) CallLater("SpawnGhost", .2f);
    }
    void InAtk01() {
        Fan(bullet01, Position() + Vec2{0, 1},
            {.count = 19, .angle = Aim(), .step = 360.f / 19, .damage = 4, .speed = 10, .repel = 4, .pooled = true});
        PlayClip(ring_sound);
        // The ring just fired is counted first, and at the limit no draw is made. A repeat
        // triggers the clip directly instead of going through Attack, which would set the count
        // back to 0.
        if (++atk1count < (angry ? 5 : 3) && DrawPercent() <= 65)
            TriggerAttack(rings);
        else
            EndCycle();
    }
    void InAtk02() { StartRoutine(Attakcing02()); }
    void InAtk04() { StartRoutine(Attacking4()); }
    // Shots to both sides while it dashes. None of its attacks and clips begins this.
    Routine Dashing() {
        // Seven volleys .225 seconds apart last just under 1.6 seconds, unless death ends them
        // sooner.
        for (int volley = 0; volley < 7 && !dead; ++volley) {
            for (int left = angry ? 3 : 2; left > 0; --left)
                Pair(bullet04, Position(), {.angle = Aim(), .step = 90, .damage = 2, .speed = intensive ? 3 : 6.5f});
            co_await Seconds{.225f};
        }
        friction = 0;
        FinishAttack();
    }

private:
    // All players must see whether it is there, so the host sends that like an attack.
    enum { rings = 1, stream, spray, eye_sweep, balls, vanishes, comes_back };
    enum { ring_sound, stream_sound, spray_sound, grow_sound, release_sound, return_sound };
    Ref<Object> gravity;  // pulls while it sprays
    int atk1count = 0;    // rings of this attack
    int atk6_index = 0;   // ghosts of this call
    int spawn_count = 0;  // ghosts of its life: peers know each by its name

    // The animator holds this state alone, so there is no second flag to keep in step with it.
    bool fade() const { return anim->GetBool("fade"); }
    void SetFade(bool on) {
        anim->SetBool("fade", on);
        if (!on) PlayClip(return_sound);
    }
    Vec2 Mouth() const { return hand_tf->Position(); }
    // Spray and balls hold a flag in the animator for as long as their routines run, and those
    // clear it by the fixed names "atk_3" and "atk_5", so the enum's numbers must stay. The others
    // start by a trigger, and their clip events do the firing.
    void Attack(int attack) {
        atk1count = 0;
        if (attack != rings) Stand();
        if (attack == spray || attack == balls)
            anim->SetBool("atk_" + std::to_string(attack), true);
        else
            TriggerAttack(attack);
        if (attack == spray) StartRoutine(Attacking03());
        if (attack == balls) StartRoutine(ShootingBullet05());
        StartCooldown();
    }
    void EndShooting() {
        shooting = false;
        EndCycle();
    }

    Routine Attakcing02() {
        shooting = true;
        // The direction is kept from the start, so a target that moves away doesn't drag the
        // stream along.
        const float middle = fixed_angle;
        const int count = angry ? 14 : 10;
        for (int i = 0; i < count && !dead; ++i) {
            const float way = Mirrored(middle, facing) + float(Random::Range(-45, 45));
            Shot(bullet02, Mouth(), {.angle = way, .damage = 4, .speed = 8, .repel = 4, .pooled = true});
            PlayClip(stream_sound);
            // The pause shares 1.5 seconds among the shots: .15 each for ten, about .107 for
            // fourteen.
            co_await Seconds{1.5f / float(count)};
        }
        EndShooting();
    }
    Routine Attacking03() {
        Clone(bulletPoly, Position(), {}, Hits::TempObjects());
        gravity->SetActive(true);
        shooting = true;
        co_await Seconds{.9f};
        for (int volley = 0; volley < 40; ++volley) {
            co_await Seconds{.1f};
            // Tested after the pause, since death may come during it. A break rather than a return
            // lets the pull, the animator's flag and shooting be reset below.
            if (dead) break;
            for (int left = angry ? Random::Range(2, 7) : Random::Range(1, 5); left > 0; --left) {
                const float way = float(Random::Range(0, 360)), speed = float(Random::Range(6, 10));
                Shot(bullet03, Mouth(), {.angle = way, .damage = 4, .speed = speed, .repel = 4, .pooled = true});
            }
            PlayClip(spray_sound);
        }
        gravity->SetActive(false);
        anim->SetBool("atk_3", false);
        EndShooting();
    }
    Routine Attacking4() {
        shooting = true;
        const float middle = fixed_angle;
        // Seven steps of 20 degrees sweep from 60 on one side of the middle to 60 on the other, in
        // about half a second. Both eyes fire the same way at each step.
        for (int k = -3; k <= 3 && !dead; ++k) {
            const float way = Mirrored(middle, facing) + 20 * float(k);
            for (const char* eye : {"img/head/eye_left", "img/head/eye_right"})
                ShotAtTarget(angry ? bullet04 : bullet03, Find(eye)->Position(),
                             {.angle = way, .damage = angry ? 5 : 4, .speed = 11, .repel = 4, .pooled = true});
            PlayClip(spray_sound);
            co_await Seconds{.07f};
        }
        EndShooting();
    }
    Routine ShootingBullet05() {
        shooting = true;
        PlayClip(grow_sound);
        // The number is settled here; growing angry later adds no ball.
        std::vector<Ref<Object>> held(angry ? 3 : 2);
        for (Ref<Object>& ball : held) ball = Clone(bullet05, Mouth(), {}, Hits::TempObjects());
        float size = .25f;
        // The balls grow from .25 to full size in .75 seconds, or shrink from where they are if
        // the boss dies. Clamp01 stops at exactly 0 or 1, which is why the loop may compare for
        // equality.
        for (;; size = Clamp01(size + (dead ? -Time::Delta() : Time::Delta()))) {
            for (const Ref<Object>& ball : held)
                if (ball) ball->SetLocalScale(size);
            if (size == 0 || size == 1) break;
            co_await EndOfFrame{};
        }
        // Full-grown balls spread over 150 degrees around the aim: three leave at -75, 0 and 75,
        // two at -75 and 75. There are at least two, so the division by size minus one holds.
        for (std::size_t i = 0; i < held.size(); ++i)
            if (size == 0)
                Destroy(held[i]);
            else
                Release(held[i], Aim() - 75 + 150 * float(i) / float(held.size() - 1));
        if (size == 1) PlayClip(release_sound);
        anim->SetBool("atk_5", false);
        EndShooting();
    }
    void Release(const Ref<Object>& ball, float angle) {
        if (!ball) return;
        // The ball is turned before it wakes, because WakeCluster isn't given the angle.
        ball->SetAngle(angle);
        WakeCluster(ball, {.damage = 5, .speed = 8, .repel = 2});
    }
};

CLASS(BossAI15, BossAI) {
    FIELDS(bullet01, bullet02, bullet03, bullet04, bullet05, bullet06, bulletPoly);
    // SpawnGhost has no clip event; it is here because CallLater asks for it by name.
    METHODS(InAtkOut, IntAtkIn, InAtk01, InAtk02, InAtk04, SpawnGhost, Dashing);
    CLIP_EVENTS("InAtkOut", "IntAtkIn", "InAtk01", "InAtk02", "InAtk04");
    PATHS("gravity", "img/h1", "img/head/eye_left", "img/head/eye_right");
}
