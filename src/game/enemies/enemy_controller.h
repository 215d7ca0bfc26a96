// An enemy: the base of every foe and boss.
//
// It thinks in cycles. Scout looks for somebody, RunReflection decides where to walk and whether to attack, and after a while
// EndCycle or ShootReflection leads back to Scout. Every path has to come back there, or the enemy stands still for good.
// All draws come from its own stream in a fixed order, so that every player of a run sees the same enemy.
//
// A new kind overrides RunReflection (mostly one call of Chase), ShootReflection and FixedRotation, and puts them together from
// the protected steps at the end of this class. kinds/ring_shooters.cpp is a short example.
#pragma once

#include "game/characters/role_attribute.h"
#include "game/enemies/chase_rule.h"
#include "game/enemies/enemy_tag.h"
#include "game/run/random_behaviour.h"

class EnemyMaker;
class PositionProvider;
class RGEHand;
class RGRoomX;
class UIHpBar;

class RGEController : public RandomBehaviour {
public:
    // What its template says.
    std::string enemy_id;  // by which tasks and statistics count its kills
    emEnemyTag enemyTag = emEnemyTag::None;
    bool awake = true;         // false: it sleeps until its room's fight begins
    bool start_awake = false;  // it wakes as it starts, whatever its room does
    bool temp_enemy = false;   // summoned or copied: no maker waits for its death
    bool intensive = false;    // an elite: it attacks in its stronger form, and drops twice as much
    Template exEnemy;          // its elite
    int ai_level = 3;          // in how many tenths of its cycles it idles
    float scout_rate = 1;      // seconds of a cycle
    float shoot_cd = 3;        // seconds from one attack to the next
    float friction = .9f;      // what is left of a push after each physics step
    bool kinematic = false;    // it can't be pushed
    float buff_immune = 1;     // factor on how long buffs and stuns last
    bool ImmunSting = false;   // spikes in the floor don't hurt it
    int consume = 1;           // points that the maker pays for it
    int e_size = 2;            // room that it takes of a wave

    // What happens at its death.
    Sound clip_dead;
    bool can_award = true;
    int reward_rate = 40;               // percent
    std::array<int, 4> reward_value{};  // coins of three kinds, energy orbs
    bool destory_on_dead = false;       // false: the corpse stays
    float dead_destory_delay_time = 4;  // seconds
    std::string dead_sorting_layer_name = "Shadow";

    // Its parts, found when it is created; those that the template lacks are none.
    Ref<Animator> anim;
    Ref<Body> rigibody;
    Ref<RoleAttribute> role_attribute;
    Ref<SpriteRenderer> body_render;  // "img/body"
    Ref<Object> hand_tf;              // "img/h1"
    Ref<RGEHand> hand;
    Ref<SpriteRenderer> shadow_lock;  // shown while a hero aims at it
    Ref<UIHpBar> hpBar;

    // Where it belongs.
    Ref<EnemyMaker> the_maker;
    Ref<RGRoomX> enemyRoom;  // of one that has no maker
    int netId = 0;

    // How it is just now.
    bool dead = false;
    bool dizzy = false;
    bool can_shoot = true;           // its attack has cooled down
    bool can_hit = true;             // its touch hurts
    bool shooting = false;           // an attack runs
    bool invincible_mode = false;    // beams pass it
    bool is_lock = false;            // a hero aims at it
    bool weapon_lock_target = true;  // its hand follows the aim
    int facing = 1;                  // 1 right, -1 left
    float fixed_angle = 0;           // degrees of the aim, from the side it faces
    Ref<Object> target_obj;
    Vec2 target_point;       // where it last saw its target
    Vec2 force_direction;    // of a push
    float inertial_vel = 0;  // of that push, units a second
    emEnemyTagRunTime enemyTagRunTime = emEnemyTagRunTime::None;

    Event<void(Ref<Object> source)> onEnemyHurted;
    Event<void(Ref<RGEController>)> onEnemyDeadAnim, onEnemyDead;  // in this order
    Event<int(int damage, bool local)> onEnemyDamageProcess;       // answers the damage that it takes instead

    // What nearly every kind overrides.
    virtual void RunReflection() {}    // by Scout: walk, and see to it that EndCycle or ShootReflection follows
    virtual void ShootReflection() {}  // by RunReflection, at once or later: attack, and see to it that EndCycle follows
    virtual void FixedRotation();      // twenty times a second while it is awake: turn to the target

