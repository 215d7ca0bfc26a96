/*
 * The skill index decides which pair of methods runs: the antenna, which is a weapon fixed to the
 * head, or the drones, which sit on docks under funnelRoot. For the lightning, RoleSkill0 prepares
 * the weapon and starts the clip, and the clip calls SkillStart to open fire. For the drones, two
 * routines run side by side, one sending them out and one turning the ring, and both watch
 * skillCasting. The thunder god is a figure laid over either skill for one skin.
 */
#include "game/characters/heroes/robot.h"

#include "game/bullets/prefab_pool.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/foundation/lists/game_constants.h"
#include "game/foundation/lists/talents_and_factors.h"
#include "game/foundation/lists/weapon_kinds.h"
#include "game/foundation/util/sixtieths.h"
#include "game/run/game_util.h"
#include "game/weapon_catalogue/beams/chain_gun.h"
#include "game/weapon_catalogue/charged/reload_clip.h"
#include "game/weapon_catalogue/drones/funnel.h"
#include "game/weapons/weapon.h"

void C13Controller::WhenCreated() {
    RGController::WhenCreated();
    // Antenna and funnelRoot are used without a test from here on, so the body must have both;
    // their paths are listed at the end for that reason.
    antenna = Find("img/head/antenna_root/antenna")->Get<RGWeapon>();
    antenna->SetController(this);
    funnelRoot = Find("img/funnel_root");
}

void C13Controller::SetUpChar() {
    RGController::SetUpChar();
    if (role_attribute->skill_strengthen()) antenna->Get<GunChain>()->multiCount += 2;
    if (!is_boss()) return;
    if (GameUtil::HasFactor(emBattleFactor::Huge))
        FitAntenna(.2f, RGGameConst::CHALLENGE_HUGE_SCALE);
    else if (GameUtil::HasFactor(emBattleFactor::Tiny))
        FitAntenna(-.15f, RGGameConst::CHALLENGE_TINY_SCALE);
}

// The rod grows with the body; what hangs on it keeps its size.
void C13Controller::FitAntenna(float height, float scale) {
    const Ref<Object> whole = antenna->object(), rod = whole->Child(0);
    whole->SetLocalPosition({whole->LocalPosition().x, height});
    rod->SetLocalScale(scale);
    // Dividing by the factor cancels what the parent adds: under a rod scaled by 2, a child of
    // size 1 becomes .5 and still looks like 1.
    for (int i = 0; i < rod->ChildCount(); ++i) rod->Child(i)->SetLocalScale(rod->Child(i)->LocalScale() / scale);
}

void C13Controller::ShowAntenna(bool shown) { antenna->object()->Child(0)->Get<SpriteRenderer>()->SetEnabled(shown); }
void C13Controller::TurnTransparent() {
    RGController::TurnTransparent();
    ShowAntenna(false);
}
void C13Controller::TurnNormal() {
    RGController::TurnNormal();
    ShowAntenna(true);
}

void C13Controller::HurtHp(int damage, Ref<Object> source_object) {
    RGController::HurtHp(damage, source_object);
    // Counts the damage as it was passed in; zero and negative amounts leave the tally alone.
    if (damage > 0) BattleData::data().c13_hurt_hp_count += damage;
}

void C13Controller::DeadChild() {
    // Death in the middle of a skill must still stop the antenna or call the drones back.
    if (skillCasting) RoleSkillEnd();
}

void C13Controller::RoleSkill() {
    if (skillIndex == 0) RoleSkill0();
    if (skillIndex == 1) RoleSkill1();
}
void C13Controller::RoleSkillEnd() {
    if (skillIndex == 0) RoleSkillEnd0();
    if (skillIndex == 1) RoleSkillEnd1();
}

// No Robot has a third skill yet; this is how its charge would begin.
void C13Controller::RoleSkillStart() {
    if (skillIndex != 2 || !awake || !role_attribute->skill_ready()) return;
    // Removes the bar of an earlier charge, so that two never hang on him at once.
    Destroy(the_reload_obj);
    skillCasting = true;
    anim->SetBool("skill", true);
    the_reload_obj = Clone(reload_obj, object());
    // The time is divided by the speed: a maxTime of 3 at double speed fills the bar in 1.5.
    the_reload_obj->Get<ReloadClip>()->PlayReloadAnim(skillInfo().maxTime / ChargeSpeed());
    PlaySkillSound(clip_hold);
}

// The lightning.

void C13Controller::RoleSkill0() {
    if (!BeginSkill()) return;
    role_attribute->this_skill_time = skillInfo().maxTime;
    // The value is set and not added, so casting again doesn't pile it up. Level 9 with the talent
    // gives 2 + 2 = 4.
    antenna->ChangeAtk(float(additionLevel() / 4 + (HasTalent(emBuff::MasterLaser) ? 2 : 1)), emChangeValueType::Set);
    // A skin without a template of its own leaves the antenna's present bullet in place.
    if (const Template lightning = SkillObjectOfSkin(*this)) antenna->bulletsInfo.at(0).bulletProto = lightning;
    anim->SetBool("skill", true);
    skillCasting = true;
    if (is_thunder_god())
        ShowThunderGod();
    else
        PlaySkillSound(skillInfo().audioClip());
}

