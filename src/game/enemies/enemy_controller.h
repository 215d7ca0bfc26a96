// An enemy. It thinks in cycles: Scout looks for somebody, RunReflection decides, EndCycle or ShootReflection follows after a
// while and leads back to Scout; all its draws come from its own stream, so that every peer sees the same enemy.
#pragma once

#include "game/characters/role_attribute.h"
#include "game/enemies/enemy_tag.h"
#include "game/foundation/random/random_behaviour.h"

class EnemyMaker;
class PositionProvider;
class RGEHand;
class RGRoomX;
class UIHpBar;

class RGEController : public RandomBehaviour {
public:
    std::array<Hit, 8> detect_list;
    Sound clip_dead;
    bool awake = true;
    bool temp_enemy = false;  // summoned or copied: no maker waits for it
    bool start_awake = false;
    emEnemyTag enemyTag = emEnemyTag::None;
    emEnemyTagRunTime enemyTagRunTime = emEnemyTagRunTime::None;
    bool destory_on_dead = false;
    bool intensive = false;
    Template exEnemy;  // its stronger variant
    bool weapon_lock_target = true;
    std::string enemy_id;
    int ai_level = 3;                   // in how many tenths of its cycles it idles
    int consume = 1;                    // points that the maker pays
    int e_size = 2;                     // room it takes of a wave
    int reward_rate = 40;               // percent
    std::array<int, 4> reward_value{};  // coins of three kinds, energy orbs
    bool dead = false;
    float shoot_cd = 3;  // seconds
    bool can_shoot = true;
    float inertial_vel = 0;  // of a push, units a second
    Vec2 force_direction;
    float friction = .9f;
    int facing = 1;          // 1 right, -1 left
    bool kinematic = false;  // can't be pushed
    float dead_destory_delay_time = 4;
    Ref<Animator> anim;
    Ref<Body> rigibody;
    Ref<Collider> _bodyCol;
    Ref<SpriteRenderer> body_render;
    Ref<Object> hand_tf;
    Ref<RGEHand> hand;
    Ref<RoleAttribute> role_attribute;
    Vec2 _move_direction;
    Ref<UIHpBar> hpBar;
    bool shooting = false;  // an attack runs: it doesn't turn
    float fixed_angle = 0;  // degrees of the aim, from the side it faces
    float min_distance = 100;
    Ref<Object> target_obj;
    Vec2 target_point;
    Ref<EnemyMaker> the_maker;
    float scout_rate = 1;             // seconds of a cycle
    Ref<SpriteRenderer> shadow_lock;  // a hero aims at it
    bool is_lock = false;
    bool dizzy = false;
    float buff_immune = 1;  // factor on how long buffs last
    float seach_time = 0;
    int netId = 0;
    bool ImmunSting = false;
    bool invincible_mode = false;  // beams pass it
    bool can_award = true;
    std::string dead_sorting_layer_name = "Shadow";
    Ref<Object> _defaultTarget;
    int _atkAddition = 0;
    Event<void(Ref<Object> source)> onEnemyHurted;
    Event<void(Ref<RGEController>)> onEnemyDead, onEnemyDeadAnim;
    Event<int(int damage, bool local)> onEnemyDamageProcess;
    Ref<PositionProvider> _positionProvider;
    Ref<RGRoomX> enemyRoom;  // of one that has no maker
    bool can_hit = true;     // its touch hurts

    void SetUpRGRandom() override;
    void OnSetRGRandomSeed(int) override {}
    void WhenCreated() override;  // finds its parts
    void WhenStarted() override { SetUpAttribution(); }
    void EveryFrame() override { EnemyUpdate(); }
    void EveryStep() override;

