// A weapon: in a hero's hand, on a back, in a pet's paw, or lying in a room to be taken.
//
// A shot runs in three steps: the holder presses (SetAttack); while the animator's "atk_b" is set, the attack clip plays and
// calls the concrete weapon's Attack; that builds the bullets, tells the weapon's events and pays the energy.
#pragma once

#include <unordered_map>
#include <unordered_set>

#include "game/bullets/bullet_info.h"
#include "game/characters/base_controller.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/random/rg_random.h"
#include "game/foundation/util/callable_by_message.h"
#include "game/objects/item_interface.h"

class RGController;
class UICanvas;
class WeaponItemBase;

// What an attack clip calls.
class WeaponInterface {
public:
    virtual ~WeaponInterface() = default;
    virtual void Attack() = 0;
};

// A weapon, or a part of one, with something for the special button.
class IWeaponSpecial {
public:
    virtual ~IWeaponSpecial() = default;
    virtual void WeaponSpecial(bool isDown) = 0;
    virtual bool isSpecial() = 0;  // available now
    // One that switches between several ways to attack. In company the hero's own device tells which one it is.
    virtual int WayNow() { return 0; }
    virtual void TakeWay(int) {}
};

// A part of a weapon that tells other things about it than its damage, energy, critical chance and spread.
class IWeaponCustomText {
public:
    virtual ~IWeaponCustomText() = default;
    virtual std::string damage() = 0;
    virtual std::string consume() = 0;
    virtual std::string critical() = 0;
    virtual std::string deviation() = 0;
};

// How somebody who is no player has to hold a weapon to get the most out of it.
enum class emChargeKind { None, Charge, Hold, Burst, Shield };

class RGWeapon : public Behaviour, public ItemInterface, public CallableByMessage {
public:
    emWeaponType weapon_type = emWeaponType::Default;
    std::vector<emWeaponTag> weapon_tags;
    Sound audio_clip;
    bool activate = true;  // false while it reloads or cools down
    int item_level = 0;    // rarity
    int item_value = 20;
    std::vector<BulletInfoInspector> bulletsInfo;
    int deviation = 5;  // degrees to either side
    int consume = 1;    // energy for each attack
    float weapon_speed = 1;
    float atk_move_speed = .1f;  // added to the holder's speed rate while it attacks
    Ref<Object> gun_point;       // "w/gun_point": where bullets start
    Ref<RGBaseController> controller;
    Ref<Animator> anim;
    bool need_lock = true;    // the holder's aim locks on a target
    bool has_effect = false;  // particles that play while it is in front
    bool is_melee = false;
    bool not_forgeable = false;
    bool has_picked = false;
    bool can_use = true;
    RGRandom rg_random;
    Ref<WeaponItemBase> weapon_item;
    std::optional<std::unordered_set<std::string>> supported_items;  // none: whatever the table allows
    bool itemDecidedByWeaponConfig = false;
    Event<void()> onPickup;
    int attack_count = 0;  // in this press
    bool attackPressed = false;
    bool hasAddSpeed = false;
    float _buffAtkSpeedFactor = 1;
    float _speedFactor = 1;
    std::vector<std::string> _autoAttackTags;
    bool energyWarn = false;
    bool energyWarnTrigger = false;
    bool hasSpecialInit = false;
    Event<void(Ref<Object> bullet)> onBulletCreate;
    Event<void()> afterBulletCreate, afterAttack;
    int additionLevel = 0;

    // To be picked up.
    void ItemTrigger(Ref<RGController> hero) override;
    void SyncItemTrigger(Ref<RGController> hero, std::string ext_info) override;
    bool CanUse() override;
    int GetItemValue() override { return item_value; }
    int GetItemLevel() override { return item_level; }
    std::string GetItemName() override;

    // Its bullets. Those of a kind that shares a flag with the filter change; None means all.
    virtual Template bullet() { return bulletInfo().bulletProto; }
    virtual void ChangeBulletSpeed(float value, emChangeValueType type, emDamageType filter = emDamageType::None);
    virtual void ChangeAtk(float value, emChangeValueType type, emDamageType filter = emDamageType::None);
    virtual void ChangeAtk(float value, int bulletIndex, emChangeValueType type, emDamageType filter = emDamageType::None);
    virtual void ChangeCritical(float value, emChangeValueType type, emDamageType filter = emDamageType::None);
    virtual void ChangeThrough(int value, emDamageType filter = emDamageType::None);
    virtual void ChangeBulletSize(float value, emChangeValueType type, emDamageType filter = emDamageType::None);
    virtual void ChangeBulletSize(float value, int bulletIndex, emChangeValueType type, emDamageType filter = emDamageType::None);
    virtual emWeaponType default_type() { return emWeaponType::Default; }
    virtual void SetAtkB(bool value);
    virtual bool atk_b();

