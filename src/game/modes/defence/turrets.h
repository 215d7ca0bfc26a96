// The turrets of a defence: they stand where they were put, grow with the level that the heroes buy, and are saved with the run.
#pragma once

#include "game/companions/mercenary_controller.h"
#include "game/modes/defence_mode_data.h"
#include "game/objects/item.h"

class UIHpBar;

class DFBattery : public NpcMercenaryController {
public:
    std::string batteryName;    // its own template
    bool alwaysAttack = false;  // also without a target
    Ref<UIHpBar> hpBar;
    int standardHp = 0;                                  // what five levels add
    float standardScoutSpeed = 0, standardAtkSpeed = 0;  // times a second, at level 0
    int effectedLevel = 0;

    DFBattery() { is_char = true; }  // no training counts for it, and the run mustn't take it for its hired hand
    static Ref<DFBattery> CreateBattery(const DFBatteryInfo& info);  // none if its template is unknown

    void WhenStarted() override;
    void EveryStep() override;
    void RunReflection() override { CallLater("EndCycle", scout_rate); }
    void FixedRotation() override;
    void GetHurt(int hurt) override;
    void Dead() override;
    void AddDelegate() override;
    void RemoveDelegate() override;
    void OnGameStateChange(int game_state) override;
    void SetSourceObject(Ref<Object> source) override;

    virtual void SetInfo(const DFBatteryInfo& info) { StartRoutine(SetInfoDelay(info)); }
    virtual Routine SetInfoDelay(DFBatteryInfo info);
    virtual std::optional<DFBatteryInfo> GetInfo();  // none for a dead one

    void OnAdditionLevelChanged();
    void RestoreHp() { role_attribute->RestoreHealth(role_attribute->max_hp, false); }
    void UpdateHpBar(float value, float maxValue);
    bool CanPlace(Vec2) const { return true; }
};

// A wall that rises for a wave, and lies flat between two.
class DFBatteryBunker : public DFBattery {
public:
    Sprite spriteRise, spriteDown;
    Ref<SpriteRenderer> renderer;
    Ref<Collider> col;

    void WhenCreated() override;
    void WhenStarted() override;
    void OnGameStateChange(int game_state) override;
    void SwitchState(bool isRise);
};

// Fires whatever a hero has lent it.
class HoloWeaponBattery : public DFBattery {
public:
    Material holoMaterial, normalMaterial;
    Ref<RGWeapon> agentWeapon;  // the lent one

    static bool IsWeaponValid(const Ref<RGWeapon>& weapon);
    void PickWeapon(Ref<RGWeapon> weapon) override;
    void DropWeapon();
    void OnWeaponSet(const Ref<RGWeapon>& weapon);
    Routine SetInfoDelay(DFBatteryInfo info) override;
    std::optional<DFBatteryInfo> GetInfo() override;
};

// The child of a hologram turret at which heroes hand their weapon over.
class WeaponBatteryTrigger : public RGItem {
public:
    void TriggerEnter(Ref<Collider> other) override;
    std::string GetItemName() override;

protected:
    bool Triggerable(Ref<RGController> controller) override;
    void OnItemTriggerSuccess(Ref<RGController> controller) override;
    void OnItemTriggerFail(Ref<RGController> controller) override;
};
