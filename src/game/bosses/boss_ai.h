// The steps that bosses are put together from. A boss says its habits, which attack a draw of 0 to 99 gives (ChooseAttack) and how each
// begins (StartAttack); the events of its clips do the rest, and one of them ends the cycle. docs/bosses.md shows a whole one.
#pragma once

#include "game/bosses/boss_controller.h"
#include "game/enemies/volley.h"

// In what the bosses' common steps differ.
struct BossHabits {
    int sounds = 0;                  // entries of `boss_clip` that it plays
    bool strafes_seldom = false;     // in two legs of ten, not in four
    bool drifts = false;             // pushes move it
    bool aims_at_hit_point = false;  // of a hero, not at the feet
    bool turns_while_shooting = false;
    bool turns_left_if_locked = false;  // to the left only while its hand follows the aim
    bool rests_from_choice = false;     // `can_shoot` ends with the draw, not only when the host's attack arrives
    bool walks_on = false;              // the choice ends the cycle, not the attack
    bool looks_ahead = false;           // some attack fires with its choice, so Foresee hears of each choice beforehand
};

// Draws up to `last`, that no earlier band has taken, give that attack.
struct AttackBand {
    int last, attack;
};
int AttackOf(int draw, std::initializer_list<AttackBand> bands);

// Those whom a boss has brought and still counts on.
class Minions {
public:
    void Add(const Ref<RGEController>& minion);
    void ForgetTheDead();
    int Count() const { return int(all.size()); }

private:
    std::vector<Ref<RGEController>> all;
};

class BossAI : public RGEBossController {
public:
    BossHabits habits;

    void WhenCreated() override;
    void EveryStep() override;
    void RunReflection() override;
    void ShootReflection() override;
    void FixedRotation() override;
    void HandLockTarget() override;
    virtual int ChooseAttack(int) { return 1; }
    void LookAhead();
    void TrunWeaponLock();  // releases its hands, and may attack again

protected:
    std::vector<Ref<Object>> hands;  // what follows the aim while `weapon_lock_target` holds; at first "img/h1"

    // Deciding.
    bool MayAttack() const { return can_shoot && !dead && !dizzy; }
    int DrawPercent() { return rg_random.Range(0, 100); }
    Vec2 ChooseLeg();     // where it walks next; also schedules the next decision
    void DropDecision();  // one that is pending, for those whose cycle can end out of turn
    int Crowd() const;    // children of its parent: itself, the gate, marks and minions

    // Announcing what no clip leads up to. Nothing is drawn for it, so the fight stays the same.
    static constexpr float notice = .5f;  // seconds
    RGRandom ComingDraws() const;         // a copy of its stream
    virtual void Foresee(RGRandom) {}     // its next choice, `notice` from now, will draw from that
    void Foretell(const std::string& pose, float seconds = notice);

    // Beginning and ending an attack.
    void TriggerAttack(int index) { anim->SetTrigger("atk_" + std::to_string(index)); }
    void ShootAgainLater();
    void FinishAttack();  // it may attack again at once, and the cycle goes on
    void Stand() { SetMoveDirection({}); }
    void Halt() { rigibody->SetVelocity({}); }
    void Lunge();                   // carries while `shooting` holds
    void BeginCharge(float speed);  // a push that doesn't fade; for those that drift
    void EndCharge();
    void StunInPlace(float duration);  // stops a charge, and leaves the attack and an earlier stun's end alone
    void PlayClip(int index);

    // Aiming.
    float Aim() const { return Mirrored(fixed_angle, facing); }  // degrees in the world
    float AimOf(const Ref<Object>& part) const { return Mirrored(part->Angle(), facing); }
    float AimFrom(const Ref<Object>& part) const;  // at its target, from there
    // It aims from its feet at its target's. Degrees by which a shot from a muzzle must turn so as not to pass over the target's head, or
    // beside it; 0 for one that meets the body as it is.
    float Parallax(Vec2 muzzle) const;
    Vec2 TargetOrSelf() const { return target_obj ? target_obj->Position() : Position(); }
    void StraightenHands();
    void ReleaseHands();  // they also stop following the aim

    // Shots.
    Ref<Object> Shot(const Template& kind, Vec2 from, const Volley& volley) { return FireOne(object(), kind, from, volley); }
    void Pair(const Template& kind, Vec2 from, const Volley& volley) { FirePair(object(), kind, from, volley); }
    void Fan(const Template& kind, Vec2 from, const Volley& volley) { FireFan(object(), kind, from, volley); }
    void Ring(const Template& kind, Vec2 from, const Volley& volley) { FireRing(object(), kind, from, volley); }
    // The same four for what is meant to hit its target: they allow for the Parallax.
    Ref<Object> ShotAtTarget(const Template& kind, Vec2 from, const Volley& volley) { return Shot(kind, from, Sighted(from, volley)); }
    void PairAtTarget(const Template& kind, Vec2 from, const Volley& volley) { Pair(kind, from, Sighted(from, volley)); }
    void FanAtTarget(const Template& kind, Vec2 from, const Volley& volley) { Fan(kind, from, Sighted(from, volley)); }
    void RingAtTarget(const Template& kind, Vec2 from, const Volley& volley) { Ring(kind, from, Sighted(from, volley)); }
    void Lob(const Template& kind, Vec2 from, Volley volley);            // a fan that comes down on its target
    void SprayShot(const Template& kind, Vec2 from);                     // one of a stream, somewhere about its aim
    void WakeCluster(const Ref<Object>& cluster, const Volley& volley);  // shots that were laid out asleep below it
    // Through the pool with both records, for what stays where it is put and strikes by itself.
    struct Strike {
        float angle = 0;
        int damage = 0;
        int repel = 2;
    };
    Ref<Object> StrikeAt(const Template& kind, Vec2 place, const Strike& strike);
    Vec2 Near(Vec2 place, float reach);  // drawn from a square around it

    // Beams hang below a muzzle and point where it points, but for the Parallax.
    Ref<Object> StartBeam(const Template& kind, const Ref<Object>& muzzle, int damage);
    void EndBeams(const Ref<Object>& muzzle);

    // What it leaves on the floor.
    Ref<Object> Leave(const Template& kind, Vec2 place);                               // the harm is its doing
    void LeaveGas(const Template& kind, Vec2 place);                                   // that spares foes
    Vec2 FloorCell();                                                                  // any of its room; without one, where it stands
    Ref<Object> Mark(const Template& payload, Vec2 place, const Ref<Object>& parent);  // the payload follows 1.2 s later
    Ref<Object> MarkFloorCell(const Template& payload);

private:
    double rested_at = 0;  // when the cool-down of ShootAgainLater ends

    Volley Sighted(Vec2 from, Volley volley) const;
};