    void WhenCreated() override;
    void WhenStarted() override;
    void WhenDestroyed() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;

    // The attack.
    virtual void SetAttack(bool down, bool manual);
    virtual void AttackKeyDown(bool manual);
    virtual void AttackKeyUp(bool manual);
    virtual void AttackStart();
    virtual void AddAttackCount() { ++attack_count; }
    virtual void ResetAttackCount() { attack_count = 0; }
    virtual void AttackStop();
    // A key that was down already would start an attack now. Never for what is used up or given away: that wants its own press.
    virtual bool TakesHeldKey() { return activate && Affordable(); }
    virtual void SetController(Ref<RGBaseController> holder);
    virtual void StartUseWeapon();
    virtual void OnSwitchWeapon(bool toFront, bool isPick);
    virtual void StopWeapon();
    virtual void OnWeaponSpeedChanged() {}
    virtual void OnReborn();
    virtual void OnRebornBack() {}
    virtual void DeadBack() {}
    virtual void CopyFrom(Ref<RGWeapon> proto);
    virtual void MakeConsume();
    // One that is gone after so many uses is paid by the piece, and never doubled. The run's record knows how often the one that its hero
    // carries was used; of two of a kind, the first.
    virtual bool PaidByThePiece() const { return false; }
    virtual void RememberUses() const {}
    virtual void GoOnWithUses() {}
    virtual emChargeKind ChargeKind() { return emChargeKind::None; }
    virtual float ChargeTime() { return 0; }  // seconds to hold it before letting go, without talents; 0 if that gains nothing
    // What a release finds: seconds of charge so far. The hero's own device knows, and his copies take that on.
    virtual float ChargeSoFar() { return 0; }
    virtual void TakeCharge(float) {}

    // Steps that many kinds share.
    void PlaceMuzzle();                   // where its picture says; for those that replace WhenCreated
    void Trigger(std::string_view name);  // of its animator
    void SetGrey(bool grey);              // while it cools down
    static void PlaySound(Sound sound);
    void PlayAttackSound() { PlaySound(audio_clip); }
    void Hum(Sound sound);  // from its own SoundSource
    void StopHum();
    void Say(const std::string& text);  // in a bubble over its holder
    void Refuse() { Say("..."); }
    virtual bool Affordable();                       // it is held, and the energy is enough for an attack
    void SpendAnyway();                              // pays without a look at what is there
    void SpendOrRefuse();                            // the same, and refuses aloud when too little is left for the next attack
    static std::string RangeText(int from, int to);  // "4~10"
    std::array<std::string, 4> RangeTexts();         // for those with a CombinedHit

    // What is told about it.
    virtual std::array<int, 4> icons() { return {5, 3, 4, 6}; }  // damage, energy, critical, spread
    virtual std::array<std::string, 4> texts();
    virtual int damageFinal();
    virtual int criticalFinal();
    virtual int damageFinal2();
    virtual int criticalFinal2();

    // Where it is.
    virtual void DropWeapon(int target_layer);
    virtual void SetWeaponBack(Ref<Object> parent);
    virtual void SetBackPosition(Vec2 localPosition, float angle, int target_layer);
    virtual void SetWeaponFront(Ref<Object> parent, int target_layer);
    void BeFed();  // an animal eats it out of its holder's hand; what is fitted to it stays behind
    bool OffersToPeers(std::string_view method) const override { return method == "BeFed"; }
    virtual void TurnActivate();
    virtual bool IsHold() { return false; }
    virtual std::string GetDescAttack();
    virtual std::string GetDescConsume();
    virtual std::string GetDescCritic();
    virtual std::string GetDescDeviation();
    virtual void FlushIcon();
    void ShowCostOnButton();  // its picture and price, when they change by themselves: the other buttons stay as they are
    virtual bool isSpecialWeapon();
    virtual void SpriteLayerSetting(int target_layer, bool is_pet);
    virtual void SpriteLayerSetting(int target_layer, std::string layer_name);
    virtual void LockedProcess(float) {}
    virtual void ChangeSprite(Sprite sprite);
    virtual bool IsMelleIndeed() { return is_melee; }
    virtual void OnTypicalChange() {}
    virtual void AddAdditionLevel();

    // What flies and what hits, by record. Whatever a weapon deals begins with GetDamageInfo: only that has its holder's critical
    // chance, and the levels that are bought in the defence.
    virtual BulletInfo GetBulletInfo(int index = 0);
    virtual DamageInfo GetDamageInfo(int index = 0);
    DamageInfo CombinedHit(float share);  // the first record's, and a share of the second's on top
    virtual DamageInfo DecorateAdditionLevel(DamageInfo info);
    virtual BulletInfo DecorateAdditionLevel(BulletInfo info) { return info; }

