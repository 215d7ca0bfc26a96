/*
 * Runs two bow skills that share skillCasting, the bow sprite and the animator flags. In the
 * stance her body is held still, aim_p follows fixed_angle, and the nocked arrow hangs on it until
 * ArrowShoot sets it free. The rain is drawn in RoleSkillStart and let go in RoleSkill1, which
 * turns the time drawn into a number of arrows and leaves their fall to a routine. RoleSkillEnd
 * cleans up after both, so what a skill switches on has to be switched off there too.
 */
#include "game/characters/heroes/elves.h"

#include "game/bullets/bullet.h"
#include "game/bullets/bullet_factory.h"
#include "game/bullets/hits.h"
#include "game/characters/hero_template.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/data/saves/player_save_data.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/hud/hud_canvas.h"
#include "game/objects/focus.h"
#include "game/run/game_process.h"
#include "game/run/music_manager.h"
#include "game/weapon_catalogue/charged/reload_clip.h"
#include "game/weapons/hand.h"

// Added on entering the stance and taken off on leaving it. Both places need the same number, or
// her critical would drift with each use.
static constexpr int stance_critical = 25;

void C09Controller::WhenCreated() {
    RGController::WhenCreated();
    aim_p = Find("img/aim_p");
    aim = aim_p->Find("aim");
    bow_sr = aim_p->Find("weapon")->Get<SpriteRenderer>();
    anim_vine = Find("vine")->Get<Animator>();
    vine_sr = anim_vine->Get<SpriteRenderer>();
}

void C09Controller::EveryFrame() {
    if (!awake) return;
    AttributeUpdate();
    if (aiming() && movementInput.weight != 0)
        AimByStick();
    else
        SeachUpdate();
    if (aiming()) aim_p->SetLocalRotation({fixed_angle});
    if (!aiming() || !the_bullet) PressOn();  // the arrow goes at a press of its own
}

void C09Controller::EveryStep() {
    if (!aiming()) SetVelocity();
}

void C09Controller::WhenDestroyed() {
    RestoreStick();
    RGController::WhenDestroyed();
}

void C09Controller::DeadChild() {
    if (skillCasting) RoleSkillEnd();
}

void C09Controller::RoleSkillEnd() {
    if (aiming()) {
        role_attribute->critical -= stance_critical;
        RestoreStick();
        ArrowShoot();
        if (vine_pt) vine_pt->SetActive(false);
    }
    // From here on the clean-up serves the rain too: a draw that is broken off loses its bar and
    // its arrow, and RoleSkill1 then finds nothing to shoot.
    Destroy(std::exchange(the_reload_obj, {}));
    Destroy(std::exchange(the_arrow_rain_up, {}));
    anim->SetBool("skill", false);
    anim->SetBool("show_bow", false);
    skillCasting = false;
    aim->SetActive(false);
    // A dead Elf stays kinematic; a living one is moved by physics again.
    rigibody->SetKinematic(dead);
    anim_vine->SetBool("show", false);
}

// The stance.

void C09Controller::RoleSkill0() {
    if (!awake) return;
    // A second use leaves the stance, which also shoots an arrow that is still nocked.
    if (aiming()) return RoleSkillEnd();
    const std::size_t skin = std::size_t(GetSkinIndex());
    if (skin < vine_pt_arr.size()) vine_pt = vine_pt_arr[skin];
    // She may take the stance while the skill cools down, but then without an arrow, and her
    // presses go to the weapon.
    if (role_attribute->skill_ready()) {
        CreateArrow();
        CastStatue();
        vine_sr->order = is_master() ? 4 : 6;
        if (vine_pt) vine_pt->SetActive(true);
        bow_sr->sprite = bows.at(skin);
    }
    anim->SetBool("skill", true);
    skillCasting = true;
    rigibody->SetVelocity({});
    rigibody->SetKinematic(true);
    role_attribute->critical += stance_critical;
    ForgetTarget();

    // A stick that snaps to eight directions can't aim.
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    switch_axis_mode = screen && IsLocalPlayer() && screen->axis_mode == 1;
    if (switch_axis_mode) screen->SwitchAxisMode();

    PrefabPool::Inst()->Take(PrefabManager::GetPrefab(PrefabName::smoke), Position())->SetLocalScale({float(facing()), 1});
    PlaySkillSound(clip_skill);
    AimUpDate();
    aim->SetActive(true);
}

