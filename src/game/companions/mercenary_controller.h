// A hired hand. It grows with the run's training, takes better weapons off the floor, and dies for good.
#pragma once

#include "game/companions/armed_companion.h"
#include "game/foundation/lists/weapon_kinds.h"

class NpcMercenaryController : public ArmedCompanion {
public:
    static constexpr int best_trained = 5;  // no trainer can teach it more

    bool is_char = false;     // a hero who came along: no levels, and not into the next one
    bool is_phantom = false;  // a copy of a hero, whom no talent strengthens
    bool isSummon = false;    // leaves no body
    std::string called_with;  // a phantom's weapon: what is used up changes its name

    // Terms; the last words stand as they are.
    std::string talk_get_mercenary = "mercenary1_accept";
    std::vector<std::string> talk_fire = {"mercenary1_talk1"}, talk_finish = {"mercenary1_talk2"};
    std::string talk_dead = "...";
    std::string talk_pick_weapon = "mercenary1_weapon";

    Event<void()> onPetUpdate;  // it has started
    int level = 0;
    bool escape_from_cage = false;  // prisoners have no weapon
    bool just_pick = false;
    Ref<RGWeapon> target_weapon;  // on the floor, and it has an eye on it
    std::vector<emWeaponType> validWeaponType;
    int perLevelHp = 15;
    float perLevelAtkCd = .85f;  // the power that its waits are raised to with a training

    void WhenStarted() override;
    void EveryStep() override;
    void Scout() override;
    void FixedRotation() override;
    void OnGameStateChange(int game_state) override;
    void Dead() override;
    virtual void PickWeapon(Ref<RGWeapon> weapon);

    void GetMercenary();  // it is hired
    void TalkGetMercenary();
    void GetFree();
    void ResetLevel();
    void SyncDead(Ref<Object>) { Dead(); }
    void SyncDeadNoSource() { Dead(); }

    void SetUpWeapon();  // as the run remembers it
    void DropWeapon();
    bool CanPickWeapon(Ref<RGWeapon> weapon);
    void StartPickWeapon(Ref<RGWeapon> weapon);
    void StopPickWeapon(Ref<RGWeapon> weapon);
    void SyncPickWeapon(Ref<RGWeapon> weapon) { PickWeapon(weapon); }
    void UpdateInfo();  // the run remembers it and its weapon

protected:
    float MeleeHoldTime(RGWeapon& weapon) override;

private:
    void HandOver();
    Routine PeakingWeapon(Ref<RGWeapon> weapon);
    Routine EndJustPick();
};

// A pet with a weapon: it fights like a mercenary, and is beaten and recovers like a pet.
class PetWeaponController : public NpcMercenaryController {
public:
    void WhenStarted() override;
    void EveryStep() override;
    void GetHurt(int hurt) override { RGPetController::GetHurt(hurt); }
    bool Recovers() const override { return true; }
    void Escape() override;
};
