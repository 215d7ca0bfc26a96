/*
 * Both skills pass BeginSkill, set their effects going and end at once, since the light and the
 * blessings run on without him. The light is an object of its own that receives its strength when
 * it is cast; the prayer walks once through the heroes and pets within 16 and gives each its
 * share. The wings are a separate matter of looks: they open with the light and are closed at the
 * start, on revival and through EndSkillEffect, and Winged() guards every use of them.
 */
#include "game/characters/heroes/priest.h"

#include "game/bullets/areas/healing_circle.h"
#include "game/bullets/hits.h"
#include "game/bullets/prefab_pool.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mount_controller.h"
#include "game/companions/pet_controller.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/util/sight.h"

static constexpr float prayer_lasts = 5;    // seconds
static constexpr float prayer_speed = .4f;  // added to the speed rate

void C11Controller::WhenCreated() {
    RGController::WhenCreated();
    if (const Ref<Object> feathers = Find("feather_particle")) feather_particle = feathers->Get<Particles>();
    backTF = Find("img/back/img");
    // Set only when backTF was found, so a wingAnimator that exists proves that backTF does too.
    // Winged() relies on this.
    if (backTF) wingAnimator = backTF->Get<Animator>();
}

void C11Controller::WhenStarted() {
    RGController::WhenStarted();
    CloseWing();
}

// The wings.

bool C11Controller::Winged() { return wingAnimator && is_master(); }

// Call it only after Winged() has answered yes, because both references are used unchecked. The
// object is switched on first, as DeadChild may have switched it off.
void C11Controller::PlayWings(const char* state) {
    backTF->SetActive(true);
    wingAnimator->SetEnabled(true);
    wingAnimator->Play(state);
}

void C11Controller::CloseWing() {
    // Without the test for dead, a light that goes out after his death would bring back the wings
    // that DeadChild has hidden.
    if (Winged() && !dead) PlayWings("close_wing");
}

void C11Controller::DeadChild() {
    if (Winged()) backTF->SetActive(false);
}

void C11Controller::GetUp(bool uiReborn) {
    RGController::GetUp(uiReborn);
    CloseWing();
}

// The green light.

void C11Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    const Ref<BulletGreenLight> light = Clone(SkillObjectOfSkin(*this), Position(), {}, Hits::TempObjects())->Get<BulletGreenLight>();
    // Whole division: level 7 with the talent gives 1 + 2 + 1 = 4.
    light->hpValue = 1 + additionLevel() / 3 + (HasTalent(emBuff::ExpertPot) ? 1 : 0);
    light->strengthen = role_attribute->skill_strengthen();
    light->SetSourceObject(object());
    PlaySkillSound(clip_skill);
    RoleSkillEnd();
    if (Winged()) {
        PlayWings("open_wing");
        if (feather_particle) feather_particle->Play();
    } else if (is_master2())
        ShowEffect("effect_priest_1_cast_s7", object());
}

// The prayer.

void C11Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    RoleSkillEnd();
    PlaySkillSound(skillInfo().audioClip());
    // The objects lie in pairs, first the effect on the priest and then the sign for whoever is
    // blessed: 2 and 3 for the winged skin, 4 and 5 for skin 7, 0 and 1 for the rest. Hence the
    // six demanded at the end.
    const std::size_t effects = is_master() ? 2 : is_master2() ? 4 : 0;
    Clone(skillInfo().skillObjects.at(effects), object())->SetLocalPosition({0, .5f});
    const auto mark = [sign = skillInfo().skillObjects.at(effects + 1)](RGBaseController& blessed) {
        const Ref<Object> shown = Clone(sign, blessed.object());
        shown->SetLocalPosition({0, -.05f});
        // The sign gets the same time as the speed bonus, so that it vanishes when the bonus does.
        shown->Get<RGAutoDestory>()->d_time = prayer_lasts;
        blessed.attribute()->ChangeSpeedNE("pray", prayer_speed, prayer_lasts);
    };

    const int health = HasTalent(emBuff::ExpertPot) ? 3 : 2 + additionLevel() / 3;
    for (const Ref<RGBaseController>& body : HeroesAndPets(Position(), 16)) {
        if (const Ref<RGController> hero = body->Get<RGController>()) {
            mark(*hero);
            Bless(*hero, health);
        } else if (const Ref<RGPetController> pet = body->Get<RGPetController>()) {
            mark(*pet);
            // Pets get two and a half times a hero's share, rounded up: 3 becomes 7.5 and then 8.
            pet->attribute()->RestoreHealth(int(std::ceil(2.5f * float(health))), false);
        }
    }
}

void C11Controller::Bless(RGController& hero, int health) {
    hero.role_attribute->RestoreHealth(health, false);
    // It is the priest's own strengthening that counts here, not that of the hero he blesses.
    if (role_attribute->skill_strengthen()) {
        hero.role_attribute->ChangeDefenceTemp(1, prayer_lasts);
        hero.role_attribute->RestoreArmor(2 + additionLevel() / 3, true);
    }
    // Mounts that aren't creatures get no health.
    if (hero.mount && hero.mount->isCreature) hero.mount->RestoreHealth(health);
    hero.BuffChangeWeaponSpeed(1.33f, prayer_lasts);
}

CLASS(C11Controller, RGController) {
    METHODS(EndSkillEffect);
    AT_LEAST(skills[0].skillObjects, 1);
    AT_LEAST(skills[1].skillObjects, 6);
}
