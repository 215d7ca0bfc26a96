// A hero. One class for each derives from it; everything that all fifteen share is here.
#pragma once

#include <set>

#include "game/bullets/offensive_interface.h"
#include "game/characters/base_controller.h"
#include "game/characters/skill_info.h"
#include "game/data/saves/battle_data.h"
#include "game/foundation/lists/heroes_and_pets.h"
#include "game/foundation/random/rg_random.h"

class BuffShield;
class RGHand;
class RGMountController;
class RGWeapon;
class RoleAttributePlayer;
class UIHeroSkinWeaponIndex;

// Where the stick points, and how far it is pushed.
struct MovementInput {
    Vec2 dir;
    float weight = 0;  // 0 to 1

    int facing() const { return dir.x > 0 ? 1 : -1; }
    MovementInput Invers() const { return {-dir, weight}; }
};

enum class emSpecialBtnType { None, Special, Fusion };

// What a hero's attack key does. Spent: it is down, but that press was for something else than an attack.
enum class AttackKey { Up, Attacks, Spent };

class RGController : public RGBaseController, public OffensiveInterface {
public:
    Ref<SpriteRenderer> bodyRenderer;
    Ref<RGHand> hand;
    Ref<RoleAttributePlayer> role_attribute;
    Ref<RGMountController> mount;
    Sound clip_skill, clip_hit;
    std::vector<SkillInfo> skills;
    bool move_invers = false;
    Ref<SpriteRenderer> shadow_lock;  // under its feet; green when the skill is ready
    Ref<Object> item_tf;              // what it could use here
    bool can_hurt = true;
    Ref<Object> transform_img, camera_focus;
    float seach_time = 0;
    float processSpeedFactor = 0;  // heroes walk slower while a fight is on
    MovementInput movementInput;
    Event<void()> OnRoleAttack, OnRoleAttackStop, OnWeaponAttack, OnRoleSkillStart, OnMountAttack, OnRoleSpecial;
    Vec2 move_dir;  // the last one that wasn't zero
    Vec2 statuePosition;
    std::vector<Ref<BuffShield>> oneshot_shields;  // each takes one hit
    RGRandom rg_random;
    std::array<Hit, 32> hit_cache;
    float temp_lock_dir = 0;  // the hand's angle of the last aim
    bool can_cut = true;
    AttackKey attack_key = AttackKey::Up;
    bool asked = false;  // the thing before which it stands has told a price or a question
    int skillIndex = 0;
    bool skillCasting = false;
    float skill_time = 0;
    bool CanRebornTwice = false;
    int skinIndex = 0;  // of another player's hero
    int effectedAdditionLevel = 0;

    // The life that all heroes share. A hero class that overrides a hook calls this one first.
    void WhenCreated() override;  // AwakeController
    void WhenStarted() override;  // SetUpChar, if awake
    void EveryFrame() override;   // attributes and aim, while awake
    void EveryStep() override;    // SetVelocity
    void WhenDestroyed() override;

    int facing() override;
    void SetFacing(int value) override;
    bool has_target() override { return bool(target_obj); }
    Ref<RoleAttribute> attribute() override;
    void SetAttribute(Ref<RoleAttribute> value) override;
    void SwitchWeapon() override;
    void SetSourceObject(Ref<Object>) override {}
    Ref<Object> GetSourceObject() override { return object(); }

