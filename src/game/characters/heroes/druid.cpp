/*
 * Calls wolves or grows vines, and counts either skill as over the moment it is cast. RoleSkill
 * checks readiness, casts and restarts the cool-down in one go, while the creatures arrive later,
 * from routines. Each creature is made under Hits::TempObjects and is given its master and its
 * training right after.
 */
#include "game/characters/heroes/druid.h"

#include "game/bullets/hits.h"
#include "game/characters/heroes/skills.h"
#include "game/characters/role_attribute_player.h"
#include "game/companions/summons/vine_controller.h"
#include "game/companions/summons/wolf_controller.h"
#include "game/foundation/content/resources_util.h"
#include "game/foundation/util/sight.h"

void C12Controller::RoleSkill() {
    if (!awake || !role_attribute->skill_ready()) return;
    Cast();
    RGController::RoleSkill();
    RoleSkillEnd();
}

void C12Controller::RoleSkillEnd() {
    role_attribute->ReSetSkillReload();
    UpdateShadowLock();
}

// The wolves.

void C12Controller::RoleSkill0() {
    // The exchange sets skillCasting and hands back its old value. Nothing in this class clears
    // it, so just the first use calls wolves and later ones cut with the hand.
    if (std::exchange(skillCasting, true))
        Cut(hand);
    else
        StartRoutine(CallingWolves());
}

Routine C12Controller::CallingWolves() {
    // Both places are fixed before the wait, so the wolves appear where the effects showed even if
    // he has walked on.
    const Vec2 right = Position() + Vec2{.5f, 0}, left = Position() - Vec2{.5f, 0};
    const std::size_t skin = std::size_t(GetSkinIndex());
    if (const Template arrival = ResourcesUtil::Load(skin == 7 ? "show_effect03" : "show_effect04")) {
        Clone(arrival, right);
        Clone(arrival, left);
    }
    co_await Seconds{.65f};
    the_wolf_obj1 = CallWolf(0, right);
    the_wolf_obj2 = CallWolf(1, left);
    PlaySkillSound(skin < skill_clips.size() ? skill_clips[skin] : clip_skill);
}

Ref<Object> C12Controller::CallWolf(std::size_t which, Vec2 place) {
    const Ref<Object> made = Clone(skillInfo().skillObjects.at(which), place, {}, Hits::TempObjects());
    const Ref<WolfController> wolf = made->Get<WolfController>();
    wolf->SetMaster(object());
    wolf->strengthen = role_attribute->skill_strengthen();
    return made;
}

void C12Controller::ForceDesotrySkillObj() {
    Destroy(the_wolf_obj1);
    Destroy(the_wolf_obj2);
}

// The vines.

void C12Controller::RoleSkill1() {
    PlaySkillSound(ForSkin(skill2_clips, GetSkinIndex()));
    StartRoutine(GrowingVines());
}

Routine C12Controller::GrowingVines() {
    // Level 0 gives 6 vines, level 5 gives 2 + 6 = 8.
    for (int left = int(float(additionLevel()) / 2.5f) + 6; left > 0; --left) {
        const Ref<VineController> vine = Clone(GetSkillObject(1), GetValidPosition(), {}, Hits::TempObjects())->Get<VineController>();
        vine->SetMaster(object());
        vine->SetAdditionLevel(additionLevel());
        vine->strength = role_attribute->skill_strengthen();
        co_await Seconds{.15f};
    }
}

// Takes the first of up to 21 random spots that has no wall edge within .1 to its left or right
// and no door edge between it and him. If all fail, the last one is returned as it is.
Vec2 C12Controller::GetValidPosition() {
    Vec2 spot;
    for (int tries = 0; tries < 21; ++tries) {
        spot = Position() + Vec2{Random::Range(-4.f, 4.f), Random::Range(-4.f, 4.f)};
        const bool in_wall = bool(Physics::Ray(spot - Vec2{.1f, 0}, {1, 0}, .2f, PhysicsUtil::WallEdgeMask));
        if (!in_wall && !Physics::Line(Position(), spot, PhysicsUtil::DoorEdgeMask)) break;
    }
    return spot;
}

CLASS(C12Controller, RGController) {
    FIELDS(skill_obj1, skill_clips, skill2_clips);
    AT_LEAST(skills[0].skillObjects, 2);
    AT_LEAST(skills[1].skillObjects, 1);
}