void C13Controller::SkillStart() {
    // The clip reaches this point some time after the cast, and he may have stopped aiming by
    // then.
    if (!aiming()) return;
    if (is_master2()) antenna->anim->SetBool("shake", false);
    antenna->SetAttack(true, true);
}

void C13Controller::RoleSkillEnd0() {
    antenna->SetAttack(false, true);
    anim->SetBool("skill", false);
    // Does nothing for the other skins, for which the_thunder_god_anim was never set.
    HideThunderGod();
    EndSkill();
}

// The drones.

void C13Controller::RoleSkill1() {
    if (!BeginSkill()) return;
    role_attribute->this_skill_time = skillInfo().maxTime;
    skillCasting = true;
    // The docks outlive the cast, so their number is settled the first time the drones are called.
    if (funnelRoot->ChildCount() == 0) MakeDocks();
    if (is_thunder_god()) {
        ShowThunderGod();
        // A call still waiting from the last cast would hide the new figure too early.
        CancelCalls("HideThunderGod");
        TakeBackLater("HideThunderGod", 2.5f);
    } else
        PlaySkillSound(skillInfo().audioClip());
    StartRoutine(CreatingFunnel());
    StartRoutine(FunnelRatating());
}

void C13Controller::MakeDocks() {
    // Level 6 without strengthening gives 4 + 3 = 7 docks.
    const int count = role_attribute->skill_strengthen() ? 6 : 4 + additionLevel() / 2;
    for (int i = 0; i < count; ++i) {
        // Each dock is put at the same place above the root, and then the root turns and carries
        // it aside, which spreads them into a ring. The step is in whole degrees: 4 docks stand 90
        // apart, while 7 stand 51 apart with a last gap of 54.
        Object::Make("ffp_" + std::to_string(i), funnelRoot)->SetPosition(funnelRoot->Position() + Vec2{0, 1.5f});
        funnelRoot->SetLocalAngle(funnelRoot->LocalAngle() + float(360 / count));
    }
}

Routine C13Controller::CreatingFunnel() {
    // Each skin has two kinds of drone that take turns. The thunder god uses 8 and 9, hence the
    // ten objects demanded at the end.
    const int first = is_master() ? 2 : is_boss() ? 4 : is_master2() ? 6 : is_thunder_god() ? 8 : 0;
    // Tested again after each pause. A drone made once the skill is over would miss the call home
    // in RoleSkillEnd1.
    for (int i = 0; i < funnelRoot->ChildCount() && awake && skillCasting; ++i) {
        const Template kind = skillInfo().skillObjects.at(std::size_t(first + i % 2));
        const Ref<FunnelWeaponContainer> drone = Clone(kind, funnelRoot->Child(i))->Get<FunnelWeaponContainer>();
        funnels.push_back(drone);
        drone->SetSourceObject(object());
        drone->StartRunning(false);
        // The drone belongs to its dock but starts from the middle of the ring.
        drone->SetPosition(funnelRoot->Position());
        drone->ChangeAtk(1 + .1f * float(additionLevel()), emChangeValueType::Multiply);
        PlaySkillSound(is_thunder_god() ? clip_bell() : skillInfo().audioClip());
        co_await Seconds{.15f};
    }
}

Routine C13Controller::FunnelRatating() {
    while (skillCasting) {
        // The drones are children of the docks and the docks of this root, so one turn moves them
        // all.
        funnelRoot->SetLocalAngle(funnelRoot->LocalAngle() + 4 * Sixtieths());
        co_await NextFrame{};
    }
}

void C13Controller::RoleSkillEnd1() {
    EndSkill();
    // The list is emptied before the first drone is sent home, so the next cast starts with a
    // fresh one. Some drones may be gone already.
    for (const Ref<FunnelWeaponContainer>& drone : std::exchange(funnels, {}))
        if (drone) drone->BackHome(funnelRoot, {});
}

// The thunder god.

Sound C13Controller::clip_bell() { return RandomUtil::GetRandomObject(clip_bells); }

void C13Controller::ShowThunderGod() {
    const Ref<Object> god = ShowEffect("effect_c13_skin7", transform_img);
    the_thunder_god_anim = god->Get<Animator>();
    the_thunder_god_anim->Play("show");
    // For the lightning the figure must outlast maxTime by a little, to leave time for the hiding
    // clip that RoleSkillEnd0 plays. The drones' cast books its own hiding instead.
    if (const Ref<RGAutoDestory> life = god->Get<RGAutoDestory>(); life && skillIndex == 0) life->d_time = skillInfo().maxTime + .5f;
}

void C13Controller::HideThunderGod() {
    if (the_thunder_god_anim) the_thunder_god_anim->Play("hide");
}

CLASS(C13Controller, RGController) {
    FIELDS(clip_hold, reload_obj, clip_bells);
    METHODS(SkillStart, HideThunderGod);
    PATHS("img/head/antenna_root/antenna", "img/funnel_root");
    CLIP_EVENTS("SkillStart");
    AT_LEAST(skills[0].skillObjects, 1);
    AT_LEAST(skills[1].skillObjects, 10);
}