    virtual void SetUpChar();
    virtual std::vector<BattleData::WeaponInBattle> GetWeaponsData();
    virtual void GetHurt(int damage, Ref<Object> source_object);
    virtual void GetHurtHp(int damage, Ref<Object> source_object);
    virtual void HurtArmor(int damage, Ref<Object> source_object);
    virtual void HurtHp(int damage, Ref<Object> source_object);
    virtual void DeadChild() {}  // the end of its death
    virtual void SetVelocity();
    virtual void RoleMove(MovementInput m);
    virtual void SetCameraFocus();
    virtual void AutoLock();
    virtual void BtnSpecialClick(bool isDown, emSpecialBtnType btnType);
    virtual void BtnAtkClick(bool value);
    virtual void RoleAtk(bool value);
    virtual void HandAtk(bool val);
    virtual void BtnSkillDown();
    virtual void BtnSkillUp();
    virtual void RoleSkillStart();
    // Of a hero's two skills the one that his player has chosen, skillIndex.
    virtual void RoleSkill();
    virtual void RoleSkill0() {}
    virtual void RoleSkill1() {}
    virtual void RoleSkillEnd();
    virtual void RoleSkillEnd0() { skillCasting = false; }
    virtual void RoleSkillEnd1() { skillCasting = false; }
    virtual void ForceDesotrySkillObj() {}
    virtual void KillSomeOne();
    virtual void HurtSomeOne() {}
    virtual void PickUpItem(Ref<Object> temp_tf, bool fusion);
    virtual void StartHitTrigger(float time);
    virtual void EndHitTrigger();
    virtual void BtnSwitchWeaponClick();
    virtual void NotChose();
    virtual void Dizzy(float the_time);
    virtual void EndDizzy();
    void DoReborn(bool uiReborn) {
        if (dead) GetUp(uiReborn);  // word of it may reach a device where he has got up already
    }
    virtual void GetUp(bool uiReborn);
    virtual void OnGameStateChange(int game_state);
    virtual void TriggerItem();
    virtual std::string GetExtraData();
    virtual void SetExtraData(std::string str);
    virtual emHero GetHeroType() { return emHero::Count; }
    virtual Ref<RGWeapon> DropWeapon();
    virtual void Land();
    virtual Ref<RGWeapon> GetPhatomWeapon(Ref<RGWeapon> phatomStaff);
    virtual void TurnTransparent();
    virtual void TurnNormal();
    virtual void DoSkinChanged(int) {}
    virtual void OnSkillChanged() {}
    virtual Template GetSkillObject(int skill_idx);
    virtual void OnMount(bool isMount);
    virtual void OnAdditionLevelChanged();
    virtual void OnBuffChanged() {}

    // Life cycle.
    void AwakeController();
    void AttributeUpdate();
    void SeachUpdate();
    Ref<Object> FindTarget();
    Ref<Object> FindTargetThroughBox();
    void CreateSmoke();
    void OfferFusion();  // of what he carries now with what he stands at
    void PausePlayer();
    bool IsLocalPlayer();
    static bool IsLocalPlayer(const Ref<RGController>& controller) { return controller && controller->IsLocalPlayer(); }
    bool IsSinglePlayer();
    void BtnSkillClick(bool isDown);
    void UpdateStateBar();
    void AddDelegate();
    void RemoveDelegate();
    void GetChose();  // the player takes this figure of the hero room
    void WeaponInit();
    void StatisticInitWeapon();
    static std::string GetInitWeaponName(emHero heroType, int skinIndex);
    static const UIHeroSkinWeaponIndex& UiHeroSkinWeaponIndex();
    void GetGray();
    void GrayBack();

    // Buttons, items, weapons.
    void SpecialClick(bool isDown);
    void FusionClick(bool isDown);
    bool CanTriggerSpecialWeapon();
    void TriggerSpecialWeapon(bool isDown);
    void SetItemtf(Ref<Object> value);
    bool CompareItem(const Ref<Object>& value) { return in_item() && item_tf == value; }
    bool in_item() const { return bool(item_tf); }
    virtual bool UsesThing() const { return in_item(); }  // a press of the attack key does, instead of attacking
    bool PassesBy() const;                                // the thing here, if he mashes: that agrees to nothing, and takes back no weapon
    void SetWeapon(Ref<RGWeapon> weapon);
    bool HasWeapon(const std::string& weaponName);
    bool HoldingWeapon(const std::string& weaponName);
    std::string GetHoldingWeaponName();
    void ChangeWeaponSpeed(float factor, float duration, bool hasEffect);
    void BuffChangeWeaponSpeed(float factor, float duration);
    void AttackSpeedChange();
    void TurnCanCut() { can_cut = true; }
    void SpendPress(float rest = press_again);  // on something else: the key attacks only in a fight, and after so many seconds
    void PressOn();                             // in every frame: a key that stays down attacks again

