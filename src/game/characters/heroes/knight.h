// The Knight. For a while he fights with two weapons at once, or with all three that he carries.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class C01Controller : public RGController {
public:
    Ref<RGHand> hand2, hand3;
    Event<void(int skin)> onKnightSkillStart;
    Event<void()> onKnightSkillEnd;

    void WhenCreated() override;
    void WhenStarted() override;

    void SwitchWeapon() override;
    void SetUpChar() override;
    std::vector<BattleData::WeaponInBattle> GetWeaponsData() override;
    void DeadChild() override;
    void AutoLock() override;
    void BtnSpecialClick(bool isDown, emSpecialBtnType btnType) override;
    void RoleAtk(bool value) override;
    void RoleSkill() override;
    void RoleSkillEnd() override;
    void KillSomeOne() override;
    void Dizzy(float the_time) override;
    void TriggerItem() override;
    void PickUpItem(Ref<Object> temp_tf, bool fusion) override;
    emHero GetHeroType() override { return emHero::Knight; }
    Ref<RGWeapon> DropWeapon() override;
    Ref<RGWeapon> GetPhatomWeapon(Ref<RGWeapon> phatomStaff) override;
    void DoSkinChanged(int skinIndex) override;
    void OnSkillChanged() override;
    void OnMount(bool isMount) override;

    void Hand2Atk();
    void Hand3Atk();
    void Hand2AtkStop();
    void Hand3AtkStop();
    Routine DelaySpecial(int handIndex, bool isDown);
    Sound GetAudioClipBySkinIndex(int skinIdx);
    Template GetSkillEffectBySkinIndex(int skinIdx);

private:
    void TakeBoth();   // the same weapon in his second hand
    void TakeThree();  // those on his back in two more hands
    void LayDown(const Ref<RGHand>& extra);
};