    // The records as they are written.
    const BulletInfoInspector& bulletInfo() { return bulletsInfo.at(0); }
    const BulletInfoInspector& bulletInfo2() { return bulletsInfo.at(bulletsInfo.size() > 1 ? 1 : 0); }
    float bullet_speed() { return bulletInfo().speed; }
    int atk() { return bulletInfo().damage; }
    int critical() { return bulletInfo().critic; }
    int repel() { return bulletInfo().repel; }
    int throughCount() { return bulletInfo().throughCount; }
    float bulletSize() { return bulletInfo().size; }

    float BuffAtkSpeedFactor() const { return _buffAtkSpeedFactor; }
    float FactorSpeedRate();
    void ResetWeaponSpeed();
    void SetWeaponSpeed(float factor, float duration);
    void BuffSetWeaponSpeed(float factor, float duration);
    void ResetBuffEffect();

    void BulletCreateEvent(Ref<Object> bullet) { onBulletCreate(bullet); }
    void AfterBulletCreateEvent() { afterBulletCreate(); }
    void AfterAttackEvent() { afterAttack(); }

    bool _autoAttack() const { return !_autoAttackTags.empty(); }
    void SetAutoAttack(float speedFactor, float duration, std::string tag);
    void StopAutoAttack(std::string tag);
    void CheckAutoAttackDelay();
    void CheckAutoAttack();
    void EnergyWarn();
    void SetPetAttack(bool down);
    void SetPetAttackTrigger(bool playAudio);

    void HideWeapon();
    void ShowWeapon(bool isFront);
    void HideBoxCollider();
    void ShowBoxCollider();
    void AdjustAnchor();
    void AdjustColliderAnchor();

    std::vector<std::pair<std::string, int>> GetMaterials();  // what forging it takes
    std::vector<std::pair<std::string, int>> GetDefaultMaterials();
    std::string GetItemNameWithAdditionLevel();
    std::string GetItemNameWithColor();
    void ShowItemInfo();

    bool HasTag(emWeaponTag tag) const;
    bool IsInvisibleWeapon() const { return weapon_type == emWeaponType::Token; }
    bool InHeroHand();
    Ref<Object> GetControllerTarget();
    float fixedAngle();  // of the holder's aim, in the world
    bool HasDamageType(Template bullet, emDamageType flags);
    Template GetBulletHitObject();
    IWeaponSpecial* weaponSpecial();  // for the moment; none if it has none
    void OnRestoreEnergyWhenLow();

    static std::string WeaponNameNormalized(std::string name);  // without the "x" or "xx" of better variants
    static bool IsMelle(const std::string& name);

    // Weapon items and fusion.
    void FusionTrigger(Ref<RGController> hero);
    void SyncFusionTrigger(Ref<RGController> hero);
    void StatisticCount();
    void StatisticPickCount();
    void ResetFusionButton(Ref<RGController> hero, bool enter);
    void ColliderTriggerWithControllerEnter(Ref<RGController> hero);
    void ColliderTriggerWithControllerLeave(Ref<RGController> hero);
    bool CanFusionWhenEnter(Ref<RGController> hero);
    std::vector<std::string> GetWeaponItems();
    void SetWeaponItems(std::vector<std::string> names, bool remainIfNoSuit);
    void AddWeaponItem(Ref<WeaponItemBase> item);

protected:
    std::unordered_map<std::uint64_t, emDamageType> bullet2DmgType;  // by the template's identity
    Ref<Component> _weaponSpecial;

    Ref<RGController> Hero() const;  // who holds it, if that is one
    Ref<UICanvas> Button() const;    // the HUD, if its weapon button shows this one: the local hero holds it, and sits in no mech
    Ref<SpriteRenderer> PictureRenderer() const;
    Sprite Picture() const;

private:
    template <class Change> void ChangeBullets(emDamageType filter, Change change);
    std::string NameWithLevel(bool level);
    void QuickenByTalent();
    Routine FasterFor(float factor, float duration);
    Routine BuffedFor(float factor, float duration);
    Routine AttackingByItself(float speedFactor, float duration, std::string tag);
    void PlayerIn(const Ref<Collider>& other);
    void MercenaryIn(const Ref<Collider>& other);
    void PlayerOut(const Ref<Collider>& other);
    void MercenaryOut(const Ref<Collider>& other);
    bool TakeOrAsk(const Ref<RGController>& hero, bool fusion);
    void SyncTake(const Ref<RGController>& hero, bool fusion);
    void Take(const Ref<RGController>& hero, bool fusion);

    float quickened = 1;  // the part of _speedFactor that a talent gives
    int last_camp = 0;    // shots on their way belong to a holder's side even when it is gone
};
