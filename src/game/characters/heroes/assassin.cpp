/*
 * Runs two skills: a fast dash with one strong cut in it, and phantoms armed with a copy of her
 * weapon. While in_skill_effect is set, AutoLock or the attack key makes the cut, and has_cut
 * keeps it to one. The dash ends when its time is up, at a kill or when the next one begins, each
 * way through EndSkillEffect, which takes the added speed back. Either skill starts to recharge
 * while its dash or phantom is still under way.
 */
#include "game/characters/heroes/assassin.h"

#include "game/bullets/bullet_factory.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/mercenary_controller.h"
#include "game/companions/pet_hand.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/run/music_manager.h"
#include "game/weapons/hand.h"

static constexpr float dash_lasts = 1.5f;  // seconds
static constexpr float dash_speed = 1;     // added to her speed rate
static constexpr int longest_combo = 5;

void C04Controller::WhenCreated() {
    RGController::WhenCreated();
    trail = Find("trail")->Get<TrailRenderer>();
    body_tf = bodyRenderer->object();
}

// A dash calls this as soon as it has begun, not at its end, so has_cut is cleared for the dash
// that now runs.
void C04Controller::RoleSkillEnd() {
    has_cut = false;
    EndSkill();
}

// The dash.

void C04Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    // Left pending, the old EndSkillEffect would cut the new dash short, and until then speed_rate
    // would carry two bonuses.
    if (in_skill_effect) EndDashNow();
    anim->SetBool("in_skill", true);
    ShowSkillEffect();
    UpdateTrailColor();
    trail->SetEnabled(true);
    in_skill_effect = true;
    role_attribute->speed_rate += dash_speed;
    StartHitTrigger(dash_lasts);
    TakeBackLater("EndSkillEffect", dash_lasts);
    CancelCalls("ResetCombo");
    TakeBackLater("ResetCombo", role_attribute->skillCd() - dash_lasts);
    RoleSkillEnd();
    PlaySkillSound(clip_skill);
}

void C04Controller::UpdateTrailColor() {
    const std::size_t skin = std::size_t(GetSkinIndex());
    if (skin >= trail_color.size()) return;
    trail->colour = trail_color[skin].head;
    trail->end_colour = trail_color[skin].tail;
}

void C04Controller::ShowSkillEffect() {
    const int skin = GetSkinIndex();
    if (skin == 8 && !the_skill_effect) the_skill_effect = ShowEffect("effect_c4_skill_skin8", body_tf);
    if (skin != 6) return;
    // Made once and kept: later dashes replay its clips. The effect of skin 8 is made anew for
    // each dash.
    if (!skillEffectObj) {
        skillEffectObj = ShowEffect("effect_c4_skill_skin6", body_tf);
        skillEffectObj->name = "skill_effect";
        skillEffectAnimator = skillEffectObj->Get<Animator>();
    }
    skillEffectAnimator->Play("wait_cut");
}
void C04Controller::HideSkillEffect() { Destroy(std::exchange(the_skill_effect, {})); }

void C04Controller::EndSkillEffect() {
    role_attribute->speed_rate -= dash_speed;
    trail->SetEnabled(false);
    in_skill_effect = false;
    if (!has_cut && skillEffectAnimator) skillEffectAnimator->Play("hide_cut");
    anim->SetBool("in_skill", false);
    HideSkillEffect();
}
void C04Controller::EndDashNow() {
    CancelCalls("EndSkillEffect");
    EndSkillEffect();
}

void C04Controller::AutoLock() {
    RGController::AutoLock();
    if (in_skill_effect && !has_cut && target_obj && Distance(target_obj->Position(), Position()) < 2) CutOnce();
}

// The order decides what a press does: a thing to use comes before the cut, and the cut before the
// weapon. After the cut, further presses in the same dash attack with the hand.
void C04Controller::RoleAtk(bool value) {
    RoleAttackEvent(value);
    if (!awake) return;
    if (!value) return hand->SetAttack(false);
    if (in_item() && !skillCasting) return TriggerItem();
    if (in_skill_effect) return has_cut ? hand->SetAttack(true) : CutOnce();
    if (FoeAtArm()) return Cut(hand);
    if (!CutInstead(1)) hand->SetAttack(true);
}

void C04Controller::CutOnce() {
    // With atk 4 and level 2 the cut does 4 + 2 + 3 = 9. Strengthened, a flat 7 replaces the
    // level's share: 11.
    AtkCut(role_attribute->atk + (role_attribute->skill_strengthen() ? 7 : additionLevel() + 3));
    has_cut = true;
}

void C04Controller::AtkCut(int atk) {
    if (skillEffectAnimator) skillEffectAnimator->Play("show_cut");
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Sword);
    const BulletInfo cut = SkillShot(*this, sword_obj, hand->Position(), StrikeAngle(*this)).SetBulletSize(2.5f);
    const Ref<Object> strike = BulletFactory::TakeBullet(cut, SkillDamage(*this, sword_obj, {.damage = atk, .critical = 30, .repel = 2}));
    strike->SetAngle(hand->object()->Right().Angle());
}

