// Companions: whoever walks and fights beside a hero without being one.
#pragma once

#include "game/bullets/offensive_interface.h"
#include "game/characters/base_controller.h"
#include "game/companions/companion_ways.h"

// The player's pet, and the base of hired hands and summoned creatures. It follows its master, and in a fight goes for the nearest
// enemy in sight. Nothing kills it: beaten, it limps along until it has recovered.
class RGPetController : public RGBaseController, public OffensiveInterface {
public:
    Ref<RoleAttribute> role_attribute;
    int state = 0;  // 1: looks for enemies
    int damage = 2;
    Ref<SpriteRenderer> body_render;
    Vec2 move_direction;
    float reply_time1 = 4, reply_time2 = 2;  // seconds without a hit until it recovers, and between two steps of that
    float this_reply_time = 0;
    float scout_rate = 1;  // seconds from one decision to the next
    float atk_cd = 2;
    bool summon = false;  // has a look of its own instead of the player's pet's
    bool can_atk = true;
    Ref<Object> master_tf;  // whom it follows, and who earns what it does
    float min_follow_distance = 2, max_follow_distance = 20;

    Ref<RoleAttribute> attribute() override;
    void SetAttribute(Ref<RoleAttribute> value) override { role_attribute = value; }

    void SetSourceObject(Ref<Object> value) override;
    Ref<Object> GetSourceObject() override { return master_tf; }
    void WhenCreated() override;
    void WhenStarted() override;
    void EveryStep() override;
    virtual void Scout();
    virtual void RunReflection();
    virtual void AtkProcess();
    virtual void EndCycle();
    virtual void FixedRotation();
    virtual void GetHurt(int damage);
    virtual void Escape();
    virtual void AddDelegate();
    virtual void RemoveDelegate();
    virtual void OnGameStateChange(int game_state);

    virtual bool Recovers() const { return true; }  // by fifths of its health; whoever doesn't can die

    virtual void SetMaster(Ref<Object> master);
    void TurnTo(float x, float y);  // bounces off
    void GetGray();
    void GrayBack();
    void HitBack();
    void StartHitTrigger(float time);
    void EndHitTrigger();
    void TurnToCanAtk() { can_atk = true; }
    void ReplyingHP();
    void OnSkinChanged(int index);  // a pet's number

protected:
    // Its way.
    void Walk();            // as it is pushed, or else as it wants
    void WalkOrLieStill();  // the same for those who can die
    void FollowMaster(float stops_within = 2, float jumps_beyond = 20);
    void GoTowards(Vec2 place);
    void Rest();
    void HurryBetweenFights(int game_state);  // and be at the master's side when one begins

    // Its mind.
    void TakeNearestEnemy(const Scan& scan = {});
    void LookForEnemies(const Scan& scan = {});  // while it fights; with none in sight it looks at its master
    void CloseIn();                              // on its target; right beside it, it steps back now and then
    void ReturnToMaster(bool willing);
    void CloseInOrReturn(bool willing);
    bool TargetWithin(float range);
    void TurnTowards(Vec2 way);  // faces that side, and sets fixed_angle
    void StartAttack(std::string_view trigger = "atk");
    void Bite();

    // Its health.
    void ShowHurt(int hurt);
    void Flinch(int hurt);       // loses that much, with a number and a flash
    bool LosesLife(int hurt);    // the same, and whether it was its last; if not, it can't be touched for a moment
    void SetTouchable(bool on);  // by whatever hurts
    void HideLockShadow();
    void LieDown();     // dead, for good
    void StopActing();  // beaten, for good

private:
    Routine PetBugHandler();
};