    // What some kinds override.
    virtual void Scout();               // when it wakes, and after each cycle
    virtual void EndCycle();            // stops walking, and scouts
    virtual void StartAttack(int) {}    // on every peer, once the host has given AttackCommand
    virtual void InAttack(int index);   // by a clip: the attack runs
    virtual void EndAttack(int index);  // by a clip: it is over
    virtual void ReSetAtk() {}          // at a stun and at death: break off the attack that runs
    virtual void ChildDead() {}         // last of all at death, after its delayed calls were cancelled
    virtual void HandLockTarget();      // while it aims, unless its hand is held still
    virtual void TurnTo(Vec2 normal);   // when it bumps into something
    void EveryStep() override;          // walks, and gives way to pushes
    void WhenCreated() override;        // finds its parts; an override calls it first

    // What others do to it. An override guards these, or adds to them.
    virtual void GetHurt(int damage, Ref<Object> source_object);
    virtual void SyncGetHurt(int damage);  // a hit that another peer has already counted
    virtual void GetForce(Vec2 direction, float force);
    virtual void Dizzy(float duration, bool isFreeze);
    virtual void EndDizzy();
    virtual void Dead(Ref<Object> source_object, bool sync);  // sync: the host has agreed

    // Its life from start to death, in this order; rarely overridden.
    void WhenStarted() override { SetUpAttribution(); }
    virtual void SetUpAttribution();  // joins its room, and fits its numbers to the run, unless it is a copy
    virtual void GenNetId();
    virtual void StartEnemyAI();      // wakes if its room's fight is on already
    virtual void StartTempEnemyAI();  // by whoever summoned it
    virtual Routine SendingPosition();
    virtual void ProcessEnemyTag();
    virtual void OnGameStateChange(int game_state);  // wakes when its room's fight begins
    void EveryFrame() override { EnemyUpdate(); }
    virtual void EnemyUpdate();
    virtual void AttackCommand(int index);
    virtual void ShowDeadAnimation();
    virtual void BuffDestroy();
    virtual void GetReward();

    virtual Ref<EnemyMaker> GetTheMaker();
    virtual void CreateHpBar();
    void SetUpRGRandom() override;
    void OnSetRGRandomSeed(int) override {}

    // Questions and small orders.
    Vec2 move_direction() const { return _move_direction; }
    void SetMoveDirection(Vec2 direction);  // a client's enemies are steered by the host
    bool IsServerOrSingle();
    Ref<Object> defaultTarget() const { return _defaultTarget; }  // where it goes while it sees nobody
    void SetDefaultTarget(Ref<Object> target);
    int atkAddition() const { return _atkAddition; }
    void SetAtkAddition(int value);
    Ref<RoleAttribute> attribute() { return role_attribute; }
    int camp() { return role_attribute->camp; }
    bool Felled() const { return dead || role_attribute->hp < 1; }  // among friends it lies down only when the host has answered
    virtual bool isBoss() const { return false; }
    Ref<Collider> bodyCol();
    int GetFacing() const { return facing; }
    bool HasTag(emEnemyTag tag) const { return Share(enemyTag, tag); }
    Vec2 AimAt() const;  // the way to its target, or to where that was last seen
    Ref<RGRoomX> RoomReference();
    bool HasRoomReference();
    bool RoomFights() const;  // is the fight on for which it was made?
    bool IsCounted() const;   // does its room wait for its death? Some summoned ones know their maker, too
    void SetTapAtk() { anim->SetTrigger("atk"); }
    void TurnCanShoot() { can_shoot = true; }
    void TurnCanHit() { can_hit = true; }
    void HitBack();  // ends the flash of a hit
    void BeLock();
    void OffLock();
    void AddDelegate();
    void RemoveDelegate();
    void HitUnit(Ref<Collider> target, int atk, float cd);  // hurts a hero or a pet by touch, then not for `cd` seconds
    void UpdateHpBar(float value, float max);
    void InstantMove();  // jumps to another place of its room
    Routine CheckPositionValid();
    Ref<Object> FindNearestTarget(float radius, LayerMask layers);
    virtual void FollowDefault();
    void CreateSmoke();
    Routine DizzyScout();

