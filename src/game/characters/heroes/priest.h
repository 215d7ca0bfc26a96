// The Priest. He lights a circle that heals friends and at last burns foes, or prays for all who are near. One of his skins has wings.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class C11Controller : public RGController {
public:
    Ref<Object> backTF;  // the wings
    Ref<Animator> wingAnimator;
    Ref<Particles> feather_particle;

    void WhenCreated() override;
    void WhenStarted() override;
    void DeadChild() override;
    void RoleSkillEnd() override { EndSkill(); }
    void GetUp(bool uiReborn) override;
    emHero GetHeroType() override { return emHero::Priest; }

    bool is_master() { return GetSkinIndex() == winged_skin; }
    bool is_master2() { return GetSkinIndex() == 7; }
    void RoleSkill0() override;
    void RoleSkill1() override;
    void CloseWing();
    void EndSkillEffect() { CloseWing(); }  // his light has gone out

private:
    static constexpr int winged_skin = 4;

    bool Winged();
    void PlayWings(const char* state);
    void Bless(RGController& hero, int health);
};