// The flag is cleared as it is read, so the end of the stance, quitting and destruction can all
// call this and the mode is given back just once.
void C09Controller::RestoreStick() {
    if (!std::exchange(switch_axis_mode, false)) return;
    // When a level ends, the screen may have gone before her.
    const Ref<UICanvas> screen = UICanvas::GetInstance();
    if (screen && screen->joy_stick)
        screen->SwitchAxisMode(1);
    else
        PlayerSaveData::axis_mode = 1;
}

void C09Controller::AimByStick() {
    fixed_angle = Face(movementInput.dir);
    hand->Point(fixed_angle);
    camera_focus->SetLocalRotation({fixed_angle});
}

void C09Controller::SetCameraFocus() { camera_focus->Child(0)->SetLocalPosition({(aiming() ? 7.f : 4.f) * movementInput.weight, 0}); }

// Starts the aim line at the muzzle of the weapon in front, so it has to run after the base calls
// that may change that weapon.
void C09Controller::AimUpDate() {
    const Ref<Object> muzzle = hand->front_weapon ? hand->front_weapon->Find("w/gun_point") : Ref<Object>();
    aim->SetLocalPosition(muzzle ? muzzle->LocalPosition() : Vec2());
}
void C09Controller::SwitchWeapon() {
    RGController::SwitchWeapon();
    AimUpDate();
}
void C09Controller::PickUpItem(Ref<Object> temp_tf, bool fusion) {
    RGController::PickUpItem(temp_tf, fusion);
    AimUpDate();
}

// A nocked arrow takes the press for itself, so the weapon doesn't fire along with it. A release
// goes on to SetAttack(false) even if it has just let an arrow go, so the weapon isn't left
// firing.
void C09Controller::RoleAtk(bool value) {
    RoleAttackEvent(value);
    if (!awake) return;
    if (value && UsesThing()) return TriggerItem();
    if (aiming() && the_bullet) {
        ArrowShoot();
        if (value) return;
    }
    if (!value || !CutInstead(2)) hand->SetAttack(value);
}

void C09Controller::CreateArrow() {
    if (role_attribute->skill_strengthen()) anim_vine->SetBool("show", true);
    anim->SetBool("show_bow", true);
    the_bullet = Clone(SkillObjectOfSkin(*this), aim_p);
    the_bullet->Get<RGBullet>()->manual_destroy = true;
}

// Empties the_bullet first, so a second call does nothing. The cool-down starts here and not on
// entering the stance: leaving it without an arrow costs nothing.
void C09Controller::ArrowShoot() {
    const Ref<Object> arrow = std::exchange(the_bullet, {});
    if (!arrow) return;
    const float angle = aim_p->Right().Angle();
    arrow->SetParent(Hits::TempObjects());
    arrow->SetLocalScale(1);
    arrow->SetAngle(angle);
    // The division drops the remainder: this_index 5 and level 2 give 8 + 2 + 2 = 12.
    const int damage = 8 + RGGameProcess::Inst()->this_index / 2 + additionLevel();
    const Ref<RGBullet> shot = arrow->Get<RGBullet>();
    shot->UpdateInfo(SkillShot(*this, {}, arrow->Position(), angle, 36),
                     SkillDamage(*this, arrow, {.damage = damage, .critical = 30, .repel = 3}));
    shot->SetAwakeTrue();
    anim->SetBool("show_bow", false);
    PlaySkillSound(clip_arrow);
    role_attribute->ReSetSkillReload();
    UpdateShadowLock();
}

// In the stance a raised vine swallows the whole hit and drops, and the base method isn't told of
// it. The animator's "show" flag is itself the record of whether the guard is up; KillSomeOne can
// raise it again.
void C09Controller::GetHurt(int damage, Ref<Object> source_object) {
    if (!aiming() || !anim_vine->GetBool("show")) return RGController::GetHurt(damage, source_object);
    anim_vine->SetBool("show", false);
    RGMusicManager::Inst()->PlayEffect(RGMusicManager::emEffect::Message);
    Focus::Say(object(), ">_<", 2.5f, .5f);
    StartHitTrigger(.5f);
}

void C09Controller::KillSomeOne() {
    if (aiming()) {
        if (role_attribute->skill_strengthen()) anim_vine->SetBool("show", true);
        role_attribute->RestoreEnergy(3, false, false);
    }
    RGController::KillSomeOne();
}

// The rain.

Template C09Controller::RainArrow(bool rising) { return skillInfo().skillObjects.at((is_master() ? 2 : is_master2() ? 4 : 0) + rising); }

