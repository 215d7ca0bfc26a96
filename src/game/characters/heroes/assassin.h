// The Assassin. She runs untouched through a fight and cuts the first foe she meets, or calls a phantom that fights with her weapon.
#pragma once

#include "game/characters/controller.h"
#include "game/characters/skin_data.h"
#include "game/foundation/lists/heroes_and_pets.h"

class NpcMercenaryController;

struct TrailColours {
    Colour head, tail;
};

class C04Controller : public RGController {
public:
    Template sword_obj;                                   // the cut of the dash
    std::vector<TrailColours> trail_color;                // by skin
    std::vector<AssassinSkill2Data> skill2_effect_anims;  // by skin
    Material normal_color_mat;                            // of phantoms that aren't shadows
    Ref<TrailRenderer> trail;
    Ref<Object> body_tf;
    bool in_skill_effect = false;  // she dashes
    bool has_cut = false;
    int combo = 0;  // kills in a row that have made the dash ready again
    Ref<Object> skillEffectObj, the_skill_effect;
    Ref<Animator> skillEffectAnimator;
    std::vector<Ref<Object>> phantoms;  // the oldest first
    int phantomsIndex = 0, call_phantoms_count = 0;

    void WhenCreated() override;
    void AutoLock() override;
    void RoleAtk(bool value) override;
    bool FoeAtArm() override { return !in_skill_effect && RGController::FoeAtArm(); }  // in a dash a press goes to the weapon
    void RoleSkillEnd() override;
    void ForceDesotrySkillObj() override;
    void KillSomeOne() override;
    emHero GetHeroType() override { return emHero::Assassin; }

    void RoleSkill0() override;
    void RoleSkill1() override;
    void UpdateTrailColor();
    void ShowSkillEffect();
    void HideSkillEffect();
    void EndSkillEffect();
    void ResetCombo() { combo = 0; }
    void AtkCut(int atk);
    Routine CreatePhantom();

private:
    void CutOnce();
    void EndDashNow();
    void Arm(NpcMercenaryController& phantom, const Ref<RGWeapon>& like);
};
