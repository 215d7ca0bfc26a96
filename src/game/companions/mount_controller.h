// Something that a hero rides: a mech, a vehicle or a creature.
#pragma once

#include "game/foundation/lists/weapon_kinds.h"
#include "game/game.h"
#include "game/objects/item_interface.h"

class DrivePos;
class IMountSpecialAttack;
class MountHp;
class MultiHand;
class RGWeapon;
class RoleAttributePlayer;
enum class emChangeValueType;

// While it is ridden it hangs below its rider, who sits on its seat, moves them both, and hands on the buttons and the hits.
class RGMountController : public Behaviour, public ItemInterface {
public:
    std::string unlock_key;  // of a blueprint; empty: everybody may have it
    int itemLevel = 0, itemValue = 0;
    int defence = 0;             // taken from every hit on its rider
    bool canTriggerItem = true;  // its rider uses things with the attack button
    Template deadObject;         // blows up a second after its death
    Sound deadClip;
    float speedRate = 0;  // added to its rider's
    std::vector<Ref<MultiHand>> hands;
    bool useControllerWeapon = false;  // it fires its rider's own weapons, and lends him its own as tokens
    bool coverController = false;      // it is drawn over its rider, who stays on the ground
    bool runAnim = false;              // it runs itself, and its rider doesn't
    bool idleAnim = false;             // it also moves while nobody rides
    bool hideInactiveWeapon = false;
    bool isCreature = false;
    bool hasHp = true;       // it takes its rider's hits
    bool canTakeoff = true;  // its rider may leave it, and finds it again in the next level
    bool can_use = true;

    Ref<RGController> driver;
    Ref<RoleAttributePlayer> attribute;
    Ref<Animator> anim;
    Ref<DrivePos> drivePosition;
    Ref<Collider> col;  // solid, until it is first ridden
    Ref<MountHp> hpBar;
    Ref<MultiHand> hand;   // the one that the attack button fires
    bool inBuild = false;  // it is only being shown
    bool dead = false;
    std::function<void()> onDead;
    Ref<IMountSpecialAttack> mountSpecialAttack;

    void ItemTrigger(Ref<RGController> hero) override;
    void SyncItemTrigger(Ref<RGController> hero, std::string ext_info) override;
    bool CanUse() override { return std::exchange(can_use, false); }
    int GetItemValue() override { return itemValue; }
    int GetItemLevel() override { return itemLevel; }
    std::string GetItemName() override;
    void WhenCreated() override;
    void WhenStarted() override;
    void EveryFrame() override;
    void AfterFrames() override;
    void TriggerEnter(Ref<Collider> other) override;
    void TriggerExit(Ref<Collider> other) override;
    virtual void Mount(Ref<RGController> rider);
    virtual void Land();
    virtual void OnDriveStatusChanged(bool) {}
    virtual Ref<Object> GetParent(Ref<RGController> rider);
    virtual void RoleMove(Vec2 direction, float weight);

    bool awake() const { return bool(driver); }
    bool IsMech() const { return Name().find("mech") != std::string::npos; }
    bool unlocked() const;

    // Riding.
    void SetUp(Ref<RGController> rider);  // on from the last level
    void RoleSkill();
    void UnJustMount() { justMount = false; }
    void CreateSmoke();
    void EnableCollider();

    // Weapons.
    bool HasSpecialAttack() const { return bool(mountSpecialAttack); }
    void SetAttack(bool isAttack);
    bool AwaitsPress() const;  // its rider's key stays down, and has to be pressed again
    void SwitchWeapon();
    void SpecialClick(bool isDown);
    void ChangeAtk(float value, emChangeValueType type);
    Vec2 GetSourcePosition();  // from where its rider aims
    void ResetWeapons(bool isMount);
    void FlushWeaponIcon(Ref<RGWeapon> weapon);
    void UIFlushNullWeapon();
    void SetNewWeaponActive(Ref<Object> weapon, Ref<RGWeapon> front);
    void ColliderTriggerWithWeaponEnter(Ref<RGWeapon>) {}  // nothing is fused from a saddle
    void ColliderTriggerWithWeaponLeave(Ref<RGWeapon>) {}

    // Health.
    void GetHurt(int damage, Ref<Object> source_object);
    void RestoreHealth(int value);
    void SyncHp(int value);
    void StartConsumingHp();  // a point a second, while it can't be left
    void Dead();
    void SyncDead(Ref<Object> source_object);
    void SyncDeadNoSource() { Dead(); }
    void DeadExplode();
    void UpdateHpBarTransform();

    // Looks.
    void ShowUp();
    void CheckGray();

private:
    void Seat(const Ref<RGController>& rider);
    void ChangeDriveStatus(bool isMount);
    void HandCameraOver(bool isMount);
    void LiftRider(bool isMount);
    void KeepRiderOnSeat();
    void ShowControls();
    bool RiderIsLocal() const;

    // Weapons.
    bool SpecialAttackRuns() const;
    bool UseControllerWeaponSpecialAttack();
    std::vector<Ref<RGWeapon>> WeaponsToLend() const;
    void TakeWeaponsOver();
    void GiveWeaponsBack();
    bool ShouldShowBtnSpecial(Ref<RGController> rider);
    void ResetWeaponInfo(bool showText);  // on the attack button, and above the mount
    void RefreshWeaponOutlook();
    void OnNormalWeaponHide();
    void OnNormalWeaponShow();

    // Health.
    void UpdateHpBar();
    void Perish();
    Routine ConsumingHp();

    Ref<Object> shadowLock;
    std::vector<Ref<SpriteRenderer>> renderers;
    int handIndex = 0;
    bool justMount = false;
    bool isSpecialDown = false;
    float rider_shadow = 0;  // that the rider threw on foot
};

// Where somebody stands on the floor: a rider's own position is his seat, which may reach over a wall's foot.
Vec2 FeetOf(const Ref<Object>& somebody);
void PutFeet(const Ref<Object>& somebody, Vec2 floor);
// A rider close to one: he, or what he holds, is drawn inside it. He aims and fires from under it, as if he stood there.
bool SitsInWall(const Ref<Object>& somebody);

// While its rider's weapons rest.
inline bool HasOwnWeapons(const Ref<RGMountController>& mount) { return mount && !mount->useControllerWeapon; }