// Ignores the stance, which needs no drawing. The bar fills in the time of a full draw: a maxTime
// of 2 at a charge speed of 2 takes 1 second.
void C09Controller::RoleSkillStart() {
    if (skillIndex != 1 || !CanCast()) return;
    bow_sr->sprite = bows.at(std::size_t(GetSkinIndex()));
    RGController::RoleSkillStart();
    anim->SetBool("show_bow", true);
    the_reload_obj = Clone(reload_obj, object());
    the_reload_obj->Get<ReloadClip>()->PlayReloadAnim(skillInfo().maxTime / ChargeSpeed());

    constexpr float raises = .65f;  // seconds
    constexpr float lowered = 45;   // degrees
    the_arrow_rain_up = Clone(RainArrow(true), transform_img);
    the_arrow_rain_up->SetLocalPosition({0, .5f});
    the_arrow_rain_up->SetLocalScale(.2f);
    the_arrow_rain_up->SetLocalAngle(lowered);
    ScaleTo(the_arrow_rain_up, {.8f, .8f}, raises);
    TurnTo(the_arrow_rain_up, 90, raises);
    bow_sr->object()->SetLocalAngle(lowered);
    TurnTo(bow_sr->object(), 90, raises);
    PlaySkillSound(clip_skill);
}

void C09Controller::RoleSkill1() {
    anim->SetBool("show_bow", false);
    Destroy(std::exchange(the_reload_obj, {}));
    skillCasting = false;
    const Ref<Object> arrow = std::exchange(the_arrow_rain_up, {});
    if (!arrow) return;

    // If she lets go within .65 seconds, the tweens that raise the arrow are still at work and
    // would overwrite the scale and angle set below.
    KillTweens(arrow);
    arrow->SetParent(Hits::TempObjects());
    arrow->SetLocalScale(.8f);
    arrow->SetAngle(90);
    arrow->Get<Body>()->SetKinematic(false);
    arrow->Get<Body>()->SetVelocity({0, 64});
    arrow->Find("b")->Get<TrailRenderer>()->SetEnabled(true);
    arrow->Get<RGAutoDestory>()->SetEnabled(true);
    SkillInfo& skill = skillInfo();
    PlaySkillSound(skill.audioClip());

    // Level 3 with the talent and the training gives 6 + 15 + 10 = 31 arrows at a full draw. Half
    // a draw gives 15, and a mere touch still gives a fifth, 6.
    const int most = 2 * additionLevel() + (HasTalent(emBuff::MasterShotgun) ? 15 : 12) + (role_attribute->skill_strengthen() ? 10 : 0);
    const float drawn = std::exchange(skill.time, 0) / skill.maxTime;
    StartRoutine(Raining(std::max(int(drawn * float(most)), most / 5), arrow));
    EndSkill();
    Cast();
}

// Averages the places of the foes within twice the radius of her target, or of a point 4 units
// ahead if she has none. With no foe there it returns that point, which also avoids a division by
// zero.
Vec2 C09Controller::MiddleOfRain(float radius) {
    const Vec2 aimed = target_obj ? target_obj->Position() : Position() + Direction(AimAngle(*this)) * 4;
    const std::vector<Ref<Collider>> foes = Physics::OverlapCircleList(aimed, 2 * radius, MaskOf(layer_body_e));
    Vec2 sum;
    for (const Ref<Collider>& foe : foes) sum += foe->Position();
    return foes.empty() ? aimed : sum / float(foes.size());
}

// Looks for the foes after the wait, so the rain falls where they are by then, but its middle
// stays put afterwards. The arrows spread over a square, .04 seconds apart: 12 of them take about
// half a second.
Routine C09Controller::Raining(int count, Ref<Object> risen) {
    const float radius = HasTalent(emBuff::MasterAccurate) ? 5.5f : 6;
    co_await Seconds{.35f};
    const Vec2 middle = MiddleOfRain(radius);
    Destroy(risen);
    const Template kind = RainArrow(false);
    for (int i = 0; i < count; ++i) {
        const Vec2 off{Random::Range(-radius, radius), Random::Range(-radius, radius)};
        BulletFactory::CreateBullet(SkillShot(*this, kind, middle + off), SkillDamage(*this, kind, {.damage = 5, .repel = 2}));
        co_await Seconds{.04f};
    }
}

CLASS(C09Controller, RGController) {
    FIELDS(clip_arrow, reload_obj, bows, vine_pt_arr);
    PATHS("img/aim_p", "img/aim_p/aim", "img/aim_p/weapon", "vine");
    AT_LEAST(skills[0].skillObjects, 1);
    // RainArrow picks from pairs, falling arrow first and rising one second: 2 and 3 for skin 5, 4
    // and 5 for skin 7, 0 and 1 otherwise.
    AT_LEAST(skills[1].skillObjects, 6);
    AT_LEAST(bows, one_for_each_skin);
}