    // Skills.
    SkillInfo& skillInfo() { return skills.at(skillIndex); }
    void SetSkillIndex(int index);
    // The gate and the end that nearly every skill shares.
    bool CanCast();     // awake, ready, and no other one runs
    bool BeginSkill();  // Cast, if it can be cast
    void Cast();        // the hero strikes the skill's pose, and the statues join in
    void EndSkill();    // it recharges from now on
    // Like CallLater, for what takes back a skill's bonus: death makes such a call at once instead of cancelling it.
    void TakeBackLater(std::string_view method, float delay);
    bool aiming() const { return skillCasting && skillIndex == 0; }
    void CastStatue();
    void UpdateShadowLock();
    // A hero's own device knows what a press of the skill button does; the others' copies do the same.
    bool HeedsSkill() { return awake || mount; }
    SkillMoment FindSkill();
    void RepeatSkill(bool isDown, const SkillMoment& found);
    virtual bool SkillRuns() { return skillCasting; }
    virtual void StopSkill();  // at once, if it still runs
    void ShowSkillCDEffect();
    std::string GetSkillName(int skillIndex);
    std::string GetSkillDesc(int skillIndex);

    // Damage, death, revival.
    void HitBack();
    void Dead(Ref<Object> source_object);
    void SyncHp(int value);
    void SyncEnergy(int value);
    void Resurrection();
    void Reborn();
    void ForceReborn();
    void RebornTwiceInNet();
    bool ImmunIce();
    bool ImmunFire();
    bool ImmunSting();
    bool ImmunGas();
    bool ImmunInversDir() { return false; }
    Vec2 GetHitPosition();

    // Mounts, skins, events.
    void SetFlyable(bool isFlyable);
    void SetBodyColor(Colour color);
    int GetSkinIndex();
    void OnSkinChanged(int skinIndex);
    int additionLevel();
    void RoleAttackEvent(bool value);
    void WeaponAttackEvent() { OnWeaponAttack(); }
    void RoleSkillStartEvent();
    void MountAttackEvent(bool value);
    void RoleSpecialEvent(bool value);

protected:
    bool MountFights();                 // with its own weapons, not with those of its rider
    virtual bool FoeAtArm();            // so near that a hand is quicker than a gun
    void Cut(const Ref<RGHand>& with);  // strikes with the bare hand
    // The bare hand takes a press: without a weapon, and then it rests so many seconds; or at arm's length. False if it doesn't.
    bool CutInstead(float rest);
    float Face(Vec2 direction);  // turns to that side; answers the direction's angle from there
    void ForgetTarget();
    void Aim();  // at its target, or else where it walks

private:
    Ref<Object> FindTarget(LayerMask blocking, bool stakes);
    void Attack(bool pressed);
    bool AwaitsPress();
    void ForgetVanishedThing();
    void TurnBackToThing();
    void ScaleBody(float factor, float box);
    void AddStatues(const BattleData& run);
    void AddStatue(int statue, Vec2 scale);
    void Flinch(int damage);
    void SetTouchable(bool on);

    static constexpr float press_again = .3f;  // seconds between two presses of a key that stays down
    float until_press = 0;                     // until the next one
    bool at_thing = false;                     // also when that has vanished since
    std::vector<Ref<Object>> turned_from;      // the things from which it has turned to others, the latest last
    Ref<Object> done_with;                     // the last one, when it has used it, or left it
    std::set<std::string> to_take_back;        // the calls that TakeBackLater has made since its last death
};
