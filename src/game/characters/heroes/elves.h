// The Elf. She stands still to aim a great arrow by hand, or shoots into the sky, and arrows rain on her foes.
#pragma once

#include "game/characters/controller.h"
#include "game/foundation/lists/heroes_and_pets.h"

class C09Controller : public RGController {
public:
    Sound clip_arrow;
    Template reload_obj;                   // the bar that fills while she draws
    std::vector<Sprite> bows;              // by skin
    std::vector<Ref<Object>> vine_pt_arr;  // by skin: what grows around her in the stance
    Ref<Object> aim_p;                     // turns with her aim
    Ref<Object> aim;                       // the line that shows it
    Ref<Animator> anim_vine;               // the guard of a trained Elf: it takes one hit
    Ref<SpriteRenderer> vine_sr, bow_sr;
    Ref<Object> vine_pt;
    Ref<Object> the_bullet;  // the nocked arrow
    Ref<Object> the_reload_obj, the_arrow_rain_up;
    bool switch_axis_mode = false;  // the stance has changed how the stick moves

    void WhenCreated() override;
    void EveryFrame() override;
    void EveryStep() override;
    void WhenDestroyed() override;
    void WhenQuit() override { RestoreStick(); }
    void SwitchWeapon() override;
    void GetHurt(int damage, Ref<Object> source_object) override;
    void DeadChild() override;
    void SetCameraFocus() override;
    void RoleAtk(bool value) override;
    bool UsesThing() const override { return !aiming() && in_item(); }  // in her stance she only shoots
    void RoleSkillStart() override;
    void RoleSkillEnd() override;
    void KillSomeOne() override;
    void PickUpItem(Ref<Object> temp_tf, bool fusion) override;
    emHero GetHeroType() override { return emHero::Elves; }

    bool is_master() { return GetSkinIndex() == 5; }
    bool is_master2() { return GetSkinIndex() == 7; }
    void AimUpDate();
    void RoleSkill0() override;
    void RoleSkill1() override;
    void CreateArrow();
    void ArrowShoot();

private:
    void AimByStick();
    void RestoreStick();
    Template RainArrow(bool rising);
    Vec2 MiddleOfRain(float radius);
    Routine Raining(int count, Ref<Object> risen);
};