void C04Controller::KillSomeOne() {
    if (in_skill_effect) {
        // From 0, kills in a dash count 1, 2, 3, 4, 0: the first four refresh the skill at once,
        // the fifth leaves it to recharge. As the kill also ends the dash, one dash adds one at
        // most.
        combo = (combo + 1) % longest_combo;
        if (combo != 0) {
            role_attribute->ReflashSkillCd();
            UpdateShadowLock();
        }
        EndDashNow();
    }
    RGController::KillSomeOne();
}

// The phantoms.

void C04Controller::RoleSkill1() {
    if (!awake || !role_attribute->skill_ready()) return;
    // Phantoms that have vanished leave empty references, which would count against the limit.
    std::erase_if(phantoms, [](const Ref<Object>& phantom) { return !phantom; });
    // Level 4 gives 4 / 5 + 1 = 1 phantom, level 5 gives 2. At the limit the front one goes, the
    // oldest, since new ones join at the back.
    const int most = role_attribute->skill_strengthen() ? 2 : additionLevel() / 5 + 1;
    if (int(phantoms.size()) >= most) {
        phantoms.front()->Get<RGPetController>()->RemoveDelegate();
        Destroy(phantoms.front());
        phantoms.erase(phantoms.begin());
    }
    Cast();
    StartRoutine(CreatePhantom());
    RoleSkillEnd();
}

// Weapon, skin and place are taken before the wait, so the phantom appears where she stood at the
// cast, with what she held then. own points into skill2_effect_anims through the wait, so that
// list must not change meanwhile.
Routine C04Controller::CreatePhantom() {
    const Ref<RGWeapon> weapon = hand->front_weapon;
    const int skin = GetSkinIndex();
    const Vec2 place = Position();
    const AssassinSkill2Data* own = skin < int(skill2_effect_anims.size()) ? &skill2_effect_anims[std::size_t(skin)] : nullptr;
    const bool disguised = own && !own->anim_list.empty();
    std::string look = anim->look;
    if (disguised) {
        const auto in_turn = [&](const std::vector<std::string>& list) {
            // With three entries, the counts 0 to 3 pick 0, 1, 2 and 0 again.
            return list.empty() ? std::string() : list[std::size_t(call_phantoms_count) % list.size()];
        };
        if (const std::string other = in_turn(own->anim_list); !other.empty()) look = other;
        if (const std::string effect = in_turn(own->show_effects); !effect.empty()) Clone(ResourcesUtil::Load(effect), place);
    }
    co_await Seconds{own ? own->delay_create_phantom : 0};

    PlaySkillSound(skillInfo().audioClip());
    const Ref<NpcMercenaryController> phantom = Clone(skillInfo().skillObject(), place)->Get<NpcMercenaryController>();
    ++call_phantoms_count;
    phantom->object()->name = "phantom" + std::to_string(phantomsIndex);
    phantomsIndex = (phantomsIndex + 1) % 10;
    phantoms.push_back(phantom->object());
    if (skin != 8) phantom->GetForce({1, 0}, 10);

    RoleAttribute& made_of = *phantom->attribute();
    // Her armor becomes life: max_hp 5 and max_armor 3 make 8, or 16 with the talent.
    made_of.hp = made_of.max_hp = (role_attribute->max_hp + role_attribute->max_armor) * (HasTalent(emBuff::ExpertPet) ? 2 : 1);
    made_of.speed = role_attribute->speed;
    if (disguised && own->use_normal_color) {
        const Ref<SpriteRenderer> body = phantom->Find("img/body")->Get<SpriteRenderer>();
        body->material = normal_color_mat;
        body->colour = Colour::white;
    }
    WearLook(phantom->Get<Animator>(), look);
    phantom->SetMaster(object());
    Arm(*phantom, weapon);
    phantom->state = 1;
}

// The phantom's own weapon goes first, so if she held none, or no template has its name, the
// phantom stays without one.
void C04Controller::Arm(NpcMercenaryController& phantom, const Ref<RGWeapon>& like) {
    if (const Ref<RGWeapon> own = std::exchange(phantom.hand->front_weapon, {})) DestroyNow(own->object());
    if (!like || !Content::HasTemplate(like->Name())) return;
    const Ref<RGWeapon> copy = Clone(ResourcesUtil::Load(like->Name()))->Get<RGWeapon>();
    copy->CopyFrom(like);
    copy->object()->name = like->Name();
    phantom.hand->SetWeapon(copy, false);
    phantom.ResetIsCharge(copy);
    phantom.is_melee = copy->IsMelleIndeed();
}

void C04Controller::ForceDesotrySkillObj() {
    for (const Ref<Object>& phantom : phantoms) Destroy(phantom);
}

RECORD(TrailColours) { FIELDS(head, tail); }
CLASS(C04Controller, RGController) {
    FIELDS(sword_obj, trail_color, skill2_effect_anims, normal_color_mat);
    // TakeBackLater is given these two by name, so a renamed method has to change in both places.
    METHODS(EndSkillEffect, ResetCombo);
    PATHS("trail");
    AT_LEAST(skills[1].skillObjects, 1);
}