    // Whom it tells of hits and of its death.
    void GetHurtEvent(Ref<Object> source) { onEnemyHurted(source); }
    void AfterHurtEvent(Ref<Object>) {}
    int OnEnemyDamageProcess(int damage, bool local);
    void OnDeadEvent();
    void ClearDeadAnimEvent() { onEnemyDeadAnim.Clear(); }
    void OnDeadBeforeMakerTrigger();
    void EnemyMakerDeadTrigger();
    void AddExtraEnemy(int extraCount);  // the room also waits for so many others, as it does for this one

    // What the host's messages do to it.
    void SyncAttack(int index) { StartAttack(index); }
    void SyncDead(Ref<Object> source_object) { Dead(source_object, true); }
    void SyncDeadNoSource() { Dead({}, true); }
    void SyncEnemy(Vec2 position, Vec2 direction);
    void SyncForce(Vec2 direction, float inertia);
    void SendForce();
    void AwakeTimeOut();

protected:
    Vec2 _move_direction;  // others ask for one by SetMoveDirection
    float seach_time = 0;  // seconds since it last aimed

    // Steps of the set-up.
    void JoinRoom();   // whom it tells of its life and death
    void HeedRules();  // of the run: those that foes and bosses share
    void WakeUp();     // also frees its body
    void OnGameStateChangePhysics(int game_state);
    static void TellOfDeath(Ref<RGEController> dead);  // to whoever counts

    // Steps of a physics step.
    Vec2 WalkVelocity() const;
    void Walk(bool can_be_pushed, bool rests);  // a corpse stops over two steps; one that rests asks for no more of them
    void WalkOrLieStill(bool can_be_pushed);    // a corpse lies still as soon as nothing pushes it
    void LieStill();                            // nothing bumps into it any more, and it needs no further steps

    // Steps of Scout and RunReflection.
    bool MayScout();                                       // not dead, and it can act; else it scouts when it can again
    void FindNearestHero(float radius, LayerMask hiding);  // into `target_obj`, unless something of `hiding` is in between
    void Chase(const ChaseRule& rule);                     // ChooseWay, SetOff and DecideAttack, or Wander
    void Charge();                                         // Chase of those that only come near
    Vec2 ChooseWay(const ChaseRule& rule);                 // also notes `target_point`
    Vec2 Manoeuvre(int mood, float near) const;            // towards its target or around it; back from one that is too near
    Vec2 RandomWay();
    void SetOff(Vec2 direction);  // starts to walk
    void Wander() { SetOff(RandomWay()); }
    void DecideAttack(const ChaseRule& rule, float drawn_first = 0);
    float PartOfCycle() { return rg_random.Range(scout_rate * .5f, scout_rate); }

    // Steps of an attack.
    bool AwaitsHost() const;  // who isn't heard
    bool CanAct() const { return !dead && !dizzy && !AwaitsHost(); }
    void StartCooldown();  // no further attack for `shoot_cd` seconds
    static void PlaySound(const Sound& sound);
    Ref<Object> LeaveBehind(const Template& kind, const Ref<Object>& parent = {});  // where it stands; the harm is its doing

    // Steps of FixedRotation.
    void TurnAndAim(Vec2 aim, bool may_turn = true);  // body, weapon, `fixed_angle` and hand
    bool Face(float x, bool turn_body = true);        // whether it had to turn
    float AngleTo(Vec2 aim) const;                    // from the side it faces, -180 to 180

    // Steps of GetHurt, in this order.
    bool HitCountsHere(const Ref<Object>& source);  // a hero's on the hero's own peer, any other on the host
    static int AfterDefence(int damage);
    void LoseHp(int damage);  // and shows the number
    void ShowDamage(int damage, const std::string& label);
    void Flash();
    void DieIfSpent(const Ref<Object>& source);
    void EndFlashSoon() { CallLater("HitBack", .05f); }
    void SendHurt(int damage);

    // Steps of Dead.
    bool AsksHostToDie(const Ref<Object>& source, bool sync);  // true: it falls when the answer has come
    void SetHittable(bool hittable);                           // its own box collider
    void CountKill();                                          // for tasks and statistics
    static void CreditKiller(const Ref<Object>& source);

private:
    Ref<Collider> _bodyCol;
    Ref<PositionProvider> _positionProvider;
    Ref<Object> _defaultTarget;
    int _atkAddition = 0;
    std::array<Hit, 8> detect_list;  // whom its last search found
    float min_distance = 100;        // to the nearest of them

    void AdaptToRun();
    Ref<Object> NearestSeen(float radius, LayerMask layers, LayerMask hiding);
};

void TossOut(const Template& kind, Vec2 from, RGRandom& random);  // a coin or an orb