    virtual void SetUpAttribution();
    virtual void ProcessEnemyTag();
    virtual void StartEnemyAI();
    virtual void StartTempEnemyAI();
    virtual void EnemyUpdate();
    virtual void Scout();
    virtual void RunReflection() {}
    virtual void EndCycle();
    virtual void ShootReflection() {}
    virtual void AttackCommand(int index);
    virtual void StartAttack(int) {}
    virtual void InAttack(int index);
    virtual void EndAttack(int index);
    virtual void GetHurt(int damage, Ref<Object> source_object);
    virtual void SyncGetHurt(int damage);
    virtual void FixedRotation();
    virtual void HandLockTarget();
    virtual void TurnTo(Vec2 normal);
    virtual void Dead(Ref<Object> source_object, bool sync);
    virtual void ShowDeadAnimation();
    virtual void ChildDead() {}
    virtual void GetReward();
    virtual void BuffDestroy();
    virtual void OnGameStateChange(int game_state);
    virtual void GetForce(Vec2 direction, float force);
    virtual void Dizzy(float duration, bool isFreeze);
    virtual void EndDizzy();
    virtual void ReSetAtk() {}
    virtual void GenNetId();
    virtual Routine SendingPosition();
    virtual Ref<EnemyMaker> GetTheMaker();
    virtual void CreateHpBar();

    Vec2 move_direction() const { return _move_direction; }
    void SetMoveDirection(Vec2 direction);  // a client's enemies are steered by the host
    bool IsServerOrSingle();
    Ref<Object> defaultTarget() const { return _defaultTarget; }
    void SetDefaultTarget(Ref<Object> target);
    int atkAddition() const { return _atkAddition; }
    void SetAtkAddition(int value);
    Ref<RoleAttribute> attribute() { return role_attribute; }
    int camp() { return role_attribute->camp; }
    bool isBoss();
    Ref<Collider> bodyCol();
    int GetFacing() const { return facing; }
    bool HasTag(emEnemyTag tag) const { return Share(enemyTag, tag); }
    Ref<RGRoomX> RoomReference();
    bool HasRoomReference();
    void SetTapAtk() { anim->SetTrigger("atk"); }
    void TurnCanShoot() { can_shoot = true; }
    void TurnCanHit() { can_hit = true; }
    void HitBack();
    void BeLock();
    void OffLock();
    void ClearDeadAnimEvent() { onEnemyDeadAnim.Clear(); }
    void AddDelegate();
    void RemoveDelegate();
    void HitUnit(Ref<Collider> target, int atk, float cd);
    void UpdateHpBar(float value, float max);
    void InstantMove();  // jumps to another place of its room
    Routine CheckPositionValid();

    void SyncAttack(int index) { StartAttack(index); }
    Ref<Object> FindNearestTarget(float radius, LayerMask layers);
    void FollowDefault();
    void CreateSmoke();
    Routine DizzyScout();

    void GetHurtEvent(Ref<Object> source) { onEnemyHurted(source); }
    void AfterHurtEvent(Ref<Object>) {}
    int OnEnemyDamageProcess(int damage, bool local);
    void SyncDead(Ref<Object> source_object) { Dead(source_object, true); }
    void SyncDeadNoSource() { Dead({}, true); }
    void OnDeadEvent();
    void OnDeadBeforeMakerTrigger();
    void EnemyMakerDeadTrigger();
    void AddExtraEnemy(int extraCount);

    void SyncEnemy(Vec2 position, Vec2 direction);
    void SyncForce(Vec2 direction, float inertia);
    void SendForce();
    void AwakeTimeOut();

protected:
    void OnGameStateChangePhysics(int game_state);
    void WakeUp();                               // also frees its body
    void Walk(bool can_be_pushed, bool rests);   // of a physics step; a corpse that rests asks for no more of them
    bool Face(float x, bool turn_body = true);   // whether it had to turn
    float AngleTo(Vec2 aim) const;               // from the side it faces, -180 to 180
    Vec2 AimAt() const;                          // the target, or where it was last seen
    void JoinRoom();                             // of set-up: whom it tells of its life and death
    void SetOff(Vec2 direction);                 // starts to walk
    Vec2 Manoeuvre(int mood, float near) const;  // towards its target or around it; back from one that is too near
    void Wander();
    void Charge();  // RunReflection of those that come near
    float PartOfCycle() { return rg_random.Range(scout_rate * .5f, scout_rate); }
    void LoseHp(int damage);
    static void TellOfDeath(Ref<RGEController> dead);  // to whoever counts
};

void TossOut(const Template& kind, Vec2 from, RGRandom& random);  // a coin or an orb
